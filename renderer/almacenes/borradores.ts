import { create } from "zustand";
import type { CustodiaDeBorradores } from "../puente.ts";

interface Borradores {
  readonly borradores: Readonly<Record<string, unknown>>;
  readonly poner: (clave: string, valor: unknown) => void;
  readonly olvidar: (clave: string) => void;
}

/** Lo escrito y sin guardar. Vive fuera de las pantallas para que cambiar de sección o bloquear no se lo lleve. */
export const AlmacenDeBorradores = create<Borradores>()((set, get) => ({
  borradores: {},
  poner: (clave, valor) => set(({ borradores }) => ({ borradores: { ...borradores, [clave]: valor } })),
  olvidar(clave) {
    const { [clave]: _, ...borradores } = get().borradores;
    set({ borradores });
  },
}));

/**
 * Como `useState` para lo que el estudiante escribe, pero no se pierde aunque la pantalla desaparezca. Al guardarlo o
 * descartarlo hay que llamar a `olvidar`. La clave dice de qué es: «apunte:12». Lo del Diario empieza por «diario:».
 */
export function usarBorrador<T>(
  clave: string,
  guardado: T,
): [valor: T, poner: (valor: T) => void, olvidar: () => void] {
  const borrador = AlmacenDeBorradores(({ borradores }) => borradores[clave]) as T | undefined;
  const { poner, olvidar } = AlmacenDeBorradores.getState();
  return [borrador === undefined ? guardado : borrador, (valor) => poner(clave, valor), () => olvidar(clave)];
}

/** En una ventana bloqueada no puede quedar nada escrito: el núcleo se lo lleva, y lo devuelve al abrir. */
export const custodiaDeBorradores: CustodiaDeBorradores = {
  recoger() {
    document.documentElement.hidden = true;
    return JSON.stringify(AlmacenDeBorradores.getState().borradores);
  },
  devolver(texto) {
    const devueltos = JSON.parse(texto) as Record<string, unknown>;
    AlmacenDeBorradores.setState(({ borradores }) => ({ borradores: { ...devueltos, ...borradores } }));
  },
};

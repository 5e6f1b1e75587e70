import { create } from "zustand";
import { AlmacenDeSalida } from "./salida.ts";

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

const guardados = new Set<() => Promise<unknown>>();

/** Para lo que se guarda solo al cabo de un rato: si la ventana se va antes, se guarda ya. Devuelve cómo quitarlo. */
export function guardarAlIrse(guardar: () => Promise<unknown>): () => void {
  guardados.add(guardar);
  return () => void guardados.delete(guardar);
}

/** Lo que el núcleo llama al bloquear y al abrir. Los borradores no pueden quedarse en una ventana bloqueada. */
export const despedida = {
  /** Mientras el núcleo aún acepta escrituras. */
  async guardar(): Promise<void> {
    const aMedias = Object.values(AlmacenDeSalida.getState().enCurso);
    await Promise.allSettled([
      ...aMedias.map((trabajo) => trabajo.guardar()),
      ...[...guardados].map((guardar) => guardar()),
    ]);
  },
  /** Tapa la página y entrega lo que nadie ha guardado, para que el núcleo lo tenga en memoria. */
  recoger(): string {
    document.documentElement.hidden = true;
    return JSON.stringify(AlmacenDeBorradores.getState().borradores);
  },
  devolver(texto: string): void {
    const borradores = JSON.parse(texto) as Record<string, unknown>;
    AlmacenDeBorradores.setState((estado) => ({ borradores: { ...borradores, ...estado.borradores } }));
  },
};

import { create } from "zustand";
import { type CustodiaDeBorradores, guardarAntesDeIrse, orvela } from "../puente.ts";

interface Borradores {
  readonly borradores: Readonly<Record<string, unknown>>;
  readonly poner: (clave: string, valor: unknown) => void;
  readonly olvidar: (clave: string) => void;
}

/** Lo escrito y sin guardar. Vive fuera de las pantallas para que nada de lo que les pase se lo lleve. */
export const AlmacenDeBorradores = create<Borradores>()((set, get) => ({
  borradores: {},
  poner: (clave, valor) => set(({ borradores }) => ({ borradores: { ...borradores, [clave]: valor } })),
  olvidar(clave) {
    const { [clave]: _, ...borradores } = get().borradores;
    set({ borradores });
  },
}));

/**
 * Como `useState` para lo que el estudiante escribe, pero no se pierde aunque cambie de pantalla, se bloquee o se cierre
 * ORVELA, o se vaya la luz. Al guardarlo o descartarlo hay que llamar a `olvidar`. La clave dice de qué es: «apunte:12».
 * Lo del Diario empieza por «diario:» y nunca llega al disco.
 */
export function usarBorrador<T>(
  clave: string,
  guardado: T,
): [valor: T, poner: (valor: T | ((antes: T) => T)) => void, olvidar: () => void] {
  const borrador = AlmacenDeBorradores(({ borradores }) => borradores[clave]) as T | undefined;
  const poner = (valor: T | ((antes: T) => T)) => {
    const { borradores, poner: ponerEn } = AlmacenDeBorradores.getState();
    const antes = (clave in borradores ? borradores[clave] : guardado) as T;
    ponerEn(clave, typeof valor === "function" ? (valor as (antes: T) => T)(antes) : valor);
  };
  return [borrador === undefined ? guardado : borrador, poner, () => AlmacenDeBorradores.getState().olvidar(clave)];
}

/** Lo que se tarda en dejar de teclear. */
const PAUSA = 400;

/** Lo que el núcleo tiene ya en el disco. */
let enElDisco: Readonly<Record<string, unknown>> = {};

/** Trae lo que se quedó sin guardar la última vez. Tiene que llegar antes que las pantallas que lo enseñan. */
export async function recuperarBorradores(): Promise<void> {
  const leidos = await orvela.borradores.leer();
  enElDisco = Object.fromEntries(Object.entries(leidos).map(([clave, texto]) => [clave, JSON.parse(texto) as unknown]));
  AlmacenDeBorradores.setState(({ borradores }) => ({ borradores: { ...enElDisco, ...borradores } }));
}

/** Manda al disco cada borrador que cambia, cuando se deja de teclear y al irse. */
export function conservarBorradores(): void {
  let espera: ReturnType<typeof setTimeout> | undefined;
  AlmacenDeBorradores.subscribe(() => {
    clearTimeout(espera);
    espera = setTimeout(() => void guardarBorradores(), PAUSA);
  });
  guardarAntesDeIrse(guardarBorradores);
}

async function guardarBorradores(): Promise<void> {
  const { borradores } = AlmacenDeBorradores.getState();
  const cambiados = Object.keys({ ...enElDisco, ...borradores }).filter(
    (clave) => borradores[clave] !== enElDisco[clave],
  );
  enElDisco = borradores;
  await Promise.all(
    cambiados.map((clave) =>
      orvela.borradores.guardar(clave, clave in borradores ? JSON.stringify(borradores[clave]) : null).catch(() => {
        enElDisco = { ...enElDisco, [clave]: null }; // se vuelve a intentar con lo siguiente que se escriba
      }),
    ),
  );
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

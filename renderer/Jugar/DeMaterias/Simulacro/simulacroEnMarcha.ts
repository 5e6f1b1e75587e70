import type { BloqueDeSimulacro, SimulacroMontado } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import type { ClaveDeMateria } from "../../../../comun/materias/catalogo.ts";
import { claveDeEjercicio, piezasElegibles } from "../../../../comun/materias/eleccion.ts";
import { AlmacenDeBorradores, usarBorrador } from "../../../almacenes/index.ts";
import { olvidarLoContestado } from "../../../piezas/prueba/index.ts";

/** Todo lo que se sabe de él. Vive fuera de la pantalla: se resuelve en papel, y mientras tanto ORVELA se bloquea. */
export interface SimulacroEnMarcha {
  readonly montado: SimulacroMontado;
  /** Como se escribe. */
  readonly minutos: string;
  /** En milisegundos. */
  readonly empezado: number | null;
  readonly elegidas: readonly string[];
  /** Lo último que se ha puesto el estudiante en cada pregunta. */
  readonly puntos: Readonly<Record<string, number>>;
  readonly terminado: boolean;
}

const CLAVE = "jugar:simulacro";
export const borradorDeLaPregunta = (id: string): string => `${CLAVE}:${id}`;

/** Hay uno en cada materia. */
export const tarjetaDelSimulacro = (materia: ClaveDeMateria): string => `simulacro-${materia}`;

export const usarSimulacro = () => usarBorrador<SimulacroEnMarcha | null>(CLAVE, null);

/** Con lo escrito en sus preguntas. */
export function olvidarSimulacro({ bloques }: SimulacroMontado): void {
  for (const { id } of bloques.flatMap(({ preguntas }) => preguntas)) olvidarLoContestado(borradorDeLaPregunta(id));
  AlmacenDeBorradores.getState().olvidar(CLAVE);
}

export const claveDelBloque = ({ ejercicio, opcion }: BloqueDeSimulacro): string => claveDeEjercicio(ejercicio, opcion);

/** Los ejercicios que tiene, con las opciones de cada uno. */
export function estructuraDe({ bloques }: SimulacroMontado) {
  const porNumero = Map.groupBy(bloques, ({ ejercicio }) => ejercicio);
  return [...porNumero].map(([numero, suyos]) => {
    const opciones = suyos.flatMap(({ opcion }) => opcion ?? []);
    return { numero, puntos: suyos[0]!.puntos, eleccion: opciones.length > 0 ? opciones : null };
  });
}

/** Lo que no se elige ya está elegido. */
export function estrenarSimulacro(montado: SimulacroMontado): SimulacroEnMarcha {
  const estructura = estructuraDe(montado);
  const obligatorias = montado.partes.flatMap((parte) => {
    const piezas = piezasElegibles(estructura, parte);
    return piezas.length <= parte.elige ? piezas.map(({ clave }) => clave) : [];
  });
  return { montado, minutos: "", empezado: null, elegidas: obligatorias, puntos: {}, terminado: false };
}

/** De uno a 999; cualquier otra cosa es no ponerse tiempo. */
export const leerMinutos = (texto: string): number | null =>
  /^\d{1,3}$/.test(texto.trim()) && Number(texto) > 0 ? Number(texto) : null;

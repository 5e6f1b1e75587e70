import { buscarEnLaAyuda } from "./buscar.ts";
import { AYUDA } from "./catalogo.ts";
import type { EntradaDeAyuda } from "./entrada.ts";

export interface ModulosEncendidos {
  readonly verbos: boolean;
  /** Alguna materia de la prueba de acceso. */
  readonly materias: boolean;
  /** Alguna oposición encendida y que se pueda leer. */
  readonly oposiciones: boolean;
}

/** La ayuda que puede salir del programa: sin lo apagado y sin la entrada del Diario. */
export function ayudaVisible(modulos: ModulosEncendidos): EntradaDeAyuda[] {
  const apagadas = [!modulos.verbos && "verbos", !modulos.materias && "prueba", !modulos.oposiciones && "oposiciones"];
  return AYUDA.filter(({ privada, seccion }) => !privada && !apagadas.includes(seccion));
}

export function ayudaEnTexto(entrada: EntradaDeAyuda): string {
  return [
    `## ${entrada.titulo}`,
    `Dónde: ${entrada.donde}`,
    entrada.atajo && `Atajo: ${entrada.atajo}`,
    entrada.estado === "llega" && `TODAVÍA NO ESTÁ CONSTRUIDO. Llega en ${entrada.llegaEn}.`,
    entrada.que,
    ...(entrada.como ?? []).map((paso, i) => `${i + 1}. ${paso}`),
    entrada.porque && `Por qué es así: ${entrada.porque}`,
  ]
    .filter(Boolean)
    .join("\n");
}

/** Lo que la guía dice de una pregunta, o nada. */
export const ayudaSobre = (pregunta: string, modulos: ModulosEncendidos, cuantas = 4): string =>
  buscarEnLaAyuda(ayudaVisible(modulos), pregunta, cuantas).map(ayudaEnTexto).join("\n\n");

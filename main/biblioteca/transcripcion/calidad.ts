/*
 * Judges whether a transcript is worth trusting from its pieces alone. Each piece is stripped of
 * tags and reduced to a key; empty keys count as tags and the rest as phrases. The counts of
 * repeats, runs and tags then go to motivoDeDuda, which turns them into one reason or none.
 */
import type { DudaDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { claveDeTexto } from "../../../comun/texto/titulos.ts";
import { limpiarEtiquetas } from "../../../comun/transcripcion/limpieza.ts";

interface CalidadDeTranscripcion {
  readonly dudosa: boolean;
  readonly motivo: DudaDeTranscripcion | null;
  readonly trozos: number;
  readonly etiquetas: number;
  readonly masRepetida: { readonly frase: string; readonly veces: number } | null;
  readonly seguidas: number;
}

const UMBRALES_DE_CALIDAD = {
  proporcionDeUnaFrase: 0.3,
  trozosParaLaProporcion: 20,
  seguidasMaximas: 8,
  proporcionDeEtiquetas: 0.85,
  trozosParaLasEtiquetas: 10,
} as const;

/**
 * The lookbehind leaves the closing mark with its piece: «Sí. Vale.» gives «Sí.» and «Vale.»,
 * while «3.5» stays whole for lack of a space.
 */
export const trozosDeTexto = (texto: string): { texto: string }[] =>
  texto
    .split(/\r\n?|\n|(?<=[.!?…)\]])\s+/)
    .map((trozo) => ({ texto: trozo.trim() }))
    .filter((trozo) => trozo.texto);

/** ¿Se entendió la clase, o el programa de voz oyó silencio o se quedó repitiendo una frase? */
export function calidadDeTranscripcion(trozos: readonly { readonly texto: string }[]): CalidadDeTranscripcion {
  const claves = trozos.filter(({ texto }) => texto.trim()).map(({ texto }) => claveDeTexto(limpiarEtiquetas(texto)));
  const frases = claves.filter((clave) => clave !== "");
  const veces = new Map<string, number>();
  let masRepetida: CalidadDeTranscripcion["masRepetida"] = null;
  let racha = 0;
  let seguidas = 0;
  for (const [i, frase] of frases.entries()) {
    veces.set(frase, (veces.get(frase) ?? 0) + 1);
    // Phrases a, a, b give runs 1, 2, 1. Tag pieces were filtered out before, so they don't break
    // a run.
    racha = frase === frases[i - 1] ? racha + 1 : 1;
    seguidas = Math.max(seguidas, racha);
  }
  for (const [frase, cuantas] of veces) {
    // The strict comparison leaves a tie to the phrase heard first, since a Map keeps insertion
    // order.
    if (cuantas > (masRepetida?.veces ?? 0)) masRepetida = { frase, veces: cuantas };
  }
  const etiquetas = claves.length - frases.length;
  const motivo = motivoDeDuda(claves.length, etiquetas, seguidas, masRepetida?.veces ?? 0);
  return { dudosa: motivo !== null, motivo, trozos: claves.length, etiquetas, masRepetida, seguidas };
}

function motivoDeDuda(trozos: number, etiquetas: number, seguidas: number, veces: number): DudaDeTranscripcion | null {
  const umbral = UMBRALES_DE_CALIDAD;
  const frases = trozos - etiquetas;
  // Without pieces there is nothing to judge; further down, zero phrases would be taken for no
  // voice.
  if (trozos === 0) return null;
  const casiTodoEtiquetas =
    trozos >= umbral.trozosParaLasEtiquetas && etiquetas / trozos >= umbral.proporcionDeEtiquetas;
  // Nothing but tags is enough at any length; otherwise 9 tags in 10 pieces (0.9) count as no
  // voice and 8 (0.8) do not.
  if (frases === 0 || casiTodoEtiquetas) return "sin_voz";
  const unaFraseDeMas = frases >= umbral.trozosParaLaProporcion && veces / frases > umbral.proporcionDeUnaFrase;
  // Eight equal phrases in a row still pass and nine do not. By proportion, 6 of 20 is just at the
  // limit and 7 is over it.
  return seguidas > umbral.seguidasMaximas || unaFraseDeMas ? "repetitiva" : null;
}

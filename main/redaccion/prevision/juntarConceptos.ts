/*
 * Merges the concepts read from all the answers into one ranked list per topic. Concepts are
 * grouped by topic and then by a normalised name, each group is fused into one, and whatever still
 * has no quote is counted and left out. Topics and concepts share the same probability order, with
 * the amount of evidence or of concepts breaking ties.
 */
import type { CitaDePrevision, ConceptoPrevisto, TemaPrevisto } from "../../../bridge/contrato/prevision.ts";
import { normalizarParaCita } from "../../../comun/texto/citasLiterales.ts";
import { normalizarNombre } from "../../../comun/texto/textos.ts";
import { type ConceptoLeido, ORDEN_DE_PROBABILIDAD } from "./leerConceptos.ts";
import type { TemaQuePuedeCaer } from "./materialDePrevision.ts";

const CITAS_POR_CONCEPTO = 6;
const CONCEPTOS_POR_TEMA = 12;

interface Juntos {
  readonly temas: readonly TemaPrevisto[];
  /** Lo que nadie ha podido probar. */
  readonly conceptosSinCita: number;
}

/** Lo que dicen todas las llamadas, ya sin repetir y con lo más probable delante. */
export function juntarConceptos(leidos: readonly ConceptoLeido[], temario: readonly TemaQuePuedeCaer[]): Juntos {
  const titulos = new Map(temario.map(({ id, titulo }) => [id, titulo]));
  const temas: TemaPrevisto[] = [];
  let conceptosSinCita = 0;
  for (const [tema_id, suyos] of Map.groupBy(leidos, (uno) => uno.tema_id)) {
    // Fusing comes before the quote filter, so a concept left without quotes in one answer can be
    // backed by those of another.
    const juntos = Array.from(Map.groupBy(suyos, claveDeConcepto).values(), fundir);
    const probados = juntos.filter(({ citas }) => citas.length > 0);
    conceptosSinCita += juntos.length - probados.length;
    // Skipping here also guarantees that conceptos[0] exists below.
    if (probados.length === 0) continue;
    const conceptos = probados
      .toSorted((a, b) => porProbabilidad(a, b) || b.citas.length - a.citas.length)
      .slice(0, CONCEPTOS_POR_TEMA);
    const titulo = titulos.get(tema_id) ?? `Tema ${tema_id}`;
    // A topic takes the probability of its first concept, which is the highest after sorting.
    temas.push({ tema_id, titulo, probabilidad: conceptos[0]!.probabilidad, conceptos });
  }
  return {
    temas: temas.toSorted((a, b) => porProbabilidad(a, b) || b.conceptos.length - a.conceptos.length),
    conceptosSinCita,
  };
}

type ConProbabilidad = Pick<TemaPrevisto, "probabilidad">;

/** Lo más probable, primero. */
export const porProbabilidad = (a: ConProbabilidad, b: ConProbabilidad): number =>
  ORDEN_DE_PROBABILIDAD.indexOf(a.probabilidad) - ORDEN_DE_PROBABILIDAD.indexOf(b.probabilidad);

/** «La ley de Frank-Starling» y «ley de frank starling» son lo mismo. */
const claveDeConcepto = ({ concepto }: ConceptoLeido) =>
  normalizarNombre(concepto)
    .replace(/[^\p{L}\p{N}]+/gu, " ")
    .trim()
    .replace(/^(?:el|las?|los?|una?|unos|unas) /, "");

function fundir(iguales: readonly ConceptoLeido[]): ConceptoPrevisto {
  const porques = new Set(iguales.map(({ porque }) => porque).filter(Boolean));
  const citas = new Map<string, CitaDePrevision>();
  for (const cita of iguales.flatMap((uno) => uno.citas)) {
    // The source id is part of the key, so identical words in two sources count as two pieces of
    // evidence.
    const clave = `${cita.fuente_id} ${normalizarParaCita(cita.texto)}`;
    if (!citas.has(clave)) citas.set(clave, cita);
  }
  return {
    concepto: iguales[0]!.concepto,
    probabilidad: iguales.toSorted(porProbabilidad)[0]!.probabilidad,
    porque: [...porques].join(" ").slice(0, 1000),
    citas: [...citas.values()].slice(0, CITAS_POR_CONCEPTO),
  };
}

/*
 * Defines the shape asked of the model and reads its answer defensively, keeping what is usable
 * and skipping the rest without throwing. Each concept must belong to a known topic and have a
 * valid name and probability; its quotes then go through the checker supplied by the caller.
 */
import type { ConceptoPrevisto, Probabilidad } from "../../../bridge/contrato/prevision.ts";
import { ENTERO, fichaCon, listaCon, listaDe, objetoDe, TEXTO, textoRecortado, unoDe } from "../../ia/index.ts";
import type { ComprobarCita } from "./comprobarCitas.ts";

/**
 * The order is meaningful: juntarConceptos ranks by index, so "alta" (0) comes before "baja" (2).
 */
export const ORDEN_DE_PROBABILIDAD: readonly Probabilidad[] = ["alta", "media", "baja"];

export const leerProbabilidad = (valor: unknown): Probabilidad | undefined =>
  ORDEN_DE_PROBABILIDAD.find((una) => una === valor);

export const FORMA_DE_LOS_CONCEPTOS = fichaCon({
  temas: listaCon(
    fichaCon({
      tema_id: ENTERO,
      conceptos: listaCon(
        fichaCon({
          concepto: TEXTO,
          probabilidad: unoDe(ORDEN_DE_PROBABILIDAD),
          porque: TEXTO,
          citas: listaCon(fichaCon({ fuente_id: ENTERO, texto: TEXTO })),
        }),
      ),
    }),
  ),
});

export interface ConceptoLeido extends ConceptoPrevisto {
  readonly tema_id: number;
  /**
   * Narrows the inherited field, which can be null in forecasts stored by whole topic.
   */
  readonly concepto: string;
}

export interface RespuestaLeida {
  readonly conceptos: readonly ConceptoLeido[];
  /** Las que no estaban en su fichero. */
  readonly citasTiradas: number;
}

/** Lo que vale de una respuesta. Un concepto puede quedarse sin citas: otra llamada puede traer las suyas. */
export function leerConceptos(
  respuesta: Readonly<Record<string, unknown>>,
  temas: ReadonlySet<number>,
  comprobar: ComprobarCita,
): RespuestaLeida {
  const conceptos: ConceptoLeido[] = [];
  let citasTiradas = 0;
  for (const tema of listaDe(respuesta["temas"]).slice(0, 60).map(objetoDe)) {
    const tema_id = leerNumero(tema["tema_id"]);
    // Topics outside the syllabus are dropped with their concepts, and their quotes are not
    // counted as discarded.
    if (tema_id === null || !temas.has(tema_id)) continue;
    for (const dicho of listaDe(tema["conceptos"]).slice(0, 20).map(objetoDe)) {
      const concepto = leerNombre(dicho["concepto"]);
      const probabilidad = leerProbabilidad(dicho["probabilidad"]);
      if (concepto === null || !probabilidad) continue;
      const dadas = listaDe(dicho["citas"]).slice(0, 5).map(objetoDe);
      // A null from the checker becomes an empty array, which flatMap removes. With 3 quotes given
      // and 1 rejected, 2 remain and citasTiradas grows by 1.
      const citas = dadas.flatMap(
        ({ fuente_id, texto }) => comprobar(leerNumero(fuente_id), textoRecortado(texto)) ?? [],
      );
      citasTiradas += dadas.length - citas.length;
      conceptos.push({ tema_id, concepto, probabilidad, porque: textoRecortado(dicho["porque"], 500), citas });
    }
  }
  return { conceptos, citasTiradas };
}

/** Hay modelos que escriben los números entre comillas. */
function leerNumero(valor: unknown): number | null {
  // " -7 " becomes -7, while "12.5" stays a string and ends up as null.
  const numero = typeof valor === "string" && /^\s*-?\d+\s*$/.test(valor) ? Number(valor) : valor;
  return typeof numero === "number" && Number.isSafeInteger(numero) ? numero : null;
}

/** «Tema 4», «unidad IV»: el título de un tema no dice qué va a caer. */
const PARECE_UN_TITULO = /^(?:tema|unidad|bloque|lecci[oó]n)\s+(?:\d+|[ivxlcdm]+)(?![\p{L}\p{N}])/iu;

function leerNombre(valor: unknown): string | null {
  const nombre = typeof valor === "string" ? valor.replace(/\s+/g, " ").trim() : "";
  // "Tema 4: El corazón" is rejected as a title, but "Tema central" passes because the numeral
  // must not be followed by another letter.
  return nombre.length < 3 || nombre.length > 160 || PARECE_UN_TITULO.test(nombre) ? null : nombre;
}

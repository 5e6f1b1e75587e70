/*
 * Writes a forecast result as JSON and reads it back without trusting what is stored. An array is
 * treated as the older format, an object with the current form number is read field by field, and
 * anything else yields an empty forecast. The small readers return a list of zero or one element,
 * so that flatMap drops invalid entries without affecting their neighbours.
 */
import type {
  CitaDePrevision,
  ConceptoPrevisto,
  ExamenPrevisto,
  Prevision,
  TemaPrevisto,
} from "../../../bridge/contrato/prevision.ts";
import { valorDeJson } from "../../../comun/objetos.ts";
import { listaDe, objetoDe, textoRecortado } from "../../ia/index.ts";
import { porProbabilidad } from "./juntarConceptos.ts";
import { leerProbabilidad } from "./leerConceptos.ts";

/** Lo que se guarda entero en la columna «resultado». */
export type ResultadoDePrevision = Pick<
  Prevision,
  "temas" | "conceptosSinCita" | "llamadas" | "llamadasPrevistas" | "incompleta" | "examen"
> & { readonly [Campo in "fuentesTotal" | "fuentesEnteras"]: number } & { readonly recortado: boolean };

interface ResultadoLeido extends ResultadoDePrevision {
  /**
   * Computed while reading and not written by escribirResultado.
   */
  readonly formaVieja: boolean;
}

/**
 * Written by escribirResultado and required by the reader. Raising it without adding a branch for
 * the old number would make existing forecasts read as empty.
 */
const FORMA = 2;
/**
 * Upper limit for a quote's second, inclusive: 8 × 3600.
 */
const OCHO_HORAS = 28_800;

export const escribirResultado = ({ temas, ...resto }: ResultadoDePrevision): string =>
  JSON.stringify({ forma: FORMA, temas, ...resto });

/** Lo que no se entiende se lee como una previsión vacía: no puede dejar sin abrir la asignatura. */
export function leerResultadoDePrevision(texto: string): ResultadoLeido {
  const guardado = valorDeJson(texto);
  // The old format stored only topics, so the counters come from reading an empty object, and
  // temas must follow the spread to replace its empty list.
  if (Array.isArray(guardado)) return { ...leerForma2({}), temas: leerTemasViejos(guardado), formaVieja: true };
  const resultado = objetoDe(guardado);
  return { ...leerForma2(resultado["forma"] === FORMA ? resultado : {}), formaVieja: false };
}

function leerForma2(resultado: Readonly<Record<string, unknown>>): ResultadoDePrevision {
  // At least one call is assumed, and the planned count below cannot be smaller: 3 made and 2
  // planned reads as 3 and 3.
  const llamadas = Math.max(1, leerEntero(resultado["llamadas"]));
  return {
    temas: listaDe(resultado["temas"]).slice(0, 60).flatMap(leerTema),
    conceptosSinCita: leerEntero(resultado["conceptosSinCita"]),
    llamadas,
    llamadasPrevistas: Math.max(llamadas, leerEntero(resultado["llamadasPrevistas"])),
    fuentesTotal: leerEntero(resultado["fuentesTotal"]),
    fuentesEnteras: leerEntero(resultado["fuentesEnteras"]),
    recortado: resultado["recortado"] === true,
    incompleta: resultado["incompleta"] === true,
    examen: leerExamen(resultado["examen"]),
  };
}

/**
 * Negative numbers, fractions and numeric strings all become 0.
 */
const leerEntero = (valor: unknown): number => (Number.isInteger(valor) && Number(valor) >= 0 ? Number(valor) : 0);

function leerExamen(valor: unknown): ExamenPrevisto | null {
  const { eventoId, titulo, inicio } = objetoDe(valor);
  // The event id decides whether there is an exam at all; a missing title or start does not
  // discard it.
  if (!Number.isInteger(eventoId)) return null;
  return { eventoId: Number(eventoId), titulo: textoRecortado(titulo, 300), inicio: textoRecortado(inicio, 40) };
}

function leerTema(valor: unknown): TemaPrevisto[] {
  const { tema_id, titulo, conceptos: guardados } = objetoDe(valor);
  // Sorted again on reading, so the stored order is not relied on and the first concept gives the
  // topic its probability; a probability stored on the topic itself is ignored.
  const conceptos = listaDe(guardados).slice(0, 20).flatMap(leerConcepto).toSorted(porProbabilidad);
  if (!Number.isInteger(tema_id) || conceptos.length === 0) return [];
  return [{ ...ficha(Number(tema_id), titulo), probabilidad: conceptos[0]!.probabilidad, conceptos }];
}

const ficha = (tema_id: number, titulo: unknown) => ({
  tema_id,
  titulo: textoRecortado(titulo, 300) || `Tema ${tema_id}`,
});

function leerConcepto(valor: unknown): ConceptoPrevisto[] {
  const { concepto: nombre, probabilidad: cual, porque, citas: guardadas } = objetoDe(valor);
  const concepto = textoRecortado(nombre, 200);
  const probabilidad = leerProbabilidad(cual);
  const citas = listaDe(guardadas).slice(0, 10).flatMap(leerCitaDePrevision);
  // A concept whose quotes are all invalid is dropped, and a topic left with no concepts goes with
  // it.
  if (concepto === "" || !probabilidad || citas.length === 0) return [];
  return [{ concepto, probabilidad, porque: textoRecortado(porque, 1000), citas }];
}

/**
 * Any other stored origin is read as null, and the quote is kept.
 */
const ORIGENES = ["clase", "documento", "aviso"] as const;

function leerCitaDePrevision(valor: unknown): CitaDePrevision[] {
  const { origen, fecha, segundo } = objetoDe(valor);
  // A quote needs its source id and its text; origin, date and second each fall back to null
  // separately.
  return leerPalabras(valor).map((palabras) => ({
    ...palabras,
    origen: ORIGENES.find((uno) => uno === origen) ?? null,
    fecha: /^\d{4}-\d{2}-\d{2}/.exec(textoRecortado(fecha))?.[0] ?? null,
    segundo:
      Number.isInteger(segundo) && Number(segundo) >= 0 && Number(segundo) <= OCHO_HORAS ? Number(segundo) : null,
  }));
}

function leerPalabras(valor: unknown): Pick<CitaDePrevision, "fuente_id" | "fuente" | "texto">[] {
  const { fuente_id, fuente, texto: guardado } = objetoDe(valor);
  const texto = textoRecortado(guardado, 600);
  // Zero and negative ids pass, since notices carry negative numbers.
  if (!Number.isInteger(fuente_id) || texto === "") return [];
  const id = Number(fuente_id);
  return [{ fuente_id: id, fuente: textoRecortado(fuente, 300) || `Fichero ${id}`, texto }];
}

/** Las primeras previsiones iban por tema entero, y sus citas no guardaban ni la fecha ni el minuto. */
const leerTemasViejos = (guardados: readonly unknown[]): TemaPrevisto[] =>
  guardados.slice(0, 60).flatMap((valor) => {
    const { tema_id, titulo, probabilidad: cual, porque, citas: guardadas } = objetoDe(valor);
    const probabilidad = leerProbabilidad(cual);
    const citas = listaDe(guardadas).slice(0, 10).flatMap(leerCitaVieja);
    if (!Number.isInteger(tema_id) || !probabilidad || citas.length === 0) return [];
    // The old format had no concept names, so each topic becomes one unnamed concept that carries
    // the topic's reason and quotes.
    const concepto = { concepto: null, probabilidad, porque: textoRecortado(porque, 500), citas };
    return [{ ...ficha(Number(tema_id), titulo), probabilidad, conceptos: [concepto] }];
  });

/**
 * Only the sign of the id tells the origin here: -3 is a notice, while 2 could be a class or a
 * document and stays null.
 */
const leerCitaVieja = (valor: unknown): CitaDePrevision[] =>
  leerPalabras(valor).map((palabras) => ({
    ...palabras,
    origen: palabras.fuente_id < 0 ? "aviso" : null,
    fecha: null,
    segundo: null,
  }));

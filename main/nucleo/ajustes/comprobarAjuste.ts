/*
 * Decides whether a value may be stored under a given setting. comprobarAjuste first demands text
 * of bounded length, then runs the check that PEGAS holds for that key and throws its sentence as
 * an ErrorDeUso, or returns the text if there is no complaint. Some checks are built by unoDe from
 * a list of options, while others read the text as a number or as JSON. The parsed form serves the
 * check alone: what comes out is still text.
 */
import type { ClaveDeAjusteEscribible } from "../../../bridge/contrato/ajustes.ts";
import { exigirTexto } from "../../../bridge/comprobadores.ts";
import { OPCIONES_DE_ASPECTO } from "../../../comun/aspecto/aspecto.ts";
import { validarCuotaBloom } from "../../../comun/examen/cuotaBloom.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { partesDeIngles } from "../../../comun/idioma.ts";
import { rangoDelTopeDiario } from "../../../comun/memoria.ts";
import { nivelesDeMensajes } from "../../../comun/aspecto/nivelesDeMensajes.ts";
import { paletasDeColor } from "../../../comun/aspecto/paletas.ts";
import { rangoDeBloque, rangoDeMinutosAlDia } from "../../../comun/tiempo/planSemana.ts";
import { esClaveDeWidget, WIDGETS_DE_LA_BARRA } from "../../../comun/aspecto/widgetsDeLaBarra.ts";

/** Dice qué tiene de malo un valor, o nada. */
type Pega = (valor: string) => string | null;

/**
 * Compares text exactly, so case and spelling count: with "150" among the options, "150.0" and
 * "+150" are still refused.
 */
const unoDe =
  (permitidos: readonly string[], frase: string): Pega =>
  (valor) =>
    permitidos.includes(valor) ? null : frase;

/**
 * Feeds both the test and the sentence of mensajes_intensidad, so the two cannot drift apart.
 */
const INTENSIDADES: readonly string[] = nivelesDeMensajes.map(({ valor }) => valor);
const encendidoOApagado = unoDe(["0", "1"], "Este ajuste sólo puede estar encendido o apagado.");

/**
 * Builds one check per key of OPCIONES_DE_ASPECTO, so a key added there is checked without
 * touching PEGAS. The spread comes first in that table, which lets a handwritten entry with the
 * same key win.
 */
const opcionesDeAspecto = Object.fromEntries(
  Object.entries(OPCIONES_DE_ASPECTO).map(([clave, valores]) => [
    clave,
    unoDe(valores, "Ese valor no es uno de los que se pueden elegir."),
  ]),
);

/** Lo que se mira de cada ajuste antes de guardarlo; los que no están admiten cualquier texto. */
const PEGAS: Partial<Record<ClaveDeAjusteEscribible, Pega>> = {
  ...opcionesDeAspecto,
  repaso_tope_diario: pegaDelTopeDiario,
  // The pattern comes before Number, which would also read "25.0" or "2.5e1" as 25. "30" passes
  // the pattern but matches no part.
  ingles_examen_porcentaje: (valor) =>
    /^\d{1,6}$/.test(valor) && partesDeIngles.some((parte) => parte.valor === Number(valor))
      ? null
      : "La parte en inglés de una práctica es 0, 10, 25 o 50 %.",
  // An empty object still reaches validarCuotaBloom; null, lists and broken JSON stop at the
  // sentence here.
  preguntas_cuota_bloom: (valor) => {
    const cuota = leerObjeto(valor);
    return cuota ? validarCuotaBloom(cuota) : "La cuota de niveles no se entiende.";
  },
  plan_semana: pegaDelPlanDeLaSemana,
  tema_paleta: unoDe(
    paletasDeColor.map(({ clave }) => clave),
    "Esa paleta no existe.",
  ),
  musica_conectada: encendidoOApagado,
  musica_oculta: encendidoOApagado,
  musica_caratula_red: encendidoOApagado,
  mensajes_intensidad: (valor) =>
    INTENSIDADES.includes(valor) ? null : `«${valor}» no es una intensidad de mensajes: ${INTENSIDADES.join(", ")}.`,
  intensidad_relieve: pegaDelRelieve,
  perfil_nombre: pegaDelNombre,
  ingles_chat_idioma: unoDe(
    ["como_tengas", "espanol", "ingles", "los_dos"],
    "Ese idioma de respuesta no está en la lista.",
  ),
  ingles_voz_respuesta: unoDe(["0", "1"], "Eso se guarda como «0» o «1»."),
  widgets_barra: pegaDeLosWidgets,
  actualizaciones_auto: encendidoOApagado,
};

/** El valor que se guarda, o la frase de lo que tiene de malo. */
export function comprobarAjuste(clave: ClaveDeAjusteEscribible, valor: unknown): string {
  // Quitarse el nombre es guardarlo vacío; ningún otro ajuste se borra así.
  if (clave === "perfil_nombre" && typeof valor === "string" && valor.trim() === "") return "";
  const texto = exigirTexto(8192, "Valor de ajuste")(valor);
  // The check sees the text that will be returned, not the raw value. A key without an entry gives
  // undefined, which counts as no complaint, like null.
  const pega = PEGAS[clave]?.(texto);
  if (pega) throw new ErrorDeUso(pega);
  return texto;
}

/**
 * Must stay a hoisted function: PEGAS names it while the module is still loading, when a const
 * declared down here could not be read yet. "5e1" fails the pattern though Number makes it 50;
 * "501" passes it and fails the range.
 */
function pegaDelTopeDiario(valor: string): string | null {
  return /^\d{1,6}$/.test(valor) && esEnteroEn(rangoDelTopeDiario, Number(valor))
    ? null
    : "El tope diario va de 5 a 500 tarjetas, sin decimales.";
}

/**
 * Reports just the first problem: {"sola":true,"minutosAlDia":14} also lacks bloque, but the
 * answer is about the minutes.
 */
function pegaDelPlanDeLaSemana(valor: string): string | null {
  const plan = leerObjeto(valor);
  if (!plan) return "Las preferencias de la semana no se entienden.";
  if (typeof plan["sola"] !== "boolean") return "Falta decir si la semana se propone sola.";
  if (!esEnteroEn(rangoDeMinutosAlDia, plan["minutosAlDia"])) return "Los minutos al día van de 15 a 960.";
  if (!esEnteroEn(rangoDeBloque, plan["bloque"])) return "Un bloque va de 15 a 180 minutos.";
  return null;
}

function pegaDelRelieve(valor: string): string | null {
  const relieve = Number(valor);
  if (!Number.isFinite(relieve)) return `«${valor}» no es una intensidad de relieve: un número entre 0 y 1.6.`;
  // Tenths have no exact binary form, hence a tolerance instead of strict equality. For 1.65 the
  // product is 16.5, half a unit from the nearest integer, so it is refused; 0.3 gives 3 and
  // passes.
  if (Math.abs(relieve * 10 - Math.round(relieve * 10)) > 0.000001) {
    return `La intensidad del relieve va de 0.1 en 0.1, y ${relieve} no cae en ninguna.`;
  }
  // Comes after the step check, so 1.65 is told about the step and 1.7 about the range.
  if (relieve < 0 || relieve > 1.6) return `La intensidad del relieve va de 0 a 1.6, y ${relieve} se sale.`;
  return null;
}

function pegaDelNombre(valor: string): string | null {
  // Counts code points, not UTF-16 units: 80 emoji fit although their length is 160.
  if (Array.from(valor).length > 80) return "El nombre puede tener como mucho 80 letras.";
  // Cc covers line feeds and Cf the zero-width space; U+2028 and U+2029 belong to neither class
  // and are listed apart.
  return /[\p{Cc}\p{Cf}\u2028\u2029]/u.test(valor)
    ? "El nombre no puede llevar saltos de línea ni caracteres invisibles."
    : null;
}

function pegaDeLosWidgets(valor: string): string | null {
  const claves = leerJson(valor);
  if (!Array.isArray(claves)) return "Los widgets de la barra se guardan como una lista.";
  if (claves.length > WIDGETS_DE_LA_BARRA.length) return "Hay más widgets de los que existen.";
  for (const [i, clave] of claves.entries()) {
    if (!esClaveDeWidget(clave)) return "Ese widget no existe.";
    // indexOf finds the first appearance, so a smaller index means a repeat: in ["reloj","reloj"]
    // the second entry has i = 1 and finds 0.
    if (claves.indexOf(clave) < i) return "Un widget no puede estar dos veces en la barra.";
  }
  return null;
}

/**
 * Both ends are included. A missing field arrives as undefined, which is no integer, and is
 * refused like a number out of range.
 */
const esEnteroEn = ({ minimo, maximo }: { minimo: number; maximo: number }, valor: unknown) =>
  Number.isInteger(valor) && (valor as number) >= minimo && (valor as number) <= maximo;

function leerJson(texto: string): unknown {
  try {
    return JSON.parse(texto);
  } catch {
    // JSON cannot produce undefined, so this stays distinct from a text that says null.
    return undefined;
  }
}

function leerObjeto(texto: string): Record<string, unknown> | null {
  const valor = leerJson(texto);
  // typeof also answers "object" for null and for lists, so both are ruled out by hand.
  return typeof valor === "object" && valor !== null && !Array.isArray(valor)
    ? (valor as Record<string, unknown>)
    : null;
}

import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerJsonRoto } from "./leerJsonRoto.ts";

/**
 * El objeto JSON que trae la respuesta de un modelo, con prosa alrededor o sin ella. `quien` es el nombre de quien lo
 * pidió, para el registro. Una respuesta cortada no se mira: lo que falta no se sabría.
 */
export function leerJsonDeIa(texto: string, quien: string, cortada = false): Record<string, unknown> {
  if (cortada) {
    console.error(`[ia] ${quien}: la respuesta se cortó por longitud`);
    throw new ErrorDeUso(
      "La respuesta no ha cabido entera y no se ha podido aprovechar. Vuelve a intentarlo; si pasa otra vez, prueba con menos texto o con otro modelo, en Ajustes → Inteligencia.",
    );
  }
  const { objeto, cortado } = leerLoQueHaLlegado(texto, quien);
  return cortado ? noSeEntiende(quien, "el JSON no estaba entero") : objeto;
}

/** Como `leerJsonDeIa`, pero de una respuesta cortada da lo que llegó entero: ya está pagado. */
export function leerLoQueHaLlegado(
  texto: string,
  quien: string,
): { readonly objeto: Record<string, unknown>; readonly cortado: boolean } {
  const desde = /\{\s*["}]/.exec(texto)?.index ?? -1;
  if (desde === -1) return noSeEntiende(quien, "la respuesta no traía ningún objeto JSON");
  try {
    // Empieza por «{» y acaba en «}»: lo único que puede ser es un objeto.
    const objeto = leerReparado(texto.slice(desde, texto.lastIndexOf("}") + 1)) as Record<string, unknown>;
    return { objeto, cortado: false };
  } catch {
    return leerComoSePueda(texto.slice(desde), quien);
  }
}

const leerReparado = (json: string): unknown => JSON.parse(repararSaltos(repararBarras(json)));

function leerComoSePueda(texto: string, quien: string) {
  try {
    const { resto, ...leido } = leerJsonRoto(texto, (cadena) => leerReparado(cadena) as string);
    // De dos objetos no se sabe cuál es el bueno.
    if (!/\{\s*"/.test(resto)) return leido;
  } catch (fallo) {
    console.error(`[ia] ${quien}:`, fallo instanceof Error ? fallo.message : fallo);
  }
  return noSeEntiende(quien, "el JSON no se ha podido leer");
}

/** Lo que ha contestado la inteligencia; `siNo` le dice al estudiante qué se ha quedado sin hacer. */
export function leerContestacion(texto: string, quien: string, siNo: string): Record<string, unknown> {
  try {
    return leerJsonDeIa(texto, quien);
  } catch {
    throw new ErrorDeUso(siNo); // el porqué ya está en el registro
  }
}

/** Para lo que se enseña con su coste aunque no se entienda: pagado está. */
export function leerSiSeEntiende(texto: string, quien: string): Record<string, unknown> | null {
  try {
    return leerJsonDeIa(texto, quien);
  } catch {
    return null; // el porqué ya está en el registro
  }
}

function noSeEntiende(quien: string, motivo: string): never {
  console.error(`[ia] ${quien}: ${motivo}`);
  throw new ErrorDeUso("La inteligencia ha contestado algo que no se entiende.");
}

/**
 * Los modelos escriben «\alpha» con una sola barra, y eso no es JSON: se perdería una respuesta ya pagada. «\frac» sí lo
 * es, pero se leería como un salto de página y «rac».
 */
const repararBarras = (json: string) => json.replace(BARRA, (todo, valida?: string) => (valida ? todo : "\\\\"));

/**
 * Tras un tabulador o un salto de línea sí puede ir una palabra: sólo se toman por una fórmula las órdenes que no se
 * confunden con ninguna. «\nu = 3» se queda en un salto y «u = 3», que es lo que suele ser.
 */
const BARRA = new RegExp(
  String.raw`\\(["\\/]|u[\dA-Fa-f]{4}|[bfr](?!\p{L})` +
    String.raw`|t(?!(?:heta|au|imes|o|an|anh|ext|extbf|extit|frac|ilde|riangle|herefore)(?!\p{L}))` +
    String.raw`|n(?!(?:abla|eq|eg|ot|otin)(?!\p{L})|u[$}]))?`,
  "gu",
);

const TEXTO = /"[^"\\]*(?:\\[^][^"\\]*)*"/g;

/** También escriben los saltos de línea tal cual dentro de un texto, en vez de «\n», y eso tampoco es JSON. */
const repararSaltos = (json: string) =>
  json.replace(TEXTO, (texto) => texto.replace(/\p{Cc}/gu, (signo) => JSON.stringify(signo).slice(1, -1)));

import { ErrorDeUso } from "../../../comun/errores.ts";

/**
 * El objeto JSON que trae la respuesta de un modelo, con prosa alrededor o sin ella. `quien` es el nombre de quien lo
 * pidió, para el registro. Una respuesta cortada no se mira: lo que falta no se sabría.
 */
export function leerJsonDeIa(texto: string, quien: string, cortada = false): Record<string, unknown> {
  if (cortada) {
    console.error(`[ia] ${quien}: la respuesta se cortó por longitud`);
    throw new ErrorDeUso(
      "Este material es demasiado largo para hacerlo de una sola pieza. Prueba a partirlo por temas.",
    );
  }
  const desde = texto.indexOf("{");
  const hasta = texto.lastIndexOf("}");
  if (desde === -1 || hasta < desde) return noSeEntiende(quien, "la respuesta no traía ningún objeto JSON");
  try {
    // Empieza por «{» y acaba en «}»: lo único que puede ser es un objeto.
    return JSON.parse(repararSaltos(repararBarras(texto.slice(desde, hasta + 1))));
  } catch {
    return noSeEntiende(quien, "el JSON no se ha podido leer");
  }
}

/** Lo que ha contestado la inteligencia; `siNo` le dice al estudiante qué se ha quedado sin hacer. */
export function leerContestacion(texto: string, quien: string, siNo: string): Record<string, unknown> {
  try {
    return leerJsonDeIa(texto, quien);
  } catch {
    throw new ErrorDeUso(siNo); // el porqué ya está en el registro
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

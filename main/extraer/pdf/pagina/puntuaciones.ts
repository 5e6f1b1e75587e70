import { acabaElParrafo } from "./figuras.ts";
import { DE_OPCION, DE_PREGUNTA } from "../tablas/frases.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

/** «(1 punto)», «[2,5 ptos.]», «3 p», «[Puntos: 5]»: lo que vale una pregunta. */
const PUNTUACION = /^[([]?(?=.*\d)[\d.,/½ ]*(?:p|pto?s?|punt[ois]?s?|points?|marks?|punkte?)[.:]?[\d., ]*[)\]]?$/iu;
/** «[2]», «(1,5)», «[2 1/2]»: al lado de una pregunta, también. */
const SOLO_EL_NUMERO = /^[([] ?(?=\d)\d{0,2}(?:[.,]\d+| ?\d\/\d)?[)\]]$/;

const EN_ROMANOS = /^\(?[ivx]{1,4}[).]/;
const NUMERO = new RegExp(
  `(?:${[DE_PREGUNTA, DE_OPCION, EN_ROMANOS].map(({ source }) => source).join("|")})[.:)]*`,
  "i",
);
const empiezaOtra = ({ texto }: LineaDePdf) => NUMERO.test(texto);

/**
 * En un examen, lo que vale cada pregunta va al margen, a la altura de su primer renglón. Lo del derecho se lee al final de
 * ella, y lo del izquierdo, detrás de su número.
 */
export function bajarPuntuaciones(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  let pregunta: LineaDePdf | undefined;
  let puntos = "";
  for (const [i, linea] of lineas.entries()) {
    const [anterior, siguiente] = [lineas[i - 1], lineas[i + 1]];
    if (vaDelante(linea, siguiente)) continue;
    if (anterior && vaDelante(anterior, linea)) {
      puestas.push({ ...linea, alLado: false, texto: ponerTrasElNumero(linea.texto, anterior.texto) });
    } else if (vaDetras(lineas, i)) {
      puntos = pregunta ? `${puntos} ${linea.texto}` : linea.texto;
      pregunta ??= puestas.at(-1)!;
    } else puestas.push(linea);
    if (!pregunta) continue;
    const ultima = puestas.at(-1)!;
    // Los demás renglones de una pregunta numerada van más adentro que su número.
    const sigue = siguiente &&
      !empiezaOtra(siguiente) &&
      !vaDelante(siguiente, lineas[i + 2]) && { ...siguiente, x: empiezaOtra(pregunta) ? ultima.x : siguiente.x };
    if (!sigue || ultima.texto.endsWith(":") || acabaElParrafo(ultima, sigue)) {
      puestas[puestas.length - 1] = { ...ultima, texto: `${ultima.texto} ${puntos}` };
      pregunta = undefined;
    }
  }
  return puestas;
}

/** En el margen izquierdo. */
const vaDelante = (linea: LineaDePdf, siguiente: LineaDePdf | undefined): boolean =>
  !linea.alLado && siguiente?.alLado === true && PUNTUACION.test(linea.texto) && empiezaOtra(siguiente);

const ponerTrasElNumero = (pregunta: string, puntos: string): string => pregunta.replace(NUMERO, `$& ${puntos}`);

/** En el margen derecho. */
function vaDetras(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  const vaTrasLaPregunta = anterior && (!anterior.alLado || DE_PREGUNTA.test(`${lineas[i - 2]?.texto} `));
  if (!linea.alLado || !vaTrasLaPregunta || siguiente?.alLado || linea.celda !== undefined) return false;
  // «1» y, a su lado, «Punto 1» son el título de un apartado.
  const esTitulo = /^[\d.]+$/.test(anterior.texto) && /^\p{L}/u.test(linea.texto);
  return (PUNTUACION.test(linea.texto) && !esTitulo) || (SOLO_EL_NUMERO.test(linea.texto) && empiezaOtra(anterior));
}

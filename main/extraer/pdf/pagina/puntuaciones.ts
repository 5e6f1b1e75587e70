import { acabaElParrafo } from "./figuras.ts";
import { DE_OPCION, DE_PREGUNTA } from "../tablas/frases.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";

/** «(1 punto)», «[2,5 ptos.]», «3 p», «[Puntos: 5]»: lo que vale una pregunta. */
const PUNTUACION = /^[([]?(?=.*\d)[\d.,/½ ]*(?:p|pto?s?|punt[ois]?s?|points?|marks?|punkte?)[.:]?[\d., ]*[)\]]?$/iu;
/** «[2]», «(1,5)», «[2 1/2]»: al lado de una pregunta, también. */
const SOLO_EL_NUMERO = /^[([] ?(?=\d)\d{0,2}(?:[.,]\d+| ?\d\/\d)?[)\]]$/;

const empiezaOtra = ({ texto }: LineaDePdf) => DE_PREGUNTA.test(texto) || DE_OPCION.test(texto);

/** En un examen, lo que vale cada pregunta va al margen, a la altura de su primer renglón: se lee al final de ella. */
export function bajarPuntuaciones(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  let pregunta: LineaDePdf | undefined;
  let puntos = "";
  for (const [i, linea] of lineas.entries()) {
    const siguiente = lineas[i + 1];
    const anterior = lineas[i - 1];
    const vaTrasLaPregunta = anterior && (!anterior.alLado || DE_PREGUNTA.test(`${lineas[i - 2]?.texto} `));
    const estaSola = linea.alLado && vaTrasLaPregunta && !siguiente?.alLado && linea.celda === undefined;
    if (estaSola && (PUNTUACION.test(linea.texto) || (SOLO_EL_NUMERO.test(linea.texto) && empiezaOtra(anterior)))) {
      pregunta = puestas.at(-1)!;
      puntos = linea.texto;
    } else puestas.push(linea);
    if (!pregunta) continue;
    const ultima = puestas.at(-1)!;
    // Los demás renglones de una pregunta numerada van más adentro que su número.
    const sigue = siguiente &&
      !empiezaOtra(siguiente) && { ...siguiente, x: empiezaOtra(pregunta) ? ultima.x : siguiente.x };
    if (!sigue || ultima.texto.endsWith(":") || acabaElParrafo(ultima, sigue)) {
      puestas[puestas.length - 1] = { ...ultima, texto: `${ultima.texto} ${puntos}` };
      pregunta = undefined;
    }
  }
  return puestas;
}

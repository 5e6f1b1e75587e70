import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { acabaLaFrase } from "../renglones/frase.ts";

const LARGO_DE_RENGLON = 30;
const DE_LISTA = /^(?:[•·▪◦‣●○■□–-]|\(?[\da-z][.)]) /;

/**
 * Una figura arriba o abajo de su columna, o las notas al pie, parten la frase que sigue al otro lado: se leen detrás de ese
 * párrafo, y no en medio.
 */
export function bajarFiguras(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas = [...lineas];
  for (let i = 1; i < puestas.length; i++) {
    const sigue = dondeSigue(puestas, i);
    if (sigue === -1) continue;
    let hasta = puestas[i - 1]!.texto.endsWith(":") ? ultimoParrafo(puestas, sigue, puestas[i]!) : sigue;
    // «El modelo es:» y su fórmula van juntos.
    const sigueDebajo = ({ texto }: LineaDePdf) => puestas[hasta + 1] && !/[.!?][\])”"»]*$/.test(texto);
    while (sigueDebajo(puestas[hasta]!) || !acabaElParrafo(puestas[hasta]!, puestas[hasta + 1])) hasta += 1;
    const figura = puestas.splice(i, sigue - i);
    puestas.splice(hasta + 1 - figura.length, 0, ...figura);
    i = hasta;
  }
  return puestas;
}

/** Detrás de «Pasos:» puede ir toda una lista: se acaba con el último párrafo entero que no queda a la altura de la nota. */
const ultimoParrafo = (lineas: readonly LineaDePdf[], desde: number, { y, tam }: LineaDePdf): number =>
  Math.max(
    desde,
    lineas.findLastIndex(
      (linea, i) => acabaLaFrase(linea) && acabaElParrafo(linea, lineas[i + 1]) && linea.y > y + 2 * tam,
    ),
  );

/** Un renglón con los nombres de un menú en letra menor también lleva la del texto; una nota al pie, no. */
const conLaMismaLetra = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  una.tam === otra.tam || [una, otra].some(({ piezas }, i) => piezas?.some(({ tam }) => tam === [otra, una][i]!.tam));

const vanSeguidas = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  conLaMismaLetra(anterior, linea) && anterior.y > linea.y && anterior.y - linea.y < 1.6 * linea.tam;

/** En qué línea de la columna de al lado sigue la frase que queda a medias, si entre las dos sólo hay figuras con su pie y notas. */
function dondeSigue(lineas: readonly LineaDePdf[], i: number): number {
  const aMedias = lineas[i - 1]!;
  const anuncia = aMedias.texto.endsWith(":");
  const quedaAMedias = anuncia || (aMedias.texto.length > LARGO_DE_RENGLON && !aMedias.paso && !acabaLaFrase(aMedias));
  if (!quedaAMedias || vanSeguidas(aMedias, lineas[i]!)) return -1;
  // Las notas van en letra menor debajo de la columna.
  let hayPie = lineas[i]!.tam < 0.95 * aMedias.tam && lineas[i]!.y < aMedias.y && lineas[i]!.x < aMedias.fin;
  for (let j = i; j < lineas.length; j++) {
    const [linea, otra] = [lineas[j]!, lineas[j + 1]];
    // El hueco de detrás de un punto puede partir el renglón en dos.
    const largo = linea.texto.length + (otra?.alLado && linea.texto.endsWith(".") ? otra.texto.length : 0);
    const esDeTexto = linea.tam === aMedias.tam && largo > LARGO_DE_RENGLON && !linea.alLado;
    if (PIE.test(linea.texto)) {
      hayPie = true;
      while (lineas[j + 1] && vanSeguidas(lineas[j]!, lineas[j + 1]!)) j += 1;
    } else if (esDeTexto) {
      return hayPie && linea.x > aMedias.fin && (anuncia ? DE_LISTA : /^\p{Ll}{2}/u).test(linea.texto) ? j : -1;
    }
  }
  return -1;
}

/** Detrás hay un hueco o, si ha acabado la frase, una sangría. */
export const acabaElParrafo = (linea: LineaDePdf, siguiente: LineaDePdf | undefined): boolean =>
  !siguiente ||
  Math.abs(linea.y - siguiente.y) > 1.6 * Math.max(linea.tam, siguiente.tam) ||
  (siguiente.x > linea.x + 0.5 * linea.tam && acabaLaFrase(linea));

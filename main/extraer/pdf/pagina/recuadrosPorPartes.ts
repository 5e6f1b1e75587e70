import type { Raya } from "../dibujos/trazados.ts";
import { deMenorAMayor, estaDentro } from "../renglones/cajas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

/**
 * En una ficha, el nombre de cada recuadro y lo que explica son dos cuadros de texto, y se pueden pintar antes todos los nombres:
 * lo de un recuadro se lee seguido, con su nombre delante.
 */
export function juntarRecuadros(lineas: readonly LineaDePdf[], todas: readonly Raya[]) {
  const cajas = deMenorAMayor(todas);
  const suRecuadro = new Map<LineaDePdf, Raya>();
  const juntas = cajas.reduce<readonly LineaDePdf[]>((puestas, caja) => {
    const esSuya = (linea: LineaDePdf) => estaDentro(linea, caja);
    const tramo = lineas.slice(lineas.findIndex(esSuya), lineas.findLastIndex(esSuya) + 1);
    const otras = tramo.filter((linea) => !esSuya(linea));
    const sonDeOtros = otras.every((una) => cajas.some((otra) => estanSeparadas(caja, otra) && estaDentro(una, otra)));
    // Las celdas de una tabla también son recuadros, y se leen por filas.
    const sonDeUnaTabla = tramo.some(({ alLado, celda }) => alLado || celda !== undefined);
    if (otras.length === 0 || !sonDeOtros || sonDeUnaTabla) return puestas;
    const suyas = puestas.filter(esSuya);
    for (const linea of suyas) suRecuadro.set(linea, caja);
    const desde = puestas.findIndex(esSuya);
    return [...puestas.slice(0, desde), ...conSuNombre(suyas), ...puestas.slice(desde).filter((una) => !esSuya(una))];
  }, lineas);
  return { juntas, suRecuadro };
}

const estanSeparadas = (una: Raya, otra: Raya): boolean => una.abajo > otra.arriba || otra.abajo > una.arriba;

/** Lo que queda a la izquierda de todo lo demás. */
function conSuNombre(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const izquierda = lineas.reduce((una, otra) => (otra.x < una.x ? otra : una));
  const esNombre = ({ x }: LineaDePdf) => x < izquierda.fin;
  const resto = lineas.filter((linea) => !esNombre(linea));
  return [...lineas.filter(esNombre), ...resto];
}

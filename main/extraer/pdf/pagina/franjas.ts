import type { Raya } from "../dibujos/trazados.ts";
import { seguidas } from "../tablas/frases.ts";
import { estaDentro } from "../renglones/cajas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { APARTADO, LETRA_DE_APARTADO } from "./marcasDeLista.ts";

/** De lo que mide su letra, lo más alta que es una franja con un solo renglón. */
const ALTO_DE_FRANJA = 2.2;

/**
 * «6 de enero   Lunes   Sol», en una franja de color, y debajo, lo de ese día: aunque lo de una franja caiga debajo de lo de otra,
 * cada una es un título, y no la fila de una tabla.
 */
export function juntarFranjas(lineas: readonly LineaDePdf[], cajas: readonly Raya[]): readonly LineaDePdf[] {
  const franjas = buscarFranjas(lineas, cajas);
  const varias = franjas.filter(({ desde, hasta }) => hasta - desde > 1);
  const sonTitulos = franjas.every(({ hasta }, i) => {
    const [debajo, otra] = lineas.slice(hasta);
    return !otra?.alLado && (debajo ? franjas[i + 1]?.desde !== hasta : i > 0);
  });
  if (varias.length < 2 || !sonTitulos) return lineas;
  return varias.toReversed().reduce<readonly LineaDePdf[]>((puestas, { desde, hasta }) => {
    const titulo = lineas.slice(desde, hasta).reduce(seguidas);
    return puestas.toSpliced(desde, hasta - desde, { ...titulo, esDeIndice: true });
  }, lineas);
}

/** Las que miden lo mismo, con sitio entre ellas, y los renglones de cada una. */
function buscarFranjas(lineas: readonly LineaDePdf[], cajas: readonly Raya[]) {
  const medidaDe = ({ x, fin, abajo, arriba }: Raya) => [x, fin, arriba - abajo].map(Math.round).join(" ");
  const iguales = [...Map.groupBy(cajas, medidaDe).values()].filter(({ length }) => length > 1);
  const todas = iguales
    .flat()
    .flatMap((caja) => {
      const desde = lineas.findIndex((linea) => estaDentro(linea, caja));
      const primera = lineas[desde];
      if (!primera || primera.alLado || caja.arriba - caja.abajo > ALTO_DE_FRANJA * primera.tam) return [];
      let hasta = desde + 1;
      while (lineas[hasta]?.alLado && estaDentro(lineas[hasta]!, caja)) hasta += 1;
      return esDeOtraCosa(lineas, desde, hasta) ? [] : [{ desde, hasta }];
    })
    .toSorted((una, otra) => una.desde - otra.desde);
  // La que lleva fondo y borde, o sombra, está pintada dos veces.
  return todas.filter(({ desde }, i) => desde !== todas[i - 1]?.desde);
}

/** Lo que se resalta en medio de una fila, que sigue a sus lados, y las respuestas de un test, una al lado de otra. */
function esDeOtraCosa(lineas: readonly LineaDePdf[], desde: number, hasta: number): boolean {
  const { y, tam } = lineas[desde]!;
  const suyas = lineas.slice(desde, hasta);
  const sonRespuestas = suyas.every(({ texto }) => APARTADO.test(texto) || LETRA_DE_APARTADO.test(texto));
  const sigueAlLado = lineas.some((otra) => !suyas.includes(otra) && Math.abs(otra.y - y) < 0.5 * tam);
  return sonRespuestas || sigueAlLado;
}

import type { Dibujado } from "./dibujos.ts";
import { MARCAS, rectasConMarcas } from "./rectasConMarcas.ts";
import { cabeEn, completar, JUNTO_A_SU_TRAZO, juntar, seTocan } from "./torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "./trazados.ts";

/** Lo que puede faltar entre una flecha y lo que une, en puntos. */
const HOLGURA = 3.5;

/** Lo más que ocupa la punta de una flecha. */
const PUNTA = 18;

interface Rotulo extends Sitio {
  readonly texto: string;
}

type DeTrazos = Pick<Dibujado, "torcidos" | "rayas" | "cajas" | "redondeles">;

/**
 * Los dibujos que sólo llevan rayas derechas: una recta con sus marcas, unas cajas con flechas o con patillas, un rectángulo con
 * lo que miden sus lados. Por sí solas, sus rayas podrían ser las de una tabla o las de un impreso.
 */
export function esquemasDeRayas(pintado: DeTrazos, rotulos: readonly Rotulo[]): readonly Sitio[] {
  const { torcidos, rayas } = pintado;
  if (Math.max(torcidos.length, rayas.length, pintado.cajas.length) > RAYAS_DE_UNA_PAGINA) return [];
  const cajas = [...pintado.cajas, ...deCuatroRayas(rayas)];
  const dibujado = { ...pintado, cajas };
  const semillas = [
    ...rectasGraduadas(rayas, rotulos),
    ...cajasUnidas(dibujado, rotulos),
    ...nivelesUnidos(dibujado),
    ...rectangulos(cajas, rotulos),
    ...cajasPisadas(cajas, rotulos),
  ];
  return completar(semillas, [...rayas.map(sitioDeRaya), ...cajas.map(sitioDeRaya), ...torcidos], HOLGURA);
}

/** Una caja puede estar pintada lado a lado. */
export const deCuatroRayas = (rayas: readonly Raya[], menor = PUNTA): readonly Raya[] =>
  rayas.flatMap((_, i) => {
    const lados = rayas.slice(i, i + 4);
    if (lados.length < 4) return [];
    const { x, y, ancho, alto } = lados.map(sitioDeRaya).reduce(juntar);
    const dePie = lados.filter((lado) => Math.abs(lado.arriba - lado.abajo - alto) < 1 && lado.fin - lado.x < 1);
    const tumbados = lados.filter((lado) => Math.abs(lado.fin - lado.x - ancho) < 1 && lado.arriba - lado.abajo < 1);
    const seCierra = [dePie.map((lado) => lado.x), tumbados.map((lado) => lado.abajo)].every(
      ([uno = 0, otro = 0]) => Math.abs(uno - otro) > menor,
    );
    return dePie.length === 2 && tumbados.length === 2 && seCierra
      ? [{ x, fin: x + ancho, abajo: y, arriba: y + alto }]
      : [];
  });

const LARGO_DE_RECTA = 80;

/** Una recta con tres marcas o más, cada una con su número o su nombre encima o debajo. */
const rectasGraduadas = (rayas: readonly Raya[], rotulos: readonly Rotulo[]): readonly Sitio[] =>
  rectasConMarcas(rayas, LARGO_DE_RECTA).flatMap(([recta, marcas]) => {
    const conNombre = marcas.filter((marca) =>
      rotulos.some(({ x, y, ancho, alto }) => {
        const hueco = Math.max(marca.abajo - y - alto, y - marca.arriba);
        return Math.abs(x + ancho / 2 - marca.x) < 0.4 * alto && hueco > -0.3 * alto && hueco < alto;
      }),
    );
    return new Set(conNombre.map(({ x }) => Math.round(x))).size >= MARCAS ? [sitioDeRaya(recta)] : [];
  });

const PATILLAS = 3;

/** Las cajas o los círculos con un nombre a los que llega una flecha, o de los que salen patillas. */
function cajasUnidas({ torcidos, rayas, cajas, redondeles }: DeTrazos, rotulos: readonly Rotulo[]): readonly Sitio[] {
  const puntas = torcidos.filter(({ ancho, alto }) => Math.max(ancho, alto) < PUNTA);
  const nodos = [...cajas.map(sitioDeRaya), ...redondeles];
  const sueltos = nodos.filter(
    (nodo) =>
      rotulos.some((rotulo) => estaDentro(rotulo, nodo)) &&
      !nodos.some((otro) => otro !== nodo && !esElMismo(otro, nodo) && seTocan(otro, nodo, HOLGURA / 2)),
  );
  return sueltos.filter((nodo) => {
    const llegan = rayas.filter((raya) => llegaA(raya, nodo));
    const suyas = puntas.filter((punta) => seTocan(punta, nodo, HOLGURA) && !estaDentro(punta, nodo));
    const hayFlecha =
      suyas.some((punta) => rayas.some((raya) => seTocan(punta, sitioDeRaya(raya), 1))) ||
      llegan.some((raya) => puntas.some((punta) => seTocan(punta, sitioDeRaya(raya), 1)));
    // Un muelle va de la pared a su bloque.
    const hayMuelle = torcidos.some(
      (uno) =>
        Math.max(uno.ancho, uno.alto) > LARGO_DE_MUELLE &&
        seTocan(uno, nodo, 1) &&
        !seTocan(uno, nodo, -2) &&
        rayas.some((raya) => seTocan(uno, sitioDeRaya(raya), 1) && !seTocan(sitioDeRaya(raya), nodo, HOLGURA)),
    );
    return hayFlecha || hayMuelle || llegan.length >= PATILLAS;
  });
}

const LARGO_DE_MUELLE = 25;

/** Los niveles de un átomo son rayas iguales, una encima de otra, y una flecha va de una a otra. */
function nivelesUnidos({ torcidos, rayas }: DeTrazos): readonly Sitio[] {
  const puntas = torcidos.filter(({ ancho, alto }) => Math.max(ancho, alto) < PUNTA);
  const flechas = rayas.filter(
    (raya) =>
      raya.arriba - raya.abajo > 2 * PUNTA &&
      raya.fin - raya.x < 1.5 &&
      puntas.some((punta) => seTocan(punta, sitioDeRaya(raya), 1)),
  );
  return flechas.flatMap((flecha) => {
    const [arriba, abajo] = [flecha.arriba, flecha.abajo].map((cabo) =>
      rayas.find(
        ({ x, fin, abajo: y }) => fin - x > 3 * PUNTA && x < flecha.x && fin > flecha.x && Math.abs(y - cabo) < HOLGURA,
      ),
    );
    const sonIguales = arriba && abajo && arriba !== abajo && Math.abs(arriba.x - abajo.x) < 1;
    return sonIguales && Math.abs(arriba.fin - abajo.fin) < 1 ? [juntar(sitioDeRaya(arriba), sitioDeRaya(abajo))] : [];
  });
}

const estaDentro = (uno: Sitio, { x, y, ancho, alto }: Sitio): boolean =>
  uno.x > x && uno.x + uno.ancho < x + ancho && uno.y > y - 2 && uno.y + uno.alto < y + alto + 2;

/** Hay programas que pintan una caja dos veces, una su fondo y otra su borde. */
const esElMismo = (uno: Sitio, otro: Sitio): boolean =>
  Math.abs(uno.x - otro.x) + Math.abs(uno.y - otro.y) + Math.abs(uno.ancho - otro.ancho) < HOLGURA;

/** Acaba en uno de sus lados, y viene de fuera. */
function llegaA({ x, fin, abajo, arriba }: Raya, nodo: Sitio): boolean {
  const cerca = (uno: number, otro: number) => Math.abs(uno - otro) < HOLGURA;
  const [derecha, techo] = [nodo.x + nodo.ancho, nodo.y + nodo.alto];
  if (fin - x > arriba - abajo) {
    const aSuAltura = abajo > nodo.y + 2 && arriba < techo - 2;
    return aSuAltura && fin - x > HOLGURA && (cerca(x, derecha) || cerca(fin, nodo.x));
  }
  const enMedio = x > nodo.x + 2 && fin < derecha - 2;
  return enMedio && arriba - abajo > HOLGURA && (cerca(abajo, techo) || cerca(arriba, nodo.y));
}

const ANCHO_DE_RECUADRO = 150;
const SOMBRA = 10;

/** El recuadro de un teorema, en una diapositiva, lleva su título, su texto y su sombra en otros, todos casi igual de anchos. */
const esSuSombra = (una: Sitio, otra: Sitio): boolean =>
  Math.min(una.ancho, otra.ancho) > ANCHO_DE_RECUADRO &&
  Math.abs(una.x - otra.x) < SOMBRA &&
  Math.abs(una.x + una.ancho - otra.x - otra.ancho) < SOMBRA;

const PISADAS = 2;
/** Dos renglones resaltados, y los fondos de dos filas de una tabla, se pisan menos. */
const LO_QUE_SE_PISAN = 5;

/** Las teclas de un piano y las ramas de un dendrograma tapan parte de otras; las celdas de una tabla, como mucho, se tocan. */
function cajasPisadas(cajas: readonly Raya[], rotulos: readonly Rotulo[]): readonly Sitio[] {
  const sitios = cajas.map(sitioDeRaya);
  const distintas = sitios.filter((caja, i) => sitios.findIndex((otra) => esElMismo(caja, otra)) === i);
  const conNombre = new Set(
    distintas.filter((una) => rotulos.some((rotulo) => seTocan(rotulo, una, JUNTO_A_SU_TRAZO * rotulo.alto))),
  );
  return distintas.filter((caja) => {
    const pisadas = distintas.filter(
      (otra) =>
        seTocan(caja, otra, -LO_QUE_SE_PISAN) && !cabeEn(caja, otra) && !cabeEn(otra, caja) && !esSuSombra(caja, otra),
    );
    return pisadas.length >= PISADAS && [caja, ...pisadas].some((una) => conNombre.has(una));
  });
}

const LADO = 30;
/** «8 cm», «x», «2a + 1». */
const MIDE = /^(?:\d[\d.,]*\s?(?:[a-z]{1,3}[²2]?)?|\p{L}|\d*\p{L} ?[+−-] ?\d+)$/u;

/** Un rectángulo vacío con lo que miden al menos dos de sus lados, cada medida en medio del suyo. */
const rectangulos = (cajas: readonly Raya[], rotulos: readonly Rotulo[]): readonly Sitio[] =>
  cajas.map(sitioDeRaya).filter(({ x, y, ancho, alto }) => {
    if (Math.min(ancho, alto) < LADO) return false;
    const medidas = rotulos.filter(({ texto }) => MIDE.test(texto));
    const debajoOEncima = medidas.some((uno) => {
      const hueco = Math.max(y - uno.y - uno.alto, uno.y - y - alto);
      return Math.abs(uno.x + uno.ancho / 2 - x - ancho / 2) < uno.alto && hueco > -2 && hueco < 1.5 * uno.alto;
    });
    const aUnLado = medidas.some((uno) => {
      const hueco = Math.max(x - uno.x - uno.ancho, uno.x - x - ancho);
      return Math.abs(uno.y + uno.alto / 2 - y - alto / 2) < uno.alto && hueco > -2 && hueco < 1.5 * uno.alto;
    });
    return debajoOEncima && aUnLado;
  });

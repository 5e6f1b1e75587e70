import type { Trozo } from "../trozo.ts";
import { MARCAS, rectasConMarcas } from "./rectasConMarcas.ts";
import { completar, juntar, seTocan } from "./torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "./trazados.ts";

/** Lo que puede faltar entre dos trazos de la misma gráfica. */
const HOLGURA = 3;

/**
 * Las gráficas de barras, los histogramas, las curvas escalonadas y los árboles sólo llevan rayas derechas, que por sí solas podrían
 * ser las de una tabla o las de un impreso.
 */
export function graficasDeRayas(
  cajas: readonly Raya[],
  rayas: readonly Raya[],
  trozos: readonly Trozo[],
): readonly Sitio[] {
  if (Math.max(cajas.length, rayas.length) > RAYAS_DE_UNA_PAGINA) return [];
  const semillas = [...conEjes(cajas, rayas, trozos), ...barrasDePie(cajas, rayas, trozos), ...ramas(rayas)];
  return completar(semillas, [...rayas, ...cajas].map(sitioDeRaya), HOLGURA);
}

const LARGO_DE_RECTA = 60;

const tumbar = ({ x, fin, abajo, arriba }: Raya): Raya => ({ x: abajo, fin: arriba, abajo: x, arriba: fin });
const tumbarSitio = ({ x, y, ancho, alto }: Sitio): Sitio => ({ x: y, y: x, ancho: alto, alto: ancho });

/**
 * Los dos ejes de una gráfica: cada uno, una recta con tres marcas o más, y cada marca con su número. Si el otro lleva nombres, o nada,
 * un recuadro los une.
 */
function conEjes(cajas: readonly Raya[], rayas: readonly Raya[], trozos: readonly Trozo[]): readonly Sitio[] {
  const numeros = trozos.flatMap(({ str, width, transform: [, , , tam = 0, x = 0, y = 0] }): Sitio[] =>
    /^\s*[−-]?\d[\d.,]*\s*%?\s*$/.test(str) ? [{ x, y, ancho: width, alto: 0.7 * tam }] : [],
  );
  if (numeros.length < MARCAS) return [];
  const deUno = graduadas(rayas, numeros);
  // Los del eje de pie van a veces de lado, y de ellos sólo se sabe dónde empiezan.
  const alLado = numeros.map((numero) => tumbarSitio({ ...numero, alto: 3 * numero.alto }));
  const deOtro = graduadas(rayas.map(tumbar), alLado).map(tumbarSitio);
  const marcos = cajas.map(sitioDeRaya).filter(({ ancho, alto }) => Math.min(ancho, alto) > LARGO_DE_RECTA);
  const juntoA = (eje: Sitio, otros: readonly Sitio[]) =>
    otros.flatMap((otro) => (seTocan(eje, otro, LARGO_DE_RECTA / 4) ? [juntar(eje, otro)] : []));
  return [
    ...deUno.flatMap((uno) => juntoA(uno, [...deOtro, ...marcos])),
    ...deOtro.flatMap((otro) => juntoA(otro, marcos)),
  ];
}

const graduadas = (rayas: readonly Raya[], numeros: readonly Sitio[]): readonly Sitio[] =>
  rectasConMarcas(rayas, LARGO_DE_RECTA).flatMap(([recta, marcas]) => {
    const conNumero = marcas.filter((marca) =>
      numeros.some(({ x, y, ancho, alto }) => {
        const hueco = Math.max(marca.abajo - y - alto, y - marca.arriba);
        return x < marca.x + 2 && x + ancho > marca.x - 2 && hueco > -2 && hueco < 15;
      }),
    );
    // Los bordes de una celda también son cortos, pero siguen en los de la de al lado.
    const acaban = conNumero.filter((marca) => {
      const sale = { ...sitioDeRaya(recta), x: marca.x, ancho: 0 };
      return !rayas.some(
        (otra) =>
          otra !== marca &&
          otra !== recta &&
          seTocan(sitioDeRaya(otra), sitioDeRaya(marca), 0.5) &&
          !seTocan(sitioDeRaya(otra), sale, 1),
      );
    });
    return new Set(acaban.map(({ x }) => Math.round(x))).size >= MARCAS ? [sitioDeRaya(recta)] : [];
  });

const BARRAS = 3;
/** Las de un histograma pueden ser tan finas como las rayas de una tabla, que no llegan a tantas alturas. */
const BARRAS_FINAS = 5;

/** Las barras de una gráfica salen de la misma raya, miden lo mismo de ancho y llegan a varias alturas; no llevan nombres. */
function barrasDePie(cajas: readonly Raya[], rayas: readonly Raya[], trozos: readonly Trozo[]): readonly Sitio[] {
  const nombres = trozos.flatMap(({ str, width, transform: [, , , tam = 0, x = 0, y = 0] }) =>
    /\p{L}{2}/u.test(str) ? [{ x, y, ancho: width, alto: 0.7 * tam }] : [],
  );
  const finas = rayas.filter(({ x, fin, abajo, arriba }) => arriba - abajo > 1 && fin - x < arriba - abajo);
  return [...enBarras(cajas, BARRAS), ...enBarras(finas, BARRAS_FINAS)].flatMap((barras) => {
    const sitios = barras.map(sitioDeRaya);
    return sitios.some((sitio) => nombres.some((nombre) => seTocan(nombre, sitio, 0))) ? [] : [sitios.reduce(juntar)];
  });
}

function enBarras(rayas: readonly Raya[], cuantas: number): readonly (readonly Raya[])[] {
  const iguales = Map.groupBy(rayas, ({ x, fin, abajo }) => `${Math.round(abajo)} ${Math.round(fin - x)}`);
  return [...iguales.values()].filter((barras) => {
    const [sitios, alturas] = [barras.map(({ x }) => x), barras.map(({ arriba }) => arriba)].map(
      (suyos) => new Set(suyos.map((uno) => Math.round(uno / 2))).size,
    );
    return Math.min(sitios!, alturas!) >= cuantas;
  });
}

/**
 * Las ramas de un árbol o de un dendrograma: de los dos cabos de una raya salen otras hacia un lado, y de en medio, hacia el otro, una
 * que viene de otra raya. Al otro lado de sus cabos no hay nada, y en una tabla seguirían sus celdas.
 */
function ramas(rayas: readonly Raya[]): readonly Sitio[] {
  const [tumbadas, dePie] = [true, false].map((es) =>
    rayas.filter(({ x, fin, abajo, arriba }) => (es ? arriba - abajo : fin - x) < 1.5 && fin - x + arriba - abajo > 3),
  );
  const [deLado, alReves] = [dePie!.map(tumbar), tumbadas!.map(tumbar)];
  return [
    ...troncosDe([...tumbadas!, ...deDosMitades(tumbadas!)], dePie!),
    ...troncosDe([...deLado, ...deDosMitades(deLado)], alReves).map(tumbarSitio),
  ];
}

/** R pinta cada rama de un dendrograma por su cuenta, desde el tronco: la raya que las une son dos, una a cada lado de él. */
function deDosMitades(tumbadas: readonly Raya[]): readonly Raya[] {
  const alturas = Map.groupBy(tumbadas, ({ abajo }) => Math.round(abajo));
  return [...alturas.values()].flatMap((suyas) => {
    const seguidas = suyas.toSorted((una, otra) => una.x - otra.x);
    return seguidas.slice(1).flatMap((otra, i) => {
      const una = seguidas[i]!;
      return Math.abs(una.fin - otra.x) < 0.5 ? [{ ...una, fin: otra.fin }] : [];
    });
  });
}

function troncosDe(tumbadas: readonly Raya[], dePie: readonly Raya[]): readonly Sitio[] {
  const cerca = (uno: number, otro: number) => Math.abs(uno - otro) < 1.5;
  return tumbadas
    .filter(({ x, fin, abajo }) => {
      const suyas = dePie.filter((otra) => otra.x > x - 1 && otra.x < fin + 1);
      const [bajan, suben] = [
        suyas.filter((otra) => cerca(otra.arriba, abajo)),
        suyas.filter((otra) => cerca(otra.abajo, abajo)),
      ];
      const cruzan = suyas.some((otra) => otra.abajo < abajo - 1.5 && otra.arriba > abajo + 1.5);
      const esCabo = (otra: Raya) => cerca(otra.x, x) || cerca(otra.x, fin);
      return [
        { ramas: bajan, tronco: suben, cabo: ({ arriba }: Raya) => arriba },
        { ramas: suben, tronco: bajan, cabo: (una: Raya) => una.abajo },
      ].some(({ ramas: salen, tronco, cabo }) => {
        const [una, ...otras] = tronco;
        const deLosCabos = [x, fin].every((suyo) => salen.some((otra) => cerca(otra.x, suyo)));
        if (!una || otras.length > 0 || cruzan || !deLosCabos || esCabo(una)) return false;
        // Dos palabras recuadradas, una debajo de otra, casi se tocan; pero un recuadro se cierra.
        const alto = (otra: Raya) => (salen === bajan ? otra.abajo : otra.arriba);
        const seCierra = tumbadas.some(
          (otra) =>
            cerca(otra.x, x) &&
            cerca(otra.fin, fin) &&
            salen.some((rama) => cerca(rama.x, x) && cerca(alto(rama), otra.abajo)),
        );
        if (seCierra) return false;
        return [...tumbadas, ...dePie].some(
          (otra) => otra !== una && seTocan(sitioDeRaya(otra), { x: una.x, y: cabo(una), ancho: 0, alto: 0 }, 1.5),
        );
      });
    })
    .map(sitioDeRaya);
}

import { type Elemento, ESTILO_DE_CODIGO, textoDe } from "./codigoDeWord.ts";

/** Lo que hay entre tabulador y tabulador. */
type Celda = readonly Elemento[];

const LARGO_DE_CELDA = 60;
/** «1.», «a) 3» o «c. 5»: lo que numera un párrafo y las opciones de un test no son columnas. */
const NUMERADA = /^(?:\(?(?:\d{1,3}|\p{L})[.)]|[•–—*-])(?:\s|$)/u;
/** «2.1», «2.1.S»: detrás va el título del apartado. Entre varias cifras, «2.1» es una más. */
const APARTADO = /^\d{1,2}(?:\.[\dA-Z]{1,2})+\.?$/;
const SON_CIFRAS = /^[\d+−-]/;

/**
 * Hay quien pone las columnas con el tabulador, y seguidas no se sabría dónde acaba cada una: «broke broken romper». Unos
 * renglones con los mismos tabuladores son una tabla.
 */
export function ponerColumnas(documento: Elemento): Elemento {
  const puestos: Elemento[] = [];
  const hijos = documento.children ?? [];
  for (let i = 0; i < hijos.length;) {
    const asiento = asientoDesde(hijos, i);
    if (asiento.length > 1) {
      puestos.push(comoTabla(asiento));
      i += asiento.length;
      continue;
    }
    const filas: Celda[][] = [];
    for (let fila = celdasDe(hijos[i]!); fila && (filas[0] ?? fila).length === fila.length;) {
      filas.push(fila);
      fila = celdasDe(hijos[i + filas.length], fila.length);
    }
    puestos.push(...(esTabla(filas) ? [comoTabla(filas)] : hijos.slice(i, i + Math.max(1, filas.length))));
    i += Math.max(1, filas.length);
  }
  documento.children = puestos;
  return documento;
}

const escritoEn = (celda: Celda): string => celda.map(textoDe).join("");

function esTabla(filas: readonly (readonly Celda[])[]): boolean {
  const sonParejas = filas[0]?.length === 2;
  const ultimas = filas.map((fila) => escritoEn(fila.at(-1)!));
  // «La célula 12», en un índice o en una lista de precios, se entiende igual.
  const sonCifras = ultimas.every((una) => /^\P{L}*$|^\d/u.test(una));
  const llevanASuPagina = sonCifras && ultimas.every((una, i) => Number(una) >= Number(ultimas[i - 1] ?? 0));
  return filas.length > (sonParejas ? 2 : 1) && !(sonParejas ? sonCifras : llevanASuPagina);
}

/** Un índice muy largo también lleva su tabulador en cada renglón. */
const APUNTES = 20;
const IMPORTE = /^\d[\d.,]*(?: ?€)?$/;

/**
 * En un asiento, lo que va en el haber empieza con un tabulador: sin él, «a Ventas | 1.000» quedaría debajo de «1.210 | Clientes», y
 * los dos importes parecerían del mismo lado.
 */
function asientoDesde(hijos: readonly Elemento[], desde: number): readonly Celda[][] {
  const filas: Celda[][] = [];
  for (const parrafo of hijos.slice(desde, desde + APUNTES)) {
    const celdas = trocear(parrafo) ?? [];
    const [primera, ultima] = [celdas.findIndex(estaEscrita), celdas.findLastIndex(estaEscrita)];
    const [una, otra] = [primera, ultima].map((i) => escritoEn(celdas[i] ?? []));
    const esUnApunte = ultima === primera + 1 && [una!, otra!].some((escrito) => IMPORTE.test(escrito));
    if (!esUnApunte || una!.length + otra!.length > LARGO_DE_CELDA) break;
    filas.push(celdas.slice(0, ultima + 1));
  }
  const vanAlHaber = filas.filter(([primera]) => !estaEscrita(primera!));
  const esAsiento =
    vanAlHaber.length < filas.length && vanAlHaber.some((fila) => /^a\s/.test(fila.map(escritoEn).join("")));
  const columnas = Math.max(...filas.map(({ length }) => length));
  return esAsiento ? filas.map((fila) => [...fila, ...Array<Celda>(columnas - fila.length).fill([])]) : [];
}

const estaEscrita = (celda: Celda): boolean => escritoEn(celda) !== "";

/** Nada si no es un párrafo corriente con algo escrito a los dos lados de un tabulador. */
function celdasDe(parrafo: Elemento | undefined, columnas?: number): Celda[] | null {
  const celdas = trocear(parrafo);
  if (!celdas) return null;
  // Los que van seguidos son para llegar a la misma columna, o dejan una vacía.
  const escritas = celdas.filter((celda) => escritoEn(celda) !== "");
  const valen = escritas.every((celda) => escritoEn(celda).length < LARGO_DE_CELDA && !NUMERADA.test(escritoEn(celda)));
  const [primera, ...demas] = escritas.map(escritoEn);
  const esUnApartado =
    APARTADO.test(primera ?? "") && !(demas.length > 1 && demas.every((una) => SON_CIFRAS.test(una)));
  if (demas.length === 0 || !valen || esUnApartado) return null;
  return celdas.length === columnas ? celdas : escritas;
}

/** Lo que hay antes y después de cada tabulador de un párrafo corriente. */
function trocear(parrafo: Elemento | undefined): Celda[] | null {
  if (parrafo?.type !== "paragraph" || parrafo.numbering || parrafo.styleName === ESTILO_DE_CODIGO) return null;
  const celdas: Elemento[][] = [[]];
  for (const trozo of parrafo.children ?? []) {
    let suyos: Elemento[] = [];
    const cerrar = () => void celdas.at(-1)!.push({ ...trozo, children: suyos });
    if (trozo.type !== "run") celdas.at(-1)!.push(trozo);
    else {
      for (const hijo of trozo.children ?? []) {
        if (hijo.type === "tab") {
          cerrar();
          celdas.push([]);
          suyos = [];
        } else suyos.push(hijo);
      }
      cerrar();
    }
  }
  return celdas;
}

const comoTabla = (filas: readonly (readonly Celda[])[]): Elemento => ({
  type: "table",
  children: filas.map((fila) => ({
    type: "tableRow",
    children: fila.map((celda) => ({
      type: "tableCell",
      colSpan: 1,
      rowSpan: 1,
      children: [{ type: "paragraph", children: celda }],
    })),
  })),
});

import type { Raya } from "../dibujos/trazados.ts";
import { ponerJuntas } from "../renglones/cajas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";
import { PUNTO } from "../renglones/puntosDeLista.ts";
import { type CeldaConRayas, lineasDentro, porAlturas, type Reja } from "./rejas.ts";
import { estanALaPar, ponerRayas } from "./variasFilas.ts";

/**
 * En un formulario, cada recuadro acaba donde le conviene, y no donde los de al lado: no hay filas que los junten, y cada uno se
 * lee entero. Si ya se pintaron uno detrás de otro, no hay nada que juntar.
 */
export function esFormulario({ celdas }: Reja, lineas: readonly LineaDePdf[]): boolean {
  const columnas = Map.groupBy(celdas, ({ columna }) => columna);
  const tieneUnaDesfasada = (una: CeldaConRayas) =>
    columnas.get(una.columna + una.ancho)?.some((otra) => vanDesfasadas(una, otra));
  return celdas.some(tieneUnaDesfasada) && seMezclan(celdas, lineas);
}

/** De dos que se tocan por un lado, ninguna llega tan arriba y tan abajo como la otra. */
function vanDesfasadas(una: CeldaConRayas, otra: CeldaConRayas): boolean {
  const [alta, baja] = una.fila < otra.fila ? [una, otra] : [otra, una];
  const [fin, suFin] = [alta.fila + alta.alto, baja.fila + baja.alto];
  return alta.fila < baja.fila && baja.fila < fin && fin < suFin;
}

function repartir(lineas: readonly LineaDePdf[], celdas: readonly CeldaConRayas[]) {
  const cercaDe = porAlturas(lineas);
  const suyas = celdas.flatMap((celda) => lineasDentro(celda, cercaDe(celda)).map((linea) => [linea, celda] as const));
  return new Map(suyas.toReversed()); // la que pisa la raya entre dos es de la primera
}

function seMezclan(celdas: readonly CeldaConRayas[], lineas: readonly LineaDePdf[]): boolean {
  const suya = repartir(lineas, celdas);
  const suyas = lineas.map((linea) => suya.get(linea));
  const trechos = suyas.filter((celda, i) => celda && celda !== suyas[i - 1]);
  return trechos.length > new Set(trechos).size;
}

/** Lo de cada recuadro, seguido, y los recuadros, de arriba abajo y de izquierda a derecha; y las tablas que lleve entre ellos. */
export function leerFormulario(reja: Reja, lineas: readonly LineaDePdf[]) {
  const suya = repartir(lineas, reja.celdas);
  const sitio = lineas.findIndex((linea) => suya.get(linea));
  const deCada = Map.groupBy(lineas, (linea) => suya.get(linea));
  const tablas: Reja[] = [];
  const leidas = [...Map.groupBy(reja.celdas, ({ fila }) => fila).values()].flatMap((celdas) => {
    const dentro = celdas.map((celda) => deCada.get(celda) ?? []);
    if (!sonColumnas(celdas, dentro)) return dentro.flatMap((unas, i) => comoUnTexto(unas, celdas[i]!));
    const enUna = celdas.map((celda) => ({ ...celda, fila: 0 }));
    const enVarias = ponerRayas(enUna, dentro, new Set([0]), []);
    if (enVarias) tablas.push({ ...celdas[0]!, fin: celdas.at(-1)!.fin, celdas: enVarias, conHuecos: true });
    return lineas.filter((linea) => celdas.includes(suya.get(linea)!));
  });
  const fuera = lineas.slice(sitio).filter((linea) => !suya.get(linea));
  return { tablas, lineas: [...lineas.slice(0, sitio), ...leidas, ...fuera] };
}

const RENGLONES_DE_COLUMNA = 3;

/** «Concepto», «Clases» y «Libros», y al lado de cada uno lo que cuesta: no son dos recuadros, sino las columnas de una tabla. */
const sonColumnas = (celdas: readonly CeldaConRayas[], dentro: readonly (readonly LineaDePdf[])[]): boolean =>
  celdas.every(({ alto }) => alto === 1) &&
  dentro.some(
    (unas, i) => unas.length >= RENGLONES_DE_COLUMNA && dentro.some((otras, j) => j > i && estanALaPar(unas, otras)),
  );

/** Los de una dirección, con su pregunta; más son un texto con sus párrafos. */
const RENGLONES_DE_RECUADRO = 10;

/** Lo que se rellena puede ir en letra mayor que su pregunta: va debajo de ella, y no por eso es un título. */
function comoUnTexto(lineas: readonly LineaDePdf[], { fin }: Raya): readonly LineaDePdf[] {
  const sueltas = lineas.map((linea, i) => ({
    ...linea,
    celda: undefined,
    alLado: linea.alLado && linea.y === lineas[i - 1]?.y,
  }));
  if (lineas.length > RENGLONES_DE_RECUADRO || lineas.some(({ texto }) => PUNTO.test(texto))) {
    return sueltas.map((linea, i) => (i === lineas.length - 1 ? { ...linea, esDeIndice: true } : linea));
  }
  return ponerJuntas(sueltas).map((linea, i) => {
    const [primera, anterior] = [lineas[0]!, lineas[i - 1]];
    if (!anterior || linea.alLado) return linea;
    const tam = Math.min(linea.tam, primera.tam);
    if (anterior.tam !== linea.tam) return { ...linea, tam, enSuCaja: "empieza" };
    const noCabia = linea.enSuCaja === "baja" && anterior.fin + anchoDeLaPrimera(linea) > fin;
    return { ...linea, tam, ...(noCabia && { enSuCaja: "sigue" }) };
  });
}

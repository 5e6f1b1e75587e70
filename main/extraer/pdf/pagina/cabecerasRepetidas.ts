import { quitarDestacado } from "../../destacado.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { DE_PREGUNTA } from "../tablas/frases.ts";
import { seContesta } from "./deCadaPagina.ts";
import { cabecerasYaLeidas } from "./cabecerasYaLeidas.ts";
import { titulosDeDiapositiva } from "./marcadores.ts";
import {
  type Candidata,
  esNumero,
  numeranPorEncima,
  PAGINAS_PARA_REPETIRSE,
  PARTE_DE_LAS_PAGINAS,
  queEs,
  vaAlPie,
} from "./numerosDePagina.ts";

/**
 * «Manual de la radio 4», «4 Manual de la radio», «84 Nature, 2020». Si hay un «Ejercicio resuelto 1», no cuentan las páginas,
 * sino lo que hay en ellas; ni con los años, ni en «12 marzo 2020».
 */
const NUMERO_EN_UN_LADO =
  /(?<=\p{L}{3}\S* .*\p{L}{3}[^\s:]* +)\d{1,3}$|^\d{1,3}(?= +\p{L}{3}(?:\S* .*\p{L}{3}.*[^:]|\p{L}*, (?:19|20)\d\d)$)/u;

interface Repetidas {
  /** La primera vez que se lee cada una. */
  readonly primeras: readonly LineaDePdf[];
  readonly sobran: readonly LineaDePdf[];
}

/** Lo que va a la misma altura en bastantes páginas, igual o con el número de cada una. */
export function cabecerasRepetidas(
  paginas: readonly (readonly LineaDePdf[])[],
  candidatas: readonly Candidata[],
  cuerpo: number,
  deUnExamen: boolean,
): Repetidas {
  const yaSeLeyo = cabecerasYaLeidas(paginas);
  const seRepiten = lasQueSeRepiten(paginas, cuerpo, deUnExamen);
  const primeras: LineaDePdf[] = [];
  const sobran: LineaDePdf[] = [];
  for (const todas of lasQueDicenLoMismo(candidatas, cuerpo)) {
    const iguales = unaPorPagina(todas.filter(({ linea, pagina }) => !anunciaUnTitulo(linea, paginas[pagina]!)));
    const [primera, ...otras] = iguales;
    if (!primera || !seRepiten([primera, ...otras])) continue;
    primeras.push(primera.linea);
    if (esNumero(primera.linea) || yaSeLeyo(primera)) sobran.push(primera.linea);
    sobran.push(...otras.map(({ linea }) => linea));
    // «- 10 -» puede ir encima y debajo.
    const conRayas = todas.filter(({ linea }) => /^[-–—].*[-–—]$/.test(linea.texto) && esNumero(linea));
    sobran.push(...conRayas.map(({ linea }) => linea));
  }
  return { primeras, sobran };
}

function lasQueDicenLoMismo(candidatas: readonly Candidata[], cuerpo: number): readonly (readonly Candidata[])[] {
  const numeradas = Map.groupBy(
    candidatas.filter(({ linea }) => NUMERO_EN_UN_LADO.test(linea.texto)),
    (una) => queEs(una, cuerpo, NUMERO_EN_UN_LADO),
  );
  const conSuNumero = [...numeradas.values()].filter(
    (todas) => !todas.some(({ linea }) => /^1 | 1$/.test(linea.texto)),
  );
  return [...Map.groupBy(candidatas, (una) => queEs(una, cuerpo)).values(), ...conSuNumero];
}

/** Si unas que dicen lo mismo están en bastantes páginas, y no son una pregunta ni el título de unas cuantas. */
function lasQueSeRepiten(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
  deUnExamen: boolean,
): (iguales: readonly [Candidata, ...Candidata[]]) => boolean {
  const deDiapositiva = titulosDeDiapositiva(paginas, cuerpo, 0);
  const estaEntreCabeceras = franjasDeCabecera(paginas, cuerpo);
  return (iguales) => {
    const [primera] = iguales;
    const puedePreguntar = deUnExamen && !esNumero(primera.linea);
    if (seContesta(primera.linea, cuerpo) || (puedePreguntar && DE_PREGUNTA.test(primera.linea.texto))) return false;
    if (iguales.length < Math.min(cuantasBastan(iguales, paginas, cuerpo), PAGINAS_PARA_REPETIRSE)) return false;
    // En un libro, las de las páginas de la izquierda son otras.
    const cada = iguales.every(({ pagina }) => (pagina - primera.pagina) % 2 === 0) ? 2 : 1;
    const entre = (iguales.at(-1)!.pagina - primera.pagina) / cada + 1;
    // El título de unas cuantas diapositivas seguidas lo es de cada una.
    const deCuantas = puedePreguntar || deDiapositiva.has(primera.linea.tam) ? paginas.length : entre;
    const sonMuchas = iguales.length >= PARTE_DE_LAS_PAGINAS * deCuantas;
    return sonMuchas || (!puedePreguntar && estaEntreCabeceras(iguales));
  };
}

/** En un documento corto, donde no caben más, según lo que digan y dónde estén. */
function cuantasBastan(
  iguales: readonly [Candidata, ...Candidata[]],
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): number {
  if (iguales.every((una) => vaAlPie(una, paginas))) return paginas.length - 1;
  if (numeranPorEncima(iguales, paginas)) return paginas.length;
  return esUnaFrase(iguales[0], paginas, cuerpo) ? Math.max(2, paginas.length - 1) : PAGINAS_PARA_REPETIRSE;
}

/** Lo que puede haber a esa altura sin repetirse: la de un capítulo de una página, o el número de una en blanco. */
const SUELTAS = 0.2;

/**
 * Las páginas que empiezan un capítulo o van en blanco no llevan cabecera, y pueden ser casi la mitad. En las demás, a su
 * altura no hay texto: sólo ella, la del capítulo y el número.
 */
function franjasDeCabecera(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): (iguales: readonly Candidata[]) => boolean {
  const franjas = Map.groupBy(paginas.flat(), ({ y }) => Math.round(y));
  return (iguales) => {
    const { texto, y, tam } = iguales[0]!.linea;
    // El título de unas cuantas diapositivas va en grande.
    const puedeSerlo = tam <= 1.1 * cuerpo && /\p{L}{3}.* /u.test(texto) && /[^\s:]$/u.test(texto);
    if (!puedeSerlo || iguales.length <= PAGINAS_PARA_REPETIRSE) return false;
    const franja = franjas.get(Math.round(y))!;
    const veces = Map.groupBy(franja, (linea) => (esNumero(linea) ? "" : linea.texto));
    const sueltas = [...veces.values()].filter(({ length }) => length < PAGINAS_PARA_REPETIRSE).flat();
    return sueltas.length < SUELTAS * franja.length;
  };
}

const ANUNCIO = /^(?:cap[íi]t(?:ulo|ol)|chapter|chapitre|tema|lecci[óo]n?|lesson|unidad|unitat|parte?)$/iu;

/** «CAPÍTULO» y, debajo y en grande, «DOS»: está encima de todo cada vez que empieza uno. */
const anunciaUnTitulo = ({ texto, y, tam }: LineaDePdf, lineas: readonly LineaDePdf[]): boolean =>
  ANUNCIO.test(texto) && lineas.some((otra) => otra.tam > 1.1 * tam && otra.y < y && y - otra.y < 3 * otra.tam);

/** El «2» del apartado 2, encima del de la página, no es otro como él; ni lo son los tres doses de una fila de datos. */
const unaPorPagina = (iguales: readonly Candidata[]): Candidata[] =>
  [...Map.groupBy(iguales, ({ pagina }) => pagina).values()].flatMap((suyas) => {
    const abajo = Math.min(...suyas.map(({ linea }) => linea.y));
    const bajas = suyas.filter(({ linea }) => linea.y === abajo);
    return bajas.length === 1 ? bajas : [];
  });

const [TRES_PALABRAS, CUATRO_PALABRAS] = [2, 3].map(
  (mas) => new RegExp(`(?:\\p{L}{2,}\\P{L}+){${mas}}\\p{L}{2}.*[^.:;?!]$`, "u"),
) as [RegExp, RegExp];

/**
 * «Aseguramiento de la calidad • Mayo de 2019», igual en dos páginas, sólo puede ser su cabecera, aunque vaya en trozos;
 * «Completa las frases:», no.
 */
function esUnaFrase(
  { linea, pagina }: Candidata,
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): boolean {
  const trozos = paginas[pagina]!.filter(({ y, celda }) => y === linea.y && celda === undefined);
  const escrito = trozos.map(({ texto }) => texto).join(" ");
  // Con algo a cada lado, «Química   EBAU 2018, extraordinaria», o a la derecha del todo, bastan tres palabras; de margen a margen, una.
  const frase = trozos.length > 1 || estaEnElRincon(linea, paginas[pagina]!) ? TRES_PALABRAS : CUATRO_PALABRAS;
  return linea.tam < 1.05 * cuerpo && (frase.test(escrito) || vaDeMargenAMargen(trozos, paginas[pagina]!));
}

/** Ahí no empieza ningún título ni ninguna pregunta. */
const estaEnElRincon = ({ x, fin, tam }: LineaDePdf, lineas: readonly LineaDePdf[]): boolean =>
  x > (Math.min(...lineas.map((otra) => otra.x)) + fin) / 2 && lineas.every((otra) => otra.fin < fin + tam);

/** «Funciones» a la izquierda y «A. N. L.» a la derecha del todo; «Nombre:» y «Fecha:» se rellenan en cada hoja. */
function vaDeMargenAMargen(trozos: readonly LineaDePdf[], lineas: readonly LineaDePdf[]): boolean {
  const [izquierda, derecha, otro] = trozos;
  if (!izquierda || !derecha || otro || derecha.x - izquierda.fin < 10 * derecha.tam) return false;
  return (
    trozos.some(({ texto }) => /\p{L}{3}/u.test(texto)) &&
    trozos.every(({ texto }) => /[\p{L}\d.)]$/u.test(quitarDestacado(texto))) &&
    lineas.every(({ x, fin, tam }) => x > izquierda.x - tam && fin < derecha.fin + tam)
  );
}

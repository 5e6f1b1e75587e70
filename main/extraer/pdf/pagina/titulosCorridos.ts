import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { claveDe, RENGLONES } from "./cabecerasDeVarios.ts";
import {
  type Candidata,
  esElDeSuPagina,
  esNumero,
  NUMERO_DE_PAGINA,
  PAGINAS_PARA_REPETIRSE,
  PARTE_DE_LAS_PAGINAS,
  queEs,
} from "./numerosDePagina.ts";

/**
 * El título del capítulo o del apartado que un libro repite encima de cada página, o debajo con su número. Cambia, pero
 * siempre en el mismo renglón y cuando ya se ha leído en su sitio. En un artículo de pocas páginas se conoce por el número
 * que lleva al lado, y puede ir abreviado: «Gil, Ruiz», o «Probabilidades», de «Guía de probabilidades».
 */
export function titulosCorridos(
  paginas: readonly (readonly LineaDePdf[])[],
  candidatas: readonly Candidata[],
  cuerpo: number,
  deUnExamen: boolean,
): LineaDePdf[] {
  const llevaNumero = conSuNumeroAlLado(candidatas, cuerpo);
  const renglones = renglonesDeTitulos(paginas, candidatas, cuerpo, llevaNumero);
  const corridas = new Map(renglones.flat().map(({ linea }) => [linea, claveDe(linea)]));
  if (corridas.size === 0) return [];
  const { enSuSitio, enElIndice } = dondeSeLeen(paginas, corridas, cuerpo);
  const palabrasDe = (linea: LineaDePdf) => claveDe(linea).split(" ");
  const deLaPrimera = new Set(paginas[0]!.flatMap(palabrasDe));
  const estaEnLaPrimera = (una: Candidata) =>
    una.pagina > 0 && llevaNumero(una) && palabrasDe(una.linea).every((palabra) => deLaPrimera.has(palabra));
  return renglones.flatMap((todas) => {
    const suyas = deUnExamen ? todas.filter(llevaNumero) : todas;
    const seLeyo = (una: Candidata, donde: ReadonlyMap<string, number>) =>
      (donde.get(corridas.get(una.linea)!) ?? Infinity) <= una.pagina;
    const leidas = suyas.filter(
      (una) => seLeyo(una, enSuSitio) || (llevaNumero(una) && seLeyo(una, enElIndice)) || estaEnLaPrimera(una),
    );
    const bastan = leidas.length >= PARTE_DE_LAS_PAGINAS * suyas.length;
    return (bastan ? leidas : leidas.filter(llevaNumero)).map(({ linea }) => linea);
  });
}

/** Las que van en el renglón del número de su página. */
function conSuNumeroAlLado(candidatas: readonly Candidata[], cuerpo: number): (una: Candidata) => boolean {
  const numeros = Map.groupBy(
    candidatas.filter(({ linea }) => NUMERO_DE_PAGINA.test(linea.texto)),
    (una) => queEs(una, cuerpo),
  );
  const renglones = new Set(
    [...numeros.values()].flatMap((suyos) =>
      suyos.length > 1 || suyos.every(esElDeSuPagina) ? suyos.map(({ linea, pagina }) => `${pagina} ${linea.y}`) : [],
    ),
  );
  return ({ linea, pagina }) => renglones.has(`${pagina} ${linea.y}`);
}

/** Los renglones de encima o de debajo de todo en los que puede ir un título, juntos los que están a la misma altura. */
function renglonesDeTitulos(
  paginas: readonly (readonly LineaDePdf[])[],
  candidatas: readonly Candidata[],
  cuerpo: number,
  llevaNumero: (una: Candidata) => boolean,
): readonly (readonly Candidata[])[] {
  const [altos, bajos] = [Math.max, Math.min].map((extremo) =>
    paginas.map((lineas) => extremo(...lineas.map(({ y }) => y))),
  ) as [number[], number[]];
  const posibles = candidatas.filter((una) => {
    const { linea, pagina } = una;
    const vaArriba = linea.y > altos[pagina]! - linea.tam / 2;
    return (
      !linea.paso &&
      !PIE.test(linea.texto) && // «Cuadro 2: Abreviaturas», aunque su apartado se llame igual
      linea.celda === undefined && // una tabla que sigue en otra página puede empezar por «8 | Castilla»
      paginas[pagina]!.filter((otra) => otra.y === linea.y && !esNumero(otra)).length < 3 && // o por sus títulos
      linea.tam < 1.05 * cuerpo &&
      /\p{L}{3}/u.test(linea.texto) &&
      (vaArriba || (linea.y === bajos[pagina] && llevaNumero(una)))
    );
  });
  // Un apartado también puede empezar la página, pero en las demás hay ahí un renglón cualquiera.
  const empiezanAhi = (altura: number) => altos.filter((alto) => Math.round(alto / 4) === altura).length;
  return [...Map.groupBy(posibles, ({ linea }) => Math.round(linea.y / 4))].map(([altura, suyas]) =>
    suyas.length < Math.max(PAGINAS_PARA_REPETIRSE, PARTE_DE_LAS_PAGINAS * empiezanAhi(altura))
      ? suyas.filter(llevaNumero)
      : suyas,
  );
}

interface DondeSeLeen {
  /** La primera página en que está cada título. */
  readonly enSuSitio: ReadonlyMap<string, number>;
  readonly enElIndice: ReadonlyMap<string, number>;
}

const TITULOS_DE_UN_INDICE = 4;

function dondeSeLeen(
  paginas: readonly (readonly LineaDePdf[])[],
  corridas: ReadonlyMap<LineaDePdf, string>,
  cuerpo: number,
): DondeSeLeen {
  const claves = new Set(corridas.values());
  // «5.10. DÓNDE ESTÁN LOS PROGRAMAS…».
  const recortadas = [...corridas].flatMap(([{ texto }, clave]) => (/(?:…|\.{3})$/.test(texto) ? [clave] : []));
  const [enSuSitio, enElIndice] = [new Map<string, number>(), new Map<string, number>()];
  for (const [pagina, lineas] of paginas.entries()) {
    // El pie de la página puede repetir, en letra menor, el título que la abre.
    const abajo = lineas.reduce((menor, { y }) => Math.min(menor, y), Infinity);
    const esSuPie = ({ y, tam }: LineaDePdf) => y < abajo + tam && tam < 0.9 * cuerpo;
    const escritas = lineas.flatMap((linea, i) => {
      const suyas = corridas.has(linea) || esSuPie(linea) ? [] : clavesDeTitulo(linea, lineas[i + 1], cuerpo);
      return suyas.flatMap((una) => [una, ...recortadas.filter((otra) => una.startsWith(otra))]);
    });
    const titulos = new Set(escritas.filter((clave) => claves.has(clave)));
    // Donde están casi todos no se lee ninguno: es el índice. Lo que también está en él puede ser el título que abre su página.
    const donde = titulos.size >= TITULOS_DE_UN_INDICE ? enElIndice : enSuSitio;
    for (const clave of titulos) if (!donde.has(clave)) donde.set(clave, pagina);
  }
  return { enSuSitio, enElIndice };
}

/** El título del capítulo, que se leyó en grande, encima de las páginas que lo siguen. Más allá es el de otro apartado. */
export function titulosDeAntes(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number): LineaDePdf[] {
  const leidos = new Map<string, number>();
  return paginas.flatMap((lineas, pagina) => {
    const cabecera = tituloDeEncima(lineas, cuerpo);
    const suTitulo = cabecera.filter((linea) => !esNumero(linea));
    const escrita = suTitulo.map(({ texto }) => texto).reduce(unirLineas, "");
    const clave = claveDe({ texto: escrita.replaceAll("\u00ad", "") });
    const sobra = /\p{L}{4}/u.test(clave) && leidos.get(clave) === pagina - 1;
    if (sobra) leidos.set(clave, pagina);
    for (const [i, linea] of lineas.entries()) {
      if (linea.tam < 1.3 * cuerpo) continue;
      leidos.set(claveDe(linea), pagina);
      const siguiente = lineas[i + 1];
      if (siguiente?.tam !== linea.tam) continue;
      leidos.set(claveDe({ ...linea, texto: `${linea.texto} ${siguiente.texto}` }), pagina);
    }
    return sobra ? cabecera : [];
  });
}

/** El renglón de más arriba o, si es un título largo, los dos, cuando van en letra corriente y apartados del texto. */
function tituloDeEncima(lineas: readonly LineaDePdf[], cuerpo: number): readonly LineaDePdf[] {
  const altas = lineas.toSorted((una, otra) => otra.y - una.y).slice(0, RENGLONES);
  const cuantas = altas.findIndex(({ y, tam }, i) => i > 0 && altas[i - 1]!.y - y > 1.5 * tam);
  const suyas = altas.slice(0, Math.max(0, cuantas));
  // «Cuadro 1: Traducciones» encabeza su tabla, aunque su apartado se llame igual.
  const puedeSerlo = ({ tam, texto }: LineaDePdf) => tam < 1.15 * cuerpo && tam === suyas[0]!.tam && !PIE.test(texto);
  return suyas.every(puedeSerlo) ? suyas : [];
}

/** La cabecera de la página en que empieza un capítulo, justo encima de su título y en letra menor. Un logotipo va al lado. */
export function repiteSuTitulo(linea: LineaDePdf, lineas: readonly LineaDePdf[]): boolean {
  if (!/\p{L}{3}/u.test(linea.texto) || lineas.some(({ y }) => y > linea.y)) return false;
  const debajo = lineas.reduce((mayor, { y }) => (y < linea.y && y > mayor ? y : mayor), -Infinity);
  const esSuTitulo = ({ y, tam }: LineaDePdf) => y === debajo && tam > 1.1 * linea.tam && linea.y - y > tam;
  const clave = claveDe(linea);
  return lineas.some((otra, i) => esSuTitulo(otra) && clavesDeTitulo(otra, lineas[i + 1], linea.tam).includes(clave));
}

/** Un título en grande puede ocupar dos renglones, y partirse por una palabra o por su guion. */
function clavesDeTitulo(linea: LineaDePdf, siguiente: LineaDePdf | undefined, cuerpo: number): readonly string[] {
  if (linea.tam < 1.05 * cuerpo || siguiente?.tam !== linea.tam) return [claveDe(linea)];
  const entero = unirLineas(linea.texto, siguiente.texto);
  return [linea.texto, ...["", "-"].map((guion) => entero.replace("\u00ad", guion))].map((texto) => claveDe({ texto }));
}

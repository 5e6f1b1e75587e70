import { quitarDiacriticos } from "./textos.ts";

export interface Titulo {
  readonly titulo: string;
  readonly nivel: number;
  /** Posición en el texto del primer carácter de su línea. */
  readonly desde: number;
}

export interface ParteDeTexto {
  /** El de todo lo que lleva dentro. Vacío cuando el texto cabe entero, o si no tiene títulos. */
  readonly titulo: string;
  readonly desde: number;
  readonly hasta: number;
  readonly texto: string;
}

export interface SeccionEmparejada {
  readonly titulo: string;
  readonly enFuente: number;
  readonly enApunte: number | null;
}

const LARGO_DE_TITULO = 200;
const PAREJAS_MAXIMAS = 200;

/** Igual para «1. La Célula» y «1 la celula»: sin mayúsculas, tildes ni signos. */
export const claveDeTexto = (texto: string): string =>
  quitarDiacriticos(texto)
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, " ")
    .trim();

function limpiarTitulo(linea: string): string {
  const titulo = linea
    .slice(0, 800)
    .replace(/[ \t#]+$/, "")
    .trim();
  return titulo.length <= LARGO_DE_TITULO ? titulo : `${titulo.slice(0, LARGO_DE_TITULO - 1).trimEnd()}…`;
}

/** Los títulos de un texto en Markdown, en su orden; dentro de un bloque de código no hay ninguno. */
export function listarTitulos(texto: string): Titulo[] {
  const titulos: Titulo[] = [];
  let enCodigo = false;
  for (let desde = 0, fin = 0; desde <= texto.length; desde = fin + 1) {
    fin = texto.indexOf("\n", desde);
    if (fin === -1) fin = texto.length;
    const linea = texto.slice(desde, fin);
    if (linea.trimStart().startsWith("```")) enCodigo = !enCodigo;
    else if (!enCodigo && linea.startsWith("#")) {
      const marca = /^#{1,6}(?=[ \t])/.exec(linea)?.[0];
      const titulo = marca && limpiarTitulo(linea.slice(marca.length));
      if (titulo) titulos.push({ titulo, nivel: marca.length, desde });
    }
  }
  return titulos;
}

/**
 * Reparte un texto en partes de `maximo` caracteres como mucho, por sus títulos de mayor rango; un tramo sin títulos
 * que aún no cabe se corta por párrafos, líneas o palabras.
 */
export function partirPorTitulos(texto: string, maximo: number): ParteDeTexto[] {
  const tope = Math.max(1, Math.floor(maximo));
  if (texto.length <= tope) return [{ titulo: "", desde: 0, hasta: texto.length, texto }];
  const titulos = listarTitulos(texto);
  const cortes = [...cortesDeTramo(texto, 0, texto.length, titulos, tope), texto.length];
  return ponerTitulos(texto, juntarPiezas(cortes, tope), titulos);
}

/** Posiciones en las que se corta [desde, hasta); `titulos` son los de dentro, sin contar uno que empiece en `desde`. */
function cortesDeTramo(texto: string, desde: number, hasta: number, titulos: Titulo[], tope: number): number[] {
  if (hasta - desde <= tope) return [];
  const dentro = titulos[0]?.desde === desde ? titulos.slice(1) : titulos;
  if (dentro.length === 0) return cortesPorTamano(texto, desde, hasta, tope);

  const nivel = dentro.reduce((menor, titulo) => Math.min(menor, titulo.nivel), 6);
  const cortes: number[] = [];
  let inicio = desde;
  let pendientes: Titulo[] = [];
  const cerrarTramo = (fin: number) => {
    for (const corte of cortesDeTramo(texto, inicio, fin, pendientes, tope)) cortes.push(corte);
  };
  for (const titulo of dentro) {
    if (titulo.nivel === nivel) {
      cerrarTramo(titulo.desde);
      cortes.push(titulo.desde);
      inicio = titulo.desde;
      pendientes = [];
    } else pendientes.push(titulo);
  }
  cerrarTramo(hasta);
  return cortes;
}

function cortesPorTamano(texto: string, desde: number, hasta: number, tope: number): number[] {
  const cortes: number[] = [];
  for (let inicio = desde; hasta - inicio > tope; inicio = cortes.at(-1)!) {
    cortes.push(corteNatural(texto, inicio, tope) ?? inicio + tope);
  }
  return cortes;
}

/** Detrás del último separador de la segunda mitad. Se busca sólo ahí: hacia atrás por todo el texto no acabaría. */
function corteNatural(texto: string, inicio: number, tope: number): number | null {
  const mitad = inicio + Math.floor(tope / 2);
  for (const separador of ["\n\n", "\n", " "]) {
    const ventana = Math.max(inicio, mitad + 1 - separador.length);
    const lugar = texto.slice(ventana, inicio + tope).lastIndexOf(separador);
    if (lugar !== -1) return ventana + lugar + separador.length;
  }
  return null;
}

/** Tramos [desde, hasta) a partir de los cortes; los seguidos que caben juntos van en uno. */
function juntarPiezas(cortes: readonly number[], tope: number): [desde: number, hasta: number][] {
  const piezas: [number, number][] = [];
  let desde = 0;
  for (const hasta of cortes) {
    const anterior = piezas.at(-1);
    if (anterior && hasta - anterior[0] <= tope) anterior[1] = hasta;
    else if (hasta > desde) piezas.push([desde, hasta]);
    desde = hasta;
  }
  return piezas;
}

function ponerTitulos(texto: string, piezas: readonly [number, number][], titulos: readonly Titulo[]): ParteDeTexto[] {
  let siguiente = 0;
  return piezas.map(([desde, hasta]) => {
    const dentro: Titulo[] = [];
    const anterior = titulos[siguiente - 1];
    for (; siguiente < titulos.length && titulos[siguiente]!.desde < hasta; siguiente += 1) {
      dentro.push(titulos[siguiente]!);
    }
    const sigue = anterior && dentro[0]?.desde !== desde ? [`${anterior.titulo} (sigue)`] : [];
    return { titulo: nombrarParte(sigue, dentro), desde, hasta, texto: texto.slice(desde, hasta) };
  });
}

/** Con el nombre de su primer capítulo, quien busca el tercero no lo encontraría. */
function nombrarParte(sigue: readonly string[], dentro: readonly Titulo[]): string {
  const rango = dentro.reduce((menor, { nivel }) => Math.min(menor, nivel), 6);
  const suyos = dentro.filter(({ nivel }) => nivel === rango).map(({ titulo }) => titulo);
  const [primero = "", ...demas] = [...sigue, ...suyos];
  if (demas.length === 0) return primero;
  const ultimo = demas.at(-1)!;
  return demas.length === 1 ? `${primero} y ${ultimo}` : `De «${primero}» a «${ultimo}»`;
}

/** «Diapositiva 3 · Mitosis» → «Mitosis». */
export const quitarDiapositiva = (titulo: string): string =>
  titulo.replace(/^Diapositiva\s+\d+\s*(?:·\s*)?/i, "").trim();

/** La forma en que se comparan los títulos de una fuente con los de su apunte. */
export const normalizarTitulo = (titulo: string): string =>
  claveDeTexto(quitarDiapositiva(titulo.replace(/\s*\(sigue\)\s*$/i, "")));

/** Dónde está cada título de la fuente y dónde el mismo en el apunte. */
export function emparejarTitulos(fuente: string, apunte: string): SeccionEmparejada[] {
  const enApunte = new Map<string, number>();
  for (const { titulo, desde } of listarTitulos(apunte)) {
    const clave = normalizarTitulo(titulo);
    if (!enApunte.has(clave)) enApunte.set(clave, desde);
  }
  const parejas = new Map<string, SeccionEmparejada>();
  for (const { titulo, desde } of listarTitulos(fuente)) {
    const clave = normalizarTitulo(titulo);
    if (!clave || parejas.has(clave)) continue;
    parejas.set(clave, { titulo, enFuente: desde, enApunte: enApunte.get(clave) ?? null });
    if (parejas.size === PAREJAS_MAXIMAS) break;
  }
  return [...parejas.values()];
}

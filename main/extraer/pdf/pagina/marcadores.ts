import type { PDFDocumentProxy } from "unpdf/pdfjs";
import { claveDeTexto } from "../../../../comun/texto/titulos.ts";
import { LARGO_DE_TITULO } from "../../markdown.ts";
import { type Matriz, mover } from "../giro.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { esLetraDeLista } from "./tamanosDeTitulo.ts";
import { sitioDe } from "./deCadaPagina.ts";

export interface Marcador {
  readonly titulo: string;
  readonly nivel: number;
  /** A qué punto de su página lleva, si lo dice. */
  readonly sitio?: Punto | undefined;
  /** Puede nombrar varias seguidas, y sólo lo dice su menú, que se quita, o ninguna. */
  readonly esDeDiapositiva?: boolean;
}

interface Punto {
  readonly x: number;
  readonly y: number;
}

/** Lo que hay de donde lleva un marcador a una línea; lo de encima no es suyo. */
export const lejosDe = ({ sitio }: Marcador, { x, y, tam }: Punto & { readonly tam: number }): number =>
  !sitio ? 0 : y > sitio.y + tam / 2 ? Infinity : sitio.y - y + Math.abs(x - sitio.x);

/** Los marcadores del documento por página, contando desde 0. */
export type Marcadores = ReadonlyMap<number, readonly Marcador[]>;
type Entrada = Awaited<ReturnType<PDFDocumentProxy["getOutline"]>>[number];

/** Los marcadores no distinguen «𝒴» de «Y», ni «ﬁ» de «fi». */
export const claveDeTitulo = (texto: string): string => claveDeTexto(texto.normalize("NFKC"));

/** Los libros numeran sus apartados en la página y no siempre en los marcadores: «1.2. La célula» es «La célula». */
export const sinNumero = (clave: string): string => clave.replace(/^(?:\p{L}+ )?(?:\d+[a-z]? )+(?=\D)/u, "");

export const claveSinNumero = (titulo: string): string => sinNumero(claveDeTitulo(titulo));

/** Los apéndices se cuentan con letras: «A.1 Tablas», «Apéndice B. Encuesta»; y algunos apartados, con romanos. */
export const sinLetra = (clave: string): string =>
  clave.replace(/^(?:(?:app?[eè]n\w+|annex\w*|anex\w*) )?(?:\p{L}|[ivxl]+) (?:\d+ )*(?=\p{L}{2})/u, "");

/** Lo que dice «a. A escena», que en el índice es «A escena». */
export const trasSuLetra = ({ texto }: { readonly texto: string }, clave: string): string =>
  /^\p{L}[.)] /u.test(texto) ? clave.slice(2) : clave;

/** Si alguna línea es su título o, de donde lleva para abajo, empieza por él o por lo que de él cabe en un renglón. */
export function estaEscrito(marcador: Marcador, lineas: readonly LineaDePdf[]): boolean {
  const clave = claveSinNumero(marcador.titulo);
  return lineas.some((linea) => {
    const escrita = claveSinNumero(linea.texto);
    // El apartado «(2)» no es la ecuación «(2.10)».
    const empiezaIgual =
      escrita.length > 3 && /\p{L}/u.test(clave) && (escrita.startsWith(clave) || clave.startsWith(escrita));
    // Una parte puede llevar su número encima: «II» y, debajo, «Luís Vaz de Camões».
    const esLaMisma = escrita === clave || escrita === sinLetra(clave) || trasSuLetra(linea, escrita) === clave;
    return esLaMisma || (empiezaIgual && lejosDe(marcador, linea) < Infinity);
  });
}

/** Si alguna línea es su título o empieza por él, lleve adonde lleve. */
export const estaEnAlguna = (marcador: Marcador, lineas: readonly LineaDePdf[]): boolean =>
  estaEscrito({ ...marcador, sitio: undefined }, lineas);

/**
 * Un marcador puede llevar al pie de la página de antes. El apartado de unas diapositivas no está escrito en ninguna, y en la
 * siguiente puede haber un recuadro que se llame igual.
 */
export function esDeLaSiguiente(
  marcador: Marcador,
  lineas: readonly LineaDePdf[],
  siguiente: readonly LineaDePdf[],
): boolean {
  const suyas = marcador.esDeDiapositiva ? siguiente.slice(0, 1) : siguiente;
  return !estaEscrito(marcador, lineas) && estaEnAlguna(marcador, suyas);
}

/** En cuántos renglones puede ir un apartado a un lado de las diapositivas. */
const RENGLONES = [1, 2, 3, 4];

/** Las páginas sin los apartados que Beamer repite en cada diapositiva, encima o a un lado: ya los dicen los marcadores. */
export function quitarApartados(
  paginas: readonly (readonly LineaDePdf[])[],
  marcadores: Marcadores | null,
  cuerpo: number,
): readonly (readonly LineaDePdf[])[] {
  const titulos = new Set([...(marcadores?.values() ?? [])].flat().map(({ titulo }) => claveDeTitulo(titulo)));
  if (titulos.size === 0) return paginas;
  // La celda de una tabla puede llamarse igual que un apartado, pero no va encima de todo ni sale otra vez en el mismo sitio.
  const veces = Map.groupBy(paginas.flat(), sitioDe);
  const seRepite = (linea: LineaDePdf) => veces.get(sitioDe(linea))!.length > 1;
  return paginas.map((lineas) => {
    const arriba = Math.max(...lineas.map(({ tam, y }) => (tam > DE_MENU * cuerpo ? y : 0)));
    const juntas = (i: number, cuantas: number) => lineas.slice(i, i + cuantas).map(({ texto }) => texto);
    const deMenu = new Set(
      lineas.flatMap((linea, i) => {
        const esTitulo = (cuantas: number) => titulos.has(claveDeTitulo(juntas(i, cuantas).join(" ")));
        return linea.tam > DE_MENU * cuerpo || (linea.y < arriba && !seRepite(linea))
          ? []
          : lineas.slice(i, i + (RENGLONES.find(esTitulo) ?? 0));
      }),
    );
    return lineas.filter((linea) => !deMenu.has(linea));
  });
}

const DIAPOSITIVAS = 5;
/** Los que puede ocupar su título: en un manual con muchos programas, la letra más grande que ellos es la del texto. */
const RENGLONES_DE_TITULO = 3;
const PARTE_DE_LAS_DIAPOSITIVAS = 0.6;

/** Los apartados que unas diapositivas llevan encima de lo demás van en letra muy pequeña. */
export const DE_MENU = 0.6;

/**
 * Cada diapositiva empieza por su título, en la misma letra: más grande que el texto, aunque sea por poco. Si hay marcadores,
 * son los apartados.
 */
export function titulosDeDiapositiva(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
  nivelDeApartado: number,
): Map<number, number> {
  const escritas = paginas
    .map((lineas) => lineas.filter(({ tam }) => tam > DE_MENU * cuerpo))
    .filter(({ length }) => length > 0);
  const primeras = escritas.map((lineas) => lineas.reduce((una, otra) => (otra.y > una.y ? otra : una)).tam);
  // Las que sólo llevan el nombre de un apartado van en otra letra.
  const conTexto = escritas.filter(({ length }) => length > 1).length;
  const bastantes = Math.max(DIAPOSITIVAS, PARTE_DE_LAS_DIAPOSITIVAS * conTexto);
  const suyo = primeras.find(
    (tam) => tam > 1.05 * cuerpo && primeras.filter((otro) => otro === tam).length >= bastantes,
  );
  const suyas = paginas.flat().filter(({ tam }) => tam === suyo);
  // Si hay tablas en pequeño, también el texto es más grande que ellas, y la cabecera, menor que él.
  const mayores = paginas.flat().filter(({ tam }) => tam > suyo!).length;
  const esDeTexto =
    suyas.length > RENGLONES_DE_TITULO * escritas.length ||
    mayores > RENGLONES_DE_TITULO * escritas.length ||
    esLetraDeLista(paginas.flat(), suyo ?? 0);
  return new Map(suyo && !esDeTexto ? [[suyo, Math.min(3, nivelDeApartado + 1)]] : []);
}

/** LaTeX puede llevar un marcador a lo alto de la página siguiente, si detrás de su título sólo cabía dejar un hueco. */
export function conSuPagina(marcadores: Marcadores, paginas: readonly (readonly LineaDePdf[])[]): Marcadores {
  const suyos = paginas.map((_, pagina) => [...(marcadores.get(pagina) ?? [])]);
  for (const [pagina, lineas] of paginas.entries()) {
    const [antes, deAntes] = [paginas[pagina - 1], suyos[pagina - 1]];
    if (!antes || !deAntes || suyos[pagina]!.length === 0) continue;
    const enNegrita = new Set(antes.flatMap((linea) => (linea.enNegrita ? [claveSinNumero(linea.texto)] : [])));
    const escritas = lineas.map(({ texto }) => claveSinNumero(texto));
    const estaAntes = ({ titulo }: Marcador) => {
      const clave = claveSinNumero(titulo);
      if (!enNegrita.has(clave) || deAntes.some((otro) => claveSinNumero(otro.titulo) === clave)) return false;
      // En la suya puede ocupar dos renglones.
      return !escritas.some((una) => una === clave || (una.length > 3 && clave.startsWith(una)));
    };
    const [suben, quedan] = [suyos[pagina]!.filter(estaAntes), suyos[pagina]!.filter((uno) => !estaAntes(uno))];
    deAntes.push(...suben.map((marcador) => ({ ...marcador, sitio: undefined })));
    suyos[pagina] = quedan;
  }
  return new Map([...suyos.entries()].filter(([, { length }]) => length > 0));
}

const DE_VARIAS_PARTES = /^((?:\d+\.)+)(\d+)\.?(?= |$)/;

/** Los apartados numerados de una página: LaTeX no lleva su número al índice, y puede ir separado de su título. */
export const numerosDe = (lineas: readonly LineaDePdf[]) =>
  new Map(
    lineas.flatMap(({ texto, alLado }, i) => {
      const escrito = alLado ? `${lineas[i - 1]?.texto} ${texto}` : texto;
      return DE_VARIAS_PARTES.test(escrito) ? [[claveSinNumero(escrito), escrito] as const] : [];
    }),
  );

/**
 * Si a un apartado le falta el nivel de en medio, LaTeX pone en el índice «3.0.1» en su sitio y «3.0.2» dentro de él: los que
 * van seguidos son del mismo nivel.
 */
export function conHermanosIguales(marcadores: Marcadores, paginas: readonly (readonly LineaDePdf[])[]): Marcadores {
  const deSusHermanos = new Map<Marcador, { nivel: number; ultimo: number }>();
  const abiertos = new Map<string, { nivel: number; ultimo: number }>();
  for (const [pagina, suyos] of marcadores) {
    const numeros = numerosDe(paginas[pagina] ?? []);
    for (const marcador of suyos) {
      const { titulo, nivel } = marcador;
      const escrito = DE_VARIAS_PARTES.test(titulo) ? titulo : numeros.get(claveDeTitulo(titulo));
      const [, deFuera = "", suyo] = DE_VARIAS_PARTES.exec(escrito ?? "") ?? [];
      if (!deFuera) continue;
      const abierto = abiertos.get(deFuera);
      const hermanos = abierto?.ultimo === Number(suyo) - 1 ? abierto : { nivel: 0, ultimo: 0 };
      hermanos.ultimo = Number(suyo);
      hermanos.nivel = Math.max(hermanos.nivel, nivel);
      abiertos.set(deFuera, hermanos);
      deSusHermanos.set(marcador, hermanos);
    }
  }
  const igualar = (marcador: Marcador) => ({
    ...marcador,
    nivel: deSusHermanos.get(marcador)?.nivel ?? marcador.nivel,
  });
  return new Map([...marcadores].map(([pagina, suyos]) => [pagina, suyos.map(igualar)]));
}

/**
 * Los que van delante del primer capítulo están fuera en el índice, porque no cuelgan de ninguno, pero se escriben como los de
 * dentro.
 */
export function conLosPrimeros(marcadores: Marcadores, paginas: readonly (readonly LineaDePdf[])[]): Marcadores {
  const escritos = [...marcadores].flatMap(([pagina, suyos]) =>
    suyos.map((marcador) => {
      const clave = claveSinNumero(marcador.titulo);
      const suya = paginas[pagina]?.find(
        (linea) => claveSinNumero(linea.texto) === clave && lejosDe(marcador, linea) < 4 * linea.tam,
      );
      return { marcador, tam: marcador.sitio && suya ? suya.tam : 0 };
    }),
  );
  const mayor = Math.max(0, ...escritos.map(({ tam }) => tam));
  const elMayor = escritos.findIndex(({ tam }) => tam === mayor);
  const primeros = escritos.slice(0, elMayor);
  const demas = escritos.slice(elMayor);
  const suyos = new Map(
    primeros.flatMap(({ marcador, tam }) => {
      const iguales = demas.filter((otro) => tam > 0 && otro.tam === tam).map((otro) => otro.marcador.nivel);
      const nivel = Math.min(...iguales);
      return iguales.length > 1 && nivel > marcador.nivel ? [[marcador, { ...marcador, nivel }] as const] : [];
    }),
  );
  return suyos.size === 0
    ? marcadores
    : new Map([...marcadores].map(([pagina, todos]) => [pagina, todos.map((uno) => suyos.get(uno) ?? uno)]));
}

const DE_TERCERO = /^(?:\d+\.){2}\d+\.?(?:$| (?=\p{Lu}))/u;
const NIVEL_QUE_FALTA = 3;

/** Hay índices que sólo llegan a «1.2»: los apartados de dentro, «1.2.3 Vocales», se conocen por su número y su negrita. */
export function conLosDeDentro(marcadores: Marcadores, paginas: readonly (readonly LineaDePdf[])[]): Marcadores {
  const suyos = [...marcadores.values()].flat();
  if (Math.max(...suyos.map(({ nivel }) => nivel)) !== NIVEL_QUE_FALTA - 1) return marcadores;
  const deDentro = paginas.map(losNumerados);
  const claveDe = ({ titulo }: Marcador) => claveSinNumero(titulo);
  const claves = new Set(suyos.map(claveDe));
  const [todos, repetidos] = [deDentro.flat(), deDentro.flat().filter((uno) => claves.has(claveDe(uno)))];
  // Puede que estén, al nivel de los de fuera.
  if (repetidos.length >= todos.length / 2) return marcadores;
  return new Map(paginas.map((_, pagina) => [pagina, [...(marcadores.get(pagina) ?? []), ...deDentro[pagina]!]]));
}

const losNumerados = (lineas: readonly LineaDePdf[]): readonly Marcador[] =>
  lineas.flatMap(({ texto, enNegrita, x, y, tam }, i) => {
    if (!enNegrita || !DE_TERCERO.test(texto)) return [];
    // Su número puede ir aparte.
    const siguiente = lineas[i + 1];
    const titulo = siguiente?.enNegrita && siguiente.y === y ? `${texto} ${siguiente.texto}` : texto;
    const esTitulo = /\p{Lu}.*\p{L}{2}/u.test(titulo) && titulo.length <= LARGO_DE_TITULO;
    return esTitulo ? [{ titulo, nivel: NIVEL_QUE_FALTA, sitio: { x, y: y + tam } }] : [];
  });

/** Impress y PowerPoint llaman así a las que no tienen título. */
const SIN_TITULO = /^(?:diapositiva|slide|folie|diapo)(?: number)? \d+$/i;

const ENTRADAS_MAXIMAS = 2000;
export const NIVELES = 3;

const tieneNiveles = (entradas: readonly Entrada[], cuantos: number): boolean =>
  cuantos === 0 || entradas.some(({ items }) => tieneNiveles(items, cuantos - 1));

/** Hasta aquí, un documento puede tener todos sus títulos en una página. */
const PAGINAS_SIN_INDICE = 3;

/** Hay programas que escriben dos veces en UTF-8 los acentos del índice: «IntroducciÃ³n». */
function unaVezEnUtf8(titulo: string): string {
  if (!/[\u00c2-\u00c5][\u0080-\u00bf]/.test(titulo) || /[^\0-\u00ff]/.test(titulo)) return titulo;
  const leido = Buffer.from(titulo, "latin1").toString();
  return leido.includes("\ufffd") ? titulo : leido;
}

/** De una flecha, LaTeX deja en los marcadores lo que separa sus trozos: «Datos ⟶ Grupos» es «Datos --3mu Grupos». */
const MEDIDA_DE_TEX = / -+\d+mu(?= |$)/g;

/** «2.3.1Character sets». */
const PEGADO_A_SU_NUMERO = /^\d+(?:\.\d+)+(?=\p{Lu}\p{Ll})/u;

/** Y de su nombre, cómo sube y acerca sus letras: «LaTeX» es «L@kern -.36em@raise .3ex@hbox {a}@kern -.15emTeX{}». */
const sinMontarLetras = (titulo: string): string =>
  titulo.includes("@kern") ? titulo.replace(/@(?:kern|raise) ?-?[\d.]+\p{Ll}{2}|@hbox ?|[{}]/gu, "") : titulo;

/** LibreOffice les pone su número a los títulos que se repiten, y en la página no lo llevan: «Funciones (2)». */
function sinSuVez(titulo: string, vistos: Map<string, number>): string {
  const [, suyo = titulo, vez] = /^(.+) \((\d+)\)$/.exec(titulo) ?? [];
  const veces = vistos.get(suyo) ?? 0;
  if (vez && Number(vez) !== veces + 1) return titulo;
  vistos.set(suyo, veces + 1);
  return suyo;
}

/** «p. 219», «p. [iii]»: las páginas de un artículo se cuentan desde la primera de su revista. */
const DE_SU_REVISTA = /^p\. ?\[?(?:\d+|[ivxlc]+)\]?$/i;

/** El índice que trae el propio PDF, si apunta a las páginas leídas y no es «Página 1», «Página 2»… ni sólo la portada. */
export async function indiceDelPdf(
  documento: PDFDocumentProxy,
  giros: readonly Matriz[],
  programa = "",
): Promise<Marcadores | null> {
  const vistos = new Map<string, number>();
  const marcadores = new Map<number, Marcador[]>();
  const pendientes: { readonly entrada: Entrada; readonly nivel: number }[] = [];
  const apilar = (entradas: readonly Entrada[], nivel: number) => {
    for (const entrada of entradas.toReversed()) pendientes.push({ entrada, nivel });
  };
  const entradas: readonly Entrada[] = (await documento.getOutline().catch(() => null)) ?? [];
  // Si todo cuelga del título del documento y no cabría, los capítulos van a su altura.
  const deTodo = entradas.length === 1 && tieneNiveles(entradas, NIVELES + 1) ? entradas[0] : undefined;
  apilar(entradas, 1);
  for (let vistas = 0; vistas < ENTRADAS_MAXIMAS; vistas += 1) {
    const siguiente = pendientes.pop();
    if (!siguiente) break;
    const { entrada, nivel } = siguiente;
    const escrito = sinMontarLetras(unaVezEnUtf8(String(entrada.title ?? "")))
      .replace(MEDIDA_DE_TEX, "")
      .replace(PEGADO_A_SU_NUMERO, "$& ")
      .replace(/\s+/g, " ")
      .trim();
    const titulo = /(?:Libre|Open)Office/.test(programa) ? sinSuVez(escrito, vistos) : escrito;
    // Un enunciado entero se queda en su párrafo.
    const esTitulo = titulo !== "" && titulo.length <= LARGO_DE_TITULO;
    const { pagina, sitio } = (esTitulo && (await leerDestino(documento, entrada.dest, giros))) || { pagina: -1 };
    if (pagina >= 0 && pagina < giros.length && !SIN_TITULO.test(titulo)) {
      const deLaPagina = marcadores.get(pagina) ?? [];
      const esElMismo = (otro: Marcador) =>
        sitio !== undefined && otro.titulo === titulo && otro.sitio?.x === sitio.x && otro.sitio.y === sitio.y;
      if (!deLaPagina.some(esElMismo)) deLaPagina.push({ titulo, nivel, sitio });
      marcadores.set(pagina, deLaPagina);
    }
    apilar(entrada.items ?? [], entrada === deTodo ? nivel : Math.min(NIVELES, nivel + 1));
  }
  const sonPaginas = [...marcadores].every(([pagina, suyos]) =>
    suyos.every(({ titulo }) => DE_SU_REVISTA.test(titulo) || /^\p{L}+ (\d+)$/u.exec(titulo)?.[1] === `${pagina + 1}`),
  );
  const soloLaPortada = marcadores.size === 1 && marcadores.has(0) && giros.length > PAGINAS_SIN_INDICE;
  return sonPaginas || soloLaPortada ? null : marcadores;
}

async function leerDestino(documento: PDFDocumentProxy, destino: Entrada["dest"], giros: readonly Matriz[]) {
  try {
    const explicito = typeof destino === "string" ? await documento.getDestination(destino) : destino;
    const [hoja, forma, x, y] = (explicito ?? []) as readonly unknown[];
    if (hoja === undefined || hoja === null) return null;
    const pagina =
      typeof hoja === "number"
        ? hoja
        : await documento.getPageIndex(hoja as Parameters<typeof documento.getPageIndex>[0]);
    const esUnPunto = (forma as { readonly name?: string } | undefined)?.name === "XYZ" && typeof y === "number";
    const giro = giros[pagina];
    if (!giro || !esUnPunto) return { pagina };
    const [, , , , suX, suY] = mover(giro, [1, 0, 0, 1, Number(x), y]);
    return { pagina, sitio: { x: suX, y: suY } };
  } catch {
    return null;
  }
}

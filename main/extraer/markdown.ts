import { separarProgramas, seguirRenglones } from "./renglonesDeCelda.ts";

/**
 * Un texto normal que por casualidad empieza como un título, una cita o una raya no debe convertirse en eso. «|x| = 2» no es
 * una tabla si no lleva debajo la raya de su cabecera, «|---|». Un guion puede ser el de una lista escrita a mano; con otro
 * detrás, «- - se resta», es de lo que se habla, y se perdería.
 */
export const escaparLinea = (linea: string): string =>
  linea.replace(/^(\s*)(?=#|>|\|[\s|:-]*$|```|~~~|={3}|-{3,}\s*$|[+*]\s|-\s+[-+*]\s|\[[^\]]+\]:)/, "$1\\");

/** Lo que abre algo al empezar un renglón también lo abre detrás de la marca de una lista: «- + Suma» se vería «Suma». */
export const escaparPunto = (texto: string): string => escaparLinea(texto).replace(/^-(?=\s)/, "\\-");

/**
 * Lo que Markdown tomaría por cursiva o por fórmula perdería sus signos: «2*3*4» se vería «234», y «&lt;», «<». La pareja de un
 * asterisco puede ir en otro renglón de su párrafo, y «f[x](y)» sería un enlace que pone «x». «___g___» es una palabra que hay
 * que escribir, y se enseña como está.
 */
const PAREJAS =
  /(?<!\*)\*+(?=[^\s*](?:[^]{0,500}?[^\s*])?\*)|(?<![\p{L}\p{M}\p{N}_])(?!_{3,}\p{L}_{3,}(?![\p{L}\p{N}_]))_+(?=[\p{L}\p{N}](?:[^]{0,500}?[\p{L}\p{N}])?_(?![\p{L}\p{N}]))|(?<!`)`+(?=[^`]{1,500}`)|(?<=\])\((?=[^\s()]*\))|&(?=#?\w{1,8};)/gu;

/** Con una pareja de dólares, todos los de su renglón: el que quedara suelto haría la suya con el de otra. */
const CON_DOLARES = /^.*\$[^\s$](?:[^$\n]{0,500}?[^\s$])?\$(?!\d).*$/gm;

/** Y una barra invertida desaparece delante de otro signo: «\\» se vería «\». */
const BARRA = /\\(?=[!-/:-@[-`{-~])/g;

export const escaparSignos = (texto: string): string =>
  /[\\*_$`&]|\]\(/.test(texto)
    ? texto
        .replace(BARRA, "\\\\")
        .replace(PAREJAS, (signos) => signos.replace(/./g, "\\$&"))
        .replace(CON_DOLARES, (renglon) => renglon.replaceAll("$", String.raw`\$`))
    : texto;

/** Lo que baja de renglón en el mismo párrafo: un salto solo se vería como un espacio. */
export const BAJAR_DE_RENGLON = "  \n";

/** Un párrafo entero con el estilo o la letra de un título no lo es. */
export const LARGO_DE_TITULO = 200;

export const esDeLista = (bloque: string) => /^ *(?:-|\d{1,9}[.)]) /.test(bloque);

/** Una línea en blanco entre bloques, menos entre los puntos de una misma lista. */
export function unirBloques(bloques: readonly string[]): string {
  let texto = "";
  for (const [i, bloque] of bloques.entries()) {
    const separador = i === 0 ? "" : esDeLista(bloque) && esDeLista(bloques[i - 1]!) ? "\n" : "\n\n";
    texto += separador + bloque;
  }
  return texto;
}

/** Un trozo de código, con sus renglones y sus sangrías. */
export function bloqueDeCodigo(lineas: readonly string[]): string {
  const codigo = lineas
    .join("\n")
    .replace(/^\s*\n/, "")
    .trimEnd();
  const valla = codigo.includes("```") ? "~~~~" : "```";
  return codigo ? `${valla}\n${codigo}\n${valla}` : "";
}

export interface Celda {
  /** Una casilla en blanco lleva algún espacio; sin nada es sólo el sitio que otra deja libre. */
  readonly texto: string;
  /** Las columnas y las filas que ocupa. */
  readonly ancho: number;
  readonly alto: number;
}

const TOPE_DE_COLUMNAS = 200;
/** Un texto más largo que esto estorba repetido más de lo que aclara. */
const LARGO_QUE_SE_REPITE = 40;

const estaEscrita = ({ texto }: { readonly texto: string }): boolean => texto.trim() !== "";

interface CeldaColocada {
  readonly texto: string;
  readonly fila: number;
  readonly desde: number;
  readonly hasta: number;
  readonly seRepite: boolean;
}

/**
 * Markdown no tiene celdas unidas. Lo que pone en una vale para todos los huecos que ocupa, como la asignatura de dos
 * horas de un horario, y en todos se escribe; menos en los de un rótulo que cruza la tabla entera.
 */
export function separarCeldas(filas: readonly (readonly Celda[])[]): string[][] {
  const rejilla: CeldaColocada[][] = filas.map(() => []);
  const colocadas: CeldaColocada[] = [];
  for (const [i, celdas] of filas.entries()) {
    let desde = 0;
    const laPrimera = celdas.findIndex(estaEscrita);
    // « | Umbral |  |  » y, debajo, « | al aire | al agua | al suelo»: agrupa columnas, y no cruza la tabla.
    const agrupa = i === 0 && laPrimera > 0 && (filas[1]?.filter(estaEscrita).length ?? 0) > 1;
    const esUnRotulo = !agrupa && !celdas.slice(laPrimera + 1).some(estaEscrita);
    for (const [orden, { texto, ancho, alto }] of celdas.entries()) {
      while (rejilla[i]![desde]) desde += 1;
      const hasta = Math.min(desde + ancho, TOPE_DE_COLUMNAS);
      const seRepite = (alto > 1 || !esUnRotulo) && texto.length <= LARGO_QUE_SE_REPITE;
      const celda = { texto, fila: i, desde, hasta, seRepite };
      // Las que van en blanco delante de lo escrito son su sangría: dicen de qué cuelga.
      if (desde < hasta && (estaEscrita(celda) || (texto && orden < laPrimera))) colocadas.push(celda);
      for (const fila of rejilla.slice(i, i + alto)) for (let x = desde; x < hasta; x++) fila[x] = celda;
      desde = hasta;
    }
  }
  const columnas = columnasQueHacenFalta(colocadas);
  const sumadas = new Set(columnas.flatMap((x) => lasQueSumanUnaVez(rejilla.map((fila) => fila[x]))));
  return rejilla.map((fila, y) =>
    columnas
      .filter((x) => x < fila.length)
      .map((x, i) => {
        const celda = fila[x];
        const empieza = celda?.fila === y && (columnas[i - 1] ?? -1) < celda.desde;
        if (celda && celda.fila < y && sumadas.has(celda)) return YA_SUMADA;
        return celda && (celda.seRepite || empieza) ? celda.texto : "";
      }),
  );
}

const YA_SUMADA = "(en la fila de arriba)";

const numeroDe = (texto: string): number =>
  /^\s*\d[\d.,]*\s*$/.test(texto) ? Number(texto.replace(/[.,](?=\d{3}(?!\d))/g, "").replace(",", ".")) : Number.NaN;

/**
 * «17 días», de dos provincias juntas: si la última fila es la suma de la columna contándolos una vez, son de las dos, y no de
 * cada una.
 */
function lasQueSumanUnaVez(columna: readonly (CeldaColocada | undefined)[]): readonly CeldaColocada[] {
  const deVarias = new Set(columna.filter((celda, y) => celda && celda === columna[y - 1]));
  if (deVarias.size === 0) return [];
  const [total, ...celdas] = [...new Set(columna.filter((celda) => celda !== undefined))].toReversed();
  const numeros = celdas.filter(({ texto }) => numeroDe(texto) > 0);
  const suma = numeros.reduce((suya, { texto }) => suya + numeroDe(texto), 0);
  return total && numeros.length > 1 && Math.abs(suma - numeroDe(total.texto)) < 0.001
    ? numeros.filter((celda) => deVarias.has(celda))
    : [];
}

/**
 * Los bordes que se han movido un poco a mano parten la tabla en muchas columnas más de las que se ven: bastan las menos
 * con las que cada celda tiene alguna suya. Y donde no empieza nada escrito no hay columna.
 */
function columnasQueHacenFalta(celdas: readonly CeldaColocada[]): number[] {
  const columnas: number[] = [];
  for (const { desde, hasta } of celdas.toSorted((una, otra) => una.hasta - otra.hasta)) {
    if ((columnas.at(-1) ?? -1) < desde) columnas.push(hasta - 1);
  }
  const conPrincipio = new Set(
    celdas.filter(estaEscrita).map(({ desde }) => columnas.find((columna) => columna >= desde)),
  );
  return columnas.filter((columna) => conPrincipio.has(columna));
}

const enUnaLinea = (texto: string): string =>
  escaparSignos(seguirRenglones(texto).replace(/\s+/g, " ").trim()).replaceAll("|", "\\|");

/** Un programa guarda sus renglones y sus sangrías. */
function escribirCelda(celda: string): string {
  const [primero = "", ...demas] = separarProgramas(celda);
  if (demas.length === 0) return enUnaLinea(primero);
  const sangriaDe = (trozo: string) => /^[ \t]*/.exec(trozo)![0].replaceAll("\t", "    ").replaceAll(" ", "\u00a0");
  return [primero, ...demas].map((trozo) => sangriaDe(trozo) + enUnaLinea(trozo)).join("<br>");
}

/** Lo que no dice nada en una fila: una celda en blanco, o la raya que alguien ha hecho con guiones. */
const SIN_NADA = /^(?:[-–—=]{5,})?$/;

/** «58 | 300,00», «59 | 300,00», «60 | 300,00»: la primera es una fila más, y no los nombres de las columnas. */
const numeraSusFilas = (filas: readonly (readonly string[])[]): boolean =>
  filas.length > 2 &&
  filas.every(([numero = "", ...datos], i) => {
    return /^\d+$/.test(numero) && datos.length > 0 && Number(numero) === Number(filas[0]![0]) + i;
  });

/** La primera fila hace de cabecera; las filas sin nada escrito se quitan, menos si son las casillas de una sola columna. */
export function tablaMarkdown(filas: readonly (readonly string[])[]): string {
  const limpias = filas
    .map((fila) => fila.map(escribirCelda))
    .filter((fila) => fila.length === 1 || fila.some((celda) => !SIN_NADA.test(celda)));
  const [cabecera, ...resto] = numeraSusFilas(limpias) ? [[], ...limpias] : limpias;
  if (!cabecera) return "";
  const ancho = limpias.reduce((mayor, fila) => Math.max(mayor, fila.length), 0);
  const escribir = (fila: readonly string[]) =>
    `| ${Array.from({ length: ancho }, (_, i) => fila[i] ?? "").join(" | ")} |`;
  return [escribir(cabecera), escribir(Array<string>(ancho).fill("---")), ...resto.map(escribir)].join("\n");
}

const CON_NOMBRE: readonly (readonly [string, string])[] = [
  ["&nbsp;", " "],
  ["&lt;", "<"],
  ["&gt;", ">"],
  ["&quot;", '"'],
  ["&#39;", "'"],
  ["&apos;", "'"],
  ["&amp;", "&"], // la última, o «&amp;lt;» acabaría en «<»
];

export function decodificarEntidades(texto: string): string {
  if (!texto.includes("&")) return texto;
  const conNumeros = texto.replace(/&#(?:x([\da-f]+)|(\d+));/gi, (_, hexadecimal?: string, decimal?: string) =>
    String.fromCodePoint(Math.min(hexadecimal ? parseInt(hexadecimal, 16) : Number(decimal), 0x10ffff)),
  );
  return CON_NOMBRE.reduce((resultado, [entidad, signo]) => resultado.replaceAll(entidad, signo), conNumeros);
}

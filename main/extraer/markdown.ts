/** Un texto normal que por casualidad empieza como un título, una cita o una raya no debe convertirse en eso. */
export const escaparLinea = (linea: string): string =>
  linea.replace(/^(\s*)(?=#|>|\||```|~~~|={3}|-{3,}\s*$|[+*]\s|\[[^\]]+\]:)/, "$1\\");

/** Lo que Markdown tomaría por cursiva o por fórmula perdería sus signos: «2*3*4» se vería «234». */
const PAREJAS =
  /\*+(?=[^\s*](?:.{0,500}?[^\s*])?\*)|(?<![\p{L}\p{N}_\\])_+(?=[\p{L}\p{N}](?:.{0,500}?[\p{L}\p{N}])?_(?![\p{L}\p{N}]))|\$(?=[^\s$](?:[^$\n]{0,500}?[^\s$])?\$(?!\d))/gu;

export const escaparSignos = (texto: string): string =>
  /[*_$]/.test(texto) ? texto.replace(PAREJAS, (signos) => signos.replace(/./g, "\\$&")) : texto;

/** Un párrafo entero con el estilo o la letra de un título no lo es. */
export const LARGO_DE_TITULO = 200;

const esDeLista = (bloque: string) => /^ *(?:-|\d{1,9}[.)]) /.test(bloque);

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
  const codigo = lineas.join("\n").replace(/^\s*\n|\s+$/g, "");
  const valla = codigo.includes("```") ? "~~~~" : "```";
  return codigo ? `${valla}\n${codigo}\n${valla}` : "";
}

export interface Celda {
  readonly texto: string;
  /** Las columnas y las filas que ocupa. */
  readonly ancho: number;
  readonly alto: number;
}

const TOPE_DE_COLUMNAS = 200;
/** Un texto más largo que esto estorba repetido más de lo que aclara. */
const LARGO_QUE_SE_REPITE = 40;

/**
 * Markdown no tiene celdas unidas. Lo que pone en una vale para todos los huecos que ocupa, como la asignatura de dos
 * horas de un horario, y en todos se escribe; menos en los de un rótulo que cruza la tabla entera.
 */
export function separarCeldas(filas: readonly (readonly Celda[])[]): string[][] {
  const separadas: string[][] = filas.map(() => []);
  const conPrincipio = new Set<number>();
  for (const [i, celdas] of filas.entries()) {
    let columna = 0;
    for (const { texto, ancho, alto } of celdas) {
      while (separadas[i]![columna] !== undefined) columna += 1;
      if (texto.trim() !== "") conPrincipio.add(columna);
      const seRepite = celdas.length > 1 && texto.length <= LARGO_QUE_SE_REPITE;
      const hasta = Math.min(columna + ancho, TOPE_DE_COLUMNAS);
      for (const [y, fila] of separadas.slice(i, i + alto).entries()) {
        for (let x = columna; x < hasta; x++) fila[x] = seRepite || (y === 0 && x === columna) ? texto : "";
      }
      columna = hasta;
    }
  }
  // Word parte en columnas de más lo que se ha movido un poco a mano: donde no empieza nada escrito no hay columna.
  return separadas.map((fila) => Array.from(fila, (celda) => celda ?? "").filter((_, x) => conPrincipio.has(x)));
}

/** La primera fila hace de cabecera; las filas sin nada escrito se quitan. */
export function tablaMarkdown(filas: readonly (readonly string[])[]): string {
  const limpias = filas
    .map((fila) => fila.map((celda) => escaparSignos(celda.replace(/\s+/g, " ").replaceAll("|", "\\|").trim())))
    .filter((fila) => fila.some((celda) => celda !== ""));
  const [cabecera, ...resto] = limpias;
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

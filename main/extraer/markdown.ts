/** Un texto normal que por casualidad empieza como un título, una cita o una raya no debe convertirse en eso. */
export const escaparLinea = (linea: string): string => linea.replace(/^(\s*)(?=#|>|\||```|~~~|={3}|-{3,}\s*$)/, "$1\\");

const esDeLista = (bloque: string) => /^(?: {2})*(?:- |\d+\. )/.test(bloque);

/** Una línea en blanco entre bloques, menos entre los puntos de una misma lista. */
export function unirBloques(bloques: readonly string[]): string {
  let texto = "";
  for (const [i, bloque] of bloques.entries()) {
    const separador = i === 0 ? "" : esDeLista(bloque) && esDeLista(bloques[i - 1]!) ? "\n" : "\n\n";
    texto += separador + bloque;
  }
  return texto;
}

/** La primera fila hace de cabecera; las filas sin nada escrito se quitan. */
export function tablaMarkdown(filas: readonly (readonly string[])[]): string {
  const limpias = filas
    .map((fila) => fila.map((celda) => celda.replace(/\s+/g, " ").replaceAll("|", "\\|").trim()))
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

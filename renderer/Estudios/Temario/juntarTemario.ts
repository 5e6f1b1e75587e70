/** Pone un bloque debajo de lo que ya hay. La sangría de su primera línea se respeta: dice que es un subtema. */
export function juntarTemario(texto: string, bloque: string): string {
  const nuevo = bloque.trimEnd().replace(/^(?:[^\S\n]*\n)+/, "");
  const antes = texto.trimEnd();
  if (nuevo === "") return texto;
  return antes === "" ? nuevo : `${antes}\n${nuevo}`;
}

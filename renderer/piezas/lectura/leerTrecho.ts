export const BLOQUES_DE_TEXTO = "p, li, td, th, h1, h2, h3, h4, blockquote, article, section, div";

/** El texto de un trecho de la página, como se escribió: una fórmula dibujada lleva dentro tres copias de sí misma. */
export function leerTrecho(trecho: Range): string {
  const copia = trecho.cloneContents();
  for (const oculto of copia.querySelectorAll("textarea, select, .solo-lector")) oculto.remove();
  for (const minuto of copia.querySelectorAll("[data-minuto]")) minuto.replaceWith(`[${minuto.textContent}]`);
  for (const formula of copia.querySelectorAll(".katex")) {
    const tex = formula.querySelector("annotation")?.textContent;
    if (tex) formula.replaceWith(`$${tex}$`);
  }
  // Sin un blanco, el final de un párrafo se pegaría al principio del siguiente.
  for (const bloque of copia.querySelectorAll(`${BLOQUES_DE_TEXTO}, br`)) bloque.append(" ");
  return copia.textContent;
}

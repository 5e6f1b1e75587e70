/** Donde se escribe o hay código, cada espacio es el que es. */
const TAL_CUAL = "textarea, pre, code, [contenteditable]";

/** Que «90 %» no se parta entre dos líneas. Se hace al pintar: esas frases salen de todas partes, también de la IA. */
export function noPartirPorcentajes(sitio: Element): void {
  const juntar = (nodo: Node) => {
    const textos = document.createNodeIterator(nodo, NodeFilter.SHOW_TEXT);
    for (let texto = textos.nextNode(); texto; texto = textos.nextNode()) {
      const junto = texto.nodeValue!.replace(/(^|\d) %/g, "$1\u00a0%");
      if (junto !== texto.nodeValue && !texto.parentElement?.closest(TAL_CUAL)) texto.nodeValue = junto;
    }
  };
  const vigia = new MutationObserver((cambios) => {
    for (const { type, target, addedNodes } of cambios) {
      if (type === "characterData") juntar(target);
      else addedNodes.forEach(juntar);
    }
  });
  vigia.observe(sitio, { subtree: true, childList: true, characterData: true });
}

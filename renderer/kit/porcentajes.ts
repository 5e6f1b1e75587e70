/** Donde se escribe o se copia código, cada espacio es el que hay. */
const TAL_CUAL = "textarea, pre, code, [contenteditable]";

/** «90 %» no se parte al final de una línea. Al pintarlo, y no en cada frase: las hay en todas partes, también en lo que escribe la IA. */
export function noPartirPorcentajes(sitio: Element): void {
  const juntar = (nodo: Node) => {
    const recorrido = document.createTreeWalker(nodo, NodeFilter.SHOW_TEXT);
    for (
      let texto: Node | null = nodo instanceof Text ? nodo : recorrido.nextNode();
      texto;
      texto = recorrido.nextNode()
    ) {
      const { data, parentElement } = texto as Text;
      const junto = data.replace(/(^|\d) %/g, "$1\u00a0%");
      if (junto !== data && !parentElement?.closest(TAL_CUAL)) (texto as Text).data = junto;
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

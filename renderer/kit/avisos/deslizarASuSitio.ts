const hayQueMoverse = () =>
  !matchMedia("(prefers-reduced-motion: reduce)").matches &&
  (document.documentElement.dataset["animaciones"] ?? "completas") === "completas";

/**
 * Cada aviso que ha cambiado de altura sale de donde estaba. Recibe dónde estaban y devuelve dónde están, contado desde
 * abajo: es el lado de la pila que no se mueve.
 */
export function deslizarASuSitio(pila: HTMLElement, antes: ReadonlyMap<string, number>): Map<string, number> {
  const ahora = new Map<string, number>();
  for (const aviso of pila.querySelectorAll<HTMLElement>("[data-aviso]")) {
    const id = aviso.dataset["aviso"]!;
    const sitio = aviso.offsetTop - pila.offsetHeight;
    ahora.set(id, sitio);
    const diferencia = (antes.get(id) ?? sitio) - sitio;
    if (diferencia !== 0 && hayQueMoverse()) {
      aviso.animate([{ translate: `0 ${diferencia}px` }, { translate: "0 0" }], {
        duration: 200,
        easing: "cubic-bezier(0.22, 1, 0.36, 1)",
      });
    }
  }
  return ahora;
}

import { seVa } from "./foco.ts";

/** Donde quedó el último que se perdió, mientras nadie lo mueva de ahí. */
let recogidoEn: Element | null = null;

/** Lo que tenía el foco ya no está, o se está yendo, y todavía nadie ha seguido por otra parte. */
export function elFocoSeHaPerdido(): boolean {
  const { activeElement: ahora, body } = document;
  return ahora === null || ahora === body || ahora === recogidoEn || seVa(ahora);
}

const yaNoSePuedeEnfocar = (elemento: Element) =>
  elemento.getClientRects().length === 0 || elemento.matches(":disabled");

/**
 * Muchos botones desaparecen al usarlos, y el foco se iría con ellos: con el teclado habría que volver a cruzar la barra
 * entera, y un lector de pantalla se quedaría callado. Sigue en la página, o en el diálogo en el que estaba el botón.
 * Devuelve cómo dejar de vigilar.
 */
export function vigilarElFoco(): () => void {
  const alPerderlo = ({ target }: FocusEvent) => {
    if (!(target instanceof Element)) return;
    const dialogo = target.closest<HTMLElement>('[role="dialog"]');
    // Quien sepa un sitio mejor lo pone al dibujar lo nuevo, antes que esto.
    setTimeout(() => {
      if (document.activeElement !== document.body || !yaNoSePuedeEnfocar(target)) return;
      const donde = dialogo?.isConnected && !seVa(dialogo) ? dialogo : document.getElementById("contenido");
      donde?.focus({ preventScroll: true });
      recogidoEn = donde;
    });
  };
  const alPonerlo = () => void (recogidoEn = null);
  document.addEventListener("focusout", alPerderlo);
  document.addEventListener("focusin", alPonerlo);
  return () => {
    document.removeEventListener("focusout", alPerderlo);
    document.removeEventListener("focusin", alPonerlo);
  };
}

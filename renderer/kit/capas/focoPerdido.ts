import { seguirDesde, seVa } from "./foco.ts";

/** Donde quedó el último que se perdió, mientras nadie lo mueva de ahí. */
let recogidoEn: Element | null = null;

/** Lo que tenía el foco ya no está, o se está yendo, y todavía nadie ha seguido por otra parte. */
export function elFocoSeHaPerdido(): boolean {
  const { activeElement: ahora, body } = document;
  return ahora === null || ahora === body || ahora === recogidoEn || seVa(ahora);
}

const yaNoSePuedeEnfocar = (elemento: Element) =>
  elemento.getClientRects().length === 0 || elemento.matches(":disabled");

/** La parte de la página en la que está, la que la contiene, y así hasta la de fuera. */
function partesAlrededor(elemento: Element): HTMLElement[] {
  const parte = elemento.parentElement?.closest<HTMLElement>("#contenido section");
  return parte ? [parte, ...partesAlrededor(parte)] : [];
}

/**
 * Muchos botones desaparecen o se apagan al usarlos, y el foco se iría con ellos: con el teclado habría que volver a
 * cruzar la barra y la página enteras, y un lector de pantalla se quedaría callado. Sigue en el diálogo o en la parte de
 * la página en la que estaba el botón. Devuelve cómo dejar de vigilar.
 */
export function vigilarElFoco(): () => void {
  const alPerderlo = ({ target }: FocusEvent) => {
    if (!(target instanceof Element)) return;
    const sitios = [target.closest<HTMLElement>('[role="dialog"]') ?? partesAlrededor(target)].flat();
    // Quien sepa un sitio mejor lo pone al dibujar lo nuevo, antes que esto.
    setTimeout(() => {
      if (document.activeElement !== document.body || !yaNoSePuedeEnfocar(target)) return;
      const queda = sitios.find((sitio) => sitio.isConnected && !seVa(sitio));
      const donde = queda ?? document.getElementById("contenido");
      if (donde) seguirDesde(donde);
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

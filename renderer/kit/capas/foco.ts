const SELECTOR_DE_ENFOCABLES = [
  "button:not(:disabled)",
  "[href]",
  "input:not(:disabled)",
  "select:not(:disabled)",
  "textarea:not(:disabled)",
  "[tabindex]",
]
  .map((selector) => `${selector}:not([tabindex="-1"])`)
  .join(",");

const seVe = (elemento: Element) => elemento.getClientRects().length > 0;

export const listarEnfocables = (dentro: Element): HTMLElement[] =>
  [...dentro.querySelectorAll<HTMLElement>(SELECTOR_DE_ENFOCABLES)].filter(seVe);

/** Para lo que aparece a media pantalla y tiene que leerse ya: `ref={enfocar}`. */
export const enfocar = (elemento: HTMLElement | null): void => elemento?.focus();

/** Deja el foco en algo que no se pulsa, sin mover la página: Tab sigue por lo que tiene dentro. */
export function seguirDesde(sitio: HTMLElement): void {
  if (!sitio.hasAttribute("tabindex")) {
    sitio.tabIndex = -1;
    sitio.dataset["focoTecnico"] = "";
  }
  sitio.focus({ preventScroll: true });
}

/** Tab en el último vuelve al primero, y al revés; lo demás lo lleva el navegador. Un foco perdido entra por el borde. */
export function darLaVuelta(suceso: KeyboardEvent, enfocables: readonly HTMLElement[]): void {
  const borde = suceso.shiftKey ? enfocables[0] : enfocables.at(-1);
  const { activeElement: ahora, body } = document;
  if (borde === undefined || (ahora !== borde && ahora !== body)) return;
  suceso.preventDefault();
  (suceso.shiftKey ? enfocables.at(-1) : enfocables[0])?.focus();
}

/** Mientras algo está abierto encima, Tab no sale de ahí; si el foco se había ido fuera, vuelve. */
export function retenerElTabulador(suceso: KeyboardEvent, dentro: Element): void {
  const enfocables = listarEnfocables(dentro);
  if (dentro.contains(document.activeElement)) return darLaVuelta(suceso, enfocables);
  if (!enfocables[0]) return;
  suceso.preventDefault();
  enfocables[0].focus();
}

/** Lo que se está cerrando aún está en la página, pero en un instante se llevaría el foco consigo. */
export const seVa = (elemento: Element) => elemento.closest('[data-presencia="saliendo"]') !== null;

/** Devuelve el foco a donde estaba, salvo que otra capa se lo haya quedado mientras esta se cerraba. */
export function devolverFoco(a: Element | null | undefined, dentroDe: Element | null): void {
  const ahora = document.activeElement;
  const loTieneOtraCapa =
    ahora !== null &&
    !dentroDe?.contains(ahora) &&
    !seVa(ahora) &&
    ahora.closest('[role="dialog"], [data-encima]') !== null;
  if (loTieneOtraCapa || !(a instanceof HTMLElement) || !a.isConnected || seVa(a)) return;
  a.focus({ preventScroll: true });
}

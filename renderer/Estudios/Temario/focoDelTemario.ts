/** Los mandos de una fila. El nombre va en su `data-accion`, y así se encuentra el mismo después de un cambio. */
export type AccionDeFila = "titulo" | "examen" | "estado" | "subir" | "bajar" | "anidar" | "sacar" | "borrar";

export interface Foco {
  /** Sin tema es el campo de añadir. */
  readonly tema: number | null;
  readonly accion: AccionDeFila;
}

/** Un tema recién metido dentro de otro ya no se puede meter, pero sí sacar, y al revés. */
const CONTRARIA: Partial<Record<AccionDeFila, AccionDeFila>> = { anidar: "sacar", sacar: "anidar" };

const filaDe = (elemento: Element | null) => elemento?.closest<HTMLElement>("[data-tema]") ?? null;
const accionDe = (elemento: Element | null) =>
  elemento?.closest<HTMLElement>("[data-accion]")?.dataset["accion"] as AccionDeFila | undefined;

/** El tema y el mando que tienen el foco, si está en alguna fila. */
export function leerFoco(): Foco | null {
  const fila = filaDe(document.activeElement);
  return fila && { tema: Number(fila.dataset["tema"]), accion: accionDe(document.activeElement) ?? "titulo" };
}

export function ponerFoco(editor: Element, { tema, accion }: Foco): void {
  const fila = editor.querySelector(`[data-tema="${tema}"]`);
  const mando = fila && buscarMando(fila, accion);
  const destino = mando ?? editor.querySelector<HTMLElement>("[data-nuevo] input");
  destino?.focus({ preventScroll: true });
  (fila ?? destino)?.scrollIntoView({ block: "nearest" });
}

/** El mismo mando en la fila de al lado, para recorrer un temario largo sin pasar por todos los botones. */
export function pasarDeFila(desde: Element, tecla: string): boolean {
  const fila = filaDe(desde);
  const otra = tecla === "ArrowDown" ? fila?.nextElementSibling : fila?.previousElementSibling;
  const accion = accionDe(desde);
  if (!otra || !accion) return false;
  buscarMando(otra, accion)?.focus();
  return true;
}

function buscarMando(fila: Element, accion: AccionDeFila): HTMLElement | null {
  const deLaFila = (cual: AccionDeFila | undefined) =>
    cual === undefined ? null : fila.querySelector<HTMLElement>(`[data-accion="${cual}"]:enabled`);
  return deLaFila(accion) ?? deLaFila(CONTRARIA[accion]) ?? deLaFila("titulo");
}

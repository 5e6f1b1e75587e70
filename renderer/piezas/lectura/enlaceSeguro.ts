// oxlint-disable-next-line no-control-regex -- un tabulador escondido en «java\tscript:» es justo lo que hay que ver
const INVISIBLES = /[\u0000-\u0020\u007f-\u009f]/g;

/** La dirección, si puede abrirse fuera del programa: sólo páginas cifradas y correos. */
export function enlaceSeguro(direccion: unknown): string | null {
  if (typeof direccion !== "string") return null;
  return /^(?:https:\/\/[^/]|mailto:\S)/i.test(direccion.replace(INVISIBLES, "")) ? direccion.trim() : null;
}

/** Si ahí se escribe: dentro, las teclas y lo arrastrado son del texto. */
export const esEditable = (sitio: EventTarget | null): boolean =>
  sitio instanceof HTMLElement && (sitio.isContentEditable || sitio.matches("input, textarea, select"));

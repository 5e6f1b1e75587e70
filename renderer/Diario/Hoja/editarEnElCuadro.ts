import { aplicarCambio, type CambioDeTexto } from "./marcas.ts";

/**
 * Cambia lo escrito como si se tecleara, para que se pueda deshacer. Contesta el texto que tendría que quedar cuando el
 * navegador no lo admite, y nada cuando ya está hecho.
 */
export function editarEnElCuadro(cuadro: HTMLTextAreaElement, cambio: CambioDeTexto): string | null {
  const { texto, desde, hasta } = aplicarCambio(cuadro.value, cambio);
  cuadro.focus();
  cuadro.setSelectionRange(cambio.desde, cambio.hasta);
  if (cambio.con !== "") document.execCommand("insertText", false, cambio.con);
  else if (cambio.desde !== cambio.hasta) document.execCommand("delete");
  if (cuadro.value !== texto) return texto;
  cuadro.setSelectionRange(desde, hasta);
  return null;
}

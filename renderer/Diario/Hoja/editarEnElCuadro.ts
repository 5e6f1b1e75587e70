import { aplicarCambio, type CambioDeTexto } from "./marcas.ts";

/** Cambia lo escrito como si se tecleara, para que se pueda deshacer. */
export function editarEnElCuadro(cuadro: HTMLTextAreaElement, cambio: CambioDeTexto): void {
  const { texto, desde, hasta } = aplicarCambio(cuadro.value, cambio);
  cuadro.focus();
  cuadro.setSelectionRange(cambio.desde, cambio.hasta);
  if (cambio.con !== "") document.execCommand("insertText", false, cambio.con);
  else if (cambio.desde !== cambio.hasta) document.execCommand("delete");
  if (cuadro.value !== texto) cuadro.value = texto; // el navegador no lo ha admitido
  cuadro.setSelectionRange(desde, hasta);
}

import type { NotaConMaterial } from "../../../bridge/contrato/notas.ts";
import { FRASE_DE_LA_PAPELERA } from "../../../comun/borrado.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";

type Recargar = () => Promise<void>;

/** La da por resuelta o la vuelve a abrir. */
export async function alternarNota({ id, resuelta }: NotaConMaterial, recargar: Recargar): Promise<void> {
  if (await hacerConAviso(() => orvela.notas.actualizar(id, { resuelta: resuelta === 0 }))) await recargar();
}

/** El botón pulsado se va con su nota: el foco pasa al de la siguiente o, si era la última, al campo de apuntar. */
export async function borrarNota({ id }: NotaConMaterial, boton: HTMLElement, recargar: Recargar): Promise<void> {
  const fila = boton.closest("li");
  const otra = fila?.nextElementSibling ?? fila?.previousElementSibling;
  const lista = boton.closest("section");
  if (!(await hacerConAviso(() => orvela.notas.eliminar(id), `Borrada. ${FRASE_DE_LA_PAPELERA}`))) return;
  await recargar();
  // Borrando varias seguidas, la de al lado puede ser una que se estaba yendo.
  const queda = otra?.isConnected ? otra.querySelector<HTMLElement>("[data-borrar]") : null;
  const destino = queda ?? lista?.querySelector("input");
  destino?.focus({ preventScroll: true });
}

import { recortarCita } from "../../../comun/texto/citasLiterales.ts";
import { leerTrecho } from "../../piezas/lectura/index.ts";

export interface LoSeleccionado {
  readonly cita: string;
  /** Cuánto texto hay delante: la misma frase puede decirse dos veces. */
  readonly posicion: number;
}

const MINUTO = /\[\d{1,3}:[0-5]\d\]\s?/g;

/** Lo que hay seleccionado dentro de un texto, si es algo. Los minutos que se le han puesto al pintarlo no son suyos. */
export function leerLoSeleccionado(texto: HTMLElement, conMinutosPuestos: boolean): LoSeleccionado | null {
  const leer = (trecho: Range) => (conMinutosPuestos ? leerTrecho(trecho).replace(MINUTO, "") : leerTrecho(trecho));
  const seleccion = getSelection();
  const trecho = seleccion && seleccion.rangeCount > 0 ? seleccion.getRangeAt(0) : null;
  if (!trecho || !texto.contains(trecho.commonAncestorContainer)) return null;
  const cita = recortarCita(leer(trecho));
  if (cita === "") return null;
  const antes = document.createRange();
  antes.selectNodeContents(texto);
  antes.setEnd(trecho.startContainer, trecho.startOffset);
  return { cita, posicion: leer(antes).length };
}

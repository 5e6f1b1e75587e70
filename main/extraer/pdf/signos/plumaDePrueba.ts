import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import type { Matriz } from "../giro.ts";
import { Pluma } from "./pluma.ts";

const SIN_MOVER: Matriz = [1, 0, 0, 1, 0, 0];

/** Una pluma en una hoja en blanco, con las fuentes de su documento. */
export const plumaDe = (fuentes: ReadonlyMap<string, unknown> = new Map(), deCalibri?: ReadonlySet<string>): Pluma =>
  new Pluma({ commonObjs: fuentes } as unknown as PDFPageProxy, { x: 0, y: 0, ancho: 600, alto: 800 }, deCalibri);

/** Pinta unas letras, con los saltos que hay entre ellas, detrás de lo último o en un sitio. */
export function escribir(
  pluma: Pluma,
  letra: string,
  pintadas: readonly unknown[],
  sitio?: readonly [x: number, y: number],
): void {
  pluma.seguir(OPS.setFont, [letra, 10], SIN_MOVER);
  if (sitio) pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, ...sitio]], SIN_MOVER);
  pluma.seguir(OPS.showText, [pintadas], SIN_MOVER);
}

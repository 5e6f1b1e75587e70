import { OPS } from "unpdf/pdfjs";
import { canalesDe, tinteDe } from "../../tinte.ts";
import type { Matriz } from "../giro.ts";
import type { Alto } from "../trozo.ts";

export interface Ventana extends Alto {
  readonly x: number;
  readonly fin: number;
}

/** Con qué se escribe. El documento lo guarda y lo recupera junto con el sitio en el que pinta. */
export interface Ajustes {
  readonly letra: string;
  readonly tam: number;
  readonly entreLetras: number;
  readonly entrePalabras: number;
  readonly ancho: number;
  readonly interlinea: number;
  /** El color de lo que se pinta ahora, si no es blanco, negro ni gris. */
  readonly enColor: string;
  /** También con un color muy claro, como los de las celdas de Office. */
  readonly tenido: boolean;
  readonly enBlanco: boolean;
  /** Lo que se pinta ahora es transparente del todo. */
  readonly noSeVe: boolean;
  /** Dónde se ve lo que se pinta ahora. */
  readonly ventana: Ventana;
}

export const SIN_AJUSTES: Ajustes = {
  letra: "",
  tam: 0,
  entreLetras: 0,
  entrePalabras: 0,
  ancho: 1,
  interlinea: 0,
  enColor: "",
  tenido: false,
  enBlanco: false,
  noSeVe: false,
  ventana: { x: -Infinity, fin: Infinity, abajo: -Infinity, arriba: Infinity },
};

/** Los que quedan tras una orden del documento. */
export function ajustar(ajustes: Ajustes, orden: number, datos: readonly unknown[] | null): Ajustes {
  const cambio = CAMBIOS.get(orden)?.(datos!);
  return cambio ? { ...ajustes, ...cambio } : ajustes;
}

/** Los grises, y un azul tan oscuro que parece negro, no son de ningún color. */
const DE_COLOR = 0x60;
const MUY_CLARO = 0x10;

/** Lo que cambia cada orden. */
const CAMBIOS = new Map<number, (datos: readonly unknown[]) => Partial<Ajustes> | undefined>([
  [
    OPS.setFillRGBColor,
    ([relleno]) => {
      const color = String(relleno);
      const tinte = tinteDe(canalesDe(color));
      return { enColor: tinte > DE_COLOR ? color : "", tenido: tinte > MUY_CLARO, enBlanco: color === "#ffffff" };
    },
  ],
  [
    OPS.setGState,
    ([estado]) => {
      const opacidad = (estado as readonly (readonly [string, unknown])[]).findLast(([cual]) => cual === "ca");
      return opacidad && { noSeVe: opacidad[1] === 0 };
    },
  ],
  [
    OPS.setFont,
    ([letra, suTam]) => {
      const tam = Number(suTam);
      // Un documento estropeado puede decir otra cosa en lugar de su tamaño.
      return { letra: String(letra), ...(Number.isFinite(tam) && { tam }) };
    },
  ],
  [OPS.setCharSpacing, ([hueco]) => ({ entreLetras: Number(hueco) })],
  [OPS.setWordSpacing, ([hueco]) => ({ entrePalabras: Number(hueco) })],
  [OPS.setHScale, ([porciento]) => ({ ancho: Number(porciento) / 100 })],
  [OPS.setLeading, ([baja]) => ({ interlinea: -Number(baja) })],
  [OPS.setLeadingMoveText, ([, sube]) => ({ interlinea: Number(sube) })],
]);

/** Lo que se pinta desde ahora sólo se ve dentro de ese recorte. */
export const recortar = (ajustes: Ajustes, { x, fin, abajo, arriba }: Ventana): Ajustes => ({
  ...ajustes,
  ventana: {
    x: Math.max(x, ajustes.ventana.x),
    fin: Math.min(fin, ajustes.ventana.fin),
    abajo: Math.max(abajo, ajustes.ventana.abajo),
    arriba: Math.min(arriba, ajustes.ventana.arriba),
  },
});

/** Del último renglón de una página web, la siguiente repite lo que baja de una «p», y del primero, la de antes, la tilde de una «Ó». */
export const quedaFuera = ([, , , tam, , y]: Matriz, { abajo, arriba }: Alto): boolean =>
  tam > 0 && (y > arriba || y + 0.5 * tam < abajo);

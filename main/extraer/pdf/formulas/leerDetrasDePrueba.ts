import type { Sitio } from "../dibujos/trazados.ts";
import type { Alto } from "../trozo.ts";
import { ponerEnSuHueco } from "./pintadoDetras.ts";

export type Escrito = readonly [
  texto: string,
  x: number,
  y: number,
  tam?: number,
  alto?: Alto | undefined,
  cuerpo?: number,
];

/** Lo que se lee de una página, en orden. */
export const leer = (
  escritos: readonly Escrito[],
  rayas: readonly (readonly [x: number, fin: number, y: number])[] = [],
  esDeNavegador = false,
  puntos: readonly Sitio[] = [],
) =>
  ponerEnSuHueco(
    escritos.map(([str, x, y, tam = 10, alto, cuerpo]) => ({
      str,
      alto,
      ...(!["→", "|", "\u20d7"].includes(str) && { fontName: "letra" }), // las flechas de los vectores y las barras altas son dibujos
      ...(cuerpo && { cuerpo }),
      width: (str.length * tam) / 2,
      transform: [tam, 0, 0, tam, x, y],
    })),
    rayas.map(([x, fin, y]) => ({ x, fin, arriba: y + 0.5, abajo: y })),
    esDeNavegador,
    puntos,
  )
    .map(({ str }) => str)
    .join(" ");

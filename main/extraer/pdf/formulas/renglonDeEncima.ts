import type { Raya } from "../dibujos/trazados.ts";
import { PEQUENA } from "./pieza.ts";

interface Letra {
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
}

const cabeEn = ({ x, fin, tam }: Letra, raya: Raya): boolean => x > raya.x - 0.3 * tam && fin < raya.fin + 0.3 * tam;

/** Lo que mide como mucho un espacio, en letras: el de una máquina de escribir, 0,6. */
const ESPACIO = 0.65;

const vaAlLado = (una: Letra, otra: Letra): boolean =>
  una.y === otra.y && una.tam === otra.tam && Math.max(una.x, otra.x) - Math.min(una.fin, otra.fin) < ESPACIO * una.tam;

/** El «2» de «r² 1/z» está a la altura de lo que se divide, pero es de la «r». */
const esExponente = ({ x, y, tam }: Letra, base: Letra): boolean => {
  const [hueco, sube] = [(x - base.fin) / base.tam, (y - base.y) / base.tam];
  return tam < PEQUENA * base.tam && hueco > -0.1 && hueco < 1.5 && sube > 0.25 && sube < 0.7;
};

/**
 * La «α» de «α = 0.05», encima de una «x̄», es de su renglón: lo que se divide no sigue más allá de su raya, si no es en otro
 * quebrado.
 */
export const esDelRenglonDeEncima = (
  encima: readonly Letra[],
  raya: Raya,
  todas: readonly Letra[],
  rayas: readonly Raya[],
): boolean =>
  todas.some(
    (letra) =>
      !cabeEn(letra, raya) &&
      encima.some((una) => vaAlLado(una, letra)) &&
      !todas.some((base) => esExponente(letra, base)) &&
      !rayas.some((otra) => Math.abs(otra.abajo - raya.abajo) < 0.1 * letra.tam && cabeEn(letra, otra)),
  );

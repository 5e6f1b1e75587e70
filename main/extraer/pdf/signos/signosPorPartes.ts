import type { Trozo } from "../trozo.ts";
import type { Letra, SignoAlto } from "./signosAltos.ts";

/** En lugar de cada parte de un signo menos la primera, hasta que dejan de contarse las letras. */
export const PARTE = "\uf8ff";

const CRECE_A_LO_ALTO = /^[()[\]{}⌊⌋⌈⌉⟨⟩|∣‖∥√]$/u;
const CRECE_A_LO_ANCHO = /^(?:[=←-⇿⏜-⏡⎴⎵]|\p{M})$/u;
/** Lo que se monta una parte en la anterior, en lo que ocupa ella. Lo que sigue a una flecha sólo la toca, como el «0» de «x→0». */
const SE_MONTA = 0.01;

interface Pintado extends SignoAlto {
  readonly fontName: string;
}

/**
 * Un paréntesis muy alto, o una llave tumbada muy larga, se hacen de partes, y hay quien sólo nombra la primera: las demás
 * llegan por su número, que puede ser una letra, «⏟TTTTUTTTTV».
 */
export class SignosPorPartes {
  /** El que se está pintando, con lo que ocupan las partes que lleva. */
  #entero: Pintado | undefined;
  #ultima: Pintado | undefined;

  /** El signo entero, si lo que se pinta es otra de sus partes. */
  seguir({ unicode, originalCharCode }: Letra, pintado: Pintado): Pintado | undefined {
    const [entero, ultima] = [this.#entero, this.#ultima];
    const loNombra = unicode !== String.fromCharCode(originalCharCode);
    const sigue = entero && ultima && !loNombra && pintado.fontName === ultima.fontName;
    const esParte = sigue && (CRECE_A_LO_ALTO.test(entero.str) ? vaEncima(ultima, pintado) : vaDetras(ultima, pintado));
    this.#ultima = pintado;
    if (esParte) this.#entero = { ...entero, arriba: Math.max(entero.arriba, pintado.arriba) };
    else this.#entero = CRECE_A_LO_ALTO.test(unicode) || CRECE_A_LO_ANCHO.test(unicode) ? pintado : undefined;
    return esParte ? this.#entero : undefined;
  }
}

const vaEncima = (ultima: Pintado, { x, y }: Pintado): boolean =>
  Math.abs(x - ultima.x) < 0.01 && y > ultima.y && y < ultima.arriba + 0.1 * (ultima.arriba - ultima.abajo);

const vaDetras = (ultima: Pintado, { x, y }: Pintado): boolean =>
  y === ultima.y && x > ultima.x && x < ultima.fin - SE_MONTA * (ultima.fin - ultima.x);

/** Lo que sube la flecha que cubre unas letras sobre la que va entre ellas, en letras. */
const ENCIMA = 0.45;

/** Los trozos de una página, sin las partes de sus signos. Lo que ocupan las de la flecha de «AB» dice qué letras cubre. */
export const quitarPartes = <T extends Trozo>(trozos: readonly T[]): readonly T[] =>
  trozos.flatMap((trozo) => {
    if (!trozo.str.includes(PARTE)) return [trozo];
    const str = trozo.str.replaceAll(PARTE, "");
    if (str !== "\u20d7") return str ? [{ ...trozo, str }] : [];
    const [, , , tam = 0, , y = 0] = trozo.transform;
    return [{ ...trozo, str: "→", transform: trozo.transform.with(5, y + ENCIMA * tam) }];
  });

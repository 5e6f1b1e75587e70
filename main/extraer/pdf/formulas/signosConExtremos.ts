import { INTEGRALES, OPERADORES } from "../signos/signosAltos.ts";
import { altoDe, type Pieza } from "./pieza.ts";

export const LIMITE = /(?:l[íiı]m|m[áa]x|m[íiı]n|sup|[íiı]nf)\s*$/u;
export const SUMA = new RegExp(`[${OPERADORES}]\\s*$`, "u");
export const INTEGRAL = new RegExp(`[${INTEGRALES}]\\s*$`, "u");
export const FLECHA = /(?:−*→|⟶)\s*$/;
/** También llevan algo encima o debajo, si está justo en su medio: «=^(L'H)». */
export const RELACION = /^(?:=+|[≡≅≃≈∼≤≥⇒⇐⇔⟹⟸⟺⇄⇆⇌⇀⟷↔⟵←↦↪↠]|←−|⇐⇒)\s*$/;
export const CIERRA = /^[)\]}|∣‖]$/u;

/** Un corchete así de alto, en letras, lleva los extremos tan lejos que parecerían de otro renglón. */
const CORCHETE_ALTO = 1.35;
/** La barra de «x²|₀¹» lo es antes: una que no ha crecido mide lo que su renglón. */
const BARRA_ALTA = 1.15;

/** En un programa, «min» es otra cosa. */
export const llevaExtremos = (pieza: Pieza): boolean =>
  SUMA.test(pieza.texto) ||
  FLECHA.test(pieza.texto) ||
  (RELACION.test(pieza.texto) && !(pieza.fija && pieza.texto.startsWith("="))) ||
  (CIERRA.test(pieza.texto) && esAlta(pieza)) ||
  (LIMITE.test(pieza.texto) && !pieza.fija);

export const esAlta = (pieza: Pieza): boolean =>
  pieza.alto !== undefined && medidaDe(pieza) > (/^[|∣]$/.test(pieza.texto) ? BARRA_ALTA : CORCHETE_ALTO) * pieza.tam;

export const medidaDe = (pieza: Pieza): number => altoDe(pieza).arriba - altoDe(pieza).abajo;

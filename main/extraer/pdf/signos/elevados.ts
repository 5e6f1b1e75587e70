import type { Trozo } from "../trozo.ts";
import { OPERADORES } from "./signosAltos.ts";
import { TILDE } from "./tildesAparte.ts";

/** Dónde empieza un exponente o un subíndice, y dónde se vuelve al renglón. */
export interface Elevado {
  readonly fontName: string;
  readonly transform: readonly number[];
  /** Cuántas letras hay escritas delante. */
  readonly escritas: number;
  /** Lo que lo separa de la letra de delante. */
  readonly hueco: number;
}

/** En la letra más pequeña de TeX, la «γ» de «e^(k_γ/2)» baja menos de un punto. */
export const LA_MINIMA = 6.1;

type Escrita = Elevado & Pick<Trozo, "str">;

/** Los subíndices de un exponente ya no pueden ser más pequeños que él, y los puntos de «⋱» son iguales. */
export function cambiaDeAltura(uno: Escrita, otro: Escrita, seLlamanIgual: boolean): boolean {
  const [tam, suTam] = [uno.transform[3]!, otro.transform[3]!];
  const salto = Math.abs(uno.transform[5]! - otro.transform[5]!) / Math.max(tam, suTam);
  const cambiaDeTamano = Math.min(tam, suTam) < 0.85 * Math.max(tam, suTam);
  const sonIguales = tam === suTam && uno.transform[0] === otro.transform[0] && !TILDE.test(uno.str + otro.str);
  // El lector junta una suma con lo que la sigue, que es de otra fuente y va algo más abajo.
  const puedenIrJuntas = seLlamanIgual || (sonIguales && OPERADORES.includes(uno.str));
  // El rótulo de un dibujo encogido es aún menor, y su sitio se redondea.
  const enLaMenor = tam > 4 && tam <= LA_MINIMA && /^\p{L}$/u.test(uno.str);
  return puedenIrJuntas && salto < 1 && salto > (cambiaDeTamano ? 0.08 : !sonIguales ? 1 : enLaMenor ? 0.08 : 0.15);
}

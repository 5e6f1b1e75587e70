import type { Pieza } from "../formulas/pieza.ts";

/** Lo que el hueco de delante de un signo le saca al de detrás si separa dos números, en letras; en una resta son iguales. */
const ENTRE_NUMEROS = 0.3;
/** Lo más que LaTeX aparta un signo de su número al estirar el renglón. */
const TRAS_EL_SIGNO = 0.5;

/** Lo último que se abrió, si no se ha cerrado. */
const ESTA_DENTRO = /[[(](?:[^[\]()]|\([^()]*\))*[^[\]()\s][)\s]*$/;

/**
 * «[1     − 2]»: LaTeX aparta el signo del segundo número de un vector como si lo restara del primero. Si delante deja mucho más
 * hueco que detrás, va pegado a su número.
 */
export function pegarSignosDeVector(piezas: readonly Pieza[], tam: number): readonly Pieza[] {
  let fin = piezas[0]?.x ?? 0;
  return piezas.map((pieza, i) => {
    const [siguiente, hueco] = [piezas[i + 1], pieza.x - fin];
    fin = Math.max(fin, pieza.fin);
    if (!/^−\s*$/.test(pieza.texto) || !siguiente) return pieza;
    const detras = siguiente.x - pieza.fin;
    if (detras > TRAS_EL_SIGNO * tam || hueco - detras < ENTRE_NUMEROS * tam) return pieza;
    const antes = piezas.slice(0, i).map(({ texto }) => texto);
    return ESTA_DENTRO.test(antes.join("")) ? { ...pieza, texto: "−", fin: siguiente.x } : pieza;
  });
}

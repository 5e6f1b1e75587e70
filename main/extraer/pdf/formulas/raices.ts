import { agrupar } from "../../exponentes.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { medioDeLetra } from "../trozo.ts";
import { crecer, partir, sustituir } from "./cambiarPiezas.ts";
import { deSuRenglon, dondeSePinta, estaDentro, lasSeguidas, saleDe } from "./deUnaRaya.ts";
import { enFila } from "./enFila.ts";
import { altoDe, mandaSobre, PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";

/** Una raíz con lo que tiene debajo de su raya: «√(x + 1)». */
export function ponerRaiz(piezas: readonly Pieza[], raya: Raya, rayas: readonly Raya[]): readonly Pieza[] | null {
  const entera = piezas
    .filter((pieza) => saleDe(pieza, raya) && !rayas.some((otra) => esLaDeFuera(pieza, otra, raya)))
    .toSorted((a, b) => Math.abs(a.fin - raya.x) - Math.abs(b.fin - raya.x))[0];
  if (!entera) return null;
  const [signo, sueltas] = soltarSigno(entera, piezas, raya);
  const dentro = loQueCubre(signo, sueltas, raya);
  // Quien escribe «\sqrt(6)» sólo mete bajo la raya el paréntesis que abre.
  const soloAbre = dentro.length === 1 && dentro[0]!.texto.trim() === "(" && !dentro[0]!.alto;
  // Y quien escribe «√, sen», la coma.
  if (!soloAbre && dentro.every(({ texto }) => CRECE.test(texto) || /^[,;.]\s*$/.test(texto))) return null;
  const { y, tam } = dentro.reduce((manda, pieza) => (mandaSobre(pieza, manda) ? pieza : manda));
  const indice = indiceDe(signo, sueltas, raya);
  const numero = indice.length > 0 ? escribirPiezas(enFila(indice)) : "";
  const raiz = signo.texto.replace(/√$/, RAICES[numero] ?? ` ^${agrupar(numero)}√`);
  const suyo = escribirPiezas(enFila(dentro));
  // «√ab» sería la de «a», por «b».
  const texto = raiz + (soloAbre ? "(" : /^\p{L}{2,}$/u.test(suyo) ? `(${suyo})` : agrupar(suyo));
  const alto = { arriba: raya.arriba, abajo: altoDe(signo).abajo };
  return sustituir(sueltas, { ...signo, fin: raya.fin, y, tam, alto }, [...indice, ...dentro], texto, signo);
}

/** Lo que va bajo la raíz puede llegar en el mismo trozo que ella o que lo que la sigue: «r = √x», «+ 1) dA». */
function soltarSigno(
  entera: Pieza,
  piezas: readonly Pieza[],
  raya: Raya,
): readonly [signo: Pieza, sueltas: readonly Pieza[]] {
  const corte = Array.from(entera.texto).lastIndexOf("√") + 1;
  const [signo, resto] = partir(entera, raya.x, corte) as [Pieza, Pieza?];
  const cortar = (pieza: Pieza): readonly Pieza[] => {
    const seSale = pieza.x > raya.x - 0.25 * pieza.tam && pieza.x < raya.fin && pieza.fin > raya.fin + 0.12 * pieza.tam;
    if (!seSale || !estaDebajo(pieza, signo, raya)) return [pieza];
    const letras = Array.from(pieza.texto).length;
    return partir(pieza, raya.fin, Math.round((letras * (raya.fin - pieza.x)) / (pieza.fin - pieza.x)));
  };
  const sueltas = piezas.flatMap((pieza) => {
    if (pieza !== entera) return cortar(pieza);
    return resto ? [signo, ...cortar(resto)] : [signo];
  });
  return [signo, sueltas];
}

function loQueCubre(signo: Pieza, piezas: readonly Pieza[], raya: Raya): readonly Pieza[] {
  const esSuya = (pieza: Pieza) => pieza !== signo && estaDentro(pieza, raya) && estaDebajo(pieza, signo, raya);
  // LaTeX pinta seguidos su signo, su raya y lo que lleva dentro.
  const desde = dondeSePinta(raya, piezas);
  const debajo = piezas[desde - 1] === signo ? lasSeguidas(piezas, desde, 1, esSuya) : piezas.filter(esSuya);
  return signo.alto ? debajo : deSuRenglon(debajo, raya.abajo, piezas);
}

/** La raya de un quebrado empieza cerca de la raíz que lo lleva dentro, pero la de la raíz va por encima de las dos. */
const esLaDeFuera = (signo: Pieza, otra: Raya, raya: Raya): boolean =>
  !signo.alto &&
  otra.abajo > raya.arriba + 0.3 * signo.tam &&
  otra.x <= raya.x &&
  otra.fin >= raya.fin &&
  saleDe(signo, otra);

const estaDebajo = (pieza: Pieza, signo: Pieza, raya: Raya): boolean =>
  pieza.y < raya.abajo && (signo.alto ? medioDeLetra(pieza) > signo.alto.abajo : pieza.y > raya.abajo - 4 * signo.tam);

const RAICES: Readonly<Record<string, string>> = { "": "√", 3: "∛", 4: "∜" };

/** Lo que separa a un signo del siguiente en «^(n+2)√3», en letras. */
const HUECO_DE_INDICE = 0.35;

function indiceDe(signo: Pieza, piezas: readonly Pieza[], raya: Raya): readonly Pieza[] {
  const entran = piezas.filter((pieza) => esSuIndice(pieza, signo, raya));
  const seguidas = piezas.filter((pieza) => entran.some((una) => una.tam === pieza.tam && una.y === pieza.y));
  return crecer(entran, seguidas, HUECO_DE_INDICE);
}

/**
 * El «3» de una raíz cúbica va dentro de su signo, de la mitad para arriba; más abajo hay un exponente de otro renglón. Uno
 * más ancho que él, como «np», acaba dentro.
 */
function esSuIndice({ x, fin, y, tam }: Pieza, signo: Pieza, raya: Raya): boolean {
  const { arriba, abajo } = altoDe(signo);
  const entra = x > signo.x - 0.15 * signo.tam || fin > signo.x + 0.3 * signo.tam;
  return tam < PEQUENA * signo.tam && entra && fin < raya.x && y < raya.arriba && y > abajo + 0.4 * (arriba - abajo);
}

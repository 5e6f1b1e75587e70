import type { Raya } from "../dibujos/trazados.ts";
import { FLECHA } from "./extremos.ts";
import { juntarFormulas } from "./formulas.ts";
import { enRenglones, escribirPiezas, letraDe, type Pieza } from "./renglon.ts";
import { medioDeLetra } from "../trozo.ts";

/**
 * LibreOffice recorta cada fórmula por su borde, y la pone centrada en su renglón. Se lee aparte, y entra en él como una
 * palabra más. Lo que no cabe en uno, como un dibujo con sus rótulos, se deja como está.
 */
export function juntarRecortadas(
  piezas: readonly Pieza[],
  rayas: readonly Raya[],
  recortes: readonly Raya[],
): readonly Pieza[] {
  let [juntas, demas] = [piezas, rayas];
  for (const recorte of recortes) {
    const suyas = juntas.filter((pieza) => estaEn(recorte, (pieza.x + pieza.fin) / 2, medioDeLetra(pieza)));
    const deFormula = demas.filter((raya) => estaDentro(raya, recorte)).map((raya) => ({ ...raya, esDeFormula: true }));
    const [formula, otra] =
      suyas.length > 1 && loLlenan(recorte, suyas) ? enRenglones(juntarFormulas(suyas.map(comoSeLee), deFormula)) : [];
    if (!formula || otra) continue;
    const donde = juntas.indexOf(suyas[0]!);
    const fuera = juntas.filter((pieza) => !suyas.includes(pieza));
    const vecina = [fuera[donde - 1], fuera[donde]].find(
      (una) => una && estaEn(recorte, recorte.x + 0.1, medioDeLetra(una)),
    );
    const { y, tam } = vecina ?? { y: formula.find((pieza) => !pieza.alto)?.y ?? formula[0]!.y, tam: letraDe(suyas) };
    const fija = suyas.every((pieza) => pieza.fija);
    const palabra = { ...suyas[0]!, fija, texto: escribirPiezas(formula), x: recorte.x, fin: recorte.fin, y, tam };
    juntas = fuera.toSpliced(donde, 0, palabra);
    demas = demas.filter((raya) => !estaDentro(raya, recorte));
  }
  return juntarFormulas(juntas, demas);
}

/** El pie de una diapositiva, dentro de una barra que llega de lado a lado, no es una fórmula. */
const loLlenan = ({ x, fin }: Raya, piezas: readonly Pieza[]): boolean => {
  const margen = 2 * letraDe(piezas);
  return piezas.some((pieza) => pieza.x < x + margen) && piezas.some((pieza) => pieza.fin > fin - margen);
};

const estaEn = (recorte: Raya, x: number, y: number): boolean =>
  x > recorte.x && x < recorte.fin && y > recorte.abajo && y < recorte.arriba;

const estaDentro = ({ x, fin, abajo, arriba }: Raya, recorte: Raya): boolean =>
  estaEn(recorte, (x + fin) / 2, (abajo + arriba) / 2);

const ACENTOS: Readonly<Record<string, string>> = { "^": "ˆ", "~": "˜" };

/** Los acentos son signos del teclado, y lo que una flecha lleva encima o debajo queda algo apartado de ella. */
const comoSeLee = (pieza: Pieza): Pieza => {
  const { texto, y, tam } = pieza;
  if (FLECHA.test(texto)) return { ...pieza, alto: { arriba: y + 0.85 * tam, abajo: y - 0.35 * tam } };
  return { ...pieza, texto: ACENTOS[texto] ?? texto };
};

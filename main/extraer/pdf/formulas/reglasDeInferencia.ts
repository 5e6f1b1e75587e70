import type { Raya } from "../dibujos/trazados.ts";
import { separar } from "./cambiarPiezas.ts";
import { FRASE } from "./palabras.ts";
import { letraDe, loQueOcupan, type Pieza } from "./pieza.ts";

/** Lo que la raya de una regla de inferencia puede medir de más, en letras: en una tabla es aún más larga. */
export const LO_QUE_SOBRA = 0.9;
/** Lo que hay como poco entre dos premisas. */
const ENTRE_PREMISAS = 0.9;
/** Lo que hay como poco entre las rayas de dos reglas que no son del mismo árbol. */
const ENTRE_REGLAS = 2.2;
/** Lo más que hay entre los renglones de una columna de premisas. */
const ENTRE_RENGLONES = 1.6;
const DE_LOGICA = /[→⇒⟶⊢⊨⊩∈∧∨¬⇓]/;

/**
 * Las de una regla de inferencia: «x ∈ L» y, debajo de su raya, «xa ∈ L». En un árbol de varias, una premisa es más ancha que la
 * raya que la lleva debajo, y no se sabe de cuál es cada cosa; y la última de una columna, «p → q» y «q → r», no es la única.
 */
export function premisasDe(
  encima: readonly Pieza[],
  debajo: readonly Pieza[],
  raya: Raya,
  rayas: readonly Raya[],
  piezas: readonly Pieza[],
): readonly (readonly Pieza[])[] {
  const suyas = [...encima, ...debajo];
  if (!suyas.some(({ texto }) => DE_LOGICA.test(texto)) || suyas.some(({ texto }) => FRASE.test(texto))) return [];
  const tam = letraDe(suyas);
  const esDelArbol = ({ x, fin, abajo }: Raya) => {
    const salto = Math.abs(abajo - raya.abajo);
    return x < raya.fin && fin > raya.x && salto > 1 && salto < ENTRE_REGLAS * tam;
  };
  const alto = Math.max(...encima.map(({ y }) => y));
  const esOtraPremisa = ({ x, fin, y }: Pieza) =>
    x < raya.fin && fin > raya.x && y > alto + 0.5 * tam && y < alto + ENTRE_RENGLONES * tam;
  return rayas.some(esDelArbol) || piezas.some(esOtraPremisa) ? [] : separarPorHuecos(encima, ENTRE_PREMISAS * tam);
}

/** Una premisa y su conclusión, que empiezan a la vez y dejan una letra de su raya a cada lado: «Γ ⊢ P» y, debajo, «Γ ⊢ ∀x P». */
export function seDeduce(encima: readonly Pieza[], debajo: readonly Pieza[], raya: Raya): boolean {
  const tam = letraDe(debajo);
  const [premisa, conclusion] = [encima, debajo].map((parte) => ({
    texto: parte.map(({ texto }) => texto).join(" "),
    ...loQueOcupan(parte),
  })) as [Lado, Lado];
  const dejaUnaLetra = (hueco: number) => Math.abs(hueco / tam - 1) < 0.2;
  return (
    [premisa, conclusion].every(({ texto, x }) => /\S.*⊢/.test(texto) && dejaUnaLetra(x - raya.x)) &&
    dejaUnaLetra(raya.fin - Math.max(premisa.fin, conclusion.fin))
  );
}

interface Lado {
  readonly texto: string;
  readonly x: number;
  readonly fin: number;
}

/** Las de una tabla pueden ir una al lado de otra, y debajo de la primera fila, «p → q», suele haber más de una. */
export function sonCeldas(debajo: readonly Pieza[], raya: Raya, piezas: readonly Pieza[]): boolean {
  const [tam, bajo] = [letraDe(debajo), Math.min(...debajo.map(({ y }) => y))];
  const esOtraFila = ({ x, fin, y }: Pieza) =>
    x < raya.fin && fin > raya.x && y < bajo - 0.5 * tam && y > bajo - ENTRE_RENGLONES * tam;
  return separarPorHuecos(debajo, ENTRE_PREMISAS * tam).length > 1 || piezas.some(esOtraFila);
}

/** Lo que va seguido, de izquierda a derecha, sin huecos más anchos que éste. */
export const separarPorHuecos = (piezas: readonly Pieza[], hueco: number): readonly (readonly Pieza[])[] =>
  separar(
    piezas.toSorted((a, b) => a.x - b.x),
    () => hueco,
  );

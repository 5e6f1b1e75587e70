import { FORMULA_DIBUJADA } from "../../formulasPerdidas.ts";
import { esBenceno } from "./esMolecula.ts";
import { enlacesEntre, type Nodo, separar } from "./moleculas.ts";
import type { Punto, Sitio } from "./trazados.ts";

/** Uno, dos o tres enlaces. */
const SIGNOS = ["–", "=", "≡"];

/** Lo que se escribe de una vez: unos átomos o un anillo entero. */
interface Pieza {
  readonly texto: string;
  readonly sitio: Punto;
  readonly uniones: Union[];
}

interface Union {
  readonly signo: string;
  readonly otra: Pieza;
}

/**
 * Una molécula en un renglón, con las ramas entre paréntesis: «CH3–C(–CH3)(=O)–CH3». Un anillo no tiene letras, y sólo el de
 * benceno que cuelga de un enlace se puede escribir: si el dibujo no acaba en los demás, falta entero.
 */
export function escribirMolecula<T>(nodos: readonly Nodo<T>[], redondeles: readonly Sitio[]): string {
  const piezas = comoPiezas(nodos, redondeles);
  const uniones = piezas.reduce((suma, pieza) => suma + pieza.uniones.length, 0) / 2;
  const estaEnMedio = piezas.some(({ texto, uniones: suyas }) => texto === FORMULA_DIBUJADA && suyas.length > 1);
  if (uniones !== piezas.length - 1 || estaEnMedio) return FORMULA_DIBUJADA;
  const fila = filaMasLarga(piezas);
  return escribirDesde(fila[0]!, undefined, fila);
}

function comoPiezas<T>(nodos: readonly Nodo<T>[], redondeles: readonly Sitio[]): readonly Pieza[] {
  const carbonos = separar(new Set(nodos.filter(({ atomo }) => !atomo)));
  const grupos = [...nodos.filter(({ atomo }) => atomo).map((nodo) => [nodo]), ...carbonos];
  const deNodo = new Map<Nodo<T>, Pieza>();
  for (const grupo of grupos) {
    const [{ atomo, uniones }] = grupo as [Nodo<T>];
    const [xs, ys] = [0, 1].map((cual) => grupo.map(({ sitio }) => sitio[cual as 0 | 1]));
    const medio = (cuales: readonly number[]) => (Math.min(...cuales) + Math.max(...cuales)) / 2;
    const salen = grupo.reduce((suma, nodo) => suma + nodo.uniones.length, 0) - 2 * enlacesEntre(grupo).length;
    // Un enlace que no llega a nada se escribe como está.
    const estaSuelto = !atomo && grupo.length === 1 && uniones.length === 1;
    const anillo = esBenceno(grupo, redondeles) && salen < 2 ? `C6H${6 - salen}` : FORMULA_DIBUJADA;
    const pieza = {
      texto: atomo?.texto ?? (estaSuelto ? "" : anillo),
      sitio: [medio(xs!), medio(ys!)] as const,
      uniones: [],
    };
    for (const nodo of grupo) deNodo.set(nodo, pieza);
  }
  for (const nodo of nodos) {
    const pieza = deNodo.get(nodo)!;
    for (const { enlace, otro } of nodo.uniones) {
      const otra = deNodo.get(otro)!;
      if (otra !== pieza) pieza.uniones.push({ signo: SIGNOS[enlace.rayas.length - 1]!, otra });
    }
  }
  return [...new Set(deNodo.values())];
}

const FILA_QUE_MANDA = 3;

/** La cadena es la fila más larga; si ninguna lo es bastante, se empieza por la izquierda. */
function filaMasLarga(piezas: readonly Pieza[]): readonly Pieza[] {
  const filas = piezas.map((pieza) => {
    const fila = [pieza];
    for (const una of fila) {
      const siguiente = una.uniones.find(({ otra }) => vaDetras(una, otra));
      if (siguiente) fila.push(siguiente.otra);
    }
    return fila;
  });
  const larga = filas.reduce((una, otra) => (otra.length > una.length ? otra : una));
  if (larga.length >= FILA_QUE_MANDA) return larga;
  const primera = piezas.reduce((una, otra) => {
    const lejos = una.sitio[0] - otra.sitio[0];
    return lejos > 3 || (lejos > -3 && otra.sitio[1] > una.sitio[1]) ? otra : una;
  });
  return [primera];
}

const vaDetras = ({ sitio: [x, y] }: Pieza, { sitio: [suX, suY] }: Pieza): boolean =>
  suX > x && Math.abs(suY - y) < 0.15 * (suX - x);

function escribirDesde(pieza: Pieza, anterior: Pieza | undefined, fila: readonly Pieza[]): string {
  const siguen = pieza.uniones.filter(({ otra }) => otra !== anterior);
  const peso = ({ signo, otra }: Union) =>
    (fila.includes(otra) ? 1000 : 0) + 2 * hondura(otra, pieza) + Number(signo === SIGNOS[0]);
  const ramas = siguen
    .toSorted((una, otra) => peso(una) - peso(otra))
    .map(({ signo, otra }) => signo + escribirDesde(otra, pieza, fila));
  const ultima = ramas.pop() ?? "";
  const texto = anterior && anterior.sitio[0] > pieza.sitio[0] + 3 ? delReves(pieza.texto) : pieza.texto;
  return texto + ramas.map((rama) => `(${rama})`).join("") + ultima;
}

const hondura = (pieza: Pieza, anterior: Pieza): number =>
  1 + Math.max(0, ...pieza.uniones.map(({ otra }) => (otra === anterior ? 0 : hondura(otra, pieza))));

/** «HO», «H2N» y «HOOC» se escriben así a la izquierda de lo que los lleva. */
const delReves = (texto: string): string =>
  /^(?:H|O\d|OHC|NC)[A-Z\d]*[CNOS]$/.test(texto)
    ? texto
        .match(/[A-Z]\d*/g)!
        .toReversed()
        .join("")
    : texto;

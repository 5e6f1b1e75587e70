import { FORMULA_DIBUJADA } from "../../formulasPerdidas.ts";
import { enlacesDe, esBenceno } from "./esMolecula.ts";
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
 * benceno que cuelga de un enlace se puede escribir: si el dibujo no acaba en los demás, falta entero. También falta si a un
 * «C» no se le han visto todos sus enlaces, como las cuñas de los que salen del papel; los de «CH» los olvida mucha gente.
 */
export function escribirMolecula<T>(
  nodos: readonly Nodo<T>[],
  redondeles: readonly Sitio[],
): { readonly texto: string; readonly esDudosa: boolean } {
  const piezas = comoPiezas(nodos, redondeles);
  const uniones = piezas.reduce((suma, pieza) => suma + pieza.uniones.length, 0) / 2;
  const estaEnMedio = piezas.some(({ texto, uniones: suyas }) => texto === FORMULA_DIBUJADA && suyas.length > 1);
  const aMedias = nodos.flatMap(({ atomo, uniones: suyas }) =>
    atomo && enlacesDe(suyas) !== (enlacesDeCarbono(atomo.texto) ?? enlacesDe(suyas)) ? atomo.texto : [],
  );
  if (uniones !== piezas.length - 1 || estaEnMedio || aMedias.includes("C")) {
    return { texto: FORMULA_DIBUJADA, esDudosa: false };
  }
  const fila = filaMasLarga(piezas);
  return { texto: escribirDesde(fila[0]!, undefined, fila), esDudosa: aMedias.length > 0 || tieneLados(piezas) };
}

/** Los que le quedan a un carbono con sus hidrógenos: a «CH2» y a «H2C», dos. */
function enlacesDeCarbono(texto: string): number | undefined {
  const [todo, detras, delante] = /^(?:C(H\d?)?|(H\d?)C)$/.exec(texto) ?? [];
  const hidrogenos = detras ?? delante;
  return todo === undefined ? undefined : 4 - (hidrogenos ? Number(hidrogenos.slice(1) || 1) : 0);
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

/** La cadena es la fila más larga o, si ninguna lo es bastante, la columna; y si no, se empieza por la izquierda. */
function filaMasLarga(piezas: readonly Pieza[]): readonly Pieza[] {
  for (const sigue of [vaDetras, vaDebajo]) {
    const filas = piezas.map((pieza) => {
      const fila = [pieza];
      for (const una of fila) {
        const siguiente = vecinaDe(una, sigue);
        if (siguiente) fila.push(siguiente);
      }
      return fila;
    });
    const larga = filas.reduce((una, otra) => (otra.length > una.length ? otra : una));
    if (larga.length >= FILA_QUE_MANDA) return larga;
  }
  const primera = piezas.reduce((una, otra) => {
    const lejos = una.sitio[0] - otra.sitio[0];
    return lejos > 3 || (lejos > -3 && otra.sitio[1] > una.sitio[1]) ? otra : una;
  });
  return [primera];
}

const vaDetras = ({ sitio: [x, y] }: Pieza, { sitio: [suX, suY] }: Pieza): boolean =>
  suX > x && Math.abs(suY - y) < 0.15 * (suX - x);

/** «CHO» y «CH» no tienen el medio en el mismo sitio. */
const vaDebajo = ({ sitio: [x, y] }: Pieza, { sitio: [suX, suY] }: Pieza): boolean =>
  suY < y && Math.abs(suX - x) < 0.5 * (y - suY);

const alReves =
  (sigue: typeof vaDetras): typeof vaDetras =>
  (una, otra) =>
    sigue(otra, una);

const vecinaDe = (pieza: Pieza, sigue: typeof vaDetras): Pieza | undefined =>
  pieza.uniones.find(({ otra }) => sigue(pieza, otra))?.otra;

/**
 * En un renglón no se ve de qué lado va cada cosa, y es lo que distingue el «cis» del «trans» y la glucosa de la galactosa: dos
 * átomos con un doble enlace y ramas inclinadas distintas, o una columna con ramas a los dos lados.
 */
function tieneLados(piezas: readonly Pieza[]): boolean {
  const ramasDe = (pieza: Pieza, otra: Pieza) => {
    const [ejeX, ejeY] = [otra.sitio[0] - pieza.sitio[0], otra.sitio[1] - pieza.sitio[1]];
    const lados = ["", ""];
    for (const union of pieza.uniones) {
      const [x, y] = [union.otra.sitio[0] - pieza.sitio[0], union.otra.sitio[1] - pieza.sitio[1]];
      const [cruza, sigue] = [ejeX * y - ejeY * x, ejeX * x + ejeY * y];
      if (Math.abs(cruza) > 0.35 * Math.abs(sigue) && Math.abs(cruza) < 4 * Math.abs(sigue)) {
        lados[Number(cruza > 0)] += escribirDesde(union.otra, pieza, []);
      }
    }
    return lados;
  };
  const esDistinta = ([uno, otro]: readonly string[]) => delReves(uno!) !== delReves(otro!);
  const tieneIsomero = piezas.some((pieza) =>
    pieza.uniones.some(
      ({ signo, otra }) => signo === "=" && esDistinta(ramasDe(pieza, otra)) && esDistinta(ramasDe(otra, pieza)),
    ),
  );
  const deColumna = piezas.filter((pieza) => {
    const [debajo, encima] = [vaDebajo, alReves(vaDebajo)].map((sigue) => vecinaDe(pieza, sigue));
    return (
      debajo && encima && [debajo, encima].some((otra) => vecinaDe(otra, vaDebajo) && vecinaDe(otra, alReves(vaDebajo)))
    );
  });
  const salen = [vaDetras, alReves(vaDetras)].map((sigue) => deColumna.some((pieza) => vecinaDe(pieza, sigue)));
  return tieneIsomero || salen.every(Boolean);
}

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

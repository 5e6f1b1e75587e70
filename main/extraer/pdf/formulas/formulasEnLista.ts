import type { Raya, Sitio } from "../dibujos/trazados.ts";
import { ALTURA_DEL_MEDIO } from "../trozo.ts";
import type { Signo } from "./ordenDeFormula.ts";
import { PEQUENA } from "./pieza.ts";

/** Lo que puede variar, en letras, el sitio en el que empiezan las de una misma lista. */
const MISMO_MARGEN = 0.3;

/** Lo que separa un punto de la fórmula de su renglón, en letras. */
const HUECO_DEL_PUNTO = 2;

/** El texto de una página web, con un renglón más por cada punto de lista que sólo lleva al lado una fórmula. */
export function conSusPuntos<T>(
  texto: readonly Signo<T>[],
  puntos: readonly Sitio[],
  formulas: readonly Signo<T>[],
  tam: number,
): readonly Signo<T>[] {
  const renglones = puntos.flatMap(({ x, y: abajo, ancho, alto }): Signo<T>[] => {
    const medio = abajo + alto / 2;
    const fin = x + ancho;
    const cerca = HUECO_DEL_PUNTO * tam;
    const enSuRenglon = (signo: Signo<T>) => signo.abajo < medio && signo.arriba > medio;
    const vaAlLado = (signo: Signo<T>) => enSuRenglon(signo) && signo.x > fin && signo.x < fin + cerca;
    // El de «2 · 3» también está dibujado.
    const esUnProducto = formulas.some((signo) => enSuRenglon(signo) && signo.x < fin && signo.fin > x - cerca);
    if (esUnProducto || !formulas.some(vaAlLado) || texto.some(vaAlLado)) return [];
    return [{ trozos: [], texto: "•", x, fin, y: medio - ALTURA_DEL_MEDIO * tam, tam, abajo, arriba: abajo + alto }];
  });
  const enOrden = [...texto];
  for (const renglon of renglones.toSorted((uno, otro) => otro.y - uno.y)) {
    enOrden.splice(detrasDeQue(renglon, enOrden), 0, renglon);
  }
  return enOrden;
}

/** Detrás del renglón que tiene encima en su columna, o delante de todo lo que hay en ella. */
function detrasDeQue(renglon: Signo<unknown>, texto: readonly Signo<unknown>[]): number {
  const enSuColumna = texto.filter(({ x, fin, tam }) => x < renglon.fin + 3 * tam && fin > renglon.x - 3 * tam);
  const encima = enSuColumna.filter(({ y }) => y > renglon.y);
  if (encima.length > 0) return texto.indexOf(encima.reduce((uno, otro) => (otro.y < uno.y ? otro : uno))) + 1;
  return enSuColumna.length > 0 ? texto.indexOf(enSuColumna[0]!) : texto.length;
}

interface Fila<T> {
  readonly signos: Signo<T>[];
  /** La altura de su letra más baja, y hasta dónde baja lo que ocupa. */
  suelo: number;
  abajo: number;
}

/**
 * En una lista de fórmulas de una página web, «v = d/t» y debajo «a = v/t», los quebrados se pisan y ningún texto dice en qué
 * renglón van. Pero cada una empieza en el margen de la de encima, cuando ésta ya se ha acabado de pintar: las filas de una
 * matriz o de un sistema, que se pintan por columnas, vuelven arriba.
 */
export function renglonesDeLista<T>(
  letras: readonly Signo<T>[],
  todos: readonly Signo<T>[],
  rayas: readonly Raya[],
): ReadonlyMap<Signo<T>, number> {
  const techos = loMasAlto(letras, ({ y }) => y);
  const topes = loMasAlto(letras, ({ arriba }) => arriba);
  const filas: Fila<T>[] = [];
  for (const [i, signo] of letras.entries()) {
    const fila = filas.at(-1);
    const estaAparte = fila && topes[i]! < fila.abajo;
    const empieza =
      !fila || estaAparte || (techos[i]! < fila.suelo && vaDebajo(signo, letras[i + 1], fila.signos, todos, rayas));
    if (empieza) filas.push({ signos: [signo], suelo: signo.y, abajo: signo.abajo });
    else {
      fila.signos.push(signo);
      fila.suelo = Math.min(fila.suelo, signo.y);
      fila.abajo = Math.min(fila.abajo, signo.abajo);
    }
  }
  const pisadas = filas.filter((fila, i) => sePisan(filas[i - 1], fila) || sePisan(fila, filas[i + 1]));
  return new Map(
    pisadas.flatMap(({ signos }) => {
      const altura = alturaDe(signos);
      return altura === null ? [] : signos.map((signo) => [signo, altura] as const);
    }),
  );
}

/** Hasta dónde llega lo que hay desde cada signo hasta el último. */
function loMasAlto<T>(letras: readonly Signo<T>[], altura: (signo: Signo<T>) => number): readonly number[] {
  const alturas: number[] = [];
  for (const signo of letras.toReversed()) alturas.push(Math.max(altura(signo), alturas.at(-1) ?? -Infinity));
  return alturas.toReversed();
}

/** Ni lo que divide un quebrado ni lo que hay dentro de una llave es otra fórmula de la lista. */
function vaDebajo(
  signo: Signo<unknown>,
  siguiente: Signo<unknown> | undefined,
  encima: readonly Signo<unknown>[],
  todos: readonly Signo<unknown>[],
  rayas: readonly Raya[],
): boolean {
  const primero = encima[0]!;
  // El «+» de «1/2 + 1/3» se pinta antes que sus quebrados.
  const margenes = [primero.x, Math.min(...encima.map(({ x }) => x))];
  // Y cada paso de una cuenta, con su «=», debajo del de antes.
  if (signo.texto === "=") margenes.push(...encima.flatMap(({ texto, x }) => (texto === "=" ? [x] : [])));
  // Y el «=» de «a/b = c», antes que el que la empieza.
  const vaDelante = siguiente && siguiente.x < signo.x && Math.abs(siguiente.y - signo.y) < 0.3 * signo.tam;
  const empieza = vaDelante ? siguiente.x : signo.x;
  const suelo = Math.min(...encima.map(({ y }) => y));
  // Lo que divide un quebrado puede pintarse antes que lo que lleva encima, y entonces la raya es de los dos.
  const esSuya = ({ x, fin, abajo }: Raya) =>
    todos.some((otro) => otro.x < fin && otro.fin > x && otro.y > abajo && otro.y < suelo);
  const estaEnMedio = (raya: Raya) =>
    raya.x < signo.fin &&
    raya.fin > signo.x &&
    raya.abajo > (signo.y + signo.arriba) / 2 &&
    raya.abajo < primero.y &&
    !esSuya(raya);
  return (
    margenes.some((margen) => [signo.x, empieza].some((x) => Math.abs(x - margen) < MISMO_MARGEN * signo.tam)) &&
    !rayas.some(estaEnMedio) &&
    !todos.some(({ arriba, abajo }) => arriba > primero.y && abajo < signo.y)
  );
}

function sePisan<T>(encima: Fila<T> | undefined, debajo: Fila<T> | undefined): boolean {
  if (!encima || !debajo) return false;
  return encima.abajo < Math.max(...debajo.signos.map(({ arriba }) => arriba));
}

/** La de sus letras grandes, si están todas en el mismo renglón. */
function alturaDe(signos: readonly Signo<unknown>[]): number | null {
  const tam = Math.max(...signos.map((signo) => signo.tam));
  const alturas = signos.flatMap((signo) => (signo.tam > PEQUENA * tam ? [signo.y] : []));
  return Math.max(...alturas) - Math.min(...alturas) < 0.5 * tam ? alturas[0]! : null;
}

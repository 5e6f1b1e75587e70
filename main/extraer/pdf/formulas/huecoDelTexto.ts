import type { Raya } from "../dibujos/trazados.ts";
import { type ConCuerpo, esDeFormula, juntar, type Signo } from "./ordenDeFormula.ts";
import { FRASE } from "./palabras.ts";
import { esDeUnaFrase, SANGRIA } from "./sitioDeFormula.ts";

/** El que dejó el texto a lo que se pintó detrás de él. */
export interface Hueco {
  /** El primer signo de los que se pintaron detrás. */
  readonly desde: number;
  /** La letra del texto que lo dejó. */
  readonly cuerpo: number;
  /** El margen de los renglones entre los que está, si no es en medio de uno. */
  readonly margen?: number;
}

/** Los rótulos de un dibujo casi siempre son una sola. */
const VARIAS_PALABRAS = /\p{L} \p{L}/u;

/** Una columna entre otras dos, pintada después que ellas. */
const FILAS_DE_COLUMNA = 3;

/**
 * Dónde empieza lo que se pintó detrás, si lo hay: las fórmulas de una página web, lo primero que cae en un hueco de lo ya escrito o,
 * si nada cae en ninguno, lo que vuelve arriba.
 */
export function buscarHueco(signos: readonly Signo<ConCuerpo>[], esDeNavegador: boolean): Hueco | null {
  // El texto de una página web ya está en orden: lo que vuelve arriba puede ser otra tarjeta, y sólo las fórmulas van detrás.
  const primera = esDeNavegador ? laPrimeraFormula(signos) : null;
  if (primera) return primera;
  // Las fórmulas que ya se sabe que lo son van todas detrás, aunque la primera no caiga en ningún hueco.
  const ultimoTexto = signos.findLastIndex((signo) => !esDeFormula(signo));
  const arriba = signos.findIndex(({ y, tam }, i) => i > Math.max(ultimoTexto, 0) && y > signos[i - 1]!.y + 2 * tam);
  const hueco =
    loQueNoSigue(signos) ??
    (esDeNavegador ? loQueVuelveArriba(signos) : null) ??
    (arriba === -1 ? null : { desde: arriba, cuerpo: signos[arriba]!.tam });
  return hueco && { ...hueco, desde: Math.min(dondeEmpieza(signos, hueco.desde), ultimoTexto + 1) };
}

/** Detrás de las fórmulas puede pintarse también un programa, y entonces ninguna vuelve muy arriba. */
function laPrimeraFormula(signos: readonly Signo<ConCuerpo>[]): Hueco | null {
  const i = signos.findIndex(esDeFormula);
  const formula = signos[i];
  const vuelve = formula && (i === 0 || signos.slice(0, i).some(({ y, tam }) => y < formula.y - tam));
  return vuelve ? { desde: i, cuerpo: formula.trozos[0]!.cuerpo! } : null;
}

/** El primer signo que cae en un hueco de lo ya escrito, sin seguir a lo último que se ha pintado. */
function loQueNoSigue(signos: readonly Signo<unknown>[]): Hueco | null {
  const renglones = new Map<number, Signo<unknown>[]>();
  const columnas = new Map<number, readonly number[]>();
  let ecuacion: Hueco | null = null;
  for (const [i, signo] of signos.entries()) {
    const clave = Math.round(signo.y / 2);
    const renglon = [clave - 1, clave, clave + 1]
      .flatMap((una) => renglones.get(una) ?? [])
      .filter((otro) => Math.abs(otro.y - signo.y) < 0.15 * signo.tam);
    renglones.set(clave, [...(renglones.get(clave) ?? []), signo]);
    const { anterior, siguiente, cabe } = vecinosDe(signo, renglon);
    if (!cabe || anterior === signos[i - 1]) continue;
    if (anterior && siguiente && sigueDebajo(signos, i)) continue;
    if (anterior && siguiente && signo.x - anterior.fin < 2 * signo.tam) {
      // El menú que unas diapositivas pintan antes a un lado va en letra mucho más pequeña.
      const frase = [anterior, siguiente].find(
        (uno) => (VARIAS_PALABRAS.test(uno.texto) || esDeUnaFrase(uno, renglon)) && signo.tam < 1.5 * uno.tam,
      );
      if (frase && seLlena(anterior, siguiente, signos.slice(i))) return { desde: i, cuerpo: frase.tam };
      const columna = [...(columnas.get(Math.round(signo.x)) ?? []), i];
      columnas.set(Math.round(signo.x), columna);
      if (columna.length === FILAS_DE_COLUMNA) return { desde: columna[0]!, cuerpo: signo.tam };
    }
    // Una orden con la que empieza su frase.
    const vuelveArriba = (signos[i - 1]?.y ?? Infinity) < signo.y - signo.tam;
    const empiezaFrase = !anterior && siguiente && /^\p{Ll}{2}/u.test(siguiente.texto);
    const hueco = siguiente ? (siguiente.x - signo.fin) / signo.tam : 0;
    if (vuelveArriba && empiezaFrase && hueco > 0.15 && hueco < 1) return { desde: i, cuerpo: siguiente.tam };
    const encima = loQueDejoSitio(signos, i);
    if (!encima) continue;
    const entreRenglones = { desde: i, cuerpo: encima.tam, margen: encima.x };
    if (Math.abs(encima.x - signo.x) < 3 * signo.tam) return entreRenglones;
    ecuacion ??= entreRenglones;
  }
  return ecuacion;
}

/** El renglón que tiene encima algo que está entre dos renglones que se pintaron antes, uno detrás de otro. */
function loQueDejoSitio(signos: readonly Signo<unknown>[], i: number): Signo<unknown> | undefined {
  const [{ x, fin, y, tam }, antes] = [signos[i]!, signos.slice(0, i)];
  if (!antes.some((otro) => otro.y < y - tam) || !tieneSuSitio(signos[i]!, antes)) return undefined;
  const esEcuacion = signos.slice(i).some((otro) => /[=<>≤≥≈]/.test(otro.texto) && Math.abs(otro.y - y) < 0.3 * tam);
  const estaDebajo = (otro: Signo<unknown>) =>
    Math.abs(otro.x - x) < 3 * tam || (esEcuacion && otro.x < x && otro.fin > fin);
  const suyos = antes.filter((otro) => VARIAS_PALABRAS.test(otro.texto) && estaDebajo(otro));
  const encima = suyos.filter((otro) => otro.y > y).toSorted((a, b) => a.y - b.y)[0];
  const debajo = suyos.filter((otro) => otro.y < y).toSorted((a, b) => b.y - a.y)[0];
  return encima && debajo && antes.indexOf(encima) < antes.indexOf(debajo) ? encima : undefined;
}

/** Lo pintado detrás empieza donde, desde más abajo que un hueco, se vuelve hacia arriba. */
function dondeEmpieza(signos: readonly Signo<unknown>[], hueco: number): number {
  const techo = signos[hueco]!.y - signos[hueco]!.tam / 2;
  const vuelta = signos.findLastIndex(({ y, tam }, i) => {
    const deAntes = signos[i - 1];
    return i <= hueco && deAntes !== undefined && deAntes.y < techo && y > deAntes.y + 2 * tam;
  });
  return vuelta === -1 ? hueco : vuelta;
}

/** Si su frase baja al renglón siguiente sin salirse de ahí, es el texto de otra columna, y no lo que llena un hueco. */
function sigueDebajo(signos: readonly Signo<unknown>[], i: number): boolean {
  const { x, y, tam } = signos[i]!;
  const debajo = signos.slice(i + 1, i + 10).find((otro) => Math.abs(otro.y - y) > 0.5 * tam);
  const salto = debajo ? (y - debajo.y) / tam : 0;
  return salto > 0.9 && salto < 1.6 && Math.abs(debajo!.x - x) < 0.1 * tam && /^\p{Ll}{2}.* /u.test(debajo!.texto);
}

/**
 * Un navegador pinta todo el texto de arriba abajo y, detrás, lo que la página coloca aparte: lo primero que vuelve arriba y
 * cae donde no había nada, o pegado a lo que había, es de una fórmula. Otra columna empieza a la altura de la de antes.
 */
function loQueVuelveArriba(signos: readonly Signo<unknown>[]): Hueco | null {
  const i = signos.findIndex(({ y, tam }, cual) => {
    if (cual === 0 || y < signos[cual - 1]!.y + 2 * tam || sigueAlLado(signos, cual)) return false;
    const { x, fin, arriba, abajo, texto } = juntar(seguidos(signos, cual));
    const antes = signos.slice(0, cual);
    const aSuAltura = antes.filter((otro) => otro.abajo < arriba && otro.arriba > abajo);
    // El código también, y lleva palabras: no hay nada a su lado, y sí debajo. La celda de una tabla no tiene debajo nada.
    const tieneDebajo = antes.some((otro) => otro.arriba < abajo && otro.x < fin && otro.fin > x);
    const dejoSitio = aSuAltura.length === 0 && tieneDebajo;
    // La página puede empezar por una imagen que flota a la derecha, con su pie, y entonces lo que vuelve arriba es el texto.
    const flotaba = antes.every((otro) => otro.x > x + SANGRIA * tam);
    if (FRASE.test(texto) && (!dejoSitio || flotaba)) return false;
    if (empiezaColumna(signos, cual)) return false;
    const huecos = aSuAltura.map((otro) => Math.max(x - otro.fin, otro.x - fin) / tam);
    return huecos.every((hueco) => hueco > -0.1) && (huecos.length === 0 || Math.min(...huecos) < 1);
  });
  if (i === -1) return null;
  const frase = signos.slice(0, i).reduce((una, otra) => (otra.texto.length > una.texto.length ? otra : una));
  return { desde: i, cuerpo: frase.tam };
}

/** Aunque empiece por «b. 10», a su altura y más abajo aún no había nada a la derecha, y lo que sigue son frases. */
function empiezaColumna(signos: readonly Signo<unknown>[], i: number): boolean {
  const { x, arriba, tam } = signos[i]!;
  const esSuya = (otro: Signo<unknown>) => otro.x > x - SANGRIA * tam && VARIAS_PALABRAS.test(otro.texto);
  return signos.slice(0, i).every((otro) => otro.fin < x || otro.abajo > arriba) && signos.slice(i + 1).some(esSuya);
}

/** Lo que va centrado en la celda de una tabla queda más abajo que donde empieza la de su derecha, si es más alta. */
function sigueAlLado(signos: readonly Signo<unknown>[], i: number): boolean {
  const { fin, y } = signos[i - 1]!;
  const vaSeguido = (j: number) => {
    const [antes, signo] = [signos[j - 1]!, signos[j]];
    const baja = signo ? (antes.y - signo.y) / signo.tam : Infinity;
    return signo !== undefined && signo.x > fin && (j === i || (baja > -0.5 && baja < 2));
  };
  let j = i;
  while (vaSeguido(j) && signos[j]!.y > y) j += 1;
  return vaSeguido(j);
}

/** Los que se han pintado desde uno sin salir de su renglón. */
function seguidos(signos: readonly Signo<unknown>[], desde: number): readonly Signo<unknown>[] {
  const suyos = [signos[desde]!];
  const { y, tam } = suyos[0]!;
  for (const signo of signos.slice(desde + 1)) {
    const { x, fin } = juntar(suyos);
    const sigue = Math.abs(signo.y - y) < 0.9 * tam && signo.x < fin + 2 * tam && signo.fin > x - 2 * tam;
    if (!sigue) return suyos;
    suyos.push(signo);
  }
  return suyos;
}

/** Si nada de lo ya escrito está a su altura, ni siquiera en otra columna. */
export const tieneSuSitio = ({ arriba, abajo }: Raya, puestos: readonly Raya[]): boolean =>
  puestos.every((otro) => otro.abajo > arriba || otro.arriba < abajo);

/** Si llena un hueco entre dos textos, como una tecla dibujada en su recuadro. */
export function cabeEnSuRenglon(bloque: readonly Signo<unknown>[], puestos: readonly Signo<unknown>[]): boolean {
  const suyo = juntar(bloque);
  const renglon = puestos.filter(({ y }) => Math.abs(y - suyo.y) < 0.3 * suyo.tam);
  const { anterior, siguiente } = vecinosDe(suyo, renglon);
  return anterior !== undefined && siguiente !== undefined && seLlena(anterior, siguiente, bloque);
}

/** Lo que hay a los lados de algo en su renglón, y si no lo pisa nada. */
function vecinosDe<T extends Raya>({ x, fin, tam }: Signo<unknown>, renglon: readonly T[]) {
  const [antes, despues] = [x + 0.1 * tam, fin - 0.1 * tam];
  return {
    anterior: renglon.filter((otro) => otro.fin < antes).toSorted((a, b) => b.fin - a.fin)[0],
    siguiente: renglon.filter((otro) => otro.x > despues).toSorted((a, b) => a.x - b.x)[0],
    cabe: renglon.every((otro) => otro.fin < antes || otro.x > despues),
  };
}

/** Si lo que se pinta después ocupa casi todo el hueco que hay entre dos textos. */
function seLlena(anterior: Signo<unknown>, siguiente: Signo<unknown>, detras: readonly Signo<unknown>[]): boolean {
  const dentro = detras.filter(
    ({ x, fin, y }) =>
      x > anterior.fin - anterior.tam &&
      fin < siguiente.x + anterior.tam &&
      Math.abs(y - anterior.y) < 0.7 * anterior.tam,
  );
  const { x, fin } = juntar(dentro);
  return fin - x > 0.35 * (siguiente.x - anterior.fin);
}

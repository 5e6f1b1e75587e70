import type { Raya } from "../dibujos/trazados.ts";
import { altoDe } from "../formulas/pieza.ts";
import { FRASE } from "../formulas/palabras.ts";
import type { LineaDePdf, TrozoDePdf } from "./linea.ts";

/** Lo que la raya puede quedarse corta de lo que suma, en letras. */
const HOLGURA = 0.3;

/**
 * En una suma en columna, en una división o en unas reacciones que se suman, lo que está sobre la raya y lo que da no son una sola
 * cuenta: «− 14x − 28» y, debajo, «− 24».
 */
export function separarCuentas(lineas: readonly LineaDePdf[], rayas: readonly Raya[]): readonly LineaDePdf[] {
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x > arriba - abajo);
  const filas = tumbadas.length > 0 ? enFilas(lineas) : [];
  /** Lo que acaba su párrafo, y si además acaba su celda. */
  const acaban = new Map<LineaDePdf, boolean>();
  for (const [i, fila] of filas.entries()) {
    const debajo = filas[i + 1];
    if (!debajo || !debajo.every(esDeCuenta)) continue;
    // «Reducción:», delante de lo que se suma, no está en la cuenta.
    const suyas = fila.filter(({ x, fin }) => x < debajo.at(-1)!.fin && fin > debajo[0]!.x);
    if (!suyas[0] || !suyas.every(esDeCuenta) || !tumbadas.some((raya) => losSepara(raya, suyas, debajo))) continue;
    for (const suya of [...suyas, fila.at(-1)!]) acaban.set(suya, true);
    const deEncima = filas[i - 1]?.at(-1);
    // «+ 789», sin nada delante, está en la misma columna que el «3456» de encima.
    if (deEncima) acaban.set(deEncima, fila.length > 1);
  }
  if (acaban.size === 0) return lineas;
  return lineas.map((linea) => {
    const seSuma = acaban.get(linea);
    return seSuma === undefined ? linea : { ...linea, esDeIndice: true, seSuma };
  });
}

function enFilas(lineas: readonly LineaDePdf[]): readonly (readonly LineaDePdf[])[] {
  const filas: LineaDePdf[][] = [];
  for (const linea of lineas) {
    if (linea.alLado && filas.length > 0) filas.at(-1)!.push(linea);
    else filas.push([linea]);
  }
  return filas;
}

const esDeCuenta = ({ texto, paso }: LineaDePdf): boolean => paso === null && /\d/.test(texto) && !FRASE.test(texto);

function losSepara(raya: Raya, fila: readonly LineaDePdf[], debajo: readonly LineaDePdf[]): boolean {
  const { x, fin, abajo, arriba } = raya;
  const { y, tam } = fila[0]!;
  return (
    arriba < y &&
    abajo > debajo[0]!.y + 0.4 * tam &&
    x < fila[0]!.x + HOLGURA * tam &&
    fin > fila.at(-1)!.fin - HOLGURA * tam &&
    ![...fila, ...debajo].some((linea) => esDeUnaFormula(raya, linea))
  );
}

/** La de un quebrado o la de una raíz está dentro de lo que ocupan. */
const esDeUnaFormula = ({ x, abajo }: Raya, { piezas = [] }: LineaDePdf): boolean =>
  piezas.some((pieza) => {
    const { arriba, abajo: pie } = altoDe(pieza);
    return (pieza.alto || pieza.esQuebrado) && x > pieza.x - 1 && x < pieza.fin && abajo > pie && abajo < arriba + 1;
  });

const SIGNO = /^[−+]\s*$/;
/** Cada cifra va en su columna, «1 2 3.4 5», y detrás puede seguir la frase. */
const CIFRAS = /^\d(?:\s?[.,]?\s?\d)*(?=\s|$)/;

/**
 * LaTeX puede poner el signo de una cuenta en columna a media altura de sus dos números, que así parecen un quebrado. Se escribe
 * seguida, en el renglón de lo que da, que es el de la frase: «1234 − 567 = 667».
 */
export function tumbarCuentas<T extends TrozoDePdf>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  const tumbadas: T[] = [];
  for (let i = 0; i < trozos.length; i++) {
    const cuenta = SIGNO.test(trozos[i]!.str) ? cuentaDesde(trozos, i, rayas) : null;
    tumbadas.push(cuenta?.escrita ?? trozos[i]!);
    if (cuenta) i = trozos.indexOf(cuenta.ultimo, i);
  }
  return tumbadas;
}

function cuentaDesde<T extends TrozoDePdf>(trozos: readonly T[], desde: number, rayas: readonly Raya[]) {
  const signo = trozos[desde]!;
  const [, , , tam = 0, x = 0, y = 0] = signo.transform;
  const [uno, otro, detras] = numerosDetras(trozos, desde, tam);
  if (!uno || !otro) return null;
  const [arriba, abajo] = [uno.transform[5]!, otro.transform[5]!];
  const salto = arriba - abajo;
  const vaEnMedio = salto > tam && salto < 2 * tam && Math.abs((arriba + abajo) / 2 - y) < 0.1 * tam;
  const suyas = rayas.filter((raya) => Math.abs(raya.x - x) < 0.3 * tam && raya.fin > uno.transform[4]!);
  const vaDebajo = suyas.some((raya) => raya.arriba < abajo && raya.abajo > abajo - salto);
  // El «−1/2» que va encima de la raya de otro quebrado tiene la suya.
  const primeraCifra = uno.transform[4]! + tam / 4;
  const esUnQuebrado = rayas.some(
    (raya) => raya.arriba < arriba && raya.abajo > abajo && raya.x < primeraCifra && raya.fin > primeraCifra,
  );
  const estanSolos = [uno, otro].every(({ str }) => CIFRAS.exec(str)![0] === str.trim());
  if (!vaEnMedio || !vaDebajo || esUnQuebrado || !estanSolos) return null;
  // En un ejercicio puede faltar lo que da.
  const total = detras && Math.abs(abajo - detras.transform[5]! - salto) < 0.1 * tam ? detras : undefined;
  const da = total ? CIFRAS.exec(total.str)![0] : "";
  const [primero, segundo, resultado] = [uno.str, otro.str, da].map((cifras) => cifras.replace(/\s/g, ""));
  const str = `${primero} ${signo.str.trim()} ${segundo} = ${resultado}${total?.str.slice(da.length) ?? ""}`.trimEnd();
  const ultimo = total ?? otro;
  return { escrita: { ...ultimo, str }, ultimo };
}

/** Se pintan detrás de su signo, y lo que se lleva, entre ellos y más pequeño. */
function numerosDetras<T extends TrozoDePdf>(trozos: readonly T[], desde: number, tam: number): readonly T[] {
  const numeros: T[] = [];
  for (let i = desde + 1; numeros.length < 3 && trozos[i]; i++) {
    const { str, transform } = trozos[i]!;
    if (!str.trim()) continue;
    if (!CIFRAS.test(str)) break;
    if (transform[3] === tam) numeros.push(trozos[i]!);
  }
  return numeros;
}

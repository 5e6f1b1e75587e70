import type { Azar } from "../../../comun/azar.ts";
import { escribirCifra } from "../../../comun/numeros/escribirCifra.ts";

/** Siempre reducida y con el denominador positivo: dos son iguales cuando lo son sus dos números. */
export interface Fraccion {
  readonly n: number;
  readonly d: number;
}

const maximoComunDivisor = (a: number, b: number): number => (b === 0 ? Math.abs(a) : maximoComunDivisor(b, a % b));

/** Lo que no cabe en un número exacto falla: una cifra algo equivocada enseñaría mal. */
export function fraccion(n: number, d = 1): Fraccion {
  if (!Number.isInteger(n) || !Number.isInteger(d) || d === 0) throw new Error(`Fracción imposible: ${n}/${d}`);
  if (!Number.isSafeInteger(n) || !Number.isSafeInteger(d)) {
    throw new RangeError(`Fracción demasiado grande: ${n}/${d}`);
  }
  const comun = Math.sign(d) * maximoComunDivisor(n, d);
  return { n: n / comun || 0, d: d / comun };
}

export const FRACCION_UNO = fraccion(1);

/** La de un dato escrito con decimales: 2.25 es 9/4. */
export function fraccionDeDecimal(x: number): Fraccion {
  const texto = String(x);
  if (texto.includes("e")) throw new Error(`Dato fuera de escala: ${texto}`);
  const [entera = "", decimales = ""] = texto.split(".");
  if (decimales.length > 6) throw new Error(`Dato con demasiados decimales: ${texto}`);
  return fraccion(Number(entera + decimales), 10 ** decimales.length);
}

export const sumarFracciones = (a: Fraccion, b: Fraccion) => fraccion(a.n * b.d + b.n * a.d, a.d * b.d);
export const restarFracciones = (a: Fraccion, b: Fraccion) => fraccion(a.n * b.d - b.n * a.d, a.d * b.d);
export const multiplicarFracciones = (a: Fraccion, b: Fraccion) => fraccion(a.n * b.n, a.d * b.d);
export const dividirFracciones = (a: Fraccion, b: Fraccion) => fraccion(a.n * b.d, a.d * b.n);
export const fraccionesIguales = (a: Fraccion, b: Fraccion): boolean => a.n === b.n && a.d === b.d;
export const valorDeFraccion = ({ n, d }: Fraccion): number => n / d;
export const sumarTodas = (lista: readonly Fraccion[]): Fraccion => lista.reduce(sumarFracciones, fraccion(0));

/** Con cuántos decimales se escribe entera; nada, si no se acaba nunca. */
export function decimalesExactos({ d }: Fraccion): number | null {
  let resto = d;
  const quitar = (factor: number) => {
    let veces = 0;
    for (; resto % factor === 0; resto /= factor) veces++;
    return veces;
  };
  const decimales = Math.max(quitar(2), quitar(5));
  return resto === 1 ? decimales : null;
}

export const textoDeFraccion = ({ n, d }: Fraccion): string => (d === 1 ? String(n) : `${n}/${d}`);

/** Los medios, hacia fuera. El empujón hace que 1,005 suba, aunque en binario quede un pelo por debajo. */
export const redondear = (x: number, decimales: number): number =>
  (Math.sign(x) * Math.floor(Math.abs(x) * 10 ** decimales + 0.5 + 1e-9)) / 10 ** decimales;

export const sonIguales = (a: number, referencia: number): boolean =>
  Math.abs(a - referencia) < 1e-9 * Math.max(1, Math.abs(referencia));

const DECIMALES_COMO_MUCHO = 6;

export function decimalesNecesarios(x: number): number {
  for (let k = 0; k < DECIMALES_COMO_MUCHO; k++) if (sonIguales(redondear(x, k), x)) return k;
  return DECIMALES_COMO_MUCHO;
}

export const sumaDe = (lista: readonly number[]): number => lista.reduce((suma, x) => suma + x, 0);

export const escribirNumero = (x: number): string => escribirCifra(x, decimalesNecesarios(x));

/** Entre paréntesis si es negativo, para escribirlo multiplicado. */
export const escribirFactor = (x: number): string => (x < 0 ? `(${escribirNumero(x)})` : escribirNumero(x));

export function escribirFraccion(f: Fraccion): string {
  const decimales = decimalesExactos(f);
  return decimales !== null && decimales <= DECIMALES_COMO_MUCHO
    ? escribirCifra(valorDeFraccion(f), decimales)
    : `${textoDeFraccion(f)} ≈ ${escribirCifra(valorDeFraccion(f), 4)}`;
}

const filaDeTabla = (celdas: readonly string[]) =>
  `| ${celdas.map((celda) => celda.replaceAll("|", "/")).join(" | ")} |`;

export const tablaMarkdown = (cabecera: readonly string[], filas: readonly (readonly string[])[]): string =>
  [filaDeTabla(cabecera), `|${cabecera.map(() => "---").join("|")}|`, ...filas.map(filaDeTabla)].join("\n");

/** Los dos incluidos. */
export const enteroEntre = (azar: Azar, a: number, b: number): number => a + Math.floor(azar() * (b - a + 1));

import {
  dividirFracciones,
  escribirFraccion,
  type Fraccion,
  fraccion,
  fraccionDeDecimal,
  multiplicarFracciones,
  redondear,
  restarFracciones,
  sumaDe,
  sumarFracciones,
  sumarTodas,
  tablaMarkdown,
  valorDeFraccion,
} from "../../fracciones.ts";
import { coinciden } from "../ejercicio.ts";

export interface ResumenBidimensional {
  readonly n: number;
  readonly mediaX: Fraccion;
  readonly mediaY: Fraccion;
  readonly varianzaX: Fraccion;
  readonly varianzaY: Fraccion;
  /** La suma de x·y. */
  readonly productos: Fraccion;
  readonly covarianza: Fraccion;
  readonly r: number;
  readonly b: Fraccion;
  readonly a: Fraccion;
  readonly R2: Fraccion;
}

/** Un par de datos y cuántas veces sale. */
interface Pareja {
  readonly x: number;
  readonly y: number;
  readonly veces: number;
}

export function resumirParejas(parejas: readonly Pareja[]): ResumenBidimensional {
  const n = sumaDe(parejas.map(({ veces }) => veces));
  const sumar = (valor: (x: Fraccion, y: Fraccion) => Fraccion) =>
    sumarTodas(
      parejas.map(({ x, y, veces }) =>
        multiplicarFracciones(valor(fraccionDeDecimal(x), fraccionDeDecimal(y)), fraccion(veces)),
      ),
    );
  const entreN = (suma: Fraccion) => dividirFracciones(suma, fraccion(n));
  const [mediaX, mediaY] = [entreN(sumar((x) => x)), entreN(sumar((_, y) => y))];
  const productos = sumar(multiplicarFracciones);
  const menos = (suma: Fraccion, a: Fraccion, b: Fraccion) =>
    restarFracciones(entreN(suma), multiplicarFracciones(a, b));
  const varianzaX = menos(
    sumar((x) => multiplicarFracciones(x, x)),
    mediaX,
    mediaX,
  );
  const varianzaY = menos(
    sumar((_, y) => multiplicarFracciones(y, y)),
    mediaY,
    mediaY,
  );
  if (varianzaX.n === 0 || varianzaY.n === 0) {
    throw new RangeError("Una variable sin dispersión: no hay recta ni correlación.");
  }
  const covarianza = menos(productos, mediaX, mediaY);
  const b = dividirFracciones(covarianza, varianzaX);
  return {
    n,
    mediaX,
    mediaY,
    varianzaX,
    varianzaY,
    productos,
    covarianza,
    r: valorDeFraccion(covarianza) / Math.sqrt(valorDeFraccion(varianzaX) * valorDeFraccion(varianzaY)),
    b,
    a: restarFracciones(mediaY, multiplicarFracciones(b, mediaX)),
    R2: dividirFracciones(multiplicarFracciones(covarianza, covarianza), multiplicarFracciones(varianzaX, varianzaY)),
  };
}

export const prediccionExacta = ({ a, b }: ResumenBidimensional, x: number): Fraccion =>
  sumarFracciones(a, multiplicarFracciones(b, fraccionDeDecimal(x)));

/** La corrección redondea la covarianza antes de la pendiente, y la pendiente antes de la ordenada. */
export function regresionComoLaCorreccion(resumen: ResumenBidimensional, k = 2) {
  const { n, productos } = resumen;
  const [x, y, sx2, sy2] = [resumen.mediaX, resumen.mediaY, resumen.varianzaX, resumen.varianzaY].map(
    valorDeFraccion,
  ) as [number, number, number, number];
  const covarianza = redondear(valorDeFraccion(productos) / n - x * y, k);
  const b = redondear(covarianza / sx2, k);
  const a = redondear(y - b * x, k);
  return {
    covarianza,
    a,
    b,
    r: covarianza / (Math.sqrt(sx2) * Math.sqrt(sy2)),
    R2: covarianza ** 2 / (sx2 * sy2),
    prediccion: (valor: number) => a + b * valor,
  };
}

/** Olvidarse de restar las medias, dividir por n − 1, o por las varianzas en lugar de las desviaciones. */
export function equivocacionesDeRelacion(resumen: ResumenBidimensional) {
  const { n, r } = resumen;
  const [productos, covarianza, sx2, sy2, x, y] = [
    resumen.productos,
    resumen.covarianza,
    resumen.varianzaX,
    resumen.varianzaY,
    resumen.mediaX,
    resumen.mediaY,
  ].map(valorDeFraccion) as [number, number, number, number, number, number];
  return {
    covarianza: [productos / n, (covarianza * n) / (n - 1)],
    r: [covarianza / (sx2 * sy2), r * r],
    R2: [Math.abs(r)],
    b: [covarianza / sy2, covarianza],
    a: [y - (covarianza / sy2) * x, y],
  };
}

/** Sin relación, casi perfecta, o con cifras que darían por buena una cuenta mal hecha. */
export function relacionQueNoSirve(resumen: ResumenBidimensional): boolean {
  const { r } = resumen;
  const [covarianza, sx2, sy2, R2] = [resumen.covarianza, resumen.varianzaX, resumen.varianzaY, resumen.R2].map(
    valorDeFraccion,
  ) as [number, number, number, number];
  return (
    covarianza === 0 ||
    Math.abs(r) < 0.3 ||
    Math.abs(r) > 0.97 ||
    sx2 === 1 ||
    sy2 === 1 ||
    sx2 === sy2 ||
    coinciden(covarianza / (sx2 * sy2), r) ||
    coinciden(R2, Math.abs(r)) ||
    !coinciden(redondear(r, 2) ** 2, R2)
  );
}

export const tablaDeMediasYVarianzas = ({ mediaX, mediaY, varianzaX, varianzaY }: ResumenBidimensional): string =>
  `Además, se dispone de esta información:\n\n${tablaMarkdown(
    ["", "Media", "Varianza"],
    [
      ["X", escribirFraccion(mediaX), escribirFraccion(varianzaX)],
      ["Y", escribirFraccion(mediaY), escribirFraccion(varianzaY)],
    ],
  )}`;

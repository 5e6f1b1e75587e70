import { type Azar, elegirAlAzar } from "../../../../../comun/azar.ts";
import type { CasillaNumerica } from "../../../../../comun/numeros/casilla.ts";
import {
  escribirFraccion,
  escribirNumero,
  fraccion,
  fraccionesIguales,
  multiplicarFracciones,
  sumaDe,
  tablaMarkdown,
  valorDeFraccion,
} from "../../fracciones.ts";
import { casillaNumerica, type EjercicioDeEstadistica, listarLoCorrecto, NOTA_DE_DATOS } from "../ejercicio.ts";
import { casillaDeCovarianza, casillaDeR, comoEsLaRelacion } from "./parejas.ts";
import { relacionQueNoSirve, type ResumenBidimensional, resumirParejas, tablaDeMediasYVarianzas } from "./resumen.ts";
import { TABLAS_DE_DOBLE_ENTRADA } from "./situaciones.ts";

interface Tabla {
  readonly valoresX: readonly number[];
  readonly valoresY: readonly number[];
  /** Una fila por cada valor de X. */
  readonly cuentas: readonly (readonly number[])[];
  readonly marginalX: readonly number[];
  readonly marginalY: readonly number[];
  readonly resumen: ResumenBidimensional;
}

interface Pedido {
  readonly pide: string;
  readonly casillas: readonly CasillaNumerica[];
  readonly lineas: readonly string[];
  readonly conMedias?: boolean;
  readonly condicionada?: boolean;
}

const VARIANTES = [pedirCovarianza, pedirR, pedirCondicionadas];

export function ejercicioDeDobleEntrada(k: number, azar: Azar): EjercicioDeEstadistica | null {
  const { frase, x, y, valoresX, valoresY, sentido, quienes } = elegirAlAzar(TABLAS_DE_DOBLE_ENTRADA, azar);
  const N = elegirAlAzar([20, 25, 50], azar);
  const cuentas = repartir(N, valoresX.length, valoresY.length, sentido, azar);
  const marginalX = cuentas.map(sumaDe);
  const marginalY = valoresY.map((_, j) => sumaDe(cuentas.map((fila) => fila[j]!)));
  if ([...marginalX, ...marginalY].includes(0)) return null;
  const resumen = resumirParejas(
    cuentas.flatMap((fila, i) => fila.map((veces, j) => ({ x: valoresX[i]!, y: valoresY[j]!, veces }))),
  );
  if (relacionQueNoSirve(resumen)) return null;
  const tabla = { valoresX, valoresY, cuentas, marginalX, marginalY, resumen };
  const pedido = VARIANTES[Math.floor(k / 2) % VARIANTES.length]!(tabla, azar);
  if (!pedido) return null;

  const { pide, casillas, lineas, conMedias = false, condicionada = false } = pedido;
  const dibujada = tablaMarkdown(
    [`${x} ↓ / ${y} →`, ...valoresY.map(escribirNumero)],
    cuentas.map((fila, i) => [escribirNumero(valoresX[i]!), ...fila.map(String)]),
  );
  const escribirMarginal = (valores: readonly number[], suya: readonly number[]) =>
    valores.map((valor, i) => `${escribirNumero(valor)} → ${suya[i]}`).join("; ");
  return {
    forma: "numeros",
    seccion: condicionada ? "2.1" : "2.4",
    enunciado: `${frase} Son ${N} ${quienes}. ${NOTA_DE_DATOS}\n\n${pide} (Redondea a dos decimales.)`,
    contexto: conMedias ? `${dibujada}\n\n${tablaDeMediasYVarianzas(resumen)}` : dibujada,
    casillas,
    loCorrecto: listarLoCorrecto(casillas),
    detalle: [
      `- Marginal de X: ${escribirMarginal(valoresX, marginalX)}. Marginal de Y: ${escribirMarginal(valoresY, marginalY)}. N = ${N}.`,
      ...lineas,
    ].join("\n"),
    fuentes: [
      "Temario §2.1 (tabla de doble entrada, marginales y frecuencias condicionadas)",
      ...(condicionada ? [] : ["Temario §2.4 (covarianza con los productos cruzados y r)"]),
    ],
  };
}

/** Cada persona cae cerca de la diagonal, con algo de ruido. */
function repartir(N: number, filas: number, columnas: number, sentido: 1 | -1, azar: Azar): number[][] {
  const cuentas = Array.from({ length: filas }, () => Array.from({ length: columnas }, () => 0));
  for (let i = 0; i < N; i++) {
    const fila = Math.floor(azar() * filas);
    const tendencia = ((sentido === 1 ? fila : filas - 1 - fila) * (columnas - 1)) / Math.max(1, filas - 1);
    const columna = Math.floor(tendencia + (azar() + azar() - 1) * 1.3 + 0.5);
    cuentas[fila]![Math.min(columnas - 1, Math.max(0, columna))]! += 1;
  }
  return cuentas;
}

function escribirProductos({ valoresX, valoresY, cuentas }: Tabla): string {
  return cuentas
    .flatMap((fila, i) => fila.map((veces, j) => [valoresX[i]!, valoresY[j]!, veces]))
    .filter((producto) => !producto.includes(0))
    .map((producto) => producto.map(escribirNumero).join("·"))
    .join(" + ");
}

function explicarLaCovarianza({ resumen }: Tabla, covarianza: CasillaNumerica): string {
  const [productos, mediaX, mediaY] = [resumen.productos, resumen.mediaX, resumen.mediaY].map(escribirFraccion);
  return `- Covarianza: Sxy = ${productos} / ${resumen.n} − ${mediaX}·${mediaY} = **${covarianza.oficial}**: relación ${comoEsLaRelacion(resumen)}.`;
}

const casillaDeProductos = ({ productos }: ResumenBidimensional) =>
  casillaNumerica("Productos cruzados Σ x·y·nij", productos);

function pedirCovarianza(tabla: Tabla): Pedido {
  const { resumen } = tabla;
  const covarianza = casillaDeCovarianza(resumen);
  const [productos, mediaX, mediaY] = [resumen.productos, resumen.mediaX, resumen.mediaY].map(escribirFraccion);
  return {
    pide: "Calcula la media de X, la media de Y, los productos cruzados (Σ x·y·nij) y la covarianza.",
    casillas: [
      casillaNumerica("Media de X", resumen.mediaX),
      casillaNumerica("Media de Y", resumen.mediaY),
      casillaDeProductos(resumen),
      covarianza,
    ],
    lineas: [
      `- Medias (con las marginales): x̄ = ${mediaX}; ȳ = ${mediaY}.`,
      `- Productos cruzados (sólo cuentan las casillas con x e y distintos de 0): ${escribirProductos(tabla)} = **${productos}**.`,
      explicarLaCovarianza(tabla, covarianza),
    ],
  };
}

function pedirR(tabla: Tabla): Pedido {
  const { resumen } = tabla;
  const [covarianza, r] = [casillaDeCovarianza(resumen), casillaDeR(resumen)];
  return {
    pide: "Calcula los productos cruzados (Σ x·y·nij), la covarianza y el coeficiente de correlación lineal r.",
    conMedias: true,
    casillas: [casillaDeProductos(resumen), covarianza, r],
    lineas: [
      `- Productos cruzados: ${escribirProductos(tabla)} = **${escribirFraccion(resumen.productos)}**.`,
      explicarLaCovarianza(tabla, covarianza),
      `- r = Sxy / (√S²x·√S²y) = **${r.oficial}**.`,
    ],
  };
}

const EN_LA_COLUMNA_COMO_POCO = 4;

function pedirCondicionadas(tabla: Tabla, azar: Azar): Pedido | null {
  const { valoresX, valoresY, cuentas, marginalX, marginalY, resumen } = tabla;
  const candidatas = marginalY.flatMap((total, columna) =>
    valoresX.slice(0, -1).map((_, corte) => {
      const dentro = sumaDe(cuentas.slice(0, corte + 1).map((fila) => fila[columna]!));
      return { columna, corte, dentro, total };
    }),
  );
  const valen = candidatas.filter(
    ({ dentro, total }) => total >= EN_LA_COLUMNA_COMO_POCO && dentro > 0 && dentro < total,
  );
  if (valen.length === 0) return null;
  const { columna, corte, dentro, total } = elegirAlAzar(valen, azar);
  const { n: N } = resumen;
  const deTodos = sumaDe(marginalX.slice(0, corte + 1));
  const [condicionada, sobreElTotal, mala] = [fraccion(dentro, total), fraccion(deTodos, N), fraccion(dentro, N)];
  if (
    fraccionesIguales(condicionada, sobreElTotal) ||
    fraccionesIguales(condicionada, mala) ||
    fraccionesIguales(sobreElTotal, mala)
  ) {
    return null;
  }
  const condicion = `X ${corte === 0 ? "=" : "≤"} ${escribirNumero(valoresX[corte]!)}`;
  const y = escribirNumero(valoresY[columna]!);
  const casillas = [
    casillaNumerica(`Porcentaje con ${condicion} entre los que tienen Y = ${y}`, condicionada, {
      porcentaje: true,
      equivocaciones: [valorDeFraccion(mala)],
    }),
    casillaNumerica(`Porcentaje con ${condicion} sobre el total`, sobreElTotal, { porcentaje: true }),
  ];
  return {
    pide: `De los que tienen Y = ${y}, ¿qué porcentaje tiene ${condicion}? ¿Y qué porcentaje del total tiene ${condicion}?`,
    condicionada: true,
    casillas,
    lineas: [
      `- «De los que tienen Y = ${y}» es una **frecuencia condicionada**: se divide por el total de esa columna, ${total}. Con ${condicion} hay ${dentro}: ${dentro}/${total} = **${casillas[0]!.oficial}**.`,
      `- Sobre el total se divide por N: ${deTodos}/${N} = **${casillas[1]!.oficial}**.`,
      `- Dividir ${dentro} por N (${escribirFraccion(multiplicarFracciones(mala, fraccion(100)))} %) es el error de siempre.`,
    ],
  };
}

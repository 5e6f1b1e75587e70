import { azarConSemilla, elegirAlAzar } from "../../../../comun/azar.ts";
import { escribirCifra } from "../../../../comun/numeros/escribirCifra.ts";
import { enumerar } from "../../../../comun/texto/textos.ts";
import {
  decimalesNecesarios,
  enteroEntre,
  escribirFactor,
  escribirNumero,
  type Fraccion,
  fraccion,
  fraccionDeDecimal,
  multiplicarFracciones,
  redondear,
  sumarFracciones,
  valorDeFraccion,
} from "../fracciones.ts";
import { casillaNumerica, type EjercicioDeEstadistica, esElMismoNumero, listarLoCorrecto } from "./ejercicio.ts";

const FACTORES_DEL_CAMBIO = [2, 3, -2, -1, 1, 4, -3, 5, 0.5, 1.5];
const VARIANZAS = [2, 3, 5, 6, 8, 10, 12, 15, 20];

type Medida = "media" | "varianza" | "desviacion";
const LO_QUE_SE_PIDE: readonly (readonly Medida[])[] = [
  ["media"],
  ["varianza"],
  ["varianza", "media"],
  ["media", "varianza"],
  ["desviacion"],
  ["media", "desviacion"],
  ["varianza", "desviacion"],
];
const EN_LA_PREGUNTA: Readonly<Record<Medida, string>> = {
  media: "la media de Y",
  varianza: "la varianza de Y",
  desviacion: "la desviación estándar de Y",
};
const ETIQUETAS: Readonly<Record<Medida, string>> = {
  media: "Media de Y",
  varianza: "Varianza de Y",
  desviacion: "Desviación estándar de Y",
};

interface Cambio {
  readonly a: number;
  readonly b: number;
  readonly mediaX: number;
  readonly varX: number;
  /** Sólo si se pregunta por ella o la da el enunciado. */
  readonly sx: number | null;
  readonly daLaDesviacion: boolean;
}

export function ejercicioDeCambios(k: number): EjercicioDeEstadistica | null {
  const azar = azarConSemilla(2203 * k + 11);
  const b = elegirAlAzar(FACTORES_DEL_CAMBIO, azar);
  const constante = enteroEntre(azar, -10, 10);
  const a = azar() < 0.5 ? constante : 2 * constante;
  if (b === 1 && a === 0) return null;
  const pedidas = elegirAlAzar(LO_QUE_SE_PIDE, azar);
  const daLaDesviacion = azar() < 0.3;
  const sx = daLaDesviacion || pedidas.includes("desviacion") ? enteroEntre(azar, 1, 10) : null;
  const varX = sx === null ? elegirAlAzar(VARIANZAS, azar) : sx ** 2;
  const mediaX = azar() < 0.2 ? enteroEntre(azar, 10, 400) / 10 : enteroEntre(azar, -5, 40);
  const cambio = { a, b, mediaX, varX, sx, daLaDesviacion };
  return mediaX === varX || seConfunde(cambio, pedidas) ? null : montar(cambio, pedidas, k % 5 === 0);
}

function cambioLineal({ a, b, mediaX, varX }: Cambio): { media: Fraccion; varianza: Fraccion; desviacion: number } {
  const factor = fraccionDeDecimal(b);
  const varianza = multiplicarFracciones(multiplicarFracciones(factor, factor), fraccion(varX));
  return {
    media: sumarFracciones(fraccionDeDecimal(a), multiplicarFracciones(factor, fraccionDeDecimal(mediaX))),
    varianza,
    desviacion: Math.sqrt(valorDeFraccion(varianza)),
  };
}

/** Sumar lo que no se suma, u olvidarse del cuadrado o del signo. */
function equivocacionesDelCambio({ a, b, mediaX, varX, sx: dada }: Cambio): Readonly<Record<Medida, number[]>> {
  const sx = dada ?? Math.sqrt(varX);
  const abs = Math.abs(b);
  const si = (condicion: boolean, ...valores: number[]) => (condicion ? valores : []);
  return {
    media: [...si(b !== 1, a + mediaX), ...si(a !== 0, b * mediaX), mediaX],
    varianza: [
      ...si(abs !== 1, varX, b * varX, abs * varX),
      ...si(a !== 0, b * b * varX + a, varX + a, b * varX + a),
      b * b * sx,
    ],
    desviacion: [
      ...si(abs !== 1, sx, b * b * sx),
      ...si(b < 0, b * sx),
      ...si(a !== 0, abs * sx + a, sx + a),
      b * b * varX,
    ],
  };
}

function valoresDe(cambio: Cambio): Readonly<Record<Medida, number>> {
  const { media, varianza, desviacion } = cambioLineal(cambio);
  return { media: valorDeFraccion(media), varianza: valorDeFraccion(varianza), desviacion };
}

function seConfunde(cambio: Cambio, pedidas: readonly Medida[]): boolean {
  const valores = valoresDe(cambio);
  const malas = equivocacionesDelCambio(cambio);
  const { a, b, mediaX, varX, sx } = cambio;
  const aLaVista = [mediaX, varX, ...(sx === null ? [] : [sx]), a, b, Math.abs(a)];
  const [una, otra] = pedidas.map((medida) => redondear(valores[medida], 6));
  return (
    pedidas.some((medida) => malas[medida].some((mala) => esElMismoNumero(mala, valores[medida]))) ||
    una === otra ||
    esElMismoNumero(valores.varianza, valores.desviacion) ||
    pedidas.every((medida) => aLaVista.some((numero) => esElMismoNumero(numero, valores[medida]))) ||
    (pedidas.includes("desviacion") && !Number.isInteger(redondear(valores.desviacion * 10, 6)))
  );
}

function escribirCambio(a: number, b: number): string {
  const conX = b === 1 ? "X" : b === -1 ? "−X" : `${escribirNumero(b)}X`;
  return `Y = ${conX}${a === 0 ? "" : ` ${a < 0 ? "−" : "+"} ${escribirNumero(Math.abs(a))}`}`;
}

function montar(cambio: Cambio, pedidas: readonly Medida[], esNormal: boolean): EjercicioDeEstadistica {
  const { a, b, mediaX, varX, sx, daLaDesviacion } = cambio;
  const exactas = cambioLineal(cambio);
  const malas = equivocacionesDelCambio(cambio);
  const casillas = pedidas.map((medida) =>
    casillaNumerica(ETIQUETAS[medida], medida === "desviacion" ? redondear(exactas.desviacion, 6) : exactas[medida], {
      equivocaciones: malas[medida],
    }),
  );
  const dispersion = daLaDesviacion ? `desviación estándar ${escribirNumero(sx!)}` : `varianza ${escribirNumero(varX)}`;
  const quien = esNormal ? "Una variable aleatoria X tiene una distribución normal con" : "Una variable X tiene";
  return {
    forma: "numeros",
    seccion: esNormal ? "3.5" : "1.6",
    enunciado: `${quien} media ${escribirNumero(mediaX)} y ${dispersion}. Si se hace el cambio de variable ${escribirCambio(a, b)}, ¿cuál será ${enumerar(pedidas.map((medida) => EN_LA_PREGUNTA[medida]))}?`,
    contexto: null,
    casillas,
    loCorrecto: listarLoCorrecto(casillas),
    detalle: explicar(cambio),
    fuentes: [
      "Temario §1.6 (transformaciones lineales: media a + b·x̄, varianza b²·S²x)",
      ...(esNormal ? ["Temario §3.5 (la transformación lineal de una normal)"] : []),
    ],
  };
}

function explicar(cambio: Cambio): string {
  const { a, b, mediaX, varX, sx, daLaDesviacion } = cambio;
  const { media, varianza, desviacion } = valoresDe(cambio);
  const conCuatro = (x: number) => escribirCifra(x, Math.min(4, decimalesNecesarios(x)));
  return [
    `Con Y = a + b·X, aquí a = ${escribirNumero(a)} y b = ${escribirNumero(b)}:`,
    "",
    `- **Media**: ȳ = a + b·x̄ = ${escribirNumero(a)} + ${escribirFactor(b)}·${escribirFactor(mediaX)} = **${escribirNumero(media)}**.`,
    `- **Varianza**: S²y = b²·S²x = ${escribirFactor(b)}²·${escribirNumero(varX)} = **${escribirNumero(varianza)}**.${a === 0 ? "" : " Sumar o restar una constante **no cambia** la varianza."}`,
    `- **Desviación**: Sy = |b|·Sx = ${escribirNumero(Math.abs(b))}·${conCuatro(sx ?? Math.sqrt(varX))} = **${conCuatro(desviacion)}**.`,
    ...(daLaDesviacion
      ? [
          `- El enunciado da la **desviación** (${escribirNumero(sx!)}): la varianza es su cuadrado, ${escribirNumero(varX)}.`,
        ]
      : []),
  ].join("\n");
}

import type { Azar } from "../../../../../comun/azar.ts";
import { escribirCifra } from "../../../../../comun/numeros/escribirCifra.ts";
import { contraerArticulos } from "../../../../../comun/texto/articulos.ts";
import { enMayuscula } from "../../../../../comun/texto/textos.ts";
import { escribirFraccion, escribirNumero, type Fraccion, valorDeFraccion } from "../../fracciones.ts";
import {
  casillaNumerica,
  coinciden,
  type EjercicioDeEstadistica,
  esElMismoNumero,
  NOTA_DE_DATOS,
} from "../ejercicio.ts";
import { escribirIntervalo, type FilaDeFrecuencias } from "../tablaDeFrecuencias.ts";
import { sortearIntervalos } from "../tablas.ts";
import {
  type Medida,
  MEDIDAS_DE_POSICION,
  frecuencias,
  acumuladas,
  posicionDe,
  filaDeLaModa,
  filaDeLaPosicion,
  modaConVecinos,
  modaConDiferencias,
  cuantilInterpolado,
  explicarPosicion,
  valorDe,
  conAcumuladas,
} from "./reglas.ts";

export type VarianteConIntervalos = `int-${"moda" | Medida}`;

interface MedidaDeIntervalos {
  readonly sitio: number;
  readonly valor: Fraccion;
  readonly etiqueta: string;
  readonly pideFila: string;
  readonly nombre: string;
  readonly alternativa?: number;
  readonly equivocaciones: readonly number[];
  readonly lineas: readonly string[];
}

export function ejercicioConIntervalos(variante: VarianteConIntervalos, azar: Azar): EjercicioDeEstadistica | null {
  const { variable, frase, filas, aLaVista } = sortearIntervalos(azar);
  const medida = variante === "int-moda" ? modaCalculada(filas) : cuantilCalculado(filas, variante.slice(4) as Medida);
  if (!medida) return null;
  const { sitio, valor, etiqueta, pideFila, nombre, alternativa, equivocaciones, lineas } = medida;
  const exacto = valorDeFraccion(valor);
  if ([...aLaVista, ...frecuencias(filas)].some((numero) => esElMismoNumero(numero, exacto))) return null;
  const casilla = casillaNumerica(etiqueta, valor, {
    equivocaciones,
    ...(alternativa !== undefined && { alternativa }),
  });
  const intervalos = filas.map(nombrarIntervalo);
  return {
    forma: "fila",
    seccion: "1.5",
    enunciado: `${frase} ${NOTA_DE_DATOS}\n\nToca en la tabla ${pideFila} y calcula ${nombre} como en el examen. (Redondea a dos decimales.)`,
    cabecera: [`(Li−1, Li] · ${variable}`, "ni"],
    filas: filas.map(({ n }, i) => [intervalos[i]!, String(n)]),
    pideFila,
    afirmacion: null,
    filaBuena: sitio,
    cierto: null,
    casillas: [casilla],
    loCorrecto: `${enMayuscula(pideFila)} es ${intervalos[sitio]}; ${nombre} es ${casilla.oficial}`,
    detalle: [conAcumuladas("(Li−1, Li]", filas, intervalos), "", ...lineas.map((linea) => `- ${linea}`)].join("\n"),
    fuentes: ["Temario §1.5 (moda y mediana con intervalos, con las fórmulas del examen)", "Temario §1.3 (intervalos)"],
  };
}

const nombrarIntervalo = ({ intervalo }: FilaDeFrecuencias): string => escribirIntervalo(intervalo!);

function modaCalculada(filas: readonly FilaDeFrecuencias[]): MedidaDeIntervalos | null {
  const sitio = filaDeLaModa(filas);
  const [valor, otra] = [modaConVecinos(filas), modaConDiferencias(filas)];
  if (sitio === null || !valor || !otra) return null;
  const fila = filas[sitio]!;
  const [exacto, alternativa] = [valorDeFraccion(valor), valorDeFraccion(otra)];
  if (coinciden(alternativa, exacto) || coinciden(valorDe(fila), exacto)) return null;
  const [desde, hasta] = fila.intervalo!;
  const [antes, despues] = [filas[sitio - 1]!.n, filas[sitio + 1]!.n];
  return {
    sitio,
    valor,
    etiqueta: "Moda",
    pideFila: "el intervalo modal",
    nombre: "la moda",
    alternativa,
    equivocaciones: [valorDe(fila)],
    lineas: [
      `El **intervalo modal** es el de mayor frecuencia: ${nombrarIntervalo(fila)}, con ${fila.n}.`,
      `Con la fórmula del examen (las frecuencias de los intervalos vecinos): Mo = Li−1 + [ni+1 / (ni−1 + ni+1)] · ai = ${escribirNumero(desde)} + [${despues} / (${antes} + ${despues})] · ${escribirNumero(hasta - desde)} = **${escribirFraccion(valor)}**.`,
      `Con la otra fórmula, la de las diferencias de frecuencias, saldría ${escribirCifra(alternativa, 2)}: en el examen, la primera (temario §1.5).`,
    ],
  };
}

function cuantilCalculado(filas: readonly FilaDeFrecuencias[], medida: Medida): MedidaDeIntervalos | null {
  const { p, nombre, entero } = MEDIDAS_DE_POSICION[medida];
  const sitio = filaDeLaPosicion(filas, p);
  const valor = cuantilInterpolado(filas, p);
  if (sitio === null || !valor) return null;
  const fila = filas[sitio]!;
  const q = posicionDe(filas, p);
  const equivocaciones = [valorDe(fila), valorDeFraccion(q)];
  if (equivocaciones.some((mala) => coinciden(mala, valorDeFraccion(valor)))) return null;
  const [desde, hasta] = fila.intervalo!;
  const anteriores = sitio === 0 ? 0 : acumuladas(filas)[sitio - 1];
  return {
    sitio,
    valor,
    etiqueta: enMayuscula(entero.replace(/^(?:La|El) /, "")),
    pideFila: contraerArticulos(`el intervalo de ${nombre}`),
    nombre,
    equivocaciones,
    lineas: [
      explicarPosicion(filas, medida, sitio, nombrarIntervalo),
      `Se interpola dentro de él: ${escribirNumero(desde)} + [(${escribirFraccion(q)} − ${anteriores}) / ${fila.n}] · ${escribirNumero(hasta - desde)} = **${escribirFraccion(valor)}**.`,
    ],
  };
}

import { formatearPorcentaje } from "../texto/numeros.ts";
import {
  type ComprobacionDeCuota,
  CUOTA_BLOOM_DE_FABRICA,
  type CuotaBloom,
  type GrupoBloom,
  type GrupoDeRefuerzo,
  type LineaDeCuota,
  PREGUNTAS_MAXIMAS,
  PREGUNTAS_MINIMAS,
} from "./cuotaBloom.ts";

export const NOMBRES_DE_GRUPO: Readonly<Record<GrupoBloom, string>> = {
  recordar: "recordar",
  comprender: "comprender",
  aplicar_o_mas: "aplicar o más",
};

export const esCuotaDeFabrica = ({ recordarMax, comprenderMin, aplicarOMasMin }: CuotaBloom): boolean =>
  recordarMax === CUOTA_BLOOM_DE_FABRICA.recordarMax &&
  comprenderMin === CUOTA_BLOOM_DE_FABRICA.comprenderMin &&
  aplicarOMasMin === CUOTA_BLOOM_DE_FABRICA.aplicarOMasMin;

/** Por qué un lote no cumple su cuota, con cifras; nada si la cumple. */
export function frasesDeCuota(comprobacion: ComprobacionDeCuota): string[] {
  const { cumple, lineas, miradas, conNivel } = comprobacion;
  if (cumple === null) {
    return miradas === 0
      ? []
      : ["Ninguna de estas preguntas declara su nivel, así que la cuota no se ha podido comprobar."];
  }
  const frases = lineas.filter((linea) => !linea.cumple).map((linea) => fraseDeLinea(linea, comprobacion));
  const sinNivel = miradas - conNivel;
  if (sinNivel === 1) frases.push("Una no declara nivel y no cuenta.");
  if (sinNivel > 1) frases.push(`${sinNivel} no declaran nivel y no cuentan.`);
  return frases;
}

function fraseDeLinea(linea: LineaDeCuota, { cuota, conNivel }: ComprobacionDeCuota): string {
  const { grupo, cuantas, parte, tipo, limite, desvio } = linea;
  const nombre = NOMBRES_DE_GRUPO[grupo];
  if (tipo === "min" && cuota.todasDelLote) {
    return `Este lote tenía que ser todo de ${nombre}, y lo son ${cuantas} de ${conNivel}: faltan ${desvio}.`;
  }
  const hay = `De ${nombre} hay ${cuantas} de ${conNivel} (${formatearPorcentaje(parte)})`;
  return tipo === "max"
    ? `${hay}, y el máximo es un ${formatearPorcentaje(limite / 100)}: sobran ${desvio}.`
    : `${hay}, y el mínimo es un ${formatearPorcentaje(limite / 100)}: faltan ${desvio}.`;
}

/** Lo que se puede pedir para que un lote corto llegue a su cuota. */
export interface OfertaDeRefuerzo {
  readonly grupos: readonly GrupoDeRefuerzo[];
  readonly faltan: number;
  /** Las que pide el lote de refuerzo; 0 si no hay nada que ofrecer. */
  readonly cuantas: number;
  /** Faltan más de las que caben en un lote. */
  readonly demasiadas: boolean;
}

export function refuerzoDeCuota({ lineas }: ComprobacionDeCuota): OfertaDeRefuerzo {
  const cortas = lineas.filter((linea) => linea.tipo === "min" && !linea.cumple);
  const faltan = cortas.reduce((suma, { desvio }) => suma + desvio, 0);
  const demasiadas = faltan > PREGUNTAS_MAXIMAS;
  return {
    grupos: cortas.map(({ grupo }) => grupo as GrupoDeRefuerzo),
    faltan,
    cuantas: faltan === 0 || demasiadas ? 0 : Math.max(PREGUNTAS_MINIMAS, faltan),
    demasiadas,
  };
}

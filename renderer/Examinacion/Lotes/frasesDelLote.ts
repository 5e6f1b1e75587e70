import type { LoQueSeLePide, PlanDeRefuerzo, ResultadoDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import {
  type ComprobacionDeCuota,
  cuotaDelLote,
  type CuotaBloom,
  type LineaDeCuota,
} from "../../../comun/examen/cuotaBloom.ts";
import { esCuotaDeFabrica, NOMBRES_DE_GRUPO, type OfertaDeRefuerzo } from "../../../comun/examen/frasesDeCuota.ts";
import { RESPUESTAS_PARA_PREDECIR } from "../../../comun/examen/limites.ts";
import { contar, enMayuscula, enMinuscula } from "../../../comun/texto/textos.ts";
import { centimosEnPalabras } from "../../piezas/rotulos.ts";
import { nombreDeNivel } from "../niveles.ts";

const preguntas = (cuantas: number) => contar(cuantas, "pregunta", "preguntas");

/** «una» o la cifra, con su verbo en singular o en plural. */
const segun = (cuantas: number, una: string, varias: string) => (cuantas === 1 ? `una ${una}` : `${cuantas} ${varias}`);

export const sinPerfil = `Preguntas del apunte, repartidas por sus temas. Cuando lleves ${RESPUESTAS_PARA_PREDECIR} respuestas corregidas en exámenes de este curso, saldrán más de los temas que peor lleves y del nivel que te toque.`;

/** Los temas de los que se piden preguntas, con cuántas y de qué nivel. */
export const temasQueSePiden = (perfil: PlanDeRefuerzo | null): string[] =>
  (perfil?.temas ?? [])
    .filter(({ salen }) => salen > 0)
    .map(({ titulo, salen, nivel, respuestas }) => {
      const sinPracticar = respuestas === 0 ? ", que todavía no has practicado" : "";
      return `${titulo} — ${preguntas(salen)} de «${enMinuscula(nombreDeNivel[nivel])}»${sinPracticar}`;
    });

/** Las del banco que se le enseñan para que no las repita. */
export function decirLasQueYaHay({ yaEnElBanco, tuyos }: LoQueSeLePide): string | null {
  if (yaEnElBanco === 0) return null;
  const deEllas =
    tuyos > 0
      ? `De ésas, ${segun(tuyos, "la arreglaste", "las arreglaste")} tú: de esas no escribe ninguna versión.`
      : "";
  return `Se le mandan también ${preguntas(yaEnElBanco)} que ya tienes de este apunte, para que no las vuelva a escribir. ${deEllas}`.trim();
}

export function resumirCuota(cuota: CuotaBloom, cuantas: number): string {
  const { recordarMax, comprenderMin, aplicarOMasMin } = cuotaDelLote(cuota, cuantas);
  const deQuien = esCuotaDeFabrica(cuota) ? "la cuota de fábrica" : "tu cuota";
  return `Por niveles, de estas ${cuantas}: como mucho ${recordarMax} de recordar, al menos ${comprenderMin} de comprender y al menos ${aplicarOMasMin} de aplicar o más (${deQuien}).`;
}

const decirLinea = ({ grupo, cuantas, tipo, limite }: LineaDeCuota, conNivel: number) =>
  `${cuantas} de ${conNivel} de ${NOMBRES_DE_GRUPO[grupo]} (${tipo === "max" ? "como mucho" : "al menos"} un ${limite} %)`;

export const decirQueCumple = ({ lineas, conNivel }: ComprobacionDeCuota): string =>
  `Cumple la cuota por niveles: ${lineas.map((linea) => decirLinea(linea, conNivel)).join(", ")}.`;

/** Lo que ha pasado con las que no han entrado tal como se escribieron. */
export function decirElCamino(lote: ResultadoDePreguntas): string[] {
  const { pedidas, escritas, tiradas, corregidas, descartadas } = lote;
  const frases = [
    escritas + tiradas.length < pedidas &&
      `De las ${pedidas} que se pidieron sólo se escribieron ${escritas + tiradas.length}: para el resto, este apunte no daba más.`,
    tiradas.length > 0 &&
      `${enMayuscula(segun(tiradas.length, "se descartó", "se descartaron"))} antes de guardarse, sobre todo por esto: ${elMotivoQueMasSeRepite(lote)}`,
    corregidas > 0 && `El revisor corrigió ${corregidas === 1 ? "una" : corregidas} antes de darlas por buenas.`,
    descartadas > 0 &&
      `El revisor tumbó ${descartadas === 1 ? "una: está" : `${descartadas}: están`} en cuarentena, con su motivo, por si quieres rescatarlas.`,
  ];
  return frases.filter((frase) => frase !== false);
}

function elMotivoQueMasSeRepite({ tiradas }: ResultadoDePreguntas): string {
  const motivos = tiradas.map(({ motivo }) => motivo);
  const veces = (motivo: string) => motivos.filter((otro) => otro === motivo).length;
  return motivos.reduce((mejor, motivo) => (veces(motivo) > veces(mejor) ? motivo : mejor));
}

export const rotularRefuerzo = ({ cuantas, grupos }: OfertaDeRefuerzo): string =>
  `Pedir ${preguntas(cuantas)} de ${grupos.map((grupo) => NOMBRES_DE_GRUPO[grupo]).join(" y ")}`;

/** `centimos` es nada mientras se calcula, y «sin-saber» si no se ha podido. */
export function decirLoQueCuestaElRefuerzo(
  { cuantas, faltan }: OfertaDeRefuerzo,
  centimos: number | "sin-saber" | null,
  esLocal: boolean,
): string {
  const minimo = cuantas > faltan ? ` Se piden ${cuantas} porque un lote no baja de ahí.` : "";
  if (esLocal) return `Es otro lote del mismo apunte, en tu ordenador: no cuesta nada.${minimo}`;
  if (centimos === null) return "Es otro lote del mismo apunte. Calculando el coste…";
  if (centimos === "sin-saber") {
    return "Es otro lote del mismo apunte, y no se ha podido calcular el coste: sin él no se pide.";
  }
  return `Es otro lote del mismo apunte: ${centimosEnPalabras(centimos)}, más o menos.${minimo}`;
}

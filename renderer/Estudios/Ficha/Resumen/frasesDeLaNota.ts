import type { PrediccionDeNota, SituacionDeAsignatura } from "../../../../bridge/contrato/asignaturas.ts";
import { examenesParaNotaProbable } from "../../../../comun/examen/limites.ts";
import { escribirDecimal } from "../../../../comun/texto/numeros.ts";
import { contar } from "../../../../comun/texto/textos.ts";

/** Los últimos que mira la nota probable. */
const EXAMENES_QUE_MIRA = 10;

/** Va detrás de la media. */
export function describirLaMedia(examenes: number): string {
  const cuantos = contar(examenes, "examen corregido", "exámenes corregidos");
  const delFinal = examenes > EXAMENES_QUE_MIRA ? `; la nota probable mira sólo los ${EXAMENES_QUE_MIRA} últimos` : "";
  return `de media en ${cuantos} en modo examen, sin las prácticas${delFinal}`;
}

export function describirNotaProbable({ prediccion, examenesParaLaNota }: SituacionDeAsignatura): string {
  const que = "Nota probable del próximo examen:";
  if (!prediccion) {
    return `${que} todavía no hay base. Hacen falta ${examenesParaNotaProbable} exámenes corregidos en modo examen y llevas ${examenesParaLaNota}; las prácticas no cuentan.`;
  }
  const [probable, desde, hasta] = [prediccion.probable, prediccion.desde, prediccion.hasta].map((nota) =>
    escribirDecimal(nota),
  );
  return prediccion.demasiadoAncho
    ? `${que} un ${probable}, aunque podría ir de un ${desde} a un ${hasta}: un margen tan ancho que todavía no dice mucho.`
    : `${que} un ${probable}, entre un ${desde} y un ${hasta}.`;
}

export function describirDeDondeSale({ cobertura, retencion }: PrediccionDeNota): string {
  const ademas =
    cobertura && retencion
      ? ", de tu temario y de tus tarjetas"
      : cobertura
        ? " y de tu temario"
        : retencion
          ? " y de tus tarjetas"
          : "";
  return `Sin IA: sale de tus exámenes${ademas}, y las suposiciones de la cuenta están en la guía.`;
}

/** Los temas que el estudiante da por dominados cuando sus respuestas no dicen lo mismo. */
export function describirSinConfirmar(marcados: number, sinConfirmar: number): string {
  if (sinConfirmar === 0) return "";
  if (marcados === 1) return "Tienes uno marcado como «Dominado», y tus respuestas todavía no lo dicen.";
  const deCuantos = sinConfirmar === marcados ? "ninguno" : sinConfirmar === 1 ? "uno" : sinConfirmar;
  return `Tienes ${marcados} marcados como «Dominado», y tus respuestas todavía no lo dicen de ${deCuantos}.`;
}

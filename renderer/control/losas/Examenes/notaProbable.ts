import type { PrediccionDeNota } from "../../../../bridge/contrato/asignaturas.ts";
import type { Evento } from "../../../../bridge/contrato/eventos.ts";
import { examenesParaNotaProbable } from "../../../../comun/examen/limites.ts";
import { escribirDecimal } from "../../../../comun/texto/numeros.ts";
import { enumerar } from "../../../../comun/texto/textos.ts";
import { diaDeUnaFecha } from "../../../../comun/tiempo/fechas.ts";

/** Nada si todavía no hay de dónde sacarla. */
export type NotaLeida = PrediccionDeNota | null | "fallo";

/** La de una asignatura cambia con el día del examen. El que empezó ayer y sigue es para hoy. */
export const paraQueExamen = ({ asignatura_id, inicio }: Evento, hoy: string) => {
  const dia = diaDeUnaFecha(inicio);
  return { asignatura: asignatura_id, dia: dia < hoy ? hoy : dia };
};

export function describirNotaProbable(nota: NotaLeida | undefined): string {
  if (nota === undefined) return "Nota probable: sin asignatura no hay notas de las que sacarla.";
  if (nota === "fallo") return "Nota probable: no se ha podido leer ahora.";
  if (nota === null) {
    return `Nota probable: todavía no hay base. Hacen falta ${examenesParaNotaProbable} exámenes corregidos de esta asignatura en modo examen.`;
  }
  const { examenes, demasiadoAncho, cobertura, retencion, faltan } = nota;
  const [probable, desde, hasta] = [nota.probable, nota.desde, nota.hasta].map((cual) => escribirDecimal(cual));
  const cuanta = `Nota probable: un ${probable}, entre un ${desde} y un ${hasta}`;
  const frases = demasiadoAncho
    ? [`${cuanta}, con ${examenes} exámenes corregidos.`, "Un margen tan ancho todavía no dice mucho."]
    : [
        `${cuanta}.`,
        `Sale de ${enumerar([`tus ${examenes} últimos exámenes`, ...(cobertura ? ["tu temario"] : []), ...(retencion ? ["tus tarjetas"] : [])])}.`,
      ];
  return [...frases, ...(faltan.length > 0 ? ["Le falta base para afinarla: lo dice la ficha."] : [])].join(" ");
}

import { consultarUna } from "../datos/index.ts";

/**
 * El número de una fila nueva, que nunca es el de otra ya borrada. SQLite sí los repite, y entonces las respuestas de
 * exámenes viejos, lo que se guardó por número y lo que aún se está haciendo pasarían a hablar de la recién llegada.
 */
export function siguienteNumero(tabla: "asignaturas" | "temas" | "examenes_desarrollo" | "conversaciones"): number {
  const enRespuestas = tabla === "temas" ? "UNION ALL SELECT MAX(tema_id_snapshot) FROM respuestas" : "";
  const { mayor } = consultarUna<{ mayor: number | null }>(
    `SELECT MAX(numero) AS mayor FROM (
       SELECT MAX(id) AS numero FROM ${tabla}
       UNION ALL SELECT MAX(fila_id) FROM papelera WHERE tabla = '${tabla}'
       UNION ALL SELECT MAX(viejo) FROM papelera_numeros WHERE tabla = '${tabla}'
       ${enRespuestas})`,
  )!;
  return (mayor ?? 0) + 1;
}

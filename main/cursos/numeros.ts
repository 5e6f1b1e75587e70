import { consultarUna } from "../datos/index.ts";

/**
 * El número de una asignatura o un tema nuevos, que nunca es el de otro ya borrado. SQLite sí los repite, y entonces
 * las respuestas de exámenes viejos y lo que se guardó por número pasarían a hablar del recién llegado.
 */
export function siguienteNumero(tabla: "asignaturas" | "temas"): number {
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

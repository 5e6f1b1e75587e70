import { consultarUna, ejecutar } from "../datos/index.ts";

const DE_LA_FUENTE = {
  apuntes: "fuente_id = :id",
  notas_sueltas: "fuente_id = :id",
  preguntas: "fuente_id = :id",
  tarjetas: "pregunta_id IN (SELECT id FROM preguntas WHERE fuente_id = :id)",
} as const;

interface Sitio {
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
}

/**
 * Lo que ha salido de un material cambia de sitio con él: quien hace los apuntes antes de colocar el fichero no los
 * encontraría después en ninguna asignatura. Lo que no estaba donde el material se queda donde está.
 */
export function llevarLoQueHaSalido(id: number, deAntes: Sitio): void {
  const ahora = consultarUna<Sitio>("SELECT asignatura_id, tema_id FROM fuentes WHERE id = ?", id)!;
  const esOtra = ahora.asignatura_id !== deAntes.asignatura_id;
  if (!esOtra && ahora.tema_id === deAntes.tema_id) return;
  for (const [tabla, suyas] of Object.entries(DE_LA_FUENTE)) {
    // Un tema de la asignatura de antes no vale en la nueva.
    ejecutar(
      `UPDATE ${tabla} SET asignatura_id = :asignatura_id, tema_id = :tema_id
       WHERE ${suyas} AND asignatura_id IS :antes AND (:esOtra OR tema_id IS :temaDeAntes)`,
      { ...ahora, id, esOtra: Number(esOtra), antes: deAntes.asignatura_id, temaDeAntes: deAntes.tema_id },
    );
  }
}

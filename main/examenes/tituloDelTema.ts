/**
 * «Tema 1» lo tienen todas las asignaturas: cuando se mezclan, el que no se distingue por su título lleva detrás la suya.
 * El tema es `t`.
 */
export const DE_QUE_ASIGNATURA = `COALESCE((SELECT ' · ' || suya.nombre FROM asignaturas suya
  WHERE suya.id = t.asignatura_id AND EXISTS (SELECT 1 FROM temas otro
    WHERE otro.estudio_id = t.estudio_id AND otro.titulo = t.titulo AND otro.asignatura_id <> t.asignatura_id)), '')`;

/** Lo mismo en un examen ya hecho, con los títulos de entonces. La respuesta es `r`. */
export const DE_QUE_ASIGNATURA_ERA = `COALESCE((SELECT ' · ' || suya.nombre FROM asignaturas suya
  WHERE suya.id = t.asignatura_id AND EXISTS (SELECT 1 FROM respuestas otra WHERE otra.examen_id = r.examen_id
    AND otra.tema_titulo_snapshot = r.tema_titulo_snapshot AND otra.tema_id_snapshot <> r.tema_id_snapshot)), '')`;

import type { RespuestaDeBusqueda, ResultadoDeBusqueda } from "../../../bridge/contrato/busqueda.ts";
import { buscarEnMaterial, consultaFts } from "../../biblioteca/index.ts";
import { consultarTodas } from "../../datos/index.ts";
import { preguntasConInglesPendiente } from "../../ingles/index.ts";
import { hayExamenEnCurso } from "../examenes.ts";

const PREGUNTAS_ENCONTRADAS = 15;

/** El material, los apuntes y el banco. Con un examen a medias, las preguntas no: llevan la respuesta dentro. */
export function buscarEnTodo(texto: string | null, curso: number | null): RespuestaDeBusqueda {
  if (texto === null || curso === null) return { hallazgos: [], sinPreguntasPorExamen: false };
  const sinPreguntasPorExamen = hayExamenEnCurso(curso);
  const preguntas = sinPreguntasPorExamen ? [] : buscarPreguntas(texto, curso);
  return { hallazgos: [...buscarEnMaterial(texto, curso), ...preguntas], sinPreguntasPorExamen };
}

/** Sin las que se están contestando en inglés: el fragmento podría ser la respuesta. */
function buscarPreguntas(texto: string, curso: number): ResultadoDeBusqueda[] {
  const consulta = consultaFts(texto);
  if (!consulta) return [];
  const preguntas = consultarTodas<Omit<ResultadoDeBusqueda, "trozo">>(
    `SELECT 'pregunta' AS tipo, p.id AS ref_id, p.enunciado AS titulo, p.asignatura_id, p.creado_en AS fecha
     FROM (SELECT rowid, bm25(busqueda_preguntas, 10.0, 3.0, 1.0) AS orden
           FROM busqueda_preguntas WHERE busqueda_preguntas MATCH ?) b
     JOIN preguntas p ON p.id = b.rowid
     WHERE p.estudio_id = ? AND p.archivada_en IS NULL AND p.activa = 1 AND p.sin_revisar = 0
       AND p.veredicto IS NOT 'descartar' AND p.id NOT IN (SELECT value FROM json_each(?))
     ORDER BY b.orden, p.id LIMIT ${PREGUNTAS_ENCONTRADAS}`,
    consulta,
    curso,
    JSON.stringify([...preguntasConInglesPendiente(curso)]),
  );
  const trozos = new Map(
    consultarTodas<{ id: number; trozo: string }>(
      // El «+» impide que la base repita la búsqueda entera una vez por fila.
      `SELECT rowid AS id, snippet(busqueda_preguntas, -1, '⟦', '⟧', '…', 12) AS trozo FROM busqueda_preguntas
       WHERE busqueda_preguntas MATCH ? AND +rowid IN (SELECT value FROM json_each(?))`,
      consulta,
      JSON.stringify(preguntas.map((pregunta) => pregunta.ref_id)),
    ).map(({ id, trozo }) => [id, limpiarOpciones(trozo)]),
  );
  return preguntas.map((pregunta) => ({ ...pregunta, trozo: trozos.get(pregunta.ref_id) ?? "" }));
}

/** Las opciones se guardan como lista JSON, y el fragmento puede salir de ahí. */
const limpiarOpciones = (trozo: string): string =>
  trozo
    .replace(/"\s*,\s*"/g, " · ")
    .replace(/\["|"\]/g, "")
    .replaceAll('\\"', '"');

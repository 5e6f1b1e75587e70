import type { LoQueSeResisteEnIngles } from "../../../bridge/contrato/ingles.ts";
import { escribirMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { fueraDelEjemplo } from "../../cursos/index.ts";
import { consultarTodas } from "../../datos/index.ts";
import { palabrasQueSeResisten } from "../palabras/vocabulario.ts";

const DIAS = 90;
const SE_ENSENAN = 30;
const ACIERTOS_PARA_SALIR = 2;

/** Cuándo se contestó: al corregir la práctica o, si no se llegó a corregir, al montarla. */
const MOMENTO = "COALESCE(e.terminado_en, r.creado_en)";

/** Lo que ha costado en inglés en los últimos tres meses. */
export function fallosRecientesDeIngles(ahora = new Date()): LoQueSeResisteEnIngles {
  const desde = escribirMarcaDeTiempo(new Date(ahora.getTime() - DIAS * 86_400_000));
  return {
    enunciados: preguntasFalladasPorElIdioma(desde),
    errores: consultarTodas(
      `SELECT id, titulo, explicacion, ejemplo_mal, ejemplo_bien, veces, ultima_vez FROM ingles_errores
       WHERE superado = 0 AND COALESCE(ultima_vez, creado_en) >= ?
       ORDER BY veces DESC, COALESCE(ultima_vez, creado_en) DESC, id DESC LIMIT ${SE_ENSENAN}`,
      desde,
    ),
    palabras: palabrasQueSeResisten(desde),
  };
}

/** Cada una con su último fallo. Se van al acertarlas después en los dos idiomas, o si ya no se preguntan igual. */
const preguntasFalladasPorElIdioma = (desde: string): LoQueSeResisteEnIngles["enunciados"] =>
  consultarTodas(
    `WITH fallos AS (
       SELECT r.id, r.pregunta_id, r.enunciado_snapshot, r.enunciado_es_snapshot, e.asignatura_nombre, ${MOMENTO} AS fecha,
         COUNT(*) OVER (PARTITION BY r.pregunta_id) AS veces,
         ROW_NUMBER() OVER (PARTITION BY r.pregunta_id ORDER BY ${MOMENTO} DESC, r.id DESC) AS puesto
       FROM respuestas r JOIN examenes e ON e.id = r.examen_id JOIN preguntas p ON p.id = r.pregunta_id
       WHERE r.fallo_idioma = 1 AND r.idioma = 'en' AND ${MOMENTO} >= ? AND ${fueraDelEjemplo("e.estudio_id")}
         AND p.enunciado_en IS NOT NULL AND p.enunciado = r.enunciado_es_snapshot
     )
     SELECT f.id AS respuestaId, f.enunciado_snapshot AS enunciado_en, f.enunciado_es_snapshot AS enunciado_es,
       f.asignatura_nombre, f.fecha, f.veces
     FROM fallos f
     WHERE f.puesto = 1 AND ${ACIERTOS_PARA_SALIR} > (
       SELECT COUNT(*) FROM respuestas r JOIN examenes e ON e.id = r.examen_id
       WHERE r.pregunta_id = f.pregunta_id AND r.idioma = 'en' AND r.correcta = 1 AND ${MOMENTO} > f.fecha
     )
     ORDER BY f.fecha DESC, f.id DESC LIMIT ${SE_ENSENAN}`,
    desde,
  );

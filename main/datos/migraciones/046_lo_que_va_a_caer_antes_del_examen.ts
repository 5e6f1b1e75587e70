/*
 * Adds the columns for automatic forecasts, then marks the sources and notes whose automatic work
 * was already tried. It gathers the evidence from the job queue and from the results themselves,
 * and fills only marks that are still NULL.
 */
import type { Migracion } from "./migracion.ts";

/**
 * json_extract fails on malformed JSON, so a bad carga is first swapped for '{}', which gives NULL
 * ids that match no row. Jobs in a state other than the three listed are left out, so their source
 * or note is not marked on their account.
 */
export default {
  version: 46,
  nombre: "046_lo_que_va_a_caer_antes_del_examen",
  sql: `
ALTER TABLE eventos ADD COLUMN prevision_sola_en TEXT;
ALTER TABLE previsiones_examen ADD COLUMN hecha_sola INTEGER NOT NULL DEFAULT 0;
ALTER TABLE previsiones_examen ADD COLUMN evento_id INTEGER;
CREATE INDEX idx_previsiones_evento ON previsiones_examen(evento_id) WHERE evento_id IS NOT NULL;

-- Lo que la 045 no llegó a marcar se haría, y se pagaría, otra vez. Una carga que no se lee no señala a nadie.
CREATE TEMP TABLE _intentado AS
SELECT tipo, json_extract(datos, '$.fuente_id') AS fuente_id, json_extract(datos, '$.apunte_id') AS apunte_id
FROM (
  SELECT tipo, CASE WHEN json_valid(carga) THEN carga ELSE '{}' END AS datos FROM trabajos
  WHERE tipo IN ('apuntes_solos', 'esquema_solo', 'preguntas_solas') AND estado IN ('corriendo', 'hecho', 'error')
);
UPDATE fuentes SET automatico_en = datetime('now') WHERE automatico_en IS NULL AND (
  id IN (SELECT fuente_id FROM _intentado WHERE tipo = 'apuntes_solos')
  OR id IN (SELECT fuente_id FROM apuntes WHERE hecho_solo = 1 AND tipo = 'resumen'));
UPDATE apuntes SET esquema_solo_en = datetime('now') WHERE esquema_solo_en IS NULL AND (
  id IN (SELECT apunte_id FROM _intentado WHERE tipo = 'esquema_solo')
  OR id IN (SELECT apunte_origen_id FROM apuntes WHERE hecho_solo = 1 AND tipo = 'esquema'));
UPDATE apuntes SET preguntas_solas_en = datetime('now') WHERE preguntas_solas_en IS NULL
  AND id IN (SELECT apunte_id FROM _intentado WHERE tipo = 'preguntas_solas');
DROP TABLE _intentado;
`,
} satisfies Migracion;

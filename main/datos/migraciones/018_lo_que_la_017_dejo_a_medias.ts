/*
 * Repeats the archiving of 017 with the unique index removed, puts all archivada_en values in one
 * format, and makes the event checks compare moments in time instead of text.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The format change goes after the archiving so that it also reaches the rows just stamped: the
 * space becomes T and a Z is added, and values that already have a T are skipped. With julianday,
 * 10:00 and 10:00:00 are equal; a date it cannot read gives NULL and does not abort.
 * idx_tarjetas_vencen now serves only queries that also ask for archivada_en IS NULL.
 */
export default {
  version: 18,
  nombre: "018_lo_que_la_017_dejo_a_medias",
  sql: `
-- Donde la 017 dejó repetidas, su índice no deja tocarlas: se quita antes de archivar y se vuelve a poner.
DROP INDEX IF EXISTS idx_tarjetas_una_por_pregunta;
UPDATE tarjetas SET archivada_en = datetime('now') WHERE id IN (
  SELECT id FROM (
    SELECT t.id, row_number() OVER (
      PARTITION BY t.pregunta_id
      ORDER BY (SELECT count(*) FROM repasos r WHERE r.tarjeta_id = t.id) DESC, t.id DESC
    ) AS puesto
    FROM tarjetas t WHERE t.pregunta_id IS NOT NULL AND t.archivada_en IS NULL
  ) WHERE puesto > 1
);
CREATE UNIQUE INDEX idx_tarjetas_una_por_pregunta ON tarjetas(pregunta_id)
  WHERE pregunta_id IS NOT NULL AND archivada_en IS NULL;

DROP INDEX IF EXISTS idx_tarjetas_vencen;
CREATE INDEX idx_tarjetas_vencen ON tarjetas(estudio_id, vence_en) WHERE suspendida = 0 AND archivada_en IS NULL;

UPDATE tarjetas SET archivada_en = replace(archivada_en, ' ', 'T') || 'Z'
WHERE archivada_en IS NOT NULL AND instr(archivada_en, 'T') = 0;

-- Comparadas como texto, una hora con segundos y otra sin ellos se ordenaban mal.
DROP TRIGGER IF EXISTS trg_evento_fin_coherente;
DROP TRIGGER IF EXISTS trg_evento_fin_coherente_u;
CREATE TRIGGER trg_evento_fin_coherente BEFORE INSERT ON eventos
WHEN julianday(NEW.fin) < julianday(NEW.inicio)
BEGIN
  SELECT RAISE(ABORT, 'Un evento no puede terminar antes de empezar');
END;
CREATE TRIGGER trg_evento_fin_coherente_u BEFORE UPDATE OF inicio, fin ON eventos
WHEN julianday(NEW.fin) < julianday(NEW.inicio)
BEGIN
  SELECT RAISE(ABORT, 'Un evento no puede terminar antes de empezar');
END;

DROP INDEX IF EXISTS idx_eventos_inicio;
`,
} satisfies Migracion;

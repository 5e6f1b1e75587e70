/*
 * Brings stored event times to one form, without the final Z or .000, and moves back the end of
 * all-day Google events. The update trigger is removed meanwhile and restored at the end.
 */
import type { Migracion } from "./migracion.ts";

/**
 * 10:00:00.000Z ends up as 10:00:00. An all-day event from day 3 to day 4 now ends on day 3; if
 * both days are equal it is not touched.
 */
export default {
  version: 21,
  nombre: "021_fechas_de_eventos",
  sql: `
-- Un evento guardado antes de la 016 puede acabar antes de empezar: vigilado, no dejaría corregir los demás.
DROP TRIGGER IF EXISTS trg_evento_fin_coherente_u;

UPDATE eventos SET inicio = substr(inicio, 1, length(inicio) - 1) WHERE inicio GLOB '????-??-??T*Z';
UPDATE eventos SET fin = substr(fin, 1, length(fin) - 1) WHERE fin GLOB '????-??-??T*Z';
UPDATE eventos SET inicio = replace(inicio, '.000', ''), fin = replace(fin, '.000', '')
WHERE instr(inicio, '.000') OR instr(fin, '.000');

-- Google da el día siguiente como final de lo que dura todo el día.
UPDATE eventos SET fin = COALESCE(date(fin, '-1 day'), fin)
WHERE todo_el_dia = 1 AND origen = 'google' AND length(fin) = 10 AND fin > inicio;

CREATE TRIGGER trg_evento_fin_coherente_u BEFORE UPDATE OF inicio, fin ON eventos
WHEN julianday(NEW.fin) < julianday(NEW.inicio)
BEGIN
  SELECT RAISE(ABORT, 'Un evento no puede terminar antes de empezar');
END;
`,
} satisfies Migracion;

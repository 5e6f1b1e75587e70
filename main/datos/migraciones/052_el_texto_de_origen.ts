/*
 * Moves each earlier text of a source into a JSON list of readings. The copy must run before
 * texto_anterior is cleared, and json('false') stores a real boolean instead of a string.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 52,
  nombre: "052_el_texto_de_origen",
  sql: `
ALTER TABLE fuentes ADD COLUMN procedencia TEXT;
ALTER TABLE fuentes ADD COLUMN lecturas TEXT;

UPDATE fuentes SET lecturas = json_array(json_object(
  'id', 1,
  'texto', texto_anterior,
  'metadatos', json('{}'),
  'procedencia', json_object(
    'lector', 'una lectura anterior a R27',
    'version', 1,
    'ocr', json('false'),
    'fecha', NULL,
    'nota', 'Guardada antes de que ORVELA apuntara la procedencia: no se sabe con qué se leyó.')))
WHERE texto_anterior <> '';
UPDATE fuentes SET texto_anterior = NULL WHERE lecturas IS NOT NULL;
`,
} satisfies Migracion;

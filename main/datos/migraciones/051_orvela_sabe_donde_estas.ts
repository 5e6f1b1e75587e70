/*
 * Adds context and citations to messages, then gives a subject to old conversations when it can be
 * told without doubt.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Each sign is later turned into a space, so that punctuation does not hide a word.
 */
const SIGNOS = Array.from(".,;:¿?¡!()\"«»'-/[]*_“”\n\r\t");

/** El texto en palabras sueltas, con un espacio a cada lado, para que «Arte» no aparezca dentro de «Cartera». */
function enPalabras(texto: string): string {
  // Writing each sign as char(n) avoids quoting: the apostrophe becomes char(39).
  const sinSignos = SIGNOS.reduce((sql, signo) => `replace(${sql}, char(${signo.codePointAt(0)}), ' ')`, texto);
  // Each pass halves a run of spaces: 8 become 4, then 2, then 1.
  const sinHuecos = [1, 2, 3].reduce((sql) => `replace(${sql}, '  ', ' ')`, `lower(${sinSignos})`);
  return `' ' || trim(${sinHuecos}) || ' '`;
}

/**
 * HAVING count(*) = 1 without GROUP BY returns no row for zero or several matches, so the subject
 * stays NULL. Names under three letters are not searched for, though they do count in the first
 * update.
 */
export default {
  version: 51,
  nombre: "051_orvela_sabe_donde_estas",
  sql: `
ALTER TABLE mensajes ADD COLUMN contexto TEXT;
ALTER TABLE mensajes ADD COLUMN citas TEXT;

CREATE TEMP TABLE _lo_que_escribio AS
SELECT id, estudio_id, ${enPalabras(`COALESCE(titulo, '') || ' ' || COALESCE(
  (SELECT group_concat(m.contenido, ' ') FROM mensajes m WHERE m.conversacion_id = c.id AND m.rol = 'usuario'), '')`)}
  AS texto
FROM conversaciones c
WHERE asignatura_id IS NULL AND del_diario = 0 AND estudio_id IS NOT NULL
  AND id <> COALESCE((SELECT CAST(valor AS INTEGER) FROM ajustes WHERE clave = 'telegram.conversacion'), 0);

CREATE TEMP TABLE _nombres AS
SELECT id, estudio_id, ${enPalabras("nombre")} AS nombre, length(trim(nombre)) >= 3 AS se_reconoce FROM asignaturas;

-- Con una sola asignatura no hay duda; con varias, sólo si en lo escrito sale el nombre de una y nada más que una.
UPDATE conversaciones SET asignatura_id = (SELECT min(n.id) FROM _nombres n WHERE n.estudio_id = conversaciones.estudio_id)
WHERE id IN (
  SELECT t.id FROM _lo_que_escribio t JOIN _nombres n ON n.estudio_id = t.estudio_id GROUP BY t.id HAVING count(*) = 1);
UPDATE conversaciones SET asignatura_id = (
  SELECT min(n.id) FROM _lo_que_escribio t
  JOIN _nombres n ON n.estudio_id = t.estudio_id AND n.se_reconoce AND instr(t.texto, n.nombre)
  WHERE t.id = conversaciones.id HAVING count(*) = 1)
WHERE asignatura_id IS NULL AND id IN (SELECT id FROM _lo_que_escribio);

DROP TABLE _lo_que_escribio;
DROP TABLE _nombres;
`,
} satisfies Migracion;

/*
 * Records games and the answers given in them. Answers are deleted with their game, and a game is
 * deleted with its study. Losing the subject, topic, session or question only clears that link, so
 * the history stays.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The player list starts as '[]', and jugador defaults to 0, so an answer saved without a player
 * goes to number 0. Any resultado outside the three listed values is rejected.
 */
export default {
  version: 32,
  nombre: "032_las_partidas",
  sql: `
CREATE TABLE partidas (
  id            INTEGER PRIMARY KEY,
  juego         TEXT NOT NULL,
  estudio_id    INTEGER REFERENCES estudios(id) ON DELETE CASCADE,
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id       INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  sesion_id     INTEGER REFERENCES sesiones_estudio(id) ON DELETE SET NULL,
  jugadores     TEXT NOT NULL DEFAULT '[]',
  empezada_en   TEXT NOT NULL DEFAULT (datetime('now')),
  terminada_en  TEXT
);
CREATE INDEX idx_partidas_empezada ON partidas(empezada_en);
CREATE INDEX idx_partidas_sesion ON partidas(sesion_id);

CREATE TABLE respuestas_de_partida (
  id          INTEGER PRIMARY KEY,
  partida_id  INTEGER NOT NULL REFERENCES partidas(id) ON DELETE CASCADE,
  pregunta_id INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  jugador     INTEGER NOT NULL DEFAULT 0,
  resultado   TEXT NOT NULL CHECK (resultado IN ('bien', 'a_medias', 'mal')),
  segundos    INTEGER,
  creado_en   TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_respuestas_partida ON respuestas_de_partida(partida_id);
`,
} satisfies Migracion;

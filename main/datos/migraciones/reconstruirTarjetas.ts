/*
 * Generates the SQL that rebuilds tarjetas with a longer list of families, together with the
 * measures that prove the cards came through intact. admitirFamilia builds the counts and four
 * signatures, asks reconstruirTarjetas for the script and hands both to conRecuento, which wraps
 * one in the other. Nothing here touches a database: the functions only return text for a
 * migration to carry in its sql.
 */
import { conRecuento, contar, entero, firmar, largo } from "./recuento.ts";

/**
 * Index that keeps one unarchived card per modo in each of these families. Only the families being
 * admitted get theirs, so 068 creates the one for verbos and not the other two. The order of the
 * keys is the order of the statements in the generated SQL.
 */
const UNA_VIVA_POR_CLAVE = {
  verbos: "idx_tarjetas_un_verbo",
  materia: "idx_tarjetas_una_materia",
  oposicion: "idx_tarjetas_una_oposicion",
};

/**
 * La tabla de tarjetas, hecha otra vez para admitir más familias. La reconstruyen así cuatro migraciones ya
 * publicadas: lo que salga de aquí no puede cambiar.
 */
export function reconstruirTarjetas(familias: readonly string[], origen = "origen"): string {
  // 'academica' is left out because the CHECK already writes it first. The rest also goes into
  // trg_tarjeta_estudio, so cards of those families do not take a study from their subject. From
  // academica, vocabulario and verbos comes 'vocabulario', 'verbos'.
  const sinCurso = familias
    .filter((familia) => familia !== "academica")
    .map((familia) => `'${familia}'`)
    .join(", ");
  // The order matters. Index and trigger names stay taken until the old table is dropped. Triggers
  // are created after the copy so that they do not fire on it: they would fill in a NULL anverso
  // or estudio_id and the signatures would no longer match. origen is pasted into the SELECT as an
  // SQL expression, so a caller can translate its values on the way.
  return `
DROP TABLE IF EXISTS _tarjetas_old;
ALTER TABLE tarjetas RENAME TO _tarjetas_old;
CREATE TABLE tarjetas (
  id                  INTEGER PRIMARY KEY,
  pregunta_id         INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  vocabulario_id      INTEGER REFERENCES vocabulario(id) ON DELETE SET NULL,
  asignatura_id       INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id          INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  tema_id             INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  familia             TEXT NOT NULL DEFAULT 'academica' CHECK (familia IN ('academica', ${sinCurso})),
  modo                TEXT,
  anverso             TEXT,
  reverso             TEXT,
  estado              TEXT NOT NULL DEFAULT 'nueva'
                      CHECK (estado IN ('nueva', 'aprendiendo', 'repaso', 'reaprendiendo')),
  estabilidad         REAL,
  dificultad          REAL,
  vence_en            TEXT,
  ultimo_repaso       TEXT,
  repeticiones        INTEGER NOT NULL DEFAULT 0,
  lapsos              INTEGER NOT NULL DEFAULT 0,
  suspendida          INTEGER NOT NULL DEFAULT 0,
  archivada_en        TEXT,
  creado_en           TEXT NOT NULL DEFAULT (datetime('now')),
  pasos_aprendizaje   INTEGER NOT NULL DEFAULT 0,
  dias_programados    INTEGER NOT NULL DEFAULT 0,
  dias_transcurridos  INTEGER NOT NULL DEFAULT 0,
  apunte_id           INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  origen              TEXT NOT NULL DEFAULT 'pregunta' CHECK (origen IN ('pregunta', 'fallo', 'glosario', 'a_mano')),
  escrita_por         TEXT,
  tarjeta_anterior_id INTEGER REFERENCES tarjetas(id) ON DELETE SET NULL
);
INSERT INTO tarjetas (
  id, pregunta_id, vocabulario_id, asignatura_id, estudio_id, tema_id, familia, modo, anverso, reverso, estado,
  estabilidad, dificultad, vence_en, ultimo_repaso, repeticiones, lapsos, suspendida, archivada_en, creado_en,
  pasos_aprendizaje, dias_programados, dias_transcurridos, apunte_id, origen, escrita_por, tarjeta_anterior_id)
SELECT
  id, pregunta_id, vocabulario_id, asignatura_id, estudio_id, tema_id, familia, modo, anverso, reverso, estado,
  estabilidad, dificultad, vence_en, ultimo_repaso, repeticiones, lapsos, suspendida, archivada_en, creado_en,
  pasos_aprendizaje, dias_programados, dias_transcurridos, apunte_id, ${origen}, escrita_por, tarjeta_anterior_id
FROM _tarjetas_old;
DROP TABLE _tarjetas_old;

CREATE INDEX idx_tarjetas_apunte ON tarjetas(apunte_id);
CREATE INDEX idx_tarjetas_asignatura ON tarjetas(asignatura_id, vence_en);
CREATE INDEX idx_tarjetas_familia ON tarjetas(familia, vence_en) WHERE suspendida = 0;
CREATE INDEX idx_tarjetas_fk_pregunta ON tarjetas(pregunta_id);
CREATE UNIQUE INDEX idx_tarjetas_relevo ON tarjetas(tarjeta_anterior_id) WHERE tarjeta_anterior_id IS NOT NULL;
CREATE INDEX idx_tarjetas_tema ON tarjetas(tema_id);
CREATE UNIQUE INDEX idx_tarjetas_una_por_pregunta ON tarjetas(pregunta_id)
  WHERE pregunta_id IS NOT NULL AND archivada_en IS NULL;
CREATE INDEX idx_tarjetas_vence ON tarjetas(vence_en) WHERE suspendida = 0;
CREATE INDEX idx_tarjetas_vencen ON tarjetas(estudio_id, vence_en) WHERE suspendida = 0 AND archivada_en IS NULL;
CREATE INDEX idx_tarjetas_vocab ON tarjetas(vocabulario_id);
${Object.entries(UNA_VIVA_POR_CLAVE)
  .filter(([familia]) => familias.includes(familia))
  .map(
    ([familia, indice]) =>
      `CREATE UNIQUE INDEX ${indice} ON tarjetas(modo) WHERE familia = '${familia}' AND archivada_en IS NULL;`,
  )
  .join("\n")}

CREATE TRIGGER trg_tarjeta_texto_pregunta AFTER INSERT ON tarjetas
WHEN NEW.anverso IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE tarjetas SET (anverso, reverso) = (SELECT enunciado, explicacion FROM preguntas WHERE id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarjeta_texto_vocabulario AFTER INSERT ON tarjetas
WHEN NEW.anverso IS NULL AND NEW.vocabulario_id IS NOT NULL
BEGIN
  UPDATE tarjetas SET (anverso, reverso) = (SELECT termino_es, termino_en FROM vocabulario WHERE id = NEW.vocabulario_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarjeta_estudio AFTER INSERT ON tarjetas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL AND NEW.familia NOT IN (${sinCurso})
BEGIN
  UPDATE tarjetas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
`;
}

/**
 * Decimals as whole thousandths: 12.345 gives 12345. NULL gives -1000, so that it is not mistaken
 * for a real 0.
 */
const milesimas = (columna: string) => entero(`1000 * COALESCE(${columna}, -1)`);
/**
 * julianday counts days, and 1440 turns them into minutes. NULL and unreadable dates count as 0
 * instead of making the whole row's sum NULL.
 */
const minuto = (columna: string) => `${entero(`COALESCE(julianday(${columna}), 0) * 1440`)} % 1000003`;

/**
 * Each column has its own weight so that swapped values show: 2 repeticiones and 1 lapso add 25,
 * while 1 and 2 add 29.
 */
const MEMORIA = [
  milesimas("estabilidad"),
  `3 * ${milesimas("dificultad")}`,
  "7 * repeticiones",
  "11 * lapsos",
  "13 * pasos_aprendizaje",
  "17 * dias_programados",
  "19 * dias_transcurridos",
  "23 * suspendida",
];
/**
 * The parentheses keep the remainder inside: without them, 3 would multiply before the % is
 * applied.
 */
const FECHAS = [
  `(${minuto("vence_en")})`,
  `3 * (${minuto("ultimo_repaso")})`,
  `5 * (${minuto("archivada_en")})`,
  `7 * (${minuto("creado_en")})`,
];
/**
 * A missing link adds 0. A card with pregunta_id 4 and estudio_id 1 adds 4 + 7 = 11, before the
 * weight of its id.
 */
const CLAVES = [
  "COALESCE(pregunta_id, 0)",
  "3 * COALESCE(vocabulario_id, 0)",
  "5 * COALESCE(asignatura_id, 0)",
  "7 * COALESCE(estudio_id, 0)",
  "11 * COALESCE(tema_id, 0)",
  "13 * COALESCE(apunte_id, 0)",
  "17 * COALESCE(tarjeta_anterior_id, 0)",
];
/**
 * What counts is the length of each text, not its letters: estado 'nueva' adds 11 * 5 = 55 and
 * 'repaso' adds 66.
 */
const TEXTOS = [
  largo("anverso"),
  `3 * ${largo("reverso")}`,
  `5 * ${largo("modo")}`,
  `7 * ${largo("familia")}`,
  `11 * ${largo("estado")}`,
  `13 * ${largo("origen")}`,
  `17 * ${largo("escrita_por")}`,
];

/** Añade una familia sin que ninguna tarjeta pierda su memoria, sus fechas, sus enlaces ni sus textos. */
export function admitirFamilia(version: string, nueva: string, deAntes: readonly string[]): string {
  // One count per earlier family, so that a card changing family shows even if the total stays the
  // same.
  const porFamilia = deAntes.map((familia) => [familia, contar("tarjetas", `familia = '${familia}'`)]);
  // deAntes has to name each family that already has cards: the new CHECK is made from it plus
  // nueva, and a card of a family left out would make the copy fail.
  return conRecuento(
    version,
    {
      tarjetas: contar("tarjetas"),
      ...Object.fromEntries(porFamilia),
      repasos: contar("repasos"),
      empezadas: contar("tarjetas", "estado <> 'nueva'"),
      firma_memoria: firmar("tarjetas", MEMORIA),
      firma_fechas: firmar("tarjetas", FECHAS),
      firma_claves: firmar("tarjetas", CLAVES),
      firma_textos: firmar("tarjetas", TEXTOS),
    },
    reconstruirTarjetas([...deAntes, nueva]),
  );
}

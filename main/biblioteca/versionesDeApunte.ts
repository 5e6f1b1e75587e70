import { consultarTodas, consultarUna, ejecutar } from "../datos/index.ts";
import { APUNTE_VIGENTE, ESPACIOS_SQL, EXPRESION_DE_CONTINUACION } from "./apuntes.ts";
import { type Desde, ES_DE_DESPUES } from "./materialParaLaIa.ts";

/** Los leídos en inglés son otra cosa: rehacer los apuntes ni los sustituye ni los cuenta. */
const RESUMEN_VIGENTE = `tipo = 'resumen' AND idioma = 'es' AND ${APUNTE_VIGENTE}`;

/** El resumen principal de una fuente, y si es del estudiante porque lo ha editado. */
export function elResumenDeAhora(fuente: number): { apunte: { readonly id: number } | null; esSuyo: boolean } {
  const apunte = consultarUna<{ id: number; editado_a_mano: number }>(
    `SELECT * FROM apuntes WHERE fuente_id = ? AND ${RESUMEN_VIGENTE} AND ${EXPRESION_DE_CONTINUACION} = 0
     ORDER BY creado_en DESC, id DESC LIMIT 1`,
    fuente,
  );
  return { apunte, esSuyo: apunte?.editado_a_mano === 1 };
}

export const continuacionesVigentes = (fuente: number): { id: number; numero: number; suya: boolean }[] =>
  consultarTodas<{ id: number; numero: number; suya: number }>(
    `SELECT id, ${EXPRESION_DE_CONTINUACION} AS numero, editado_a_mano AS suya FROM apuntes
     WHERE fuente_id = ? AND ${RESUMEN_VIGENTE} AND ${EXPRESION_DE_CONTINUACION} > 0 ORDER BY numero, id`,
    fuente,
  ).map((fila) => ({ ...fila, suya: fila.suya === 1 }));

interface OtraVigente {
  readonly id: number;
  readonly titulo: string;
  readonly version: number;
  /** Es una de las versiones de las que viene el apunte. */
  readonly esAnterior: boolean;
}

/** Las demás versiones vigentes de su cadena: sólo puede haber más de una al volver algo de la papelera. */
export const otrasVigentesDeLaCadena = (apunte: number): OtraVigente[] =>
  consultarTodas<Omit<OtraVigente, "esAnterior"> & { esAnterior: number }>(
    `WITH RECURSIVE ascendientes(id, anterior) AS (
       SELECT id, apunte_anterior_id FROM apuntes WHERE id = :apunte
       UNION SELECT a.id, a.apunte_anterior_id FROM apuntes a JOIN ascendientes d ON a.id = d.anterior
     ), cadena(id) AS (
       SELECT id FROM ascendientes WHERE anterior IS NULL OR anterior NOT IN (SELECT id FROM apuntes)
       UNION SELECT a.id FROM apuntes a JOIN cadena c ON a.apunte_anterior_id = c.id
     )
     SELECT id, titulo, version, id IN (SELECT id FROM ascendientes) AS esAnterior FROM apuntes
     WHERE id IN (SELECT id FROM cadena) AND id <> :apunte AND vigente = 1 ORDER BY version`,
    { apunte },
  ).map((fila) => ({ ...fila, esAnterior: fila.esAnterior === 1 }));

/** El lote se apunta antes de pedir nada: uno que se cortó a mitad no dejó preguntas. */
const LOTE_TERMINADO = "(escritas > 0 OR modelo_a4 IS NOT NULL)";

export const apunteConPreguntas = (apunte: number): boolean =>
  consultarUna(`SELECT 1 FROM lotes_preguntas WHERE apunte_id = ? AND ${LOTE_TERMINADO}`, apunte) !== null;

export const apunteConEsquema = (apunte: number): boolean =>
  consultarUna(
    `SELECT 1 FROM apuntes WHERE apunte_origen_id = ? AND tipo = 'esquema' AND ${APUNTE_VIGENTE}`,
    apunte,
  ) !== null;

type PasoSolo = "esquema" | "preguntas";
const COLUMNAS_DE_INTENTO_SOLO = { esquema: "esquema_solo_en", preguntas: "preguntas_solas_en" } as const;

export const marcarIntentoSolo = (paso: PasoSolo, apunte: number): void =>
  void ejecutar(`UPDATE apuntes SET ${COLUMNAS_DE_INTENTO_SOLO[paso]} = datetime('now') WHERE id = ?`, apunte);

export const quitarIntentoSolo = (paso: PasoSolo, apunte: number): void =>
  void ejecutar(`UPDATE apuntes SET ${COLUMNAS_DE_INTENTO_SOLO[paso]} = NULL WHERE id = ?`, apunte);

export const intentoSolo = (paso: PasoSolo, apunte: number): boolean =>
  consultarUna(`SELECT 1 FROM apuntes WHERE id = ? AND ${COLUMNAS_DE_INTENTO_SOLO[paso]} IS NOT NULL`, apunte) !== null;

/** Los resúmenes hechos solos a los que les falta su esquema o sus preguntas. */
export const apuntesSolosAMedias = (
  curso: number,
  desde: Desde,
  { paraPreguntas, paraEsquema }: { readonly paraPreguntas: number; readonly paraEsquema: number },
  limite = 20,
): { id: number; titulo: string; fuente_id: number | null }[] =>
  consultarTodas(
    `WITH solos AS (
       SELECT id, titulo, fuente_id, preguntas_solas_en, esquema_solo_en,
         length(trim(contenido_md, ${ESPACIOS_SQL})) AS largo
       FROM apuntes
       WHERE estudio_id = @curso AND ${RESUMEN_VIGENTE} AND hecho_solo = 1 AND editado_a_mano = 0 AND ${ES_DE_DESPUES}
     )
     SELECT id, titulo, fuente_id FROM solos s
     WHERE (largo >= @paraPreguntas AND preguntas_solas_en IS NULL
            AND NOT EXISTS (SELECT 1 FROM lotes_preguntas l WHERE l.apunte_id = s.id AND ${LOTE_TERMINADO}))
        OR (largo >= @paraEsquema AND esquema_solo_en IS NULL
            AND NOT EXISTS (SELECT 1 FROM apuntes
                            WHERE apunte_origen_id = s.id AND tipo = 'esquema' AND ${APUNTE_VIGENTE}))
     ORDER BY id LIMIT @limite`,
    { ...desde, curso, paraPreguntas, paraEsquema, limite },
  );

import type { CuentasDeLaCola, ElementoDeLaCola, PasoAutomatico } from "../../bridge/contrato/trabajos.ts";
import { esCursoDeEjemplo } from "../cursos/index.ts";
import { consultarTodas, consultarUna } from "../datos/index.ts";
import { leerMetadatos } from "./procedencia.ts";
import { SQL_TIPOS_AUTOMATICOS } from "./trabajos.ts";

const PASOS: Readonly<Record<string, PasoAutomatico>> = {
  clasificar_fuente: "clasificacion",
  apuntes_solos: "apuntes",
  esquema_solo: "esquema",
  preguntas_solas: "preguntas",
  prevision_sola: "prevision",
};

/**
 * Los trabajos de un curso. Los que no dicen de cuál son cuentan en todos menos en el de ejemplo. El segundo intento de leer
 * un fichero no sale mientras se enseña por qué falló el primero: parecerían dos ficheros.
 */
const TRABAJOS_DEL_CURSO = `
  WITH leidos AS (
    SELECT id, tipo, estado, prioridad, error, definitivo, carga ->> '$.titulo' AS titulo,
      CAST(carga ->> '$.fuente_id' AS INTEGER) AS fuente_id, CAST(carga ->> '$.asignatura_id' AS INTEGER) AS asignatura_id,
      CAST(carga ->> '$.estudio_id' AS INTEGER) AS estudio_id
    FROM trabajos WHERE estado <> 'hecho' AND json_valid(carga)
  ), del_curso AS (
    SELECT * FROM leidos t
    WHERE (t.fuente_id IS NULL OR t.fuente_id IN (SELECT f.id FROM fuentes f WHERE f.estudio_id = :curso))
      AND (t.estudio_id = :curso OR (t.estudio_id IS NULL AND NOT :ejemplo))
      AND NOT (t.tipo = 'extraer_texto' AND t.estado = 'pendiente'
        AND t.fuente_id IN (SELECT f.id FROM fuentes f WHERE f.estado = 'error' AND f.error_visto = 0))
  )`;

/** La lectura de un fichero que ha fallado se enseña con su fichero, no aquí. */
const FALLIDO_POR_SU_CUENTA = `estado = 'error' AND (fuente_id IS NULL OR tipo IN (${SQL_TIPOS_AUTOMATICOS}))`;
const SIN_DESCARTAR = "estudio_id = ? AND estado = 'error' AND error_visto = 0";

interface FilaDelPanel {
  readonly id: number;
  readonly tipo: string;
  readonly estado: ElementoDeLaCola["estado"];
  readonly error: string | null;
  readonly definitivo: number;
  readonly titulo: string | null;
  readonly fuente_id: number | null;
  readonly asignatura_id: number | null;
}

const datosDe = (curso: number) => ({ curso, ejemplo: Number(esCursoDeEjemplo(curso)) });

export function trabajosDelPanel(curso: number | null): ElementoDeLaCola[] {
  if (curso === null) return [];
  const enMarcha = consultarTodas<FilaDelPanel>(
    `${TRABAJOS_DEL_CURSO} SELECT * FROM del_curso WHERE estado <> 'error'
     ORDER BY estado = 'pendiente', prioridad, id LIMIT 50`,
    datosDe(curso),
  );
  const fallidos = consultarTodas<FilaDelPanel>(
    `${TRABAJOS_DEL_CURSO} SELECT * FROM del_curso WHERE ${FALLIDO_POR_SU_CUENTA} ORDER BY id LIMIT 20`,
    datosDe(curso),
  );
  return [
    ...enMarcha.map((fila) => ({ ...elementoDeTrabajo(fila), error: null, definitivo: false })),
    ...ficherosSinLeer(curso),
    ...fallidos.map((fila) => ({ ...elementoDeTrabajo(fila), fuente_id: null, documento_id: fila.fuente_id })),
  ];
}

const elementoDeTrabajo = (fila: FilaDelPanel): ElementoDeLaCola => ({
  clave: `trabajo:${fila.id}`,
  titulo: fila.titulo,
  estado: fila.estado,
  error: fila.error,
  definitivo: fila.definitivo === 1,
  trabajo_id: fila.id,
  fuente_id: fila.fuente_id,
  asignatura_id: fila.asignatura_id,
  paso: PASOS[fila.tipo] ?? null,
});

function ficherosSinLeer(curso: number): ElementoDeLaCola[] {
  const filas = consultarTodas<{
    id: number;
    titulo: string | null;
    error: string | null;
    metadatos: string | null;
  }>(
    // Sin el «+» las buscaría por fecha, y para saber el estado de cada una leería la biblioteca entera.
    `SELECT id, titulo, error, metadatos FROM fuentes f WHERE ${SIN_DESCARTAR}
     ORDER BY +creado_en DESC, id DESC LIMIT 50`,
    curso,
  );
  return filas.map(({ id, titulo, error, metadatos }) => ({
    clave: `fichero:${id}`,
    titulo,
    estado: "error",
    error,
    definitivo: errorSinReintento(metadatos),
    trabajo_id: null,
    fuente_id: id,
    asignatura_id: null,
    paso: null,
  }));
}

function errorSinReintento(metadatos: string | null): boolean {
  const { sin_texto, sin_reintento } = leerMetadatos(metadatos);
  return sin_texto === true || sin_reintento === true;
}

export function cuentasDeLaCola(curso: number | null): CuentasDeLaCola {
  if (curso === null) return { pendientes: 0, corriendo: 0, error: 0 };
  const { pendientes, corriendo } = consultarUna<{ pendientes: number; corriendo: number }>(
    `${TRABAJOS_DEL_CURSO} SELECT count(*) FILTER (WHERE estado = 'pendiente') AS pendientes,
       count(*) FILTER (WHERE estado = 'corriendo') AS corriendo FROM del_curso`,
    datosDe(curso),
  )!;
  const { ficheros, programa } = erroresDeLaCola(curso);
  return { pendientes, corriendo, error: ficheros + programa };
}

export function erroresDeLaCola(curso: number | null): { ficheros: number; programa: number } {
  if (curso === null) return { ficheros: 0, programa: 0 };
  const contar = (sql: string, ...datos: unknown[]) => consultarUna<{ cuantos: number }>(sql, ...datos)!.cuantos;
  return {
    ficheros: contar(`SELECT count(*) AS cuantos FROM fuentes WHERE ${SIN_DESCARTAR}`, curso),
    programa: contar(
      `${TRABAJOS_DEL_CURSO} SELECT count(*) AS cuantos FROM del_curso WHERE ${FALLIDO_POR_SU_CUENTA}`,
      datosDe(curso),
    ),
  };
}

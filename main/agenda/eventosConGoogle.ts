import type { Evento } from "../../bridge/contrato/eventos.ts";
import { fueraDelEjemplo } from "../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar } from "../datos/index.ts";
import { datosDeVigente, VIGENTE } from "./eventos.ts";

/** Un evento tal como está guardado, también si ya se ha borrado aquí y aún falta borrarlo en Google. */
export type EventoGuardado = Omit<Evento, "asignatura_nombre" | "asignatura_color">;

const SUBIDAS_DE_UNA_VEZ = 200;
export const CALENDARIO_DE_GOOGLE = "primary";

export const eventoGuardado = (id: number): EventoGuardado | null =>
  consultarUna<EventoGuardado>("SELECT * FROM eventos WHERE id = ?", id);

export const eventoDeGoogleGuardado = (googleId: string): EventoGuardado | null =>
  consultarUna<EventoGuardado>("SELECT * FROM eventos WHERE google_id = ?", googleId);

export const sinIdDeGoogle = (creadoEn: string): EventoGuardado[] =>
  consultarTodas<EventoGuardado>("SELECT * FROM eventos WHERE google_id IS NULL AND creado_en = ?", creadoEn);

const POR_SUBIR = `FROM eventos WHERE pendiente_de_subir = 1 AND ${fueraDelEjemplo("estudio_id")}`;

export const eventosPorSubir = (): number[] =>
  consultarTodas<{ id: number }>(`SELECT id ${POR_SUBIR} ORDER BY id LIMIT ?`, SUBIDAS_DE_UNA_VEZ).map(({ id }) => id);

export const contarPorSubir = (): number =>
  consultarUna<{ cuantos: number }>(`SELECT count(*) AS cuantos ${POR_SUBIR}`)?.cuantos ?? 0;

interface Subido {
  readonly google_id: string;
  readonly etag: string | null;
  /** Se ha vuelto a cambiar aquí mientras subía. */
  readonly quedaPorSubir: boolean;
}

export function marcarSubido(id: number, { google_id, etag, quedaPorSubir }: Subido): void {
  ejecutar(
    `UPDATE eventos SET google_id = ?, etag = ?, sincronizado_en = ?, pendiente_de_subir = ?, en_conflicto_desde = NULL
     WHERE id = ?`,
    google_id,
    etag,
    new Date().toISOString(),
    quedaPorSubir ? 1 : 0,
    id,
  );
}

/** Antes de mandarlo: si no llega la respuesta, o ORVELA se cierra, ha podido crearse sin que aquí se sepa su número. */
export const apuntarQueSube = (id: number): void =>
  void ejecutar("UPDATE eventos SET calendario_google = ? WHERE id = ?", CALENDARIO_DE_GOOGLE, id);

export const ponerIdDeGoogle = (id: number, googleId: string): void =>
  void ejecutar("UPDATE eventos SET google_id = ? WHERE id = ?", googleId, id);

/** Google ya no lo conoce: la próxima vez se crea de nuevo. */
export const olvidarIdDeGoogle = (id: number): void =>
  void ejecutar("UPDATE eventos SET google_id = NULL, etag = NULL, pendiente_de_subir = 1 WHERE id = ?", id);

/** `etag` es la versión de Google que no coincide: si allí vuelve a cambiar, elegir lo de aquí no la pisa. */
export const ponerEnConflicto = (id: number, etag: string | null): void =>
  void ejecutar(
    `UPDATE eventos SET pendiente_de_subir = 0, en_conflicto_desde = COALESCE(en_conflicto_desde, ?), etag = ?
     WHERE id = ?`,
    new Date().toISOString(),
    etag,
    id,
  );

export const quedarseConLoLocal = (id: number): void =>
  void ejecutar("UPDATE eventos SET en_conflicto_desde = NULL, pendiente_de_subir = 1 WHERE id = ?", id);

export const contarConflictos = (): number =>
  consultarUna<{ cuantos: number }>(
    "SELECT count(*) AS cuantos FROM eventos WHERE en_conflicto_desde IS NOT NULL AND borrado_en IS NULL",
  )?.cuantos ?? 0;

/** Sin su versión apuntada, lo que se lea de Google entra siempre. */
export const quedarseConLoDeGoogle = (id: number): void =>
  void ejecutar("UPDATE eventos SET en_conflicto_desde = NULL, etag = NULL, pendiente_de_subir = 0 WHERE id = ?", id);

/** Se ha borrado en Google. La fila se queda para reconocerlo si allí lo recuperan. */
export const darPorBorrado = (id: number): void =>
  void ejecutar(
    "UPDATE eventos SET borrado_en = ?, pendiente_de_subir = 0, en_conflicto_desde = NULL WHERE id = ?",
    new Date().toISOString(),
    id,
  );

export const purgarBorrado = (id: number): void =>
  void ejecutar("DELETE FROM eventos WHERE id = ? AND borrado_en IS NOT NULL", id);

/** En septiembre, lo que llegó de Google con el curso anterior y aún no ha pasado sigue en el que se usa ahora. */
export const traerAlCursoLoDeGoogle = (curso: number): number =>
  ejecutar(
    `UPDATE eventos AS e SET estudio_id = @curso
     WHERE e.origen = 'google' AND e.asignatura_id IS NULL AND e.borrado_en IS NULL AND ${VIGENTE}
       AND (e.estudio_id IS NULL OR e.estudio_id IN (SELECT id FROM estudios WHERE cerrado_en IS NOT NULL))`,
    { curso, ...datosDeVigente(new Date()) },
  ).cambios;

/** Los que deberían seguir en Google tal como se dejaron. */
export const eventosQueTieneGoogle = (desde: string): EventoGuardado[] =>
  consultarTodas<EventoGuardado>(
    `SELECT * FROM eventos
     WHERE google_id IS NOT NULL AND sincronizado_en IS NOT NULL AND borrado_en IS NULL
       AND pendiente_de_subir = 0 AND en_conflicto_desde IS NULL AND COALESCE(fin, inicio) >= ?`,
    desde,
  );

/**
 * La cuenta de Google es otra. Lo apuntado aquí que aún no ha pasado sube también a ella; de lo demás no se espera que
 * esté, y que no esté no lo borra.
 */
export function empezarConOtraCuenta(): void {
  ejecutar("UPDATE eventos SET sincronizado_en = NULL WHERE google_id IS NOT NULL");
  ejecutar(
    `UPDATE eventos AS e SET google_id = NULL, etag = NULL, en_conflicto_desde = NULL, pendiente_de_subir = 1
     WHERE e.google_id IS NOT NULL AND e.origen = 'orvela' AND e.borrado_en IS NULL AND ${VIGENTE}`,
    datosDeVigente(new Date()),
  );
}

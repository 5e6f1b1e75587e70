import { consultarUna, ejecutar, enTransaccionDeLaBase } from "../datos/index.ts";

type TipoDeTrabajo =
  | "extraer_texto"
  | "clasificar_fuente"
  | "apuntes_solos"
  | "esquema_solo"
  | "preguntas_solas"
  | "prevision_sola";

/** Lo que un trabajo sabe de lo suyo; cada tipo usa una parte. */
export interface CargaDeTrabajo {
  readonly fuente_id?: number;
  readonly apunte_id?: number;
  readonly evento_id?: number;
  readonly estudio_id?: number;
  readonly asignatura_id?: number;
  readonly titulo?: string | null;
  /** Volver a leer una fuente que ya tiene texto. */
  readonly otra_lectura?: boolean;
  /** El último gasto apuntado cuando empezó la primera vez: lo suyo que haya detrás ya está pagado. */
  readonly gasto_previo?: number;
}

export interface Trabajo {
  readonly id: number;
  readonly tipo: string;
  readonly carga: string;
  readonly intentos: number;
}

const INTENTOS_MAXIMOS = 3;
const RESCATES_MAXIMOS = 2;

/** Los que hace ORVELA sin que nadie se lo pida. */
const TIPOS_AUTOMATICOS = ["apuntes_solos", "esquema_solo", "preguntas_solas", "prevision_sola"] as const;
export const SQL_TIPOS_AUTOMATICOS = TIPOS_AUTOMATICOS.map((tipo) => `'${tipo}'`).join(", ");

export const CERRADA_DOS_VECES =
  "Al leer este fichero, ORVELA se cerró sola dos veces. No lo va a volver a intentar por su cuenta.";
const AUTOMATICO_CERRADO_DOS_VECES =
  "Mientras ORVELA hacía esto sola, se cerró dos veces. No se va a volver a intentar.";

export const encolarTrabajo = (tipo: TipoDeTrabajo, carga: CargaDeTrabajo = {}, prioridad = 5): number =>
  ejecutar("INSERT INTO trabajos (tipo, carga, prioridad) VALUES (?, ?, ?)", tipo, JSON.stringify(carga), prioridad).id;

export const apuntarComienzo = (id: number, gastoPrevio: number): void =>
  void ejecutar("UPDATE trabajos SET carga = json_set(carga, '$.gasto_previo', ?) WHERE id = ?", gastoPrevio, id);

/** Nadie espera más de unos minutos: lo que espera un día entero se aplazó con el reloj adelantado. */
const LE_TOCA = `(no_antes_de IS NULL OR no_antes_de <= datetime('now') OR no_antes_de > datetime('now', '+1 day'))`;

export const tomarSiguienteTrabajo = (): Trabajo | null =>
  consultarUna<Trabajo>(
    `UPDATE trabajos SET estado = 'corriendo', empezado_en = datetime('now'), intentos = intentos + 1
     WHERE id = (SELECT id FROM trabajos
                 WHERE estado = 'pendiente' AND ${LE_TOCA}
                 ORDER BY prioridad, id LIMIT 1)
     RETURNING id, tipo, carga, intentos`,
  );

/**
 * Los finales sólo tocan un trabajo que siga corriendo: SQLite reutiliza los números, y el de uno borrado a medias
 * puede ser ya de otro que espera su turno.
 */
export const terminarTrabajo = (id: number): void =>
  void ejecutar(
    `UPDATE trabajos SET estado = 'hecho', terminado_en = datetime('now'), error = NULL
     WHERE id = ? AND estado = 'corriendo'`,
    id,
  );

export function fallarTrabajo(id: number, frase: string, definitivo = false, espera = 0): void {
  const segundos = Math.round(espera);
  ejecutar(
    `UPDATE trabajos SET
       estado = iif(:definitivo OR intentos >= :tope, 'error', 'pendiente'),
       terminado_en = iif(:definitivo OR intentos >= :tope, datetime('now'), NULL),
       no_antes_de = iif(:definitivo OR intentos >= :tope OR :espera <= 0, NULL, datetime('now', :espera || ' seconds')),
       error = :frase, definitivo = :definitivo
     WHERE id = :id AND estado = 'corriendo'`,
    { id, frase: frase.slice(0, 500), definitivo: Number(definitivo), espera: segundos, tope: INTENTOS_MAXIMOS },
  );
}

/** En segundos. Hay límites de todo un mes, y lo aplazado más de un día se toma por un reloj adelantado y se haría ya. */
const ESPERA_MAXIMA = 3600;

/**
 * Un proveedor que limita las peticiones no dice nada de este trabajo: no le cuenta como intento. A los demás que le
 * preguntan les pasaría lo mismo, así que esperan con él; leer ficheros no le pregunta a nadie.
 */
export function esperarAlLimite(id: number, frase: string, segundos: number): void {
  enTransaccionDeLaBase(() => {
    ejecutar(
      `UPDATE trabajos SET estado = 'pendiente', intentos = max(intentos - 1, 0), error = ?
       WHERE id = ? AND estado = 'corriendo'`,
      frase.slice(0, 500),
      id,
    );
    ejecutar(
      `UPDATE trabajos SET no_antes_de = datetime('now', ? || ' seconds')
       WHERE estado = 'pendiente' AND tipo <> 'extraer_texto'`,
      Math.ceil(Math.min(segundos, ESPERA_MAXIMA)),
    );
  });
}

/** Con otro proveedor, el límite del de antes ya no es de nadie. */
export const dejarDeEsperarAlLimite = (): void =>
  void ejecutar("UPDATE trabajos SET no_antes_de = NULL WHERE estado = 'pendiente' AND tipo <> 'extraer_texto'");

/** Lo deja como si no se hubiera tomado: lo que se interrumpió no cuenta como intento. */
export const devolverTrabajo = (id: number): void =>
  void ejecutar(
    "UPDATE trabajos SET estado = 'pendiente', intentos = max(intentos - 1, 0) WHERE id = ? AND estado = 'corriendo'",
    id,
  );

export const reintentarTrabajo = (id: number): void =>
  void ejecutar(
    `UPDATE trabajos SET estado = 'pendiente', intentos = 0, rescates = 0, definitivo = 0, no_antes_de = NULL
     WHERE id = ? AND estado = 'error'`,
    id,
  );

export const quitarTrabajo = (id: number): void =>
  void ejecutar("DELETE FROM trabajos WHERE id = ? AND estado IN ('error', 'hecho')", id);

export const purgarTrabajos = (dias = 7): number =>
  ejecutar(
    "DELETE FROM trabajos WHERE estado IN ('error', 'hecho') AND terminado_en < datetime('now', ? || ' days')",
    -dias,
  ).cambios;

/** Milisegundos hasta que le toque a algún trabajo aplazado; nada si ninguno espera una hora. */
export function esperaHastaElSiguiente(ahora = Date.now()): number | null {
  const fila = consultarUna<{ momento: string | null }>(
    "SELECT min(no_antes_de) AS momento FROM trabajos WHERE estado = 'pendiente'",
  );
  return fila?.momento ? Math.max(0, Date.parse(`${fila.momento.replace(" ", "T")}Z`) - ahora) : null;
}

/**
 * Los trabajos cortados por un cierre vuelven a la cola la primera vez; a la segunda se dan por perdidos, o un fichero
 * que tumba el programa lo tumbaría en cada arranque.
 */
export function rescatarTrabajos(): number {
  ejecutar(
    `UPDATE trabajos SET estado = 'error', definitivo = 1, terminado_en = datetime('now'),
       error = iif(tipo IN (${SQL_TIPOS_AUTOMATICOS}), ?, ?)
     WHERE estado = 'corriendo' AND rescates + 1 >= ?`,
    AUTOMATICO_CERRADO_DOS_VECES,
    CERRADA_DOS_VECES,
    RESCATES_MAXIMOS,
  );
  return ejecutar(
    `UPDATE trabajos SET estado = 'pendiente', rescates = rescates + 1, intentos = max(intentos - 1, 0)
     WHERE estado = 'corriendo'`,
  ).cambios;
}

const SQL_FUENTE_DEL_TRABAJO = "iif(json_valid(carga), CAST(json_extract(carga, '$.fuente_id') AS INTEGER), NULL)";

export const trabajoEnMarcha = (tipo: TipoDeTrabajo, clave: keyof CargaDeTrabajo, valor: number): boolean =>
  consultarUna(
    `SELECT 1 FROM trabajos WHERE tipo = ? AND estado IN ('pendiente', 'corriendo')
       AND json_valid(carga) AND json_extract(carga, '$.' || ?) = ?`,
    tipo,
    clave,
    valor,
  ) !== null;

export const relecturaEnCola = (fuente: number): boolean =>
  consultarUna(
    `SELECT 1 FROM trabajos WHERE tipo = 'extraer_texto' AND estado IN ('pendiente', 'corriendo')
       AND ${SQL_FUENTE_DEL_TRABAJO} = ? AND json_extract(carga, '$.otra_lectura') = 1`,
    fuente,
  ) !== null;

export const falloAlColocar = (fuente: number): string | null =>
  consultarUna<{ error: string | null }>(
    `SELECT error FROM trabajos WHERE tipo = 'clasificar_fuente' AND estado = 'error' AND ${SQL_FUENTE_DEL_TRABAJO} = ?
     ORDER BY id DESC`,
    fuente,
  )?.error ?? null;

/**
 * Pone un trabajo que sólo tiene sentido una vez para lo que dice `clave`: si ya espera no lo repite, y si falló, el intento
 * nuevo ocupa su sitio. Sin eso, un día sin conexión llenaría la lista de fallos iguales.
 */
export function encolarSiNoEsta(
  tipo: TipoDeTrabajo,
  clave: "fuente_id" | "apunte_id" | "evento_id",
  carga: CargaDeTrabajo,
  prioridad?: number,
): void {
  const valor = carga[clave]!;
  if (trabajoEnMarcha(tipo, clave, valor)) return;
  enTransaccionDeLaBase(() => {
    ejecutar(
      `DELETE FROM trabajos WHERE tipo = ? AND estado = 'error' AND json_valid(carga) AND json_extract(carga, '$.' || ?) = ?`,
      tipo,
      clave,
      valor,
    );
    encolarTrabajo(tipo, carga, prioridad);
  });
}

/** Lo que falló del todo se puede volver a intentar: ha cambiado aquello que lo hacía fallar. */
export const olvidarFallosAlColocar = (): void =>
  void ejecutar("DELETE FROM trabajos WHERE tipo = 'clasificar_fuente' AND estado = 'error'");

/** De una vez: cada pasada recorre la cola entera. */
export const borrarTrabajosDe = (fuentes: readonly number[]): number =>
  ejecutar(
    `DELETE FROM trabajos WHERE ${SQL_FUENTE_DEL_TRABAJO} IN (SELECT value FROM json_each(?))`,
    JSON.stringify(fuentes),
  ).cambios;

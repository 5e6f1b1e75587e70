import type { Statement } from "better-sqlite3";
import { obtenerBase } from "./base.ts";
import { enTransaccion } from "./transaccion.ts";

interface ResultadoDeEjecucion {
  readonly cambios: number;
  readonly id: number;
}

const SENTENCIAS_GUARDADAS = 500;
const preparadas = new WeakMap<object, Map<string, Statement<unknown[]>>>();

/** Preparar cuesta varias veces lo que leer una fila, y el esquema ya no cambia una vez abierta la base. */
function preparar(sql: string): Statement<unknown[]> {
  const base = obtenerBase();
  let deLaBase = preparadas.get(base);
  if (!deLaBase) preparadas.set(base, (deLaBase = new Map()));
  let sentencia = deLaBase.get(sql);
  if (!sentencia) {
    if (deLaBase.size >= SENTENCIAS_GUARDADAS) deLaBase.clear();
    deLaBase.set(sql, (sentencia = base.prepare(sql)));
  }
  return sentencia;
}

/**
 * SQLite no conoce los lógicos, y un texto pegado o contestado que acabe en ceros lo tomarían las copias por uno al que
 * el disco le ha perdido el final. Lo demás se guarda tal como llega.
 */
function enlazar(valores: unknown[]): unknown[] {
  for (let i = 0; i < valores.length; i += 1) {
    const valor = valores[i];
    if (typeof valor === "boolean") valores[i] = valor ? 1 : 0;
    else if (typeof valor === "string" && valor.endsWith("\0")) valores[i] = valor.replace(/\0+$/, "");
  }
  return valores;
}

export function consultarUna<F>(sql: string, ...valores: unknown[]): F | null {
  const sentencia = preparar(sql);
  // Lo que además escribe termina después de dar su fila: sin llegar al final, un disco lleno pasaría por guardado.
  const fila = sentencia.readonly ? sentencia.get(...enlazar(valores)) : sentencia.all(...enlazar(valores))[0];
  return (fila as F | undefined) ?? null;
}

export const consultarTodas = <F>(sql: string, ...valores: unknown[]): F[] =>
  preparar(sql).all(...enlazar(valores)) as F[];

export function ejecutar(sql: string, ...valores: unknown[]): ResultadoDeEjecucion {
  const { changes, lastInsertRowid } = preparar(sql).run(...enlazar(valores));
  return { cambios: changes, id: Number(lastInsertRowid) };
}

export const enTransaccionDeLaBase = <T>(hacer: () => T): T => enTransaccion(obtenerBase(), hacer);

/** El valor que se guarda en una columna optativa: recortado, y nada en vez de un texto vacío. */
export function normalizarValor(valor: unknown): string | number | null {
  if (valor == null) return null;
  if (typeof valor === "boolean") return Number(valor);
  if (typeof valor === "number") return Number.isFinite(valor) ? valor : null;
  // oxlint-disable-next-line typescript/no-base-to-string -- lo que no es texto ni número se guarda como se escribe
  return String(valor).trim() || null;
}

/** Cada valor con el nombre de su columna; la que no trae ninguno toma el de fábrica. Devuelve el número de la fila. */
export function insertarFila(tabla: string, fila: Readonly<Record<string, ValorDeColumna>>): number {
  const columnas = Object.keys(fila).filter((columna) => fila[columna] !== undefined);
  const huecos = columnas.map(() => "?").join(", ");
  const valores = columnas.map((columna) => fila[columna]);
  return ejecutar(`INSERT INTO ${tabla} (${columnas.join(", ")}) VALUES (${huecos})`, ...valores).id;
}

type ValorDeColumna = string | number | boolean | Uint8Array | null | undefined;

/** Cambia sólo las columnas permitidas que trae el parche. */
export function actualizarCampos(tabla: string, id: number, parche: object, permitidas: readonly string[]): number {
  const cambios = Object.entries(parche).filter(([clave]) => permitidas.includes(clave));
  if (cambios.length === 0) return 0;
  const columnas = cambios.map(([clave]) => `${clave} = ?`).join(", ");
  const valores = cambios.map(([, valor]) => normalizarValor(valor));
  return ejecutar(`UPDATE ${tabla} SET ${columnas} WHERE id = ?`, ...valores, id).cambios;
}

export const leerVersionDelEsquema = (): number =>
  consultarUna<{ version: number }>("SELECT COALESCE(max(version), 0) AS version FROM migraciones")?.version ?? 0;

/** Tablas y vistas con datos del estudiante: ni las de SQLite, ni las internas de la búsqueda, ni el registro. */
export const contarTablas = (): number =>
  consultarUna<{ cuantas: number }>(
    `SELECT count(*) AS cuantas FROM sqlite_master
     WHERE type IN ('table', 'view') AND name <> 'migraciones'
       AND name NOT LIKE 'sqlite_%' AND name NOT LIKE 'busqueda_%'`,
  )?.cuantas ?? 0;

// Ejecuta una sola sentencia desde su propio hilo y acaba.
import { parentPort, workerData } from "node:worker_threads";
import Database from "better-sqlite3";
import { avisarDeQueHaAcabado, type EncargoDeSentencia } from "./ejecutarAparte.ts";

const { base, sql, datos, acabada } = workerData as EncargoDeSentencia;
try {
  const conexion = new Database(base, { timeout: 10_000 });
  conexion.pragma("foreign_keys = ON");
  conexion.pragma("synchronous = NORMAL");
  const { changes } = conexion.prepare(sql).run(datos);
  conexion.close();
  parentPort!.postMessage(changes);
} finally {
  avisarDeQueHaAcabado(acabada);
}

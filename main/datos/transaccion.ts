import type { Database } from "better-sqlite3";

let nivel = 0;
let rota = false;

/**
 * SQLite deshace por su cuenta la transacción entera cuando se queda sin disco o no puede escribir. Quien siguiera
 * entonces guardaría lo que le queda fila a fila, y lo de antes ya no estaría: se le para hasta que todo haya fallado.
 */
export function exigirTransaccionEntera(base: Database): void {
  if (nivel > 0 && (rota || !base.inTransaction)) {
    throw new Error("La transacción se ha deshecho entera: ya no se puede escribir en ella");
  }
}

/** Todo o nada. Dentro de otra, deshace sólo lo suyo: quien recoja el fallo conserva lo que llevara hecho. */
export function enTransaccion<T>(base: Database, hacer: () => T): T {
  exigirTransaccionEntera(base);
  const punto = nivel === 0 ? null : `orx${nivel}`;
  base.exec(punto ? `SAVEPOINT ${punto}` : "BEGIN IMMEDIATE");
  nivel += 1;
  try {
    const resultado = hacer();
    rechazarPromesas(resultado);
    exigirTransaccionEntera(base);
    base.exec(punto ? `RELEASE ${punto}` : "COMMIT");
    return resultado;
  } catch (fallo) {
    try {
      base.exec(punto ? `ROLLBACK TO ${punto}; RELEASE ${punto}` : "ROLLBACK");
    } catch {
      rota = true;
    }
    throw fallo;
  } finally {
    nivel -= 1;
    if (nivel === 0) rota = false;
  }
}

/** El trabajo de una función asíncrona llegaría después del COMMIT, fuera de la transacción. */
function rechazarPromesas(resultado: unknown): void {
  if (!(resultado instanceof Promise)) return;
  resultado.catch(() => {});
  throw new Error("Dentro de una transacción no se espera a nada: la función no puede ser asíncrona");
}

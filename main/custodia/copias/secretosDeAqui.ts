import Database from "better-sqlite3";
import { leerAjuste } from "../../datos/index.ts";
import { seAbreAqui } from "../../nucleo/index.ts";

/** Los que quien los da no vuelve a enseñar: el del cliente de Google y las claves de la inteligencia. */
const SECRETOS = "clave = 'google.cliente_secreto_cifrada' OR clave GLOB 'ia.clave*_cifrada'";
/** No sirve de nada uno sin lo otro. */
const DEL_CLIENTE_DE_GOOGLE = ["google.cliente_id", "google.cliente_rechazado"];

/**
 * Los secretos de una copia hecha en otro ordenador aquí no se abren: en la base que se va a poner, ninguno de ésos ocupa
 * el sitio de uno que aquí sí se abre.
 */
export async function conservarLosSecretosDeAqui(nueva: string): Promise<void> {
  const base = new Database(nueva);
  try {
    const deLaCopia = base.prepare(`SELECT clave, valor FROM ajustes WHERE valor <> '' AND (${SECRETOS})`).all();
    const poner = base.prepare("INSERT OR REPLACE INTO ajustes (clave, valor) VALUES (?, ?)");
    for (const { clave, valor } of deLaCopia as { clave: string; valor: string }[]) {
      const deAqui = leerAjuste(clave);
      if (!deAqui || deAqui === valor || (await seAbreAqui(valor)) || !(await seAbreAqui(deAqui))) continue;
      const conEl = clave.startsWith("google.") ? DEL_CLIENTE_DE_GOOGLE : [];
      base.transaction(() => [clave, ...conEl].forEach((una) => poner.run(una, leerAjuste(una) ?? "")))();
    }
  } catch (fallo) {
    console.error("[restaurar] no se ha podido mirar de quién son los secretos:", fallo);
  } finally {
    base.close();
  }
}

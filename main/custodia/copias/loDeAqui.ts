import Database from "better-sqlite3";
import { leerAjuste } from "../../datos/index.ts";
import { seAbreAqui } from "../../nucleo/index.ts";

/** El del cliente de Google, el del bot de Telegram y las claves de la inteligencia. */
const SECRETOS =
  "clave IN ('google.cliente_secreto_cifrada', 'telegram.token_cifrada') OR clave GLOB 'ia.clave*_cifrada'";
/** No sirve de nada uno sin lo otro. */
const CON_EL: Readonly<Record<string, readonly string[]>> = {
  "google.cliente_secreto_cifrada": ["google.cliente_id", "google.cliente_rechazado"],
  "telegram.token_cifrada": [
    "telegram.chat_id",
    "telegram.activo",
    "telegram.offset",
    "telegram.a_medias",
    "telegram.ultimo_fallo",
  ],
};

/** Con otra semilla, lo que ya está en el calendario de Google se crearía otra vez. */
const SEMILLA_DE_GOOGLE = "google.semilla_ids";

/**
 * Los secretos de una copia hecha en otro ordenador aquí no se abren: en la base que se va a poner, ninguno de ésos ocupa
 * el sitio de uno que aquí sí se abre. Y de antes de conectar con Google, a la copia le falta cómo se nombran sus eventos.
 */
export async function conservarLoDeAqui(nueva: string): Promise<void> {
  const base = new Database(nueva);
  try {
    const ponerSiFalta = base.prepare("INSERT OR IGNORE INTO ajustes (clave, valor) VALUES (?, ?)");
    ponerSiFalta.run(SEMILLA_DE_GOOGLE, leerAjuste(SEMILLA_DE_GOOGLE) ?? "");
    const deLaCopia = base.prepare(`SELECT clave, valor FROM ajustes WHERE valor <> '' AND (${SECRETOS})`).all();
    const poner = base.prepare("INSERT OR REPLACE INTO ajustes (clave, valor) VALUES (?, ?)");
    for (const { clave, valor } of deLaCopia as { clave: string; valor: string }[]) {
      const deAqui = leerAjuste(clave);
      if (!deAqui || deAqui === valor || (await seAbreAqui(valor)) || !(await seAbreAqui(deAqui))) continue;
      const suyos = [clave, ...(CON_EL[clave] ?? [])];
      base.transaction(() => suyos.forEach((una) => poner.run(una, leerAjuste(una) ?? "")))();
    }
  } catch (fallo) {
    console.error("[restaurar] no se ha podido conservar lo de este ordenador:", fallo);
  } finally {
    base.close();
  }
}

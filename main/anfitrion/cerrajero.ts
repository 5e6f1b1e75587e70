import { randomBytes } from "node:crypto";
import { Entry } from "@napi-rs/keyring";

/*
 * Programa aparte que saca la llave del llavero del sistema, o la guarda en él la primera vez, y acaba. Si el llavero
 * está cerrado, el sistema le pide la contraseña al estudiante, y hasta que conteste aquí no se mueve nada.
 */

function sacarLlave(): Buffer {
  // Sin servicio de secretos, en Linux usaría el llavero del kernel, que se vacía al apagar.
  const entrada = new Entry("ORVELA", "llave", { linux: { store: "secret-service" } });
  const guardada = entrada.getSecret();
  if (guardada) return Buffer.from(guardada);
  const nueva = randomBytes(32);
  entrada.setSecret(nueva);
  return nueva;
}

try {
  process.send!(sacarLlave().toString("hex"), () => process.disconnect());
} catch (fallo) {
  console.error("[llavero] no se ha abierto:", String(fallo));
  process.disconnect();
}

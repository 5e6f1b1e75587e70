import { createCipheriv, createDecipheriv, randomBytes } from "node:crypto";
import { createRequire } from "node:module";
import { hayFuentes } from "./sitio.ts";

const CIFRADO = "aes-256-gcm";
const [VECTOR, SELLO] = [12, 16];

/** El llavero del sistema se puede usar ahora mismo: existe y no está cerrado. */
export function hayLlavero(): boolean {
  try {
    return leerLlave().length === 32;
  } catch {
    return false;
  }
}

/** Lo que sale sólo se puede volver a leer en este ordenador y con este usuario. */
export function cifrarConElLlavero(texto: string): Uint8Array {
  const vector = randomBytes(VECTOR);
  const cifrador = createCipheriv(CIFRADO, leerLlave(), vector);
  const cifrado = Buffer.concat([cifrador.update(texto, "utf8"), cifrador.final()]);
  return Buffer.concat([vector, cifrador.getAuthTag(), cifrado]);
}

/** Falla si los bytes se cifraron en otro ordenador o con otro usuario. */
export function descifrarConElLlavero(bytes: Uint8Array): string {
  const descifrador = createDecipheriv(CIFRADO, leerLlave(), bytes.subarray(0, VECTOR));
  descifrador.setAuthTag(bytes.subarray(VECTOR, VECTOR + SELLO));
  return descifrador.update(bytes.subarray(VECTOR + SELLO), undefined, "utf8") + descifrador.final("utf8");
}

/**
 * Una sola llave en el llavero, y con ella todo lo demás. Se crea la primera vez. Las pruebas traen la suya en
 * `ORVELA_LLAVE`, porque donde corren no suele haber llavero.
 */
function leerLlave(): Buffer {
  const prestada = hayFuentes() && process.env["ORVELA_LLAVE"];
  if (prestada) return Buffer.from(prestada, "hex");
  const { Entry } = createRequire(import.meta.url)("@napi-rs/keyring") as typeof import("@napi-rs/keyring");
  // Sin servicio de secretos, en Linux usaría el llavero del kernel, que se vacía al apagar.
  const entrada = new Entry("ORVELA", "llave", { linux: { store: "secret-service" } });
  const guardada = entrada.getSecret();
  if (guardada) return Buffer.from(guardada);
  const nueva = randomBytes(32);
  entrada.setSecret(nueva);
  return nueva;
}

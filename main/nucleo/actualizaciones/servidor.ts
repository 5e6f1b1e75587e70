import { createHash } from "node:crypto";
import { createReadStream, createWriteStream } from "node:fs";
import { rm } from "node:fs/promises";
import { Readable } from "node:stream";
import { pipeline } from "node:stream/promises";
import type { Paquete } from "./parteDeVersiones.ts";

const LARGO_DEL_PARTE = 65_536;
const SALTOS = 5;

export type Pedir = (direccion: URL, opciones: RequestInit) => Promise<Response>;

/**
 * Sólo se habla con el servidor de `parte`, y cifrado, también después de cada salto: lo que llega de aquí acaba
 * instalándose.
 */
async function traer(direccion: URL, parte: string, signal: AbortSignal | null, pedir: Pedir): Promise<Response> {
  let siguiente = direccion;
  for (let salto = 0; salto < SALTOS; salto += 1) {
    if (siguiente.protocol !== "https:" || siguiente.host !== new URL(parte).host) {
      throw new Error("El servidor manda a otra dirección que no es la de ORVELA. NO se ha instalado nada.");
    }
    const respuesta = await pedir(siguiente, { redirect: "manual", signal });
    const adonde = respuesta.status >= 300 && respuesta.status < 400 && respuesta.headers.get("location");
    if (!adonde) {
      if (!respuesta.ok) throw new Error(`HTTP ${respuesta.status}`);
      return respuesta;
    }
    siguiente = new URL(adonde, siguiente);
  }
  throw new Error("El servidor de las descargas no deja de mandar a otro sitio.");
}

export async function traerElParte(parte: string, pedir: Pedir = fetch): Promise<string> {
  const respuesta = await traer(new URL(parte), parte, AbortSignal.timeout(15_000), pedir);
  let texto = "";
  const descodificador = new TextDecoder();
  for await (const trozo of respuesta.body ?? []) {
    texto += descodificador.decode(trozo, { stream: true });
    if (texto.length >= LARGO_DEL_PARTE) break;
  }
  return texto.slice(0, LARGO_DEL_PARTE);
}

/** Baja un paquete a `destino` y comprueba que es el que se publicó; si no lo es, no queda nada en el disco. */
export async function bajarPaquete(
  paquete: Paquete,
  parte: string,
  destino: string,
  alAvanzar: (hechos: number, total: number) => void,
  pedir: Pedir = fetch,
): Promise<void> {
  const respuesta = await traer(new URL(paquete.fichero, parte), parte, null, pedir);
  const total = Number(respuesta.headers.get("content-length"));
  let hechos = 0;
  const contar = async function* (trozos: AsyncIterable<Uint8Array>) {
    for await (const trozo of trozos) {
      alAvanzar((hechos += trozo.length), total);
      yield trozo;
    }
  };
  try {
    await pipeline(Readable.from(respuesta.body ?? []), contar, createWriteStream(destino));
    await exigirHuella(destino, paquete.huella);
  } catch (fallo) {
    await rm(destino, { force: true });
    throw fallo;
  }
}

/** El contenido del fichero tiene que ser el publicado, al bajarlo y otra vez justo antes de instalarlo. */
export async function exigirHuella(fichero: string, huella: string): Promise<void> {
  const suma = createHash("sha512");
  await pipeline(createReadStream(fichero), suma);
  if (suma.digest("hex") !== huella) throw new Error("sha512 checksum mismatch");
}

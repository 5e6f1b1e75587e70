import { randomUUID } from "node:crypto";
import { readFile, writeFile } from "node:fs/promises";
import { dirname, join } from "node:path";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { pedirAUnHilo } from "../../datos/index.ts";
import { darPorBueno } from "../../disco/index.ts";
import type { FotoRevelada } from "./revelador.ts";

const REVELADOR = new URL(import.meta.url.endsWith(".ts") ? "revelador.ts" : "revelador.js", import.meta.url);

const gemelo = (ruta: string) => `${ruta}.jpg`;

const revelandose = new Map<string, Promise<Uint8Array>>();
/** De una en una: cada una ocupa cientos de megas mientras se revela. */
let turno: Promise<unknown> = Promise.resolve();

/**
 * Una foto del iPhone como JPEG. Sacarla tarda un par de segundos, así que se guarda al lado de la original: la
 * Biblioteca enseña muchas a la vez, y cada vez que se abre.
 */
export async function revelarHeic(ruta: string, lado: number): Promise<Uint8Array> {
  const guardada = await readFile(gemelo(ruta)).catch(() => null);
  if (guardada) return guardada;
  const enMarcha = revelandose.get(ruta);
  if (enMarcha) return enMarcha;
  const revelada = turno.then(() => revelar(ruta, lado));
  revelandose.set(ruta, revelada);
  turno = revelada.catch(() => {}).finally(() => revelandose.delete(ruta));
  return revelada;
}

async function revelar(ruta: string, lado: number): Promise<Uint8Array> {
  const { default: sharp } = await import("sharp");
  const { pixeles, ancho, alto } = await pedirAUnHilo<FotoRevelada>(REVELADOR, { ruta }).catch((fallo: unknown) => {
    throw new ErrorDeUso("No se ha podido abrir esa foto.", String(fallo));
  });
  const jpeg = await sharp(pixeles, { raw: { width: ancho, height: alto, channels: 4 } })
    .resize(lado, lado, { fit: "inside", withoutEnlargement: true })
    .jpeg({ quality: 88 })
    .toBuffer();
  const aMedias = join(dirname(ruta), `.a-medias-${randomUUID()}.jpg`);
  await writeFile(aMedias, jpeg);
  await darPorBueno(aMedias, gemelo(ruta));
  return jpeg;
}

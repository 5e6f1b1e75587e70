import type { Stats } from "node:fs";
import { readFile, stat } from "node:fs/promises";
import { isAbsolute } from "node:path";
import type { Sharp } from "sharp";
import { ErrorDeUso } from "../../../comun/errores.ts";

const MEGA = 1024 * 1024;
const PESO_MAXIMO = 25 * MEGA;
const PIXELES_MAXIMOS = 100_000_000;
const NO_SE_LEE = "No se ha podido leer esa foto. Prueba con otra en JPG o PNG.";

export const EXTENSIONES_DE_FOTO = ["jpg", "jpeg", "png"] as const;

/**
 * Lee una foto del ordenador, derecha y con su lado mayor en `lado` píxeles como mucho, lista para codificarla. De lo que
 * la cámara apuntó en ella (dónde y cuándo se hizo) no queda nada al guardarla.
 */
export async function cargarFoto(ruta: string, lado: number): Promise<Sharp> {
  const bytes = await leerFichero(ruta);
  const tipo = tipoDeImagen(bytes);
  if (tipo === "heic") {
    throw new ErrorDeUso(
      "Esa foto está en HEIC, el formato del iPhone. Ábrela con el programa de fotos de tu ordenador, guárdala como JPEG y elige ésa.",
    );
  }
  if (!tipo) throw new ErrorDeUso("Eso no es una foto. Elige una en JPG o PNG.");

  return enderezarFoto(bytes, lado);
}

/** Una imagen cualquiera de las que se saben dibujar, derecha y con su lado mayor en `lado` píxeles como mucho. */
export async function enderezarFoto(bytes: Uint8Array, lado: number): Promise<Sharp> {
  const { default: sharp } = await import("sharp");
  const foto = sharp(bytes, { limitInputPixels: false, failOn: "error" });
  const medidas = await foto.metadata().catch(() => null);
  if (!medidas) throw new ErrorDeUso(NO_SE_LEE);
  const { width: ancho, height: alto, format: formato } = medidas;
  if (ancho * alto > PIXELES_MAXIMOS) {
    throw new ErrorDeUso(
      `Esa foto mide ${ancho} × ${alto} píxeles, y lo más que se acepta son 100 megapíxeles. Elige una más pequeña.`,
    );
  }
  // Un PNG se enseña siempre como está guardado, diga lo que diga su orientación.
  if (formato !== "png") foto.autoOrient();
  return foto.resize(lado, lado, { fit: "inside", withoutEnlargement: true });
}

/** Codifica una foto de `cargarFoto`; los píxeles se leen aquí, y aquí se ve si estaba dañada. */
export async function codificarFoto(foto: Sharp): Promise<Uint8Array> {
  try {
    return await foto.toBuffer();
  } catch (fallo) {
    throw new ErrorDeUso(NO_SE_LEE, String(fallo));
  }
}

async function leerFichero(ruta: string): Promise<Buffer> {
  if (ruta.length < 3 || !isAbsolute(ruta) || /^[\\/]{2}/.test(ruta)) {
    throw new ErrorDeUso("Sólo se puede elegir una foto que esté en este ordenador.");
  }
  const ficha: Stats | null = await stat(ruta).catch(() => null);
  if (!ficha?.isFile()) throw new ErrorDeUso("No se ha podido abrir ese fichero.");
  if (ficha.size === 0) throw new ErrorDeUso("Ese fichero está vacío: no es una foto.");
  if (ficha.size > PESO_MAXIMO) throw new ErrorDeUso("Esa foto pesa más de 25 MB. Elige una más ligera.");
  return readFile(ruta).catch(() => {
    throw new ErrorDeUso("No se ha podido leer ese fichero.");
  });
}

/** Manda el contenido: un HEIC llamado «.jpg» sigue siendo un HEIC. */
export function tipoDeImagen(bytes: Buffer): "png" | "jpeg" | "heic" | null {
  const empieza = (firma: readonly number[]) => firma.every((byte, i) => bytes[i] === byte);
  if (empieza([137, 80, 78, 71, 13, 10, 26, 10])) return "png";
  if (empieza([255, 216, 255])) return "jpeg";
  return /^ftyp(heic|heix|hevc|mif1|msf1)$/.test(bytes.toString("latin1", 4, 12)) ? "heic" : null;
}

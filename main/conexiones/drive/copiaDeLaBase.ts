import { createReadStream, createWriteStream, openAsBlob } from "node:fs";
import { readdir, rm, stat } from "node:fs/promises";
import { basename, join } from "node:path";
import { pipeline } from "node:stream/promises";
import { createGzip } from "node:zlib";
import {
  escribirAjuste,
  generarMarcaDeTiempo,
  hacerCopiaParaFuera,
  leerAjuste,
  obtenerCarpetaDeDatos,
} from "../../datos/index.ts";
import { darPorBueno } from "../../disco/index.ts";
import { sentenciasParaQuitarElEjemplo } from "../../ejemplo/index.ts";
import { carpetaDeCopias, conFicheroDePaso, enOtroHilo, type LlaveDeLaCopia } from "../../custodia/index.ts";
import { carpetaEnDrive } from "./carpetasDeDrive.ts";
import { subirEntero } from "./clienteDeDrive.ts";
import { selloDe } from "./partesDeMedios.ts";

/** El nombre de la que se hizo y aún no ha llegado a Drive. */
export const SIN_SUBIR = "google.copia_sin_subir";
const ES_GEMELA = /^ORVELA-drive_[\d-]+\.db\.gz$/;
const COPIAS_QUE_SE_GUARDAN = 4;

interface BaseSubida {
  readonly nombre: string;
  readonly bytes: number;
}

/** Se queda también aquí, comprimida y sin cifrar, como lo demás que hay en el ordenador. */
export async function subirLaBase(llave: LlaveDeLaCopia | null): Promise<BaseSubida> {
  const gemela = await prepararCopiaLocal();
  await quedarseConUnaSinSubir(basename(gemela));
  const nombre = `ORVELA-${selloDe(new Date()).slice(0, 10)}.db.gz`;
  if (!llave) return mandar(gemela, nombre, "application/gzip");
  return conFicheroDePaso(async (cifrada) => {
    await enOtroHilo({ que: "cifrar", origen: gemela, destino: cifrada, llave });
    return mandar(cifrada, `${nombre}.cifrada`, "application/octet-stream");
  });
}

/** Con Drive sin contestar una semana, cada intento deja una copia: entre todas echarían a las buenas. */
async function quedarseConUnaSinSubir(nueva: string): Promise<void> {
  const anterior = leerAjuste(SIN_SUBIR);
  escribirAjuste(SIN_SUBIR, nueva);
  if (!anterior || anterior === nueva || !ES_GEMELA.test(anterior)) return;
  await rm(join(carpetaDeCopias(), anterior), { force: true });
}

async function mandar(fichero: string, nombre: string, tipo: string): Promise<BaseSubida> {
  const contenido = await openAsBlob(fichero);
  const siLlegaIncompleta = "La copia ha subido incompleta y se ha descartado. Vuelve a intentarlo.";
  await subirEntero(nombre, await carpetaEnDrive(["Copias"]), contenido, tipo, siLlegaIncompleta);
  return { nombre, bytes: contenido.size };
}

async function prepararCopiaLocal(): Promise<string> {
  const momento = new Date();
  const sinEjemplo = sentenciasParaQuitarElEjemplo(generarMarcaDeTiempo());
  const copia = await hacerCopiaParaFuera(obtenerCarpetaDeDatos(), momento.getTime(), sinEjemplo);
  try {
    return await conFicheroDePaso(async (comprimida) => {
      await pipeline(createReadStream(copia), createGzip({ level: 6 }), createWriteStream(comprimida));
      const gemela = join(carpetaDeCopias(), `ORVELA-drive_${selloDe(momento)}.db.gz`);
      await darPorBueno(comprimida, gemela);
      return gemela;
    });
  } finally {
    await rm(copia, { force: true }).catch(() => {});
  }
}

/** Quedan las cuatro últimas, también contando las que el estudiante haya traído. */
export async function podarCopiasLocales(): Promise<void> {
  const nombres = await readdir(carpetaDeCopias()).catch(() => []);
  const comprimidas = await Promise.all(
    nombres
      .filter((nombre) => !nombre.startsWith(".") && /\.db\.gz(?:\.cifrada)?$/.test(nombre))
      .map(async (nombre) => {
        const ruta = join(carpetaDeCopias(), nombre);
        const datos = await stat(ruta).catch(() => null);
        return { ruta, hecha: datos?.mtimeMs ?? 0 };
      }),
  );
  comprimidas.sort((una, otra) => otra.hecha - una.hecha);
  for (const { ruta } of comprimidas.slice(COPIAS_QUE_SE_GUARDAN)) await rm(ruta, { force: true }).catch(() => {});
}

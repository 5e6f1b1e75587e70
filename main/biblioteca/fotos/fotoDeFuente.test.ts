import { mkdir, readdir, writeFile } from "node:fs/promises";
import { join } from "node:path";
import sharp from "sharp";
import { expect, test, vi } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { escribirAjuste, obtenerBase } from "../../datos/index.ts";

const orvela = nucleoDePrueba();

/** 64 × 48, roja a la izquierda y azul a la derecha, escrita por libheif como las del iPhone. */
const HEIC =
  "AAAAHGZ0eXBoZWljAAAAAG1pZjFoZWljbWlhZgAAAa1tZXRhAAAAAAAAACFoZGxyAAAAAAAAAABwaWN0AAAAAAAAAAAAAAAAAAAAAA5waXRtAAAAAAACAAAAEGlkYXQAAAAAAEAAMAAAADhpbG9jAQAAAERAAAIAAQAAAAAAAAHRAAEAAAAAAAAAJAACAAEAAAAAAAAAAQAAAAAAAAAIAAAAOGlpbmYAAAAAAAIAAAAVaW5mZQIAAAEAAQAAaHZjMQAAAAAVaW5mZQIAAAAAAgAAZ3JpZAAAAADYaXBycAAAALZpcGNvAAAAdmh2Y0MBA3AAAAAAAAAAAAAe8AD8/fj4AAAPAyAAAQAYQAEMAf//A3AAAAMAkAAAAwAAAwAeugJAIQABACpCAQEDcAAAAwCQAAADAAADAB6gIIEFlurkprm4EBAwIAAAAwAgAAADACEiAAEABkQBwXPAiQAAABRpc3BlAAAAAAAAAEAAAABAAAAAFGlzcGUAAAAAAAAAQAAAADAAAAAQcGl4aQAAAAADCAgIAAAAGmlwbWEAAAAAAAAAAgABAoECAAICA4QAAAAaaXJlZgAAAAAAAAAOZGltZwACAAEAAQAAACxtZGF0AAAAICgBrwtg9eWDr//0HHfxxiDxcWVf/cyQPox//0XwifTg";

const mitades = async (jpeg: Uint8Array) => {
  const { data, info } = await sharp(jpeg).raw().toBuffer({ resolveWithObject: true });
  const pixel = (x: number) =>
    [...data.subarray(x * info.channels, x * info.channels + 3)].map((n) => (n > 128 ? 1 : 0));
  return { ancho: info.width, alto: info.height, izquierda: pixel(4), derecha: pixel(info.width - 4) };
};

test("una foto de apuntes se ve venga del móvil que venga, y derecha", async () => {
  obtenerBase().exec("INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo')");
  escribirAjuste("estudio_activo", "1");
  const escritorio = join(orvela.carpeta, "escritorio");
  await mkdir(escritorio);
  const tumbada = sharp({ create: { width: 48, height: 64, channels: 3, background: "blue" } }).composite([
    { input: { create: { width: 48, height: 32, channels: 3, background: "red" } }, left: 0, top: 32 },
  ]);
  const fotos = {
    "iPhone.HEIC": Buffer.from(HEIC, "base64"),
    // Google Fotos baja las del iPhone con otro nombre.
    "IMG_1.jpg": Buffer.concat([Buffer.from(HEIC, "base64"), Buffer.of(0, 0, 0, 8, 102, 114, 101, 101)]),
    "de lado.jpg": await tumbada.clone().withMetadata({ orientation: 6 }).jpeg().toBuffer(),
    "de lado.webp": await tumbada.clone().withMetadata({ orientation: 6 }).webp().toBuffer(),
    "rota.heic": Buffer.from(HEIC, "base64").subarray(0, 400),
  };
  for (const [nombre, bytes] of Object.entries(fotos)) await writeFile(join(escritorio, nombre), bytes);
  const testigos = Object.keys(fotos).map((nombre) => orvela.pagina.testigoDe(join(escritorio, nombre)));
  expect(await orvela.fuentes.soltar(testigos, null)).toMatchObject({ aceptados: 5, rechazados: [] });

  const guardadas = await orvela.fuentes.listar(1);
  const vistas = await Promise.all(
    guardadas.map(async ({ id, nombre_original }) => {
      const foto = await orvela.fuentes.miniatura(id);
      return [nombre_original, foto && (await mitades(foto))] as const;
    }),
  );
  const derecha = { ancho: 64, alto: 48, izquierda: [1, 0, 0], derecha: [0, 0, 1] };
  expect(Object.fromEntries(vistas)).toEqual({
    "iPhone.HEIC": derecha,
    "IMG_1.jpg": derecha,
    "de lado.jpg": derecha,
    "de lado.webp": derecha,
    "rota.heic": null,
  });

  // La que la cámara guardó boca abajo se endereza a mano, y así se queda.
  const torcida = guardadas.find(({ nombre_original }) => nombre_original === "iPhone.HEIC")!.id;
  await orvela.fuentes.girarFoto(torcida);
  expect(await mitades((await orvela.fuentes.foto(torcida))!)).toMatchObject({ ancho: 48, alto: 64 });
  await orvela.fuentes.girarFoto(torcida);
  expect(await mitades((await orvela.fuentes.miniatura(torcida))!)).toEqual({
    ...derecha,
    izquierda: derecha.derecha,
    derecha: derecha.izquierda,
  });

  // Lo que se sacó para poder verlas se va con ellas.
  const medios = () => readdir(join(orvela.carpeta, "medios"));
  expect(await medios()).toHaveLength(5 + 2);
  await orvela.fuentes.eliminarVarias(guardadas.map(({ id }) => id));
  await vi.waitFor(async () => expect(await medios()).toEqual([]));
});

import { existsSync, mkdirSync, readdirSync, readFileSync, truncateSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { crc32 } from "node:zlib";
import sharp from "sharp";
import { beforeAll, beforeEach, expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { escribirAjuste } from "../../datos/index.ts";
import { fotoDePerfil, fotoDePortada } from "./fotoGuardada.ts";

const orvela = nucleoDePrueba();
const enDisco = (nombre: string) => join(orvela.carpeta, nombre);
const fotosDe = (carpeta: string) => readdirSync(join(orvela.carpeta, "medios", carpeta)).toSorted();
const soltar = (ruta: string) => orvela.portada.soltar(orvela.pagina.testigoDe(ruta));
const pixel = async (bytes: Uint8Array, left: number, top: number) => {
  const { data } = await sharp(bytes)
    .extract({ left, top, width: 1, height: 1 })
    .raw()
    .toBuffer({ resolveWithObject: true });
  return [...data].map((valor) => Math.round(valor / 255));
};

const ROJO = { r: 255, g: 0, b: 0, alpha: 1 };

beforeAll(async () => {
  // Como la guarda un teléfono puesto de pie: los píxeles tumbados y una marca que dice cómo girarlos.
  await sharp({ create: { width: 4000, height: 3000, channels: 3, background: "blue" } })
    .composite([{ input: { create: { width: 1000, height: 1000, channels: 4, background: ROJO } }, left: 0, top: 0 }])
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toFile(enDisco("movil.jpg"));
  await sharp({ create: { width: 300, height: 200, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } })
    .png()
    .toFile(enDisco("hueca.png"));
});
beforeEach(async () => {
  await orvela.perfil.quitarFoto();
  await orvela.portada.quitar();
});

test("una foto del móvil queda derecha y pequeña, y la anterior se va", async () => {
  await soltar(enDisco("hueca.png"));
  const portada = await soltar(enDisco("movil.jpg"));
  expect(await sharp(portada).metadata()).toMatchObject({ format: "jpeg", width: 1200, height: 1600 });
  expect(await pixel(portada, 1150, 50)).toEqual([1, 0, 0]); // lo que estaba arriba a la izquierda
  expect(await pixel(portada, 50, 50)).toEqual([0, 0, 1]);
  expect(await orvela.portada.imagen()).toEqual(portada);
  expect(fotosDe("portada")).toEqual([expect.stringMatching(/^portada-[0-9a-f]{12}\.jpg$/)]);
});

test("un PNG transparente conserva su tamaño: hueco en el perfil, con fondo blanco en la portada", async () => {
  orvela.pagina.respuestas.ficheros = [enDisco("hueca.png")];
  const foto = await orvela.perfil.elegirFoto();
  const png = Buffer.from(foto!.replace("data:image/png;base64,", ""), "base64");
  expect(await sharp(png).metadata()).toMatchObject({ format: "png", width: 300, height: 200, hasAlpha: true });
  expect(await orvela.perfil.foto()).toBe(foto);
  expect(await pixel((await orvela.portada.elegir())!, 5, 5)).toEqual([1, 1, 1]);

  orvela.pagina.respuestas.ficheros = []; // ha cancelado
  expect(await orvela.perfil.elegirFoto()).toBeNull();
  expect(await orvela.perfil.foto()).toBe(foto);
  await orvela.perfil.quitarFoto();
  expect([await orvela.perfil.foto(), fotosDe("perfil")]).toEqual([null, []]);
});

test("lo que no es una foto razonable se rechaza con su frase y deja la que había", async () => {
  const antes = await soltar(enDisco("hueca.png"));
  const medidas = Buffer.alloc(8);
  medidas.writeUInt32BE(10_001, 0);
  medidas.writeUInt32BE(10_001, 4);
  const gigante = await sharp({ create: { width: 1, height: 1, channels: 3, background: "red" } })
    .png()
    .toBuffer();
  const cabecera = Buffer.concat([gigante.subarray(12, 16), medidas, gigante.subarray(24, 29)]);
  cabecera.copy(gigante, 12);
  gigante.writeUInt32BE(crc32(cabecera), 29);

  const noSeLee = "No se ha podido leer esa foto. Prueba con otra en JPG o PNG.";
  const casos: readonly (readonly [string, Uint8Array | string | null, string])[] = [
    ["vacia.jpg", "", "Ese fichero está vacío: no es una foto."],
    ["apuntes.jpg", "Tema 1", "Eso no es una foto. Elige una en JPG o PNG."],
    ["dibujo.png", "<svg xmlns='http://www.w3.org/2000/svg'/>", "Eso no es una foto. Elige una en JPG o PNG."],
    ["iphone.jpg", "\0\0\0\u0018ftypheic----", "Esa foto está en HEIC, el formato del iPhone."],
    ["cortada.jpg", readFileSync(enDisco("movil.jpg")).subarray(0, 9000), noSeLee],
    ["sin-nada.jpg", Uint8Array.of(255, 216, 255, 217), noSeLee],
    ["gigante.png", gigante, "Esa foto mide 10001 × 10001 píxeles, y lo más que se acepta son 100 megapíxeles."],
    ["no-esta.jpg", null, "No se ha podido abrir ese fichero."],
  ];
  for (const [nombre, contenido, frase] of casos) {
    if (contenido !== null) writeFileSync(enDisco(nombre), contenido);
    await expect(soltar(enDisco(nombre))).rejects.toThrow(frase);
  }
  writeFileSync(enDisco("pesada.jpg"), Uint8Array.of(255, 216, 255));
  truncateSync(enDisco("pesada.jpg"), 25 * 1024 * 1024 + 1);
  await expect(soltar(enDisco("pesada.jpg"))).rejects.toThrow("Esa foto pesa más de 25 MB. Elige una más ligera.");
  for (const ruta of ["\\\\servidor\\foto.jpg", "//servidor/foto.jpg", "foto.jpg"]) {
    await expect(soltar(ruta)).rejects.toThrow("Sólo se puede elegir una foto que esté en este ordenador.");
  }
  await expect(orvela.portada.soltar("inventado")).rejects.toThrow("No se ha podido leer lo que has soltado.");
  expect(await orvela.portada.imagen()).toEqual(antes);
  expect(fotosDe("portada")).toHaveLength(1);
});

test("al arrancar se recoge lo que quedó a medias, y nunca la foto que devolvería otra copia", async () => {
  await soltar(enDisco("hueca.png"));
  const [puesta] = fotosDe("portada");
  const sobrante = "portada-0123456789ab.jpg";
  const ensuciar = () => {
    for (const nombre of [sobrante, `.a-medias-${sobrante}`, "mia.jpg"]) {
      writeFileSync(join(orvela.carpeta, "medios/portada", nombre), "x");
    }
  };
  ensuciar();
  await fotoDePortada.limpiar();
  expect(fotosDe("portada")).toEqual(["mia.jpg", puesta]);

  ensuciar();
  escribirAjuste("portada_imagen", "portada-ffffffffffff.jpg"); // la de una copia más antigua
  await fotoDePortada.limpiar();
  expect(fotosDe("portada")).toEqual(["mia.jpg", sobrante, puesta!].toSorted());

  escribirAjuste("perfil_foto", "../../orvela.db");
  mkdirSync(join(orvela.carpeta, "medios/perfil"), { recursive: true });
  expect(await orvela.perfil.foto()).toBeNull();
  await fotoDePerfil.quitar();
  expect(existsSync(enDisco("orvela.db"))).toBe(true);
});

import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import sharp from "sharp";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import type { EntradaParaGuardar } from "../../bridge/contrato/diario.ts";
import { ASPECTO_DE_FABRICA } from "../../comun/aspecto/cuaderno.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, consultarUna, ejecutar, escribirAjuste } from "../datos/index.ts";
import { diarioAbierto } from "./candado.ts";
import { anadirAlDiarioDeHoy } from "./guardarLoEscrito.ts";
import { limpiarFotosDelDiario } from "./fotos.ts";

const orvela = nucleoDePrueba();
const DIA = "2026-03-02";
const ROJO = { r: 255, g: 0, b: 0 };

beforeEach(() => void ejecutar("DELETE FROM diario"));

const guardar = (entrada: Partial<EntradaParaGuardar>) => orvela.diario.guardar({ fecha: DIA, texto: "", ...entrada });
const leer = async () => (await orvela.diario.dia(DIA))!;

test("un día se guarda entero, limpio, y sin perder lo que la hoja no nombra", async () => {
  const id = await guardar({
    texto: "  Querido diario  ",
    animo: 4,
    sueno_horas: "7.5",
    etiquetas: [" Amigos ", "", "a"],
    guiada: "¿Qué tal?",
  });
  ejecutar('UPDATE diario SET titulo = \'De otra versión\', sellos = \'["sol","sol","otro"]\'');
  expect(await guardar({ texto: "Otra cosa", guiada: "Otra" })).toBe(id);
  expect(await leer()).toMatchObject({
    texto: "Otra cosa",
    animo: null,
    sueno_horas: null,
    etiquetas: [],
    titulo: "De otra versión",
    guiada: "¿Qué tal?",
    sellos: ["sol"],
  });
  for (const [mal, frase] of [
    [{ animo: 6 }, "Ánimo: tiene que estar entre 1 y 5"],
    [{ sueno_horas: "7.5.5" }, "Horas de sueño: hace falta un número"],
    [{ texto: "x".repeat(40_001) }, "Lo escrito: pasa de 40000 caracteres"],
    [{ fecha: "ayer" }, "Esa fecha no vale."],
  ] as const) {
    await expect(guardar({ texto: "No", ...mal })).rejects.toThrow(frase);
  }
  expect(await leer()).toMatchObject({ texto: "Otra cosa" });
});

test("lo que llega desde el teléfono con la hoja abierta se queda detrás de lo que diga la hoja", async () => {
  const casos: [guardado: string, antes: string | undefined, hoja: string, queda: string][] = [
    ["Hola\nDesde el bus", "Hola", "Hola, qué tal", "Hola, qué tal\nDesde el bus"],
    ["Desde el bus", "", "En casa", "En casa\nDesde el bus"],
    ["Hola\nDesde el bus", "Hola", "", "Desde el bus"],
    ["Hola\nDesde el bus", "Hola\nDesde el bus", "Hola", "Hola"],
    ["Hola\nDesde el bus", "Hola", "Hola\nDesde el bus, luego", "Hola\nDesde el bus, luego"],
    ["Holanda", "Hola", "Adiós", "Adiós"],
    ["Hola\nDesde el bus", undefined, "Adiós", "Adiós"],
  ];
  for (const [guardado, antes, texto, queda] of casos) {
    await guardar({ texto: guardado });
    await guardar({ texto, ...(antes === undefined ? {} : { antes }) });
    expect((await leer()).texto).toBe(queda);
  }
  const casiLleno = "x".repeat(39_990);
  await guardar({ texto: "Desde el bus" });
  await expect(guardar({ texto: casiLleno, antes: "" })).rejects.toThrow("pasa de 40000 caracteres");
  expect((await leer()).texto).toBe("Desde el bus");
});

test("una línea de hoy va debajo de lo que haya, mientras quepa", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 2, 2, 12) }); // a medianoche serían dos días
  onTestFinished(() => void vi.useRealTimers());
  expect(await orvela.diario.anadirHoy(" Uno ")).toEqual({ creada: true });
  ejecutar("UPDATE diario SET texto = texto || '\n\n', animo = 2");
  expect(await orvela.diario.anadirHoy("Dos")).toEqual({ creada: false });
  const dia = await orvela.diario.dia(consultarUna<{ fecha: string }>("SELECT fecha FROM diario")!.fecha);
  expect(dia).toMatchObject({ texto: "Uno\nDos", animo: 2 });
  await expect(orvela.diario.anadirHoy("x".repeat(39_999))).rejects.toThrow("Hoy tu Diario ya está lleno");
  expect(anadirAlDiarioDeHoy("Mañana", new Date(2030, 0, 1))).toEqual({ creada: true });
});

test("quien vacía la hoja para escribirla de nuevo no pierde fotos ni sellos; quien borra el día, sí", async () => {
  const foto = join(orvela.carpeta, "roja.png");
  await sharp({ create: { width: 30, height: 20, channels: 3, background: ROJO } }).toFile(foto);
  const enDisco = () => readdirSync(join(orvela.carpeta, "medios/diario"));
  const soltarFoto = () => orvela.diario.soltarFoto({ fecha: DIA, testigo: orvela.pagina.testigoDe(foto) });

  await guardar({ texto: "Uno", guiada: "¿Qué tal?" });
  await soltarFoto();
  await orvela.diario.ponerSellos({ fecha: DIA, sellos: ["luna"] });
  const antes = await leer();
  expect(await guardar({ texto: "  " })).toBe(0);
  expect([await orvela.diario.dia(DIA), enDisco()]).toEqual([null, []]);
  await guardar({ texto: "Dos" });
  expect(await leer()).toMatchObject({ guiada: "¿Qué tal?", sellos: ["luna"], creado_en: antes.creado_en });
  const [devuelta] = await orvela.diario.fotos(DIA);
  expect(await sharp((await orvela.diario.foto(devuelta!.id))!).metadata()).toMatchObject({ width: 30, height: 20 });

  await guardar({ texto: "" });
  await orvela.diario.dia("2026-03-03"); // ya está en otra cosa
  await guardar({ texto: "Tres" });
  expect([(await leer()).sellos, await orvela.diario.fotos(DIA)]).toEqual([[], []]);

  await soltarFoto();
  await orvela.diario.borrar(DIA);
  expect(enDisco()).toEqual([]);
  await guardar({ texto: "Cuatro" });
  expect(await orvela.diario.fotos(DIA)).toEqual([]);
  await orvela.diario.borrar(DIA);
  await expect(orvela.diario.borrar(DIA)).rejects.toThrow("Ese día no tiene nada escrito.");
});

test("de un día borrado no queda nada en el fichero, tampoco después de ponerle sellos o de mandarlo a Orvela", async () => {
  const secreto = "zurriburdina";
  const entrada = { texto: `${secreto} `.repeat(2000) }; // ocupa varias páginas del fichero
  await guardar(entrada);
  await orvela.diario.ponerSellos({ fecha: DIA, sellos: ["luna"] });
  await orvela.diario.comentar(DIA);
  await guardar({ texto: "" });
  await guardar(entrada);
  await orvela.diario.borrar(DIA);
  for (const fichero of ["orvela.db", "orvela.db-wal"]) {
    expect(readFileSync(join(orvela.carpeta, fichero)).includes(secreto), fichero).toBe(false);
  }
});

test("con PIN, el Diario arranca cerrado y cerrado no contesta nada suyo", async () => {
  expect(await orvela.diario.abrir()).toBe(true);
  await guardar({ texto: "Mío" });
  for (const malo of ["123", "12a4"]) {
    await expect(orvela.diario.ponerCandado({ nuevo: malo })).rejects.toThrow("El PIN son de cuatro a doce cifras.");
  }
  await orvela.diario.ponerCandado({ nuevo: "2468" });
  expect(await orvela.diario.estado()).toMatchObject({ hayCandado: true, abierto: true, preguntas: true });
  const { estado, hoy, abrir, cerrar, ponerCandado, preguntas, ...cerrados } = orvela.diario;
  await cerrar();

  for (const [operacion, pedir] of Object.entries(cerrados)) {
    // Ni siquiera mira lo que se le pide.
    const contesta = (pedir as () => Promise<unknown>)().then(() => `${operacion} ha contestado`);
    await expect(contesta).rejects.toThrow("El Diario está cerrado. Pon el PIN para abrirlo.");
  }
  expect(await hoy()).toMatchObject({ abierto: false, escritoHoy: null });
  await preguntas(false);
  expect((await estado()).preguntas).toBe(false);

  vi.useFakeTimers({ toFake: ["Date"] });
  expect(await abrir("1111")).toBe(false);
  await expect(ponerCandado({ actual: "1111", nuevo: null })).rejects.toThrow("Ese no es tu PIN.");
  expect(await abrir("1111")).toBe(false);
  await expect(abrir("2468")).rejects.toThrow("Demasiados intentos seguidos. Espera 1 segundo.");
  vi.setSystemTime(Date.now() + 1000);
  expect(await abrir(" 2468 ")).toBe(true);
  expect(await abrir("1111")).toBe(false);
  expect((await estado()).abierto).toBe(true); // equivocarse no cierra lo que está abierto
  vi.useRealTimers();
  await orvela.app.ponerPin({ nuevo: "9753" });
  await orvela.app.bloquear();
  await expect.poll(diarioAbierto).toBe(false); // bloquear ORVELA cierra el Diario, y abrirla no lo abre
  expect(await orvela.app.desbloquear("9753")).toBe(true);
  expect((await estado()).abierto).toBe(false);
  await ponerCandado({ actual: "2468", nuevo: null });
  expect(await estado()).toMatchObject({ hayCandado: false, abierto: true });
});

test("se busca por lo escrito y por la etiqueta entera, sin mirar mayúsculas", async () => {
  const dias: [string, string, string[]][] = [
    ["2026-01-01", "He visto a Ángela", ["amigos"]],
    ["2026-01-02", "ÁNGELA otra vez", ['con "comillas"']],
    ["2026-01-03", "Un 50 % de descuento", ["amigos", "compras"]],
  ];
  for (const [fecha, texto, etiquetas] of dias) await guardar({ fecha, texto, etiquetas });
  const buscar = async (texto: string, etiqueta?: string) =>
    (await orvela.diario.buscar({ texto, ...(etiqueta && { etiqueta }) })).map(({ fecha }) => Number(fecha.slice(-2)));
  expect(await buscar("ángela")).toEqual([2, 1]);
  expect(await buscar("angela")).toEqual([2, 1]);
  expect(await buscar("angela visto")).toEqual([1]);
  expect(await buscar("angela vista")).toEqual([]);
  expect(await buscar("visto%ángela")).toEqual([1]);
  expect(await buscar("vist_")).toEqual([1]);
  expect(await buscar("ángela%visto")).toEqual([]);
  expect(await buscar("(")).toEqual([]);
  expect(await buscar("", 'Con "Comillas"')).toEqual([2]);
  expect(await buscar("ángela", "amigos")).toEqual([1]);
  expect(await buscar("", "amigo")).toEqual([]);
  expect(await buscar(" ")).toEqual([3, 2, 1]);
  expect((await orvela.diario.etiquetas())[0]).toEqual({ etiqueta: "amigos", veces: 2 });
  await guardar({ texto: "a".repeat(40_000) });
  expect(await buscar(`${"a%".repeat(20)}z`)).toEqual([]); // probando todos los repartos no acabaría nunca
});

test("lo estropeado del aspecto vale como sin poner, y lo que no existe no se pone", async () => {
  expect(await orvela.diario.aspecto()).toEqual(ASPECTO_DE_FABRICA);
  const nombre = `Mi\n  cuaderno ${"x".repeat(47)}💜`; // al cortarlo, el corazón se parte
  const puesto = await orvela.diario.ponerAspecto({ ...ASPECTO_DE_FABRICA, papel: "puntos", nombre });
  expect(puesto).toEqual({ ...ASPECTO_DE_FABRICA, papel: "puntos", nombre: `Mi cuaderno ${"x".repeat(47)}` });
  escribirAjuste("diario.aspecto", '{"papel":"puntos","letra":"gótica","nombre":7}');
  expect(await orvela.diario.aspecto()).toEqual({ ...ASPECTO_DE_FABRICA, papel: "puntos" });

  await orvela.diario.ponerPortada({ mes: "2026-01", portada: "olas" });
  expect(await orvela.diario.ponerPortada({ mes: "2026-02", portada: "arcos" })).toEqual({
    "2026-01": "olas",
    "2026-02": "arcos",
  });
  expect(await orvela.diario.ponerPortada({ mes: "2026-01", portada: "ninguna" })).toEqual({ "2026-02": "arcos" });
  await expect(orvela.diario.ponerPortada({ mes: "2026-13", portada: "olas" })).rejects.toThrow("Ese mes no vale.");
  escribirAjuste("diario.portadas", '{"2026-01":"ninguna","2026-02":"playa","x":"olas","2026-03":"olas"}');
  expect(await orvela.diario.portadas()).toEqual({ "2026-03": "olas" });

  await expect(orvela.diario.ponerSellos({ fecha: DIA, sellos: ["sol"] })).rejects.toThrow("nada escrito todavía");
  await expect(orvela.diario.ponerSellos({ fecha: DIA, sellos: ["sol", "sol", "sol", "sol"] })).rejects.toThrow(
    "Una entrada lleva como mucho 3 sellos.",
  );
});

test("las fotos entran derechas, pequeñas y sin decir dónde se hicieron, hasta seis por día", async () => {
  await guardar({ texto: "Con fotos" });
  const movil = join(orvela.carpeta, "movil.jpg");
  await sharp({ create: { width: 2000, height: 1000, channels: 3, background: ROJO } })
    .withExif({ IFD0: { Artist: "Ana", Copyright: "casa" }, IFD3: { GPSLatitude: "40/1 25/1 0/1" } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toFile(movil);
  const hueca = join(orvela.carpeta, "hueca.png");
  await sharp({ create: { width: 9, height: 9, channels: 4, background: { ...ROJO, alpha: 0 } } }).toFile(hueca);

  orvela.pagina.respuestas.ficheros = [];
  expect(await orvela.diario.anadirFoto(DIA)).toBeNull();
  orvela.pagina.respuestas.ficheros = [movil];
  const [primera] = (await orvela.diario.anadirFoto(DIA))!;
  const guardada = await sharp((await orvela.diario.foto(primera!.id))!).metadata();
  expect(guardada).toMatchObject({ format: "jpeg", width: 700, height: 1400 });
  expect([guardada.exif, guardada.orientation]).toEqual([undefined, undefined]);

  orvela.pagina.respuestas.ficheros = [hueca];
  await orvela.diario.anadirFoto(DIA);
  const [, segunda] = (await orvela.diario.anadirFoto(DIA))!;
  const { data } = await sharp((await orvela.diario.foto(segunda!.id))!)
    .raw()
    .toBuffer({ resolveWithObject: true });
  expect(data[0]).toBeGreaterThan(250); // lo transparente, blanco
  expect((await orvela.diario.quitarFoto(segunda!.id)).map(({ orden }) => orden)).toEqual([0, 2]);
  await expect(orvela.diario.quitarFoto(segunda!.id)).rejects.toThrow("Esa foto ya no está.");

  // Seis a la vez cuando quedan cuatro sitios: las que no caben no dejan ni su fichero.
  const aLaVez = await Promise.allSettled(Array.from({ length: 6 }, () => orvela.diario.anadirFoto(DIA)));
  expect(aLaVez.filter(({ status }) => status === "rejected")).toHaveLength(2);
  expect((await orvela.diario.fotos(DIA)).map(({ orden }) => orden)).toEqual([0, 2, 3, 4, 5, 6]);
  expect(readdirSync(join(orvela.carpeta, "medios/diario"))).toHaveLength(6);
  await expect(orvela.diario.anadirFoto(DIA)).rejects.toThrow("En un día caben 6 fotos.");
  await expect(orvela.diario.anadirFoto("2026-03-09")).rejects.toThrow("Eso ya no existe.");
  expect(readdirSync(join(orvela.carpeta, "medios/diario"))).toHaveLength(6);
});

test("una foto sin día espera a que una copia se lo devuelva; lo que quedó a medias se va", async () => {
  const enSuCarpeta = (nombre: string) => join(orvela.carpeta, "medios/diario", nombre);
  const [huerfana, aMedias] = ["dia-0123456789ab.jpg", ".a-medias-dia-0123456789ab.jpg"].map(enSuCarpeta);
  mkdirSync(enSuCarpeta(""), { recursive: true });
  for (const ruta of [huerfana!, aMedias!]) writeFileSync(ruta, "x");
  await limpiarFotosDelDiario();
  expect([existsSync(huerfana!), existsSync(aMedias!)]).toEqual([true, false]);

  // Una base retocada no puede sacar ni borrar ficheros de otro sitio.
  await guardar({ texto: "Con trampa" });
  ejecutar("INSERT INTO diario_fotos (id, fecha, fichero) VALUES (99, ?, '../../orvela.db')", DIA);
  expect(await orvela.diario.foto(99)).toBeNull();
  await orvela.diario.borrar(DIA);
  expect(existsSync(join(orvela.carpeta, "orvela.db"))).toBe(true);
  expect(consultarTodas("SELECT id FROM diario_fotos")).toEqual([]);
});

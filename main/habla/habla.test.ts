import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import type { EstadoDelAudioRepaso } from "../../comun/sonido/vozAlta.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { programaDePrueba } from "../../pruebas/programaDePrueba.ts";
import { bloquearApp } from "../nucleo/index.ts";
import { decirEnVoz, hablandoAhora, trocearParaVoz } from "./laVoz.ts";

const orvela = nucleoDePrueba();

/** El sintetizador del sistema, de mentira: apunta lo que dice y tarda lo que le mande `TARDA`. */
const VOZ = String.raw`
const { DICHO, MUDA, ORVELA_IDIOMA, ORVELA_SALIDA, TARDA } = process.env;
fs.appendFileSync(DICHO + "-arranques", ".");
const texto = fs.readFileSync(0, "utf8");
if (ORVELA_SALIDA) {
  if (MUDA) process.exit(3);
  fs.writeFileSync(ORVELA_SALIDA, "0".repeat(44) + texto);
} else {
  fs.appendFileSync(DICHO, ORVELA_IDIOMA + ": " + texto + "\n");
  setTimeout(() => {}, TARDA * 1000);
}`;
const carpeta = mkdtempSync(join(tmpdir(), "orvela-voz-"));
const dicho = () => (existsSync(join(carpeta, "dicho")) ? readFileSync(join(carpeta, "dicho"), "utf8").trim() : "");

beforeAll(() => void programaDePrueba(carpeta, "powershell.exe", VOZ));
beforeEach(() => {
  vi.stubEnv("PATH", `${carpeta}${delimiter}${process.env["PATH"]}`);
  vi.stubEnv("DICHO", join(carpeta, "dicho"));
  vi.stubEnv("TARDA", "0");
});
afterEach(() => {
  vi.unstubAllEnvs();
  for (const fichero of ["dicho", "dicho-arranques"]) rmSync(join(carpeta, fichero), { force: true });
});
afterAll(() => {
  vi.unstubAllEnvs();
  rmSync(carpeta, { recursive: true });
});

test("el texto se parte por frases, y sólo si no caben, por comas o por donde toque", () => {
  const frase = `${"a".repeat(198)}. `;
  expect(trocearParaVoz(" Hola.\n\nAdiós. ")).toEqual(["Hola. Adiós."]);
  expect(trocearParaVoz(frase + frase)).toEqual([frase.trim(), frase.trim()]);
  expect(trocearParaVoz(`${"b".repeat(200)}, ${"c".repeat(200)}`)).toEqual([`${"b".repeat(200)},`, "c".repeat(200)]);
  expect(trocearParaVoz("d".repeat(301))).toEqual(["d".repeat(300), "d"]);
  expect(trocearParaVoz(" \n ")).toEqual([]);
});

test("sólo habla una voz: la nueva calla a la de antes, y callar llega también a la que está arrancando", async () => {
  vi.stubEnv("TARDA", "20");
  const primera = decirEnVoz("La primera");
  await expect.poll(dicho).toBe("es-ES: La primera");
  const segunda = decirEnVoz("La segunda");
  expect(await primera).toBe(false);
  await orvela.voz.callar(); // la segunda ni ha empezado
  expect(await segunda).toBe(false);
  expect(hablandoAhora()).toBe(false);
  vi.stubEnv("TARDA", "0");
  expect(await decirEnVoz("La tercera")).toBe(true);
  await orvela.voz.decir("The cell", "en");
  expect(dicho().split("\n").slice(-2)).toEqual(["es-ES: La tercera", "en-US: The cell"]);
});

test("mientras habla un trozo, la voz del siguiente ya ha arrancado y espera su turno", async () => {
  const [uno, otro] = ["a", "b"].map((letra) => `${letra.repeat(200)}.`) as [string, string];
  expect(await decirEnVoz(`${uno} ${otro}`)).toBe(true);
  expect(dicho()).toBe(`es-ES: ${uno}\nes-ES: ${otro}`);

  vi.stubEnv("TARDA", "20");
  const hablando = decirEnVoz(`${otro} ${uno}`);
  const arranques = () => readFileSync(join(carpeta, "dicho-arranques"), "utf8").length;
  await expect.poll(() => [arranques(), dicho().split("\n").length]).toEqual([4, 3]);
  await orvela.voz.callar();
  expect(await hablando).toBe(false);
  expect(dicho().split("\n")).toHaveLength(3);
});

const tramo = (i: number) => `Tramo ${i}. ${"bla ".repeat(120)}`;
const GUION = [0, 1, 2].map(tramo).join("\n\n");

test("el repaso para escuchar: lo que hace cada orden según por dónde vaya", async () => {
  vi.stubEnv("TARDA", "20");
  const como = ({ tramo: en, sonando, terminado }: EstadoDelAudioRepaso) => [en, sonando, terminado];
  const { mandar, irAlTramo, ponerVelocidad } = orvela.audio;
  expect(await mandar("seguir")).toMatchObject({ puesto: false, velocidad: 1 });
  expect(await orvela.audio.poner({ texto: GUION, tema: "La célula" })).toMatchObject({
    puesto: true,
    tema: "La célula",
    tramos: ["Parte 1", "Parte 2", "Parte 3"],
    sonando: true,
  });
  const casos: [() => Promise<EstadoDelAudioRepaso>, unknown[]][] = [
    [() => mandar("anterior"), [0, true, false]],
    [() => mandar("siguiente"), [1, true, false]],
    [() => mandar("pausa"), [1, false, false]],
    [() => ponerVelocidad(1.5), [1, false, false]],
    [() => mandar("seguir"), [1, true, false]],
    [() => irAlTramo(99), [2, true, false]],
    [() => mandar("siguiente"), [2, true, false]],
  ];
  for (const [pedir, esperado] of casos) expect(como(await pedir()), String(pedir)).toEqual(esperado);

  vi.stubEnv("TARDA", "0");
  await mandar("anterior");
  await expect.poll(async () => como(await orvela.audio.estado())).toEqual([2, false, true]);
  expect(como(await mandar("siguiente"))).toEqual([2, false, true]);
  vi.stubEnv("TARDA", "20");
  expect(como(await mandar("seguir"))).toEqual([2, true, false]);
  expect(await mandar("parar")).toMatchObject({ puesto: false, tramos: [], velocidad: 1.5 });
  await expect(ponerVelocidad(2 as 1)).rejects.toThrow("Esa velocidad no es una de las que hay");
  await expect(ponerVelocidad(20 as 1)).rejects.toThrow("Velocidad: tiene que estar entre 0,1 y 10");
});

test("una clase, el tutor, el micrófono y el bloqueo lo pausan donde iba, y bloqueada no habla nadie", async () => {
  vi.stubEnv("TARDA", "20");
  await orvela.audio.poner({ texto: GUION, tema: "La célula" });
  await orvela.audio.irAlTramo(1);
  const enPausa = () =>
    expect.poll(() => orvela.audio.estado()).toMatchObject({ sonando: false, tramo: 1, puesto: true });
  const quienes: (() => unknown)[] = [
    () => orvela.app.sonando(true),
    () => void decirEnVoz("Te contesto"),
    () => orvela.voz.pedirMicrofono(),
  ];
  for (const interrumpir of quienes) {
    expect((await orvela.audio.mandar("seguir")).sonando).toBe(true);
    await interrumpir();
    await enPausa();
  }

  await orvela.app.ponerPin({ nuevo: "1234" });
  await orvela.audio.mandar("seguir");
  bloquearApp();
  await expect.poll(hablandoAhora).toBe(false);
  expect(await decirEnVoz("La respuesta que llega tarde")).toBe(false);
  expect(dicho()).not.toContain("tarde");
  await orvela.app.desbloquear("1234");
  await enPausa();
  await orvela.audio.mandar("parar");
});

test("guardar otra vez el audio de un tema no estropea el que había", async () => {
  const medios = join(orvela.carpeta, "medios");
  const guion = { texto: "La **célula** es la unidad de la vida.", tema: "La célula", donde: "medios" } as const;
  const guardado = (await orvela.audio.guardar(guion))!;
  expect(guardado).toMatchObject({ bytes: 79, enMedios: true });
  expect(guardado.nombre).toMatch(/^audio-repaso-la-celula-\d{4}-\d\d-\d\d\.wav$/);
  const bueno = readFileSync(join(medios, guardado.nombre), "utf8");

  vi.stubEnv("MUDA", "1");
  await expect(orvela.audio.guardar(guion)).rejects.toThrow("Algo ha fallado por dentro");
  vi.stubEnv("MUDA", "");
  expect(await orvela.audio.guardar({ ...guion, donde: "elegir" })).toBeNull();
  orvela.pagina.respuestas.guardarEn = join(carpeta, "mi repaso.wav");
  expect(await orvela.audio.guardar({ ...guion, donde: "elegir" })).toMatchObject({
    nombre: "mi repaso.wav",
    enMedios: false,
  });
  expect(readdirSync(medios)).toEqual([guardado.nombre]);
  expect(readFileSync(join(medios, guardado.nombre), "utf8")).toBe(bueno);
});

test("en un ordenador sin voz se dice que no la hay, también en lo que se estaba escuchando", async () => {
  const SIN_VOZ = "Este ordenador no tiene ninguna voz que lea en alto.";
  vi.stubEnv("PATH", tmpdir());
  await expect(orvela.voz.decir("ship", "en")).rejects.toThrow(SIN_VOZ);
  expect(await orvela.audio.poner({ texto: GUION, tema: "La célula" })).toMatchObject({ sonando: true, fallo: null });
  await expect.poll(() => orvela.audio.estado()).toMatchObject({ sonando: false, tramo: 0, fallo: SIN_VOZ });
  expect(await orvela.audio.mandar("parar")).toMatchObject({ puesto: false, fallo: null });
});

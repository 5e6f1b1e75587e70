import { spawn, spawnSync } from "node:child_process";
import { once } from "node:events";
import { globSync, lstatSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import Database from "better-sqlite3";
import { chromium } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { programa } from "./index.ts";

/** El navegador deja un candado en su carpeta mientras vive, y no arranca otro sobre ella hasta que lo quita. */
const hayNavegador = (carpeta: string) =>
  lstatSync(join(carpeta, "navegador/ventana/SingletonLock"), { throwIfNoEntry: false }) !== undefined;

function estrenarCarpeta(): string {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-arranque-"));
  onTestFinished(() => rmSync(carpeta, { recursive: true, force: true, maxRetries: 5 }));
  return carpeta;
}

test("una segunda ORVELA cede el sitio a la primera, y quien valida se entera", async () => {
  const orvela = await programa();
  const abrirOtra = (entorno: Record<string, string>) =>
    spawnSync(process.execPath, ["dist/main/orvela.js"], {
      env: { ...process.env, ORVELA_DATOS: orvela.datos, ...entorno },
      encoding: "utf8",
    });
  expect(abrirOtra({})).toMatchObject({ status: 0, stdout: "", stderr: "" });
  expect(abrirOtra({ ORVELA_PRUEBA: "1" })).toMatchObject({
    status: 2,
    stderr: "[ORVELA] Ya hay otra ORVELA abierta: la validación no se ha ejecutado. Ciérrala y repite.\n",
  });
  expect(await orvela.salir()).toBe(0);
});

test("pase lo que pase con el núcleo no queda ningún navegador, y se puede volver a abrir en el acto", async () => {
  const orvela = await programa();
  expect(hayNavegador(orvela.datos)).toBe(true);
  await orvela.matar();
  await orvela.arrancar();
  expect(await orvela.pagina.title()).toBe("ORVELA");
  expect(await orvela.salir()).toBe(0);
  expect(hayNavegador(orvela.datos)).toBe(false);
});

test("si se cae el proceso de la página, la interfaz vuelve", async () => {
  const orvela = await programa();
  await orvela.pagina.evaluate(() => (document.title = "antes"));
  const sesion = await orvela.pagina.context().newCDPSession(orvela.pagina);
  sesion.send("Page.crash").catch(() => {}); // no contesta: ya no hay quien
  await orvela.espera(/la página se ha caído/);
  await orvela.mirar();
  await expect.poll(() => orvela.pagina.title()).toBe("ORVELA");
  await orvela.puente.ajustes.todos();
});

test("cerrar la ventana termina el programa, con lo que estaba a medias ya guardado", async () => {
  const orvela = await programa();
  await orvela.pagina.evaluate(() => {
    addEventListener("pagehide", () => void window.orvela.ajustes.escribir("perfil_nombre", "Ada"));
  });
  const fin = once(orvela.proceso, "exit");
  await orvela.pagina.close();
  expect(await fin).toEqual([0, null]);
  await orvela.arrancar();
  expect(await orvela.puente.ajustes.todos()).toMatchObject({ perfil_nombre: "Ada" });
});

test("si los datos no se pueden abrir, lo explica en una ventana y termina", async () => {
  const carpeta = estrenarCarpeta();
  const otro = new Database(join(carpeta, "orvela.db"));
  otro.exec("BEGIN EXCLUSIVE");
  writeFileSync(join(carpeta, "navegador"), ""); // tampoco se puede abrir la ventana de siempre
  const nucleo = spawn(process.execPath, ["dist/main/orvela.js"], {
    stdio: "ignore",
    env: { ...process.env, ORVELA_DATOS: carpeta, TMPDIR: carpeta, ORVELA_DEPURAR: "0", ORVELA_OCULTA: "1" },
  });
  const buscarPuerto = () => globSync(join(carpeta, "orvela-aviso-*", "DevToolsActivePort"))[0];
  await expect.poll(buscarPuerto).toBeDefined();
  const [puerto] = readFileSync(buscarPuerto()!, "utf8").split("\n");
  const navegador = await chromium.connectOverCDP(`http://127.0.0.1:${puerto}`);
  const [aviso] = navegador.contexts()[0]!.pages();
  expect(await aviso!.title()).toBe("ORVELA no ha podido abrir tus datos");
  const texto = await aviso!.locator("body").innerText();
  expect(texto).toContain("Los datos están ocupados por otro programa.");
  expect(texto).toContain(`Tus datos están en:\n${carpeta}\n\nHay copias de seguridad en la subcarpeta «copias».`);
  const fin = once(nucleo, "exit");
  await aviso!.close();
  expect(await fin).toEqual([1, null]);
  otro.close();
});

test("«arranque.txt» guarda los últimos doscientos arranques", async () => {
  const datos = estrenarCarpeta();
  const fichero = join(datos, "arranque.txt");
  writeFileSync(fichero, "viejo\n\n".repeat(250));
  const orvela = await programa({ datos, entorno: { ORVELA_RENDIMIENTO: "1" } });
  const lineas = readFileSync(fichero, "utf8").split("\n");
  expect(lineas).toHaveLength(201);
  expect(lineas.at(-2)).toMatch(/^\d{4}-\d\d-\d\dT[\d:.]+Z · abierta en \d+ ms$/);
  expect(orvela.registro).toMatch(/\[arranque\] base de datos abierta: \d+ ms/);
});

import { spawn, spawnSync } from "node:child_process";
import { once } from "node:events";
import { globSync, lstatSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { text } from "node:stream/consumers";
import Database from "better-sqlite3";
import { chromium, type Page } from "playwright-core";
import { afterAll, expect, onTestFinished, test } from "vitest";
import { programa } from "./index.ts";

/** El navegador deja un candado en su carpeta mientras vive, y no arranca otro sobre ella hasta que lo quita. */
const hayNavegador = (carpeta: string) =>
  lstatSync(join(carpeta, "navegador/ventana/SingletonLock"), { throwIfNoEntry: false }) !== undefined;

const SIN_PANTALLA = { ORVELA_DEPURAR: "0", ORVELA_OCULTA: "1" };

/** Se engancha a la ventana en cuanto el navegador deja escrito por dónde. */
async function mirarVentana(patron: string): Promise<Page> {
  const leer = () => globSync(patron).map((chivato) => readFileSync(chivato, "utf8"))[0] ?? "";
  await expect.poll(leer, { interval: 10 }).toContain("\n"); // está vacío un instante, antes de que lo escriba
  const [puerto] = leer().split("\n");
  const navegador = await chromium.connectOverCDP(`http://127.0.0.1:${puerto}`);
  return navegador.contexts()[0]!.pages()[0]!;
}

function estrenarCarpeta(): string {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-arranque-"));
  onTestFinished(() => rmSync(carpeta, { recursive: true, force: true, maxRetries: 5 }));
  return carpeta;
}

const datos = mkdtempSync(join(tmpdir(), "orvela-arranque-"));
afterAll(() => rmSync(datos, { recursive: true, force: true, maxRetries: 5 }));
mkdirSync(join(datos, "navegador/ventana"), { recursive: true });
symlinkSync("el-ordenador-de-antes-1234", join(datos, "navegador/ventana/SingletonLock"));
writeFileSync(join(datos, "arranque.txt"), "viejo\n\n".repeat(250));
const orvela = await programa({ datos, entorno: { ORVELA_RENDIMIENTO: "1" } });

test("si el ordenador ha cambiado de nombre tras un corte de luz, el candado que quedó no estorba", async () => {
  expect(await orvela.pagina.title()).toBe("ORVELA");
});

test("«arranque.txt» guarda los últimos doscientos arranques", () => {
  const lineas = readFileSync(join(datos, "arranque.txt"), "utf8").split("\n");
  expect(lineas).toHaveLength(201);
  expect(lineas.at(-2)).toMatch(/^\d{4}-\d\d-\d\dT[\d:.]+Z · abierta en \d+ ms$/);
  expect(orvela.registro).toMatch(/\[arranque\] base de datos abierta: \d+ ms/);
});

test("una segunda ORVELA cede el sitio a la primera, y quien valida se entera", async () => {
  const abrirOtra = (entorno: Record<string, string>) =>
    spawnSync(process.execPath, ["dist/main/orvela.js"], {
      env: { ...process.env, ORVELA_DATOS: datos, ...entorno },
      encoding: "utf8",
    });
  expect(abrirOtra({})).toMatchObject({ status: 0, stdout: "", stderr: "" });
  expect(abrirOtra({ ORVELA_PRUEBA: "1" })).toMatchObject({
    status: 2,
    stderr: "[ORVELA] Ya hay otra ORVELA abierta: la validación no se ha ejecutado. Ciérrala y repite.\n",
  });
});

test("si se cae el proceso de la página, la interfaz vuelve", async () => {
  await orvela.pagina.evaluate(() => (document.title = "antes"));
  const sesion = await orvela.pagina.context().newCDPSession(orvela.pagina);
  sesion.send("Page.crash").catch(() => {}); // no contesta: ya no hay quien
  await orvela.espera(/la página se ha caído/);
  await orvela.mirar();
  await expect.poll(() => orvela.pagina.title()).toBe("ORVELA");
  await orvela.puente.ajustes.todos();
});

test("cerrar la ventana termina el programa, con lo que se estaba guardando ya guardado", async () => {
  await orvela.pagina.evaluate(() => void window.orvela.ajustes.escribir("perfil_nombre", "Ada"));
  const fin = once(orvela.proceso, "exit");
  await orvela.pagina.close();
  expect(await fin).toEqual([0, null]);
  await orvela.arrancar();
  expect(await orvela.puente.ajustes.todos()).toMatchObject({ perfil_nombre: "Ada" });
});

test("pase lo que pase con el núcleo no queda ningún navegador, y se puede volver a abrir en el acto", async () => {
  expect(hayNavegador(datos)).toBe(true);
  await orvela.matar();
  await orvela.arrancar();
  expect(await orvela.pagina.title()).toBe("ORVELA");
  expect(await orvela.salir()).toBe(0);
  expect(hayNavegador(datos)).toBe(false);
});

test("quien cierra la ventana sin esperar a verla cierra ORVELA, sin más", async () => {
  const datos = estrenarCarpeta();
  const nucleo = spawn(process.execPath, ["dist/main/orvela.js"], {
    env: { ...process.env, ...SIN_PANTALLA, ORVELA_DATOS: datos },
  });
  let quejas = "";
  nucleo.stderr.on("data", (texto) => (quejas += String(texto)));
  const fin = once(nucleo, "exit");
  const ventana = await mirarVentana(join(datos, "navegador/ventana/DevToolsActivePort"));
  const sesion = await ventana.context().newCDPSession(ventana);
  const { targetInfo } = await sesion.send("Target.getTargetInfo");
  // Si pilla al navegador cambiando de página, se olvida de que la cerraban: se vuelve a pulsar, como haría cualquiera.
  const cerrar = () => sesion.send("Target.closeTarget", { targetId: targetInfo.targetId }).catch(() => {});
  void cerrar();
  const insistir = setInterval(() => void cerrar(), 2000);
  expect(await fin).toEqual([0, null]);
  clearInterval(insistir);
  expect(quejas).toBe("");
});

async function abrirConUnNavegadorRebelde(): Promise<[number, string]> {
  const datos = estrenarCarpeta();
  const rebelde = join(datos, "rebelde");
  writeFileSync(rebelde, "#!/bin/sh\n", { mode: 0o755 });
  const nucleo = spawn(process.execPath, ["dist/main/orvela.js"], {
    env: { ...process.env, ...SIN_PANTALLA, ORVELA_DATOS: datos, ORVELA_NAVEGADOR: rebelde },
  });
  const [[estado], quejas] = await Promise.all([once(nucleo, "exit"), text(nucleo.stderr)]);
  return [estado, quejas];
}

async function abrirConLosDatosOcupados(): Promise<void> {
  const carpeta = estrenarCarpeta();
  const otro = new Database(join(carpeta, "orvela.db"));
  otro.exec("CREATE TABLE t (a); BEGIN EXCLUSIVE");
  mkdirSync(join(carpeta, "copias"));
  writeFileSync(join(carpeta, "copias", "de_la_noche_v72.db"), "");
  writeFileSync(join(carpeta, "navegador"), ""); // tampoco se puede abrir la ventana de siempre
  const nucleo = spawn(process.execPath, ["dist/main/orvela.js"], {
    stdio: "ignore",
    env: { ...process.env, ...SIN_PANTALLA, ORVELA_DATOS: carpeta, TMPDIR: carpeta },
  });
  const aviso = await mirarVentana(join(carpeta, "orvela-aviso-*", "DevToolsActivePort"));
  expect(await aviso.title()).toBe("ORVELA no ha podido abrir tus datos");
  const texto = await aviso.locator("body").innerText();
  expect(texto).toContain("Los datos están ocupados por otro programa.");
  expect(texto).toContain(`Tus datos están en:\n${carpeta}\n\nHay copias de seguridad en la subcarpeta «copias».`);
  const fin = once(nucleo, "exit");
  await aviso.close();
  expect(await fin).toEqual([1, null]);
  otro.close();
}

test("si no se pueden abrir la ventana o los datos, insiste, lo explica y termina", async () => {
  const [conElRebelde] = await Promise.all([abrirConUnNavegadorRebelde(), abrirConLosDatosOcupados()]);
  const SE_CIERRA = /^ORVELA no ha terminado de arrancar: El navegador que ORVELA usa de ventana se cierra nada/;
  expect(conElRebelde).toEqual([1, expect.stringMatching(SE_CIERRA)]);
});

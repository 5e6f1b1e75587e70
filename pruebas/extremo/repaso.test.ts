import { chmodSync, mkdtempSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";
import Database from "better-sqlite3";
import { afterAll, beforeAll, expect, test } from "vitest";
import { IaDePrueba } from "../servidorDeIa.ts";
import { programa } from "./index.ts";
import { reparos } from "./reparos.ts";

const ia = new IaDePrueba();
await ia.abrir();
/** La voz del sistema, que aquí no suena: tarda lo que tardaría y escribe el fichero que se le pide. */
const voz = mkdtempSync(join(tmpdir(), "orvela-voz-"));
writeFileSync(
  join(voz, "powershell.exe"),
  `#!/bin/sh
[ -n "$ORVELA_SALIDA" ] && { printf '%02048d' 0 >"$ORVELA_SALIDA"; exit; }
exec sleep 30`,
);
chmodSync(join(voz, "powershell.exe"), 0o755);
afterAll(async () => {
  rmSync(voz, { recursive: true });
  await ia.cerrar();
});

const orvela = await programa({ entorno: { ...ia.entorno, PATH: `${voz}${delimiter}${process.env["PATH"]}` } });
const boton = (name: string | RegExp) => orvela.pagina.getByRole("button", { name, exact: true });
const pulsar = (tecla: string) => orvela.pagina.keyboard.press(tecla);
const hechasHoy = async () => (await orvela.puente.repaso.resumen()).hechasHoy;
const titulo = (texto: string) => orvela.pagina.getByRole("heading", { name: texto, exact: true }).waitFor();

/** El Centro de Control tiene otro «Empezar», y se va despacio. */
async function irAlRepaso(): Promise<void> {
  await orvela.irA("Repaso");
  await titulo("Lo que toca hoy");
}
async function escribirUna(): Promise<string> {
  await boton("Escribir una").press("Enter");
  return orvela.pagina.getByLabel("Anverso").inputValue();
}
const seVaElDialogo = () => orvela.pagina.getByRole("dialog").waitFor({ state: "detached" });

const TARJETAS = 20;

beforeAll(async () => {
  const curso = await orvela.puente.estudios.crear({
    nombre: "2.º de Bachillerato",
    asignaturas: [{ nombre: "Biología", temario: [{ titulo: "La célula", nivel: 0 }] }],
  });
  const [biologia] = await orvela.puente.asignaturas.listar(curso);
  await orvela.puente.ajustes.escribir("repaso_tope_diario", String(4 * TARJETAS)); // las nuevas son una cuarta parte
  for (let i = 1; i <= TARJETAS; i++) {
    await orvela.puente.repaso.crear({
      anverso: `Pregunta ${i}`,
      reverso: `Respuesta ${i}`,
      asignaturaId: biologia!.id,
    });
  }
  await orvela.pagina.reload();
});

test("se repasa con el teclado solo, y un corte no pierde ni una respuesta ni la tarjeta a medio escribir", async () => {
  await irAlRepaso();
  expect(await escribirUna()).toBe("");
  await orvela.pagina.keyboard.insertText("¿Qué es un alelo?");
  await pulsar("Escape");
  await seVaElDialogo();
  await boton("Empezar").press("Enter");
  for (let i = 1; i <= 12; i++) {
    await titulo(`Tarjeta ${i} de ${TARJETAS}`);
    await pulsar("Space");
    await pulsar("4");
  }
  await titulo(`Tarjeta 13 de ${TARJETAS}`);
  // Las doce se contestan antes de que se dé por acabado de teclear.
  await expect.poll(async () => Object.values(await orvela.puente.borradores.leer()).join()).toContain("alelo");
  await orvela.matar();
  ponerApuntes();
  await orvela.arrancar();
  expect(await hechasHoy()).toBe(12);
  await irAlRepaso();
  expect(await escribirUna()).toBe("¿Qué es un alelo?");
  await boton("Dejarlo").press("Enter"); // sólo esto la tira
  await seVaElDialogo();
  expect(await escribirUna()).toBe("");
  await pulsar("Escape");
  await seVaElDialogo();
  await boton("Empezar").press("Enter");
  await titulo("Tarjeta 1 de 8");
});

test("una tecla que se queda apretada, o dos golpes seguidos, valoran una sola tarjeta", async () => {
  const { keyboard } = orvela.pagina;
  await pulsar("Space");
  await boton("Fácil: Ni lo pensé").focus();
  for (let i = 0; i < 5; i++) await keyboard.down("Enter");
  await keyboard.up("Enter");
  await titulo("Tarjeta 2 de 8");
  await expect.poll(() => boton("Ver la respuesta").isVisible()).toBe(true);

  await pulsar("Space");
  await Promise.all([pulsar("4"), pulsar("4"), pulsar("4")]);
  await titulo("Tarjeta 3 de 8");
  await pulsar("Space");
  await boton("Otra vez: No me sonaba").dblclick(); // debajo queda el de ver la respuesta de la siguiente
  await titulo("Tarjeta 4 de 8");
  await expect.poll(() => boton("Ver la respuesta").isVisible()).toBe(true);
  expect(await hechasHoy()).toBe(15);
});

test("la que no sonaba vuelve al final, y una quitada no sale más", async () => {
  await orvela.medidas(900, 380); // poco sitio, como con la letra al doble: la respuesta se ve sin buscarla
  await pulsar("Space");
  const respuesta = (await orvela.pagina.getByText(/^Respuesta \d+$/).boundingBox())!;
  const botones = (await boton("Fácil: Ni lo pensé").boundingBox())!;
  expect(respuesta.y + respuesta.height).toBeLessThan(botones.y);
  await orvela.medidas(1280, 800);
  await expect.poll(() => boton("Fácil: Ni lo pensé").innerText()).toMatch(/\d+ días/);
  await pulsar("4");
  await titulo("Tarjeta 5 de 8");
  await boton("Quitar esta tarjeta").press("Enter");
  await pulsar("4"); // con la pregunta abierta no se valora nada
  await boton("Quitarla").press("Enter");
  for (let i = 5; i <= 7; i++) {
    await titulo(`Tarjeta ${i} de 7`);
    await pulsar("Space");
    await pulsar("4");
  }
  await titulo("Vuelve una que ya ha salido");
  await pulsar("Space");
  await pulsar("4");
  await orvela.pagina.getByText("7 tarjetas repasadas, en 8 vueltas.").waitFor();
  await pulsar("Enter"); // el foco espera en «Volver»
  await titulo("Por hoy ya está");
});

function ponerApuntes(): void {
  const base = new Database(join(orvela.datos, "orvela.db"));
  base.exec(`INSERT INTO apuntes (estudio_id, asignatura_id, tema_id, tipo, titulo, contenido_md)
    SELECT estudio_id, asignatura_id, id, 'resumen', titulo, '${"La célula reparte su ADN. ".repeat(40)}' FROM temas`);
  base.close();
}

test("una palabra de oído se repite sin perder el sitio del teclado, y sin voz en el ordenador va escrita", async () => {
  const base = new Database(join(orvela.datos, "orvela.db"));
  base.exec(`UPDATE tarjetas SET suspendida = 1;
    INSERT INTO vocabulario (id, termino_en, termino_es) VALUES (1, 'ship', 'barco');
    INSERT INTO tarjetas (familia, modo, vocabulario_id, anverso, reverso, vence_en)
    VALUES ('vocabulario', 'escucha', 1, 'ship', 'barco', datetime('now', '-1 day'))`);
  const enQue = () => orvela.pagina.evaluate(() => document.activeElement?.textContent);
  const empezar = async () => {
    await orvela.irA("Biblioteca");
    await irAlRepaso();
    await boton("Empezar").press("Enter");
  };
  await empezar();
  await boton("Repetirla").press("Enter");
  await expect.poll(enQue).toBe("Ver la respuesta");
  await boton("Dejarlo por hoy").press("Enter");

  const programaDeVoz = join(voz, "powershell.exe");
  renameSync(programaDeVoz, `${programaDeVoz}.no`);
  await empezar();
  await orvela.pagina.getByText("ship", { exact: true }).waitFor();
  await orvela.pagina.getByText(/^Este ordenador no tiene ninguna voz .* va escrita\.$/).waitFor();
  await pulsar("Space");
  await orvela.pagina.getByText("barco").waitFor();
  renameSync(`${programaDeVoz}.no`, programaDeVoz);
  expect(await reparos(orvela.pagina)).toEqual([]);
  base.exec("UPDATE tarjetas SET suspendida = 0");
  base.close();
  await boton("Dejarlo por hoy").press("Enter");
});

test("un tema se escucha desde cualquier sección, se calla al bloquear y se guarda", async () => {
  const { pagina, puente } = orvela;
  const losa = pagina
    .locator("section")
    .filter({ has: pagina.getByRole("heading", { name: "Escúchalo en el metro" }) });
  const elegir = (campo: string, opcion: string) =>
    losa.getByLabel(campo, { exact: true }).selectOption({ label: opcion });
  await puente.ia.ponerProveedor("ollama");
  ia.contesta(["Primera idea.", "Segunda idea.", "Tercera idea."].map((idea) => `${idea} `.repeat(40)).join("\n\n"));
  await elegir("Asignatura", "Biología");
  await elegir("Tema", "La célula");
  await boton("Escribir el guion").click();
  await boton("Escucharlo").click();
  await boton("Siguiente").click();
  await pagina.getByText("Sonando · parte 2 de 3.").waitFor();
  await boton("Guardarlo en ORVELA").click();
  await pagina.getByText(/^Guardado como audio-repaso-la-celula/).waitFor();
  expect(await reparos(pagina)).toEqual([]);

  await orvela.irA("Biblioteca");
  await boton("Tramo siguiente").click();
  await pagina.getByText("3 de 3 · Parte 3").waitFor();
  await puente.app.ponerPin({ nuevo: "2468" });
  await puente.app.bloquear().catch(() => {}); // la ventana se recarga sin llegar a contestar
  await pagina.getByRole("heading", { name: "ORVELA está bloqueada" }).waitFor();
  await puente.app.desbloquear("2468");
  expect(await puente.audio.estado()).toMatchObject({ puesto: true, tramo: 2, sonando: false });
});

import { join } from "node:path";
import Database from "better-sqlite3";
import type { Locator } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { CLAVES_DE_PRUEBA, IaDePrueba } from "../servidorDeIa.ts";
import { programa } from "./index.ts";
import { reparosEnClaroYOscuro } from "./reparos.ts";

const ia = new IaDePrueba();
await ia.abrir();
afterAll(ia.cerrar);

const orvela = await programa({ entorno: ia.entorno });
const { puente } = orvela;
const MATERIAS = ["Lengua catalana", "Biología", "Estadística"] as const;

const boton = (name: string) => orvela.pagina.getByRole("button", { name, exact: true });
const elegir = (name: string | RegExp) =>
  orvela.pagina.getByRole("radio", { name, exact: typeof name === "string" }).press("Space");
const abrir = (pestana: string) => orvela.pagina.getByRole("tab", { name: pestana, exact: true }).press("Enter");
const seLee = (texto: string | RegExp) => orvela.pagina.getByText(texto).first().waitFor();
const pregunta = (nombre: string) => orvela.pagina.getByRole("article", { name: nombre, exact: true });
const corregir = (cual: Locator) => cual.getByRole("button", { name: "Corregir", exact: true }).press("Enter");

beforeAll(async () => {
  await puente.estudios.crear({ nombre: "Acceso", asignaturas: [{ nombre: "Ciencias" }] });
  await orvela.pagina.reload();
});

test("se encienden las materias en Ajustes, y la sección empieza por decir qué es la prueba", async () => {
  await orvela.irA("Ajustes");
  await abrir("Estudio");
  for (const materia of MATERIAS) await orvela.pagina.getByRole("checkbox", { name: materia }).press("Space");
  await boton("Ir a Prueba de acceso").press("Enter");
  await seLee("Biología: fase específica, en las opciones B (Ciencias) y C (Ciencias de la Salud); pesa el 25 %");
  await elegir("Biología");
  await orvela.pagina.locator("summary", { hasText: "Apartado 4.3 · Las redes tróficas" }).press("Enter");
  await seLee("«Trófico» quiere decir");
  await boton("Ver la pregunta Práctica 1 · 1A-a en Exámenes").press("Enter");
  // Se entra en la pregunta pedida, lista para escribir.
  await expect
    .poll(() => orvela.pagina.evaluate(() => document.activeElement?.closest("article")?.getAttribute("aria-label")))
    .toBe("Práctica 1 · 1A-a");
});

test("lo escrito y lo puntuado siguen ahí después de mirar otra pestaña, de bloquear y de un corte de luz", async () => {
  const redaccion = "Un barri amb més arbres i menys cotxes.";
  const estaTodo = async () => {
    await elegir("Lengua catalana");
    await abrir("Exámenes");
    await expect.poll(() => pregunta("Práctica 1 · 2b").getByLabel("Tu respuesta").inputValue()).toBe(redaccion);
    expect(await orvela.pagina.getByLabel("Faltas que has contado en esta parte").inputValue()).toBe("3");
    await seLee("1 en blanco");
    // Se ve cuál lleva hecha, y no sólo cuántas.
    await pregunta("Práctica 1 · 1a").getByText("En blanco: no suma ni resta.").waitFor();
    expect(await pregunta("Práctica 1 · 1b").getByRole("button", { name: "Corregir" }).count()).toBe(1);
  };
  await elegir("Lengua catalana");
  await abrir("Exámenes");
  await orvela.pagina.getByLabel("Examen", { exact: true }).selectOption("2026-PR1");
  await pregunta("Práctica 1 · 2b").getByLabel("Tu respuesta").fill(redaccion);
  await orvela.pagina.getByLabel("Faltas que has contado en esta parte").fill("3");
  await pregunta("Práctica 1 · 1a").getByRole("radio", { name: "Dejarla en blanco" }).press("Space");
  await corregir(pregunta("Práctica 1 · 1a"));
  await seLee("En blanco: no suma ni resta.");

  await abrir("Temario");
  await estaTodo();
  await puente.app.ponerPin({ nuevo: "2468" });
  await orvela.bloquearYAbrir();
  await orvela.irA("Prueba de acceso");
  await estaTodo();
  await puente.app.ponerPin({ actual: "2468", nuevo: "" });
  await orvela.matar();
  await orvela.arrancar();
  await orvela.irA("Prueba de acceso");
  await estaTodo();

  await boton("Empezar este examen de nuevo").press("Enter");
  await boton("Sí, empezar de nuevo").press("Enter");
  await expect.poll(() => pregunta("Práctica 1 · 2b").getByLabel("Tu respuesta").inputValue()).toBe("");
  await pregunta("Práctica 1 · 1a").getByRole("button", { name: "Corregir" }).waitFor();
  expect(await boton("Empezar este examen de nuevo").count()).toBe(0);
});

test("una comparación pagada llega aunque se esté mirando otra cosa, y no hay que pagarla dos veces", async () => {
  await puente.ia.guardarClaveDe({ proveedor: "anthropic", clave: CLAVES_DE_PRUEBA.anthropic });
  await elegir("Biología");
  await abrir("Con la inteligencia");
  await orvela.pagina.getByLabel("Pregunta", { exact: true }).selectOption("2026-PR1-1A-c");
  await seLee("En una laguna viven estos seres vivos");
  await orvela.pagina.getByLabel("Tu respuesta para comparar").fill("Aumentan, y las algas también.");
  await boton("Ver lo que costaría").press("Enter");
  let contestar = () => {};
  const esperando = new Promise<void>((seguir) => (contestar = seguir));
  const idea = { cita: "Las algas disminuyen", veredicto: "falta", porque: "Dices que aumentan." };
  ia.contesta(async () => {
    await esperando;
    return JSON.stringify({ puntos: [idea, { ...idea, cita: "El sol sale por el este" }], resumen: "" });
  });
  await boton("Pedirlo").press("Enter");
  await expect.poll(() => ia.peticiones.length).toBe(1);
  await orvela.irA("Repaso");
  contestar();
  await orvela.irA("Prueba de acceso");
  await elegir("Biología");
  await abrir("Con la inteligencia");
  await seLee("Dices que aumentan.");
  await seLee("1 propuesta descartada por no ajustarse a la solución. Por qué:");
  await orvela.reiniciar();
  await orvela.irA("Prueba de acceso");
  await elegir("Biología");
  await abrir("Con la inteligencia");
  await seLee("Dices que aumentan.");
  expect(ia.peticiones).toHaveLength(1);
});

test("un problema de estadística se comprueba con sus números, y vuelve en el repaso con su tabla", async () => {
  await elegir("Estadística");
  await abrir("Por apartado");
  await orvela.pagina.getByLabel("Apartado del temario").selectOption("1.6");
  const problema = pregunta("Práctica 1 · 6a");
  await problema.getByRole("table").waitFor();
  await problema.getByLabel("Tu respuesta").fill("1,96");
  await corregir(problema);
  await problema.getByLabel("Media", { exact: true }).fill("1,96");
  await problema.getByLabel("Desviación típica").fill("1,2");
  await problema.getByRole("button", { name: "Comprobar mis números" }).press("Enter");
  await expect
    .poll(() => problema.getByRole("form", { name: "Comprobar tus números" }).innerText())
    .toMatch(/Coincide con la solución \(1,96\)[^]*Escríbelo con 2 decimales, como la solución/);
  await abrir("Temario");
  await abrir("Por apartado");
  await orvela.pagina.getByLabel("Apartado del temario").selectOption("1.6"); // la solución sigue esperando los puntos
  await problema.getByLabel(/^Tus puntos/).fill("0,5");
  await problema.getByRole("button", { name: "Guardar mi puntuación" }).press("Enter");
  await problema.getByText(/^Te has puesto 0,5 de/).waitFor();
  const base = new Database(join(orvela.datos, "orvela.db"));
  base.exec("DELETE FROM tarjetas WHERE modo NOT LIKE '%:2026-PR1-6a'");
  base.close();
  await orvela.irA("Repaso");
  await boton("Empezar").press("Enter");
  await orvela.pagina.getByRole("region", { name: "La tarjeta" }).getByRole("table").waitFor();
});

test("cada pestaña la puede usar cualquiera, en claro y en oscuro, también en una ventana estrecha", async () => {
  await orvela.medidas(700, 900);
  await orvela.irA("Prueba de acceso");
  const encontrados = await reparosEnClaroYOscuro(orvela.pagina);
  await elegir("Estadística");
  for (const pestana of ["Temario", "Exámenes", "Por apartado", "Repaso", "Con la inteligencia"]) {
    await abrir(pestana);
    await orvela.pagina.getByRole("tabpanel", { name: pestana }).getByRole("heading").first().waitFor();
    encontrados.push(...(await reparosEnClaroYOscuro(orvela.pagina)));
    const seSale = await orvela.pagina.evaluate(() => {
      const hoja = document.querySelector("#contenido")!;
      return hoja.scrollWidth - hoja.clientWidth;
    });
    expect(seSale, pestana).toBeLessThanOrEqual(0);
  }
  expect([...new Set(encontrados)]).toEqual([]);
});

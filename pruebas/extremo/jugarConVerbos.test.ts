import { beforeAll, expect, test } from "vitest";
import { programa } from "./index.ts";

const orvela = await programa();
const { pagina, puente } = orvela;
const boton = (name: string | RegExp) => pagina.getByRole("button", { name, exact: true });
const pulsar = (tecla: string) => pagina.keyboard.press(tecla);
const esperarElFoco = (texto: string) =>
  expect.poll(() => pagina.evaluate(() => document.activeElement?.textContent ?? "")).toContain(texto);

beforeAll(async () => {
  for (const cual of ["modulo", "es", "en"] as const) await puente.verbos.interruptor(cual, true);
  await pagina.reload();
  await orvela.irA("Jugar");
});

async function empezar(juego: string, cuantas: string): Promise<void> {
  await boton(`Jugar: ${juego}`).press("Enter");
  await pagina.getByLabel("Cuántas preguntas").selectOption(cuantas);
  await boton("Empezar").press("Enter");
}

test("una tabla se rellena sin soltar el teclado, y la corrección lleva a su teoría", async () => {
  await empezar("La tabla con agujeros", "5");
  const casillas = pagina.getByRole("table").getByRole("textbox");
  await casillas.first().waitFor();
  const cuantas = await casillas.count();
  for (let i = 0; i < cuantas; i++) {
    await expect.poll(() => casillas.nth(i).evaluate((una) => una === document.activeElement)).toBe(true);
    await pagina.keyboard.type("xxx");
    await pulsar("Enter");
  }
  await pagina.getByText("Lo ha corregido el motor.").waitFor();
  expect(await pagina.getByText(/^✗ no: /).count()).toBe(cuantas);
  await esperarElFoco("Siguiente");
  await pagina.getByText(/^La teoría del apartado /).click();
  await pagina.getByText(/^Fuentes de este apartado: /).waitFor();
  await boton("Dejarlo aquí").press("Enter");
  await pagina.getByText("Has contestado 1: 0 bien y 1 no.").waitFor();
  await esperarElFoco("Volver a los juegos");
  await pulsar("Enter");
  await esperarElFoco("Jugar");
});

test("el tiempo se elige antes que la forma, y los dos se dicen", async () => {
  await empezar("Qué tiempo pide la frase", "5");
  await pagina.getByLabel("Primero, el tiempo").selectOption("futuro simple de indicativo");
  await boton("Comprobar el tiempo").press("Enter");
  await pagina.getByText(/^El tiempo no es ése: /).waitFor();
  await expect.poll(() => pagina.evaluate(() => document.activeElement?.tagName)).toBe("INPUT");
  await pagina.keyboard.type("xxx");
  await pulsar("Enter");
  await pagina.getByText("Lo correcto:").waitFor();
  await boton("Dejarlo aquí").click();
  await boton("Volver a los juegos").click();
});

/** Contesta lo que haya, de la forma que sea, y pasa a la siguiente. */
async function contestarUna(): Promise<void> {
  const mesa = pagina.locator("main");
  const opcion = mesa.getByRole("radio").first();
  const solucion = boton("Ver la solución");
  const comprobar = boton(/^Comprobar/);
  await opcion.or(solucion).or(comprobar).first().waitFor();
  if (await opcion.isVisible()) await pulsar("1");
  else if (await solucion.isVisible()) {
    await pagina.keyboard.type("No lo sé");
    await pulsar("Enter");
    await boton("No me la sabía").press("Enter");
  } else {
    for (const campo of await mesa.getByRole("textbox").all()) await campo.fill("xxx");
    await comprobar.press("Enter");
    const forma = mesa.getByLabel(/^Ahora, la forma/);
    await forma.or(boton("Siguiente")).first().waitFor();
    if (await forma.isVisible()) {
      await forma.fill("xxx");
      await forma.press("Enter");
    }
  }
  await esperarElFoco("Siguiente");
}

test("el examen de tiempos sigue después de un corte de luz y del candado, y dice qué estudiar", async () => {
  await boton("Hacer el examen: Examen de tiempos").press("Enter");
  await boton("Empezar").press("Enter");
  await pagina.getByText(/^1 de \d+$/).waitFor();
  await contestarUna();
  await pulsar("Enter");
  await pagina.getByText(/^2 de \d+$/).waitFor();
  await contestarUna();
  await expect
    .poll(() => puente.borradores.leer())
    .toMatchObject({ "jugar:verbos": expect.stringMatching(/"resultado".+"resultado"/) });

  await puente.app.ponerPin({ nuevo: "2468" });
  await orvela.bloquearYAbrir();
  await seguirJugando();
  await boton("Dejarlo aquí").waitFor();

  await orvela.matar();
  await orvela.arrancar();
  await orvela.abrirElCandado();
  await seguirJugando();
  const deNuevo = orvela.pagina;
  await deNuevo.getByRole("button", { name: "Dejarlo aquí" }).click();
  await deNuevo.getByRole("heading", { name: "Cómo ha ido esta pasada" }).waitFor();
  await deNuevo.getByText(/^(?:Para repasar primero: |En esta pasada acertaste|Para repasar, )/).waitFor();
  await deNuevo.getByText("Lo que no llegó a salir", { exact: true }).waitFor();
  await deNuevo.getByRole("button", { name: "Volver a los juegos" }).click();
  await deNuevo.getByRole("button", { name: "Hacer el examen: Examen de tiempos" }).waitFor();
});

async function seguirJugando(): Promise<void> {
  await orvela.irA("Jugar");
  await orvela.pagina.getByText(/^3 de \d+$/).waitFor();
}

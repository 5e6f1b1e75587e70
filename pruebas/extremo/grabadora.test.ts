import { afterAll, expect, test } from "vitest";
import { PlaudDePrueba } from "../plaudDePrueba.ts";
import { programa } from "./index.ts";
import { reparosEnClaroYOscuro } from "./reparos.ts";

const fabricante = new PlaudDePrueba();
afterAll(() => fabricante.cerrar());
fabricante.poner({
  sesion: false,
  grabaciones: [{ id: "lunes", title: "Biología del lunes", created_at: "2026-03-02T09:05:00Z", duration: 3600 }],
  transcripciones: { lunes: [{ start: 0, speaker: "Marta", text: "La célula es la unidad de la vida." }] },
});
fabricante.desinstalar();
const orvela = await programa({ entorno: fabricante.entorno });
const losa = () => orvela.pagina.locator("#ajuste-plaud");
const boton = (name: string) => losa().getByRole("button", { name, exact: true });

async function abrirConexiones(): Promise<void> {
  await orvela.irA("Ajustes");
  await orvela.pagina.getByRole("tab", { name: "Conexiones" }).click();
}

test("con el teclado: instalar el programa de Plaud, entrar, traer una clase y dejar que busque sola", async () => {
  const { keyboard } = orvela.pagina;
  await orvela.puente.estudios.crear({ nombre: "Curso", asignaturas: [{ nombre: "Biología" }] });
  await abrirConexiones();
  await boton("Instalar").press("Enter");
  // El foco va solo al botón siguiente, porque el que se ha pulsado ya no está.
  await losa().locator("button:focus", { hasText: "Entrar en Plaud" }).waitFor();
  await keyboard.press("Enter");
  const buscar = losa().locator("button:focus:not([aria-busy])", { hasText: "Buscar ahora" });
  await buscar.press("Enter");
  await orvela.pagina.getByText("Ha entrado una clase nueva.").first().waitFor();
  await buscar.waitFor();
  fabricante.averiar("files", "process.exit(3)"); // se ha ido la conexión
  await keyboard.press("Enter");
  await losa().getByText("No se ha podido comprobar si sigue abierta.").waitFor();
  await buscar.waitFor();
  fabricante.averiar("files");
  await keyboard.press("Enter");
  await orvela.pagina.getByText("No hay clases nuevas.").first().waitFor();

  await boton("Que busque sola").press("Enter");
  const minutos = losa().getByLabel("Cada cuántos minutos mira");
  await minutos.fill("121");
  await minutos.press("Enter");
  await losa().getByText("Los minutos tienen que estar entre 1 y 120.").waitFor();
  await minutos.fill("30");
  await minutos.press("Enter");
  await losa().getByText("Cada 30 minutos, y al abrir ORVELA.").waitFor();

  await orvela.medidas(860, 700);
  await expect
    .poll(() => orvela.pagina.evaluate(() => document.querySelector("#contenido")!.scrollWidth <= innerWidth))
    .toBe(true);
  expect(await reparosEnClaroYOscuro(orvela.pagina)).toEqual([]);
});

test("mientras el programa de Plaud no contesta sólo espera su losa, y al cerrar no se queda suelto", async () => {
  await fabricante.callar("files");
  await orvela.reiniciar();
  await abrirConexiones();
  await orvela.pagina.locator("#ajuste-google").getByText("la consola de Google Cloud").waitFor();
  await expect.poll(fabricante.callados).toBeGreaterThan(0);
  await expect.poll(() => losa().getByRole("listitem").count()).toBe(0);
  await orvela.salir();
  await expect.poll(fabricante.callados).toBe(0);
});

import { afterAll, expect, test } from "vitest";
import { CLAVES_DE_PRUEBA, IaDePrueba } from "../servidorDeIa.ts";
import { programa } from "./index.ts";

const ia = new IaDePrueba();
await ia.abrir();
afterAll(ia.cerrar);
const orvela = await programa({ entorno: ia.entorno });
const { pagina } = orvela;
const boton = (name: string | RegExp) => pagina.getByRole("button", { name, exact: typeof name === "string" });
const aviso = (texto: string | RegExp) => pagina.getByText(texto).first().waitFor();
const enfocado = () => pagina.evaluate(() => document.activeElement?.textContent);

async function abrirInteligencia(): Promise<void> {
  await pagina.getByRole("navigation", { name: "Secciones" }).getByRole("button", { name: "Ajustes" }).click();
  await pagina.getByRole("tab", { name: "Inteligencia" }).click();
}

test("quien empieza pega su clave, la prueba y sabe qué arreglar cuando falla", async () => {
  await abrirInteligencia();
  await boton("Google (Gemini)").press("Enter");
  await boton("Probar la conexión").waitFor();
  expect(await boton("Probar la conexión").isDisabled()).toBe(true);

  const clave = pagina.getByLabel("Clave", { exact: true });
  await clave.fill(CLAVES_DE_PRUEBA.openai);
  await clave.press("Enter");
  await aviso("Esa no parece una clave de Google (Gemini). Las suyas empiezan por «AQ.».");

  await clave.fill(` ${CLAVES_DE_PRUEBA.gemini} `);
  await clave.press("Enter");
  await expect.poll(enfocado).toBe("Probar la conexión");
  expect(await clave.inputValue()).toBe("");

  ia.contesta({ status: 401, error: { message: "API key not valid", type: "UNAUTHENTICATED" } });
  await pagina.keyboard.press("Enter");
  await pagina.getByRole("alert").filter({ hasText: "Tu clave de Google no vale." }).waitFor();

  ia.contesta("bien");
  await pagina.keyboard.press("Enter");
  await aviso(/^Conectada\. .+ ha contestado «bien»\.$/);
  expect(await pagina.getByRole("alert").filter({ hasText: "no vale" }).count()).toBe(0);
  expect(await pagina.content()).not.toContain(CLAVES_DE_PRUEBA.gemini);

  await boton("Olvidarla").press("Enter");
  await aviso("¿La olvido? Si no la tienes guardada, habrá que crear otra.");
  await boton("Sí, olvidarla").press("Enter");
  await aviso("Clave olvidada.");
  expect((await orvela.puente.ia.proveedores()).claves.gemini).toBe(false);
});

import { expect, test } from "vitest";
import { paletasDeColor } from "../../comun/aspecto/paletas.ts";
import { indiceDeAjustes } from "../../renderer/Ajustes/Buscador/indice.ts";
import { programa } from "./index.ts";
import { COLORES, ponerColores, reparos } from "./reparos.ts";

const orvela = await programa();
const { pagina } = orvela;

async function abrirAjustes(pestana: string): Promise<void> {
  await orvela.irA("Ajustes");
  await pagina.getByRole("tab", { name: pestana }).click();
}

test("cada ajuste del buscador lleva a su losa, señalada y con el foco", async () => {
  await abrirAjustes("Sistema");
  const buscador = pagina.getByRole("combobox", { name: "Buscar un ajuste" });
  for (const { titulo, ancla, condicion } of indiceDeAjustes) {
    if (condicion || ancla === "ajuste-calidad") continue; // ésta no sale hasta que hay preguntas escritas
    await buscador.fill(titulo);
    await pagina.getByRole("option", { name: titulo }).first().waitFor();
    await buscador.press("Enter");
    const losa = pagina.locator(`#${ancla}.senalada`);
    await losa.waitFor();
    await expect.poll(() => losa.evaluate((e) => e === document.activeElement)).toBe(true);
  }
  await buscador.fill("xilófono");
  await pagina.getByText("Aquí no hay ningún ajuste que se llame así.").waitFor();
  await buscador.press("Escape");
  await expect.poll(() => buscador.inputValue()).toBe("");
});

test("los ajustes los puede usar cualquiera, en todos los temas y en una ventana estrecha", async () => {
  await orvela.puente.ajustes.escribir("animaciones", "ninguna");
  await pagina.reload();
  await orvela.medidas(860, 700);
  const encontrados: string[] = [];
  for (const pestana of ["Tú y el aspecto", "Estudio", "Privacidad", "Inteligencia", "Sistema"]) {
    await abrirAjustes(pestana);
    await expect
      .poll(() => pagina.evaluate(() => document.querySelector("#contenido")!.scrollWidth <= innerWidth))
      .toBe(true);
    encontrados.push(...(await reparos(pagina)).map((reparo) => `${pestana}: ${reparo}`));
    for (const { clave } of paletasDeColor) {
      for (const brillo of ["claro", "oscuro"]) {
        await ponerColores(pagina, `${clave}-${brillo}`);
        const colores = await reparos(pagina, COLORES, "#contenido");
        encontrados.push(...colores.map((reparo) => `${pestana}, ${clave}-${brillo}: ${reparo}`));
      }
    }
  }
  expect(encontrados).toEqual([]);
});

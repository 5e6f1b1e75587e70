import { expect, test } from "vitest";
import { PREGUNTAS_DE_LA_PRUEBA } from "../../main/ingles/prueba/preguntas/index.ts";
import { programa } from "./index.ts";

const orvela = await programa();

async function abrirIdioma(): Promise<void> {
  await orvela.irA("Ajustes");
  await orvela.pagina.getByRole("tab", { name: "Idioma" }).click();
}

/** Contesta y pasa a lo siguiente sin tocar el ratón: el foco está siempre justo antes de las opciones. */
async function contestarConElTeclado(bien: boolean): Promise<void> {
  const { pagina } = orvela;
  const enunciado = await pagina.locator('[role="group"] h3[lang="en"]').textContent();
  const { correcta } = PREGUNTAS_DE_LA_PRUEBA.find((item) => item.enunciado === enunciado)!;
  const elegida = bien ? correcta : (correcta + 1) % 4;
  for (let i = 0; i <= elegida; i += 1) await pagina.keyboard.press("Tab");
  await pagina.keyboard.press("Enter");
  await pagina.getByText(bien ? "Correcta" : "No era ésa").waitFor();
  await pagina.locator("button:focus").press("Enter");
}

test("la prueba de nivel se hace con el teclado, y un corte de luz no se lleva lo contestado", async () => {
  await abrirIdioma();
  await orvela.pagina.getByRole("button", { name: "Empezar la prueba" }).press("Enter");
  for (let i = 0; i < 2; i += 1) await contestarConElTeclado(true);
  await orvela.matar();
  await orvela.arrancar();

  await abrirIdioma();
  await orvela.pagina.getByText("2 de 6 contestadas en esta ronda").waitFor();
  const dejarla = orvela.pagina.getByRole("button", { name: "Dejarla" });
  await dejarla.click(); // sin querer
  await orvela.pagina.getByRole("button", { name: "No", exact: true }).click();
  await dejarla.focus();
  for (let i = 0; i < 4; i += 1) await contestarConElTeclado(true);
  await orvela.pagina.getByText("Ronda de B1: 6 de 6. Seguimos con preguntas de B2.").waitFor();
  for (let i = 0; i < 6; i += 1) await contestarConElTeclado(false);

  await orvela.pagina.getByText("Ya es tu nivel").waitFor();
  await orvela.pagina.getByText("Medido en la prueba del").waitFor();
  await orvela.pagina.getByRole("img", { name: "Tu nivel ha ido de B1 a B1 en 1 punto" }).waitFor();
  expect(await orvela.puente.ingles.nivel()).toMatchObject({ medido: "B1", pruebaEnCurso: null });
});

test("cuánto inglés se elige con las flechas, y se queda puesto", async () => {
  const { pagina } = orvela;
  await pagina.getByRole("radio", { name: "Bilingüe suave" }).focus();
  for (const modo of ["Español", "English", "Bilingüe real"]) {
    await pagina.keyboard.press("ArrowUp");
    await pagina.getByRole("radio", { name: modo, checked: true }).and(pagina.locator(":focus")).waitFor();
  }
  expect(await orvela.puente.ingles.estado()).toMatchObject({ modo: "bilingue_real" });
});

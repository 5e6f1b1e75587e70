import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { ficheroDeOposicion, oposicionDePrueba } from "../oposicionDePrueba.ts";
import { programa } from "./index.ts";

const orvela = await programa();
const enLaBarra = (name: string) => orvela.pagina.getByRole("navigation").getByRole("button", { name, exact: true });

async function abrirEstudio(): Promise<void> {
  await orvela.irA("Ajustes");
  await orvela.pagina.getByRole("tab", { name: "Estudio" }).click();
}

/** Si el buscador general habla de esa sección. De cómo se enciende habla siempre. */
async function seEncuentra(texto: string, entrada: string): Promise<boolean> {
  await orvela.pagina.keyboard.press("Control+k");
  await orvela.pagina.getByRole("combobox", { name: "Qué buscas" }).fill(texto);
  await orvela.pagina.locator(`#hallazgo-guia-ajustes-${entrada}`).waitFor();
  const esta = (await orvela.pagina.locator(`#hallazgo-guia-${entrada}`).count()) === 1;
  await orvela.pagina.keyboard.press("Escape");
  return esta;
}

test("al encender un módulo se ve en todas partes, y al apagarlo se esconde y quien estaba en él vuelve al control", async () => {
  await orvela.puente.estudios.crear({ nombre: "Otro", asignaturas: [] });
  await orvela.puente.estudios.crear({ nombre: "Acceso", asignaturas: [{ nombre: "Biología" }] });
  await orvela.pagina.reload();
  const casos = [
    { modulo: "Encender los tiempos verbales", seccion: "Tiempos verbales", busca: "conjugador", entrada: "verbos" },
    { modulo: "Biología", seccion: "Prueba de acceso", busca: "mayores de 25", entrada: "prueba" },
  ];
  for (const { modulo, seccion, busca, entrada } of casos) {
    await abrirEstudio();
    expect(await enLaBarra(seccion).count(), seccion).toBe(0);
    expect(await seEncuentra(busca, entrada)).toBe(false);
    await orvela.pagina.getByRole("tabpanel").getByText(modulo, { exact: true }).click();
    await enLaBarra(seccion).waitFor();
    expect(await seEncuentra(busca, entrada)).toBe(true);
  }
  await orvela.pagina
    .getByRole("group", { name: "Biología" })
    .getByLabel("Cuenta en la asignatura")
    .selectOption("Biología");
  await expect
    .poll(
      async () =>
        (await orvela.puente.materias.estado()).materias.find(({ clave }) => clave === "biologia")?.asignatura?.nombre,
    )
    .toBe("Biología");

  await orvela.reiniciar();
  await enLaBarra("Tiempos verbales").click();
  await orvela.pagina.getByRole("heading", { name: "Tiempos verbales", level: 1 }).waitFor();
  await orvela.puente.verbos.interruptor("modulo", false);
  await orvela.pagina.getByRole("button", { name: /Curso activo/ }).click();
  await orvela.pagina.getByRole("button", { name: "Otro", exact: true }).click(); // con el curso se vuelve a mirar qué hay encendido
  await orvela.pagina.getByRole("heading", { name: "Centro de Control", level: 1 }).waitFor();
  expect(await enLaBarra("Tiempos verbales").count()).toBe(0);
  expect(await enLaBarra("Prueba de acceso").count()).toBe(1);
});

test("la oposición que te han dado se añade con su fichero, y su sección lleva su nombre", async () => {
  const fichero = join(orvela.datos, "sumas.oposicion");
  writeFileSync(fichero, ficheroDeOposicion());
  await abrirEstudio();
  const boton = (name: string) => orvela.pagina.getByRole("button", { name, exact: true });
  const eleccion = orvela.elegir(fichero);
  await boton("Añadir una oposición").click();
  await eleccion;
  await orvela.pagina.getByText("2 temas · 7 preguntas · 1 examen · glosario de 2 palabras").waitFor();
  expect(await enLaBarra("Auxiliar de sumas").count()).toBe(0);
  await boton("Añadir").click();
  await enLaBarra("Auxiliar de sumas").waitFor();

  const deAntes = oposicionDePrueba();
  writeFileSync(
    fichero,
    ficheroDeOposicion({ ...deAntes, manifest: { ...deAntes.manifest, actualizado: "2025-01-01" } }),
  );
  const otraEleccion = orvela.elegir(fichero);
  await boton("Añadir otra oposición").click();
  await otraEleccion;
  await orvela.pagina.getByText("Ya la tienes, y más nueva: al día del 01-02-2026.").waitFor();
  await boton("Cancelar").click();

  await boton("Quitar").click();
  await boton("Sí, quitarla").click();
  await boton("Añadir una oposición").waitFor();
  expect(await enLaBarra("Auxiliar de sumas").count()).toBe(0);
});

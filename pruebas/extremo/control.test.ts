import { expect, test } from "vitest";
import { hoy } from "../../comun/tiempo/fechas.ts";
import { programa } from "./index.ts";
import { reparosEnClaroYOscuro } from "./reparos.ts";

const orvela = await programa();
const { pagina } = orvela;
const boton = (name: string) => pagina.getByRole("button", { name, exact: true });
const colocadas = () => pagina.locator("[data-losa]").evaluateAll((losas) => losas.map((losa) => losa.dataset.losa));
const enfocado = () => pagina.evaluate(() => document.activeElement?.getAttribute("aria-label"));

test("sin curso dice cómo empezar, y con él, lo que le falta hasta que está", async () => {
  await pagina.getByRole("heading", { name: "Para empezar" }).waitFor();
  await orvela.puente.estudios.crear({ nombre: "Grado", asignaturas: [] });
  await pagina.reload();
  await boton("Ir a la Biblioteca").waitFor();
  await boton("Añadirlas en Estudios").click();
  await boton("Añadir una asignatura").click();
  await pagina.keyboard.insertText("Biología");
  await pagina.keyboard.press("Enter");
  await boton("Biología").waitFor();
  await orvela.irA("Centro de Control");
  await pagina.getByText("Ya tiene asignaturas.").waitFor();
  await boton("No me hace falta").click();
  await expect.poll(() => pagina.getByText("Ya tiene asignaturas.").count()).toBe(0);
});

test("el reloj de estudio se pone en una asignatura, se ve en la cabecera y al pararlo dice qué queda apuntado", async () => {
  await pagina.getByLabel("Qué vas a estudiar").selectOption("Biología");
  await boton("Empezar").click();
  await pagina.getByText("Llevas 0 min.").waitFor();
  await orvela.irA("Estudios");
  await pagina.getByText("Estudiando desde hace 0 min, Biología").waitFor();
  await boton("Parar").click();
  await pagina.getByText("No ha dado tiempo ni a un minuto.").waitFor();
  await orvela.irA("Centro de Control");
  await boton("Empezar").waitFor();
  expect(await orvela.puente.sesion.enMarcha()).toBeNull();
});

test("arriba dice lo primero que toca, y lleva a donde se hace", async () => {
  await orvela.puente.tareas.crear({ titulo: "Leer el tema 2", vence_en: hoy() });
  await pagina.reload();
  await pagina.getByText("Vence hoy.").waitFor();
  // Se tacha sin salir de aquí; si era sin querer, vuelve a estar por hacer.
  await pagina.getByLabel("Leer el tema 2: marcar como hecha").press("Space");
  await pagina.getByText("Todo lo de esta semana está hecho.").waitFor();
  await pagina.getByText("No hay nada que venza hoy").waitFor();
  await pagina.getByLabel("Leer el tema 2: desmarcar").press("Space");
  await pagina.getByText("Queda una esta semana, una para hoy.").waitFor();
  await pagina.getByText("Vence hoy.").waitFor();
  await boton("Ir a Tareas").first().click();
  await expect.poll(() => pagina.getByRole("heading", { level: 1 }).textContent()).toContain("Tareas");
  await orvela.irA("Centro de Control");
});

test("las losas se colocan con el teclado y arrastrando, y así se quedan", async () => {
  await orvela.medidas(1440, 3600); // arrastrar no mueve la página
  await boton("Ordenar").click();
  expect(await colocadas()).toEqual([
    "ahora-mismo",
    "agenda-de-hoy",
    "tareas-de-hoy",
    "repaso-de-hoy",
    "examenes-y-entregas",
    "cuenta-atras",
    "ponerse",
    "que-hago-hoy",
    "lo-que-llevas",
    "metas-de-la-semana",
    "flaquezas",
    "evolucion",
    "ultimo-material",
    "notas-sin-asignatura",
    "lo-del-diario",
    "lo-de-orvela",
    "ingles",
  ]);
  await boton("Subir «Tareas de la semana»").press("Enter");
  await boton("Subir «Tareas de la semana»").press("Enter");
  await expect.poll(enfocado).toBe("Bajar «Tareas de la semana»");
  await boton("Ocultar «Tu última clase»").press("Enter");
  await expect.poll(enfocado).toBe("Volver a enseñar «Tu última clase»");

  const losa = (id: string) => pagina.locator(`[data-losa="${id}"]`);
  await losa("cuenta-atras").dragTo(losa("lo-que-llevas"), { sourcePosition: { x: 60, y: 25 } });
  const queda = [
    "tareas-de-hoy",
    "ahora-mismo",
    "agenda-de-hoy",
    "repaso-de-hoy",
    "examenes-y-entregas",
    "ponerse",
    "que-hago-hoy",
    "lo-que-llevas",
    "cuenta-atras",
    "metas-de-la-semana",
    "flaquezas",
    "evolucion",
    "ultimo-material",
    "notas-sin-asignatura",
    "lo-del-diario",
    "lo-de-orvela",
    "ingles",
  ];
  await expect.poll(colocadas).toEqual(queda);
  await pagina.keyboard.press("Escape");
  await pagina.getByText("Tienes 1 recuadro oculto.").waitFor();

  await pagina.reload();
  await pagina.getByText("Tienes 1 recuadro oculto.").waitFor();
  await expect.poll(() => pagina.getByRole("heading", { name: "Tu última clase" }).count()).toBe(0);
  await boton("Ordenar").click();
  expect(await colocadas()).toEqual(queda);
});

test("con cursos abiertos y ninguno activo se elige con cuál seguir, en vez de empezar de cero", async () => {
  const otro = await orvela.puente.estudios.crear({ nombre: "Idiomas", asignaturas: [] });
  await orvela.puente.estudios.eliminar(otro);
  await pagina.reload();
  await boton("Grado").click();
  await boton("Listo").or(boton("Ordenar")).waitFor();
  expect(await orvela.puente.estudios.activo()).toMatchObject({ nombre: "Grado" });
});

test("con un curso lleno, el Centro de Control lo puede usar cualquiera, en claro y en oscuro", async () => {
  await orvela.puente.ejemplo.ver(true);
  await pagina.reload();
  await pagina.getByText("Las cifras, semana a semana").click();
  await pagina.waitForFunction(() => document.getAnimations().length === 0);
  expect(await reparosEnClaroYOscuro(pagina)).toEqual([]);
});

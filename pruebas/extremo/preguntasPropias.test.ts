import type { Locator } from "playwright-core";
import { expect, test } from "vitest";
import { nombreDeLaPregunta } from "../../comun/materias/procedencia.ts";
import { programa } from "./index.ts";

const orvela = await programa();
const { pagina, puente } = orvela;

/** El sitio de «Dejarla en blanco». */
const EN_BLANCO = 4;

/** Por lo que llevan escrito: con cientos a la vista, por su papel se tarda en encontrarlos más que en pulsarlos. */
const pulsarTodos = async (nombre: string) => {
  const botones = pagina.locator(`button:text-is("${nombre}")`);
  await botones.evaluateAll((todos) => todos.forEach((uno) => (uno as HTMLElement).click()));
  await expect.poll(() => botones.count()).toBe(0);
};

/** De golpe: uno a uno, como se escribe, tardaría un minuto en todos los exámenes. */
const rellenarTodos = (campos: Locator, texto: string) =>
  campos.evaluateAll((todos, valor) => {
    for (const campo of todos) {
      Object.getOwnPropertyDescriptor(Object.getPrototypeOf(campo), "value")!.set!.call(campo, valor);
      campo.dispatchEvent(new Event("input", { bubbles: true }));
    }
  }, texto);

/** Contesta todo lo que hay a la vista, lo corrige, se pone un cero, y da lo que se ha leído en cada momento. */
async function contestarLoQueHay(opcion: number): Promise<string[]> {
  const panel = pagina.getByRole("tabpanel");
  const leer = async () => (await panel.innerText()).replace(/Exámenes oficiales de otros años[^]*/, "");
  const leido = [await leer()];
  await panel.locator("article [role=radiogroup]").evaluateAll((grupos, cual) => {
    for (const grupo of grupos) grupo.querySelectorAll<HTMLElement>("[role=radio]")[cual]!.click();
  }, opcion);
  await rellenarTodos(panel.getByLabel("Tu respuesta"), "Algo que no es");
  await pulsarTodos("Corregir");
  leido.push(await leer());
  await rellenarTodos(panel.getByLabel(/^Tus puntos/), "0");
  await pulsarTodos("Guardar mi puntuación");
  leido.push(await leer());
  await pulsarTodos("Volver a intentarlo");
  return [...leido, await leer()];
}

/** Pasa a los ejercicios que no se habían elegido, y dice si los hay: las lenguas no tienen. */
async function elegirLosOtros(): Promise<boolean> {
  const opcion = pagina.getByRole("radio", { name: /^Opción [AB]:/, checked: false });
  if ((await opcion.count()) > 0) {
    await opcion.press("Space");
    return true;
  }
  for (const [uno, otro] of [
    [/^Cuestión 1/, /^Cuestión 5/],
    [/^Problema 1/, /^Problema 3/],
  ]) {
    const pareja = [uno, otro].map((name) => pagina.getByRole("checkbox", { name: name! }));
    if ((await pareja[0]!.count()) === 0) return false;
    if (!(await pareja[0]!.isChecked())) pareja.reverse();
    for (const casilla of pareja) await casilla.press("Space");
  }
  return true;
}

test("ninguna pregunta escrita por ORVELA dice que es oficial, se haga con ella lo que se haga", async () => {
  const DE_UNA_REGLA = /(?:regla|rúbrica) oficial/gi;
  await puente.estudios.crear({ nombre: "Acceso", asignaturas: [{ nombre: "Ciencias" }] });
  const { materias } = await puente.materias.estado();
  for (const { clave } of materias) await puente.materias.interruptor(clave, true);
  await pagina.reload();
  await orvela.irA("Prueba de acceso");
  for (const { clave, nombre } of materias) {
    await pagina.getByRole("radio", { name: nombre, exact: true }).press("Space");
    await pagina.getByRole("tab", { name: "Exámenes", exact: true }).press("Enter");
    const { examenes, preguntas } = await puente.materias.examenes(clave);
    const leido: string[] = [];
    const suyos = examenes.filter(({ ejercicios }) => ejercicios.length > 0);
    for (const [i, { anio, tribunal }] of suyos.entries()) {
      await pagina.getByLabel("Examen", { exact: true }).selectOption(`${anio}-${tribunal}`);
      leido.push(...(await contestarLoQueHay(0)));
      // Los mismos ejercicios en blanco dicen siempre lo mismo: con los de un examen basta.
      if ((await elegirLosOtros()) || i === 0) leido.push(...(await contestarLoQueHay(EN_BLANCO)));
    }
    const todo = leido.join("\n");
    expect(preguntas.filter(({ id }) => !todo.includes(nombreDeLaPregunta(id)))).toEqual([]);
    expect(todo.replace(DE_UNA_REGLA, "")).not.toMatch(/oficial|(?:examen|pregunta)(?:es|s)? real/i);
  }
});

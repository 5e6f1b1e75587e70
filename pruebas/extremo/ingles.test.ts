import { join } from "node:path";
import Database from "better-sqlite3";
import { afterAll, expect, test } from "vitest";
import { IaDePrueba } from "../servidorDeIa.ts";
import { programa } from "./index.ts";
import { reparos } from "./reparos.ts";

const ia = new IaDePrueba();
await ia.abrir();
afterAll(ia.cerrar);
const orvela = await programa({ entorno: ia.entorno });
const { puente } = orvela;
const boton = (name: string | RegExp) => orvela.pagina.getByRole("button", { name, exact: true });
const esta = (texto: string | RegExp) => orvela.pagina.getByText(texto).first().waitFor();
const pulsar = (tecla: string) => orvela.pagina.keyboard.press(tecla);

const CUANTAS = 6;
const INGLES = ["The good one", "A bad one", "Another bad one", "The worst one"];
const ESPANOL = ["La buena", "Una mala", "Otra mala", "La peor"];

/** Contesta con su cifra la última lista de opciones que se ve: la inglesa o, al comprobarla, la española. */
async function contestar(opcion: string): Promise<void> {
  await esta(opcion);
  const lista = orvela.pagina.getByRole("radiogroup").filter({ hasText: opcion }).last();
  const opciones = await lista.getByRole("radio").allInnerTexts();
  await pulsar(String(opciones.findIndex((texto) => texto.includes(opcion)) + 1));
}
async function contestarEnIngles(opcion: string): Promise<void> {
  await contestar(opcion);
  await esta("Respuesta guardada. ¿La compruebas en español?");
}
const enfocado = (texto: RegExp) =>
  expect.poll(() => orvela.pagina.evaluate(() => document.activeElement?.textContent)).toMatch(texto);

test("las preguntas se pasan al inglés y se contestan y comprueban con el teclado; un corte, el bloqueo o cerrar la ventana no suman ni restan", async () => {
  await puente.ia.ponerProveedor("ollama");
  await puente.ajustes.escribir("animaciones", "ninguna");
  const curso = await puente.estudios.crear({ nombre: "Segundo", asignaturas: [{ nombre: "Biología" }] });
  const [biologia] = await puente.asignaturas.listar(curso);
  const base = new Database(join(orvela.datos, "orvela.db"));
  const meter = base.prepare(
    "INSERT INTO preguntas (estudio_id, asignatura_id, enunciado, opciones, correcta, explicacion) VALUES (?, ?, ?, ?, '0', '')",
  );
  for (let n = 1; n <= CUANTAS; n++) meter.run(curso, biologia!.id, `¿Cuál es la ${n}?`, JSON.stringify(ESPANOL));
  base.close();
  await orvela.pagina.reload();

  await orvela.irA("Examinación");
  await orvela.pagina.getByRole("tab", { name: /Banco/ }).click();
  await orvela.pagina.getByRole("search").getByLabel("Asignatura").selectOption("Biología");
  await esta("Ninguna de esta asignatura tiene todavía versión en inglés. Quedan 6 sin ella.");
  const enIngles = Array.from({ length: CUANTAS }, (_, i) => ({
    id: i + 1,
    enunciado: "Which one?",
    opciones: INGLES,
  }));
  ia.contesta(JSON.stringify({ preguntas: enIngles }));
  await boton("Pasarlas al inglés").press("Enter");
  await esta("De 6, 6 a tu nivel.");
  await esta("6 preguntas tienen versión en inglés y pueden salir en las prácticas.");
  await enfocado(/^En inglés6 preguntas/); // el botón ya no está
  const encontrados = await reparos(orvela.pagina);

  const peticion = { titulo: "Con inglés", modo: "practica", temas: [], cuantas: CUANTAS, ingles: 100 } as const;
  const practica = await puente.examenes.crear(peticion);
  await orvela.pagina.reload();
  const seguirEnLa = async (pregunta: number) => {
    await orvela.irA("Examinación");
    await orvela.pagina.getByText("Con inglés", { exact: true }).click();
    await esta("Pregunta 1 de 6");
    for (let n = 2; n <= pregunta; n++) await pulsar("ArrowRight");
    await esta(`Pregunta ${pregunta} de 6`);
  };
  await seguirEnLa(1);
  const casos = [
    ["The good one", "La buena", "Bien en inglés y en español: cuenta como acierto."],
    ["A bad one", "La buena", /^En español la has acertado: ha sido el idioma\./],
    ["The good one", "La peor", "En inglés la acertaste, pero en español no: cuenta como fallo."],
  ] as const;
  for (const [n, [ingles, espanol, comoHaIdo]] of casos.entries()) {
    await contestarEnIngles(ingles);
    await enfocado(/^Contestarla también en español$/);
    await pulsar("Enter");
    await contestar(espanol);
    await esta(comoHaIdo);
    await pulsar("ArrowRight");
    await esta(`Pregunta ${n + 2} de 6`);
  }
  encontrados.push(...(await reparos(orvela.pagina)));

  await contestarEnIngles("The good one");
  await orvela.matar();
  await orvela.arrancar();
  await seguirEnLa(5);
  await contestarEnIngles("The good one");
  await puente.app.ponerPin({ nuevo: "2468" });
  await orvela.bloquearYAbrir();
  await seguirEnLa(5);
  await esta("Sin comprobar en español: no cuenta ni a favor ni en contra.");
  await pulsar("ArrowRight");
  await esta("Pregunta 6 de 6");
  await contestarEnIngles("The good one");
  await orvela.pagina.close();
  await expect.poll(() => orvela.proceso.exitCode).toBe(0);
  await orvela.arrancar();
  await orvela.abrirElCandado();
  await orvela.irA("Examinación");

  // Cuentan la acertada y la fallada en español: un 5.
  const { examen, fueraDeLaNota } = await puente.examenes.corregir(practica);
  expect([examen.aciertos, examen.fallos, examen.nota]).toEqual([1, 1, 5]);
  expect(fueraDeLaNota).toEqual({ porElIdioma: 1, sinDecidir: 3 });
  expect((await puente.ingles.loQueSeResiste()).enunciados).toMatchObject([{ enunciado_en: "Which one?", veces: 1 }]);
  expect(encontrados).toEqual([]);
});

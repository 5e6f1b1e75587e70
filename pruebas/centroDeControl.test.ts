import { afterAll, beforeAll, beforeEach, expect, onTestFinished, test } from "vitest";
import { PLANO_DEL_PUENTE } from "../bridge/canales.ts";
import { abrirGaleria } from "../tools/galeria/abrirGaleria.ts";
import { nucleoDePrueba } from "./nucleoDePrueba.ts";

// La interfaz entera sobre el núcleo de verdad, con la prueba en medio: decide qué peticiones fallan y cuáles tardan.

const orvela = nucleoDePrueba();
const galeria = await abrirGaleria();
afterAll(() => galeria[Symbol.asyncDispose]());
const { pagina } = galeria;

const pedir = (canal: string, args: unknown[]): Promise<unknown> => {
  const [miembro, operacion] = PLANO_DEL_PUENTE.find((fila) => fila[3] === canal)!;
  const donde = miembro === null ? orvela : orvela[miembro as keyof typeof orvela];
  return (donde as Record<string, (...args: unknown[]) => Promise<unknown>>)[operacion]!(...args);
};
let contestar = pedir;
await pagina.exposeFunction("pedirAlNucleo", (canal: string, args: unknown[]) => contestar(canal, args));

beforeAll(() => orvela.ejemplo.ver(true));
beforeEach(() => void (contestar = pedir));

const estanTodas = () => pagina.getByText("Lo que falta se enumera en").waitFor();

test("la losa que no se puede leer lo dice, y las demás ni se enteran", async () => {
  const fallan = {
    "plan:ahora": "ahora-mismo",
    "plan:tareas-de-la-semana": "tareas-de-hoy",
    "eventos:proximos": "examenes-y-entregas",
    "metas:en-marcha": "metas-de-la-semana",
    "examenes:evolucion": "evolucion",
    "diario:hoy": "lo-del-diario",
  };
  contestar = (canal, args) =>
    canal in fallan ? Promise.reject(new Error("El disco está lleno.")) : pedir(canal, args);
  await galeria.estrenar({ pagina: "entera.html" });
  const conFallo = pagina.locator("[data-losa]").filter({ hasText: "No se ha podido leer: El disco está lleno." });
  const cuales = () => conFallo.evaluateAll((losas) => losas.map((una) => una.dataset["losa"]));
  await expect.poll(cuales).toEqual(Object.values(fallan));

  contestar = pedir;
  await conFallo.first().getByRole("button", { name: "Reintentar" }).click();
  await expect.poll(cuales).toEqual(Object.values(fallan).slice(1));
});

test("al abrirlo nada se mueve de su sitio, en el orden que sea en que contesta el núcleo y aunque tarde la letra", async () => {
  // Con el reloj parado no se acaba la paciencia con la que tarda, por lento que vaya este ordenador.
  await pagina.clock.pauseAt((await pagina.evaluate<number>("Date.now()")) + 60_000);
  onTestFinished(() => pagina.clock.resume());
  let turno = 60;
  contestar = async (canal, args) => {
    const espera = 10 * Math.max(0, turno--); // lo último que se pregunta es lo primero que se contesta
    const respuesta = await pedir(canal, args);
    await new Promise((seguir) => setTimeout(seguir, espera));
    return respuesta;
  };
  const todas = "**/*.woff2";
  await pagina.route(todas, async (ruta) => {
    await new Promise((seguir) => setTimeout(seguir, 1500));
    await ruta.fallback();
  });
  onTestFinished(() => pagina.unroute(todas));
  await pagina.setViewportSize({ width: 1440, height: 2400 });
  await pagina.addInitScript(`
    const movido = [];
    const contar = ({ node, previousRect: antes, currentRect: ahora }) =>
      [node?.textContent.slice(0, 40), antes.y, "→", ahora.y, "alto", antes.height, "→", ahora.height].join(" ");
    const apuntar = (saltos) => {
      for (const { value, hadRecentInput, startTime, sources } of saltos) {
        if (value > 0.001 && !hadRecentInput) movido.push({ value, startTime, que: sources.map(contar) });
      }
    };
    const observador = new PerformanceObserver((lista) => apuntar(lista.getEntries()));
    observador.observe({ type: "layout-shift", buffered: true });
    window.loQueSeHaMovido = () => (apuntar(observador.takeRecords()), movido);
  `);
  await galeria.estrenar({ pagina: "entera.html" });
  await estanTodas();
  await pagina.screenshot(); // lo último que ha llegado no cuenta hasta que se pinta
  expect(await pagina.evaluate("loQueSeHaMovido()")).toEqual([]);
});

test("colocar las losas no borra lo que se había elegido en ellas", async () => {
  await galeria.estrenar({ pagina: "entera.html" });
  await estanTodas();
  const asignatura = pagina.getByLabel("Qué vas a estudiar");
  await asignatura.selectOption("Cuidados básicos");
  const elegida = await asignatura.inputValue();
  await pagina.getByRole("button", { name: "Ordenar" }).click();
  await pagina.getByRole("button", { name: "Bajar «Ponerte a estudiar»" }).click();
  await pagina.getByRole("button", { name: "Listo" }).click();
  await expect.poll(() => pagina.evaluate("document.activeElement.textContent")).toBe("Ordenar");
  expect(elegida).not.toBe("");
  expect(await asignatura.inputValue()).toBe(elegida);
});

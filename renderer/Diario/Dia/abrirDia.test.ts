import { contestar } from "../../../pruebas/puenteDePrueba.ts";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { diario, type EntradaDelDiario } from "../../../bridge/contrato/diario.ts";
import { LARGO_MAXIMO_DEL_DIA } from "../../../comun/cuaderno/limites.ts";
import { AlmacenDeBorradores } from "../../almacenes/index.ts";
import { abrirDia } from "./abrirDia.ts";
import { EN_BLANCO } from "./hojaDelDia.ts";

const HOY = "2026-12-30";

/** Lo que tiene guardado el núcleo, que quita los blancos de los extremos y deja detrás lo que no conoce la pantalla. */
let guardado: EntradaDelDiario | null;
let fallo: string | null;
let guardados: number;

contestar(diario.borrar, () => void (guardado = null));
contestar(diario.guardar, ({ texto, antes, sueno_horas = null, ...entrada }) => {
  guardados += 1;
  if (fallo !== null) throw new Error(fallo);
  if (Number(sueno_horas) > 24) throw new Error("Horas de sueño: tiene que estar entre 0 y 24");
  if (texto.trim().length > LARGO_MAXIMO_DEL_DIA) throw new Error("Lo escrito: pasa de 40000 caracteres");
  const conocido = (antes ?? "").trim();
  const detras = guardado?.texto.startsWith(conocido) ? guardado.texto.slice(conocido.length) : "";
  guardado = { ...guardado, ...entrada, texto: texto.trim() + detras, sueno_horas } as EntradaDelDiario;
  return 1;
});

beforeEach(() => {
  guardado = null;
  fallo = null;
  guardados = 0;
  contestar(diario.dia, () => guardado);
  AlmacenDeBorradores.setState({ borradores: {} });
});
afterEach(() => vi.useRealTimers());

async function abrir() {
  const dia = abrirDia(HOY, () => {});
  await dia.leer();
  return dia;
}
const anadirDesdeFuera = (texto: string) => void (guardado = { ...guardado, texto } as EntradaDelDiario);
const borradores = () => Object.keys(AlmacenDeBorradores.getState().borradores);

test("se guarda solo aunque no se pare de teclear, y un día en blanco no pide nada", async () => {
  const dia = await abrir();
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  dia.cambiar({ texto: "   " });
  await vi.advanceTimersByTimeAsync(5000);
  expect([guardados, borradores()]).toEqual([0, []]);
  for (const letra of "sin parar") {
    dia.cambiar({ texto: dia.estado.getState().hoja.texto.trimStart() + letra });
    await vi.advanceTimersByTimeAsync(300);
  }
  vi.useRealTimers();
  expect(guardados).toBeGreaterThan(0);
  await dia.guardar();
  expect([guardado?.texto, dia.estado.getState().hoja.texto, borradores()]).toEqual(["sin parar", "sin parar", []]);
});

test("lo que llega desde el teléfono se queda detrás de lo que se escribe, una sola vez", async () => {
  const dia = await abrir();
  dia.cambiar({ texto: "En casa. " });
  await dia.guardar();
  anadirDesdeFuera("En casa.\nEn el bus.");
  dia.cambiar({ texto: "En casa. Leyendo." });
  const primera = dia.guardar();
  dia.cambiar({ texto: "En casa. Leyendo un rato." }); // sin esperar a que conteste
  await primera;
  expect(await dia.guardar()).toBe(true);
  dia.cambiar({ texto: `Hoy. ${dia.estado.getState().hoja.texto}` });
  await dia.guardar();
  const junto = "Hoy. En casa. Leyendo un rato.\nEn el bus.";
  expect([guardado?.texto, dia.estado.getState().hoja.texto]).toEqual([junto, junto]);
});

test("un valor que no vale no se lleva por delante lo escrito, y lo que no se guarda vuelve a su hoja", async () => {
  const dia = await abrir();
  dia.cambiar({ texto: "Una página entera", sueno: "78" });
  expect(await dia.guardar()).toBe(true);
  expect(dia.estado.getState()).toMatchObject({
    fallo: "Horas de sueño: tiene que estar entre 0 y 24",
    sonLasHoras: true,
  });
  expect(guardado).toMatchObject({ texto: "Una página entera", sueno_horas: null });

  const larga = "letra ".repeat(7000);
  dia.cambiar({ texto: larga, sueno: "7.5" });
  expect(await dia.guardar()).toBe(false);
  expect(guardado?.texto.length).toBeGreaterThan(39_000);
  expect(dia.estado.getState().hoja.texto).toBe(larga);
  expect(dia.estado.getState().fallo).toContain("no está guardado");

  dia.cambiar({ texto: "Corta otra vez" });
  fallo = "El Diario está cerrado. Pon el PIN para abrirlo.";
  expect(await dia.guardar()).toBe(false);
  fallo = null;
  const otraVez = await abrir();
  expect(otraVez.estado.getState().hoja).toMatchObject({ texto: "Corta otra vez", sueno: "7.5" });
  await otraVez.guardar();
  expect([guardado?.texto, borradores()]).toEqual(["Corta otra vez", []]);
});

test("un día borrado no resucita con lo que esperaba a guardarse", async () => {
  const dia = await abrir();
  dia.cambiar({ texto: "Fuera" });
  await dia.guardar();
  dia.cambiar({ texto: "Fuera del todo" });
  await dia.borrar();
  await dia.guardar();
  expect([guardado?.texto, dia.estado.getState().hoja, borradores()]).toEqual([undefined, EN_BLANCO, []]);
});

test("sobre un día que no se ha podido leer no se guarda nada", async () => {
  anadirDesdeFuera("Lo que había");
  contestar(diario.dia, () => {
    throw new Error("Algo ha fallado por dentro.");
  });
  const dia = await abrir();
  dia.cambiar({ texto: "encima" });
  await dia.guardar();
  expect([dia.estado.getState().lectura, guardado?.texto]).toEqual(["fallida", "Lo que había"]);
});

import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { nucleoDePrueba } from "../../../../pruebas/nucleoDePrueba.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { borrarAjuste } from "../../../datos/index.ts";
import { encenderNoche, noSaltarEstaNoche, saltarEstaNoche } from "./ajustesDeLaNoche.ts";
import { hacerLaNoche, tocaLaNoche } from "./hacerLaNoche.ts";

const orvela = nucleoDePrueba();
const errores = vi.spyOn(console, "error").mockImplementation(() => {});
afterAll(() => errores.mockRestore());

const copiar = async () => {};
const sigue = () => true;
const el = (dia: number, hora: number, minuto = 0) => new Date(2026, 11, dia, hora, minuto);
const LIBRE = 600;

beforeEach(() => {
  borrarAjuste("automatico.ultima_noche");
  noSaltarEstaNoche();
});

test("la noche se pasa una vez al día, desde las tres y sin molestar a nadie", async () => {
  expect(tocaLaNoche(el(30, 2, 59), false, LIBRE)).toBe(false);
  expect(tocaLaNoche(el(30, 3), false, LIBRE - 1)).toBe(false);
  expect(tocaLaNoche(el(30, 3), false, LIBRE)).toBe(true);
  expect(tocaLaNoche(el(30, 8), true, 0)).toBe(true);
  encenderNoche(false);
  expect(tocaLaNoche(el(30, 8), true, 0)).toBe(false);
  encenderNoche(true);

  await hacerLaNoche(copiar, sigue, el(30, 3, 10));
  expect(tocaLaNoche(el(30, 23), true, LIBRE)).toBe(false);
  expect(tocaLaNoche(el(31, 3), false, LIBRE)).toBe(true);
  // Con el reloj puesto bien otra vez, la noche que se pasó «en 2040» no cuenta.
  await hacerLaNoche(copiar, sigue, new Date(2040, 0, 1, 4));
  expect(tocaLaNoche(el(31, 3), false, LIBRE)).toBe(true);

  saltarEstaNoche(el(30, 23));
  expect([el(31, 3), el(31, 8, 59), el(31, 9)].map((cuando) => tocaLaNoche(cuando, true, 0))).toEqual([
    false,
    false,
    true,
  ]);
});

test("una noche que se interrumpe o falla se repite, y se sabe por qué falló", async () => {
  const noche = async () => (await orvela.sistema.avanzado()).noche;
  await hacerLaNoche(copiar, () => false, el(30, 3)); // se ha cerrado el programa mientras copiaba
  expect(await noche()).toMatchObject({ ultima: null, fallo: null });
  await orvela.ejemplo.ver(true);
  await hacerLaNoche(copiar, sigue, el(30, 3));
  await orvela.ejemplo.ver(false);
  expect(await noche()).toMatchObject({ ultima: null, fallo: null });

  const sinSitio = () => Promise.reject(new ErrorDeUso("No queda sitio en el disco."));
  await hacerLaNoche(sinSitio, sigue, el(30, 3));
  expect(await noche()).toMatchObject({
    ultima: null,
    fallo: { dia: "2026-12-30", hora: "03:00", que: "No queda sitio en el disco." },
  });
  await hacerLaNoche(copiar, sigue, el(30, 3, 10));
  expect(await noche()).toMatchObject({ encendido: true, ultima: { hora: "03:10", encolados: 0 }, fallo: null });
});

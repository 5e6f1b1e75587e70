import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { portada } from "../../bridge/contrato/portada.ts";
import { AlmacenDeLaPortada } from "./portada.ts";

/** Cada foto que se empieza a descodificar espera aquí a que la prueba diga si se puede. */
const descodificando: { readonly acabar: () => void; readonly fallar: () => void }[] = [];

beforeAll(() => {
  vi.stubGlobal(
    "Image",
    class {
      src = "";
      decode = () => new Promise<void>((acabar, fallar) => void descodificando.push({ acabar, fallar }));
    },
  );
});
beforeEach(() => void descodificando.splice(0));
afterAll(() => void vi.unstubAllGlobals());

const queSeVe = () => AlmacenDeLaPortada.getState();
const llegan = (cuantas: number) => expect.poll(() => descodificando.length).toBe(cuantas);

test("si llega otra foto mientras se prepara la anterior, se queda la última; y quitarla no la resucita", async () => {
  contestar(portada.soltar, () => Uint8Array.of(1));
  contestar(portada.quitar, () => {});
  const primera = queSeVe().soltar("a");
  await llegan(1);
  const segunda = queSeVe().soltar("b");
  await llegan(2);
  descodificando[1]!.acabar();
  await segunda;
  const { url, imagen } = queSeVe();
  expect(imagen?.src).toBe(url);
  descodificando[0]!.acabar();
  await primera;
  expect(queSeVe()).toMatchObject({ url, imagen });

  const tercera = queSeVe().soltar("c");
  await llegan(3);
  await queSeVe().quitar();
  descodificando[2]!.acabar();
  await tercera;
  expect(queSeVe()).toMatchObject({ url: null, imagen: null });
});

test("una foto dañada en el disco no se puede pintar, pero sí cambiar o quitar", async () => {
  contestar(portada.imagen, () => Uint8Array.of(1));
  const carga = queSeVe().cargar();
  await llegan(1);
  descodificando[0]!.fallar();
  await carga;
  expect(queSeVe()).toMatchObject({ url: expect.stringMatching(/^blob:/), imagen: null });
});

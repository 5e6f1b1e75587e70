import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { portada } from "../../bridge/contrato/portada.ts";
import { AlmacenDeLaPortada } from "./portada.ts";

/** Cada foto que se empieza a abrir espera aquí a que la prueba diga si se puede. */
const abriendose: EventTarget[] = [];

beforeAll(() => {
  vi.stubGlobal(
    "Image",
    class extends EventTarget {
      src = "";
      constructor() {
        super();
        abriendose.push(this);
      }
    },
  );
});
beforeEach(() => void abriendose.splice(0));
afterAll(() => void vi.unstubAllGlobals());

const queSeVe = () => AlmacenDeLaPortada.getState();
const llegan = (cuantas: number) => expect.poll(() => abriendose.length).toBe(cuantas);

test("si llega otra foto mientras se prepara la anterior, se queda la última; y quitarla no la resucita", async () => {
  contestar(portada.soltar, () => Uint8Array.of(1));
  contestar(portada.quitar, () => {});
  const primera = queSeVe().soltar("a");
  await llegan(1);
  const segunda = queSeVe().soltar("b");
  await llegan(2);
  abriendose[1]!.dispatchEvent(new Event("load"));
  await segunda;
  const { url, imagen } = queSeVe();
  expect(imagen?.src).toBe(url);
  abriendose[0]!.dispatchEvent(new Event("load"));
  await primera;
  expect(queSeVe()).toMatchObject({ url, imagen });

  const tercera = queSeVe().soltar("c");
  await llegan(3);
  await queSeVe().quitar();
  abriendose[2]!.dispatchEvent(new Event("load"));
  await tercera;
  expect(queSeVe()).toMatchObject({ url: null, imagen: null });
});

test("una foto dañada en el disco no se puede pintar, pero sí cambiar o quitar", async () => {
  contestar(portada.imagen, () => Uint8Array.of(1));
  const carga = queSeVe().cargar();
  await llegan(1);
  abriendose[0]!.dispatchEvent(new Event("error"));
  await carga;
  expect(queSeVe()).toMatchObject({ url: expect.stringMatching(/^blob:/), imagen: null });
});

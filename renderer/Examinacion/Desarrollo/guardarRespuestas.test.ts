import { contestar } from "../../../pruebas/puenteDePrueba.ts";
import { beforeEach, expect, test } from "vitest";
import { desarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { AlmacenDeBorradores } from "../../almacenes/index.ts";
import { apuntarRespuestas, guardarRespuestas, respuestasSinGuardar } from "./guardarRespuestas.ts";

let llegadas: { readonly texto: string; readonly responder: (vale: boolean | Error) => void }[];

beforeEach(() => {
  llegadas = [];
  AlmacenDeBorradores.setState({ borradores: {} });
  contestar(
    desarrollo.guardar,
    ({ respuestas }) =>
      new Promise((seguir, fallar) => {
        const responder = (vale: boolean | Error) => (vale instanceof Error ? fallar(vale) : seguir(vale));
        llegadas.push({ texto: respuestas.join(), responder });
      }),
  );
});

const escribir = (texto: string) => apuntarRespuestas(7, [texto]);
const llega = async (cuantas: number) => {
  await expect.poll(() => llegadas.length).toBe(cuantas);
  return llegadas.at(-1)!;
};

test("sólo lo que el núcleo dice que tiene deja de estar sin guardar", async () => {
  escribir("Un párrafo");
  const casos = [
    [new Error("El disco está lleno."), { que: "fallo", porque: "El disco está lleno." }, ["Un párrafo"]],
    [false, { que: "cerrado" }, ["Un párrafo"]],
    [true, { que: "guardado" }, undefined],
  ] as const;
  for (const [i, [respuesta, resultado, queda]] of casos.entries()) {
    const guardado = guardarRespuestas(7);
    (await llega(i + 1)).responder(respuesta);
    expect(await guardado).toEqual(resultado);
    expect(respuestasSinGuardar(7)).toEqual(queda);
  }
  expect(await guardarRespuestas(7)).toEqual({ que: "guardado" });
  expect(llegadas).toHaveLength(3);
});

test("lo último espera a lo que está en camino, y lo escrito mientras tanto no se da por guardado", async () => {
  escribir("Primero");
  const uno = guardarRespuestas(7);
  const primera = await llega(1);
  escribir("Primero y segundo");
  const dos = guardarRespuestas(7);
  expect(llegadas).toHaveLength(1);
  primera.responder(true);
  expect(await uno).toEqual({ que: "pendiente" });
  const segunda = await llega(2);
  expect(segunda.texto).toBe("Primero y segundo");
  segunda.responder(true);
  expect(await dos).toEqual({ que: "guardado" });
});

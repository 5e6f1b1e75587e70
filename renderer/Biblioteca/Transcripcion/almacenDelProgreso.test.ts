import { avisar, contestar } from "../../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import { fuentes, type ProgresoDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { AlmacenDelProgreso } from "./almacenDelProgreso.ts";

test("el avance de una grabación no retrocede con una respuesta que llega tarde", async () => {
  const avance = (porcentaje: number) => [{ fuenteId: 4, porcentaje } as ProgresoDeTranscripcion];
  const lento = Promise.withResolvers<ProgresoDeTranscripcion[]>();
  contestar(fuentes.progreso, () => lento.promise);
  const porcentaje = () => AlmacenDelProgreso.getState().porFuente.get(4)?.porcentaje;
  const dejar = [AlmacenDelProgreso.getState().escuchar(), AlmacenDelProgreso.getState().escuchar()];
  avisar(fuentes.alAvanzar, avance(20));
  lento.resolve(avance(10));
  await lento.promise;
  await expect.poll(porcentaje).toBe(20);
  dejar[0]!();
  dejar[0]!(); // dejarlo dos veces no deja sordo al otro
  avisar(fuentes.alAvanzar, avance(30));
  expect(porcentaje()).toBe(30);
  dejar[1]!();
  avisar(fuentes.alAvanzar, avance(40));
  expect(porcentaje()).toBe(30);
});

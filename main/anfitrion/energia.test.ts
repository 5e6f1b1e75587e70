import { expect, test } from "vitest";
import { Energia } from "./energia.ts";

test("un salto del reloj es una siesta, y se sabe cuándo empezó", () => {
  const energia = new Energia();
  const siestas: number[] = [];
  energia.on("despierta", (dormidaDesde) => siestas.push(dormidaDesde));
  const inicio = Date.now();
  const [apurada, despues] = [inicio + 19_000, inicio + 3_600_000];
  for (const ahora of [inicio + 5000, apurada, despues, despues + 5000]) energia.mirarElReloj(ahora);
  expect(siestas).toEqual([apurada]);
});

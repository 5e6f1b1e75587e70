import { uptime } from "node:os";
import { expect, test } from "vitest";
import { Energia } from "./energia.ts";

test("un hueco entre tics es una siesta, y se sabe cuándo empezó; cambiar la hora no lo es", () => {
  const energia = new Energia();
  const siestas: number[] = [];
  energia.on("despierta", (dormidaDesde) => siestas.push(dormidaDesde));
  const [encendido, hora] = [uptime(), Date.now()];
  energia.mirarElReloj(encendido + 40, hora + 40_000); // ha tardado en abrirse
  energia.mirarElReloj(encendido + 45, hora + 7_200_000);
  energia.mirarElReloj(encendido + 64, hora + 59_000);
  energia.mirarElReloj(encendido + 3600, hora + 3_600_000);
  energia.mirarElReloj(encendido + 3605, hora + 3_605_000);
  expect(siestas).toEqual([hora + 59_000]);
});

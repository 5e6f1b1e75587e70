import { setTimeout as esperar } from "node:timers/promises";
import { expect, test, vi } from "vitest";
import { ponerPlazo } from "./plazos.ts";

test("un plazo no se gasta mientras el ordenador duerme", async () => {
  const seAcabo = vi.fn<() => void>();
  const dejarDeContar = ponerPlazo(1500, seAcabo);
  Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 1600); // el reloj corre y el programa no
  await esperar(1);
  expect(seAcabo).not.toHaveBeenCalled();
  dejarDeContar();

  await new Promise<void>((seguir) => void ponerPlazo(20, seguir));
});

import { expect, test } from "vitest";
import { crearTicDeReloj } from "./crearTicDeReloj.ts";
import { angulosDeLasAgujas } from "./hora.ts";

test("el reloj toca al arrancar y 25 ms después de cada minuto, también tras un salto de hora", () => {
  let ahora = Date.UTC(2026, 2, 12, 10, 59, 59, 990);
  let pendiente: { accion: () => void; espera: number } | null = null;
  const toques: number[] = [];
  const tic = crearTicDeReloj(60_000, (hora) => toques.push(hora), {
    ahora: () => ahora,
    programar: (accion, espera) => (pendiente = { accion, espera }),
    cancelar: (temporizador) => {
      if (pendiente === temporizador) pendiente = null;
    },
  });
  const pasar = () => {
    ahora += pendiente!.espera;
    pendiente!.accion();
  };

  tic.arrancar();
  expect(pendiente).toMatchObject({ espera: 35 });
  pasar();
  expect(new Date(toques[1]!).toISOString()).toBe("2026-03-12T11:00:00.025Z");
  expect(pendiente).toMatchObject({ espera: 60_000 });

  ahora = -1; // antes de 1970 el resto sale negativo
  tic.resincronizar();
  expect(pendiente).toMatchObject({ espera: 26 });
  tic.parar();
  expect([tic.enMarcha(), pendiente]).toEqual([false, null]);
});

test("las agujas apuntan donde toca", () => {
  expect(angulosDeLasAgujas(new Date(2026, 2, 12, 15, 30, 30))).toEqual({ horas: 105.25, minutos: 183, segundos: 180 });
});

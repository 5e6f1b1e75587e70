import { expect, test } from "vitest";
import { ponerHuecosEnMedio } from "./huecosEnMedio.ts";

test("la raya que llena el hueco de una frase es lo que hay que completar, aunque cuelgue más que un subrayado", () => {
  const trozos = [
    { str: "El", width: 10, transform: [10, 0, 0, 10, 50, 700] },
    { str: "vuela.", width: 30, transform: [10, 0, 0, 10, 126, 700] },
  ];
  const leer = (
    x: number,
    fin: number,
    ...otras: readonly { x: number; fin: number; abajo: number; arriba: number }[]
  ) =>
    ponerHuecosEnMedio(trozos, [{ x, fin, abajo: 695, arriba: 695.5 }, ...otras])
      .map(({ str }) => str)
      .join("");
  expect(leer(63, 123)).toBe("El ____ vuela.");
  const suma = trozos.map((trozo, i) => ({ ...trozo, str: i === 0 ? "3 +" : "= 5" }));
  const sumar = (x: number, fin: number, encima: typeof trozos = []) =>
    ponerHuecosEnMedio([...suma, ...encima], [{ x, fin, abajo: 700, arriba: 700.5 }])
      .map(({ str }) => str)
      .join("");
  expect(sumar(63, 123)).toBe("3 + ____ = 5");
  expect(sumar(159, 200)).toBe("3 += 5 ____ ");
  // Entre la raya y el punto que acaba la frase no hay espacio.
  expect(
    ponerHuecosEnMedio([trozos[0]!, { ...trozos[1]!, str: "." }], [{ x: 63, fin: 125, abajo: 695, arriba: 695.5 }])
      .map(({ str }) => str)
      .join(""),
  ).toBe("El ____.");
  const escrito = (str: string, x: number, y: number) => ({ str, width: 10, transform: [10, 0, 0, 10, x, y] });
  expect(sumar(159, 200, [escrito("Ver", 159, 702)])).toBe("3 += 5Ver");
  expect(sumar(159, 200, [escrito("2", 175, 691)])).toBe("3 += 52");
  expect(sumar(159, 200, [escrito("El", 150, 691)])).toBe("3 += 5 ____ El");
  // También al empezar y al acabar el renglón, si no hay nada escrito encima.
  expect(leer(0, 47)).toBe(" ____ Elvuela.");
  expect(leer(3, 50), "sin espacio detrás").toBe(" ____ Elvuela.");
  expect(leer(0, 50), "la sangría subrayada de un programa").toBe("Elvuela.");
  // El borde de una tabla, el de una celda vacía y el de una caja no lo son.
  expect(leer(40, 160)).toBe("Elvuela.");
  expect(leer(63, 123, { x: 40, fin: 63, abajo: 695, arriba: 695.5 })).toBe("Elvuela.");
  expect(leer(63, 123, { x: 63, fin: 63.5, abajo: 695, arriba: 710 })).toBe("Elvuela.");
});

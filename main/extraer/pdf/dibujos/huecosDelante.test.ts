import { expect, test } from "vitest";
import { ponerHuecosDelante } from "./huecosDelante.ts";

test("la raya en la que se escribe la letra de cada pareja, o si es verdad, va delante de su pregunta", () => {
  const frases = ["El hielo flota", "La sal arde", "El Nilo es un mar"];
  const trozos = frases.map((str, i) => ({ str, width: 80, transform: [10, 0, 0, 10, 90, 700 - 20 * i] }));
  const rayas = trozos.map(({ transform }) => ({
    x: 50,
    fin: 65,
    abajo: transform[5]! - 1.4,
    arriba: transform[5]! - 1.4,
  }));
  const leer = (...deAhora: typeof rayas) => ponerHuecosDelante(trozos, deAhora).map(({ str }) => str);
  expect(leer(...rayas)).toEqual(frases.flatMap((frase) => ["____ ", frase]));
  // Las de la leyenda de una gráfica van a media altura, y las de una caja llevan sus lados.
  expect(leer(...rayas.map((raya) => ({ ...raya, abajo: raya.abajo + 5, arriba: raya.arriba + 5 })))).toEqual(frases);
  expect(leer(...rayas, { x: 50, fin: 50, abajo: 600, arriba: 720 })).toEqual(frases);
});

test("la raya que empieza una frase por completar no se pierde", () => {
  const trozo = (str: string, x: number, y: number) => ({ str, width: 80, transform: [10, 0, 0, 10, x, y] });
  const leer = (frase: string, abajo: number, ...otras: { x: number; fin: number }[]) =>
    ponerHuecosDelante(
      [trozo("Completa:", 50, 720), trozo(frase, 113, 700)],
      [...otras, { x: 50, fin: 110 }].map((raya) => ({ ...raya, abajo, arriba: abajo })),
    )
      .map(({ str }) => str)
      .slice(1);
  expect(leer("es la capital de Francia.", 699)).toEqual(["____ ", "es la capital de Francia."]);
  // La de una leyenda va a media altura, la de un impreso, delante de un nombre, y la de una tabla sigue en su otra columna.
  expect(leer("es la capital de Francia.", 703)).toEqual(["es la capital de Francia."]);
  expect(leer("Firma", 699)).toEqual(["Firma"]);
  expect(leer("o más veces", 699, { x: 110, fin: 200 })).toEqual(["o más veces"]);
  // La última de la frase puede bajar a otro renglón con su punto.
  const punto = ponerHuecosDelante(
    [trozo("La Luna gira alrededor de la", 50, 720), trozo(".", 110, 700)],
    [{ x: 50, fin: 110, abajo: 699, arriba: 699 }],
  );
  expect(punto.map(({ str }) => str).slice(1)).toEqual(["____", "."]);
  // En una bibliografía, la que va pegada al punto es el autor del libro de antes.
  const libro = trozo(". Otro libro", 90, 700);
  const autor = { x: 50, fin: 90, abajo: 703, arriba: 703 };
  const deLibro = ponerHuecosDelante([trozo("Pla, A. Un libro", 50, 720), libro], [autor]);
  expect(deLibro.map(({ str }) => str)).toEqual(["Pla, A. Un libro", "———", ". Otro libro"]);
});

import { expect, test } from "vitest";
import { apartarFiguras } from "./figurasEnMedio.ts";

const linea = (texto: string, y: number, tam = 10) => ({ texto, tam, x: 50, fin: 300, y, alLado: false, paso: null });

test("la figura, la tabla o la nota que cae en medio de una frase va fuera de ella", () => {
  const [frase, sigue] = ["La absorción crece con la frecuencia y forma", "unos picos en torno a 22 GHz."];
  const [tabla, nota] = ["| a |\n| --- |\n| 1 |", "[3] Sin contar la lluvia que cae en invierno."];
  const pies = ["Figura 2: Las bandas de absorción que tiene el aire", "Table B.1 – Lo que absorbe cada gas del aire"];
  const leer = (paginas: readonly (readonly string[])[], tam = 10) => {
    const lineas = paginas.map((bloques) =>
      bloques.map((texto, i) => linea(texto, 700 - 12 * i, i && texto === sigue ? tam : 10)),
    );
    const { escritas, siguen } = apartarFiguras(
      lineas,
      paginas.map((bloques) => bloques.join("\n\n")),
    );
    return [escritas.map((escrita) => escrita.split("\n\n")), [...siguen]];
  };
  // En lo alto de la página siguiente, al pie de la suya o en medio de ella.
  expect(leer([[frase], ["0 20 40", pies[0]!, sigue, "Fin."]])).toEqual([
    [[frase], [sigue, "0 20 40", pies[0], "Fin."]],
    [0],
  ]);
  expect(leer([["Uno.", frase, tabla, pies[1]!, nota], [sigue]])).toEqual([
    [["Uno.", tabla, pies[1], nota, frase], [sigue]],
    [0],
  ]);
  // La del margen se lee antes que el texto de su página.
  expect(leer([[frase], [nota, sigue, "Fin."]])).toEqual([[[frase], [sigue, nota, "Fin."]], [0]]);
  expect(leer([[frase, tabla, pies[1]!, sigue]])).toEqual([[[`${frase} ${sigue}`, tabla, pies[1]]], []]);
  // Entre una frase y su fórmula tampoco.
  const [anuncia, formula, donde] = [
    `${sigue.slice(0, -1)}, que se calculan así:`,
    "a = f^2 (1)",
    "donde f es la frecuencia.",
  ];
  expect(leer([[frase], [pies[0]!, anuncia, formula, donde, "Fin."]])).toEqual([
    [[frase], [anuncia, formula, donde, pies[0], "Fin."]],
    [0],
  ]);
  expect(leer([[frase, pies[0]!, anuncia, formula, "Fin."]])).toEqual([
    [[`${frase} ${anuncia}`, formula, pies[0], "Fin."]],
    [],
  ]);
  // Entre tres páginas, detrás de la frase entera.
  expect(
    leer([[frase], [pies[0]!, "unos picos que sólo se ven muy bien cuando el aire"], ["lleva agua, que los hace."]]),
  ).toEqual([
    [[frase], ["unos picos que sólo se ven muy bien cuando el aire"], ["lleva agua, que los hace.", pies[0]]],
    [0, 1],
  ]);
  // Detrás de una página que es toda de figuras.
  expect(leer([[frase], [tabla, pies[1]!], [`${sigue} Otra cosa es el agua que lleva.`]])).toEqual([
    [[`${frase} ${sigue}`], [tabla, pies[1]], ["Otra cosa es el agua que lleva."]],
    [],
  ]);
  // En alemán hay pocas minúsculas seguidas, y esa página no es toda de figuras.
  const aleman = "Anschließend entfernt die Prüfung die nun redundante Gleichung aus dem System.";
  const conPrograma = [[frase], [aleman, pies[1]!], [sigue]];
  expect(leer(conPrograma)).toEqual([conPrograma, []]);
  // La palabra partida se junta en la primera.
  expect(
    leer([["La absorción crece con la frecuencia y for-"], [pies[0]!, "ma unos picos en torno a 22 GHz."]]),
  ).toEqual([
    [["La absorción crece con la frecuencia y for\u00adma"], ["unos picos en torno a 22 GHz.", pies[0]]],
    [0],
  ]);
  // Lo que acaba antes de la figura, lo que va en otra letra y una tabla sin pie se quedan como están.
  for (const bloques of [
    [`${frase}.`, pies[0]!, sigue],
    [frase, tabla, sigue],
    [frase, pies[0]!, "Otra cosa es el agua."],
  ]) {
    expect(leer([bloques])).toEqual([[bloques], []]);
  }
  expect(leer([[frase, pies[0]!, sigue]], 8)).toEqual([[[frase, pies[0], sigue]], []]);
  // Los rótulos de un dibujo que está más arriba, pintados al final de su página; los de debajo pueden ser de la frase.
  const conRotulo = (rotulo: string, y: number) =>
    apartarFiguras([[linea(frase!, 60), linea(rotulo, y)], [linea(sigue!, 700)]], [`${frase}\n\n${rotulo}`, sigue!])
      .escritas[0];
  expect(conRotulo("Antena", 500)).toBe(`Antena\n\n${frase}`);
  expect(conRotulo("Antena", 48)).toBe(`${frase}\n\nAntena`);
  expect(conRotulo("f = 22", 500)).toBe(`${frase}\n\nf = 22`);
});

test("la figura que va a un lado del texto no separa la frase que sigue justo debajo por un nombre", () => {
  const [frase, pie] = ["Dos amigos viajan en el tren de Sevilla a", "Figura 1: El tren"];
  const leer = (sigue: string, y: number) =>
    apartarFiguras([[linea(frase!, 700), linea(pie!, 500), linea(sigue, y)]], [[frase, pie, sigue].join("\n\n")])
      .escritas[0];
  for (const sigue of ["Madrid. Uno dice:", "Madrid."]) {
    expect(leer(sigue, 688)).toBe(`${frase} ${sigue}\n\n${pie}`);
    expect(leer(sigue, 450)).toBe([frase, pie, sigue].join("\n\n"));
  }
});

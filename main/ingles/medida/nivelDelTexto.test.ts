import { describe, expect, test } from "vitest";
import { esPalabraCorriente, formasDePalabra } from "./formasDePalabra.ts";
import { limpiarMarcasDeTexto, partirEnFrases } from "./frases.ts";
import { nivelDeLaPregunta, terminosPresentes } from "./nivelDeLaPregunta.ts";
import { nivelDelTexto } from "./nivelDelTexto.ts";

const estructuras = (frase: string) => nivelDelTexto(frase, "C2").medidas.estructuras.map(({ clave }) => clave);

test("una palabra es corriente en cualquiera de sus formas, también con contracción", () => {
  const corrientes =
    "studies stopped running bigger easily well-known don't can't won't shan't I'm you're they'll we've she'd o'clock don’t teacher's might shook shelves";
  expect(corrientes.split(" ").filter((palabra) => !esPalabraCorriente(palabra))).toEqual([]);
  expect(["lest", "albeit", "wharf", "isn"].filter(esPalabraCorriente)).toEqual([]);
  expect(formasDePalabra("constructor")).toEqual(["constructor"]);
});

test("las marcas de un apunte no se leen: títulos, listas y celdas acaban frase, y el código y las fórmulas no cuentan", () => {
  const texto = [
    "## The heart",
    "",
    "- It has **four** [chambers](http://x.y/z)",
    "1. It beats $\\frac{a}{b}$ and costs $5 or $6",
    "| Part | Job |",
    "|---|---|",
    "| Left side | It sends blood out |",
    "```js\nconst no = 1;\n```",
    "Use `sqrt` now! Done",
  ].join("\n");
  expect(partirEnFrases(limpiarMarcasDeTexto(texto)).map((frase) => frase.replaceAll(/\s+/g, " "))).toEqual([
    "The heart.",
    "It has four chambers.",
    "It beats and costs $5 or $6.",
    "Part .",
    "Job .",
    "Left side .",
    "It sends blood out .",
    "Use now!",
    "Done",
  ]);
});

test("cada estructura se reconoce donde está, y no donde sólo lo parece", () => {
  const casos: Record<string, string[]> = {
    "She is tired.": [],
    "He is used to working at night.": [],
    "Water is used to cool the engine.": ["pasiva"],
    "Water is used to bring life.": ["pasiva"],
    "What is the heart made of?": ["pasiva"],
    "Had you seen it?": [],
    "Had I known, I would have stayed.": ["inversion", "modal_perfecto", "presente_perfecto"],
    "Never be late.": [],
    "They haven’t finished.": ["presente_perfecto"],
    "If I had time, I would go.": ["segundo_condicional"],
    "Would you go? If not, stay.": [],
    "It has been raining.": ["perfecto_continuo", "presente_perfecto"],
    "If he were to fall, we would help.": ["were_to", "segundo_condicional"],
  };
  for (const [frase, claves] of Object.entries(casos)) {
    expect([frase, estructuras(frase).toSorted()]).toEqual([frase, claves.toSorted()]);
  }
});

describe("el nivel de un texto", () => {
  test("dice en español qué lo hace pasar del techo, y el nivel en el que sí cabría", () => {
    const doceYMedia = `${"go ".repeat(11)}go. ${"go ".repeat(12)}go.`;
    expect(nivelDelTexto(doceYMedia, "B1").dentro).toBe(true);
    expect(nivelDelTexto(doceYMedia, "A2")).toMatchObject({
      estimado: "B1",
      dentro: false,
      motivos: ["Las frases tienen 12,5 palabras de media; para A2, como mucho 11."],
    });
    const contadas = "awug bwug cwug dwug ewug fwug".split(" ").map((rara) => `The dog saw a ${rara}.`);
    expect(nivelDelTexto(contadas.join(" "), "A2").motivos).toEqual([
      "El 20\u00a0% de las palabras no son de las corrientes (awug, bwug, cwug, dwug, ewug); para A2, como mucho el 12\u00a0%.",
    ]);
    expect(nivelDelTexto("It has been raining since noon.", "B1")).toMatchObject({
      estimado: "B2",
      motivos: ["Usa perfecto continuo (have been + -ing), que es de B2."],
    });
  });

  test("lo demasiado corto no se juzga, y un nombre, unas siglas, un término o un cognado no pesan", () => {
    expect(nivelDelTexto("Hi.", "A1")).toMatchObject({ sinBase: true, estimado: "A1", dentro: true, motivos: [] });
    expect(nivelDelTexto("", "A1").medidas).toMatchObject({ frases: 0, mediaPorFrase: 0 });
    const { medidas } = nivelDelTexto("NASA sent Gagarin the nerve information and a wug.", "A1", {
      terminos: ["nerve ending"],
      original: "La información del paciente",
    });
    expect(medidas).toMatchObject({ palabras: 9, raras: ["wug"], parteRara: null });
  });

  test("las frases sencillas con contracciones son de A1", () => {
    const frases =
      "I'm a student. You're my friend. They'll come at six o'clock. We can't go. She won't eat. I've got a dog. He's ten. It isn't far.";
    expect(nivelDelTexto(`${frases} ${frases}`, "A1")).toMatchObject({ estimado: "A1", motivos: [] });
  });
});

test("en una pregunta cada opción es una frase, y las palabras poco corrientes se cuentan de una en una", () => {
  const pregunta = {
    enunciado: "Which of these animals can fly",
    opciones: ["A wug", "A zorb and a dog", "A quib", "A man"],
  };
  expect(nivelDeLaPregunta(pregunta, "A2")).toMatchObject({
    medidas: { frases: 5, fraseMasLarga: 6 },
    motivos: ["Hay 3 palabras poco corrientes (wug, zorb, quib) en la pregunta; para A2, como mucho 2."],
  });
  expect(terminosPresentes(["Nervio óptico", "retina", "…"], "El nervio optico sale del ojo.")).toEqual([
    "Nervio óptico",
  ]);
});

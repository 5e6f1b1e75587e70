import { expect, test } from "vitest";
import { coloresPreguntados, destacarPagina, loQueSePregunta } from "./destacados.ts";
import { situar, type Trozo } from "./leerDePrueba.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";

test("lo que una frase de un PDF lleva en negrita o subrayado se conserva si se pregunta por ello", () => {
  const casos: readonly (readonly [string, readonly string[]])[] = [
    ["Explica las palabras que aparecen en negrita.", ["negrita"]],
    ["Analitza els sintagmes: les paraules subratllades.", ["subrayado"]],
    ["Put the words in bold in order. Translate the underlined verbs.", ["negrita", "subrayado"]],
    ["1. Subraya el sujeto. 2. Analiza las palabras subrayadas.", ["subrayado"]],
    ["El programa pone el título en negrita.", []],
  ];
  for (const [texto, destacados] of casos) expect(loQueSePregunta([texto])).toEqual(destacados);

  const trozos: readonly Trozo[] = [
    ["Una pregunta 🌙🌙🌙", 50, 90, 10, "negrita"],
    ["El niño vio", 50, 60],
    ["la luna", 110, 60, 10, "negrita"],
    ["grande y a su", 150, 60],
    ["madre.", 50, 48],
  ];
  const lineas = situar(trozos);
  const { markdown } = paginaPdfAMarkdown(lineas, new Map(), null);
  const letras = trozos.flatMap(([texto, x, y]) =>
    Array.from(texto, (str, i) => ({
      str,
      x: x + 5 * i,
      width: 5,
      transform: [10, 0, 0, 10, x + 5 * i, y],
      enColor: texto.startsWith("grande") && i < 6 ? "#ff0000" : "",
    })),
  );
  const rayas = [
    { x: 65, fin: 85, abajo: 58, arriba: 58.5 }, // «niño»
    { x: 40, fin: 400, abajo: 58, arriba: 58.5 }, // la de una tabla
  ];
  const dibujado = { letras, rayas } as unknown as Parameters<typeof destacarPagina>[2];
  expect(destacarPagina(markdown, lineas, dibujado, [])).toBe(markdown);
  expect(destacarPagina(markdown, lineas, dibujado, ["negrita", "subrayado"])).toBe(
    "# Una pregunta 🌙🌙🌙\n\nEl <u>niño</u> vio **la luna** grande y a su madre.",
  );
  const enColor = (pregunta: string) => destacarPagina(markdown, lineas, dibujado, [], coloresPreguntados([pregunta]));
  expect(enColor("Las palabras en rojo son adjetivos.")).toBe(markdown.replace("grande", "**grande**"));
  expect(enColor("Las palabras en azul son adjetivos.")).toBe(markdown);
  // El borde de una tecla no subraya nada, aunque su flecha se pinte con dos signos.
  const tecla = situar([["Pulsa ↩ si dudas.", 50, 60]]);
  const pintadas = Array.from("Pulsa ←↩si", (str, i) => ({
    str,
    width: 5,
    transform: [10, 0, 0, 10, 50 + 5 * i, 60],
  }));
  const borde = { letras: pintadas, rayas: [{ x: 80, fin: 90, abajo: 58, arriba: 58.5 }] };
  const conBorde = borde as unknown as Parameters<typeof destacarPagina>[2];
  expect(destacarPagina("Pulsa ↩ si dudas.", tecla, conBorde, ["subrayado"])).toBe("Pulsa ↩ si dudas.");
  // Si falta un renglón, no se sabe si lo demás destaca de algo.
  const sinTrozos = lineas.map((linea) => ({ ...linea, piezas: linea.piezas?.slice(1) }));
  expect(destacarPagina(markdown, sinTrozos, dibujado, ["negrita"])).toBe(markdown);
  const conOtro = markdown.replace("El niño", "Lo que no se encuentra. El niño");
  expect(destacarPagina(conOtro, lineas, dibujado, ["negrita"])).toBe(conOtro);
});

test("lo que se define al principio de un punto, sin nada que lo separe de lo que es, queda en negrita", () => {
  const leer = (...trozos: readonly Trozo[]) => {
    const lineas = situar(trozos);
    const { markdown } = paginaPdfAMarkdown(lineas, new Map(), null);
    const dibujado = { letras: [], rayas: [] } as unknown as Parameters<typeof destacarPagina>[2];
    return destacarPagina(markdown, lineas, dibujado, []);
  };
  const definir = (termino: string, texto: string) =>
    leer(["•", 50, 90, 10, "negrita"], [termino, 60, 90, 10, "negrita"], [texto, 65 + 5 * termino.length, 90]);
  expect(definir("Entidades", "Son objetos o cosas.")).toBe("- **Entidades** Son objetos o cosas.");
  expect(definir("Entidades:", "Son objetos o cosas.")).toBe("- Entidades: Son objetos o cosas.");
  expect(definir("Entidades", "como las de antes.")).toBe("- Entidades como las de antes.");
});

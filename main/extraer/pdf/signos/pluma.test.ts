import { expect, test } from "vitest";
import { pegarInclinadas, ponerCifras } from "./devolverSignos.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";

test("las letras de una fuente con su propia medida ocupan lo que dice ella", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+Crlt", fontMatrix: [1 / 2048, 0, 0, 1 / 2048, 0, 0] }]]));
  escribir(pluma, "f", [{ unicode: "a", originalCharCode: 97, width: 1024 }], [50, 700]);
  expect(pluma.fin).toBe(55);
});

test("la barra de «ł» y de «ℏ», que está en el sitio del espacio, es de la letra que se pinta encima", () => {
  const fuentes = { texto: { name: "ABCDEF+CMR10" }, deWord: { name: "ABCDEF+Calibri" } };
  const pluma = plumaDe(new Map(Object.entries(fuentes)));
  const letra = (unicode: string) => ({ unicode, originalCharCode: unicode.charCodeAt(0), width: 278 });
  // En las demás, un espacio que no ocupa nada es un espacio.
  escribir(pluma, "deWord", [letra(" "), 278, letra("L")]);
  // Detrás de un espacio de verdad, la «l» lo es.
  escribir(pluma, "texto", [letra(" "), 278, letra("l"), letra(" "), letra("l")]);
  const trozo = { str: "Ll l", fontName: "texto", width: 8, transform: [10, 0, 0, 10, 0, 0] };
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("Lł l");
});

test("la tilde que LaTeX centra sobre su letra no deja un espacio delante, y el de dos palabras se queda", () => {
  const pluma = plumaDe(new Map([["f", { name: "CMR10" }]]));
  const letras = (texto: string) => Array.from(texto, (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  // La tilde va en medio de su letra, que empieza donde acababa la de antes o un espacio más allá.
  const escrito = [
    ...letras("PR"),
    -250,
    ...letras("´"),
    750,
    ...letras("A"),
    -333,
    ...letras("N"),
    -583,
    ...letras("´"),
  ];
  escribir(pluma, "f", [...escrito, 750, ...letras("A")]);
  const trozo = { str: "PR ´A N ´A", fontName: "f", width: 50, transform: [10, 0, 0, 10, 0, 0] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("PR´A N ´A");
  const enDos = ["PR ", "´A N ´A"].map((str) => ({ ...trozo, str }));
  expect(pegarInclinadas(enDos, pluma.pegadas).map(({ str }) => str)).toEqual(["PR", "´A N ´A"]);
  // Si las cuentas no cuadran con las del lector, no se juntan otras dos palabras.
  expect(pegarInclinadas([{ ...trozo, str: "PR AN" }], pluma.pegadas)[0]!.str).toBe("PR AN");
});

test("el espacio sin ancho que Google Docs pone al cambiar de letra no se cuenta entre lo escrito, como hace el lector", () => {
  const pluma = plumaDe();
  const letras = Array.from("la\u200bx", (unicode) => ({
    unicode,
    originalCharCode: 0,
    width: unicode === "\u200b" ? 0 : 500,
  }));
  escribir(pluma, "f", letras);
  expect(pluma.escrito).toBe("lax");
  expect(pluma.letras.at(-1)).toMatchObject({ str: "x", escritas: 2 });
});

import { expect, test } from "vitest";
import { pegarInclinadas } from "./devolverSignos.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";

test("detrás de una letra inclinada de fórmula no hay un espacio, si no es tan ancho como uno", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+NewTXMI" }]]));
  const letra = (unicode: string) => ({ unicode, originalCharCode: unicode.charCodeAt(0), width: 500 });
  const escritas = [
    letra("V"),
    -222,
    letra("a"),
    letra("f"),
    -108,
    letra("a"),
    -300,
    letra("x"),
    letra(","),
    -100,
    letra("y"),
  ];
  escribir(pluma, "f", escritas);
  const trozo = { str: "V af a x, y", fontName: "f", width: 45, transform: [10, 0, 0, 10, 50, 700] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("Vafa x, y");
});

test("en una fórmula, la letra que sigue a una palabra detrás de un espacio encogido no es de ella", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+CMMI10" }]]));
  const [p, a, r, n] = Array.from("parn", (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  escribir(pluma, "f", [p, a, r, -27, a, -162, n]);
  const trozo = { str: "para n", fontName: "f", width: 27, transform: [10, 0, 0, 10, 0, 0] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("para n");
});

test("en una página web, que pinta las letras de una fórmula de una en una, tampoco hay un espacio detrás de «F»", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+KaTeX_Math-Italic" }]]));
  for (const [unicode, x] of [
    ["F", 0],
    ["r", 6.4],
    ["e", 11.4],
    ["x", 19],
  ] as const) {
    escribir(pluma, "f", [{ unicode, originalCharCode: 0, width: 500 }], [x, 0]);
  }
  const trozo = { str: "F re x", fontName: "f", width: 24, transform: [10, 0, 0, 10, 0, 0] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("Fre x");
});

test("en Times, Palatino y Utopia, las letras de una fórmula también se apartan, y las palabras en cursiva siguen separadas", () => {
  const casos = [
    ["Utopia-Italic", "d x", [-123], "dx"],
    ["Utopia-Italic", "gra f o", [-128, -146, -165, -244], "grafo"],
    ["Utopia-Italic", "y d", [-181], "y d"],
    ["NimbusRomNo9L-ReguItal", "y d", [-111], "y d"],
    ["NimbusRomNo9L-ReguItal", "f loat", [-146, 0, 0, 0], "float"],
    ["NimbusRomNo9L-ReguItal", "la f e", [0, -190, -200], "la f e"],
    ["NimbusRomNo9L-Regu", "f l", [-146], "f l"],
    ["Times-Italic", "P or", [-244, -3], "P or"],
    ["LatinModernMath-Regular", "𝑉 𝑎𝑟", [-200], "𝑉𝑎𝑟"],
    ["LatinModernMath-Regular", "× 𝑣", [-160], "× 𝑣"],
  ] as const;
  for (const [name, str, saltos, leido] of casos) {
    const pluma = plumaDe(new Map([["f", { name: `ABCDEF+${name}` }]]));
    const letras = Array.from(str.replaceAll(" ", ""), (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
    const pintado = letras.flatMap((letra, i) => (saltos[i] ? [letra, saltos[i]] : [letra]));
    escribir(pluma, "f", pintado);
    const trozo = { str, fontName: "f", width: 35, transform: [10, 0, 0, 10, 50, 700] };
    expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe(leido);
  }
});

test("si los espacios de un título llegan escritos, un salto pequeño no parte otra palabra, y si no, puede ser uno", () => {
  const casos = [
    ["Bui l d un  a", ["B", -58, "u", 24, "i", -122, "l", -122, "d", -150, " ", 19, "un ", -150, " a"], "Build un  a"],
    ["un PDF visto", ["un PDF", -122, "visto"], "un PDF visto"],
    ["de l a", ["de", -150, "l", -150, "a"], "de l a"],
    // El rótulo de una sola palabra, en la letra de otros que sí llevan espacios
    ["Netw ork", ["N", 22, "e", -43, "t", 33, "w", -121, "o", 11, "r", -10, "k"], "Network", " "],
  ] as const;
  for (const [str, escrito, leido, antes = ""] of casos) {
    const pluma = plumaDe(new Map([["f", { name: "Serif" }]]));
    escribir(
      pluma,
      "f",
      Array.from(antes, (unicode) => ({ unicode, width: 500 })),
    );
    const pintado = escrito.flatMap<unknown>((parte) =>
      typeof parte === "number" ? parte : Array.from(parte, (unicode) => ({ unicode, width: 500 })),
    );
    escribir(pluma, "f", pintado);
    const trozo = { str, fontName: "f", width: 50, transform: [10, 0, 0, 10, 0, 0] };
    expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe(leido);
  }
});

test("en una cursiva de un Mac, que da cada espacio por varios, las palabras siguen separadas", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+Calibri-BoldItalic" }]]));
  const letras = ["o", "f", "\t\r \u00a0", "A"].map((unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  escribir(
    pluma,
    "f",
    letras.flatMap((letra) => [letra, 4]),
  );
  const trozo = { str: "of A", fontName: "f", width: 20, transform: [10, 0, 0, 10, 50, 700] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("of A");
});

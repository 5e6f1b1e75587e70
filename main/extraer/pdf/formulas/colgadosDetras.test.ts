/*
 * Checks that colgarDeSuLetra puts small runs back beside the letter they hang from, or leaves
 * them where they were painted if there is none. It receives the page twice: as trozos, with the
 * small ones after the text, and as single painted letters, whose positions decide. Results are
 * compared as ordered strings, so both the cuts and the order count.
 */
import { expect, test } from "vitest";
import { colgarDeSuLetra } from "./colgadosDetras.ts";

/** Una página con su texto y, pintado detrás, lo que va tras «_» o «^» hasta «|», como los coloca una hoja de estilos. */
function leer(escrito: string): readonly string[] {
  let x = 50;
  const letras = [...escrito.matchAll(/([_^]?)([^_^|]+)\|?/g)].flatMap(([, altura = "", texto = ""]) =>
    Array.from(texto, (str) => {
      const tam = altura ? 8 : 10;
      const letra = { str, width: tam / 2, x, y: altura === "_" ? 698 : altura ? 704 : 700, tam, altura };
      x += letra.width;
      return letra;
    }),
  );
  const trozoDe = (suyas: typeof letras, str: string) => {
    const [{ tam, x: desde, y }, ultima] = [suyas[0]!, suyas.at(-1)!];
    return { str, width: ultima.x + ultima.width - desde, transform: [tam, 0, 0, tam, desde, y], fontName: "f" };
  };
  // El lector junta lo que va a la misma altura, y cada hueco le parece un espacio.
  const juntar = (suyas: typeof letras) =>
    suyas.map(({ str, x: desde }, i) => {
      // In «q_1|q_2|» the first «q» ends at 55 and the second starts at 59, so the second is read
      // as « q»; that space must vanish once «1» goes between them.
      const anterior = suyas[i - 1];
      return anterior && desde - anterior.x - anterior.width > 0.1 ? ` ${str}` : str;
    });
  const texto = letras.filter(({ altura }) => !altura);
  const enFila = [
    ...Map.groupBy(
      letras.filter(({ altura }) => altura),
      ({ altura }) => altura,
    ).values(),
  ];
  const trozos = [texto, ...enFila].map((suyas) => trozoDe(suyas, juntar(suyas).join("").replace(/ +/g, " ")));
  const pintadas = letras.map((letra) => trozoDe([letra], letra.str));
  return colgarDeSuLetra(trozos, pintadas, () => false).map(({ str }) => str);
}

test("los subíndices y los exponentes que una página web pinta detrás de todo su texto vuelven cada uno a su letra", () => {
  expect(leer("q_1|q_2|/r^2| y F_AB| = 0")).toEqual(["q", "1", "q", "2", "/r", "2", "y F", "AB", "= 0"]);
  expect(leer("x_i^2| + 1")).toEqual(["x", "i", "2", "+ 1"]);
  expect(leer("el ^14_6|C y")).toEqual(["el", "14", "6", "C y"]);
  // Lo que no cuelga de ninguna letra se queda donde estaba.
  expect(leer("hoy  _nota")).toEqual(["hoy ", "nota"]);
});

test("una página web muy larga, con miles de subíndices, se lee entera", () => {
  const escribir = (str: string, tam: number, x: number, y: number) => ({
    str,
    width: tam / 2,
    transform: [tam, 0, 0, tam, x, y],
    fontName: "f",
  });
  const alturas = Array.from({ length: 8000 }, (_, i) => 12 * i);
  // Each «2» is 2 below its own «x» and 10 above that of the row before, already too far: the
  // difference in height must be less than the larger size, 10.
  const trozos = [...alturas.map((y) => escribir("x", 10, 50, y)), ...alturas.map((y) => escribir("2", 8, 55, y - 2))];
  expect(colgarDeSuLetra(trozos, trozos, () => false).map(({ str }) => str)).toEqual(alturas.flatMap(() => ["x", "2"]));
});

test("lo que un «lím» lleva debajo no cuelga de sus letras, sea más estrecho o más ancho que él", () => {
  const escribir = (str: string, x: number, width: number, tam = 10, y = 700) => ({
    str,
    width,
    transform: [tam, 0, 0, tam, x, y],
    fontName: "f",
  });
  const letras = [escribir("l", 50, 3), escribir("i", 53, 3), escribir("m", 56, 8)];
  const leer = (...debajo: readonly ReturnType<typeof escribir>[]) =>
    colgarDeSuLetra([escribir("lim", 50, 14), ...debajo], [...letras, ...debajo], () => false).map(({ str }) => str);
  const enPequeno = (str: string, x: number, width: number) => escribir(str, x, width, 7, 694);
  // «→» starts at 54, 1 past the «l», so it counts as touching it; what rules it out is lying
  // under 2 of the «i» and 4 of the «m», over the 1.5 allowed.
  expect(leer(enPequeno("x", 48, 4), enPequeno("→", 54, 6), enPequeno("0", 62, 4))).toEqual(["lim", "x", "→", "0"]);
  // «x» ends at 49, 1 before the «l», but only a digit or a capital may hang from the letter that
  // follows it.
  expect(leer(enPequeno("x", 45, 4), enPequeno("→", 51, 8), enPequeno("∞", 61, 7))).toEqual(["lim", "x", "→", "∞"]);
});

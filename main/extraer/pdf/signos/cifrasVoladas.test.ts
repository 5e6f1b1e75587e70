/*
 * Pins down which digits count as raised, first with glyph heights given by hand and then with
 * outlines written through a pen. In between, it checks that raising touches just the pieces whose
 * position was noted.
 */
import { expect, test } from "vitest";
import { claveDeSitio, naceVolada, ponerVoladas, volar } from "./cifrasVoladas.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";

test("sólo está en alto la cifra que su letra pinta en alto, con su signo; una de estilo antiguo, no, y la de «½», tampoco", () => {
  const corriente = { abajo: 0, arriba: 0.65 };
  const antigua = { abajo: -0.19, arriba: 0.41 };
  const dibujada = { abajo: 5, arriba: 57 };
  const volada = { abajo: 0.24, arriba: 0.63 };
  const comillas = { abajo: 0.45, arriba: 0.7 };
  const menos = { abajo: 0.23, arriba: 0.27 };
  // The minus has the same height in «10−12» and «10−1»: what follows it decides whether it is
  // raised too.
  const casos = [
    ["poder4", [volada], "4"],
    ["en 2023", [antigua], ""],
    ["en 2024", [dibujada], ""],
    ["10−12", [corriente, corriente, menos, volada, volada], "−12"],
    ["10−1", [corriente, corriente, menos, corriente], ""],
    ["25/4", [volada, volada, antigua], ""],
    ["5", [comillas], ""],
  ] as const;
  for (const [escrito, altos, enAlto] of casos) {
    // Heights are matched to digits and minus signs in order, not to characters; when they run
    // out, the first one serves, as for all of «2023».
    const medidos = Array.from(escrito.matchAll(/[\d−]/g), ({ index }, i) => [index, altos[i] ?? altos[0]] as const);
    const altoDe = new Map(medidos);
    // Entre dos letras puede ir lo que se apartan.
    const letras = Array.from(escrito, (unicode, i) => [{ unicode, alto: altoDe.get(i) ?? corriente }, -20]).flat();
    const voladas = letras.filter((_, i) => naceVolada(letras, i, ({ alto }) => alto));
    expect(voladas.map((letra) => (typeof letra === "number" ? "" : letra.unicode)).join(""), escrito).toBe(enAlto);
  }

  const trozo = (str: string, x: number) => ({ str, width: 5, transform: [10, 0, 0, 10, x, 700] });
  const trozos = [trozo("poder", 50), trozo("4", 75), trozo("4", 90), trozo("−1", 110)];
  // Only 75 and 110 are noted, so the second «4», at 90, stays at 700 although its text is the
  // same; the others go up 3.5, to 703.5.
  const voladas = new Map([75, 110].map((x) => [claveDeSitio([10, 0, 0, 10, x, 700]), volar([10, 0, 0, 10, x, 700])]));
  expect(ponerVoladas(trozos, voladas).map(({ transform }) => transform.at(-1))).toEqual([700, 703.5, 700, 703.5]);
});

test("el «−1» de «10⁻¹» que ya nace pequeño está en alto, y el de «10−1», en su renglón", () => {
  const voladasDe = (abajo: number) => {
    const trazado = (desde: number) => ({ path: [0, 0, desde, 1, 0.3, desde + 0.4] });
    const pluma = plumaDe(
      new Map<string, unknown>([
        ["texto", { name: "LibertinusSerif" }],
        ["texto_path_0", trazado(0)],
        ["texto_path_1", trazado(abajo)],
      ]),
    );
    // The minus shares the outline of the full-size digits, so only the last «1» can start higher.
    const letras = Array.from("10−1", (unicode, i) => ({ unicode, fontChar: i < 3 ? "0" : "1", width: 400 }));
    escribir(pluma, "texto", letras);
    return Array.from(pluma.voladas.values(), ([tam, , , , x, y]) => [tam, x, y]);
  };
  // Each glyph advances 4, which puts the minus at 8 and the «1» at 12; both come out smaller and
  // 3.5 up.
  expect(voladasDe(0.3)).toEqual([
    [6.5, 8, 3.5],
    [6.5, 12, 3.5],
  ]);
  expect(voladasDe(0)).toEqual([]);
});

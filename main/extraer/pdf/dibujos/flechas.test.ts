/*
 * Builds small pages by hand, as pieces of text with their position plus lines with an arrow tip,
 * and compares the text read from them. Lying arrows go through escribirFlechas, which also
 * returns the drawing without the lines it wrote; upright ones go through escribirFlechasDePie,
 * which expects the lying arrows to be in the text already. Two further tests cover where the tip
 * comes from: a small drawing or a letter at the end of a line. Distances sit close to the limits
 * in the code, so moving a coordinate can change what a case proves.
 */
import { expect, test } from "vitest";
import type { Dibujado } from "./dibujos.ts";
import { puntaDe } from "./puntas.ts";
import type { Raya } from "./trazados.ts";
import { escribirFlechas } from "./flechas.ts";
import { escribirFlechasDePie } from "./flechasDePie.ts";
import { ponerPuntasDeLetra, sinPuntasDeLetra } from "./puntasDeLetra.ts";

test("las flechas dibujadas de una reacción van entre lo que reacciona y lo que sale, y la de un eje no se escribe", () => {
  const trozo = (str: string, x: number, y = 0, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, 700 + y],
  });
  const raya = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: 700 + y, arriba: 700 + y });
  // The second and third overlap, point opposite ways and are 1.4 apart, under the 4 of an
  // equilibrium, so they become one «⇌». The last is 40 above the text and finds no neighbour.
  const [hacia, arriba, abajo, eje] = [raya(74, 92, 2.5), raya(124, 142, 3.2), raya(129, 137, 1.8), raya(50, 75, 40)];
  const rayas = [hacia, arriba, abajo, eje, raya(50, 200, -20)];
  const dibujado = {
    rayas,
    flechas: new Map(rayas.slice(0, 4).map((una) => [una, una === abajo ? "←" : "→"])),
  } as unknown as Dibujado;
  // The small «2» belongs to «O2»: the arrow has to come after it, although the larger piece is
  // the one taken as neighbour.
  const trozos = [trozo("O2", 50), trozo("2", 64, -2, 7), trozo("B", 97), trozo("C", 112), trozo("D", 148)];
  const [escritos, { rayas: quedan }] = escribirFlechas(trozos, dibujado);
  expect(escritos.map(({ str }) => str)).toEqual(["O2", "2", "→", "B", "C", "⇌", "D"]);
  // Only the two reactions leave the drawing; the axis and the line without a tip stay in it.
  expect(quedan).toEqual(rayas.slice(3));
});

test("la flecha de una reacción llega a la sustancia aunque el nombre que lleva debajo la aleje, y en un esquema no", () => {
  const trozo = (str: string, x: number, y: number, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  });
  // «CO2» starts 29 after the end of this line, beyond the 20 allowed to a neighbour of size 10.
  // It is accepted only through the name below, which allows up to 6 letters of distance.
  const raya: Raya = { x: 65, fin: 80, abajo: 3, arriba: 3 };
  const dibujado = { rayas: [raya], flechas: new Map([[raya, "→"]]) } as unknown as Dibujado;
  const leer = (...trozos: readonly ReturnType<typeof trozo>[]) =>
    escribirFlechas(trozos, dibujado)[0].map(({ str }) => str);
  const nombre = trozo("dióxido de carbono", 85, -10, 7);
  expect(leer(trozo("C", 55, 0), trozo("CO2", 109, 0), nombre)).toEqual(["C", "→", "CO2", nombre.str]);
  // «Obra» stands in the same place but does not have the form of a formula, and «C» alone has no
  // sum that would justify a one-sided arrow.
  expect(leer(trozo("C", 55, 0), trozo("Obra", 109, 0), nombre)).toEqual(["C", "Obra", nombre.str]);
});

test("la flecha de una reacción se escribe aunque detrás o delante no haya nada, o lo de al lado quede más bajo", () => {
  const trozo = (str: string, x: number, y = 0) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] });
  const leer = (raya: Partial<Raya>, ...trozos: readonly ReturnType<typeof trozo>[]) => {
    const suya: Raya = { x: 95, fin: 115, abajo: 2.5, arriba: 2.5, ...raya };
    const dibujado = { rayas: [suya], flechas: new Map([[suya, "→"]]) } as unknown as Dibujado;
    return escribirFlechas(trozos, dibujado)[0].map(({ str }) => str);
  };
  expect(leer({}, trozo("Benceno + Br", 30))).toEqual(["Benceno + Br", "→"]);
  expect(leer({}, trozo("Fuerza", 60))).toEqual(["Fuerza"]);
  // Something further along the same line, even out of reach, means that the right side is not
  // empty, so the arrow is not written.
  expect(leer({}, trozo("Benceno + Br", 30), trozo("lejos", 200))).toEqual(["Benceno + Br", "lejos"]);
  expect(leer({}, trozo("CaCO3 + 2 HCl", 25))).toEqual(["CaCO3 + 2 HCl", "→"]);
  // It ends at 70, 25 before the arrow, too far to be its neighbour. When the reaction follows the
  // arrow, what lies before it does not count against it.
  const otraColumna = trozo("con otro texto", 0);
  expect(leer({}, otraColumna, trozo("2 CO2 + H2O", 120))).toEqual([otraColumna.str, "→", "2 CO2 + H2O"]);
  expect(leer({}, trozo("Fuerza", 120))).toEqual(["Fuerza"]);
  const [antes, despues] = [trozo("Br", 80, -7), trozo("HBr", 120, -2)];
  // With a gap of 5 before the arrow and the next piece starting 5 after it, the height tolerance
  // grows from 0.3 to 0.8 of the letter size. Without that, «Br», 7 below the origin, would be
  // missed.
  expect(leer({ hueco: 5, sigue: [120, -2] }, antes, despues)).toEqual(["Br", "→", "HBr"]);
  expect(leer({ hueco: -60, sigue: [20, -40] }, antes, despues)).toEqual(["Br", "HBr"]);
});

test("las flechas llevan de un nombre al siguiente se pinten en el orden que se pinten", () => {
  // Each name is 15 wide and each arrow starts 2 after one, so the end of one link is the start of
  // the next. «y» has no place here and falls to 150, past the end of the chain at 136, so it must
  // stay out of the sorting.
  const sitios = { uno: 0, dos: 40, tres: 80, seis: 120 };
  const rayas = [17, 57, 97].map((x): Raya => ({ x, fin: x + 20, abajo: 2.5, arriba: 2.5 }));
  const dibujado = { rayas, flechas: new Map(rayas.map((raya) => [raya, "→"])) } as unknown as Dibujado;
  for (const orden of ["dos uno tres seis", "tres dos uno seis", "seis tres uno dos", "uno tres seis dos"]) {
    const trozos = [...orden.split(" "), "y"].map((str) => {
      const x = sitios[str as keyof typeof sitios] ?? 150;
      return { str, width: 15, transform: [10, 0, 0, 10, x, 0] };
    });
    const escritos = escribirFlechas(trozos, dibujado)[0].map(({ str }) => str);
    expect(escritos.join(" "), orden).toBe("uno → dos → tres → seis y");
  }
});

test("lo que se escribe encima o debajo de una flecha, en la letra del texto, va con ella", () => {
  const trozo = (str: string, x: number, y = 0, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  });
  const raya: Raya = { x: 58, fin: 92, abajo: 2.5, arriba: 2.5 };
  const dibujado = { rayas: [raya], flechas: new Map([[raya, "→"]]) } as unknown as Dibujado;
  const trozos = [
    trozo("A", 50),
    trozo("H", 68, 7),
    trozo("2", 73, 5, 7),
    trozo("170", 61, -7),
    trozo("K", 79, -7),
    trozo("B", 95),
  ];
  // «170» ends at 76 and «K» starts at 79: a gap of 3, over 0.2 of the letter size, becomes a
  // space. «H» and its «2» touch, so they are joined.
  expect(escribirFlechas(trozos, dibujado)[0].map(({ str }) => str)).toEqual(["A", "→^H2_(170 K)", "B"]);
  // «sol» would fit above the arrow, but «del» is only 3 away and starts outside it. That makes it
  // part of another line of text, so neither word is taken as a label.
  const conOtroRenglon = [trozo("del", 45, 11.5), trozo("sol", 63, 11.5), trozo("A", 50), trozo("B", 95)];
  expect(escribirFlechas(conOtroRenglon, dibujado)[0].map(({ str }) => str)).toEqual(["del", "sol", "A", "→", "B"]);
});

test("las dos flechas de un diagrama que van y vuelven no son un equilibrio, y lo pequeño que llevan encima es suyo", () => {
  const trozo = (str: string, x: number, y = 0, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  });
  // They are 6 apart: under 8, so they form a pair, but not under 4, so the sign is «⇄». Their
  // mean height, 2.5, is what gets compared with the letters.
  const [ida, vuelta]: readonly Raya[] = [5.5, -0.5].map((y) => ({ x: 58, fin: 82, abajo: y, arriba: y })) as Raya[];
  const dibujado = {
    rayas: [ida, vuelta],
    flechas: new Map([
      [ida, "→"],
      [vuelta, "←"],
    ]),
  } as unknown as Dibujado;
  const trozos = [trozo("A", 50), trozo("B", 85), trozo("f", 68, 8, 7), trozo("s", 68, -7, 7)];
  expect(escribirFlechas(trozos, dibujado)[0].map(({ str }) => str)).toEqual(["A", "⇄^f_s", "B"]);
});

test("lo que señala una raya lo dice su punta, y un dibujo más grande o más lejos no lo es", () => {
  const raya = { x: 50, fin: 70, abajo: 700, arriba: 700 };
  // Here y is the middle of the drawing, and it is turned into the lower edge that puntaDe
  // receives.
  const punta = (x: number, y: number, ancho: number, alto = ancho) =>
    puntaDe(raya, { x, y: y - alto / 2, ancho, alto });
  // In order: at the right end, at the left end, too large, halfway along, 6 too high, and almost
  // flat.
  expect([
    punta(67, 700, 4),
    punta(49, 700, 4),
    punta(67, 700, 12),
    punta(58, 700, 4),
    punta(67, 706, 4),
    punta(66, 699.5, 4, 0.4),
  ]).toEqual(["→", "←", "", "", "", ""]);
  const dePie = { x: 50, fin: 50, abajo: 680, arriba: 700 };
  // These heights are lower edges, so 696 reaches exactly the top of the line at 700.
  const alPie = [680, 696, 690].map((y) => puntaDe(dePie, { x: 48, y, ancho: 4, alto: 4 }));
  expect(alPie).toEqual(["↓", "↑", ""]);
});

test("las flechas que bajan en un diagrama conmutativo van, con su nombre, entre los dos renglones que unen", () => {
  const trozo = (str: string, x: number, y: number, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  });
  // Both feet are at 12, so the two arrows share one inserted row, placed before the «0» that
  // opens the lower line and not before «C».
  const bajan = [52.5, 92.5].map((x): Raya => ({ x, fin: x, abajo: 12, arriba: 36 }));
  const suelta: Raya = { x: 200, fin: 200, abajo: 112, arriba: 136 };
  const dibujado = { flechas: new Map([...bajan, suelta].map((raya) => [raya, "↓"])) } as unknown as Dibujado;
  const arriba = [trozo("A", 50, 40), trozo("→", 60, 40), trozo("B", 90, 40)];
  const abajo = [trozo("0", 20, 0), trozo("→", 30, 0), trozo("C", 50, 0), trozo("→", 60, 0), trozo("D", 90, 0)];
  // «f» ends 3 to the left of its arrow; «g» starts 2.5 to the right of the other, and the «2»
  // follows it without a gap, so it joins the same label.
  const nombres = [trozo("f", 46, 22, 7), trozo("g", 95, 22, 7), trozo("2", 98.5, 20, 5)];
  // Una raya con punta entre dos letreros de un plano no es de ningún diagrama.
  const plano = [trozo("Norte", 190, 140), trozo("Sur", 195, 100)];
  const escritos = escribirFlechasDePie([...arriba, ...abajo, ...nombres, ...plano], dibujado);
  expect(escritos.map(({ str }) => str).join(" ")).toBe("A → B ↓ f ↓ g 2 0 → C → D Norte Sur");
});

test("la punta de una flecha puede ser una letra, al final de su raya", () => {
  const rayas: readonly Raya[] = [
    { x: 10, fin: 40, abajo: 50, arriba: 50 },
    { x: 5, fin: 5, abajo: 10, arriba: 45 },
  ];
  const letra = (str: string, fontName: string, x: number, y: number) => ({
    str,
    fontName,
    transform: [9, 0, 0, 9, x, y],
  });
  // The first two letters lie on the end of a line and in the font of the tips. The third has the
  // same character as the first but another font, so it must survive as text.
  const items = [letra("/", "puntas", 40, 50), letra("\u000f", "puntas", 5, 10), letra("/", "texto", 70, 50)];
  const nombreDe = (nombre: string) => (nombre === "puntas" ? "ABCDEF+XYATIP10" : "ABCDEF+CMR10");
  const { flechas } = ponerPuntasDeLetra(
    items as unknown as Parameters<typeof ponerPuntasDeLetra>[0],
    { rayas, flechas: new Map() } as unknown as Dibujado,
    nombreDe,
  );
  expect([...flechas]).toEqual([
    [rayas[0], "→"],
    [rayas[1], "↓"],
  ]);
  const escritos = items.map((item) => ({ ...item, width: 9 }));
  expect(sinPuntasDeLetra(escritos, nombreDe)).toEqual(escritos.slice(2));
});

/*
 * Checks when juntarJustificadas turns the stretched words of a justified line back into one line
 * and when it leaves them as table cells. Fragments are placed by hand at size 10, mostly five
 * units per character, so where a text ends follows from its length. Most cases put a second line
 * below whose end either matches or misses that of the candidate; the tolerance is 1.5 units.
 */
import { expect, test } from "vitest";
import { juntarJustificadas } from "./justificados.ts";

test("un renglón justificado con pocas palabras no son celdas si otro de su columna las lleva juntas", () => {
  // A fragment counts as beside the previous one when both share y, so they must be listed line by
  // line from left to right. The result marks with a bar what stayed separate.
  const leer = (...trozos: readonly (readonly [texto: string, x: number, y: number])[]) =>
    juntarJustificadas(
      trozos.map(([texto, x, y], i) => {
        const alLado = trozos[i - 1]?.[2] === y;
        const sitio = { texto, x, fin: x + 5 * texto.length, y, tam: 10 };
        // The single piece holds the whole text, so a fragment with inner spaces does not count as
        // stretched and can only join through the punctuation rule.
        return { ...sitio, alLado, paso: null, piezas: [{ ...sitio, fija: false }] };
      }),
    ).map(({ texto, alLado }) => (alLado ? `| ${texto}` : texto));
  const celda = ["La", "virtud", "es"].map((texto, i) => [texto, [150, 185, 240][i]!, 48] as const);
  const tabla = [["Sócrates", 50, 48] as const, ...celda];
  // "es" ends at 250, as do the 20 characters below (150 + 100). Sócrates stays out because its
  // gap of 60 exceeds four times the size.
  expect(leer(...tabla, ["conocer el bien vale", 150, 36])).toEqual([
    "Sócrates",
    "| La virtud es",
    "conocer el bien vale",
  ]);
  // Sin otro de su ancho, o con cifras, pueden ser las celdas de una fila.
  const sueltas = ["Sócrates", "| La", "| virtud", "| es"];
  expect(leer(...tabla, ["conocer el bien", 150, 36])).toEqual([...sueltas, "conocer el bien"]);
  // El hueco de detrás de un punto es más ancho, aunque los demás no lo sean.
  const frases = [["alfa", 50, 48] as const, ["Es de todos.", 150, 48] as const, ["Estas", 215, 48] as const];
  // "Estas" ends at 240; these lines end at 225 and 235, so nothing joins. The 18 characters of
  // the next case do reach 240.
  expect(leer(...frases, ["valor cambia si", 150, 36], ["se multiplica por", 150, 24])).toHaveLength(5);
  expect(leer(...frases, ["valor se cambia si", 150, 36])).toEqual([
    "alfa",
    "| Es de todos. Estas",
    "valor se cambia si",
  ]);
  const conAbreviatura = [["de uno, i.e.", 150, 48] as const, ["cada cosa", 215, 48] as const];
  expect(leer(...conAbreviatura, ["lo que vale uno de ver", 150, 36])[0]).toBe("de uno, i.e. cada cosa");
  // Una palabra partida llega al margen.
  const partida = [
    ["-s", 50, 48],
    ["En", 100, 48],
    ["secuen-", 140, 48],
    ["cia", 100, 36],
  ] as const;
  // The hyphen at 175 marks the margin, and "cia" below gives the column start, 100, so no full
  // line is needed as a model.
  expect(leer(...partida)).toEqual(["-s", "| En secuen-", "cia"]);
  // El punto de una lista va con la primera palabra, y el hueco de detrás de sus dos puntos también es más ancho.
  const motor = ["• Motor: lo que mueve a otro", 50, 36] as const;
  expect(leer(["• Polea:", 50, 48], ["rueda", 110, 48], ["variable", 150, 48], motor)[0]).toBe(
    "• Polea: rueda variable",
  );
  expect(leer(["• Polea fija:", 50, 48], ["la que cuelga", 125, 48], motor)[0]).toBe("• Polea fija: la que cuelga");
  // Both lines end at 190, yet a fragment that opens with its own bullet is never joined to the
  // one before.
  expect(leer(["• Polea", 50, 48], ["• Palanca", 145, 48], motor)).toHaveLength(3);
  const cifras = ["La suma de las notas", "7", "| 8", "| 9"];
  // The 9 ends at 150 like the sentence, but a lone digit cannot close a phrase, and its gap of 45
  // is over the limit of 40.
  expect(leer([cifras[0]!, 50, 36], ["7", 50, 24], ["8", 95, 24], ["9", 145, 24])).toEqual(cifras);
});

test("una ruta o una orden en medio de un renglón justificado no lo parte en celdas", () => {
  const palabras = ["Busca", "en", "/usr/lib,", "luego"].map((texto, i) => {
    const x = [50, 90, 115, 175][i]!;
    return { texto, x, fin: x + 5 * texto.length, y: 48, tam: 10, alLado: i > 0, paso: i === 2 ? 5 : null };
  });
  const debajo = { texto: "en las demás carpetas que hay", x: 50, fin: 200, y: 36, tam: 10, alLado: false, paso: null };
  const [renglon] = juntarJustificadas([...palabras, debajo]);
  // The joined line keeps a paso only if all its parts have one, so a path among ordinary words
  // leaves it null.
  expect(renglon).toMatchObject({ texto: "Busca en /usr/lib, luego", paso: null });
  const [empieza] = juntarJustificadas([...palabras.map((una, i) => ({ ...una, paso: i === 0 ? 5 : null })), debajo]);
  expect(empieza, "aunque empiece por ella").toMatchObject({ texto: "Busca en /usr/lib, luego", paso: null });
});

test("una obra de la bibliografía, por estirados que vayan sus renglones, no son celdas si acaba en su año o su dirección sigue debajo", () => {
  const celdas = (renglon: readonly (readonly [texto: string, x: number])[], y: number) =>
    renglon.map(([texto, x], i) => ({ texto, x, fin: x + 5 * texto.length, y, tam: 10, alLado: i > 0, paso: null }));
  const leer = (...lineas: Parameters<typeof juntarJustificadas>[0]) =>
    juntarJustificadas(lineas).map(({ texto }) => texto);
  const conDireccion = celdas(
    [
      ["Nubes,", 50],
      ["2014.", 95],
      ["URL", 180],
      ["http://nubes.es/", 220],
    ],
    48,
  );
  const sigue = (x: number) => celdas([["\u2060de-la-sierra/", x]], 36);
  // The gap of 60 before "URL" would normally stop the join; the address rule is tried first and
  // ignores gaps.
  expect(leer(...conDireccion, ...sigue(50))[0]).toBe("Nubes, 2014. URL http://nubes.es/");
  expect(leer(...conDireccion, ...sigue(220)), "la que sigue en su columna es de una celda").toHaveLength(5);
  const conAno = celdas(
    [
      ["Ana", 50],
      ["Gil,", 90],
      ["Junio", 135],
      ["2014.", 185],
    ],
    48,
  );
  expect(leer(...conAno, ...celdas([["Las nubes que pasan por ella", 50]], 36)), "no acaban a la vez").toHaveLength(5);
  // The year ends at 210, so fin is forced to 210 here; the 28 characters alone would reach 190,
  // as in the case above.
  expect(
    leer(...conAno, ...celdas([["Las nubes de la sierra y más", 50]], 36).map((una) => ({ ...una, fin: 210 })))[0],
  ).toBe("Ana Gil, Junio 2014.");
});

test("una página con miles de celdas no tarda en mirarse", () => {
  const celdas = Array.from({ length: 4000 }, (_, i) => {
    const [x, y] = [30 * (i % 40), -12 * Math.floor(i / 40)];
    return { texto: "ab-", x, fin: x + 15, y, tam: 10, alLado: i % 40 > 0, paso: null };
  });
  // Each "ab-" beside another pairs with all 40 cells of the next row, some 154,000 widths. They
  // are filtered once per joined row, not once per cell.
  expect(juntarJustificadas(celdas)).toHaveLength(100);
});

test("un apartado que empieza en negrita y sigue en letra corriente no va en negrita", () => {
  const trozo = (texto: string, x: number, enNegrita: boolean) => ({
    texto,
    x,
    fin: x + 5 * texto.length,
    y: 48,
    tam: 10,
    paso: null,
    alLado: x > 50,
    enNegrita,
  });
  const debajo = { ...trozo("en las demás carpetas que hay", 50, false), fin: 195, y: 36 };
  const unir = (titulo: string) =>
    juntarJustificadas([trozo(titulo, 50, true), trozo("Se manda por", 135, false), debajo])[0];
  // The bold heading ends in a full stop and what follows is not bold, so the union drops the
  // bold.
  expect(unir("2.1. El envío.")).toMatchObject({ texto: "2.1. El envío. Se manda por", enNegrita: false });
});

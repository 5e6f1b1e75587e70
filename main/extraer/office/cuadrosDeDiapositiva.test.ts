import { expect, test } from "vitest";
import { ordenarCuadros, tituloSinPlantilla } from "./cuadrosDeDiapositiva.ts";

const PULGADA = 914_400;
type Puesto = readonly [texto: string, x: number, y: number, ancho: number, alto: number, letra: number];

const poner = ([escrito, x, y, ancho, alto, letra]: Puesto) => {
  const [desde, hasta, arriba, abajo] = [x, x + ancho, y, y + alto].map((medida) => medida * PULGADA);
  return { escrito, letra, sitio: { x: desde!, fin: hasta!, y: arriba!, abajo: abajo! } };
};
const leer = (...puestos: readonly Puesto[]) => ordenarCuadros(puestos.map(poner)).map(({ escrito }) => escrito);

test("cada rótulo de una diapositiva se lee con lo que tiene debajo o encima, y una tabla hecha con cuadros, por filas", () => {
  const rotulos: Puesto[] = [
    ["Mitosis", 0.5, 1.3, 6, 0.5, 2201],
    ["Meiosis", 6.9, 1.3, 6, 0.5, 2201],
  ];
  const listas: Puesto[] = [
    ["dos células", 0.5, 1.9, 6, 3, 2000],
    ["cuatro células", 6.9, 1.9, 6, 3, 2000],
  ];
  expect(leer(...rotulos, ...listas)).toEqual(["Mitosis", "dos células", "Meiosis", "cuatro células"]);
  const lineaDelTiempo: Puesto[] = [
    ["1733", 0.8, 2.9, 2.2, 0.5, 2001],
    ["Lanzadera", 0.8, 2.3, 2.2, 0.6, 1400],
    ["1764", 3.2, 3.95, 2.2, 0.5, 2001],
    ["Hiladora", 3.2, 4.45, 2.2, 0.6, 1400],
    ["1769", 5.6, 2.9, 2.2, 0.5, 2001],
    ["Vapor", 5.6, 2.3, 2.2, 0.6, 1400],
  ];
  expect(leer(...lineaDelTiempo)).toEqual(lineaDelTiempo.map(([texto]) => texto));
  const tabla = ["Nombre", "Nota", "Ana", "9", "Luis", "7"].map((texto, i): Puesto => {
    return [texto, 2 * (i % 2), 0.5 * Math.floor(i / 2), 2, 0.5, i < 2 ? 2001 : 2000];
  });
  expect(leer(...tabla.toReversed())).toEqual(["Nombre", "Nota", "Ana", "9", "Luis", "7"]);
});

test("un número suelto se lee con el texto que numera, y lo numerado o las opciones de un test, en su orden", () => {
  const corro: Puesto[] = [
    ["Docentes", 1, 2, 4, 3, 1800],
    ["revisar", 4, 5, 4, 2, 1800],
    ["observar", 5, 0.4, 4, 1.6, 1800],
    ["3.", 7, 0.5, 0.8, 0.4, 1800],
    ["4.", 6, 5.1, 0.8, 0.4, 1800],
  ];
  expect(leer(...corro)).toEqual(["Docentes", "3.", "observar", "4.", "revisar"]);
  const alLado: Puesto[] = [
    ["salir", 2, 3, 4, 1, 1800],
    ["entrar", 2, 1, 4, 1, 1800],
    ["1", 1.2, 1.2, 0.6, 0.6, 1800],
    ["2", 1.2, 3.2, 0.6, 0.6, 1800],
  ];
  expect(leer(...alLado)).toEqual(["1", "entrar", "2", "salir"]);
  // Los de un gráfico no numeran nada.
  const puestos: Puesto[] = [["15", 1.2, 1.2, 0.6, 0.6, 1800], ...alLado.slice(0, 2), alLado[3]!];
  expect(leer(...puestos).slice(0, 1)).toEqual(["15"]);
  const opciones = ["¿Cuál es?", "D) Brest", "A) Lyon", "C) Niza", "B) París"].map((texto, i): Puesto => [
    texto,
    3 - 0.2 * i,
    6 - i,
    2 + i,
    0.5 + 0.2 * i,
    1800,
  ]);
  expect(leer(...opciones)).toEqual(["¿Cuál es?", "A) Lyon", "B) París", "C) Niza", "D) Brest"]);
});

test("el título puesto en un cuadro cualquiera es el de más arriba, con la letra mayor", () => {
  const texto: Puesto = ["La célula es la unidad de la vida", 1, 2, 8, 3, 2000];
  const casos: readonly (readonly [Puesto, string | undefined])[] = [
    [["La célula", 1, 0.5, 8, 1, 3600], "La célula"],
    [["La célula", 1, 0.5, 8, 1, 2000], undefined],
    [["La célula", 1, 5.5, 8, 1, 3600], undefined],
    [["1945", 1, 0.5, 8, 1, 3600], undefined],
    [["Uno\n\nDos", 1, 0.5, 8, 1, 3600], undefined],
  ];
  for (const [cuadro, titulo] of casos) {
    expect(tituloSinPlantilla([texto, cuadro].map(poner))?.escrito).toBe(titulo);
  }
});

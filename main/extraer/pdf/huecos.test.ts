import { expect, test } from "vitest";
import { buscarTablasDeRayas } from "./huecos.ts";
import { lineasDePaginaPdf } from "./lineas.ts";
import { filasConRayas, ponerEnSuCelda } from "./rejas.ts";

const renglon = (y: number, ...palabras: readonly (readonly [texto: string, x: number])[]) =>
  palabras.map(([str, x]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] }));

/** Las tablas de una página con esas rayas y esos renglones. */
const leer = (alturas: readonly number[], ...renglones: ReturnType<typeof renglon>[]) => {
  const trozos = renglones.flat();
  const rejas = buscarTablasDeRayas(
    alturas.map((y) => ({ x: 0, fin: 260, abajo: y, arriba: y })),
    trozos,
  );
  return rejas.map((reja) => filasConRayas(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]))));
};

test("en una tabla con tres rayas, los huecos de una celda justificada no son columnas, ni sus renglones filas", () => {
  const tabla = leer(
    [120, 100, 0],
    renglon(107, ["Filósofo", 0], ["Escuela", 80], ["Enseñanza", 180]),
    renglon(87, ["Sócrates", 0], ["Mayéutica", 80], ["La", 180], ["virtud", 205], ["es", 250]),
    renglon(75, ["conocimiento.", 180]),
    renglon(63, ["Zenón de", 0], ["Estoicismo", 80], ["Vivir", 180], ["conforme", 220]),
    renglon(51, ["Citio, de", 0], ["a la naturaleza.", 180]),
    renglon(39, ["la isla", 0]),
    renglon(27, ["Plotino", 0], ["Neoplatonismo", 80], ["Todo es uno.", 180]),
  );
  expect(tabla).toEqual([
    [
      ["Filósofo", "Escuela", "Enseñanza"],
      ["Sócrates", "Mayéutica", "La virtud es conocimiento."],
      ["Zenón de Citio, de la isla", "Estoicismo", "Vivir conforme a la naturaleza."],
      ["Plotino", "Neoplatonismo", "Todo es uno."],
    ],
  ]);
});

test("si no se sabe dónde acaba cada columna o empieza cada fila, las tres rayas no dicen nada", () => {
  const cabecera = renglon(107, ["Clase", 0], ["Orden", 130]);
  const listas = [87, 75, 63].map((y, i) => renglon(y, ...(i === 0 ? [["Aves", 0] as const] : []), ["Búho", 130]));
  expect(leer([120, 100, 0], cabecera, ...listas, renglon(51, ["Estrigiformes", 130]))).toEqual([]);
  const cruzada = renglon(75, ["Una frase que llega de un lado al otro", 0]);
  expect(leer([120, 100, 0], cabecera, renglon(87, ["Aves", 0], ["Búho", 130]), cruzada)).toEqual([]);
});

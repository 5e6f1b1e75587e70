import { expect, test } from "vitest";
import { partiturasDe, quitarNotas } from "./pentagramas.ts";

const raya = (abajo: number) => ({ x: 50, fin: 450, abajo, arriba: abajo });
const pentagrama = (abajo: number, salto = 3) => [0, 1, 2, 3, 4].map((cual) => raya(abajo + cual * salto));
const trozo = (str: string, fontName: string, y: number, tam = 5) => ({
  str,
  fontName,
  width: 5,
  transform: [tam, 0, 0, tam, 100, y],
});

test("las notas escritas en un pentagrama no son letras, y los acordes de encima y la letra de debajo sí", () => {
  const cancion = [trozo("F", "acordes", 420), trozo("Does he", "texto", 390)];
  const notas = [
    trozo("A", "notas", 403),
    trozo("G", "notas", 397),
    trozo("G", "notas", 409),
    trozo("W", "notas", 420),
  ];
  const leer = (rayas: Parameters<typeof quitarNotas>[1]) => quitarNotas([...cancion, ...notas], rayas);
  expect(leer(pentagrama(400))).toEqual(cancion);
  // Ni una tabla, en la que caben sus letras, ni un papel rayado son un pentagrama.
  expect(leer(pentagrama(395, 12))).toEqual([...cancion, ...notas]);
  expect(leer([...pentagrama(400), raya(415)])).toEqual([...cancion, ...notas]);
});

test("los pentagramas de una canción son una sola partitura, con su letra, y los que separa una frase, dos", () => {
  const rayas = [...pentagrama(400), ...pentagrama(360)];
  const partitura = (y: number, alto: number) => ({ x: 50, y: y - 12, ancho: 400, alto: alto + 24 });
  const notas = [trozo("G", "notas", 366), trozo("G", "notas", 403)];
  expect(partiturasDe(rayas, [trozo("Does he", "texto", 390)], notas)).toEqual([partitura(360, 52)]);
  expect(partiturasDe(rayas, [], [])).toEqual([]);
  // Con una palabra entre sus rayas es una tabla de letra muy pequeña.
  const tabla = pentagrama(400, 8);
  const deAlLado = trozo("Hola:", "texto", 436, 10);
  expect(partiturasDe(tabla, [trozo("Equipo", "texto", 410, 6), deAlLado], [deAlLado])).toEqual([]);
  const frase = trozo("y el mismo fragmento en otra letra:", "texto", 392);
  expect(partiturasDe(rayas, [frase], notas)).toEqual([partitura(360, 12), { x: 50, y: 400, ancho: 400, alto: 24 }]);
});

test("una palabra larguísima no detiene la búsqueda de partituras", () => {
  expect(partiturasDe(pentagrama(400), [trozo("a".repeat(100_000), "texto", 300)], [])).toEqual([]);
});

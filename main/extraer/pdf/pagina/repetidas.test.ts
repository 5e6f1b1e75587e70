import { expect, test } from "vitest";
import { quitarRepetidas } from "./repetidas.ts";
import { linea, textos } from "./leerDePrueba.ts";

test("lo escrito de lado en el margen de todas las páginas se lee una vez, y lo de una tabla, en cada una", () => {
  const leer = (x: number) =>
    textos(
      quitarRepetidas(
        ["Uno.", "Dos.", "Tres."].map((texto, i) => [
          linea(texto, 700 - i),
          { ...linea("Revista de Física, mayo de 2025", 500, x), fin: x + 8 },
          linea(`Sigue el texto ${"abc"[i]}`, 400 - i),
        ]),
        10,
      ),
    ).filter((texto) => texto.includes("Revista")).length;
  expect([leer(20), leer(60)]).toEqual([1, 3]);
  // En dos páginas no se sabe que se repite, pero tampoco corta la frase que pasa de una a otra.
  const revista = (n: number) => ({ ...linea(`Revista de Física, ${n}`, 500, 20), fin: 28 });
  const paginas = [[linea("La luz va más deprisa que", 700)], [revista(2), linea("el sonido.", 700)]];
  expect(textos(quitarRepetidas(paginas, 10))).toEqual([
    "Revista de Física, 2 / La luz va más deprisa que",
    "el sonido.",
  ]);
});

test("el pie de unas diapositivas que ya dice su portada no se lee, aunque sus trozos vayan pegados; lo que no está en ella, sí", () => {
  const leer = (pie: string, deTexto = 0) => {
    const portada = [
      ...Array.from({ length: deTexto }, (_, i) => linea("Cada partido gobernaba a su vez.", 900 - 12 * i)),
      { ...linea("La crisis de la Restauración", 200), tam: 14 },
      linea("Eva Soto Gil", 150),
      linea("Universidad Nacional de Educación a Distancia", 130),
      linea("3 de mayo de 2024", 110),
    ];
    const otras = ["Uno.", "Dos.", "Tres.", "Cuatro."].map((texto) => [linea(texto, 200)]);
    const paginas = [portada, ...otras].map((lineas) => [...lineas, { ...linea(pie, 3), tam: 5 }]);
    return textos(quitarRepetidas(paginas, 10))[0]!.split(" / ").at(-1);
  };
  expect(leer("E. Soto (UNED)La crisis de la Restauración3 de mayo de 2024")).toBe("3 de mayo de 2024");
  // El que no cabe en el pie se corta por cualquier letra.
  expect(leer("La crisis de la Restau")).toBe("3 de mayo de 2024");
  expect(leer("Eva Soto, Historia de España")).toBe("Eva Soto, Historia de España");
  // En una página de texto puede estar cualquier palabra.
  expect(leer("Eva Soto, Restauración", 20)).toBe("Eva Soto, Restauración");
});

test("lo que escribe en cada página el programa de prueba que hizo el PDF no se lee, y lo que se cuenta de él, sí", () => {
  const leer = (texto: string) => textos(quitarRepetidas([[linea("Uno.", 700), linea(texto, 5)]], 10))[0];
  expect(leer("PDF creado con pdfFactory versión de prueba www.pdffactory.com")).toBe("Uno.");
  expect(leer("Create PDF files without this message by purchasing novaPDF printer (http://www.novapdf.com)")).toBe(
    "Uno.",
  );
  expect(leer("“nubes” — 2020/3/1 — 10:22 — page 12 — #14")).toBe("Uno.");
  expect(leer("PDF creado con un programa de prueba.")).toContain("programa");
});

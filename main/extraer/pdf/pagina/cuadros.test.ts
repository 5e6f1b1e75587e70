import { expect, test } from "vitest";
import { ordenarCuadros } from "./cuadros.ts";
import { renglonEn as linea } from "./leerDePrueba.ts";

test("los cuadros de un cartel se leen por columnas debajo de su título, se pusieran en el orden que se pusieran", () => {
  const cartel = [
    linea("Las plantas hacen", 200, 480),
    linea("la fotosíntesis.", 200, 468),
    linea("Los animales comen", 50, 480),
    linea("otros seres vivos.", 50, 468),
    linea("Y respiran.", 200, 430),
    linea("Los seres vivos", 80, 520, 20),
    linea("Biología, 2.º", 90, 50),
  ];
  expect(ordenarCuadros(cartel).map(({ texto }) => texto)).toEqual([
    "Los seres vivos",
    "Los animales comen",
    "otros seres vivos.",
    "Las plantas hacen",
    "la fotosíntesis.",
    "Y respiran.",
    "Biología, 2.º",
  ]);
  // El número que tenía delante puede haberse quitado.
  const suelta = [{ ...linea("Los seres vivos", 80, 520), alLado: true }];
  expect(ordenarCuadros(suelta)).toEqual(suelta);
});

import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { subirTitulosDeCaja } from "./titulosDeCaja.ts";

test("el título que se pinta encima de su recuadro cuando ya está hecho va delante de lo que lleva", () => {
  const ordenar = (cajas: readonly Raya[], ...trozos: readonly (readonly [string, number, number, "inclinado"?])[]) =>
    subirTitulosDeCaja(
      trozos.map(([str, x, y, inclinado]) => ({
        str,
        width: 5 * str.length,
        transform: inclinado ? [6, 8, -8, 6, x, y] : [10, 0, 0, 10, x, y],
      })),
      { cajas, papel: 600 * 800 },
    ).map(({ str }) => str);
  const cajas = [
    { x: 40, fin: 300, abajo: 650, arriba: 700 },
    { x: 40, fin: 300, abajo: 595, arriba: 645 },
  ];
  const chuleta = [
    ["v = at", 50, 680],
    ["x = vt", 50, 665],
    ["Cinemática", 50, 697],
    ["F = ma", 50, 625],
    ["Dinámica", 50, 642],
  ] as const;
  expect(ordenar(cajas, ...chuleta)).toEqual(["Cinemática", "v = at", "x = vt", "Dinámica", "F = ma"]);
  // La segunda columna puede empezar más arriba que la primera, y el último número de un eje está en lo alto.
  const columnas = [
    ["Ventajas", 50, 670],
    ["es barata", 50, 655],
    ["Inconvenientes", 180, 685],
    ["es ruidosa", 180, 660],
  ] as const;
  expect(ordenar(cajas, ...columnas)).toEqual(columnas.map(([texto]) => texto));
  const eje = [
    ["0", 50, 655],
    ["10", 50, 690],
  ] as const;
  expect(ordenar(cajas, ...eje)).toEqual(["0", "10"]);
  // El título de una gráfica se pinta entre sus números y lo que dice qué es cada color.
  const grafica = [
    ["enero", 60, 652, "inclinado"],
    ["abril", 200, 652, "inclinado"],
    ["0", 50, 655],
    ["5", 50, 668],
    ["10", 50, 680],
    ["Lluvia en la sierra", 80, 692],
    ["Medida", 200, 675],
  ] as const;
  expect(ordenar(cajas, ...grafica)).toEqual(["Lluvia en la sierra", "enero", "abril", "0", "5", "10", "Medida"]);
  // El nombre de los colores, pegado encima de ellos, no es el de la gráfica.
  const colores = [...grafica.slice(0, 5), ["Medida en", 120, 692], ["litros", 130, 675]] as const;
  expect(ordenar(cajas, ...colores)).toEqual(colores.map(([texto]) => texto));
  // El fondo de la página no es un recuadro: su título se sube al final, o lo pintado detrás de él parecería de otro sitio.
  const fondo = [{ x: 0, fin: 600, abajo: 0, arriba: 800 }];
  expect(ordenar(fondo, ...grafica)).toEqual(grafica.map(([texto]) => texto));
});

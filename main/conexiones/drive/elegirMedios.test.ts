import { expect, test } from "vitest";
import { elegirMediosParaLaCopia, type FicheroDeMedios, trocearEnPartes } from "./elegirMedios.ts";
import { juntarPartes, leerNombreDeParte, nombreDeParteDeMedios } from "./partesDeMedios.ts";

const fichero = (nombre: string, bytes: number, mas: Partial<FicheroDeMedios> = {}): FicheroDeMedios => ({
  nombre,
  bytes,
  origen: "arrastrar",
  delEjemplo: false,
  cuando: null,
  ...mas,
});

test("primero va lo que sólo está aquí, después lo que menos ocupa, y lo que no cabe no frena a lo demás", () => {
  const ficheros = [
    fichero("sesenta", 60),
    fichero("treinta", 30),
    fichero("cincuenta", 50),
    fichero("del-movil", 5, { origen: "telegram", cuando: "2026-02-01 10:00:00" }),
    fichero("de-la-grabadora", 15, { origen: "plaud", cuando: "2026-03-01 10:00:00" }),
    fichero("de-drive", 1, { origen: "drive" }),
    fichero("del-ejemplo", 2, { delEjemplo: true }),
  ];
  const { van, bytes, fuera, bytesFuera } = elegirMediosParaLaCopia(ficheros, 100);
  expect(van.map(({ nombre }) => nombre)).toEqual(["de-la-grabadora", "del-movil", "treinta", "cincuenta"]);
  expect([bytes, bytesFuera]).toEqual([100, 63]);
  expect(fuera.map(({ nombre, motivo }) => [nombre, motivo])).toEqual([
    ["de-drive", "ya está en Drive"],
    ["del-ejemplo", "del ejemplo"],
    ["sesenta", "no cabe"],
  ]);
  expect(elegirMediosParaLaCopia(ficheros, 0).van).toEqual([]);
});

test("una parte no pasa de su tamaño, salvo con un fichero que ya pasa él solo", () => {
  const bytes = (ficheros: number[], tamano: number) =>
    trocearEnPartes(
      ficheros.map((uno) => fichero("", uno)),
      tamano,
    ).map((parte) => parte.map((uno) => uno.bytes));
  expect(bytes([10, 20, 30], 48)).toEqual([[10, 20], [30]]);
  expect(bytes([70, 1], 48)).toEqual([[70], [1]]);
  expect(bytes([], 48)).toEqual([]);
});

test("una copia se reconoce por los nombres de sus partes, y se sabe cuáles le faltan", () => {
  const sello = "2026-03-02-10-00-00";
  expect(nombreDeParteDeMedios(sello, 3, 12, true)).toBe(`ORVELA-medios_${sello}_p03de12.zip.cifrada`);
  expect(leerNombreDeParte(`ORVELA-medios_${sello}_p101de120.zip`)).toEqual({
    sello,
    va: 101,
    de: 120,
    cifrada: false,
  });
  for (const otro of ["ORVELA-medios__p01de01.zip", `ORVELA-medios_${sello}_p03de02.zip`, "apuntes.zip"]) {
    expect(leerNombreDeParte(otro)).toBeNull();
  }
  const nombres = [`${sello}_p03de03`, `${sello}_p01de03`, `${sello}_p01de03`, "2025-12-31-10-00-00_p01de01"];
  const juegos = juntarPartes(nombres.map((nombre, id) => ({ id, nombre: `ORVELA-medios_${nombre}.zip` })));
  expect(juegos.map(({ faltan, partes }) => [partes.map(({ id }) => id), faltan])).toEqual([
    [[1, 0], [2]],
    [[3], []],
  ]);
});

import { expect, test } from "vitest";
import type { AsignaturaDelTraspaso, PreviaDelTraspaso } from "../../../bridge/contrato/traspaso.ts";
import { leerResumenFinal } from "./leerResumenFinal.ts";
import { empezarTraspaso, prepararTraspaso, UNO_NUEVO } from "./peticionDeTraspaso.ts";
import { decirDestino, describirLoQueLlega, describirTraspaso } from "./textosDelTraspaso.ts";

test("se propone el curso activo, el primero abierto o uno nuevo, y las asignaturas que no están archivadas", () => {
  const abiertos = [{ id: 4 }, { id: 9 }];
  const todas = [
    { id: 12, archivada: 0 },
    { id: 11, archivada: 0 },
    { id: 10, archivada: 1 },
  ] as const;
  const destinos = [
    [abiertos, 9, "9"],
    [abiertos, null, "4"],
    [abiertos, 77, "4"],
    [[], 77, UNO_NUEVO],
  ] as const;
  for (const [cursos, activo, destino] of destinos) expect(empezarTraspaso(cursos, activo).destino).toBe(destino);

  const elegido = empezarTraspaso(abiertos, 9);
  expect(prepararTraspaso(1, { ...elegido, nuevas: true }, todas)).toEqual({
    origen: 1,
    destino: { id: 9 },
    asignaturas: [11, 12],
    profesores: true,
    tarjetas: true,
    nuevas: true,
    ajustes: true,
    porVenir: true,
  });
  const nuevo = { ...elegido, destino: UNO_NUEVO, tarjetas: false, nuevas: true, asignaturas: [10] };
  expect(prepararTraspaso(1, { ...nuevo, nombre: "  " }, todas)).toBeNull();
  expect(prepararTraspaso(1, { ...nuevo, nombre: " Grado " }, todas)).toMatchObject({
    destino: { nuevo: { nombre: "Grado", curso_academico: null } },
    asignaturas: [10],
    nuevas: false,
  });
});

test("la vista previa cuenta cada asignatura con sus temas, su profesor y sus tarjetas", () => {
  const nada = { traer: 0, maduras: 0, jovenes: 0, nuevas: 0, yaTraidas: 0, sinEstrenarFuera: 0 };
  const casos: readonly (readonly [Partial<AsignaturaDelTraspaso>, string])[] = [
    [{}, "Sin temario. Ninguna tarjeta."],
    [{ temas: { nuevos: 0, yaEstan: 3 } }, "0 temas nuevos, 3 ya estaban. Ninguna tarjeta."],
    [{ temas: { nuevos: 1, yaEstan: 0 }, profesor: "Ana" }, "1 tema nuevo. Profesor: Ana. Ninguna tarjeta."],
    [
      { tarjetas: { traer: 5, maduras: 2, jovenes: 2, nuevas: 1, yaTraidas: 1, sinEstrenarFuera: 0 } },
      "Sin temario. 5 tarjetas: 2 maduras, 2 en camino y 1 sin estrenar. Una ya se trajo antes y no se repite.",
    ],
    [
      { tarjetas: { ...nada, yaTraidas: 2, sinEstrenarFuera: 4 } },
      "Sin temario. Ninguna tarjeta. 2 ya se trajeron antes y no se repiten. 4 sin estrenar se quedan en el Histórico.",
    ],
  ];
  const base = { temas: { nuevos: 0, yaEstan: 0 }, profesor: null, tarjetas: nada } as unknown as AsignaturaDelTraspaso;
  for (const [cambios, frase] of casos) expect(describirLoQueLlega({ ...base, ...cambios })).toBe(frase);

  const destinos = [
    ["nueva", "Biología", "→ asignatura nueva"],
    ["mismo_nombre", "biologia", "→ a la que ya tiene ese nombre (biologia)"],
    ["traida_antes", "Biología", "→ a la que ya trajiste"],
  ] as const;
  for (const [como, nombre, frase] of destinos) {
    expect(decirDestino({ ...base, nombre: "Biología", destino: { id: 1, nombre, como } })).toBe(frase);
  }
  const previa = { destino: { nombre: "Grado", nuevo: true }, asignaturas: [] } as unknown as PreviaDelTraspaso;
  expect(describirTraspaso(previa)).toBe("Se crea el curso Grado y pasa a ser el activo. Ninguna asignatura.");
});

test("un resumen que no se puede leer no se confunde con uno vacío", () => {
  expect(leerResumenFinal('{"asignaturas":0}')).toEqual({ asignaturas: 0 });
  for (const texto of [null, "", "{", "null", "3", "[]", '{"asignaturas":"3"}']) {
    expect(leerResumenFinal(texto), String(texto)).toBeNull();
  }
});

import { expect, test } from "vitest";
import type { Tarea } from "../../bridge/contrato/tareas.ts";
import { agruparPorAsignatura } from "./agruparPorAsignatura.ts";

test("los grupos van en el orden del curso; detrás, las archivadas y lo que no es de ninguna", () => {
  const deLaAsignatura = (asignatura_id: number | null, titulo: string, asignatura_nombre: string | null = null) =>
    ({ titulo, asignatura_id, asignatura_nombre, asignatura_color: null }) as Tarea;
  const grupos = agruparPorAsignatura(
    [
      deLaAsignatura(null, "Comprar folios"),
      deLaAsignatura(9, "Recoger la nota", "Latín"),
      deLaAsignatura(2, "Leer"),
      deLaAsignatura(1, "Repasar"),
      deLaAsignatura(2, "Entregar"),
      deLaAsignatura(8, "Otra cosa"),
    ],
    ["Física", "Historia", "Inglés"].map((nombre, i) => ({ id: i + 1, nombre, color: "a1" })),
  );
  expect(grupos.map(({ nombre, tareas }) => [nombre, ...tareas.map(({ titulo }) => titulo)])).toEqual([
    ["Física", "Repasar"],
    ["Historia", "Leer", "Entregar"],
    ["Latín", "Recoger la nota"],
    ["Otra asignatura", "Otra cosa"],
    ["Sin asignatura", "Comprar folios"],
  ]);
});

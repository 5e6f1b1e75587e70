import "../../../../pruebas/puenteDePrueba.ts";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import type { Examen } from "../../../../bridge/contrato/examenes.ts";
import { sacarSerieDeNotas } from "../serieDeNotas.ts";
import { ExamenesDeLaAsignatura } from "./ExamenesDeLaAsignatura.tsx";
import { describirLinea, describirSerie, tieneQueEsperar } from "./frasesDeLosExamenes.ts";

const examen = (id: number, cambios: Partial<Examen> = {}) =>
  ({
    id,
    titulo: `Examen ${id}`,
    modo: "examen",
    estado: "corregido",
    nota: 5,
    terminado_en: "2026-05-01 10:00:00",
    ...cambios,
  }) as Examen;

test("la serie va de la nota más antigua a la última, y las prácticas sólo entran si se suman", () => {
  const examenes = [
    examen(4, { terminado_en: null, creado_en: "2026-05-03 10:00:00" }),
    examen(3),
    examen(2, { nota: null }),
    examen(1, { modo: "practica" }),
    examen(5, { estado: "abandonado" }),
  ];
  const serie = (solo: boolean) => sacarSerieDeNotas(examenes, solo).map(({ examen_id }) => examen_id);
  expect(serie(true)).toEqual([3, 4]);
  expect(serie(false)).toEqual([1, 3, 4]);
});

test("lo que se dice de las notas", () => {
  const notas = (...valores: number[]) =>
    sacarSerieDeNotas(
      valores.map((nota, i) => examen(i, { nota })),
      true,
    );
  expect(describirSerie([], false)).toMatch(/^Ningún examen de modo examen corregido todavía/);
  expect(describirSerie([], true)).toBe("Ningún examen corregido con nota todavía.");
  expect(describirSerie(notas(6), false)).toBe("1 nota, con un 6,0 de media.");
  expect(describirSerie(notas(6.3, 6.4), false)).toBe(
    "2 notas, con un 6,4 de media. La primera, un 6,3; la última, un 6,4.",
  );
  expect(describirLinea(20)).toMatch(/las 12 últimas/);
});

test("con un examen a medias, o sin saber si lo hay, no se abre ninguna corrección ni se empieza otro", () => {
  const estados = ["corregido", "abandonado", "en_curso", "creado"] as const;
  const esperan = (enCurso: Parameters<typeof tieneQueEsperar>[1]) =>
    estados.filter((estado) => tieneQueEsperar({ id: 1, estado }, enCurso));
  expect(esperan(null)).toEqual([]);
  expect(esperan({ id: 1 })).toEqual(["corregido", "abandonado"]);
  expect(esperan({ id: 2 })).toEqual(estados);
  expect(esperan(undefined)).toEqual(estados);
});

test("en un curso cerrado los exámenes se miran y no se abren", () => {
  const pintar = (examenes: readonly Examen[]) =>
    renderToStaticMarkup(<ExamenesDeLaAsignatura examenes={examenes} soloLectura />);
  expect(pintar([examen(1, { nota: null })])).toContain("«Sin nota»: todas sus preguntas");
  expect(pintar([examen(1)])).not.toContain("Ver la corrección");
  expect(pintar([])).not.toContain("Ir a Examinación");
});

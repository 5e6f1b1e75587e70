import { expect, test } from "vitest";
import type { InformeDeCierre } from "../../../bridge/contrato/cierre.ts";
import { describirElResto, describirEvolucion } from "./textosDelInforme.ts";

const vacio: InformeDeCierre = {
  version: 2,
  asignaturas: [],
  evolucion: [],
  examenesEnModoExamen: 0,
  minutos: null,
  minutosSinAsignatura: 0,
  tarjetas: { vivas: 0, maduras: 0, jovenes: 0, nuevas: 0, repasos: 0 },
  preguntas: { banco: 0, respuestas: 0, aciertos: 0, porcentaje: null },
  metas: { delCurso: 0, cumplidas: 0, titulos: [] },
};

test("el informe dice lo que hay, y lo que no hay lo dice también", () => {
  expect(describirElResto(vacio)).toEqual([
    "Ninguna sesión de estudio apuntada.",
    "Ninguna tarjeta de repaso.",
    "0 preguntas en el banco. Ninguna respuesta corregida.",
    "Ninguna meta de este curso.",
  ]);
  expect(
    describirElResto({
      ...vacio,
      minutos: 125,
      tarjetas: { vivas: 4, maduras: 1, jovenes: 2, nuevas: 1, repasos: 9 },
      preguntas: { banco: 1, respuestas: 3, aciertos: 2, porcentaje: null },
      metas: { delCurso: 2, cumplidas: 1, titulos: ["Acabar Biología"] },
    }),
  ).toEqual([
    "2 h 5 min de estudio apuntado.",
    "4 tarjetas: 1 madura, 2 en camino y 1 sin estrenar; 9 repasos hechos.",
    "1 pregunta en el banco. 3 respuestas corregidas: pocas para dar un porcentaje (hacen falta 4).",
    "1 de 2 metas del curso cumplidas: Acabar Biología.",
  ]);
});

test("de las notas se cuentan las que se ven y las que hubo", () => {
  const notas = (cuantas: number) =>
    Array.from({ length: cuantas }, (_, i) => ({ examen_id: i, nota: 7 })) as unknown as InformeDeCierre["evolucion"];
  const casos = [
    [0, 0, "Ningún examen corregido en modo examen."],
    [1, 1, "Una nota en modo examen: 7,00."],
    [3, 3, "3 notas en modo examen, sobre 10. La raya discontinua marca el 5."],
    [12, 20, "Las últimas 12 de 20 notas en modo examen, sobre 10. La raya discontinua marca el 5."],
  ] as const;
  for (const [visibles, examenesEnModoExamen, frase] of casos) {
    expect(describirEvolucion({ ...vacio, evolucion: notas(visibles), examenesEnModoExamen })).toBe(frase);
  }
});

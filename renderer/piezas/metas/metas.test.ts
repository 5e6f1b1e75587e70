import { expect, test } from "vitest";
import { cantidadConUnidad } from "./medidas.ts";
import { leerCambiosDeMeta, leerMetaNueva, metaPorEstrenar } from "./valoresDeMeta.ts";

test("lo que se lleva se lee como se diría: en horas, con coma y con su singular", () => {
  const casos = [
    [45, "minutos", "45 min"],
    [59.6, "minutos", "1 h"],
    [65, "minutos", "1 h 05"],
    [90, "minutos", "1 h 30"],
    [600, "minutos", "10 h"],
    [7.5, "km", "7,5 km"],
    [1, "exámenes", "1 examen"],
    [3, "exámenes", "3 exámenes"],
    [1, "flexiones", "1 flexiones"], // lo que escribe el estudiante no se toca
  ] as const;
  for (const [cantidad, unidad, dicho] of casos) expect(cantidadConUnidad(cantidad, unidad)).toBe(dicho);
});

test("una meta nueva acaba el domingo de su semana; puesta en domingo, el mismo día", () => {
  const semana = ["2026-12-28", "2027-01-03", "2027-01-04"].map((dia) => metaPorEstrenar(dia).hasta);
  expect(semana).toEqual(["2027-01-03", "2027-01-03", "2027-01-10"]);
});

test("la unidad es de la medida, salvo en lo que se cuenta a mano; de una que ya existe no se cambia cómo se mide", () => {
  const escrita = { ...metaPorEstrenar("2026-12-28"), titulo: "Nadar", objetivo: "7,5", unidad: "km", nota: " " };
  expect(leerMetaNueva(escrita)).toMatchObject({ unidad: "minutos", objetivo: 7.5, nota: null, asignatura_id: null });
  expect(leerMetaNueva({ ...escrita, medida: "a_mano" }).unidad).toBe("km");
  expect(Object.keys(leerCambiosDeMeta(escrita))).not.toContain("unidad");
  const cambios = leerCambiosDeMeta({ ...escrita, clase: "personal", medida: "a_mano" });
  expect(cambios).toMatchObject({ unidad: "km" });
  expect(Object.keys(cambios)).not.toContain("medida");
});

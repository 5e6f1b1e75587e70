import { expect, test } from "vitest";
import { cursoAcademicoPorDefecto } from "./vocabulario.ts";

test("el curso académico cambia el 1 de septiembre", () => {
  const casos = [
    ["2025-09-01", "2025/2026"],
    ["2026-01-01", "2025/2026"],
    ["2026-08-31", "2025/2026"],
    ["2026-12-31", "2026/2027"],
  ] as const;
  for (const [dia, curso] of casos) expect(cursoAcademicoPorDefecto(new Date(`${dia}T12:00`)), dia).toBe(curso);
});

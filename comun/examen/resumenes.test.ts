import { expect, test } from "vitest";
import { repartoDelRepaso, temasMasFlojos } from "./resumenes.ts";

test("el repaso y los temas flojos se resumen con lo que hay", () => {
  const nada = { saldran: 0 };
  const resumen = {
    tarjetasHoy: 3,
    saldran: 4,
    vocabulario: { saldran: 2 },
    verbos: nada,
    materias: { saldran: -5 },
    oposiciones: nada,
  };
  expect(repartoDelRepaso(resumen)).toEqual({ hechas: 3, pendientes: 6, fraccion: 1 / 3 });
  expect(repartoDelRepaso({ ...resumen, tarjetasHoy: 0, saldran: 0, vocabulario: nada }).fraccion).toBeNull();
  const tema = (tema_id: number | null, dominio: number | null, total: number, titulo: string) => ({
    tema_id,
    dominio,
    total,
    titulo,
  });
  const temas = [
    tema(1, 0.5, 4, "b"),
    tema(2, 0.5, 9, "c"),
    tema(3, 0.2, 4, "d"),
    tema(4, null, 2, "e"),
    tema(null, 0, 9, "f"),
    tema(6, 0.5, 4, "Á"),
  ];
  expect(temasMasFlojos(temas).map((t) => t.tema_id)).toEqual([3, 2, 6, 1]);
  expect(temasMasFlojos(temas, 0)).toEqual([]);
});

/*
 * Checks how concepts from several answers are merged, ranked, trimmed and counted. Small builders
 * supply a valid medium-probability concept with one quote, and each case overrides only what it
 * is about.
 */
import { expect, test } from "vitest";
import { juntarConceptos } from "./juntarConceptos.ts";
import type { ConceptoLeido } from "./leerConceptos.ts";

const cita = (texto: string, fuente_id = 1) =>
  ({ fuente_id, fuente: "Clase", texto, origen: "clase", fecha: null, segundo: null }) as const;
const leido = (concepto: string, resto: Partial<ConceptoLeido> = {}): ConceptoLeido => ({
  tema_id: 1,
  concepto,
  probabilidad: "media",
  porque: "",
  citas: [cita("esto entra en el examen")],
  ...resto,
});

test("lo mismo dicho de dos maneras es un concepto, con lo más probable y las pruebas de los dos", () => {
  // The three names differ in article, case and hyphen but share one key. The repeated reason
  // appears once, and the quote that differs only in spacing and capitals collapses into the
  // first, while the same words from source 2 remain separate evidence.
  const { temas } = juntarConceptos(
    [
      leido("La ley de Frank-Starling", { porque: "Lo dijo." }),
      leido("ley de frank starling", {
        probabilidad: "alta",
        porque: "Lo repitió.",
        citas: [cita("Esto  entra en el EXAMEN"), cita("esto entra en el examen", 2)],
      }),
      leido("Ley de Frank-Starling", { porque: "Lo dijo.", citas: [] }),
    ],
    [{ id: 1, titulo: "El corazón" }],
  );
  expect(temas).toEqual([
    {
      tema_id: 1,
      titulo: "El corazón",
      probabilidad: "alta",
      conceptos: [
        {
          concepto: "La ley de Frank-Starling",
          probabilidad: "alta",
          porque: "Lo dijo. Lo repitió.",
          citas: [cita("esto entra en el examen"), cita("esto entra en el examen", 2)],
        },
      ],
    },
  ]);
});

test("delante va lo más probable y después lo mejor probado, y lo que no se prueba se cuenta y no sale", () => {
  const muchas = Array.from({ length: 8 }, (_, i) => cita(`prueba número ${i} del examen`));
  // Topic 1 gets 13 low and 2 medium concepts, 15 in total, and keeps 12. Topic 3 has only an
  // unquoted concept, so it disappears despite being "alta".
  const { temas, conceptosSinCita } = juntarConceptos(
    [
      leido("Sin pruebas", { tema_id: 3, probabilidad: "alta", citas: [] }),
      ...Array.from({ length: 13 }, (_, i) => leido(`Flojo ${i}`, { probabilidad: "baja" })),
      leido("Bien probado", { citas: muchas }),
      leido("Probado"),
      leido("Seguro", { tema_id: 2, probabilidad: "alta" }),
    ],
    [],
  );
  expect(conceptosSinCita).toBe(1);
  // The syllabus passed in is empty, so the titles fall back to the topic number.
  expect(temas.map(({ titulo, conceptos }) => [titulo, conceptos.length])).toEqual([
    ["Tema 2", 1],
    ["Tema 1", 12],
  ]);
  // Eight different quotes are cut to six, and equal ranks keep their input order.
  expect(temas[1]!.conceptos.slice(0, 3).map(({ concepto, citas }) => [concepto, citas.length])).toEqual([
    ["Bien probado", 6],
    ["Probado", 1],
    ["Flojo 0", 1],
  ]);
});

/*
 * Checks that stored forecasts are read tolerantly: broken text gives an empty result, unsupported
 * details are dropped, and the older list format still opens.
 */
import { expect, test } from "vitest";
import { leerResultadoDePrevision } from "./leerResultadoDePrevision.ts";

/**
 * Both call counts are 1, not 0, because the reader never goes below one call.
 */
const VACIA = { temas: [], llamadas: 1, llamadasPrevistas: 1, fuentesTotal: 0, incompleta: false, examen: null };

test("lo guardado que no se entiende se lee como una previsión vacía", () => {
  // Covers text that does not parse, JSON that is not an object, an unknown form number, and the
  // current form with unusable topics.
  for (const roto of [
    "",
    "{",
    "null",
    "3",
    '{"forma": 3, "temas": [1]}',
    '{"forma": 2, "temas": [null, {"tema_id": 1}]}',
  ]) {
    expect(leerResultadoDePrevision(roto), roto).toMatchObject({ ...VACIA, formaVieja: false });
  }
});

test("de lo guardado sólo sale lo que tiene su prueba, con la fecha y el minuto que valgan", () => {
  const cita = {
    fuente_id: 1,
    fuente: "Clase",
    texto: "entra",
    origen: "clase",
    fecha: "2026-03-03T10",
    segundo: 28_800,
  };
  // The first quote sits exactly on the highest second allowed; the second goes one past it and
  // has an unreadable date, so it loses both values but still counts as a quote.
  const concepto = {
    concepto: "Uno",
    probabilidad: "baja",
    porque: "",
    citas: [cita, { ...cita, segundo: 28_801, fecha: "ayer" }],
  };
  const guardado = {
    forma: 2,
    temas: [
      {
        tema_id: 4,
        conceptos: [concepto, { ...concepto, concepto: "Dos", probabilidad: "alta" }, { ...concepto, citas: [] }],
      },
    ],
    llamadas: 3,
    llamadasPrevistas: 2,
    recortado: 1,
  };
  const leido = leerResultadoDePrevision(JSON.stringify(guardado));
  // Planned calls are raised from 2 to the 3 made, and recortado is false because only a literal
  // true counts.
  expect(leido).toMatchObject({ llamadas: 3, llamadasPrevistas: 3, recortado: false });
  expect(leido.temas).toMatchObject([
    { titulo: "Tema 4", probabilidad: "alta", conceptos: [{ concepto: "Dos" }, { concepto: "Uno" }] },
  ]);
  expect(leido.temas[0]!.conceptos[0]!.citas).toMatchObject([
    { fecha: "2026-03-03", segundo: 28_800 },
    { fecha: null, segundo: null },
  ]);
});

test("las previsiones de antes, por tema entero, se siguen viendo", () => {
  const citas = [
    { fuente_id: -3, fuente: "Aviso", texto: "entra", segundo: 5 },
    { fuente_id: 2, texto: "entra" },
  ];
  // The second topic has no probability, so it is dropped even though it has quotes.
  const viejo = [
    { tema_id: 1, titulo: "Uno", probabilidad: "alta", porque: "Lo dijo", citas },
    { tema_id: 2, citas },
  ];
  // The negative id marks a notice, and its stored second is ignored.
  expect(leerResultadoDePrevision(JSON.stringify(viejo))).toMatchObject({
    formaVieja: true,
    temas: [
      {
        titulo: "Uno",
        conceptos: [
          {
            concepto: null,
            porque: "Lo dijo",
            citas: [
              { origen: "aviso", segundo: null },
              { fuente: "Fichero 2", origen: null, fecha: null },
            ],
          },
        ],
      },
    ],
  });
});

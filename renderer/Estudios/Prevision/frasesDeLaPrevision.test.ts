/*
 * Pins the exact Spanish sentences that describe a forecast before, during and after it is made.
 * Complete base objects stand for the plainest situation, and each case overrides just the fields
 * that matter to it before comparing the text. Where a sentence depends on the current day, the
 * day is passed in, so the results don't depend on when the tests run.
 */
import { expect, test } from "vitest";
import type {
  CitaDePrevision,
  EstadoDePrevisionSola,
  EstimacionDePrevision,
  Prevision,
} from "../../../bridge/contrato/prevision.ts";
import {
  decirComoSeHizo,
  decirDeQueSale,
  decirLoQueCuesta,
  decirQueQuedaFuera,
  decirSiSeHaceSola,
  rotularCitaDePrevision,
} from "./frasesDeLaPrevision.ts";

/**
 * Late in December on purpose for the year rule: a date in March 2026 shares its year, while the
 * exam of January 2027, eleven days away, doesn't.
 */
const HOY = "2026-12-30";

/**
 * Everything fits in one call and nothing has been paid for yet, so the optional sentences stay
 * silent unless a case switches them on.
 */
const ESTIMACION: EstimacionDePrevision = {
  fuentes: 3,
  fuentesTotal: 3,
  fuentesEnteras: 3,
  fuera: 0,
  avisos: 0,
  caracteres: 2050,
  centimos: 1,
  temas: 1,
  recortado: false,
  llamadas: 1,
  llamadasPagadas: 0,
  llamadasMaximas: 8,
  caracteresPorLlamada: 200_000,
};
/**
 * A complete forecast, requested by hand, with nothing discarded: it yields one sentence alone.
 */
const HECHA: Prevision = {
  id: 1,
  temas: [],
  temasQueNoEntran: [],
  fuentes: 3,
  avisos: 0,
  ficherosNuevos: 0,
  citasTiradas: 0,
  conceptosSinCita: 0,
  llamadas: 1,
  llamadasPrevistas: 1,
  incompleta: false,
  examen: null,
  formaVieja: false,
  fuentesTotal: 3,
  fuentesEnteras: 3,
  recortado: false,
  hechaSola: false,
  modelo: null,
  costeCentimos: null,
  creadoEn: "2026-12-30 10:00:00",
};
/**
 * The word «mañana» in the expected texts comes from dias being 1, not from comparing inicio with
 * HOY. The eventoId is what links a forecast to this exam.
 */
const EXAMEN = { eventoId: 7, titulo: "Parcial", inicio: "2027-01-10T09:00", dias: 1 };
/**
 * Switched on, with an exam but no state and no explanation, which is the case where there is
 * nothing to say.
 */
const SOLA: EstadoDePrevisionSola = { encendida: true, diasAntes: 7, examen: EXAMEN, estado: null, explicacion: null };
const CITA: CitaDePrevision = {
  fuente_id: 1,
  fuente: "Clase",
  texto: "x",
  origen: "clase",
  fecha: "2026-03-03",
  segundo: null,
};

test("antes de hacerla se dice de cuánto sale, lo que queda fuera y lo que cuesta", () => {
  // The first case has no files and the base has no notices, so the early answer wins. After that
  // come singular and plural, notices alone, «de 5» when only 2 of 5 files are used, and several
  // calls, where the limit per call and the part already paid are added.
  const casos: [Partial<EstimacionDePrevision>, string][] = [
    [{ fuentes: 0 }, "No hay de dónde sacarlo: ni clases grabadas, ni documentos con texto, ni avisos del profesor."],
    [
      { fuentes: 1, fuentesTotal: 1, avisos: 1 },
      "Sale de 1 fichero y 1 aviso del profesor, unos 2.050 caracteres en 1 llamada.",
    ],
    [{ fuentes: 0, fuentesTotal: 0, avisos: 2 }, "Sale de 2 avisos del profesor, unos 2.050 caracteres en 1 llamada."],
    [
      { fuentes: 2, fuentesTotal: 5, llamadas: 2 },
      "Sale de 2 ficheros de 5, unos 2.050 caracteres en 2 llamadas. Cada llamada lee hasta 200 mil caracteres, y lo que dicen se junta al final.",
    ],
    [
      { llamadas: 3, llamadasPagadas: 2, caracteresPorLlamada: 1000 },
      "Sale de 3 ficheros, unos 2.050 caracteres en 3 llamadas. Cada llamada lee hasta 1.000 caracteres, y lo que dicen se junta al final. De ellas, 2 ya se leyeron la vez que se cortó, y no se vuelven a pagar.",
    ],
  ];
  for (const [resto, frase] of casos) expect(decirDeQueSale({ ...ESTIMACION, ...resto })).toBe(frase);

  // The base isn't cut, so there is no sentence.
  expect(decirQueQuedaFuera(ESTIMACION)).toBeNull();
  // Three files used against two read whole gives the «uno a medias»; fuera adds the one left out.
  // The next case keeps fuera at 0, and the ending disappears.
  expect(decirQueQuedaFuera({ ...ESTIMACION, recortado: true, fuentesEnteras: 2, fuera: 1 })).toBe(
    "No cabe todo en 8 llamadas, que es el tope: entran 2 ficheros enteros y uno a medias, empezando por los más recientes, y se queda fuera uno.",
  );
  expect(decirQueQuedaFuera({ ...ESTIMACION, recortado: true, fuentesEnteras: 2 })).toBe(
    "No cabe todo en 8 llamadas, que es el tope: entran 2 ficheros enteros y uno a medias, empezando por los más recientes.",
  );

  const claude = { nombre: "Claude", esLocal: false };
  // 0.4 cents takes the small-amount wording, while 150 cents passes the one-euro threshold and is
  // written in euros. A local model ignores the amount altogether.
  expect(decirLoQueCuesta(0.4, claude)).toBe("Se manda a Claude. Cuesta menos de un céntimo, más o menos.");
  expect(decirLoQueCuesta(150, claude)).toBe("Se manda a Claude. Cuesta unos 1,50\u00A0€, más o menos.");
  expect(decirLoQueCuesta(150, { ...claude, esLocal: true })).toMatch(/no cuesta nada/);
});

test("si se hace sola antes del examen: manda lo primero que se cumple", () => {
  // Made on its own for event 7, the same event as SOLA, so it counts as the forecast for that
  // exam.
  const laSuya = { ...HECHA, hechaSola: true, examen: EXAMEN };
  // The order of the checks matters here. The third case is switched off but already done, and it
  // must still report the finished forecast instead of the invitation to switch it on. The fourth
  // has a forecast made by hand, so the automatic one is said to have been followed by another.
  const casos = [
    [{ ...SOLA, encendida: false, examen: null }, null, /^Puede hacerse sola 7 días antes/],
    [{ ...SOLA, examen: null }, null, /no hay ningún examen de esta asignatura/],
    [{ ...SOLA, estado: "hecha", encendida: false }, laSuya, /^«Parcial» es mañana: la previsión de abajo/],
    [{ ...SOLA, estado: "hecha" }, HECHA, /después se ha hecho otra\.$/],
    [{ ...SOLA, estado: "en_cola" }, null, /está en la cola/],
    [
      { ...SOLA, estado: "no_se_hace", explicacion: "Falta la clave." },
      null,
      /^«Parcial» es mañana\. Falta la clave\.$/,
    ],
  ] as const;
  for (const [estado, prevision, frase] of casos) expect(decirSiSeHaceSola(estado, prevision)).toMatch(frase);
  expect(decirSiSeHaceSola(SOLA, null)).toBeNull();
});

test("lo que hay que saber de una previsión hecha", () => {
  // The last case is both incomplete and cut, and expects just the interruption: one call finished
  // out of three planned means it stopped at call 2.
  const casos: [Partial<Prevision>, string[]][] = [
    [{}, ["Hecha el 30/12/2026 con 3 ficheros."]],
    [
      { avisos: 1, llamadas: 2, citasTiradas: 1, conceptosSinCita: 2 },
      [
        "Hecha el 30/12/2026 con 3 ficheros y 1 aviso, en 2 llamadas. Se tiró una cita que no estaba en su fichero. No salen 2 conceptos que se quedaron sin ninguna cita comprobada.",
      ],
    ],
    [
      { hechaSola: true, examen: EXAMEN, recortado: true, fuentesEnteras: 1 },
      [
        "Hecha el 30/12/2026 con 3 ficheros.",
        "La hizo ORVELA sola, antes de «Parcial» del 10 de enero de 2027. Nadie la pidió: lo que costó sale en Ajustes → Inteligencia, en «Lo que ha hecho sola».",
        "No se leyó todo: 1 fichero entero de 3, empezando por los más recientes. Es lo que cabía en el tope de cada día de lo que se hace solo.",
      ],
    ],
    [
      { incompleta: true, recortado: true, llamadasPrevistas: 3 },
      [
        "Hecha el 30/12/2026 con 3 ficheros.",
        "Se cortó en la llamada 2 de 3: lo que iba en las demás no se ha leído. Si quieres la entera, haz otra.",
      ],
    ],
  ];
  for (const [resto, frases] of casos) expect(decirComoSeHizo({ ...HECHA, ...resto }, HOY)).toEqual(frases);
  // Null totals say nothing about what was read, so the two sentences are how it was made and the
  // notice about the old form.
  expect(decirComoSeHizo({ ...HECHA, formaVieja: true, fuentesTotal: null, recortado: null }, HOY)).toHaveLength(2);
});

test("cada cita dice de dónde sale, y el año sólo si es otro", () => {
  // 3725 seconds are 62 minutes and 5 seconds, and the minutes run past 60 instead of turning into
  // hours. An unknown origin is labelled as a document, and 2024 stays written because it differs
  // from the year of HOY.
  const casos: [Partial<CitaDePrevision>, string][] = [
    [{ segundo: 3725 }, "Clase del 3 de marzo, minuto 62:05"],
    [{ origen: "documento", fecha: "2024-03-03" }, "Documento del 3 de marzo de 2024"],
    [{ origen: null, fecha: null }, "Documento sin fecha"],
    [{ origen: "aviso" }, "Aviso apuntado el 3 de marzo"],
    [{ origen: "aviso", fecha: null }, "Aviso sin fecha"],
  ];
  for (const [resto, rotulo] of casos) expect(rotularCitaDePrevision({ ...CITA, ...resto }, HOY)).toBe(rotulo);
});

/*
 * Tests the day plan from both ends: how the model's answer is read, and what text the model is
 * given. The first two tests work on strings alone. The last one is a single story told in order,
 * from no course at all to an empty course, then a full one, and finally plans requested from a
 * fake model. Its final count of spending rows depends on the calls made before it, so steps
 * cannot be moved or added freely.
 */
import { expect, test, vi } from "vitest";
import { preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { iaDePrueba } from "../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { ahoraLocalIso } from "../../../comun/tiempo/fechas.ts";
import { crearEvento, crearTarea } from "../../agenda/index.ts";
import { consultarUna, insertarFila } from "../../datos/index.ts";
import { leerJsonDeIa } from "../../ia/index.ts";
import { describirElDia } from "./describirElDia.ts";
import { INSTRUCCIONES_PLANIFICADORA } from "./instrucciones.ts";
import { leerPlanDelDia } from "./leerPlanDelDia.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
// Silences console.error for these tests, some of which provoke failures on purpose.
vi.spyOn(console, "error").mockImplementation(() => {});

test("el ejemplo de las instrucciones se lee entero, y cabe en lo que dice que dura", () => {
  const ejemplo = leerJsonDeIa(INSTRUCCIONES_PLANIFICADORA, "ejemplo");
  // The limit is the example's own length, 20 + 35 + 10 + 25 = 90, so strict equality fails if a
  // block is dropped, a type is not accepted or the sum stops matching.
  expect(leerPlanDelDia(INSTRUCCIONES_PLANIFICADORA, ejemplo["minutos"] as number)).toEqual(ejemplo);
});

test("del plan se queda lo que cabe en el rato que hay", () => {
  // Wraps the JSON in prose and a code fence, and declares 999 minutes so that it shows if that
  // figure is ever believed over the sum of the blocks.
  const leer = (minutos: number, bloques: readonly unknown[]) =>
    leerPlanDelDia(`Aquí va:\n\`\`\`json\n${JSON.stringify({ minutos: 999, bloques })}\n\`\`\``, minutos);
  const de = (...duraciones: readonly unknown[]) => duraciones.map((minutos) => ({ que: "Algo", minutos }));
  const duraciones = ({ bloques }: ReturnType<typeof leer>) => bloques.map(({ minutos }) => minutos);

  // 30 + 20 make 50 and the next 15 would reach 65, so reading stops there. The last 10 would have
  // fitted, but it is not pulled forward.
  expect(leer(60, de(30, 20, 15, 10))).toMatchObject({ minutos: 50, bloques: [{ minutos: 30 }, { minutos: 20 }] });
  // 12.6 is rounded to 13; zero, negative and text durations are discarded without ending the
  // list.
  expect(duraciones(leer(60, de(12.6, 0, -5, "20", 10)))).toEqual([13, 10]);
  // Ten blocks of 15 add up to 150, far below 960, so what cuts here is the maximum of eight
  // blocks.
  expect(duraciones(leer(960, de(...Array(10).fill(15))))).toHaveLength(8);
  // Entries that are not objects or have a blank «que» are dropped. In the one that stays, spaces
  // are trimmed, the unknown type becomes «estudio», the missing reason an empty text and the
  // blank subject null.
  expect(
    leer(60, [null, 7, { que: "  ", minutos: 5 }, { que: " Leer ", minutos: 5, tipo: "siesta", asignatura: " " }]),
  ).toEqual({
    resumen: "",
    minutos: 5,
    bloques: [{ que: "Leer", minutos: 5, tipo: "estudio", porque: "", asignatura: null }],
  });
  // No JSON, JSON cut short and braces in the wrong order end in the same message.
  for (const texto of ["No puedo.", '{"bloques": [', "} {"]) {
    expect(() => leerPlanDelDia(texto, 60)).toThrow("No se ha podido montar el plan. Vuelve a intentarlo.");
  }
});

/**
 * A fixed day, because the expected texts contain the weekday and the dates.
 */
const LUNES = "2026-05-11";
const a = (hora: string) => ahoraLocalIso(new Date(`${LUNES}T${hora}`));

test("el día se cuenta entero, y con eso la inteligencia reparte el rato", async () => {
  // Without a course, estado answers with a sentence while delDia refuses.
  expect(await orvela.plan.estado(60)).toBe("No hay ningún curso abierto.");
  await expect(orvela.plan.delDia(60)).rejects.toThrow("No hay ningún curso abierto. Elige uno arriba");
  const curso = await orvela.estudios.crear({
    nombre: "Primero",
    asignaturas: ["Biología", "Física", "Latín"].map((nombre) => ({ nombre })),
  });
  // At 22:30 the window, which ends at 22:00, is already closed. Sections with no lines leave no
  // label, so the untouched subjects come straight after the events.
  const vacio = describirElDia(curso, 60, new Date(`${LUNES}T22:30`));
  expect(vacio).toBe(`CURSO: Primero
HOY ES: Lunes, 11 de mayo de 2026 (2026-05-11)
TIEMPO QUE DICE TENER: 60 minutos

REPASO: 0 tarjetas saldrían hoy (0 venciendo, 0 nuevas). Mañana vencen 0. Hoy lleva hechas 0.

HUECOS DE HOY: ninguno. El día que mira ORVELA acaba a las 22:00, y ya ha pasado.

LO QUE VIENE: nada apuntado.
SIN TOCAR EN CATORCE DÍAS: Biología, Física, Latín

HOY LLEVA 0 minutos de estudio. Días con estudio en los últimos treinta: 0.`);

  const [biologia, fisica] = (await orvela.asignaturas.listar(curso)).map(({ id }) => id) as [number, number];
  const evento = { estudio_id: curso, tipo: "evento" } as const;
  crearEvento({ ...evento, titulo: "Dentista", inicio: a("10:00"), fin: a("11:30") });
  // It overlaps the dentist and the free time, yet must not take minutes from the gaps.
  crearEvento({ ...evento, titulo: "Puertas abiertas", inicio: LUNES, todo_el_dia: true });
  crearEvento({ ...evento, titulo: "Parcial", tipo: "examen", inicio: "2026-05-13", todo_el_dia: true });
  crearTarea({ titulo: "Resumen", vence_en: "2026-05-12", estudio_id: curso });
  crearTarea({ titulo: "Leer", estudio_id: curso });
  const sesion = { estudio_id: curso, tipo: "lectura", inicio: new Date(`${LUNES}T08:00`).toISOString() };
  // Start and end are the same instant, so the 25 minutes expected later can only come from the
  // minutos column.
  insertarFila("sesiones_estudio", { ...sesion, asignatura_id: biologia, fin: sesion.inicio, minutos: 25 });
  const examen = { estudio_id: curso, titulo: "x", estado: "corregido", n_preguntas: 1, terminado_en: "2026-05-01" };
  const examen_id = insertarFila("examenes", examen);
  // Creates a topic and one question per answer; the first ones, up to aciertos, are marked right.
  const responder = async (asignatura_id: number, titulo: string, aciertos: number, total: number) => {
    const tema_id = await orvela.temas.crear(asignatura_id, { titulo });
    for (let i = 0; i < total; i++) {
      const pregunta_id = preguntaDePrueba({ estudio_id: curso, asignatura_id, tema_id });
      insertarFila("respuestas", { examen_id, pregunta_id, respuesta: "a", correcta: i < aciertos ? 1 : 0 });
    }
  };
  await responder(biologia, "La célula", 6, 10);
  // Exactly 70 %, right on the threshold, so this topic must not appear among the weak ones.
  await responder(biologia, "Los tejidos", 7, 10);
  await responder(fisica, "La luz", 1, 4);

  // Skips the first six lines, which run from the course to the blank line after the review. From
  // 09:00, the dentist leaves 60 + 630 = 690 minutes. The percentages carry a non-breaking space,
  // and an ordinary one would make the comparison fail.
  expect(
    describirElDia(curso, 90, new Date(`${LUNES}T09:00`))
      .split("\n")
      .slice(6)
      .join("\n"),
  ).toBe(
    `HUECOS DE HOY (de 09:00 a 22:00, de 15 minutos o más):
- 09:00 a 10:00 · 60 min
- 11:30 a 22:00 · 630 min
Suman 690 minutos libres.
LO QUE YA TIENE PUESTO HOY:
- 10:00 a 11:30 · Dentista
HOY, TODO EL DÍA: Puertas abiertas. No quita horas: no se sabe cuánto le ocupa.

LO QUE VIENE:
- 2026-05-11 · evento · Puertas abiertas
- 2026-05-11 · evento · Dentista
- 2026-05-13 · examen · Parcial

TAREAS PENDIENTES:
- Resumen (para el 2026-05-12)
- Leer

DONDE VA PEOR:
- Física · La luz: 25\u00a0% de aciertos
- Biología · La célula: 60\u00a0% de aciertos

MINUTOS POR ASIGNATURA (últimos catorce días):
- Biología: 25 min
SIN TOCAR EN CATORCE DÍAS: Física, Latín

HOY LLEVA 25 minutos de estudio. Días con estudio en los últimos treinta: 1.`,
  );

  ia.contesta({
    content: '{"resumen": "", "bloques": [{"que": "Leer", "minutos": 20}]}',
    usage: { output_tokens: 900 },
  });
  const { costeCentimos, ...plan } = await orvela.plan.delDia(30);
  expect(plan).toMatchObject({ minutos: 20, degradado: false, bloques: [{ que: "Leer" }] });
  expect(costeCentimos).toBeGreaterThan(0);
  // The estimate for the same 30 minutes has to stay above what the answer really costs.
  expect(costeCentimos).toBeLessThan(await orvela.plan.estimar(30));
  expect(ia.peticiones[0]?.texto).toContain("TIEMPO QUE DICE TENER: 30 minutos");

  // An answer cut off by length has its own message, different from the one for text with no plan
  // in it.
  ia.contesta({ content: '{"bloques": [{"que": "Leer", "min', finishReason: "length" });
  await expect(orvela.plan.delDia(30)).rejects.toThrow("se ha quedado sin sitio");
  ia.contesta("Hoy mejor descansa.");
  await expect(orvela.plan.delDia(30)).rejects.toThrow("No se ha podido montar el plan.");
  // One row for the good plan and one for each of the two failures: an answer that cannot be used
  // is still recorded as spending. The refusal without a course and the estimate add none.
  expect(consultarUna("SELECT COUNT(*) AS n FROM gasto_ia WHERE funcion = 'plan_de_estudio'")).toEqual({ n: 3 });
});

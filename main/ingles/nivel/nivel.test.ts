/*
 * Checks how the English level is judged, moved and remembered, from the bare verdict up to the
 * calls the app exposes. The first group feeds hand-made counts to veredictoDeNivel; the rest
 * write words, cards and reviews to the test database and let recalibrarNivel or the core read
 * them. Time is passed in as offsets from one fixed moment, so the 30 and 90 day limits can be
 * crossed without waiting. Level, goal and automatic rise are reset before each test.
 */
import { beforeEach, describe, expect, test } from "vitest";
import type { NivelMcer } from "../../../comun/idioma.ts";
import { escribirMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarUna, ejecutar, escribirAjuste, insertarFila, leerAjuste } from "../../datos/index.ts";
import { type DatosDeNivel, datosDeNivel } from "./datosDeNivel.ts";
import { apuntarNivel, responderPropuestaDeNivel } from "./historialDeNivel.ts";
import { recalibrarNivel, revisarNivelAlArrancar } from "./recalibrarNivel.ts";
import { veredictoDeNivel } from "./veredictoDeNivel.ts";

const orvela = nucleoDePrueba();
const AHORA = new Date("2026-12-30T10:00:00Z");
const dentroDe = (dias: number) => new Date(AHORA.getTime() + dias * 86_400_000);

// With a goal of B2 and nothing measured, the assumed level is B1; tests that need a measured
// level set it themselves.
beforeEach(() => {
  for (const tabla of ["ingles_nivel", "vocabulario", "tarjetas"]) ejecutar(`DELETE FROM ${tabla}`);
  escribirAjuste("ingles_nivel_actual", "");
  escribirAjuste("ingles_objetivo", "B2");
  escribirAjuste("ingles_subida_automatica", "1");
});

type Escalon = readonly [nivel: NivelMcer, aciertos: number, respuestas: number];

/** Los repasos de una palabra de cada nivel. */
function repasar(escalones: readonly Escalon[], momento = AHORA, estudio_id: number | null = null): void {
  for (const [nivel, aciertos, respuestas] of escalones) {
    // Level, moment and course together keep the words of different calls apart.
    const termino = `${nivel}-${momento.getTime()}-${estudio_id}`;
    // The level is stored in lower case, so the counts also depend on levels being normalised when
    // they are read.
    const palabra = insertarFila("vocabulario", {
      termino_en: termino,
      termino_es: termino,
      nivel_mcer: nivel.toLowerCase(),
    });
    const tarjeta = insertarFila("tarjetas", {
      anverso: "a",
      reverso: "b",
      familia: "vocabulario",
      vocabulario_id: palabra,
      estudio_id,
    });
    // A rating of 3 counts as a hit and 2 as a miss, in line with valoracion >= 3 in the query: 3
    // hits out of 4 writes 3, 3, 3, 2. With 0 answers the word and its card still exist, without
    // reviews.
    for (let i = 0; i < respuestas; i += 1) {
      const creado_en = escribirMarcaDeTiempo(momento);
      insertarFila("repasos", { tarjeta_id: tarjeta, valoracion: i < aciertos ? 3 : 2, creado_en });
    }
  }
}

describe("lo que dicen los repasos", () => {
  const datos = (base: NivelMcer, escalones: readonly Escalon[], otros: Partial<DatosDeNivel> = {}): DatosDeNivel => ({
    base,
    escalones: escalones.map(([nivel, aciertos, respuestas]) => ({ nivel, aciertos, respuestas })),
    fallosDeIdiomaEnExamenes: 0,
    patronesDeErrorVivos: 0,
    lecturasHechas: 0,
    ...otros,
  });
  // Lifts the total over the 40 answers needed without touching the outcome: for a base of A1 or
  // B1, C2 is neither below it nor the next level up.
  const DE_RELLENO: Escalon = ["C2", 40, 40];
  // The limits are tried from both sides: 34 of 40 is exactly 85 % and goes up, 22 of 40 is
  // exactly 55 % and stays, 21 of 40 is 52.5 % and goes down. When A2 fails with 6 of 12, a
  // perfect B1 doesn't save the level, because the lower levels are looked at first.
  const casos: [que: string, datos: DatosDeNivel, veredicto: string, motivo: string][] = [
    ["sin ninguno", datos("B1", []), "sin_datos B1", "Llevas 0 respuestas de vocabulario"],
    ["con uno", datos("B1", [["B1", 1, 1]]), "sin_datos B1", "Llevas 1 respuesta de vocabulario"],
    ["a falta de uno", datos("B1", [["B1", 39, 39]]), "sin_datos B1", "corazonada: falta 1."],
    ["pocos del suyo", datos("B1", [["B1", 11, 11], DE_RELLENO]), "sin_datos B1", "sólo 11 son de palabras de B1"],
    ["el 85 % justo", datos("B1", [["B1", 34, 40]]), "sube B2", "aciertas 34 de 40 (85\u00a0%)"],
    ["el 55 % justo", datos("B1", [["B1", 22, 40]]), "mantiene B1", "Se queda donde está."],
    ["menos del 55 %", datos("B1", [["B1", 21, 40]]), "baja A2", "por debajo del 55\u00a0% que sostiene un escalón"],
    [
      "falla lo de abajo",
      datos("B1", [
        ["A2", 6, 12],
        ["B1", 40, 40],
      ]),
      "baja A2",
      "B1 te queda grande",
    ],
    ["A1 no baja", datos("A1", [["A1", 4, 12], DE_RELLENO]), "mantiene A1", "no hay ninguno por debajo"],
    ["C2 no sube", datos("C2", [["C2", 40, 40]]), "mantiene C2", "C2 es el último escalón"],
  ];
  test.each(casos)("%s", (_que, entrada, veredicto, motivo) => {
    const dicho = veredictoDeNivel(entrada);
    expect(`${dicho.veredicto} ${dicho.nivelPropuesto}`).toBe(veredicto);
    expect(dicho.motivo).toContain(motivo);
  });

  // B1 at 36 of 40 is 90 % and would go up alone. The three brakes sit at or just past their
  // limits, and they must come out in this order.
  test("no sube mientras algo lo frene, y se dice qué", () => {
    const frenado = veredictoDeNivel(
      datos(
        "B1",
        [
          ["B1", 36, 40],
          ["B2", 7, 12],
        ],
        { fallosDeIdiomaEnExamenes: 3, patronesDeErrorVivos: 2 },
      ),
    );
    expect(frenado).toMatchObject({
      veredicto: "mantiene",
      frenos: [
        "de las palabras de B2 aciertas 7 de 12 (58\u00a0%), por debajo del 70\u00a0% que confirmaría el salto",
        "has fallado 3 preguntas de práctica por no entender el enunciado en inglés",
        "tienes 2 errores que se te repiten y no has dado por superados",
      ],
    });
    // With one B2 answer less, 11 instead of 12, that level has no say, and its 64 % no longer
    // holds the rise back.
    expect(
      veredictoDeNivel(
        datos("B1", [
          ["B1", 36, 40],
          ["B2", 7, 11],
        ]),
      ).veredicto,
    ).toBe("sube");
  });
});

test("sólo cuentan los repasos de los últimos noventa días, y no los del curso de ejemplo", async () => {
  const ejemplo = insertarFila("estudios", { nombre: "Ejemplo", es_ejemplo: 1 });
  repasar([["B1", 3, 4]]);
  // One day before the 90-day window opens, so these five must not be added to the four above.
  repasar([["B1", 5, 5]], dentroDe(-91));
  repasar([["B1", 5, 5]], AHORA, ejemplo);
  // Three times is the least that makes an error pattern count as alive, and its last appearance
  // falls inside the window.
  ejecutar(
    "INSERT INTO ingles_errores (patron, titulo, veces, ultima_vez) VALUES ('a', 'a', 3, '2026-12-01 00:00:00')",
  );
  expect(datosDeNivel("B1", AHORA)).toEqual({
    base: "B1",
    escalones: [{ nivel: "B1", respuestas: 4, aciertos: 3 }],
    fallosDeIdiomaEnExamenes: 0,
    patronesDeErrorVivos: 1,
    lecturasHechas: 0,
  });
});

// All three levels stand at 35 of 40, 87.5 %, so the answers alone would justify another rise
// straight after the first.
test("las mismas respuestas suben el nivel una vez, no hasta lo más alto", () => {
  escribirAjuste("ingles_nivel_actual", "B1");
  repasar([
    ["B1", 35, 40],
    ["B2", 35, 40],
    ["C1", 35, 40],
  ]);
  expect(recalibrarNivel(AHORA)).toMatchObject({ aplicado: true, nivelPropuesto: "B2" });
  // Day 89 still has the rise of day 0 inside its 90 days.
  for (const dias of [0, 1, 89]) {
    expect(recalibrarNivel(dentroDe(dias))).toMatchObject({
      aplicado: false,
      propuestaId: null,
      callada: "Tu nivel ya subió solo hace menos de 90 días. Todavía no se vuelve a subir.",
    });
  }
  // On day 91 both the rise and the old reviews have left the window, so fresh answers are needed
  // to reach the minimum of 40 and go on from B2 to C1.
  repasar([["B2", 35, 40]], dentroDe(91));
  expect(recalibrarNivel(dentroDe(91))).toMatchObject({ aplicado: true, nivelPropuesto: "C1" });
  expect(leerAjuste("ingles_nivel_actual")).toBe("C1");
});

// The verdict is a rise in both calls, with 40 of 40; what changes is the reason for keeping
// quiet. No row may be left in the history.
test("sin medir, o con la subida apagada, no sube y se dice por qué", () => {
  repasar([["B1", 40, 40]]);
  expect(recalibrarNivel(AHORA).callada).toContain("todavía no está medido");
  escribirAjuste("ingles_nivel_actual", "B1");
  escribirAjuste("ingles_subida_automatica", "0");
  expect(recalibrarNivel(AHORA).callada).toContain("Tienes apagado que el nivel suba solo");
  expect(consultarUna("SELECT 1 FROM ingles_nivel")).toBeNull();
});

// 10 of 40 is 25 %, well under the 55 % that keeps a level, so each review here wants to go down
// and only the measured level, the pending proposal or the recent no stops it.
test("bajar sólo se propone, y un no vale para un mes", () => {
  repasar([["B1", 10, 40]]);
  expect(recalibrarNivel(AHORA).callada).toContain("ese nivel no está medido");
  escribirAjuste("ingles_nivel_actual", "B1");
  const { propuestaId, aplicado } = recalibrarNivel(AHORA);
  // A proposal leaves the setting alone until it is accepted.
  expect([aplicado, leerAjuste("ingles_nivel_actual")]).toEqual([false, "B1"]);
  expect(recalibrarNivel(AHORA).callada).toContain("esperando tu respuesta");

  expect(responderPropuestaDeNivel(propuestaId!, false, AHORA)).toBe(true);
  // The no was given on day 0: on day 29 it still silences the proposal, on day 31 it doesn't, and
  // the reviews are still recent enough to bring it back.
  expect(recalibrarNivel(dentroDe(29)).callada).toContain("Ya dijiste que no hace menos de 30 días");
  const otra = recalibrarNivel(dentroDe(31)).propuestaId!;
  expect(responderPropuestaDeNivel(otra, true, dentroDe(32))).toBe(true);
  expect(leerAjuste("ingles_nivel_actual")).toBe("A2");
  // The row carries the day of the answer, 32, and not day 31, when it was proposed.
  expect(consultarUna("SELECT fecha, aplicado FROM ingles_nivel WHERE id = ?", otra)).toEqual({
    fecha: escribirMarcaDeTiempo(dentroDe(32)),
    aplicado: 1,
  });
});

test("el nivel puesto a mano vale, caduca la propuesta que esperaba y queda en la curva", async () => {
  escribirAjuste("ingles_objetivo", "a2");
  expect(await orvela.ingles.nivel()).toMatchObject({ medido: null, supuesto: "A2", techo: "B1", curva: [] });
  const id = apuntarNivel({ nivel: "A1", nivelAnterior: "A2", origen: "continua", aplicado: false });
  expect((await orvela.ingles.nivel()).propuesta).toMatchObject({ id, nivel: "A1" });

  // The cast lets through text the type would refuse, such as a level with spaces or one that
  // doesn't exist.
  const poner = orvela.ingles.ponerNivel as (nivel: string) => ReturnType<typeof orvela.ingles.ponerNivel>;
  // Setting a level by hand applies it at once, which expires the A1 proposal; that is why
  // answering it afterwards is rejected.
  expect(await poner(" b2 ")).toMatchObject({ medido: "B2", techo: "C1", propuesta: null, curva: [{ nivel: "B2" }] });
  await expect(orvela.ingles.responderPropuesta({ id, acepta: true })).rejects.toThrow("ya está contestada");
  // Setting the same level again adds no second point to the curve.
  expect((await poner("B2")).curva).toHaveLength(1);
  // Going back to unmeasured clears the level but keeps the point already on the curve.
  expect(await poner("sin_poner")).toMatchObject({ medido: null, curva: [{ nivel: "B2", origen: "mano" }] });
  await expect(poner("D1")).rejects.toThrow("Nivel: valor no permitido");
});

test("al arrancar se revisa una vez al día", () => {
  escribirAjuste("ingles_nivel_actual", "B1");
  repasar([["B1", 40, 40]]);
  revisarNivelAlArrancar(AHORA);
  expect([leerAjuste("ingles_nivel_actual"), leerAjuste("ingles_tarjeta_escucha")]).toEqual(["B2", "1"]);
  // Without the history, the 90-day rest can't be what stops a second rise: only the day noted in
  // ingles_ultima_revision can.
  ejecutar("DELETE FROM ingles_nivel");
  escribirAjuste("ingles_nivel_actual", "B1");
  revisarNivelAlArrancar(AHORA);
  expect(leerAjuste("ingles_nivel_actual")).toBe("B1");
});

// An unknown mode falls back to "bilingue_suave" and a goal in lower case is still understood.
// Since nothing is measured and the goal is above B1, the assumed level is B1 and the ceiling B2.
test("el estado del inglés lee los ajustes como vengan", async () => {
  escribirAjuste("idioma_modo", "francés");
  escribirAjuste("ingles_objetivo", "c1");
  // Zero answers leave one word without reviews, hence one word and none learnt.
  repasar([["B1", 0, 0]]);
  expect(await orvela.ingles.estado()).toEqual({
    modo: "bilingue_suave",
    nivel: null,
    nivelSupuesto: "B1",
    techo: "B2",
    objetivo: "C1",
    topeDiario: 30,
    palabras: 1,
    aprendidas: 0,
    hayClave: false,
  });
});

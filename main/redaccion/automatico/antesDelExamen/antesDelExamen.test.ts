import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { iaDePrueba } from "../../../../pruebas/iaDePrueba.ts";
import { nucleoDePrueba } from "../../../../pruebas/nucleoDePrueba.ts";
import { formatearFechaLarga, hoy, sumarDias } from "../../../../comun/tiempo/fechas.ts";
import { arrancarCola, pararCola } from "../../../biblioteca/index.ts";
import { ponerCursoActivo } from "../../../cursos/index.ts";
import { consultarTodas, obtenerBase } from "../../../datos/index.ts";
import { OFICIOS } from "../../../oficios.ts";
import { type AjustesAutomaticos, ajustesAutomaticos } from "../ajustesAutomaticos.ts";
import type { ExamenParaPrever } from "./examenParaPrever.ts";
import { puedePreverse } from "./puedePreverse.ts";

const orvela = nucleoDePrueba();
const ia = iaDePrueba();
vi.spyOn(console, "log").mockImplementation(() => {});

const FRASE = "esto de la mitosis entra seguro en el examen";
beforeEach(async () => {
  obtenerBase().exec(`
    DELETE FROM trabajos; DELETE FROM gasto_ia; DELETE FROM eventos; DELETE FROM fuentes; DELETE FROM estudios;
    INSERT INTO estudios (id, nombre) VALUES (1, 'Segundo');
    INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Biología'), (2, 1, 'Química');
    INSERT INTO temas (id, asignatura_id, titulo) VALUES (10, 1, 'La célula');
    INSERT INTO fuentes (id, estudio_id, asignatura_id, tipo, origen, estado, titulo, texto_bruto)
    VALUES (1, 1, 1, 'texto', 'arrastrar', 'lista', 'Clase', 'Atentos: ${FRASE}, como todos los años.');
  `);
  ponerCursoActivo(1);
});
afterAll(pararCola);

const apuntarExamen = (titulo: string, dias: number, asignatura_id: number | null = 1) =>
  orvela.eventos.crear({ titulo, tipo: "examen", inicio: sumarDias(hoy(), dias), todo_el_dia: true, asignatura_id });

test("una semana antes de cada examen se prevé solo lo que va a caer, y una vez", async () => {
  const lejos = await apuntarExamen("Final", 8);
  const cerca = await apuntarExamen("Parcial", 7);
  expect(await orvela.asignaturas.previsionSola(1)).toMatchObject({ encendida: false, estado: null });
  const trabajos = () => consultarTodas("SELECT tipo, carga ->> '$.evento_id' AS evento, estado FROM trabajos");
  expect(trabajos()).toEqual([]);

  await orvela.ia.ponerAutomatico({ previsionSola: true });
  expect(trabajos()).toEqual([{ tipo: "prevision_sola", evento: cerca, estado: "pendiente" }]);
  expect(await orvela.asignaturas.previsionSola(1)).toMatchObject({
    examen: { eventoId: cerca, dias: 7 },
    estado: "en_cola",
  });
  const cita = { fuente_id: 1, texto: FRASE };
  const conceptos = [{ concepto: "La mitosis", probabilidad: "alta", porque: "Lo dijo.", citas: [cita] }];
  ia.contesta({
    content: JSON.stringify({ temas: [{ tema_id: 10, conceptos }] }),
    usage: { input_tokens: 0, output_tokens: 1000 },
  });
  arrancarCola(OFICIOS);
  await expect.poll(() => orvela.asignaturas.previsionSola(1)).toMatchObject({ estado: "hecha" });
  expect(await orvela.asignaturas.previsionesSolas()).toMatchObject([{ eventoId: cerca, asignaturaId: 1 }]);
  expect(await orvela.asignaturas.prevision(1)).toMatchObject({ hechaSola: true, examen: { titulo: "Parcial" } });
  await expect.poll(async () => (await orvela.ia.automatico()).hoy).toMatchObject({ previsiones: 1, fallidos: 0 });

  // Al acercar el otro, ya hay una de esa semana; y sin asignatura no se sabe de qué.
  const prevision = async (examen: number) => (await orvela.eventos.loDelExamen(examen))!.prevision;
  expect((await prevision(lejos)).explicacion).toMatch(/^Faltan 8 días para «Final»/);
  await orvela.eventos.editar(lejos, { inicio: sumarDias(hoy(), 3) });
  expect(await prevision(lejos)).toEqual({
    seHara: false,
    explicacion: expect.stringContaining("ya hay una previsión"),
  });
  const suelto = await apuntarExamen("Suelto", 1, null);
  expect((await prevision(suelto)).explicacion).toContain("no tiene asignatura");
  expect(trabajos()).toHaveLength(1);

  await apuntarExamen("De Química", 20, 2);
  expect(await orvela.asignaturas.previsionSola(2)).toMatchObject({
    estado: "fuera_de_plazo",
    explicacion: expect.stringContaining(formatearFechaLarga(sumarDias(hoy(), 13))),
  });
});

test("se lee lo que cabe en los topes, y si no cabe nada se dice cuál lo para", () => {
  const examen: ExamenParaPrever = {
    eventoId: 1,
    titulo: "Parcial",
    inicio: "2027-01-07",
    vigente: true,
    asignaturaId: 1,
    asignatura: "Biología",
    estudioId: 1,
    cursoCerrado: false,
    yaIntentada: false,
    yaHecha: false,
    enMarcha: false,
    cotas: () => [40, 40, 40],
  };
  const ajustes: AjustesAutomaticos = { ...ajustesAutomaticos(), previsionSola: true, hoy: "2026-12-31" };
  const casos: [Partial<AjustesAutomaticos>, Partial<ExamenParaPrever>, object][] = [
    [{}, {}, { llamadas: 3, estimacion: 120 }],
    [{ gastoDeHoy: 120 }, {}, { llamadas: 2, estimacion: 80 }],
    [{ gastoDeHoy: 150 }, {}, { llamadas: 1, estimacion: 40 }],
    [
      { gastoDeHoy: 161 },
      {},
      { motivo: "tope_dia", explicacion: expect.stringContaining("sólo en su primera lectura") },
    ],
    [{}, { cotas: () => [250] }, { motivo: "tope_dia", explicacion: expect.stringMatching(/^La primera lectura/) }],
    [{ gastoDelMes: 2440 }, {}, { llamadas: 1 }],
    [{ gastoDelMes: 2470 }, {}, { motivo: "tope_mensual", explicacion: expect.stringContaining("lo pasaría") }],
    [{}, { cotas: () => [] }, { motivo: "sin_texto" }],
    [{}, { inicio: "2026-12-31", vigente: false }, { motivo: "fuera_de_plazo" }],
    [{ hoy: "2026-12-30" }, {}, { motivo: "fuera_de_plazo" }],
    [{}, { yaIntentada: true }, { motivo: "ya_intentado" }],
    [{}, { yaIntentada: true, yaHecha: true }, { motivo: "ya_hecho" }],
  ];
  for (const [con, cambios, esperado] of casos) {
    expect(puedePreverse({ ...examen, ...cambios }, { ...ajustes, ...con })).toMatchObject(esperado);
  }
});

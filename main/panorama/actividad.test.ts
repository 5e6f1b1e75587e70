import { beforeAll, expect, test } from "vitest";
import { preguntaDePrueba } from "../../pruebas/bancoDePrueba.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { crearApunte, crearFuente } from "../biblioteca/index.ts";
import { ejecutar, insertarFila } from "../datos/index.ts";
import { evolucionPorSemanas } from "./evolucionPorSemanas.ts";
import { ultimaClase } from "./ultimaClase.ts";

const orvela = nucleoDePrueba();
const DOMINGO = new Date("2026-05-17T12:00");
let curso = 0;
let otro = 0;

beforeAll(async () => {
  otro = await orvela.estudios.crear({ nombre: "Otro", asignaturas: [] });
  curso = await orvela.estudios.crear({ nombre: "Curso", asignaturas: [] });
});

test("una semana sin sesiones no es una de cero minutos, y el domingo todavía es de la que empezó el lunes", () => {
  const sesion = (estudio_id: number, dia: string, minutos: number, cerrada_sola = 0) => {
    const inicio = new Date(`${dia}T23:30`).toISOString();
    insertarFila("sesiones_estudio", { estudio_id, tipo: "lectura", inicio, fin: inicio, minutos, cerrada_sola });
  };
  sesion(curso, "2026-05-11", 30);
  sesion(curso, "2026-05-17", 20);
  sesion(curso, "2026-05-10", 0);
  sesion(curso, "2026-05-03", 480, 1);
  sesion(otro, "2026-05-02", 60);
  const fecha = { terminado_en: "2026-05-05 10:00:00", n_preguntas: 3 };
  const examen = insertarFila("examenes", { estudio_id: curso, titulo: "x", estado: "corregido", ...fecha });
  for (const correcta of [1, 0, null]) {
    const pregunta_id = preguntaDePrueba({ estudio_id: curso });
    insertarFila("respuestas", { examen_id: examen, pregunta_id, correcta, orden: 1 });
  }
  const semanas = evolucionPorSemanas(curso, DOMINGO);
  expect([semanas.length, semanas[0]!.lunes]).toEqual([13, "2026-02-16"]);
  expect(semanas.slice(-3)).toEqual([
    { lunes: "2026-04-27", minutos: null, respuestas: 0, aciertos: null, enCurso: false },
    { lunes: "2026-05-04", minutos: 0, respuestas: 2, aciertos: 1, enCurso: false },
    { lunes: "2026-05-11", minutos: 50, respuestas: 0, aciertos: null, enCurso: true },
  ]);
});

test("la última clase es la que se dio más tarde, no la que entró la última, con lo que ha salido de ella", async () => {
  expect(ultimaClase(curso, DOMINGO)).toBeNull();
  const grabar = (titulo: string | null, fecha_material: string | null) =>
    crearFuente({ estudio_id: curso, tipo: "audio", origen: "manual", titulo, fecha_material });
  const clase = grabar(null, "2026-05-12");
  grabar("Antigua", "2026-04-12");
  crearFuente({ estudio_id: curso, tipo: "pdf", origen: "manual", titulo: "Libro", fecha_material: "2026-05-15" });
  const sinNada = { fuenteId: clase, titulo: "Clase sin título", fecha: "2026-05-12", fechaEsDeLaClase: true };
  expect(ultimaClase(curso, DOMINGO)).toMatchObject({ ...sinNada, apunteId: null, apuntes: 0, escuchar: false });

  const apunte = crearApunte({ estudio_id: curso, fuente_id: clase, tipo: "resumen", titulo: "R", contenido_md: "x" });
  const pregunta_id = preguntaDePrueba({ estudio_id: curso, apunte_id: apunte });
  preguntaDePrueba({ estudio_id: curso });
  const tarjeta = { estudio_id: curso, anverso: "a", reverso: "b" };
  insertarFila("tarjetas", { ...tarjeta, pregunta_id, vence_en: "2026-05-17T20:00:00.000Z" });
  insertarFila("tarjetas", { ...tarjeta, apunte_id: apunte, vence_en: "2026-05-19T20:00:00.000Z" });
  const cuentas = { apunteId: apunte, apuntes: 1, preguntas: 1, tarjetas: 2, tarjetasHoy: 1 };
  expect(ultimaClase(curso, DOMINGO)).toMatchObject(cuentas);
  ejecutar("UPDATE fuentes SET fecha_material = NULL WHERE id = ?", clase);
  expect(await orvela.plan.ultimaClase()).toMatchObject({ fuenteId: clase, fechaEsDeLaClase: false });
});

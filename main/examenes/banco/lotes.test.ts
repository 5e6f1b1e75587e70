import { beforeAll, expect, test } from "vitest";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, ejecutar } from "../../datos/index.ts";
import { guardarLoteDePreguntas, type PreguntaDeIa } from "./guardarLote.ts";
import { crearLote, nivelesDelLote } from "./lotes.ts";

const orvela = nucleoDePrueba();
let curso = 0;
let quimica = 0;
let fisica = 0;

beforeAll(async () => {
  curso = await orvela.estudios.crear({ nombre: "ESO", asignaturas: [{ nombre: "Física" }, { nombre: "Química" }] });
  [fisica, quimica] = (await orvela.asignaturas.listar(curso)).map(({ id }) => id) as [number, number];
});

const escrita = (lote_id: number, cambios: Partial<PreguntaDeIa> = {}): PreguntaDeIa => ({
  asignatura_id: quimica,
  estudio_id: curso,
  tema_id: null,
  apunte_id: null,
  fuente_id: null,
  enunciado: "¿Qué partícula es NEGATIVA?",
  opciones: ["El electrón", "El protón", "El neutrón", "El fotón"],
  correcta: 0,
  explicacion: "Porque sí",
  cita_origen: null,
  nivel_bloom: "recordar",
  dificultad: 3,
  revisor_modelo: "m",
  revisor_nota: "Bien",
  veredicto: "aceptar",
  lote_id,
  ...cambios,
});

test("lo que repite una pregunta retocada por el estudiante va a la cuarentena, y lo demás según el revisor", () => {
  const lote = crearLote({ apunte_id: null, asignatura_id: quimica, estudio_id: curso, pedidas: 8 });
  const { ids: suyas } = guardarLoteDePreguntas([escrita(lote)]);
  ejecutar("UPDATE preguntas SET origen = 'a_mano' WHERE id = ?", suyas[0]);

  const enunciado = "que particula es negativa";
  const opciones = ["el electron", "El protón.", "El neutrón", "El fotón"];
  const casos: readonly [Partial<PreguntaDeIa>, activa: 0 | 1, veredicto: string | null, nota: RegExp][] = [
    [{ enunciado, opciones: opciones.with(3, "El bosón") }, 0, "descartar", /^Esta pregunta ya .* decía: Bien$/],
    [{ enunciado, veredicto: "corregir", revisor_nota: null }, 0, "descartar", /más\.$/],
    [{ enunciado, veredicto: "sin_revisar" }, 0, null, /más\.$/],
    [{ enunciado, opciones: ["El electrón", "El protón", "El bosón", "El quark"] }, 1, "aceptar", /^Bien$/],
    [{ enunciado, asignatura_id: fisica }, 1, "aceptar", /^Bien$/],
    [{ enunciado: "Otra", veredicto: "corregir", nivel_bloom: null }, 1, "corregir", /^Bien$/],
    [{ enunciado: "Otra más", veredicto: "descartar" }, 0, "descartar", /^Bien$/],
  ];
  const guardado = guardarLoteDePreguntas(casos.map(([cambios]) => escrita(lote, cambios)));
  expect(guardado).toMatchObject({ apartadas: 3, deAceptadas: 1, deCorregidas: 1 });
  const filas = consultarTodas<{ id: number; activa: number; veredicto: string | null; revisor_nota: string }>(
    "SELECT id, activa, veredicto, revisor_nota FROM preguntas WHERE id > ? ORDER BY id",
    suyas[0],
  );
  expect(filas.map(({ id }) => id)).toEqual(guardado.ids);
  for (const [i, [, activa, veredicto, nota]] of casos.entries()) {
    expect(filas[i]).toMatchObject({ activa, veredicto, revisor_nota: expect.stringMatching(nota) as string });
  }
  expect(nivelesDelLote(lote)).toEqual(["recordar", "recordar", "recordar", null]);
});

test("un lote entra entero o no entra", () => {
  const lote = crearLote({ apunte_id: null, asignatura_id: quimica, estudio_id: curso, pedidas: 2 });
  const rota = escrita(lote, { nivel_bloom: "inventado" });
  expect(() => guardarLoteDePreguntas([escrita(lote), rota])).toThrow("CHECK");
  expect(consultarTodas("SELECT 1 FROM preguntas WHERE lote_id = ?", lote)).toEqual([]);
});

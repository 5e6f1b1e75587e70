import { setTimeout as esperar } from "node:timers/promises";
import { beforeAll, beforeEach, expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { ahoraLocalIso, hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { tipoPorTitulo } from "../../comun/tiempo/tipoPorTitulo.ts";
import { consultarUna, ejecutar } from "../datos/index.ts";
import { type FechasDelCurso, mesesDelCurso } from "./cursoPorMeses.ts";
import { crearEvento } from "./eventos.ts";
import { examenDelEvento, examenesHasta, marcarPrevisionSola } from "./examenesDelCalendario.ts";
import { borrarConSuHueco, reservarHueco } from "./reservarHueco.ts";
import { obtenerTarea } from "./tareas.ts";
import { huecosDelDia, loDelExamen, minutosDeEstudioDelDia } from "./tiempoLibre.ts";

const orvela = nucleoDePrueba();
const LUNES = "2026-05-11";
const a = (hora: string, dia = LUNES) => new Date(`${dia}T${hora}`);
let curso = 0;
let biologia = 0;
let fisica = 0;

beforeAll(async () => {
  curso = await orvela.estudios.crear({ nombre: "Curso", asignaturas: [{ nombre: "Biología" }, { nombre: "Física" }] });
  [biologia, fisica] = (await orvela.asignaturas.listar(curso)).map(({ id }) => id) as [number, number];
});
beforeEach(() => {
  for (const tabla of ["eventos", "tareas", "horario"]) ejecutar(`DELETE FROM ${tabla}`);
});

const evento = (desde: string, hasta: string | null, resto: Partial<Parameters<typeof crearEvento>[0]> = {}) =>
  crearEvento({
    titulo: "Cita",
    inicio: ahoraLocalIso(a(desde)),
    fin: hasta && ahoraLocalIso(a(hasta)),
    estudio_id: curso,
    ...resto,
  });

test("un evento se cambia y se borra, y el que ya está en Google espera sin verse a borrarse allí", async () => {
  let avisos = 0;
  orvela.eventos.alCambiar(() => avisos++);
  const inicio = `${sumarDias(hoy(), 3)}T10:00`;
  const id = await orvela.eventos.crear({ titulo: " Tutoría ", tipo: "tutoria", inicio, lugar: "Aula 3" });
  await orvela.eventos.editar(id, { lugar: "", fin: `${inicio.slice(0, 11)}11:00` });
  const [guardado] = await orvela.eventos.proximos();
  expect(guardado).toMatchObject({ titulo: "Tutoría", lugar: null, inicio, pendiente_de_subir: 1 });
  await expect(orvela.eventos.editar(id, { fin: `${inicio.slice(0, 11)}09:59` })).rejects.toThrow("antes de empezar");
  await expect(orvela.eventos.editar(id, { todo_el_dia: true })).rejects.toThrow("se guarda con la fecha sola");
  await expect.poll(() => avisos).toBe(1);
  await esperar(300);
  expect(avisos).toBe(1);

  ejecutar("UPDATE eventos SET google_id = 'g1', pendiente_de_subir = 0 WHERE id = ?", id);
  await orvela.eventos.borrar(id);
  expect(await orvela.eventos.proximos()).toEqual([]);
  expect(consultarUna("SELECT pendiente_de_subir FROM eventos WHERE id = ?", id)).toEqual({ pendiente_de_subir: 1 });
  await expect(orvela.eventos.editar(id, { titulo: "x" })).rejects.toThrow("Ese evento ya no existe.");
  await orvela.eventos.borrar(id);

  const deGoogle = crearEvento({ titulo: "Dentista", inicio, origen: "google", google_id: "g2", estudio_id: curso });
  expect(await orvela.eventos.proximos()).toMatchObject([{ id: deGoogle, pendiente_de_subir: 0, google_id: "g2" }]);

  await expect(orvela.eventos.crear({ titulo: "x", inicio: "2026-13-01T10:00" })).rejects.toThrow("no la entiendo");
  await expect(orvela.eventos.entre("2026-01-02", "2026-01-02")).rejects.toThrow("después del principio");
  await expect(orvela.eventos.entre("2026-01-01", "2028-01-04")).rejects.toThrow("demasiado largo");
  await expect(orvela.eventos.entre("2026-01-01", "2028-01-03")).resolves.toBeInstanceOf(Array);
});

test("de un evento que sólo trae título se sabe de qué es", () => {
  const casos = {
    "Repaso para el examen final": "estudio",
    "Examen final de Anatomía": "examen",
    "Preparar final": "evento",
    "Entrega de la práctica": "entrega",
    "Tutoría con Marta": "tutoria",
    "Seminario de Física": "clase",
    "Fiestas del Pilar, no hay clase": "evento",
    "Finalizar la mudanza": "evento",
  };
  for (const [titulo, tipo] of Object.entries(casos)) expect(tipoPorTitulo(titulo), titulo).toBe(tipo);
});

test("el horario avisa de lo que coincide, y sus horas se escriben de cualquier manera sensata", async () => {
  const clase = (desde: string, hasta: string, asignatura_id = biologia) =>
    orvela.horario.guardar({ asignatura_id, dia: 1, desde, hasta });
  const { id } = await clase("9:05", "11:00");
  expect((await clase("11:00", "12:00", fisica)).choca).toEqual([]);
  const otra = await clase("10:30", "11:30", fisica);
  expect(otra.choca.map(({ desde, asignatura }) => `${desde} ${asignatura}`)).toEqual([
    "09:05 Biología",
    "11:00 Física",
  ]);
  await orvela.horario.guardar({
    id: otra.id,
    asignatura_id: fisica,
    dia: 2,
    desde: "10:30",
    hasta: "11:30",
    aula: "3",
  });
  expect(await orvela.horario.delDia(2)).toMatchObject([{ id: otra.id, aula: "3" }]);
  await orvela.horario.borrar(id);
  expect(await orvela.horario.ver()).toHaveLength(2);
  const casos = [
    ["24:00", "25:00", "La hora de inicio tiene que ser una hora, como 09:30."],
    ["09:00", "9:5", "La hora de fin tiene que ser una hora, como 09:30."],
    ["10:00", "10:00", "La clase no puede terminar antes de empezar."],
  ] as const;
  for (const [desde, hasta, frase] of casos) await expect(clase(desde, hasta)).rejects.toThrow(frase);
});

test("de un día queda libre lo que dejan sus eventos y sus clases, de ahora a las diez de la noche", async () => {
  await orvela.horario.guardar({ asignatura_id: biologia, dia: 1, desde: "09:00", hasta: "10:00" });
  evento("10:00", "11:00");
  evento("11:14", null, { titulo: "Dentista" });
  const estudio = evento("16:00", "18:00", { tipo: "estudio" });
  evento("12:00", null, { titulo: "Fiesta", inicio: LUNES, todo_el_dia: true });
  const dia = huecosDelDia(curso, LUNES, a("08:52"));
  expect(dia).toMatchObject({
    ventana: { desde: "08:55", hasta: "22:00" },
    ocupado: [
      { desde: "09:00", hasta: "11:00", que: "Biología, Cita" },
      { desde: "11:14", hasta: "12:14", que: "Dentista" },
      { desde: "16:00", hasta: "18:00", que: "Cita" },
    ],
    todoElDia: ["Fiesta"],
    cerrado: false,
  });
  expect(dia.huecos.map(({ desde, hasta }) => `${desde}-${hasta}`)).toEqual(["12:14-16:00", "18:00-22:00"]);
  expect(huecosDelDia(curso, LUNES, a("12:20"), estudio).huecos).toEqual([
    { desde: "12:20", hasta: "22:00", minutos: 580 },
  ]);
  for (const ahora of [a("21:46"), a("21:58"), a("23:10"), a("08:00", sumarDias(LUNES, 1))]) {
    expect(huecosDelDia(curso, LUNES, ahora)).toMatchObject({ cerrado: true, huecos: [], minutos: 0 });
  }
  expect(minutosDeEstudioDelDia(curso, LUNES)).toBe(120);
});

test("antes de un examen se sabe cuánto tiempo libre queda, sin contar su día", () => {
  const examen = evento("09:00", "11:00", { tipo: "examen" });
  const el = (dias: number) => a("21:00", sumarDias(LUNES, -dias));
  expect(loDelExamen(curso, examen, el(2))).toMatchObject({
    dias: 2,
    preparacion: { diasConHueco: 2, minutos: 60 + 840, diasMirados: 2, topado: false, hasta: LUNES },
  });
  expect(loDelExamen(curso, examen, el(0))).toMatchObject({ dias: 0, preparacion: { minutos: 0, diasMirados: 0 } });
  expect(loDelExamen(curso, examen, el(121))!.preparacion).toMatchObject({ diasMirados: 120, topado: true });
  expect(loDelExamen(curso, evento("09:00", null), el(2))).toBeNull();

  marcarPrevisionSola(examen);
  const enDosDias = examenesHasta(curso, el(2), 2);
  expect(enDosDias).toMatchObject([{ id: examen, vigente: 1, borrado: 0, prevision_sola_en: expect.any(String) }]);
  expect(examenesHasta(curso, el(2), 1)).toEqual([]);
  expect(examenDelEvento(examen, a("11:01"))).toMatchObject({ vigente: 0 });
});

test("a una tarea se le aparta el primer hueco en el que cabe, y una sola vez", async () => {
  evento("08:00", "16:00");
  evento("17:00", "21:30");
  const apuntar = (minutos_estimados: number | null, vence_en: string | null) =>
    orvela.tareas.crear({ titulo: "Leer", minutos_estimados, vence_en, asignatura_id: biologia });
  const reservar = (tarea: number, ahora = a("07:00")) => reservarHueco(obtenerTarea(tarea)!, ahora);

  const larga = await apuntar(90, null);
  const suyo = reservar(larga);
  expect(suyo).toMatchObject({ dia: "2026-05-12", desde: "10:00", hasta: "22:00", yaEstaba: false });
  expect(await orvela.eventos.entre("2026-05-12", "2026-05-13")).toMatchObject([
    { titulo: "Leer", tipo: "estudio", fin: ahoraLocalIso(a("11:30", "2026-05-12")), asignatura_nombre: "Biología" },
  ]);
  expect(reservar(larga)).toEqual({ ...suyo, hasta: "11:30", yaEstaba: true });
  expect(reservar(larga, a("11:30", "2026-05-12"))).toMatchObject({ desde: "11:30", yaEstaba: false });

  expect(reservar(await apuntar(60, "2026-05-09"))).toMatchObject({ dia: LUNES, desde: "16:00", hasta: "17:00" });
  const casos = [
    [31, LUNES, "No hay ningún hueco de 31 minutos antes de esa fecha: el mayor que te queda es de 30."],
    [900, null, "No hay ningún hueco de 900 minutos en los próximos siete días: el mayor que te queda es de 840."],
    [null, null, "Dime primero cuánto crees que te llevará."],
  ] as const;
  for (const [minutos, vence, frase] of casos) {
    const tarea = await apuntar(minutos, vence);
    expect(() => reservar(tarea)).toThrow(frase);
  }
  await orvela.tareas.estado(larga, "hecha");
  await expect(orvela.tareas.bloquear(larga)).rejects.toThrow("Esa tarea ya no está pendiente.");

  // Borrada la tarea, su hueco no se queda estorbando; el que ya pasó sigue en el calendario.
  for (const [ahora, quedan] of [
    [a("09:59", "2026-05-12"), 0],
    [a("10:01", "2026-05-12"), 1],
  ] as const) {
    const otra = await apuntar(60, "2026-05-12");
    ejecutar("DELETE FROM eventos WHERE inicio >= '2026-05-12'");
    reservar(otra, a("09:00", "2026-05-12"));
    borrarConSuHueco(otra, ahora);
    expect(await orvela.eventos.entre("2026-05-12", "2026-05-13")).toHaveLength(quedan);
  }
});

test("el curso se ve entero mes a mes, y de uno muy largo, dos años con hoy dentro", async () => {
  const nada = { fecha_inicio: null, fecha_fin: null, meta_en: null, primer_evento: null, ultimo_evento: null };
  const casos: readonly (readonly [Partial<FechasDelCurso>, string])[] = [
    [{}, "2025-03 alta, 2025-06 este-mes"],
    [{ primer_evento: "2025-02-01", ultimo_evento: "2025-09-01" }, "2025-02 primer-evento, 2025-09 ultimo-evento"],
    [{ primer_evento: "2025-04-01", meta_en: "2025-10-01" }, "2025-04 primer-evento, 2025-10 fecha-que-importa"],
    [{ fecha_inicio: "2025-09-01", fecha_fin: "2025-01-01" }, "2025-09 curso, 2025-09 curso"],
    [{ fecha_inicio: "2020-01-01", fecha_fin: "2025-12-31" }, "2024-01 curso, 2025-12 curso recortado"],
    [{ fecha_inicio: "2025-01-01", fecha_fin: "2030-12-31" }, "2025-01 curso, 2026-12 curso recortado"],
  ];
  for (const [fechas, esperado] of casos) {
    const rango = mesesDelCurso({ ...nada, creado_en: "2025-03-10 10:00:00", ...fechas }, "2025-06-15");
    const { desde, hasta, inicio, fin, recortado } = rango;
    expect(`${desde} ${inicio}, ${hasta} ${fin}${recortado ? " recortado" : ""}`).toBe(esperado);
  }

  await orvela.estudios.actualizar(curso, { fecha_inicio: "2026-05-01", fecha_fin: "2026-06-30" });
  await orvela.horario.guardar({ asignatura_id: biologia, dia: 1, desde: "09:00", hasta: "10:00" });
  evento("09:00", null, { tipo: "examen" });
  evento("09:00", null, { tipo: "clase" });
  expect(await orvela.eventos.curso()).toMatchObject({
    horarioContado: true,
    meses: [
      { mes: "2026-05", examenes: [{ dia: LUNES }], clasesApuntadas: 1, clasesDelHorario: 4, otros: 0 },
      { mes: "2026-06", examenes: [], clasesDelHorario: 5 },
    ],
  });
});

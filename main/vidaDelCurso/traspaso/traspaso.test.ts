import { beforeAll, expect, test } from "vitest";
import type { PeticionDeTraspaso } from "../../../bridge/contrato/traspaso.ts";
import { hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, consultarUna, ejecutar } from "../../datos/index.ts";

const orvela = nucleoDePrueba();

let viejo = 0;
let fisica = 0;
let quimica = 0;

beforeAll(async () => {
  viejo = await orvela.estudios.crear({
    nombre: "1.º de Bachillerato",
    nivel: "Bachillerato",
    centro: { nombre: "IES Lorca" },
    asignaturas: [
      {
        nombre: "Física",
        color: "a5",
        codigo: "FIS",
        nota_minima: 4,
        profesor: { nombre: "Ada" },
        temario: [
          { titulo: "Óptica", nivel: 0, numero: "1" },
          { titulo: "Lentes", nivel: 1 },
          { titulo: "Ondas", nivel: 0 },
        ],
      },
      { nombre: "Química", nota_minima: 6 },
    ],
  });
  [fisica, quimica] = (await orvela.asignaturas.listar(viejo)).map(({ id }) => id) as [number, number];
  const lentes = (await orvela.temas.listar(fisica)).find(({ titulo }) => titulo === "Lentes")!;
  await orvela.temas.estadoRama(lentes.id, "dominado");
  await orvela.temas.actualizar(lentes.id, { entra_examen: 0 });
  const tarjeta = (anverso: string, estado: string, estabilidad: number | null) =>
    ejecutar(
      `INSERT INTO tarjetas (asignatura_id, tema_id, anverso, reverso, estado, estabilidad, vence_en, repeticiones)
       VALUES (?, ?, ?, 'r', ?, ?, '2027-01-01T00:00:00.000Z', 3)`,
      fisica,
      lentes.id,
      anverso,
      estado,
      estabilidad,
    );
  tarjeta("madura", "repaso", 30);
  tarjeta("joven", "repaso", 5);
  tarjeta("nueva", "nueva", null);
  ejecutar("INSERT INTO modelos_examen (estudio_id, asignatura_id, nombre) VALUES (?, NULL, 'General')", viejo);
  ejecutar(
    "INSERT INTO modelos_examen (estudio_id, asignatura_id, nombre) VALUES (?, ?, 'De química')",
    viejo,
    quimica,
  );
  await orvela.estudios.cerrar(viejo);
});

const pedir = (cambios: Partial<PeticionDeTraspaso>): PeticionDeTraspaso => ({
  origen: viejo,
  destino: { nuevo: { nombre: "2.º de Bachillerato", curso_academico: "2026/2027" } },
  asignaturas: [fisica],
  profesores: true,
  tarjetas: true,
  nuevas: false,
  ajustes: true,
  porVenir: true,
  ...cambios,
});

const tarjetasDe = (curso: number) =>
  consultarTodas(
    `SELECT t.anverso, t.estabilidad, t.vence_en, t.repeticiones, tema.titulo AS tema
     FROM tarjetas t LEFT JOIN temas tema ON tema.id = t.tema_id WHERE t.estudio_id = ? ORDER BY t.id`,
    curso,
  );

test("lo que se trae a un curso nuevo es lo que decía la vista previa, con la memoria de cada tarjeta", async () => {
  const previa = await orvela.estudios.traspasoPrevio(pedir({}));
  expect(await orvela.estudios.listar()).toHaveLength(1);
  expect(previa).toMatchObject({
    destino: { id: null, nombre: "2.º de Bachillerato", nuevo: true },
    temas: 3,
    tarjetas: 2,
    modelos: 1,
    asignaturas: [
      {
        destino: { como: "nueva" },
        profesor: "Ada",
        tarjetas: { traer: 2, maduras: 1, jovenes: 1, nuevas: 0, sinEstrenarFuera: 1 },
      },
    ],
  });
  expect(previa.ajustesDelCurso.filter((frase) => frase.length < 40)).toEqual([
    "El centro: IES Lorca.",
    "El nivel: Bachillerato.",
    "Un modelo de examen.",
  ]);

  const hecho = await orvela.estudios.traspasar(pedir({}));
  expect(hecho).toMatchObject({ asignaturas: 1, temas: 3, tarjetas: 2, modelos: 1 });
  expect(await orvela.estudios.activo()).toMatchObject({
    id: hecho.destino,
    nivel: "Bachillerato",
    centro_nombre: "IES Lorca",
    estudio_anterior_id: viejo,
  });
  const [nueva] = await orvela.asignaturas.listar(hecho.destino);
  expect(nueva).toMatchObject({
    color: "a5",
    codigo: "FIS",
    nota_minima: 4,
    profesor_nombre: "Ada",
    temas_cubiertos: 0,
  });
  const lentes = (await orvela.temas.listar(nueva!.id))[1];
  expect(lentes).toMatchObject({ titulo: "Lentes", entra_examen: 0, estado: "pendiente" });
  const memoria = { vence_en: "2027-01-01T00:00:00.000Z", repeticiones: 3, tema: "Lentes" };
  expect(tarjetasDe(hecho.destino)).toEqual([
    { anverso: "madura", estabilidad: 30, ...memoria },
    { anverso: "joven", estabilidad: 5, ...memoria },
  ]);

  // Otra vez a lo mismo: sólo falta la que estaba sin estrenar.
  const otraVez = pedir({ destino: { id: hecho.destino }, nuevas: true });
  expect(await orvela.estudios.traspasoPrevio(otraVez)).toMatchObject({
    modelos: 0,
    asignaturas: [
      {
        destino: { como: "traida_antes" },
        temas: { nuevos: 0, yaEstan: 3 },
        tarjetas: { traer: 1, nuevas: 1, yaTraidas: 2 },
      },
    ],
  });
  expect(await orvela.estudios.traspasar(otraVez)).toMatchObject({ temas: 0, tarjetas: 1, modelos: 0 });
  expect(await orvela.asignaturas.listar(hecho.destino)).toHaveLength(1);

  // Borrado aquel curso, sus copias ya no cuentan como traídas.
  await orvela.estudios.eliminar(hecho.destino);
  const tercero = await orvela.estudios.traspasar(pedir({ nuevas: true }));
  expect(tarjetasDe(tercero.destino)).toHaveLength(3);
});

test("en una asignatura que ya estaba sólo se rellena lo vacío", async () => {
  const curso = await orvela.estudios.crear({
    nombre: "Repetir",
    nivel: "El suyo",
    asignaturas: [
      { nombre: "QUIMICA", color: "a8", codigo: "Q2", nota_minima: 7 },
      {
        nombre: "fisica",
        temario: [
          { titulo: "óptica", nivel: 0 },
          { titulo: "Espejos", nivel: 1 },
        ],
      },
    ],
  });
  const peticion = pedir({ destino: { id: curso }, asignaturas: [quimica, fisica], tarjetas: false });
  const previa = await orvela.estudios.traspasoPrevio(peticion);
  expect(previa.asignaturas.map(({ nombre, destino, temas }) => [nombre, destino.como, destino.nombre, temas])).toEqual(
    [
      ["Física", "mismo_nombre", "fisica", { nuevos: 2, yaEstan: 1 }],
      ["Química", "mismo_nombre", "QUIMICA", { nuevos: 0, yaEstan: 0 }],
    ],
  );
  await orvela.estudios.traspasar(peticion);
  const [fis, qui] = await orvela.asignaturas.listar(curso);
  expect(qui).toMatchObject({ codigo: "Q2", color: "a8", nota_minima: 7 });
  expect(fis).toMatchObject({ codigo: "FIS", nota_minima: 5, profesor_nombre: "Ada" });
  expect((await orvela.temas.listar(fis!.id)).map(({ titulo }) => titulo)).toEqual([
    "óptica",
    "Espejos",
    "Lentes",
    "Ondas",
  ]);
  expect(consultarUna("SELECT nivel FROM estudios WHERE id = ?", curso)).toEqual({ nivel: "El suyo" });
});

test("lo que no es de ninguna asignatura y lo que está por venir tampoco se quedan atrás", async () => {
  const curso = await orvela.estudios.crear({
    nombre: "2.º de ESO",
    asignaturas: [{ nombre: "Latín" }, { nombre: "Arte" }],
  });
  const [arte, latin] = (await orvela.asignaturas.listar(curso)).map(({ id }) => id) as [number, number];
  await orvela.repaso.crear({ anverso: "A mano", reverso: "Sin asignatura ni estrenar" });
  const deUnExamen = (anverso: string, origen: string) =>
    ejecutar("INSERT INTO tarjetas (asignatura_id, anverso, origen) VALUES (?, ?, ?)", latin, anverso, origen);
  deUnExamen("Fallada ayer", "fallo");
  deUnExamen("Sin estrenar", "pregunta");
  const elDia = (dias: number) => sumarDias(hoy(), dias);
  const apuntar = (titulo: string, asignatura_id: number, dias: number, tipo: "examen" | "evento" = "examen") =>
    orvela.eventos.crear({ titulo, asignatura_id, inicio: elDia(dias), todo_el_dia: true, tipo });
  await apuntar("Final", latin, -20);
  await apuntar("Recuperación", latin, 60);
  await apuntar("Recuperación", arte, 61);
  await apuntar("Museo", arte, 5, "evento");
  const hecha = await orvela.tareas.crear({ titulo: "Hecha", asignatura_id: latin });
  await orvela.tareas.estado(hecha, "hecha");
  await orvela.tareas.crear({ titulo: "Traducir a César", asignatura_id: latin });
  await orvela.notas.crear({ texto: "Devolver el diccionario" });

  expect(await orvela.estudios.queSeLleva(curso)).toMatchObject({
    tarjetas: 3,
    porVenir: {
      examenes: [
        { titulo: "Recuperación", asignatura_nombre: "Latín" },
        { titulo: "Recuperación", asignatura_nombre: "Arte" },
      ],
      fechas: 3,
      tareas: 1,
      notas: 1,
    },
  });
  await orvela.estudios.cerrar(curso);

  const peticion = pedir({ origen: curso, asignaturas: [latin] });
  expect(await orvela.estudios.traspasoPrevio(peticion)).toMatchObject({
    tarjetas: 2,
    tarjetasSinAsignatura: { traer: 1, nuevas: 1 },
    asignaturas: [{ tarjetas: { traer: 1, nuevas: 1, sinEstrenarFuera: 1 } }],
    porVenir: { fechas: 3, tareas: 1, notas: 1 },
  });
  const { destino } = await orvela.estudios.traspasar(peticion);
  expect(tarjetasDe(destino)).toMatchObject([{ anverso: "Fallada ayer" }, { anverso: "A mano" }]);
  const fechas = await orvela.eventos.entre(elDia(-30), elDia(90));
  // La de Arte, que no viene, dice en su título de qué es.
  expect(fechas.map(({ titulo, asignatura_nombre }) => [titulo, asignatura_nombre])).toEqual([
    ["Museo (Arte)", null],
    ["Recuperación", "Latín"],
    ["Recuperación (Arte)", null],
  ]);
  expect(await orvela.tareas.listar("todas")).toMatchObject([
    { titulo: "Traducir a César", asignatura_nombre: "Latín" },
  ]);
  expect(await orvela.notas.listarSueltas()).toMatchObject([{ texto: "Devolver el diccionario" }]);
  expect(await orvela.estudios.traspasoPrevio({ ...peticion, destino: { id: destino } })).toMatchObject({
    tarjetas: 0,
    porVenir: { fechas: 0, tareas: 0, notas: 0 },
  });
});

test("un traspaso que no puede ser se dice antes de escribir nada", async () => {
  const abierto = await orvela.estudios.crear({ nombre: "Abierto", asignaturas: [{ nombre: "Arte" }] });
  const arte = (await orvela.asignaturas.listar(abierto))[0]!.id;
  const casos: [Partial<PeticionDeTraspaso>, string][] = [
    [{ origen: 999 }, "Ese curso ya no existe."],
    [{ origen: abierto }, "Sólo se trae de un curso cerrado. Ciérralo antes: así lo que te llevas ya no cambia."],
    [{ asignaturas: [fisica, fisica] }, "Hay una asignatura repetida en la lista."],
    [{ asignaturas: [], ajustes: false, porVenir: false }, "Elige al menos una asignatura, o los ajustes del curso."],
    [{ asignaturas: [arte] }, "Esa asignatura no es del curso que se cierra."],
    [{ destino: { id: 999 } }, "El curso al que lo llevas ya no existe."],
    [{ destino: { id: viejo } }, "No se puede traer un curso a sí mismo."],
  ];
  const cursos = await orvela.estudios.listar();
  for (const [cambios, frase] of casos) {
    await expect(orvela.estudios.traspasar(pedir(cambios))).rejects.toThrow(frase);
  }
  expect(await orvela.estudios.listar()).toEqual(cursos);
});

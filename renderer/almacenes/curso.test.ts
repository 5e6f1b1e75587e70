import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { beforeEach, expect, test } from "vitest";
import { asignaturas, type Asignatura } from "../../bridge/contrato/asignaturas.ts";
import { estudios, type Curso } from "../../bridge/contrato/estudios.ts";
import { AlmacenDeAvisos, AlmacenDelCurso, nombrarCurso } from "./index.ts";

const curso = (id: number) => ({ id, nombre: `Curso ${id}`, es_ejemplo: 0, cerrado_en: null }) as Curso;
const asignatura = (estudio_id: number) => ({ id: estudio_id * 10, estudio_id }) as Asignatura;

/** El núcleo, con el curso que tiene abierto y las lecturas de asignaturas que la prueba deja a medias. */
let activo = 1;
let listados = 0;
let frenos: Map<number, Promise<void>>;

function frenar(deCurso: number): () => void {
  const freno = Promise.withResolvers<void>();
  frenos.set(deCurso, freno.promise);
  return () => {
    frenos.delete(deCurso);
    freno.resolve();
  };
}

beforeEach(async () => {
  activo = 1;
  frenos = new Map();
  contestar(estudios.listar, () => (listados++, [curso(1), curso(2)]));
  contestar(estudios.activo, () => curso(activo));
  contestar(estudios.activar, (id) => void (activo = id));
  contestar(asignaturas.listar, async (id) => {
    await frenos.get(id);
    return [asignatura(id)];
  });
  await AlmacenDelCurso.getState().cargar(true);
  AlmacenDeAvisos.setState({ avisos: [] });
  listados = 0;
});

test("las asignaturas del curso de antes nunca aparecen bajo el nuevo", async () => {
  const soltar = frenar(1);
  const tardia = AlmacenDelCurso.getState().recargarAsignaturas();
  await AlmacenDelCurso.getState().activar(2);
  soltar();
  await tardia;
  const { activo: abierto, asignaturas: suyas } = AlmacenDelCurso.getState();
  expect([abierto?.id, suyas.map(({ estudio_id }) => estudio_id)]).toEqual([2, [2]]);
});

test("si tras cambiar de curso no se puede leer, en pantalla está el nuevo, que es donde ya escribe el núcleo", async () => {
  contestar(estudios.activo, () => {
    throw new Error("Error invoking remote method 'estudios:activo': Error: No se ha podido leer.");
  });
  await AlmacenDelCurso.getState().activar(2);
  expect(AlmacenDelCurso.getState()).toMatchObject({
    activo: { id: 2 },
    asignaturas: [],
    error: "No se ha podido leer.",
    cargando: false,
  });
  expect(AlmacenDeAvisos.getState().avisos).toMatchObject([{ tono: "error", texto: "No se ha podido leer." }]);
});

test("nunca hay dos lecturas a la vez: las que se piden mientras tanto se juntan en una sola", async () => {
  const { cargar } = AlmacenDelCurso.getState();
  const soltar = frenar(1);
  const todas = [cargar(), cargar(), cargar(true), cargar(true)];
  soltar();
  await Promise.all(todas);
  expect(listados).toBe(2);
});

test("quien cambia de centro a mitad de curso distingue sus dos cursos, que se llaman igual", () => {
  const segundo = { ...curso(1), nombre: "2.º de Bachillerato", curso_academico: "2026/2027" };
  const cursos = [{ ...segundo, centro_nombre: "IES Norte" }, { ...segundo, id: 2, centro_nombre: null }, curso(3)];
  expect(cursos.map((uno) => nombrarCurso(uno, cursos))).toEqual([
    "2.º de Bachillerato · IES Norte · 2026/2027",
    "2.º de Bachillerato · 2026/2027",
    "Curso 3",
  ]);
});

import { beforeAll, expect, test } from "vitest";
import { type CursoConBanco, cursoConBanco, preguntaDePrueba } from "../../../pruebas/bancoDePrueba.ts";
import { nucleoDePrueba } from "../../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, consultarUna, ejecutar } from "../../datos/index.ts";

const orvela = nucleoDePrueba();
let banco: CursoConBanco;

beforeAll(async () => {
  banco = await cursoConBanco(orvela, [0]);
});

const pregunta = (datos: Readonly<Record<string, string | number | null>>) =>
  preguntaDePrueba({ estudio_id: banco.curso, asignatura_id: banco.asignatura, tema_id: banco.temas[0]!, ...datos });
const vf = (datos: Readonly<Record<string, string | number | null>> = {}) =>
  pregunta({ tipo: "vf", opciones: null, correcta: "1", ...datos });
const empezar = (juego: "examinador" | "duelo" | "al_reves" | "si_o_no" | "parejas", cuantas?: number) =>
  orvela.jugar.empezar({ juego, cuantas: cuantas ?? null, jugadores: ["Yo", "Ana"] });
const tarjetas = (id: number) => consultarTodas("SELECT anverso, reverso FROM tarjetas WHERE pregunta_id = ?", id);

test("sale antes lo que peor va, y sólo lo que se puede preguntar", async () => {
  const aMenudo = vf({ veces_usada: 4, veces_acertada: 3 });
  const nueva = vf();
  const fallada = vf({ veces_usada: 4, veces_acertada: 1 });
  vf({ reportada: 1 });
  vf({ activa: 0 });
  vf({ asignatura_id: null });
  pregunta({ tipo: "abierta", opciones: null, correcta: "Sí" });

  expect(await orvela.jugar.queSePuede()).toEqual({ hay: { vf: 3, abierta: 1 }, juegos: ["examinador", "duelo"] });
  expect(await orvela.jugar.cuantasHay(banco.asignatura)).toBe(4);
  expect((await empezar("si_o_no")).preguntas.map(({ id }) => id)).toEqual([fallada, nueva, aMenudo]);
  expect((await empezar("si_o_no", 2)).preguntas).toHaveLength(2);
  await expect(empezar("parejas")).rejects.toThrow("No hay preguntas para jugar con eso");
});

test("con el curso cerrado no se ofrecen preguntas que luego no se podrían contestar", async () => {
  vf();
  await orvela.estudios.cerrar(banco.curso);
  expect(await orvela.jugar.queSePuede()).toEqual({ hay: {}, juegos: [] });
  await expect(empezar("si_o_no")).rejects.toThrow("No hay preguntas para jugar con eso");
});

test("la respuesta que se enseña sale de cómo se guarda cada tipo", async () => {
  const casos = [
    [{ tipo: "vf", opciones: null, correcta: "true" }, "Verdadero"],
    [{ tipo: "vf", opciones: null, correcta: "0" }, "Falso"],
    [{ tipo: "test", opciones: '["a","b","c"]', correcta: "2" }, "c"],
    [{ tipo: "test", opciones: '["a","b","c"]', correcta: "7" }, "7"],
    [{ tipo: "abierta", opciones: '["a"]', correcta: "" }, ""],
    [{ tipo: "rellenar", opciones: "roto", correcta: "ATP" }, "ATP"],
  ] as const;
  const ids = casos.map(([datos]) => pregunta(datos));
  const { preguntas } = await empezar("examinador", 100);
  expect(ids.map((id) => preguntas.find((una) => una.id === id)?.respuesta)).toEqual(casos.map(([, sale]) => sale));
});

test("lo que no sale se cuenta, deja una tarjeta en su sentido y no resucita la que se quitó", async () => {
  const id = pregunta({ tipo: "emparejar", enunciado: "Gen", opciones: '["Trozo de ADN"]', correcta: "0" });
  const { partidaId, preguntas } = await empezar("al_reves");
  expect(preguntas).toMatchObject([{ enunciado: "Trozo de ADN", respuesta: "Gen", opciones: [] }]);
  const responder = (resultado: "bien" | "a_medias" | "mal", preguntaId = id, jugador = 0) =>
    orvela.jugar.responder({ partidaId, preguntaId, jugador, resultado, segundos: 3 });

  await responder("a_medias");
  await responder("mal");
  await responder("bien", id, 1);
  expect(tarjetas(id)).toEqual([{ anverso: "Gen", reverso: "Trozo de ADN\n\nPorque sí" }]);
  expect(consultarUna("SELECT veces_usada, veces_acertada FROM preguntas WHERE id = ?", id)).toEqual({
    veces_usada: 3,
    veces_acertada: 1,
  });
  ejecutar("UPDATE tarjetas SET archivada_en = '2026-01-01' WHERE pregunta_id = ?", id);
  await responder("mal");
  expect(tarjetas(id)).toHaveLength(1);

  ejecutar("DELETE FROM preguntas WHERE id = ?", id);
  await responder("mal"); // se borró con el juego delante: el juego sigue
  expect(await orvela.jugar.historial()).toMatchObject([{ id: partidaId, terminada_en: null }]); // como tras un apagón
  const fin = await orvela.jugar.terminar(partidaId);
  expect(fin).toMatchObject({
    marcador: [
      { nombre: "Yo", bien: 0, aMedias: 1, mal: 3 },
      { nombre: "Ana", bien: 1, aMedias: 0, mal: 0 },
    ],
    tarjetasNuevas: 4,
  });
  expect(await orvela.jugar.terminar(partidaId)).toEqual(fin);
  expect(await orvela.jugar.historial()).toEqual([fin]);
  expect(await orvela.jugar.terminar(999)).toBeNull();
});

test("la tarjeta de un verdadero o falso, o de unos pasos, pregunta lo que en el juego decía la pantalla", async () => {
  const virus = vf({ enunciado: "Los virus son células.", correcta: "0", explicacion: "" });
  const { partidaId, preguntas } = await empezar("examinador");
  expect(preguntas).toMatchObject([{ opciones: ["Verdadero", "Falso"] }]);
  const caras = async (id: number) => {
    await orvela.jugar.responder({ partidaId, preguntaId: id, resultado: "mal" });
    return tarjetas(id);
  };
  expect(await caras(virus)).toEqual([{ anverso: "¿Verdadero o falso? Los virus son células.", reverso: "Falso" }]);
  const pasos = (...opciones: string[]) =>
    pregunta({ tipo: "orden", enunciado: "De menor a mayor", opciones: JSON.stringify(opciones), explicacion: "" });
  const sinResolver = { anverso: "De menor a mayor\n\n¿En qué orden van?\n– Célula\n– Átomo" };
  expect(await caras(pasos("Átomo", "Célula"))).toMatchObject([sinResolver]);
  expect(await caras(pasos("Célula", "Átomo"))).toMatchObject([
    { anverso: "De menor a mayor\n\n¿En qué orden van?\n– Átomo\n– Célula" },
  ]);
});

test("mientras hay un examen a medias, ningún juego enseña lo que se contesta en él", async () => {
  pregunta({});
  const examen = await orvela.examenes.crear({ titulo: "Parcial", modo: "examen", temas: [], cuantas: 1 });
  await orvela.examenes.empezar(examen);
  await expect(empezar("examinador")).rejects.toThrow(
    "Tienes un examen a medias. Termínalo o déjalo, y podrás jugar con esas preguntas.",
  );
  const otra = vf();
  expect((await empezar("examinador")).preguntas.map(({ id }) => id)).toEqual([otra]);
});

test("el rato es del curso y de la asignatura del juego, aunque se cambie de curso con él delante", async () => {
  const id = vf();
  const { partidaId } = await orvela.jugar.empezar({
    juego: "duelo",
    asignaturaId: banco.asignatura,
    jugadores: ["Yo"],
  });
  const otro = await orvela.estudios.crear({ nombre: "Otro", asignaturas: [] });
  await orvela.estudios.activar(otro);
  await orvela.jugar.responder({ partidaId, preguntaId: id, resultado: "bien" });
  await orvela.jugar.terminar(partidaId);
  expect(consultarTodas("SELECT estudio_id, asignatura_id, fin IS NULL AS abierta FROM sesiones_estudio")).toEqual([
    { estudio_id: banco.curso, asignatura_id: banco.asignatura, abierta: 0 },
  ]);
});

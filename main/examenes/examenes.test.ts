import { beforeAll, expect, test } from "vitest";
import type { FormulaDePenalizacion } from "../../bridge/contrato/examenes.ts";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, ejecutar } from "../datos/index.ts";
import { calcularTendencia, faltasParaDominar } from "./progreso/dominio.ts";
import { elegirPreguntas } from "./montar/elegirPreguntas.ts";
import { corregirExamen, empezarExamen, responderEnExamen } from "./hacer/hacerExamen.ts";
import { montarExamen } from "./montar/montarExamen.ts";
import { notaSobreDiez, puntuar } from "./corregir/puntuar.ts";

const orvela = nucleoDePrueba();
let curso = 0;
let asignatura = 0;

beforeAll(async () => {
  curso = await orvela.estudios.crear({
    nombre: "Curso",
    asignaturas: [{ nombre: "Química", temario: ["Uno", "Dos", "Tres"].map((titulo) => ({ titulo, nivel: 0 })) }],
  });
  asignatura = (await orvela.asignaturas.listar(curso))[0]!.id;
  const [uno, dos, tres] = (await orvela.temas.listar(asignatura)).map(({ id }) => id);
  const pregunta = (tema: number, tipo = "test", activa = 1) =>
    ejecutar(
      `INSERT INTO preguntas (asignatura_id, tema_id, tipo, enunciado, opciones, correcta, explicacion, activa)
       VALUES (?, ?, ?, '¿?', '["a","b","buena","d"]', '2', 'Porque sí', ?)`,
      asignatura,
      tema,
      tipo,
      activa,
    );
  pregunta(uno!);
  pregunta(dos!);
  for (let i = 0; i < 20; i++) pregunta(tres!);
  pregunta(uno!, "vf");
  pregunta(uno!, "test", 0);
});

test("un examen reparte las preguntas entre los temas y sólo lleva las que sabe corregir", async () => {
  const elegidas = elegirPreguntas(curso, { asignaturaId: asignatura, temas: [], cuantas: 10 });
  const porTema = consultarTodas<{ n: number }>(
    "SELECT COUNT(*) AS n FROM preguntas WHERE id IN (SELECT value FROM json_each(?)) GROUP BY tema_id ORDER BY tema_id",
    JSON.stringify(elegidas),
  );
  expect(porTema).toEqual([{ n: 1 }, { n: 1 }, { n: 8 }]);
  expect(elegirPreguntas(curso, { asignaturaId: null, temas: [], cuantas: 100 })).toHaveLength(22);
  const pedir =
    (cuantas: number, temas: number[] = []) =>
    () =>
      montarExamen({
        estudioId: curso,
        asignaturaId: asignatura,
        titulo: "x",
        modo: "examen",
        temas,
        cuantas,
        tiempoLimiteSeg: null,
        penalizaFallo: 0,
      });
  expect(pedir(30)).toThrow("Sólo hay 22 preguntas para lo que has pedido. Baja el número o haz más preguntas.");
  expect(pedir(3, [999])).toThrow("No hay preguntas para montar este examen.");
  expect(await orvela.examenes.listar(asignatura)).toEqual([]);
});

test("corregir pone la nota, manda lo fallado al repaso y no se repite", async () => {
  const examen = montarExamen({
    estudioId: curso,
    asignaturaId: asignatura,
    titulo: "Parcial",
    modo: "examen",
    temas: [],
    cuantas: 10,
    tiempoLimiteSeg: null,
    penalizaFallo: 0,
    formulaPenalizacion: "opciones",
  });
  empezarExamen(examen);
  expect(await orvela.preguntas.cuantas(asignatura)).toBe(0);
  const respuestas = consultarTodas<{ id: number; buena: number; opciones: string }>(
    "SELECT id, CAST(correcta_snapshot AS INTEGER) AS buena, opciones_snapshot AS opciones FROM respuestas WHERE examen_id = ?",
    examen,
  );
  for (const { buena, opciones } of respuestas) expect((JSON.parse(opciones) as string[])[buena]).toBe("buena");
  respuestas
    .slice(0, 9)
    .forEach(({ id, buena }, i) => responderEnExamen(id, String(i < 7 ? buena : (buena + 1) % 4), 30));

  // Siete aciertos, dos fallos de un tercio y una en blanco.
  expect(corregirExamen(examen)).toMatchObject({ aciertos: 7, fallos: 2, enBlanco: 1, nota: 6.3 });
  expect(corregirExamen(examen)).toBeNull();
  expect(responderEnExamen(respuestas[0]!.id, "0", 5)).toBe(false);
  expect(() => empezarExamen(examen)).toThrow("Este examen ya está corregido.");
  expect(await orvela.examenes.listar()).toMatchObject([{ nota: 6.3, duracion_seg: 270, estado: "corregido" }]);
  expect(consultarTodas("SELECT DISTINCT reverso, origen, estado FROM tarjetas")).toEqual([
    { reverso: "buena\n\nPorque sí", origen: "fallo", estado: "nueva" },
  ]);
  expect(await orvela.preguntas.cuantas(asignatura)).toBe(23);
});

test("cada fallo resta lo que dice la regla, y la nota no baja de cero", () => {
  const respuestas = (aciertos: number, fallos: number, blancos: number, opciones = 4) => [
    ...Array.from({ length: aciertos }, () => ({ contestada: true, acertada: true, opciones })),
    ...Array.from({ length: fallos }, () => ({ contestada: true, acertada: false, opciones })),
    ...Array.from({ length: blancos }, () => ({ contestada: false, acertada: false, opciones })),
  ];
  const casos: [ReturnType<typeof respuestas>, FormulaDePenalizacion, number, number][] = [
    [respuestas(6, 3, 1), "fija", 1 / 3, 5],
    [respuestas(6, 3, 1), "ninguna", 1, 6],
    [respuestas(5, 5, 0, 2), "opciones", 0, 0],
    [respuestas(5, 5, 0, 1), "opciones", 0, 5],
    [respuestas(1, 9, 0), "fija", 5, 0],
    [[], "ninguna", 0, 0],
  ];
  for (const [dadas, formula, fija, nota] of casos) expect(puntuar(dadas, formula, fija).nota).toBe(nota);
  expect(notaSobreDiez(6.35, 10)).toBe(6.4);
});

test("un tema está dominado cuando no le falta nada de lo que se puede saber", () => {
  const tema = { aciertos: 8, total: 10, tendencia: null, tarjetas: 2, maduras: 2, olvidos: 0 };
  const casos = [
    [{}, []],
    [{ aciertos: 3, total: 3 }, ["respuestas"]],
    [{ aciertos: 2, total: 3 }, ["respuestas", "aciertos"]],
    [{ tendencia: "empeora", maduras: 1, olvidos: 1 }, ["empeora", "tarjetas_sin_madurar", "olvidos_recientes"]],
  ] as const;
  for (const [cambios, falta] of casos) {
    expect(faltasParaDominar({ ...tema, ...cambios })).toMatchObject({ falta, dominado: falta.length === 0 });
  }
  const seguidas = (aciertos: number, fallos: number) => [
    ...Array<boolean>(aciertos).fill(true),
    ...Array<boolean>(fallos).fill(false),
  ];
  expect(calcularTendencia([...seguidas(8, 0), ...seguidas(6, 2)]).tendencia).toBe("mejora");
  expect(calcularTendencia([...seguidas(6, 2), ...seguidas(7, 1)]).tendencia).toBe("igual");
  expect(calcularTendencia([...seguidas(8, 0), ...seguidas(1, 6)]).tendencia).toBeNull();
});

import { consultarTodas, ejecutar, enTransaccionDeLaBase, insertarFila } from "../../main/datos/index.ts";
import { listarPreguntas } from "../../main/examenes/banco/listarPreguntas.ts";
import { corregirExamen } from "../../main/examenes/corregir/corregirExamen.ts";
import { exigirExamen } from "../../main/examenes/examenes.ts";
import { avanzarExamen } from "../../main/examenes/hacer/avanzarExamen.ts";
import { empezarExamen } from "../../main/examenes/hacer/empezarExamen.ts";
import { responderEnExamen } from "../../main/examenes/hacer/responderEnExamen.ts";
import { montarExamen } from "../../main/examenes/montar/montarExamen.ts";
import { estadisticasPorTema } from "../../main/examenes/progreso/estadisticasPorTema.ts";
import { temarioDominadoDelCurso } from "../../main/examenes/progreso/temarioDominado.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { mediana, type Medida } from "./medida.ts";

const ASIGNATURAS = 10;
const TEMAS = 37;
const PREGUNTAS = 20_000;
const EXAMENES = 1000;
const RESPUESTAS_POR_EXAMEN = 50;

/** Un curso muy trabajado: 20.000 preguntas en el banco y 50.000 respuestas corregidas de 370 temas. */
export async function* medir(): AsyncGenerator<Medida> {
  using _base = baseParaMedir();
  llenarCurso();
  yield* medirProgreso();
  yield* medirBanco();
  yield* medirExamen();
}

function* medirProgreso(): Generator<Medida> {
  const suma = () =>
    consultarTodas(
      `SELECT r.tema_id_snapshot, COUNT(*), SUM(r.correcta) FROM respuestas r JOIN examenes e ON e.id = r.examen_id
       WHERE e.estudio_id = 1 AND e.estado = 'corregido' AND r.correcta IS NOT NULL GROUP BY 1`,
    );
  yield comparar("estadísticas por tema de 50.000 respuestas", () => estadisticasPorTema(1), suma);
  yield comparar(
    "temario dominado de diez asignaturas",
    () => temarioDominadoDelCurso(1),
    () => estadisticasPorTema(1),
  );
}

function* medirBanco(): Generator<Medida> {
  const todas = () => consultarTodas("SELECT id FROM preguntas WHERE estudio_id = 1");
  yield comparar("lista de un banco de 20.000 preguntas", () => listarPreguntas(1, {}), todas);
  yield comparar("filtrar ese banco por el enunciado", () => listarPreguntas(1, { texto: "número 19" }), todas);
}

function* medirExamen(): Generator<Medida> {
  let examen = 0;
  const copiar = () => consultarTodas("SELECT * FROM preguntas WHERE estudio_id = 1 LIMIT 100");
  yield comparar("montar un examen de 100 preguntas", () => (examen = montar()), copiar);
  yield comparar("montarlo y corregirlo", () => corregirExamen(exigirExamen(montar())), copiar);

  const respuestas = empezarExamen(examen);
  let posicion = 0;
  const guardar = () => ejecutar("UPDATE respuestas SET respuesta = '1' WHERE id = ?", respuestas[0]!.respuesta_id);
  yield comparar(
    "la siguiente pregunta después de contestar",
    () => {
      responderEnExamen(respuestas[posicion]!.respuesta_id, "1", 20);
      posicion = avanzarExamen(examen, posicion, 0);
    },
    guardar,
  );
}

const montar = () =>
  montarExamen({
    estudioId: 1,
    titulo: "Final",
    modo: "examen",
    temas: [],
    cuantas: 100,
    tiempoLimiteSeg: null,
    penalizaFallo: 0,
    reparto: "flaquezas",
    sinVolver: true,
  });

function comparar(que: string, hacer: () => unknown, referencia: () => unknown): Medida {
  const [suyas, simples]: [number[], number[]] = [[], []];
  for (let vez = 0; vez < 15; vez++) {
    simples.push(cronometrar(referencia));
    suyas.push(cronometrar(hacer));
  }
  return { que, valor: mediana(suyas), referencia: mediana(simples), unidad: "ms" };
}

function cronometrar(hacer: () => unknown): number {
  const inicio = performance.now();
  hacer();
  return performance.now() - inicio;
}

function llenarCurso(): void {
  enTransaccionDeLaBase(() => {
    insertarFila("estudios", { id: 1, nombre: "Segundo" });
    for (let asignatura = 1; asignatura <= ASIGNATURAS; asignatura++) {
      insertarFila("asignaturas", { id: asignatura, estudio_id: 1, nombre: `Asignatura ${asignatura}` });
      for (let i = 0; i < TEMAS; i++) {
        insertarFila("temas", { asignatura_id: asignatura, titulo: `Tema ${i}`, orden: i });
      }
    }
    for (let i = 0; i < PREGUNTAS; i++) llenarPregunta(i);
    for (let i = 0; i < EXAMENES; i++) llenarExamen(i);
  });
}

const temaDe = (i: number) => 1 + (i % (ASIGNATURAS * TEMAS));

const llenarPregunta = (i: number) =>
  insertarFila("preguntas", {
    asignatura_id: Math.ceil(temaDe(i) / TEMAS),
    tema_id: temaDe(i),
    enunciado: `¿Cuál de estas afirmaciones sobre la célula número ${i} es correcta según el capítulo?`,
    opciones: '["Una de ellas","Otra distinta","La tercera vía","La que no es"]',
    correcta: String(i % 4),
    explicacion: "Porque así lo dice el capítulo.",
  });

function llenarExamen(numero: number): void {
  const examen = insertarFila("examenes", {
    estudio_id: 1,
    asignatura_id: 1 + (numero % ASIGNATURAS),
    titulo: `Examen ${numero}`,
    modo: "examen",
    n_preguntas: RESPUESTAS_POR_EXAMEN,
    estado: "corregido",
    nota: 6,
    terminado_en: new Date(Date.UTC(2026, 0, 1, numero)).toISOString().slice(0, 19).replace("T", " "),
  });
  for (let orden = 0; orden < RESPUESTAS_POR_EXAMEN; orden++) {
    const i = numero * RESPUESTAS_POR_EXAMEN + orden;
    insertarFila("respuestas", {
      examen_id: examen,
      pregunta_id: 1 + (i % PREGUNTAS),
      orden,
      enunciado_snapshot: "¿Cuál?",
      tema_id_snapshot: temaDe(i),
      tema_titulo_snapshot: `Tema ${temaDe(i)}`,
      respuesta: "1",
      correcta: Number(i % 3 > 0),
    });
  }
}

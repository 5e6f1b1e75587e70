import { ahoraLocalIso, hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { ponerCursoActivo } from "../../main/cursos/index.ts";
import { enTransaccionDeLaBase, insertarFila } from "../../main/datos/index.ts";
import { datosDelMensaje } from "../../main/plan/ahora/datosDelMensaje.ts";
import { describirElDia } from "../../main/plan/dia/describirElDia.ts";
import { proponerSemana } from "../../main/plan/semana/proponerSemana.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { mediana, type Medida } from "./medida.ts";

const [LLENO, VACIO, CON_POCAS_TAREAS] = [1, 2, 3];
const DIAS = 1800;
const DIA_MS = 86_400_000;
const VECES = 15;

/** Cinco años de estudio, frente a un curso que acaba de empezar. */
export async function* medir(): AsyncGenerator<Medida> {
  using _base = baseParaMedir();
  llenar(LLENO, DIAS, 500);
  llenar(VACIO, 3, 10);
  llenar(CON_POCAS_TAREAS, DIAS, 10);
  const semana = (curso: number) => proponerSemana(curso, 240, 45);
  yield comparar("la semana que se propone, con 500 tareas frente a 10", semana, CON_POCAS_TAREAS);
  yield comparar("la línea de la cabecera", datosDelMensaje);
  yield comparar("el día que se le cuenta a la inteligencia", (curso) => describirElDia(curso, 60));
}

/** De cada día: diez eventos, un examen de 25 preguntas, tres ficheros y cuarenta repasos. */
function llenar(curso: number, dias: number, tareas: number): void {
  enTransaccionDeLaBase(() => {
    insertarFila("estudios", { id: curso, nombre: `Curso ${curso}` });
    const deQuien = { estudio_id: curso, asignatura_id: curso };
    insertarFila("asignaturas", { id: curso, estudio_id: curso, nombre: "Biología" });
    const tema_id = insertarFila("temas", { asignatura_id: curso, titulo: "Tema" });
    const pregunta = { enunciado: "¿?", opciones: "[]", correcta: "0", explicacion: "x", cita_origen: "x" };
    const pregunta_id = insertarFila("preguntas", { ...deQuien, ...pregunta, tema_id });
    const tarjetas = Array.from({ length: 40 }, () =>
      insertarFila("tarjetas", { ...deQuien, anverso: "a", reverso: "b" }),
    );
    for (let dia = 0; dia < dias; dia++) llenarDia(deQuien, pregunta_id, tarjetas, new Date(Date.now() - dia * DIA_MS));
    for (let i = 0; i < tareas; i++) {
      const vence_en = i % 3 ? sumarDias(hoy(), i % 20) : null;
      insertarFila("tareas", { ...deQuien, titulo: `Tarea ${i}`, vence_en, minutos_estimados: 20 + (i % 50) });
    }
  });
}

function llenarDia(deQuien: object, pregunta_id: number, tarjetas: readonly number[], momento: Date): void {
  const cuando = momento.toISOString();
  for (let i = 0; i < 10; i++) {
    const inicio = ahoraLocalIso(new Date(momento.getTime() + i * 3_600_000));
    insertarFila("eventos", { ...deQuien, titulo: "Clase", tipo: "clase", inicio, fin: inicio });
  }
  for (let i = 0; i < 3; i++) {
    const texto = "Lo que se dijo en clase. ".repeat(100);
    insertarFila("fuentes", {
      ...deQuien,
      tipo: "pdf",
      origen: "manual",
      texto_bruto: texto,
      estado: "lista",
      creado_en: cuando,
    });
  }
  const examen = { ...deQuien, titulo: "Examen", estado: "corregido", terminado_en: cuando, n_preguntas: 25 };
  const examen_id = insertarFila("examenes", examen);
  for (let i = 0; i < 25; i++) insertarFila("respuestas", { examen_id, pregunta_id, respuesta: "a", correcta: i % 2 });
  for (const tarjeta_id of tarjetas) insertarFila("repasos", { tarjeta_id, valoracion: 3, dia_local: hoy(momento) });
}

function comparar(que: string, hacer: (curso: number) => unknown, conCual = VACIO): Medida {
  const tiempos: Record<number, number[]> = { [LLENO]: [], [conCual]: [] };
  for (let vez = 0; vez < VECES; vez++) {
    for (const curso of [conCual, LLENO]) {
      ponerCursoActivo(curso);
      const inicio = performance.now();
      hacer(curso);
      tiempos[curso]!.push(performance.now() - inicio);
    }
  }
  return { que, valor: mediana(tiempos[LLENO]!), referencia: mediana(tiempos[conCual]!), unidad: "ms" };
}

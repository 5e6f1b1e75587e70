import { hoy } from "../../comun/tiempo/fechas.ts";
import { ponerCursoActivo } from "../../main/cursos/index.ts";
import { consultarUna, ejecutar, enTransaccionDeLaBase, insertarFila } from "../../main/datos/index.ts";
import { colaDelDia } from "../../main/repaso/colaDelDia.ts";
import { contestarTarjeta } from "../../main/repaso/contestarTarjeta.ts";
import { estadisticasDeMemoria } from "../../main/repaso/estadisticasDeMemoria.ts";
import { loQueSeResiste } from "../../main/repaso/loQueSeResiste.ts";
import { resumenDelDia } from "../../main/repaso/resumenDelDia.ts";
import { memoriaPorTema } from "../../main/tarjetas/index.ts";
import { baseParaMedir } from "../baseParaMedir.ts";
import { mediana, type Medida } from "./medida.ts";

const [LLENO, VACIO] = [1, 2];
const TARJETAS = { [LLENO]: 50_000, [VACIO]: 500 };
const REPASOS_POR_TARJETA = 8;
const TEMAS = 370;
const DIA_MS = 86_400_000;

/** Años de repaso: 50.000 tarjetas y 400.000 respuestas, frente a un curso con 500 tarjetas. */
export async function* medir(): AsyncGenerator<Medida> {
  using _base = baseParaMedir();
  llenarCursos();
  // Lo que se espera entre una tarjeta y la siguiente: la pantalla no sigue hasta tener las dos cosas.
  yield comparar(`contestar una de ${TARJETAS[LLENO]} tarjetas y saber lo que queda`, contestarYResumir);
  yield comparar("lo que toca hoy", colaDelDia);
  yield comparar("lo que se resiste", loQueSeResiste);
  yield comparar("cómo va la memoria", estadisticasDeMemoria);
  yield comparar("la memoria de cada tema", (curso) => memoriaPorTema(curso, new Date()));
}

function contestarYResumir(curso: number): void {
  const { id } = consultarUna<{ id: number }>(
    `SELECT id FROM tarjetas WHERE estudio_id = ? AND suspendida = 0 AND archivada_en IS NULL
     ORDER BY vence_en LIMIT 1`,
    curso,
  )!;
  contestarTarjeta(id, 3, 8);
  resumenDelDia(curso);
}

function comparar(que: string, hacer: (curso: number) => unknown): Medida {
  const tiempos: Record<number, number[]> = { [LLENO]: [], [VACIO]: [] };
  for (let vez = 0; vez < 15; vez++) {
    for (const curso of [VACIO, LLENO]) {
      ponerCursoActivo(curso);
      const inicio = performance.now();
      hacer(curso);
      tiempos[curso]!.push(performance.now() - inicio);
    }
  }
  return { que, valor: mediana(tiempos[LLENO]!), referencia: mediana(tiempos[VACIO]!), unidad: "ms" };
}

function llenarCursos(): void {
  enTransaccionDeLaBase(() => {
    for (const curso of [LLENO, VACIO]) {
      insertarFila("estudios", { id: curso, nombre: `Curso ${curso}` });
      insertarFila("asignaturas", { id: curso, estudio_id: curso, nombre: "Biología" });
      for (let i = 0; i < TEMAS; i++) insertarFila("temas", { asignatura_id: curso, titulo: `Tema ${i}`, orden: i });
      for (let i = 0; i < TARJETAS[curso]!; i++) llenarTarjeta(curso, i);
    }
  });
}

/** Vencen repartidas entre hace un mes y dentro de dos años; una de cada diez está por estrenar. */
function llenarTarjeta(curso: number, i: number): void {
  const nueva = i % 10 === 0;
  const vence = Date.now() + (((i * 7) % 760) - 30) * DIA_MS;
  const tarjeta = insertarFila("tarjetas", {
    estudio_id: curso,
    asignatura_id: curso,
    tema_id: (curso - 1) * TEMAS + 1 + (i % TEMAS),
    anverso: `¿Qué hace la parte número ${i} de la célula cuando le falta energía?`,
    reverso: "Gasta menos y espera. ".repeat(10),
    estado: nueva ? "nueva" : "repaso",
    estabilidad: nueva ? null : i % 50,
    dificultad: nueva ? null : 5,
    vence_en: new Date(nueva ? Date.now() - DIA_MS : vence).toISOString(),
    ultimo_repaso: nueva ? null : new Date(vence - 40 * DIA_MS).toISOString(),
  });
  for (let repaso = 0; !nueva && repaso < REPASOS_POR_TARJETA + 1; repaso++) {
    const momento = new Date(Date.now() - (1 + ((i + repaso * 97) % 800)) * DIA_MS);
    ejecutar(
      `INSERT INTO repasos (tarjeta_id, valoracion, estado_previo, segundos, creado_en, dia_local)
       VALUES (?, ?, 'repaso', 9, ?, ?)`,
      tarjeta,
      1 + ((i + repaso) % 7 ? 2 : 0),
      momento.toISOString().slice(0, 19).replace("T", " "),
      hoy(momento),
    );
  }
}

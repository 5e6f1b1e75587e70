import type { CorreccionDePregunta, ExamenDesarrollo, FilaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { siguienteNumero } from "../../cursos/index.ts";
import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase, insertarFila } from "../../datos/index.ts";
import {
  type ExamenConRubricas,
  leerCorrecciones,
  leerPreguntasGuardadas,
  leerRespuestas,
  type PreguntaConRubrica,
} from "./leerDesarrollo.ts";

const COLUMNAS_DE_LA_LISTA = `id, asignatura_id, tema_id, asignatura_nombre, tema_titulo, titulo, estado, sobre, nota,
  nota_ajustada, coste_centimos, creado_en, corregido_en, preguntas`;

type Fila = Omit<FilaDeDesarrollo, "n_preguntas"> & { readonly preguntas: string };

const leerFila = ({ preguntas, ...fila }: Fila): FilaDeDesarrollo => ({
  ...fila,
  n_preguntas: leerPreguntasGuardadas(preguntas).length,
});

export const listarExamenesDesarrollo = (curso: number, asignatura: number | null): FilaDeDesarrollo[] =>
  consultarTodas<Fila>(
    `SELECT ${COLUMNAS_DE_LA_LISTA} FROM examenes_desarrollo
     WHERE estudio_id = @curso AND (@asignatura IS NULL OR asignatura_id = @asignatura)
     ORDER BY creado_en DESC, id DESC LIMIT 200`,
    { curso, asignatura },
  ).map(leerFila);

export function desarrolloEnCurso(curso: number): FilaDeDesarrollo | null {
  const fila = consultarUna<Fila>(
    `SELECT ${COLUMNAS_DE_LA_LISTA} FROM examenes_desarrollo WHERE estudio_id = ? AND estado = 'en_curso'
     ORDER BY id DESC LIMIT 1`,
    curso,
  );
  return fila && leerFila(fila);
}

/** Para que el tutor no conteste lo que se está preguntando. */
export function enunciadosDelDesarrolloEnCurso(curso: number): string[] {
  const examen = desarrolloEnCurso(curso);
  return examen ? obtenerExamenDesarrollo(examen.id)!.preguntas.map(({ enunciado }) => enunciado) : [];
}

type FilaEntera = Omit<ExamenConRubricas, "n_preguntas" | "preguntas" | "respuestas" | "correcciones" | "degradado"> & {
  readonly preguntas: string;
  readonly respuestas: string;
  readonly correcciones: string | null;
  readonly degradado: 0 | 1;
};

export function obtenerExamenDesarrollo(id: number): ExamenConRubricas | null {
  const fila = consultarUna<FilaEntera>("SELECT * FROM examenes_desarrollo WHERE id = ?", id);
  if (!fila) return null;
  const preguntas = leerPreguntasGuardadas(fila.preguntas);
  return {
    ...fila,
    aviso: fila.aviso ?? "",
    degradado: fila.degradado === 1,
    n_preguntas: preguntas.length,
    preguntas,
    respuestas: leerRespuestas(leerLista(fila.respuestas), preguntas.length),
    correcciones: leerCorrecciones(fila.correcciones),
  };
}

export function exigirDesarrollo(id: number): ExamenConRubricas {
  const examen = obtenerExamenDesarrollo(id);
  if (!examen) throw new ErrorDeUso("Ese examen ya no está.");
  return examen;
}

/** Lo que sale del núcleo: mientras se hace el examen, sin los criterios con los que se corregirá. */
export function mostrarDesarrollo(id: number): ExamenDesarrollo {
  const examen = exigirDesarrollo(id);
  if (examen.estado !== "en_curso") return examen;
  return { ...examen, preguntas: examen.preguntas.map((pregunta) => ({ ...pregunta, rubrica: null })) };
}

interface DesarrolloNuevo {
  readonly estudio_id: number;
  readonly asignatura_id: number;
  readonly tema_id: number;
  readonly modelo_id: number | null;
  readonly asignatura_nombre: string;
  readonly tema_titulo: string;
  readonly titulo: string;
  readonly texto: string | null;
  readonly aviso: string;
  readonly preguntas: readonly PreguntaConRubrica[];
  readonly sobre: number;
  readonly por_falta: number;
  readonly coste_centimos: number;
  readonly degradado: boolean;
}

export function crearExamenDesarrollo({ preguntas, titulo, ...datos }: DesarrolloNuevo): number {
  if (preguntas.length === 0) {
    throw new ErrorDeUso("No ha salido ninguna pregunta que se pueda corregir. No se ha guardado nada.");
  }
  return enTransaccionDeLaBase(() => {
    // El número de uno borrado no se repite: una corrección a medias acabaría en el recién llegado.
    const id = siguienteNumero("examenes_desarrollo");
    return insertarFila("examenes_desarrollo", {
      ...datos,
      id,
      titulo: titulo.slice(0, 160),
      preguntas: JSON.stringify(preguntas),
      respuestas: JSON.stringify(preguntas.map(() => "")),
    });
  });
}

/** Pone la nota que suman las correcciones. No guarda nada si el examen se ha dejado mientras se corregía. */
export function guardarCorreccionDesarrollo(
  id: number,
  correcciones: readonly CorreccionDePregunta[],
  centimos: number,
  degradado: boolean,
): boolean {
  const suma = correcciones.reduce((total, { nota }) => total + nota, 0);
  return (
    ejecutar(
      `UPDATE examenes_desarrollo SET correcciones = ?, nota = ROUND(MIN(sobre, ?), 2), estado = 'corregido',
         corregido_en = datetime('now'), coste_centimos = coste_centimos + ?, degradado = MAX(degradado, ?)
       WHERE id = ? AND estado = 'en_curso'`,
      JSON.stringify(correcciones),
      suma,
      centimos,
      degradado,
      id,
    ).cambios > 0
  );
}

export const sumarCosteDesarrollo = (id: number, centimos: number): void =>
  void ejecutar("UPDATE examenes_desarrollo SET coste_centimos = coste_centimos + ? WHERE id = ?", centimos, id);

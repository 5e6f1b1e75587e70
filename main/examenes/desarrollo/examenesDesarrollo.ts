import type { CorreccionDePregunta, FilaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerLista } from "../../../comun/objetos.ts";
import { escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { siguienteNumero } from "../../cursos/index.ts";
import {
  consultarTodas,
  consultarUna,
  ejecutar,
  enTransaccionDeLaBase,
  insertarFila,
  moverALaPapelera,
} from "../../datos/index.ts";
import {
  aCentesimas,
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

export interface DesarrolloNuevo {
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

/** Sólo mientras se hace; dice si se ha guardado. */
export function guardarRespuestasDesarrollo(id: number, respuestas: readonly string[]): boolean {
  const examen = obtenerExamenDesarrollo(id);
  if (examen?.estado !== "en_curso") return false;
  const guardadas = JSON.stringify(leerRespuestas(respuestas, examen.preguntas.length));
  return ejecutar("UPDATE examenes_desarrollo SET respuestas = ? WHERE id = ?", guardadas, id).cambios > 0;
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

/** El estudiante no está de acuerdo: su nota es la que se enseña, y la calculada se queda debajo. */
export function ajustarNotaDesarrollo(id: number, nota: number, motivo: string | null): void {
  const examen = obtenerExamenDesarrollo(id);
  if (!examen) throw new ErrorDeUso("Ese examen ya no está.");
  if (examen.estado !== "corregido") throw new ErrorDeUso("Sólo se puede cambiar la nota de un examen corregido.");
  if (nota < 0 || nota > examen.sobre) {
    throw new ErrorDeUso(`La nota tiene que estar entre 0 y ${escribirSinCeros(examen.sobre)}.`);
  }
  if (!motivo) throw new ErrorDeUso("Di por qué la cambias. Sin motivo no se cambia.");
  const ajustada = aCentesimas(nota);
  const esLaCalculada = examen.nota !== null && Math.abs(examen.nota - ajustada) < 0.005;
  ejecutar(
    "UPDATE examenes_desarrollo SET nota_ajustada = ?, motivo_ajuste = ? WHERE id = ?",
    esLaCalculada ? null : ajustada,
    esLaCalculada ? null : motivo,
    id,
  );
}

export const abandonarDesarrollo = (id: number): void =>
  void ejecutar("UPDATE examenes_desarrollo SET estado = 'abandonado' WHERE id = ? AND estado = 'en_curso'", id);

export function borrarDesarrollo(id: number): void {
  enTransaccionDeLaBase(() => {
    moverALaPapelera("examenes_desarrollo", id, "borrado desde examinación");
    ejecutar("DELETE FROM examenes_desarrollo WHERE id = ?", id);
  });
}

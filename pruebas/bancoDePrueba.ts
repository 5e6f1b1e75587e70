import { insertarFila } from "../main/datos/index.ts";
import type { NucleoDePrueba } from "./nucleoDePrueba.ts";

export interface CursoConBanco {
  readonly curso: number;
  readonly asignatura: number;
  readonly temas: readonly number[];
}

/** La opción buena de todas las preguntas de prueba: así se puede acertar y fallar aposta. */
export const BUENA = "La buena";

export const preguntaDePrueba = (datos: Readonly<Record<string, string | number | null>>): number =>
  insertarFila("preguntas", {
    enunciado: "¿Cuál es?",
    opciones: JSON.stringify([BUENA, "Una mala", "Otra mala", "La peor"]),
    correcta: "0",
    explicacion: "Porque sí",
    cita_origen: "Es la buena",
    ...datos,
  });

/** Un curso con una asignatura cuyo tema número i tiene `preguntas[i]` preguntas en el banco. */
export async function cursoConBanco(
  orvela: NucleoDePrueba,
  preguntas: readonly number[],
  nombre = "Curso",
): Promise<CursoConBanco> {
  const temario = preguntas.map((_, i) => ({ titulo: `Tema ${i + 1}`, nivel: 0 as const }));
  const curso = await orvela.estudios.crear({ nombre, asignaturas: [{ nombre: "Química", temario }] });
  const asignatura = (await orvela.asignaturas.listar(curso))[0]!.id;
  const temas = (await orvela.temas.listar(asignatura)).map(({ id }) => id);
  temas.forEach((tema_id, i) => {
    for (let n = 0; n < preguntas[i]!; n++) preguntaDePrueba({ asignatura_id: asignatura, tema_id, estudio_id: curso });
  });
  return { curso, asignatura, temas };
}

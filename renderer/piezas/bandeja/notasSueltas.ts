import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { NotaSuelta } from "../../../bridge/contrato/notas.ts";
import { orvela } from "../../puente.ts";

export interface NotasSueltas {
  readonly notas: readonly NotaSuelta[];
  readonly asignaturas: readonly Asignatura[];
}

/** Las notas del curso que esperan asignatura, y las que se les pueden poner. */
export async function cargarNotasSueltas(curso: number | null): Promise<NotasSueltas> {
  if (curso === null) return { notas: [], asignaturas: [] };
  const [notas, asignaturas] = await Promise.all([orvela.notas.listarSueltas(), orvela.asignaturas.listar(curso)]);
  return { notas, asignaturas };
}

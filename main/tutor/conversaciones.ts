import { ErrorDeUso } from "../../comun/errores.ts";
import { cursoActivo, cursoDeAsignatura } from "../cursos/index.ts";
import { ejecutar } from "../datos/index.ts";

const LARGO_DEL_TITULO = 90;

/** Un apunte o un material en el que se apoya una respuesta. */
export interface Cita {
  readonly tipo: "apunte" | "fuente";
  readonly id: number;
  readonly fuenteId: number | null;
  readonly titulo: string;
}

export interface MensajeNuevo {
  readonly conversacionId: number;
  readonly rol: "usuario" | "orvela";
  readonly contenido: string;
  /** Lo que el estudiante tenía delante al preguntar. */
  readonly contexto?: string | null;
  readonly citas?: readonly Cita[];
}

/** Con asignatura, es del curso de su asignatura. */
export const crearConversacion = (asignatura: number | null = null, curso = cursoActivo()): number =>
  ejecutar(
    "INSERT INTO conversaciones (asignatura_id, estudio_id) VALUES (?, ?)",
    asignatura,
    asignatura === null ? curso : cursoDeAsignatura(asignatura),
  ).id;

export function guardarMensaje({ conversacionId, rol, contenido, contexto, citas }: MensajeNuevo): number {
  if (contenido.trim() === "") throw new ErrorDeUso("Un mensaje vacío no se guarda.");
  return ejecutar(
    "INSERT INTO mensajes (conversacion_id, rol, contenido, contexto, citas) VALUES (?, ?, ?, ?, ?)",
    conversacionId,
    rol,
    contenido,
    contexto ?? null,
    citas?.length ? JSON.stringify(citas) : null,
  ).id;
}

/** El título es la primera pregunta: uno que ya está puesto no cambia, y uno del Diario no dice de qué se habló. */
export const titularConversacion = (id: number, texto: string): void =>
  void ejecutar(
    `UPDATE conversaciones SET titulo = CASE WHEN del_diario = 1 THEN 'Sobre un día del Diario' ELSE ? END
     WHERE id = ? AND COALESCE(titulo, '') = ''`,
    texto.trim().replace(/\s+/g, " ").slice(0, LARGO_DEL_TITULO),
    id,
  );

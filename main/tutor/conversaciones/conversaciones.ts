import { ErrorDeUso } from "../../../comun/errores.ts";
import { cursoActivo, cursoDeAsignatura, siguienteNumero } from "../../cursos/index.ts";
import {
  apuntarNumeroBorrado,
  consultarUna,
  ejecutar,
  enTransaccionDeLaBase,
  insertarFila,
  leerAjuste,
  sinRastro,
} from "../../datos/index.ts";

const LARGO_DEL_TITULO = 90;

export const AJUSTE_DE_LA_DEL_MOVIL = "telegram.conversacion";
/** La única que se tiene desde el teléfono; 0 si no hay ninguna. Ni es de un curso ni de una asignatura. */
export const conversacionDelMovil = (): number => Number(leerAjuste(AJUSTE_DE_LA_DEL_MOVIL)) || 0;

/** Con asignatura, es del curso de su asignatura. */
export const crearConversacion = (asignatura: number | null = null, curso = cursoActivo()): number =>
  enTransaccionDeLaBase(() =>
    insertarFila("conversaciones", {
      id: siguienteNumero("conversaciones"),
      asignatura_id: asignatura,
      estudio_id: asignatura === null ? curso : cursoDeAsignatura(asignatura),
    }),
  );

interface Ficha {
  readonly estudio_id: number | null;
  readonly del_diario: 0 | 1;
}

const buscarConversacion = (id: number): Ficha | null =>
  consultarUna("SELECT estudio_id, del_diario FROM conversaciones WHERE id = ?", id);

export const existeConversacion = (id: number): boolean => buscarConversacion(id) !== null;
export const esDelDiario = (id: number): boolean => buscarConversacion(id)?.del_diario === 1;

/** No es de ningún curso: se ve esté abierto el que esté. */
export const marcarDelDiario = (id: number): void =>
  void ejecutar("UPDATE conversaciones SET del_diario = 1, estudio_id = NULL, asignatura_id = NULL WHERE id = ?", id);

/** El título es la primera pregunta: uno que ya está puesto no cambia, y uno del Diario no dice de qué se habló. */
export const titularConversacion = (id: number, texto: string): void =>
  void ejecutar(
    `UPDATE conversaciones SET titulo = CASE WHEN del_diario = 1 THEN 'Sobre un día del Diario' ELSE ? END
     WHERE id = ? AND COALESCE(titulo, '') = ''`,
    texto.trim().replace(/\s+/g, " ").slice(0, LARGO_DEL_TITULO),
    id,
  );

export function ponerAsignaturaAConversacion(id: number, asignatura: number | null, curso = cursoActivo()): void {
  const conversacion = buscarConversacion(id);
  if (!conversacion) throw new ErrorDeUso("Esa conversación ya no está.");
  if (conversacion.del_diario) {
    throw new ErrorDeUso("Una conversación sobre un día del Diario no es de ninguna asignatura.");
  }
  if (id === conversacionDelMovil()) {
    throw new ErrorDeUso("La conversación del móvil es una para todo: no se le pone asignatura.");
  }
  const suCurso = conversacion.estudio_id ?? curso;
  if (asignatura !== null && (suCurso === null || cursoDeAsignatura(asignatura) !== suCurso)) {
    throw new ErrorDeUso("Esa asignatura no es del curso de esta conversación.");
  }
  ejecutar("UPDATE conversaciones SET asignatura_id = ? WHERE id = ?", asignatura, id);
}

/** Una recién empezada toma la asignatura de lo que se está mirando, si es de su curso. */
export const asignaturaDeConversacionNueva = (id: number, asignatura: number | null): void =>
  void ejecutar(
    `UPDATE conversaciones SET asignatura_id = @asignatura
     WHERE id = @id AND id <> @movil AND asignatura_id IS NULL AND del_diario = 0
       AND estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = @asignatura)
       AND NOT EXISTS (SELECT 1 FROM mensajes WHERE conversacion_id = @id)`,
    { id, asignatura, movil: conversacionDelMovil() },
  );

/** Sus mensajes se van con ella, y no dejan nada: puede ser de un día del Diario. */
export const borrarConversacion = (id: number): boolean =>
  sinRastro(() =>
    enTransaccionDeLaBase(() => {
      const borrada = ejecutar("DELETE FROM conversaciones WHERE id = ?", id).cambios > 0;
      if (borrada) apuntarNumeroBorrado("conversaciones", id);
      return borrada;
    }),
  );

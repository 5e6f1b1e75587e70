import { asignaturaConResumen, obtenerProfesor } from "../../cursos/index.ts";
import { cuadernoDelProfesor } from "../../redaccion/index.ts";

/** Quién da una asignatura, cómo corrige y lo que ha avisado en clase. */
export function cuadernoParaElTutor(id: number): string {
  const asignatura = asignaturaConResumen(id);
  if (!asignatura) return "Esa asignatura ya no está.";
  const { nombre, profesor_id } = asignatura;
  const profesor = profesor_id === null ? null : obtenerProfesor(profesor_id);
  const datos = [
    ["Tutorías", profesor?.tutorias, 300],
    ["Despacho", profesor?.despacho, 120],
    ["Lo que quien estudia ha apuntado de esa persona", profesor?.notas, 1500],
  ] as const;
  const lineas = [
    cuadernoDelProfesor(id, profesor_id),
    ...datos.map(([rotulo, dato, largo]) => (dato?.trim() ? `${rotulo}: ${dato.trim().slice(0, largo)}` : null)),
  ].filter((linea) => linea !== null);
  if (lineas.length > 0) return [`${nombre}${profesor ? `, profesor ${profesor.nombre}` : ""}.`, ...lineas].join("\n");
  return profesor
    ? `No hay nada apuntado del profesor de ${nombre} (${profesor.nombre}).`
    : `${nombre} no tiene profesor puesto ni avisos apuntados. Se pone en Estudios, en la ficha de la asignatura.`;
}

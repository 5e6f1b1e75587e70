import {
  type AsignaturaNueva,
  NOTA_MINIMA_DE_SIEMPRE,
  type ProfesorDeLaAsignatura,
} from "../../bridge/contrato/asignaturas.ts";
import { enTransaccionDeLaBase, insertarFila, normalizarValor } from "../datos/index.ts";
import { colorPorPosicion } from "./asignaturas.ts";
import { guardarTemarioImportado } from "./importarTemario.ts";
import { siguienteNumero } from "./numeros.ts";
import { buscarOCrearProfesor, buscarProfesorPorNombre, obtenerProfesor } from "./profesores.ts";

/** `posicion` es el puesto en el curso, desde 0: decide el color de la que llega sin él. */
export function crearAsignatura(curso: number, nueva: AsignaturaNueva, posicion = 0): number {
  return enTransaccionDeLaBase(() => {
    const id = siguienteNumero("asignaturas");
    insertarFila("asignaturas", {
      id,
      estudio_id: curso,
      profesor_id: resolverProfesor(nueva.profesor),
      nombre: nueva.nombre.trim(),
      codigo: normalizarValor(nueva.codigo),
      creditos: normalizarValor(nueva.creditos),
      color: nueva.color ?? colorPorPosicion(posicion),
      peso_examen: normalizarValor(nueva.peso_examen),
      peso_practicas: normalizarValor(nueva.peso_practicas),
      nota_minima: nueva.nota_minima ?? NOTA_MINIMA_DE_SIEMPRE,
      objetivo_nota: normalizarValor(nueva.objetivo_nota),
    });
    if (nueva.temario?.length) guardarTemarioImportado(id, nueva.temario);
    return id;
  });
}

/** Quien ya tiene ficha entra tal como está, aunque lleguen otros datos de contacto con su nombre. */
function resolverProfesor(profesor: ProfesorDeLaAsignatura | null | undefined): number | null {
  if (!profesor) return null;
  if (profesor.id !== undefined) return obtenerProfesor(profesor.id)?.id ?? null;
  const nombre = profesor.nombre?.trim();
  if (!nombre) return null;
  return buscarProfesorPorNombre(nombre)?.id ?? buscarOCrearProfesor({ ...profesor, nombre });
}

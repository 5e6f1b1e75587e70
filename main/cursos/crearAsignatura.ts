import {
  type AsignaturaNueva,
  NOTA_MINIMA_DE_SIEMPRE,
  type ProfesorDeLaAsignatura,
} from "../../bridge/contrato/asignaturas.ts";
import { ejecutar, enTransaccionDeLaBase, normalizarValor } from "../datos/index.ts";
import { colorPorPosicion } from "./asignaturas.ts";
import { guardarTemarioImportado } from "./importarTemario.ts";
import { siguienteNumero } from "./numeros.ts";
import { buscarOCrearProfesor, buscarProfesorPorNombre, obtenerProfesor } from "./profesores.ts";

/** `posicion` es el puesto en el curso, desde 0: decide el color de la que llega sin él. */
export function crearAsignatura(curso: number, nueva: AsignaturaNueva, posicion = 0): number {
  return enTransaccionDeLaBase(() => {
    const id = siguienteNumero("asignaturas");
    ejecutar(
      `INSERT INTO asignaturas (id, estudio_id, profesor_id, nombre, codigo, creditos, color, peso_examen,
         peso_practicas, nota_minima, objetivo_nota) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
      id,
      curso,
      resolverProfesor(nueva.profesor),
      nueva.nombre.trim(),
      normalizarValor(nueva.codigo),
      normalizarValor(nueva.creditos),
      nueva.color ?? colorPorPosicion(posicion),
      normalizarValor(nueva.peso_examen),
      normalizarValor(nueva.peso_practicas),
      nueva.nota_minima ?? NOTA_MINIMA_DE_SIEMPRE,
      normalizarValor(nueva.objetivo_nota),
    );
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

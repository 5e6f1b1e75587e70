import { modelos } from "../../bridge/contrato/modelos.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { asignaturasDelCurso, enElCurso, exigirCursoActivo } from "../cursos/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import {
  borrarModeloDeExamen,
  crearModeloDeExamen,
  editarModeloDeExamen,
  modelosDelCurso,
  obtenerModeloDeExamen,
} from "./modelos/modelos.ts";

/** Cómo es el examen de verdad, escrito por quien estudia. Los del catálogo los pone `aplicarTitulacion`. */
export function registrarModelos(): void {
  registrarCanal(modelos.listar, () => enElCurso(modelosDelCurso, []));
  registrarCanal(
    modelos.crear,
    (_emisor, { asignatura_id = null, ...modelo }) => {
      const curso = exigirCursoActivo();
      exigirAsignaturaDelCurso(asignatura_id, curso);
      return crearModeloDeExamen(curso, {
        ...SIN_CIFRAS,
        ...modelo,
        asignatura_id,
        fuente: "Lo has escrito tú",
        verificado_en: null,
      });
    },
    exigirCursoActivo,
  );
  registrarCanal(
    modelos.editar,
    (_emisor, { id, ...cambios }) => {
      exigirModeloDelCurso(id);
      editarModeloDeExamen(id, cambios);
    },
    exigirCursoActivo,
  );
  registrarCanal(
    modelos.borrar,
    (_emisor, id) => {
      exigirModeloDelCurso(id);
      borrarModeloDeExamen(id);
    },
    exigirCursoActivo,
  );
}

const SIN_CIFRAS = {
  cuantas: null,
  opciones: null,
  minutos: null,
  penaliza: null,
  nota_corte: null,
  instrucciones: null,
  bloques: [],
};

function exigirAsignaturaDelCurso(asignatura: number | null, curso: number): void {
  if (asignatura === null || asignaturasDelCurso(curso).some(({ id }) => id === asignatura)) return;
  throw new ErrorDeUso("Esa asignatura no es de este curso.");
}

function exigirModeloDelCurso(id: number): void {
  if (obtenerModeloDeExamen(id)?.estudio_id === exigirCursoActivo()) return;
  throw new ErrorDeUso("Ese modelo no es de este curso.");
}

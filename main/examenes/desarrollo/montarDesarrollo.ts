import { ErrorDeUso } from "../../../comun/errores.ts";
import { MESES } from "../../../comun/tiempo/fechas.ts";
import { asignaturaDeTema, cursoDeAsignatura, exigirCursoAbierto } from "../../cursos/index.ts";
import { cerrarLoPendienteEnIngles } from "../../ingles/index.ts";
import { obtenerModeloDeExamen } from "../modelos/modelos.ts";
import { generarExamenDesarrollo, NOTA_MAXIMA_DE_DESARROLLO } from "./escribirExamen.ts";
import { crearExamenDesarrollo, desarrolloEnCurso } from "./examenesDesarrollo.ts";
import { materialDelTema } from "./materialDelTema.ts";

/** Los cursos para los que se está escribiendo uno. */
const EN_MONTAJE = new Set<number>();

/** Devuelve el número del examen. Mientras lo escriben puede pasar de todo, así que se vuelve a mirar antes de guardar. */
export async function montarDesarrollo(curso: number, asignatura: number, tema: number): Promise<number> {
  cerrarLoPendienteEnIngles();
  if (desarrolloEnCurso(curso)) {
    throw new ErrorDeUso("Tienes un examen de desarrollo a medias. Entrégalo o déjalo antes de montar otro.");
  }
  if (EN_MONTAJE.has(curso)) throw new ErrorDeUso("Ya se está montando un examen de desarrollo.");
  EN_MONTAJE.add(curso);
  try {
    const material = materialDelTema(curso, asignatura, tema);
    const { costeCentimos, ...escrito } = await generarExamenDesarrollo(material);
    exigirQueSiga(curso, asignatura, tema);
    return crearExamenDesarrollo({
      ...escrito,
      estudio_id: curso,
      asignatura_id: asignatura,
      tema_id: tema,
      modelo_id: material.modelo && (obtenerModeloDeExamen(material.modelo.id)?.id ?? null),
      asignatura_nombre: material.asignatura,
      tema_titulo: material.tema,
      titulo: `Desarrollo de ${material.asignatura} (${material.tema}), ${decirElDia(new Date())}`,
      sobre: NOTA_MAXIMA_DE_DESARROLLO,
      por_falta: material.porFalta,
      coste_centimos: costeCentimos,
    });
  } finally {
    EN_MONTAJE.delete(curso);
  }
}

function exigirQueSiga(curso: number, asignatura: number, tema: number): void {
  exigirCursoAbierto(curso);
  if (cursoDeAsignatura(asignatura) !== curso) {
    throw new ErrorDeUso("La asignatura se ha borrado mientras se escribía el examen. No se ha guardado.");
  }
  if (asignaturaDeTema(tema) !== asignatura) {
    throw new ErrorDeUso("El tema se ha borrado mientras se escribía el examen. No se ha guardado.");
  }
}

const decirElDia = (dia: Date) => `${dia.getDate()} de ${MESES[dia.getMonth()]}`;

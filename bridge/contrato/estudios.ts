import { ErrorDeUso } from "../../comun/errores.ts";
import type { CuotaBloom } from "../../comun/examen/cuotaBloom.ts";
import type { PlanSemana } from "../../comun/tiempo/planSemana.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  conDefecto,
  exigirId,
  exigirLista,
  exigirObjeto,
  exigirTexto,
  leerCambios,
  leerFechaOpcional,
  leerFicha,
  leerIdOpcional,
  leerRanuraDeColor,
  leerTextoOpcional,
  LIMITES_DE_ENTRADA,
  opcional,
  type RanuraDeColor,
} from "../comprobadores.ts";
import { deCualquierCurso, sinGuarda } from "../guarda.ts";
import { type AsignaturaNueva, leerAsignaturaNueva } from "./asignaturas.ts";
import { CAMPOS_DE_CENTRO, type CentroNuevo } from "./centros.ts";
import { leerNotaFinal, type NotaFinal, type ResumenDelCurso } from "./cierre.ts";
import type { FormulaDePenalizacion } from "./examenes.ts";
import {
  leerTraspaso,
  type PeticionDeTraspaso,
  type PorVenir,
  type PreviaDelTraspaso,
  type ResultadoDelTraspaso,
} from "./traspaso.ts";

const { nombre, asignaturasPorAlta, cursoAcademico } = LIMITES_DE_ENTRADA;

/** Lo que se estudia en un centro durante una temporada: casi todo lo demás cuelga de un curso. */
export interface Curso {
  readonly id: number;
  readonly centro_id: number | null;
  readonly nombre: string;
  readonly nivel: string | null;
  readonly curso_academico: string | null;
  readonly fecha_inicio: string | null;
  readonly fecha_fin: string | null;
  /** 1 mientras no se cierra. El que está abierto en pantalla lo dice `estudios.activo`. */
  readonly activo: 0 | 1;
  readonly color: RanuraDeColor | null;
  readonly creado_en: string;
  readonly cerrado_en: string | null;
  /** El `ResumenDelCurso` de cuando se cerró, como texto JSON. */
  readonly resumen_final: string | null;
  readonly estudio_anterior_id: number | null;
  readonly meta_en: string | null;
  readonly meta_nombre: string | null;
  readonly es_ejemplo: 0 | 1;
  readonly centro_nombre: string | null;
  readonly n_asignaturas: number;
  readonly n_temas: number;
}

/** Un centro que ya existe, por su número, o los datos de uno que se busca por el nombre antes de crearlo. */
export type CentroDelCurso = Partial<CentroNuevo> & { readonly id?: number };

export interface CursoNuevo {
  readonly nombre: string;
  readonly asignaturas: readonly AsignaturaNueva[];
  readonly centro?: CentroDelCurso | null;
  readonly nivel?: string | null;
  readonly curso_academico?: string | null;
  readonly fecha_inicio?: string | null;
  readonly fecha_fin?: string | null;
  readonly color?: RanuraDeColor | null;
  /** Pasa a ser el activo salvo que se diga que no. */
  readonly activar?: boolean;
}

export interface CambiosDeCurso {
  readonly centro_id?: number | null;
  readonly nombre?: string;
  readonly nivel?: string | null;
  readonly curso_academico?: string | null;
  readonly fecha_inicio?: string | null;
  readonly fecha_fin?: string | null;
  readonly meta_en?: string | null;
  readonly meta_nombre?: string | null;
  readonly color?: RanuraDeColor | null;
}

export interface CuentaAtras {
  readonly nombre: string;
  readonly fecha: string;
  /** Negativos si la fecha ya ha pasado. */
  readonly dias: number;
  readonly temas: number;
  readonly temasDados: number;
  /** Temas por semana que se llevan, y los que harían falta para llegar. */
  readonly ritmo: number | null;
  readonly hacenFalta: number | null;
}

/** Lo que desaparece con un curso, y lo que se queda sin él. */
export interface LoQueSeLlevaElCurso {
  readonly ficheros: number;
  readonly metas: number;
  readonly partidas: number;
  readonly clases: number;
  readonly desarrollo: number;
  readonly seQuedanSinCurso: number;
  readonly tarjetas: number;
  readonly porVenir: PorVenir;
  readonly metasEnMarcha: number;
  readonly examenesAMedias: number;
}

export interface GrupoDelBanco {
  readonly clave: string;
  readonly titulo: string;
  readonly preguntas: number;
  readonly usadas: number;
}

/** Cómo está el banco de preguntas de un curso. */
export interface EstadoDelBanco {
  readonly enElBanco: number;
  /** Con una respuesta en inglés sin comprobar en una práctica abierta: no entran en ninguna otra cifra. */
  readonly pendientesDeComprobar: number;
  readonly enCuarentena: number;
  readonly apartadas: number;
  readonly reportadas: number;
  /** De las del banco, las que han salido en un examen corregido. */
  readonly usadas: number;
  readonly sinUsar: number;
  readonly porAsignatura: readonly GrupoDelBanco[];
  readonly porTema: readonly GrupoDelBanco[];
  readonly porNivel: readonly GrupoDelBanco[];
  readonly porOrigen: readonly GrupoDelBanco[];
  /** Las respuestas que necesita una pregunta para decir su porcentaje, y cuántas llegan o se quedan cortas. */
  readonly minimo: number;
  readonly conBase: number;
  readonly sinBase: number;
  readonly masFalladas: readonly {
    readonly id: number;
    readonly enunciado: string;
    readonly asignatura: string | null;
    readonly respuestas: number;
    readonly aciertos: number;
    /** De 0 a 1. */
    readonly parte: number;
  }[];
}

/** Lo que vale hoy cada ajuste de cómo se estudia, ya leído y con su valor de siempre si falta. */
export interface AjustesDeEstudio {
  readonly topeDiario: number;
  readonly topeDeNuevas: number;
  /** Tarjetas de cursos cerrados que salen como mucho cada día. */
  readonly cupoDeCerrados: number;
  readonly topeDeVocabulario: number;
  /** De 0 a 1. */
  readonly retencion: number;
  readonly ventana: { readonly desde: string; readonly hasta: string };
  readonly formulaPorDefecto: FormulaDePenalizacion;
  /** En tantos por ciento. */
  readonly inglesEnPracticas: number;
  readonly cuota: CuotaBloom;
  readonly semana: PlanSemana;
  /** Nada sin curso activo. */
  readonly clasesDelHorario: number | null;
}

export function exigirFechasEnOrden(inicio: string | null | undefined, fin: string | null | undefined): void {
  if (inicio && fin && fin < inicio) throw new ErrorDeUso("El curso no puede acabar antes de empezar");
}

const CAMPOS_DE_CURSO = {
  nombre: exigirTexto(nombre, "Nombre del curso"),
  nivel: leerTextoOpcional(nombre, "Nivel"),
  curso_academico: leerTextoOpcional(cursoAcademico, "Curso académico"),
  fecha_inicio: leerFechaOpcional("Fecha de inicio"),
  fecha_fin: leerFechaOpcional("Fecha de fin"),
  color: leerRanuraDeColor,
};

const leerDatosDelCentro = leerFicha("Centro", CAMPOS_DE_CENTRO);

const leerCentroDelCurso: Lector<CentroDelCurso | null> = (valor) => {
  const ficha = exigirObjeto("Centro")(valor);
  const id = leerIdOpcional("Centro")(ficha["id"]);
  const nombreDado = leerTextoOpcional(nombre, "Nombre del centro")(ficha["nombre"]);
  if (id !== null) return { id, nombre: nombreDado ?? "" };
  return nombreDado === null ? null : { nombre: nombreDado, ...leerDatosDelCentro(ficha) };
};

const leerFichaDeCurso = leerFicha("Curso", {
  ...CAMPOS_DE_CURSO,
  asignaturas: exigirLista(asignaturasPorAlta, "Asignaturas", leerAsignaturaNueva),
  activar: (valor) => valor !== false,
  centro: opcional(leerCentroDelCurso),
});

const leerCursoNuevo: Lector<CursoNuevo> = (valor) => {
  const curso = leerFichaDeCurso(valor);
  exigirFechasEnOrden(curso.fecha_inicio, curso.fecha_fin);
  return curso;
};

/** Para lo que se hace con un curso entero, que dice él mismo cuándo se puede. */
const cualquierCurso = sinGuarda(exigirId("Curso"));

export const estudios = {
  /** Los abiertos primero, y en cada grupo el más reciente. El de ejemplo no sale. */
  listar: consulta<() => Curso[]>("estudios:listar"),
  /** El que está abierto en pantalla, que puede ser el de ejemplo. */
  activo: consulta<() => Curso | null>("estudios:activo"),
  activar: canal<(curso: number) => void>("estudios:activar", cualquierCurso),
  crear: canal<(curso: CursoNuevo) => number>("estudios:crear", leerCursoNuevo),
  actualizar: canal<(curso: number, cambios: CambiosDeCurso) => void>(
    "estudios:actualizar",
    deCualquierCurso(exigirId("Curso")),
    leerCambios("Cambios", {
      ...CAMPOS_DE_CURSO,
      centro_id: leerIdOpcional("Centro"),
      meta_en: leerFechaOpcional("La fecha que importa"),
      meta_nombre: leerTextoOpcional(nombre, "Nombre de la meta"),
    }),
  ),
  resumen: consulta<(curso: number) => ResumenDelCurso>("estudios:resumen", exigirId("Curso")),
  cerrar: canal<(curso: number, notas?: readonly NotaFinal[]) => ResumenDelCurso>(
    "estudios:cerrar",
    cualquierCurso,
    conDefecto(exigirLista(asignaturasPorAlta, "Notas finales", sinGuarda(leerNotaFinal)), []),
  ),
  reabrir: canal<(curso: number) => void>("estudios:reabrir", cualquierCurso),
  /** Lo que pasaría con `traspasar`, sin escribir nada. */
  traspasoPrevio: consulta<(traspaso: PeticionDeTraspaso) => PreviaDelTraspaso>(
    "estudios:traspaso-previo",
    leerTraspaso,
  ),
  traspasar: canal<(traspaso: PeticionDeTraspaso) => ResultadoDelTraspaso>(
    "estudios:traspasar",
    sinGuarda(leerTraspaso),
  ),
  /** Nada sin curso activo, ni con un examen a medias: enseñaría lo que puede salir. */
  estadoDelBanco: consulta<() => EstadoDelBanco | null>("estudios:estado-del-banco"),
  ajustesDeEstudio: consulta<() => AjustesDeEstudio>("estudios:ajustes-de-estudio"),
  queSeLleva: consulta<(curso: number) => LoQueSeLlevaElCurso>("estudios:que-se-lleva", exigirId("Curso")),
  eliminar: canal<(curso: number) => void>("estudios:eliminar", cualquierCurso),
};

/** Cuánto falta para la fecha que importa en el curso activo. */
export const cuentaAtras = consulta<() => CuentaAtras | null>("estudios:cuenta-atras");

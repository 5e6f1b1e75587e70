import type { LineaDeTemario } from "../../comun/curso/temario.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  esCierto,
  exigirId,
  exigirObjeto,
  exigirTexto,
  leerCambios,
  leerFicha,
  leerIdOpcional,
  leerNumeroOpcional,
  leerRanuraDeColor,
  leerTextoOpcional,
  LIMITES_DE_ENTRADA,
  opcional,
  type RanuraDeColor,
} from "../comprobadores.ts";
import { deCualquierCurso } from "../guarda.ts";
import { leerLineasDeTemario } from "./temas.ts";
import type { EstadoDePrevisionSola, EstimacionDePrevision, Prevision, PrevisionDeExamen } from "./prevision.ts";

const { nombre, corto, medio } = LIMITES_DE_ENTRADA;

export interface Asignatura {
  readonly id: number;
  readonly estudio_id: number;
  readonly profesor_id: number | null;
  readonly nombre: string;
  readonly codigo: string | null;
  readonly creditos: number | null;
  readonly color: RanuraDeColor | null;
  readonly icono: string | null;
  readonly peso_examen: number | null;
  readonly peso_practicas: number | null;
  readonly nota_minima: number;
  readonly objetivo_nota: number | null;
  readonly archivada: 0 | 1;
  readonly asignatura_anterior_id: number | null;
  readonly idioma_materia: string | null;
  readonly creado_en: string;
  readonly profesor_nombre: string | null;
  /** Temas y subtemas; los cubiertos son los dados y los dominados. */
  readonly n_temas: number;
  readonly temas_cubiertos: number;
  readonly n_notas_abiertas: number;
}

/** Una ficha que ya existe, por su número, o el nombre de alguien (que se busca antes de crear otra). */
export interface ProfesorDeLaAsignatura {
  readonly id?: number;
  readonly nombre?: string;
  readonly email?: string | null;
  readonly despacho?: string | null;
  readonly tutorias?: string | null;
}

export interface AsignaturaNueva {
  readonly nombre: string;
  readonly codigo?: string | null;
  readonly creditos?: number | null;
  /** Sin color toma el que le toca por su puesto en el curso. */
  readonly color?: RanuraDeColor | null;
  readonly peso_examen?: number | null;
  readonly peso_practicas?: number | null;
  readonly nota_minima?: number | null;
  readonly objetivo_nota?: number | null;
  readonly profesor?: ProfesorDeLaAsignatura | null;
  readonly temario?: readonly LineaDeTemario[] | null;
}

export interface CambiosDeAsignatura {
  readonly nombre?: string;
  readonly profesor_id?: number | null;
  readonly codigo?: string | null;
  readonly creditos?: number | null;
  readonly color?: RanuraDeColor | null;
  readonly peso_examen?: number | null;
  readonly peso_practicas?: number | null;
  /** En blanco vuelve a 5. */
  readonly nota_minima?: number | null;
  readonly objetivo_nota?: number | null;
  readonly archivada?: boolean | 0 | 1;
}

/** Lo que cuelga de una asignatura, para contarlo antes de borrarla. */
export interface DependenciasDeAsignatura {
  readonly temas: number;
  readonly apuntes: number;
  readonly preguntas: number;
  readonly preguntasEnElBanco: number;
  readonly examenes: number;
}

interface Banda {
  readonly desde: number;
  readonly hasta: number;
}

/** La nota que probablemente salga en el próximo examen, y de dónde se saca. */
export interface PrediccionDeNota extends Banda {
  readonly examenes: number;
  readonly media: number;
  readonly probable: number;
  /** La banda es tan ancha que apenas dice nada. */
  readonly demasiadoAncho: boolean;
  /** Lo que dirían las notas solas, sin mirar el temario ni el olvido. */
  readonly soloExamenes: Banda;
  readonly cobertura: { readonly temas: number; readonly cubiertos: number; readonly parte: number } | null;
  readonly retencion: RetencionEnElExamen | null;
  /** Frases para el estudiante: qué se ha tenido en cuenta, y qué falta para afinar más. */
  readonly desglose: readonly string[];
  readonly faltan: readonly string[];
}

export interface RetencionEnElExamen {
  readonly tarjetas: number;
  readonly hoy: number;
  readonly enElExamen: number;
  readonly factor: number;
  readonly fecha: string;
  readonly dias: number;
}

/** Lo contestado y lo que hay en el repaso de un tema. */
export interface RespuestasDelTema {
  readonly tema_id: number;
  readonly respuestas: number;
  readonly aciertos: number;
  readonly porcentaje: number | null;
  readonly tarjetas: number;
  readonly tarjetasHoy: number;
}

export interface ProximaFecha {
  readonly que: "examen" | "entrega" | "tarea";
  readonly id: number;
  readonly titulo: string;
  readonly cuando: string;
  readonly todoElDia: boolean;
}

export interface SituacionDeAsignatura {
  readonly cursoCerrado: boolean;
  readonly prediccion: PrediccionDeNota | null;
  readonly examenesParaLaNota: number;
  readonly horas: { readonly minutos: number; readonly minutosSemana: number; readonly sesiones: number } | null;
  readonly tarjetas: { readonly vivas: number; readonly vencenHoy: number; readonly nuevas: number } | null;
  /** Nada en un curso cerrado. */
  readonly proximos: readonly ProximaFecha[] | null;
  readonly masProximos: number;
  readonly temario: readonly RespuestasDelTema[];
  readonly flojos: readonly {
    readonly tema_id: number;
    readonly titulo: string;
    readonly porcentaje: number;
    readonly respuestas: number;
  }[];
  readonly temasSinBase: number;
  readonly ultimoMaterial: {
    readonly id: number;
    readonly titulo: string;
    readonly tipo: string;
    readonly estado: string;
    readonly fecha: string;
  } | null;
}

export const NOTA_MINIMA_DE_SIEMPRE = 5;

const CAMPOS_DE_ASIGNATURA = {
  nombre: exigirTexto(nombre, "Nombre de la asignatura"),
  color: leerRanuraDeColor,
  codigo: leerTextoOpcional(40, "Código"),
  creditos: leerNumeroOpcional(0, 200, "Créditos"),
  peso_examen: leerNumeroOpcional(0, 100, "Peso del examen"),
  peso_practicas: leerNumeroOpcional(0, 100, "Peso de las prácticas"),
  nota_minima: leerNumeroOpcional(0, 10, "Nota mínima"),
  objetivo_nota: leerNumeroOpcional(0, 10, "Nota objetivo"),
};

const leerContacto = leerFicha("Profesor", {
  email: leerTextoOpcional(corto, "Correo del profesor"),
  despacho: leerTextoOpcional(corto, "Despacho"),
  tutorias: leerTextoOpcional(medio, "Tutorías"),
});

const leerProfesorDeLaAsignatura: Lector<ProfesorDeLaAsignatura | null> = (valor) => {
  const ficha = exigirObjeto("Profesor")(valor);
  const nombreDado = leerTextoOpcional(nombre, "Nombre del profesor")(ficha["nombre"]);
  const id = leerIdOpcional("Profesor")(ficha["id"]);
  if (id !== null) return { id, nombre: nombreDado ?? "" };
  return nombreDado === null ? null : { nombre: nombreDado, ...leerContacto(ficha) };
};

export const leerAsignaturaNueva: Lector<AsignaturaNueva> = leerFicha("Asignatura", {
  ...CAMPOS_DE_ASIGNATURA,
  profesor: opcional(leerProfesorDeLaAsignatura),
  temario: opcional(leerLineasDeTemario),
});

export const asignaturas = {
  /** Por nombre; las archivadas sólo si se piden, y al final. */
  listar: consulta<(curso: number, conArchivadas?: boolean) => Asignatura[]>(
    "asignaturas:listar",
    exigirId("Curso"),
    esCierto,
  ),
  obtener: consulta<(asignatura: number) => Asignatura | null>("asignaturas:obtener", exigirId("Asignatura")),
  crear: canal<(curso: number, asignatura: AsignaturaNueva) => number>(
    "asignaturas:crear",
    deCualquierCurso(exigirId("Curso")),
    leerAsignaturaNueva,
  ),
  actualizar: canal<(asignatura: number, cambios: CambiosDeAsignatura) => void>(
    "asignaturas:actualizar",
    deCualquierCurso(exigirId("Asignatura")),
    leerCambios("Cambios", {
      ...CAMPOS_DE_ASIGNATURA,
      nota_minima: (valor) => CAMPOS_DE_ASIGNATURA.nota_minima(valor) ?? NOTA_MINIMA_DE_SIEMPRE,
      profesor_id: leerIdOpcional("Profesor"),
      archivada: esCierto,
    }),
  ),
  eliminar: canal<(asignatura: number) => void>("asignaturas:eliminar", deCualquierCurso(exigirId("Asignatura"))),
  dependencias: consulta<(asignatura: number) => DependenciasDeAsignatura>(
    "asignaturas:dependencias",
    exigirId("Asignatura"),
  ),
  colores: consulta<() => RanuraDeColor[]>("asignaturas:colores"),
  /** Sin fecha, para el próximo examen del calendario; nada hasta que haya tres notas. */
  prediccion: consulta<(asignatura: number, fecha?: string | null) => PrediccionDeNota | null>(
    "asignaturas:prediccion",
    exigirId("Asignatura"),
    leerTextoOpcional(40, "Fecha del examen"),
  ),
  /** La última que se hizo. */
  prevision: consulta<(asignatura: number) => Prevision | null>("asignaturas:prevision", exigirId("Asignatura")),
  estimarPrevision: consulta<(asignatura: number) => EstimacionDePrevision>(
    "asignaturas:estimar-prevision",
    exigirId("Asignatura"),
  ),
  prever: canal<(asignatura: number) => Prevision>("asignaturas:prever", deCualquierCurso(exigirId("Asignatura"))),
  previsionSola: consulta<(asignatura: number) => EstadoDePrevisionSola>(
    "asignaturas:prevision-sola",
    exigirId("Asignatura"),
  ),
  /** Los exámenes del curso abierto que ya tienen la suya, hecha sin pedirla. */
  previsionesSolas: consulta<() => PrevisionDeExamen[]>("asignaturas:previsiones-solas"),
  resumen: consulta<(asignatura: number) => SituacionDeAsignatura | null>(
    "asignaturas:resumen",
    exigirId("Asignatura"),
  ),
};

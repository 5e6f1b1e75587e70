import { canal, porConstruir } from "../canal.ts";
import { exigirId, leerIdOpcional } from "../comprobadores.ts";

export type ModoDeExamen = "examen" | "practica" | "repaso_flaquezas" | "simulacro";
export type EstadoDeExamen = "creado" | "en_curso" | "corregido" | "abandonado";
/** Lo que resta un fallo: nada, una parte fija de un acierto, o según cuántas opciones tuviera la pregunta. */
export type FormulaDePenalizacion = "ninguna" | "fija" | "opciones";

export interface Examen {
  readonly id: number;
  readonly asignatura_id: number | null;
  readonly asignatura_nombre: string | null;
  readonly titulo: string;
  readonly modo: ModoDeExamen;
  readonly n_preguntas: number;
  readonly tiempo_limite_seg: number | null;
  readonly estado: EstadoDeExamen;
  readonly aciertos: number | null;
  readonly fallos: number | null;
  readonly en_blanco: number | null;
  readonly nota: number | null;
  readonly duracion_seg: number | null;
  readonly penaliza_fallo: number;
  readonly formula_penalizacion: FormulaDePenalizacion;
  readonly puntos_restados: number | null;
  readonly sin_volver: boolean;
  readonly posicion: number;
  readonly iniciado_en: string | null;
  readonly terminado_en: string | null;
  readonly creado_en: string;
}

/** Lo que le falta a un tema para darse por dominado según las respuestas. */
export type FaltaParaDominar = "respuestas" | "aciertos" | "empeora" | "tarjetas_sin_madurar" | "olvidos_recientes";

export interface DominioDelTema {
  readonly dominado: boolean;
  readonly falta: readonly FaltaParaDominar[];
  readonly tarjetas: number;
  readonly maduras: number;
  readonly olvidos_recientes: number;
}

interface Tanda {
  readonly aciertos: number;
  readonly total: number;
}

export interface EstadisticaDeTema {
  readonly tema_id: number | null;
  readonly titulo: string;
  readonly aciertos: number;
  readonly total: number;
  /** De 0 a 1; nada mientras haya muy pocas respuestas. */
  readonly dominio: number | null;
  readonly asignatura_id: number | null;
  readonly tendencia: "mejora" | "empeora" | "igual" | null;
  readonly recientes: Tanda;
  readonly anteriores: Tanda;
  readonly dominio_del_tema: DominioDelTema;
}

/** Cuántos temas de una asignatura dicen las respuestas que están dominados, y cuáles. */
export interface TemarioDominado {
  readonly temas: number;
  readonly dominados: number;
  readonly titulos: readonly string[];
}

export const examenes = {
  /** Los de una asignatura o, sin ella, los del curso activo; el último primero. */
  listar: canal<(asignatura?: number | null) => Examen[]>("examenes:listar", leerIdOpcional("Asignatura")),
  crear: porConstruir("examenes:crear"),
  obtener: porConstruir("examenes:obtener"),
  empezar: porConstruir("examenes:empezar"),
  responder: porConstruir("examenes:responder"),
  comprobar: porConstruir("examenes:comprobar"),
  corregir: porConstruir("examenes:corregir"),
  abandonar: porConstruir("examenes:abandonar"),
  enCurso: porConstruir("examenes:en-curso"),
  correccion: porConstruir("examenes:correccion"),
  eliminar: porConstruir("examenes:eliminar"),
  evolucion: porConstruir("examenes:evolucion"),
  /** Cómo va cada tema del curso activo, según las respuestas corregidas. */
  radar: canal<(asignatura?: number | null) => EstadisticaDeTema[]>("examenes:radar", leerIdOpcional("Asignatura")),
  marcar: porConstruir("examenes:marcar"),
  avanzar: porConstruir("examenes:avanzar"),
  sumarTiempo: porConstruir("examenes:sumar-tiempo"),
  formatoOficial: porConstruir("examenes:formato-oficial"),
  reparto: porConstruir("examenes:reparto"),
  calor: porConstruir("examenes:calor"),
  temarioDominado: canal<(asignatura: number) => TemarioDominado>("examenes:temario-dominado", exigirId("Asignatura")),
  temarioDominadoDelCurso: porConstruir("examenes:temario-dominado-del-curso"),
  verEnEspanol: porConstruir("examenes:ver-en-espanol"),
  responderEnEspanol: porConstruir("examenes:responder-en-espanol"),
  seguirSinComprobar: porConstruir("examenes:seguir-sin-comprobar"),
  salirDeLaPractica: porConstruir("examenes:salir-de-la-practica"),
};

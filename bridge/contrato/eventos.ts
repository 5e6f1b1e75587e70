import { aviso, canal, consulta } from "../canal.ts";
import {
  conDefecto,
  esCierto,
  exigirEntero,
  exigirId,
  exigirTexto,
  leerCambios,
  leerFechaDeAgenda,
  leerFechaDeAgendaOpcional,
  leerFicha,
  leerIdOpcional,
  leerTextoOpcional,
  LIMITES_DE_ENTRADA,
  soloVerdadero,
  unoDe,
} from "../comprobadores.ts";
import { aunqueSeHayaBorrado } from "../guarda.ts";

export const TIPOS_DE_EVENTO = ["clase", "examen", "entrega", "tutoria", "estudio", "personal", "evento"] as const;
export type TipoDeEvento = (typeof TIPOS_DE_EVENTO)[number];

export interface EventoNuevo {
  readonly titulo: string;
  /** Un día suelto si dura todo el día; si no, con su hora y su zona. */
  readonly inicio: string;
  /** El último día, si dura todo el día. */
  readonly fin?: string | null;
  readonly todo_el_dia?: boolean;
  readonly tipo?: TipoDeEvento;
  readonly lugar?: string | null;
  readonly descripcion?: string | null;
  readonly asignatura_id?: number | null;
}

export interface Evento {
  readonly id: number;
  readonly asignatura_id: number | null;
  readonly estudio_id: number | null;
  readonly titulo: string;
  readonly inicio: string;
  readonly fin: string | null;
  readonly todo_el_dia: 0 | 1;
  readonly tipo: TipoDeEvento;
  readonly lugar: string | null;
  readonly descripcion: string | null;
  readonly origen: "orvela" | "google";
  readonly google_id: string | null;
  readonly calendario_google: string | null;
  /** La serie de la que es una repetición. */
  readonly recurrencia_de: string | null;
  readonly etag: string | null;
  readonly actualizado_en: string | null;
  readonly sincronizado_en: string | null;
  readonly pendiente_de_subir: 0 | 1;
  /** Desde cuándo no coincide lo de aquí con lo de Google. */
  readonly en_conflicto_desde: string | null;
  readonly borrado_en: string | null;
  readonly prevision_sola_en: string | null;
  readonly creado_en: string;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
}

export interface ProximoExamen {
  readonly eventoId: number;
  readonly titulo: string;
  readonly dia: string;
  readonly dias: number;
  /** «hoy», «mañana» o «en 12 días». */
  readonly cuando: string;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
}

/** El tiempo libre de un día, entre las ocho y las diez de la noche. Las horas van como «09:30». */
export interface HuecosDeUnDia {
  readonly dia: string;
  /** Lo que se ha mirado: hoy, desde ahora. */
  readonly ventana: { readonly desde: string; readonly hasta: string };
  readonly huecos: readonly { readonly desde: string; readonly hasta: string; readonly minutos: number }[];
  readonly minutos: number;
  readonly ocupado: readonly { readonly desde: string; readonly hasta: string; readonly que: string }[];
  readonly todoElDia: readonly string[];
  /** Los minutos del hueco más corto que cuenta. */
  readonly minimo: number;
  /** Ese día ya no queda nada que mirar. */
  readonly cerrado: boolean;
}

/** Lo que queda antes de un examen: cuánto tiempo libre, y si su previsión se hará sola. */
export interface LoDelExamen {
  readonly dias: number;
  readonly preparacion: {
    readonly diasConHueco: number;
    readonly minutos: number;
    readonly diasMirados: number;
    /** Había más días de los que se miran. */
    readonly topado: boolean;
    readonly minimo: number;
    readonly hasta: string;
  };
  /** Si lo que va a caer se preverá solo, o por qué no. */
  readonly prevision: { readonly seHara: boolean; readonly explicacion: string };
}

interface EventoDelMes extends Pick<Evento, "id" | "titulo" | "asignatura_nombre" | "asignatura_color"> {
  readonly dia: string;
}

/** El curso entero, mes a mes (AAAA-MM), con por qué empieza y acaba ahí. */
export interface CursoPorMeses {
  readonly rango: {
    readonly desde: string;
    readonly hasta: string;
    readonly meses: readonly string[];
    readonly inicio: "curso" | "primer-evento" | "alta";
    readonly fin: "curso" | "fecha-que-importa" | "ultimo-evento" | "este-mes";
    /** Es más largo que lo que se enseña. */
    readonly recortado: boolean;
  };
  readonly meses: readonly {
    readonly mes: string;
    readonly examenes: readonly EventoDelMes[];
    readonly entregas: readonly EventoDelMes[];
    readonly clasesApuntadas: number;
    readonly clasesDelHorario: number;
    readonly otros: number;
  }[];
  /** Sin las fechas del curso no se sabe qué semanas tienen clase. */
  readonly horarioContado: boolean;
}

/** Lo que dice Google de un evento que ha cambiado en los dos sitios. */
export interface VersionDeGoogle extends Pick<Evento, "titulo" | "inicio" | "fin" | "lugar" | "descripcion"> {
  readonly todo_el_dia: boolean;
}

const CAMPOS_DE_EVENTO = {
  titulo: exigirTexto(LIMITES_DE_ENTRADA.corto, "Título"),
  inicio: leerFechaDeAgenda("Inicio"),
  fin: leerFechaDeAgendaOpcional("Fin"),
  tipo: conDefecto(unoDe(TIPOS_DE_EVENTO, "Ese tipo de evento no existe."), "evento"),
  descripcion: leerTextoOpcional(4000, "Descripción"),
  lugar: leerTextoOpcional(LIMITES_DE_ENTRADA.corto, "Lugar"),
  asignatura_id: leerIdOpcional("Asignatura"),
};

const exigirEvento = exigirId("Evento");

export const eventos = {
  /** Los que tocan esos días; el de `hasta` ya no entra. */
  entre: consulta<(desde: string, hasta: string) => Evento[]>(
    "eventos:entre",
    leerFechaDeAgenda("Desde"),
    leerFechaDeAgenda("Hasta"),
  ),
  proximos: consulta<(cuantos?: number) => Evento[]>("eventos:proximos", conDefecto(exigirEntero(1, 50, "Cuántos"), 5)),
  crear: canal<(evento: EventoNuevo) => number>(
    "evento:crear",
    leerFicha("Evento", { ...CAMPOS_DE_EVENTO, todo_el_dia: soloVerdadero }),
  ),
  /**
   * Pasarlo a todo el día, o al revés, pide también sus fechas. Devuelve cuántos ratos de preparar un examen se han quitado
   * porque, al adelantarlo, quedaban detrás.
   */
  editar: canal<(evento: number, cambios: Partial<EventoNuevo>) => number>(
    "evento:editar",
    exigirEvento,
    leerCambios("Cambios", { ...CAMPOS_DE_EVENTO, todo_el_dia: esCierto }),
  ),
  /** Puede haberse borrado ya, aquí o en el móvil. */
  borrar: canal<(evento: number) => void>("evento:borrar", aunqueSeHayaBorrado(exigirEvento)),
  /** Nada, si allí se ha borrado. */
  versionDeGoogle: canal<(evento: number) => VersionDeGoogle | null>("evento:version-de-google", exigirEvento),
  /** Con cuál de las dos versiones se queda, cuando se ha cambiado aquí y en Google. */
  resolverConflicto: canal<(evento: number, cual: Evento["origen"]) => void>(
    "evento:resolver-conflicto",
    exigirEvento,
    unoDe(["orvela", "google"], "Hay que elegir una de las dos versiones."),
  ),
  /** `salvo` es un evento que no ocupa: el que se está moviendo. Nada sin ningún curso abierto. */
  huecos: consulta<(dia: string, salvo?: number | null) => HuecosDeUnDia | null>(
    "eventos:huecos",
    leerFechaDeAgenda("Día"),
    leerIdOpcional("Evento"),
  ),
  loDelExamen: consulta<(evento: number) => LoDelExamen | null>("evento:lo-del-examen", exigirEvento),
  proximoExamen: consulta<() => ProximoExamen | null>("eventos:proximo-examen"),
  curso: consulta<() => CursoPorMeses | null>("eventos:curso"),
  alCambiar: aviso("eventos:cambian"),
};

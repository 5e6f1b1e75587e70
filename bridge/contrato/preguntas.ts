import { ErrorDeUso } from "../../comun/errores.ts";
import {
  type GrupoDeRefuerzo,
  GRUPOS_DE_REFUERZO,
  type NivelBloom,
  NIVELES_BLOOM,
} from "../../comun/examen/cuotaBloom.ts";
import { MAXIMO_DE_PREGUNTAS_EN_INGLES } from "../../comun/examen/limites.ts";
import type { TipoDePregunta } from "../../comun/examen/tiposDePregunta.ts";
import type { NivelMcer } from "../../comun/idioma.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  conDefecto,
  esCierto,
  exigirEntero,
  exigirId,
  exigirLista,
  exigirTexto,
  exigirUnoDe,
  leerCambios,
  leerFicha,
  leerIdOpcional,
  leerTextoOpcional,
  opcional,
  soloVerdadero,
} from "../comprobadores.ts";
import { aunqueSeHayaBorrado, sinGuarda } from "../guarda.ts";
import type {
  EstimacionDePreguntas,
  LoQueSeLePide,
  LoteDePreguntas,
  ParteParaPreguntar,
  PeticionDePreguntas,
  ResultadoDePreguntas,
} from "./lotesDePreguntas.ts";

export const LARGO_DEL_ENUNCIADO = 1000;
export const LARGO_DE_LA_OPCION = 600;
export const LARGO_DE_LA_EXPLICACION = 4000;
export const LARGO_DE_LA_CITA = 600;

/** «a_mano» es del estudiante: lo que se vuelva a generar no la pisa. */
type OrigenDePregunta = "ia" | "a_mano" | "importada";
export type VeredictoDePregunta = "aceptar" | "corregir" | "descartar";

export interface Pregunta {
  readonly id: number;
  readonly asignatura_id: number | null;
  readonly estudio_id: number | null;
  readonly tema_id: number | null;
  readonly apunte_id: number | null;
  readonly fuente_id: number | null;
  readonly tipo: TipoDePregunta;
  readonly enunciado: string;
  readonly opciones: readonly string[];
  /** Qué opción es la buena, contando desde 0 y escrito como texto. */
  readonly correcta: string;
  readonly explicacion: string;
  readonly cita_origen: string | null;
  readonly nivel_bloom: NivelBloom | null;
  readonly dificultad: number;
  readonly origen: OrigenDePregunta;
  readonly revisada: boolean;
  readonly revisor_nota: string | null;
  /** Nada y `sin_revisar` a 1: el revisor no llegó a mirarla. */
  readonly veredicto: VeredictoDePregunta | null;
  readonly sin_revisar: 0 | 1;
  readonly lote_id: number | null;
  /** Si puede salir en un examen. */
  readonly activa: boolean;
  readonly reportada: boolean;
  readonly motivo_reporte: string | null;
  readonly veces_usada: number;
  readonly veces_acertada: number;
  readonly creado_en: string;
  readonly editada_en: string | null;
  readonly enunciado_en: string | null;
  readonly en_estado: "dentro" | "por_encima" | "aceptada" | null;
  readonly tema_titulo: string | null;
  /**
   * Tiene una respuesta en inglés sin comprobar en una práctica abierta: viene sin la correcta, la explicación ni la
   * cita, y no se puede editar.
   */
  readonly tapada?: true;
}

/** Una fila del banco. */
export interface PreguntaDelBanco extends Omit<Pregunta, "revisada" | "activa" | "reportada"> {
  readonly revisada: 0 | 1;
  readonly activa: 0 | 1;
  readonly reportada: 0 | 1;
  readonly asignatura_nombre: string | null;
  /** «quitada» es para siempre: el estudiante la sacó del repaso. */
  readonly tarjeta: "viva" | "quitada" | "ninguna";
}

export interface FiltroDelBanco {
  readonly asignaturaId?: number | null;
  readonly temaId?: number | null;
  readonly nivel?: string | null;
  readonly texto?: string | null;
  readonly soloCuarentena?: boolean;
  readonly soloReportadas?: boolean;
}

/** Sin asignatura, las de todo el curso; sin temas, las de todos. */
export interface FiltroDeTemas {
  readonly asignaturaId?: number | null;
  readonly temas: readonly number[];
}

/** Lo que no viene no se toca; `activa` rescata la pregunta de la cuarentena o le quita la marca de mala. */
export interface CambiosDePregunta {
  readonly enunciado?: string | null;
  readonly opciones?: readonly string[];
  readonly correcta?: number;
  /** Vacía, se queda sin explicación. */
  readonly explicacion?: string | null;
  readonly cita_origen?: string | null;
  readonly nivel_bloom?: NivelBloom | null;
  readonly tema_id?: number | null;
  readonly dificultad?: number;
  readonly activa?: boolean;
}

export const leerTemas = exigirLista(200, "Temas", aunqueSeHayaBorrado(exigirId("Tema")));

const leerFiltroDelBanco = leerFicha("Filtro", {
  asignaturaId: leerIdOpcional("Asignatura"),
  temaId: leerIdOpcional("Tema"),
  nivel: leerTextoOpcional(20, "Nivel"),
  texto: leerTextoOpcional(200, "Búsqueda"),
  soloCuarentena: soloVerdadero,
  soloReportadas: soloVerdadero,
});

const leerCuatroOpciones: Lector<string[]> = (valor) => {
  const opciones = exigirLista(4, "Opciones", exigirTexto(LARGO_DE_LA_OPCION, "Opción"))(valor);
  if (opciones.length !== 4) throw new ErrorDeUso("Una pregunta de test lleva cuatro opciones.");
  // Si una fuera la correcta, elegir la otra contaría como fallo.
  if (new Set(opciones.map((opcion) => opcion.trim())).size < 4) {
    throw new ErrorDeUso("Dos de las opciones dicen lo mismo.");
  }
  return opciones;
};

const leerCambiosDePregunta = leerCambios("Cambios", {
  opciones: leerCuatroOpciones,
  enunciado: leerTextoOpcional(LARGO_DEL_ENUNCIADO, "Enunciado"),
  correcta: exigirEntero(0, 3, "Correcta"),
  explicacion: leerTextoOpcional(LARGO_DE_LA_EXPLICACION, "Explicación"),
  cita_origen: leerTextoOpcional(LARGO_DE_LA_CITA, "Cita"),
  nivel_bloom: opcional(exigirUnoDe(NIVELES_BLOOM, "Nivel")),
  tema_id: leerIdOpcional("Tema"),
  dificultad: exigirEntero(1, 5, "Dificultad"),
  activa: esCierto,
});

const leerRefuerzo: Lector<GrupoDeRefuerzo[]> = (valor) => {
  const pedidos = valor == null ? [] : exigirLista(2, "Refuerzo")(valor);
  return GRUPOS_DE_REFUERZO.filter((grupo) => pedidos.includes(grupo));
};

const leerParte: Lector<ParteParaPreguntar> = (valor) =>
  valor === "todas" ? valor : exigirEntero(0, 1000, "Parte")(valor);

const leerPeticionDePreguntas = leerFicha("Petición", {
  apunteId: exigirId("Apunte"),
  cuantas: exigirEntero(1, 100, "Cuántas"),
  refuerzo: leerRefuerzo,
  parte: opcional(leerParte),
});

/** Las preguntas de test de una asignatura que se pueden hacer en inglés, y las que se han apartado. */
export interface PreguntasEnIngles {
  readonly asignaturaId: number;
  readonly sinVersion: number;
  readonly enUso: number;
  readonly porEncima: number;
  /** Valían, y el nivel de quien estudia ha bajado desde entonces. */
  readonly porEncimaDelNivelActual: number;
  readonly apartadas: readonly {
    readonly id: number;
    readonly enunciado: string;
    readonly enunciado_en: string;
    readonly motivos: readonly string[];
    /** Sólo se puede aceptar la que apartó el revisor. */
    readonly razon: "revisor" | "nivel";
  }[];
  readonly nivel: NivelMcer;
  readonly medido: boolean;
  readonly techo: NivelMcer;
}

export interface PeticionEnIngles {
  readonly asignaturaId: number;
  readonly cuantas: number;
  /** Vuelve a escribir, más sencillas, las que se apartaron. */
  readonly sencillas?: boolean;
}

export interface PasadasAlIngles {
  readonly pedidas: number;
  readonly dentro: number;
  readonly porEncima: number;
  readonly tiradas: readonly { readonly id: number; readonly motivo: string }[];
  readonly costeCentimos: number;
  readonly degradado: boolean;
}

const leerPeticionEnIngles = leerFicha("Petición", {
  asignaturaId: exigirId("Asignatura"),
  cuantas: exigirEntero(1, MAXIMO_DE_PREGUNTAS_EN_INGLES, "Cuántas"),
  sencillas: esCierto,
});

/** La asignatura cuyo banco se está mirando, si se mira uno solo. */
const desdeQueBanco = sinGuarda(leerIdOpcional("Asignatura"));

export const preguntas = {
  /** Las 500 más recientes que pasan el filtro, del banco del curso activo. */
  listar: consulta<(filtro?: FiltroDelBanco) => PreguntaDelBanco[]>("preguntas:listar", (filtro) =>
    leerFiltroDelBanco(filtro ?? {}),
  ),
  obtener: canal<(pregunta: number) => Pregunta | null>("preguntas:obtener", aunqueSeHayaBorrado(exigirId("Pregunta"))),
  /** Las del banco del curso activo; con un examen a medias, ninguna. */
  cuantas: consulta<(asignatura?: number | null) => number>("preguntas:cuantas", leerIdOpcional("Asignatura")),
  /** Las escribe un modelo y las revisa otro: tarda, y sigue aunque se deje la pantalla. */
  fabricar: canal<(peticion: PeticionDePreguntas) => ResultadoDePreguntas>(
    "preguntas:fabricar",
    leerPeticionDePreguntas,
  ),
  estimar: canal<(peticion: PeticionDePreguntas) => EstimacionDePreguntas | null>(
    "preguntas:estimar",
    leerPeticionDePreguntas,
  ),
  /** `desde` es la asignatura cuyo banco se está mirando, si es sólo el de una. */
  editar: canal<(pregunta: number, cambios: CambiosDePregunta, desde?: number | null) => void>(
    "preguntas:editar",
    exigirId("Pregunta"),
    leerCambiosDePregunta,
    desdeQueBanco,
  ),
  /** La da por mal hecha: deja de salir en los exámenes hasta que se rescate. */
  reportar: canal<(pregunta: number, motivo?: string | null) => void>(
    "preguntas:reportar",
    exigirId("Pregunta"),
    leerTextoOpcional(500, "Motivo"),
  ),
  eliminar: canal<(pregunta: number, desde?: number | null) => void>(
    "preguntas:eliminar",
    exigirId("Pregunta"),
    desdeQueBanco,
  ),
  /** Las últimas 100 tandas del curso activo. */
  lotes: consulta<() => LoteDePreguntas[]>("preguntas:lotes"),
  /** Las que puede llevar un examen; con uno a medias, ninguna. */
  cuantasEnTemas: consulta<(filtro: FiltroDeTemas) => number>(
    "preguntas:cuantas-en-temas",
    leerFicha("Filtro", { asignaturaId: leerIdOpcional("Asignatura"), temas: conDefecto(leerTemas, []) }),
  ),
  loQueSeLePide: canal<(peticion: PeticionDePreguntas) => LoQueSeLePide>(
    "preguntas:lo-que-se-le-pide",
    leerPeticionDePreguntas,
  ),
  ingles: canal<(asignatura: number) => PreguntasEnIngles>("preguntas:ingles", exigirId("Asignatura")),
  inglesEstimar: canal<(peticion: PeticionEnIngles) => { readonly cuantas: number; readonly centimos: number }>(
    "preguntas:ingles-estimar",
    leerPeticionEnIngles,
  ),
  inglesEscribir: canal<(peticion: PeticionEnIngles) => PasadasAlIngles>(
    "preguntas:ingles-escribir",
    leerPeticionEnIngles,
  ),
  /** Estas dos dicen si ha cambiado algo. */
  inglesAceptar: canal<(pregunta: number) => boolean>("preguntas:ingles-aceptar", exigirId("Pregunta")),
  inglesQuitar: canal<(pregunta: number) => boolean>("preguntas:ingles-quitar", exigirId("Pregunta")),
};

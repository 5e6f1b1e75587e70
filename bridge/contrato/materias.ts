import { type ClaveDeMateria, clavesDeMaterias, type FaseDeLaPrueba } from "../../comun/materias/catalogo.ts";
import { LARGO_DE_LA_RESPUESTA } from "../../comun/materias/limites.ts";
import type { ComoQuedo } from "../../comun/materias/nota.ts";
import type { CasillaNumerica } from "../../comun/numeros/casilla.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { canal, consulta } from "../canal.ts";
import { esCierto, exigirEntero, exigirTexto, exigirUnoDe, leerFicha, sinComprobar } from "../comprobadores.ts";
import {
  type AlRepaso,
  type AlRepasoOSinMas,
  type AtaduraDeModulo,
  type CosteDeFuncion,
  type EstadoDeModulo,
  leerAsignatura,
} from "./modulos.ts";

export interface EstadoDeMaterias extends EstadoDeModulo {
  readonly materias: readonly (AtaduraDeModulo & {
    readonly clave: ClaveDeMateria;
    readonly nombre: string;
    readonly fase: FaseDeLaPrueba;
    readonly activa: boolean;
  })[];
}

export interface ParDeVocabulario {
  readonly es: string;
  readonly ca: string;
}

/** Una clave de las que citan las fuentes, con sus corchetes, y qué obra es. */
export interface EntradaDeLeyenda {
  readonly clave: string;
  readonly que: string;
}

/** Para ver si se ha entendido lo que se acaba de leer. */
export interface ComprobacionDelApartado {
  /** Lo que hace falta para contestarlas, si hace falta algo. */
  readonly entrada: string;
  readonly preguntas: readonly { readonly pregunta: string; readonly respuesta: string }[];
}

export interface ApartadoDelModulo {
  /** El del bloque, un punto y el suyo: «7.5». */
  readonly numero: string;
  readonly bloque: number;
  readonly titulo: string;
  readonly enunciadoOficial: string | null;
  readonly teoria: string;
  readonly comprobacion: ComprobacionDelApartado;
  readonly vocabulario: readonly ParDeVocabulario[];
  readonly loQueCae: string;
  /** Las preguntas y los ejercicios que nombra `loQueCae`. */
  readonly referencias: readonly string[];
  readonly errores: string;
  readonly fuentes: string;
}

export interface BloqueDelTemario {
  readonly numero: number;
  readonly titulo: string;
  readonly apartados: readonly ApartadoDelModulo[];
}

/** Las dos convocatorias de cada año, y los exámenes de práctica que escribe ORVELA. */
export type Tribunal = "ORD" | "ESP" | `PR${number}`;
export type OpcionDeEjercicio = "A" | "B";
export type LetraDeTest = "a" | "b" | "c" | "d";

export interface OpcionDeTest {
  readonly letra: LetraDeTest;
  readonly texto: string;
}

interface TerminoDefinido {
  readonly es: string;
  readonly ca: string | null;
}

interface ImagenDePregunta {
  /** La del PDF del examen. */
  readonly pagina: number;
  readonly detalle: string;
}

export interface PreguntaDelBanco {
  readonly id: string;
  readonly anio: number;
  readonly tribunal: Tribunal;
  readonly ejercicio: number;
  readonly opcion: OpcionDeEjercicio | null;
  readonly apartado: string | null;
  /** Los apartados del temario que pregunta. El primero es el suyo. */
  readonly secciones: readonly string[];
  readonly tipo: string;
  readonly subtipo: string | null;
  readonly puntos: number;
  readonly termino: TerminoDefinido | null;
  readonly imagen: ImagenDePregunta | null;
  readonly contexto: string;
  readonly enunciado: string;
  readonly solucion: string;
  readonly notas: readonly string[];
  /** Van juntas: sin la letra de la solución no hay test que corregir. */
  readonly opciones: readonly OpcionDeTest[] | null;
  readonly letraOficial: LetraDeTest | null;
}

export interface EjercicioReal {
  readonly numero: number;
  readonly opcion: OpcionDeEjercicio | null;
  readonly titulo: string;
  readonly puntos: number;
  readonly contexto: string;
  readonly preguntas: readonly string[];
}

export interface LecturaDelExamen {
  readonly titulo: string;
  readonly autor: string;
  readonly medio: string;
  readonly fecha: string;
  readonly cita: string;
  readonly resumen: string;
  readonly glosario: string | null;
  /** 0 y nada, si el examen no lo dice. */
  readonly pagina: number;
  readonly pdf: string;
  /** Entero, si lo ha escrito ORVELA. El de un examen oficial está en su PDF. */
  readonly texto: string | null;
}

export interface ExamenReal {
  readonly anio: number;
  readonly tribunal: Tribunal;
  readonly serie: string | null;
  readonly ejercicios: readonly EjercicioReal[];
  readonly texto: LecturaDelExamen | null;
}

export interface VistaDelTemario {
  readonly materia: ClaveDeMateria;
  readonly bloques: readonly {
    readonly numero: number;
    readonly titulo: string;
    readonly apartados: readonly ApartadoALaVista[];
  }[];
  /** La dirección de su página, que es la que manda. */
  readonly temarioOficial: string | null;
  readonly leyenda: readonly EntradaDeLeyenda[];
  /** Lo que no cuadra entre los textos de la materia. */
  readonly problemas: readonly string[];
  /** La lengua del módulo de verbos, si la materia es una. */
  readonly verbos: LenguaDeVerbos | null;
}

/** Cuántas preguntas de exámenes oficiales son de un apartado, o lo necesitan aunque sean de otro. */
export interface VecesQueHaCaido {
  readonly principal: number;
  readonly secundaria: number;
  readonly anios: readonly number[];
  readonly deCuantas: number;
}

export interface ApartadoALaVista extends Omit<ApartadoDelModulo, "bloque" | "referencias"> {
  readonly referencias: readonly { readonly ref: string; readonly preguntas: readonly string[] }[];
  /** Nada mientras no haya ninguna pregunta oficial: «nunca ha caído» haría saltarse temas. */
  readonly veces: VecesQueHaCaido | null;
  readonly remiteALosVerbos: boolean;
}

export interface LecturaConEnlace extends LecturaDelExamen {
  readonly pdfEnSuPagina: string | null;
}

interface ReglaDeFaltas {
  readonly puntos: number;
  /** Una falta repetida cuenta una vez. */
  readonly distintas: boolean;
  /** Lo más que se descuenta en cada examen: «2026-ORD». */
  readonly topes: Readonly<Record<string, number>>;
}

export interface ReglaDeCorreccion {
  readonly porError: number | null;
  readonly suelo: number | null;
  readonly porFalta: ReglaDeFaltas | null;
  readonly citas: readonly string[];
}

export interface EjercicioDelExamen {
  readonly numero: number;
  readonly puntos: number;
  readonly eleccion: readonly OpcionDeEjercicio[] | null;
  readonly nombre: string;
}

export interface ParteDelExamen {
  readonly nombre: string;
  readonly ejercicios: readonly number[];
  /** Cuántas piezas se hacen de las que tiene. */
  readonly elige: number;
  readonly correccion?: ReglaDeCorreccion;
}

export interface RangoDePalabras {
  readonly minimo: number;
  readonly maximo: number;
  readonly rubrica: readonly string[];
}

export interface UltimaPuntuacion {
  /** Nada si se contestó y no se puntuó. */
  readonly puntos: number | null;
  readonly maximo: number;
  readonly cuando: string;
}

/** Una pregunta como llega a la pantalla: con sus reglas y sin su solución, que se da al contestar. */
export interface PreguntaReal extends Pick<
  PreguntaDelBanco,
  | "id"
  | "anio"
  | "tribunal"
  | "ejercicio"
  | "opcion"
  | "apartado"
  | "secciones"
  | "tipo"
  | "subtipo"
  | "puntos"
  | "termino"
  | "contexto"
  | "enunciado"
  | "opciones"
> {
  readonly imagen: (ImagenDePregunta & { readonly pdf: string | null }) | null;
  readonly ultima: UltimaPuntuacion | null;
  readonly penalizacion: number | null;
  readonly palabras: RangoDePalabras | null;
  readonly faltas: (Pick<ReglaDeFaltas, "puntos" | "distintas"> & { readonly tope: number | null }) | null;
  /** El que hay que leer para contestarla. */
  readonly texto: LecturaConEnlace | null;
  /** Lo que comparten las preguntas de su ejercicio. Sin él, una suelta no se puede contestar. */
  readonly contextoDelEjercicio: string;
}

export interface VistaDeExamenes {
  readonly materia: ClaveDeMateria;
  readonly examenes: readonly (Omit<ExamenReal, "texto"> & {
    readonly pdfExamen: string | null;
    readonly pdfCorreccion: string | null;
    readonly cita: string;
    readonly texto: LecturaConEnlace | null;
  })[];
  readonly preguntas: readonly PreguntaReal[];
  readonly estructura: readonly EjercicioDelExamen[];
  readonly partes: readonly ParteDelExamen[];
  readonly paginaDeExamenes: string | null;
  readonly problemas: readonly string[];
  /** Lo último que se comparó con la inteligencia: está pagado, y se puede volver a leer. */
  readonly comparada: RespuestaComparada | null;
}

export interface RespuestaAPregunta {
  readonly materia: ClaveDeMateria;
  readonly pregunta: string;
  /** La letra, «en blanco», o lo escrito. */
  readonly respuesta: string;
}

export interface CorreccionDelTest {
  readonly elegida: LetraDeTest | null;
  readonly oficial: LetraDeTest;
  readonly resultado: "acierto" | "error" | "blanco";
  readonly penalizacion: number | null;
}

export interface PuntuacionDeRespuesta {
  readonly puntos: number;
  readonly maximo: number;
  readonly comoQuedo: ComoQuedo;
  readonly alRepaso: AlRepasoOSinMas;
}

export interface CorreccionDeRespuesta {
  readonly respuestaId: number;
  readonly pregunta: string;
  readonly maximo: number;
  readonly solucion: string;
  readonly notas: readonly string[];
  readonly resumida: boolean;
  readonly resaltado: readonly string[];
  readonly pdfCorreccion: string | null;
  readonly cita: string;
  /** En qué asignatura se ha sumado el rato. */
  readonly cuentaEn: string | null;
  readonly casillas: readonly CasillaNumerica[];
  readonly test: CorreccionDelTest | null;
  /** Sólo un test se puntúa solo. */
  readonly puntuada: PuntuacionDeRespuesta | null;
  /** Si una corrección oficial va palabra por palabra, y no traducida. */
  readonly literal: boolean;
}

const CON_REVERSO = ["definicion", "vocabulario"] as const;
const AL_REPASO = ["pregunta", ...CON_REVERSO] as const;

export interface TarjetaDelTemario {
  readonly tipo: (typeof CON_REVERSO)[number];
  readonly id: string;
  readonly seccion: string;
  readonly anverso: string;
  readonly yaEnElRepaso: boolean;
}

export interface TarjetasDeLaMateria {
  readonly materia: ClaveDeMateria;
  readonly definiciones: readonly TarjetaDelTemario[];
  readonly vocabulario: readonly TarjetaDelTemario[];
}

/** La respuesta comparada con la solución, idea por idea. Nunca pone nota. */
export interface CorreccionOrientativa {
  readonly orientativa: true;
  readonly oficial: string;
  readonly maximo: number;
  readonly puntos: readonly {
    readonly cita: string;
    readonly veredicto: "esta" | "a_medias" | "falta";
    readonly porque: string;
  }[];
  readonly resumen: string | null;
  readonly motivos: readonly string[];
  readonly costeCentimos: number;
}

export interface RespuestaComparada {
  readonly pregunta: string;
  readonly respuesta: string;
  readonly correccion: CorreccionOrientativa;
}

const exigirMateria = exigirUnoDe(clavesDeMaterias, "Materia");
const leerRespuesta = (campo: string) =>
  leerFicha(campo, {
    materia: exigirMateria,
    pregunta: exigirTexto(40, "Pregunta"),
    respuesta: exigirTexto(LARGO_DE_LA_RESPUESTA, "Respuesta"),
  });

export const materias = {
  estado: consulta<() => EstadoDeMaterias>("materias:estado"),
  interruptor: canal<(materia: ClaveDeMateria, encendida: boolean) => EstadoDeMaterias>(
    "materias:interruptor",
    exigirMateria,
    esCierto,
  ),
  atar: canal<(materia: ClaveDeMateria, asignatura: number | null) => EstadoDeMaterias>(
    "materias:atar",
    exigirMateria,
    leerAsignatura,
  ),
  tope: canal<(tope: number) => EstadoDeMaterias>("materias:tope", exigirEntero(0, 100, "Tope de las materias")),
  temario: consulta<(materia: ClaveDeMateria) => VistaDelTemario>("materias:temario", exigirMateria),
  examenes: consulta<(materia: ClaveDeMateria) => VistaDeExamenes>("materias:examenes", exigirMateria),
  corregir: canal<(respuesta: RespuestaAPregunta) => CorreccionDeRespuesta>(
    "materias:corregir",
    leerRespuesta("Corregir"),
  ),
  /** Cuánto se pone quien contesta. Lo más que cabe lo sabe la respuesta guardada. */
  puntuar: canal<(que: { respuestaId: number; puntos: number }) => PuntuacionDeRespuesta>(
    "materias:puntuar",
    leerFicha("Puntuar", {
      respuestaId: exigirEntero(1, Number.MAX_SAFE_INTEGER, "Respuesta"),
      puntos: sinComprobar<number>,
    }),
  ),
  terminar: canal<() => void>("materias:terminar"),
  tarjetas: consulta<(materia: ClaveDeMateria) => TarjetasDeLaMateria>("materias:tarjetas", exigirMateria),
  alRepaso: canal<(tarjeta: { materia: ClaveDeMateria; tipo: (typeof AL_REPASO)[number]; id: string }) => AlRepaso>(
    "materias:al-repaso",
    leerFicha("Al repaso", {
      materia: exigirMateria,
      tipo: exigirUnoDe(AL_REPASO, "Tipo"),
      id: exigirTexto(80, "Identificador"),
    }),
  ),
  reverso: consulta<(tarjeta: { materia: ClaveDeMateria; tipo: (typeof CON_REVERSO)[number]; id: string }) => string>(
    "materias:reverso",
    leerFicha("Reverso", {
      materia: exigirMateria,
      tipo: exigirUnoDe(CON_REVERSO, "Tipo"),
      id: exigirTexto(80, "Identificador"),
    }),
  ),
  iaCuesta: canal<(respuesta: RespuestaAPregunta) => CosteDeFuncion>(
    "materias:ia-cuesta",
    leerRespuesta("Lo que cuesta"),
  ),
  iaCorregir: canal<(respuesta: RespuestaAPregunta) => CorreccionOrientativa>(
    "materias:ia-corregir",
    leerRespuesta("Corregir"),
  ),
};

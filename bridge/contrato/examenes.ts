import { ErrorDeUso } from "../../comun/errores.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  conDefecto,
  esCierto,
  exigirEntero,
  exigirId,
  exigirTexto,
  leerCambios,
  leerFicha,
  leerIdOpcional,
  leerNumeroOpcional,
  LIMITES_DE_ENTRADA,
  leerTextoOpcional,
  opcional,
  soloVerdadero,
} from "../comprobadores.ts";
import { aunqueSeHayaBorrado, sinGuarda } from "../guarda.ts";
import { type FiltroDeTemas, leerTemas } from "./preguntas.ts";
import type {
  EstadisticaDeTema,
  NotaDelHistorial,
  RejillaDeSemanas,
  TemarioDominado,
  TemarioDominadoDeAsignatura,
} from "./progreso.ts";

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

/** Lo que se pide al montar un examen o una práctica. */
export interface PeticionDeExamen extends FiltroDeTemas {
  readonly titulo: string;
  readonly modo: Exclude<ModoDeExamen, "simulacro">;
  readonly cuantas: number;
  readonly tiempoLimiteSeg?: number | null;
  /** Sin fórmula, y en un examen: cada fallo resta un tercio de un acierto. */
  readonly penaliza?: boolean;
  readonly formula?: FormulaDePenalizacion | null;
  /** Sólo con la fórmula «fija»: una de las de `PENALIZACIONES`. */
  readonly restaFija?: number | null;
  /** La resta sale del examen oficial de la asignatura, y lo elegido a mano no cuenta. */
  readonly formatoOficial?: boolean;
  readonly sinVolver?: boolean;
  readonly reparto?: "igual" | "flaquezas";
  /** Qué parte de una práctica sale en inglés, en tantos por ciento. */
  readonly ingles?: number | null;
}

/** Una pregunta tal como se ve mientras se contesta: nunca lleva la correcta. */
export interface PreguntaDelExamen {
  readonly respuesta_id: number;
  readonly pregunta_id: number | null;
  readonly orden: number;
  readonly enunciado: string;
  readonly opciones: readonly string[];
  readonly tema_titulo: string | null;
  /** La opción elegida, contando desde 0 y escrita como texto; nada si está en blanco. */
  readonly respuesta: string | null;
  readonly segundos: number;
  readonly para_revisar: boolean;
  readonly confianza: Confianza | null;
  readonly idioma?: "en";
}

/** De menos a más segura. */
export type Confianza = 1 | 2 | 3;

/** Lo que se sabe de una respuesta en inglés cuando ya no espera a comprobarse en español. */
export type ResultadoEnIngles = "acierto" | "idioma" | "contenido" | "sin_comprobar";

export interface EstadoEnIngles {
  /** Contestada en inglés y sin comprobar en español: no se enseña nada que diga si está bien. */
  readonly pendiente: boolean;
  readonly veredicto: "idioma" | "contenido" | null;
  readonly resultado: ResultadoEnIngles | null;
}

export interface ComprobacionDePractica {
  readonly acertada: boolean;
  readonly correcta: number | null;
  readonly explicacion: string;
  readonly cita_origen: string | null;
  readonly idioma?: EstadoEnIngles;
}

export interface ComprobacionEnEspanol extends EstadoEnIngles {
  readonly acertadaEnEspanol: boolean;
}

export interface Puntuacion {
  readonly aciertos: number;
  readonly fallos: number;
  readonly enBlanco: number;
  /** Las respuestas que cuentan. */
  readonly total: number;
  /** Lo que quitan los fallos, en aciertos. */
  readonly restados: number;
  readonly puntos: number;
  readonly nota: number;
}

export interface RespuestaCorregida {
  readonly respuesta_id: number;
  /** Nada si la pregunta ya no está en el banco. */
  readonly pregunta_id: number | null;
  readonly orden: number;
  readonly enunciado: string;
  readonly opciones: readonly string[];
  readonly respuesta: string | null;
  readonly correcta_snapshot: string | null;
  readonly acertada: boolean;
  /** Lo que ha quitado esta respuesta, en aciertos. */
  readonly resta: number;
  readonly en_repaso: boolean;
  readonly idioma: "es" | "en";
  readonly idioma_veredicto: "idioma" | "contenido" | null;
  readonly idioma_resultado: ResultadoEnIngles | null;
  readonly cuenta_en_la_nota: boolean;
  readonly enunciado_es: string | null;
  readonly explicacion: string;
  readonly cita_origen: string | null;
  readonly tema_id: number | null;
  readonly tema_titulo: string | null;
  readonly segundos: number;
  readonly para_revisar: boolean;
  readonly confianza: Confianza | null;
  readonly apunte_id: number | null;
  readonly fuente_id: number | null;
}

export interface ResultadoDelTema {
  readonly tema_id: number | null;
  readonly titulo: string;
  readonly aciertos: number;
  readonly fallos: number;
  readonly contestadas: number;
  readonly total: number;
}

/** Una frase que acompaña a la nota. */
export interface MensajeDeCompania {
  readonly momento: "examen-terminado" | "tema-completado";
  readonly texto: string;
}

export interface ResultadoDeExamen {
  readonly examen: Examen;
  readonly respuestas: readonly RespuestaCorregida[];
  /** Puntuado ahora mismo; `difiere` si no sale la nota que se guardó. */
  readonly cuenta: Puntuacion & { readonly difiere: boolean };
  readonly tiempos: {
    readonly conTiempo: number;
    readonly media: number | null;
    readonly masLenta: { readonly orden: number; readonly segundos: number } | null;
  };
  readonly porTema: readonly ResultadoDelTema[];
  /** Las tarjetas de repaso que ha creado esta corrección. */
  readonly tarjetasNuevas: number;
  /** De la más segura a la menos, y sólo las que salen. */
  readonly porConfianza: readonly {
    readonly confianza: Confianza;
    readonly contestadas: number;
    readonly aciertos: number;
  }[];
  /** Las respuestas en inglés que no suman ni restan, si hay alguna. */
  readonly fueraDeLaNota?: { readonly porElIdioma: number; readonly sinDecidir: number };
  /** Sólo al acabar de corregirlo. */
  readonly momentos?: readonly MensajeDeCompania[];
}

/** Cómo se repartirían las preguntas si salieran más de lo que se lleva peor. */
export interface RepartoDeExamen {
  readonly temas: readonly {
    readonly tema_id: number | null;
    readonly titulo: string;
    readonly disponibles: number;
    readonly aciertos: number;
    readonly total: number;
    readonly dominio: number | null;
    readonly peso: number;
    readonly salen: number;
  }[];
  readonly salen: number;
  /** Temas con bastantes respuestas para saber cómo van. */
  readonly conBase: number;
}

/** El test del examen oficial de una asignatura, y lo que de él se puede aplicar aquí. */
export interface FormatoOficialDeTest {
  readonly nombre: string;
  readonly fuente: string | null;
  readonly verificado_en: string | null;
  readonly cuantas: number | null;
  readonly minutos: number | null;
  /** En aciertos, de 0 a 1; nada si no se puede aplicar ninguna. */
  readonly penaliza_fallo: number | null;
  /** La frase que dice qué pasa con los fallos. */
  readonly penalizacion: string;
  readonly aviso: string;
}

/** Una respuesta nunca dura más de un día: lo que pase de ahí es un reloj que se quedó corriendo. */
const leerSegundos = conDefecto(exigirEntero(0, 86_400, "Segundos"), 0);

const leerModo: Lector<PeticionDeExamen["modo"]> = (valor) => {
  const modo = exigirTexto(20, "Modo")(valor);
  if (modo !== "practica" && modo !== "examen" && modo !== "repaso_flaquezas") {
    throw new ErrorDeUso("Ese modo de examen no existe.");
  }
  return modo;
};

const leerFormula: Lector<FormulaDePenalizacion | null> = (valor) => {
  if (valor == null || valor === "ninguna" || valor === "fija" || valor === "opciones") return valor ?? null;
  throw new ErrorDeUso("Esa forma de restar los fallos no existe.");
};

const leerPeticionDeExamen = leerFicha("Examen", {
  modo: leerModo,
  asignaturaId: leerIdOpcional("Asignatura"),
  penaliza: esCierto,
  formula: leerFormula,
  restaFija: leerNumeroOpcional(0, 1, "Resta"),
  formatoOficial: soloVerdadero,
  ingles: conDefecto(exigirEntero(0, 100, "Inglés"), 0),
  titulo: exigirTexto(LIMITES_DE_ENTRADA.nombre, "Título"),
  temas: conDefecto(leerTemas, []),
  cuantas: exigirEntero(1, 100, "Cuántas"),
  tiempoLimiteSeg: opcional(exigirEntero(60, 14_400, "Tiempo")),
  sinVolver: soloVerdadero,
  reparto: (valor) => (valor === "flaquezas" ? valor : ("igual" as const)),
});

const leerPeticionDeReparto = leerFicha("Reparto", {
  asignaturaId: leerIdOpcional("Asignatura"),
  temas: conDefecto(leerTemas, []),
  cuantas: exigirEntero(1, 100, "Cuántas"),
});

export interface RespuestaDada {
  readonly respuestaId: number;
  /** La opción, contando desde 0; vacía o sin ella, en blanco. */
  readonly respuesta?: string | null;
  readonly segundos?: number;
}

export interface MarcaDeRespuesta {
  readonly respuestaId: number;
  /** Sin ella no se toca; con nada se quita. */
  readonly confianza?: Confianza | null;
  readonly paraRevisar?: boolean;
}

/** Los dos campos de más pueden venir o no, y no es lo mismo que vengan vacíos. */
const leerMarca: Lector<MarcaDeRespuesta> = (valor) => ({
  ...leerFicha("Marca", { respuestaId: exigirId("Respuesta") })(valor),
  ...leerCambios("Marca", {
    confianza: opcional(exigirEntero(1, 3, "Seguridad") as Lector<Confianza>),
    paraRevisar: esCierto,
  })(valor),
});

const exigirExamen = exigirId("Examen");
const exigirRespuesta = exigirId("Respuesta");
const exigirOpcion = exigirTexto(10, "Opción");

export const examenes = {
  /** Los de una asignatura o, sin ella, los del curso activo; el último primero. */
  listar: consulta<(asignatura?: number | null) => Examen[]>("examenes:listar", leerIdOpcional("Asignatura")),
  crear: canal<(peticion: PeticionDeExamen) => number>("examenes:crear", leerPeticionDeExamen),
  obtener: canal<(examen: number) => Examen | null>("examenes:obtener", aunqueSeHayaBorrado(exigirExamen)),
  /** También para seguir con uno a medias: guarda lo contestado y por dónde iba. */
  empezar: canal<(examen: number) => PreguntaDelExamen[]>("examenes:empezar", exigirExamen),
  /** Dice si se ha guardado. En una práctica, lo contestado ya no se cambia. */
  responder: canal<(respuesta: RespuestaDada) => boolean>(
    "examenes:responder",
    leerFicha("Respuesta", {
      respuestaId: exigirRespuesta,
      respuesta: leerTextoOpcional(10, "Opción"),
      segundos: leerSegundos,
    }),
  ),
  /** Sólo en una práctica: si está bien, cuál era y por qué. */
  comprobar: canal<(respuesta: number) => ComprobacionDePractica>("examenes:comprobar", exigirRespuesta),
  corregir: canal<(examen: number) => ResultadoDeExamen>("examenes:corregir", exigirExamen),
  abandonar: canal<(examen: number) => void>("examenes:abandonar", exigirExamen),
  /** El examen a medias del curso activo; las prácticas no cuentan. */
  enCurso: consulta<() => Examen | null>("examenes:en-curso"),
  /** Nada si no está corregido. */
  correccion: consulta<(examen: number) => ResultadoDeExamen | null>("examenes:correccion", exigirExamen),
  eliminar: canal<(examen: number) => void>("examenes:eliminar", exigirExamen),
  /** Las notas, de la más vieja a la más reciente. */
  evolucion: consulta<(asignatura?: number | null) => NotaDelHistorial[]>(
    "examenes:evolucion",
    leerIdOpcional("Asignatura"),
  ),
  /** Cómo va cada tema del curso activo, según las respuestas corregidas. */
  radar: consulta<(asignatura?: number | null) => EstadisticaDeTema[]>("examenes:radar", leerIdOpcional("Asignatura")),
  marcar: canal<(marca: MarcaDeRespuesta) => boolean>("examenes:marcar", leerMarca),
  /** En un examen sin volver atrás, pasa a la siguiente; `desde` es la que se deja. Da la que queda abierta. */
  avanzar: canal<(avance: { readonly examenId: number; readonly desde: number; readonly segundos?: number }) => number>(
    "examenes:avanzar",
    leerFicha("Avance", { examenId: exigirExamen, desde: exigirEntero(0, 1000, "Pregunta"), segundos: leerSegundos }),
  ),
  sumarTiempo: canal<(tiempo: { readonly respuestaId: number; readonly segundos: number }) => boolean>(
    "examenes:sumar-tiempo",
    leerFicha("Tiempo", { respuestaId: exigirRespuesta, segundos: leerSegundos }),
  ),
  /** Nada si la asignatura no tiene un examen oficial con test. */
  formatoOficial: consulta<(asignatura?: number | null) => FormatoOficialDeTest | null>(
    "examenes:formato-oficial",
    leerIdOpcional("Asignatura"),
  ),
  reparto: consulta<(peticion: FiltroDeTemas & { readonly cuantas: number }) => RepartoDeExamen>(
    "examenes:reparto",
    leerPeticionDeReparto,
  ),
  calor: consulta<(asignatura?: number | null) => RejillaDeSemanas>("examenes:calor", leerIdOpcional("Asignatura")),
  temarioDominado: consulta<(asignatura: number) => TemarioDominado>(
    "examenes:temario-dominado",
    exigirId("Asignatura"),
  ),
  temarioDominadoDelCurso: consulta<() => TemarioDominadoDeAsignatura[]>("examenes:temario-dominado-del-curso"),
  /** La misma pregunta en español, con las opciones en el mismo orden. */
  verEnEspanol: canal<(respuesta: number) => { readonly enunciado: string; readonly opciones: readonly string[] }>(
    "examenes:ver-en-espanol",
    exigirRespuesta,
  ),
  responderEnEspanol: canal<
    (respuesta: { readonly respuestaId: number; readonly respuesta: string }) => ComprobacionEnEspanol
  >("examenes:responder-en-espanol", leerFicha("Respuesta", { respuestaId: exigirRespuesta, respuesta: exigirOpcion })),
  seguirSinComprobar: canal<(respuesta: number) => EstadoEnIngles>("examenes:seguir-sin-comprobar", exigirRespuesta),
  salirDeLaPractica: canal<(examen: number) => void>("examenes:salir-de-la-practica", sinGuarda(exigirExamen)),
};

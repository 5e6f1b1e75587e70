import { canal, consulta, type Lector } from "../canal.ts";
import { esCierto, exigirEntero, exigirId, exigirTexto, leerFicha, leerIdOpcional } from "../comprobadores.ts";
import { sinGuarda } from "../guarda.ts";

export type FamiliaDeTarjeta = "academica" | "vocabulario" | "verbos" | "materia" | "oposicion";
export type EstadoDeTarjeta = "nueva" | "aprendiendo" | "repaso" | "reaprendiendo";
/** Por qué existe: «fallo» es de algo que se falló, «a_mano» la escribió alguien. */
export type OrigenDeTarjeta = "pregunta" | "fallo" | "glosario" | "a_mano";
/** Otra vez, difícil, bien, fácil. */
export type Valoracion = 1 | 2 | 3 | 4;

/** Una tarjeta tal como sale en el repaso. */
export interface TarjetaDeCola {
  readonly id: number;
  readonly anverso: string;
  readonly reverso: string;
  readonly origen: OrigenDeTarjeta;
  readonly estado: EstadoDeTarjeta;
  readonly vence_en: string;
  readonly repeticiones: number;
  readonly lapsos: number;
  readonly familia: FamiliaDeTarjeta;
  /** Cómo se pregunta una palabra: del inglés al español, al revés, en un hueco, de oído o en voz alta. */
  readonly modo: string | null;
  readonly vocabulario_id: number | null;
  /** Sin curso, las que no son de ninguna asignatura suya: palabras, verbos, materias y oposiciones. */
  readonly estudio_id: number | null;
  readonly termino_en: string | null;
  readonly asignatura_nombre: string | null;
  readonly tema_titulo: string | null;
}

export interface Tarjeta extends TarjetaDeCola {
  /** «orvela» si la escribió el tutor. */
  readonly escrita_por: string | null;
}

export interface TarjetaDelCurso extends Tarjeta {
  readonly suspendida: 0 | 1;
  /** Los días que se aguanta sin olvidarla. */
  readonly estabilidad: number | null;
}

export interface TarjetaNueva {
  readonly anverso: string;
  readonly reverso: string;
  readonly asignaturaId?: number | null;
  readonly temaId?: number | null;
}

/** Cuándo volvería una tarjeta con cada valoración. */
export interface PrevisionDeTarjeta {
  readonly vence_en: string;
  readonly dias: number;
  readonly minutos: number;
}

/** Las tarjetas de una familia: las que vencen, las nuevas y las que aún saldrán hoy sin pasar del tope. */
export interface RecuentoDeFamilia {
  readonly vencen: number;
  readonly nuevas: number;
  readonly saldran: number;
  readonly tope: number;
}

export interface ResumenDeRepaso extends RecuentoDeFamilia {
  readonly total: number;
  readonly hechasHoy: number;
  /** Tarjetas distintas repasadas hoy. */
  readonly tarjetasHoy: number;
  readonly manana: number;
  /** Tocarían hoy, pero llevan detrás la respuesta de un examen a medias. */
  readonly esperanAlExamen: number;
  readonly vocabulario: RecuentoDeFamilia;
  readonly verbos: RecuentoDeFamilia;
  readonly materias: RecuentoDeFamilia;
  readonly oposiciones: RecuentoDeFamilia;
}

export interface EstadisticasDeMemoria {
  readonly hoy: string;
  /** Un mes, día a día. Hoy lleva también lo atrasado. */
  readonly prevision: readonly { readonly dia: string; readonly vencen: number }[];
  readonly atrasadas: number;
  readonly retencion: {
    readonly repasos: number;
    readonly aciertos: number;
    /** De 0 a 1; nada hasta que haya bastantes repasos. */
    readonly parte: number | null;
    readonly objetivo: number;
  };
  readonly maduras: number;
  readonly jovenes: number;
  readonly nuevas: number;
}

/** Cómo se recuerda un tema, según sus tarjetas. */
export interface MemoriaDeTema {
  readonly id: number;
  readonly titulo: string;
  readonly asignatura_id: number;
  readonly tarjetas: number;
  readonly maduras: number;
  /** Veces que se ha contestado «Otra vez» en el último mes. */
  readonly olvidos: number;
}

/** Una tarjeta que se olvida o se falla una y otra vez. */
export interface TarjetaQueSeResiste extends Pick<
  TarjetaDeCola,
  | "id"
  | "anverso"
  | "reverso"
  | "familia"
  | "modo"
  | "origen"
  | "asignatura_nombre"
  | "tema_titulo"
  | "vocabulario_id"
  | "estudio_id"
  | "vence_en"
> {
  /** Olvidos en el repaso y fallos en exámenes. */
  readonly veces: number;
  readonly enExamenes: number;
  readonly aciertosDesde: number;
  readonly ultimoFallo: string;
}

/** Lo que ha pasado al llevar una pregunta del banco al repaso. */
export interface TarjetaDePregunta {
  readonly creada: boolean;
  /** Por qué no se ha hecho. «quitada» es para siempre: el estudiante la sacó del repaso. */
  readonly motivo: "no_viva" | "ya_tiene" | "quitada" | "sin_respuesta" | null;
}

/** El repaso de cinco minutos. */
export interface RepasoCorto {
  readonly cola: readonly TarjetaDeCola[];
  /** Cuántas da tiempo a hacer; nada mientras no se sepa lo que se tarda en cada una. */
  readonly caben: number | null;
  readonly segundosPorTarjeta: number | null;
  readonly minutos: number;
}

/** Lo que se tardó en contestar no impide guardar la respuesta: si no se entiende, no consta. */
const leerSegundos: Lector<number> = (valor) => (Number.isFinite(Number(valor)) ? Number(valor) : 0);

/** Las de un curso cerrado vuelven, y las de una familia no son de ninguno: lo que se puede con ellas lo dice el repaso. */
const exigirTarjeta = sinGuarda(exigirId("Tarjeta"));
const exigirApunte = exigirId("Apunte");

export const repaso = {
  resumen: consulta<() => ResumenDeRepaso>("repaso:resumen"),
  /** Nada sin ningún curso abierto. */
  estadisticas: consulta<() => EstadisticasDeMemoria | null>("repaso:estadisticas"),
  /** Los temas del curso abierto que más se han olvidado este mes, el peor primero. */
  temasQueSeOlvidan: consulta<() => MemoriaDeTema[]>("repaso:temas-que-se-olvidan"),
  /**
   * Lo que toca hoy. Pedirlo empieza la sesión de estudio, y `terminar` la acaba. Con un examen a medias no salen las
   * tarjetas de sus preguntas: llevan la respuesta detrás.
   */
  hoy: canal<() => TarjetaDeCola[]>("repaso:hoy"),
  terminar: canal<() => void>("repaso:terminar"),
  una: consulta<(tarjeta: number) => Tarjeta | null>("repaso:una", exigirTarjeta),
  comoQuedaria: consulta<(tarjeta: number) => Readonly<Record<Valoracion, PrevisionDeTarjeta>>>(
    "repaso:como-quedaria",
    exigirTarjeta,
  ),
  contestar: canal<
    (tarjeta: number, valoracion: Valoracion, segundos: number) => Pick<TarjetaDeCola, "vence_en" | "estado">
  >("repaso:contestar", exigirTarjeta, exigirEntero(1, 4, "Valoración") as Lector<Valoracion>, leerSegundos),
  listar: consulta<(asignatura?: number | null) => TarjetaDelCurso[]>("repaso:listar", leerIdOpcional("Asignatura")),
  suspender: canal<(tarjeta: number, si: boolean) => void>("repaso:suspender", exigirTarjeta, esCierto),
  /** La saca del repaso para siempre. */
  eliminar: canal<(tarjeta: number) => void>("repaso:eliminar", exigirTarjeta),
  crear: canal<(tarjeta: TarjetaNueva) => number>(
    "repaso:crear",
    leerFicha("Tarjeta", {
      anverso: exigirTexto(1000, "Anverso"),
      reverso: exigirTexto(4000, "Reverso"),
      asignaturaId: leerIdOpcional("Asignatura"),
      temaId: leerIdOpcional("Tema"),
    }),
  ),
  cuantasDeApunte: canal<
    (apunte: number) => { readonly saldrian: number; readonly yaTienen: number; readonly quitadas: number }
  >("repaso:cuantas-de-apunte", exigirApunte),
  deApunte: canal<(apunte: number) => { readonly creadas: number; readonly entranHoy: number }>(
    "repaso:de-apunte",
    exigirApunte,
  ),
  loQueSeResiste: consulta<() => TarjetaQueSeResiste[]>("repaso:lo-que-se-resiste"),
  sesionQueSeResiste: canal<() => Tarjeta[]>("repaso:sesion-que-se-resiste"),
  dePregunta: canal<(pregunta: number) => TarjetaDePregunta & { readonly entraHoy: boolean }>(
    "repaso:de-pregunta",
    exigirId("Pregunta"),
  ),
  corto: canal<() => RepasoCorto>("repaso:corto"),
};

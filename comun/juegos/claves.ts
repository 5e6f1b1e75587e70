/** Los que se juegan con el banco de preguntas del curso. */
export const JUEGOS = [
  "examinador",
  "duelo",
  "contrarreloj",
  "si_o_no",
  "rellena",
  "parejas",
  "al_reves",
  "en_orden",
  "caza_el_fallo",
] as const;
export type ClaveDeJuego = (typeof JUEGOS)[number];

export const JUEGOS_DE_VERBOS = [
  "del_temario",
  "tabla_con_agujeros",
  "que_forma_es",
  "la_intrusa",
  "que_tiempo_pide",
  "de_una_lengua_a_otra",
] as const;
export type ClaveDeJuegoDeVerbos = (typeof JUEGOS_DE_VERBOS)[number];

export const JUEGOS_DE_BIOLOGIA = [
  "definiciones",
  "cruces",
  "arboles",
  "codigo",
  "orden",
  "redes",
  "relaciones",
] as const;
export const JUEGOS_DE_ESTADISTICA = [
  "tablas",
  "posicion",
  "cambios",
  "relacion",
  "probabilidad",
  "aleatoria",
  "graficos",
] as const;
export const JUEGOS_DE_MATERIAS = [...JUEGOS_DE_BIOLOGIA, ...JUEGOS_DE_ESTADISTICA] as const;
export type ClaveDeJuegoDeMateria = (typeof JUEGOS_DE_MATERIAS)[number];

/** Lo que se dice de un juego de los verbos o de las materias. */
export interface FichaDelJuego<Clave> {
  readonly clave: Clave;
  readonly titulo: string;
  readonly pie: string;
  /** Qué se hace en él. */
  readonly mecanica: string;
  /** Quién dice si está bien. */
  readonly corrige: string;
}

/** «a_medias»: lo sabía en parte, o a la segunda. */
export const RESULTADOS = ["bien", "a_medias", "mal"] as const;
export type ResultadoDeJuego = (typeof RESULTADOS)[number];

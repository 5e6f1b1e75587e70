import type {
  CorreccionDeJuegoDeVerbos,
  PreguntaDeJuegoDeVerbos,
  RespuestaDeJuegoDeVerbos,
} from "../../../../bridge/contrato/juegosDeVerbos.ts";
import type { Azar } from "../../../../comun/azar.ts";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import type { LenguaDeVerbos } from "../../../../comun/verbos/lenguas.ts";
import { nombreDelTiempo, nombreDePersona } from "../../../../comun/verbos/nombres.ts";
import { APARTADO_DE_CADA_TIEMPO } from "../../../verbos/index.ts";
import { tiemposDelJuego } from "../material/delMotor.ts";
import type { MaterialDeVerbos } from "../material/material.ts";

/** De qué se hace tarjeta al fallar. */
export type DestinoDelRepaso =
  | { readonly tipo: "verbo"; readonly verbo: string; readonly tiempo: string; readonly sentido: number }
  | { readonly tipo: "teoria"; readonly id: string; readonly anverso: string; readonly reverso: string };

/** Lo que sabe quien corrige: si va al repaso y en qué asignatura cuenta se mira después. */
export type Correccion = Omit<CorreccionDeJuegoDeVerbos, "alRepaso" | "cuentaEn" | "apartado">;

/** Una pregunta entera. No se guarda ninguna: se rehace con su clave cada vez que se nombra. */
export interface PreguntaEntera {
  readonly pregunta: PreguntaDeJuegoDeVerbos;
  /** Si la respuesta no es de este juego, lo dice y no se corrige. */
  readonly corregir: (respuesta: RespuestaDeJuegoDeVerbos) => Correccion;
  readonly destino: DestinoDelRepaso;
  /** Sólo en las que juzga el estudiante. */
  readonly paraJuzgar?: Pick<CorreccionDeJuegoDeVerbos, "explicacion" | "fuentes"> & { readonly solucion: string };
  /** Los errores que enseña: dos preguntas con el mismo no salen en una partida. */
  readonly tachados?: readonly string[];
}

/** Una pregunta que se puede hacer, y los apartados del temario de los que trata. */
interface ClaveDePregunta {
  readonly clave: string;
  readonly apartados: readonly string[];
}

export interface MotorDeJuego {
  /** Por la que empiezan sus claves. */
  readonly letra: string;
  /** Cuántos campos tiene la clave de una pregunta, con la letra y la lengua. */
  readonly campos: number;
  readonly claves: (material: MaterialDeVerbos, hacia: LenguaDeVerbos | null) => ClaveDePregunta[];
  /** Lo que falta por echar a suertes. Nada, si no hay con qué. Sin él, la clave es ya la de la pregunta. */
  readonly sembrar?: (clave: string, material: MaterialDeVerbos, azar: Azar) => string | null;
  /** Nada, si la clave no dice ninguna pregunta. */
  readonly pregunta: (clave: string, material: MaterialDeVerbos) => PreguntaEntera | null;
}

const SIN_NADA_MAS = {
  soluciones: [],
  buenas: null,
  tiemposBuenos: null,
  casillas: null,
  pista: null,
  solucion: null,
  explicacion: null,
  nota: null,
  analisis: null,
  fuentes: [],
} as const;

export const correccion = (
  dicha: Partial<Correccion> & Pick<Correccion, "resultado" | "corrige" | "quien">,
): Correccion => ({ ...SIN_NADA_MAS, ...dicha });

export const CORRIGE_EL_MOTOR = { corrige: "motor", quien: "Lo ha corregido el motor." } as const;

export function exigirSitio(respuesta: RespuestaDeJuegoDeVerbos, cuantos: number, frase: string): number {
  if ("indice" in respuesta && respuesta.indice < cuantos) return respuesta.indice;
  throw new ErrorDeUso(frase);
}

export const leerSemilla = (texto: string | undefined): number | null => leerEntero(texto, 1, 2 ** 32 - 1);
export const echarSemilla = (azar: Azar): number => 1 + Math.floor(azar() * 2_000_000_000);

export function leerEntero(texto: string | undefined, minimo: number, maximo: number): number | null {
  const numero = /^\d+$/.test(texto ?? "") ? Number(texto) : -1;
  return numero >= minimo && numero <= maximo ? numero : null;
}

export const comun = (clave: string, { lengua, apartados }: MaterialDeVerbos, apartado: string | null) => ({
  clave,
  lengua,
  apartado,
  tituloDelApartado: apartados.find(({ numero }) => numero === apartado)?.titulo ?? null,
});

/** Lo que se pregunta de un tiempo es del apartado que lo enseña. */
export const delTiempo = (clave: string, lengua: LenguaDeVerbos, tiempo: string): ClaveDePregunta => ({
  clave,
  apartados: [apartadoDelTiempo(lengua, tiempo) ?? ""],
});

export const apartadoDelTiempo = (lengua: LenguaDeVerbos, tiempo: string): string | null =>
  APARTADO_DE_CADA_TIEMPO[lengua][tiempo] ?? null;

export const tiemposElegibles = (lengua: LenguaDeVerbos) =>
  tiemposDelJuego(lengua).map(({ id }) => ({ id, nombre: nombreDelTiempo(lengua, id) }));

/** El «you» del plural es otra persona, aunque se llame igual. */
export const nombresDePersonas = (lengua: LenguaDeVerbos, tiempo: string): string[] => {
  const nombres = [0, 1, 2, 3, 4, 5].map((persona) => nombreDePersona(lengua, tiempo, persona));
  return nombres.map((nombre, i) => (nombre !== "" && nombres.indexOf(nombre) < i ? `${nombre} (plural)` : nombre));
};

import { ErrorDeUso } from "../../comun/errores.ts";
import {
  type ClaveDeJuegoDeVerbos,
  JUEGOS_DE_VERBOS,
  type ResultadoDeJuego,
  RESULTADOS,
} from "../../comun/juegos/claves.ts";
import { type LenguaDeVerbos, LENGUAS, type PersonaDeVerbo } from "../../comun/verbos/lenguas.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  conDefecto,
  exigirEntero,
  exigirLista,
  exigirObjeto,
  exigirTexto,
  exigirUnoDe,
  leerFicha,
  leerSiEsTexto,
  leerTextoOpcional,
} from "../comprobadores.ts";
import type { AlRepasoOSinMas } from "./modulos.ts";
import type { ApartadoDeVerbos, LeyendaDeFuentes } from "./verbos.ts";

export interface JuegosDeVerbosDeLaLengua {
  readonly lengua: LenguaDeVerbos;
  readonly juegos: readonly ClaveDeJuegoDeVerbos[];
  readonly otras: readonly LenguaDeVerbos[];
  /** Con cuáles de las otras se puede comparar. */
  readonly hacia: readonly LenguaDeVerbos[];
  /** Por qué no se puede con las demás. */
  readonly sinEquivalencias: readonly string[];
  readonly apartados: number;
}

interface TiempoElegible {
  readonly id: string;
  readonly nombre: string;
  readonly sinPersona?: true;
}

interface PreguntaComun {
  /** Dice la pregunta entera: el núcleo la rehace con ella, y no guarda ninguna partida. */
  readonly clave: string;
  readonly lengua: LenguaDeVerbos;
  readonly apartado: string | null;
  readonly tituloDelApartado: string | null;
}

export type PreguntaDeJuegoDeVerbos = PreguntaComun &
  (
    | {
        readonly juego: "del_temario";
        readonly tipo: "banco" | "cuadro" | "definicion" | "error" | "hueco" | "apartado";
        readonly enunciado: string;
        readonly opciones: readonly string[] | null;
        /** La juzga quien contesta, con la solución delante. */
        readonly seJuzga: boolean;
      }
    | {
        readonly juego: "tabla_con_agujeros";
        readonly verbo: string;
        readonly sentido: string | null;
        readonly tiempo: string;
        readonly nombreDelTiempo: string;
        /** Sin `formas` ni `vacia`, es un agujero. */
        readonly filas: readonly {
          readonly persona: string;
          readonly formas: readonly string[] | null;
          readonly vacia: string | null;
        }[];
      }
    | {
        readonly juego: "que_forma_es";
        readonly forma: string;
        readonly tiempos: readonly TiempoElegible[];
        readonly personas: readonly string[];
      }
    | {
        readonly juego: "la_intrusa";
        readonly tiempo: string;
        readonly nombreDelTiempo: string;
        readonly formas: readonly string[];
      }
    | {
        readonly juego: "que_tiempo_pide";
        readonly frase: string;
        readonly verbo: string;
        readonly mal: string | null;
        readonly tiempos: readonly TiempoElegible[];
      }
    | {
        readonly juego: "de_una_lengua_a_otra";
        readonly hacia: LenguaDeVerbos;
        readonly tiempo: string;
        readonly nombreDelTiempo: string;
        readonly ejemplo: string;
        readonly opciones: readonly TiempoElegible[];
        readonly camino: "cuadro_catalan" | "tabla_inglesa" | "por_el_castellano";
      }
  );

export interface ApartadoEstudiable {
  readonly numero: string;
  readonly titulo: string;
  readonly capitulo: string;
}

export interface ComienzoDeJuegoDeVerbos {
  readonly preguntas: readonly PreguntaDeJuegoDeVerbos[];
  /** Los del temario entero, en el examen de tiempos. */
  readonly apartados: readonly ApartadoEstudiable[];
  readonly aviso: string | null;
}

export type RespuestaDeJuegoDeVerbos =
  | { readonly indice: number }
  | { readonly juicio: ResultadoDeJuego }
  | { readonly agujeros: readonly string[] }
  | { readonly infinitivo: string; readonly tiempo: string; readonly persona: PersonaDeVerbo | null }
  /** Sin forma, sólo se ha dicho el tiempo. */
  | { readonly tiempo: string; readonly forma: string | null };

export interface CorreccionDeJuegoDeVerbos {
  readonly resultado: ResultadoDeJuego;
  /** Falta escribir la forma: todavía no cuenta nada. */
  readonly provisional?: boolean;
  readonly soluciones: readonly string[];
  readonly buenas: readonly number[] | null;
  readonly tiemposBuenos: readonly string[] | null;
  readonly casillas:
    | readonly {
        readonly persona: string;
        readonly dada: string;
        readonly bien: boolean;
        readonly buenas: readonly string[];
        readonly pista: string | null;
      }[]
    | null;
  readonly pista: string | null;
  readonly solucion: string | null;
  readonly explicacion: string | null;
  readonly nota: string | null;
  readonly analisis: readonly string[] | null;
  readonly fuentes: readonly string[];
  readonly apartado: string | null;
  readonly corrige: "motor" | "temario" | "tu";
  readonly quien: string;
  readonly alRepaso: AlRepasoOSinMas;
  readonly cuentaEn: string | null;
}

export interface TeoriaDeApartadoDeVerbos extends ApartadoDeVerbos {
  readonly leyenda: LeyendaDeFuentes;
}

const leerRespuesta: Lector<RespuestaDeJuegoDeVerbos> = (valor) => {
  const dada = exigirObjeto("Respuesta")(valor);
  if ("indice" in dada) return { indice: exigirEntero(0, 50, "Opción")(dada["indice"]) };
  if ("juicio" in dada) return { juicio: exigirUnoDe(RESULTADOS, "Cómo te ha salido")(dada["juicio"]) };
  if ("agujeros" in dada) {
    const agujeros = exigirLista(6, "Casillas")(dada["agujeros"]);
    return { agujeros: agujeros.map((uno, i) => leerTextoOpcional(120, `Casilla ${i + 1}`)(uno) ?? "") };
  }
  if ("infinitivo" in dada) {
    return {
      infinitivo: exigirTexto(80, "Verbo")(dada["infinitivo"]),
      tiempo: exigirTexto(60, "Tiempo")(dada["tiempo"]),
      persona: conDefecto<number | null>(exigirEntero(0, 5, "Persona"), null)(dada["persona"]) as PersonaDeVerbo | null,
    };
  }
  if ("tiempo" in dada) {
    const forma = dada["forma"] == null ? null : (leerTextoOpcional(120, "Forma")(dada["forma"]) ?? "");
    return { tiempo: exigirTexto(60, "Tiempo")(dada["tiempo"]), forma };
  }
  throw new ErrorDeUso("Eso no tiene forma de respuesta.");
};

/** Lo que no es una clave no es ninguna pregunta, y con esa frase lo dice el núcleo. */
const leerClave = leerSiEsTexto;
const CON_EXAMEN = [...JUEGOS_DE_VERBOS, "examen"] as const;
const exigirLengua = exigirUnoDe(LENGUAS, "Lengua");

export const juegosDeVerbos = {
  queSePuede: consulta<(lengua: LenguaDeVerbos) => JuegosDeVerbosDeLaLengua>("jugar-verbos:que-se-puede", exigirLengua),
  empezar: canal<
    (que: {
      juego: (typeof CON_EXAMEN)[number];
      lengua: LenguaDeVerbos;
      cuantas?: number | null;
      /** Sólo para comparar dos lenguas. */
      hacia?: LenguaDeVerbos | null;
    }) => ComienzoDeJuegoDeVerbos
  >(
    "jugar-verbos:empezar",
    leerFicha("Juego", {
      juego: exigirUnoDe(CON_EXAMEN, "Juego"),
      lengua: exigirLengua,
      cuantas: conDefecto<number | null>(exigirEntero(1, 30, "Cuántas preguntas"), null),
      hacia: conDefecto<LenguaDeVerbos | null>(exigirLengua, null),
    }),
  ),
  responder: canal<(clave: string, respuesta: RespuestaDeJuegoDeVerbos) => CorreccionDeJuegoDeVerbos>(
    "jugar-verbos:responder",
    leerClave,
    leerRespuesta,
  ),
  solucion: consulta<
    (clave: string) => {
      readonly solucion: string;
      readonly explicacion: string | null;
      readonly fuentes: readonly string[];
    }
  >("jugar-verbos:solucion", leerClave),
  apartado: consulta<(que: { lengua: LenguaDeVerbos; numero: string }) => TeoriaDeApartadoDeVerbos>(
    "jugar-verbos:apartado",
    leerFicha("Apartado", { lengua: exigirLengua, numero: exigirTexto(12, "Apartado") }),
  ),
};

import { ErrorDeUso } from "../../comun/errores.ts";
import {
  type ClaveDeJuegoDeMateria,
  JUEGOS_DE_MATERIAS,
  type ResultadoDeJuego,
  RESULTADOS,
} from "../../comun/juegos/claves.ts";
import { type ClaveDeMateria, clavesDeMaterias } from "../../comun/materias/catalogo.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  conDefecto,
  esCierto,
  exigirEntero,
  exigirLista,
  exigirObjeto,
  exigirTexto,
  exigirUnoDe,
  leerFicha,
  leerTextoOpcional,
} from "../comprobadores.ts";
import type { OpcionDeEjercicio, ParteDelExamen, PreguntaReal } from "./materias.ts";
import type { AlRepasoOSinMas } from "./modulos.ts";

export interface OfertaDeJuegosDeMateria {
  readonly materia: ClaveDeMateria;
  readonly juegos: readonly { readonly clave: ClaveDeJuegoDeMateria; readonly cuantas: number }[];
  readonly simulacro: boolean;
}

export interface Individuo {
  /** La generación en números romanos y su sitio: «II-3». */
  readonly id: string;
  readonly generacion: number;
  readonly sexo: "M" | "F";
  readonly afectado: boolean;
  readonly padre: string | null;
  readonly madre: string | null;
  /** El enunciado dice que no lleva el alelo. */
  readonly noLoLleva: boolean;
}

export interface ArbolGenealogico {
  readonly individuos: readonly Individuo[];
  readonly parejas: readonly { readonly hombre: string; readonly mujer: string }[];
}

/** Una casilla de una tabla o de un árbol: un dato puesto, o el sitio de una de las que se escriben. */
export type DatoOHueco = { readonly dato: string } | { readonly hueco: number };

export interface Rama {
  readonly suceso: string;
  readonly probabilidad: DatoOHueco;
  readonly hijas: readonly Rama[];
}

interface PreguntaComun {
  /** Dice la pregunta entera: el núcleo la rehace con ella, y no guarda ninguna partida. */
  readonly clave: string;
  readonly juego: ClaveDeJuegoDeMateria;
  readonly apartado: string;
  readonly tituloDelApartado: string | null;
  readonly enunciado: string;
}

interface ConCasillas {
  /** Lo que se pide en cada hueco. */
  readonly casillas: readonly { readonly etiqueta: string }[];
}

export type VistaDePreguntaDeMateria = PreguntaComun &
  (
    | { readonly forma: "escribir" }
    | {
        readonly forma: "opciones";
        readonly opciones: readonly string[];
        readonly contexto: string | null;
        readonly conJustificacion: boolean;
      }
    | { readonly forma: "numero"; readonly pide: "probabilidad" | "cuantas" }
    | {
        readonly forma: "arbol";
        readonly pide: "modo" | "descartes";
        readonly arbol: ArbolGenealogico;
        readonly disposicion: readonly { readonly id: string; readonly x: number; readonly generacion: number }[];
        /** La familia contada con palabras. */
        readonly texto: string;
        readonly opciones: readonly string[];
      }
    | { readonly forma: "secuencia"; readonly pide: "bases" | "aminoacidos" }
    /** Los pasos llegan en su orden: los baraja la pantalla. */
    | { readonly forma: "ordenar"; readonly inicio: string | null; readonly pasos: readonly string[] }
    | {
        readonly forma: "signos";
        readonly situacion: string;
        readonly organismos: readonly [string, string];
        readonly opciones: readonly string[];
      }
    | (ConCasillas & {
        readonly forma: "tabla";
        readonly cabecera: readonly string[];
        readonly filas: readonly (readonly DatoOHueco[])[];
        readonly debajo: readonly number[];
      })
    | (ConCasillas & { readonly forma: "numeros"; readonly contexto: string | null })
    | (ConCasillas & {
        readonly forma: "fila";
        readonly cabecera: readonly string[];
        readonly filas: readonly (readonly string[])[];
        readonly pideFila: string;
        readonly afirmacion: string | null;
      })
    | (ConCasillas & {
        readonly forma: "arbol-probabilidad";
        readonly ramas: readonly Rama[];
        readonly debajo: readonly number[];
      })
    | {
        readonly forma: "clasificar";
        readonly situacion: string;
        readonly tipos: readonly string[];
        readonly graficos: readonly string[];
      }
  );

export interface InicioDeJuegoDeMateria {
  readonly preguntas: readonly VistaDePreguntaDeMateria[];
  readonly aviso: string | null;
}

export type RespuestaDeJuegoDeMateria =
  | { readonly indice: number; readonly juicio?: ResultadoDeJuego }
  | { readonly juicio: ResultadoDeJuego }
  | { readonly texto: string }
  | { readonly orden: readonly number[] }
  | { readonly signos: readonly number[] }
  | { readonly marcados: readonly number[] }
  | { readonly fila: number; readonly cierto: boolean | null; readonly numeros: readonly string[] }
  | { readonly numeros: readonly string[] }
  | { readonly tipo: number; readonly graficos: readonly number[] };

export interface CasillaCorregida {
  readonly etiqueta: string;
  readonly escrito: string;
  readonly pasa: boolean;
  readonly rotulo: string;
  readonly frase: string;
  readonly oficial: string;
}

export interface CuadroDePunnett {
  readonly filas: readonly string[];
  readonly columnas: readonly string[];
  readonly casillas: readonly (readonly string[])[];
}

export interface CorreccionDeJuegoDeMateria {
  readonly resultado: ResultadoDeJuego;
  readonly loCorrecto: string | null;
  readonly buenas: readonly number[] | null;
  /** En los que se ordenan, cuáles estaban en su sitio. */
  readonly posiciones: readonly boolean[] | null;
  readonly detalle: string | null;
  readonly cuadro: CuadroDePunnett | null;
  readonly pista: string | null;
  readonly solucion: string | null;
  readonly fuentes: readonly string[];
  readonly corrige: "motor" | "documento" | "tu";
  readonly quien: string;
  readonly casillas?: readonly CasillaCorregida[];
  /** La fila que había que tocar, y si la afirmación era cierta. */
  readonly fila?: { readonly buena: number; readonly cierto: boolean | null };
  readonly tipoBueno?: number;
  readonly alRepaso: AlRepasoOSinMas;
  readonly cuentaEn: string | null;
}

export interface SolucionParaJuzgar {
  readonly solucion: string;
  readonly fuentes: readonly string[];
  readonly palabras: readonly { readonly texto: string; readonly esta: boolean }[] | null;
  readonly opcionBien: boolean | null;
  readonly loCorrecto: string | null;
  /** Con una opción mal elegida ya no hay nada que juzgar: queda corregida. */
  readonly apuntada: CorreccionDeJuegoDeMateria | null;
}

export interface BloqueDeSimulacro {
  readonly ejercicio: number;
  readonly opcion: OpcionDeEjercicio | null;
  readonly titulo: string;
  readonly contexto: string;
  readonly puntos: number;
  /** De qué exámenes sale. */
  readonly de: readonly string[];
  readonly preguntas: readonly PreguntaReal[];
}

export interface SimulacroMontado {
  readonly materia: ClaveDeMateria;
  readonly partes: readonly Pick<ParteDelExamen, "nombre" | "elige" | "ejercicios">[];
  readonly bloques: readonly BloqueDeSimulacro[];
  readonly tiempoDelExamenReal: string | null;
}

const leerNumeros = (valor: unknown): string[] =>
  exigirLista(60, "Números")(valor).map((uno, i) => (uno === "" ? "" : exigirTexto(40, `Casilla ${i + 1}`)(uno)));

const leerSignos = (valor: unknown): number[] => {
  const signos = exigirLista(2, "Signos", exigirEntero(0, 2, "Signo"))(valor);
  if (signos.length < 2) throw new ErrorDeUso("Elige un signo para cada uno.");
  return signos;
};

/** De lo que traiga, cuenta la primera de estas formas. */
const leerRespuesta: Lector<RespuestaDeJuegoDeMateria> = (valor) => {
  const dada = exigirObjeto("Respuesta")(valor);
  const juicio =
    dada["juicio"] === undefined ? undefined : exigirUnoDe(RESULTADOS, "Cómo te ha salido")(dada["juicio"]);
  if (dada["indice"] !== undefined) {
    return { indice: exigirEntero(0, 20, "Opción")(dada["indice"]), ...(juicio && { juicio }) };
  }
  if (juicio) return { juicio };
  if (dada["texto"] !== undefined) return { texto: exigirTexto(600, "Respuesta")(dada["texto"]) };
  if (dada["orden"] !== undefined) {
    const orden = exigirLista(20, "Orden")(dada["orden"]);
    return { orden: orden.map((paso, i) => exigirEntero(0, 19, `Paso ${i + 1}`)(paso)) };
  }
  if (dada["signos"] !== undefined) return { signos: leerSignos(dada["signos"]) };
  if (dada["marcados"] !== undefined) {
    return { marcados: exigirLista(4, "Marcados", exigirEntero(0, 3, "Modo"))(dada["marcados"]) };
  }
  if (dada["fila"] !== undefined) {
    return {
      fila: exigirEntero(0, 20, "Fila")(dada["fila"]),
      cierto: conDefecto<boolean | null>(esCierto, null)(dada["cierto"]),
      numeros: leerNumeros(dada["numeros"] ?? []),
    };
  }
  if (dada["numeros"] !== undefined) return { numeros: leerNumeros(dada["numeros"]) };
  if (dada["tipo"] !== undefined) {
    return {
      tipo: exigirEntero(0, 5, "Tipo")(dada["tipo"]),
      graficos: exigirLista(6, "Gráficos", exigirEntero(0, 5, "Gráfico"))(dada["graficos"] ?? []),
    };
  }
  throw new ErrorDeUso("Eso no tiene forma de respuesta.");
};

const exigirMateria = exigirUnoDe(clavesDeMaterias, "Materia");
const exigirClave = exigirTexto(120, "Pregunta");

export const juegosDeMaterias = {
  queSePuede: consulta<(materia: ClaveDeMateria) => OfertaDeJuegosDeMateria>(
    "jugar-materia:que-se-puede",
    exigirMateria,
  ),
  empezar: canal<
    (que: { materia: ClaveDeMateria; juego: ClaveDeJuegoDeMateria; cuantas?: number | null }) => InicioDeJuegoDeMateria
  >(
    "jugar-materia:empezar",
    leerFicha("Juego", {
      materia: exigirMateria,
      juego: exigirUnoDe(JUEGOS_DE_MATERIAS, "Juego"),
      cuantas: conDefecto<number | null>(exigirEntero(1, 30, "Cuántas preguntas"), null),
    }),
  ),
  responder: canal<
    (que: {
      materia: ClaveDeMateria;
      clave: string;
      respuesta: RespuestaDeJuegoDeMateria;
    }) => CorreccionDeJuegoDeMateria
  >(
    "jugar-materia:responder",
    leerFicha("Respuesta", { materia: exigirMateria, clave: exigirClave, respuesta: leerRespuesta }),
  ),
  solucion: canal<
    (que: { materia: ClaveDeMateria; clave: string; escrito: string; indice?: number | null }) => SolucionParaJuzgar
  >(
    "jugar-materia:solucion",
    leerFicha("Solución", {
      materia: exigirMateria,
      clave: exigirClave,
      escrito: (valor): string => leerTextoOpcional(3000, "Lo que has escrito")(valor) ?? "",
      indice: conDefecto<number | null>(exigirEntero(0, 20, "Opción"), null),
    }),
  ),
  simulacro: consulta<(materia: ClaveDeMateria) => SimulacroMontado>("jugar-materia:simulacro", exigirMateria),
};

import {
  type FiabilidadDeVerbo,
  LARGO_DEL_TEXTO_A_REVISAR,
  type LenguaDeVerbos,
  LENGUAS,
  type NivelDeVerbos,
  NIVELES,
  type PersonaDeVerbo,
  type TipoDeEjercicio,
  TIPOS_DE_EJERCICIO,
} from "../../comun/verbos/lenguas.ts";
import type { TiempoDeVerbo } from "../../comun/verbos/tiempos/tiempo.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import {
  conDefecto,
  esCierto,
  exigirEntero,
  exigirId,
  exigirLista,
  exigirTexto,
  exigirUnoDe,
  leerFicha,
  sinComprobar,
} from "../comprobadores.ts";
import {
  type AlRepaso,
  type AlRepasoOSinMas,
  type AtaduraDeModulo,
  type CosteDeFuncion,
  type EstadoDeModulo,
  leerAsignatura,
} from "./modulos.ts";

export interface EstadoDeVerbos extends EstadoDeModulo {
  readonly activo: boolean;
  readonly lenguas: readonly (AtaduraDeModulo & {
    readonly lengua: LenguaDeVerbos;
    readonly nombre: string;
    readonly activa: boolean;
  })[];
}

export interface Celda {
  /** Todas valen, en el orden en que se enseñan. */
  readonly formas: readonly string[];
  readonly marca: "regular" | "irregular" | "ortografica" | "acentual";
  readonly nota?: string;
}

/** Nada: esa persona no existe en ese tiempo. Vacía: existe, y `motivo` dice por qué no se da su forma. */
export type Casilla = Celda | { readonly vacia: true; readonly motivo: string } | null;

export interface TablaDeConjugacion {
  readonly lengua: LenguaDeVerbos;
  readonly infinitivo: string;
  readonly modelo: { readonly id: string; readonly comoEl: string; readonly descripcion: string };
  readonly fiabilidad: FiabilidadDeVerbo;
  readonly nivel: NivelDeVerbos;
  readonly avisos: readonly string[];
  readonly personas: readonly string[];
  readonly noPersonales: readonly { readonly id: string; readonly nombre: string; readonly celda: Celda }[];
  readonly modos: readonly {
    readonly id: string;
    readonly nombre: string;
    readonly tiempos: readonly (TiempoDeVerbo & { readonly casillas: readonly Casilla[] })[];
  }[];
}

export type ResultadoDeConjugar =
  | { readonly ok: true; readonly tabla: TablaDeConjugacion }
  | { readonly ok: false; readonly motivo: string };

export interface RespuestaDeConjugar {
  readonly resultado: ResultadoDeConjugar;
  /** Los verbos de las tablas que se habrán querido escribir, si lo escrito no es uno. */
  readonly quizas: readonly string[];
  /** Cómo se llama cada sentido, si el verbo tiene más de uno. */
  readonly sentidos: readonly string[];
  readonly sentido: number;
  /** Las seis personas de cada tiempo, como se llaman en él. */
  readonly personas: Readonly<Record<string, readonly string[]>>;
}

export interface LecturaDeForma {
  readonly lengua: LenguaDeVerbos;
  readonly infinitivo: string;
  readonly tiempo: string;
  readonly nombreDelTiempo: string;
  readonly modo: string;
  readonly persona: PersonaDeVerbo | null;
  readonly fiabilidad: FiabilidadDeVerbo;
  readonly variante?: string;
}

export interface BusquedaDeForma {
  readonly lecturas: readonly LecturaDeForma[];
  /** Si se sabe que no hay más. */
  readonly completa: boolean;
  /** Los verbos de los que podría ser, y que no se conjugan. */
  readonly sinConjugar: readonly string[];
  readonly mensaje: string | null;
}

export interface RespuestaDeBuscar extends BusquedaDeForma {
  /** La persona de cada lectura, en su orden. */
  readonly personas: readonly (string | null)[];
  /** Las formas de las tablas que se habrán querido escribir, si lo escrito no es una. */
  readonly quizas: readonly string[];
}

/** Un apartado del temario de verbos, con lo que cita. Lo que no cita nada no se enseña. */
export interface ApartadoDeVerbos {
  readonly numero: string;
  readonly titulo: string;
  readonly texto: string;
  readonly fuentes: readonly string[];
}

export interface UsoDelTiempo {
  readonly resumen: string;
  readonly reglas: readonly string[];
  readonly ejemplos: readonly { readonly frase: string; readonly nota?: string }[];
  readonly fuentes: readonly string[];
  /** «Apartado 3.1 · El presente». */
  readonly apartado: string;
  readonly texto: string;
  readonly errores: readonly string[];
}

/** Qué obra es cada abreviatura. */
export type LeyendaDeFuentes = Readonly<Record<string, string>>;

export interface TeoriaDelTiempo {
  readonly lengua: LenguaDeVerbos;
  readonly tiempo: string;
  readonly definicion: TiempoDeVerbo | null;
  readonly uso: UsoDelTiempo | null;
  /** Por qué no hay `uso`. */
  readonly motivo: string | null;
  readonly leyenda: LeyendaDeFuentes;
}

export interface TeoriaDeLaLengua {
  readonly lengua: LenguaDeVerbos;
  readonly contrastes: readonly ApartadoDeVerbos[];
  readonly interferencias: readonly ApartadoDeVerbos[];
  /** Los apartados que no se enseñan porque no citan nada. */
  readonly sinFuente: readonly string[];
  readonly leyenda: LeyendaDeFuentes;
}

interface EjercicioComun {
  readonly lengua: LenguaDeVerbos;
  readonly nivel: NivelDeVerbos;
  readonly enunciado: string;
  readonly soluciones: readonly string[];
  readonly explicacion: string;
}

export interface LecturaPedida {
  readonly infinitivo: string;
  readonly tiempo: string;
  readonly persona: PersonaDeVerbo | null;
}

export interface EjercicioDeConjugar extends EjercicioComun {
  readonly tipo: "conjugar";
  readonly verbo: string;
  readonly tiempo: string;
  /** Nada, si se pide una forma no personal. */
  readonly persona: PersonaDeVerbo | null;
  readonly sentido?: number;
}

export interface EjercicioDeIdentificar extends EjercicioComun {
  readonly tipo: "identificar";
  readonly forma: string;
  readonly lecturas: readonly LecturaPedida[];
}

export interface EjercicioDeElegir extends EjercicioComun {
  readonly tipo: "elegir";
  /** Con su hueco: «___». */
  readonly frase: string;
  readonly verbo: string;
  readonly persona: PersonaDeVerbo;
  /** Vale cualquiera de ellos. */
  readonly tiempos: readonly string[];
  readonly sentido?: number;
}

export interface EstructuraDePasiva {
  readonly agente: string;
  readonly personaDelAgente: PersonaDeVerbo;
  readonly verbo: string;
  readonly objeto: string;
  readonly personaDelObjeto: PersonaDeVerbo;
  readonly tiempo: string;
  readonly genero?: "m" | "f";
}

export interface VerboQueSeTransforma {
  readonly infinitivo: string;
  readonly tiempo: string;
  readonly persona: PersonaDeVerbo;
  readonly sentido?: number;
}

export type EjercicioDeTransformar = EjercicioComun & { readonly tipo: "transformar"; readonly origen: string } & (
    | { readonly subtipo: "pasiva"; readonly estructura: EstructuraDePasiva }
    | { readonly subtipo: "concordancia" | "estilo_indirecto"; readonly verbo: VerboQueSeTransforma }
  );

export type EjercicioDeVerbos =
  | EjercicioDeConjugar
  | EjercicioDeIdentificar
  | EjercicioDeElegir
  | EjercicioDeTransformar;

/** Lo escrito o, para identificar una forma, de qué es. */
export type RespuestaDeEjercicio = string | LecturaPedida;

export interface CorreccionDeVerbos {
  /** «forma_bien»: el verbo está bien y el resto de la frase no se juzga. */
  readonly veredicto: "bien" | "mal" | "forma_bien" | "no_se_corrige";
  readonly soluciones: readonly string[];
  readonly pista: string | null;
  /** Por qué no se corrige. */
  readonly motivo: string | null;
  readonly explicacion: string;
  readonly alRepaso: AlRepasoOSinMas;
  /** En qué asignatura se ha sumado el rato. */
  readonly cuentaEn: string | null;
}

export interface PeticionDePractica {
  readonly lengua: LenguaDeVerbos;
  readonly nivel: NivelDeVerbos;
  /** Todos, si no se dice. */
  readonly tipos?: readonly TipoDeEjercicio[];
  readonly cuantos?: number;
}

export interface ApunteParaHuecos {
  readonly id: number;
  readonly titulo: string;
  readonly asignatura: string | null;
  readonly caracteres: number;
}

export interface ExplicacionDeVerbos {
  readonly texto: string | null;
  /** Por qué se ha tirado lo que contestó la inteligencia. */
  readonly descartada: string | null;
  readonly loQueEscribiste: string | null;
  readonly costeCentimos: number;
}

export interface CambioDeTiempo {
  readonly original: string;
  readonly propuesta: string;
  readonly infinitivo: string;
  readonly tiempo: string;
  readonly nombreDelTiempo: string;
  readonly persona: PersonaDeVerbo;
  readonly motivo: string;
}

export interface RevisionDeTiempos {
  readonly cambios: readonly CambioDeTiempo[];
  readonly motivos: readonly string[];
  readonly costeCentimos: number;
}

export interface HuecosDeVerbos {
  readonly ejercicios: readonly EjercicioDeElegir[];
  readonly motivos: readonly string[];
  readonly costeCentimos: number;
}

interface TextoParaRevisar {
  readonly lengua: LenguaDeVerbos;
  readonly texto: string;
}

interface ApuntePedido {
  readonly lengua: LenguaDeVerbos;
  readonly apunteId: number;
  readonly cuantos: number;
}

type CosteDeVerbos =
  | { readonly que: "explicar"; readonly ejercicio: EjercicioDeVerbos; readonly respuesta: RespuestaDeEjercicio }
  | (TextoParaRevisar & { readonly que: "corregir_texto" })
  | (ApuntePedido & { readonly que: "huecos" });

const exigirLengua = exigirUnoDe(LENGUAS, "Lengua");
/** El motor dice qué le pasa a un ejercicio que vuelve cambiado, y cuántos sentidos tiene cada verbo. */
const exigirEjercicio = sinComprobar<EjercicioDeVerbos>;
const exigirRespuesta = sinComprobar<RespuestaDeEjercicio>;
const leerSentido = sinComprobar<number | undefined>;

const leerTextoParaRevisar = leerFicha("Corregir", {
  lengua: exigirLengua,
  texto: exigirTexto(LARGO_DEL_TEXTO_A_REVISAR, "Texto"),
});
const leerApuntePedido = leerFicha("Huecos", {
  lengua: exigirLengua,
  apunteId: exigirId("Apunte"),
  cuantos: exigirEntero(1, 12, "Cuántos"),
});
const leerFallo = leerFicha("Explicar", { ejercicio: exigirEjercicio, respuesta: exigirRespuesta });
const leerQue = leerFicha("Lo que cuesta", { que: exigirUnoDe(["explicar", "corregir_texto", "huecos"], "Qué") });

const leerLoQueCuesta: Lector<CosteDeVerbos> = (valor) => {
  const { que } = leerQue(valor);
  if (que === "explicar") return { que, ...leerFallo(valor) };
  return que === "huecos"
    ? { que, ...leerApuntePedido(valor) }
    : { que: "corregir_texto", ...leerTextoParaRevisar(valor) };
};

export const verbos = {
  estado: consulta<() => EstadoDeVerbos>("verbos:estado"),
  interruptor: canal<(cual: "modulo" | LenguaDeVerbos, encendido: boolean) => EstadoDeVerbos>(
    "verbos:interruptor",
    exigirUnoDe(["modulo", ...LENGUAS], "Interruptor"),
    esCierto,
  ),
  atar: canal<(lengua: LenguaDeVerbos, asignatura: number | null) => EstadoDeVerbos>(
    "verbos:atar",
    exigirLengua,
    leerAsignatura,
  ),
  tope: canal<(tope: number) => EstadoDeVerbos>("verbos:tope", exigirEntero(0, 100, "Tope de verbos")),
  conjugar: consulta<
    (que: { lengua: LenguaDeVerbos; verbo: string; sentido?: number | undefined }) => RespuestaDeConjugar
  >(
    "verbos:conjugar",
    leerFicha("Conjugar", { lengua: exigirLengua, verbo: exigirTexto(60, "Verbo"), sentido: leerSentido }),
  ),
  buscar: consulta<(que: { lengua: LenguaDeVerbos; forma: string }) => RespuestaDeBuscar>(
    "verbos:buscar",
    leerFicha("Buscar", { lengua: exigirLengua, forma: exigirTexto(80, "Forma") }),
  ),
  teoria: consulta<(que: { lengua: LenguaDeVerbos; tiempo: string }) => TeoriaDelTiempo>(
    "verbos:teoria",
    leerFicha("Teoría", { lengua: exigirLengua, tiempo: exigirTexto(60, "Tiempo") }),
  ),
  teoriaDeLaLengua: consulta<(lengua: LenguaDeVerbos) => TeoriaDeLaLengua>("verbos:teoria-de-la-lengua", exigirLengua),
  practicar: consulta<(peticion: PeticionDePractica) => EjercicioDeVerbos[]>(
    "verbos:practicar",
    leerFicha("Práctica", {
      lengua: exigirLengua,
      nivel: exigirUnoDe(NIVELES, "Nivel"),
      tipos: conDefecto(exigirLista(4, "Tipos", exigirUnoDe(TIPOS_DE_EJERCICIO, "Tipo")), [...TIPOS_DE_EJERCICIO]),
      cuantos: conDefecto(exigirEntero(1, 30, "Cuántos"), 10),
    }),
  ),
  /** En el repaso, la tarjeta ya cuenta su rato y su fallo. */
  corregir: canal<
    (ejercicio: EjercicioDeVerbos, respuesta: RespuestaDeEjercicio, donde?: "practica" | "repaso") => CorreccionDeVerbos
  >(
    "verbos:corregir",
    exigirEjercicio,
    exigirRespuesta,
    conDefecto(exigirUnoDe(["practica", "repaso"], "Dónde"), "practica"),
  ),
  terminar: canal<() => void>("verbos:terminar"),
  alRepaso: canal<
    (que: { lengua: LenguaDeVerbos; verbo: string; tiempo: string; sentido?: number | undefined }) => AlRepaso
  >(
    "verbos:al-repaso",
    leerFicha("Al repaso", {
      lengua: exigirLengua,
      verbo: exigirTexto(60, "Verbo"),
      tiempo: exigirTexto(60, "Tiempo"),
      sentido: leerSentido,
    }),
  ),
  /** Nada si la tarjeta no es de un verbo, o su lengua está apagada. */
  deLaTarjeta: consulta<(tarjeta: number) => EjercicioDeVerbos | null>("verbos:de-la-tarjeta", exigirId("Tarjeta")),
  apuntes: consulta<(lengua: LenguaDeVerbos) => ApunteParaHuecos[]>("verbos:apuntes", exigirLengua),
  iaCuesta: canal<(que: CosteDeVerbos) => CosteDeFuncion>("verbos:ia-cuesta", leerLoQueCuesta),
  iaExplicar: canal<(ejercicio: EjercicioDeVerbos, respuesta: RespuestaDeEjercicio) => ExplicacionDeVerbos>(
    "verbos:ia-explicar",
    exigirEjercicio,
    exigirRespuesta,
  ),
  iaCorregirTexto: canal<(que: TextoParaRevisar) => RevisionDeTiempos>(
    "verbos:ia-corregir-texto",
    leerTextoParaRevisar,
  ),
  iaHuecos: canal<(que: ApuntePedido) => HuecosDeVerbos>("verbos:ia-huecos", leerApuntePedido),
};

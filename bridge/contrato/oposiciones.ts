import { ErrorDeUso } from "../../comun/errores.ts";
import {
  type AmbitoDeTema,
  ambitosDeTema,
  type LenguaDeOposicion,
  lenguasDeOposicion,
  type LetraDeOpcion,
  letrasDeOpcion,
  PATRON_DE_CLAVE,
  type TamanoDeTest,
  tamanosDeTest,
  type TextoBilingue,
} from "../../comun/oposiciones/paquete.ts";
import { leerReferencia } from "../../comun/oposiciones/referencias.ts";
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
  sinComprobar,
} from "../comprobadores.ts";
import { type AlRepaso, type AtaduraDeModulo, type EstadoDeModulo, leerAsignatura } from "./modulos.ts";
import type {
  CategoriaDelGlosario,
  ConvocatoriaDeOposicion,
  PreguntaDeOposicion,
  ResumenDelPaquete,
  TemaDeOposicion,
} from "./paqueteDeOposicion.ts";

export interface EstadoDeOposiciones extends EstadoDeModulo {
  readonly oposiciones: readonly (AtaduraDeModulo & {
    readonly clave: string;
    readonly nombre: TextoBilingue;
    readonly activa: boolean;
    /** Lo que hay dentro del paquete; nada si no se ha podido leer. */
    readonly trae: ResumenDelPaquete | null;
    readonly aviso: string | null;
    readonly detalles: readonly string[];
    readonly idioma: LenguaDeOposicion;
  })[];
}

/** Un fichero elegido y leído, que todavía no se ha añadido. */
export interface FicheroMirado {
  readonly id: string;
  readonly trae: ResumenDelPaquete | null;
  readonly aviso: string | null;
  readonly detalles: readonly string[];
  readonly yaInstalada: boolean;
}

export interface ProgresoDeTema {
  readonly tema: string;
  readonly preguntas: number;
  readonly tests: number;
  readonly respondidas: number;
  readonly acertadas: number;
  readonly enElRepaso: number;
  readonly ultimo: string | null;
}

export interface AnalisisDeTemas {
  readonly porTema: readonly {
    readonly tema: string;
    readonly respondidas: number;
    readonly acertadas: number;
    readonly porcentaje: number | null;
    readonly fallos: number;
  }[];
  readonly flojos: readonly string[];
  readonly respondidas: number;
}

/** Sin sus preguntas, que pueden ser miles: el temario sólo dice cuántas hay. */
export interface TemaParaEstudiar extends Omit<TemaDeOposicion, "preguntas" | "juegos"> {
  readonly oficial: string;
  readonly preguntas: number;
  readonly preguntasPorApartado: Readonly<Record<string, number>>;
}

export interface IndiceDeOposicion {
  readonly clave: string;
  readonly nombre: TextoBilingue;
  readonly idioma: LenguaDeOposicion;
  readonly actualizado: string;
  readonly convocatoria: Omit<ConvocatoriaDeOposicion, "criteriosTribunal">;
  readonly temas: readonly {
    readonly id: string;
    readonly bloque: AmbitoDeTema;
    readonly titulo: TextoBilingue;
    readonly preguntas: number;
    readonly apartados: number;
  }[];
  readonly glosario: readonly CategoriaDelGlosario[];
  readonly progreso: readonly ProgresoDeTema[];
  /** Las claves de sus tarjetas vivas. */
  readonly enElRepaso: readonly string[];
  readonly asignatura: string | null;
  readonly examenes: number;
  readonly supuestos: number;
  readonly preguntas: number;
  readonly analisis: AnalisisDeTemas;
  readonly consejo: { readonly frase: string; readonly deDonde: string } | null;
}

export type AlcanceDeTest =
  | { readonly que: "tema" | "fallos"; readonly tema: string }
  | { readonly que: "apartado"; readonly apartado: string }
  | { readonly que: "bloque"; readonly bloque: AmbitoDeTema }
  | { readonly que: "todo" };

/** El caso del que preguntan una o varias preguntas. */
export interface EscenarioDePrueba {
  readonly titulo: TextoBilingue | null;
  readonly texto: TextoBilingue;
}

export interface PreguntaDeTest extends PreguntaDeOposicion {
  readonly tema: string | null;
  readonly escenario?: EscenarioDePrueba;
  readonly deExamen?: true;
}

const INTENTOS_DE_TEST = ["tema", "bloque", "fallos"] as const;
type IntentoDeTest = (typeof INTENTOS_DE_TEST)[number];
const PRUEBAS = ["examen", "simulacro", "supuesto"] as const;
export type ClaseDePrueba = (typeof PRUEBAS)[number];

export interface TestPorAlcance {
  readonly preguntas: readonly PreguntaDeTest[];
  /** Como qué se apuntará. */
  readonly que: IntentoDeTest;
  readonly referencia: string;
}

export interface RespuestaDePrueba {
  readonly ref: string;
  /** Nada, en blanco. */
  readonly elegida: LetraDeOpcion | null;
}

export interface IntentoDeOposicion {
  readonly clave: string;
  readonly que: IntentoDeTest;
  readonly referencia: string;
  readonly minutos?: number | null;
  readonly respuestas: readonly RespuestaDePrueba[];
}

export interface PreguntaDePrueba {
  readonly ref: string;
  readonly n: number | null;
  readonly enunciado: TextoBilingue;
  readonly opciones: readonly TextoBilingue[];
  readonly parte: string;
  /** Su sitio en `escenarios`, desde 0. */
  readonly escenario: number | null;
  readonly anulada: boolean;
  readonly reserva: boolean;
  readonly tema: string | null;
}

export interface FormatoDeSimulacro {
  readonly id: "ultimo" | "convocatoria" | "medida";
  readonly titulo: string;
  readonly detalle: string;
  readonly deDonde: string;
  readonly test: number;
  readonly preguntasDeSupuestos: number;
  readonly supuestos: number | null;
  readonly porSupuesto: number | null;
  readonly minutos: number | null;
  readonly penalizacion: number;
  readonly penalizacionSabida: boolean;
}

export interface PruebaDeOposicion {
  readonly que: ClaseDePrueba;
  readonly referencia: string;
  readonly titulo: string;
  /** Nada, sin reloj. */
  readonly minutos: number | null;
  readonly penalizacion: number | null;
  readonly escenarios: readonly EscenarioDePrueba[];
  readonly preguntas: readonly PreguntaDePrueba[];
  readonly aviso: string | null;
  readonly formato?: FormatoDeSimulacro;
  readonly detalle?: string;
}

interface UltimaNota {
  readonly nota: number | null;
  readonly cuando: string;
}

export interface ExamenEnLista {
  readonly id: string;
  readonly servicio: string;
  readonly anio: number;
  readonly turno: string | null;
  readonly idioma: LenguaDeOposicion;
  readonly preguntas: number;
  readonly anuladas: number;
  readonly reservas: number;
  readonly minutos: number | null;
  readonly penalizacion: number | null;
  readonly supuestos: number;
  readonly deTuConvocatoria: boolean;
  readonly ultima: UltimaNota | null;
}

export interface SupuestoEnLista {
  readonly id: string;
  readonly tema: string;
  readonly temas: readonly string[];
  readonly titulo: TextoBilingue;
  readonly preguntas: number;
  readonly ultima: UltimaNota | null;
}

export interface ParteCorregida {
  readonly nombre: string;
  readonly aciertos: number;
  readonly errores: number;
  readonly blancos: number;
  readonly cuentan: number;
  readonly anuladas: number;
  readonly nota: number;
  readonly puntos: number | null;
  readonly maximo: number | null;
  readonly minimo: number | null;
  readonly aprobada: boolean | null;
}

export interface PreguntaRevisada {
  readonly ref: string;
  readonly n: number | null;
  readonly como: "bien" | "mal" | "blanco" | "anulada";
  readonly elegida: LetraDeOpcion | null;
  readonly correcta: LetraDeOpcion | null;
  readonly reserva: boolean;
  readonly parte: string;
  readonly explicacion: TextoBilingue | null;
  readonly cita: string | null;
  readonly nota: string | null;
}

export interface IntentoCorregido {
  readonly que: ClaseDePrueba;
  readonly referencia: string;
  readonly aciertos: number;
  readonly errores: number;
  readonly blancos: number;
  readonly anuladas: number;
  readonly cuentan: number;
  readonly reservas: { readonly aciertos: number; readonly errores: number; readonly blancos: number };
  readonly penalizacion: number | null;
  readonly nota: number;
  readonly partes: readonly ParteCorregida[];
  readonly aprobaria: boolean | null;
  readonly revision: readonly PreguntaRevisada[];
  readonly alRepaso: number;
}

export interface EntregaDeOposicion {
  readonly clave: string;
  readonly que: ClaseDePrueba;
  readonly referencia: string;
  readonly respuestas: readonly RespuestaDePrueba[];
  readonly minutos?: number | null;
}

/** Una prueba a medias, para seguirla aunque se cierre la ventana. */
export interface BorradorDeOposicion {
  readonly que: ClaseDePrueba;
  readonly referencia: string;
  readonly elegidas: Readonly<Record<string, LetraDeOpcion>>;
  readonly marcadas: readonly string[];
  readonly segundos: number;
  /** La pregunta que se estaba viendo. */
  readonly i: number;
  readonly conPausas: boolean;
}

export interface MedidaDeSimulacro {
  readonly test?: number;
  readonly preguntasDeSupuestos?: number;
  readonly minutos?: number | null;
  readonly penalizacion?: number;
}

export type PedidoDeSimulacro =
  | { readonly clave: string; readonly formato: "ultimo" | "convocatoria" }
  | { readonly clave: string; readonly formato: "medida"; readonly medida: MedidaDeSimulacro };

const exigirClave: Lector<string> = (valor) => {
  const clave = exigirTexto(40, "Oposición")(valor);
  if (!PATRON_DE_CLAVE.test(clave)) throw new ErrorDeUso("Esa oposición no existe.");
  return clave;
};

/** Si la oposición está instalada y encendida lo dice la operación, con su frase. */
const leerClave = sinComprobar<string>;

const leerMinutos: Lector<number | null> = (valor) => {
  if (valor == null) return null;
  if (typeof valor !== "number" || !Number.isFinite(valor) || valor < 0) {
    throw new ErrorDeUso("Minutos: tiene que ser un número de 0 en adelante.");
  }
  return Math.min(1440, Math.round(valor * 10) / 10);
};

const exigirReferencia: Lector<string> = (valor) => {
  const ref = exigirTexto(120, "Pregunta")(valor);
  if (!leerReferencia(ref)) throw new ErrorDeUso("Pregunta: no es una pregunta.");
  return ref;
};

const leerRespuestas = (maximo: number) =>
  exigirLista(
    maximo,
    "Respuestas",
    leerFicha("Respuesta", {
      ref: exigirReferencia,
      elegida: conDefecto<LetraDeOpcion | null>(exigirUnoDe(letrasDeOpcion, "Respuesta"), null),
    }),
  );

const leerAlcance: Lector<AlcanceDeTest> = (valor) => {
  const alcance = exigirObjeto("Alcance")(valor);
  const que = exigirUnoDe(["tema", "apartado", "bloque", "todo", "fallos"], "Alcance")(alcance["que"]);
  switch (que) {
    case "tema":
    case "fallos":
      return { que, tema: exigirTexto(20, "Tema")(alcance["tema"]) };
    case "apartado":
      return { que, apartado: exigirTexto(30, "Apartado")(alcance["apartado"]) };
    case "bloque":
      return { que, bloque: exigirUnoDe(ambitosDeTema, "Bloque")(alcance["bloque"]) };
    case "todo":
      return { que };
    default:
      return que satisfies never;
  }
};

const leerTamano: Lector<TamanoDeTest> = (valor) => {
  const cuantas = exigirEntero(1, 200, "Cuántas")(valor);
  const tamano = tamanosDeTest.find((uno) => uno === cuantas);
  if (tamano === undefined) throw new ErrorDeUso("Un test es de 10, 20 o 40 preguntas.");
  return tamano;
};

const leerPedidoDeSimulacro: Lector<PedidoDeSimulacro> = (valor) => {
  const pedido = exigirObjeto("Simulacro")(valor);
  const clave = leerClave(pedido["clave"]);
  const formato = exigirUnoDe(["ultimo", "convocatoria", "medida"], "Formato")(pedido["formato"]);
  return formato === "medida"
    ? { clave, formato, medida: exigirObjeto<MedidaDeSimulacro>("A tu medida")(pedido["medida"]) }
    : { clave, formato };
};

const exigirPrueba = exigirUnoDe(PRUEBAS, "Qué");
const TIPOS_DE_TARJETA = ["pregunta", "apartado", "concepto", "vocabulario"] as const;

export const oposiciones = {
  estado: consulta<() => EstadoDeOposiciones>("oposiciones:estado"),
  /** Abre el diálogo del sistema; nada si se cancela. */
  elegir: canal<() => FicheroMirado | null>("oposiciones:elegir"),
  instalar: canal<(fichero: string) => EstadoDeOposiciones>("oposiciones:instalar", exigirTexto(60, "Fichero")),
  quitar: canal<(clave: string) => EstadoDeOposiciones>("oposiciones:quitar", exigirClave),
  interruptor: canal<(clave: string, encendida: boolean) => EstadoDeOposiciones>(
    "oposiciones:interruptor",
    exigirClave,
    esCierto,
  ),
  atar: canal<(clave: string, asignatura: number | null) => EstadoDeOposiciones>(
    "oposiciones:atar",
    exigirClave,
    leerAsignatura,
  ),
  tope: canal<(tope: number) => EstadoDeOposiciones>(
    "oposiciones:tope",
    exigirEntero(0, 100, "Tope de las oposiciones"),
  ),
  idioma: canal<(clave: string, idioma: LenguaDeOposicion) => EstadoDeOposiciones>(
    "oposiciones:idioma",
    exigirClave,
    exigirUnoDe(lenguasDeOposicion, "Lengua"),
  ),
  indice: consulta<(clave: string) => IndiceDeOposicion>("oposiciones:indice", leerClave),
  tema: canal<(que: { clave: string; tema: string }) => TemaParaEstudiar>(
    "oposiciones:tema",
    leerFicha("Tema", { clave: leerClave, tema: exigirTexto(20, "Tema") }),
  ),
  test: canal<(que: { clave: string; cuantas: TamanoDeTest; alcance: AlcanceDeTest }) => TestPorAlcance>(
    "oposiciones:test",
    leerFicha("Test", { clave: leerClave, cuantas: leerTamano, alcance: leerAlcance }),
  ),
  tarjeta: canal<
    (tarjeta: {
      clave: string;
      tipo: (typeof TIPOS_DE_TARJETA)[number];
      id: string;
      origen: "fallo" | "a_mano";
    }) => AlRepaso
  >(
    "oposiciones:tarjeta",
    leerFicha("Al repaso", {
      clave: leerClave,
      tipo: exigirUnoDe(TIPOS_DE_TARJETA, "Tipo"),
      id: exigirTexto(80, "Identificador"),
      origen: exigirUnoDe<"fallo" | "a_mano">(["fallo", "a_mano"], "Origen"),
    }),
  ),
  intento: canal<(intento: IntentoDeOposicion) => IndiceDeOposicion>(
    "oposiciones:intento",
    leerFicha("Intento", {
      clave: leerClave,
      respuestas: leerRespuestas(200),
      que: exigirUnoDe(INTENTOS_DE_TEST, "Qué"),
      referencia: exigirTexto(20, "Referencia"),
      minutos: leerMinutos,
    }),
  ),
  terminar: canal<() => void>("oposiciones:terminar"),
  examenes: consulta<(clave: string) => ExamenEnLista[]>("oposiciones:examenes", leerClave),
  examen: canal<(que: { clave: string; id: string }) => PruebaDeOposicion>(
    "oposiciones:examen",
    leerFicha("Examen", { clave: leerClave, id: exigirTexto(60, "Examen") }),
  ),
  formatos: consulta<
    (clave: string) => {
      readonly formatos: readonly FormatoDeSimulacro[];
      readonly reparto: string;
      readonly haySupuestos: boolean;
    }
  >("oposiciones:formatos", leerClave),
  simulacro: canal<(pedido: PedidoDeSimulacro) => PruebaDeOposicion>("oposiciones:simulacro", leerPedidoDeSimulacro),
  supuestos: consulta<(clave: string) => SupuestoEnLista[]>("oposiciones:supuestos", leerClave),
  supuesto: canal<(que: { clave: string; id: string }) => PruebaDeOposicion>(
    "oposiciones:supuesto",
    leerFicha("Supuesto", { clave: leerClave, id: exigirTexto(80, "Supuesto") }),
  ),
  entregar: canal<(entrega: EntregaDeOposicion) => IntentoCorregido>(
    "oposiciones:entregar",
    leerFicha("Entregar", {
      clave: leerClave,
      que: exigirPrueba,
      referencia: exigirTexto(80, "Referencia"),
      respuestas: leerRespuestas(1200),
      minutos: leerMinutos,
    }),
  ),
  enCurso: canal<
    (que: {
      clave: string;
      que: ClaseDePrueba;
    }) => { readonly borrador: BorradorDeOposicion; readonly prueba: PruebaDeOposicion } | null
  >("oposiciones:en-curso", leerFicha("En curso", { clave: leerClave, que: exigirPrueba })),
  /** Sin borrador, se olvida el que hubiera. */
  borrador: canal<(que: { clave: string; que: ClaseDePrueba; borrador: BorradorDeOposicion | null }) => void>(
    "oposiciones:borrador",
    leerFicha("Borrador", {
      clave: leerClave,
      que: exigirPrueba,
      borrador: conDefecto<BorradorDeOposicion | null>(exigirObjeto<BorradorDeOposicion>("Borrador"), null),
    }),
  ),
};

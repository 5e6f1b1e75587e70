import {
  CLAVES_DE_MODELO,
  type ClaveDeModelo,
  type EnlaceDeVoz,
  enlacesDeVoz,
} from "../../comun/sonido/descargasDeVoz.ts";
import { esVelocidadValida, type VelocidadDeVoz } from "../../comun/sonido/vozAlta.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { canal, consulta, type Lector } from "../canal.ts";
import { conDefecto, esCierto, exigirObjeto, exigirTexto, exigirUnoDe, leerTextoOpcional } from "../comprobadores.ts";

/** Un WAV de un solo canal a 16.000 muestras por segundo. */
export interface Grabacion {
  readonly audio: Uint8Array;
}

/** Si este ordenador sabe pasar la voz a texto; si no, qué le falta. */
interface SePuedeDictar {
  readonly puede: boolean;
  readonly falta: string;
}

export interface EstadoDeLaTranscripcion {
  readonly listo: boolean;
  /** Las rutas del programa y del modelo puestos, o textos vacíos. */
  readonly binario: string;
  readonly modelo: string;
  /** Qué falta, dicho en una frase; nada si está lista. */
  readonly falta: string;
}

export interface ModeloDeVoz {
  readonly clave: ClaveDeModelo;
  readonly titulo: string;
  readonly pie: string;
  readonly bytes: number;
  readonly mb: number;
}

/** Qué hay instalado de lo que se instala desde aquí. */
export interface InstalacionDeVoz {
  /** Cómo se consigue el programa en este sistema. */
  readonly programa: "descarga" | "homebrew" | "a-mano";
  readonly version: string;
  readonly homebrewEncontrado: string | null;
  readonly programaBajado: boolean;
  readonly modelosBajados: readonly ClaveDeModelo[];
  readonly enMarcha: boolean;
}

export interface EstadoDeVoz extends EstadoDeLaTranscripcion {
  readonly modelos: readonly ModeloDeVoz[];
  readonly instalacion: InstalacionDeVoz;
  /** Con cuál se lee en alto; sin nombre, la del sistema. */
  readonly voz: string;
  readonly velocidad: VelocidadDeVoz;
  readonly leeLasRespuestas: boolean;
  readonly hablando: boolean;
}

export interface PedidoDeVoz {
  readonly programa: boolean;
  readonly modelo: ClaveDeModelo | null;
}

export type FaseDeDescarga =
  | "nada"
  | "confirmando"
  | "bajando"
  | "comprobando"
  | "descomprimiendo"
  | "probando"
  | "hecho"
  | "fallo"
  | "cancelado";

/** Por dónde va una instalación o una prueba, o cómo acabó la última. */
export interface EstadoDeLaDescarga {
  readonly fase: FaseDeDescarga;
  readonly que: string;
  readonly bajados: number;
  readonly total: number;
  readonly mensaje: string;
  /** Lo que ha oído la prueba. */
  readonly texto: string | null;
}

export const leerGrabacion: Lector<Grabacion> = (valor) => {
  const { audio } = exigirObjeto("Grabación")(valor);
  if (!(audio instanceof Uint8Array)) throw new ErrorDeUso("Eso no es una grabación.");
  return { audio };
};

const leerPedidoDeVoz: Lector<PedidoDeVoz> = (valor) => {
  const { programa, modelo } = (typeof valor === "object" && valor !== null ? valor : {}) as Record<string, unknown>;
  const elegido = CLAVES_DE_MODELO.find((clave) => clave === modelo) ?? null;
  if (modelo != null && !elegido) throw new ErrorDeUso("Ese modelo no está en la lista.");
  return { programa: programa === true, modelo: elegido };
};

const leerVelocidadDeLaLista: Lector<VelocidadDeVoz> = (valor) => {
  if (!esVelocidadValida(valor)) throw new ErrorDeUso("Esa velocidad no está en la lista.");
  return valor;
};

const leerEnlace: Lector<EnlaceDeVoz> = (valor) => {
  if (typeof valor !== "string" || !Object.hasOwn(enlacesDeVoz, valor)) {
    throw new ErrorDeUso("Ese enlace no está en la lista.");
  }
  return valor as EnlaceDeVoz;
};

export const voz = {
  estado: consulta<() => EstadoDeVoz>("voz:estado"),
  elegirBinario: canal<() => void>("voz:elegir-binario"),
  elegirModelo: canal<() => void>("voz:elegir-modelo"),
  quitarBinario: canal<() => void>("voz:quitar-binario"),
  quitarModelo: canal<() => void>("voz:quitar-modelo"),
  /** Sin ninguna, la del sistema. */
  elegir: canal<(voz: string | null) => void>("voz:elegir", leerTextoOpcional(80, "Voz")),
  voces: consulta<() => string[]>("voz:voces"),
  ponerVelocidad: canal<(velocidad: VelocidadDeVoz) => void>("voz:poner-velocidad", leerVelocidadDeLaLista),
  pedirMicrofono: canal<() => boolean>("voz:pedir-microfono"),
  sePuedeDictar: consulta<() => SePuedeDictar>("voz:se-puede-dictar"),
  dictar: canal<(grabacion: Grabacion) => { readonly texto: string }>("voz:dictar", leerGrabacion),
  leerRespuestas: canal<(si: boolean) => void>("voz:leer-respuestas", esCierto),
  /** Contesta cuando acaba de decirlo, o cuando la callan. Lo que está en inglés lo dice una voz inglesa. */
  decir: canal<(texto: string, idioma?: "es" | "en") => void>(
    "voz:decir",
    exigirTexto(8000, "Texto"),
    conDefecto(exigirUnoDe(["es", "en"], "Idioma"), "es"),
  ),
  callar: canal<() => void>("voz:callar"),
  /** Estas tres contestan cuando han acabado; mientras tanto, lo que pasa lo dice `progresoDeInstalacion`. */
  instalar: canal<(pedido: PedidoDeVoz) => EstadoDeLaDescarga>("voz:instalar", leerPedidoDeVoz),
  usarElDeHomebrew: canal<() => EstadoDeLaDescarga>("voz:usar-el-de-homebrew"),
  probar: canal<() => EstadoDeLaDescarga>("voz:probar"),
  progresoDeInstalacion: consulta<() => EstadoDeLaDescarga>("voz:progreso-de-instalacion"),
  cancelarInstalacion: canal<() => void>("voz:cancelar-instalacion"),
  abrirEnlace: canal<(enlace: EnlaceDeVoz) => void>("voz:abrir-enlace", leerEnlace),
};

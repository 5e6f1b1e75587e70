import { canal, consulta } from "../canal.ts";
import { conDefecto, esCierto, exigirEntero, exigirTexto, leerTextoOpcional } from "../comprobadores.ts";
import { leerFrase } from "./copias.ts";

/** Diez mil megas. */
export const TOPE_MAXIMO_DE_MEDIOS = 10_000 * 1_048_576;

export interface EstadoDeGoogle {
  readonly configurada: boolean;
  readonly conectada: boolean;
  readonly cuenta: string | null;
  /** Hasta cuándo vale el permiso que se está usando; se renueva solo. */
  readonly caducaEn: string | null;
  readonly sincronizando: boolean;
  readonly calendarioAutomatico: boolean;
  /** Cuándo se sincronizó el calendario, y por qué falló la última vez. */
  readonly ultima: string | null;
  readonly ultimoFallo: string | null;
  /** El calendario de Google en el que escribe. */
  readonly calendarioOrvela: string | null;
  readonly copiaAutomatica: boolean;
  readonly copiando: boolean;
  /** La parte de los ficheros que está subiendo. */
  readonly parte: { readonly va: number; readonly de: number } | null;
  readonly ultimaCopia: string | null;
  readonly ultimoFalloDeCopia: string | null;
  readonly mediosEnLaCopia: boolean;
  /** En bytes. */
  readonly topeDeLosMedios: number;
}

export interface ResultadoDeSincronizar {
  readonly bajados: number;
  readonly subidos: number;
  /** Lo de aquí que se queda para la próxima vez. */
  readonly sinSubir: number;
  readonly borrados: number;
  readonly conflictos: number;
  /** Google ha pedido volver a leerlo todo. */
  readonly desdeCero: boolean;
  /** Eran demasiados cambios para una sola vez. */
  readonly seCorto: boolean;
}

export interface FicheroFueraDeLaCopia {
  readonly nombre: string;
  readonly bytes: number;
  readonly motivo: "del ejemplo" | "ya está en Drive" | "no cabe";
}

export interface ResultadoDeCopiaEnDrive {
  readonly nombre: string;
  readonly bytes: number;
  /** Drive dice que tiene ese mismo tamaño. */
  readonly verificada: boolean;
  readonly cifrada: boolean;
  readonly medios: number;
  readonly mediosSubidosBytes: number;
  readonly partes: number;
  readonly mediosFuera: number;
  /** Lo que ocupan los que se han quedado fuera. */
  readonly mediosBytes: number;
  readonly porQueFuera: readonly FicheroFueraDeLaCopia[];
}

/** Los ficheros que irían ahora con la copia, y los que no. */
export interface ResumenDeMedios {
  readonly van: number;
  readonly bytes: number;
  readonly partes: number;
  readonly fuera: readonly FicheroFueraDeLaCopia[];
  readonly bytesFuera: number;
  readonly tope: number;
  readonly encendido: boolean;
}

export interface ResultadoDeTraerMedios {
  readonly recuperados: number;
  readonly yaEstaban: number;
  readonly bytes: number;
  readonly partes: number;
  /** El momento de la copia de la que vienen. */
  readonly sello: string;
  /** Los que siguen sin estar en este ordenador. */
  readonly faltan: number;
  /** Faltan ficheros, y hay una copia que se cifró con una frase que aquí no se sabe. */
  readonly pideFrase: boolean;
}

export interface MaterialSubido {
  /** En qué carpeta de Drive está. */
  readonly ruta: string;
  readonly bytes: number;
  readonly yaEstaba: boolean;
}

export interface ArchivoDeDrive {
  readonly id: string;
  readonly nombre: string;
  /** Su tipo MIME; vacío si Drive no lo dice. */
  readonly tipo: string;
  readonly bytes: number;
  readonly modificado: string | null;
}

export const google = {
  estado: consulta<() => EstadoDeGoogle>("google:estado"),
  /** Sin secreto, se queda el que hubiera. */
  cliente: canal<(identificador: string, secreto?: string | null) => void>(
    "google:cliente",
    exigirTexto(200, "Identificador"),
    leerTextoOpcional(200, "Secreto"),
  ),
  /** Espera a que se dé permiso en el navegador. La cuenta llega vacía si Google no la dice. */
  conectar: canal<() => { readonly cuenta: string }>("google:conectar"),
  desconectar: canal<() => { readonly revocado: boolean }>("google:desconectar"),
  sincronizar: canal<() => ResultadoDeSincronizar>("google:sincronizar"),
  sincronizarSiToca: canal<() => void>("google:sincronizar-si-toca"),
  copiar: canal<() => ResultadoDeCopiaEnDrive>("google:copiar"),
  copiaAutomatica: canal<(si: boolean) => void>("google:copia-automatica", esCierto),
  calendarioAutomatico: canal<(si: boolean) => void>("google:calendario-automatico", esCierto),
  listarDrive: consulta<() => ArchivoDeDrive[]>("google:listar-drive"),
  importarDrive: canal<
    (
      fichero: string,
      nombre: string,
      bytes?: number | null,
    ) => { readonly fuenteId: number; readonly leyendose: boolean }
  >(
    "google:importar-drive",
    exigirTexto(80, "Fichero"),
    exigirTexto(200, "Nombre"),
    conDefecto(exigirEntero(0, 5_000_000_000, "Tamaño"), 0),
  ),
  mediosDeLaCopia: consulta<() => ResumenDeMedios>("google:medios-de-la-copia"),
  ponerMediosEnLaCopia: canal<(si: boolean) => void>("google:medios-en-la-copia", esCierto),
  ponerTopeDeLosMedios: canal<(bytes: number) => void>(
    "google:tope-de-los-medios",
    exigirEntero(0, TOPE_MAXIMO_DE_MEDIOS, "Tope"),
  ),
  /** Con una frase, sólo lo que se quedó sin abrir al pedirlo sin ella. */
  traerLosMedios: canal<(frase?: string | null) => ResultadoDeTraerMedios>("google:traer-los-medios", leerFrase),
  subirMaterial: canal<(material: number) => MaterialSubido>(
    "google:subir-material",
    exigirEntero(1, 9_999_999, "Material"),
  ),
};

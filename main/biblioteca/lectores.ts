import { readFile, stat } from "node:fs/promises";
import type { MetadatosDeFuente, TipoDeFuente } from "../../bridge/contrato/fuentes.ts";
import { ErrorDeUso, ErrorPasajero } from "../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { descodificarTexto } from "../disco/index.ts";
import { esDelSistema, extraerEnProceso, extraerPorTipo, recortarResultado } from "../extraer/index.ts";
import { leerFoto } from "./fotos/leerFoto.ts";
import { textoDeSegmentos } from "../../comun/transcripcion/limpieza.ts";
import { leerSrt } from "./transcripcion/srt.ts";
import { SEGMENTOS_MAXIMOS, serializarTiempos } from "../../comun/transcripcion/tiempos.ts";

const UN_MEGA = 1_048_576;

export interface TextoLeido {
  readonly texto: string;
  readonly metadatos: MetadatosDeFuente;
  /** Los minutos de una transcripción, ya escritos. */
  readonly tiempos?: string | null;
}

/** Saca el texto de un fichero guardado; si la señal salta, deja lo que tenga entre manos y falla. */
type Lector = (ruta: string, senal: AbortSignal) => Promise<TextoLeido>;

const enProceso =
  (tipo: TipoDeFuente): Lector =>
  (ruta, senal) =>
    extraerEnProceso(ruta, tipo, senal);

/** Un texto corriente se lee en un momento; uno de muchos megas pararía el núcleo, y va aparte como los documentos. */
const segunPese =
  (tipo: TipoDeFuente): Lector =>
  async (ruta, senal) =>
    (await stat(ruta)).size > UN_MEGA ? extraerEnProceso(ruta, tipo, senal) : extraerPorTipo(ruta, tipo);

/** Cómo se lee cada tipo de material. Los documentos, en un proceso aparte que se puede quedar sin memoria solo. */
const LECTORES: { readonly [T in TipoDeFuente]?: Lector } = {
  pdf: enProceso("pdf"),
  docx: enProceso("docx"),
  pptx: enProceso("pptx"),
  md: segunPese("md"),
  texto: (ruta, senal) =>
    ruta.toLowerCase().endsWith(".srt") ? leerSubtitulos(ruta) : segunPese("texto")(ruta, senal),
  foto: leerFoto,
};

export async function leerFichero(tipo: TipoDeFuente, ruta: string, senal: AbortSignal): Promise<TextoLeido> {
  const lector = LECTORES[tipo];
  if (!lector) throw new ErrorDeUso(`Todavía no sé leer este tipo de fichero: ${tipo}`);
  try {
    return await lector(ruta, senal);
  } catch (fallo) {
    // Un disco lleno o un fichero cogido por otro programa no dicen nada malo del documento.
    throw esDelSistema(fallo) ? new ErrorPasajero(textoDeErrorDeLectura(fallo), String(fallo)) : fallo;
  }
}

async function leerSubtitulos(ruta: string): Promise<TextoLeido> {
  const segmentos = leerSrt(descodificarTexto(await readFile(ruta)));
  if (segmentos.length === 0) {
    throw new ErrorDeUso(
      "Ese fichero de subtítulos no tiene ningún bloque con su tiempo dentro. Volver a intentarlo daría el mismo resultado.",
    );
  }
  const { texto, metadatos } = recortarResultado(textoDeSegmentos(segmentos), {
    transcrito: true,
    de_subtitulos: true,
    segmentos: segmentos.length,
    ...(segmentos.length > SEGMENTOS_MAXIMOS && {
      segmentos_con_minuto: SEGMENTOS_MAXIMOS,
      nota_de_lectura:
        `Este fichero de subtítulos trae ${segmentos.length} bloques y sólo los ${SEGMENTOS_MAXIMOS} primeros ` +
        "conservan su minuto. El texto está entero: lo que se pierde son las marcas de tiempo del final.",
    }),
  });
  return { texto, metadatos, tiempos: serializarTiempos({ origen: "whisper", segmentos }) };
}

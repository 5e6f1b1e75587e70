import { dosCifras } from "../texto/numeros.ts";
import { esSoloEtiquetas, limpiarEtiquetas } from "./limpieza.ts";
import { leerTiempos, type SegmentoConTiempo } from "./tiempos.ts";

export interface TextoConMarcas {
  readonly texto: string;
  /** Los segundos de la clase que llevan marca. */
  readonly marcas: ReadonlySet<number>;
}

const SEGUNDOS_POR_LINEA = 30;
const CARACTERES_POR_LINEA = 600;

/** «07:30», «75:03»: los minutos de una clase no pasan a horas. */
export function minutoYSegundo(segundos: number): string {
  const total = Math.max(0, Math.floor(segundos));
  return `${dosCifras(Math.floor(total / 60))}:${dosCifras(total % 60)}`;
}

/** La transcripción en líneas de medio minuto, o menos si cambia quien habla, cada una con su «[mm:ss]» delante. */
export function segmentosConMarcas(segmentos: readonly SegmentoConTiempo[]): TextoConMarcas {
  const lineas: { desde_ms: number; hablante: string | undefined; textos: string[]; largo: number }[] = [];
  for (const { desde_ms, texto, hablante } of segmentos) {
    if (esSoloEtiquetas(texto)) continue;
    const linea = lineas.at(-1);
    const cabe =
      linea !== undefined &&
      linea.hablante === hablante &&
      desde_ms - linea.desde_ms < SEGUNDOS_POR_LINEA * 1000 &&
      linea.largo < CARACTERES_POR_LINEA;
    if (cabe) {
      linea.textos.push(texto);
      linea.largo += texto.length + 1;
    } else lineas.push({ desde_ms, hablante, textos: [texto], largo: texto.length + 1 });
  }
  return {
    texto: lineas
      .map(({ desde_ms, hablante, textos }) => {
        const quien = hablante ? `${hablante}: ` : "";
        return `[${minutoYSegundo(desde_ms / 1000)}] ${quien}${textos.join(" ")}`;
      })
      .join("\n"),
    marcas: new Set(lineas.map(({ desde_ms }) => Math.floor(desde_ms / 1000))),
  };
}

interface FuenteConTexto {
  readonly tipo: string;
  readonly texto_bruto: string | null;
  readonly tiempos: string | null;
}

/** El texto de una fuente para quien tenga que decir en qué minuto está cada cosa. */
export function textoConMarcas({ tipo, texto_bruto, tiempos }: FuenteConTexto): TextoConMarcas {
  const leidos = leerTiempos(tiempos);
  if (leidos) return segmentosConMarcas(leidos.segmentos);
  const deClase = tipo === "audio" || tipo === "plaud";
  const texto = deClase ? limpiarEtiquetas(texto_bruto ?? "") : (texto_bruto ?? "");
  const marcas = [...texto.matchAll(/^\[(\d{1,3}):([0-5]\d)\] /gm)].map(([, m, s]) => Number(m) * 60 + Number(s));
  return { texto, marcas: new Set(marcas) };
}

const MARCA = /\[(?:(\d{1,2}):)?(\d{1,3}):([0-5]\d)\]([ \t]?)/g;

interface ApuntesConMarcas {
  readonly apuntesMd: string;
  readonly resumen: string;
  readonly destacados: readonly string[];
  readonly dudas: readonly string[];
}

/** Quita de unos apuntes los minutos que no son de ningún momento de la clase: la inteligencia se los inventa. */
export function quitarMarcasInventadas<T extends ApuntesConMarcas>(
  apuntes: T,
  marcas: ReadonlySet<number>,
): { r: T; quedan: number; quitadas: number } {
  let quedan = 0;
  let quitadas = 0;
  const limpiar = (texto: string) =>
    texto.replace(MARCA, (_marca, horas: string | undefined, minutos: string, segundos: string, blanco: string) => {
      const momento = (Number(horas ?? 0) * 60 + Number(minutos)) * 60 + Number(segundos);
      if (!marcas.has(momento)) {
        quitadas += 1;
        return "";
      }
      quedan += 1;
      return `[${minutoYSegundo(momento)}]${blanco}`;
    });
  const limpiarLista = (lista: readonly string[]) => lista.map((texto) => limpiar(texto).trim()).filter(Boolean);
  const r = {
    ...apuntes,
    apuntesMd: limpiar(apuntes.apuntesMd),
    resumen: limpiar(apuntes.resumen).trim(),
    destacados: limpiarLista(apuntes.destacados),
    dudas: limpiarLista(apuntes.dudas),
  };
  return { r, quedan, quitadas };
}

type BuscarSegmento = (cita: string) => SegmentoConTiempo | null;

/** Para buscar muchas frases en la misma clase: prepararla cuesta más que todas ellas juntas. */
export function buscadorDeSegmentos(
  segmentos: readonly SegmentoConTiempo[],
  normalizar: (texto: string) => string,
): BuscarSegmento {
  const hablados = segmentos.filter(({ texto }) => !esSoloEtiquetas(texto));
  let junto = "";
  const empiezan = hablados.map(({ texto }, i) => {
    if (i > 0) junto += " ";
    const sitio = junto.length;
    junto += normalizar(texto);
    return sitio;
  });
  return (cita) => {
    const buscada = normalizar(cita);
    const sitio = buscada === "" ? -1 : junto.indexOf(buscada);
    return sitio === -1 ? null : hablados[empiezan.findLastIndex((empieza) => empieza <= sitio)]!;
  };
}

/** El segmento en el que empieza una frase que se dijo en clase, aunque siga en el siguiente. */
export const segmentoDeLaCita = (
  cita: string,
  segmentos: readonly SegmentoConTiempo[],
  normalizar: (texto: string) => string,
): SegmentoConTiempo | null => buscadorDeSegmentos(segmentos, normalizar)(cita);

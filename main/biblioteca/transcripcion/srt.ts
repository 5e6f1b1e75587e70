/*
 * Turns subtitle text into segments with a start in milliseconds, sorted by it. The text is cut
 * into blocks at blank lines, and each block gives one segment or none.
 */
import { esSoloEtiquetas, limpiarTranscripcion } from "../../../comun/transcripcion/limpieza.ts";
import type { SegmentoConTiempo } from "../../../comun/transcripcion/tiempos.ts";

const HORA = String.raw`(\d{1,3}):([0-5]\d):([0-5]\d)[,.](\d{1,3})`;
const TIEMPO_DEL_BLOQUE = new RegExp(`^${HORA}\\s*-->\\s*${HORA}$`);

/** Los bloques de unos subtítulos, en orden. Un bloque sin tiempo no es de nadie y se deja. */
export function leerSrt(texto: string, { conEtiquetas = false } = {}): SegmentoConTiempo[] {
  // Line endings are unified before the cut, or blank lines written with \r\n would not separate
  // blocks.
  return texto
    .replace(/^\uFEFF/, "")
    .replace(/\r\n?/g, "\n")
    .split(/\n(?:[ \t]*\n)+/)
    .flatMap((bloque) => leerBloque(bloque.split("\n"), conEtiquetas))
    .sort((a, b) => a.desde_ms - b.desde_ms);
}

function leerBloque(lineas: readonly string[], conEtiquetas: boolean): SegmentoConTiempo[] {
  for (const [i, linea] of lineas.entries()) {
    const partes = TIEMPO_DEL_BLOQUE.exec(linea.trim());
    if (!partes) continue;
    // «00:01:02,5» gives 62 seconds plus 500, that is 62500; the end time is matched but not used.
    const [horas = 0, minutos = 0, segundos = 0] = partes.slice(1, 4).map(Number);
    // Los milisegundos son decimales: «5» son 500.
    const desde_ms = ((horas * 60 + minutos) * 60 + segundos) * 1000 + Number(partes[4]!.padEnd(3, "0"));
    const dicho = lineas.slice(i + 1).join("\n");
    const enUnaLinea = dicho.replace(/\s+/g, " ").trim();
    const texto = conEtiquetas && esSoloEtiquetas(enUnaLinea) ? enUnaLinea : limpiarTranscripcion(dicho);
    // A block left without text after cleaning gives no segment.
    return texto ? [{ desde_ms, texto }] : [];
  }
  return [];
}

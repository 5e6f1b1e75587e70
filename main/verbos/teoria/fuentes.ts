import { lineasDe } from "../../../comun/texto/lineas.ts";
import { celdasDeFila, esFila, leerTablas } from "../../../comun/texto/tablas.ts";

/** Un corchete seguido de «(» es un enlace. */
const CORCHETE = /\[([^\][\n]+)\](?!\()/g;
const OBRA = /§|\b(?:DPD|GTG|Optimot|OALD)\b|\b(?:CGT|BC):/;
const COLUMNA_DE_FUENTE = /^(?:fuente|font|source)$/i;
const DE_LA_LEYENDA = /^\s*- \*\*\[([A-Za-z]+)[^\]]*\]\*\*\s*=\s*(\S.*)$/;

export const esCita = (corchete: string): boolean => OBRA.test(corchete);

/** Lo que el texto da como fuente, una vez cada cosa: sus corchetes y la columna «Fuente» de sus tablas. */
export function citasDe(texto: string): string[] {
  const corchetes = [...texto.matchAll(CORCHETE)].map(([, dentro = ""]) => dentro).filter(esCita);
  const deTablas = leerTablas(texto).flatMap(({ cabecera, filas }) => {
    const columna = cabecera.findIndex((celda) => COLUMNA_DE_FUENTE.test(celda));
    return columna < 0 ? [] : filas.map((fila) => fila[columna] ?? "");
  });
  const limpias = [...corchetes, ...deTablas].map((cita) => cita.replace(/\s+/g, " ").trim());
  return [...new Set(limpias)].filter((cita) => cita !== "");
}

/** Qué obra es cada abreviatura, en el orden en que las explica el temario. */
export function leyendaDeFuentes(texto: string): Record<string, string> {
  const leyenda: Record<string, string> = {};
  for (const linea of lineasDe(texto)) {
    const [, abreviatura, obra] = DE_LA_LEYENDA.exec(linea) ?? [];
    if (abreviatura !== undefined && obra !== undefined) leyenda[abreviatura] ??= obra.trim();
  }
  return leyenda;
}

/** El texto que se lee: sus tablas, sin la columna de la fuente, que ocupa sitio y se repite al pie del apartado. */
export function sinColumnaDeFuente(texto: string): string {
  let columna = -1;
  const lineas = lineasDe(texto).map((linea) => {
    if (!esFila(linea)) {
      columna = -1;
      return linea;
    }
    const celdas = celdasDeFila(linea);
    if (columna < 0) columna = celdas.findIndex((celda) => COLUMNA_DE_FUENTE.test(celda));
    return columna < 0 ? linea : `| ${celdas.toSpliced(columna, 1).join(" | ")} |`;
  });
  return lineas.join("\n");
}

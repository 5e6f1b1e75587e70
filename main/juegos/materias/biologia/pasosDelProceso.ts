import type { BloqueDelTemario } from "../../../../bridge/contrato/materias.ts";
import { lineasDe } from "../../../../comun/texto/lineas.ts";
import { leerTablas } from "../../../../comun/texto/tablas.ts";
import { enMayuscula } from "../../../../comun/texto/textos.ts";
import type { ProcesoParaOrdenar } from "./textos/procesosParaOrdenar.ts";

interface PasosDelProceso {
  /** El que se da ya puesto, si el proceso es un ciclo. */
  readonly inicio: string | null;
  readonly pasos: readonly string[];
}

/** Los pasos de un proceso como los escribe el temario; nada, si no están donde se buscan. */
export function pasosDelProceso(
  proceso: ProcesoParaOrdenar,
  { bloques }: { readonly bloques: readonly BloqueDelTemario[] },
): PasosDelProceso | null {
  const apartado = bloques.flatMap(({ apartados }) => apartados).find(({ numero }) => numero === proceso.seccion);
  const teoria = apartado?.teoria ?? "";
  const donde = teoria.indexOf(proceso.ancla);
  if (donde < 0) return null;
  const desde = proceso.ancla.startsWith("|") ? donde : donde + proceso.ancla.length;
  const escritos = leerSegunSuForma(proceso, teoria.slice(desde));
  const pasos = (proceso.filas?.map((fila) => escritos[fila - 1] ?? "") ?? escritos).map((paso) =>
    pulirPaso(proceso.sinLoQueSale ? paso.replace(/:\s[^]*$/, "") : paso),
  );
  if (pasos.includes("")) return null;
  const inicio = (proceso.empiezaDado && pasos.shift()) || null;
  if (inicio !== null && pasos.at(-1) === inicio) pasos.pop(); // el ciclo se cierra donde empezó
  return pasos.length < 3 ? null : { inicio, pasos };
}

function leerSegunSuForma({ forma, columna }: ProcesoParaOrdenar, texto: string): string[] {
  switch (forma) {
    case "tabla":
      return leerColumna(texto, columna ?? "");
    case "lista":
      return leerLista(lineasDe(texto));
    case "flechas":
      return (lineasDe(texto)[0] ?? "").split(/\.(?:\s|$)|\s\(/, 1)[0]?.split("→") ?? [];
    default:
      return forma satisfies never;
  }
}

function leerColumna(texto: string, columna: string): string[] {
  const [tabla] = leerTablas(texto);
  const cual = tabla?.cabecera.findIndex((celda) => limpiarPaso(celda) === columna) ?? -1;
  return cual < 0 ? [] : (tabla?.filas.map((fila) => fila[cual] ?? "") ?? []);
}

function leerLista(lineas: readonly string[]): string[] {
  const puntos: string[] = [];
  for (const linea of lineas.slice(1)) {
    const punto = /^\s*\d+\.\s+(\S.*)$/.exec(linea)?.[1];
    if (punto !== undefined) puntos.push(punto);
    else if (puntos.length > 0) break;
  }
  return puntos;
}

/** Sin marcas, ni las especies que van de ejemplo entre paréntesis. */
const limpiarPaso = (texto: string): string =>
  texto
    .replace(/\s*\(\*[^*]+\*(?:\s*(?:,|\bo\b)\s*\*[^*]+\*)*\)/g, "")
    .replaceAll("**", "")
    .replace(/(?<![\p{L}\d_])\*([^*]+)\*/gu, "$1")
    .replace(/\s+/g, " ")
    .trim()
    .replace(/\.$/, "")
    .trim();

const pulirPaso = (texto: string): string => enMayuscula(limpiarPaso(texto).replace(/^\d+\.\s*/, ""));

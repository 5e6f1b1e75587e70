import type { PDFPageProxy } from "unpdf/pdfjs";
import type { Contenido } from "../giro.ts";
import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";

type Nodo = Awaited<ReturnType<PDFPageProxy["getStructTree"]>>;
type Hoja = Nodo["children"][number];

interface Sitio {
  readonly celda?: number | undefined;
  /** En qué lugar lo escribió quien hizo la página. */
  readonly turno?: number | undefined;
  /** Los bloques en los que está, de fuera adentro: cuál es cada uno, de los que lleva el de fuera. */
  readonly bloques?: readonly number[] | undefined;
}

/**
 * Los trozos de texto de una página, cada uno con la celda de tabla en la que está y, en los de Word, con su párrafo. Lo dicen
 * los PDF de Word, de LibreOffice y de los navegadores, que llevan dentro su estructura.
 */
export async function trozosConSuCelda(pagina: PDFPageProxy, contenido: Contenido, esDeNavegador: boolean) {
  const conTurno = esDeNavegador && !hayMarcasRepetidas(contenido);
  const sitios = new Map<string, Sitio>();
  // Con la estructura estropeada, el texto se lee igual.
  if (conTurno || hayMarcasJuntas(contenido)) {
    apuntarSitios(await pagina.getStructTree().catch(() => null), undefined, [], sitios);
  }
  const abiertas: (Sitio & { readonly parrafo?: string | undefined })[] = [];
  return contenido.flatMap((trozo) => {
    if ("str" in trozo) return [{ ...trozo, ...abiertas.at(-1) }];
    if (trozo.type === "endMarkedContent") abiertas.pop();
    else {
      const { celda, turno, bloques } = { ...abiertas.at(-1), ...sitios.get(trozo.id) };
      const { tag } = trozo as { readonly tag?: string };
      abiertas.push({ celda, parrafo: tag === "P" ? trozo.id : undefined, ...(conTurno && { turno, bloques }) });
    }
    return [];
  });
}

/** Lo que se pinta medio transparente empieza otra vez la cuenta de sus marcas, y no se sabe de qué es cada una. */
function hayMarcasRepetidas(contenido: Contenido): boolean {
  const marcas = contenido.flatMap((trozo) => ("str" in trozo || !trozo.id ? [] : [trozo.id]));
  return new Set(marcas).size < marcas.length;
}

/** Leer la estructura lleva su tiempo, y sólo hace falta si dos trozos con distinta marca van seguidos en un renglón. */
function hayMarcasJuntas(contenido: Contenido): boolean {
  let marca = "";
  let anterior = { marca, fin: Infinity, y: 0 };
  return contenido.some((trozo) => {
    if (!("str" in trozo)) {
      marca = trozo.id || marca;
      return false;
    }
    if (!trozo.str.trim()) return false;
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform as number[];
    const hueco = x - anterior.fin;
    const seguidos = Math.abs(y - anterior.y) < tam && hueco > -0.1 * tam && hueco < HUECO_DE_COLUMNA * tam;
    const juntas = seguidos && marca !== anterior.marca;
    anterior = { marca, fin: x + trozo.width, y };
    return juntas;
  });
}

function apuntarSitios(
  nodo: Hoja | null,
  celda: number | undefined,
  bloques: readonly number[],
  sitios: Map<string, Sitio>,
): void {
  if (!nodo) return;
  if (!("children" in nodo)) {
    sitios.set(nodo.id, { ...(celda !== undefined && { celda }), turno: sitios.size, bloques });
    return;
  }
  const suya = /^T[DH]$/.test(nodo.role) ? sitios.size : celda;
  for (const [i, hijo] of nodo.children.entries()) apuntarSitios(hijo, suya, [...bloques, i], sitios);
}

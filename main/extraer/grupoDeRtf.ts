import type { Destacado } from "./destacado.ts";
import type { Altura } from "./exponentes.ts";

/** Cómo es lo que se escribe entre dos llaves de un RTF. */
export interface Grupo {
  readonly callado: boolean;
  readonly oculto: boolean;
  readonly altura: Altura;
  readonly destacado: readonly Destacado[];
  readonly tachado: boolean;
  /** El color de la letra y el del rotulador, si llevan alguno. */
  readonly colores: Readonly<Record<string, string | undefined>>;
  readonly letra: number;
  /** Cuántos signos de los programas viejos siguen a cada «\u». */
  readonly repetidos: number;
  /** El punto o el número de un párrafo de una lista, que va delante de lo que dice en qué nivel está. */
  readonly esMarca: boolean;
  readonly nivel: number;
  readonly enTabla: boolean;
  /** De qué es la raya de sus tabuladores, si llevan alguna. */
  readonly guia: string;
  /** La del párrafo, y lo que entra o sale de ella su primer renglón. */
  readonly sangrias: { readonly li?: number; readonly fi?: number };
  /** De la letra, en medios puntos. */
  readonly tamano: number;
  readonly centrado: boolean;
  /** El nivel de título del párrafo, o cero. */
  readonly titulo: number;
  /** Si es una nota, un comentario o un cuadro de texto, dónde empieza en el texto. */
  readonly aparte?: { readonly clase: "nota" | "comentario" | "cuadro"; readonly desde: number } | undefined;
  readonly enCuadro: boolean;
}

const DESTACADOS: Readonly<Record<string, Destacado>> = {
  b: "negrita",
  i: "cursiva",
  ul: "subrayado",
  uldb: "subrayado",
  ulth: "subrayado",
  ulw: "subrayado",
  ulwave: "subrayado",
  ulnone: "subrayado",
};

/** Doce puntos: lo que mide la letra de quien no dice otra cosa. */
export const LETRA_DE_SERIE = 24;

const PARRAFO_CORRIENTE = { nivel: 0, titulo: 0, centrado: false, enTabla: false, sangrias: {}, guia: "" } as const;

export function conOrden(grupo: Grupo, orden: string, numero: string | undefined): Grupo {
  const puesta = numero !== "0";
  if (orden === "f") return { ...grupo, letra: Number(numero ?? 0) };
  if (orden === "fs") return { ...grupo, tamano: Number(numero ?? LETRA_DE_SERIE) };
  if (/^q[cljr]$/.test(orden)) return { ...grupo, centrado: orden === "qc" };
  if (orden === "uc") return { ...grupo, repetidos: Number(numero ?? 1) };
  if (orden === "v" || orden === "deleted") return { ...grupo, oculto: puesta };
  if (orden === "ilvl") return { ...grupo, nivel: Number(numero ?? 0) };
  if (orden === "pard") return { ...grupo, ...PARRAFO_CORRIENTE };
  if (orden === "li" || orden === "fi") return { ...grupo, sangrias: { ...grupo.sangrias, [orden]: Number(numero) } };
  if (/^tl(?:dot|mdot|hyph|ul|th|eq)$/.test(orden)) return { ...grupo, guia: orden };
  if (orden === "intbl") return { ...grupo, enTabla: true };
  if (orden === "outlinelevel") return { ...grupo, titulo: (Number(numero ?? 0) + 1) % 10 }; // el 9 es texto corriente
  if (orden === "super" || orden === "up") return { ...grupo, altura: puesta ? 1 : 0 };
  if (orden === "sub" || orden === "dn") return { ...grupo, altura: puesta ? -1 : 0 };
  if (orden === "strike" || orden === "striked") return { ...grupo, tachado: puesta };
  if (orden === "nosupersub") return { ...grupo, altura: 0 };
  if (/^(?:cf|cb|highlight|chcbpat)$/.test(orden)) return { ...grupo, colores: { ...grupo.colores, [orden]: numero } };
  const destacado = DESTACADOS[orden];
  if (destacado) {
    const otros = grupo.destacado.filter((uno) => uno !== destacado);
    return { ...grupo, destacado: puesta && orden !== "ulnone" ? [...otros, destacado] : otros };
  }
  const corriente = {
    oculto: false,
    altura: 0,
    destacado: [],
    tachado: false,
    colores: {},
    letra: 0,
    tamano: LETRA_DE_SERIE,
  } as const;
  return orden === "plain" ? { ...grupo, ...corriente } : grupo;
}

/** Lo de un grupo, sin las llaves ni la orden con la que empieza. */
export function dentroDe(fuente: string, grupo: number, orden: number): string {
  const llaves = /\\[^]|[{}]/g;
  llaves.lastIndex = grupo;
  let abiertos = 0;
  for (let llave = llaves.exec(fuente); llave; llave = llaves.exec(fuente)) {
    if (llave[0] === "{") abiertos += 1;
    else if (llave[0] === "}") abiertos -= 1;
    if (abiertos === 0) return fuente.slice(grupo + orden, llave.index);
  }
  return "";
}

const LETRAS = /\\u(-?\d+) ?(?:\\'[\da-f]{2}|[^\\{}])?|\\'([\da-f]{2})|\\[a-z]+(?:-?\d+)? ?|\\([^a-z])|[{}\r\n]/gi;

/** Lo que pone en un trozo, sin sus órdenes. */
export const letrasDe = (trozo: string): string =>
  trozo.replace(LETRAS, (_, letra?: string, byte?: string, signo?: string) => {
    if (letra) return String.fromCharCode(Number(letra) & 0xffff);
    return byte ? String.fromCharCode(parseInt(byte, 16)) : signo === "~" ? " " : (signo ?? "");
  });

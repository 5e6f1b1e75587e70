import { coloresDeQueHabla } from "./coloresDelTexto.ts";
import { quitarDestacado } from "./destacado.ts";
import { buscarLasBuenas, sinSuLetra } from "./respuestas.ts";
import { tinteDe, VIVO } from "./tinte.ts";

/** Rodean lo subrayado o en color hasta saber si es la respuesta buena de un test. La negrita ya lleva sus signos. */
const [ABRE, CIERRA] = ["\ufdd6", "\ufdd7"];
const RESALTADO = /\ufdd6[^\ufdd6\ufdd7]*\ufdd7|\ufdd0[^\ufdd0\ufdd1]*\ufdd1/g;

export const resaltar = (texto: string): string => ABRE + texto + CIERRA;
export const sinResaltar = (texto: string): string => texto.replace(/[\ufdd6\ufdd7]/g, "");

/** Los de la tabla de colores que no son grises, por su número, y si el documento habla de ellos. */
export function coloresVivos(fuente: string): ReadonlyMap<string, boolean> {
  const diceAlgo = coloresDeQueHabla(fuente.replace(/\\par\b/g, "\t").replace(/\\[a-z]+-?\d* ?|[{}\r\n]/g, ""));
  const [, tabla = ""] = /\{\\colortbl([^{}]*)\}/.exec(fuente) ?? [];
  const vivos = tabla.split(";").flatMap((color, i) => {
    const canales = Array.from(color.matchAll(/\\(?:red|green|blue)(\d+)/g), ([, canal]) => Number(canal));
    return tinteDe(canales) > VIVO ? [[String(i), diceAlgo(canales)] as const] : [];
  });
  return new Map(vivos);
}

/** Qué renglones son la única opción de su pregunta que va entera resaltada. */
export function buenasDeRtf(renglones: readonly string[]): ReadonlySet<number> {
  const escritos = renglones.flatMap((renglon, i) => (sinResaltar(renglon).trim() ? [i] : []));
  const textos = escritos.map((i) => quitarDestacado(sinResaltar(renglones[i]!)).trimStart());
  const resaltados = escritos.flatMap((i, orden) => {
    const fuera = sinSuLetra(quitarDestacado(renglones[i]!.replace(RESALTADO, "")));
    return /[\p{L}\d]/u.test(fuera) ? [] : [orden];
  });
  return new Set([...buscarLasBuenas(textos, new Set(resaltados))].map((orden) => escritos[orden]!));
}

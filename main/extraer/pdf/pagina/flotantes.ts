import type { LineaDePdf } from "../renglones/linea.ts";
import { seguidas } from "../tablas/frases.ts";
import { DE_MENU } from "./marcadores.ts";

const LARGO = 40;

/**
 * Un navegador pinta antes que el texto lo que una página web lleva flotando a la derecha, como la fecha de cada puesto de un
 * currículum: cada cosa se lee al lado de su renglón.
 */
export function bajarFlotantes(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const hasta = lineas.findIndex((linea, i) => {
    const [penultima, anterior] = [lineas[i - 2], lineas[i - 1]];
    return penultima && linea.y > anterior!.y + linea.tam && vaSuelta(penultima, anterior) && vaSuelta(anterior!);
  });
  const texto = lineas.slice(hasta);
  const suyaDe = (flotante: LineaDePdf) => texto.findLastIndex((linea) => estaALaDerecha(flotante, linea));
  const desde = lineas.findLastIndex((linea, i) => {
    return (
      i < hasta && !(vaSuelta(linea, lineas[i + 1]!.y < linea.y ? lineas[i + 1] : undefined) && suyaDe(linea) >= 0)
    );
  });
  const flotan = lineas.slice(desde + 1, Math.max(hasta, 0));
  if (flotan.length < 2) return lineas;
  const suyos = Map.groupBy(flotan, suyaDe);
  // Lo que queda a la altura de un párrafo es un recuadro que tiene a su lado.
  const sigue = (i: number) => /[\p{L},]$/u.test(texto[i]!.texto) && /^\p{Ll}/u.test(texto[i + 1]?.texto ?? "");
  if ([...suyos.keys()].some(sigue)) return lineas;
  const conLosSuyos = texto.map((linea, i) => {
    const entera = (suyos.get(i) ?? []).reduce(seguidas, linea);
    return entera === linea ? linea : { ...entera, fin: linea.fin, esDeIndice: true };
  });
  return [...lineas.slice(0, desde + 1), ...conLosSuyos];
}

/** No es de un párrafo. */
const vaSuelta = ({ texto, y, tam, alLado }: LineaDePdf, siguiente?: LineaDePdf): boolean =>
  !alLado && texto.length < LARGO && (!siguiente || y - siguiente.y > 1.8 * tam);

/** El menú de unas diapositivas, en letra muy pequeña, también va a la derecha, pero no es de ningún renglón. */
const estaALaDerecha = (linea: LineaDePdf, otra: LineaDePdf): boolean =>
  linea.tam > DE_MENU * otra.tam && otra.fin < linea.x && Math.abs(otra.y - linea.y) < 0.25 * linea.tam;

import type { LineaDePdf } from "../renglones/linea.ts";

type Lineas = readonly Pick<LineaDePdf, "texto">[];

/** Dos renglones seguidos de una página no quedan más lejos, aunque lo de una celda se lea entre ellos. */
const CERCA = 400;

const NEGRITA = "**";

/**
 * Dónde empieza cada página en el texto. La tabla que pasa de una a otra está entera en la primera: la que sigue empieza en su
 * fila. `empiezan` son los sitios que les tocan por lo que queda de cada una, y `movidas`, las que no empiezan por lo suyo.
 */
export function indiceDePaginas(
  texto: string,
  empiezan: readonly number[],
  paginas: readonly Lineas[],
  movidas: ReadonlySet<number>,
): { readonly pagina: number; readonly desde: number }[] {
  const buscar = (linea: string, desde: number): number => {
    const trozo = texto.slice(desde, desde + CERCA + linea.length);
    const sitio = trozo.replaceAll(NEGRITA, "").indexOf(linea);
    if (sitio === -1) return -1;
    let suyo = desde + sitio;
    for (const { index } of trozo.matchAll(/\*\*/g)) if (desde + index <= suyo) suyo += NEGRITA.length;
    return suyo;
  };
  const sitios: number[] = [];
  for (const [i, empieza] of empiezan.entries()) {
    let sitio = Math.min(empieza, texto.length);
    if (movidas.has(i) && i > 0) {
      let fin = sitios[i - 1]!;
      for (const linea of paginas[i - 1]!) {
        const suyo = buscar(linea.texto, fin);
        if (suyo !== -1) fin = suyo + linea.texto.length;
      }
      // La cabecera que se repite no está dos veces.
      const primera = paginas[i]!.map((linea) => buscar(linea.texto, fin)).find((suyo) => suyo !== -1);
      if (primera !== undefined) sitio = Math.min(sitio, texto.lastIndexOf("\n", primera) + 1);
    }
    sitios.push(sitio);
  }
  return sitios.map((desde, i) => ({ pagina: i + 1, desde }));
}

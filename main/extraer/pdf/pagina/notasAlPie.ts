import { sePisan } from "../tablas/filas.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";
import { llamadasDe } from "../renglones/llamadas.ts";

/** Una nota al pie de una página. */
export interface NotaAlPie {
  readonly pagina: number;
  /** «[3]» o «∗», como está escrita también en el texto que la llama. */
  readonly marca: string;
  /** Sus renglones y, si no cupo entera, los del pie de la página siguiente. */
  readonly partes: readonly (readonly LineaDePdf[])[];
}

/** Va en letra menor que el texto. */
const DE_NOTA = 0.95;
const MARCA_DE_NOTA = /^(?:\[\d{1,3}\](?= )|[*∗†‡§¶]{1,3}(?= ?[\p{L}¡¿«“"]))/u;

/** En una que empieza citando, «[2] y otros», el corchete está en la página y no lo pone la lectura. */
const marcaDe = ({ texto, piezas }: LineaDePdf): string =>
  piezas?.[0]?.texto.trim().startsWith("[") ? "" : (MARCA_DE_NOTA.exec(texto)?.[0] ?? "");

/** Lo último de la página que va en letra menor y debajo de todo lo demás. */
function alPieDe(lineas: readonly LineaDePdf[], cuerpo: number): number {
  const ultima = lineas.findLastIndex(
    ({ tam, celda, alMargen }) => tam >= DE_NOTA * cuerpo || celda !== undefined || alMargen,
  );
  const vaDebajo = (linea: LineaDePdf) =>
    lineas.slice(0, ultima + 1).every((otra) => otra.y > linea.y || !sePisan(otra, linea));
  return lineas.slice(ultima + 1).every(vaDebajo) ? ultima + 1 : lineas.length;
}

const SIN_ACABAR = /[^.:;?!»”"]$/u;

/**
 * Las páginas sin sus notas al pie, que cortarían la frase o la lista que pasa de una a otra, y las notas. Sólo las de una página
 * que llama a alguna: una bibliografía o las normas de un examen también pueden ir abajo y en pequeño.
 */
export function apartarNotas(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number) {
  const notas: NotaAlPie[] = [];
  const sinNotas = paginas.map((lineas, pagina) => {
    const pie = alPieDe(lineas, cuerpo);
    if (pie === 0 || pie === lineas.length) return lineas;
    const [texto, alPie] = [lineas.slice(0, pie), lineas.slice(pie)];
    const llamadas = llamadasDe([...(paginas[pagina - 1] ?? []), ...texto]);
    const seLlama = (marca: string) =>
      marca.startsWith("[")
        ? llamadas.has(marca.slice(1, -1))
        : marca !== "" && texto.some((linea) => linea.texto.lastIndexOf(marca) > 0);
    const primera = alPie.findIndex((linea) => seLlama(marcaDe(linea)));
    const empieza = primera === -1 ? alPie.length : primera;
    const anterior = notas.at(-1);
    const sigue =
      empieza > 0 &&
      anterior?.pagina === pagina - 1 &&
      /^\p{Ll}/u.test(alPie[0]!.texto) &&
      SIN_ACABAR.test(anterior.partes.at(-1)!.at(-1)!.texto) &&
      Math.abs(alPie[0]!.tam - anterior.partes[0]![0]!.tam) < 0.1;
    if (sigue) notas.splice(-1, 1, { ...anterior, partes: [...anterior.partes, alPie.slice(0, empieza)] });
    const empiezan = alPie.flatMap((linea, i) => (i >= empieza && marcaDe(linea) ? [i] : []));
    for (const [cual, desde] of empiezan.entries()) {
      notas.push({ pagina, marca: marcaDe(alPie[desde]!), partes: [alPie.slice(desde, empiezan[cual + 1])] });
    }
    return sigue ? texto : [...texto, ...alPie.slice(0, empieza)];
  });
  return { sinNotas, notas };
}

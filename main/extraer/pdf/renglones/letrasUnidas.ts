import type { TrozoConLetra } from "../trozo.ts";
import type { LineaDePdf } from "./linea.ts";

/** Lo que una fuente escribe con un signo suyo, según la letra que tenga al lado. */
const UNIDAS = "a b c d e f g h i j k l m n o p q r s t u v w x y z fi fl ff ffi ffl ft tt ti th ct st".split(" ");
const SIN_NOMBRE = /(?<=\p{L})[\ue000-\uefff]+|[\ue000-\uefff]+(?=\p{L})/gu;
const APARTADAS = /[\u{f0000}-\u{ffffd}]/gu;
const PALABRA = /[\p{L}\u{f0000}-\u{ffffd}]+/gu;
const PALABRAS_PARA_SABERLO = 2;

/**
 * Hay fuentes con varias formas de una letra, y programas que a las menos corrientes no les dejan nombre: «file» llega como
 * «??le». Cuáles son lo dicen las palabras que también están escritas de otra manera en el mismo documento.
 */
export class LetrasUnidas {
  readonly #suyas = new Map<string, string>();
  readonly #llegaron = new Map<string, string>();

  /** Con un signo distinto para cada una, que no es el mismo en cada fuente. */
  apartar<T extends TrozoConLetra>(trozos: readonly T[]): readonly T[] {
    return trozos.map((trozo) => {
      const str = trozo.str.replace(SIN_NOMBRE, (unidas) => {
        const clave = trozo.fontName + unidas;
        const signo = this.#suyas.get(clave) ?? String.fromCodePoint(0xf0000 + this.#suyas.size);
        this.#suyas.set(clave, signo);
        this.#llegaron.set(signo, unidas);
        return signo;
      });
      return str === trozo.str ? trozo : { ...trozo, str };
    });
  }

  /** Las páginas con las que se han reconocido, y cuántas faltan en cada una. */
  poner<T extends { readonly lineas: readonly LineaDePdf[]; readonly sinLetra: number }>(
    paginas: readonly T[],
  ): readonly T[] {
    if (this.#suyas.size === 0) return paginas;
    const letras = reconocer(paginas.flatMap(({ lineas }) => lineas.map(({ texto }) => texto)));
    const conLetras = (texto: string) =>
      texto.replace(APARTADAS, (signo) => letras.get(signo) ?? this.#llegaron.get(signo)!);
    return paginas.map((pagina) => ({
      ...pagina,
      lineas: pagina.lineas.map((linea) => ({
        ...linea,
        texto: conLetras(linea.texto),
        piezas: linea.piezas?.map((pieza) => ({ ...pieza, texto: conLetras(pieza.texto) })),
      })),
      sinLetra:
        pagina.sinLetra +
        pagina.lineas.flatMap(({ texto }) => texto.match(APARTADAS) ?? []).filter((signo) => !letras.has(signo)).length,
    }));
  }
}

/** Una palabra más corta sale también con otras letras. */
const LARGO_DE_PALABRA = 4;

function reconocer(textos: readonly string[]): ReadonlyMap<string, string> {
  const palabras = new Set(textos.flatMap((texto) => texto.normalize("NFKC").toLowerCase().match(PALABRA) ?? []));
  const conUna = [...palabras].filter((palabra) => new Set(palabra.match(APARTADAS)).size === 1);
  const letras = new Map<string, string>();
  for (const [signo, suyas] of Map.groupBy(conUna, (palabra) => palabra.match(APARTADAS)![0])) {
    const lasQueSalen = (letra: string) =>
      suyas
        .map((palabra) => palabra.replaceAll(signo, letra))
        .filter((palabra) => palabra.length >= LARGO_DE_PALABRA && palabras.has(palabra)).length;
    const [primera, segunda] = UNIDAS.map((letra) => ({ letra, salen: lasQueSalen(letra) })).sort(
      (una, otra) => otra.salen - una.salen,
    );
    const seSabe = primera!.salen >= PALABRAS_PARA_SABERLO && primera!.salen > 2 * segunda!.salen;
    if (seSabe) letras.set(signo, primera!.letra);
  }
  return letras;
}

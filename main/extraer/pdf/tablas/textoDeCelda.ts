import { programaEnCelda } from "../../renglonesDeCelda.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { EN_DUDA } from "../renglones/nombresPartidos.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";
import { PUNTOS } from "../renglones/puntosDeLista.ts";
import { type CeldaEscrita, estanSueltas } from "./variasFilas.ts";

/** El navegador y Word dejan el punto de una lista lejos de lo suyo. */
export const juntarPuntos = (lineas: readonly LineaDePdf[]): LineaDePdf[] =>
  lineas.flatMap((linea, i) => {
    const [punto, texto] = [lineas[i - 1], lineas[i + 1]];
    if (texto && esSuPunto(linea, texto)) return [];
    return [
      punto && esSuPunto(punto, linea)
        ? { ...linea, texto: `${punto.texto.replace(DE_WORD, "•")} ${linea.texto}`, x: punto.x }
        : linea,
    ];
  });

const esSuPunto = (punto: LineaDePdf, { texto, y }: LineaDePdf): boolean =>
  punto.y === y && PUNTO_SOLO.test(punto.texto) && !PUNTO_SOLO.test(texto);

const PUNTO_SOLO = new RegExp(`^(?:${PUNTOS}|[o–-]|\\d{1,2}[.)]|\\p{Ll}\\))$`, "u");

/** El círculo, la flecha y el rombo de sus listas, que con otra letra serían lo que pone aquí. */
const DE_WORD = /^[o\uf0d8\uf076]$/;

const MARGENES_DE_CELDA = 12;

/** Lo que no es ninguna palabra, ni puede ser el nombre de lo de encima, como en «Parámetro b», «Punto P» o «Espacio s (m)». */
const FINAL_DE_PALABRA =
  /(?:(?<=\n)(?:s(?! \()|[ao]s|ón)|(?<=[ei]da\n)d|(?<=\p{L}{4}[dst]o\n)r|(?<=a\n)l|(?<=[áéíóú]\n)[ln])(?= |$)/iu;
const EMPIEZA_OTRA = /\p{Ll}\n\p{Lu}/u;

/** «Interio» y, debajo, «r»; «Mitocondri» y «ales»; «XMLD» y «Sig»; o «#WithCommen» y «ts». */
const PUEDE_ESTAR_ROTA = /^\S*\p{L}[\p{L}\d]\n(?:\p{Lu}\p{L}|\p{Ll}{3}|[b-df-hj-np-tv-xzñ]{1,2}(?!\p{L}))/u;

/** «Natural» y, debajo, «eza», o «Finalid» y «ad»: así acaban muchas palabras. «Precio» y «unidad», o «iones», son dos. */
const TERMINACION =
  /^\p{L}{3,}\n(?!(?:unidad|deidad|iones|ivas?)(?!\p{L}))(?:(?:\p{Ll}{0,2}|nal)idad(?:es)?|(?<=i\n)dad(?:es)?|(?<=id\n)ad(?:es)?|ezas?|(?:[cs]?i|u?aci)(?:ón|ones)|[ai]?m?ientos?|e?ncias?|t?iv[oa]s?|s?t?ic[oa]s?|i?bles?|[td]or(?:es|as?)?|(?:ie)?ndo|(?:ie)?ntes?|[nrt]ar|ías?)(?= |$)/u;

/** Lo mismo en inglés, «Authentic» y «ation», o «Eavesdroppe» y «d», y lo que en español sólo puede seguir a lo de encima: «Matemáti» y «cas». */
const OTRA_TERMINACION =
  /(?<=^\W*\p{L}{4,}\n)(?:(?:[aiu]|[clt]a|ica|iza)?tions?|s?sions?|ments?|ness|[tm]?ing|i?l?ity|(?<=[b-df-hj-np-tv-z]\n)ed|(?<=m\n)ents?|(?<=\p{L}{4}[st]i\n)ons?|(?<=\p{L}{4}[st]io\n)ns?|(?<=\p{L}{3}\1([bdgmnprt])e\n)d|(?<=[cs]i\n)ones|(?<=[cs]io\n)nes|(?<=[áéíóú]\p{L}{1,3}i\n)c[ao]s?)(?= |$)/u;

/** «RetrievalM» y «ethod»: ninguna palabra acaba en la mayúscula de otra. */
const EN_SU_MAYUSCULA = /\p{Ll}{3}\p{Lu}\n\p{Ll}{4}/u;

/** «castellan» y, en el último renglón, «a»: así no acaba ninguna palabra. «Coeficiente» y «a», o «Vector» y «a», son dos; «o» no nombra nada. */
const ULTIMA_LETRA = /^\p{L}{3,}(?:[bcfghijvñí]|[ai]n|tur|[mpt](?=\n[eo])|[dlnrsz](?=\no))\n[aeo]$/u;

/** «unObjeto.instance_variables» o «https://es.wikipedia.org»: una sola palabra, por larga que sea. */
const DIRECCION = /^(?:https?:|www\.|\p{L}[\p{L}\d]{2,}[._][\p{L}\d]|\p{Lu}{2}_[\p{Lu}\d])/u;

/** «MIÉRCOLE» y, debajo, «S»: Word parte por donde sea la palabra que no cabe en su columna. */
export const juntarRotas = ({ lineas, x, fin }: Pick<CeldaEscrita, "lineas" | "x" | "fin">): LineaDePdf[] =>
  lineas.reduce<LineaDePdf[]>((juntas, linea, i) => {
    const [anterior, deEncima] = [juntas.at(-1), lineas[i - 1]];
    if (!anterior || !deEncima) return [linea];
    const sobra = fin - x - MARGENES_DE_CELDA - (deEncima.fin - deEncima.x);
    const corte = `${deEncima.texto}\n${linea.texto}`;
    const final = EMPIEZA_OTRA.test(corte) ? 0 : (FINAL_DE_PALABRA.exec(corte)?.[0].length ?? 0);
    const estaRota = final > 0 && sobra < (final / linea.texto.length) * (linea.fin - linea.x);
    const noCabiaOtraLetra = sobra < (1.5 * (deEncima.fin - deEncima.x)) / deEncima.texto.length;
    const seSale = deEncima.fin > fin + deEncima.tam; // así que no se ha partido
    const juntos = anterior.texto + linea.texto;
    const esDireccion =
      noCabiaOtraLetra &&
      !seSale &&
      !/[^\p{L}\d]$|\s/u.test(anterior.texto) &&
      /^(?:[\p{L}\d]|_\p{Lu})/u.test(linea.texto) &&
      DIRECCION.test(juntos);
    // Lo dice el resto del documento, si la escribe entera.
    const puedeEstarRota = noCabiaOtraLetra && PUEDE_ESTAR_ROTA.test(corte);
    const esSuFinal =
      noCabiaOtraLetra &&
      ([TERMINACION, OTRA_TERMINACION, EN_SU_MAYUSCULA].some((forma) => forma.test(corte)) ||
        (i === lineas.length - 1 && ULTIMA_LETRA.test(corte)));
    if (esDireccion || esSuFinal || (estaRota && /^\p{L}{5,}$/u.test(deEncima.texto))) {
      return [...juntas.slice(0, -1), { ...anterior, texto: juntos }];
    }
    return puedeEstarRota
      ? [...juntas.slice(0, -1), { ...anterior, texto: `${anterior.texto}${EN_DUDA} ${linea.texto}` }]
      : [...juntas, linea];
  }, []);

/**
 * «1928» y, debajo, «1940», o «apt update» y «apt install git»: si cada renglón empieza otra cosa y cabía en el de encima, con un
 * espacio parecerían la misma. Un nombre no.
 */
export function separarSueltas(celda: CeldaEscrita, lineas: LineaDePdf[]): LineaDePdf[] {
  const [primera, ...demas] = lineas;
  const sonVarias =
    celda.fila > 0 &&
    celda.columna > 0 &&
    demas.length > 0 &&
    demas.every(({ tam }) => tam === primera!.tam) &&
    (sonDatos(lineas) || sonOrdenes(lineas)) &&
    demas.every((linea, i) => estanSueltas([lineas[i]!, linea], celda));
  return sonVarias ? lineas.map((una) => (una === lineas.at(-1) ? una : { ...una, texto: `${una.texto};` })) : lineas;
}

/** La de un tabulador. Más adentro va lo que no cabía de una orden. */
const SANGRIA = 8;

/**
 * Con sus renglones y sus sangrías, si las hay o alguno acaba en «;», «:» o una llave; si no, es una orden que no cabía en uno.
 * «0   1   -0.25», en un solo renglón, y un nombre centrado encima de otro no tienen sangría.
 */
export function comoPrograma(lineas: readonly LineaDePdf[]): string | null {
  const izquierda = Math.min(...lineas.map(({ x }) => x));
  const sangrias = lineas.map(({ x, paso }) => Math.round((x - izquierda) / (paso ?? Infinity)));
  const saltos = sangrias.slice(1).map((sangria, i) => sangria - sangrias[i]!);
  const esDeCodigo = lineas.every(({ paso, numero }) => paso !== null && numero === undefined);
  const loEs = saltos.some((salto) => salto > 1) || lineas.some(({ texto }) => /[;:{}]$/.test(texto));
  const bajan = lineas.every(({ y }, i) => i === 0 || y < lineas[i - 1]!.y);
  const estanCentradas = lineas.every(({ x, fin }) => Math.abs(x + fin - lineas[0]!.x - lineas[0]!.fin) < 2);
  if (lineas.length < 2 || !esDeCodigo || !loEs || !bajan || estanCentradas) return null;
  if (Math.max(...saltos) > SANGRIA) return null;
  return programaEnCelda(lineas.map(({ texto }, i) => " ".repeat(sangrias[i]!) + texto).join("\n"));
}

/** «Olho do» y, debajo, «GNOME»: detrás de una preposición, en la lengua que sea, falta algo. «3 kg» está entero. */
const ACABA_A_MEDIAS = /\p{L} \p{Ll}{2}$/u;

const sonDatos = (lineas: readonly LineaDePdf[]): boolean =>
  !lineas.slice(0, -1).some(({ texto }) => ACABA_A_MEDIAS.test(texto)) &&
  lineas.slice(1).every(({ texto }) => /^[\p{Lu}\d]/u.test(texto)) &&
  lineas.every(({ texto, paso }) => paso === null && /[\p{L}\d)%€]$/u.test(texto) && !FALTA_ALGO.test(texto)) &&
  !lineas.some(({ texto }) => /\([^()]*$/.test(texto)); // «(máx» y, debajo, «2 g)»

/** Varias palabras en cada una, y ninguna a medias: lo que sigue a un paréntesis, a una coma o a «\\» va con lo de encima. */
const sonOrdenes = (lineas: readonly LineaDePdf[]): boolean =>
  lineas.every(
    ({ texto, x, paso }) =>
      paso !== null && Math.abs(x - lineas[0]!.x) < 1 && /^[\p{L}.~/$][^\s=]* .*[\p{L}\d"'/]$/u.test(texto),
  );

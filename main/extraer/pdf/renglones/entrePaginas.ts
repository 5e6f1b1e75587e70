import { PIE } from "../../pies.ts";
import { FALTA_ALGO, RENGLON_DE_TEXTO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";
import { margenDerecho } from "./margen.ts";
import { PARTIDA, unirLineas } from "./partidas.ts";
import { anchoDeLaPrimera } from "./primeraPalabra.ts";

/** Dos palabras de un mismo renglón no van tan separadas. */
const ENTRE_COLUMNAS = 2;

/** Las páginas con la palabra que se parte de una a otra entera en la primera. */
export function juntarPartidas(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const juntas = paginas.map((lineas) => [...lineas]);
  for (const [i, lineas] of juntas.entries()) {
    const [ultima, primera, segunda] = [juntas[i - 1]?.at(-1), ...lineas];
    if (
      !ultima ||
      !primera ||
      ultima.paso ||
      (segunda?.alLado && segunda.x - primera.fin > ENTRE_COLUMNAS * primera.tam) || // el nombre de una columna
      (ultima.celda !== undefined && Math.abs(ultima.x - primera.x) > ultima.tam) || // la cabecera que se repite
      !/^\p{L}{2}/u.test(primera.texto) || // ninguna palabra deja una letra sola; la de una figura sí lo está
      !PARTIDA.test(`${ultima.texto.slice(-3)}\n${primera.texto.slice(0, 2)}`)
    ) {
      continue;
    }
    const [palabra = "", ...resto] = primera.texto.split(" ");
    juntas[i - 1]!.splice(-1, 1, { ...ultima, texto: unirLineas(ultima.texto, palabra) });
    lineas.splice(0, 1, ...(resto.length > 0 ? [{ ...primera, texto: resto.join(" ") }] : []));
  }
  return juntas;
}

/** «the» y, en otra página, «GNU General Public License for more details.»; el título que la encabeza no lleva punto. */
const EMPIEZA_POR_UN_NOMBRE = /^(?!fig|tab)\p{Lu}.*[.:;,](?:\n|$)/iu;

/** «… en la mina. Además»: ninguna frase tiene sólo esa palabra, y sin su punto. */
const RECIEN_EMPEZADA = /\p{Ll}{3}[.?!] \p{Lu}\p{Ll}+$/u;

/** Una frase también puede empezar por el nombre de una función, y llevarlo casi hasta el final del renglón. */
export const vaEnCodigo = ({ paso, texto }: LineaDePdf): boolean =>
  paso !== null && !/(?<!\p{L})(?:\p{Ll}{2,}[,;]? ){3}/u.test(texto);

/** «Gavrilo» y, en otra página, «Princip, …» o «[Clemenceau]…»; «Figura 2» o «2. Causas» no siguen ninguna frase. */
const EMPIEZA_EN_MAYUSCULA = /^(?!\p{L}+\.? \d+[.:])[«“"([]?\p{Lu}[^.)]/u;
const RENGLONES_JUSTIFICADOS = 5;

/** En un texto justificado, el último renglón de un párrafo no llega al margen; y el primero de otro, que puede llevar sangría, sí. */
function llenaSuRenglon(
  lineas: readonly LineaDePdf[],
  ultima: LineaDePdf,
  [primera, segunda]: readonly LineaDePdf[],
): boolean {
  const llegaTanto = ({ x, fin, tam }: LineaDePdf) =>
    tam === ultima.tam && x < ultima.x + 3 * tam && Math.abs(fin - ultima.fin) < 0.05 * tam;
  return (
    segunda !== undefined &&
    Math.abs(primera!.x - segunda.x) < 0.1 * ultima.tam &&
    Boolean(primera!.enNegrita) === Boolean(ultima.enNegrita) &&
    Math.abs(primera!.fin - primera!.x - ultima.fin + ultima.x) < 0.1 * ultima.tam &&
    lineas.filter(llegaTanto).length >= RENGLONES_JUSTIFICADOS
  );
}

/** «(Figura 5: la célula» y, en otra página, «animal, con su núcleo)», por corto que sea su renglón. */
const cierraSuParentesis = (escrita: string, siguiente: string): boolean =>
  /(?:^|\n)[^\n|`]*\([^()\n]*\p{L}{2}$/u.test(escrita.slice(-200)) &&
  /^[^()\n]{0,100}\p{L}\)/u.test(siguiente) &&
  (/^\p{Ll}/u.test(siguiente) || FALTA_ALGO.test(escrita.slice(-20)));

/** «una sucesión tal que lím m(G) =» y, en otra página, «m(E).». */
const IGUALDAD_A_MEDIAS = /^(?![#|`]).*\p{Ll}{2} \p{Ll}{2}.* [=≤≥]$/u;

/** Como sigue una frase; «gam.Lexis» es otra de la lista. */
const EMPIEZA_EN_MINUSCULA = /^(?:[¡¿«“]?(?:\p{Ll}{2,}|[aeouy])(?!\p{L}|[._(]\w)|\p{Ll}_\p{L}+ )/u;

const esUnaFraseAMedias = (parrafo: string): boolean =>
  /[\p{L},]$/u.test(parrafo) && !/^[#|`]/.test(parrafo) && !PIE.test(parrafo);

/** Lo que puede faltarle, en letras, al renglón que llega al margen. */
const HUECO_AL_FINAL = 6;

/**
 * Si la frase que queda a medias al pie de una página acaba en la siguiente, escritas las dos. Lo último puede ser una nota,
 * que va en otra letra, o el pie de una figura.
 */
export function sigueEnOtra(
  paginas: readonly (readonly LineaDePdf[])[],
  escritas: readonly string[],
  i: number,
): boolean {
  const [ultima, primera] = [paginas[i]?.at(-1), paginas[i + 1]?.[0]];
  const [escrita = "", siguiente = ""] = [escritas[i], escritas[i + 1]];
  if (!ultima || ultima.tam !== primera?.tam || vaEnCodigo(ultima)) return false;
  if (cierraSuParentesis(escrita, siguiente)) return true;
  // Un espacio muy ancho puede haberlo partido en dos.
  const renglon = paginas[i]!.filter(({ y }) => y === ultima.y).map(({ texto }) => texto);
  if (renglon.join(" ").length < RENGLON_DE_TEXTO) return false;
  const parrafo = escrita.slice(escrita.lastIndexOf("\n") + 1);
  if (IGUALDAD_A_MEDIAS.test(parrafo) && /^(?!\p{L}+ \d)[\p{L}\d(√−]/u.test(siguiente)) return true;
  const estanEscritas =
    parrafo.endsWith(ultima.texto.replaceAll("\u00ad", "").slice(-4)) &&
    siguiente.startsWith(primera.texto.slice(0, 4));
  if (!estanEscritas || !esUnaFraseAMedias(parrafo)) return false;
  const [margen, primeraPalabra] = [margenDerecho(paginas[i]!, ultima), anchoDeLaPrimera(primera)];
  const sigueUnNombre = () =>
    (FALTA_ALGO.test(parrafo) || RECIEN_EMPEZADA.test(parrafo)) &&
    EMPIEZA_POR_UN_NOMBRE.test(siguiente) &&
    ultima.fin + primeraPalabra + 0.5 * ultima.tam > margen;
  return (
    ultima.fin > margen - Math.max(HUECO_AL_FINAL * ultima.tam, primeraPalabra + ultima.tam) &&
    (EMPIEZA_EN_MINUSCULA.test(siguiente) ||
      sigueUnNombre() ||
      (EMPIEZA_EN_MAYUSCULA.test(siguiente) && llenaSuRenglon(paginas[i]!, ultima, paginas[i + 1]!)))
  );
}

/** «[1] Se pide ahí.», «[iv] Se pide ahí.», «1. Se pide ahí.», «∗Con una beca.»; un «(6)» volado va solo. */
const NOTA = /^\(\d{1,2}\)$|^(?:\[(?:\d+|[a-z]|[ivx]+|[IVX]+)\]|\d{1,2}\.?|[*∗†‡§¶✩⋆]) ?(?=\p{L})/u;

/** «demonstration scripts; running», o «se escribe así:»: si la otra página empieza por una orden, es la suya. */
const ESPERA_UNA_ORDEN = /^\p{Lu}.{40,}[\p{Ll},:]$/u;

const sigueEnUnaOrden = (parrafo: string, siguiente: LineaDePdf | undefined): boolean =>
  siguiente !== undefined && vaEnCodigo(siguiente) && ESPERA_UNA_ORDEN.test(parrafo) && !PIE.test(parrafo);

/** Lo menos que baja una nota del último renglón del texto, en puntos. */
const ALTO_DE_NOTA = 5;

/** Las notas de una página van encima de la frase que sigue en la otra, y no entre sus dos mitades. */
export function subirNotas(
  paginas: readonly (readonly LineaDePdf[])[],
  escritas: readonly string[],
  i: number,
): string {
  const [lineas, escrita] = [paginas[i]!, escritas[i]!];
  const nota = lineas.findIndex(
    ({ texto, y }, j) =>
      NOTA.test(texto) &&
      !(texto.startsWith("(") && y > (lineas[j - 1]?.y ?? 0) - ALTO_DE_NOTA) && // el número de una ecuación va a su lado
      lineas.slice(j).every(({ tam }) => tam < 0.95 * (lineas[j - 1]?.tam ?? 0)),
  );
  if (nota === -1) return escrita;
  const parrafos = escrita.split("\n\n");
  const empieza = lineas[nota]!.texto.slice(0, 8);
  // «\* Con una beca»: el asterisco se escribe así para que no sea el de una lista.
  const suyo = parrafos.findLastIndex((parrafo) => parrafo.replace(/^\\/, "").startsWith(empieza));
  const sinNotas = parrafos.slice(0, Math.max(0, suyo));
  const sigue =
    sigueEnUnaOrden(sinNotas.at(-1) ?? "", paginas[i + 1]?.[0]) ||
    sigueEnOtra([lineas.slice(0, nota), paginas[i + 1] ?? []], [sinNotas.join("\n\n"), escritas[i + 1] ?? ""], 0);
  return sigue ? [...sinNotas.slice(0, -1), ...parrafos.slice(suyo), sinNotas.at(-1)].join("\n\n") : escrita;
}

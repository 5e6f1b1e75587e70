import { quitarDiacriticos } from "../../../../comun/texto/textos.ts";
import {
  type Destacado,
  escribirDestacado,
  ordenarDestacado,
  quitarDestacado,
  signoDeDestacado,
} from "../../destacado.ts";
import { coloresDeQueHabla } from "../../coloresDelTexto.ts";
import { canalesDe } from "../../tinte.ts";
import { pulirTexto } from "../../resultado.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";

const DE_QUE =
  "respuestas?|soluci[oó]n(?:es)?|palabras?|t[ée]rminos?|expresi[oó]n(?:es)?|sintagmas?|frases?|oraci[oó]n(?:es)?|verbos?|letras?|paraules?|words?|phrases?|sentences?|verbs?";
const sePreguntaPor = (marca: string) =>
  new RegExp(
    String.raw`(?<!\p{L})(?:(?:${DE_QUE})(?!\p{L})[^.?]{0,60}(?:${marca})|(?:${marca}) (?:${DE_QUE})(?!\p{L}))`,
    "iu",
  );

/**
 * «Explica las palabras en negrita»: lo que se pregunta no está en ninguna otra parte. Y de «Subraya el sujeto», lo que está
 * subrayado es la respuesta.
 */
const PREGUNTAS: readonly (readonly [Destacado, RegExp])[] = [
  ["negrita", sePreguntaPor("en negrita|en negreta|in bold|bold")],
  ["subrayado", sePreguntaPor("subrayad[oa]s?|subratllad\\w*|underlined")],
  [
    "subrayado",
    /(?<!\p{L})(?:subray(?:a|ad|e|en|ar)|subratlla|underline) (?:el|la|los|las|lo|els?|les|the)(?!\p{L})/iu,
  ],
];

export const loQueSePregunta = (paginas: readonly string[]): readonly Destacado[] => {
  const texto = paginas.join("\n");
  return [...new Set(PREGUNTAS.flatMap(([destacado, patron]) => (patron.test(texto) ? [destacado] : [])))];
};

/** Lo escrito en el color por el que se pregunta: «las palabras en rojo son verbos». */
export function coloresPreguntados(paginas: readonly string[]): (color: string) => boolean {
  const diceAlgo = coloresDeQueHabla(paginas.join("\n"), sePreguntaPor);
  return (color) => color !== "" && diceAlgo(canalesDe(color));
}

interface Trecho {
  readonly destacado: Destacado;
  /** Entre qué letras de su renglón, sin contar los huecos. */
  readonly desde: number;
  readonly hasta: number;
}

const sinHuecos = (texto: string): string => pulirTexto(texto).replace(/\s+/g, "");

/** Más lejos no está el renglón siguiente, sino otro que dice lo mismo. */
const CERCA = 3000;
const POCAS_LETRAS = 4;

/**
 * Una página ya escrita, con lo que sus renglones llevan en negrita o subrayado. Se busca en ella por lo que dice, que es
 * lo único que no ha cambiado; lo que no se encuentra se queda como estaba.
 */
export function destacarPagina(
  escrita: string,
  lineas: readonly LineaDePdf[],
  dibujado: Pick<Dibujado, "letras" | "rayas">,
  cuales: readonly Destacado[],
  diceAlgo: (color: string) => boolean = () => false,
): string {
  const enColor = new Set(dibujado.letras.filter((letra) => diceAlgo(letra.enColor)));
  const terminos = new Set(cuales.includes("negrita") ? [] : lineas.filter((_, i) => empiezaPorSuTermino(lineas, i)));
  // Lo que ya destacaba en una tabla se queda como está.
  const markdown = escribirDestacado(escrita);
  if (cuales.length === 0 && enColor.size === 0 && terminos.size === 0) return markdown;
  // De uno en uno, que es como cuenta el sitio `indexOf`: un emoji son dos.
  const signos = Array.from(markdown.matchAll(/[^\s\\]/g));
  const seguidos = signos.map(([signo]) => signo);
  const texto = seguidos.join("");
  const puestos: { readonly sitio: number; readonly signo: string }[] = [];
  const leidos = new Uint8Array(signos.length);
  let visto = 0;
  for (const linea of lineas) {
    const escrito = sinHuecos(linea.texto);
    // El «•» de una lista ya es otro signo.
    const marca = /^[•●▪◦‣]?/.exec(escrito)![0].length;
    const buscado = escrito.slice(marca).replace(/-$/, "");
    const donde = texto.indexOf(buscado, visto);
    if (buscado.length < POCAS_LETRAS || donde === -1 || donde > visto + CERCA) continue;
    visto = donde + buscado.length;
    const empieza = EMPIEZA.test(markdown.slice(0, signos[donde]!.index).slice(-LARGO_DE_MARCA));
    const trechos =
      terminos.has(linea) && empieza ? terminoDe(linea, escrito) : trechosDe(linea, escrito, dibujado, cuales, enColor);
    if (trechos) leidos.fill(1, donde, visto);
    for (const { destacado, desde, hasta } of trechos ?? []) {
      const [primera, ultima] = [
        signos[donde + Math.max(0, desde - marca)],
        signos[donde + Math.min(hasta - marca, buscado.length) - 1],
      ];
      if (!primera || !ultima || primera.index > ultima.index) continue;
      puestos.push({ sitio: primera.index, signo: signoDeDestacado(destacado, true) });
      puestos.push({ sitio: ultima.index + ultima[0].length, signo: signoDeDestacado(destacado, false) });
    }
  }
  const enteros = parrafosEnteros(
    markdown,
    signos.map(({ index }) => index),
    leidos,
  );
  const seguros = puestos.filter(({ sitio }) => enteros.some(({ desde, fin }) => sitio >= desde && sitio <= fin));
  let [hecho, hasta] = ["", 0];
  for (const { sitio, signo } of seguros.toSorted((uno, otro) => uno.sitio - otro.sitio)) {
    hecho += markdown.slice(hasta, sitio) + signo;
    hasta = sitio;
  }
  return escribirDestacado(ordenarRenglones(hecho + markdown.slice(hasta)));
}

/** Lo que puede llevar delante lo primero de un párrafo o de un punto. */
const EMPIEZA = /(?:^|\n) *(?:(?:-|\d{1,3}[.)]) )?$/;
const LARGO_DE_MARCA = 20;

/** Lo que un renglón lleva en negrita al principio, sin contar su «•», y lo que sigue. */
function partirPorSuTermino({ piezas = [] }: LineaDePdf) {
  const desde = piezas.findIndex(({ texto }) => /[\p{L}\d]/u.test(texto));
  const otra = piezas.findIndex(({ negrita }, i) => i > desde && !negrita);
  const juntar = (unas: typeof piezas) =>
    unas
      .map(({ texto }) => texto)
      .join(" ")
      .trim();
  const hasta = otra === -1 ? piezas.length : otra;
  // «**Cómo usar** N() **en un programa**» es un título con el nombre de una función.
  const acabaEnNegrita = otra !== -1 && piezas.at(-1)!.negrita;
  const enNegrita = piezas[desde]?.negrita && !acabaEnNegrita ? piezas.slice(desde, hasta) : [];
  return {
    marca: juntar(piezas.slice(0, Math.max(0, desde))),
    termino: juntar(enNegrita),
    sigue: juntar(piezas.slice(hasta)),
  };
}

/** «**Entidades** Son objetos», «**Slew rate**   El típico es…»: sin la negrita, nada separa lo que se define de lo que es. */
function empiezaPorSuTermino(lineas: readonly LineaDePdf[], i: number): boolean {
  const { termino, sigue } = partirPorSuTermino(lineas[i]!);
  const siguiente = lineas[i + 1];
  const texto = sigue || (siguiente?.alLado && !siguiente.enNegrita ? siguiente.texto : "");
  return /^\p{Lu}.*[\p{L}\d)]$/u.test(termino) && /^\p{Lu}.* .*\p{L}/u.test(texto);
}

/** LaTeX pinta aparte la tilde de «tensión», que en el renglón ya está en su letra. */
const sinTildes = (texto: string): string =>
  quitarDiacriticos(
    sinHuecos(texto)
      .replace(/[´`¨˜ˆ]/g, "")
      .replaceAll("ı", "i"),
  );

function terminoDe(linea: LineaDePdf, escrito: string): readonly Trecho[] {
  const { marca, termino } = partirPorSuTermino(linea);
  const [desde, suyo] = [sinHuecos(marca).length, sinTildes(termino)];
  const hasta = desde + suyo.length;
  return sinTildes(escrito.slice(desde, hasta)) === suyo ? [{ destacado: "negrita", desde, hasta }] : [];
}

const PARRAFOS = /(?<! {2})\n/;

/** Donde falta algún renglón, lo destacado podría ser el párrafo entero. */
function parrafosEnteros(markdown: string, sitios: readonly number[], leidos: Uint8Array) {
  let [desde, i] = [0, 0];
  return markdown.split(PARRAFOS).flatMap((parrafo) => {
    const suyo = { desde, fin: desde + parrafo.length };
    const primero = i;
    while (i < sitios.length && sitios[i]! < suyo.fin) i += 1;
    desde = suyo.fin + 1;
    const faltan = leidos.slice(primero, i).filter((leido) => leido === 0).length;
    return faltan <= Math.max(3, 0.05 * (i - primero)) ? [suyo] : [];
  });
}

/** Nada si sus trozos ya no dicen lo mismo que el renglón. */
function trechosDe(
  linea: LineaDePdf,
  escrito: string,
  { letras, rayas }: Pick<Dibujado, "letras" | "rayas">,
  cuales: readonly Destacado[],
  enColor: ReadonlySet<(typeof letras)[number]>,
): readonly Trecho[] | null {
  const { piezas = [], x, fin, y, tam } = linea;
  const trechos: Trecho[] = [];
  if (cuales.includes("negrita") && piezas.some(({ negrita }) => negrita)) {
    if (sinHuecos(piezas.map(({ texto }) => texto).join("")) !== escrito) return null;
    let desde = 0;
    for (const { texto, negrita } of piezas) {
      const hasta = desde + sinHuecos(texto).length;
      if (negrita) trechos.push({ destacado: "negrita", desde, hasta });
      desde = hasta;
    }
  }
  const suyas = letras.filter(
    ({ transform }) => Math.abs(transform[5]! - y) < 1 && transform[4]! > x - 1 && transform[4]! < fin,
  );
  const largoDe = (unas: typeof letras) => sinHuecos(unas.map(({ str }) => str).join("")).length;
  if (suyas.some((letra) => enColor.has(letra)) && largoDe(suyas) === escrito.length) {
    let desde = 0;
    for (const letra of suyas.toSorted((una, otra) => una.transform[4]! - otra.transform[4]!)) {
      const hasta = desde + largoDe([letra]);
      if (enColor.has(letra) && hasta > desde) trechos.push({ destacado: "negrita", desde, hasta });
      desde = hasta;
    }
  }
  if (!cuales.includes("subrayado")) return trechos;
  // La de una tabla, o la que separa dos preguntas, llega más allá.
  const deDebajo = rayas.filter(
    (raya) => raya.abajo < y && raya.abajo > y - 0.35 * tam && raya.x > x - 0.5 * tam && raya.fin < fin + 0.5 * tam,
  );
  if (deDebajo.length === 0) return trechos;
  for (const raya of deDebajo) {
    const medio = ({ transform, width }: (typeof letras)[number]) => transform[4]! + width / 2;
    const desde = largoDe(suyas.filter((letra) => medio(letra) < raya.x));
    const subrayadas = suyas.filter((letra) => medio(letra) > raya.x && medio(letra) < raya.fin);
    const hasta = desde + largoDe(subrayadas);
    // El borde de una tecla, «↩», no subraya nada.
    const hayLetras = subrayadas.some(({ str }) => /[\p{L}\p{N}]/u.test(str));
    if (hayLetras) trechos.push({ destacado: "subrayado", desde, hasta });
  }
  return trechos;
}

/** En un título, en un programa o en una tabla entera no hay nada que destacar de lo demás. */
function ordenarRenglones(markdown: string): string {
  let valla = "";
  return markdown
    .split(PARRAFOS)
    .map((renglon) => {
      const [suya] = /^(?:```|~~~~)/.exec(quitarDestacado(renglon)) ?? [];
      const esDePrograma = valla !== "" || suya !== undefined;
      if (suya) valla = valla === suya ? "" : valla || suya;
      if (esDePrograma || /^#|\*\*/.test(quitarDestacado(renglon))) return quitarDestacado(renglon);
      return renglon.startsWith("|") ? renglon.split("|").map(ordenarDestacado).join("|") : ordenarDestacado(renglon);
    })
    .join("\n");
}

import { quitarDiacriticos } from "../../../../comun/texto/textos.ts";
import { type Destacado, escribirDestacado, signoDeDestacado } from "../../destacado.ts";
import { coloresDeQueHabla } from "../../coloresDelTexto.ts";
import { canalesDe } from "../../tinte.ts";
import { pulirTexto } from "../../resultado.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import type { Pieza } from "../formulas/pieza.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { ordenarRenglones, PARRAFOS } from "./destacadosPorRenglones.ts";

const DE_QUE =
  "respuestas?|soluci[oó]n(?:es)?|palabras?|t[ée]rminos?|expresi[oó]n(?:es)?|sintagmas?|frases?|oraci[oó]n(?:es)?|verbos?|letras?|paraules?|words?|phrases?|sentences?|verbs?";
const sePreguntaPor = (marca: string) =>
  new RegExp(
    String.raw`(?<!\p{L})(?:(?:${DE_QUE})(?!\p{L})[^.?]{0,60}(?:${marca})|(?:${marca}) (?:${DE_QUE})(?!\p{L}))`,
    "iu",
  );

/** «Explica las palabras en negrita», o subrayadas; y de «Subraya el sujeto», lo que está subrayado es la respuesta. */
const PREGUNTAS: readonly (readonly [Destacado, RegExp])[] = [
  ["negrita", sePreguntaPor("en negrita|en negreta|in bold|bold")],
  ["subrayado", sePreguntaPor("subrayad[oa]s?|subratllad\\w*|underlined")],
  [
    "subrayado",
    /(?<!\p{L})(?:subray(?:a|ad|e|en|ar)|subratlla|underline) (?:el|la|los|las|lo|els?|les|the)(?!\p{L})/iu,
  ],
];

/** La negrita dice siempre qué importa, si no va en ella casi todo; lo subrayado, sólo cuando se pregunta por ello. */
export function loQueDestacaEn(
  paginas: readonly string[],
  lineas: readonly (readonly LineaDePdf[])[],
): readonly Destacado[] {
  const texto = paginas.join("\n");
  const preguntados = PREGUNTAS.flatMap(([destacado, patron]) => (patron.test(texto) ? [destacado] : []));
  return [...new Set<Destacado>([...(destacaLaNegrita(lineas.flat()) ? ["negrita" as const] : []), ...preguntados])];
}

function destacaLaNegrita(lineas: readonly LineaDePdf[]): boolean {
  let [enNegrita, todas] = [0, 0];
  for (const { piezas = [] } of lineas) {
    for (const { texto, negrita } of piezas) {
      todas += texto.length;
      if (negrita) enNegrita += texto.length;
    }
  }
  return enNegrita > 0 && enNegrita < todas / 2;
}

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

/** Ni con las barras, que al escribir un renglón se añaden y se quitan. */
const sinHuecos = (texto: string): string => pulirTexto(texto).replace(/[\s\\]+/g, "");

/** Más lejos no está el renglón siguiente, sino otro que dice lo mismo. */
const CERCA = 3000;
const POCAS_LETRAS = 4;
const ENTRE_CELDAS = /^[|-]*$/;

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
  // Lo que ya destacaba en una tabla se queda como está.
  const markdown = escribirDestacado(escrita);
  if (cuales.length === 0 && enColor.size === 0) return markdown;
  // De uno en uno, que es como cuenta el sitio `indexOf`: un emoji son dos.
  const signos = Array.from(markdown.matchAll(/[^\s\\]/g));
  const seguidos = signos.map(([signo]) => signo);
  const texto = seguidos.join("");
  const puestos: { readonly sitio: number; readonly signo: string }[] = [];
  const leidos = Uint8Array.from(seguidos, (signo) => Number(signo === "|"));
  let visto = 0;
  for (const linea of lineas) {
    const escrito = sinHuecos(linea.texto);
    // El «•» o la raya de una lista ya son otro signo.
    const marca = /^[•●▪◦‣–]?/.exec(escrito)![0].length;
    const buscado = escrito.slice(marca).replace(/-$/, "");
    const donde = texto.indexOf(buscado, visto);
    // «es:», detrás de una fórmula, sólo se conoce por estar justo donde toca.
    const estaEnSuSitio =
      buscado.length < POCAS_LETRAS ? ENTRE_CELDAS.test(texto.slice(visto, donde)) : donde <= visto + CERCA;
    if (buscado === "" || donde === -1 || !estaEnSuSitio) continue;
    visto = donde + buscado.length;
    leidos.fill(1, donde, visto);
    for (const { destacado, desde, hasta } of trechosDe(linea, escrito, dibujado, cuales, enColor)) {
      const [primera, ultima] = [
        signos[donde + Math.max(0, desde - marca)],
        signos[donde + Math.min(hasta - marca, buscado.length) - 1],
      ];
      if (!primera || !ultima || primera.index > ultima.index) continue;
      const llevaBarra = markdown[primera.index - 1] === "\\";
      puestos.push({ sitio: primera.index - Number(llevaBarra), signo: signoDeDestacado(destacado, true) });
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

/** Una letra de un renglón, sin su tilde, y qué sitio tiene en él. */
interface Letra {
  readonly letra: string;
  readonly sitio: number;
}

/** LaTeX pinta aparte la tilde de «tensión», que en el renglón ya está en su letra. */
const letrasSinTilde = (texto: string): readonly Letra[] =>
  Array.from({ length: texto.length }, (_, sitio) => ({
    letra: quitarDiacriticos(texto[sitio]!)
      .replace(/[´`¨˜ˆ]/g, "")
      .replace("ı", "i"),
    sitio,
  })).filter(({ letra }) => letra !== "");

/**
 * Qué va en negrita de un renglón. Lo que ya no se escribe como en sus trozos, que suele ser una fórmula, sólo lo va si todos
 * los suyos lo van.
 */
function negritasDe(piezas: readonly Pieza[], escrito: string): readonly Trecho[] {
  const dicho = piezas.map(({ texto, negrita = false }) => ({ texto: sinHuecos(texto), negrita }));
  if (!dicho.some(({ negrita }) => negrita)) return [];
  const letras = letrasSinTilde(escrito);
  const pintadas = dicho.flatMap(({ texto, negrita }) =>
    letrasSinTilde(texto).map(({ letra }) => ({ letra, negrita })),
  );
  // Si hay mucho más, el renglón lleva unido otro, del que no se sabe.
  const estaTodo = letras.length < 2 * pintadas.length + POCAS_LETRAS;
  if (estaTodo && dicho.every(({ negrita }) => negrita)) {
    return [{ destacado: "negrita", desde: 0, hasta: escrito.length }];
  }
  const corto = Math.min(letras.length, pintadas.length);
  let [delante, detras] = [0, 0];
  while (delante < corto && letras[delante]!.letra === pintadas[delante]!.letra) delante += 1;
  while (detras < corto - delante && letras.at(-1 - detras)!.letra === pintadas.at(-1 - detras)!.letra) detras += 1;
  const hasta = pintadas.length - detras;
  // Los corchetes de «texto[1]», que no están pintados, van como lo que tienen a los lados.
  const enMedio =
    estaTodo &&
    (hasta > delante ? pintadas.slice(delante, hasta) : pintadas.slice(Math.max(0, delante - 1), hasta + 1)).every(
      ({ negrita }) => negrita,
    );
  const trechos: Trecho[] = [];
  for (const [i, { sitio }] of letras.entries()) {
    const quedan = letras.length - i;
    const pintada = i < delante ? pintadas[i] : quedan <= detras ? pintadas.at(-quedan) : undefined;
    if (!(pintada?.negrita ?? enMedio)) continue;
    const anterior = trechos.at(-1);
    const acaba = letras[i + 1]?.sitio ?? escrito.length;
    if (anterior?.hasta === sitio) trechos[trechos.length - 1] = { ...anterior, hasta: acaba };
    else trechos.push({ destacado: "negrita", desde: sitio, hasta: acaba });
  }
  return trechos;
}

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

function trechosDe(
  linea: LineaDePdf,
  escrito: string,
  { letras, rayas }: Pick<Dibujado, "letras" | "rayas">,
  cuales: readonly Destacado[],
  enColor: ReadonlySet<(typeof letras)[number]>,
): readonly Trecho[] {
  const { piezas = [], x, fin, y, tam } = linea;
  const trechos: Trecho[] = cuales.includes("negrita") ? [...negritasDe(piezas, escrito)] : [];
  const seSubraya = cuales.includes("subrayado");
  // Casi siempre basta con la negrita, y no hay que buscar las letras de cada renglón entre todas las de la página.
  if (!seSubraya && enColor.size === 0) return trechos;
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
  if (!seSubraya) return trechos;
  // La de una tabla, o la que separa dos preguntas, llega más allá.
  const deDebajo = rayas.filter(
    (raya) => raya.abajo < y && raya.abajo > y - 0.35 * tam && raya.x > x - 0.5 * tam && raya.fin < fin + 0.5 * tam,
  );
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

import { dosPalabras } from "./dosPalabras.ts";
import { suelenLlevarGuion } from "./formasConGuion.ts";
import { UN_RENGLON } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";
import { contar, cortesDeMaquina, nombresDelDocumento } from "./nombresPartidos.ts";

/** Por dónde se partió una palabra. */
interface Corte {
  readonly antes: string;
  /** Lo que va detrás del último guion de lo de antes, o todo. */
  readonly ultima: string;
  readonly detras: string;
  /** El guion, el espacio o la cifra que la sigue. */
  readonly siguiente: string;
}

/** Cuántas veces está cada palabra, y las que están sueltas, aunque lleven otras al lado con su guion. */
interface Vocabulario {
  readonly palabras: ReadonlyMap<string, number>;
  readonly sueltas: ReadonlySet<string>;
}

const estan = ({ sueltas }: Vocabulario, ...unas: readonly string[]): boolean =>
  unas.every((una) => sueltas.has(una.toLowerCase()));

const estaEntera = ({ palabras }: Vocabulario, { antes, detras }: Corte): boolean =>
  palabras.has((antes + detras).toLowerCase());

/**
 * «hard- und software», «pre- y postoperatorio», «platform- and architecture-dependent»: le falta lo que lleva la otra, y no se
 * pega a nada. Ninguna palabra se parte por delante de su última letra.
 */
export const LE_FALTA_LO_DE_LA_OTRA = /^(?:und|and|oder|[yeou])$/;
const PUEDE_FALTARLE = /^(?:or|en|of|et|ou)$/;
/** De «sub- or superscripts»: no salen sueltas, y ninguna palabra se parte por detrás de una y delante de «or». */
const PREFIJO = /^(?:sub|super|pre|post|inter|intra|micro|macro|mono|multi)$/i;

const quedaAMedias = (vocabulario: Vocabulario, { antes, detras, siguiente }: Corte): boolean =>
  siguiente === " " &&
  ((LE_FALTA_LO_DE_LA_OTRA.test(detras) && antes.length + detras.length > 2) || // no «el plano x-y»
    (PUEDE_FALTARLE.test(detras) && (PREFIJO.test(antes) || (antes.length > 3 && estan(vocabulario, antes)))));

const SIGLAS = /^\p{Lu}{2,5}$/u;

/** «state-of-the-art», «SQL-DML»: la que ya lleva otro, o la de dos siglas. */
function esCompuesta(vocabulario: Vocabulario, corte: Corte): boolean {
  const { antes, ultima, detras, siguiente } = corte;
  const llevaOtro = siguiente === "-" || ultima !== antes || [antes, detras].every((mitad) => SIGLAS.test(mitad));
  return (
    (ultima.length === 1 && (detras.length < 3 || !estaEntera(vocabulario, corte))) || // no «j-modeltest»
    (ultima !== antes && /\d/.test(siguiente)) || // «i386-unknown-netbsdelf1.6»
    (detras === "t" && siguiente === "-") || // «existe-t-il»
    (llevaOtro &&
      detras !== "s" &&
      estan(vocabulario, detras) &&
      (ultima.length > 3 || estan(vocabulario, ultima)) &&
      !estan(vocabulario, ultima + detras))
  );
}

/** «OS-dependent» y «ARN-m», no «GNUstep». */
const vaTrasUnaSigla = (vocabulario: Vocabulario, corte: Corte): boolean =>
  SIGLAS.test(corte.ultima) && /^\p{Ll}(?:\p{Ll}{2}|$)/u.test(corte.detras) && !estaEntera(vocabulario, corte);

/** En catalán y en portugués, los pronombres de detrás del verbo llevan guion: «fer-ho», «assegureu-vos». */
const PRONOMBRE = /^(?:me|te|se|lo|la|los|les|li|lhe|ne|hi|ho|nos|vos)$/i;
const CON_PRONOMBRE = /\p{L}[runtê]-(?:se|lo|la|los|les|hi|ho|vos)$/u;

const esPronombre = ({ antes, detras }: Corte): boolean => PRONOMBRE.test(detras) && /[runtê]$/.test(antes);

/** Lo más que suele quedar debajo de una palabra que se parte: «-ciones», «-mente». */
const FINAL_DE_PARTIDA = 6;

/**
 * Si un documento escribe «rule-based» y «text-based», y casi nada que acabe en «based» sin su guion, «table-based» también lo
 * lleva; y lo mismo por delante, con «log-likelihood» y «log-density».
 */
function conSusIguales(
  palabras: ReadonlyMap<string, number>,
): (antes: string, detras: string, estaSuelta: boolean) => boolean {
  const deLaMitad = new Map<string, number>();
  const sumar = (mitad: string) => deLaMitad.set(mitad, (deLaMitad.get(mitad) ?? 0) + 1);
  for (const palabra of palabras.keys()) {
    const guion = palabra.indexOf("-");
    if (guion === -1) continue;
    sumar(palabra.slice(0, guion + 1));
    sumar(palabra.slice(palabra.lastIndexOf("-")));
  }
  const finales = new Set([...palabras.keys()].map((palabra) => palabra.slice(-3)));
  /** «debian-» «doc»; no «multi-» «ple», aunque haya «multi-user», ni «read-» «ing», que acaba como otras. */
  const puedeSerOtra = (antes: string, detras: string) =>
    detras.length === 3 && palabras.has(antes) && !finales.has(detras);
  const vistas = new Map<string, boolean>();
  const vaConGuion = (mitad: string, letras: string, bastan: number, estaEn: (palabra: string) => boolean) => {
    const cuantas = deLaMitad.get(mitad) ?? 0;
    if (cuantas < bastan) return false;
    if (!vistas.has(mitad)) {
      const pegadas = [...palabras.keys()].filter(
        (una) => una.length > letras.length + 2 && !una.includes("-") && estaEn(una),
      );
      vistas.set(mitad, pegadas.length < cuantas);
    }
    return vistas.get(mitad)!;
  };
  return (antes, detras, estaSuelta) => {
    // «gnustep-back» lo lleva como «gnustep-base», aunque «back» no salga suelta. Con una sola igual, «check-ing» es una partida.
    const bastan = estaSuelta || detras.length > FINAL_DE_PARTIDA ? 1 : 2;
    if (!estaSuelta && detras.length < 4 && !puedeSerOtra(antes, detras)) return false;
    return (
      (antes.length > (estaSuelta ? 2 : 3) && vaConGuion(`${antes}-`, antes, bastan, (una) => una.startsWith(antes))) ||
      // «Lifetime» y «keyword» van sin guion aunque haya «run-time» y «two-word».
      (estaSuelta && detras.length > 4 && vaConGuion(`-${detras}`, detras, 2, (una) => una.endsWith(detras)))
    );
  };
}

/** Las partidas que el documento escribe en otro sitio en dos palabras, como «frequency domain»: no son una sola. */
function partidasEnDos(partidas: readonly string[], escrito: string): ReadonlySet<string> {
  // oxlint-disable-next-line no-control-regex
  const buscadas = new Set(partidas.map((una) => una.replace(/[-\u007f\u00ad]\n?/, " ")));
  const seguidas = escrito.matchAll(/(?<!\p{L})(\p{L}{4,})(?=\s(\p{L}{4,}))/gu);
  return new Set(Array.from(seguidas, ([, una, otra]) => `${una} ${otra}`).filter((dos) => buscadas.has(dos)));
}

/** Las que ningún sitio del documento escribe enteras, si son como otras que llevan el suyo. */
function comoOtras(vocabulario: Vocabulario, partidas: readonly string[], escrito: string): (corte: Corte) => boolean {
  const tieneIguales = conSusIguales(vocabulario.palabras);
  const enDos = partidasEnDos(partidas, escrito);
  const sonDos = dosPalabras(vocabulario.palabras);
  return (corte) => {
    const { antes, ultima, detras, siguiente } = corte;
    const [una, otra] = [ultima.toLowerCase(), detras.toLowerCase()];
    return (
      !estaEntera(vocabulario, corte) &&
      (suelenLlevarGuion(antes, detras) ||
        enDos.has(`${una} ${otra}`) ||
        (ultima === antes && siguiente !== "-" && sonDos(una, otra)) ||
        tieneIguales(una, otra, estan(vocabulario, detras)))
    );
  };
}

/** El que hace muchos manuales también parte las palabras que van en letra de máquina. */
const PARTE_TODAS = /^Apache FOP/;

/** Una orden de LaTeX no lleva guiones: «\renewcom-» «mand». La carpeta de «C:\mis-» «gatos», sí. */
const ORDEN_PARTIDA = /(?:^|[\s([{"'`“‘])\\\p{L}+-$/u;

/** Lo que se parte por un guion en letra de máquina, donde es suyo, si al documento no se le ve partir en ella ninguna palabra. */
function guionesDeMaquina(
  lineas: readonly LineaDePdf[],
  palabras: ReadonlyMap<string, number>,
  programa: string,
): (antes: string, detras: string) => boolean {
  const cortes = cortesDeMaquina(lineas).flatMap(([deEncima, linea]) => {
    const final = deEncima.slice(-UN_RENGLON);
    const [antes, detras] = [/[\p{L}-]+(?=-$)/u.exec(final), /^\p{L}+/u.exec(linea)];
    return antes && detras ? [{ mitades: [antes[0], detras[0]], esOrden: ORDEN_PARTIDA.test(final) }] : [];
  });
  const parteAlguna = cortes.some(({ mitades, esOrden }) => esOrden || palabras.has(mitades.join("").toLowerCase()));
  const nombres = new Set(
    parteAlguna || PARTE_TODAS.test(programa) ? [] : cortes.map(({ mitades }) => mitades.join("-")),
  );
  return (antes, detras) => nombres.has(`${antes}-${detras}`);
}

/** Un navegador o un procesador de textos, que no parten las palabras si no se les pide. */
export const NO_ES_DE_TEX = /^Skia|Office|Microsoft/;
/** De las que se parten en un documento largo, las que también están enteras. */
const PARTE_ENTERAS = 0.1;
/** Un navegador al que sí se le pide parte muchas más: en éste hasta «apr-util» lleva su guion, aunque también haya «aprutil». */
const PARTIDAS_POR_RENGLON = 0.02;

/** Si el programa que hizo el documento no parte las palabras, y todos los guiones son suyos. */
function noParteNinguna(
  programa: string,
  partidas: readonly string[],
  palabras: ReadonlyMap<string, number>,
  renglones: number,
): boolean {
  // oxlint-disable-next-line no-control-regex
  const esDeUnaPalabra = (una: string) => /[\u007f\u00ad]\n/.test(una) || palabras.has(una.replace(/-\n|\u00ad/, ""));
  const sonPocas = programa.startsWith("Skia") && partidas.length < PARTIDAS_POR_RENGLON * renglones;
  return (
    NO_ES_DE_TEX.test(programa) &&
    (sonPocas || partidas.filter(esDeUnaPalabra).length <= PARTE_ENTERAS * partidas.length)
  );
}

// oxlint-disable-next-line no-control-regex
const MITADES = /(?<!\p{L})\p{L}+(?:[-\u007f\u00ad]\n|\u00ad)\p{L}+/gu;
/** La que acaba su columna: lo que la sigue está en otra. */
// oxlint-disable-next-line no-control-regex
const PRIMERA_MITAD = /(?<![\p{L}-])\p{L}+[-\u007f\u00ad]$/gmu;

/**
 * Devuelve su guion a las palabras que se partieron por él: las que lo llevan en el resto del documento, como
 * «teórico-práctico», las que llevan otro, como «state-of-the-art», las de dos siglas, como «SQL-DML», y los verbos con su
 * pronombre. Y a todas, si el programa que hizo el documento no las parte.
 */
export function guionesDelDocumento(lineas: readonly LineaDePdf[], programa = ""): (texto: string) => string {
  const seguido = lineas.map(({ texto }) => texto.toLowerCase()).join("\n");
  const escrito = seguido.replace(MITADES, "").replace(PRIMERA_MITAD, "");
  const partidas = seguido.match(MITADES) ?? [];
  const palabras = contar(escrito.match(/\p{L}+(?:-\p{L}+)*/gu) ?? []);
  const vocabulario = { palabras, sueltas: new Set(escrito.match(/\p{L}+/gu)) };
  const vecesSin = (una: string) => palabras.get(una.replaceAll("-", "")) ?? 0;
  const conGuion = new Set(
    [...palabras].flatMap(([una, veces]) => (una.includes("-") && veces > vecesSin(una) ? [una] : [])),
  );
  const llevanPronombre = [...conGuion].filter((una) => CON_PRONOMBRE.test(una)).length > 1;
  const sonSuyos = noParteNinguna(programa, partidas, palabras, lineas.length);
  const esComoOtras = comoOtras(vocabulario, partidas, escrito);
  const esDeMaquina = guionesDeMaquina(lineas, palabras, programa);
  const conSusNombres = nombresDelDocumento(lineas);
  const lleva = (corte: Corte) =>
    sonSuyos ||
    conGuion.has(`${corte.antes}-${corte.detras}`.toLowerCase()) ||
    (llevanPronombre && esPronombre(corte)) ||
    esCompuesta(vocabulario, corte) ||
    vaTrasUnaSigla(vocabulario, corte) ||
    esDeMaquina(corte.antes, corte.detras) ||
    esComoOtras(corte);
  return (texto) =>
    conSusNombres(texto).replace(
      /\u00ad(?<=([\p{L}-]+)\u00ad)(\p{L}+)(?=([-\d ]?))/gu,
      (_, antes: string, detras: string, siguiente: string) => {
        const corte = { antes, ultima: antes.slice(antes.lastIndexOf("-") + 1), detras, siguiente };
        if (quedaAMedias(vocabulario, corte) && !estaEntera(vocabulario, corte)) return `- ${detras}`;
        return lleva(corte) ? `-${detras}` : detras;
      },
    );
}

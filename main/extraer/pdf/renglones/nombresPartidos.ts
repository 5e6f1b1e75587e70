import type { LineaDePdf } from "./linea.ts";

/** Va por donde se partió un nombre, si puede que lo que hay ahí, un espacio o un guion, no sea suyo. */
export const EN_DUDA = "\u00ad";

/** Un nombre puede partirse por uno de sus signos: «fl_do_» «forms()», «std::» «vector», «--prefix=» «/usr». */
const POR_SU_SIGNO =
  /[\p{L}\d][_/=]\n[\p{L}\d]|[\p{L}\d]=\n[./~]|[\p{L}\d]_\n[_[]|\S::\n\p{L}|[.~]\/\n[.\p{L}]|[\p{L})][.:]\n\p{Ll}{2}|[\p{L}\d]\n[_/.:=][\p{L}\d]/u;
/** Y una orden, por el que lleva delante: «--» «version-lib», «\» «title». */
const POR_EL_DE_DELANTE = /(?:^|[\s([“”"'‘’/])(?:--?\n\[?|-\n-|[_\\]\n)\p{L}/u;
/** La de una orden puede haberse cambiado por una raya, que en una frase va suelta: «–» «x_axis_scale». */
const POR_SU_RAYA = /^–\n\p{L}+_\p{L}/u;
/** Un método va detrás de su clase, «Comm.» «Disconnect», «AUnit.Utils.» «Gen_Alloc», y también así acaban muchas frases. */
const POR_SU_CLASE = /^\(?(?:\p{Lu}[\p{L}\d_]+\.)+\n\p{Lu}\p{Ll}{2}$/u;
/** Y también detrás del módulo en el que está: «whoosh.qparser.» «SequencePlugin». */
const POR_SU_MODULO = /^\W?\p{L}[\p{L}\d]*[._][\p{L}\d_.]+\.\n\p{Lu}\p{Ll}{2}$/u;
/** «--no» «-fading-openclose»: hay quien baja el guion con lo que sigue. */
const POR_SU_GUION = /^\W?--\p{L}[\p{L}\d-]*\n-\p{L}{2}/u;
/** Ninguna opción se llama sólo así. */
const OPCION_A_MEDIAS = /^\W?--(?:no|disable|enable|with|without)$/;
/** Hay manuales que parten los de un programa por cualquier letra, y sin guion: «runAb» «soluteCN», «mi» «nor_freq». */
const POR_UNA_LETRA = /[\p{L}\d]\n\p{L}/u;
const DE_UN_PROGRAMA = /\p{L}\p{Ll}\p{Lu}|\p{Lu}{2}\p{Ll}|[\p{L}\d]_|_[\p{L}\d]|\p{L}{2}(?:[/.]|::)\p{L}{2}/u;

/** Si lo último de un renglón y lo primero del de debajo pueden ser un solo nombre. */
export function puedeSerUnNombre(antes: string, linea: string): boolean {
  const ultima = antes.slice(antes.lastIndexOf(" ") + 1);
  const corte = `${antes.slice(-3)}\n${linea.slice(0, 2)}`;
  return (
    [POR_SU_SIGNO, POR_EL_DE_DELANTE].some((forma) => forma.test(corte)) ||
    [POR_SU_RAYA, POR_SU_GUION].some((forma) => forma.test(`${ultima}\n${linea}`)) ||
    [POR_SU_CLASE, POR_SU_MODULO].some((forma) => forma.test(`${ultima}\n${linea.slice(0, 3)}`)) ||
    (POR_UNA_LETRA.test(corte) && DE_UN_PROGRAMA.test(`${ultima} ${/^\S*/.exec(linea)![0]}`))
  );
}

/** Sin los paréntesis, las comillas ni los puntos que tenga alrededor. */
const sinBordes = (palabra: string): string =>
  palabra.replace(/^[([{<"'“‘«]+|(?<![)\]}>"'”’»(.,;:!?])[)\]}>"'”’»(.,;:!?]+$/g, "").toLowerCase();

/** Nada se llama así: «las que empiezan por canl_» «y las demás», «the prefix IO_» «before its name». */
const PALABRITA =
  /^(?:an?d?|the|or|is|are|in|to|for|with|as|of|on|by|at|from|before|after|that|which|when|can|must|[yoeu]|el|las?|los?|en|de|es|con|para|por|que|se)$/i;

export const contar = (palabras: readonly string[]): ReadonlyMap<string, number> => {
  const veces = new Map<string, number>();
  for (const palabra of palabras) veces.set(palabra, (veces.get(palabra) ?? 0) + 1);
  return veces;
};

/** «ContractibleSubcomplex»: en uno de tantas palabras seguidas, la mayúscula de detrás del corte es de otra más. */
const DE_TRES_PALABRAS = /(?:\p{Lu}\p{Ll}+){3}/u;
/** «FFMS_GetTrack-» «Type»: los que llevan una raya baja delante de varias palabras seguidas no llevan guiones. */
const SIN_GUIONES = /_(?:(?:\p{Lu}\p{Ll}+){2}-|\p{Lu}\p{Ll}+-\p{Lu}\p{Ll}+\p{Lu})/u;
/** «convert-» «ToGFA.py»: ningún nombre empieza por lo que une sus dos palabras. */
const UNE_DOS_PALABRAS = /^(?:To|From|By|With)\p{Lu}/u;

/** De «xmlNodePtr», «xmlNode»: puede estar partido el nombre que otros más largos llevan delante. */
const principiosDe = (texto: string): readonly string[] =>
  (texto.match(/[\p{L}\d]+/gu) ?? []).flatMap((palabra) => {
    const partes = palabra.split(/(?<=\p{Ll})(?=\p{Lu})/u);
    return partes.slice(2).map((_, i) => partes.slice(0, i + 2).join(""));
  });

/** Una clave escrita en letras tiene miles de mayúsculas. */
const LARGO_DE_NOMBRE = 80;

/**
 * «cambiar-» «ACEvento» es uno solo si los demás son «borrarACEvento» y «sumarACEvento», o si a «cambiar» se le pegan otras palabras, y
 * lo de debajo nunca sale suelto: «no-» «JavaScript» son dos.
 */
function comoSusIguales(textos: readonly string[]): (antes: string, detras: string) => boolean {
  const [sueltas, principios, finales] = [new Set<string>(), new Set<string>(), new Set<string>()];
  for (const [i, texto] of textos.entries()) {
    const sinLaPartida = textos[i - 1]?.endsWith("-") ? texto.replace(/^[\p{L}\d_]+/u, "") : texto;
    for (const palabra of sinLaPartida.match(/[\p{L}\d_]+/gu) ?? []) {
      sueltas.add(palabra);
      if (palabra.length > LARGO_DE_NOMBRE) continue;
      for (const { index } of palabra.matchAll(/(?<=\p{Ll})(?=\p{Lu})/gu)) {
        principios.add(palabra.slice(0, index));
        finales.add(palabra.slice(index));
      }
    }
  }
  return (antes, detras) =>
    /^\p{Ll}+$/u.test(antes) &&
    /\p{Ll}\p{Lu}|\p{Lu}{2}\p{Ll}/u.test(detras) &&
    !sueltas.has(detras) &&
    (principios.has(antes) || finales.has(detras));
}

/** Quita su guion a los que se parten por delante de una mayúscula, si el documento no lo lleva en otro sitio. */
function conSuGuion(textos: readonly string[]): (texto: string) => string {
  const escritas = textos.flatMap((texto) => [
    // «franchise» también está entera en «www.mediation-franchise.com».
    ...(texto.match(/[\p{L}\d_]+(?:-[\p{L}\d_]+)*/gu) ?? []).flatMap((una) =>
      una.includes("-") ? [una, ...una.split("-")] : una,
    ),
    ...principiosDe(texto),
  ]);
  // De «Archiv-» «Datei», «Archivdatei» no dice nada: en una sola palabra no llevaría esa mayúscula.
  const [tal, enMinusculas] = [contar(escritas), contar(escritas.map((una) => una.toLowerCase()))];
  const loQueSobra = (antes: string, detras: string) => {
    const [sin = 0, con = 0] = [antes + detras, `${antes}-${detras}`].map((una) =>
      /^\p{Lu}/u.test(detras) ? tal.get(una) : enMinusculas.get(una.toLowerCase()),
    );
    return sin - con;
  };
  const esComoOtros = comoSusIguales(textos);
  return (texto) =>
    texto.replace(/-\u00ad(?<=([\p{L}\d_]+)-\u00ad)(\p{L}[\p{L}\d_]*)/gu, (_, antes: string, detras: string) => {
      // De una dirección, «…/xm-» «l_starlet/», puede que sólo se conozca la palabra partida.
      const sobra =
        loQueSobra(antes, detras) || loQueSobra(/(?<!\p{L})\p{L}*$/u.exec(antes)![0], /^\p{L}*/u.exec(detras)![0]);
      const esSeguido =
        sobra === 0 &&
        /\p{Ll}$/u.test(antes) && // «HLD-TrustedComputingReference» lleva el suyo
        (UNE_DOS_PALABRAS.test(detras) ||
          SIN_GUIONES.test(`${antes}-${detras}`) ||
          esComoOtros(antes, detras) ||
          [antes, detras].some((mitad) => DE_TRES_PALABRAS.test(mitad)));
      return sobra > 0 || esSeguido ? detras : `-${detras}`;
    });
}

/**
 * De un nombre partido por una letra, «PW» «MEnrich.Human», se conoce la palabra si el documento la escribe entera en otro
 * sitio, y si no son dos: en «DocBook» «V5», las dos están también en medio de un renglón.
 */
function palabrasPartidas(textos: readonly string[]): (antes: string, detras: string) => boolean {
  const [todas, deDelante, deDetras] = [new Set<string>(), new Set<string>(), new Set<string>()];
  for (const texto of textos) {
    const trozos = texto.split(/\s+/);
    for (const [i, trozo] of trozos.entries()) {
      for (const palabra of trozo.match(/[\p{L}\d’']+/gu) ?? []) {
        todas.add(palabra);
        if (i < trozos.length - 1) deDelante.add(palabra);
        if (i > 0) deDetras.add(palabra);
      }
    }
  }
  return (antes, detras) => {
    const [una, otra] = [/(?<![\p{L}\d’'])[\p{L}\d’']+$/u.exec(antes), /^[\p{L}\d]+/u.exec(detras)];
    return Boolean(una && otra) && todas.has(una![0] + otra![0]) && !(deDelante.has(una![0]) && deDetras.has(otra![0]));
  };
}

const esDeMaquina = ({ piezas }: LineaDePdf): boolean =>
  Boolean(piezas?.every((pieza) => pieza.fija || !/\p{L}/u.test(pieza.texto)));

/** «a -» «b» es una resta, y «-» «lm», o «cc -g -» «lm», una opción. */
const ES_UNA_RESTA = /(?<!(?:^|\s)-\S+)\s-$/;

/**
 * Cada renglón que acaba con un nombre en letra de máquina, dentro de una frase, y el de debajo, que empieza en la misma. En un
 * texto escrito todo a máquina, «e.g.» y «y/o» son lo que en cualquier otro.
 */
export const cortesDeMaquina = (lineas: readonly LineaDePdf[]): readonly (readonly [string, string])[] =>
  lineas.slice(1).flatMap((linea, i) => {
    const [deEncima, ultima] = [lineas[i]!, lineas[i]!.piezas?.at(-1)];
    const vanEnElla = ultima?.fija && linea.piezas?.[0]?.fija;
    if (!vanEnElla || ES_UNA_RESTA.test(ultima.texto.trim())) return [];
    const esProsa = deEncima.texto.includes(" ") && lineas.slice(Math.max(0, i - 1), i + 1).every(esDeMaquina);
    return esProsa ? [] : [[deEncima.texto, linea.texto] as const];
  });

/** En esa letra no se parte ninguna palabra, ni acaba una frase, y el signo por el que se corta es de un nombre. */
function nombresDeMaquina(lineas: readonly LineaDePdf[]): (antes: string, detras: string) => boolean {
  const cortes = new Set(
    cortesDeMaquina(lineas).map(([antes, detras]) => `${/\S*$/.exec(antes)![0]}\n${/^\S*/.exec(detras)![0]}`),
  );
  return (antes, detras) => /(?:[./=_-]|::)$/.test(antes) && cortes.has(`${antes}\n${detras}`);
}

/** Quita su espacio a los nombres partidos que el documento escribe enteros en otro sitio, y el guion a los que no lo llevan. */
export function nombresDelDocumento(lineas: readonly LineaDePdf[]): (texto: string) => string {
  const textos = lineas.map(({ texto }) => texto);
  const palabras = new Set(textos.flatMap((texto) => texto.replace(/_$/, "").split(/\s+/).map(sinBordes)));
  const nombres = [...palabras].filter((palabra) => /[_/.:=-]/.test(palabra));
  const clases = new Set(nombres.map((nombre) => nombre.slice(0, nombre.indexOf(".") + 1)));
  const funciones = new Set(textos.flatMap((texto) => texto.match(/(?<!\w)\p{Lu}\w+(?=\(\))/gu) ?? []));
  const esDeSuClase = (antes: string, detras: string) =>
    antes.endsWith(".") && funciones.has(detras) && clases.has(sinBordes(`${antes}.`) + ".");
  const acabanEnRaya = nombres.some((nombre) => /[\p{L}\d]_$/u.test(nombre));
  const esUnaPartida = palabrasPartidas(textos);
  const estaEntero = (antes: string, detras: string) =>
    POR_UNA_LETRA.test(`${antes.slice(-1)}\n${detras[0]}`)
      ? esUnaPartida(antes, detras)
      : palabras.has(sinBordes(antes + detras));
  const sinSuGuion = conSuGuion(textos);
  const esUnoDeMaquina = nombresDeMaquina(lineas);
  const unir = (antes: string, detras: string) => {
    if (PALABRITA.test(detras)) return `${antes} ${detras}`;
    const ultima = antes.slice(antes.lastIndexOf(" ") + 1);
    const sigue = /^(?:\p{Lu}+|[^\p{Lu}]*|\S*_\S*)$/u.test(detras.replace(/\P{L}+$/u, ""));
    const estaPartido = (ultima.endsWith("_") && sigue && !acabanEnRaya) || OPCION_A_MEDIAS.test(ultima);
    const esUno =
      estaPartido || esDeSuClase(ultima, detras) || esUnoDeMaquina(ultima, detras) || estaEntero(ultima, detras);
    return antes + (esUno ? "" : " ") + detras;
  };
  // Uno muy largo puede ocupar más de dos renglones de una celda.
  return (texto) =>
    sinSuGuion(texto).replace(/(?<!\S)\S+(?:\u00ad \S*[^\s\u00ad])+/g, (seguidas) =>
      seguidas.split(`${EN_DUDA} `).reduce(unir),
    );
}

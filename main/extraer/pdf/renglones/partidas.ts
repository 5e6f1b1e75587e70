import { dosPalabras, SIEMPRE_PEGADAS } from "./dosPalabras.ts";
import type { LineaDePdf } from "./linea.ts";
import { contar, cortesDeMaquina, EN_DUDA, nombresDelDocumento, puedeSerUnNombre } from "./nombresPartidos.ts";

/** Muchos PDF de LaTeX tienen para partir palabras un guion aparte, el 7f; otros, el guion blando. */
// oxlint-disable-next-line no-control-regex
export const PARTIDA = /\p{L}[-\u007f\u00ad]\n\p{Ll}|\p{Lu}{2}[-\u007f\u00ad]\n\p{Lu}{2}/u;

/**
 * Un guion detrás de una cifra o delante de una mayúscula no parte una palabra: «X11-» «forwarding», «Jean-» «Paul»; ni el
 * de unas páginas, unas horas o un modelo, «10:20–» «11:15», «M–» «30», el que sigue a un signo, «l∞-» «norm», o el de una
 * flecha, «USB-» «>UART».
 */
const GUION_SUYO = /[\p{L}\d)\]}>"”’»∞~]-\n[\p{L}\d]|[\p{L}\d]-\n[<>]|\s-\n>\s|[\p{Lu}\d]–\n\d/u;
/** En un nombre escrito todo seguido sí puede partirla: «MatGroupZ-» «Class», «geno-» «PlotR». */
const GUION_DE_NOMBRE = /\p{L}-\n\p{Lu}/u;

/** El chino y el japonés no separan las palabras, y parten el renglón por donde toca. */
const SIN_ESPACIOS = /[\u3001-\u30ff\u4e00-\u9fff\uff0c]\n[\u3001-\u30ff\u4e00-\u9fff]/;

/** Una dirección de internet se parte por uno de sus signos, y sigue debajo: «https://www.debian.org/» «intro/free.html». */
const DIRECCION = /(?:https?|ftp):\/\/(?:\S*[/.?#])?$/;
const SIGUE_LA_DIRECCION =
  /^(?!www\.|and\/or|\S*@)(?:[\w~∼%-]{2,}(?:[./_=][\w(]|\/)|\w+(?:(?:-\p{Lu}\w+)+|(?:-\w+){2})|(?:com|org|net|edu|html?|pdf)\b)/u;
/** El signo puede haber bajado con lo que sigue: «https://www.gnu» «.org/software», «https:» «//www.gnu.org». */
const DIRECCION_SIN_SU_SIGNO = /(?:https?|ftp):(?:\/\/\S*\w\n(?:\.\p{Ll}|[?#&=%/]\w)|\n\/\/)/u;
/** Ninguna acaba en «@» ni en su primer punto: «ana@» «uni.es», «www.ine.» «es», «www.bloctel.» «gouv.fr». */
const DIRECCION_SIN_SU_FINAL = /\w@\n\w[\w-]*\.\p{Ll}{2}|(?:www\.|\w@)[\w-]+\.\n\p{Ll}{2}/u;
/** Con estos no acaba ninguna, ni la de un correo, y el guion no es el de una palabra partida: «infinitum-» «aug14». */
const DIRECCION_A_MEDIAS = /(?:(?:https?|ftp):\/\/|www\.|doi:10\.)[^\s>]*[=&_%-]$|doi:10\.\d+\/$|\w@[\w.-]*\w-$/;
/** «(visitada el 3 de mayo)» ya no es de la dirección, aunque ésta acabe en un guion porque se salía de la página. */
const ABRE_UN_INCISO = /^\(\p{L}+ /u;

/** Delante de lo que sigue a una dirección partida por donde no lo dice ningún signo: «…/quie» «n-es». */
export const SIGUE_PEGADA = "\u2060";

/** El identificador de un objeto, que son muchos números seguidos: «1.2.276.0.7230010.» «18030.91». */
const NUMERO_DE_NUMEROS = /^\D?(?:\d+\.){5,}\n\d+\.\d/;

/** Doxygen parte los nombres por cualquier sitio, y lo dice con una flecha. */
const FLECHA_DE_CORTE = /\S↩$/;

/** Sphinx la pone delante de lo que sigue y, si ahí había un espacio, lo dibuja al final del renglón de encima. */
export const FLECHA_DE_SPHINX = "˓→";

/** La de un nombre de programa que se parte en medio de una frase: «tabla.» «↪ lee()». */
const FLECHA_DE_LATEX = /^↪ ?→? ?(?=\S)/;
const TRAS_SU_SIGNO = /[\p{L}\d)\]][.:/_=([-]+$/u;

/** Con ese «␣» detrás de su flecha, que es donde se ve al unirlos. */
export const conElEspacioDelCorte = (lineas: readonly LineaDePdf[]): readonly LineaDePdf[] =>
  lineas.map((linea, i) =>
    linea.texto.startsWith(FLECHA_DE_SPHINX) && /[\s␣]$/.test(lineas[i - 1]?.piezas?.at(-1)?.texto ?? "")
      ? { ...linea, texto: linea.texto.replace(FLECHA_DE_SPHINX, "$&␣") }
      : linea,
  );

/**
 * «y/» «o», «doc/» «pdftex/manual.pdf», «logo=head/» «body», «./» «una_orden», «/bin:/» «usr/bin», «/usr/» «bin:/bin»; tras «la
 * carpeta doc/» puede seguir la frase.
 */
const TRAS_LA_BARRA =
  /\w:\/\n[\w-]+\/\w|\w\/\n[\w-]+:+\/\w|^(?:y|and|los?|las?|el|él|ella|un)\/\n\p{L}|[\p{L}\d]\/\n[\w-]+[/.]\w|^\w+=\w+\/\n\p{Ll}|^\.{1,2}\/\n\w+[_./-]\w/iu;
/** «en /» «usr/bin»: la raíz sigue en su carpeta. La barra suelta de «DOS /» «CP/M86» separa dos nombres. */
const TRAS_LA_RAIZ = /^[("'`‘“]*\/\n(?!\p{Lu}{2})[\w-]+\/\w/u;
/** «TEXMF/doc» «/latex/example», «ejemplo\» «tesis.tex»: una carpeta que no empieza en la raíz sigue en la de debajo. */
const SIGUE_LA_CARPETA = /^\p{L}[\w.-]*(?:\/[\w.-]+)+\n\/\w|[\p{L}\d]\\\n[\w-]+[.\\]\p{L}/u;
/** «\title{» «La célula}», «system.time(» «res)»: entre un nombre y lo que abre no hay espacio, y detrás tampoco. */
const TRAS_ABRIR = /[\p{L}\d)\]}][([{]\n[\p{L}\d"'\\<]/u;
/** Para LaTeX, «C++» se puede partir detrás de la letra. Lo que une dos listas, «xs ++ ys», lleva sus espacios. */
const C_MAS_MAS = /(?<![\p{L}\d])C\n\+\+/u;
/** Y «PistaDeAudio::abrir», entre sus dos puntos; en «con dos puntos:» «:quit», cada uno es de lo suyo. */
const ENTRE_SUS_DOS_PUNTOS = /(?<=(?:\p{Ll}\p{Lu}|_|::|^\W?std)[\p{L}\d]*):\n:\p{L}/u;
/** «-mmx -» «sse -sse2»: entre dos opciones hay otra, y no una resta. */
const ENTRE_OPCIONES = / -\p{L}[\w-]+ -\n\p{L}\S* -\p{L}/u;
/** Lo que hay que mirar de lo de antes, que puede ser un párrafo de muchas páginas. */
const UN_RENGLON = 80;
/** «Mem+ Cycle- Snoop-» «Stepping-»: lo que cada cosa tiene o no tiene no parte ninguna palabra; «Na+ y Cl- se diso-» «cian», sí. */
const SI_LO_TIENE = /\p{L}\+ .*\p{L}- .*\p{L}-\n\p{L}+[+-](?: |$)/u;
/** Un manual parte «MAX_NOMBRE_LARGO» o «borde_de_abajo» detrás de cualquier «_»; «los que empiezan por str_» puede seguir. */
const NOMBRE_CON_GUION_BAJO = /[\p{L}\d]_\n(?:[\p{Lu}\d]{2}|[\p{L}\d]+_[\p{L}\d])/u;
/** «‘-» «q’», «[--» «todo]»: lo que abre una comilla, un corchete o un paréntesis no es un inciso. */
const OPCION_ABIERTA = /^["'`‘“[(]+--?\n\p{L}/u;
/** Un número muy largo sigue debajo de la barra que lo corta; la de «fotos\2020\» es suya. */
const NUMERO_CORTADO = /\d{9}\\\n\d/;
/** Una ruta más larga que su renglón se corta por cualquier letra: «…/Debug/calculadora.li» «b». */
const RUTA_CORTADA = /^(?=\S*\/)\S{60,}\.\p{Ll}{1,2}\n[b-df-hj-np-tv-xz]{1,2}$/u;

/** Los puntos de un índice que llevan a una página. */
const GUIA = /^(?:\.{4} |(?:\. ){2,})(?=\d)/;

/** Una orden que no cabe sigue debajo de su «\»: copiada en un solo renglón, ya no haría lo mismo. */
export const sigueLaOrden = (antes: string, linea: string): boolean =>
  antes.endsWith(" \\") && /^[|<>]|(?:^|\s)[–-]{1,2}\p{L}/mu.test(`${antes}\n${linea}`);

/**
 * Una palabra partida a final de línea vuelve a ser una: cortada en dos no se encontraría al buscarla. Por dónde iba el
 * corte queda apuntado con un guion blando, por si el guion era suyo.
 */
export function unirLineas(antes: string, linea: string): string {
  if (linea.startsWith(SIGUE_PEGADA)) {
    // El guion puede ser el de una palabra partida.
    const resto = linea.slice(SIGUE_PEGADA.length);
    return antes.endsWith("-") ? unirLineas(antes, resto) : antes + resto;
  }
  if (!antes) return linea;
  // Los puntos que llevan a su página pueden empezar en el renglón de encima.
  if (GUIA.test(linea)) return `${antes.replace(/(?: \.+)+$/, "").trimEnd()} ${linea.replace(GUIA, ".... ")}`;
  if (linea.startsWith(FLECHA_DE_SPHINX)) {
    return antes.replace(/␣$/, "") + linea.slice(FLECHA_DE_SPHINX.length).replace(/^␣/, " ");
  }
  if (FLECHA_DE_LATEX.test(linea)) {
    return antes + (TRAS_SU_SIGNO.test(antes) ? "" : " ") + linea.replace(FLECHA_DE_LATEX, "");
  }
  // Lo tachado sigue en el renglón de debajo.
  if (antes.endsWith("~~") && linea.startsWith("~~")) return unirLineas(antes.slice(0, -2), linea.slice(2));
  const ultima = antes.slice(antes.lastIndexOf(" ") + 1);
  const sigueLaDireccion =
    DIRECCION.test(ultima) && (SIGUE_LA_DIRECCION.test(linea) || (ultima.startsWith("<") && /^[^\s<>]+>/.test(linea)));
  if (sigueLaDireccion || DIRECCION_SIN_SU_SIGNO.test(`${ultima}\n${linea.slice(0, 2)}`)) return antes + linea;
  if (DIRECCION_SIN_SU_FINAL.test(`${ultima}\n${linea}`)) return antes + linea;
  // LaTeX puede partir un nombre detrás de su raya baja, y el guion no es suyo.
  if (ultima.endsWith("_-") && /^[\p{L}\d_[]/u.test(linea)) return antes.slice(0, -1) + linea;
  // Y una dirección, detrás de una barra.
  if (ultima.endsWith("/-") && ultima.includes("://") && /^\w/.test(linea)) return antes.slice(0, -1) + linea;
  // Un procesador de textos las parte como a una palabra cualquiera.
  if (DIRECCION_A_MEDIAS.test(ultima) && !ABRE_UN_INCISO.test(linea)) {
    return antes + (/\p{L}-$/u.test(ultima) ? EN_DUDA : "") + linea;
  }
  if (antes.endsWith("-") && SI_LO_TIENE.test(`${antes.slice(-UN_RENGLON)}\n${linea}`)) return `${antes} ${linea}`;
  const corte = `${antes.slice(-3)}\n${linea.slice(0, 2)}`;
  if (PARTIDA.test(corte)) return `${antes.slice(0, -1)}\u00ad${linea}`;
  if (FLECHA_DE_CORTE.test(ultima) || NUMERO_CORTADO.test(`${ultima}\n${linea[0]}`)) {
    return antes.slice(0, -1) + linea;
  }
  if (GUION_DE_NOMBRE.test(corte)) return antes + EN_DUDA + linea;
  // «2-» «y 3-metilbutano».
  if (/[\d)]-$/.test(antes) && LE_FALTA_LO_DE_LA_OTRA.test(linea.split(" ", 1)[0]!)) return `${antes} ${linea}`;
  if ([GUION_SUYO, SIN_ESPACIOS, TRAS_ABRIR, C_MAS_MAS].some((patron) => patron.test(corte))) return antes + linea;
  const [seguidas, esDireccion] = [`${ultima}\n${linea}`, ultima.includes("://")];
  const esUnNombre = [
    NUMERO_DE_NUMEROS,
    NOMBRE_CON_GUION_BAJO,
    ENTRE_SUS_DOS_PUNTOS,
    OPCION_ABIERTA,
    RUTA_CORTADA,
  ].some((patron) => patron.test(seguidas));
  const entreOpciones = ENTRE_OPCIONES.test(`${antes.slice(-UN_RENGLON)}\n${linea}`);
  if (esUnNombre || entreOpciones) return antes + linea;
  const sigueLaRuta = [TRAS_LA_BARRA, TRAS_LA_RAIZ, SIGUE_LA_CARPETA].some((patron) => patron.test(seguidas));
  if (!esDireccion && sigueLaRuta) return antes + linea;
  return `${antes}${puedeSerUnNombre(antes, linea) ? EN_DUDA : ""} ${linea}`;
}

/** En catalán y en portugués, los pronombres de detrás del verbo llevan guion: «fer-ho», «assegureu-vos». */
const PRONOMBRE = /^(?:me|te|se|lo|la|los|les|li|lhe|ne|hi|ho|nos|vos)$/i;
const CON_PRONOMBRE = /\p{L}[runtê]-(?:se|lo|la|los|les|hi|ho|vos)$/u;
/** «mettez-les», «prenons-la», «dis-moi», «tornaram-se», «tornando-se»: ninguna palabra acaba así, y en español sería «tornándose». */
const TRAS_SU_VERBO =
  /\p{L}(?:ez-(?:moi|vous)|(?:ez|ons)-(?:nous|lui|leur|les?|la)|\p{L}{2}-moi|(?:[ei]z|[aei]ndo|[aei]ram|avam)-(?:se|lhes?))$/iu;

/**
 * «hard- und software», «pre- y postoperatorio», «platform- and architecture-dependent»: le falta lo que lleva la otra, y no se
 * pega a nada. Ninguna palabra se parte por delante de su última letra.
 */
const LE_FALTA_LO_DE_LA_OTRA = /^(?:und|and|oder|[yeou])$/;
const PUEDE_FALTARLE = /^(?:or|en|of|et|ou)$/;
/** De «sub- or superscripts»: no salen sueltas, y ninguna palabra se parte por detrás de una y delante de «or». */
const PREFIJO = /^(?:sub|super|pre|post|inter|intra|micro|macro|mono|multi)$/i;

const SIGLAS = /^\p{Lu}{2,5}$/u;

// oxlint-disable-next-line no-control-regex
const MITADES = /(?<!\p{L})\p{L}+(?:[-\u007f\u00ad]\n|\u00ad)\p{L}+/gu;
/** La que acaba su columna: lo que la sigue está en otra. */
// oxlint-disable-next-line no-control-regex
const PRIMERA_MITAD = /(?<![\p{L}-])\p{L}+[-\u007f\u00ad]$/gmu;

/** En inglés, lo que va delante de éstas casi nunca se les pega: «bizarre-looking». Las otras hacen una sola: «overlooking». */
const SEGUNDA =
  /^(?:based|looking|oriented|specific|dependent|independent|driven|safe|free|defined|supplied|generated|encoded|enabled|compatible|aware|friendly|like|level|readable|prone|tuned|tuning|quality|dimensional|order|purpose|term|effective|intensive|efficient|(?:in)?sensitive|threaded|separated|delimited|terminated|valued|aligned|justified|coded|shaped|speed|resolution|performance|precision|click|source|speaking|advised|funded|assisted|related|agnostic|induced|mediated|associated|derived|linked|treated|containing|binding|solving|trained|weighted|controlled|compressed|configurable|grained|sized|sided|ended|scale|strength|party|deficient|resistant|tolerant|sponsored|owned|established|performing|positive|negative|conscious|structured)$/i;
/** Y a éstas no se les pega casi nada: «self-consistent», «floating-point». «Fourteen», «threefold» y «wellness» son una. */
const PRIMERA =
  /^(?:self|well|best|worst|three|four|five|seven|eight|nine|zero|double|single|mixed|floating|user|above|high|half|cross)-(?!fold|teen|some|ness|less|ton|hood|land|way|time|name|est$|fully|tail|over|word|road|bars|wind|fire|talk|hair)\p{L}{4,}$/iu;
/** Éstas también se pegan en alemán, «Dateiformat», pero a un nombre, que empieza por mayúscula. */
const SEGUNDA_TRAS_MINUSCULA = /^\p{Ll}.*-(?:standard|formats?|interfaces?|config)$/u;
const PAREJA = /^(?:(?:compile|real|full|part)-time|rd-party|command-line|trade-offs?|top-down|bottom-up)$/i;
/** «la mezcla metano-etano»: son dos sustancias. */
const MEZCLA = /an(?:o|ol)-(?:met|et|prop|but|pent|hex|hept|oct)an(?:o|ol)$/i;
/** «badly-written»: un adverbio inglés no acaba en medio de una palabra. «analy-tics» y «apply-ing» no lo son. */
const TRAS_ADVERBIO = /\p{L}{2}[^ao]ly-\p{L}{4,}$/u;
/** «teórico-práctico»: en una sola palabra, la tilde no iría tan atrás. */
const TRAS_ESDRUJULA = /[áéíóú][^\Waeiou]{1,2}ico$/iu;
const SE_PEGA = new RegExp(
  String.raw`^(?:(?!(?:one|two|six|ten|low|now)$).{1,3}|${SIEMPRE_PEGADAS}|pluri|cua[dt]ri|tetra|hiper|uncor|immuno|sero|pseudo)$`,
  "i",
);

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

/**
 * Devuelve su guion a las palabras que se partieron por él: las que lo llevan en el resto del documento, como
 * «teórico-práctico», las que llevan otro, como «state-of-the-art», las de dos siglas, como «SQL-DML», y los verbos con su
 * pronombre. Y a todas, si el programa que hizo el documento no las parte.
 */
export function guionesDelDocumento(lineas: readonly LineaDePdf[], programa = ""): (texto: string) => string {
  const seguido = lineas.map(({ texto }) => texto.toLowerCase()).join("\n");
  const escrito = seguido.replace(MITADES, "").replace(PRIMERA_MITAD, "");
  const palabras = contar(escrito.match(/\p{L}+(?:-\p{L}+)*/gu) ?? []);
  const vecesSin = (una: string) => palabras.get(una.replaceAll("-", "")) ?? 0;
  const conGuion = new Set(
    [...palabras].flatMap(([una, veces]) => (una.includes("-") && veces > vecesSin(una) ? [una] : [])),
  );
  const llevanPronombre = [...conGuion].filter((una) => CON_PRONOMBRE.test(una)).length > 1;
  const sueltas = new Set(escrito.match(/\p{L}+/gu));
  const estan = (...unas: readonly string[]) => unas.every((una) => sueltas.has(una.toLowerCase()));
  const quedaAMedias = (antes: string, detras: string) =>
    (LE_FALTA_LO_DE_LA_OTRA.test(detras) && antes.length + detras.length > 2) || // no «el plano x-y»
    (PUEDE_FALTARLE.test(detras) && (PREFIJO.test(antes) || (antes.length > 3 && estan(antes))));
  const partidas = seguido.match(MITADES) ?? [];
  // oxlint-disable-next-line no-control-regex
  const deUnaPalabra = partidas.filter(
    (una) => /[\u007f\u00ad]\n/.test(una) || palabras.has(una.replace(/-\n|\u00ad/, "")),
  );
  const sonPocas = programa.startsWith("Skia") && partidas.length < PARTIDAS_POR_RENGLON * lineas.length;
  const sonSuyos = NO_ES_DE_TEX.test(programa) && (sonPocas || deUnaPalabra.length <= PARTE_ENTERAS * partidas.length);
  const tieneIguales = conSusIguales(palabras);
  const enDos = partidasEnDos(partidas, escrito);
  const sonDos = dosPalabras(palabras);
  const conSusNombres = nombresDelDocumento(lineas);
  const esDeMaquina = guionesDeMaquina(lineas, palabras, programa);
  return (texto) =>
    conSusNombres(texto).replace(
      /\u00ad(?<=([\p{L}-]+)\u00ad)(\p{L}+)(?=([-\d ]?))/gu,
      (_, antes: string, detras: string, siguiente: string) => {
        const entera = (antes + detras).toLowerCase();
        if (siguiente === " " && quedaAMedias(antes, detras) && !palabras.has(entera)) return `- ${detras}`;
        const esPronombre = llevanPronombre && PRONOMBRE.test(detras) && /[runtê]$/.test(antes);
        const ultima = antes.slice(antes.lastIndexOf("-") + 1);
        const llevaOtro = siguiente === "-" || ultima !== antes || [antes, detras].every((mitad) => SIGLAS.test(mitad));
        const esCompuesta =
          (ultima.length === 1 && (detras.length < 3 || !palabras.has(entera))) || // no «j-modeltest»
          (ultima !== antes && /\d/.test(siguiente)) || // «i386-unknown-netbsdelf1.6»
          (detras === "t" && siguiente === "-") || // «existe-t-il»
          (llevaOtro &&
            detras !== "s" &&
            estan(detras) &&
            (ultima.length > 3 || estan(ultima)) &&
            !estan(ultima + detras));
        const vaTrasUnaSigla = SIGLAS.test(ultima) && /^\p{Ll}(?:\p{Ll}{2}|$)/u.test(detras) && !palabras.has(entera); // «OS-dependent» y «ARN-m», no «GNUstep»
        const conElSuyo = `${antes}-${detras}`;
        const esSegunda = SEGUNDA.test(detras) || SEGUNDA_TRAS_MINUSCULA.test(conElSuyo);
        const esInglesa =
          (esSegunda && !SE_PEGA.test(antes)) ||
          [PRIMERA, PAREJA, TRAS_ADVERBIO].some((forma) => forma.test(conElSuyo));
        const [una, otra] = [ultima.toLowerCase(), detras.toLowerCase()];
        const esComoOtras =
          !palabras.has(entera) &&
          (esInglesa ||
            TRAS_ESDRUJULA.test(antes) ||
            MEZCLA.test(conElSuyo) ||
            TRAS_SU_VERBO.test(conElSuyo) ||
            enDos.has(`${una} ${otra}`) ||
            (ultima === antes && siguiente !== "-" && sonDos(una, otra)) ||
            tieneIguales(una, otra, estan(detras)));
        const lleva =
          sonSuyos ||
          esPronombre ||
          esCompuesta ||
          vaTrasUnaSigla ||
          esComoOtras ||
          esDeMaquina(antes, detras) ||
          conGuion.has(conElSuyo.toLowerCase());
        return lleva ? `-${detras}` : detras;
      },
    );
}

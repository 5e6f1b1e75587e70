import { UN_RENGLON } from "./frase.ts";
import { LE_FALTA_LO_DE_LA_OTRA } from "./guiones.ts";
import type { LineaDePdf } from "./linea.ts";
import { EN_DUDA, puedeSerUnNombre } from "./nombresPartidos.ts";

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

/** Lo que dice él mismo cómo sigue: una flecha, los puntos de un índice o lo tachado. */
function unirPorSuMarca(antes: string, linea: string): string | undefined {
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
  return antes.endsWith("~~") && linea.startsWith("~~") ? unirLineas(antes.slice(0, -2), linea.slice(2)) : undefined;
}

function unirDireccion(antes: string, ultima: string, linea: string): string | undefined {
  const sigue =
    DIRECCION.test(ultima) && (SIGUE_LA_DIRECCION.test(linea) || (ultima.startsWith("<") && /^[^\s<>]+>/.test(linea)));
  if (sigue || DIRECCION_SIN_SU_SIGNO.test(`${ultima}\n${linea.slice(0, 2)}`)) return antes + linea;
  if (DIRECCION_SIN_SU_FINAL.test(`${ultima}\n${linea}`)) return antes + linea;
  // LaTeX puede partir un nombre detrás de su raya baja, y el guion no es suyo.
  if (ultima.endsWith("_-") && /^[\p{L}\d_[]/u.test(linea)) return antes.slice(0, -1) + linea;
  // Y una dirección, detrás de una barra.
  if (ultima.endsWith("/-") && ultima.includes("://") && /^\w/.test(linea)) return antes.slice(0, -1) + linea;
  // Un procesador de textos las parte como a una palabra cualquiera.
  if (!DIRECCION_A_MEDIAS.test(ultima) || ABRE_UN_INCISO.test(linea)) return undefined;
  return antes + (/\p{L}-$/u.test(ultima) ? EN_DUDA : "") + linea;
}

function unirPorSuGuion(antes: string, ultima: string, linea: string): string | undefined {
  if (antes.endsWith("-") && SI_LO_TIENE.test(`${antes.slice(-UN_RENGLON)}\n${linea}`)) return `${antes} ${linea}`;
  const corte = `${antes.slice(-3)}\n${linea.slice(0, 2)}`;
  if (PARTIDA.test(corte)) return `${antes.slice(0, -1)}\u00ad${linea}`;
  if (FLECHA_DE_CORTE.test(ultima) || NUMERO_CORTADO.test(`${ultima}\n${linea[0]}`)) {
    return antes.slice(0, -1) + linea;
  }
  if (GUION_DE_NOMBRE.test(corte)) return antes + EN_DUDA + linea;
  // «2-» «y 3-metilbutano».
  if (/[\d)]-$/.test(antes) && LE_FALTA_LO_DE_LA_OTRA.test(linea.split(" ", 1)[0]!)) return `${antes} ${linea}`;
  const vanPegadas = [GUION_SUYO, SIN_ESPACIOS, TRAS_ABRIR, C_MAS_MAS].some((patron) => patron.test(corte));
  return vanPegadas ? antes + linea : undefined;
}

const DE_UN_NOMBRE = [NUMERO_DE_NUMEROS, NOMBRE_CON_GUION_BAJO, ENTRE_SUS_DOS_PUNTOS, OPCION_ABIERTA, RUTA_CORTADA];
const DE_UNA_RUTA = [TRAS_LA_BARRA, TRAS_LA_RAIZ, SIGUE_LA_CARPETA];

/** Lo que se parte sin ningún guion: el nombre de algo, una ruta o unas opciones. */
function esUnoSolo(antes: string, ultima: string, linea: string): boolean {
  const estaEn = (patrones: readonly RegExp[]) => patrones.some((patron) => patron.test(`${ultima}\n${linea}`));
  return (
    estaEn(DE_UN_NOMBRE) ||
    ENTRE_OPCIONES.test(`${antes.slice(-UN_RENGLON)}\n${linea}`) ||
    (!ultima.includes("://") && estaEn(DE_UNA_RUTA))
  );
}

/**
 * Una palabra partida a final de línea vuelve a ser una: cortada en dos no se encontraría al buscarla. Por dónde iba el
 * corte queda apuntado con un guion blando, por si el guion era suyo.
 */
export function unirLineas(antes: string, linea: string): string {
  const ultima = antes.slice(antes.lastIndexOf(" ") + 1);
  const unidas =
    unirPorSuMarca(antes, linea) ?? unirDireccion(antes, ultima, linea) ?? unirPorSuGuion(antes, ultima, linea);
  if (unidas !== undefined) return unidas;
  if (esUnoSolo(antes, ultima, linea)) return antes + linea;
  return `${antes}${puedeSerUnNombre(antes, linea) ? EN_DUDA : ""} ${linea}`;
}

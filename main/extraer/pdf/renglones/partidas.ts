import type { LineaDePdf } from "./lineas.ts";

/** Muchos PDF de LaTeX tienen para partir palabras un guion aparte, el 7f; otros, el guion blando. */
// oxlint-disable-next-line no-control-regex
export const PARTIDA = /\p{L}[-\u007f\u00ad]\n\p{Ll}|\p{Lu}{2}[-\u007f\u00ad]\n\p{Lu}{2}/u;

/**
 * Un guion detrás de una cifra o delante de una mayúscula no parte una palabra: «X11-» «forwarding», «Jean-» «Paul»; ni el
 * de unas páginas o unas horas, «10:20–» «11:15».
 */
const GUION_SUYO = /[\p{L}\d]-\n[\p{L}\d]|\d–\n\d/u;

/** El chino y el japonés no separan las palabras, y parten el renglón por donde toca. */
const SIN_ESPACIOS = /[\u3001-\u30ff\u4e00-\u9fff\uff0c]\n[\u3001-\u30ff\u4e00-\u9fff]/;

/** Una dirección de internet se parte por uno de sus signos, y sigue debajo: «https://www.debian.org/» «intro/free.html». */
const DIRECCION = /(?:https?|ftp):\/\/(?:\S*[/.?#])?$/;
const SIGUE_LA_DIRECCION =
  /^(?!www\.|and\/or|\S*@)(?:[\w~%-]{2,}(?:[./_=]\w|\/)|\w+(?:-\p{Lu}\w+)+|(?:com|org|net|edu|html?|pdf)\b)/u;
/** El signo puede haber bajado con lo que sigue: «https://www.gnu» «.org/software», «https:» «//www.gnu.org». */
const DIRECCION_SIN_SU_SIGNO = /(?:https?|ftp):(?:\/\/\S*\w\n(?:\.\p{Ll}|[?#&=]\w)|\n\/\/)/u;
/** Con estos no acaba ninguna, y el guion no es el de una palabra partida: «infinitum-» «aug14». */
const DIRECCION_A_MEDIAS = /(?:https?|ftp):\/\/\S*[=&_%-]$/;

/** Doxygen parte los nombres por cualquier sitio, y lo dice con una flecha. */
const FLECHA_DE_CORTE = /\S↩$/;

/** Sphinx la pone delante de lo que sigue y, si ahí había un espacio, lo dibuja al final del renglón de encima. */
export const FLECHA_DE_SPHINX = "˓→";

/** Con ese «␣» detrás de su flecha, que es donde se ve al unirlos. */
export const conElEspacioDelCorte = (lineas: readonly LineaDePdf[]): readonly LineaDePdf[] =>
  lineas.map((linea, i) =>
    linea.texto.startsWith(FLECHA_DE_SPHINX) && /[\s␣]$/.test(lineas[i - 1]?.piezas?.at(-1)?.texto ?? "")
      ? { ...linea, texto: linea.texto.replace(FLECHA_DE_SPHINX, "$&␣") }
      : linea,
  );

/** «y/» «o», «doc/» «pdftex/manual.pdf»; pero detrás de «la carpeta doc/» puede seguir la frase. */
const TRAS_LA_BARRA = /^(?:y|and|los?|las?|el|él|ella|un)\/\n\p{L}|[\p{L}\d]\/\n[\w-]+[/.]\w/iu;

/** Un nombre puede partirse por uno de sus signos, y una orden por el suyo: «fl_do_» «forms()», «--» «version-lib». */
const POR_SU_SIGNO =
  /[\p{L}\d][_/=]\n[\p{L}\d]|\p{L}[.:]\n\p{Ll}{2}|[\p{L}\d]\n[_/.:=][\p{L}\d]|(?:^|[\s([“”"])--?\n\p{L}/u;
/** Un método va detrás de su clase, «Comm.» «Disconnect», «AUnit.Utils.» «Gen_Alloc», y también así acaban muchas frases. */
const POR_SU_CLASE = /^\(?(?:\p{Lu}[\p{L}\d_]+\.)+\n\p{Lu}\p{Ll}{2}$/u;
/** Lo que dice que el espacio que lleva detrás puede no ser el de dos palabras. */
const EN_DUDA = "\u00ad";

/**
 * Una palabra partida a final de línea vuelve a ser una: cortada en dos no se encontraría al buscarla. Por dónde iba el
 * corte queda apuntado con un guion blando, por si el guion era suyo.
 */
export function unirLineas(antes: string, linea: string): string {
  if (!antes) return linea;
  if (linea.startsWith(FLECHA_DE_SPHINX)) {
    return antes.replace(/␣$/, "") + linea.slice(FLECHA_DE_SPHINX.length).replace(/^␣/, " ");
  }
  // Lo tachado sigue en el renglón de debajo.
  if (antes.endsWith("~~") && linea.startsWith("~~")) return unirLineas(antes.slice(0, -2), linea.slice(2));
  const ultima = antes.slice(antes.lastIndexOf(" ") + 1);
  const sigueLaDireccion =
    DIRECCION.test(ultima) && (SIGUE_LA_DIRECCION.test(linea) || (ultima.startsWith("<") && /^[^\s<>]+>/.test(linea)));
  if (sigueLaDireccion || DIRECCION_SIN_SU_SIGNO.test(`${ultima}\n${linea.slice(0, 2)}`)) return antes + linea;
  // LaTeX puede partirlas detrás de una barra, y el guion no es suyo.
  if (ultima.endsWith("/-") && ultima.includes("://") && /^\w/.test(linea)) return antes.slice(0, -1) + linea;
  // Un procesador de textos las parte como a una palabra cualquiera.
  if (DIRECCION_A_MEDIAS.test(ultima)) return antes + (/\p{L}-$/u.test(ultima) ? EN_DUDA : "") + linea;
  const corte = `${antes.slice(-3)}\n${linea.slice(0, 2)}`;
  if (PARTIDA.test(corte)) return `${antes.slice(0, -1)}\u00ad${linea}`;
  if (FLECHA_DE_CORTE.test(ultima) || /_-\n\p{L}/u.test(corte)) return antes.slice(0, -1) + linea;
  if (GUION_SUYO.test(corte) || SIN_ESPACIOS.test(corte)) return antes + linea;
  if (!ultima.includes("://") && TRAS_LA_BARRA.test(`${ultima}\n${linea}`)) return antes + linea;
  const estaEnDuda = POR_SU_SIGNO.test(corte) || POR_SU_CLASE.test(`${ultima}\n${linea.slice(0, 3)}`);
  return `${antes}${estaEnDuda ? EN_DUDA : ""} ${linea}`;
}

/** En catalán y en portugués, los pronombres de detrás del verbo llevan guion: «fer-ho», «assegureu-vos». */
const PRONOMBRE = /^(?:me|te|se|lo|la|los|les|li|lhe|ne|hi|ho|nos|vos)$/i;
const CON_PRONOMBRE = /\p{L}[runtê]-(?:se|lo|la|los|les|hi|ho|vos)$/u;

/** Sin los paréntesis, las comillas ni los puntos que tenga alrededor. */
const sinBordes = (palabra: string): string =>
  palabra.replace(/^[([{<"'“‘«]+|[)\]}>"'”’»(.,;:!?]+$/g, "").toLowerCase();

/** Nada se llama así: «las que empiezan por canl_» «y las demás». */
const PALABRITA = /^(?:an?d?|the|or|is|are|in|to|for|with|as|of|on|[yoeu]|el|las?|los?|en|de|es|con|para|por)$/i;

/** Quita su espacio a los nombres partidos por un signo que el documento escribe enteros en otro sitio. */
function nombresDelDocumento(lineas: readonly LineaDePdf[]): (texto: string) => string {
  const nombres = new Set(
    lineas.flatMap(({ texto }) =>
      texto
        .replace(/_$/, "")
        .split(/\s+/)
        .flatMap((palabra) => (/[_/.:=-]/.test(palabra) ? [sinBordes(palabra)] : [])),
    ),
  );
  const clases = new Set([...nombres].map((nombre) => nombre.slice(0, nombre.indexOf(".") + 1)));
  const funciones = new Set(lineas.flatMap(({ texto }) => texto.match(/\p{Lu}\w+(?=\(\))/gu) ?? []));
  const esDeSuClase = (antes: string, detras: string) =>
    antes.endsWith(".") && funciones.has(detras) && clases.has(sinBordes(`${antes}.`) + ".");
  const acabanEnRaya = [...nombres].some((nombre) => /[\p{L}\d]_$/u.test(nombre));
  return (texto) =>
    texto.replace(/(?<!\S)(\S+)\u00ad (\S+)/g, (_, antes: string, detras: string) => {
      if (PALABRITA.test(detras)) return `${antes} ${detras}`;
      const sigue = /^(?:\p{Lu}+|[^\p{Lu}]*|\S*_\S*)$/u.test(detras.replace(/\P{L}+$/u, ""));
      const estaPartido = antes.endsWith("_") && sigue && !acabanEnRaya;
      return estaPartido || esDeSuClase(antes, detras) || nombres.has(sinBordes(antes + detras))
        ? antes + detras
        : `${antes} ${detras}`;
    });
}

const SIGLAS = /^\p{Lu}{2,5}$/u;

// oxlint-disable-next-line no-control-regex
const MITADES = /\p{L}+(?:[-\u007f\u00ad]\n|\u00ad)\p{L}+/gu;

/** En inglés, lo que va detrás de éstas casi nunca se le pega: «bizarre-looking». Las otras hacen una sola: «overlooking». */
const SEGUNDA =
  /^(?:based|looking|oriented|specific|dependent|independent|driven|defined|supplied|generated|encoded|enabled|compatible|aware|friendly|like|level|readable)$/i;
const SE_PEGA = /^(?:.{1,3}|inter|intra|multi|over|under|super|hyper|trans|photo|counter|child|business)$/i;

/**
 * Si un documento escribe «rule-based» y «text-based», y casi nada que acabe en «based» sin su guion, «table-based» también lo
 * lleva; y lo mismo por delante, con «log-likelihood» y «log-density».
 */
function conSusIguales(palabras: ReadonlySet<string>): (antes: string, detras: string) => boolean {
  const deLaMitad = new Map<string, number>();
  const sumar = (mitad: string) => deLaMitad.set(mitad, (deLaMitad.get(mitad) ?? 0) + 1);
  for (const palabra of palabras) {
    const guion = palabra.indexOf("-");
    if (guion === -1) continue;
    sumar(palabra.slice(0, guion + 1));
    sumar(palabra.slice(palabra.lastIndexOf("-")));
  }
  const vistas = new Map<string, boolean>();
  const vaConGuion = (mitad: string, letras: string, estaEn: (palabra: string) => boolean) => {
    const cuantas = deLaMitad.get(mitad) ?? 0;
    if (cuantas < 2) return false;
    if (!vistas.has(mitad)) {
      const pegadas = [...palabras].filter(
        (una) => una.length > letras.length + 2 && !una.includes("-") && estaEn(una),
      );
      vistas.set(mitad, pegadas.length < cuantas);
    }
    return vistas.get(mitad)!;
  };
  return (antes, detras) =>
    (antes.length > 2 && vaConGuion(`${antes}-`, antes, (una) => una.startsWith(antes))) ||
    // «Lifetime» y «keyword» van sin guion aunque haya «run-time» y «two-word».
    (detras.length > 4 && vaConGuion(`-${detras}`, detras, (una) => una.endsWith(detras)));
}

/** Es suyo, si el documento no la escribe sin él en otro sitio. */
const GUION_DE_DIRECCION = /(?<!\p{L})(\p{L}+)-\u00ad(?<=:\/\/\S*)(\p{L}+)/gu;

/** Un navegador y un procesador de textos no parten las palabras, si no se les pide. */
const SIN_PARTIR = /^Skia|Office|Microsoft/;
/** De las que se parten en un documento largo, las que también están enteras. */
const PARTE_ENTERAS = 0.1;

/**
 * Devuelve su guion a las palabras que se partieron por él: las que lo llevan en el resto del documento, como
 * «teórico-práctico», las que llevan otro, como «state-of-the-art», las de dos siglas, como «SQL-DML», y los verbos con su
 * pronombre. Y a todas, si el programa que hizo el documento no las parte.
 */
export function guionesDelDocumento(lineas: readonly LineaDePdf[], programa = ""): (texto: string) => string {
  const seguido = lineas.map(({ texto }) => texto.toLowerCase()).join("\n");
  const escrito = seguido.replace(MITADES, "");
  const palabras = new Set(escrito.match(/\p{L}+(?:-\p{L}+)*/gu));
  const conGuion = new Set([...palabras].filter((una) => una.includes("-") && !palabras.has(una.replaceAll("-", ""))));
  const llevanPronombre = [...conGuion].filter((una) => CON_PRONOMBRE.test(una)).length > 1;
  const sueltas = new Set(escrito.match(/\p{L}+/gu));
  const estan = (...unas: readonly string[]) => unas.every((una) => sueltas.has(una.toLowerCase()));
  const partidas = seguido.match(MITADES) ?? [];
  // oxlint-disable-next-line no-control-regex
  const deUnaPalabra = partidas.filter((una) => /[\u007f\u00ad]/.test(una) || palabras.has(una.replace("-\n", "")));
  const sonSuyos = SIN_PARTIR.test(programa) && deUnaPalabra.length <= PARTE_ENTERAS * partidas.length;
  const tieneIguales = conSusIguales(palabras);
  const conSusNombres = nombresDelDocumento(lineas);
  const conSusDirecciones = (texto: string) =>
    texto.replace(GUION_DE_DIRECCION, (_, antes: string, detras: string) =>
      palabras.has((antes + detras).toLowerCase()) && !palabras.has(`${antes}-${detras}`.toLowerCase())
        ? antes + detras
        : `${antes}-${detras}`,
    );
  return (texto) =>
    conSusDirecciones(conSusNombres(texto)).replace(
      /([\p{L}-]+)\u00ad(\p{L}+)(?=([-\d]?))/gu,
      (_, antes: string, detras: string, siguiente: string) => {
        const esPronombre = llevanPronombre && PRONOMBRE.test(detras) && /[runtê]$/.test(antes);
        const ultima = antes.slice(antes.lastIndexOf("-") + 1);
        const llevaOtro = siguiente === "-" || ultima !== antes || [antes, detras].every((mitad) => SIGLAS.test(mitad));
        const esCompuesta =
          antes.length === 1 ||
          (ultima !== antes && /\d/.test(siguiente)) || // «i386-unknown-netbsdelf1.6»
          (llevaOtro &&
            detras !== "s" &&
            estan(detras) &&
            (ultima.length > 3 || estan(ultima)) &&
            !estan(ultima + detras));
        const esInglesa = SEGUNDA.test(detras) && !SE_PEGA.test(antes);
        const esComoOtras =
          !palabras.has((antes + detras).toLowerCase()) &&
          (esInglesa || (estan(detras) && tieneIguales(ultima.toLowerCase(), detras.toLowerCase())));
        const lleva =
          sonSuyos || esPronombre || esCompuesta || esComoOtras || conGuion.has(`${antes}-${detras}`.toLowerCase());
        return lleva ? `${antes}-${detras}` : antes + detras;
      },
    );
}

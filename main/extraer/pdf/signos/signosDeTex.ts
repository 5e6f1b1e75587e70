import { buscarEn } from "../../../../comun/objetos.ts";
import type { Alto } from "../trozo.ts";
import { conSusLetras, TILDE_SUELTA } from "./letrasDeTexto.ts";
import { conSusLetrasPropias } from "./letrasPropias.ts";
import { seSabenPorSuSitio, SIGNOS_QUE_CRECEN } from "./signosPorSitio.ts";

interface Letra {
  /** El nombre de la fuente: «CMEX10». */
  readonly nombre?: string | undefined;
  readonly ascent: number;
  readonly descent: number;
  /** Si el documento dice cómo se llaman sus signos. */
  readonly losNombra?: boolean;
}

export interface Trozo {
  readonly str: string;
  readonly fontName: string;
  readonly transform: readonly number[];
  readonly width?: number;
  readonly alto?: Alto | undefined;
}

/** Esa fuente cuelga entera del renglón; alguna trae en la misma las letras del texto, y entonces dice cuáles son. */
const esDeSignosQueCrecen = ({ nombre = "", ascent, descent, losNombra }: Letra) =>
  !(seSabenPorSuSitio(nombre) || Number.isNaN(ascent)) &&
  ((ascent > 0.02 && ascent < 0.08 && descent < -0.4 && !losNombra) ||
    /(?:^|\+)(?:cm|eu)ex\d*$|LMMathExtension/i.test(nombre));

/** Una fuente hecha de dibujos no dice qué letra es cada uno: se sabe por su sitio en las de TeX con acentos. */
const estaDibujada = ({ ascent }: Letra) => Number.isNaN(ascent);
/** La que hace un navegador sí lo dice, y tiene nombre. */
const callaSusLetras = (letra: Letra) => estaDibujada(letra) && !letra.nombre?.includes("+");

/** Los paréntesis muy altos vienen en trozos, y el de arriba dice de qué son. */
const DE_ARRIBA: Readonly<Record<string, string>> = {
  "\uf8eb": "(",
  "\uf8f6": ")",
  "\uf8ee": "[",
  "\uf8f9": "]",
  "\uf8f1": "{",
  "\uf8fc": "}",
  "⎛": "(",
  "⎞": ")",
  "⎡": "[",
  "⎤": "]",
  "⎧": "{",
  "⎫": "}",
};
const BARRA = /^\s*[|∣‖∥]\s*$/;
const TROZO_DE_SIGNO = /^\s*[\uf8eb-\uf8fe⎛-⎭|∣‖∥]\s*$/;

/** En el sitio de un paréntesis o de un corchete hay una llave, «⋃» y «⋂», que son más anchos. */
const callaCualEs = ({ str, width = 0, transform }: Trozo): boolean =>
  // oxlint-disable-next-line no-control-regex
  /[\u0000-\u001f!-'*-.0-9A-Za-zÀ-ü“”‹›\ufffd]/.test(str) ||
  (/^[()]$/.test(str) && width > 0.8 * transform[3]! && width < 0.85 * transform[3]!) ||
  (/^[[\\\]]$/.test(str) && width > 1.06 * transform[3]!);

/** Las cifras de «newtx», «newpx» y Libertine que llaman a las notas, ya pequeñas y altas: se pintan en el renglón del texto. */
const SON_LLAMADAS = /sups(?:-|$)/i;

function elevar<T extends Trozo>(trozo: T): T {
  const [tam, y] = [trozo.transform[3]!, trozo.transform[5]!];
  return { ...trozo, transform: trozo.transform.with(3, 0.65 * tam).with(5, y + 0.35 * tam) };
}

/** Los trozos de una página con los signos y las letras que los PDF de LaTeX no dicen cuáles son. */
export function conSignosDeTex<T extends Trozo>(trozos: readonly T[], letras: Readonly<Record<string, Letra>>): T[] {
  const mudas = new Set(
    trozos.flatMap((trozo) =>
      esDeSignosQueCrecen(letras[trozo.fontName]!) && callaCualEs(trozo) ? [trozo.fontName] : [],
    ),
  );
  const conOtros = new Set(trozos.flatMap(({ str, fontName }) => (/[^\0 ]/.test(str) ? [fontName] : [])));
  const vanSueltas = trozos.some(({ str, fontName }) => TILDE_SUELTA.test(str) && estaDibujada(letras[fontName]!));
  const escritos = aSuTamano(trozos, letras).map((trozo, i, todos) => {
    if (mudas.has(trozo.fontName)) return escribirSigno(trozo, letras[trozo.fontName]!);
    // La fuente dibujada que sólo tiene un signo es la de los puntos de las listas.
    const esPunto = trozo.str === "\0" && estaDibujada(letras[trozo.fontName]!) && !conOtros.has(trozo.fontName);
    // Pegado a lo que lo sigue, es el signo menos de un exponente.
    if (esPunto) return { ...trozo, str: vaPegado(trozo, todos[i + 1]) ? "−" : "•" };
    if (SON_LLAMADAS.test(letras[trozo.fontName]!.nombre ?? "")) return elevar(trozo);
    const letra = letras[trozo.fontName]!;
    // En una de iconos son otra cosa: «Hecho», con su casilla, no es «χ Hecho».
    const conGriegas = /CMU/.test(letra.nombre ?? "")
      ? trozo.str.replace(/[\uf147-\uf17d]/g, (signo) => GRIEGAS_DE_CMU[signo] ?? signo)
      : trozo.str;
    const conPropias = conSusLetrasPropias(conGriegas, letra.nombre);
    const str = conSusAngulos(conSusLetras(conPropias, callaSusLetras(letra), vanSueltas));
    return str === trozo.str ? trozo : { ...trozo, str };
  });
  return juntarIntegrales(armarSignos(escritos));
}

/** Los de «⟨texto⟩» llegan por unos que se leen como los de los textos chinos. */
const conSusAngulos = (texto: string): string => texto.replaceAll("\u2329", "⟨").replaceAll("\u232a", "⟩");

const vaPegado = ({ transform, width = 0 }: Trozo, siguiente: Trozo | undefined): boolean =>
  siguiente !== undefined &&
  /^[\p{L}\d]/u.test(siguiente.str) &&
  Math.abs(siguiente.transform[4]! - transform[4]! - width) < 0.2 * siguiente.transform[3]!;

/** Una integral doble son dos, y a veces en dos trozos. */
function juntarIntegrales<T extends Trozo>(trozos: readonly T[]): T[] {
  const juntos: T[] = [];
  for (const trozo of trozos) {
    if (!trozo.str.includes("∫")) {
      juntos.push(trozo);
      continue;
    }
    const donde = juntos.findLastIndex(({ str }) => str.trim() !== "");
    const anterior = juntos[donde];
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    const sigue = trozo.str.startsWith("∫") && anterior && /[∫∬∭]$/.test(anterior.str) && anterior.transform[5] === y;
    if (sigue && x - anterior.transform[4]! - (anterior.width ?? 0) < 0.7 * tam) {
      const width = x + (trozo.width ?? 0) - anterior.transform[4]!;
      juntos[donde] = { ...anterior, str: unirIntegrales(anterior.str + trozo.str), width };
    } else juntos.push({ ...trozo, str: unirIntegrales(trozo.str) });
  }
  return juntos;
}

const unirIntegrales = (texto: string): string =>
  texto
    .replace(/∫ ?∫ ?∫|∬ ?∫/g, "∭")
    .replace(/∭ ?∫/g, "⨌")
    .replace(/∫ ?∫/g, "∬");

/**
 * Los PDF que salen de un PostScript antiguo dan a sus letras dibujadas cualquier tamaño. El de las que no se sabe cuáles
 * son se saca de lo que ocupan: cada una, media de ancho.
 */
function aSuTamano<T extends Trozo>(trozos: readonly T[], letras: Readonly<Record<string, Letra>>): readonly T[] {
  // Las de un rótulo de lado se miden de otra forma.
  const dibujados = trozos.filter(
    ({ str, fontName, transform }) => str.trim() && transform[3]! > 0 && callaSusLetras(letras[fontName]!),
  );
  const escalas = new Map(
    [...Map.groupBy(dibujados, ({ fontName }) => fontName)].map(([letra, suyos]) => {
      const cuantas = suyos.reduce((suma, { str }) => suma + str.length, 0);
      return [letra, suyos.reduce((suma, { width = 0, transform }) => suma + (2 * width) / transform[3]!, 0) / cuantas];
    }),
  );
  return trozos.map((trozo) => {
    const escala = escalas.get(trozo.fontName) || 1; // el punto de una lista puede no ocupar nada
    if (escala > 0.3 && escala < 3) return trozo;
    return { ...trozo, transform: trozo.transform.with(3, Math.round(trozo.transform[3]! * escala)) };
  });
}

/** La de Euler tiene las sumas en su sitio y sus llaves en el de otros, y de los demás dice cuáles son. */
const signoDeEuler = (sitio: number): string | undefined => (sitio < 0x10 ? "{}"[sitio % 2] : SIGNOS_QUE_CRECEN[sitio]);

function escribirSigno<T extends Trozo>(trozo: T, { nombre = "" }: Letra): T {
  const esDeEuler = /euex\d*$/i.test(nombre);
  const escrito = trozo.str.replace(/[^ ]/g, (signo) => {
    // Al imprimir otra vez un PDF, el primero de todos ya no dice ni su sitio.
    const sitio = signo === "\ufffd" ? 0 : signo.charCodeAt(0);
    return (esDeEuler ? signoDeEuler(sitio) : SIGNOS_QUE_CRECEN[sitio]) ?? signo;
  });
  return { ...trozo, str: escrito.replaceAll("·", "") };
}

/** Las griegas que CMU Serif da por las del alfabeto fonético. */
const GRIEGAS_DE_CMU: Readonly<Record<string, string>> = {
  "\uf147": "β",
  "\uf149": "θ",
  "\uf14a": "χ",
  "\uf166": "λ",
  "\uf169": "ω",
  "\uf17d": "γ",
};

/**
 * Lo que puede faltar entre la parte de un signo y la de encima, en letras. De una llave de KaTeX sólo son letras las puntas y
 * el pico, y del paréntesis de una matriz de MathJax, el principio y el final.
 */
const HASTA_LO_DE_ENCIMA: readonly (readonly [RegExp, number])[] = [
  [/[⎝⎠⎣⎦]/, 15],
  [/[⎨⎬⎩⎭]/, 3],
  [/[^|∣‖∥\s]/, 0.7],
];

/** Lo que se apartan, en puntos, los trozos de un mismo signo: hay quien redondea dónde va cada uno. */
const EN_SU_COLUMNA = 0.5;

function columnaDeCadaUno(trozos: readonly Trozo[]): (trozo: Trozo) => number {
  const columnas = new Map<Trozo, number>();
  let primera = -Infinity;
  for (const trozo of trozos.toSorted((a, b) => a.transform[4]! - b.transform[4]!)) {
    const x = trozo.transform[4]!;
    if (x - primera > EN_SU_COLUMNA) primera = x;
    columnas.set(trozo, primera);
  }
  return (trozo) => columnas.get(trozo)!;
}

/**
 * Un paréntesis o una barra muy altos vienen en trozos, uno debajo de otro y en cualquier orden: se hacen uno. Una web dibuja de
 * una vez cada barra, y la de la fórmula de debajo, que puede pisarla, no es la misma.
 */
export function armarSignos<T extends Trozo>(trozos: readonly T[], conBarrasEnteras = false): T[] {
  const escritos = trozos.filter(({ str }) => str.trim());
  const columna = columnaDeCadaUno(
    escritos.filter(({ str }) => TROZO_DE_SIGNO.test(str) || /[{}\uf8eb-\uf8fe⎛-⎭]/.test(str)),
  );
  const enteros = new Map<T, T | null>();
  let abierto: Abierto<T> | undefined;
  for (const parte of partesDeSignos(escritos, columna)) {
    const suyo = parte.alto ?? altoDeTrozo(parte);
    const esOtraBarra = conBarrasEnteras && BARRA.test(parte.str);
    if (abierto && columna(abierto.primera) === columna(parte) && !esOtraBarra && sigueA(abierto, parte, suyo)) {
      const { primera, alto, cuantas } = abierto;
      abierto = {
        primera,
        alto: { arriba: alto.arriba, abajo: Math.min(alto.abajo, suyo.abajo) },
        cuantas: cuantas + 1,
      };
      const entero = altoDeBarra(primera, parte, abierto.cuantas) ?? abierto.alto;
      enteros.set(primera, { ...enteros.get(primera)!, alto: entero }).set(parte, null);
    } else {
      abierto = { primera: parte, alto: suyo, cuantas: 1 };
      // La doble que crece es la de una norma, y no la de dos rectas paralelas.
      const str = parte.alto ? parte.str.replace("∥", "‖") : parte.str;
      enteros.set(parte, { ...parte, str: buscarEn(DE_ARRIBA, parte.str.trim()) ?? str, alto: suyo });
    }
  }
  return trozos.flatMap((trozo) => (enteros.has(trozo) ? (enteros.get(trozo) ?? []) : [trozo]));
}

/** El signo que se está armando. */
interface Abierto<T> {
  readonly primera: T;
  readonly alto: Alto;
  readonly cuantas: number;
}

/** Los trozos de los signos muy altos, de izquierda a derecha y de arriba abajo. */
function partesDeSignos<T extends Trozo>(escritos: readonly T[], columna: (trozo: T) => number): readonly T[] {
  // Hay fuentes que llaman «{» a todos los de una llave menos el del medio. Una entera va sola, aunque tenga otra encima.
  const deSignos = new Set(escritos.flatMap((trozo) => (/[\uf8eb-\uf8fe⎛-⎭]/.test(trozo.str) ? [columna(trozo)] : [])));
  const esTrozo = (trozo: T | undefined): trozo is T =>
    trozo !== undefined && /^\s*[{}\uf8eb-\uf8fe⎛-⎭]\s*$/.test(trozo.str);
  const esDeUnaLlave = (trozo: T, i: number) =>
    /[{}]/.test(trozo.str) &&
    deSignos.has(columna(trozo)) &&
    esTrozo(trozo) &&
    [escritos[i - 1], escritos[i + 1]].some((otro) => esTrozo(otro) && columna(otro) === columna(trozo));
  return escritos
    .filter((trozo, i) => TROZO_DE_SIGNO.test(trozo.str) || esDeUnaLlave(trozo, i))
    .toSorted((a, b) => columna(a) - columna(b) || b.transform[5]! - a.transform[5]!);
}

/** Si es el trozo que va debajo de lo que hay ya de un signo. */
function sigueA({ primera, alto }: Abierto<Trozo>, parte: Trozo, suyo: Alto): boolean {
  const hueco = (alto.abajo - suyo.arriba) / parte.transform[3]!;
  // Las de un dibujo hecho con letras casi se tocan, y no son una.
  const cabe = HASTA_LO_DE_ENCIMA.find(([partes]) => partes.test(parte.str))?.[1] ?? (parte.alto ? 0.04 : -0.3);
  // La de «|A|» puede tocar el paréntesis que hay encima.
  const esDeOtro = BARRA.test(parte.str) && !BARRA.test(primera.str);
  return hueco < cabe && !esDeOtro && buscarEn(DE_ARRIBA, parte.str.trim()) === undefined;
}

/**
 * En una página web, los trozos de una raíz muy alta se pintan seguidos: cada uno en su renglón, el de arriba se quedaría sin
 * lo que lleva dentro.
 */
export function armarRaices<T extends Pick<Trozo, "str" | "transform" | "alto">>(trozos: readonly T[]): readonly T[] {
  const juntos: T[] = [];
  let ultimo = -1;
  for (const trozo of trozos) {
    const anterior = juntos[ultimo];
    const [una, otra] = [anterior, trozo].map((parte) => (parte?.str.trim() === "√" ? parte.alto : undefined));
    if (una && otra && Math.abs(anterior!.transform[4]! - trozo.transform[4]!) < EN_SU_COLUMNA) {
      const alto = { arriba: Math.max(una.arriba, otra.arriba), abajo: Math.min(una.abajo, otra.abajo) };
      juntos[ultimo] = { ...anterior!, alto };
      continue;
    }
    if (trozo.str.trim()) ultimo = juntos.length;
    juntos.push(trozo);
  }
  return juntos;
}

/**
 * Con STIX Two, una barra son muchas pequeñas, cada una tan alta como lo que baja la siguiente: llenando todas su renglón, la
 * de «|a/b|» llegaría a lo que divide al quebrado de encima.
 */
function altoDeBarra(primera: Trozo, ultima: Trozo, cuantas: number): Alto | null {
  const [, , , tam = 0, , y = 0] = primera.transform;
  const suY = ultima.transform[5]!;
  const paso = (y - suY) / (cuantas - 1);
  const sonPequenas = cuantas > 2 && !ultima.alto && /^[|∣‖∥]$/.test(ultima.str.trim()) && paso < 0.5 * tam;
  return sonPequenas ? { arriba: y + 1.2 * paso, abajo: suY - 0.1 * tam } : null;
}

/** Los de las fuentes que no cuelgan llenan su renglón. */
const altoDeTrozo = ({ transform: [, , , tam = 0, , y = 0] }: Trozo): Alto => ({
  arriba: y + 0.9 * tam,
  abajo: y - 0.3 * tam,
});

interface Letra {
  /** El nombre de la fuente: «CMEX10». */
  readonly nombre?: string | undefined;
  readonly ascent: number;
  readonly descent: number;
}

interface Trozo {
  readonly str: string;
  readonly fontName: string;
  readonly transform: readonly number[];
  readonly width?: number;
}

/**
 * Los signos que crecen, por su sitio en la fuente de TeX que los trae todos. Muchos PDF no dicen cuál es cada uno, y una
 * suma llega como «X».
 */
const SIGNOS_QUE_CRECEN =
  "()[]⌊⌋⌈⌉{}⟨⟩|‖/\\()()[]⌊⌋⌈⌉{}⟨⟩/\\()[]⌊⌋⌈⌉{}⟨⟩/\\/\\⎛⎞⎡⎤⎣⎦⎢⎥⎧⎫⎩⎭⎨⎬⎪|" +
  "⎝⎠⎜⎟⟨⟩⊔⊔∮∮⨀⨀⨁⨁⨂⨂∑∏∫⋃⋂⨄⋀⋁∑∏∫⋃⋂⨄⋀⋁∐∐^^^~~~[]⌊⌋⌈⌉{}√√√√√···········";

/** La fuente de yhmath, que trae más tamaños, tiene detrás los suyos: el lector los da por las letras de un Mac. */
const LETRAS_DE_MAC =
  "ÄÅÇÉÑÖÜáàâäãåçéèêëíìîïñóòôöõúùûü†°¢£§•¶ß®©™´¨≠ÆØ∞±≤≥¥µ∂∑∏π∫ªºΩæø¿¡¬√ƒ≈∆«»…\u00a0ÀÃÕŒœ–—“”‘’÷◊ÿŸ⁄€‹›";
const SIGNOS_DE_YHMATH = `${"(".repeat(10)}${")".repeat(10)}[[[]]]⌊⌊⌊⌋⌋⌋⌈⌈⌈⌉⌉⌉{{{}}}${"⟨".repeat(10)}${"⟩".repeat(10)}////\\\\\\\\${"√".repeat(10)}${"^".repeat(10)}~~~~`;

/** A qué altura del renglón está el medio de un paréntesis, en letras. */
const ALTURA_DEL_MEDIO = 0.25;

/** Lo que cuelga del renglón cada tamaño de paréntesis, en letras, según dónde empieza en la fuente. */
const ALTOS: readonly (readonly [desde: number, alto: number])[] = [
  [0x68, 1.8],
  [0x46, 0],
  [0x2e, 1.8],
  [0x20, 3],
  [0x12, 2.4],
  [0x10, 1.8],
  [0, 1.2],
];

/** Esa fuente cuelga entera del renglón. */
const esDeSignosQueCrecen = ({ nombre = "", ascent, descent }: Letra) =>
  (ascent > 0.02 && ascent < 0.08 && descent < -0.4) || /(?:^|\+)cmex\d+$/i.test(nombre);

/** Una fuente hecha de dibujos no dice qué letra es cada uno: se sabe por su sitio en las de TeX con acentos. */
const estaDibujada = ({ ascent }: Letra) => Number.isNaN(ascent);
const SIGNOS_DIBUJADOS = "“”„«»–—\u200b‰ıȷ";

const UNIDAS = ["ff", "fi", "fl", "ffi", "ffl"];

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
const TROZO_DE_SIGNO = /^\s*[\uf8eb-\uf8fe⎛-⎭]\s*$/;

/** Los trozos de una página con los signos y las letras que los PDF de LaTeX no dicen cuáles son. */
export function conSignosDeTex<T extends Trozo>(trozos: readonly T[], letras: Readonly<Record<string, Letra>>): T[] {
  const mudas = new Set(
    trozos.flatMap(({ str, fontName }) =>
      // oxlint-disable-next-line no-control-regex
      esDeSignosQueCrecen(letras[fontName]!) && /[\u0000-\u001f0-9A-Za-zÀ-ü“”]/.test(str) ? [fontName] : [],
    ),
  );
  const conOtros = new Set(trozos.flatMap(({ str, fontName }) => (/[^\0 ]/.test(str) ? [fontName] : [])));
  const escritos = aSuTamano(trozos, letras).map((trozo) => {
    if (mudas.has(trozo.fontName)) return escribirSigno(trozo);
    // La fuente dibujada que sólo tiene un signo es la de los puntos de las listas.
    const esPunto = trozo.str === "\0" && estaDibujada(letras[trozo.fontName]!) && !conOtros.has(trozo.fontName);
    if (esPunto) return { ...trozo, str: "•" };
    const str = conSusLetras(trozo.str, estaDibujada(letras[trozo.fontName]!));
    return str === trozo.str ? trozo : { ...trozo, str };
  });
  return juntarIntegrales(armarSignos(escritos, letras));
}

/** Una integral doble son dos, y a veces en dos trozos. */
function juntarIntegrales<T extends Trozo>(trozos: readonly T[]): T[] {
  const juntos: T[] = [];
  for (const trozo of trozos) {
    const anterior = juntos.findLast(({ str }) => str.trim() !== "");
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    const sigue = trozo.str.startsWith("∫") && anterior && /[∫∬]$/.test(anterior.str) && anterior.transform[5] === y;
    const fin = anterior ? anterior.transform[4]! + (anterior.width ?? 0) : 0;
    if (sigue && x - fin < 0.7 * tam) {
      const width = x + (trozo.width ?? 0) - anterior.transform[4]!;
      juntos[juntos.indexOf(anterior)] = { ...anterior, str: unirIntegrales(anterior.str + trozo.str), width };
    } else juntos.push(trozo.str.includes("∫") ? { ...trozo, str: unirIntegrales(trozo.str) } : trozo);
  }
  return juntos;
}

const unirIntegrales = (texto: string): string => texto.replace(/∫ ?∫ ?∫|∬ ?∫/g, "∭").replace(/∫ ?∫/g, "∬");

const SON_BASTANTES = 10;

/**
 * Los PDF que salen de un PostScript antiguo dan a todas sus letras dibujadas el mismo tamaño, mucho mayor que el suyo, y
 * los huecos entre palabras parecen nada a su lado. El de verdad se saca de lo que ocupan: cada una, media de ancho.
 */
function aSuTamano<T extends Trozo>(trozos: readonly T[], letras: Readonly<Record<string, Letra>>): readonly T[] {
  const dibujados = new Set(trozos.filter(({ str, fontName }) => str.trim() && estaDibujada(letras[fontName]!)));
  let [cuantas, ancho] = [0, 0];
  for (const { str, width = 0, transform } of dibujados) {
    cuantas += str.length;
    ancho += width / (transform[3]! || 1);
  }
  const escala = (2 * ancho) / cuantas;
  if (cuantas < SON_BASTANTES || escala > 0.3) return trozos;
  return trozos.map((trozo) => {
    const { transform } = trozo;
    return dibujados.has(trozo)
      ? { ...trozo, transform: transform.with(3, Math.round(transform[3]! * escala)) }
      : trozo;
  });
}

function altoDe(signo: string): number {
  const codigo = signo.charCodeAt(0);
  const deYhmath = LETRAS_DE_MAC.indexOf(signo);
  if (deYhmath !== -1) return 1.7 + 0.5 * (deYhmath - SIGNOS_DE_YHMATH.indexOf(SIGNOS_DE_YHMATH[deYhmath]!));
  return codigo < 0x70 ? ALTOS.find(([desde]) => codigo >= desde)![1] : 0;
}

/** Un paréntesis, además, se pone a la altura de su renglón. */
function escribirSigno<T extends Trozo>(trozo: T): T {
  const { str, transform } = trozo;
  const escrito = str
    .replace(
      /[^ ]/g,
      (signo) => SIGNOS_QUE_CRECEN[signo.charCodeAt(0)] ?? SIGNOS_DE_YHMATH[LETRAS_DE_MAC.indexOf(signo)] ?? signo,
    )
    .replaceAll("·", "");
  const alto = /^[()[\]{}⌊⌋⌈⌉⟨⟩]/.test(escrito) ? altoDe(/[^ ]/.exec(str)![0]) : 0;
  // Una barra alta son varias, una debajo de otra.
  const baja = /^[|‖]/.test(escrito) ? 0.55 * transform[3]! : alto && (alto / 2 + ALTURA_DEL_MEDIO) * transform[3]!;
  return { ...trozo, str: escrito, transform: transform.with(5, transform[5]! - baja) };
}

/** La «ȷ» y las versalitas de las fuentes de Adobe, y las letras unidas y versalitas de Libertine, que sólo lo son al lado de otra letra. */
const conVersalitas = (texto: string): string =>
  texto
    .replaceAll("\uf6be", "ȷ")
    .replace(/(?<=\p{L})[\ue039\ue03c](?=\p{L})/gu, (unidas) => (unidas === "\ue039" ? "ft" : "tt"))
    .replace(/[\uf761-\uf77a]/g, (letra) => String.fromCharCode(letra.charCodeAt(0) - 0xf700))
    .replace(/(?<=[\p{L}\ue051-\ue06a])[\ue051-\ue06a]|[\ue051-\ue06a](?=[\p{L}\ue051-\ue06a])/gu, (letra) =>
      String.fromCharCode(letra.charCodeAt(0) - 0xe051 + 0x61),
    );

function conSusLetras(texto: string, dibujada: boolean): string {
  const conPunto = conVersalitas(texto.replace(/^\u0088(?=\s|$)/, "•"));
  // oxlint-disable-next-line no-control-regex
  const entero = conPunto.replace(/(?<=\p{L})[\u001b-\u001f]|[\u001b-\u001f](?=\p{L})/gu, (letra) => {
    return UNIDAS[letra.charCodeAt(0) - 0x1b]!;
  });
  // Una fuente que sólo calla sus comillas y sus rayas las deja en medio de un texto.
  const conSignos =
    dibujada || /\p{L}{3}/u.test(entero)
      ? // oxlint-disable-next-line no-control-regex
        entero.replace(/[\u0010-\u001a]/g, (signo) => SIGNOS_DIBUJADOS[signo.charCodeAt(0) - 0x10]!)
      : entero;
  return dibujada ? conSignos.replace(/¾(?=\p{L})/gu, "¿").replace(/½(?=\p{L})/gu, "¡") : conSignos;
}

/** Los trozos de un paréntesis muy alto, hechos uno a la altura del renglón. */
function armarSignos<T extends Trozo>(trozos: readonly T[], letras: Readonly<Record<string, Letra>>): T[] {
  const armados: T[] = [];
  for (let i = 0; i < trozos.length; i++) {
    const trozo = trozos[i]!;
    if (!TROZO_DE_SIGNO.test(trozo.str)) {
      armados.push(trozo);
      continue;
    }
    const [, , , tam = 0, x = 0, arriba = 0] = trozo.transform;
    const seguidos = trozos
      .slice(i + 1)
      .findIndex(
        ({ str, transform }) => str.trim() !== "" && !(TROZO_DE_SIGNO.test(str) && Math.abs(transform[4]! - x) < 1),
      );
    const suyos = trozos.slice(i, seguidos === -1 ? undefined : i + 1 + seguidos).filter(({ str }) => str.trim());
    const abajo = suyos.at(-1)!.transform[5]!;
    const elDeAbajo = /[\uf8f1\uf8fc⎧⎫]/.test(trozo.str) ? 0.45 : 0.9;
    const cuelga = esDeSignosQueCrecen(letras[trozo.fontName]!) ? (elDeAbajo + ALTURA_DEL_MEDIO) * tam : 0;
    const transform = trozo.transform.with(5, (arriba + abajo) / 2 - cuelga);
    armados.push({ ...trozo, str: DE_ARRIBA[trozo.str.trim()] ?? "", transform });
    i = trozos.indexOf(suyos.at(-1)!, i);
  }
  return armados;
}

import type { Trozo } from "../trozo.ts";

const LECTURA = /^[\u3041-\u30ff\s]+$/;
const TIENE_KANJI = /[\u3005\u4e00-\u9fff]/;

/** Lo más que mide una lectura, y entre qué alturas está, al lado de la letra de su palabra. */
const PEQUENA = 0.65;
const [DESDE, HASTA] = [0.6, 1.5];

interface Lectura {
  /** Las de su palabra que tiene delante. */
  readonly letras: number;
  readonly lectura: string;
}

/** Una corta se reparte por encima de toda su palabra, y cada letra puede llegar aparte. */
function conOtra(lecturas: readonly Lectura[], otra: Lectura): readonly Lectura[] {
  const anterior = lecturas.at(-1);
  return anterior && otra.lectura.length === 1 && anterior.lectura.length === 1
    ? [...lecturas.slice(0, -1), { ...otra, lectura: anterior.lectura + otra.lectura }]
    : [...lecturas, otra];
}

/** En japonés, cómo se lee una palabra puede ir en pequeño encima de ella: «名前 (なまえ)». */
export function ponerLecturas<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const conKanji = trozos.filter(({ str }) => TIENE_KANJI.test(str));
  const suyas = new Map<T, readonly Lectura[]>();
  const puestas = new Set<T>();
  for (const trozo of conKanji.length > 0 ? trozos : []) {
    if (!LECTURA.test(trozo.str) || trozo.str.trim() === "") continue;
    const palabra = conKanji.find((otro) => vaEncima(trozo, otro));
    if (!palabra) continue;
    const hasta = trozo.transform[4]! + trozo.width - palabra.transform[4]!;
    // La de «〜語» puede ir en medio de las dos.
    const letras = Math.max(
      palabra.str.search(TIENE_KANJI) + 1,
      Math.round((hasta * palabra.str.length) / palabra.width),
    );
    suyas.set(palabra, conOtra(suyas.get(palabra) ?? [], { letras, lectura: trozo.str.replace(/\s/g, "") }));
    puestas.add(trozo);
  }
  return trozos.flatMap((trozo) => {
    if (puestas.has(trozo)) return [];
    const lecturas = (suyas.get(trozo) ?? []).toSorted((una, otra) => otra.letras - una.letras);
    const poner = (str: string, { letras, lectura }: Lectura) =>
      `${str.slice(0, letras)} (${lectura})${str.slice(letras)}`;
    return lecturas.length > 0 ? { ...trozo, str: lecturas.reduce(poner, trozo.str) } : trozo;
  });
}

function vaEncima({ transform, width }: Trozo, palabra: Trozo): boolean {
  const [tam, suTam] = [transform[3]!, palabra.transform[3]!];
  const medio = transform[4]! + width / 2 - palabra.transform[4]!;
  const sube = (transform[5]! - palabra.transform[5]!) / suTam;
  return tam < PEQUENA * suTam && sube > DESDE && sube < HASTA && medio > 0 && medio < palabra.width;
}

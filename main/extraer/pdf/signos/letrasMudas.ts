import { CRECE } from "./signosAltos.ts";

interface Trozo {
  readonly str: string;
  readonly fontName: string;
  readonly transform: readonly number[];
}

interface Letra {
  /** El nombre de la fuente: «Emmentaler-20». */
  readonly nombre?: string | undefined;
  readonly ascent: number;
  readonly descent: number;
}

const ESCRITURAS = [
  /[\u0100-\u02af]/,
  /[\u0370-\u03ff]/,
  /[\u0400-\u052f]/,
  /[\u0530-\u058f]/,
  /[\u0590-\u06ff]/,
  /[\u0900-\u0dff]/,
  /[\u3040-\u9fff]/,
  /[\uac00-\ud7af]/,
];

/** Una fuente que no dice sus letras da unas cualesquiera, armenias al lado de coreanas: «Ă뺮˞Պʚ». */
const mezclaEscrituras = (texto: string): boolean =>
  /[\u0180-\u02af\u0530-\u058f]/.test(texto) && ESCRITURAS.filter((letras) => letras.test(texto)).length > 2;

/** Dos renglones nunca están tan juntos, en letras; las notas de un pentagrama, sí. */
const ENTRE_NOTAS = [0.05, 0.3] as const;
const NOTAS_PARA_SABERLO = 3;
/** Y son más grandes que el texto de al lado, al revés que los signos de una fórmula. */
const GRANDES = 1.4;
const CASI = 0.9;

/** Las cursivas de las fórmulas, que en algunas fuentes también suben y cuelgan mucho, no llegan de ninguna partitura. */
const CURSIVA_DE_FORMULA = /[\u{1d400}-\u{1d7ff}]/u;

/** Las que la letra del texto no tiene llegan de una de otra escritura, que también sube y cuelga mucho: «“¡Pobre!”». */
const COMILLAS = /^[“”„‘’‚«»‹›–—…\s]+$/;

/** «+», «= 0» o «) = 3». */
const DE_FORMULA = /^[\s\d()=+−<>.,′]+$/;

/**
 * Las notas, las claves y los silencios de una partitura, que llegan como «hh N» a un montón de alturas. Si están todas,
 * además, su fuente sube y cuelga más que ninguna de letras.
 */
function esUnaPartitura(trozos: readonly Trozo[], cuerpo: number, { ascent, descent }: Letra): boolean {
  const escritos = trozos.filter(({ str }) => str.trim() !== "");
  const tam = Math.max(...escritos.map(({ transform }) => transform[3]!));
  // Una letra o un número más pequeños que los demás son el subíndice de una fórmula.
  const esSubindice = ({ str, transform }: Trozo) => transform[3]! < CASI * tam && /[\p{L}\d]/u.test(str);
  const grandes = escritos.filter((trozo) => trozo.transform[3]! > GRANDES * cuerpo && !esSubindice(trozo));
  const alturas = [...new Set(grandes.map(({ transform }) => Math.round(transform[5]! * 10) / 10))].sort(
    (a, b) => a - b,
  );
  const juntas = alturas.slice(1).filter((altura, i) => {
    const salto = (altura - alturas[i]!) / tam;
    return salto > ENTRE_NOTAS[0] && salto < ENTRE_NOTAS[1];
  });
  // También suben y cuelgan las sumas, las integrales y los paréntesis grandes.
  const deFormula = escritos.filter(({ str }) => CRECE.test(str) || DE_FORMULA.test(str));
  if (deFormula.length > escritos.length / 2 && deFormula.some(({ str }) => /[^\s\d]/.test(str))) return false;
  return (
    (juntas.length >= NOTAS_PARA_SABERLO || (ascent > 1.1 && descent < -0.5)) &&
    !escritos.some(({ str }) => esPalabra(str) || CURSIVA_DE_FORMULA.test(str)) &&
    !escritos.every(({ str }) => COMILLAS.test(str))
  );
}

/** LaTeX dibuja las rayas torcidas y las puntas de flecha con los signos de una fuente que sólo tiene eso. */
export const esDeTrazos = (nombre = ""): boolean => /\+linew?\d+$/i.test(nombre);

/**
 * De las notas de una partitura, de los círculos de LaTeX, de los puntos de una figura, del dibujo de reciclar o de una licencia, y
 * de las letras sin ancho ni tinta que Acrobat deja junto a cada subíndice no hay nada que leer, y no son fórmulas que se hayan
 * perdido.
 */
export const esDeDibujos = (nombre = ""): boolean =>
  esDeTrazos(nombre) ||
  /emmentaler|feta-|maestro|petrucci|bravura|leland|gonville|musix|sonata|\+(?:recycle|lcirclew?\d+|PSTricksDotFont|CCIcons)$|ZWAdobeF$/i.test(
    nombre,
  );

const esPalabra = (texto: string): boolean =>
  (texto.match(/\p{L}{4,}/gu) ?? []).some((letras) => new Set(letras).size > 2);

/** Las fuentes de una página de las que no sale nada que se pueda leer. */
export function letrasMudas(trozos: readonly Trozo[], letras: Readonly<Record<string, Letra>>): ReadonlySet<string> {
  const tamanos = trozos.flatMap(({ str, transform }) => (esPalabra(str) ? [transform[3]!] : [])).sort((a, b) => a - b);
  const cuerpo = tamanos[tamanos.length >> 1] ?? Infinity;
  const mudas = [...Map.groupBy(trozos, ({ fontName }) => fontName)].filter(
    ([letra, suyos]) =>
      esDeDibujos(letras[letra]!.nombre) ||
      suyos.some(({ str }) => mezclaEscrituras(str)) ||
      esUnaPartitura(suyos, cuerpo, letras[letra]!),
  );
  return new Set(mudas.map(([letra]) => letra));
}

/** Por lo que llega una letra que el documento no dice cuál es. */
const SIN_LETRA = String.raw`[\u0000-\u0008\u000e-\u001f\ufffd]`;

/** El icono que lleva delante un título, «\u{1f4c5} FECHA CLAVE», no es de ninguna fórmula. */
const ICONO = new RegExp(String.raw`^\s*${SIN_LETRA}+\s+(?=\p{Lu}\p{L}{2})`, "u");

const MUDO = new RegExp(String.raw`^\s*${SIN_LETRA}\s*$`);
/** Lo que un punto se aparta de lo que marca, en letras. */
const HUECO_DE_PUNTO = 4;
const HAY_PALABRAS = /\p{L}{3}/u;
/** Una letra griega que se ha perdido también puede ir delante de una frase, pero ésta sigue en minúscula: «α es el ángulo». */
const EMPIEZA_UNA_FRASE = /^\s*["“«(<≥≤]?\s?(?:\p{Lu}|\d)/u;
/** Si pasa muchas veces, no lo es. */
const MUCHOS_PUNTOS = 4;
/** «\u{1f4de} (+34) 600…», «\u{1f4e7} ana@…» */
const DE_CONTACTO = /^\s*(?:\(?\+\d|[\w.-]+@\w|www\.|https?:)/;

/**
 * Los puntos de una lista, en una fuente que no dice cuáles son: están solos al empezar varios renglones, y en ningún otro
 * sitio. Si hay uno nada más, o va delante de un teléfono, es un icono.
 */
export function ponerPuntosMudos<T extends Trozo & { readonly width: number }>(trozos: readonly T[]): readonly T[] {
  if (!trozos.some(({ str }) => MUDO.test(str))) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim() !== "");
  const vanSeguidos = (uno: T | undefined, otro: T | undefined): boolean => {
    if (!uno || !otro) return false;
    const [tam, hueco] = [otro.transform[3]!, otro.transform[4]! - uno.transform[4]! - uno.width];
    return Math.abs(uno.transform[5]! - otro.transform[5]!) < 0.3 * tam && hueco > -tam && hueco < HUECO_DE_PUNTO * tam;
  };
  const puestos = new Map<T, string>();
  const mudos = escritos.flatMap((trozo, i) => {
    if (!MUDO.test(trozo.str)) return [];
    const detras = vanSeguidos(trozo, escritos[i + 1]) ? escritos.slice(i + 1, i + 4) : [];
    const empieza = !vanSeguidos(escritos[i - 1], trozo);
    return [{ trozo, empieza, detras: detras.map(({ str }) => str).join("") }];
  });
  for (const suyos of Map.groupBy(mudos, ({ trozo }) => trozo.fontName + trozo.str.trim()).values()) {
    const sonPuntos = suyos.every(
      ({ empieza, detras }) =>
        empieza && HAY_PALABRAS.test(detras) && (suyos.length >= MUCHOS_PUNTOS || EMPIEZA_UNA_FRASE.test(detras)),
    );
    for (const { trozo, detras } of suyos) {
      if (sonPuntos) puestos.set(trozo, suyos.length > 1 ? "•" : "");
      else if (DE_CONTACTO.test(detras)) puestos.set(trozo, "");
    }
  }
  return trozos.map((trozo) => (puestos.has(trozo) ? { ...trozo, str: puestos.get(trozo)! } : trozo));
}

/** La vocal de una escritura de Asia no cuelga nunca de una letra latina: «Lិ» es lo que llega por otras dos. */
const VOCAL_DE_OTRA = String.raw`[A-Za-z](?=[\u0900-\u0eff\u1000-\u109f\u1780-\u17ff])\p{M}`;

/** Un signo de la zona privada en medio de una palabra también lo es; suelto, es de una fuente de símbolos. */
const TIENE_ALGUNA = new RegExp(String.raw`${SIN_LETRA}|\p{L}[\uf100-\uf8ff]+\p{L}|${VOCAL_DE_OTRA}`, "u");

export const contarSinLetra = (trozos: readonly { readonly str: string }[]): number =>
  trozos.filter(({ str }) => TIENE_ALGUNA.test(str.replace(ICONO, ""))).length;

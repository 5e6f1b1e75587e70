import { finDe, type Trozo, xDe } from "../trozo.ts";
import { separarPalabras } from "./separarPalabras.ts";

/** Más no son letras que faltaran, sino otra cosa escrita encima. */
const LAS_QUE_FALTAN = 3;
/** Entre dos letras de una palabra hay menos, en letras. */
const HUECO = 0.12;

/**
 * LibreOffice pinta el renglón entero sin las letras que su fuente no tiene, como la «ῥ» de «ῥήτωρ» o los «₀» de «(x₀, y₀)»,
 * y detrás, en su hueco, cada una con otra fuente.
 */
export function meterLetrasDeOtra<T extends Trozo>(trozos: readonly T[], letras: readonly Trozo[]): readonly T[] {
  const puestos: T[] = [];
  let faltaba = false;
  for (const trozo of trozos) {
    // Entre una y otra, el lector da un hueco que no es ninguno.
    if (faltaba && trozo.str.trim() === "" && estanALaPar(trozo, puestos.at(-1)!)) continue;
    // Las de dos huecos cercanos, como «₀ ₉₇₅», pueden llegar juntas, y la última de «10⁻¹⁰» no va en ninguno.
    const palabras = puedeFaltar(trozo) ? separarPalabras(trozo, letras) : [];
    const vuelveAtras = palabras[0] !== undefined && sitioDe(palabras[0], puestos) !== null;
    for (const una of vuelveAtras ? palabras : [trozo]) {
      faltaba = vuelveAtras && meterUna(una, puestos, letras);
      if (!faltaba) puestos.push(una);
    }
  }
  return puestos;
}

/** Si tiene su sitio en medio de un trozo del renglón, o delante de uno. */
function meterUna<T extends Trozo>(letra: T, puestos: T[], letras: readonly Trozo[]): boolean {
  const sitio = sitioDe(letra, puestos);
  if (sitio === null) return false;
  const anterior = puestos[sitio - 1];
  if (anterior && anterior.str.trim() !== "" && estanALaPar(letra, anterior) && finDe(letra) < finDe(anterior)) {
    const entero = meter(letra, anterior, letras);
    if (entero !== null) puestos[sitio - 1] = { ...anterior, str: entero };
    return entero !== null;
  }
  puestos.splice(sitio, 0, letra);
  return true;
}

/** A la misma altura y del mismo tamaño, salvo lo que se pierde al redondear. */
const estanALaPar = (uno: Trozo, otro: Trozo): boolean =>
  [3, 5].every((i) => Math.abs(uno.transform[i]! - otro.transform[i]!) < 0.01);

const puedeFaltar = ({ str }: Trozo): boolean =>
  /[\p{L}\p{N}\p{S}]/u.test(str) &&
  str
    .trim()
    .split(/\s+/)
    .every((seguidas) => Array.from(seguidas).length <= LAS_QUE_FALTAN);

/** Detrás de lo último que empieza antes que esas letras, si el renglón ya se ha pintado hasta más allá de ellas. */
function sitioDe(trozo: Trozo, puestos: readonly Trozo[]): number | null {
  const tam = trozo.transform[3]!;
  let [siguiente, suya]: [number, Trozo | undefined] = [puestos.length, undefined];
  for (let i = puestos.length - 1; i >= 0; i -= 1) {
    const otro = puestos[i]!;
    if (!estanALaPar(trozo, otro)) break;
    if (otro.fontName === trozo.fontName && xDe(otro) >= xDe(trozo)) return null;
    if (otro.str.trim() === "") continue;
    if (xDe(otro) < xDe(trozo)) {
      const hasta = suya ? xDe(suya) + HUECO * tam : finDe(otro);
      return finDe(trozo) < hasta ? i + 1 : null;
    }
    [siguiente, suya] = [i, otro];
  }
  // La primera del renglón, como el dibujo que lleva delante, va pegada a lo que sigue.
  const hueco = suya ? (xDe(suya) - finDe(trozo)) / tam : Infinity;
  return hueco > -HUECO && hueco < 1 ? siguiente : null;
}

/** Con sus tildes, que pueden pintarse a otra altura. */
const LETRA = /[^\s\p{M}]\p{M}*/gu;

/** El renglón con esas letras en su hueco, si lo hay. */
function meter(trozo: Trozo, renglon: Trozo, letras: readonly Trozo[]): string | null {
  const [tam, x, fin] = [trozo.transform[3]!, xDe(trozo), finDe(trozo)];
  const altura = ({ transform }: Trozo) => Math.abs(transform[5]! - renglon.transform[5]!) / tam;
  const alLado = letras.filter((letra) => altura(letra) < 0.6 && letra.str.trim() !== "");
  // La tilde de «t̄» también va encima de su letra, pero ahí no hay ningún hueco.
  const seMontan = alLado.some(
    (letra) => letra.fontName !== trozo.fontName && xDe(letra) < fin - HUECO * tam && finDe(letra) > x + HUECO * tam,
  );
  // Las que faltaban antes ya están en él, y las que se pintan después, aún no.
  const suyas = alLado.filter((letra) => altura(letra) < 0.1);
  const cuando = suyas.findIndex((letra) => Math.abs(xDe(letra) - x) < 0.1);
  const escritas = suyas.slice(0, Math.max(cuando, 0)).toSorted((una, otra) => xDe(una) - xDe(otra));
  const delante = escritas.filter((letra) => xDe(letra) > xDe(renglon) - 0.1 && finDe(letra) < x + HUECO * tam);
  const detras = escritas.find((letra) => xDe(letra) > fin - HUECO * tam);
  const anterior = delante.at(-1);
  if (!anterior || !detras || seMontan) return null;
  const cuantas = delante.flatMap(({ str }) => str.match(LETRA) ?? []).length;
  const ultima = Array.from(renglon.str.matchAll(LETRA))[cuantas - 1];
  if (!ultima) return null;
  const corte = ultima.index + ultima[0].length;
  const [antes, despues] = [renglon.str.slice(0, corte), renglon.str.slice(corte)];
  // Sin su letra, el hueco parecía un espacio.
  if (!despues.startsWith(" ")) return null;
  const separa = (hueco: number) => (hueco > HUECO * tam ? " " : "");
  return antes + separa(x - finDe(anterior)) + trozo.str.trim() + separa(xDe(detras) - fin) + despues.trimStart();
}

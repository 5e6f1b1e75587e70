import type { Trozo } from "../trozo.ts";

/** Más no son letras que faltaran, sino otra cosa escrita encima. */
const LAS_QUE_FALTAN = 3;
/** Entre dos letras de una palabra hay menos, en letras. */
const HUECO = 0.12;

/**
 * LibreOffice pinta el renglón entero sin las letras que su fuente no tiene, como la «ῥ» de «ῥήτωρ» o el «₂» de «CO₂», y
 * detrás, en su hueco, cada una con otra fuente.
 */
export function meterLetrasDeOtra<T extends Trozo>(trozos: readonly T[], letras: readonly Trozo[]): readonly T[] {
  const puestos: T[] = [];
  for (const trozo of trozos) {
    const renglon = puestos.at(-1);
    const entero = renglon && estaDentro(trozo, renglon) ? meter(trozo, renglon, letras) : null;
    if (entero === null) puestos.push(trozo);
    else puestos[puestos.length - 1] = { ...renglon!, str: entero };
  }
  return puestos;
}

const finDe = ({ transform, width }: Trozo): number => transform[4]! + width;

const estaDentro = (trozo: Trozo, renglon: Trozo): boolean => {
  const [, , , tam, x, y] = trozo.transform as [number, number, number, number, number, number];
  return (
    Array.from(trozo.str.trim()).length <= LAS_QUE_FALTAN &&
    /[\p{L}\p{N}]/u.test(trozo.str) &&
    tam === renglon.transform[3] &&
    y === renglon.transform[5] &&
    x > renglon.transform[4]! &&
    finDe(trozo) < finDe(renglon)
  );
};

/** El renglón con esas letras en su hueco, si lo hay. Las que faltaban antes ya están en él. */
function meter(trozo: Trozo, renglon: Trozo, letras: readonly Trozo[]): string | null {
  const [tam, x, fin] = [trozo.transform[3]!, trozo.transform[4]!, finDe(trozo)];
  const altura = ({ transform }: Trozo) => Math.abs(transform[5]! - renglon.transform[5]!) / tam;
  // La tilde de «t̄» también va encima de su letra, pero ahí no hay ningún hueco.
  const seMontan = letras.some(
    (letra) =>
      letra.str !== trozo.str.trim() &&
      altura(letra) < 0.6 &&
      letra.transform[4]! < fin - HUECO * tam &&
      finDe(letra) > x + HUECO * tam,
  );
  const suyas = letras
    .filter((letra) => altura(letra) < 0.1 && letra.str.trim() !== "")
    .toSorted((una, otra) => una.transform[4]! - otra.transform[4]!);
  const delante = suyas.filter(
    (letra) => letra.transform[4]! > renglon.transform[4]! - 0.1 && finDe(letra) < x + HUECO * tam,
  );
  const detras = suyas.find((letra) => letra.transform[4]! > fin - HUECO * tam);
  const anterior = delante.at(-1);
  if (!anterior || !detras || seMontan) return null;
  const cuantas = delante.map(({ str }) => str).join("").length;
  const corte = Array.from(renglon.str.matchAll(/\S/g))[cuantas - 1]?.index;
  if (corte === undefined) return null;
  const [antes, despues] = [renglon.str.slice(0, corte + 1), renglon.str.slice(corte + 1)];
  // Sin su letra, el hueco parecía un espacio.
  if (!despues.startsWith(" ")) return null;
  const separa = (hueco: number) => (hueco > HUECO * tam ? " " : "");
  return (
    antes + separa(x - finDe(anterior)) + trozo.str.trim() + separa(detras.transform[4]! - fin) + despues.trimStart()
  );
}

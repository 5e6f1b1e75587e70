import type { Trozo } from "../trozo.ts";

/**
 * «∣ ∣∣ ∣» y «u v» son los de «|u||v|»: el lector junta lo que va en la misma letra, y cada palabra va donde están las suyas.
 */
export function separarPalabras<T extends Trozo>(trozo: T, letras: readonly Trozo[]): readonly T[] {
  const palabras = trozo.str.trim().split(/\s+/);
  if (palabras.length < 2) return [trozo];
  const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
  const suyas = letras
    .filter(({ fontName, transform, width }) => {
      const [, , , suTam = 0, suX = 0, suY = 0] = transform;
      const estaDentro = suX > x - 0.1 && suX + width < x + trozo.width + 0.1;
      // El signo de una raíz va algo más alto.
      return fontName === trozo.fontName && Math.abs(suTam - tam) < 0.1 && estaDentro && Math.abs(suY - y) < 0.25 * tam;
    })
    .toSorted((una, otra) => una.transform[4]! - otra.transform[4]!);
  if (suyas.map(({ str }) => str).join("") !== palabras.join("")) return [trozo];
  // Una ligadura, «ﬁ», es una sola letra que se escribe con dos.
  const deCadaSigno = suyas.flatMap((letra) => Array.from(letra.str, () => letra));
  let puestas = 0;
  return palabras.map((str) => {
    const primera = deCadaSigno[puestas]!;
    puestas += Array.from(str).length;
    const ultima = deCadaSigno[puestas - 1]!;
    const desde = primera.transform[4]!;
    return {
      ...trozo,
      str,
      width: ultima.transform[4]! + ultima.width - desde,
      transform: trozo.transform.with(4, desde),
    };
  });
}

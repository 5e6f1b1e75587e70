/** Cuántas letras tienen en común dos textos, en el mismo orden y sin contar los espacios: de 0 a 1. */
export function parecido(uno: string, otro: string): number {
  const [corto, largo] = [uno, otro]
    .map((texto) => texto.replaceAll(" ", ""))
    .toSorted((a, b) => a.length - b.length) as [string, string];
  const letras = corto.length + largo.length;
  // Lo muy largo no se parece a lo corto, aunque lo lleve entero.
  if (letras === 0 || 4 * corto.length < largo.length) return 0;
  let comunes = Array.from({ length: corto.length + 1 }, () => 0);
  for (const letra of largo) {
    const hasta = [0];
    for (let i = 0; i < corto.length; i++) {
      hasta.push(corto[i] === letra ? comunes[i]! + 1 : Math.max(comunes[i + 1]!, hasta[i]!));
    }
    comunes = hasta;
  }
  return (2 * comunes.at(-1)!) / letras;
}

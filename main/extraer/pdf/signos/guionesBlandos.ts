const BLANDO = "\u00ad";

/**
 * Hay programas que llaman a todos sus guiones «guion blando», y el lector se los salta sin dejarles ni su hueco: «-5» se
 * leería «5». Lo `escrito`, según se pinta, dice dónde van y dónde no hay un espacio.
 */
export function ponerGuionesBlandos<T extends { readonly str: string }>(
  trozos: readonly T[],
  escrito: string,
): readonly T[] {
  if (!escrito.includes(BLANDO)) return trozos;
  const pintado = escrito.replace(/[\ufb00-\ufb06]/g, (ligadura) => ligadura.normalize("NFKC"));
  let visto = 0;
  return trozos.map((trozo) => {
    const desde = visto;
    for (const letra of trozo.str.replace(/\s/g, "")) {
      while (/[\s\u00ad]/.test(pintado[visto] ?? "")) visto += 1;
      if (!pintado.startsWith(letra, visto)) return trozo;
      visto += letra.length;
    }
    if (pintado[visto] === BLANDO) visto += 1;
    const suyo = pintado.slice(desde, visto);
    if (!suyo.includes(BLANDO)) return trozo;
    return { ...trozo, str: suyo.trimStart().replace(/\s+/g, " ").replaceAll(BLANDO, "-") };
  });
}

import type { LineaDePdf } from "./lineas.ts";

/** «12», «- 12 -», «Página 3 de 9», «3/9». */
const NUMERO_DE_PAGINA = /^(?:p[áa]g(?:ina|\.)?|page)?\s*[-–—|]?\s*(\d{1,4})\s*(?:(?:de|of|\/)\s*\d{1,4})?\s*[-–—|]?$/i;
const PAGINAS_PARA_REPETIRSE = 3;
/** De las páginas que hay entre la primera y la última en que sale: el título de unas cuantas diapositivas no llega. */
const PARTE_DE_LAS_PAGINAS = 0.6;

interface Candidata {
  readonly linea: LineaDePdf;
  readonly pagina: number;
}

/**
 * Las páginas sin sus números ni las cabeceras y los pies que se repiten, que partirían las frases por la mitad. Cada
 * cabecera se queda la primera vez, como texto corriente: nunca es un título.
 */
export function quitarRepetidas(
  paginas: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): (readonly LineaDePdf[])[] {
  const candidatas = new Map<string, Candidata[]>();
  for (const [pagina, lineas] of paginas.entries()) {
    for (const linea of lineasDelBorde(lineas)) {
      const numero = NUMERO_DE_PAGINA.exec(linea.texto)?.[1];
      const que = numero ? `${Number(numero) - pagina}` : `${Math.round(linea.y / 4)} ${linea.texto}`;
      const iguales = candidatas.get(que) ?? [];
      candidatas.set(que, iguales);
      if (iguales.at(-1)?.pagina !== pagina) iguales.push({ linea, pagina });
    }
  }
  const sobran = new Set<LineaDePdf>();
  const sinTitulo = new Set<LineaDePdf>();
  for (const iguales of candidatas.values()) {
    const [primera, ultima] = [iguales[0]!, iguales.at(-1)!];
    const entre = ultima.pagina - primera.pagina + 1;
    if (iguales.length < PAGINAS_PARA_REPETIRSE || iguales.length < PARTE_DE_LAS_PAGINAS * entre) continue;
    sinTitulo.add(primera.linea);
    for (const { linea } of iguales)
      if (linea !== primera.linea || NUMERO_DE_PAGINA.test(linea.texto)) sobran.add(linea);
  }
  return paginas.map((lineas) =>
    lineas
      .filter((linea) => !sobran.has(linea))
      .map((linea) => (sinTitulo.has(linea) ? { ...linea, tam: Math.min(linea.tam, cuerpo) } : linea)),
  );
}

/** El renglón de más arriba y el de más abajo, si están separados de los demás. */
function lineasDelBorde(lineas: readonly LineaDePdf[]): LineaDePdf[] {
  const alturas = [...new Set(lineas.map(({ y }) => Math.round(y)))].sort((a, b) => b - a);
  const veces = Map.groupBy(lineas, ({ texto }) => texto);
  return lineas.filter(({ texto, y, tam }) => {
    const sitio = alturas.indexOf(Math.round(y));
    const vecina = sitio === 0 ? alturas[1] : sitio === alturas.length - 1 ? alturas.at(-2) : y;
    return (
      Math.abs(y - (vecina ?? Infinity)) > 1.5 * tam && (veces.get(texto)!.length === 1 || NUMERO_DE_PAGINA.test(texto))
    );
  });
}

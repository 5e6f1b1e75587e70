import type { LineaDePdf } from "../renglones/linea.ts";

/** Con menos no se sabe si van separados como los demás. */
const BASTANTES = 5;

/**
 * Cada renglón de programa, con lo que separa a los de su letra en todo el documento: uno con una línea en blanco detrás de
 * cada renglón no lo enseña.
 */
export function conSuInterlinea(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const saltos = new Map<number, number[]>();
  for (const lineas of paginas) {
    for (const [i, { y, tam, paso }] of lineas.entries()) {
      const anterior = lineas[i - 1];
      if (!paso || !anterior?.paso || anterior.tam !== tam) continue;
      const salto = anterior.y - y;
      if (salto < tam / 2 || salto > 3 * tam) continue;
      const suyos = saltos.get(tam) ?? [];
      suyos.push(salto);
      saltos.set(tam, suyos);
    }
  }
  const deLaLetra = new Map(
    [...saltos].flatMap(([tam, suyos]) =>
      suyos.length < BASTANTES ? [] : [[tam, suyos.toSorted((a, b) => a - b)[suyos.length >> 1]!] as const],
    ),
  );
  return paginas.map((lineas) =>
    lineas.map((linea) => (linea.paso ? { ...linea, interlinea: deLaLetra.get(linea.tam) } : linea)),
  );
}

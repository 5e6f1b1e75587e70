import type { Pieza } from "../formulas/pieza.ts";
import { RENGLON_DE_TEXTO } from "./frase.ts";

/** Con menos, no se sabe si un renglón se acaba donde no cabía más. */
const RENGLONES = 3;

interface Renglon {
  readonly texto: string;
  readonly fin: number;
  /** Lo que ocupa su primera palabra. */
  readonly primera: number;
}

function renglonesDe(piezas: readonly Pieza[]): readonly Renglon[] {
  const renglones: Renglon[] = [];
  let y = Infinity;
  for (const { texto, x, fin, y: suya, tam } of piezas) {
    const deAntes = Math.abs(y - suya) < 0.7 * tam ? renglones.pop() : undefined;
    if (!deAntes) y = suya;
    const [palabra] = texto.trimStart().split(" ", 1);
    const primera = deAntes?.primera ?? ((fin - x) * palabra!.length) / texto.length;
    renglones.push({ texto: (deAntes?.texto ?? "") + texto, fin: Math.max(deAntes?.fin ?? fin, fin), primera });
  }
  return renglones;
}

/** Cada renglón baja porque la palabra siguiente no cabía, y no porque alguien lo cortara, como en un verso o una dirección. */
function seEscribioDeCorrido(piezas: readonly Pieza[]): boolean {
  if (piezas.some(({ fija }) => fija)) return false;
  const renglones = renglonesDe(piezas);
  const llenos = renglones.slice(0, -1);
  const margen = Math.max(...llenos.map(({ fin }) => fin));
  const { tam } = piezas[0]!;
  return (
    renglones.length >= RENGLONES &&
    renglones.some(({ texto }) => /^\s*\p{Ll}/u.test(texto)) &&
    llenos.every(({ texto, fin }, i) => {
      return texto.length > RENGLON_DE_TEXTO && fin + renglones[i + 1]!.primera + 0.2 * tam > margen;
    })
  );
}

/** Las piezas de una página, que sólo se quedan con el párrafo que dice el documento si se escribió de corrido. */
export function conSuParrafo(piezas: readonly Pieza[]): readonly Pieza[] {
  const parrafos = Map.groupBy(piezas, ({ parrafo }) => parrafo);
  if (parrafos.size < 2 && parrafos.has(undefined)) return piezas;
  const deCorrido = new Set([...parrafos].flatMap(([parrafo, suyas]) => (seEscribioDeCorrido(suyas) ? parrafo : [])));
  return piezas.map((pieza) => (deCorrido.has(pieza.parrafo) ? pieza : { ...pieza, parrafo: undefined }));
}

/** Si el documento dice que lo uno sigue a lo otro, en el mismo párrafo. */
export const sigueSuParrafo = (una: Pieza | undefined, otra: Pieza | undefined): boolean =>
  una?.parrafo !== undefined && una.parrafo === otra?.parrafo;

import type { Dibujado } from "../dibujos/dibujos.ts";
import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "./linea.ts";

const RENGLONES = 3;
/** Más son las celdas de una tabla o los trozos de un mapa. */
const FIGURAS = 100;
/** Lo que separa la figura del texto, en letras. */
const MARGEN = 4;

/**
 * Un procesador de textos puede dejar una figura en medio de un párrafo, con cada renglón a los dos lados de ella: no son dos
 * columnas, y la frase la cruza.
 */
export function juntarAlrededor(
  lineas: readonly LineaDePdf[],
  { imagenes, cajas }: Pick<Dibujado, "imagenes" | "cajas">,
): readonly LineaDePdf[] {
  const figuras = [
    ...cajas,
    ...imagenes.map(({ x, y, ancho, alto }) => ({ x, fin: x + ancho, abajo: y, arriba: y + alto })),
  ];
  if (figuras.length > FIGURAS) return lineas;
  const conOtra = [...lineas.keys()].filter((i) => lineas[i + 1]?.alLado && lineas[i]!.tam === lineas[i + 1]!.tam);
  const rodean = figuras.map((figura) => conOtra.filter((i) => cruza(lineas[i]!, lineas[i + 1]!, figura)));
  const partidos = new Set(rodean.filter((suyos) => esUnParrafo(suyos, lineas)).flat());
  if (partidos.size === 0) return lineas;
  const juntas: LineaDePdf[] = [];
  for (const [i, linea] of lineas.entries()) {
    // Con dos figuras en el mismo renglón, la frase cruza las dos.
    const deAntes = partidos.has(i - 1) ? juntas.pop() : undefined;
    juntas.push(deAntes ? { ...deAntes, texto: `${deAntes.texto} ${linea.texto}`, fin: linea.fin } : linea);
  }
  return juntas;
}

function cruza(linea: LineaDePdf, otra: LineaDePdf, { x, fin, abajo, arriba }: Raya): boolean {
  const queda = (hueco: number) => hueco > -0.5 * linea.tam && hueco < MARGEN * linea.tam;
  return linea.y > abajo - linea.tam && linea.y < arriba + linea.tam && queda(x - linea.fin) && queda(otra.x - fin);
}

/** Casi todo lo que sigue al otro lado, y debajo, empieza en minúscula: unos rótulos y sus nombres, no. */
function esUnParrafo(partidos: readonly number[], lineas: readonly LineaDePdf[]): boolean {
  const siguen = partidos
    .flatMap((i) => [lineas[i + 1], lineas[i + 2]])
    .filter((una) => /^\p{Ll}/u.test(una?.texto ?? ""));
  return partidos.length >= RENGLONES && siguen.length >= partidos.length;
}

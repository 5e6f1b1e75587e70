import type { LineaDePdf } from "../renglones/linea.ts";

/** «← aquí acaba», y no «← 3», que es lo que vale algo en un algoritmo. */
const SENALA = /^[←⟵⇐].*\p{L}{3}/u;
/** Las que caben en una diapositiva: más son una tabla de flechas, y buscar la de cada una tardaría mucho. */
const NOTAS = 40;

/**
 * En una diapositiva, lo que se explica de cada renglón de un programa va en un cuadro a su lado, con una flecha que lo señala:
 * leídas todas debajo, y en el orden en que se pusieron, no se sabe de cuál habla cada una.
 */
export function conSusNotas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const notas = lineas.flatMap((linea, i) => (!linea.paso && SENALA.test(linea.texto) ? [i] : []));
  if (notas.length > NOTAS) return lineas;
  const escritas: (LineaDePdf | null)[] = [...lineas];
  for (const i of notas) {
    const senalado = lineas.indexOf(loDeSuIzquierda(lineas, lineas[i]!)!);
    const suya = escritas[senalado];
    if (!suya?.paso) continue;
    const hasta = finDeLaNota(lineas, i);
    const nota = lineas.slice(i, hasta).map(({ texto }) => texto);
    escritas[senalado] = { ...suya, texto: `${suya.texto}  ${nota.join(" ")}` };
    escritas.fill(null, i, hasta);
  }
  return escritas.filter((linea) => linea !== null);
}

/** Lo más cercano que hay a su altura. */
const loDeSuIzquierda = (lineas: readonly LineaDePdf[], { x, y }: LineaDePdf): LineaDePdf | undefined =>
  lineas
    .filter((otra) => otra.fin < x && Math.abs(otra.y - y) < 0.3 * otra.tam)
    .reduce<LineaDePdf | undefined>((cerca, otra) => (cerca && cerca.fin > otra.fin ? cerca : otra), undefined);

/** Lo que no le cabe sigue debajo, más adentro que su flecha. */
function finDeLaNota(lineas: readonly LineaDePdf[], desde: number): number {
  const { x, tam } = lineas[desde]!;
  const sigue = (linea: LineaDePdf | undefined, anterior: LineaDePdf) =>
    linea?.tam === tam &&
    !linea.paso &&
    /^\P{Lu}/u.test(linea.texto) &&
    linea.x > x + 0.5 * tam &&
    linea.y < anterior.y &&
    anterior.y - linea.y < 1.5 * tam;
  let hasta = desde + 1;
  while (sigue(lineas[hasta], lineas[hasta - 1]!)) hasta += 1;
  return hasta;
}

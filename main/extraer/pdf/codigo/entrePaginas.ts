import type { LineaDePdf } from "../renglones/lineas.ts";
import { esElPrimero } from "./sangria.ts";

const VALLA = "```";

/** Lo que puede faltarle a una página llena, en letras: un renglón que no se deja solo, o uno en blanco. */
const HUECO = 2.5;

/** Hasta dónde llega el texto de una página llena, por abajo y por arriba: alguna puede llevar algo más allá. */
function bordesDe(paginas: readonly (readonly LineaDePdf[])[]): readonly [number, number] {
  const escritas = paginas.filter(({ length }) => length > 0);
  const cual = (escritas.length - 1) >> 2;
  const pies = escritas.map((lineas) => lineas.at(-1)!.y).toSorted((uno, otro) => uno - otro);
  const cabezas = escritas.map(([primera]) => primera!.y).toSorted((una, otra) => otra - una);
  return [pies[cual]!, cabezas[cual]!];
}

/** Las cifras del número mayor que llevan unos renglones seguidos de un programa. */
function cifrasDe(lineas: readonly LineaDePdf[]): number {
  const fin = lineas.findIndex(({ paso }) => !paso);
  const suyas = fin === -1 ? lineas : lineas.slice(0, fin);
  return Math.max(...suyas.map(({ numero = "" }) => numero.length));
}

/**
 * El programa que no cabe en una página llena sigue en lo más alto de la otra, y es uno solo: va entre las mismas vallas. Dice
 * detrás de qué páginas sigue.
 */
export function juntarProgramas(
  paginas: readonly (readonly LineaDePdf[])[],
  escritas: readonly string[],
): { readonly textos: readonly string[]; readonly siguen: ReadonlySet<number> } {
  const textos = [...escritas];
  const siguen = new Set<number>();
  const [abajo, arriba] = paginas.some(({ length }) => length > 0) ? bordesDe(paginas) : [0, 0];
  // Lo que se ha corrido a la derecha la página de debajo, para que sus números quepan con los de la otra.
  let corrida = 0;
  for (let i = paginas.length - 2; i >= 0; i--) {
    const [lineas, siguientes] = [paginas[i]!, paginas[i + 1]!];
    const [ultima, primera] = [lineas.at(-1), siguientes[0]];
    const esElMismo =
      ultima?.paso &&
      primera?.paso &&
      !esElPrimero(primera.numero) &&
      (ultima.tam === primera.tam || !ultima.texto || !primera.texto) &&
      ultima.y - abajo < HUECO * ultima.tam &&
      arriba - primera.y < HUECO * primera.tam &&
      textos[i]!.endsWith(`\n${VALLA}`) &&
      textos[i + 1]!.startsWith(`${VALLA}\n`);
    if (!esElMismo) {
      corrida = 0;
      continue;
    }
    const empieza = textos[i]!.lastIndexOf(`${VALLA}\n`) + VALLA.length + 1;
    const suyas = cifrasDe(lineas.toReversed());
    const faltan = suyas > 0 ? Math.max(0, cifrasDe(siguientes) + corrida - suyas) : 0;
    const codigo = textos[i]!.slice(empieza, -VALLA.length - 1).replace(/^(?=.)/gm, " ".repeat(faltan));
    textos[i] = textos[i]!.slice(0, empieza) + codigo;
    textos[i + 1] = textos[i + 1]!.slice(VALLA.length + 1);
    siguen.add(i);
    corrida = empieza === VALLA.length + 1 ? faltan : 0;
  }
  return { textos, siguen };
}

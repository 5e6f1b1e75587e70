import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { esElPrimero } from "./sangria.ts";

const VALLA = "```";

/** Lo que puede faltarle a una página llena, en letras: un renglón que no se deja solo, o uno en blanco. */
const HUECO = 2.5;
/** Lo más que ocupan las notas que hay debajo de un programa, en letras. */
const LARGO_DE_NOTAS = 6;

/** Hasta dónde llega el texto de una página llena, por abajo y por arriba: alguna puede llevar algo más allá. */
function bordesDe(paginas: readonly (readonly LineaDePdf[])[]): readonly [number, number] {
  const escritas = paginas.filter(({ length }) => length > 0);
  const cual = (escritas.length - 1) >> 2;
  const pies = escritas.map((lineas) => lineas.at(-1)!.y).toSorted((uno, otro) => uno - otro);
  const cabezas = escritas.map(([primera]) => primera!.y).toSorted((una, otra) => otra - una);
  return [pies[cual]!, cabezas[cual]!];
}

/** Las cifras del número mayor que llevan los primeros renglones seguidos de un programa. */
function cifrasDe(lineas: readonly LineaDePdf[]): number {
  const desde = lineas.findIndex(({ paso }) => paso);
  const fin = lineas.findIndex(({ paso }, i) => i > desde && !paso);
  const suyas = lineas.slice(desde, fin === -1 ? undefined : fin);
  return Math.max(...suyas.map(({ numero = "" }) => numero.length));
}

/** «**Figura 3.**» no lo es, ni lo que señala una figura. */
const ES_NOTA = /^\\?(?:\[(?!imagen\])\w+\]|[*∗†‡])(?!\*)/;

/** Lo último de una página, si es un programa con sus notas al pie: éstas van encima de él, y no entre sus dos mitades. */
function conSusNotasEncima(escrita: string): string {
  const acaba = escrita.lastIndexOf(`\n${VALLA}\n\n`);
  const notas = escrita.slice(acaba + VALLA.length + 3);
  if (acaba === -1 || !notas.split("\n\n").every((nota) => ES_NOTA.test(nota))) return escrita;
  const empieza = escrita.lastIndexOf(`${VALLA}\n`, acaba);
  return `${escrita.slice(0, empieza)}${notas}\n\n${escrita.slice(empieza, acaba)}\n${VALLA}`;
}

/** Lo que hay encima del primer programa de una página. */
const loDeEncima = (escrita: string): string => escrita.slice(0, Math.max(0, escrita.indexOf(`${VALLA}\n`))).trimEnd();

/** Lo de encima, si son las notas que ha subido el programa al seguir en otra página. */
function notasDeEncima(escrita: string): string {
  const notas = loDeEncima(escrita);
  return notas.split("\n\n").every((nota) => ES_NOTA.test(nota)) ? notas : "";
}

/** Lo de encima, si es una figura con su pie, que LaTeX pone donde cabe. */
function figuraDeEncima(escrita: string): string {
  const figura = loDeEncima(escrita);
  return PIE.test(figura.split("\n\n").at(-1)!.replaceAll("**", "")) && !/\.\n\n/.test(figura) ? figura : "";
}

/** «\begin{figure}», o una llave, sin lo que lo cierra. */
function quedaAMedias(codigo: string): boolean {
  const cuantos = (que: RegExp) => codigo.match(que)?.length ?? 0;
  return cuantos(/\\begin\{/g) > cuantos(/\\end\{/g) || cuantos(/[{([]/g) > cuantos(/[})\]]/g);
}

/** Si el último renglón de un programa y el primero de otro, en la página siguiente, son del mismo. */
function esElMismo(
  lineas: readonly LineaDePdf[],
  siguientes: readonly LineaDePdf[],
  [abajo, arriba]: readonly [number, number],
  llevaFigura: boolean,
): boolean {
  const ultima = lineas.findLast(({ paso }) => paso);
  const primera = siguientes.find(({ paso }) => paso);
  if (!ultima || !primera || esElPrimero(primera.numero)) return false;
  if (ultima.tam !== primera.tam && ultima.texto && primera.texto) return false;
  const sigueLaCuenta = ultima.numero !== undefined && Number(primera.numero) === Number(ultima.numero) + 1;
  const pie = lineas.at(-1)!;
  const llegaAlPie = pie.y - abajo < HUECO * ultima.tam && ultima.y - pie.y < LARGO_DE_NOTAS * ultima.tam;
  const empiezaArriba = llevaFigura || arriba - siguientes[0]!.y < HUECO * primera.tam;
  return sigueLaCuenta || (llegaAlPie && empiezaArriba);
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
  const bordes = paginas.some(({ length }) => length > 0) ? bordesDe(paginas) : ([0, 0] as const);
  // Lo que se ha corrido a la derecha la página de debajo, para que sus números quepan con los de la otra.
  let corrida = 0;
  for (let i = paginas.length - 2; i >= 0; i--) {
    const [lineas, siguientes] = [paginas[i]!, paginas[i + 1]!];
    const escrita = conSusNotasEncima(textos[i]!);
    const empieza = escrita.lastIndexOf(`${VALLA}\n`, escrita.length - VALLA.length - 1) + VALLA.length + 1;
    const figura = quedaAMedias(escrita.slice(empieza)) ? figuraDeEncima(textos[i + 1]!) : "";
    const seSalta = siguen.has(i + 1) ? notasDeEncima(textos[i + 1]!) || figura : figura;
    const debajo = textos[i + 1]!.slice(seSalta.length).trimStart();
    const sigue =
      escrita.endsWith(`\n${VALLA}`) &&
      debajo.startsWith(`${VALLA}\n`) &&
      esElMismo(lineas, siguientes, bordes, figura !== "");
    if (!sigue) {
      corrida = 0;
      continue;
    }
    const suyas = cifrasDe(lineas.toReversed());
    const faltan = suyas > 0 ? Math.max(0, cifrasDe(siguientes) + corrida - suyas) : 0;
    const codigo = escrita.slice(empieza, -VALLA.length - 1).replace(/^(?=.)/gm, " ".repeat(faltan));
    const encima = escrita.slice(0, empieza - VALLA.length - 1) + (seSalta && `${seSalta}\n\n`);
    textos[i] = `${encima}${VALLA}\n${codigo}`;
    textos[i + 1] = debajo.slice(VALLA.length + 1);
    siguen.add(i);
    corrida = empieza === VALLA.length + 1 ? faltan : 0;
  }
  return { textos, siguen };
}

import { sePisan } from "../tablas/filas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { letraDelTexto } from "../renglones/masFrecuente.ts";
import { llamadasDe } from "../renglones/llamadas.ts";
import { margenDerecho } from "../renglones/margen.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";
import { OBRAS } from "./titulosPorSuLetra.ts";

/** Una nota al pie de una página. */
export interface NotaAlPie {
  readonly pagina: number;
  /** «[3]» o «∗», como está escrita también en el texto que la llama. */
  readonly marca: string;
  /** Sus renglones y, si no cupo entera, los del pie de la página siguiente. */
  readonly partes: readonly (readonly LineaDePdf[])[];
}

/** Va en letra menor que el texto. */
const DE_NOTA = 0.95;
/** Los signos que marcan las que no van numeradas. */
export const SIGNO_DE_NOTA = "[*∗†‡§¶⋆★✩]";
const MARCA_DE_NOTA = new RegExp(String.raw`^(?:\[\d{1,3}\](?= )|${SIGNO_DE_NOTA}{1,3}(?= ?[\p{L}¡¿«“"]))`, "u");

/**
 * En una que empieza citando, «[2] y otros», el corchete está en la página y no lo pone la lectura. El asterisco de un programa, o
 * el que va en medio del renglón, tampoco marcan ninguna.
 */
function marcaDe({ texto, piezas, alLado }: LineaDePdf): string {
  const marca = MARCA_DE_NOTA.exec(texto)?.[0] ?? "";
  const noLaMarca = marca.startsWith("[") ? piezas?.[0]?.texto.trim().startsWith("[") : alLado || piezas?.[0]?.fija;
  return noLaMarca ? "" : marca;
}

/** «∗» y «*» son la misma marca. */
export const conAsteriscos = (texto: string): string => texto.replaceAll("∗", "*");

/** Al final de un renglón muy grande, la que va en alto puede ser otro. */
const llamaCon = (texto: string, marca: string): boolean => {
  const [escrito, suya] = [conAsteriscos(texto), conAsteriscos(marca)];
  return escrito === suya || escrito.lastIndexOf(suya) > 0;
};

/** Los renglones en letra menor que van debajo de todo lo demás de su columna, los de cada pie por su lado. */
function piesDe(lineas: readonly LineaDePdf[], delDocumento: number): readonly (readonly LineaDePdf[])[] {
  // La letra que más hay puede ser la de sus programas.
  const cuerpo = Math.max(delDocumento, letraDelTexto(lineas));
  const puedeSerNota = ({ tam, celda, alMargen }: LineaDePdf) =>
    tam < DE_NOTA * cuerpo && celda === undefined && !alMargen;
  if (lineas.every(puedeSerNota)) return [];
  const pies: LineaDePdf[][] = [];
  for (const [i, linea] of lineas.entries()) {
    if (!puedeSerNota(linea)) continue;
    if (i > 0 && puedeSerNota(lineas[i - 1]!)) pies.at(-1)!.push(linea);
    else pies.push([linea]);
  }
  return pies.filter((pie) =>
    pie.every((linea) => lineas.every((otra) => otra.y > linea.y || !sePisan(otra, linea) || pie.includes(otra))),
  );
}

const SANGRIA = 3;
const SIN_ACABAR = /[^.:;?!»”"]$/u;

const ACABADA = /[.!?][»”")]*$/u;

/** Lo más que baja una nota de la anterior, en letras: entre el pie de una tabla y las notas hay más hueco. */
const HASTA_LA_NOTA = 1.5;

/** Lo que va pegado encima de la 16 es de la 15, aunque empiece por un nombre, si a la 15 le falta el punto y no cabía más en su renglón. */
function vaEntreDosNotas(
  { marca }: NotaAlPie,
  ultima: LineaDePdf,
  resto: readonly LineaDePdf[],
  siguiente: LineaDePdf | undefined,
  suPagina: readonly LineaDePdf[],
): boolean {
  const numeroDe = (una: string) => Number(una.slice(1, -1));
  return (
    siguiente !== undefined &&
    numeroDe(marcaDe(siguiente)) === numeroDe(marca) + 1 &&
    resto.at(-1)!.y - siguiente.y < HASTA_LA_NOTA * siguiente.tam &&
    !ACABADA.test(ultima.texto) &&
    ultima.fin + anchoDeLaPrimera(resto[0]!) > margenDerecho(suPagina, ultima)
  );
}

/** Si lo primero de un pie es lo que no cupo de la última nota del de antes, y no la celda de una tabla ni un recuadro. */
function sigueLaNota(
  anterior: NotaAlPie,
  pie: readonly LineaDePdf[],
  siguiente: LineaDePdf | undefined,
  lineas: readonly LineaDePdf[],
  suPagina: readonly LineaDePdf[],
): boolean {
  const [suyas, primera] = [anterior.partes.at(-1)!, pie[0]!];
  const ultima = suyas.at(-1)!;
  const estaEnElMargen = lineas.every(({ x, fin }) => x > primera.x - SANGRIA * primera.tam || fin <= primera.x);
  return (
    ((/^\p{Ll}/u.test(primera.texto) && SIN_ACABAR.test(ultima.texto)) ||
      vaEntreDosNotas(anterior, ultima, pie, siguiente, suPagina)) &&
    Math.abs(primera.tam - suyas[0]!.tam) < 0.1 &&
    pie.every(({ tam }) => tam < primera.tam + 0.1) &&
    !primera.alLado &&
    estaEnElMargen
  );
}

/** Dos palabras de una nota justificada no van tan separadas. */
const ENTRE_COLUMNAS = 2;

/** Los renglones de una nota con sus palabras juntas: muy separadas, y sin el resto de su página, parecerían celdas. */
function juntarPalabras(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const juntas: LineaDePdf[] = [];
  for (const linea of lineas) {
    const anterior = juntas.at(-1);
    if (anterior && linea.alLado && linea.x - anterior.fin < ENTRE_COLUMNAS * linea.tam) {
      const [texto, piezas] = [
        `${anterior.texto} ${linea.texto}`,
        [...(anterior.piezas ?? []), ...(linea.piezas ?? [])],
      ];
      juntas.splice(-1, 1, { ...anterior, texto, piezas, fin: linea.fin, paso: null });
    } else juntas.push(linea);
  }
  return juntas;
}

/** Las notas a las que llama el texto de una página o, si van numeradas, también el de la anterior. */
function lasQueLlama(texto: readonly LineaDePdf[], deAntes: readonly LineaDePdf[]): (marca: string) => boolean {
  const llamadas = llamadasDe([...deAntes, ...texto]);
  return (marca) =>
    marca.startsWith("[")
      ? llamadas.has(marca.slice(1, -1))
      : marca !== "" && texto.some((linea) => llamaCon(linea.texto, marca));
}

/** El renglón de un pie en que está su primera nota, o su final si no hay ninguna. */
function dondeEmpiezan(pie: readonly LineaDePdf[], seLlama: (marca: string) => boolean): number {
  const llamada = pie.findIndex((linea) => seLlama(marcaDe(linea)));
  if (llamada === -1) return pie.length;
  // Encima de la 2, la 1 es otra nota aunque no se haya leído su llamada.
  const numerada = pie.findIndex((linea) => marcaDe(linea).startsWith("["));
  return numerada === -1 ? llamada : Math.min(llamada, numerada);
}

/**
 * Las páginas sin sus notas al pie, que cortarían la frase o la lista que pasa de una a otra, y las notas. Sólo las de una página
 * que llama a alguna: una bibliografía o las normas de un examen también pueden ir abajo y en pequeño.
 */
export function apartarNotas(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number) {
  const notas: NotaAlPie[] = [];
  const sinNotas = paginas.map((lineas, pagina) => {
    const pies = piesDe(lineas, cuerpo);
    const debajo = new Set(pies.flat());
    const texto = lineas.filter((linea) => !debajo.has(linea));
    const seLlama = lasQueLlama(texto, paginas[pagina - 1] ?? []);
    const apartadas = new Set<LineaDePdf>();
    for (const pie of pies) {
      if (OBRAS.test(lineas[lineas.indexOf(pie[0]!) - 1]?.texto ?? "")) continue;
      const empieza = dondeEmpiezan(pie, seLlama);
      const anterior = notas.at(-1);
      const resto = pie.slice(0, empieza);
      const sigue =
        empieza > 0 &&
        anterior &&
        anterior.pagina >= pagina - 1 &&
        sigueLaNota(anterior, resto, pie[empieza], lineas, paginas[anterior.pagina]!);
      if (sigue) {
        const partes = [...anterior.partes, juntarPalabras(resto)];
        notas.splice(-1, 1, { ...anterior, partes });
      }
      const empiezan = pie.flatMap((linea, i) => (i >= empieza && marcaDe(linea) ? [i] : []));
      for (const [cual, desde] of empiezan.entries()) {
        const suyas = juntarPalabras(pie.slice(desde, empiezan[cual + 1]));
        notas.push({ pagina, marca: marcaDe(pie[desde]!), partes: [suyas] });
      }
      for (const linea of pie.slice(sigue ? 0 : empieza)) apartadas.add(linea);
    }
    return apartadas.size > 0 ? lineas.filter((linea) => !apartadas.has(linea)) : lineas;
  });
  return { sinNotas, notas };
}

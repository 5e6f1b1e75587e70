import { esPrograma } from "./codigo.ts";
import { destacarRotulos, escribirDestacado, ordenarDestacado, quitarDestacado, vaEnNegrita } from "./destacado.ts";
import {
  BAJAR_DE_RENGLON,
  escaparLinea,
  escaparPunto,
  escaparSignos,
  LARGO_DE_TITULO,
  unirBloques,
} from "./markdown.ts";
import { programasDeRtf, sangriaDeParrafo, sinForma } from "./programasDeRtf.ts";
import { FIN_DE_RENGLON, programaEnCelda } from "./renglonesDeCelda.ts";
import { destacarOpcion } from "./respuestas.ts";
import { type FilaDeRtf, leerForma, tablaDeRtf } from "./tablasDeRtf.ts";
import { buenasDeRtf, sinResaltar } from "./respuestasDeRtf.ts";

/** Delante de un título va el signo de control de su nivel, que no sale en ningún texto. */
export const NIVEL_MAS_BAJO = 6;

/** Delante de otro párrafo de un punto, que no lleva marca, va este signo o, si su punto está dentro de otros, uno de los que lo siguen. */
export const SIN_MARCA = 0x10;

/** Con una sangría de espacios, Markdown lo tomaría por un programa. */
const escribirRenglon = (renglon: string): string =>
  escaparLinea(escaparSignos(renglon.trimEnd())).replace(/^[ \t]+/, (hueco) =>
    hueco.replaceAll("\t", "    ").replaceAll(" ", "\u00a0"),
  );

const sinNivel = (renglon: string): string =>
  renglon.charCodeAt(0) >= SIN_MARCA && renglon.charCodeAt(0) < 0x20 ? renglon.slice(1) : renglon;

/** El nivel, la marca y lo que dice un punto de una lista. */
const PUNTO = /^(\t*)[ \u00a0]*(?:([^\p{L}\p{N}\s]|o)|(\d{1,3}[.)]))\t(?=\S)/u;

/** «a)» y «ii.», que Markdown toma por un párrafo. */
const LETRA = /^(\t*)[ \u00a0]*(\(?\p{L}{1,4}[.)])\t(?=\S)/u;

/** El nivel y lo que un renglón lleva delante de su tabulador, si no son letras. */
const SIGNO = /^(\t*)[ \u00a0]*([^\p{L}\p{N}\s]{1,3})\t(?=\S)/u;

/** Nadie marca así los puntos de una lista. */
const NUNCA_MARCA = /^[/%=&|<×÷^]$/;
/** Con éstos sí, pero junto a los de otra marca son «más» y «menos», o «sí» y «no». */
const DICE_JUNTO_A_OTROS = /^[+✓✔✗✘\uf0fb\uf0fc]$/;

/** Los renglones que explican el signo que llevan delante, «+ Suma» y «/ Divide»: en una lista lo perderían. */
function explicanSuSigno(renglones: readonly string[]): ReadonlySet<number> {
  let tramo = 0;
  const marcados = renglones.flatMap((renglon, i) => {
    const [, niveles = "", signo] = SIGNO.exec(quitarDestacado(renglon)) ?? [];
    if (signo) return { i, signo, lista: `${tramo} ${niveles.length}` };
    if (renglon.trim()) tramo = i;
    return [];
  });
  const explicados = [...Map.groupBy(marcados, ({ lista }) => lista).values()].filter((suyos) => {
    const signos = [...new Set(suyos.map(({ signo }) => signo))];
    return signos.some((signo) => NUNCA_MARCA.test(signo) || (signos.length > 1 && DICE_JUNTO_A_OTROS.test(signo)));
  });
  return new Set(explicados.flat().map(({ i }) => i));
}

const esPunto = (renglon: string): boolean => !renglon.endsWith("\t") && (PUNTO.test(renglon) || LETRA.test(renglon));

/** Lo que entra de más un punto que está dentro de otro, en las medidas de Word. */
const ENTRA = 120;

/** Hay programas que escriben la marca de cada punto como un texto más, y en qué nivel está sólo lo dice su sangría. */
function ponerNiveles(renglones: readonly string[]): readonly string[] {
  const abiertos: number[] = [];
  return renglones.map((renglon) => {
    if (!esPunto(renglon) || renglon.startsWith("\t")) {
      abiertos.length = 0;
      return renglon;
    }
    const sangria = sangriaDeParrafo(renglon);
    while (abiertos.length > 0 && abiertos.at(-1)! > sangria - ENTRA) abiertos.pop();
    abiertos.push(sangria);
    return "\t".repeat(abiertos.length - 1) + renglon;
  });
}

const ENUNCIADO = /^([\ufdd0-\ufdd7]*)(\d{1,3}[.)]) (?=\S)/;

/** «2. Indica…», numerado a mano: la lista que lleva debajo es suya, y no sigue su cuenta. */
function colgarDeSuEnunciado(renglones: readonly string[]): readonly string[] {
  let delEnunciado = "";
  return renglones.map((renglon, i) => {
    if (esPunto(renglon)) return delEnunciado + renglon;
    const llevaLista = ENUNCIADO.test(renglon) && /^1[.)]\t/.test((renglones[i + 1] ?? "").trimStart());
    delEnunciado = llevaLista ? "\t" : "";
    return llevaLista ? renglon.replace(ENUNCIADO, "$2\t$1") : renglon;
  });
}

interface Letras {
  readonly nivel: number;
  readonly renglones: number[];
  tienenPuntos: boolean;
}

/**
 * Los puntos que cuelgan de «d)» y la viñeta de fuera que viene detrás parecerían de una misma lista: si los hay, cada letra se
 * escribe como otro punto, con lo suyo dentro.
 */
function colgarDeSuLetra(renglones: readonly string[]): readonly string[] {
  const abiertas: Letras[] = [];
  const escritos = [...renglones];
  const hacerPuntos = (desde: number) => {
    for (const { renglones: suyos, tienenPuntos } of abiertas.splice(desde)) {
      for (const i of tienenPuntos ? suyos : []) escritos[i] = escritos[i]!.replace(LETRA, "$1-\t$2 ");
    }
  };
  for (const [i, renglon] of renglones.entries()) {
    if (!renglon.trim() || sinNivel(renglon) !== renglon) continue;
    const esFila = renglon.endsWith("\t");
    const letra = esFila ? null : LETRA.exec(renglon);
    const nivel = esFila ? -1 : ((letra ?? PUNTO.exec(renglon))?.[1]!.length ?? -1);
    const deFuera = abiertas.findIndex((una) => una.nivel > nivel || (una.nivel === nivel && !letra));
    if (deFuera !== -1) hacerPuntos(deFuera);
    if (!letra) for (const una of abiertas) una.tienenPuntos = true;
    else if (abiertas.at(-1)?.nivel === nivel) abiertas.at(-1)!.renglones.push(i);
    else abiertas.push({ nivel, renglones: [i], tienenPuntos: false });
  }
  hacerPuntos(0);
  return escritos;
}

/** Los puntos de las listas que están abiertas, de fuera adentro: los de dentro empiezan donde el texto del de fuera. */
class Listas {
  #anchos: number[] = [];

  /** Si el renglón es un punto, o sigue en él, como lo escribe Markdown; si no, se acabaron. */
  escribir(renglon: string, explicaSuSigno: boolean): string | null {
    if (!renglon.trim()) return "";
    const nivel = renglon.charCodeAt(0) - SIN_MARCA;
    if (nivel >= 0 && nivel < this.#anchos.length) {
      return this.#bajar(nivel + 1, this.#sangrar(nivel + 1) + escaparLinea(escaparSignos(sinNivel(renglon).trim())));
    }
    const [entero, niveles = "", , numero] = PUNTO.exec(renglon) ?? [];
    if (entero === undefined || explicaSuSigno) {
      this.#anchos = [];
      return null;
    }
    const marca = `${numero ?? "-"} `;
    this.#anchos = [...this.#anchos.slice(0, niveles.length), marca.length];
    const escrito = escaparPunto(escaparSignos(renglon.slice(entero.length).trim()));
    return this.#bajar(this.#anchos.length, this.#sangrar(this.#anchos.length - 1) + marca + escrito);
  }

  /** Lo que baja de renglón en un punto sigue dentro de él. */
  #bajar(puntos: number, escrito: string): string {
    const [primero = "", ...demas] = escrito.split(/(?<!\s)\s*\v\s*/);
    return [primero, ...demas.map((renglon) => this.#sangrar(puntos) + escaparLinea(renglon))].join(BAJAR_DE_RENGLON);
  }

  #sangrar(puntos: number): string {
    return " ".repeat(this.#anchos.slice(0, puntos).reduce((suma, ancho) => suma + ancho, 0));
  }
}

/** «/fichero», «--ayuda» o «@lista». */
const OPCION = /^(?:[/@]|--?\p{L})/u;

/** Un título largo baja de renglón y sigue siendo uno; las opciones de un programa, cada una en el suyo, parecerían una orden. */
function renglonesDeTitulo(escrito: string): readonly string[] {
  const renglones = escrito.split("\v").map((renglon) => renglon.trim());
  const escritos = renglones.filter(Boolean);
  return escritos.length > 1 && escritos.every((renglon) => OPCION.test(renglon))
    ? escritos
    : [renglones.join(" ").trim()];
}

function leerCelda(celda: string): string {
  const renglones = celda.split("\v");
  const esCodigo = renglones.length > 2 && esPrograma(renglones.map((renglon) => renglon.trim()));
  return esCodigo ? programaEnCelda(renglones.join("\n")) : ordenarDestacado(renglones.join(FIN_DE_RENGLON));
}

/** En Markdown, lo leído en un RTF que dice cuáles son sus títulos o destaca algo; si no, nada. */
export function markdownDeRtf(texto: string): string | null {
  const bloques: string[] = [];
  const enNegrita = new Set<number>();
  let filas: FilaDeRtf[] = [];
  let titulos = 0;
  const listas = new Listas();
  const conForma = colgarDeSuEnunciado(ponerNiveles(texto.split("\n")));
  const programas = programasDeRtf(
    conForma,
    (linea) =>
      linea.endsWith("\t") ||
      PUNTO.test(linea) ||
      LETRA.test(linea) ||
      linea.charCodeAt(0) < 9 ||
      sinNivel(linea) !== linea,
  );
  const lineas = [...conForma.map(sinForma), ""];
  const buenas = buenasDeRtf(lineas);
  const conSuSigno = explicanSuSigno(lineas);
  let hasta = -1;
  for (const [i, linea] of colgarDeSuLetra(lineas.map(sinResaltar)).entries()) {
    const programa = programas.get(i);
    if (programa) {
      bloques.push(tablaDeRtf(filas), programa.bloque);
      [filas, hasta] = [[], programa.hasta];
    }
    if (i <= hasta) continue;
    const nivel = linea.charCodeAt(0) <= NIVEL_MAS_BAJO ? linea.charCodeAt(0) : 0;
    const resto = nivel > 0 ? linea.slice(1) : linea;
    if (resto.endsWith("\t") && resto.indexOf("\t") < resto.length - 1) {
      filas.push({ celdas: resto.split("\t").slice(0, -1).map(leerCelda), forma: leerForma(conForma[i]!) });
      continue;
    }
    bloques.push(tablaDeRtf(filas));
    filas = [];
    const titulo = renglonesDeTitulo(quitarDestacado(resto));
    const parrafo = buenas.has(i) ? destacarOpcion(quitarDestacado(resto)) : ordenarDestacado(resto);
    const punto = nivel > 0 ? null : listas.escribir(parrafo, conSuSigno.has(i));
    if (punto !== null) bloques.push(punto);
    else if (nivel > 0 && titulo[0] && titulo.join(" ").length <= LARGO_DE_TITULO) {
      titulos += 1;
      bloques.push(...titulo.map((renglon) => `${"#".repeat(nivel)} ${escaparSignos(renglon)}`));
    } else {
      const escrito = sinNivel(parrafo).trimEnd().split("\v").map(escribirRenglon).join(BAJAR_DE_RENGLON);
      if (vaEnNegrita(resto)) enNegrita.add(bloques.length);
      bloques.push(conSuSigno.has(i) ? escrito.replace(/^-/, "\\-") : escrito);
    }
  }
  const escrito = unirBloques(destacarRotulos(bloques, enNegrita).filter(Boolean));
  const markdown = escribirDestacado(escrito);
  return titulos > 0 || programas.size > 0 || markdown !== escrito ? markdown : null;
}

import { claveDeTexto } from "../../../comun/texto/titulos.ts";
import { bloqueDeCodigo, escaparLinea, escaparSignos, tablaMarkdown, unirBloques } from "../markdown.ts";
import { buscarCodigo } from "./codigo.ts";
import type { LineaDePdf } from "./lineas.ts";
import type { Marcador } from "./marcadores.ts";
import { hayPuntoYAparte, margenDerecho } from "./saltos.ts";
import { separarTablas } from "./tablas.ts";

export interface PaginaEnMarkdown {
  readonly markdown: string;
  readonly titulos: number;
  readonly listas: number;
  readonly tablas: number;
}

const LARGO_DE_TITULO = 200;
/** Los de la zona privada son los de las fuentes de símbolos, con las que Word y PowerPoint dibujan sus puntos. */
const PUNTO = /^(?:[•·▪◦‣●○■□➢►▶▸❖✓✔\uf000-\uf0ff]\s*|[–-]\s+)(?=\S)/;
/** «3.», «1.2.», «b)»: los ejercicios, los artículos y las respuestas de un test van cada uno en su línea. */
const APARTADO = /^(?:(?:\d{1,2}\.)+|(?:\d{1,2}|[a-z])\))\s+(?=\S)/i;

/**
 * Una página en Markdown. Los títulos salen de los marcadores del documento o, si no los trae, del tamaño de la letra.
 */
export function paginaPdfAMarkdown(
  todas: readonly LineaDePdf[],
  tamanos: ReadonlyMap<number, number>,
  marcadores: readonly Marcador[] | null,
): PaginaEnMarkdown {
  const elementos = separarTablas(todas);
  const lineas = elementos.filter((elemento) => "texto" in elemento);
  const { deLinea, sueltos } = emparejar(lineas, marcadores ?? []);
  const bloques = sueltos.map(({ titulo, nivel }) => `${"#".repeat(nivel)} ${titulo}`);
  const cuenta = { titulos: bloques.length, listas: 0, tablas: 0 };
  let enLista = false;
  let parrafo = "";
  const cerrarParrafo = () => {
    if (parrafo) bloques.push(escaparLinea(escaparSignos(parrafo)));
    parrafo = "";
  };
  const margenes = lineas.map((linea) => margenDerecho(lineas, linea));
  const acabaAntes = (i: number) => i < 0 || hayPuntoYAparte(lineas, i, margenes[i]!);

  const codigo = buscarCodigo(lineas, acabaAntes);
  let i = -1;
  let trasTabla = false;
  for (const elemento of elementos) {
    if ("filas" in elemento) {
      cerrarParrafo();
      enLista = false;
      trasTabla = true;
      bloques.push(tablaMarkdown(elemento.filas));
      cuenta.tablas += 1;
      continue;
    }
    i += 1;
    const linea = elemento;
    const anterior = lineas[i - 1];
    const marcador = deLinea.get(i);
    if (marcador === null) continue;
    if (codigo.has(i)) {
      cerrarParrafo();
      enLista = false;
      trasTabla = true;
      const renglones = codigo.get(i)!;
      if (renglones) bloques.push(bloqueDeCodigo(renglones));
      continue;
    }
    const nivel = marcador?.nivel ?? (marcadores ? undefined : tamanos.get(linea.tam));
    if (nivel && linea.texto.length <= LARGO_DE_TITULO) {
      cerrarParrafo();
      enLista = false;
      const marca = `${"#".repeat(nivel)} `;
      if (!marcador && anterior && bloques.at(-1)?.startsWith(marca) && sigueElTitulo(anterior, linea)) {
        bloques[bloques.length - 1] = unirLineas(bloques.at(-1)!, linea.texto);
      } else {
        bloques.push(marca + (marcador?.titulo ?? linea.texto));
        cuenta.titulos += 1;
      }
      continue;
    }
    const hueco =
      anterior !== undefined &&
      Math.abs(anterior.y - linea.y) > 1.8 * Math.max(linea.tam, 1) &&
      !cambiaDeColumna(anterior, linea);
    const aparte = hueco || trasTabla || acabaAntes(i - 1);
    trasTabla = false;
    const punto = PUNTO.exec(linea.texto)?.[0];
    const esPunto = punto && (aparte || enLista || !parrafo || parrafo.endsWith(":") || !/^[–-]/.test(punto));
    if (esPunto || APARTADO.test(linea.texto)) {
      cerrarParrafo();
      if (!enLista) cuenta.listas += 1;
      enLista = true;
      bloques.push(escaparSignos(esPunto ? `- ${linea.texto.slice(punto.length)}` : linea.texto));
    } else if (enLista && !aparte) {
      bloques[bloques.length - 1] = unirLineas(bloques.at(-1)!, escaparSignos(linea.texto));
    } else {
      enLista = false;
      if (aparte) cerrarParrafo();
      parrafo = unirLineas(parrafo, linea.texto);
    }
  }
  cerrarParrafo();
  return { markdown: unirBloques(bloques), ...cuenta };
}

/** Una frase que se queda a medias al pie de una columna sigue en lo alto de la siguiente. */
const cambiaDeColumna = (anterior: LineaDePdf, linea: LineaDePdf) =>
  linea.y > anterior.y && linea.x > anterior.x && /^\p{Ll}/u.test(linea.texto) && /[\p{L},-]$/u.test(anterior.texto);

const sigueElTitulo = (anterior: LineaDePdf, linea: LineaDePdf) =>
  anterior.tam === linea.tam && Math.abs(anterior.y - linea.y) <= 1.6 * linea.tam;

/** Una palabra partida a final de línea vuelve a ser una: cortada en dos no se encontraría al buscarla. */
function unirLineas(antes: string, linea: string): string {
  if (!antes) return linea;
  const partida = /\p{L}-\n\p{Ll}|\p{Lu}{2}-\n\p{Lu}{2}/u.test(`${antes.slice(-3)}\n${linea.slice(0, 2)}`);
  return partida ? antes.slice(0, -1) + linea : `${antes} ${linea}`;
}

/** Los libros numeran sus apartados en la página y no siempre en los marcadores: «1.2. La célula» es «La célula». */
const sinNumero = (clave: string) => clave.replace(/^(?:(?:capitulo|tema|unidad|[a-z]) )?(?:\d+ )+(?=\D)/, "");

/** En cuántos renglones puede ir un título. */
const RENGLONES = [1, 2, 3];

interface Emparejados {
  /** El marcador que empieza en cada línea; las demás de su título no llevan ninguno, pero están. */
  readonly deLinea: ReadonlyMap<number, Marcador | null>;
  readonly sueltos: readonly Marcador[];
}

/** Qué líneas de la página son cada marcador; los que no coinciden con ninguna van sueltos. */
function emparejar(lineas: readonly LineaDePdf[], marcadores: readonly Marcador[]): Emparejados {
  const deLinea = new Map<number, Marcador | null>();
  if (marcadores.length === 0) return { deLinea, sueltos: [] };
  const titulosPosibles = RENGLONES.map((cuantos) =>
    lineas.map((_, i) => {
      const textos = lineas.slice(i, i + cuantos).map(({ texto }) => texto);
      return claveDeTexto(textos.reduce(unirLineas));
    }),
  );
  const colocar = (marcador: Marcador, forma: (clave: string) => string): boolean => {
    const buscada = forma(claveDeTexto(marcador.titulo));
    return titulosPosibles.some((claves, deMas) => {
      const linea = claves.findIndex((clave, i) => clave !== "" && forma(clave) === buscada && !deLinea.has(i));
      if (linea === -1) return false;
      for (let i = linea; i <= linea + deMas; i++) deLinea.set(i, i === linea ? marcador : null);
      return true;
    });
  };
  const talCual = (clave: string) => clave;
  return {
    sueltos: marcadores.filter((marcador) => !colocar(marcador, talCual) && !colocar(marcador, sinNumero)),
    deLinea,
  };
}

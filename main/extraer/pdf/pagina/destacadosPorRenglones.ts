import { destacarNegritas } from "../../celdasPintadas.ts";
import { celdaEnNegrita, destacarRotulos, ordenarDestacado, quitarDestacado, vaEnNegrita } from "../../destacado.ts";
import type { Celda } from "../../markdown.ts";
import { DE_INDICE } from "../tablas/tablas.ts";

/** Los dos espacios del final sólo bajan de renglón. */
export const PARRAFOS = /(?<! {2})\n/;

const ACABA_EN_SU_PAGINA = /\s(?:\d{1,4}|[ivxlc]{1,6})$/u;
/** «2.1 Aves .... 3», «Raya . . . 12». */
const CON_PUNTOS_DE_GUIA = /(?:\s\.{4}|\s(?:\.\s?){3,}|(?:·\s?){3,})[\s|]*(?:\d|[ivxlc]+(?![\p{L}_]))/u;

/** «5 Programas con lanzar 4», al lado de «5.1 Lanzar uno .... 4»: el nombre de la orden no va en la negrita de los demás. */
const esDeUnIndice = (renglon: string, ...vecinos: readonly (string | undefined)[]): boolean =>
  CON_PUNTOS_DE_GUIA.test(renglon) ||
  (/^\d+(?:\.\d+)* \P{Ll}/u.test(renglon) &&
    ACABA_EN_SU_PAGINA.test(renglon) &&
    vecinos.some((otro = "") => /^[\d\ufdd0]/u.test(otro) && ACABA_EN_SU_PAGINA.test(quitarDestacado(otro))));

const POCAS_ENTRADAS = 3;

/** Lo que hay debajo de «Índice», si va a sus páginas: LaTeX pone en negrita sus capítulos, y el nombre de una orden no. */
function entradasDelIndice(renglones: readonly string[]): ReadonlySet<number> {
  const desde = renglones.findIndex((renglon) => DE_INDICE.test(renglon.replace(/^#+ /, "")));
  const titulo = renglones.findIndex((renglon, i) => i > desde && renglon.startsWith("#"));
  if (desde === -1) return new Set();
  const suyos = [...renglones.keys()].slice(desde + 1, titulo === -1 ? undefined : titulo);
  const escritos = suyos.filter((i) => renglones[i]!.trim());
  const entradas = escritos.filter((i) => ACABA_EN_SU_PAGINA.test(renglones[i]!));
  const paginas = entradas.map((i) => Number(/\d+$/.exec(renglones[i]!)?.[0] ?? 0));
  const vanSeguidas = paginas.every((pagina, i) => pagina < 1000 && pagina >= (paginas[i - 1] ?? 0));
  const loEs = vanSeguidas && entradas.length >= Math.max(POCAS_ENTRADAS, escritos.length / 3);
  return new Set(loEs ? escritos.filter((i) => i <= entradas.at(-1)!) : []);
}

/** En un título, en un programa o en una tabla entera no hay nada que destacar de lo demás. */
export function ordenarRenglones(markdown: string): string {
  let valla = "";
  const enNegrita = new Set<number>();
  const filas = new Map<number, string>();
  const escritos = markdown.split(PARRAFOS);
  const limpios = escritos.map(quitarDestacado);
  const delIndice = entradasDelIndice(limpios);
  const renglones = escritos.map((renglon, i, todos) => {
    const limpio = limpios[i]!;
    const [suya] = /^(?:```|~~~~)/.exec(limpio) ?? [];
    const esDePrograma = valla !== "" || suya !== undefined;
    if (suya) valla = valla === suya ? "" : valla || suya;
    const esCabecera = limpio.startsWith("|") && todos[i + 1]?.startsWith("| ---");
    const esCodigo = esDePrograma || /\*\*|\) ?(?:\{|;)$/.test(limpio);
    const esEntrada = delIndice.has(i) || esDeUnIndice(limpio, todos[i - 2], todos[i + 2]);
    const esTitulo = esCabecera || limpio.startsWith("#") || esEntrada;
    if (esCodigo || esTitulo) return limpio;
    // Una fórmula entre barras, toda en negrita, no es una fila.
    if (/^\|.*\|$/s.test(renglon)) {
      filas.set(i, renglon);
      return limpio;
    }
    if (vaEnNegrita(renglon)) enNegrita.add(i);
    return ordenarDestacado(renglon);
  });
  for (const i of filas.keys()) {
    if (filas.has(i - 1)) continue;
    const suyas: string[] = [];
    while (filas.has(i + suyas.length)) suyas.push(filas.get(i + suyas.length)!);
    renglones.splice(i, suyas.length, ...ordenarFilas(suyas));
  }
  return destacarRotulos(renglones, enNegrita).join("\n");
}

/** «□ V»: de tan pocas letras no siempre se sabe cuál va en negrita, y una sola parecería la respuesta. */
const OPCION_CON_CASILLA = /^\s*[□❒❏❑☐▢◻○◯]\s*\S?\s*\p{L}\s*$/u;

/** Las de una tabla, sin su cabecera. */
function ordenarFilas(filas: readonly string[]): readonly string[] {
  const enNegrita = new Set<Celda>();
  const celdas = filas.map((fila) =>
    fila
      .slice(1, -1)
      .split(/(?<!\\)\|/)
      .map((escrita) => {
        const limpia = quitarDestacado(escrita);
        const texto = OPCION_CON_CASILLA.test(limpia) ? limpia : escrita;
        const celda = { texto: ordenarDestacado(texto), ancho: 1, alto: 1 };
        if (celdaEnNegrita(texto)) enNegrita.add(celda);
        return celda;
      }),
  );
  const [, ...destacadas] = destacarNegritas([[], ...celdas], enNegrita);
  return destacadas.map((fila) => `|${fila.map(({ texto }) => texto).join("|")}|`);
}

import type { LineaDePdf } from "../renglones/linea.ts";
import { esDeSuPagina } from "./deCadaPagina.ts";
import { DE_MENU } from "./marcadores.ts";
import { NUMERO_DE_PAGINA } from "./numerosDePagina.ts";

/** El renglón de más arriba y el de más abajo, si están separados de los demás. */
export function lineasDelBorde(lineas: readonly LineaDePdf[], cuerpo: number): LineaDePdf[] {
  const techo = Math.max(...lineas.map(({ tam, y }) => (tam > DE_MENU * cuerpo ? y : 0)));
  const alturas = [...new Set(lineas.map(({ y }) => Math.round(y)))].sort((a, b) => b - a);
  // El título del apartado que empieza en la página va en otra letra.
  const queDice = ({ texto, tam, paso }: LineaDePdf) => `${tam} ${paso === null} ${texto}`;
  const repetidas = Map.groupBy(lineas, queDice);
  const renglones = Map.groupBy(lineas, ({ y }) => y);
  return lineas.filter((linea) => {
    const { texto, y, tam, alMargen } = linea;
    const iguales = repetidas.get(queDice(linea))!;
    // El nombre que un manual lleva al margen de su primer párrafo no es de la página.
    if (alMargen || esDeSuPagina(texto) || numeraUnTitulo(linea, lineas, cuerpo)) return false;
    const esNumero = NUMERO_DE_PAGINA.test(texto);
    if (!esNumero && esUnaFilaDeDatos(renglones.get(y)!)) return false;
    // En un dibujo, el mismo rótulo puede estar varias veces.
    const esDeMenu = techo > 0 && y > techo && /\p{L}{4}/u.test(texto);
    if (esDeMenu && iguales.filter((otra) => otra.y > techo).length === 1) return true;
    const altura = Math.round(y);
    const vecina = altura === alturas[0] ? alturas[1] : altura === alturas.at(-1) ? alturas.at(-2) : y;
    // El que dice que es el de la página lo es aunque el texto llegue hasta él; al que va solo puede acercarse un pie.
    const separacion = (!esNumero ? 1.5 : /\p{L}/u.test(texto) ? 0.8 : 1.25) * tam;
    return Math.abs(y - (vecina ?? Infinity)) > separacion && (iguales.length === 1 || esNumero);
  });
}

/** El de un apartado que abre página, «4   Rumbos», puede llevarle siempre lo mismo al de ésta. */
function numeraUnTitulo(linea: LineaDePdf, lineas: readonly LineaDePdf[], cuerpo: number): boolean {
  const { texto, fin, y, tam, enNegrita } = linea;
  const esGrande = tam > 1.1 * cuerpo;
  // «III   RUMBOS» puede ir en la letra del texto, pero en negrita.
  const esSuNumero = esGrande ? /^(?:\d{1,2}|[IVXLC]{1,7})$/ : /^[IVXLC]{1,7}$/;
  if (!(esGrande || enNegrita) || !esSuNumero.test(texto)) return false;
  return lineas.some(
    (otra) =>
      otra.y === y &&
      otra.tam === tam &&
      (esGrande || otra.enNegrita) &&
      otra.x > fin &&
      otra.x < fin + 3 * tam &&
      /^\p{Lu}/u.test(otra.texto),
  );
}

/** «73 x49 I   110 x6E n   147 x93 Ş   184 xB8 ÿ»: ninguna cabecera tiene tantos trozos con su número. */
const esUnaFilaDeDatos = (renglon: readonly LineaDePdf[]): boolean =>
  renglon.length > 3 && renglon.every(({ texto }) => /^\d/.test(texto));

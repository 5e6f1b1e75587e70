import type { LineaDePdf } from "./lineas.ts";
import { escribirCodigo, inicioEnCodigo, numeraUnRenglon } from "./renglon.ts";
import type { TrozoConLetra } from "./trozo.ts";

/**
 * Las letras de ancho fijo de una página. La fuente de la que sólo se usa el punto de las listas, o el signo de la raíz,
 * también dice serlo, y el lector le atribuye lo que va detrás. En `medidas` quedan, para las páginas siguientes, las que
 * se han conocido midiéndolas.
 */
export function letrasDeCodigo(
  trozos: readonly TrozoConLetra[],
  letras: Readonly<Record<string, { readonly fontFamily: string }>>,
  medidas: Set<string>,
): (letra: string) => boolean {
  const fijas = new Set(
    trozos.flatMap(({ str, fontName }) =>
      letras[fontName]?.fontFamily === "monospace" && /^\s*[^\s•·▪◦\u0088√]/.test(str) ? [fontName] : [],
    ),
  );
  for (const letra of Object.keys(letras)) {
    if (midenLoMismo(trozos.filter(({ fontName }) => fontName === letra))) medidas.add(letra);
  }
  return (letra) => fijas.has(letra) || medidas.has(letra);
}

/** Las de LaTeX, que al comprimir el PDF dejan de decir que son de ancho fijo. */
export const esDeMaquina = (nombre = ""): boolean => /\+(?:LMMono(?!Prop)|CM(?:SL|I)?TT|SFTT|t1xb?tt)/.test(nombre);

const TROZOS_PARA_MEDIR = 4;
const ESTRECHAS = /[iljtfrI.,:;'|!()[\]\s]/g;

/** Algunas fuentes de ancho fijo no dicen serlo, pero lo escrito con letras estrechas ocupa en ellas lo que lo demás. */
function midenLoMismo(trozos: readonly TrozoConLetra[]): boolean {
  const distintos = new Map(trozos.filter(({ str }) => /\p{L}{3}/u.test(str)).map((trozo) => [trozo.str, trozo]));
  if (distintos.size < TROZOS_PARA_MEDIR) return false;
  const loQueVarian = (medida: (trozo: TrozoConLetra) => number) => {
    const medidas = [...distintos.values()].map(medida);
    return Math.max(...medidas) - Math.min(...medidas);
  };
  return (
    loQueVarian(({ str }) => (str.match(ESTRECHAS)?.length ?? 0) / str.length) > 0.12 &&
    loQueVarian(({ str, width, transform }) => width / str.length / transform[3]!) < 0.005
  );
}

/**
 * Los renglones de código que empiezan en cada línea; las demás del mismo trozo están, sin ninguno. Una línea suelta lo es
 * si va aparte: en medio de un párrafo es una dirección o una orden que ha caído en un renglón para ella sola.
 */
export function buscarCodigo(
  lineas: readonly LineaDePdf[],
  acabaAntes: (i: number) => boolean,
  esTitulo: (i: number) => boolean = () => false,
  interlinea = 0,
): Map<number, readonly string[] | null> {
  const codigo = new Map<number, readonly string[] | null>();
  for (let i = 0; i < lineas.length; i++) {
    const sigue = (j: number) => j === i || sigueElCodigo(lineas[j - 1]!, lineas[j]!);
    let hasta = i;
    while (esDeCodigo(lineas, hasta) && !esTitulo(hasta) && sigue(hasta)) hasta += 1;
    const trozo = lineas.slice(i, hasta);
    if (trozo.length === 0) continue;
    const sigueUnaFrase =
      trozo.length === 1
        ? !estaSuelta(lineas, i, acabaAntes, interlinea)
        : acabaUnParrafo(lineas, i, acabaAntes, interlinea);
    if (sigueUnaFrase) continue;
    codigo.set(i, conSusHuecos(trozo));
    for (i += 1; i < hasta; i++) codigo.set(i, null);
    i -= 1;
  }
  return codigo;
}

/** De una línea en blanco numerada sólo queda su número, y la siguiente lleva el que sigue. */
function esDeCodigo(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i], lineas[i + 1]];
  if (!linea || linea.paso) return linea !== undefined;
  const [numero, ...demas] = siguiente?.piezas ?? [];
  if (!numero || Number(numero.texto) !== Number(linea.texto) + 1) return false;
  const tam = Math.max(...demas.map((pieza) => pieza.tam), 0);
  return (demas.length === 0 || numeraUnRenglon(linea, tam)) && esDeCodigo(lineas, i + 1);
}

/** LaTeX los pone donde parte un renglón que no cabe: delante de lo que sigue, aunque lo pinta después, o al final. */
const SIGUE = "↪→";
const SIGUE_DEBAJO = /\s*←↩$/;

const sigueElCodigo = (anterior: LineaDePdf, linea: LineaDePdf) =>
  (anterior.y > linea.y || linea.texto === SIGUE) && anterior.y - linea.y < 4 * linea.tam;

/** En un trabajo a espacio y medio, lo que dice que no sigue al renglón de encima es que lleve delante el signo del terminal. */
const estaSuelta = (lineas: readonly LineaDePdf[], i: number, acabaAntes: (i: number) => boolean, interlinea: number) =>
  vaAparte(lineas, i - 1, acabaAntes, /^[$#>] /.test(lineas[i]!.texto) ? 0 : interlinea) &&
  vaAparte(lineas, i, acabaAntes);

const LARGO_DE_RENGLON = 20;

/** La dirección o la orden con que termina una frase, que ha caído en el renglón de abajo. Detrás puede empezar el código. */
function acabaUnParrafo(
  lineas: readonly LineaDePdf[],
  i: number,
  acabaAntes: (i: number) => boolean,
  interlinea: number,
): boolean {
  const [anterior, linea] = [lineas[i - 1], lineas[i]!];
  // Lo que sigue a un punto de una lista empieza donde su texto.
  const esGuion = anterior?.piezas?.[0]?.texto.trim() === "–";
  const margen = esGuion ? anterior!.piezas![1]?.x : anterior?.x;
  return (
    anterior !== undefined &&
    margen !== undefined &&
    !vaAparte(lineas, i - 1, acabaAntes, interlinea) &&
    Math.abs(linea.x - margen) < 1 &&
    linea.tam > 0.75 * anterior.tam &&
    anterior.fin - anterior.x > LARGO_DE_RENGLON * anterior.tam
  );
}

function vaAparte(
  lineas: readonly LineaDePdf[],
  i: number,
  acabaAntes: (i: number) => boolean,
  interlinea = 0,
): boolean {
  const [linea, siguiente] = [lineas[i], lineas[i + 1]];
  return (
    !linea ||
    !siguiente ||
    acabaAntes(i) ||
    Math.abs(linea.y - siguiente.y) > Math.max(1.5 * linea.tam, 1.1 * interlinea)
  );
}

/** Lo que mide el de una sangría, en letras, en los programas que LaTeX escribe con «columns=flexible». */
const ESPACIO_ESTRECHO = 0.9;

/** Con la sangría de cada renglón y las líneas en blanco que hay entre ellos. */
function conSusHuecos(todos: readonly LineaDePdf[]): string[] {
  const trozo = todos.filter(({ texto }, i) => i === 0 || texto !== SIGUE);
  const saltos = trozo.slice(1).map(({ y }, i) => trozo[i]!.y - y);
  // Dos trozos casi a la misma altura no son dos renglones, y medirían por ellos miles de líneas en blanco.
  const interlinea = Math.max(Math.min(...saltos), trozo[0]!.tam / 2);
  const renglones = conSuPaso(trozo);
  const izquierda = Math.min(...renglones.map(({ x }) => x));
  // El número de una línea en blanco puede ir en otra letra.
  const sangrias = renglones.map(({ x, paso }) => (paso ? (x - izquierda) / paso : 0));
  const loQueFalta = (espacio: number) =>
    Math.max(...sangrias.map((sangria) => Math.abs(sangria / espacio - Math.round(sangria / espacio))));
  const hayVarias = new Set(sangrias.map(Math.round)).size > 2; // una sola puede coincidir por casualidad
  const espacio = hayVarias && loQueFalta(1) > 0.15 && loQueFalta(ESPACIO_ESTRECHO) < 0.05 ? ESPACIO_ESTRECHO : 1;
  const escritos: string[] = [];
  for (const [i, { texto }] of renglones.entries()) {
    const anterior = escritos.at(-1) ?? "";
    const vaPartido = todos.some((otro) => otro.texto === SIGUE && otro.y === trozo[i]!.y);
    if (i > 0 && (vaPartido || SIGUE_DEBAJO.test(anterior))) {
      const primero = anterior.replace(SIGUE_DEBAJO, "");
      escritos[escritos.length - 1] = primero + (/\S[-/_=]$/.test(primero) ? "" : " ") + texto.trimStart();
      continue;
    }
    const enBlanco = i === 0 ? 0 : Math.max(Math.round(saltos[i - 1]! / interlinea) - 1, 0);
    escritos.push(...Array<string>(enBlanco).fill(""), " ".repeat(Math.round(sangrias[i]! / espacio)) + texto);
  }
  return escritos;
}

/** Un renglón que sólo tiene una llave o su número no enseña lo que mide una columna: lo dice el más largo. */
const SIN_PALABRAS = /^(?:\s*\d+\s+)?(?!.*\S{4})/;

function conSuPaso(trozo: readonly LineaDePdf[]): Pick<LineaDePdf, "texto" | "x" | "paso">[] {
  const { tam, paso } = trozo.reduce((una, otra) =>
    otra.tam > una.tam || (otra.tam === una.tam && otra.texto.length > una.texto.length) ? otra : una,
  );
  return trozo.map((linea) => {
    const { piezas } = linea;
    if (!piezas) return linea;
    const suya = piezas.length > 1 ? Math.max(...piezas.map((pieza) => pieza.tam)) : tam;
    const x = inicioEnCodigo(piezas[0]!, suya, paso!);
    return SIN_PALABRAS.test(linea.texto) ? { x, paso, texto: escribirCodigo(piezas, paso!) } : { ...linea, x };
  });
}

/** Lo que lleva un programa, y no una carta escrita a máquina. */
const DE_PROGRAMA = /[{}]$|=>|::|==|\w\([^)]*\)[;,:]?$/;
/** Lo que se escribe en un terminal. */
const ORDEN = /^(?:R?>|[$#]) \S/;
const RENGLON_DE_PROGRAMA = /[;,{}()[\]]$|=|\w\(|^\s*[#$>]/;

/**
 * Si lo está medio documento, la letra de ancho fijo no es de código: es la que le gusta a su autor. Si habla de programas,
 * lo son los trozos que lo parecen.
 */
export function quitarLetraDeAdorno(paginas: readonly (readonly LineaDePdf[])[]): (readonly LineaDePdf[])[] {
  const letras = (lineas: readonly LineaDePdf[]) => lineas.reduce((suma, { texto }) => suma + texto.length, 0);
  const todas = paginas.flat();
  const fijas = todas.filter(({ paso }) => paso);
  const hayProgramas = fijas.filter(({ texto }) => DE_PROGRAMA.test(texto)).length > 0.1 * fijas.length;
  const hayTerminal = fijas.filter(({ texto }) => ORDEN.test(texto)).length > 0.1 * fijas.length;
  // En una práctica de programación, lo que se teclea y lo que sale puede ser más que lo que se explica.
  if (letras(fijas) <= (hayTerminal ? 0.95 : hayProgramas ? 0.75 : 0.5) * letras(todas)) return [...paginas];
  const esDeUno = (trozo: readonly LineaDePdf[]) =>
    hayProgramas && trozo.filter(({ texto }) => RENGLON_DE_PROGRAMA.test(texto)).length >= trozo.length / 2;
  return paginas.map((lineas) => {
    const trozos: LineaDePdf[][] = [];
    for (const linea of lineas) {
      const anterior = trozos.at(-1)?.at(-1);
      if (anterior && anterior.y > linea.y && anterior.y - linea.y < 1.5 * linea.tam) trozos.at(-1)!.push(linea);
      else trozos.push([linea]);
    }
    return trozos.flatMap((trozo) =>
      esDeUno(trozo)
        ? trozo
        : trozo.map((linea) => ({ ...linea, paso: null, texto: linea.texto.replace(/\s+/g, " ").trim() })),
    );
  });
}

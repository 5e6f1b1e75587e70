import { CRECE } from "../signos/signosAltos.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import type { Reja } from "../tablas/rejas.ts";
import { altoDe, PEQUENA, type Pieza } from "../formulas/pieza.ts";
import { FRASE } from "../formulas/palabras.ts";

/** Si en una página queda algo de una fórmula que no se ha sabido colocar: lo leído puede decir otra cosa. */
export function hayFormulasDudosas(lineas: readonly LineaDePdf[], rayas: readonly Raya[]): boolean {
  const escritas = lineas.filter(({ paso }) => !paso);
  return (
    escritas.some((linea, i) => estaRota(linea, escritas[i - 1], escritas[i + 1])) ||
    hayFlechasSueltas(escritas) ||
    haySeparadosDeSuLetra(escritas) ||
    escritas.some((linea, i) => SIGNO_SUELTO.test(linea.texto) && tieneUnaLetraAlLado(escritas[i + 1])) ||
    sobraUnaRaya(escritas, rayas) ||
    hayUnArbol(escritas, rayas) ||
    hayDosReglas(escritas, rayas) ||
    escritas.filter((linea, i) => esDeUnMonton(linea, escritas[i - 1])).length >= PUNTOS_APILADOS ||
    lineas.filter((linea, i) => esDeOtraColumna(linea, lineas[i - 1])).length >= COLUMNAS_DE_UNA_MATRIZ
  );
}

const SEPARADOS = 2;
/** Más alta que la letra de cualquier fórmula, para no mirar cada pieza con todas. */
const FRANJA = 20;
const EXPONENTE = /^[\p{L}\p{N}+−-]\S{0,5}\s*$/u;

/** Los exponentes y los subíndices que han acabado en otro renglón que la letra de la que cuelgan: «x = 4», y debajo «2». */
function haySeparadosDeSuLetra(lineas: readonly LineaDePdf[]): boolean {
  const piezas = lineas.flatMap((linea) => (linea.piezas ?? []).map((pieza) => ({ pieza, linea })));
  const franjaDe = ({ y }: Pieza) => Math.round(y / FRANJA);
  const franjas = Map.groupBy(piezas, ({ pieza }) => franjaDe(pieza));
  const separados = piezas.filter(({ pieza, linea }) => {
    if (!EXPONENTE.test(pieza.texto)) return false;
    const cercanas = [-1, 0, 1].flatMap((lejos) => franjas.get(franjaDe(pieza) + lejos) ?? []);
    const letras = cercanas.filter((otra) => vaPegadaA(pieza, otra.pieza));
    return letras.length > 0 && letras.every((letra) => letra.linea !== linea);
  });
  return separados.length >= SEPARADOS;
}

function vaPegadaA({ x, y, tam }: Pieza, letra: Pieza): boolean {
  const [parte, sube] = [tam / letra.tam, Math.abs(y - letra.y) / letra.tam];
  const cuelga = parte > 0.5 && parte < PEQUENA && sube > 0.08 && sube < 0.6;
  return cuelga && Math.abs(x - letra.fin) < 0.1 * letra.tam && /[\p{L}\p{N})]$/u.test(letra.texto);
}

const PUNTOS_APILADOS = 3;

/** Unos puntos encima de otros, más juntos que dos renglones, son un número o un dibujo, y no los de una lista. */
const esDeUnMonton = ({ texto, y, tam }: LineaDePdf, anterior: LineaDePdf | undefined): boolean =>
  anterior !== undefined &&
  anterior.y > y &&
  anterior.y - y < 0.7 * tam &&
  [texto, anterior.texto].every((uno) => /^•(?: ?•)*$/.test(uno));

const COLUMNAS_DE_UNA_MATRIZ = 3;

/** Una matriz en letra de programa llega columna a columna: «0», «1/C1» y, otra vez arriba, «-1/C1». */
const esDeOtraColumna = (linea: LineaDePdf, anterior: LineaDePdf | undefined): boolean =>
  anterior !== undefined &&
  [anterior, linea].every(({ paso, texto }) => paso && !/\p{L}{3}/u.test(texto)) &&
  linea.x > anterior.x &&
  linea.y > anterior.y + linea.tam;

/** En las celdas de una tabla no los hay: son de una fórmula hecha trozos, uno al lado de otro. */
const SIGNO_SUELTO = /^[,ˆ⎛-⎭]$/u;
const tieneUnaLetraAlLado = (siguiente: LineaDePdf | undefined): boolean =>
  siguiente !== undefined && siguiente.alLado && siguiente.texto.length < 4;

/** Una suma o un paréntesis solos en su renglón, uno sin su pareja, un exponente suelto. */
function estaRota(linea: LineaDePdf, anterior: LineaDePdf | undefined, siguiente: LineaDePdf | undefined): boolean {
  const { texto, alLado } = linea;
  if (BARRA_SUELTA.test(texto)) return true;
  if (FRASE.test(texto) || alLado || siguiente?.alLado) return false;
  const sobran = sobranParentesis(texto) !== 0;
  // El de una frase puede acabar en el renglón de al lado.
  const esDeUnaFrase =
    sobran &&
    [anterior, siguiente].some((otra) => {
      const seguidos = otra === anterior ? [otra, linea] : [linea, otra];
      return FRASE.test(otra?.texto ?? "") && sobranParentesis(seguidos.map((una) => una?.texto).join(" ")) === 0;
    });
  const esDeUnNombre =
    sobran &&
    [`${anterior?.texto} ${texto}`, `${texto} ${siguiente?.texto}`].some(
      (juntos) => SOLO_PALABRAS.test(juntos) && sobranParentesis(juntos) === 0,
    );
  if (esDeUnaFrase || esDeUnNombre) return false;
  if (CRECE.test(texto)) return /[∑∏∐⨁⨂⋀⋁∫∬∭∮()[\]]/.test(texto);
  if (sobran && /[=∑∏∫√]|^[([]|[([]$/.test(texto)) return true;
  return [anterior, siguiente].some((otra) => otra !== undefined && cuelgaDe(linea, otra));
}

/** El nombre de una columna, en dos renglones: «(in» e «INR)». Una función no lo es. */
const SOLO_PALABRAS =
  /^(?!.*(?<!\p{L})(?:ln|log|exp|sen|sin|cos|tan|tg)(?!\p{L}))[\p{L}\s().,/-]*\p{L}{3}[\p{L}\s().,/-]*$/u;

/** Ni el de «a)» ni el de una cara, «:(», tienen pareja. */
const sobranParentesis = (texto: string): number => {
  const sinLetra = texto.replace(/^\s*[\p{L}\d]{1,3}\)|(?<=^|\s)[:;]-?[()]+(?=\s|$)/gu, "");
  return (sinLetra.match(/[([]/g)?.length ?? 0) - (sinLetra.match(/[)\]]/g)?.length ?? 0);
};

const BARRA_SUELTA = /[_^]\([|∣‖]+\)|\([|∣][^|∣()]*\)\//u;

const FLECHA_SUELTA = /^\P{L}*[↗↘]\P{L}*$/u;

/**
 * En una tabla de variaciones, cada una está a su altura, y lo que une queda en otro renglón; si en el suyo hay tanto como en
 * el de al lado, son las casillas de una fila.
 */
function hayFlechasSueltas(lineas: readonly LineaDePdf[]): boolean {
  if (!lineas.some(({ texto }) => FLECHA_SUELTA.test(texto))) return false;
  const filas = [...Map.groupBy(lineas, ({ y }) => Math.round(y)).values()];
  return filas.some(
    (fila, i) =>
      fila.some(({ texto }) => FLECHA_SUELTA.test(texto)) &&
      (fila.length < 3 || [filas[i - 1], filas[i + 1]].every((otra) => otra?.length !== fila.length)),
  );
}

const cuelgaDe = ({ texto, x, fin, y, tam }: LineaDePdf, otra: LineaDePdf): boolean =>
  texto.length < 12 &&
  tam < 0.8 * otra.tam &&
  Math.abs(otra.y - y) < 0.95 * otra.tam &&
  x < otra.fin + 0.5 * otra.tam &&
  fin > otra.x - 0.5 * otra.tam &&
  !FRASE.test(otra.texto) &&
  !(/^[oaºª]$/.test(texto) && /^\p{Lu}$/u.test(otra.texto)) && // «Nº»
  !/\.{4}/.test(texto + otra.texto);

/** Una frase, la conclusión de una demostración o la flecha de «x → 0». */
const NO_ES_DE_UN_QUEBRADO = new RegExp(`${FRASE.source}|[⊢⊥→]`, "u");

/** La raya de una suma va entre lo último que se suma y el total. */
const TOTAL = /^\d{1,3}(?:[.,]\d{3})+(?:[.,]\d\d)?$/;

/** Una raya corta con signos justo encima y justo debajo, que no ha acabado en un quebrado. */
function sobraUnaRaya(lineas: readonly LineaDePdf[], rayas: readonly Raya[]): boolean {
  // Un cuadrado es el punto de una lista.
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x > 1.5 * (arriba - abajo));
  if (tumbadas.length > RAYAS_DE_UNA_PAGINA) return false;
  const piezas = lineas.flatMap((linea) => linea.piezas ?? []);
  const dePie = rayas.filter(({ x, fin, abajo, arriba }) => arriba - abajo > 3 * (fin - x) + 3);
  // La que otra cruza, o va de una a otra, es de una tabla.
  const esDeTabla = (raya: Raya) => {
    const queLaTocan = dePie.filter(({ abajo, arriba }) => abajo < raya.arriba + 1 && arriba > raya.abajo - 1);
    return (
      queLaTocan.some(({ x, fin }) => x > raya.x + 1 && fin < raya.fin - 1) ||
      [raya.x, raya.fin].every((punta) => queLaTocan.some(({ x }) => Math.abs(x - punta) < 1))
    );
  };
  return tumbadas.some((raya) => {
    const deSuAncho = piezas.filter(({ x, fin, tam }) => x > raya.x - 0.3 * tam && fin < raya.fin + 0.3 * tam);
    const pegadas = deSuAncho.filter(
      (pieza) =>
        altoDe(pieza).abajo < raya.arriba + 0.7 * pieza.tam && altoDe(pieza).arriba > raya.abajo - 0.6 * pieza.tam,
    );
    // Lo que sigue a una raíz alta está tan abajo como ella.
    const suyas = deSuAncho.filter(({ y }) => pegadas.some((pieza) => Math.abs(pieza.y - y) < 0.1 * pieza.tam));
    const [encima, debajo] = [suyas.filter(({ y }) => y > raya.arriba), suyas.filter(({ y }) => y < raya.abajo)];
    if (encima.length === 0 || debajo.length === 0 || suyas.some(({ texto }) => NO_ES_DE_UN_QUEBRADO.test(texto))) {
      return false;
    }
    if (suyas.length === 2 && /^[\d.,]+$/.test(encima[0]!.texto) && TOTAL.test(debajo[0]!.texto)) return false;
    // La que pasa por en medio de un quebrado es la suya.
    const esSuya = ({ esQuebrado, alto }: Pieza) =>
      esQuebrado && alto && alto.arriba > raya.arriba + 1 && alto.abajo < raya.abajo - 1;
    if (suyas.some(esSuya)) return false;
    // La de una media ya está puesta en su letra.
    if (debajo.some(({ texto, y, tam }) => /[\u0304\u0305]/.test(texto) && raya.abajo - y < tam)) return false;
    const { tam } = encima[0]!;
    // Un subrayado toca su palabra.
    if (Math.max(...encima.map(({ y }) => y)) - raya.abajo < 0.18 * tam) return false;
    // Las de una tabla, una división o una demostración van una debajo de otra.
    const hayOtra = tumbadas.some(
      ({ x, fin, abajo }) =>
        Math.abs(abajo - raya.abajo) > 0.5 * tam &&
        Math.abs(abajo - raya.abajo) < 3 * tam &&
        x < raya.fin &&
        fin > raya.x &&
        fin - x > 0.9 * (raya.fin - raya.x) &&
        fin - x < 4 * (raya.fin - raya.x),
    );
    const hayHuecos = [encima, debajo].some((fila) =>
      fila.some((pieza, i) => i > 0 && pieza.x - fila[i - 1]!.fin > 1.5 * tam),
    );
    const estaLlena = Math.max(anchoDe(encima), anchoDe(debajo)) > 0.7 * (raya.fin - raya.x);
    return !hayOtra && !hayHuecos && estaLlena && !esDeTabla(raya);
  });
}

const DE_LOGICA = /[⊢⊥→⇒⊃∀∃∧∨¬]/u;

/**
 * En una demostración en árbol, una premisa puede tener encima de su raya las suyas, que se leen entre ella y la que tiene
 * al lado: no se sabe qué sale de qué.
 */
function hayUnArbol(lineas: readonly LineaDePdf[], rayas: readonly Raya[]): boolean {
  const renglones = lineas.filter(({ alLado }) => !alLado);
  return renglones.some((premisa, i) => {
    const [deAlLado, suyas] = [renglones[i - 2], renglones[i - 1]];
    if (!deAlLado || !suyas || Math.abs(deAlLado.y - premisa.y) > 0.3 * premisa.tam) return false;
    const texto = [deAlLado, suyas, premisa].map((una) => una.texto).join(" ");
    if (FRASE.test(texto) || !DE_LOGICA.test(texto)) return false;
    const estaEntreLasDos = ({ x, fin, abajo, arriba }: Raya) =>
      abajo > premisa.y &&
      arriba < suyas.y &&
      [premisa, suyas].every((una) => x < una.x + 0.3 * una.tam && fin > una.fin - 0.3 * una.tam);
    return suyas.y - premisa.y < 3 * premisa.tam && rayas.some(estaEntreLasDos);
  });
}

/** Y la conclusión de una regla puede ser la premisa de la siguiente, cada una con su raya. */
function hayDosReglas(lineas: readonly LineaDePdf[], rayas: readonly Raya[]): boolean {
  if (rayas.length > RAYAS_DE_UNA_PAGINA) return false;
  const piezas = lineas.flatMap((linea) => linea.piezas ?? []).filter(({ esQuebrado }) => !esQuebrado);
  if (!piezas.some(({ texto }) => DE_LOGICA.test(texto))) return false;
  const deReglas = rayas.flatMap((raya) => {
    const suyas = piezas.filter(
      ({ x, fin, y, tam }) =>
        x > raya.x - tam && fin < raya.fin + tam && Math.abs(y + 0.3 * tam - raya.abajo) < 1.2 * tam,
    );
    const estaEnMedio = [true, false].every((encima) => suyas.some(({ y }) => y > raya.abajo === encima));
    const textos = suyas.map(({ texto }) => texto).join(" ");
    return estaEnMedio && DE_LOGICA.test(textos) && !FRASE.test(textos) ? [{ ...raya, tam: suyas[0]!.tam }] : [];
  });
  return deReglas.some((raya) =>
    deReglas.some(({ x, fin, abajo }) => {
      const salto = (raya.abajo - abajo) / raya.tam;
      // Las de una tabla miden todas lo mismo.
      const noMiden = Math.abs(x - raya.x) + Math.abs(fin - raya.fin) > raya.tam;
      return salto > 0.8 && salto < 2.5 && x < raya.fin && fin > raya.x && noMiden;
    }),
  );
}

const anchoDe = (piezas: readonly Pieza[]): number =>
  Math.max(...piezas.map(({ fin }) => fin)) - Math.min(...piezas.map(({ x }) => x));

const SALTOS = 4;

/** Los nombres de un eje de una gráfica, que llegan de abajo arriba, cada uno a la misma distancia del otro. */
function vaEnUnEje(renglones: readonly Pick<LineaDePdf, "x" | "fin" | "y">[], i: number): boolean {
  const [primero, anterior, este] = [renglones[i - 2], renglones[i - 1], renglones[i]];
  if (!primero || !anterior || !este || Math.abs(este.y - 2 * anterior.y + primero.y) > 1) return false;
  return [este.x - anterior.x, este.fin - anterior.fin].some((corrido) => Math.abs(corrido) < 1);
}

/** Si lo que se lee vuelve varias veces atrás, como en un formulario: una respuesta puede quedar lejos de su pregunta. */
export function estaDesordenada(lineas: readonly LineaDePdf[]): boolean {
  const renglones: Pick<LineaDePdf, "texto" | "x" | "fin" | "y" | "tam">[] = [];
  for (const linea of lineas) {
    // El número de una pregunta puede ir separado de ella.
    const suyo = linea.alLado ? renglones.pop() : undefined;
    renglones.push(suyo ? { ...suyo, texto: `${suyo.texto} ${linea.texto}`, fin: linea.fin } : linea);
  }
  const saltos = renglones.filter(({ texto, x, fin, y, tam }, i) => {
    const anterior = renglones[i - 1];
    // Lo escrito de lado junto al eje de una gráfica ocupa muy poco.
    const esRenglon = fin - x > tam && /\p{L}{3}/u.test(texto);
    return anterior && esRenglon && y > anterior.y + 2 * tam && x < anterior.fin && !vaEnUnEje(renglones, i);
  });
  return saltos.length >= SALTOS;
}

const CASILLAS_DE_UNA_FUENTE = 200;

/** Las tablas con las letras de una fuente las llevan a veces en trazos. Los puntos de una gráfica también lo son, iguales. */
export function tieneLetrasDibujadas(
  rejas: readonly Pick<Reja, "celdas">[],
  trozos: readonly { readonly str: string }[],
  { trazos, rayas, puntos }: Pick<Dibujado, "trazos" | "rayas" | "puntos">,
): boolean {
  const casillas = rejas.flatMap(({ celdas }) => celdas).length;
  const escritas = trozos.filter(({ str }) => str.trim() !== "").length;
  return (
    casillas >= CASILLAS_DE_UNA_FUENTE &&
    escritas < casillas / 2 &&
    trazos - rayas.length - puntos.length > casillas / 4
  );
}

/** «c6tes», «5o00», «texto~raro», tres letras iguales o varias palabras pegadas: «partout,incontestablement». */
const MAL_RECONOCIDA =
  /\p{Ll}\d\p{Ll}|\d[ol]\d|\p{L}[~•%"\\]+\p{L}|\p{Script=Latin}{23}|\p{L}{3}[,;]\p{L}{2}|([b-hj-vyz])\1\1/u;
const MAL_RECONOCIDAS = 6;
/** En un texto cualquiera no llegan a la décima parte. */
const PARTE_MAL_RECONOCIDA = 0.02;

/** Si en lo que otro programa reconoció debajo de una página escaneada hay demasiadas palabras que no pueden serlo. */
export function estaMalReconocida(lineas: readonly LineaDePdf[]): boolean {
  const palabras = lineas.flatMap(({ texto }) => texto.split(" ").filter((palabra) => /[\p{L}\d]/u.test(palabra)));
  const malas = palabras.filter((palabra) => MAL_RECONOCIDA.test(palabra)).length;
  return malas >= MAL_RECONOCIDAS && malas > PARTE_MAL_RECONOCIDA * palabras.length;
}

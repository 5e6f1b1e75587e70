import { type CeldaDePdf, ES_CASILLA, ES_CIFRA, type Fila, HUECO_DE_FRASE, MARCA, sePisan } from "./filas.ts";
import { sonFormulasSeguidas } from "../formulas/formulasSeguidas.ts";
import { IMPORTE } from "../formulas/palabras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { FLECHA_DE_SPHINX, unirLineas } from "../renglones/partidas.ts";

export const textoDe = ({ lineas }: CeldaDePdf): string =>
  lineas.reduce((texto, linea, i) => {
    // Las rutas y las expresiones se parten por sus barras: «D:\Apuntes\» «leeme.txt».
    const esOrdenPartida = (lineas[i - 1]?.paso && /\p{L}-$/u.test(texto)) || /[^\s,\\-]\\$/.test(texto);
    if (esOrdenPartida && !linea.texto.startsWith(FLECHA_DE_SPHINX)) return texto + linea.texto;
    return i > 0 && sonDosFormulas(lineas[i - 1]!, linea) ? `${texto}; ${linea.texto}` : unirLineas(texto, linea.texto);
  }, "");

/** Delante de cada punto de una lista, y no en las celdas de una tabla que compara. */
const VALE_O_NO = /^[✓✔✗✘✅❌]$/u;

/** Si la primera celda numera lo que sigue: «1 | La célula», pero no «1 | 2,5» ni «(0.12) | (0.34)». */
export const llevaMarca = ([primera, segunda]: readonly CeldaDePdf[]): boolean =>
  (MARCA.test(textoDe(primera!)) || VALE_O_NO.test(textoDe(primera!))) &&
  !(segunda && SON_DATOS.test(`${textoDe(primera!)} ${textoDe(segunda)}`));

const SON_DATOS = /^(?:\d+ [−-]?\d+(?:[.,/]\d+)*|\(\d+\.\d+\) \(\d+\.\d+\))$/;

/** «n | aₙ» o «X | P(X = x)», con sus números debajo. */
const encabezaDatos = ({ celdas }: Fila, siguiente: Fila | undefined): boolean =>
  siguiente !== undefined &&
  siguiente.celdas.length === celdas.length &&
  SON_DATOS.test(siguiente.celdas.map(textoDe).join(" ")) &&
  celdas.every((celda, i) => sePisan(celda, siguiente.celdas[i]!));

/** Las filas, sin tomar por columnas lo que separa dos palabras o dos frases de un renglón. */
export function juntarFrases(filas: readonly Fila[]): Fila[] {
  const bordes = Map.groupBy(
    filas.filter(({ celdas: [una, otra] }) => !otra && textoDe(una!).length > LARGO_DE_RENGLON),
    bordesDe,
  );
  const llenaSuColumna = (fila: Fila) => (bordes.get(bordesDe(fila))?.length ?? 0) >= RENGLONES_IGUALES;
  // Los demás renglones de una cita van algo más adentro que el primero, y acaban donde todos.
  const llenaSuSangria = (fila: Fila) =>
    [...bordes.values()].some(([otra, ...demas]) => {
      const entra = (fila.celdas[0]!.x - otra!.celdas[0]!.x) / fila.celdas[0]!.lineas[0]!.tam;
      const acabanAhi = Math.abs(otra!.celdas[0]!.fin - fila.celdas.at(-1)!.fin) < 1;
      return demas.length + 1 >= RENGLONES_IGUALES && acabanAhi && entra > 0 && entra < SANGRIA;
    });
  const estiradas = filas.map((fila, i) => {
    const bajan = [filas[i - 1], filas[i + 1]].some((vecina) => vecina && bajanSusHuecos(fila, vecina));
    return fila.celdas.length > 1 && !bajan && (estaEstirado(fila) || llevaUnaOrden(fila) || llevaUnaIgualdad(fila))
      ? juntarCeldas(fila)
      : fila;
  });
  return estiradas.map((fila, i) => {
    if (fila.celdas.length < 2) return fila;
    const esEstrecha = anchoDe(fila) < COLUMNA_ESTRECHA && llenaSuColumna(fila);
    const esDeTabla =
      esDeDobleEntrada(estiradas, i) ||
      esDeSignos(estiradas, i) ||
      vaConLaDeAlLado(estiradas, i) ||
      encabezaCasillas(fila, estiradas[i + 1]) ||
      [estiradas[i - 1], estiradas[i + 1]].some((otra) => sonMedidas(fila, otra)) ||
      encabezaDatos(fila, estiradas[i + 1]);
    const noSonCeldas = esParaRellenar(fila) || esEstrecha || esUnVector(fila) || vanConSuComa(fila);
    if ((esUnRenglon(fila) && !esDeTabla) || noSonCeldas) {
      return juntarCeldas(fila);
    }
    const esDeUnParrafo =
      sonFrases(fila) &&
      (llenaSuColumna(fila) || llenaSuSangria(fila) || NUMERO_DE_TABLA.test(textoDe(fila.celdas[0]!)));
    const encima = estiradas[i - 1] && sonPuntosSuspensivos(estiradas[i - 1]!) ? estiradas[i - 2] : estiradas[i - 1];
    const vecinas = esDeUnParrafo ? [] : [encima, estiradas[i + 1]];
    return juntarSinColumna(fila, vecinas.flatMap(huecosDe), estiradas);
  });
}

/** «x + y,   x · y,   x = y»: unas fórmulas una detrás de otra, cada una con su coma, no son las celdas de una fila. */
const vanConSuComa = ({ celdas }: Fila): boolean =>
  celdas.slice(0, -1).every((celda) => textoDe(celda).endsWith(",")) &&
  celdas.some((celda) => /\p{Sm}/u.test(textoDe(celda))) &&
  !celdas.some((celda) => /\p{L}{4}/u.test(textoDe(celda)));

/** «B | 0,44» y, debajo, «C | −0,9»: lo que mide cada cosa, y no pedazos de una fórmula. */
const sonMedidas = (fila: Fila, otra: Fila | undefined): boolean =>
  otra !== undefined &&
  [fila, otra].every(({ celdas: [letra, medida, tercera] }) => {
    return !tercera && medida && /^\p{L}$/u.test(textoDe(letra!)) && ES_CIFRA.test(textoDe(medida));
  }) &&
  fila.celdas.every((celda, i) => sePisan(celda, otra.celdas[i]!));

/** Las filas que no se escriben de una matriz: sus columnas son las de la de encima. */
const sonPuntosSuspensivos = ({ celdas }: Fila): boolean => celdas.every((celda) => /^[. ⋮⋱…·]+$/.test(textoDe(celda)));

/** «x = [0,31 | 0,06 | −1,2]»: sus números también pueden caer debajo de los de otro. */
const esUnVector = ({ celdas }: Fila): boolean =>
  celdas.every(({ lineas }) => !lineas[1]) &&
  /= ?[[(]/.test(textoDe(celdas[0]!).split(/[\])]/).at(-1)!) &&
  /^[^[(]*[\])][.,;]?$/.test(textoDe(celdas.at(-1)!));

/** En una columna estrecha y justificada, los huecos entre palabras son tan grandes como los de una tabla. */
const COLUMNA_ESTRECHA = 20;
const RENGLONES_IGUALES = 3;
const LARGO_DE_RENGLON = 10;
const SANGRIA = 3;

/** «…de los métodos. | Pero si no lo es,»: en un renglón justificado, el hueco de detrás de un punto puede caer bajo otro. */
const sonFrases = ({ celdas }: Fila): boolean =>
  celdas.slice(0, -1).every((celda) => /\p{L}.*[.?!]\)?$/u.test(textoDe(celda)));

const bordesDe = ({ celdas }: Fila) => `${Math.round(celdas[0]!.x)} ${Math.round(celdas.at(-1)!.fin)}`;
const anchoDe = ({ celdas }: Fila) => (celdas.at(-1)!.fin - celdas[0]!.x) / celdas[0]!.lineas[0]!.tam;

interface Hueco {
  readonly desde: number;
  readonly hasta: number;
}

/** Lo que una fila deja sin escribir, también a sus lados: ahí puede faltarle una celda. */
const huecosDe = (fila: Fila | undefined): Hueco[] =>
  fila
    ? [...fila.celdas, null].map((celda, i) => ({ desde: fila.celdas[i - 1]?.fin ?? 0, hasta: celda?.x ?? Infinity }))
    : [];

/** Los de la fila más ancha de una tabla apretada miden todos lo mismo, como los de un renglón estirado. */
const bajanSusHuecos = (fila: Fila, vecina: Fila): boolean => {
  const entreCeldas = (una: Fila) => huecosDe(una).slice(1, -1);
  const suyos = entreCeldas(vecina);
  return entreCeldas(fila).every(({ desde, hasta }) =>
    suyos.some((hueco) => Math.min(hueco.hasta, hasta) - Math.max(hueco.desde, desde) > 0.5 * (hasta - desde)),
  );
};

const sonDosFormulas = (linea: LineaDePdf, otra: LineaDePdf): boolean =>
  !linea.paso && sonFormulasSeguidas(linea.texto, otra.texto);

function separador(linea: LineaDePdf, otra: LineaDePdf): string {
  if (sonDosFormulas(linea, otra)) return "; ";
  if (!faltaUnaPalabra(linea, otra)) return " ";
  return /^[.,;:?!]/.test(otra.texto) ? " ____" : " ____ ";
}

/** Dos trozos de un renglón, hechos uno. */
export const seguidas = (linea: LineaDePdf, otra: LineaDePdf): LineaDePdf => ({
  ...linea,
  texto: linea.texto + separador(linea, otra) + otra.texto,
  fin: otra.fin,
  // La letra de un apartado puede ser mayor que lo que dice.
  tam: (linea.texto.length < 3 ? otra : linea).tam,
  paso: linea.paso && otra.paso,
  // «1.1. El anillo.» y su frase no son un título; «2.7 Simple delay» y un nombre en otra letra, sí.
  enNegrita: Boolean(linea.enNegrita && (otra.enNegrita || !linea.texto.endsWith("."))),
  piezas: linea.piezas && otra.piezas && [...linea.piezas, ...otra.piezas],
});

const HUECO_TRAS_COMA = 1.5;

/** El hueco de una columna sigue en la fila de al lado; el que hay detrás de un punto cae donde cae. */
function juntarSinColumna(fila: Fila, vecinos: readonly Hueco[], todas: readonly Fila[]): Fila {
  if (fila.celdas[0]!.lineas[0]!.celda !== undefined) return fila;
  const celdas: CeldaDePdf[] = [];
  for (const celda of fila.celdas) {
    const anterior = celdas.at(-1);
    const [ultima, primera] = [anterior?.lineas.at(-1), celda.lineas[0]!];
    const { tam, x } = primera;
    const estanSeguidas =
      ultima && x > ultima.fin && x - ultima.fin < HUECO_DE_FRASE * tam && Math.abs(ultima.y - primera.y) < 0.2 * tam;
    const sigueAlLado = ({ desde, hasta }: Hueco) => Math.min(hasta, x) - Math.max(desde, ultima!.fin) > 0.3 * tam;
    // «…en Lisboa, | y murió en Roma.»: tras una coma, lo que no empieza donde lo de las otras filas es la misma frase.
    const sigueTrasLaComa = () =>
      /\S \S.*\p{L},$/u.test(ultima!.texto) &&
      x - ultima!.fin < HUECO_TRAS_COMA * tam &&
      !todas.some((otra) => otra !== fila && otra.celdas.some((suya) => Math.abs(suya.x - x) < 0.3 * tam));
    if (anterior && estanSeguidas && (!vecinos.some(sigueAlLado) || sigueTrasLaComa())) {
      celdas[celdas.length - 1] = {
        x: anterior.x,
        fin: Math.max(anterior.fin, celda.fin),
        lineas: [...anterior.lineas.slice(0, -1), seguidas(ultima, primera), ...celda.lineas.slice(1)],
      };
    } else celdas.push(celda);
  }
  return { ...fila, celdas };
}

/** «3.» o «Pregunta 3». */
export const DE_PREGUNTA =
  /^(?:\d{1,3}\s?[.)]|(?:pregunta|ejercicio|problema|cuestión|exercici|qüestió|question|exercise)\s+\d)/i;
export const NUMERO_DE_PREGUNTA =
  /^(?:pregunta|ejercicio|problema|cuestión|exercici|qüestió|question|exercise)\s+(?:[-–]\s+)?\d+(?:\.\d+)*\W*$/i;
/** «Tabla 2», «Cuadro 1.3:». */
const NUMERO_DE_TABLA = /^(?:tabla|cuadro|taula|quadre|table|figura|figure)\s+\d+(?:\.\d+)*[.:]?(?=\s|$)/i;
export const DE_OPCION = /^\(?([a-h])\s?[.)]/i;

/** «4. Aprovisionamientos | −48.000» y «A) Resultado | 12.000» son partidas de la misma cuenta. */
const sonPartidas = (filas: readonly Fila[]): boolean =>
  filas.every(({ celdas: [nombre, ...demas] }) => {
    return /\p{L}{3}/u.test(textoDe(nombre!)) && demas.every((celda) => IMPORTE.test(textoDe(celda)));
  });

/** «a) 9 | b) 3 | c) 0»: lo que tienen encima es el final de su pregunta. */
function sonRespuestas({ celdas }: Fila): boolean {
  const letras = celdas.map((celda) => DE_OPCION.exec(textoDe(celda))?.[1]?.toLowerCase() ?? "-");
  return letras.length > 2 && "abcdefgh".startsWith(letras.join(""));
}

/** En un test, las respuestas de una pregunta y la pregunta siguiente no son la misma tabla. */
export function cambiaDePregunta(deAntes: readonly Fila[], fila: Fila): boolean {
  if (sonPartidas(deAntes)) return false;
  const empieza = ({ celdas }: Fila, como: RegExp) => como.test(textoDe(celdas[0]!));
  if (empieza(fila, DE_OPCION)) {
    return (
      empieza(deAntes[0]!, DE_PREGUNTA) || (sonRespuestas(fila) && !deAntes.some((una) => empieza(una, DE_OPCION)))
    );
  }
  if (!empieza(fila, DE_PREGUNTA)) return false;
  const esLaPrimera = fila.celdas.length === 1 && !deAntes.some((una) => empieza(una, DE_PREGUNTA));
  return esLaPrimera || deAntes.some((una) => empieza(una, DE_OPCION));
}

const esSoloDeTabla = (celda: CeldaDePdf) => textoDe(celda).replace(NUMERO_DE_TABLA, "") === "";

/** «Tabla 2. Consumo de agua»: lo que va debajo es otra tabla. */
export const esTituloDeTabla = ({ celdas }: Fila): boolean =>
  celdas.length === 1 && NUMERO_DE_TABLA.test(textoDe(celdas[0]!));

/** Lo que sigue a una raya para escribir: «La capital de ____, que está en ____.». */
const TRAS_LA_RAYA = /^(?!\.\s*\.)(?:[.,;:?!]|[’']s\b)/;

/** «a) Llegamos tarde. | ______» se contesta al lado, y «3. La capital de | , que está en», en medio. */
function esParaRellenar({ celdas: [pregunta, ...demas] }: Fila): boolean {
  const [suya, textos] = [textoDe(pregunta!), demas.map(textoDe)];
  const seContesta = textos.length > 0 && textos.every((texto) => /^_{3,}\.?$/.test(texto));
  if (DE_PREGUNTA.test(suya)) return seContesta || textos.some((texto) => TRAS_LA_RAYA.test(texto));
  return seContesta && DE_OPCION.test(suya);
}

/** En una columna estrecha, dos palabras de un renglón muy estirado pueden separarse casi tanto. */
const HUECO_POR_RELLENAR = 3;

/** Una pregunta con un hueco en medio de la frase: la raya está dibujada y no llega con el texto. */
function faltaUnaPalabra(pregunta: LineaDePdf, { texto, x }: LineaDePdf): boolean {
  const hueco = (x - pregunta.fin) / pregunta.tam;
  const sigueLaFrase = TRAS_LA_RAYA.test(texto) || /^(?:[aeouy] )?\p{Ll}{2}/u.test(texto);
  // «3.1» es el número de un apartado en un índice.
  const esSoloSuNumero = NUMERO_DE_PREGUNTA.test(pregunta.texto) || /^\d+(?:\.\d+)+$/.test(pregunta.texto);
  const empiezaLaFrase = DE_PREGUNTA.test(pregunta.texto) && !esSoloSuNumero;
  return empiezaLaFrase && sigueLaFrase && hueco > HUECO_POR_RELLENAR && hueco < 20;
}

/** El número de un punto con lo que numera, o un título de un índice con su página. */
function esUnRenglon({ celdas }: Fila): boolean {
  const [primera, segunda, tercera] = celdas;
  if (!primera || !segunda) return false;
  if (celdas.some((celda) => textoDe(celda).includes(" .... "))) return true;
  // «q» y lo que hace esa tecla son dos celdas; «x y», un pedazo de fórmula.
  const sonLetras = /^\p{L}$/u.test(textoDe(primera)) && !/\p{L}{3}/u.test(textoDe(segunda));
  const numera = sonLetras || llevaMarca(celdas) || NUMERO_DE_PREGUNTA.test(textoDe(primera)) || esSoloDeTabla(primera);
  return !tercera && numera && segunda.x - primera.fin < 3 * primera.lineas[0]!.tam;
}

const FILAS_DE_SIGNOS = 3;

/** «+ | Pública», «- | Privada», «# | Protegida»: cada fila explica un signo, y el guion no es el punto de una lista. */
function esDeSignos(filas: readonly Fila[], i: number): boolean {
  const signos = filas.map(({ celdas: [signo, otra] }) => (otra ? textoDe(signo!) : ""));
  const loEs = (signo: string) => /^[^\p{L}\d\s]$/u.test(signo);
  const desde = signos.findLastIndex((signo, j) => j < i && !loEs(signo)) + 1;
  const hasta = signos.findIndex((signo, j) => j >= i && !loEs(signo));
  const suyos = signos.slice(desde, hasta === -1 ? undefined : hasta);
  return (
    suyos.length >= FILAS_DE_SIGNOS && new Set(suyos).size === suyos.length && suyos.some((signo) => !MARCA.test(signo))
  );
}

/** «LC | Loran C», encima de «RA | Radar»: no es un punto numerado en romanos si lo de al lado no lo está. */
const vaConLaDeAlLado = (filas: readonly Fila[], i: number): boolean =>
  /^\p{L}+ .*\p{L}{3}/u.test(filas[i]!.celdas.map(textoDe).join(" ")) &&
  [filas[i - 1], filas[i + 1]].some(
    (otra) =>
      otra &&
      otra.celdas.length === filas[i]!.celdas.length &&
      !llevaMarca(otra.celdas) &&
      otra.celdas.every(({ x }, j) => Math.abs(x - filas[i]!.celdas[j]!.x) < 0.5),
  );

/** «V | F», con las casillas de la primera pregunta debajo. */
const encabezaCasillas = ({ celdas }: Fila, siguiente: Fila | undefined): boolean =>
  celdas.every((celda) => siguiente?.celdas.some((otra) => /^[□☐○◯]$/.test(textoDe(otra)) && sePisan(celda, otra)));

const FILAS_DE_DOBLE_ENTRADA = 6;
const sonCasillas = ({ celdas }: Fila): boolean => celdas.every((celda) => ES_CASILLA.test(textoDe(celda)));

/**
 * «I | Ī», «A | 10», «60 | 40 | 100»: la cabecera o una fila de una tabla de doble entrada, que puede llevar casillas en
 * blanco. Los nombres de sus filas van más afuera que los de sus columnas.
 */
export function esDeDobleEntrada(filas: readonly Fila[], i: number): boolean {
  for (let desde = i; desde >= 0 && desde > i - FILAS_DE_DOBLE_ENTRADA; desde--) {
    const nombres = filas[desde]!.celdas.filter((celda) => /^\p{L}[^:]*$/u.test(textoDe(celda)));
    const otras = filas.slice(desde + 1, desde + FILAS_DE_DOBLE_ENTRADA);
    const hasta = otras.findIndex((fila) => !sonCasillas(fila));
    const suyas = hasta === -1 ? otras : otras.slice(0, hasta);
    const conNombre = suyas.filter(({ celdas: [celda] }) => celda!.fin < (nombres[0]?.x ?? 0));
    const cifras = suyas.flatMap(({ celdas }) => celdas.filter((celda) => /^\d/.test(textoDe(celda))));
    if (nombres.length > 1 && conNombre.length > 1 && cifras.length > 2 && i <= desde + suyas.length) return true;
    if (!sonCasillas(filas[desde]!)) return false;
  }
  return false;
}

/**
 * Un renglón justificado al que le faltan palabras: todas quedan a la misma distancia, sean largas o cortas, menos las de
 * detrás de un punto.
 */
function estaEstirado({ celdas }: Fila): boolean {
  const { tam, celda } = celdas[0]!.lineas[0]!;
  if (celda !== undefined || celdas.some(({ lineas }) => lineas.length > 1)) return false;
  const escritas = MARCA.test(textoDe(celdas[0]!)) ? celdas.slice(1) : celdas;
  const palabras = escritas.flatMap(({ lineas }) => lineas[0]!.piezas ?? []);
  // En la cabecera de una tabla apretada también son iguales, pero sus palabras no siguen una frase.
  if (!palabras.slice(1).some(({ texto }) => /^\p{Ll}/u.test(texto))) return false;
  const huecos = palabras.slice(1).map(({ x }, i) => ({
    ancho: x - palabras[i]!.fin,
    trasPunto: /[.?!]$/.test(palabras[i]!.texto.trim()),
    trasComa: /[,:;]$/.test(palabras[i]!.texto.trim()),
  }));
  const iguales = huecos.filter(({ trasPunto, trasComa }) => !trasPunto && !trasComa).map(({ ancho }) => ancho);
  const reparto = (medidas: readonly number[]) => Math.max(...medidas) - Math.min(...medidas);
  return (
    iguales.length > 2 &&
    reparto(iguales) < 0.1 * tam &&
    huecos.every(({ ancho, trasPunto }) => ancho < Math.max(...iguales) + (trasPunto ? 1.2 : 0.2) * tam) &&
    reparto(palabras.map(({ x, fin }) => fin - x)) > tam
  );
}

/** «Abre el fichero | ~/.bashrc | y añade»: lo que se teclea va en medio de la frase, con el mismo hueco a sus dos lados. */
function llevaUnaOrden({ celdas }: Fila): boolean {
  const lineas = celdas.flatMap((celda) => celda.lineas);
  const [frase, orden, sigue] = lineas;
  if (lineas.length !== 3 || !orden!.paso || frase!.paso || sigue!.paso) return false;
  const [delante, detras] = [orden!.x - frase!.fin, sigue!.x - orden!.fin];
  const sonEspacios = delante < orden!.tam && Math.abs(delante - detras) < 0.05 * orden!.tam;
  return sonEspacios && /\p{L} \p{L}/u.test(frase!.texto) && /^\p{Ll}+ \p{L}/u.test(sigue!.texto);
}

/** «La hélice es x | = | cos z,»: en un renglón estirado, el «=» de una frase deja a sus dos lados casi el mismo hueco. */
const llevaUnaIgualdad = ({ celdas }: Fila): boolean =>
  celdas.some((celda) => /\p{Ll}{3} \p{L}/u.test(textoDe(celda))) &&
  celdas.every((celda, i) => {
    const [antes, detras] = [celdas[i - 1], celdas[i + 1]];
    if (textoDe(celda) !== "=") return i === 0 || [antes, celda].some((una) => textoDe(una!) === "=");
    const { tam } = celda.lineas[0]!;
    const [delante, resto] = [celda.x - (antes?.fin ?? -Infinity), (detras?.x ?? Infinity) - celda.fin];
    return Math.max(delante, resto) < HUECO_DE_FRASE * tam && Math.abs(delante - resto) < 0.15 * tam;
  });

const juntarCeldas = ({ celdas, ...fila }: Fila): Fila => ({
  ...fila,
  celdas: [{ lineas: celdas.flatMap(({ lineas }) => lineas), x: celdas[0]!.x, fin: celdas.at(-1)!.fin }],
});

export const LARGO_MAXIMO_DEL_TITULO = 200;

/** Lo que se mira de una línea larguísima; más allá no puede haber nada que quepa en un título. */
export const LARGO_QUE_SE_MIRA = 800;

// Sólo se busca el principio de la línea y el resto se corta: así ninguna tarda más por ser larga.
export const CON_PALABRA =
  /^(?:tema|unidad|bloque|m[oó]dulo|cap[ií]tulo|lecci[oó]n|parte)\s+(\d+|[IVXLC]+)(?=\s*[.):–-]|\s|$)[\s.):–-]*/i;
export const CON_NUMERO = /^(\d+(?:\.\d+)*)\s*[.):–-]*\s+(?=\S)/;
const CON_GUION = /^[-–—−•*·▪●○◦■‣\uF0B7]\s+(?=\S)/;
const CON_LETRA = /^([a-záéíóúñ])\s*[.)]\s+(?=\S)/i;
const ROMANO = /^M{0,3}(?:CM|CD|D?C{0,3})(?:XC|XL|L?X{0,3})(?:IX|IV|V?I{0,3})$/;

export interface Marca {
  readonly numero?: string;
  readonly resto: string;
  readonly nivel: 0 | 1;
}

/** Separa el número o la viñeta con que empieza una línea; si no lleva, la sangría dice el nivel. */
export function leerMarca(linea: string): Marca {
  const texto = linea.trim();
  const conPalabra = CON_PALABRA.exec(texto);
  if (conPalabra && esNumeroDeTema(conPalabra[1]!)) {
    return { numero: conPalabra[1]!, resto: texto.slice(conPalabra[0].length) || texto, nivel: 0 };
  }
  const conNumero = CON_NUMERO.exec(texto);
  if (conNumero) {
    const numero = conNumero[1]!;
    return { numero, resto: texto.slice(conNumero[0].length), nivel: numero.includes(".") ? 1 : 0 };
  }
  const conGuion = CON_GUION.exec(texto);
  if (conGuion) return { resto: texto.slice(conGuion[0].length), nivel: 1 };
  const conLetra = CON_LETRA.exec(texto);
  if (conLetra) {
    return { numero: conLetra[1]!.toLowerCase(), resto: texto.slice(conLetra[0].length), nivel: 1 };
  }
  return { resto: texto, nivel: /^(?:\t|\s\s)/.test(linea) ? 1 : 0 };
}

export const tieneMarca = (linea: string): boolean => {
  const texto = linea.trim();
  return leerMarca(texto).resto !== texto || esCabeceraSuelta(texto);
};

/** «Tema 3» a secas: el número y ya. */
export const esCabeceraSuelta = (texto: string): boolean => {
  const cabecera = CON_PALABRA.exec(texto);
  return cabecera !== null && cabecera[0].length === texto.length && esNumeroDeTema(cabecera[1]!);
};

/** En minúsculas, o con una L o una C sueltas, no es un número romano: es una palabra. */
export const esNumeroDeTema = (numero: string): boolean =>
  /^\d+$/.test(numero) || (ROMANO.test(numero) && numero !== "L" && numero !== "C");

export const limpiarTituloDeTema = (titulo: string): string =>
  quitarNumeroDePagina(titulo.slice(0, LARGO_QUE_SE_MIRA))
    .replace(/\s+/g, " ")
    .replace(/[.\s]+$/, "")
    .trim()
    .slice(0, LARGO_MAXIMO_DEL_TITULO);

/** «La célula ........ 12» → «La célula». Un título que sólo acaba en número lo conserva. */
export function quitarNumeroDePagina(titulo: string): string {
  const entero = titulo.trim();
  const sinNumero = entero.replace(/\d{1,4}$/, "");
  const sinPuntos = sinNumero.replace(/[\s.·…_]+$/, "");
  const puntos = sinNumero.slice(sinPuntos.length).replace(/\s/g, "");
  return sinNumero !== entero && puntos.length >= 3 ? sinPuntos : entero;
}

/**
 * Lo que ninguna lengua pone en una palabra, como en «m‡s» o en «cafŽ»: el fichero es de otro ordenador. Las rayas y las
 * comillas sí pueden ir pegadas.
 */
const FUERA_DE_SITIO =
  /(?<=\p{L})(?![\p{Pd}…’“”·ºª\u00a0\u00ad])[^\p{L}\p{ASCII}](?=\p{L})|(?<=\p{L})[√¬]|(?<=\p{Ll})(?![A-Z])\p{Lu}/gu;

/**
 * Los bytes de un fichero de texto, como texto. Lo que no es UTF-8 suele venir de un programa viejo de Windows o de Mac.
 * Uno en UTF-8 con algún byte estropeado sigue siéndolo: leído de otra manera tendría letras que nadie escribió.
 */
export function descodificarTexto(bytes: Uint8Array): string {
  if (bytes[0] === 0xff && bytes[1] === 0xfe) return new TextDecoder("utf-16le").decode(bytes);
  if (bytes[0] === 0xfe && bytes[1] === 0xff) return new TextDecoder("utf-16be").decode(bytes);
  const enUtf8 = new TextDecoder("utf-8").decode(bytes);
  const rotas = contar(enUtf8, /\ufffd/g);
  if (rotas === 0 || rotas <= contar(enUtf8, /[\u0080-\ufffc]/g)) return enUtf8;
  let mejor = { texto: enUtf8, garabatos: rotas };
  for (const alfabeto of ["windows-1252", "macintosh"]) {
    const texto = new TextDecoder(alfabeto).decode(bytes);
    const garabatos = contar(texto, FUERA_DE_SITIO);
    if (garabatos < mejor.garabatos) mejor = { texto, garabatos };
  }
  return mejor.texto;
}

const contar = (texto: string, patron: RegExp): number => texto.match(patron)?.length ?? 0;

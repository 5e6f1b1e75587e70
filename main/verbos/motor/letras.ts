/** Lo que pegan los móviles y los PDF, y no se ve. */
const INVISIBLES = /[\u00ad\u200b-\u200f\u2060\ufeff]/g;

/** Como se comparan los verbos y sus formas: con tildes, sin mayúsculas y con los espacios justos. */
export const normalizar = (texto: string): string =>
  texto
    .normalize("NFC")
    .toLowerCase()
    .replace(INVISIBLES, "")
    .replace(/[’‘´`ʼ′]/g, "'") // en un teclado español, «don´t» sale antes que «don't»
    .replace(/l[.•‧∙⋅]l|ŀl/g, "l·l")
    .replace(/\s+/g, " ")
    .trim();

/** Sin las comillas, las comas o los guiones que se ponen alrededor por costumbre. */
export const sinSignosAlrededor = (texto: string): string =>
  texto.replace(/^[\s"“”«»()–—-]+|[\s"“”«»(),;:.…–—-]+$/g, "");

const CON_TILDE: Readonly<Record<string, string>> = { a: "á", e: "é", i: "í", o: "ó", u: "ú" };

/** Se quedan la «ñ» y la «ç», que son otras letras. */
export const sinAcentos = (texto: string): string =>
  texto
    .normalize("NFD")
    .replace(/[\u0300\u0301\u0308]/g, "")
    .normalize("NFC");

export const conTilde = (vocal: string): string => CON_TILDE[vocal] ?? vocal;

export const esVocal = (letra: string | undefined): boolean => /^[aeiouáéíóúàèòïü]$/.test(letra ?? "");

/** «hice» a partir de «hic» y «e»: `cambios` son parejas de final de raíz y lo que se escribe en su lugar; gana el primero. */
export function cambiarFinal(raiz: string, cambios: readonly (readonly [final: string, por: string])[]): string {
  const cambio = cambios.find(([final]) => raiz.endsWith(final));
  return cambio ? raiz.slice(0, -cambio[0].length) + cambio[1] : raiz;
}

export const cambiarEn = (texto: string, donde: number, por: string): string =>
  texto.slice(0, donde) + por + texto.slice(donde + 1);

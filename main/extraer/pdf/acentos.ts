const ACENTOS: Readonly<Record<string, string>> = {
  "´": "\u0301",
  "`": "\u0300",
  "¨": "\u0308",
  "˜": "\u0303",
  ˆ: "\u0302",
  "¸": "\u0327",
};

/**
 * Muchos PDF de LaTeX dibujan la tilde y su letra por separado: «introducci´on». Un acento grave sólo cuenta dentro de
 * una palabra, porque delante es la comilla del código; y la virgulilla de «/~ana» es de una dirección.
 */
export const componerAcentos = (texto: string): string =>
  texto
    .replace(/(?<=\/)˜/g, "~")
    .replace(HUECO_DE_TILDE, "")
    .replace(/([´¨˜ˆ¸]|(?<=\p{L})`) ?([a-zı])/giu, (original, acento: string, letra: string) => {
      const compuesta = ((letra === "ı" ? "i" : letra) + ACENTOS[acento]).normalize("NFC");
      return compuesta.length === 1 ? compuesta : original;
    });

/**
 * La tilde de una letra ancha va en su centro, y lo que deja delante parece un espacio: «INTRODUCCI ´ON». Lo es seguro
 * que no detrás de una consonante suelta o en la que no acaba ninguna palabra, ni delante de «ñ» o de «-ón».
 */
const TRAS_MAYUSCULA =
  "(?<=[BCFGHJKMPQTVWX]|(?<![A-Z])[DLNRSZ]) (?=[´¨] ?[AEOU])|(?<=[A-Z]) (?=˜ ?N|´ ?ON(?:ES)?(?![A-Z]))";
const HUECO_DE_TILDE = new RegExp(`${TRAS_MAYUSCULA}|${TRAS_MAYUSCULA.toLowerCase()}`, "gu");

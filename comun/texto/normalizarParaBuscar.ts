/** Forma con la que se comparan textos al buscar: sin acentos ni mayúsculas, pero con su ñ y su ç. */
export const normalizarParaBuscar = (texto: string): string =>
  texto
    .toLowerCase()
    .normalize("NFD")
    .replace(/[\u0300-\u0302\u0304-\u0326\u0328-\u036f]/g, "")
    .normalize("NFC")
    .trim();

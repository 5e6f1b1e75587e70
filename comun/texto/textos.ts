const ENTEROS = new Intl.NumberFormat("es");
/** «1234», «12.345». */
export const escribirEntero = (numero: number): string => ENTEROS.format(numero);

export const contar = (cuantos: number, singular: string, plural: string) =>
  `${escribirEntero(cuantos)} ${cuantos === 1 ? singular : plural}`;

export const enMayuscula = (texto: string): string => texto.charAt(0).toUpperCase() + texto.slice(1);
export const enMinuscula = (texto: string): string => texto.charAt(0).toLowerCase() + texto.slice(1);

/** «ñ» y «ç» también se quedan sin lo suyo. */
export const quitarDiacriticos = (texto: string): string => texto.normalize("NFD").replace(/[\u0300-\u036f]/g, "");

/** Lo que hay entre espacios y tiene alguna letra o alguna cifra: una raya suelta no es una palabra. */
export const contarPalabras = (texto: string): number =>
  texto.split(/\s+/).filter((trozo) => /[\p{L}\p{N}]/u.test(trozo)).length;

/** «tener» o «haber». */
export const entreComillas = (partes: Iterable<string>, union = " o "): string =>
  [...partes].map((parte) => `«${parte}»`).join(union);

const LISTA = new Intl.ListFormat("es");
/** «a, b y c», y también «Física e Inglés». */
export const enumerar = (partes: readonly string[]): string => LISTA.format(partes);

/** La clave con la que se comparan nombres: «José  PÉREZ» y «jose perez» son el mismo profesor. */
export function normalizarNombre(texto: string): string {
  return texto
    .normalize("NFD")
    .replace(/\p{Diacritic}/gu, "")
    .toLowerCase()
    .replace(/\s+/g, " ")
    .trim();
}

/** Sin mirar mayúsculas: «Álgebra» va antes que «Biología», que SQLite pondría al revés. */
export const compararNombres = new Intl.Collator("es", { sensitivity: "accent", numeric: true }).compare;

export const ordenarPorNombre = <F extends { readonly nombre: string }>(filas: readonly F[]): F[] =>
  filas.toSorted((a, b) => compararNombres(a.nombre, b.nombre));

/** Para buscar sin acentos; la «ñ» se queda, porque «año» no es «ano». */
export function plegarParaFiltrar(texto: string): string {
  return texto
    .toLowerCase()
    .normalize("NFD")
    .replace(/(n\u0303)|[\u0300-\u036f]/g, "$1")
    .normalize("NFC");
}

/** La posición de la palabra entera; sin mirar mayúsculas, si no se pide. */
export function buscarPalabraEntera(texto: string, palabra: string, { mayusculas = false } = {}): number | null {
  const limpia = palabra.trim();
  if (limpia === "") return null;
  const patron = new RegExp(
    `(?<![\\p{L}\\p{N}_])${limpia.replace(/[.*+?^${}()|[\]\\]/g, "\\$&")}(?![\\p{L}\\p{N}_])`,
    mayusculas ? "u" : "iu",
  );
  return patron.exec(texto)?.index ?? null;
}

/** Los textos nombran los atajos con «⌘» y «⇧»; aquí pasan a los del teclado de esta máquina. */
export function adaptarAtajo(texto: string, teclaComando: string): string {
  if (teclaComando === "⌘") return texto.replace(/\bCtrl\+/g, "⌘");
  return texto.replaceAll("⌘", `${teclaComando}+`).replaceAll("⇧", "Mayús+");
}

/** Un título como nombre de fichero que admiten todos los sistemas; vacío si no queda nada de él. */
export const limpiarNombreDeFichero = (titulo: string): string =>
  Array.from(
    titulo
      .replace(/[\\/:*?"<>|]/g, "-")
      .replace(/\s+/g, " ")
      .trim(),
  )
    .slice(0, 80)
    .join("");

/** Lo que cabe de un texto, sin partir un emoji: medio no es un texto válido, y hay quien rechaza el mensaje entero. */
export function recortarTexto(texto: string, tope: number): string {
  if (texto.length <= tope) return texto;
  const principio = new Intl.Segmenter("es").segment(texto).containing(tope)!.index;
  return texto.slice(0, principio || tope);
}

import { corregirErratas } from "./erratas.ts";

/** Letras de otros alfabetos que se ven como las nuestras. */
const PARECIDAS = ["аеорсухіјѕԁкмтнοαειρνκτ", "aeopcyxijsdkmthoaeipvkt"] as const;
const LETRAS_PARECIDAS: ReadonlyMap<string, string> = new Map(
  Array.from(PARECIDAS[0], (letra, i) => [letra, PARECIDAS[1][i]!]),
);

type Paso = readonly [que: RegExp, por: string | ((encontrado: string) => string)];
const aplicar = (texto: string, pasos: readonly Paso[]): string =>
  pasos.reduce((hecho, [que, por]) => hecho.replace(que, por as string), texto);

const ANTES_DE_PASAR_A_MINUSCULAS: readonly Paso[] = [
  [/[\u00AD\u180E\u200B-\u200D\u2060\uFEFF]/g, ""],
  [/\r\n?|[\u2028\u2029\u0085]/g, "\n"],
  [/[^\S\n]/g, " "],
  // Quien contesta «no» en su propia línea no está negando la siguiente.
  [/^ *no *$/gim, "no."],
  // Los puntos suspensivos en medio de una frase son una pausa.
  [/ *(?:…|\.{2,})\s*(?=\p{Ll})/gu, " "],
  // Una línea que sigue en minúscula es la misma frase, partida por el ancho de la hoja.
  [/(?<=[^\n.!?…;: ]) *\n *(?=[a-záéíóúüñçà-ÿ¿¡(])/g, " "],
];

const SIN_TILDES: readonly Paso[] = [
  [/[\u0300-\u036F]/g, ""],
  [/[‘’`´]/g, "'"],
  [/_/g, " "],
  [/(?<=[a-z])[-‐‑]+(?=[a-z])/g, " "],
  [/[‒–—―]/g, ","],
  // «m o r i r» es una palabra.
  [/(?<![a-z])[a-z](?: [a-z]){3,}(?![a-z])/g, (letras) => letras.replaceAll(" ", "")],
  [/ {2,}/g, " "],
  [/([a-z])\1{2,}/g, "$1"],
  [/([a-km-z])\1(?![a-z])/g, "$1"],
  [/(?<![a-z])k(?=[ie])/g, "qu"],
  [/(?<![a-z])q(?=[ie])/g, "qu"],
  [/(?<![a-z])[kq](?![a-z])/g, "que"],
];

/** Todo lo que se puede escribir de muchas maneras, escrito de una. */
export function normalizarParaDetector(texto: string): string {
  const enMinusculas = aplicar(texto.replaceAll("´", "'").normalize("NFKC"), ANTES_DE_PASAR_A_MINUSCULAS)
    .toLowerCase()
    .replace(/[\u0370-\u0501]/g, (letra) => LETRAS_PARECIDAS.get(letra) ?? letra)
    .normalize("NFD");
  return corregirErratas(aplicar(enMinusculas, SIN_TILDES));
}

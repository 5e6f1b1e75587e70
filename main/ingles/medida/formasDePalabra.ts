import { buscarEn } from "../../../comun/objetos.ts";
import { PALABRAS_CORRIENTES } from "../../../comun/ingles/palabrasCorrientes.ts";

const QUE_NO_SIGUEN_REGLA: Readonly<Record<string, string>> = {
  "can't": "can",
  "won't": "will",
  "shan't": "shall",
  "o'clock": "clock",
};

/** Cada terminación y lo que puede haber en su lugar en el diccionario: «studies» viene de «study». */
const TERMINACIONES: readonly (readonly [terminacion: string, enSuLugar: readonly string[]])[] = [
  ["ies", ["y"]],
  ["es", [""]],
  ["s", [""]],
  ["ied", ["y"]],
  ["ed", ["", "e"]],
  ["ing", ["", "e"]],
  ["ier", ["y"]],
  ["iest", ["y"]],
  ["er", ["", "e"]],
  ["est", ["", "e"]],
  ["ily", ["y"]],
  ["ly", [""]],
  ["n't", [""]],
];

/** Las formas con las que una palabra puede estar en el diccionario; la primera, la suya. */
export function formasDePalabra(palabra: string): string[] {
  const propia = palabra.toLowerCase().replaceAll("’", "'").replace(/'s$/, "").replace(/'$/, "");
  const formas = TERMINACIONES.flatMap(([terminacion, enSuLugar]) => {
    if (!propia.endsWith(terminacion)) return [];
    const raiz = propia.slice(0, -terminacion.length);
    return enSuLugar.map((final) => raiz + final);
  });
  const doblada = /^(.*(.))\2(?:ed|ing)$/.exec(propia)?.[1]; // «stopped», «running»
  if (doblada) formas.push(doblada);
  if (propia.includes("-")) formas.push(...propia.split("-"));
  const conVerbo = /^(.+)'(?:m|re|ve|ll|d)$/.exec(propia)?.[1]; // «you're»; la de «I'm» es de una sola letra, y vale
  const especial = buscarEn(QUE_NO_SIGUEN_REGLA, propia) ?? conVerbo;
  return [propia, ...(especial ? [especial] : []), ...formas.filter((forma) => forma.length >= 2)];
}

export function esPalabraCorriente(palabra: string): boolean {
  if (formasDePalabra(palabra).some((forma) => PALABRAS_CORRIENTES.has(forma))) return true;
  const trozos = palabra.split("-").filter(Boolean);
  return trozos.length > 1 && trozos.every(esPalabraCorriente);
}

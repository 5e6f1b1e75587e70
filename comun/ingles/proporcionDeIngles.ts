import { PALABRAS_CORRIENTES } from "./palabrasCorrientes.ts";

const PALABRAS_QUE_SE_MIRAN = 4000;
const PALABRAS_MINIMAS = 20;
const UMBRAL_DE_INGLES = 0.25;

/** Qué parte de un texto son palabras inglesas corrientes, de 0 a 1. De uno muy corto no se puede decir, y es 0. */
export function proporcionDeIngles(texto: string, minimo = PALABRAS_MINIMAS): number {
  const palabras = primerasPalabras(texto);
  if (palabras.length < Math.max(1, minimo)) return 0;
  return palabras.filter((palabra) => PALABRAS_CORRIENTES.has(palabra)).length / palabras.length;
}

export const pareceIngles = (texto: string): boolean => proporcionDeIngles(texto) >= UMBRAL_DE_INGLES;

/** Un libro entero tiene cientos de miles: se para en cuanto hay bastantes. */
function primerasPalabras(texto: string): string[] {
  const palabras: string[] = [];
  for (const [palabra] of texto.matchAll(/[A-Za-z][A-Za-z']+/g)) {
    palabras.push(palabra.toLowerCase().replace(/'s$/, ""));
    if (palabras.length === PALABRAS_QUE_SE_MIRAN) break;
  }
  return palabras;
}

/** Las más corrientes del español. Algunas también existen en inglés: «no», «me», «a». */
const ESPANOLAS = new Set(
  (
    "a al algo antes aquí así aún bien cada casi como con cuando de del desde dice donde dos el él ella ellas ellos en " +
    "entre era es esa ese eso esta está están estas este esto estos falta fue ha han hasta hay la las le les lo los más " +
    "me mi mientras muy nada ni no nos o otra otro para pero por porque que qué se sea ser sí si sin sobre solo sólo " +
    "son su sus también tan te tiene tienen todo todos tu tus un una unas uno unos va vez y ya yo"
  ).split(" "),
);

/**
 * El idioma de un párrafo suelto, por corto que sea; nada si no tiene palabras que lo digan, como una fórmula. En uno
 * corto no basta con la proporción: en «No, es un animal» hay dos palabras que también son inglesas.
 */
export function idiomaDelParrafo(parrafo: string): "es" | "en" | null {
  const { espanolas, inglesas } = contarPorIdioma(parrafo);
  if (inglesas > espanolas && proporcionDeIngles(parrafo, 1) >= UMBRAL_DE_INGLES) return "en";
  return espanolas > 0 ? "es" : null;
}

/** Para saber si algo que tenía que venir en inglés no lo está, aunque sea casi todo términos y fórmulas. */
export function pareceEspanol(texto: string): boolean {
  const { espanolas, inglesas } = contarPorIdioma(texto);
  return espanolas > inglesas;
}

function contarPorIdioma(texto: string) {
  const palabras = texto.toLowerCase().match(/\p{L}[\p{L}']*/gu) ?? [];
  const contar = (lista: ReadonlySet<string>) => palabras.filter((palabra) => lista.has(palabra)).length;
  return { espanolas: contar(ESPANOLAS), inglesas: contar(PALABRAS_CORRIENTES) };
}

import type { Letra } from "./signosAltos.ts";

/**
 * La letra inclinada de las fórmulas, la de las palabras en cursiva, y la de Utopia, que es las dos y aparta en una fórmula
 * también las minúsculas.
 */
export type Inclinada = "de fórmulas" | "con signos" | "cursiva" | "suelta" | null;

/** Con los nombres que les da cada paquete de LaTeX, y los de las páginas web. */
const DE_FORMULAS =
  /(?:^|\+)(?:cmmi\d+$|r?[tp]xb?mi|New[TP]XB?MI|Kp-\w*-M-\w*Italic|MJXTEX-B?I$)|Math(?:MI|-?(?:Bold)?Italic)/i;

export function inclinadaDe(nombre: string): Inclinada {
  if (DE_FORMULAS.test(nombre)) return "de fórmulas";
  // Ésta lleva también los signos, y detrás de ellos un hueco pequeño sí es un espacio.
  if (/\+LatinModernMath/.test(nombre)) return "con signos";
  if (!/-\w*Ital/.test(nombre)) return null;
  return /\+Utopia/.test(nombre) ? "suelta" : "cursiva";
}

/** Lo que se pinta de una vez: letras, y los saltos que hay entre ellas. */
type Pintado = readonly (Letra | number | null)[];

const signoEn = (pintado: Pintado, i: number): string => {
  const letra = pintado[i];
  return typeof letra === "object" ? (letra?.unicode ?? "") : "";
};

/** Hay programas que detrás de cada letra corrigen su sitio, también en las palabras. */
const APENAS = 20;

const SE_APARTA_MUCHO = /[\p{Lu}f]$/u;

/** Lo más que se aparta de lo escrito la siguiente, en una fórmula; detrás de una palabra, «para n», puede ser un espacio encogido. */
export const loQueSeApartaEnFormula = (escrito: string): number =>
  /[.,]$/.test(escrito) ? 0 : /[VY𝑉𝑌]$/u.test(escrito) ? 300 : /\p{Ll}{3}$/u.test(escrito) ? 120 : 165;

/**
 * Lo más que se aparta una letra inclinada de la siguiente para no tocarla, en milésimas, en el salto que hay en cada sitio.
 * Donde también hay palabras, el espacio más estrecho mide 157, y en una fórmula, como «Vf», van todas apartadas.
 */
export function loQueSeAparta(pintado: Pintado, inclinada: Inclinada): (i: number) => number {
  if (!inclinada || inclinada === "de fórmulas") return () => 0;
  if (inclinada === "con signos") {
    return (i) => {
      const una = signoEn(pintado, i - 1);
      return /\p{Lu}$/u.test(una.normalize("NFKC")) ? loQueSeApartaEnFormula(una) : 0;
    };
  }
  // De cada espacio, un Mac dice que es también un tabulador y un salto.
  if (pintado.some((letra) => typeof letra === "object" && letra?.unicode.trim() === "")) return () => 0;
  const alternan = pintado.every((uno, i) =>
    typeof uno === "number" ? uno < -APENAS : i === 0 || typeof pintado[i - 1] === "number",
  );
  return (i) => {
    const una = signoEn(pintado, i - 1);
    const seApartaMucho = SE_APARTA_MUCHO.test(una);
    const seAparta = /\p{Ll}$/u.test(una) && (inclinada === "suelta" || signoEn(pintado, i + 1) === "f");
    if (!seApartaMucho && !seAparta) return 0;
    return !alternan ? 156 : seApartaMucho ? 250 : 166;
  };
}

/**
 * La letra que sigue a cada salto que hay dentro de una palabra. Si van casi todas con el suyo y los espacios llegan escritos, uno
 * pequeño no es otro: «Bui l d System» es «Build System».
 */
export function letraTrasElSalto(pintado: Pintado, escribeEspacios: boolean): (i: number) => string {
  const saltos = pintado.filter((uno) => typeof uno === "number").length;
  if (saltos < pintado.length / 3 || !escribeEspacios) return () => "";
  return (i) =>
    [i - 1, i + 1].every((lado) => /^\p{L}$/u.test(signoEn(pintado, lado))) ? signoEn(pintado, i + 1) : "";
}

/**
 * Writes a number as digits, letters or Roman numerals. The Roman table must stay in descending
 * order with its subtractive pairs, since the largest value that fits is taken first: 14 gives
 * «x», then «iv».
 */
const ROMANOS: readonly (readonly [number, string])[] = [
  [1000, "m"],
  [900, "cm"],
  [500, "d"],
  [400, "cd"],
  [100, "c"],
  [90, "xc"],
  [50, "l"],
  [40, "xl"],
  [10, "x"],
  [9, "ix"],
  [5, "v"],
  [4, "iv"],
  [1, "i"],
];

function enRomano(numero: number): string {
  let escrito = "";
  // The cap bounds the run of «m»; zero or less leaves the text empty.
  let resto = Math.min(numero, 3999);
  for (const [valor, letras] of ROMANOS) {
    while (resto >= valor) [escrito, resto] = [escrito + letras, resto - valor];
  }
  return escrito;
}

/** Detrás de la «z» va «aa» y luego «bb», como en Word. */
const enLetra = (numero: number) =>
  numero < 1 ? "" : String.fromCodePoint(97 + ((numero - 1) % 26)).repeat(Math.min(9, Math.ceil(numero / 26)));

export type FormaDeNumero = "cifras" | "letras" | "romanos";

export function escribirNumero(numero: number, forma: FormaDeNumero, enMayusculas = false): string {
  const escrito = forma === "letras" ? enLetra(numero) : forma === "romanos" ? enRomano(numero) : String(numero);
  return enMayusculas ? escrito.toUpperCase() : escrito;
}

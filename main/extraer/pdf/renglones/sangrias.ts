import { acabaLaFrase, FALTA_ALGO, RENGLON_DE_TEXTO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";
import { PUNTO } from "./puntosDeLista.ts";

/** La primera línea de un párrafo, más adentro que la de encima y que la que la sigue; la segunda de un «•» también lo va. */
function tieneSangria(linea: LineaDePdf, [anterior, siguiente]: readonly (LineaDePdf | undefined)[]): boolean {
  if (!anterior || !siguiente || !/^\P{Ll}/u.test(linea.texto)) return false;
  if (PUNTO.test(anterior.texto) || acabaLaFrase(linea)) return false;
  const sangrias = [anterior, siguiente].map(({ x }) => (linea.x - x) / linea.tam);
  const saltos = [anterior, siguiente].map(({ y }) => Math.abs(linea.y - y) / linea.tam);
  // Un trabajo se entrega a doble espacio, y sus renglones van todos igual de separados.
  const aDobleEspacio = Math.max(...saltos) < 2.6 && Math.abs(saltos[0]! - saltos[1]!) < 0.05;
  // El de encima puede ser otro párrafo, de un solo renglón.
  const esOtraIgual = Math.abs(sangrias[0]!) < 0.1 && /^\p{Ll}{2}/u.test(siguiente.texto);
  return (
    sangrias.slice(esOtraIgual ? 1 : 0).every((sangria) => sangria > 0.5 && sangria < 5) &&
    (esOtraIgual || Math.abs(sangrias[0]! - sangrias[1]!) < 0.2) &&
    (aDobleEspacio || Math.max(...saltos) < 1.6)
  );
}

/**
 * Sólo tiene sangría el primer renglón de un párrafo: lo que empieza más afuera que los dos de antes ya no es suyo, y lo que
 * empieza más adentro es otro, aunque no tenga más que ese renglón.
 */
function cambiaElMargen(anterior: LineaDePdf, linea: LineaDePdf, { texto, x, y }: LineaDePdf): boolean {
  const coinciden = (uno: number, otro: number) => Math.abs(uno - otro) < 0.1 * linea.tam;
  const estanLlenos = anterior.fin > linea.fin - 2 * linea.tam && anterior.y > linea.y && linea.y > y;
  if (!estanLlenos || /^\p{Ll}/u.test(texto)) return false;
  const sangria = (x - linea.x) / linea.tam;
  if (sangria < -0.5) return coinciden(anterior.x, linea.x);
  // El de antes puede ser el primero del suyo, con la misma sangría.
  const esDeParrafo = coinciden(anterior.x, linea.x) || coinciden(anterior.x, x);
  const vanIgual = Math.abs(anterior.y + y - 2 * linea.y) < 0.05 * linea.tam;
  const sigue = linea.texto.length > RENGLON_DE_TEXTO;
  return sangria > 0.9 && sangria < 3 && esDeParrafo && vanIgual && sigue;
}

/** A muchos párrafos les falta el punto. */
const acabaSinPunto = (linea: LineaDePdf, siguiente: LineaDePdf, tercera: LineaDePdf | undefined): boolean =>
  [linea, siguiente].every(({ texto }) => texto.length > RENGLON_DE_TEXTO) &&
  /^\p{Lu}/u.test(siguiente.texto) &&
  /^\p{Ll}/u.test(tercera?.texto ?? "") &&
  !FALTA_ALGO.test(linea.texto);

/** Si se ve que empieza otro párrafo por lo que entra o lo que sobresale su primer renglón. */
export function cambiaLaSangria(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, linea, siguiente, tercera] = [lineas[i - 1], lineas[i]!, lineas[i + 1]!, lineas[i + 2]];
  const acaba = acabaLaFrase(linea);
  return (
    ((acaba || acabaSinPunto(linea, siguiente, tercera)) && tieneSangria(siguiente, [linea, tercera])) ||
    (acaba && anterior !== undefined && cambiaElMargen(anterior, linea, siguiente))
  );
}

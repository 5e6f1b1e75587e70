import { acabaLaFrase, RENGLON_DE_TEXTO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";

/** «Discreto:», o «chn:», en negrita, es el siguiente de una lista de definiciones, o de lo que recibe una función; y «rosa, -ae:». */
export function empiezaPorSuNombre({ texto, piezas: [nombre, otra] = [] }: LineaDePdf): boolean {
  if (!nombre?.negrita) return false;
  const letras = nombre.texto.trim().replace(/:$/, "").length;
  const esTodoElNombre = !otra?.negrita && texto.indexOf(":") === letras && /^\p{L}[^.]{1,40}$/u.test(nombre.texto);
  return esTodoElNombre || /^(?:\p{Lu}[^:.]{2,40}|[a-z]\w{0,20}):(?: |$)/u.test(texto);
}

/** «1921 Desastre de Annual», con su término en negrita, o alineados por el final, que es donde empieza lo que los explica. */
function sonDefiniciones(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  if (!acabaLaFrase(linea) || linea.y <= siguiente.y || !/^[\p{Lu}\d]/u.test(siguiente.texto)) return false;
  const tieneTermino = ({ piezas: [termino, ...resto] = [] }: LineaDePdf) =>
    termino?.negrita && resto.some(({ negrita, texto }) => !negrita && /\p{L}{3}/u.test(texto));
  const empiezanDistinto = (tres: readonly LineaDePdf[]) =>
    new Set(tres.map(({ x }) => Math.round((5 * x) / linea.tam))).size === 3 &&
    tres.every(({ texto }) => /^\p{Lu}\p{Ll}/u.test(texto)) &&
    Math.abs(tres[0]!.y + tres[2]!.y - 2 * tres[1]!.y) < 0.1 * linea.tam;
  return (
    [linea, siguiente].every(tieneTermino) || [i - 1, i].some((j) => j >= 0 && empiezanDistinto(lineas.slice(j, j + 3)))
  );
}

/** «setFN float», más afuera que lo que explica cada cosa: una explicación acaba en el término siguiente, aunque no lleve punto. */
function vaEntreTerminos(lineas: readonly LineaDePdf[], i: number): boolean {
  const [antes, linea, termino, explicacion] = [lineas[i - 1], lineas[i]!, lineas[i + 1]!, lineas[i + 2]];
  if (!antes || !explicacion || linea.x < termino.x + 1.5 * linea.tam) return false;
  const coinciden = (una: LineaDePdf, otra: LineaDePdf) => Math.abs(una.x - otra.x) < 0.1 * linea.tam;
  // El último renglón de un párrafo sin sangrar también es corto, pero acaba su frase.
  const esTermino = (una: LineaDePdf) => una.texto.length < RENGLON_DE_TEXTO && !/\p{P}$/u.test(una.texto);
  const bajan = antes.y >= linea.y && linea.y > termino.y && termino.y >= explicacion.y;
  return bajan && [antes, termino].every(esTermino) && coinciden(antes, termino) && coinciden(linea, explicacion);
}

/** En una lista de definiciones, lo que sigue a cada término va debajo de su explicación, y no del término. */
const cuelga = (linea: LineaDePdf | undefined, termino: LineaDePdf): boolean =>
  linea !== undefined &&
  /^\p{Lu}/u.test(termino.texto) &&
  /^\p{Ll}{2}/u.test(linea.texto) &&
  linea.x > termino.x + 2 * termino.tam &&
  linea.x < (termino.x + termino.fin) / 2 &&
  termino.y > linea.y &&
  termino.y - linea.y < 1.6 * linea.tam;

/** En una lista de definiciones, cada término empieza su renglón. */
export function empiezaOtraDefinicion(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  return (
    [linea, siguiente].every(empiezaPorSuNombre) ||
    sonDefiniciones(lineas, i) ||
    (acabaLaFrase(linea) && cuelga(lineas[i + 2], siguiente)) ||
    vaEntreTerminos(lineas, i)
  );
}

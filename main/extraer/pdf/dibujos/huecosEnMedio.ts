import type { Trozo } from "../trozo.ts";
import { esSuLado } from "./huecosDelante.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "./trazados.ts";

/** Lo menos que mide la raya, lo que cuelga de su renglón y el espacio que la separa de cada palabra, en letras. */
const LARGO = 2;
const CUELGA = 0.65;
const ESPACIO = 0.45;

/** El de la pregunta que empieza por su raya. */
const SU_NUMERO = /^\s*\d{1,2}[.)]\s*$/;

/**
 * Una página web pinta todas las rayas antes que las letras, y las de rellenar quedan más abajo que un subrayado: «El ____ vuela»
 * se conoce porque la raya llena justo el hueco de la frase, o empieza o acaba su renglón sin subrayar nada.
 */
export function ponerHuecosEnMedio<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  if (rayas.length > RAYAS_DE_UNA_PAGINA) return trozos;
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => arriba - abajo < 1.5 && fin - x > 10);
  const escritos = trozos.filter(({ str }) => str.trim());
  const vecinos = new Map(escritos.map((trozo, i) => [trozo, [escritos[i - 1], escritos[i + 1]] as const]));
  const buscar = (antes?: Trozo, detras?: Trozo): Raya | undefined => {
    const raya = dejanHueco(antes, detras) && tumbadas.find((una) => llenaElHueco(una, antes, detras));
    if (!raya || rayas.some((otra) => esSuLado(otra, raya) || laSigue(otra, raya))) return undefined;
    return (antes && detras) || !escritos.some((otro) => esSuyo(otro, raya)) ? raya : undefined;
  };
  return trozos.flatMap((trozo) => {
    const suyos = vecinos.get(trozo);
    if (!suyos) return [trozo];
    const [anterior, siguiente] = suyos.map((otro) => (otro?.transform[5] === trozo.transform[5] ? otro : undefined));
    const delante = anterior && !SU_NUMERO.test(anterior.str) ? undefined : buscar(undefined, trozo);
    // «1. small ↔ ____» puede tener a su lado, en otra columna, «2. new ↔ ____».
    const detras = buscar(trozo, siguiente) ?? (siguiente && buscar(trozo));
    return [
      ...(delante ? [escribir(delante, trozo)] : []),
      trozo,
      ...(detras ? [escribir(detras, trozo, siguiente)] : []),
    ];
  });
}

/** Entre la raya y un punto no hay espacio. */
function escribir<T extends Trozo>({ x, fin }: Raya, trozo: T, siguiente?: Trozo): T {
  const vaPegado = /^\s*[.,;:?!]/.test(siguiente?.str ?? "");
  return {
    ...trozo,
    str: vaPegado ? " ____" : " ____ ",
    width: (vaPegado ? siguiente!.transform[4]! : fin) - x,
    transform: trozo.transform.with(4, x),
  };
}

/** Lo escrito encima de una raya, que entonces lo subraya, y lo que cabe justo debajo, que es el denominador de su fracción. */
function esSuyo({ width, transform: [, , , tam = 0, suX = 0, y = 0] }: Trozo, { x, fin, abajo }: Raya): boolean {
  if (Math.abs(y - abajo) > tam) return false;
  return y - abajo > -0.5 * tam ? suX < fin && suX + width > x : suX > x && suX + width < fin;
}

/** Debajo de una celda vacía hay otra raya igual a cada lado, la de las celdas vecinas. */
const laSigue = (otra: Raya, { x, fin, abajo }: Raya): boolean =>
  Math.abs(otra.abajo - abajo) < 0.5 && Math.min(Math.abs(otra.fin - x), Math.abs(otra.x - fin)) < 0.5;

const dejanHueco = (antes?: Trozo, detras?: Trozo): boolean =>
  (!antes || /[\p{L}\d=+−×÷→↔)-][,;:]?\s*$/u.test(antes.str)) &&
  (!detras || /^\s*[\p{L}\d=+−×÷.,;:?!)-]/u.test(detras.str)) &&
  (!antes || !detras || detras.transform[4]! - antes.transform[4]! - antes.width > LARGO * antes.transform[3]!);

function llenaElHueco({ x, fin, abajo }: Raya, antes?: Trozo, detras?: Trozo): boolean {
  const [, , , tam = 0, , y = 0] = (antes ?? detras)!.transform;
  const cabe = (hueco: number) => hueco > -0.1 * tam && hueco < ESPACIO * tam;
  const cuelga = (y - abajo) / tam;
  return (
    fin - x > LARGO * tam &&
    cuelga > -0.05 &&
    cuelga < CUELGA &&
    (!antes || cabe(x - antes.transform[4]! - antes.width)) &&
    (!detras || cabe(detras.transform[4]! - fin)) &&
    (antes !== undefined || !esSangria(fin - x, detras!))
  );
}

/** Sphinx subraya las de un programa, «return 0;», con una raya que no se ve: mide un número justo de letras. */
function esSangria(largo: number, { str, width }: Trozo): boolean {
  const letras = (largo * str.length) / width;
  return Math.abs(letras - Math.round(letras)) < 0.02;
}

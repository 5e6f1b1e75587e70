import type { Contenido, Matriz } from "../giro.ts";

interface Puesto {
  readonly str: string;
  readonly transform: Matriz;
}

const UN_SIGNO = /^\s*\p{Sm}\s*$/u;

const estaDerecho = ({ transform: [a, b] }: Puesto): boolean => a > 0 && Math.abs(b) < 0.1 * a;

const estaAlLado = (una: Puesto, otra: Puesto): boolean => {
  const [, , , tam, x, y] = una.transform;
  return Math.abs(otra.transform[4] - x) < 3 * tam && Math.abs(otra.transform[5] - y) < tam;
};

/**
 * Si en un renglón derecho hay signos puestos del revés o de lado. Así se escribe el que falta en una fuente, «∇» con una «∆»
 * o «⩾» con un «>» y una raya torcida, y lo que se lee es el otro.
 */
export function haySignosGirados(contenido: Contenido): boolean {
  let anterior: Puesto | undefined;
  for (const uno of contenido) {
    if (!("str" in uno) || uno.str.trim() === "") continue;
    const trozo = { str: uno.str, transform: uno.transform as unknown as Matriz };
    const estaGirado = !estaDerecho(trozo) && UN_SIGNO.test(trozo.str);
    // Los de un rótulo escrito de lado van detrás de sus letras, tan giradas como ellos.
    if (!estaGirado) anterior = trozo;
    else if (anterior && estaDerecho(anterior) && estaAlLado(anterior, trozo)) return true;
  }
  return false;
}

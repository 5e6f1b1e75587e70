import type { Trozo } from "../trozo.ts";

/** Un «=» es de las ecuaciones de un sistema. */
const VALOR = /^[^\p{L}=]{0,3}\d[^\p{L}=]{0,9}$/u;
const BARRAS = 3;

/**
 * Hay programas que pintan los nombres de las barras de un gráfico y luego sus valores de atrás adelante. Cada uno está a
 * la altura de su nombre, o encima de él si las barras van de pie: se lee con él.
 */
export function ponerValoresDeBarras<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const escritos = trozos.filter(({ str }) => str.trim());
  const sitios = escritos.map(({ width, transform: [, , , tam = 0, x = 0, y = 0] }) => ({ x, fin: x + width, y, tam }));
  const puestos = new Map<T, readonly T[]>();
  const esSuyo = (nombre: number, valor: number, esElUltimo: boolean, dePie: boolean): boolean => {
    const [uno, otro, siguiente] = [sitios[nombre], sitios[valor], sitios[nombre + 1]!];
    const textos = [nombre, valor].map((cual) => escritos[cual]?.str.trim() ?? "");
    // Los números de unos puntos unidos no son los valores de otros.
    if (!uno || !otro || !VALOR.test(textos[1]!) || !/[\p{L}%.,]/u.test(textos.join(""))) return false;
    if (dePie) {
      const desvio = Math.abs(uno.x + uno.fin - otro.x - otro.fin) / 2;
      return desvio < 0.2 * otro.tam && otro.y > uno.y + uno.tam && (esElUltimo || uno.fin < siguiente.x);
    }
    const desvio = Math.abs(uno.y - otro.y + (uno.tam - otro.tam) / 3);
    return desvio < 0.2 * otro.tam && otro.x > uno.fin && (esElUltimo || uno.y > siguiente.y + uno.tam);
  };
  for (const [i, { y }] of sitios.entries()) {
    // Entre los nombres y los valores pueden ir los números del eje, que están en un renglón.
    const trasElEje = sitios.findIndex((sitio, j) => j > i && sitio.y !== y);
    for (const [primero, dePie] of [
      [i, true],
      [i, false],
      [trasElEje, false],
    ] as const) {
      let cuantos = 0;
      while (esSuyo(i - 1 - cuantos, primero + cuantos, cuantos === 0, dePie)) cuantos += 1;
      for (let j = 0; cuantos >= BARRAS && j < cuantos; j++) {
        const [nombre, valor] = [escritos[i - 1 - j]!, escritos[primero + j]!];
        puestos.set(nombre, [{ ...nombre, str: `${nombre.str.trim()}: ${valor.str.trim()}` }]).set(valor, []);
      }
    }
  }
  return puestos.size === 0 ? trozos : trozos.flatMap((trozo) => puestos.get(trozo) ?? [trozo]);
}

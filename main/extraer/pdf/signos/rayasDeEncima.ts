import type { Matriz } from "../giro.ts";

interface RayaPintada {
  readonly x: number;
  readonly fin: number;
  readonly abajo: number;
  readonly hueco?: number;
  cubre?: boolean;
}

/** Lo que se aparta como mucho de una raya lo que cubre, en letras: más allá es de otro renglón. */
const LEJOS_DE_SU_RAYA = 5;

/** La raya de encima de «A∪B» y la de una raíz se pintan antes que lo que cubren, que empieza y acaba donde ella. */
export class RayasDeEncima {
  /** Las rayas tumbadas que se han pintado desde la última letra. */
  readonly recientes: RayaPintada[] = [];
  /** Las rayas debajo de las que se está escribiendo: en «A̅ + B̅», negado todo, la de fuera y la de cada letra. */
  #cubren: readonly RayaPintada[] = [];

  /** Si la letra que se pinta es la primera que cubre una, o la que sigue a la última. */
  cruza([, , , tam, x, y]: Matriz): boolean {
    const nuevas = this.recientes.splice(0);
    if (nuevas.length === 0 && this.#cubren.length === 0) return false;
    const sube = ({ abajo }: RayaPintada) => (abajo - y) / tam;
    const estaDebajo = (raya: RayaPintada) => sube(raya) > 0.3 && sube(raya) < 2;
    const empiezan = nuevas.filter((raya) => estaDebajo(raya) && Math.abs(x - raya.x) < 1);
    for (const raya of empiezan) {
      // La de un quebrado se pinta detrás de su numerador, que acaba dentro de ella.
      const { hueco = -1 } = raya;
      raya.cubre = hueco > -0.5 || hueco < raya.x - raya.fin - 1;
    }
    const acaban = this.#cubren.filter(({ fin }) => x >= fin - 0.5);
    const siguen = this.#cubren.filter((raya) => !acaban.includes(raya) && Math.abs(sube(raya)) < LEJOS_DE_SU_RAYA);
    this.#cubren = [...siguen, ...empiezan];
    return empiezan.length > 0 || acaban.some(estaDebajo);
  }
}

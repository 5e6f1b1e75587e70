import { cuartaParteDelTope } from "../tarjetas/index.ts";

/** Las que vencen hoy y aún no se han visto: las propias, las de cursos cerrados y las nuevas. */
export interface Vencidas {
  readonly vencen: number;
  readonly deCerrados: number;
  readonly nuevas: number;
}

/** Tarjetas distintas contestadas hoy, con cuántas se estrenaban y cuántas eran de cursos cerrados. */
export interface Hechas {
  readonly total: number;
  readonly nuevas: number;
  readonly deCerrados: number;
}

/**
 * Cuántas de cada clase salen hoy: lo que está a punto de olvidarse va primero, y las de cursos cerrados y las nuevas
 * ocupan el hueco que quede, cada una hasta la cuarta parte del día.
 */
export function repartirElTope(hay: Vencidas, tope: number, hechas: Hechas): Vencidas {
  if (tope <= 0) return { vencen: 0, deCerrados: 0, nuevas: 0 };
  const cuarta = cuartaParteDelTope(tope);
  let hueco = Math.max(0, tope - hechas.total);
  const sacar = (cuantas: number, cupo: number) => {
    const salen = Math.min(cuantas, hueco, Math.max(0, cupo));
    hueco -= salen;
    return salen;
  };
  return {
    vencen: sacar(hay.vencen, tope),
    deCerrados: sacar(hay.deCerrados, cuarta - hechas.deCerrados),
    nuevas: sacar(hay.nuevas, cuarta - hechas.nuevas),
  };
}

export const sumarVencidas = ({ vencen, deCerrados, nuevas }: Vencidas): number => vencen + deCerrados + nuevas;

/** Reparte las segundas entre las primeras, de manera uniforme. */
export function intercalar<T>(primeras: readonly T[], segundas: readonly T[]): T[] {
  if (primeras.length === 0) return [...segundas];
  const mezcla: T[] = [];
  let puestas = 0;
  primeras.forEach((una, i) => {
    const tocan = Math.floor(((i + 1) * segundas.length) / primeras.length);
    mezcla.push(una, ...segundas.slice(puestas, tocan));
    puestas = tocan;
  });
  return mezcla;
}

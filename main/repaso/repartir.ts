import { cuartaParteDelTope } from "../../comun/memoria.ts";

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

const TOPES = ["diario", "nuevas", "cerrados"] as const;
type Tope = (typeof TOPES)[number];

/** Un tope que hoy deja tarjetas fuera, con cuántas permite en todo el día. */
export interface TopeQueLimita {
  readonly que: Tope;
  readonly tope: number;
}

/**
 * Cuántas de cada clase salen hoy: lo que está a punto de olvidarse va primero, y las de cursos cerrados y las nuevas
 * ocupan el hueco que quede, cada una hasta la cuarta parte del día.
 */
export function repartirElTope(
  hay: Vencidas,
  tope: number,
  hechas: Hechas,
): { readonly salen: Vencidas; readonly limitan: readonly TopeQueLimita[] } {
  if (tope <= 0) return { salen: { vencen: 0, deCerrados: 0, nuevas: 0 }, limitan: [] };
  const cuarta = cuartaParteDelTope(tope);
  const limitan = new Set<Tope>();
  let hueco = Math.max(0, tope - hechas.total);
  const sacar = (cuantas: number, cupo: number, suTope: Tope) => {
    const salen = Math.min(cuantas, hueco, Math.max(0, cupo));
    if (salen < cuantas) limitan.add(hueco <= cupo ? "diario" : suTope);
    hueco -= salen;
    return salen;
  };
  const salen = {
    vencen: sacar(hay.vencen, Infinity, "diario"),
    deCerrados: sacar(hay.deCerrados, cuarta - hechas.deCerrados, "cerrados"),
    nuevas: sacar(hay.nuevas, cuarta - hechas.nuevas, "nuevas"),
  };
  const conSuCifra = (que: Tope) => ({ que, tope: que === "diario" ? tope : cuarta });
  return { salen, limitan: TOPES.filter((que) => limitan.has(que)).map(conSuCifra) };
}

export const sumarVencidas = ({ vencen, deCerrados, nuevas }: Vencidas): number => vencen + deCerrados + nuevas;

/**
 * Cada tarjeta de una palabra enseña la respuesta de la siguiente, y nacen todas seguidas: aquí sale una de cada palabra
 * antes de volver a la primera. Las que no son de ninguna se quedan en su orden.
 */
export function alternarPalabras<T extends { readonly vocabulario_id: number | null }>(tarjetas: readonly T[]): T[] {
  const palabras = [...Map.groupBy(tarjetas, (una) => una.vocabulario_id ?? una).values()];
  const vueltas = palabras.reduce((mas, { length }) => Math.max(mas, length), 0);
  return Array.from({ length: vueltas }, (_nada, vuelta) => palabras.flatMap((suyas) => suyas[vuelta] ?? [])).flat();
}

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

import type { Raya } from "../dibujos/trazados.ts";
import { centroDe } from "./celdasPegadas.ts";
import { buscarColumnas, estanAlineados } from "./entreRayas.ts";
import type { Columna } from "./filas.ts";
import type { CeldaConRayas } from "./rejas.ts";
import { type Banda, enColumna, entre, type Renglon, type Tramo } from "./renglonesDeTabla.ts";

/** Un rótulo solo encima de los nombres de las columnas es el título de la tabla, si no es el principio de uno de ellos. */
export function sinTitulo(cabecera: Banda): Banda {
  const [titulo, siguiente] = cabecera.renglones;
  const [suyo, otro] = titulo!.tramos;
  // Un nombre de dos renglones centrado en alto sigue debajo de los de uno, con la misma letra.
  const esDeUno = cabecera.renglones
    .slice(1)
    .some(({ tramos, letra }) => letra === titulo!.letra && tramos.some((uno) => estanAlineados(uno, suyo!, 1)));
  const vaEncimaDeVarios = siguiente && enColumna(siguiente, suyo!).length > 1;
  if (!siguiente || otro || (esDeUno && !vaEncimaDeVarios)) return cabecera;
  return { ...cabecera, arriba: entre(titulo!, siguiente), renglones: cabecera.renglones.slice(1) };
}

/** «Antes», con su raya debajo, encima de «Media» y «Desviación»: no dice dónde están las columnas. */
const estaAgrupando = (tramo: Tramo, { y }: Renglon, { bajoGrupos = [] }: Banda) =>
  bajoGrupos.some((raya) => y > raya.abajo && tramo.x < raya.fin && tramo.fin > raya.x);

export const sinGrupos = (cabecera: Banda): Banda => ({
  ...cabecera,
  renglones: cabecera.renglones.flatMap((renglon) => {
    const tramos = renglon.tramos.filter((tramo) => !estaAgrupando(tramo, renglon, cabecera));
    return tramos[0] ? [{ ...renglon, tramos }] : [];
  }),
});

/**
 * «Antes», sin raya debajo, es de «Media» y de «Moda» si va justo en medio de las dos; el título de la tabla va en medio de
 * todas.
 */
export function ponerRayasDeGrupos(cabecera: Banda, cuerpo: readonly Banda[]): Banda {
  const [grupos, ...nombres] = cabecera.renglones;
  if (cabecera.bajoGrupos?.[0] || !nombres[0]) return cabecera;
  const columnas = buscarColumnas([nombres, ...cuerpo.map(({ renglones }) => renglones)].flat());
  if (!columnas[0]) return cabecera;
  const abajo = entre(grupos!, nombres[0]);
  const bajoGrupos = grupos!.tramos.flatMap((tramo) => {
    const suyas = columnasBajo(tramo, columnas, nombres[0]!.tam);
    return suyas ? [{ ...suyas, abajo, arriba: abajo }] : [];
  });
  return bajoGrupos.length === grupos!.tramos.length ? { ...cabecera, bajoGrupos } : cabecera;
}

function columnasBajo(tramo: Tramo, columnas: readonly Columna[], tam: number): Columna | undefined {
  const lejosDe = (suyas: Columna) => Math.abs(centroDe(suyas) - centroDe(tramo));
  const deTodas = { x: columnas[0]!.x, fin: columnas.at(-1)!.fin };
  if ([deTodas, ...columnas].some((suyas) => lejosDe(suyas) < 0.1 * tam)) return undefined;
  const [suyas] = columnas
    .flatMap(({ x }, desde) => columnas.slice(desde + 1).map(({ fin }) => ({ x, fin })))
    .filter(({ x, fin }) => x < tramo.x && fin > tramo.fin)
    .toSorted((unas, otras) => lejosDe(unas) - lejosDe(otras));
  return suyas && lejosDe(suyas) < 0.1 * tam ? suyas : undefined;
}

/** Word pinta de una vez la de dos grupos seguidos: «Antes» y «Después» van cada uno en medio de sus columnas. */
function unaPorGrupo(raya: Raya, nombres: readonly Tramo[], columnas: readonly Raya[]): Raya[] {
  let { x } = raya;
  return nombres.map((nombre, i) => {
    const siguiente = nombres[i + 1];
    const lejosDe = (lado: number) => Math.abs((x + lado - nombre.x - nombre.fin) / 2);
    const lados = columnas.flatMap(({ fin }) => (siguiente && fin > nombre.fin && fin < siguiente.x ? [fin] : []));
    const fin = lados.toSorted((a, b) => lejosDe(a) - lejosDe(b))[0] ?? raya.fin;
    const suya = { ...raya, x, fin };
    x = fin;
    return suya;
  });
}

/** La cabecera en dos filas: la de los grupos, con los nombres que no tienen, y la de los nombres de cada uno. */
export function conGrupos(
  deCabecera: readonly CeldaConRayas[],
  { renglones, bajoGrupos = [] }: Banda,
): CeldaConRayas[] {
  const rayas = bajoGrupos.flatMap((raya) => {
    const nombres = renglones.findLast((renglon) => renglon.y > raya.abajo && enColumna(renglon, raya).length > 0);
    return nombres ? unaPorGrupo(raya, enColumna(nombres, raya), deCabecera) : [raya];
  });
  const [raya] = rayas;
  if (!raya) return [...deCabecera];
  const grupos = rayas.flatMap(({ x, fin }): CeldaConRayas[] => {
    const suyas = deCabecera.filter((celda) => (celda.x + celda.fin) / 2 > x && (celda.x + celda.fin) / 2 < fin);
    const [primera, ultima] = [suyas[0], suyas.at(-1)];
    return primera && ultima ? [{ ...primera, fin: ultima.fin, ancho: suyas.length, abajo: raya.abajo }] : [];
  });
  const sueltas = deCabecera.map((celda): CeldaConRayas => {
    const tieneGrupo = grupos.some(({ columna, ancho }) => celda.columna >= columna && celda.columna < columna + ancho);
    return tieneGrupo ? { ...celda, fila: 1, arriba: raya.abajo } : { ...celda, alto: 2 };
  });
  return [...grupos, ...sueltas];
}

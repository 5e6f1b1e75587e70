import { conGrupos, ponerRayasDeGrupos, sinGrupos, sinTitulo } from "./cabecera.ts";
import { valeParaTodas } from "./columnas.ts";
import { columnasConNombre } from "./columnasDeHuecos.ts";
import { estanAlineados, llevaUnaCosa } from "./entreRayas.ts";
import type { Columna } from "./filas.ts";
import { leerGrupos } from "./filasDeHuecos.ts";
import { agruparPorNombre, type Grupo, sitioEnGrupo } from "./nombresDeVarias.ts";
import { juntarCeldas, ladoQueCruzan, recortarHasta } from "./rayasEntreFilas.ts";
import type { CeldaConRayas, Reja } from "./rejas.ts";
import { type Banda, cruza, escritoEn, type Renglon } from "./renglonesDeTabla.ts";

export function comoReja(bandas: readonly Banda[]): Reja | null {
  const [conSusGrupos, ...cuerpo] = sinElTitulo(bandas);
  // «Ciudad | Provincia» y, debajo, una frase sola: son los rótulos de un impreso.
  if (cuerpo.length === 1 && llevaUnaCosa(cuerpo[0]!)) return null;
  const { bajoGrupos = [] } = conSusGrupos;
  const nombres = bajoGrupos[0] ? sinGrupos(conSusGrupos) : conSusGrupos;
  const lado = ladoQueCruzan(nombres, cuerpo);
  const cabecera = lado === undefined ? nombres : recortarHasta(lado, nombres);
  const columnas = columnasConNombre(cabecera, cuerpo);
  const grupos = columnas && leerGrupos(cabecera, cuerpo, columnas);
  if (!grupos) return null;
  const primeras = bajoGrupos[0] ? null : sinCabecera(cabecera, grupos, columnas);
  const conCabecera = [...(primeras ?? [{ filas: [cabecera], comunes: [] }]), ...grupos];
  const [deArriba, ...demas] = ponerCeldas(conCabecera, columnas, [cabecera, ...cuerpo]);
  const cual = columnas.findIndex((columna) => columna.x >= (lado ?? Infinity));
  const deCabecera = cual > 0 ? juntarCeldas(deArriba!, cual) : deArriba!;
  // Los grupos son otra fila, encima de la de los nombres.
  const debajo = bajoGrupos[0] ? demas.flat().map((celda) => ({ ...celda, fila: celda.fila + 1 })) : demas.flat();
  const celdas = [...conGrupos(deCabecera, conSusGrupos), ...debajo];
  const { x, fin, arriba } = cabecera;
  return { x, fin, arriba, abajo: cuerpo.at(-1)!.abajo, celdas, conHuecos: true };
}

/** La cabecera, con las rayas de sus grupos, y lo de debajo. */
function sinElTitulo(bandas: readonly Banda[]): [Banda, ...Banda[]] {
  const llevaTitulo = bandas.length > 2 && llevaUnaCosa(bandas[0]!) && !nombraLaSegunda(bandas[0]!, bandas[1]!);
  const [deArriba, ...cuerpo] = llevaTitulo ? bandas.slice(1) : bandas;
  const conTitulo = ponerRayasDeGrupos(deArriba!, cuerpo);
  return [conTitulo.bajoGrupos?.[0] ? conTitulo : ponerRayasDeGrupos(sinTitulo(conTitulo), cuerpo), ...cuerpo];
}

/** « | Créditos» y, debajo, «Redes | 6»: la columna de los nombres no lleva el suyo. */
const nombraLaSegunda = ({ renglones: [titulo] }: Banda, { renglones: [fila] }: Banda): boolean => {
  const [nombre, ...datos] = fila!.tramos;
  const [suyo] = titulo!.tramos;
  return datos.length === 1 && suyo!.x > nombre!.fin && estanAlineados(suyo!, datos[0]!, 1);
};

/** Las celdas de cada fila, que llegan hasta la mitad del hueco que las separa. */
function ponerCeldas(
  grupos: readonly Grupo[],
  columnas: readonly Columna[],
  bandas: readonly Banda[],
): CeldaConRayas[][] {
  const [{ x, fin }] = bandas as [Banda];
  const renglones = bandas.flatMap((banda) => banda.renglones);
  const lados = [x, ...columnas.slice(1).map((columna, i) => (columna.x + columnas[i]!.fin) / 2), fin];
  const deGrupo = grupos.flatMap((grupo) => grupo.filas.map((_, i) => ({ grupo, i })));
  return deGrupo.map(({ grupo, i }, fila) => {
    const { arriba, abajo } = grupo.filas[i]!;
    const comparte = grupo.comunes.some(({ desde, hasta }) => i >= desde && i < hasta);
    const laDeTodas = comparte ? Infinity : dondeEmpiezaLaDeTodas(grupo.filas[i]!, columnas, renglones);
    return columnas.flatMap((columna, cual): CeldaConRayas[] => {
      const sitio = cual < laDeTodas ? sitioEnGrupo(grupo, columna, i) : { arriba, abajo, alto: 1 };
      if (cual > laDeTodas || !sitio) return [];
      const ancho = cual === laDeTodas ? columnas.length - cual : 1;
      return [{ ...sitio, fila, columna: cual, ancho, x: lados[cual]!, fin: lados[cual + ancho]! }];
    });
  });
}

/**
 * «Mamíferos», en medio de «perro» y «gato», encima de «Aves», en medio de «gallo» y «pato»: la tabla no lleva cabecera, y lo
 * de arriba son también varias filas. «Masa», encima de «(kg)», es un nombre.
 */
function sinCabecera(cabecera: Banda, grupos: readonly Grupo[], columnas: readonly Columna[]): Grupo[] | null {
  const [{ letra }] = cabecera.renglones as [Renglon];
  const sonComoElla = grupos.some(({ filas, comunes }) => {
    return filas.length > 1 && comunes.length > 0 && filas.every(({ renglones }) => renglones[0]!.letra === letra);
  });
  const llevaUnidades = cabecera.renglones.some(({ tramos }) => tramos.some(({ texto }) => /^\s*[([]/.test(texto)));
  const noEsCabecera = sonComoElla && !llevaUnidades && !columnas.some((una) => nombraCifras(una, cabecera, grupos));
  const suyos = noEsCabecera ? agruparPorNombre(cabecera, columnas) : null;
  return suyos?.every(({ filas }) => filas.length > 1) ? suyos : null;
}

/** «MASA» y, debajo, «TOTAL», encima de «12» y «13». */
function nombraCifras(columna: Columna, cabecera: Banda, grupos: readonly Grupo[]): boolean {
  const escritoPor = (bandas: readonly Banda[]) =>
    bandas.flatMap(({ renglones }) => renglones.map((renglon) => escritoEn(renglon, columna)?.texto ?? "")).join("");
  const datos = escritoPor(grupos.flatMap(({ filas }) => filas));
  return /^\P{L}+$/u.test(datos) && /\p{L}/u.test(escritoPor([cabecera]));
}

/** «11:15 | Recreo», en medio de todos los días, o el título de unas filas: los márgenes de las columnas son iguales. */
function dondeEmpiezaLaDeTodas(
  { x, fin, renglones: [renglon, otro] }: Banda,
  columnas: readonly Columna[],
  renglones: readonly Renglon[],
): number {
  const [primera, segunda, sobra] = renglon!.tramos;
  const desde = segunda ? 1 : 0;
  if (otro || sobra || (segunda && primera!.fin > columnas[1]!.x)) return Infinity;
  // El título de unas filas, que no cabe en la primera.
  if (!segunda && cruza(renglon!, columnas)) return 0;
  const suyas = columnas.slice(desde);
  const hastaLaRaya = { ...suyas.at(-1)!, fin: fin - columnas[0]!.x + x };
  const escritas = renglones.flatMap(({ tramos }) => tramos);
  const valeParaEllas = [suyas, suyas.with(-1, hastaLaRaya)].some((unas) => {
    return valeParaTodas(segunda ?? primera!, unas, escritas, renglon!.tam);
  });
  return valeParaEllas ? desde : Infinity;
}

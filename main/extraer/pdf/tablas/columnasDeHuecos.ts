import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import { centroDe } from "./celdasPegadas.ts";
import { buscarColumnas } from "./entreRayas.ts";
import type { Columna } from "./filas.ts";
import { RENGLONES_DE_CABECERA } from "./filasConRayas.ts";
import { type Banda, cruza, enColumna, escritoEn, type Renglon } from "./renglonesDeTabla.ts";

/** Las columnas de una tabla sin rayas de pie, o nada si sus huecos no las separan, o a alguna le falta el nombre. */
export function columnasConNombre(cabecera: Banda, cuerpo: readonly Banda[]): Columna[] | null {
  const renglones = [cabecera, ...cuerpo].flatMap((banda) => banda.renglones);
  const porRellenar = estaPorRellenar(cabecera, cuerpo);
  const seguidas = conLasDeEnMedio(buscarColumnas(renglones, porRellenar), cabecera, cuerpo);
  const columnas = juntarEstiradas(seguidas, cabecera, renglones);
  // La primera puede no llevarlo.
  const tienenNombre = columnas.slice(1).every((una) => cabecera.renglones.some((r) => enColumna(r, una).length > 0));
  const estanClaras =
    columnas.length > 1 &&
    tienenNombre &&
    cabecera.renglones.length <= RENGLONES_DE_CABECERA &&
    !cabecera.renglones.some((renglon) => cruza(renglon, columnas)) &&
    !cuerpo.some((banda) =>
      banda.renglones.some((uno, i) => cruza(uno, columnas) && !esDeUnGrupo(banda, i, columnas)),
    ) &&
    !columnas.some((una) => sonVarias(una, cabecera, renglones)) &&
    (porRellenar || !columnas.some((una) => estaEncimaDeVarias(una, cabecera, renglones)));
  return estanClaras ? columnas : null;
}

/** «Panel A: primer curso», solo en su renglón, es el título de las filas que lleva debajo, y pasa por encima de varias columnas. */
export function esDeUnGrupo({ renglones }: Banda, i: number, columnas: readonly Columna[]): boolean {
  const [renglon, debajo] = [renglones[i]!, renglones[i + 1]];
  const [titulo, otro] = renglon.tramos;
  const { x } = columnas[0]!;
  const cerca = 0.1 * renglon.tam;
  // El de unas cifras puede ir en medio de ellas, sin contar sus nombres.
  const deCifras = { x: columnas[1]!.x, fin: columnas.at(-1)!.fin };
  return (
    !otro &&
    cruza(renglon, columnas) &&
    (Math.abs(titulo!.x - x) < cerca ||
      columnas.some(({ fin }) => Math.abs(centroDe({ x, fin }) - centroDe(titulo!)) < cerca) ||
      Math.abs(centroDe(deCifras) - centroDe(titulo!)) < 0.7 * renglon.tam) &&
    /^\s*[\p{Lu}\d]/u.test(titulo!.texto) &&
    (debajo?.tramos.length ?? 0) > 1 &&
    (i === 0 || renglones[i - 1]!.tramos.length > 1)
  );
}

/**
 * Si todas las demás celdas de su fila tienen dos renglones, lo de una columna centrada en alto va siempre solo en el suyo; pero
 * su nombre está encima.
 */
function conLasDeEnMedio(columnas: readonly Columna[], cabecera: Banda, cuerpo: readonly Banda[]): readonly Columna[] {
  return columnas.flatMap((columna, i) => {
    const siguiente = columnas[i + 1];
    const [nombre, datos] = [[cabecera], cuerpo].map((bandas) =>
      bandas.flatMap(({ renglones }) =>
        renglones.flatMap(({ tramos: [uno, otro], tam }) => {
          const hueco = HUECO_DE_COLUMNA * tam;
          const vaEnMedio = uno && !otro && uno.x > columna.fin + hueco && uno.fin + hueco < (siguiente?.x ?? 0);
          return vaEnMedio ? [uno] : [];
        }),
      ),
    );
    const suyos = [...nombre!, ...datos!];
    const loEs = nombre![0] && datos!.length > 1;
    const deEnMedio = { x: Math.min(...suyos.map(({ x }) => x)), fin: Math.max(...suyos.map(({ fin }) => fin)) };
    return loEs ? [columna, deEnMedio] : [columna];
  });
}

/** «n», «1», «2» y «3», con lo demás en blanco: para rellenarlo. Las columnas sólo las dicen sus nombres. */
export const estaPorRellenar = (cabecera: Banda, cuerpo: readonly Banda[]): boolean =>
  cabecera.renglones.some(({ tramos }) => tramos.length > 1) &&
  cuerpo.every(({ renglones }) => renglones.every(({ tramos }) => tramos.length === 1));

/** Un renglón estirado, que siempre sigue en el de debajo, puede dejar huecos de columna; pero lo que separan no tiene nombre. */
function juntarEstiradas(columnas: readonly Columna[], cabecera: Banda, renglones: readonly Renglon[]): Columna[] {
  const juntas: Columna[] = [];
  for (const columna of columnas) {
    const anterior = juntas.at(-1);
    const estaEstirada = renglones.every((renglon, i) => {
      if (enColumna(renglon, columna).length === 0) return true;
      const siguiente = cabecera.renglones.includes(renglon) ? undefined : renglones[i + 1];
      return anterior && siguiente && [renglon, siguiente].every((uno) => enColumna(uno, anterior).length > 0);
    });
    if (anterior && estaEstirada && !empiezanDondeElla(columna, renglones)) anterior.fin = columna.fin;
    else juntas.push({ ...columna });
  }
  return juntas;
}

/** Los de una columna de verdad van uno debajo de otro; los pedazos de unos renglones estirados caen donde caen. */
function empiezanDondeElla(columna: Columna, renglones: readonly Renglon[]): boolean {
  const escritos = renglones.flatMap((renglon) => escritoEn(renglon, columna) ?? []);
  const alineados = escritos.filter(({ x }) => x - columna.x < 0.1).length;
  return alineados > 2 && alineados > escritos.length / 2;
}

/** Dos columnas muy juntas, o mal alineadas, no dejan entre sí un hueco limpio. */
const sonVarias = (columna: Columna, cabecera: Banda, renglones: readonly Renglon[]): boolean => {
  const escritos = renglones.filter((renglon) => enColumna(renglon, columna).length > 0);
  // En «1/s,  s > 0» el hueco no es de otra columna.
  const estaPartido = (renglon: Renglon) =>
    enColumna(renglon, columna).some(({ texto }, i, tramos) => i < tramos.length - 1 && !/,\s*$/.test(texto));
  const partidos = escritos.filter(estaPartido);
  // El último renglón de un nombre no va estirado.
  return partidos.length >= escritos.length / 2 || partidos.includes(cabecera.renglones.at(-1)!);
};

/** Lo que va en la cabecera encima de varias columnas puede caer en el hueco que hay entre ellas. */
const estaEncimaDeVarias = (columna: Columna, cabecera: Banda, renglones: readonly Renglon[]): boolean =>
  cabecera.renglones.length > 1 &&
  renglones.every((renglon) => cabecera.renglones.includes(renglon) || enColumna(renglon, columna).length === 0);

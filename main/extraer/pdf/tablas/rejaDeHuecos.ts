import type { Raya } from "../dibujos/trazados.ts";
import { conGrupos, ponerRayasDeGrupos, sinGrupos, sinTitulo } from "./cabecera.ts";
import { valeParaTodas } from "./columnas.ts";
import { buscarColumnas, estanAlineados, HOLGURA, llevaUnaCosa } from "./entreRayas.ts";
import type { Columna } from "./filas.ts";
import { filasCentradas, separarCentradas } from "./filasCentradas.ts";
import { RENGLONES_DE_CABECERA } from "./filasConRayas.ts";
import { bordeDe, comoBandas, EN_MINUSCULA, filasPorColumnas, leerFilas, puedeSeguir } from "./filasDeRenglones.ts";
import { agruparPorLoDeEnMedio, agruparPorNombre, type Grupo, sitioEnGrupo } from "./nombresDeVarias.ts";
import type { CeldaConRayas, Reja } from "./rejas.ts";
import { type Banda, cruza, enColumna, escritoEn, type Renglon } from "./renglonesDeTabla.ts";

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

/** « | Créditos» y, debajo, «Redes | 6»: la columna de los nombres no lleva el suyo. */
const nombraLaSegunda = ({ renglones: [titulo] }: Banda, { renglones: [fila] }: Banda): boolean => {
  const [nombre, ...datos] = fila!.tramos;
  const [suyo] = titulo!.tramos;
  return datos.length === 1 && suyo!.x > nombre!.fin && estanAlineados(suyo!, datos[0]!, 1);
};

/** «n», «1», «2» y «3», con lo demás en blanco: para rellenarlo. Las columnas sólo las dicen sus nombres. */
const estaPorRellenar = (cabecera: Banda, cuerpo: readonly Banda[]): boolean =>
  cabecera.renglones.some(({ tramos }) => tramos.length > 1) &&
  cuerpo.every(({ renglones }) => renglones.every(({ tramos }) => tramos.length === 1));

export function comoReja(bandas: readonly Banda[]): Reja | null {
  const llevaTitulo = bandas.length > 2 && llevaUnaCosa(bandas[0]!) && !nombraLaSegunda(bandas[0]!, bandas[1]!);
  const [deArriba, ...cuerpo] = llevaTitulo ? bandas.slice(1) : bandas;
  const conTitulo = ponerRayasDeGrupos(deArriba!, cuerpo);
  const primera = conTitulo.bajoGrupos?.[0] ? conTitulo : ponerRayasDeGrupos(sinTitulo(conTitulo), cuerpo);
  const { bajoGrupos = [] } = primera;
  const cabecera = bajoGrupos.length > 0 ? sinGrupos(primera) : primera;
  const todos = [cabecera, ...cuerpo].flatMap(({ renglones }) => renglones);
  const porRellenar = estaPorRellenar(cabecera, cuerpo);
  const columnas = juntarEstiradas(buscarColumnas(todos, porRellenar), cabecera, todos);
  // Cada columna lleva su nombre; la primera puede no llevarlo.
  const tienenNombre = columnas.slice(1).every((una) => cabecera.renglones.some((r) => enColumna(r, una).length > 0));
  if (
    columnas.length < 2 ||
    !tienenNombre ||
    cabecera.renglones.length > RENGLONES_DE_CABECERA ||
    todos.some((renglon) => cruza(renglon, columnas)) ||
    columnas.some(
      (una) => sonVarias(una, cabecera, todos) || (!porRellenar && estaEncimaDeVarias(una, cabecera, todos)),
    )
  ) {
    return null;
  }
  const grupos = leerGrupos(cuerpo, columnas, estanJustas(cabecera, columnas, todos));
  if (!grupos) return null;
  const { x, fin } = cabecera;
  const lados = [x, ...columnas.slice(1).map((columna, i) => (columna.x + columnas[i]!.fin) / 2), fin];
  let fila = 0;
  const primeras = bajoGrupos[0] ? null : sinCabecera(cabecera, grupos, columnas);
  const [deCabecera, ...demas] = [...(primeras ?? [{ filas: [cabecera], comunes: [] }]), ...grupos].flatMap((grupo) =>
    grupo.filas.map((suya, i) => {
      const { arriba, abajo } = suya;
      const comparte = grupo.comunes.some(({ desde, hasta }) => i >= desde && i < hasta);
      const laDeTodas = comparte ? Infinity : dondeEmpiezaLaDeTodas(suya, columnas, todos);
      const celdas = columnas.flatMap((columna, cual): CeldaConRayas[] => {
        if (cual > laDeTodas) return [];
        if (cual === laDeTodas) {
          return [{ fila, columna: cual, ancho: columnas.length - cual, alto: 1, x: lados[cual]!, fin, arriba, abajo }];
        }
        const sitio = sitioEnGrupo(grupo, columna, i);
        return sitio ? [{ ...sitio, fila, columna: cual, ancho: 1, x: lados[cual]!, fin: lados[cual + 1]! }] : [];
      });
      fila += fila === 0 && bajoGrupos.length > 0 ? 2 : 1;
      return celdas;
    }),
  );
  const celdas = [...conGrupos(deCabecera!, primera), ...demas.flat()];
  return { x, fin, arriba: cabecera.arriba, abajo: cuerpo.at(-1)!.abajo, celdas, conHuecos: true };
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
  const suyas = columnas.slice(desde);
  const hastaLaRaya = { ...suyas.at(-1)!, fin: fin - columnas[0]!.x + x };
  const escritas = renglones.flatMap(({ tramos }) => tramos);
  const valeParaEllas = [suyas, suyas.with(-1, hastaLaRaya)].some((unas) => {
    return valeParaTodas(segunda ?? primera!, unas, escritas, renglon!.tam);
  });
  return valeParaEllas ? desde : Infinity;
}

/** Las filas que hay debajo de la cabecera, o nada si no se sabe dónde empieza alguna. */
function leerGrupos(cuerpo: readonly Banda[], columnas: readonly Columna[], sonJustas: boolean): Grupo[] | null {
  const hayRayaEntreFilas =
    cuerpo.length > 2 && cuerpo.every(({ renglones }) => renglones.length === 1 || !estanLlenos(renglones, columnas));
  const grupos: Grupo[] = [];
  for (const banda of cuerpo) {
    const esUnaFila = hayRayaEntreFilas && sigueElNombre(banda, columnas);
    const centradas = esUnaFila ? null : separarCentradas(banda.renglones, columnas);
    if (centradas) {
      grupos.push({ filas: comoBandas(centradas, banda), comunes: [] });
      continue;
    }
    const conNombres = esUnaFila ? null : (agruparPorLoDeEnMedio(banda, columnas) ?? agruparPorNombre(banda, columnas));
    const suyas =
      conNombres || esUnaFila
        ? [banda]
        : vaCentrada(banda, columnas)
          ? (filasCentradas(banda, columnas) ?? (cuerpo.length > 1 || tieneUnNombre(banda, columnas) ? [banda] : null))
          : (leerFilas(banda, columnas) ??
            (sonJustas ? filasPorColumnas(banda, columnas) : null) ??
            (hayRayaEntreFilas ? [banda] : null));
    if (!suyas) return null;
    grupos.push(...(conNombres ?? [{ filas: suyas, comunes: [] }]));
  }
  return grupos;
}

const tieneUnNombre = ({ renglones }: Banda, [deNombres]: readonly Columna[]): boolean =>
  renglones.filter((renglon) => enColumna(renglon, deNombres!).length > 0).length === 1;

const estanLlenos = (renglones: readonly Renglon[], columnas: readonly Columna[]): boolean =>
  renglones.every((renglon) => columnas.every((una) => enColumna(renglon, una).length > 0));

/** «Clerks – Private | Grupo 3» y, debajo, «Sector Award»: el nombre sigue, y al lado ya no hay nada. */
const sigueElNombre = (
  { renglones: [primero, ...demas] }: Banda,
  [deNombres, ...otras]: readonly Columna[],
): boolean => {
  const escritas = (renglon: Renglon) => otras.filter((una) => enColumna(renglon, una).length > 0).length;
  return (
    demas.length > 0 &&
    demas.every((renglon) => enColumna(renglon, deNombres!).length > 0 && escritas(renglon) < escritas(primero!))
  );
};

/** Si ninguna columna es más ancha que lo que lleva, con el mismo margen a sus dos lados, en ninguna se parte un renglón. */
function estanJustas({ x, fin }: Raya, columnas: readonly Columna[], renglones: readonly Renglon[]): boolean {
  const margenes = [...columnas, { x: fin, fin }].map((columna, i) => {
    return i === 0 || i === columnas.length
      ? Math.abs(columna.x - (columnas[i - 1]?.fin ?? x))
      : (columna.x - columnas[i - 1]!.fin) / 2;
  });
  const sePartenRenglones =
    renglones.some(({ tramos: [uno, otro] }) => !otro && EN_MINUSCULA.test(uno!.texto)) ||
    columnas.some((una) => bordeDe(una, renglones) !== undefined || puedeSeguir(una, renglones));
  return !sePartenRenglones && Math.max(...margenes) - Math.min(...margenes) < HOLGURA;
}

/** Los renglones de unas celdas centradas en alto caen entre los de las otras, y un nombre solo, en medio de una frase. */
function vaCentrada({ renglones }: Banda, columnas: readonly Columna[]): boolean {
  // Los signos grandes de una fórmula también van más altos que ella.
  const escritos = renglones.filter(({ tramos }) => tramos.some(({ texto }) => /\p{L}{2}/u.test(texto)));
  const entreOtros = escritos.filter(({ y, tam }, i) => i > 0 && escritos[i - 1]!.y - y < 0.9 * tam).length;
  if (entreOtros > 0 && entreOtros >= (escritos.length - 1) / 2) return true;
  const conNombre = renglones.filter((renglon) => enColumna(renglon, columnas[0]!).length > 0);
  return (
    renglones.length > 1 &&
    conNombre.length === 1 &&
    conNombre[0] === renglones[(renglones.length - 1) / 2] &&
    columnas.slice(1).some((columna) => {
      const [primero, ...demas] = renglones.map((renglon) => escritoEn(renglon, columna)?.texto ?? "");
      return /^\p{Lu}/u.test(primero!) && demas.every((texto) => EN_MINUSCULA.test(texto));
    })
  );
}

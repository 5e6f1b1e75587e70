import type { Raya } from "../dibujos/trazados.ts";
import { esDeUnGrupo, estaPorRellenar } from "./columnasDeHuecos.ts";
import { HOLGURA } from "./entreRayas.ts";
import { valeParaTodas } from "./columnas.ts";
import type { Columna } from "./filas.ts";
import { filasCentradas, separarCentradas } from "./filasCentradas.ts";
import { bordeDe, comoBandas, EN_MINUSCULA, filasPorColumnas, leerFilas, puedeSeguir } from "./filasDeRenglones.ts";
import { agruparPorLoDeEnMedio, agruparPorNombre, frasesDeVarias, type Grupo } from "./nombresDeVarias.ts";
import { type Banda, enColumna, escritoEn, type Renglon } from "./renglonesDeTabla.ts";
import { porSusRayas } from "./rayasEntreFilas.ts";
import { conSusRenglones, sonListas } from "./unaSolaFila.ts";

interface SusFilas {
  /** Con raya entre todas, los renglones que hay entre dos son de una sola. */
  readonly hayRayaEntreFilas: boolean;
  readonly sonJustas: boolean;
  readonly hayOtraBanda: boolean;
  readonly porRellenar: boolean;
}

/** Las filas que hay debajo de la cabecera, o nada si no se sabe dónde empieza alguna. */
export function leerGrupos(cabecera: Banda, cuerpo: readonly Banda[], columnas: readonly Columna[]): Grupo[] | null {
  const todos = [cabecera, ...cuerpo].flatMap(({ renglones }) => renglones);
  const susFilas = {
    hayRayaEntreFilas:
      cuerpo.length > 2 && cuerpo.every(({ renglones }) => renglones.length === 1 || !estanLlenos(renglones, columnas)),
    sonJustas: estanJustas(cabecera, columnas, todos),
    hayOtraBanda: cuerpo.length > 1,
    porRellenar: estaPorRellenar(cabecera, cuerpo),
  };
  const grupos: Grupo[] = [];
  for (const una of cuerpo) {
    if (una.esUnaFila) {
      grupos.push({ filas: [una], comunes: [] });
      continue;
    }
    const partes = una.entreFilas?.[0] ? [] : partirPorTitulos(una, columnas);
    const suyos = partes[0]
      ? partes.map(({ banda, esTitulo }) =>
          esTitulo ? [{ filas: [banda], comunes: [] }] : gruposDe(banda, columnas, susFilas),
        )
      : [porSusRayas(una, una.entreFilas!, columnas)];
    if (suyos.includes(null)) return null;
    grupos.push(...suyos.flatMap((deUna) => deUna ?? []));
  }
  return grupos;
}

/** El título de unas filas, y el recreo de un horario, no siguen ninguna, ni los siguen ellas. */
function partirPorTitulos(banda: Banda, columnas: readonly Columna[]) {
  const partes: { readonly renglones: Renglon[]; readonly esTitulo: boolean }[] = [];
  const escritas = banda.renglones.flatMap(({ tramos }) => tramos);
  for (const [i, renglon] of banda.renglones.entries()) {
    const [uno, otro] = renglon.tramos;
    const valeParaEllas =
      !otro &&
      valeParaTodas(uno!, columnas, escritas, renglon.tam) &&
      !loAnuncia(banda.renglones[i - 1], uno!, columnas);
    const esTitulo = valeParaEllas || esDeUnGrupo(banda, i, columnas) || diceQueSigue(banda, i, columnas);
    if (!partes[0] || esTitulo || partes.at(-1)!.esTitulo) partes.push({ renglones: [renglon], esTitulo });
    else partes.at(-1)!.renglones.push(renglon);
  }
  const bandas = comoBandas(
    partes.map(({ renglones }) => renglones),
    banda,
  );
  return bandas.map((una, i) => ({ banda: una, esTitulo: partes[i]!.esTitulo }));
}

/** «Se sugiere esta tabla:» y, debajo, «48 73 111»: es de su celda, aunque caiga en medio de todas. */
const loAnuncia = (encima: Renglon | undefined, suyo: Columna, columnas: readonly Columna[]): boolean => {
  const columna = columnas.find(({ x, fin }) => suyo.x >= x && suyo.fin <= fin);
  return columna !== undefined && /:\s*$/.test((encima && escritoEn(encima, columna)?.texto) ?? "");
};

/** «Continúa…», al final y contra el borde derecho de una columna que no va pegada a él, no es de la última fila. */
function diceQueSigue({ renglones }: Banda, i: number, columnas: readonly Columna[]): boolean {
  const [renglon, ultima] = [renglones[i]!, columnas.at(-1)!];
  const [uno, otro] = renglon.tramos;
  const encima = renglones.slice(0, i).flatMap((suyo) => escritoEn(suyo, ultima) ?? []);
  const cerca = 0.1 * renglon.tam;
  return (
    i > 0 &&
    i === renglones.length - 1 &&
    !otro &&
    uno!.x > ultima.x + renglon.tam &&
    ultima.fin - uno!.fin < cerca &&
    !encima.some(({ x, fin }) => x - ultima.x > cerca && ultima.fin - fin < cerca)
  );
}

function gruposDe(banda: Banda, columnas: readonly Columna[], susFilas: SusFilas): Grupo[] | null {
  if (susFilas.hayRayaEntreFilas && sigueElNombre(banda, columnas)) return [{ filas: [banda], comunes: [] }];
  if (sonListas(conSusRenglones(columnas, banda.renglones))) return [{ filas: [banda], comunes: [] }];
  const centradas = separarCentradas(banda.renglones, columnas);
  if (centradas) return [{ filas: comoBandas(centradas, banda), comunes: [] }];
  const conNombres = agruparPorLoDeEnMedio(banda, columnas) ?? agruparPorNombre(banda, columnas);
  if (conNombres) return conNombres;
  const filas = filasDe(banda, columnas, susFilas);
  return filas && [{ filas, comunes: frasesDeVarias(filas, columnas) }];
}

function filasDe(banda: Banda, columnas: readonly Columna[], susFilas: SusFilas): readonly Banda[] | null {
  if (vaCentrada(banda, columnas)) {
    const esUna = susFilas.hayOtraBanda || tieneUnNombre(banda, columnas);
    return filasCentradas(banda, columnas) ?? (esUna ? [banda] : null);
  }
  const filas = leerFilas(banda, columnas) ?? (susFilas.sonJustas ? filasPorColumnas(banda, columnas) : null);
  if (filas || susFilas.hayRayaEntreFilas) return filas ?? [banda];
  // «go», y debajo, en la otra columna, «saw»: de cada fila sólo se da una cosa.
  return susFilas.porRellenar
    ? comoBandas(
        banda.renglones.map((renglon) => [renglon]),
        banda,
      )
    : null;
}

const tieneUnNombre = ({ renglones }: Banda, [deNombres]: readonly Columna[]): boolean =>
  renglones.filter((renglon) => enColumna(renglon, deNombres!).length > 0).length === 1;

const estanLlenos = (renglones: readonly Renglon[], columnas: readonly Columna[]): boolean =>
  renglones.every((renglon) => columnas.every((una) => enColumna(renglon, una).length > 0));

/**
 * «Clerks – Private | Grupo 3» y, debajo, «Sector Award»: el nombre sigue, y al lado ya no hay nada. En una fila por rellenar no
 * lo ha habido.
 */
const sigueElNombre = (
  { renglones: [primero, ...demas] }: Banda,
  [deNombres, ...otras]: readonly Columna[],
): boolean => {
  const escritas = (renglon: Renglon) => otras.filter((una) => enColumna(renglon, una).length > 0).length;
  return (
    demas.length > 0 &&
    demas.every((renglon) => {
      const nombre = escritoEn(renglon, deNombres!);
      const cuantas = escritas(renglon);
      return nombre && (cuantas < escritas(primero!) || (cuantas === 0 && EN_MINUSCULA.test(nombre.texto)));
    })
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

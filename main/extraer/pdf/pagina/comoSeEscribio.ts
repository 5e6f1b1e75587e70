import { medir, type Signo } from "../formulas/ordenDeFormula.ts";
import { type AlMargen, type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import { ponerCapitales } from "./capitales.ts";
import { subirColocados } from "./colocados.ts";
import { repartirPreguntas } from "./preguntasAlMargen.ts";
import { repartirTerminos } from "./terminosFlotantes.ts";

interface ConTurno extends Trozo {
  readonly celda?: number | undefined;
  /** En qué lugar lo escribió quien hizo la página. */
  readonly turno?: number | undefined;
  /** Los bloques en los que está, de fuera adentro: cuál es cada uno, de los que lleva el de fuera. */
  readonly bloques?: readonly number[] | undefined;
  readonly cuerpo?: number | undefined;
}

/**
 * Lo que una página web coloca con sus propias reglas se pinta detrás de todo lo demás, y lo que flota, delante: cada cosa se lee
 * donde se escribió o, si el navegador no lo apuntó, donde se ve.
 */
export function comoSeEscribio<T extends ConTurno>(trozos: readonly T[]): readonly (T & AlMargen)[] {
  const escritos = repartirPreguntas(repartirTerminos(ponerCapitales(porTurno(trozos))));
  const subidos = subirColocados(escritos);
  return subidos === escritos ? escritos : porBloques(subidos, escritos);
}

interface Parte<T> {
  readonly trozos: readonly T[];
  readonly bloques: readonly number[];
  readonly lugar: number;
  readonly sitio: Signo<T>;
}

/** Se ve qué bloque va delante de cuál, pero lo de uno no se mete en otro: un recuadro puede flotar al lado de un párrafo. */
function porBloques<T extends ConTurno>(subidos: readonly T[], escritos: readonly T[]): readonly T[] {
  const lugares = new Map(escritos.map((trozo, i) => [trozo, i]));
  const partes: Parte<T>[] = [];
  // El número que pone la página delante de un ejercicio no es de ningún bloque, y va con lo que numera.
  let delante: T[] = [];
  for (const trozo of subidos) {
    delante.push(trozo);
    if (!lleva(trozo)) continue;
    partes.push({ trozos: delante, bloques: trozo.bloques ?? [], lugar: lugares.get(trozo)!, sitio: medir(trozo) });
    delante = [];
  }
  return [...enteros(partes, 0).flatMap((parte) => parte.trozos), ...delante];
}

function enteros<T>(partes: readonly Parte<T>[], nivel: number): readonly Parte<T>[] {
  if (partes.every(({ bloques }) => bloques.length <= nivel)) {
    return partes.toSorted((una, otra) => una.lugar - otra.lugar);
  }
  const comoSeVen = [...Map.groupBy(partes, (parte) => parte.bloques[nivel] ?? 0)];
  const comoSeEscribieron = comoSeVen.toSorted(([uno], [otro]) => uno - otro);
  // Los puntos de una pregunta, que flotan a su derecha, se escriben delante de ella en su párrafo.
  const sonDeUnParrafo = partes.every((parte) => parte.bloques.length <= nivel + 2);
  const [vistos, suyos] = [comoSeVen, comoSeEscribieron].map((bloques) => bloques.map(([, suyas]) => suyas));
  const bloques = sonDeUnParrafo || vecesQueSube(vistos!) < vecesQueSube(suyos!) ? vistos! : suyos!;
  return bloques.flatMap((suyas) => enteros(suyas, nivel + 1));
}

/** Cuántos van detrás de otro que tienen debajo. */
const vecesQueSube = (bloques: readonly (readonly Parte<unknown>[])[]): number => {
  const sitios = bloques.map(([primera]) => primera!.sitio);
  const estaDebajo = (otro: Signo<unknown>, { x, fin, y, tam }: Signo<unknown>) =>
    y > otro.y + tam && x < otro.fin && fin > otro.x;
  return sitios.filter((sitio, i) => sitios.some((otro, j) => j < i && estaDebajo(otro, sitio))).length;
};

const lleva = ({ turno, cuerpo }: ConTurno) => turno !== undefined && cuerpo === undefined;

/** Lo que no lleva turno, como una fórmula, queda detrás, y se le busca su sitio después. */
function porTurno<T extends ConTurno>(trozos: readonly T[]): readonly T[] {
  const pintados = trozos.filter((trozo) => lleva(trozo) && trozo.str.trim());
  const escritos = pintados.toSorted((uno, otro) => uno.turno! - otro.turno!);
  if (trozos.length > TROZOS_DE_UNA_PAGINA || escritos.every((trozo, i) => trozo === pintados[i])) return trozos;
  const puestos: Signo<T>[] = [];
  for (const escrito of escritos.map(medir)) {
    const desde = puestos.findLastIndex((otro) => acabaDondeEmpieza(otro, escrito));
    const enMedio = desde === -1 ? [] : puestos.slice(desde + 1);
    // Una nota al margen, escrita en medio de una frase, no la parte.
    if (enMedio.length > 0 && enMedio.every(({ x, fin }) => x > escrito.fin || fin < puestos[desde]!.x)) {
      puestos.splice(desde, enMedio.length + 1, ...enMedio, puestos[desde]!);
    }
    puestos.push(escrito);
  }
  return [...puestos.flatMap((escrito) => escrito.trozos), ...trozos.filter((trozo) => !lleva(trozo))];
}

const acabaDondeEmpieza = (uno: Signo<unknown>, otro: Signo<unknown>): boolean =>
  uno.y === otro.y && Math.abs(otro.x - uno.fin) < 0.5 * otro.tam;

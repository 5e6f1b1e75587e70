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
  readonly cuerpo?: number | undefined;
}

/**
 * Lo que una página web coloca con sus propias reglas se pinta detrás de todo lo demás, y lo que flota, delante: cada cosa se lee
 * donde se escribió o, si el navegador no lo apuntó, donde se ve.
 */
export const comoSeEscribio = <T extends ConTurno>(trozos: readonly T[]): readonly (T & AlMargen)[] =>
  subirColocados(repartirPreguntas(repartirTerminos(ponerCapitales(porTurno(trozos)))));

/** Lo que no lleva turno, como una fórmula, queda detrás, y se le busca su sitio después. */
function porTurno<T extends ConTurno>(trozos: readonly T[]): readonly T[] {
  const lleva = ({ turno, cuerpo }: T) => turno !== undefined && cuerpo === undefined;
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

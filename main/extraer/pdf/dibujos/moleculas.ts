import type { Trozo } from "../trozo.ts";
import type { Atomo, Escrito } from "./atomos.ts";
import { Cuadricula } from "./cuadricula.ts";
import { type Enlace, largoDe } from "./rayasDeEnlace.ts";
import type { Punto } from "./trazados.ts";

/** Lo que une los enlaces: unos átomos escritos o, donde se juntan las rayas sin ninguna letra, un carbono que no se escribe. */
export interface Nodo<T> {
  readonly atomo?: Atomo<T>;
  /** El enlace acaba en algo escrito que no es un átomo. */
  readonly esAjeno?: boolean;
  readonly sitio: Punto;
  readonly uniones: Union<T>[];
}

export interface Union<T> {
  readonly enlace: Enlace;
  readonly otro: Nodo<T>;
}

/** Lo más que se separan las rayas que se juntan en un carbono, en puntos. */
const JUNTOS = 3;
/** Lo más que mide un enlace, en letras. */
const LARGO = 3.5;
/** Más corto, en puntos, sólo lo es si va de un átomo a otro: una molécula pequeña casi no tiene sitio entre sus letras. */
const CORTO = 2.4;

/** Los dibujos de una página hechos de átomos y enlaces, cada uno con todos sus nodos. */
export function buscarMoleculas<T extends Trozo>(
  enlaces: readonly Enlace[],
  escrito: Escrito<T>,
): readonly (readonly Nodo<T>[])[] {
  const deAtomo = new Map<Atomo<T>, Nodo<T>>();
  const carbonos = new Cuadricula<Nodo<T>>(JUNTOS);
  const nodoDe = (atomo: Atomo<T> | undefined, cabo: Punto): Nodo<T> => {
    if (atomo?.texto === "") return { esAjeno: true, sitio: cabo, uniones: [] };
    const conocido = atomo
      ? deAtomo.get(atomo)
      : carbonos.cercaDe(cabo).find(({ sitio: [x, y] }) => Math.hypot(x - cabo[0], y - cabo[1]) < JUNTOS);
    if (conocido) return conocido;
    const sitio: Punto = atomo ? [(atomo.x + atomo.fin) / 2, atomo.y + 0.25 * atomo.tam] : cabo;
    const nuevo = { ...(atomo && { atomo }), sitio, uniones: [] };
    if (atomo) deAtomo.set(atomo, nuevo);
    else carbonos.poner(nuevo, { x: cabo[0], fin: cabo[0], abajo: cabo[1], arriba: cabo[1] });
    return nuevo;
  };
  const cabos = new Cuadricula<Punto>(JUNTOS);
  for (const [x, y] of enlaces.flatMap((enlace) => enlace.cabos)) {
    cabos.poner([x, y], { x, fin: x, abajo: y, arriba: y });
  }
  const seJuntan = ([x, y]: Punto) =>
    cabos.cercaDe([x, y]).filter(([suX, suY]) => Math.hypot(suX - x, suY - y) < 1).length > 1;
  // Lo que hay al lado de la esquina de un anillo no es suyo, ni la fórmula del renglón de encima.
  const atomoDe = (cabo: Punto, otro: Punto) => {
    const atomo = escrito.delanteDe(cabo, otro);
    return atomo && (atomo.texto === "" || !estaEncima(cabo, atomo)) && seJuntan(cabo) ? undefined : atomo;
  };
  const nodos = new Set<Nodo<T>>();
  for (const enlace of enlaces) {
    const [uno, otro] = enlace.cabos;
    const atomos = [atomoDe(uno, otro), atomoDe(otro, uno)];
    const deLetra = atomos.find((atomo) => atomo !== undefined);
    const esDeQuebrado = deLetra && uno[1] === otro[1] && escrito.esDeQuebrado(enlace.cabos);
    if (largoDe(enlace) < CORTO && !atomos.every((atomo) => atomo?.texto)) continue;
    if (deLetra && (largoDe(enlace) > LARGO * deLetra.tam || esDeQuebrado || atomos[0] === atomos[1])) continue;
    const [desde, hasta] = [nodoDe(atomos[0], uno), nodoDe(atomos[1], otro)];
    if (desde === hasta) continue;
    desde.uniones.push({ enlace, otro: hasta });
    hasta.uniones.push({ enlace, otro: desde });
    nodos.add(desde).add(hasta);
  }
  const rectos = new Set([...nodos].filter(sigueRecto));
  for (const nodo of rectos) nodos.delete(nodo);
  const sinRectos = ({ uniones }: Nodo<T>) => uniones.filter(({ otro }) => !rectos.has(otro));
  for (const nodo of nodos) nodo.uniones.splice(0, Infinity, ...sinRectos(nodo));
  return separar(nodos);
}

/** Dos enlaces de un carbono hacen siempre una esquina: las rayas que siguen rectas son las del borde de una tabla. */
function sigueRecto({ atomo, uniones }: Nodo<unknown>): boolean {
  const [una, otra] = uniones.map(({ enlace }) => enlace);
  if (atomo || uniones.length !== 2 || [una!, otra!].some(({ rayas }) => rayas.length > 1)) return false;
  const [[x, y], [fin, suY]] = una!.cabos;
  const [[deX, deY], [aX, aY]] = otra!.cabos;
  const giro = (fin - x) * (aY - deY) - (suY - y) * (aX - deX);
  return Math.abs(giro) < 0.1 * largoDe(una!) * largoDe(otra!);
}

/** Un átomo con su fondo en blanco tapa las rayas, que se juntan debajo de sus letras. */
const estaEncima = ([x, y]: Punto, { x: desde, fin, y: base, tam }: Atomo<unknown>): boolean =>
  x > desde && x < fin && y > base - 0.05 * tam && y < base + 0.75 * tam;

/** Los nodos que están unidos entre sí, por grupos. */
export function separar<T>(nodos: ReadonlySet<Nodo<T>>): readonly (readonly Nodo<T>[])[] {
  const vistos = new Set<Nodo<T>>();
  return [...nodos].flatMap((nodo) => {
    if (vistos.has(nodo)) return [];
    const suyos = [nodo];
    vistos.add(nodo);
    for (const uno of suyos) {
      for (const { otro } of uno.uniones) {
        if (vistos.has(otro) || !nodos.has(otro)) continue;
        vistos.add(otro);
        suyos.push(otro);
      }
    }
    return [suyos];
  });
}

/** Los enlaces que van entre dos de estos nodos. */
export const enlacesEntre = <T>(nodos: readonly Nodo<T>[]): readonly Enlace[] => {
  const dentro = new Set(nodos);
  return [
    ...new Set(nodos.flatMap(({ uniones }) => uniones.flatMap(({ enlace, otro }) => (dentro.has(otro) ? enlace : [])))),
  ];
};

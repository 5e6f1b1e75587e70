import { medioDeLetra, type Trozo } from "../trozo.ts";
import type { Dibujado } from "./dibujos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "./trazados.ts";

/** Uno, dos o tres enlaces. */
const SIGNOS = ["–", "=", "≡"];
/** Lo que mide un enlace, y lo más que lo separa de sus átomos, en letras. */
const LARGO = [0.25, 3] as const;
const CERCA = 0.5;

/** Las rayas de un enlace doble, juntas. */
interface Enlace extends Raya {
  readonly rayas: readonly Raya[];
}

/** Lo que se escribe detrás de un átomo, por las rayas que lo dicen, y lo que deja de estar en otro sitio. */
interface Escrito<T> {
  readonly detrasDe: T;
  readonly nuevo: T;
  readonly rayas: readonly Raya[];
  readonly fuera: readonly T[];
}

/**
 * Los enlaces de una molécula son rayas entre sus átomos, y sin ellas el eteno sería el etano. Se escriben los que van en un
 * renglón, «H2C=CH2», con lo que cada átomo lleve encima o debajo: «CH3–C(=O)–CH3».
 */
export function escribirEnlaces<T extends Trozo>(
  trozos: readonly T[],
  dibujado: Dibujado,
): readonly [readonly T[], Dibujado] {
  if (dibujado.rayas.length > RAYAS_DE_UNA_PAGINA) return [trozos, dibujado];
  const enlaces = juntarParalelas(dibujado.rayas);
  const seguidos = enlaces.flatMap((enlace) => enFila(enlace, trozos));
  if (seguidos.length === 0) return [trozos, dibujado];
  const atomos = new Set(seguidos.flatMap(({ detrasDe, despues }) => [detrasDe, despues]));
  // Lo que un átomo lleva encima va delante del que lo sigue.
  const escritos: readonly Escrito<T>[] = [...enlaces.flatMap((enlace) => deRama(enlace, atomos, trozos)), ...seguidos];
  const fuera = new Set(escritos.flatMap((uno) => uno.fuera));
  const rayas = new Set(escritos.flatMap((uno) => uno.rayas));
  const porAtomo = Map.groupBy(escritos, ({ detrasDe }) => detrasDe);
  return [
    trozos.flatMap((trozo) =>
      fuera.has(trozo) ? [] : [trozo, ...(porAtomo.get(trozo) ?? []).map(({ nuevo }) => nuevo)],
    ),
    { ...dibujado, rayas: dibujado.rayas.filter((raya) => !rayas.has(raya)) },
  ];
}

const signoDe = ({ rayas }: Enlace): string => SIGNOS[rayas.length - 1]!;
const finDe = ({ width, transform }: Trozo): number => transform[4]! + width;

function juntarParalelas(rayas: readonly Raya[]): readonly Enlace[] {
  const enlaces: Enlace[] = [];
  const cerca = (uno: number, otro: number, cuanto: number) => Math.abs(uno - otro) < cuanto;
  for (const raya of rayas) {
    const estaTumbada = raya.fin - raya.x > raya.arriba - raya.abajo;
    const [largo, ancho] = estaTumbada ? [1, 5] : [5, 1];
    const i = enlaces.findIndex(
      ({ rayas: [una] }) =>
        cerca(una!.x, raya.x, largo) &&
        cerca(una!.fin, raya.fin, largo) &&
        cerca(una!.abajo, raya.abajo, ancho) &&
        cerca(una!.arriba, raya.arriba, ancho),
    );
    const otro = enlaces[i];
    if (!otro) enlaces.push({ ...raya, rayas: [raya] });
    else if (otro.rayas.length < SIGNOS.length) enlaces[i] = { ...otro, rayas: [...otro.rayas, raya] };
  }
  return enlaces;
}

const ACABA_EN_ATOMO = /(?:\p{Lu}\p{Ll}?|[\d)])$/u;
const EMPIEZA_EN_ATOMO = /^(?:\p{Lu}|\()/u;

/** El que une dos átomos de un renglón. Una raya con algo encima es la de un quebrado. */
function enFila<T extends Trozo>(enlace: Enlace, trozos: readonly T[]): readonly (Escrito<T> & { despues: T })[] {
  const { x, fin, abajo, rayas } = enlace;
  const lejos = ({ transform }: T) => Math.abs(medioDeLetra({ y: transform[5]!, tam: transform[3]! }) - abajo);
  const despues = trozos.find((trozo) => {
    const [, , , tam = 0, desde = 0] = trozo.transform;
    return EMPIEZA_EN_ATOMO.test(trozo.str) && lejos(trozo) < 0.2 * tam && Math.abs(desde - fin) < CERCA * tam;
  });
  const tam = despues?.transform[3] ?? Infinity;
  const largo = (fin - x) / tam;
  if (!despues || largo < LARGO[0] || largo > LARGO[1]) return [];
  const antes = trozos.find((trozo) => {
    const hueco = Math.abs(x - finDe(trozo));
    // Un subíndice está más abajo.
    return ACABA_EN_ATOMO.test(trozo.str) && lejos(trozo) < 0.45 * tam && hueco < CERCA * trozo.transform[3]!;
  });
  const estaEnMedio = (trozo: T) =>
    trozo.str.trim() !== "" && lejos(trozo) < 1.05 * tam && finDe(trozo) > x + 1 && trozo.transform[4]! < fin - 1;
  if (!antes || trozos.some(estaEnMedio)) return [];
  const desde = finDe(antes);
  const transform = despues.transform.with(4, desde);
  const nuevo = { ...despues, str: signoDe(enlace), width: despues.transform[4]! - desde, transform };
  return [{ detrasDe: antes, despues, nuevo, rayas, fuera: [] }];
}

const RAMA = /^\p{Lu}[\p{L}\d]{0,3}$/u;

/** El que va de un átomo de una fila a lo que tiene encima o debajo. */
function deRama<T extends Trozo>(enlace: Enlace, atomos: ReadonlySet<T>, trozos: readonly T[]): readonly Escrito<T>[] {
  const { x, abajo, arriba, rayas } = enlace;
  if (arriba - abajo < enlace.fin - x) return [];
  const enSuColumna = trozos.filter((trozo) => trozo.transform[4]! < x + 1 && finDe(trozo) > x - 1);
  const buscar = (huecoDe: (y: number, tam: number) => number) =>
    enSuColumna.find(({ transform: [, , , tam = 0, , y = 0] }) => Math.abs(huecoDe(y, tam)) < CERCA * tam);
  const extremos = [buscar((y, tam) => abajo - y - 0.7 * tam), buscar((y) => y - arriba)].map((uno) =>
    uno ? conSuSubindice(uno, trozos) : [],
  );
  const atomo = extremos.find((uno) => uno.some((trozo) => atomos.has(trozo)));
  const fuera = extremos.find((uno) => !uno.some((trozo) => atomos.has(trozo))) ?? [];
  const rama = fuera.map(({ str }) => str.trim()).join("");
  if (!atomo || !RAMA.test(rama)) return [];
  const detrasDe = atomo.at(-1)!;
  const transform = atomo[0]!.transform.with(4, finDe(detrasDe));
  const nuevo = { ...atomo[0]!, str: `(${signoDe(enlace)}${rama})`, width: 0.1, transform };
  return [{ detrasDe, nuevo, rayas, fuera }];
}

function conSuSubindice<T extends Trozo>(atomo: T, trozos: readonly T[]): readonly T[] {
  const siguiente = trozos[trozos.indexOf(atomo) + 1];
  const estaPegado = siguiente && Math.abs(siguiente.transform[4]! - finDe(atomo)) < 0.1 * atomo.transform[3]!;
  return estaPegado && /^\d+$/.test(siguiente.str) ? [atomo, siguiente] : [atomo];
}

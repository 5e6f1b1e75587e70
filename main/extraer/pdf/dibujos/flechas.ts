import { agrupar } from "../../exponentes.ts";
import { medioDeLetra, type Trozo } from "../trozo.ts";
import type { Dibujado } from "./dibujos.ts";
import { estaDePie } from "./flechasDePie.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "./trazados.ts";

/** Lo que separa las dos flechas de un equilibrio, y las de un diagrama que van y vuelven, en puntos. */
const DE_EQUILIBRIO = 4;
const DE_IDA_Y_VUELTA = 8;

/**
 * Las flechas de muchas reacciones de LaTeX están dibujadas, y sin ellas no se sabe qué da qué: «2 H2 + O2 → 2 H2O». Se
 * escriben las que van en un renglón con algo a cada lado.
 */
export function escribirFlechas<T extends Trozo>(
  trozos: readonly T[],
  dibujado: Dibujado,
): readonly [readonly T[], Dibujado] {
  const flechas = [...dibujado.flechas].filter(([raya]) => !estaDePie(raya));
  if (flechas.length > RAYAS_DE_UNA_PAGINA) return [trozos, dibujado];
  const escritas = new Set<Raya>();
  const [delanteDe, detrasDe] = [new Map<T, T>(), new Map<T, T>()];
  const unidos: (readonly [T, T])[] = [];
  const rotulos = new Set<T>();
  for (const [raya, punta] of flechas) {
    if (escritas.has(raya)) continue;
    // Las de un equilibrio son dos, una encima de otra y al revés; la que más puede es más larga.
    const [otra] =
      flechas.find(
        ([una, suya]) =>
          suya !== punta && una.x < raya.fin && una.fin > raya.x && Math.abs(una.abajo - raya.abajo) < DE_IDA_Y_VUELTA,
      ) ?? [];
    const { x, fin } = raya;
    const abajo = (raya.abajo + (otra ?? raya).abajo) / 2;
    const [deDelante, deDetras] = vecinosDe({ ...raya, abajo }, trozos);
    const vecino = deDelante ?? deDetras;
    if (!vecino || !((deDelante && deDetras) || estaAUnLado(raya, vecino, trozos))) continue;
    for (const una of [raya, otra]) if (una) escritas.add(una);
    const transform = vecino.transform.with(4, x);
    const [encima, debajo] = [1, -1].map((lado) => rotuloDe({ ...raya, abajo }, trozos, vecino.transform[3]!, lado));
    for (const trozo of [...encima!, ...debajo!]) rotulos.add(trozo);
    const dePareja = otra && Math.abs(otra.abajo - raya.abajo) < DE_EQUILIBRIO ? "⇌" : "⇄";
    const str = (otra ? dePareja : punta) + escribirRotulo("^", encima!) + escribirRotulo("_", debajo!);
    const flecha = { ...vecino, str, width: fin - x, transform };
    if (!deDelante) {
      delanteDe.set(vecino, flecha);
      continue;
    }
    detrasDe.set(ultimoDe(vecino, x, trozos), flecha);
    if (deDetras) unidos.push([deDelante, deDetras]);
  }
  if (escritas.size === 0) return [trozos, dibujado];
  const conFlechas = trozos.flatMap((trozo) => {
    return [delanteDe.get(trozo), trozo, detrasDe.get(trozo)].filter(
      (uno) => uno !== undefined && !rotulos.has(uno),
    ) as T[];
  });
  return [
    ponerSeguidos(conFlechas, unidos),
    { ...dibujado, rayas: dibujado.rayas.filter((raya) => !escritas.has(raya)) },
  ];
}

/** Entre una sustancia y la flecha que la sigue pueden ir su exponente y su subíndice: el último de ellos. */
function ultimoDe<T extends Trozo>(sustancia: T, flecha: number, trozos: readonly T[]): T {
  const [, , , tam = 0, x = 0, y = 0] = sustancia.transform;
  const siguen = trozos.slice(trozos.indexOf(sustancia) + 1);
  const hasta = siguen.findIndex(
    ({ transform: [, , , , suX = 0, suY = 0] }) => suX > flecha || suX < x || !vanALaPar(y, suY, tam),
  );
  return siguen.slice(0, hasta === -1 ? undefined : hasta).at(-1) ?? sustancia;
}

/**
 * «Benceno + Br2 →»: lo que sale de una reacción puede tener que ponerlo el alumno, o ir en el renglón de debajo, que a veces
 * repite la flecha: «→ 2 CO2 + H2O».
 */
function estaAUnLado(raya: Raya, { transform }: Trozo, trozos: readonly Trozo[]): boolean {
  const renglon = trozos.filter((uno) => uno.str.trim() && vanALaPar(transform[5]!, uno.transform[5]!, transform[3]!));
  const detras = renglon.filter((uno) => uno.transform[4]! > raya.x);
  const acaba = transform[4]! < raya.x;
  const suyos = acaba ? renglon : detras;
  const esReaccion = /[^\s+]\s*\+\s*\d*\s*\p{Lu}/u.test(suyos.map(({ str }) => str).join(""));
  return esReaccion && (!acaba || detras.length === 0);
}

/** Unas flechas seguidas, con lo que cada una lleva delante y detrás. */
type Cadena<T> = readonly (readonly [T, T])[];

/** «inicio → A → B», pintado «A», «inicio», «B», se lee de izquierda a derecha, y no «A inicio → B». */
function ponerSeguidos<T extends Trozo>(trozos: readonly T[], unidos: Cadena<T>): readonly T[] {
  const orden = new Map(trozos.map((trozo, i) => [trozo, i]));
  const desordenadas = cadenasDe(unidos).filter((cadena) =>
    cadena.some(([uno, otro]) => orden.get(otro)! < orden.get(uno)!),
  );
  const suyos = new Map<Cadena<T>, T[]>();
  const puestos = trozos.flatMap((trozo) => {
    const cadena = desordenadas.find((una) => estaEnLaCadena(trozo, una));
    if (!cadena) return [[trozo]];
    const deAntes = suyos.get(cadena);
    deAntes?.push(trozo);
    if (deAntes) return [];
    const juntos = [trozo];
    suyos.set(cadena, juntos);
    return [juntos];
  });
  return puestos.flatMap((juntos) => juntos.toSorted((uno, otro) => uno.transform[4]! - otro.transform[4]!));
}

function estaEnLaCadena({ transform: [, , , , x = 0, y = 0] }: Trozo, cadena: Cadena<Trozo>): boolean {
  const [{ transform }, ultimo] = [cadena[0]![0], cadena.at(-1)![1]];
  // Con su exponente y su subíndice.
  const fin = ultimo.transform[4]! + ultimo.width + 0.1 * ultimo.transform[3]!;
  return x >= transform[4]! && x < fin && vanALaPar(transform[5]!, y, transform[3]!);
}

const vanALaPar = (y: number, otra: number, tam: number): boolean => Math.abs(y - otra) < 0.6 * tam;

/** Lo que unen unas flechas seguidas, de izquierda a derecha: a donde llega una empieza la siguiente. */
function cadenasDe<T extends Trozo>(unidos: Cadena<T>): readonly Cadena<T>[] {
  const cadenas: (readonly [T, T])[][] = [];
  for (const union of unidos.toSorted(([uno], [otro]) => uno.transform[4]! - otro.transform[4]!)) {
    const { transform } = union[0];
    const suya = cadenas.find((cadena) => {
      const {
        width,
        transform: [, , , tam = 0, x = 0, y = 0],
      } = cadena.at(-1)![1];
      return transform[4]! >= x && transform[4]! <= x + width && vanALaPar(transform[5]!, y, tam);
    });
    if (suya) suya.push(union);
    else cadenas.push([union]);
  }
  return cadenas;
}

/**
 * Lo que se escribe encima o debajo de una flecha. Si lleva exponentes y va en letra pequeña, se lee después, como los extremos
 * de una suma.
 */
function rotuloDe<T extends Trozo>(
  { x, fin, abajo }: Raya,
  trozos: readonly T[],
  tam: number,
  lado: number,
): readonly T[] {
  const suyos = trozos.filter(({ str, width, transform: [, , , suTam = 0, desde = 0, y = 0] }) => {
    const lejos = lado * (medioDeLetra({ y, tam: suTam }) - abajo);
    return (
      str.trim() && desde > x - 0.2 * tam && desde + width < fin + 0.2 * tam && lejos > 0.3 * tam && lejos < 1.2 * tam
    );
  });
  // Una palabra del renglón de encima tiene otras al lado.
  const vanSeguidos = (uno: T, otro: T) =>
    otro.str.trim() !== "" &&
    Math.abs(uno.transform[5]! - otro.transform[5]!) < 0.1 * tam &&
    Math.max(uno.transform[4]! - otro.transform[4]! - otro.width, otro.transform[4]! - uno.transform[4]! - uno.width) <
      tam;
  if (suyos.some((uno) => trozos.some((otro) => !suyos.includes(otro) && vanSeguidos(uno, otro)))) return [];
  const tamanos = new Set(suyos.map(({ transform }) => Math.round(transform[3]!)));
  return tamanos.size === 1 || Math.max(...tamanos) > 0.9 * tam ? suyos : [];
}

function escribirRotulo(signo: string, trozos: readonly Trozo[]): string {
  const texto = trozos.reduce((escrito, { str, transform }, i) => {
    const anterior = trozos[i - 1];
    const hueco = anterior ? transform[4]! - anterior.transform[4]! - anterior.width : 0;
    return escrito + (hueco > 0.2 * transform[3]! ? " " : "") + str;
  }, "");
  return texto && signo + agrupar(texto.trim());
}

/** Lo que una raya lleva delante y detrás. Un exponente va más alto, y en letra más pequeña. */
function vecinosDe<T extends Trozo>(
  { x, fin, abajo, hueco: deLoDeAntes = -1, sigue }: Raya,
  trozos: readonly T[],
): readonly (T | undefined)[] {
  const enSuRenglon = trozos
    .filter(({ str, transform }) => {
      const tam = transform[3]!;
      // Al lado de un anillo, lo que se pinta justo antes y justo después de la flecha puede quedar más bajo que ella.
      const vaEntreLosDos =
        deLoDeAntes > 0 && deLoDeAntes < 2 * tam && sigue && sigue[0] > fin && sigue[0] < fin + 2 * tam;
      const lejos = Math.abs(medioDeLetra({ y: transform[5]!, tam }) - abajo);
      return lejos < (vaEntreLosDos ? 0.8 : 0.3) * tam && str.trim() !== "";
    })
    .toSorted((una, otra) => otra.transform[3]! - una.transform[3]!);
  const buscar = (huecoDe: (desde: number, hasta: number) => number) =>
    enSuRenglon.find(({ width, transform: [, , , tam = 0, desde = 0] }) => {
      const hueco = huecoDe(desde, desde + width);
      return hueco > -0.3 * tam && hueco < 2 * tam;
    });
  return [
    buscar((_, hasta) => x - hasta) ?? conNombreDebajo((_, hasta) => x - hasta, abajo, trozos),
    buscar((desde) => desde - fin) ?? conNombreDebajo((desde) => desde - fin, abajo, trozos),
  ];
}

/** «CH3–COOH», «H2O(l)». */
export const ES_SUSTANCIA = /^(?=.*\p{Lu})(?:\p{Lu}\p{Ll}?|[\d()[\]·+−–=≡-]|\((?:s|l|g|ac|aq)\))+$/u;
/** Lo más que se aparta de su flecha una sustancia cuyo nombre es más ancho que ella, en letras. */
const LO_DE_UN_NOMBRE = 6;

/** La sustancia que lleva debajo su nombre puede quedar más lejos, o más alta: la flecha está en medio de los dos. */
function conNombreDebajo<T extends Trozo>(
  huecoDe: (desde: number, hasta: number) => number,
  abajo: number,
  trozos: readonly T[],
): T | undefined {
  const cerca = trozos.flatMap((trozo) => {
    const { str, width, transform } = trozo;
    const [tam, desde, y] = [transform[3]!, transform[4]!, transform[5]!];
    const [hueco, sube] = [huecoDe(desde, desde + width) / tam, (medioDeLetra({ y, tam }) - abajo) / tam];
    return str.trim() && hueco > -0.3 && hueco < LO_DE_UN_NOMBRE && Math.abs(sube) < 2 ? [{ trozo, hueco, sube }] : [];
  });
  if (!cerca.some(({ trozo: { str }, sube }) => /\p{L}{2}/u.test(str) && sube < -0.3)) return undefined;
  const suya = cerca
    .filter(({ trozo: { str }, sube }) => /\p{L}/u.test(str) && sube > -0.3 && sube < 0.9)
    .toSorted((una, otra) => una.hueco - otra.hueco)[0]?.trozo;
  return suya && ES_SUSTANCIA.test(suya.str.trim()) ? suya : undefined;
}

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
  const detrasDe = new Map<T, T>();
  /** Lo que va delante de algo que se pintó antes, con su flecha. */
  const delanteDe = new Map<T, readonly T[]>();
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
    const [vecino, otroVecino] = vecinosDe({ ...raya, abajo }, trozos);
    if (!vecino || !otroVecino) continue;
    for (const una of [raya, otra]) if (una) escritas.add(una);
    // Entre él y la flecha pueden ir su exponente y su subíndice.
    const siguen = trozos.slice(trozos.indexOf(vecino));
    const hasta = siguen.findIndex(({ transform: [, , , , suX = 0, y = 0] }) => {
      return suX > x || Math.abs(y - vecino.transform[5]!) > 0.6 * vecino.transform[3]!;
    });
    const suyos = siguen.slice(0, hasta === -1 ? undefined : hasta);
    const transform = vecino.transform.with(4, x);
    const [encima, debajo] = [1, -1].map((lado) => rotuloDe({ ...raya, abajo }, trozos, vecino.transform[3]!, lado));
    for (const trozo of [...encima!, ...debajo!]) rotulos.add(trozo);
    const dePareja = otra && Math.abs(otra.abajo - raya.abajo) < DE_EQUILIBRIO ? "⇌" : "⇄";
    const str = (otra ? dePareja : punta) + escribirRotulo("^", encima!) + escribirRotulo("_", debajo!);
    const flecha = { ...vecino, str, width: fin - x, transform };
    // En «inicio → A → B», pintado «A», «inicio», «B», la flecha llevaría a «B».
    const sigue = siguen.slice(suyos.length).find((trozo) => trozo.str.trim());
    const llevaAOtro =
      trozos.indexOf(otroVecino) < trozos.indexOf(vecino) &&
      sigue !== undefined &&
      sigue.transform[4]! > otroVecino.transform[4]! + otroVecino.width &&
      Math.abs(sigue.transform[5]! - vecino.transform[5]!) < 0.6 * vecino.transform[3]!;
    if (llevaAOtro) delanteDe.set(otroVecino, [...suyos, flecha]);
    else detrasDe.set(suyos.at(-1)!, flecha);
  }
  if (escritas.size === 0) return [trozos, dibujado];
  const movidos = new Set([...delanteDe.values()].flat());
  return [
    trozos.flatMap((trozo) => {
      const escritos = [...(delanteDe.get(trozo) ?? []), ...(movidos.has(trozo) ? [] : [trozo]), detrasDe.get(trozo)];
      return escritos.filter((uno) => uno !== undefined && !rotulos.has(uno)) as T[];
    }),
    { ...dibujado, rayas: dibujado.rayas.filter((raya) => !escritas.has(raya)) },
  ];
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
function vecinosDe<T extends Trozo>({ x, fin, abajo }: Raya, trozos: readonly T[]): readonly (T | undefined)[] {
  const enSuRenglon = trozos
    .filter(({ str, transform }) => {
      const tam = transform[3]!;
      return Math.abs(medioDeLetra({ y: transform[5]!, tam }) - abajo) < 0.3 * tam && str.trim() !== "";
    })
    .toSorted((una, otra) => otra.transform[3]! - una.transform[3]!);
  const buscar = (huecoDe: (desde: number, hasta: number) => number) =>
    enSuRenglon.find(({ width, transform: [, , , tam = 0, desde = 0] }) => {
      const hueco = huecoDe(desde, desde + width);
      return hueco > -0.3 * tam && hueco < 2 * tam;
    });
  return [buscar((_, hasta) => x - hasta), buscar((desde) => desde - fin)];
}

import type { Trozo } from "../trozo.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, unirSeguidas } from "./trazados.ts";

/** Lo que mide cada raya, en puntos, y lo que la separa de lo que lleva detrás, en letras. */
const LARGO = [10, 60] as const;
const SEPARA = 3.5;
const CUELGA = 0.25;
/** Con menos, puede ser casualidad. */
const VARIAS = 3;
/** LaTeX hace la de «\_\_\_\_» con una raya por guion, que apenas se separan, en puntos. */
const ENTRE_GUIONES = 1;
/** La que empieza una frase, en letras: lo que mide y lo que deja hasta la palabra siguiente. */
const DE_UNA_FRASE = { largo: [2, 20], separa: [0.15, 0.8] } as const;

const PUNTUACION = /^[.,;:?!]/;

/** «———. Otro libro»: en una bibliografía, el autor de antes es una raya a media altura, pegada al punto. */
const DEL_MISMO_AUTOR = { largo: [1.5, 6], cuelga: [-0.4, -0.1] } as const;

/**
 * Las rayas en las que se escribe «V» o «F», o la letra de la pareja, delante de cada pregunta: sin ellas parecería que la
 * pareja de cada una es la que tiene al lado. Y la que empieza una frase que hay que completar.
 */
export function ponerHuecosDelante<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  if (rayas.length > RAYAS_DE_UNA_PAGINA) return trozos;
  const cortas = rayas.filter(
    ({ x, fin, abajo, arriba }) => arriba - abajo < 1 && fin - x > LARGO[0] && fin - x < LARGO[1],
  );
  const iguales = Map.groupBy(cortas, ({ x, fin }) => `${Math.round(x)} ${Math.round(fin)}`);
  const [huecos, autores] = [new Map<T, Raya>(), new Set<Raya>()];
  for (const suyas of iguales.values()) {
    if (suyas.length < VARIAS) continue;
    const preguntas = suyas.flatMap((raya) => {
      const pregunta = rayas.some((otra) => esSuLado(otra, raya)) ? undefined : loDeDetras(raya, trozos);
      return pregunta ? [[pregunta, raya] as const] : [];
    });
    if (new Set(preguntas.map(([pregunta]) => pregunta)).size < VARIAS) continue;
    for (const [pregunta, raya] of preguntas) huecos.set(pregunta, raya);
  }
  for (const raya of unirSeguidas(rayas, ENTRE_GUIONES)) {
    const puedeSer = empiezaUnRenglon(raya, trozos) && !rayas.some((otra) => sigueEnOtra(raya, otra));
    const libro = puedeSer ? loDeDetras(raya, trozos, DEL_MISMO_AUTOR.cuelga) : undefined;
    if (libro && esDelMismoAutor(libro, raya)) {
      huecos.set(libro, raya);
      autores.add(raya);
    }
    const frase = puedeSer ? loDeDetras(raya, trozos) : undefined;
    if (frase && !huecos.has(frase) && leFaltaSuPrincipio(frase, raya)) huecos.set(frase, raya);
  }
  return trozos.flatMap((trozo) => {
    const raya = huecos.get(trozo);
    if (!raya) return [trozo];
    const str = autores.has(raya) ? "———" : PUNTUACION.test(trozo.str) ? "____" : "____ ";
    return [{ ...trozo, str, width: raya.fin - raya.x, transform: trozo.transform.with(4, raya.x) }, trozo];
  });
}

/** Empieza donde otros renglones, y no es un recuadro. */
const empiezaUnRenglon = ({ x, abajo, arriba }: Raya, trozos: readonly Trozo[]): boolean =>
  arriba - abajo < 1 && trozos.some(({ transform }) => Math.abs(transform[4]! - x) < 1);

/** El borde de una tabla va a trozos, uno por columna. */
const sigueEnOtra = ({ fin, abajo }: Raya, otra: Raya): boolean =>
  Math.abs(otra.x - fin) < 1 && Math.abs(otra.abajo - abajo) < 2;

/** «____ es la capital de Francia.»; o «____.», si es la última palabra y ha bajado a otro renglón. */
function leFaltaSuPrincipio({ str, transform }: Trozo, { x, fin }: Raya): boolean {
  const { largo, separa } = DE_UNA_FRASE;
  const [mide, deja] = [fin - x, transform[4]! - fin].map((puntos) => puntos / transform[3]!) as [number, number];
  const vaPegada = PUNTUACION.test(str) ? deja < separa[0] : /^\p{Ll}/u.test(str) && deja > separa[0];
  return vaPegada && mide > largo[0] && mide < largo[1] && deja < separa[1];
}

function esDelMismoAutor({ str, transform }: Trozo, { x, fin }: Raya): boolean {
  const [menos, mas] = DEL_MISMO_AUTOR.largo;
  const mide = (fin - x) / transform[3]!;
  return /^[.,]/.test(str) && mide > menos && mide < mas && transform[4]! - fin < 0.1 * transform[3]!;
}

/** Lo primero de su renglón, si encima de la raya no hay nada escrito. */
function loDeDetras<T extends Trozo>(
  { x, fin, abajo }: Raya,
  trozos: readonly T[],
  [desde, hasta]: readonly [number, number] = [-0.05, CUELGA],
): T | undefined {
  const enSuRenglon = trozos.filter(({ str, transform: [, , , tam = 0, , y = 0] }) => {
    const cuelga = (y - abajo) / tam;
    return cuelga > desde && cuelga < hasta && str.trim() !== "";
  });
  const [primero] = enSuRenglon.toSorted((uno, otro) => uno.transform[4]! - otro.transform[4]!);
  const hueco = primero ? (primero.transform[4]! - fin) / primero.transform[3]! : -1;
  const hayAlgoEncima = trozos.some(
    ({ str, width, transform: [, , , tam = 0, suX = 0, y = 0] }) =>
      str.trim() !== "" && suX < fin - 0.1 && suX + width > x && Math.abs(y - abajo) < tam,
  );
  return hueco > -0.01 && hueco < SEPARA && !hayAlgoEncima ? primero : undefined;
}

/** La raya de una caja acaba en otra de pie. */
export const esSuLado = (otra: Raya, { x, fin, abajo }: Raya): boolean =>
  otra.arriba - otra.abajo > 5 &&
  otra.abajo < abajo + 2 &&
  otra.arriba > abajo - 2 &&
  Math.min(Math.abs(otra.x - x), Math.abs(otra.x - fin)) < 2;

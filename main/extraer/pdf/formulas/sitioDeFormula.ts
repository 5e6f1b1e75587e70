import type { Raya } from "../dibujos/trazados.ts";
import { type AlMargen, medioDeLetra } from "../trozo.ts";
import { type ConCuerpo, juntar, type Signo } from "./ordenDeFormula.ts";
import { NUMERO_DE_FORMULA } from "./palabras.ts";
import { PEQUENA } from "./pieza.ts";

/** Lo que el código o una tabla se apartan del margen del texto, en letras. */
export const SANGRIA = 4;

const LARGO_DE_RENGLON = 15;
const PAPEL = { x: -Infinity, fin: Infinity };

/** Los márgenes entre los que cae algo: los del renglón largo que tiene más cerca, o los del papel. */
export function columnaDe({ x, fin, abajo }: Raya, renglones: readonly Signo<unknown>[]): Pick<Raya, "x" | "fin"> {
  // Las últimas celdas de una tabla empiezan mucho más adentro.
  const largos = renglones.filter(
    (renglon) =>
      renglon.fin - renglon.x > LARGO_DE_RENGLON * renglon.tam &&
      renglon.x < Math.min(fin, x + SANGRIA * renglon.tam) &&
      renglon.fin > x,
  );
  // Una celda ancha, más abajo, no es la columna del texto corto que hay antes de su tabla: alguno pasa por su margen.
  const estaEnMedio = ({ y }: Signo<unknown>, largo: Signo<unknown>) => y < abajo && y > largo.y;
  const losQuePasan = (largo: Signo<unknown>) =>
    renglones.filter(
      (otro) => otro.x < largo.x - largo.tam && otro.fin > largo.x + largo.tam && estaEnMedio(otro, largo),
    );
  const lejos = ({ y }: Signo<unknown>) => Math.abs(y - abajo);
  const [cercano, ...otros] = largos.toSorted((uno, otro) => lejos(uno) - lejos(otro));
  if (!cercano) return PAPEL;
  const suyo = [cercano, ...otros].find((largo) => losQuePasan(largo).length === 0);
  // Los puntos de una lista sí van en la de su título, que empieza antes.
  return suyo ?? { x: Math.min(...losQuePasan(cercano).map(({ x: margen }) => margen)), fin: cercano.fin };
}

/** Una llave o un paréntesis van con todas las filas de lo que abren. */
export const esAlto = ({ arriba, abajo, tam }: Signo<unknown>): boolean => arriba - abajo > 1.5 * tam;

/** Lo que ya está en su sitio, en el orden en que se lee, y la fórmula de cada signo que no es del texto. */
export interface Leido<T> {
  readonly puestos: readonly Signo<T>[];
  readonly formulaDe: ReadonlyMap<Signo<T>, readonly Signo<T>[]>;
}

/** Una fórmula entera, con el medio de su renglón y los márgenes entre los que cae. */
interface Formula extends Signo<ConCuerpo> {
  readonly medio: number;
  readonly columna: Pick<Raya, "x" | "fin">;
}

/** Entre qué signos de los ya puestos va una fórmula: en el hueco de su renglón, o entre dos renglones. */
export function sitioDe<T extends AlMargen & ConCuerpo>(
  signos: readonly Signo<T>[],
  leido: Leido<T>,
  renglones: readonly Signo<T>[],
  esDeNavegador: boolean,
): number {
  const entera = juntar(signos);
  const { arriba, abajo, tam, renglon, texto } = entera;
  const medio = renglon === undefined ? (arriba + abajo) / 2 : medioDeLetra({ y: renglon, tam });
  const formula = { ...entera, medio, columna: columnaDe(entera, renglones) };
  const cubre = texto === "→" ? laQueCubre(formula, leido.puestos) : -1;
  if (cubre !== -1) return cubre;
  const sitio = sitioEnSuRenglon(formula, leido, esDeNavegador);
  if (sitio !== -1) return sitio;
  return esDeNavegador ? sitioBajoSuRenglonEnLaWeb(formula, leido) : sitioBajoSuRenglon(formula, leido);
}

/** La flecha de «AB» va con ellas, y no con el renglón de encima. */
const laQueCubre = ({ x, fin, arriba, abajo, tam }: Formula, puestos: readonly Signo<unknown>[]): number =>
  puestos.findIndex(
    (signo) =>
      signo.x < (x + fin) / 2 &&
      signo.fin > x + 0.2 * tam &&
      signo.arriba < (arriba + abajo) / 2 &&
      Math.abs(abajo - signo.arriba) < 0.3 * tam,
  );

/** Detrás o delante de lo que tiene a un lado, o −1 si no hay nada que sea de su renglón. */
function sitioEnSuRenglon<T extends AlMargen>(formula: Formula, leido: Leido<T>, esDeNavegador: boolean): number {
  const { x, fin, tam, renglon: suyo, columna } = formula;
  const { puestos, formulaDe } = leido;
  const renglon = loDeSuRenglon(formula, puestos);
  const estaEnSuColumna = (signo: Raya) => signo.fin > columna.x - tam && signo.x < columna.fin + tam;
  const esSuyo = (signo: Signo<T>, hueco: number) =>
    hueco < 3 * tam ||
    ((suyo !== undefined || formulaDe.has(signo) || NUMERO_DE_FORMULA.test(signo.texto)) &&
      (!esDeNavegador || estaEnSuColumna(signo)));
  const anterior = renglon.filter((signo) => signo.fin < x + 0.3 * tam).toSorted((a, b) => b.fin - a.fin)[0];
  if (anterior && esSuyo(anterior, x - anterior.fin)) return sitioTras(anterior, renglon, formula, leido);
  const siguiente = renglon.filter((signo) => signo.x > fin - 0.3 * tam).toSorted((a, b) => a.x - b.x)[0];
  return siguiente && esSuyo(siguiente, siguiente.x - fin) ? puestos.indexOf(siguiente) : -1;
}

/** Lo que tiene a los lados, a su altura. */
function loDeSuRenglon<T extends AlMargen>(
  { arriba, abajo, tam, renglon, medio }: Formula,
  puestos: readonly Signo<T>[],
): readonly Signo<T>[] {
  const lejos = (signo: Signo<T>) => (esAlto(signo) ? 0 : Math.abs(medioDeLetra(signo) - medio));
  const alLado = puestos.filter(
    (signo) =>
      !signo.trozos[0]?.alMargen &&
      (signo.y === renglon || // un «−1» solo puede quedar más alto que las letras de su renglón
        (signo.y > abajo - 0.25 * signo.tam && medioDeLetra(signo) < arriba) ||
        (esAlto(signo) && signo.abajo < medio && signo.arriba > medio)),
  );
  const cerca = Math.min(...alLado.map(lejos)) + 0.3 * tam;
  return alLado.filter((signo) => lejos(signo) < cerca);
}

/** Detrás de un signo, de lo que va con él y de las filas que tiene encima la suya. */
function sitioTras<T>(
  anterior: Signo<T>,
  renglon: readonly Signo<T>[],
  { x, tam, medio }: Formula,
  { puestos, formulaDe }: Leido<T>,
): number {
  let detras = puestos.indexOf(anterior) + 1;
  // La flecha, el exponente y el subíndice de la última letra van con ella.
  const esSuFlecha = (signo: Signo<T>) => signo.texto === "\u20d7" && signo.x < anterior.fin;
  const vaConElla = (signo: Signo<T>) =>
    formulaDe.has(signo) &&
    formulaDe.get(signo) === formulaDe.get(anterior) &&
    signo.tam < PEQUENA * tam &&
    signo.x > anterior.x - 0.1 * tam &&
    signo.fin < x;
  while (puestos[detras] && (esSuFlecha(puestos[detras]!) || vaConElla(puestos[detras]!))) detras += 1;
  const abre = esAlto(anterior) ? anterior : renglon.findLast((signo) => esAlto(signo) && signo.x < anterior.x);
  if (!abre) return detras;
  // Una fila va detrás de las de encima, y el número de una función a trozos, detrás de todas, que pueden pintarse por columnas.
  const vaAntes = (signo: Signo<T>) =>
    formulaDe.has(signo) && signo.y > abre.abajo && signo.y < abre.arriba && (signo.y >= medio || signo.fin < x);
  while (puestos[detras] && vaAntes(puestos[detras]!)) detras += 1;
  return detras;
}

/** Detrás del último renglón que tiene encima en su columna. */
function sitioBajoSuRenglon<T extends ConCuerpo>(formula: Formula, leido: Leido<T>): number {
  const { puestos, formulaDe } = leido;
  const encima = loDeEncima(formula, puestos);
  if (encima.length === 0) return 0;
  const renglon = elMasBajo(encima);
  const { x, fin } = renglonDe(
    renglon.reduce((uno, otro) => (otro.tam > uno.tam ? otro : uno)),
    puestos,
  );
  const entero = juntar(renglon);
  const esDelRenglon = (signo: Signo<T>) =>
    estanALaPar(signo, entero) && (formulaDe.has(signo) || (signo.x >= x && signo.fin <= fin));
  return trasLoQueSigue(puestos.findLastIndex(esDelRenglon) + 1, formula, leido);
}

/** En una página web, lo que hay a los lados del renglón de encima son los nombres de las otras columnas de una tabla. */
function sitioBajoSuRenglonEnLaWeb<T>(formula: Formula, leido: Leido<T>): number {
  const { fin, arriba, abajo, medio, columna, trozos } = formula;
  const { puestos } = leido;
  const enSuColumna = loDeEncima(formula, puestos);
  // Lo primero de la última columna del texto va delante de lo que tiene debajo.
  const debajo = puestos.findIndex((signo) => signo.y < abajo && signo.x < columna.fin && signo.fin > columna.x);
  const tieneADerecha = puestos.some((signo) => signo.x > fin && signo.abajo < arriba && signo.arriba > abajo);
  if (enSuColumna.length === 0 && debajo !== -1 && !tieneADerecha) {
    return empiezaUnaTarjeta(puestos, debajo, abajo) ? debajo - 1 : debajo;
  }
  // La primera fila de una tabla que empieza la página puede no tener nada encima de la primera columna.
  const suyos = enSuColumna.length > 0 ? enSuColumna : puestos.filter((signo) => signo.y > medio);
  if (suyos.length === 0) return 0;
  const renglon = juntar(elMasBajo(suyos));
  // Los nombres de una tabla se pintan seguidos; lo que está a la misma altura en otra columna del texto, mucho después.
  const cercanos = new Set(trozos.some(({ cuerpo }) => cuerpo !== undefined) ? suyos : puestos);
  let sitio = puestos.findLastIndex((signo) => cercanos.has(signo) && estanALaPar(signo, renglon)) + 1;
  while (puestos[sitio] && estanALaPar(puestos[sitio]!, renglon)) sitio += 1;
  return trasLoQueSigue(sitio, formula, leido);
}

/**
 * Debajo de una fórmula que va sola, el número o la letra de una tarjeta está a la izquierda de su texto. El de la fila de una
 * tabla, a media altura, no queda tan lejos de la fórmula con la que empieza su celda.
 */
function empiezaUnaTarjeta(puestos: readonly Signo<unknown>[], i: number, pie: number): boolean {
  const [numero, { x, y, tam }] = [puestos[i - 1], puestos[i]!];
  return (
    numero !== undefined &&
    /^(?:\d{1,2}|\p{Lu})$/u.test(numero.texto) &&
    numero.fin < x &&
    Math.abs(numero.y - y) < 0.3 * tam &&
    pie - y > 2 * tam
  );
}

/** El renglón más cercano puede ser tan corto que acabe antes que la fórmula. */
function loDeEncima<T>({ x, fin, tam, medio, columna }: Formula, puestos: readonly Signo<T>[]): readonly Signo<T>[] {
  const [margen, borde] = [Math.min(columna.x, x) - tam, Math.max(columna.fin, fin) + tam];
  return puestos.filter((signo) => signo.y > medio && signo.fin > margen && signo.x < borde);
}

const estanALaPar = (una: Raya, otra: Raya): boolean => una.abajo < otra.arriba && una.arriba > otra.abajo;

/** En un documento estropeado hay letras sin alto, que no están a la altura de nada. */
function elMasBajo<T>(signos: readonly Signo<T>[]): readonly Signo<T>[] {
  const masBajo = signos.reduce((uno, otro) => (otro.y < uno.y ? otro : uno));
  return signos.filter((signo) => signo === masBajo || estanALaPar(signo, masBajo));
}

/** Detrás de lo que una suma lleva debajo, o de lo que divide a un quebrado, puede seguir su renglón, y la frase en la que está. */
function trasLoQueSigue<T>(desde: number, { medio, tam }: Formula, { puestos, formulaDe }: Leido<T>): number {
  const estaDetras = (signo: Signo<T>, antes: Signo<T>) =>
    signo.x > antes.x - 0.1 * tam && signo.x < antes.fin + 2 * tam;
  const sigue = (signo: Signo<T>, antes: Signo<T>) =>
    formulaDe.has(signo) &&
    signo.y > medio &&
    (formulaDe.get(signo) === formulaDe.get(antes) || (formulaDe.has(antes) && estaDetras(signo, antes)));
  const subeASuFrase = (signo: Signo<T>, antes: Signo<T>) =>
    signo.abajo > medio &&
    signo.x > antes.fin - 0.1 * tam &&
    signo.x < antes.fin + 2 * tam &&
    signo.y > antes.y &&
    signo.abajo < antes.arriba + 0.5 * tam;
  let sitio = desde;
  while (sitio > 0 && puestos[sitio]) {
    const [antes, signo] = [puestos[sitio - 1]!, puestos[sitio]!];
    if (!sigue(signo, antes) && !subeASuFrase(signo, antes)) break;
    sitio += 1;
  }
  return sitio;
}

/** Hasta dónde llega por los dos lados el renglón de este signo. */
export function renglonDe<T extends ConCuerpo>(signo: Signo<T>, puestos: readonly Signo<T>[]): Raya {
  let { x, fin } = signo;
  // Las filas de una matriz van más arriba y más abajo que él.
  const loCruza = ({ arriba, abajo, tam }: Raya & { readonly tam: number }) =>
    Math.min(arriba, signo.arriba) - Math.max(abajo, signo.abajo) > 0.1 * tam;
  const enElSuyo = puestos
    .filter((otro) => Math.abs(otro.y - signo.y) < 0.5 * otro.tam || loCruza(otro))
    .toSorted((a, b) => a.x - b.x);
  for (const otro of enElSuyo) if (otro.x > x && otro.x < fin + 1.5 * signo.tam) fin = Math.max(fin, otro.fin);
  for (const otro of enElSuyo.toReversed()) {
    // Entre dos igualdades de una frase puede haber un hueco ancho: «a = 1,    b = 2 y ya».
    const hueco = otro.trozos[0]?.cuerpo === undefined ? 1.5 : 2.7;
    if (otro.fin < fin && otro.fin > x - hueco * signo.tam) x = Math.min(x, otro.x);
  }
  return { ...signo, x, fin };
}

/** Un renglón muy estirado llega palabra a palabra. */
export const esDeUnaFrase = ({ x, fin, tam }: Signo<unknown>, renglon: readonly Signo<unknown>[]): boolean =>
  renglon.filter((otro) => otro.x < fin + tam && otro.fin > x - tam && /^\p{Ll}{2}/u.test(otro.texto)).length > 1;

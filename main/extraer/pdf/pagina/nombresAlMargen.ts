import type { LineaDePdf, TrozoDePdf } from "../renglones/linea.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import {
  enTiradas,
  estanALaPar,
  hastaElMargen,
  HASTA_EL_TEXTO,
  HUECO,
  margenIzquierdo,
  RENGLON,
  type Tirada,
} from "./tiradas.ts";

/** Los nombres que van al margen de un párrafo, uno debajo de otro, y el renglón con el que se pintan. */
export interface NombresAlMargen {
  readonly renglon: { readonly x: number; readonly y: number };
  /** Lo que anota a la derecha un título, o el final de un párrafo, va debajo de él. */
  readonly vaDebajo?: boolean;
  /** El que se pinta delante de su renglón empieza con él. */
  readonly loEmpieza?: boolean;
  readonly nombres: readonly LineaDePdf[];
}

/** «\maketitle», «abstract (env.)»: una nota lleva más palabras, y «iv» es el número de la página. */
const NOMBRE = /^(?![ivxlc]+$)(?=.*\p{L}{2})\S+(?: \(\S+\))?$/u;

/** «Clases de marcas», encima de los nombres de cada una. */
const ROTULO = /^\p{L}+(?: \p{L}+){0,2}$/u;

/** En letras: los nombres acaban todos a lo mismo del texto. En una tabla, lo que empieza a la vez son las celdas. */
const JUNTO_AL_TEXTO = 1.3;
/** Lo que queda más lejos es otra columna, aunque se pinte detrás de lo suyo. */
const LEJOS_DEL_TEXTO = 15;

/**
 * LaTeX pinta lo que va al margen izquierdo justo detrás del renglón que tiene al lado; si son varios nombres, los de debajo
 * quedan a la altura de otros renglones, que no tienen que ver con ellos. El de una orden que se explica o se
 * programa a su lado puede ir antes, o detrás de todo lo que se dice de ella.
 */
export function apartarNombres<T extends TrozoDePdf>(
  trozos: readonly T[],
  leer: (trozos: readonly T[]) => readonly LineaDePdf[],
  esDeCodigo: (letra: string) => boolean,
): readonly [readonly T[], readonly NombresAlMargen[]] {
  if (trozos.length > TROZOS_DE_UNA_PAGINA) return [trozos, []];
  const izquierda = margenIzquierdo(enTiradas(trozos), esDeCodigo);
  const tiradas = enTiradas(trozos, izquierda);
  const estaFuera = ({ fin, tam }: Tirada<T>) =>
    fin < izquierda - HASTA_EL_TEXTO * tam && fin > izquierda - LEJOS_DEL_TEXTO * tam;
  const esOrden = (una: Tirada<T>) => estaFuera(una) && una.trozos.every(({ fontName = "" }) => esDeCodigo(fontName));
  // «resumen (entorno)» va sólo en parte en la letra de las órdenes.
  const nombraAlgo = (una: Tirada<T>) =>
    esOrden(una) ||
    (esDeCodigo(una.trozos[0]!.fontName ?? "") && /\(\p{L}+\.?\)$/u.test(una.trozos.map(({ str }) => str).join("")));
  const acabanIgual = tiradas.every((una) => !esOrden(una) || una.fin > izquierda - JUNTO_AL_TEXTO * una.tam);
  const { fin: derecha, tam: cuerpo } = hastaElMargen(tiradas) ?? { fin: Infinity, tam: Infinity };
  const anotaUnTitulo = (titulo: Tirada<T> | undefined, { x, y, tam }: Tirada<T>) =>
    titulo !== undefined &&
    x > derecha + HUECO * tam &&
    Math.abs(titulo.y - y) < 0.1 * tam &&
    tam < 0.9 * titulo.tam &&
    titulo.tam > 1.05 * cuerpo && // en una tabla, lo que va en la última columna puede ser más pequeño
    titulo.fin < derecha - RENGLON * tam;
  const loQueNombra = (desde: number, hasta: number) => {
    const { y, fin, tam } = tiradas[desde]!;
    const alLado = tiradas.find((una) => una.x > fin && Math.abs(una.y - y) < 0.3 * tam);
    const renglon = alLado ?? tiradas[hasta]; // el de lo que sigue en otra página queda encima del pie
    // Lo que va entre llaves se escribe detrás de su orden.
    return renglon && !/^\*?[[{]/.test(renglon.trozos[0]!.str) && renglon.y < y + 0.3 * tam ? renglon : undefined;
  };
  const dice = (una: Tirada<T>, algo: RegExp) => una.trozos.some(({ str }) => algo.test(str));
  // El número de un renglón de programa también queda fuera.
  const esNombre = (una: Tirada<T>) => estaFuera(una) && dice(una, /[^\d\s]/);
  const apartados = new Set<T>();
  const alMargen: NombresAlMargen[] = [];
  let suelo = Infinity;
  for (let i = 0; i < tiradas.length; i++) {
    const [anterior, primero] = [tiradas[i - 1], tiradas[i]!];
    if (anotaUnTitulo(anterior, primero)) {
      const nombres = leer(primero.trozos);
      if (nombres.length !== 1 || !NOMBRE.test(nombres[0]!.texto)) continue;
      for (const trozo of primero.trozos) apartados.add(trozo);
      alMargen.push({ renglon: anterior!, nombres, vaDebajo: true });
    }
    if (!esNombre(primero)) continue;
    const sigue = tiradas.findIndex((una, j) => j > i && !(esNombre(una) && una.y < tiradas[j - 1]!.y));
    const hasta = sigue === -1 ? tiradas.length : sigue;
    // «Referencias cru-» puede llevar un hueco tan ancho que parezcan dos nombres.
    if (
      tiradas[hasta] &&
      esNombre(tiradas[hasta]) &&
      dice(tiradas[hasta], /\p{L}/u) &&
      estanALaPar(tiradas[hasta - 1]!, tiradas[hasta])
    ) {
      while (i + 1 < tiradas.length && esNombre(tiradas[i + 1]!)) i += 1;
      continue;
    }
    const suyos = tiradas.slice(i, hasta);
    const baja = anterior ? (anterior.y - primero.y) / primero.tam : Infinity;
    const vaALaPar = estanALaPar(primero, tiradas[hasta]);
    // El que no cabe a la altura de su renglón baja hasta debajo de los de antes, y ahí puede haber otro a la par.
    const haBajado = suelo - primero.y < 1.8 * primero.tam && !(vaALaPar && alMargen.at(-1)?.loEmpieza);
    const vaDetras = baja > -0.1 && (baja < 0.3 || haBajado);
    const loEmpieza = vaALaPar && !vaDetras;
    const renglon = vaDetras ? anterior : acabanIgual && suyos.some(nombraAlgo) ? loQueNombra(i, hasta) : undefined;
    // «\begin{resumen}», «texto», «\end{resumen}» no se reparten; debajo de una nota sí puede haber un nombre.
    if (esOrden(primero)) i = hasta - 1;
    const nombres = suyos.flatMap((tirada) => leer(tirada.trozos));
    const losRotula = (j: number, texto: string) => j === 0 && suyos[1] && esOrden(suyos[1]) && ROTULO.test(texto);
    const loSon =
      nombres.length === suyos.length &&
      suyos.some((una) => dice(una, /[\p{L}\\]/u)) &&
      nombres.every(
        ({ texto }, j) =>
          (esOrden(suyos[j]!) ? /^(?!\\(?:end\{|[[\]()]$)).*\D/ : NOMBRE).test(texto) || losRotula(j, texto),
      ) &&
      !(loEmpieza && nombres.at(-1)!.texto.endsWith("=")); // «ancho = 3» es todo del texto
    // Al lado de una muestra, «•», o de los puntos de un índice, no hay ningún párrafo.
    const sigueEnOtra = renglon && primero.y - renglon.y > primero.tam;
    if (!renglon || !(sigueEnOtra || dice(renglon, /[^\s.,…•]/)) || primero.fin > renglon.x || !loSon) continue;
    for (const trozo of suyos.flatMap((tirada) => tirada.trozos)) apartados.add(trozo);
    alMargen.push({ renglon, nombres: juntarNombres(nombres, suyos.map(esOrden)), loEmpieza });
    suelo = suyos.at(-1)!.y;
    i = hasta - 1;
  }
  return apartados.size > 0 ? [trozos.filter((trozo) => !apartados.has(trozo)), alMargen] : [trozos, []];
}

/** «Referencias» y, debajo, «cruzadas», o «(opción)»: es uno en dos renglones. Los que van en letra de máquina son varios. */
const juntarNombres = (nombres: readonly LineaDePdf[], sonOrdenes: readonly boolean[]): readonly LineaDePdf[] =>
  nombres.reduce<readonly LineaDePdf[]>((juntos, nombre, i) => {
    const anterior = juntos.at(-1);
    const esUnaFrase = sonOrdenes[i] === sonOrdenes[i - 1] && (!sonOrdenes[i] || anterior?.texto.includes(" "));
    const sigue =
      anterior &&
      (nombre.texto.startsWith("(") || (esUnaFrase && /^\p{Lu}.*\n\p{Ll}/u.test(`${anterior.texto}\n${nombre.texto}`)));
    return sigue
      ? [...juntos.slice(0, -1), { ...anterior, texto: unirLineas(anterior.texto, nombre.texto) }]
      : [...juntos, nombre];
  }, []);

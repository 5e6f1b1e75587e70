import type { Dibujado } from "../dibujos/dibujos.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { PorAltura } from "../porAltura.ts";
import type { LineaDePdf } from "./linea.ts";

type Letra = Dibujado["letras"][number];

const cruza = (raya: Raya, y: number, tam: number): boolean =>
  raya.abajo > y + 0.12 * tam && raya.arriba < y + 0.42 * tam;

/** Un lado de un recuadro que le cae encima a lo escrito, como los de un mapa, no lo tacha. */
const esLadoDe = (raya: Raya, { x, fin, abajo, arriba }: Raya): boolean =>
  Math.abs(raya.x - x) < 1 &&
  Math.abs(raya.fin - fin) < 1 &&
  Math.min(Math.abs(raya.abajo - abajo), Math.abs(raya.arriba - arriba)) < 1;

/** Con más, todas del mismo ancho, son el fondo de un botón, que va cambiando de color. */
const RAYAS_DE_TACHAR = 2;

const sinDegradados = (rayas: readonly Raya[]): readonly Raya[] =>
  [...Map.groupBy(rayas, ({ x, fin }) => `${x} ${fin}`).values()]
    .filter(({ length }) => length <= RAYAS_DE_TACHAR)
    .flat();

const RAYAS_DE_UN_PAPEL = 6;

/** En un papel pautado, unas rayas caen a media altura de lo escrito y otras no: las de un párrafo tachado caen todas. */
function sinPauta(rayas: readonly Raya[], lineas: readonly LineaDePdf[]): readonly Raya[] {
  const tachaAlgo = (raya: Raya) =>
    lineas.some(({ x, fin, y, tam }) => cruza(raya, y, tam) && raya.x < fin && raya.fin > x);
  const iguales = Map.groupBy(rayas, ({ x, fin }) => `${Math.round(x)} ${Math.round(fin)}`);
  return [...iguales.values()]
    .filter((suyas) => suyas.length < RAYAS_DE_UN_PAPEL || 4 * suyas.filter(tachaAlgo).length > 3 * suyas.length)
    .flat();
}

/** Lo que cruza una raya a media altura está tachado: quien lo escribió lo dio por malo, y debe verse. */
export function verTachadas(
  lineas: readonly LineaDePdf[],
  { letras, rayas, cajas }: Pick<Dibujado, "letras" | "rayas" | "cajas">,
): readonly LineaDePdf[] {
  const tumbadas = sinPauta(
    rayas.filter(({ x, fin, abajo, arriba }) => fin - x > 3 * (arriba - abajo)),
    lineas,
  );
  let deLaPagina: PorAltura<Letra> | undefined;
  return lineas.map((linea) => {
    const { texto, x, fin, y, tam } = linea;
    const suyas = sinDegradados(
      tumbadas.filter(
        (raya) =>
          cruza(raya, y, tam) &&
          raya.x > x - 0.5 * tam &&
          raya.fin < fin + 0.5 * tam &&
          !cajas.some((caja) => esLadoDe(raya, caja)),
      ),
    );
    if (suyas.length === 0) return linea;
    // A su altura también está lo de las celdas y las columnas de al lado.
    deLaPagina ??= new PorAltura(letras, ({ transform }) => transform[5]!);
    const deSuRenglon = deLaPagina.entre(y - tam, y + tam).filter(({ transform: [, , , , suX = 0, suY = 0] }) => {
      return Math.abs(suY - y) < 0.1 * tam && suX > x - 0.5 * tam && suX < fin;
    });
    // De derecha a izquierda, lo que se pone no mueve lo que falta.
    const tachado = enteras(suyas, 0.5 * tam).reduceRight((escrito, raya) => tachar(escrito, deSuRenglon, raya), texto);
    return { ...linea, texto: tachado };
  });
}

/** LaTeX raya cada palabra, y cada hueco, por separado. */
export function enteras(rayas: readonly Raya[], hueco: number): readonly Raya[] {
  const juntas: Raya[] = [];
  for (const raya of rayas.toSorted((una, otra) => una.x - otra.x)) {
    const anterior = juntas.at(-1);
    if (anterior && raya.x < anterior.fin + hueco) {
      juntas[juntas.length - 1] = { ...anterior, fin: Math.max(anterior.fin, raya.fin) };
    } else juntas.push(raya);
  }
  return juntas;
}

const escribir = (letras: readonly Letra[]): string => letras.map(({ str }) => str).join("");

/** Lo que una viñeta, una llamada o una fórmula cambian la cuenta de las letras de su renglón. */
const HOLGURA = 3;

const cubreJusto = (raya: Raya, primera: Letra, ultima: Letra): boolean => {
  const [, , , tam = 0, x = 0] = primera.transform;
  // Puede llevarse el espacio de detrás.
  const sobra = raya.fin - ultima.transform[4]! - ultima.width;
  return Math.abs(x - raya.x) < 0.1 * tam && sobra > -0.1 * tam && sobra < 0.35 * tam;
};

/** El renglón ya no tiene las letras una a una: lo tachado se busca en él por lo que dice, sin contar los huecos. */
function tachar(texto: string, letras: readonly Letra[], raya: Raya): string {
  const estaTachada = ({ transform: [, , , tam = 0, x = 0, y = 0], width }: Letra) => {
    const medio = x + width / 2;
    // La raya de un quebrado con otro dentro pasa por encima de las letras pequeñas que están a la altura del renglón.
    return medio > raya.x && medio < raya.fin && cruza(raya, y, tam);
  };
  const tachadas = letras.filter(estaTachada);
  const tachado = escribir(tachadas);
  // Quien corrige un texto puede quitar sólo «3–», o media palabra: la raya empieza y acaba con sus letras.
  const esJusta = tachadas.length > 1 && cubreJusto(raya, tachadas[0]!, tachadas.at(-1)!);
  const delante = escribir(letras.filter(({ transform }) => transform[4]! < raya.x)).length;
  const signos = Array.from(texto.matchAll(/\S/g));
  const seguidos = signos.map(([signo]) => signo).join("");
  // La misma palabra puede estar antes sin tachar.
  const desde = seguidos.startsWith(tachado, delante)
    ? delante
    : seguidos.indexOf(tachado, Math.max(0, delante - HOLGURA));
  // En un plano, una raya suelta cae encima del guion de «S-302-1».
  const diceAlgo =
    (esJusta && /^[\p{L}\p{N}]/u.test(tachado)) || /[\p{L}\p{N}](?:[=≠<>≤≥][−-]?)?[\p{L}\p{N}]/u.test(tachado);
  if (desde === -1 || !diceAlgo) return texto;
  const [abre, cierra] = [signos[desde]!.index, signos[desde + tachado.length - 1]!.index + 1];
  // La que parte una palabra por sus dos lados, o coge varias y deja una a medias, es de otra cosa que les cae encima.
  const partidas = [/\p{L}$/u.test(texto.slice(0, abre)), /^\p{L}/u.test(texto.slice(cierra))].filter(Boolean).length;
  if (partidas === 2 || (partidas === 1 && !esJusta)) return texto;
  return `${texto.slice(0, abre)}~~${texto.slice(abre, cierra)}~~${texto.slice(cierra)}`;
}

import { medir, type Signo } from "../formulas/ordenDeFormula.ts";
import { type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";

interface Flotante extends Trozo {
  readonly celda?: number | undefined;
}

interface Termino<T> {
  readonly partes: Signo<T>[];
  readonly definicion: T;
}

/** Un término, o lo que dice un menú, es más corto. */
const LARGO = 40;

/**
 * Los términos de un glosario que una página web deja flotando a la izquierda se pintan todos antes que el texto: cada uno se lee
 * delante de su definición.
 */
export function repartirTerminos<T extends Flotante>(trozos: readonly T[]): readonly T[] {
  if (trozos.length > TROZOS_DE_UNA_PAGINA) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim()).map(medir);
  const hasta = escritos.findIndex(({ y, tam }, i) => i > 1 && y > escritos[i - 1]!.y + tam);
  if (hasta === -1) return trozos;
  const terminos = terminosDe(escritos.slice(0, hasta), escritos.slice(hasta));
  if (terminos.length < 2 || esUnMenu(terminos, escritos.slice(hasta))) return trozos;
  const movidos = new Set(terminos.flatMap(({ partes }) => partes.flatMap((parte) => parte.trozos)));
  const porDefinicion = new Map(terminos.map(({ partes, definicion }) => [definicion, partes]));
  return trozos.flatMap((trozo) =>
    movidos.has(trozo) ? [] : [...(porDefinicion.get(trozo) ?? []).flatMap((parte) => parte.trozos), trozo],
  );
}

/** Los últimos de los que flotan, si cada uno tiene la suya: encima puede haber un menú, que también flota. */
function terminosDe<T extends Flotante>(
  flotan: readonly Signo<T>[],
  texto: readonly Signo<T>[],
): readonly Termino<T>[] {
  const renglones = Map.groupBy(texto, ({ y }) => Math.round(y));
  // El que no cabe debajo de otro de varios renglones baja algo más que su definición.
  const alLadoDe = ({ y, tam }: Signo<T>) => {
    for (let sube = 0; sube < tam; sube += 1) {
      const renglon = renglones.get(Math.round(y) + sube);
      if (renglon) return renglon.reduce((uno, otro) => (uno.x < otro.x ? uno : otro));
    }
    return undefined;
  };
  let terminos: Termino<T>[] = [];
  let esOtraCosa = false;
  for (const [i, flotante] of flotan.entries()) {
    // Lo que va en el mismo renglón es de lo mismo, aunque cambie de letra: «creatinina ≥ 0,3».
    const alLado = i > 0 && Math.abs(flotan[i - 1]!.y - flotante.y) < 0.1 * flotante.tam;
    const sigue = alLado || (i > 0 && vaDebajo(flotan[i - 1]!, flotante));
    esOtraCosa &&= sigue;
    const primero = alLadoDe(flotante);
    const ultimo = terminos.at(-1);
    const empieza = primero !== undefined && empiezaSuDefinicion(flotante, primero);
    const esDelUltimo = alLado || primero?.trozos[0] === ultimo?.definicion;
    const acaba = !alLado && /^\p{Ll}/u.test(flotante.texto) && letraDe(flotante) === letraDe(ultimo?.partes[0]);
    if (!esOtraCosa && empieza && !esDelUltimo) {
      terminos.push({ partes: [flotante], definicion: primero.trozos[0]! });
    } else if (!esOtraCosa && sigue && ultimo && (empieza || acaba)) {
      ultimo.partes.push(flotante);
    } else {
      terminos = [];
      esOtraCosa = true;
    }
  }
  // Delante de lo que flota no hay frases: son las de una columna, que se pinta antes que la de al lado.
  const letras = new Set(terminos.map(({ definicion }) => definicion.fontName));
  return flotan.some((flotante) => flotante.texto.length > LARGO && letras.has(letraDe(flotante))) ? [] : terminos;
}

/** Al lado de un menú puede empezar una lista, renglón con renglón, pero sigue por debajo de él. */
function esUnMenu<T extends Flotante>(terminos: readonly Termino<T>[], texto: readonly Signo<T>[]): boolean {
  const { x, y, tam } = medir(terminos[0]!.definicion);
  const columna = texto.filter((uno) => Math.abs(uno.x - x) < 1 && uno.y <= y).toSorted((uno, otro) => otro.y - uno.y);
  const [ultima, siguiente] = columna.slice(terminos.length - 1);
  return (
    terminos.every(({ definicion }, i) => columna[i]?.trozos[0] === definicion) &&
    siguiente !== undefined &&
    ultima!.y - siguiente.y < 3 * tam &&
    !/^\p{Ll}/u.test(siguiente.texto)
  );
}

const letraDe = (signo: Signo<Trozo> | undefined): string | undefined => signo?.trozos[0]!.fontName;

/** Una celda no flota. Un menú no va en otra letra que el texto, o tiene al lado un renglón que sigue al de encima. */
const empiezaSuDefinicion = (termino: Signo<Flotante>, { trozos: [trozo], x, tam, texto }: Signo<Trozo>): boolean =>
  termino.trozos[0]!.celda === undefined &&
  x > termino.fin &&
  tam === termino.tam &&
  trozo!.fontName !== letraDe(termino) &&
  !/^\p{Ll}/u.test(texto);

const vaDebajo = (uno: Signo<Trozo>, otro: Signo<Trozo>): boolean =>
  uno.y > otro.y && uno.y - otro.y < 1.6 * uno.tam && uno.tam === otro.tam;

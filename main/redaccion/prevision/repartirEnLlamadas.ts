// El material no cabe entero en una llamada, y puede que tampoco en todas.

export const CARACTERES_POR_LLAMADA = 200_000;
export const LLAMADAS_MAXIMAS = 8;

/** Con menos sitio no merece la pena empezar una fuente: va entera a la llamada siguiente. */
const HUECO_MINIMO_DE_LOTE = 20_000;
/** Hasta cuánto se retrocede para no partir una palabra. */
const MARGEN_DEL_CORTE = 2000;

interface TextoParaRepartir {
  readonly id: number;
  readonly texto: string;
}

interface Trozo {
  readonly fuenteId: number;
  /** Contando desde 1. */
  readonly parte: number;
  readonly partes: number;
  readonly texto: string;
}

export interface Reparto<F> {
  /** Lo que va en cada llamada. */
  readonly lotes: readonly (readonly Trozo[])[];
  /** Las que tienen algún trozo, en su orden. */
  readonly leidas: readonly F[];
  /** Las que caben enteras. */
  readonly enteras: ReadonlySet<number>;
  /** Se ha quedado algo fuera. */
  readonly recortado: boolean;
}

interface ComoSeReparte {
  readonly porLlamada?: number;
  readonly llamadasMaximas?: number | undefined;
  /** Lo que ocupa lo demás que va en la primera llamada. */
  readonly reservaPrimera?: number;
}

/**
 * Llena las llamadas en el orden en que vienen las fuentes. En cuanto no cabe más, deja de pedirlas: las que quedan no
 * llegan a leerse.
 */
export function repartirEnLlamadas<F extends TextoParaRepartir>(
  fuentes: Iterable<F>,
  { porLlamada = CARACTERES_POR_LLAMADA, llamadasMaximas = LLAMADAS_MAXIMAS, reservaPrimera = 0 }: ComoSeReparte = {},
): Reparto<F> {
  const huecoMinimo = Math.max(1, Math.min(HUECO_MINIMO_DE_LOTE, Math.floor(porLlamada / 10)));
  const lotes: Trozo[][] = [[]];
  const leidas: F[] = [];
  const enteras = new Set<number>();
  let hueco = porLlamada - Math.min(porLlamada, reservaPrimera);

  for (const fuente of fuentes) {
    const { id, texto } = fuente;
    const trozos: { readonly lote: number; readonly texto: string }[] = [];
    let sitio = 0;
    while (sitio < texto.length) {
      const resto = texto.length - sitio;
      if (resto > hueco && hueco < huecoMinimo) {
        if (lotes.length >= llamadasMaximas) break;
        lotes.push([]);
        hueco = porLlamada;
      }
      const hasta = resto <= hueco ? texto.length : dondeCortar(texto, sitio, sitio + hueco);
      trozos.push({ lote: lotes.length - 1, texto: texto.slice(sitio, hasta) });
      hueco -= hasta - sitio;
      sitio = hasta;
    }
    for (const [i, trozo] of trozos.entries()) {
      lotes[trozo.lote]!.push({ fuenteId: id, parte: i + 1, partes: trozos.length, texto: trozo.texto });
    }
    if (trozos.length > 0) leidas.push(fuente);
    if (sitio < texto.length) return { lotes, leidas, enteras, recortado: true };
    enteras.add(id);
  }
  return { lotes, leidas, enteras, recortado: false };
}

/** Detrás del último blanco; si no hay ninguno cerca, en el límite, sin partir en dos un emoji: no lo admite nadie. */
function dondeCortar(texto: string, desde: number, limite: number): number {
  const principio = Math.max(desde, limite - MARGEN_DEL_CORTE);
  const blanco = texto.slice(principio, limite).search(/[ \n][^ \n]*$/);
  if (blanco !== -1) return principio + blanco + 1;
  return /[\uD800-\uDBFF]/.test(texto[limite - 1]!) ? limite + 1 : limite;
}

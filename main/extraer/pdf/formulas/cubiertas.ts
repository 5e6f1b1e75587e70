import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import { letrasDeTrozo } from "../signos/separarPalabras.ts";
import type { Trozo } from "../trozo.ts";
import { partir } from "./cambiarPiezas.ts";
import type { Pieza } from "./pieza.ts";

/*
 * Lo que una raya cubre puede venir en el mismo trozo que lo que no cubre: «nx̄», «ĀB», «0,36».
 */

interface Tramo {
  readonly x: number;
  readonly fin: number;
}

/** Lo que sube la de una letra baja y la de una alta con su exponente, en letras. */
const SUBE = [0.4, 1.1] as const;
/** Una letra, con los acentos que lleve. */
const SIGNO = /\S\p{M}*/gu;

/**
 * Lo que viene de un PostScript trae «a <» de una vez, también si la raya es sólo de la «a»: cada parte va en su trozo, como en
 * los demás.
 */
export function cortarPorSusRayas<T extends Trozo>(
  trozos: readonly T[],
  rayas: readonly Raya[],
  pintadas: readonly Trozo[],
): readonly T[] {
  const llanas = rayas.filter(({ x, fin, abajo, arriba }) => arriba - abajo < 1 && fin - x > 1);
  if (llanas.length === 0 || rayas.length > RAYAS_DE_UNA_PAGINA) return trozos;
  return trozos.flatMap((trozo) => {
    const { str, width, transform } = trozo;
    const [, , , tam = 0, x = 0, y = 0] = transform;
    if (!/\S\s*[^\s\p{M}]/u.test(str) || /\p{L}{4}/u.test(str)) return [trozo];
    const suyas = llanas.filter(
      (raya) =>
        raya.abajo - y > SUBE[0] * tam &&
        raya.abajo - y < SUBE[1] * tam &&
        raya.x > x - 0.1 * tam &&
        raya.fin < x + width + 0.1 * tam &&
        !trozos.some((otro) => loSubraya(raya, otro)),
    );
    return suyas.length > 0 ? cortar(trozo, suyas, letrasDeTrozo(trozo, pintadas)) : [trozo];
  });
}

/** En un índice apretado, la raya de «2, 13» llega al renglón de debajo. */
const loSubraya = (raya: Raya, { width, transform: [, , , tam = 0, x = 0, y = 0] }: Trozo): boolean =>
  y > raya.arriba && y - raya.arriba < 0.35 * tam && x < raya.fin && x + width > raya.x;

/** Por donde empieza y acaba cada raya, si es justo entre dos letras. */
function cortar<T extends Trozo>(trozo: T, rayas: readonly Raya[], letras: readonly Trozo[]): readonly T[] {
  const signos = Array.from(trozo.str.matchAll(SIGNO));
  if (signos.length !== letras.length) return [trozo];
  const margen = 0.1 * trozo.transform[3]!;
  const empiezan = letras.map(({ transform }) => transform[4]!);
  const acaban = letras.map(({ width }, i) => empiezan[i]! + width);
  const cortes = rayas.flatMap((raya) => {
    const desde = empiezan.findIndex((x) => Math.abs(x - raya.x) < margen);
    const hasta = acaban.findIndex((fin) => Math.abs(fin - raya.fin) < margen);
    return desde === -1 || hasta < desde ? [] : [desde, hasta + 1];
  });
  const puntas = [...new Set([0, ...cortes, letras.length])].toSorted((una, otra) => una - otra);
  return puntas.slice(0, -1).map((desde, i) => {
    const hasta = puntas[i + 1]!;
    return {
      ...trozo,
      str: trozo.str.slice(signos[desde]!.index, signos[hasta]?.index).trimEnd(),
      width: acaban[hasta - 1]! - empiezan[desde]!,
      transform: trozo.transform.with(4, empiezan[desde]!),
    };
  });
}

/** Una pieza cortada por donde empieza y acaba la raya que cubre parte de ella. */
export function soltarCubierta(pieza: Pieza, raya: Tramo): readonly Pieza[] {
  const { texto, x, fin, tam } = pieza;
  const cifras = cifrasCubiertas(pieza, raya);
  if (cifras > 0) return partir(pieza, raya.x, texto.trimEnd().length - cifras);
  const corte = (raya.x - x) / (fin - x);
  const cubreLaSegunda = corte > 0.3 && corte < 0.7 && Math.abs(raya.fin - fin) < 0.1 * tam;
  if (cubreLaSegunda && /^[\p{L}/]\p{L}$/u.test(texto)) return partir(pieza, raya.x, 1);
  return pieza.cuerpo === undefined ? [pieza] : soltarLetras(pieza, raya);
}

const DECIMAL = /^[−-]?\d+[.,](\d+)\s*$/;

/** Cuántas de las últimas cifras de un decimal son las que se repiten. */
function cifrasCubiertas({ texto, x, fin, tam }: Pieza, raya: Tramo): number {
  const decimales = Math.abs(raya.fin - fin) < 0.15 * tam && DECIMAL.exec(texto)?.[1];
  if (!decimales) return 0;
  // Una coma ocupa la mitad que una cifra, y un menos, una y media.
  const ancho = (fin - x) / (texto.replace(/\D/g, "").length + (/^\d/.test(texto) ? 0.5 : 2));
  const cuantas = Math.round((fin - raya.x) / ancho);
  return cuantas <= decimales.length && Math.abs(fin - raya.x - cuantas * ancho) < 0.15 * tam ? cuantas : 0;
}

/**
 * En una página web, las letras de una fórmula llegan juntas, y la raya de una empieza y acaba entre dos de ellas, o en su
 * subíndice.
 */
function soltarLetras(pieza: Pieza, raya: Tramo): readonly Pieza[] {
  const { texto, x, fin, tam } = pieza;
  const laToca = raya.x > x - 0.15 * tam && raya.x < fin - 0.15 * tam;
  if (!laToca || !/^\p{L}{2,6}\s*$/u.test(texto)) return [pieza];
  const ancho = (fin - x) / texto.trimEnd().length;
  const lugar = (punta: number) => Math.round((punta - x) / ancho);
  const seAparta = (punta: number) => punta < fin && Math.abs(punta - x - lugar(punta) * ancho) > 0.3 * tam;
  if (lugar(raya.x) === lugar(raya.fin) || seAparta(raya.x) || seAparta(raya.fin)) return [pieza];
  const [suyas, ...ultimas] = partir(pieza, raya.fin, lugar(raya.fin));
  return [...partir(suyas!, raya.x, lugar(raya.x)), ...ultimas];
}

/** Lo que puede haber entre una letra y su raya según se pintan. */
const LO_QUE_CABE_EN_MEDIO = 40;

/**
 * Una página web pinta la raya de una sola letra como un guion, y puede hacerlo detrás de toda la fórmula: se pone delante de su
 * letra, como en LaTeX, para que ni se quede suelta ni haga un «≡» con el «=» que la sigue.
 */
export function acercarRayas(piezas: readonly Pieza[]): readonly Pieza[] {
  const rayas = new Map<Pieza, Pieza>();
  for (const [i, raya] of piezas.entries()) {
    if (!/^[¯ˉ–]$/.test(raya.texto)) continue;
    const cerca = piezas.slice(Math.max(0, i - LO_QUE_CABE_EN_MEDIO), i + LO_QUE_CABE_EN_MEDIO);
    const suya = cerca.find((pieza) => laLleva(pieza, raya));
    if (suya) rayas.set(raya, suya);
  }
  if (rayas.size === 0) return piezas;
  const deCada = Map.groupBy(rayas.keys(), (raya) => rayas.get(raya)!);
  return piezas.flatMap((pieza) =>
    rayas.has(pieza) ? [] : (deCada.get(pieza) ?? []).reduce<readonly Pieza[]>(ponerDelante, [pieza]),
  );
}

const medioDe = ({ x, fin }: Tramo): number => (x + fin) / 2;

function ponerDelante(letras: readonly Pieza[], raya: Pieza): readonly Pieza[] {
  const sueltas = letras.flatMap((letra) => soltarCubierta(letra, raya));
  const suya = sueltas.findIndex(({ texto, fin }) => texto !== "¯" && fin > medioDe(raya));
  return sueltas.toSpliced(suya, 0, { ...raya, texto: "¯" });
}

/** Fuera de una página web, ya va con su letra lo que no es un guion ni está encima de un decimal. */
function laLleva(pieza: Pieza, raya: Pieza): boolean {
  const { texto, x, fin, y, tam, renglon } = pieza;
  const sube = (raya.y - y) / tam;
  const esGuion = raya.texto === "–";
  if (sube < (esGuion ? 0.3 : -0.05) || sube > 0.8 || Math.abs(raya.tam - tam) > 0.05 * tam) return false;
  if (medioDe(raya) < x || medioDe(raya) > fin || !/^(?:[−-]?\d|(?!\p{Lm})\p{L})/u.test(texto)) return false;
  return renglon !== undefined || (esGuion ? /^\S+\s*$/.test(texto) : cifrasCubiertas(pieza, raya) > 0);
}

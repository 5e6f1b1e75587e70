import type { Trozo } from "../trozo.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "./trazados.ts";

/** Una letra con una raya justo debajo, o dos: un vector, «x̲», una matriz, «A̳», o la cota de abajo, «x̲_i». */
export interface LetraRayada {
  readonly letra: Trozo;
  readonly rayas: readonly Raya[];
}

/** Las de las fórmulas de Unicode, «𝑥», pueden llegar como «x», y con su acento. */
const letraDe = (signo: string): string => signo.normalize("NFKD").charAt(0);

/** Lo que baja su raya de su renglón, en letras, si no cuelga nada de la suya; la de una matriz lleva otra debajo. */
const BAJA = [0.05, 0.22] as const;
const CUELGA = /[fgjpqyQJβγζημξρςφχψϕϱ]/u;
const LO_QUE_CUELGA = 0.21;
/** Una «F» inclinada ocupa más de lo que mide. */
const SOBRESALE = 0.16;
/** Más abajo, lo que hay debajo es del renglón siguiente, y no lo que divide a la letra. */
const DIVIDE = 0.97;

/** Las letras de las fórmulas que van subrayadas, y las demás rayas. La de una palabra o una respuesta sólo la subraya. */
export function separarRayadas(
  rayas: readonly Raya[],
  letras: readonly Trozo[],
  esDeFormula: (letra: Trozo) => boolean,
): { readonly rayadas: readonly LetraRayada[]; readonly rayas: readonly Raya[] } {
  const cortas = rayas.filter(({ x, fin, abajo, arriba }) => arriba - abajo < 1 && fin - x < LO_MAS_ANCHA);
  if (cortas.length === 0 || rayas.length > RAYAS_DE_UNA_PAGINA) return { rayadas: [], rayas };
  const porSitio = Map.groupBy(cortas, ({ x }) => Math.round(x));
  const rayadas = letras.flatMap((letra, i) => {
    if (!/^\p{L}$/u.test(letra.str) || esOrdinal(letra, letras[i - 1])) return [];
    const x = Math.round(letra.transform[4]!);
    const cercanas = [x - 1, x, x + 1].flatMap((sitio) => porSitio.get(sitio) ?? []);
    const suyas = cercanas.filter((raya) => laSubraya(raya, letra) && !divideAlgo(raya, letra, letras, cortas));
    const esSuya =
      suyas.some((raya) => vaPegada(raya, letra)) &&
      (esDeFormula(letra) || letras[i - 1]?.str === "=" || sigueLaFormula(letra, letras[i + 1]));
    return esSuya ? [{ letra, rayas: suyas }] : [];
  });
  const puestas = new Set(rayadas.flatMap((una) => una.rayas));
  return { rayadas, rayas: rayas.filter((raya) => !puestas.has(raya)) };
}

/** «1.º», con la «o» en alto y subrayada. */
function esOrdinal({ str, transform }: Trozo, anterior: Trozo | undefined): boolean {
  const [, , , tam = 0, , pie = 0] = anterior?.transform ?? [];
  return /^[ao]$/.test(str) && transform[3]! < 0.85 * tam && transform[5]! - pie > 0.2 * tam;
}

/** La de una letra de título. */
const LO_MAS_ANCHA = 30;

function laSubraya({ x, fin, arriba }: Raya, { width, transform }: Trozo): boolean {
  const [, , , tam = 0, suX = 0, pie = 0] = transform;
  const [baja, sobra] = [(pie - arriba) / tam, (fin - suX - width) / tam];
  return (
    Math.abs(x - suX) < 0.08 * tam &&
    sobra > -0.05 &&
    sobra < SOBRESALE &&
    baja > BAJA[0] &&
    baja < BAJA[1] + LO_QUE_CUELGA
  );
}

const vaPegada = ({ arriba }: Raya, { str, transform }: Trozo): boolean =>
  (transform[5]! - arriba) / transform[3]! < BAJA[1] + (CUELGA.test(letraDe(str)) ? LO_QUE_CUELGA : 0);

/** De la raya de un quebrado a la letra que divide: la de la media de «x/x̄» está más cerca de su letra. */
const DE_QUEBRADO = 0.83;

/**
 * La raya de «x/2» mide lo que la «x»; en «U̲/I̲», entre la de la «U» y la «I» está la del quebrado. Algo más pequeño es un
 * exponente del renglón de debajo.
 */
const divideAlgo = (raya: Raya, { transform }: Trozo, letras: readonly Trozo[], rayas: readonly Raya[]): boolean =>
  letras.some(({ str, width, transform: [, , , tam = 0, x = 0, y = 0] }) => {
    const baja = raya.abajo - y;
    const cabe = tam > 0.85 * transform[3]! && x + width / 2 > raya.x && x + width / 2 < raya.fin;
    const estaDebajo = cabe && baja > 0 && baja < DIVIDE * transform[3]!;
    const hayOtra = () =>
      rayas.some(
        (otra) =>
          otra.abajo < raya.abajo && otra.abajo - y > DE_QUEBRADO * tam && otra.x < raya.fin && otra.fin > raya.x,
      );
    return estaDebajo && str.trim() !== "" && !hayOtra();
  });

/** Lleva detrás un subíndice, una igualdad o algo que la suma o la multiplica. */
function sigueLaFormula({ width, transform }: Trozo, detras: Trozo | undefined): boolean {
  if (!detras) return false;
  const [, , , tam = 0, x = 0, pie = 0] = transform;
  const [, , , suTam = 0, suX = 0, suPie = 0] = detras.transform;
  const hueco = (suX - x - width) / tam;
  const esSubindice = suTam < 0.85 * tam && pie - suPie > 0 && pie - suPie < 0.4 * tam && Math.abs(hueco) < 0.2;
  return esSubindice || (/^[=<>≤≥∈+·×]$/.test(detras.str) && suPie === pie && hueco > 0 && hueco < 0.6);
}

/** El de «ẋ» se pinta aparte, y ya está con su letra. */
const ACENTO = /^(?:[\p{M}\p{Sk}\p{Lm}]|\s*)$/u;

/** Los trozos de una página, con su raya detrás de cada letra que la lleva. */
export function ponerRayadas<T extends Trozo>(
  trozos: readonly T[],
  rayadas: readonly LetraRayada[],
  pintadas: readonly Trozo[],
): readonly T[] {
  if (rayadas.length === 0) return trozos;
  return trozos.map((trozo) => {
    const [, , , , desde = 0, pie = 0] = trozo.transform;
    const enSuRenglon = ({ transform: [, , , , x = 0, y = 0] }: Trozo) =>
      Math.abs(y - pie) < 0.1 && x > desde - 0.1 && x < desde + trozo.width - 0.1;
    const suyas = rayadas.filter(({ letra }) => enSuRenglon(letra));
    if (suyas.length === 0) return trozo;
    const letras = pintadas.filter((letra) => enSuRenglon(letra) && !ACENTO.test(letra.str));
    let puesta = -1;
    const str = trozo.str.replace(/\S\p{M}*/gu, (signo) => {
      puesta += 1;
      const suya = suyas.find(({ letra }) => letra === letras[puesta]);
      return !suya || letraDe(suya.letra.str) !== letraDe(signo)
        ? signo
        : signo + (suya.rayas.length > 1 ? "\u0333" : "\u0332");
    });
    return { ...trozo, str };
  });
}

import { ALTURA_DEL_MEDIO, type Trozo } from "../trozo.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "./trazados.ts";

/**
 * El ángulo de «10∠30°» cuando no es un signo: un palo inclinado o una barra, «/», y una raya que va desde su pie por
 * debajo de lo que mide.
 */
export interface Fasor {
  readonly x: number;
  readonly fin: number;
  readonly abajo: number;
  readonly arriba: number;
  /** La primera letra de lo que mide. */
  readonly sigue: readonly [x: number, y: number];
  /** La raya del quebrado que lleva dentro. */
  readonly quebrado?: Raya | undefined;
  /** Su palo es una barra escrita. */
  readonly conBarra?: boolean;
}

/** Lo que sube el palo por cada punto que avanza. */
const PENDIENTE = 2;
/** El que lleva dentro un quebrado en letra grande; el de un triángulo es mayor. */
const LO_MAS_ALTO = 30;
/** LaTeX deja algo a cada lado de un quebrado. */
const HUECO = 1.5;

/** Los ángulos de una página, y las rayas sin las suyas: no son de un quebrado, de un subrayado ni de un dibujo. */
export function separarFasores(rayas: readonly Raya[], inclinadas: readonly Raya[], letras: readonly Trozo[]) {
  if (rayas.length + inclinadas.length > RAYAS_DE_UNA_PAGINA) return { fasores: [], rayas, inclinadas };
  const esPalo = ({ x, fin, abajo, arriba, baja }: Raya) =>
    !baja && arriba - abajo < LO_MAS_ALTO && Math.abs((arriba - abajo) / (fin - x) - PENDIENTE) < 0.05;
  const palos = inclinadas.filter(esPalo);
  const barras = letras.flatMap(({ str }, i) => (str === "/" ? [i] : []));
  if (palos.length + barras.length === 0) return { fasores: [], rayas, inclinadas };
  const fasores = rayas.flatMap((raya) => {
    const fasor = raya.arriba - raya.abajo < 1 && (conPalo(raya, palos) ?? conBarra(raya, barras, letras));
    return fasor ? [{ ...fasor, quebrado: rayas.find((otra) => otra !== raya && estaEn(fasor, otra)) }] : [];
  });
  const esSuya = (una: Raya) => fasores.some(({ x, abajo }) => una.x === x && una.abajo === abajo);
  return { fasores, rayas: rayas.filter((una) => !esSuya(una)), inclinadas: inclinadas.filter((una) => !esSuya(una)) };
}

const estaEn = ({ sigue, fin, abajo, arriba }: Fasor, otra: Raya): boolean =>
  otra.x > sigue[0] - 0.5 && otra.fin < fin + 0.5 && otra.abajo > abajo + 1 && otra.arriba < arriba;

function conPalo({ x, fin, abajo, sigue }: Raya, palos: readonly Raya[]): Fasor | undefined {
  if (!sigue) return undefined;
  const palo = palos.find(
    (una) => Math.hypot(una.x - x, una.abajo - abajo) < 0.1 && Math.abs(una.fin - sigue[0]) < HUECO && una.fin < fin,
  );
  return palo && sigue[1] > abajo && sigue[1] < palo.arriba ? { x, fin, abajo, arriba: palo.arriba, sigue } : undefined;
}

/** Unos grados o una letra griega: «/home», subrayado, es una ruta. */
const ANGULO = /^[^\p{L}\d]?(?:[\d.,]+[°◦∘]|\p{Script=Greek})/u;

function conBarra({ x, fin, abajo }: Raya, barras: readonly number[], letras: readonly Trozo[]): Fasor | undefined {
  const barra = barras.find((i) => {
    const [, , , tam = 0, suX = 0, pie = 0] = letras[i]!.transform;
    return Math.abs(suX - x) < 0.1 && pie - abajo > 0.1 * tam && pie - abajo < 0.6 * tam;
  });
  if (barra === undefined) return undefined;
  const [, , , tam = 0, , pie = 0] = letras[barra]!.transform;
  const detras = letras.slice(barra + 1, barra + 20);
  const hasta = detras.findIndex(({ transform }) => transform[4]! > fin - 0.5 || transform[4]! < x);
  const medido = hasta === -1 ? detras : detras.slice(0, hasta);
  if (!ANGULO.test(medido.map(({ str }) => str).join(""))) return undefined;
  const [, , , , suX = 0, suY = 0] = medido[0]!.transform;
  return { x, fin, abajo, arriba: pie + tam, sigue: [suX, suY], conBarra: true };
}

/** Cada ángulo con su signo delante, y entre paréntesis si es una cuenta: «ρ∠(α + β)». */
export function ponerFasores<T extends Trozo>(
  trozos: readonly T[],
  fasores: readonly Fasor[],
  pintadas: readonly Trozo[],
): readonly T[] {
  return fasores.reduce((todos, fasor) => ponerFasor(todos, fasor, pintadas), trozos);
}

function ponerFasor<T extends Trozo>(trozos: readonly T[], fasor: Fasor, pintadas: readonly Trozo[]): readonly T[] {
  const { x, fin, sigue, quebrado } = fasor;
  const estaDentro = ({ transform: [, , , , suX = 0, suY = 0] }: Trozo) =>
    suX > sigue[0] - 0.5 && suX < fin - 0.5 && suY > fasor.abajo && suY < fasor.arriba;
  const medido = pintadas.filter(estaDentro).map(({ str }) => str);
  const esCuenta = quebrado !== undefined || /\S\s*[-−+±]/.test(medido.join(""));
  const partidos = [...(fasor.conBarra ? [x] : []), sigue[0], fin].reduce(
    (partes, corte) => partes.flatMap((trozo) => partirPor(trozo, corte, fasor, pintadas)),
    trozos,
  );
  const suyos = partidos.filter((trozo) => trozo.str.trim() && estaDentro(trozo));
  const [primero, ultimo] = [suyos[0], suyos.at(-1)];
  if (!primero || !ultimo) return trozos;
  const tam = Math.max(...suyos.map(({ transform }) => transform[3]!));
  const pie = quebrado ? quebrado.abajo - ALTURA_DEL_MEDIO * tam : sigue[1];
  const signo = (str: string, desde: number, hasta: number): T => ({
    ...primero,
    str,
    width: hasta - desde,
    transform: [tam, 0, 0, tam, desde, pie],
  });
  // En el sitio del palo llega un espacio, o su barra.
  const esSuHueco = ({ str, transform: [, , , , suX = 0, suY = 0] }: Trozo) =>
    /^\s*\/?\s*$/.test(str) && Math.abs(suX - x) < 0.5 && suY > fasor.abajo && suY < fasor.arriba;
  return partidos.flatMap((trozo) => {
    if (esSuHueco(trozo)) return [];
    const delante = trozo === primero ? [signo(esCuenta ? "∠(" : "∠", x, sigue[0])] : [];
    return [...delante, trozo, ...(trozo === ultimo && esCuenta ? [signo(")", fin, fin)] : [])];
  });
}

/** Lo que un trozo lleva a cada lado de un borde del ángulo, según las letras que se pintaron en cada uno. */
function partirPor<T extends Trozo>(trozo: T, corte: number, fasor: Fasor, pintadas: readonly Trozo[]): readonly T[] {
  const { str, width, transform } = trozo;
  const [, , , , desde = 0, pie = 0] = transform;
  const loCruza = desde < corte - 0.5 && desde + width > corte + 0.5 && pie > fasor.abajo && pie < fasor.arriba;
  if (!loCruza || !str.trim()) return [trozo];
  const delante = pintadas
    .filter(({ transform: [, , , , x = 0, y = 0] }) => Math.abs(y - pie) < 0.1 && x > desde - 0.5 && x < corte - 0.5)
    .reduce((suma, letra) => suma + letra.str.normalize("NFKC").trim().length, 0);
  const [, antes = "", despues = ""] = new RegExp(`^((?:\\s*\\S){${delante}})\\s*(.*)$`, "su").exec(str) ?? [];
  if (!antes || !despues) return [trozo];
  const acaba = corte === fasor.sigue[0] ? fasor.x : corte;
  return [
    { ...trozo, str: antes, width: acaba - desde },
    { ...trozo, str: despues, width: desde + width - corte, transform: transform.with(4, corte) },
  ];
}

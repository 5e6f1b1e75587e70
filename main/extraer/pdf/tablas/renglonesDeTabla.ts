import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import { IMPORTE } from "../formulas/palabras.ts";
import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import { PorAltura } from "../porAltura.ts";
import { CRECE } from "../signos/signosAltos.ts";
import type { Trozo } from "../trozo.ts";
import type { Columna } from "./filas.ts";

/** Lo que mide un exponente, del texto en el que está. */
export const PEQUENA = 0.85;

/** Lo que va seguido en un renglón, sin un hueco en medio. */
export interface Tramo extends Columna {
  readonly texto: string;
}

export interface Renglon {
  readonly y: number;
  readonly tam: number;
  /** De lo más bajo a lo más alto que lleva: un subíndice, un numerador. */
  readonly abajo: number;
  readonly arriba: number;
  readonly tramos: readonly Tramo[];
  /** La de lo primero que lleva. */
  readonly letra: string | undefined;
}

/** Lo que hay entre dos rayas seguidas. */
export interface Banda extends Raya {
  readonly renglones: readonly Renglon[];
  /** En la cabecera, las rayas que llevan debajo los nombres que valen para varias columnas. */
  readonly bajoGrupos?: readonly Raya[];
  /** Las que separan varias filas con un solo nombre, y no llegan a él. */
  readonly entreFilas?: readonly Raya[];
  /** Lo dice el color de su fondo. */
  readonly esUnaFila?: boolean;
}

/** Un trozo, con la altura del renglón en el que va si no es donde está escrito. */
export interface TrozoDeTabla extends Trozo {
  /** La letra del texto en el que está, si es de una fórmula pintada aparte. */
  readonly cuerpo?: number | undefined;
  readonly enRenglon?: number;
}

const alturaDe = ({ transform, enRenglon }: TrozoDeTabla): number => enRenglon ?? transform[5]!;

/** La de un quebrado o una raíz es justo tan larga como lo que llevan, y la que separa dos filas, más. */
export function esDeFormula(raya: Raya, trozos: readonly Trozo[]): boolean {
  const suyos = losDeSuAltura(raya, trozos).filter((trozo) => {
    return trozo.str.trim() && cabeEn(trozo, raya) && lejosDe(trozo, raya) < 1.7 * trozo.transform[3]!;
  });
  const [x, fin] = [Math.min(...suyos.map(desde)), Math.max(...suyos.map(hasta))];
  const esJusta = raya.fin - raya.x > 1 && x - raya.x < DE_FORMULA && raya.fin - fin < DE_FORMULA;
  return esJusta && !llevaVarias(suyos.filter((trozo) => medioDe(trozo) < raya.abajo)) && !esDeSuma(raya, trozos);
}

/** «Cuaderno | 6,00» y, debajo de la raya, «Total | 11,00»: cada cifra va en el renglón de su nombre. */
export const esDeSuma = (raya: Raya, trozos: readonly Trozo[]): boolean => {
  const cifras = montadosEn(raya, trozos);
  return (
    cifras.length === 2 &&
    cifras.every(({ str, transform: [, , , tam = 0, x = 0, y = 0] }) => {
      const esSuNombre = (otro: Trozo) =>
        /\p{L}{3}/u.test(otro.str) && hasta(otro) < x - tam / 2 && Math.abs(otro.transform[5]! - y) < 0.05 * tam;
      return IMPORTE.test(str.trim()) && trozos.some(esSuNombre);
    })
  );
};

/** La de un subrayado no lleva nada debajo. */
export const esDeQuebrado = (raya: Raya, trozos: readonly Trozo[]): boolean =>
  esDeFormula(raya, trozos) && montadosEn(raya, trozos).length > 0;

/** Lo que una raya lleva encima y debajo, si lleva las dos cosas. */
function montadosEn(raya: Raya, trozos: readonly Trozo[]): readonly Trozo[] {
  const cercanos = losDeSuAltura(raya, trozos);
  const suyos = cercanos.filter((trozo) => {
    return trozo.str.trim() && cabeEn(trozo, raya) && lejosDe(trozo, raya) < 1.1 * trozo.transform[3]!;
  });
  const encima = suyos.filter((trozo) => medioDe(trozo) > raya.abajo).length;
  if (encima === 0 || encima === suyos.length) return [];
  // Un subíndice de lo de debajo queda más lejos, pero va con su letra.
  return cercanos.filter((trozo) => {
    const esSuSubindice = (letra: Trozo) =>
      trozo.transform[3]! < PEQUENA * letra.transform[3]! && vaPegado(trozo, letra);
    return suyos.includes(trozo) || (trozo.str.trim() && cabeEn(trozo, raya) && suyos.some(esSuSubindice));
  });
}

/** Los de una página se miran por cada una de sus rayas. */
const ALTURAS = new WeakMap<readonly Trozo[], { readonly porAltura: PorAltura<Trozo>; readonly mayor: number }>();

/** Los que pueden tocar una raya, o colgar de uno que la toque. */
function losDeSuAltura({ abajo }: Raya, trozos: readonly Trozo[]): readonly Trozo[] {
  const { porAltura, mayor } = ALTURAS.get(trozos) ?? {
    porAltura: new PorAltura(trozos, ({ transform }) => transform[5]!),
    mayor: Math.max(...trozos.map(({ transform }) => Math.abs(transform[3]!))),
  };
  ALTURAS.set(trozos, { porAltura, mayor });
  return porAltura.entre(abajo - 2 * mayor, abajo + 2 * mayor);
}

/** Debajo de «Después», que las agrupa, hay varias columnas: «Media | Moda». */
const llevaVarias = (trozos: readonly Trozo[]): boolean =>
  trozos.length > 1 && leerTramos(trozos, Math.max(...trozos.map(({ transform }) => transform[3]!))).length > 1;

const DE_FORMULA = 3;
const desde = ({ transform }: Trozo) => transform[4]!;
/** Sin el espacio que puede llevar pegado detrás: «40 ». */
const hasta = ({ str, width, transform }: Trozo) => transform[4]! + (width * str.trimEnd().length) / (str.length || 1);
const cabeEn = (trozo: Trozo, { x, fin }: Raya) => desde(trozo) > x - DE_FORMULA && hasta(trozo) < fin + DE_FORMULA;

/** En una tabla apretada, lo que un quebrado lleva debajo está tan cerca de la fila siguiente como de la suya: va en la de su raya. */
export function ponerQuebrados(trozos: readonly Trozo[], rayas: readonly Raya[]): readonly TrozoDeTabla[] {
  const suRaya = new Map<Trozo, Raya>();
  // La de un quebrado que está dentro de una raíz también empieza donde acaba su signo, pero más abajo.
  const esDeRaiz = (raya: Raya) =>
    trozos.some(
      (trozo) =>
        trozo.str.endsWith("√") &&
        Math.abs(desde(trozo) + trozo.width - raya.x) < 1 &&
        Math.abs((trozo.alto?.arriba ?? raya.abajo) - raya.abajo) < trozo.transform[3]! / 4,
    );
  const tumbadas = rayas.length > RAYAS_DE_UNA_PAGINA ? [] : rayas.filter(({ x, fin }) => fin - x > DE_FORMULA);
  const porLargo = tumbadas.toSorted((una, otra) => una.fin - una.x - otra.fin + otra.x);
  for (const raya of porLargo.filter((una) => esDeFormula(una, trozos) && !esDeRaiz(una))) {
    for (const trozo of montadosEn(raya, trozos)) {
      const otra = suRaya.get(trozo);
      // Una más larga es la del quebrado en el que está el suyo, y otra igual, la de la fila de al lado.
      const esLaSuya =
        !otra || raya.fin - raya.x > otra.fin - otra.x + 1 || lejosDe(trozo, raya) < lejosDe(trozo, otra);
      if (esLaSuya) suRaya.set(trozo, raya);
    }
  }
  return trozos.map((trozo) => {
    const raya = suRaya.get(trozo);
    return raya ? { ...trozo, enRenglon: raya.abajo - trozo.transform[3]! / 4 } : trozo;
  });
}

const medioDe = ({ transform }: Trozo): number => transform[5]! + transform[3]! / 4;
const lejosDe = (trozo: Trozo, { abajo }: Raya): number => Math.abs(medioDe(trozo) - abajo);

/** El de lo que está boca abajo es negativo. */
const tamDe = ({ transform }: Trozo) => Math.abs(transform[3]!);

/** La letra a cuyo lado se ve cuáles son los exponentes: el nombre de cada fila puede ir en una mayor. */
function letraDelTexto(trozos: readonly Trozo[]): number {
  const mayor = Math.max(...trozos.map(tamDe));
  const [grandes, demas] = [true, false].map((esGrande) =>
    trozos.filter((trozo) => trozo.str.trim() && tamDe(trozo) >= PEQUENA * mayor === esGrande),
  );
  const soloNombran = grandes!.every((nombre) =>
    demas!.some((otro) => desde(otro) > hasta(nombre) + tamDe(otro) && otro.transform[5] === nombre.transform[5]),
  );
  return soloNombran && largoDe(demas!) > NOMBRADO * largoDe(grandes!) ? Math.max(...demas!.map(tamDe)) : mayor;
}

/** Lo que lleva cada fila es más que su nombre, y los exponentes, menos que lo que elevan. */
const NOMBRADO = 4;
const largoDe = (trozos: readonly Trozo[]): number => trozos.reduce((suma, { str }) => suma + str.trim().length, 0);

export function juntarEnRenglones(trozos: readonly TrozoDeTabla[]): Renglon[] {
  // Una suma puede venir de una letra mayor que la de su fórmula.
  const letras = trozos.filter(({ str }) => !CRECE.test(str));
  const masGrande = letraDelTexto(letras[0] ? letras : trozos);
  // En una página web, la letra de las fórmulas es mayor que la del texto, que no por eso es un exponente.
  const delTexto = letras.filter(({ cuerpo }) => cuerpo === undefined);
  const mayorDelTexto = delTexto[0] ? letraDelTexto(delTexto) : masGrande;
  const [normales, pequenos] = [true, false].map((esNormal) =>
    trozos.filter((trozo) => {
      const suya = trozo.cuerpo === undefined ? mayorDelTexto : masGrande;
      return tamDe(trozo) >= PEQUENA * suya === esNormal;
    }),
  );
  const renglones: { y: number; tam: number; trozos: TrozoDeTabla[] }[] = [];
  for (const trozo of normales!.toSorted((a, b) => alturaDe(b) - alturaDe(a))) {
    const [tam, y] = [trozo.cuerpo ?? trozo.transform[3]!, alturaDe(trozo)];
    const suyo = renglones.at(-1);
    if (suyo && suyo.y - y < 0.5 * tam) suyo.trozos.push(trozo);
    else renglones.push({ y, tam, trozos: [trozo] });
  }
  // Los exponentes y los subíndices van con su letra o, si no la tocan, con el renglón que tienen más cerca.
  for (const trozo of pequenos!) {
    const lejos = renglones.map(({ y, tam }) => Math.abs(y + tam / 4 - alturaDe(trozo) - trozo.transform[3]! / 4));
    const cercano = renglones[lejos.indexOf(Math.min(...lejos))]!;
    // En un mapa hay miles de letreros: sólo se miran los de su altura.
    const suyo = renglones.find(({ tam, trozos: suyos }, i) => {
      return lejos[i]! < tam && suyos.some((letra) => vaPegado(trozo, letra));
    });
    (suyo ?? cercano).trozos.push(trozo);
  }
  return renglones.map(({ y, tam, trozos: suyos }) => {
    const alturas = suyos.map(medioDe);
    return {
      y,
      tam,
      abajo: Math.min(...alturas),
      arriba: Math.max(...alturas),
      tramos: leerTramos(suyos, tam),
      letra: suyos[0]!.fontName,
    };
  });
}

/** El exponente de una «N» inclinada queda algo más lejos. */
const vaPegado = ({ transform }: Trozo, { width, transform: [, , , tam = 0, x = 0, y = 0] }: Trozo): boolean =>
  Math.abs(transform[4]! - x - width - 0.05 * tam) < 0.15 * tam && Math.abs(transform[5]! - y) < 0.6 * tam;

function leerTramos(trozos: readonly Trozo[], tam: number): Tramo[] {
  const tramos: Tramo[] = [];
  for (const { str, width, transform } of trozos.toSorted((a, b) => a.transform[4]! - b.transform[4]!)) {
    const [x, anterior] = [transform[4]!, tramos.at(-1)];
    if (anterior && x - anterior.fin < HUECO_DE_COLUMNA * tam) {
      tramos[tramos.length - 1] = {
        x: anterior.x,
        fin: Math.max(anterior.fin, x + width),
        texto: anterior.texto + (x - anterior.fin > tam / 10 ? " " : "") + str,
      };
    } else tramos.push({ x, fin: x + width, texto: str });
  }
  return tramos;
}

export const enColumna = ({ tramos }: Renglon, { x, fin }: Columna) =>
  tramos.filter((tramo) => tramo.x < fin && tramo.fin > x);

/** Lo que lleva un renglón en una columna, con sus huecos o sin ellos. */
export function escritoEn(renglon: Renglon, columna: Columna): Tramo | undefined {
  const tramos = enColumna(renglon, columna);
  const texto = tramos.map((tramo) => tramo.texto).join(" ");
  return tramos[0] && { x: tramos[0].x, fin: tramos.at(-1)!.fin, texto };
}

export const cruza = ({ tramos }: Renglon, columnas: readonly Columna[]) =>
  tramos.some((tramo) => columnas.filter(({ x, fin }) => tramo.x < fin && tramo.fin > x).length > 1);

export const entre = (una: Renglon, otra: Renglon) => (una.abajo + otra.arriba) / 2;

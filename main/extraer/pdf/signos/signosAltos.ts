import type { PDFPageProxy } from "unpdf/pdfjs";
import type { Matriz } from "../giro.ts";
import { PorAltura } from "../porAltura.ts";
import { type Alto, enMedioDe, type Trozo } from "../trozo.ts";
import { estaDibujada, type Fuente, fuenteDe, medidaDeFuente } from "./fuente.ts";
import { loQueCuelga } from "./letrasDeTex.ts";

/** Se escriben tal cual entre los corchetes de una expresión regular. */
export const INTEGRALES = "∫∬∭⨌∮∯∰∲∳⨛⨜";
export const OPERADORES = `∑∏∐⨀⨁⨂⨄⨆⋀⋁${INTEGRALES}⋃⋂`;
const TAN_ALTOS_COMO_LO_SUYO = "√()[\\]{}⌊⌋⌈⌉⟨⟩|∣∥‖";

/** Los signos que se hacen más grandes que las letras de su fórmula. */
export const CRECE = new RegExp(`^[${OPERADORES}${TAN_ALTOS_COMO_LO_SUYO}\\s]+$`, "u");

export interface SignoAlto extends Alto {
  readonly str: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
}

/** Un signo tal como lo pinta su fuente. */
export interface Letra {
  readonly unicode: string;
  readonly originalCharCode: number;
  readonly width: number;
  readonly fontChar?: string;
  readonly operatorListId?: string;
  /** La que se dice aparte que es, si de ella no llega ninguna. */
  readonly dicha?: string;
}

/** Una letra con acento no llega tan arriba, ni un rabo tan abajo. */
const esAlto = (alto: Alto): boolean => alto.arriba > 1.02 || alto.abajo < -0.4;

/** Cuántos números lleva detrás cada paso de un trazado: ir, raya, curva, media curva y cerrar. */
export const NUMEROS = [2, 2, 6, 4, 0];

const medidos = new WeakMap<object, Map<string, Alto | null>>();

/** Los que LibreOffice hace tan altos como lo que llevan dentro; una suma es siempre igual de grande. */
const SE_ESTIRA = new RegExp(`^[${TAN_ALTOS_COMO_LO_SUYO}]$`, "u");

/**
 * Una raíz muy alta se pinta a trozos más bajos que una letra, y una llave tumbada también lo es: unas fuentes los cuelgan de
 * su sitio y otras los apoyan en él.
 */
const hayQueMedirlo = ({ unicode }: Letra, { arriba, abajo }: Alto): boolean =>
  /^[√\ue001⏞⏟]$/.test(unicode) && arriba - abajo < 0.7;

/** Lo que ocupa un signo, en letras, si es más alto que ellas: los de las fórmulas cuelgan cada uno a su manera. */
export function loQueOcupa(pagina: PDFPageProxy, letra: string, signo: Letra, crecido: boolean): Alto | null {
  const alto = medir(pagina, letra, signo);
  if (alto && crecido && SE_ESTIRA.test(signo.unicode)) return { ...alto, crecido };
  return alto && (esAlto(alto) || hayQueMedirlo(signo, alto)) ? alto : null;
}

/** Lo que ocupa un signo, en letras. */
export function medir(pagina: PDFPageProxy, letra: string, signo: Letra): Alto | null {
  const { commonObjs } = pagina;
  const deSuDocumento = medidos.get(commonObjs) ?? new Map<string, Alto | null>();
  medidos.set(commonObjs, deSuDocumento);
  // Los dibujados no tienen otro nombre que el de su dibujo.
  const cual = `${letra} ${signo.fontChar} ${signo.operatorListId ?? ""}`;
  const yaMedido = deSuDocumento.get(cual);
  if (yaMedido !== undefined) return yaMedido;
  const fuente = fuenteDe(pagina, letra);
  const dibujo = fuente?.charProcOperatorList?.get(signo.operatorListId ?? "");
  const alto =
    (dibujo ? altoDelDibujo(dibujo.argsArray[0], fuente!) : altoDelTrazado(trazadoDe(pagina, letra, signo))) ??
    (fuente?.isType3Font ? loQueCuelga(fuente.name, signo.originalCharCode) : null);
  deSuDocumento.set(cual, alto);
  return alto;
}

/** Cómo se dibuja un signo, si su fuente lo trae. */
export function trazadoDe(
  { commonObjs }: PDFPageProxy,
  letra: string,
  { fontChar }: Pick<Letra, "fontChar">,
): ArrayLike<number> | undefined {
  const clave = `${letra}_path_${fontChar}`;
  return commonObjs.has(clave) ? (commonObjs.get(clave) as { path?: ArrayLike<number> } | null)?.path : undefined;
}

function altoDelTrazado(trazado: ArrayLike<number> | undefined): Alto | null {
  const alto = { arriba: -Infinity, abajo: Infinity };
  for (let i = 0; trazado && i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    for (let j = 2; j <= NUMEROS[trazado[i]!]!; j += 2) {
      alto.arriba = Math.max(alto.arriba, trazado[i + j]!);
      alto.abajo = Math.min(alto.abajo, trazado[i + j]!);
    }
  }
  return alto.arriba > alto.abajo ? alto : null;
}

function altoDelDibujo(medidas: unknown, fuente: Fuente): Alto | null {
  // Las de un navegador están dibujadas boca abajo.
  const medida = estaDibujada(fuente) ? medidaDeFuente(fuente) : (fuente.fontMatrix?.[3] ?? 0.001);
  const [, , , uno = 0, , otro = 0] = (medidas ?? []) as readonly number[];
  const [abajo, arriba] = [uno * medida, otro * medida].sort((a, b) => a - b) as [number, number];
  return arriba > abajo ? { arriba, abajo } : null;
}

/** Uno de ellos, en el sitio en que se pinta. */
export function situar(str: string, transform: Matriz, ancho: number, alto: Alto): SignoAlto {
  const [, , , tam, x, y] = transform;
  const { arriba, abajo } = alto;
  return { ...alto, str, x, fin: x + ancho, y, arriba: y + arriba * tam, abajo: y + abajo * tam };
}

/** Cuántas veces más alto que ancho es un signo estirado, o más ancho que alto. */
export const ESTIRADO = 20;

/** En las páginas web, el medio de una llave muy alta es un signo que se estira y se recorta. */
export const estaEstirada = ([ancho = 0, , , alto = 0]: readonly number[]): boolean =>
  Math.abs(alto) > ESTIRADO * Math.abs(ancho) && ancho !== 0;

type ConSuAlto<T> = T & Pick<Trozo, "alto">;

/** Los trozos de una página, con los signos estirados en el sitio que ocupan y del tamaño de los demás. */
export function encogerEstirados<T extends Trozo>(
  trozos: readonly T[],
  estirados: readonly Alto[],
): readonly ConSuAlto<T>[] {
  let vistos = 0;
  return trozos.map((trozo) => {
    const [tam = 0, , , , x = 0] = trozo.transform;
    const alto = trozo.str.trim() && estaEstirada(trozo.transform) ? estirados[vistos] : undefined;
    if (!alto) return trozo;
    vistos += trozo.str.replace(/\s/g, "").length;
    return { ...trozo, alto, transform: enMedioDe(alto, x, tam) };
  });
}

/** Los trozos de una página, con cada uno de estos signos en el suyo y con lo que ocupa. */
export function separarAltos<T extends Trozo>(
  trozos: readonly T[],
  altos: readonly SignoAlto[],
): readonly ConSuAlto<T>[] {
  const porAltura = new PorAltura(altos, ({ y }) => y);
  return trozos.flatMap((trozo) => {
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    const suyos = porAltura
      .entre(y - tam, y + tam)
      .filter((alto) => Math.abs(alto.y - y) < 0.25 * tam && alto.x > x - CERCA && alto.x < x + trozo.width - CERCA);
    // Los trozos de una raíz muy alta están todos en la misma columna, y dos pueden casi tocarse.
    const lejos = (alto: SignoAlto) => Math.abs(alto.y - y);
    return partir(
      trozo,
      suyos.toSorted((a, b) => (Math.abs(a.x - b.x) < CERCA ? lejos(a) - lejos(b) : a.x - b.x)),
    );
  });
}

const ABRE = /^[([{⟨]$/;

/** Hay imprentas que pintan una llave o un paréntesis altos detrás de lo que abarcan: van delante. */
export function adelantarLosQueAbren<T extends ConSuAlto<Trozo>>(trozos: readonly T[]): readonly T[] {
  const puestos: T[] = [];
  for (const [i, trozo] of trozos.entries()) {
    const { str, alto, width, transform } = trozo;
    if (!alto || !ABRE.test(str.trim())) {
      puestos.push(trozo);
      continue;
    }
    const fin = transform[4]! + width;
    const estaDentro = ({ str: suyo, transform: [, , , , x = 0, y = 0] }: T) =>
      !suyo.trim() || (x > fin - CERCA && y > alto.abajo && y < alto.arriba);
    const siguiente = trozos.find((otro, j) => j > i && otro.str.trim());
    const vaDelante = siguiente && estaDentro(siguiente) && siguiente.transform[4]! < fin + transform[3]!;
    const sitio = vaDelante ? puestos.length : puestos.findLastIndex((otro) => !estaDentro(otro)) + 1;
    puestos.splice(sitio, 0, trozo);
  }
  return puestos;
}

const CERCA = 0.3;

function partir<T extends Trozo>(trozo: T, [alto, ...demas]: readonly SignoAlto[]): readonly ConSuAlto<T>[] {
  if (!alto) return [trozo];
  const { x, fin, str, y: _y, ...suyo } = alto;
  const desde = trozo.transform[4]!;
  // En «P(X = k) = (», el alto es el segundo.
  const letras = Array.from(trozo.str);
  const lejos = (i: number) => Math.abs(desde + (i * trozo.width) / letras.length - x);
  const cortes = letras.flatMap((letra, i) => (letra === str ? [i] : []));
  if (cortes.length === 0) return [trozo];
  const cual = cortes.reduce((uno, otro) => (lejos(otro) < lejos(uno) ? otro : uno));
  const corte = letras.slice(0, cual).join("").length;
  const hasta = desde + trozo.width;
  const parte = (texto: string, empieza: number, acaba: number) =>
    texto.trim() ? [{ ...trozo, str: texto, width: acaba - empieza, transform: trozo.transform.with(4, empieza) }] : [];
  return [
    ...parte(trozo.str.slice(0, corte), desde, x),
    { ...trozo, str, width: fin - x, transform: trozo.transform.with(4, x), alto: suyo },
    ...parte(trozo.str.slice(corte + str.length), fin, hasta).flatMap((resto) => partir(resto, demas)),
  ];
}

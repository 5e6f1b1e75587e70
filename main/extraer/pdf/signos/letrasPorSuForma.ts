import type { PDFPageProxy } from "unpdf/pdfjs";
import type { Contenido } from "../giro.ts";
import type { Trozo } from "../trozo.ts";
import { type Fuente, fuenteDe } from "./fuente.ts";
import { letrasPorSuNumero } from "./letrasPorSuNumero.ts";
import { NUMEROS, trazadoDe } from "./signosAltos.ts";
import { largoDe, SIN_SABER } from "./signosEnBlanco.ts";
import { FORMAS } from "./tablaDeFormas.ts";

export interface Letra {
  unicode: string;
  readonly originalCharCode: number;
  readonly fontChar?: string;
}

type Forma = readonly number[];

const leerFormas = (tabla: string): readonly (readonly [string, Forma])[] =>
  Array.from(tabla.matchAll(/([ft]t|ti|\S)(-?\d+(?: -?\d+){3})(?=\s)/gu), ([, letra, forma]) => [
    letra!,
    forma!.split(" ").map(Number),
  ]);

const leidas = new Map<string, ReturnType<typeof leerFormas>>();
function formasDe(fuente = "") {
  const nombre = fuente.replace(/^[A-Z]{6}\+/, "");
  const formas = leidas.get(nombre) ?? leerFormas(FORMAS[nombre] ?? "");
  leidas.set(nombre, formas);
  return formas;
}

/** Hasta dónde llega un trazado. Los puntos que sólo tuercen una curva quedan fuera de ella. */
function formaDe(trazado: ArrayLike<number>): Forma {
  const forma = [Infinity, Infinity, -Infinity, -Infinity] as [number, number, number, number];
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    const fin = i + NUMEROS[trazado[i]!]!;
    if (fin === i) continue;
    const [x, y] = [1000 * trazado[fin - 1]!, 1000 * trazado[fin]!];
    forma[0] = Math.min(forma[0], x);
    forma[1] = Math.min(forma[1], y);
    forma[2] = Math.max(forma[2], x);
    forma[3] = Math.max(forma[3], y);
  }
  return forma;
}

/** En milésimas: lo que se pierde al redondear. */
const HOLGURA = 2;
/** Con menos podría ser casualidad. */
const BASTANTES = 3;

/** Una fuente que sí dice sus letras puede no decir el espacio. Los tabuladores y los saltos se dejan escritos sin más. */
// oxlint-disable-next-line no-control-regex
const esMuda = ({ unicode }: Letra): boolean => /^[\u0001-\u0008\u000e-\u001f]$/.test(unicode);

/** De cada fuente, por qué signo llegaba cada letra y cuál es. */
export type PorSuForma = ReadonlyMap<string, ReadonlyMap<string, string>>;

/** Las fuentes que se sabe que no dicen sus letras. */
const noLasDicen = new WeakSet<Fuente>();

/**
 * Hay programas que numeran las letras según salen, y el documento no dice cuáles son: por «validate» llega «D27;A@>2». Las de
 * las fuentes corrientes se conocen por su forma: quedan puestas en lo que se pinta, y se devuelven sus fuentes.
 */
export function ponerPorSuForma(pagina: PDFPageProxy, pintadas: ReadonlyMap<string, readonly Letra[]>): PorSuForma {
  const porSuNumero = letrasPorSuNumero(pagina, pintadas);
  const suyas = [...pintadas].map(([nombre, letras]) => {
    const numeradas = porSuNumero.get(nombre);
    if (numeradas) return [nombre, poner(numeradas)] as const;
    const fuente = fuenteDe(pagina, nombre);
    const { composite, isType3Font, missingFile } = fuente ?? {};
    if (!fuente || composite || isType3Font || missingFile) return [nombre, new Map<string, string>()] as const;
    const formas = formasDe(fuente.name);
    const signos = new Map<string, string>();
    const vistas = letras.map((letra) => {
      const cual = `${letra.originalCharCode} ${letra.fontChar}`;
      const signo = signos.get(cual) ?? signoDe(pagina, nombre, letra, formas);
      signos.set(cual, signo);
      return [letra, signo] as const;
    });
    if (sonOtras(vistas)) noLasDicen.add(fuente);
    const otras = noLasDicen.has(fuente) ? vistas : vistas.filter(([letra, signo]) => signo === " " && esMuda(letra));
    return [nombre, poner(otras)] as const;
  });
  return new Map(suyas.filter(([, llegaban]) => llegaban.size > 0));
}

/** Pone cada letra por la que es, y devuelve por cuál llegaba. */
function poner(letras: readonly (readonly [Letra, string])[]): ReadonlyMap<string, string> {
  const llegaban = new Map(letras.map(([{ unicode }, signo]) => [unicode, signo]));
  for (const [letra, signo] of letras) letra.unicode = signo;
  return llegaban;
}

/** El espacio no tiene trazado, o lleva el de lo que la fuente no tiene. */
function signoDe(pagina: PDFPageProxy, fuente: string, letra: Letra, formas: ReturnType<typeof formasDe>): string {
  if (formas.length === 0 && !esMuda(letra)) return SIN_SABER;
  const trazado = trazadoDe(pagina, fuente, letra);
  if (!trazado) return SIN_SABER;
  const suya = formaDe(trazado);
  if (suya[0] === Infinity || (formas.length > 0 && letra.fontChar === letra.unicode)) return " ";
  const [signo] = formas.find(([, forma]) => forma.every((lado, i) => Math.abs(lado - suya[i]!) <= HOLGURA)) ?? [];
  return signo ?? SIN_SABER;
}

/** Donde el documento sí dice cuáles son, ninguna llega por su número si no es ella. */
function sonOtras(vistas: readonly (readonly [Letra, string])[]): boolean {
  const seSaben = new Map(
    vistas.filter(([, signo]) => /[\p{L}\d]/u.test(signo)).map(([letra, signo]) => [signo, letra]),
  );
  const otras = [...seSaben].filter(
    ([signo, { unicode, originalCharCode }]) => unicode === String.fromCharCode(originalCharCode) && signo !== unicode,
  );
  return otras.length >= BASTANTES && otras.length > 0.8 * seSaben.size;
}

/** Entre dos letras de una palabra hay menos, en letras. */
const HUECO = 0.12;
/** Y entre dos palabras de un renglón, salvo en una tabla. */
const OTRO_TROZO = 1;

interface Escrita extends Trozo {
  readonly fontName: string;
}

/**
 * Los trozos de una página, con los de esas fuentes escritos otra vez, letra a letra, donde estaban: unas llegan por un
 * tabulador o un salto, y el lector se las come. De lo que va de lado no se sabe dónde va cada una.
 */
export function escribirPorSuForma(items: Contenido, letras: readonly Escrita[], porSuForma: PorSuForma): Contenido {
  const modelo = items.find((trozo) => "str" in trozo);
  if (porSuForma.size === 0 || !modelo) return items;
  const esSuya = ({ fontName, transform }: Pick<Escrita, "fontName" | "transform">) =>
    porSuForma.has(fontName) && Math.abs(transform[1]!) < 0.01 * Math.abs(transform[0]!);
  const nuevos: { readonly delante: number; trozo: typeof modelo }[] = [];
  let [delante, anterior]: [number, Escrita | undefined] = [0, undefined];
  for (const letra of letras) {
    const { str, width, fontName, transform } = letra;
    const ultimo = nuevos.at(-1);
    const hueco = anterior?.fontName === fontName ? loQueSepara(anterior, letra) : Infinity;
    if (!esSuya(letra)) delante += largoDe(str);
    else if (ultimo && hueco < OTRO_TROZO) {
      const { trozo } = ultimo;
      const hasta = transform[4]! + width - trozo.transform[4]!;
      ultimo.trozo = { ...trozo, str: trozo.str + (hueco > HUECO ? " " : "") + str, width: hasta };
    } else nuevos.push({ delante, trozo: { ...modelo, str, width, fontName, transform: [...transform] } });
    anterior = letra;
  }
  const todos: Contenido = [];
  let [escritas, puestos] = [0, 0];
  for (const trozo of items) {
    if (!("str" in trozo)) todos.push(trozo);
    else if (!esSuya(trozo)) {
      const llegaban = porSuForma.get(trozo.fontName);
      const str = llegaban ? trozo.str.replace(/\S/g, (signo) => llegaban.get(signo) ?? signo) : trozo.str;
      while (str.trim() && nuevos[puestos] && nuevos[puestos]!.delante <= escritas) {
        todos.push(nuevos[puestos++]!.trozo);
      }
      escritas += largoDe(str);
      todos.push({ ...trozo, str });
    }
  }
  return [...todos, ...nuevos.slice(puestos).map(({ trozo }) => trozo)];
}

/** Lo que hay entre dos letras de un renglón, en letras. */
function loQueSepara(una: Escrita, otra: Escrita): number {
  const [, , , tam = 1, x = 0, y = 0] = una.transform;
  const [, , , suTam = 1, suX = 0, suY = 0] = otra.transform;
  const hueco = (suX - x - una.width) / tam;
  return Math.abs(suY - y) > 0.01 * tam || Math.abs(suTam - tam) > 0.01 * tam || hueco < -0.5 ? Infinity : hueco;
}

import type { Matriz } from "../giro.ts";
import { quedaFuera } from "../signos/ajustes.ts";
import { type Alto, enMedioDe, type Trozo } from "../trozo.ts";
import type { SignoDibujado } from "./signosTrazados.ts";
import { INCLINADAS, RECTAS } from "./tablaDeTrazadas.ts";
import type { Trazado } from "./trazados.ts";

/** Cómo se llama la letra de lo que está trazado, recto o inclinado. */
const [RECTA, INCLINADA] = ["trazada", "trazada inclinada"];

export const esTrazada = (letra: string | undefined): boolean => letra === RECTA || letra === INCLINADA;

const leerTabla = (tabla: string, fontName: string) =>
  Array.from(
    tabla.matchAll(/(\S)(-?[\d.]+ -?[\d.]+ \d+(?:\/-?\d+)?)(?=\s)/gu),
    ([, str, clave]) => [clave!, { str: str!, fontName }] as const,
  );

let leidas: ReadonlyMap<string, Pick<LetraTrazada, "str" | "fontName">> | undefined;
const letraDe = (pasos: ArrayLike<number>) => {
  leidas ??= new Map([...leerTabla(INCLINADAS, INCLINADA), ...leerTabla(RECTAS, RECTA)]);
  const clave = `${pasos[1]} ${pasos[2]} ${pasos.length}`;
  return leidas.get(clave) ?? leidas.get(`${clave}/${Math.round(pasos[Math.floor(pasos.length / 3)]!)}`);
};

/** Una curva y no una raya, como las letras. */
const CURVA = 2;
const LETRA_MAYOR = 60;
const LETRA_MENOR = 3;
const UNIDADES = 1000;
/** Al caber en un número entero de puntos, un dibujo puede quedar algo más ancho que alto. */
const DEFORMADA = 0.2;
/** La ventana de una página que no recorta nada. */
const TODA: Alto = { abajo: -Infinity, arriba: Infinity };
const SE_ESTIRA = /^[|‖⎜⎟⎢⎥⎪]$/;

export interface LetraTrazada extends SignoDibujado {
  readonly fontName: string;
}

/**
 * Las fórmulas de una enciclopedia, de unas diapositivas o de unos apuntes hechos en una página web pueden no ser texto, sino el
 * trazado de cada letra. Los de una fuente son siempre los mismos.
 */
export class LetrasTrazadas {
  readonly #letras: LetraTrazada[] = [];
  /** El tamaño de la última, sin redondear: lo que se traza igual de grande es de su fórmula. */
  #escala = NaN;

  /** Si ese trazado es una letra, o algo de una fórmula que no se sabe qué es. */
  poner([, [pasos], caja]: Trazado, matriz: Matriz, seRellena: boolean, ventana: Alto = TODA): boolean {
    const [a, b, c, d, , y] = matriz;
    // Cada una se rellena y, encima, se repasa su borde; la raya de «x̄», que se estira a lo ancho, también.
    if (!seRellena && d === this.#escala) return true;
    const [ancho, alto] = [UNIDADES * a, UNIDADES * d];
    const cabe = b === 0 && c === 0 && ancho > LETRA_MENOR && ancho < LETRA_MAYOR && alto > LETRA_MENOR;
    if (!pasos || !cabe) return false;
    const suya = letraDe(pasos);
    if (suya?.str === "−" && this.#alargar((caja as readonly number[])[0]!, matriz)) return true;
    if (Math.abs(ancho - alto) > DEFORMADA * ancho) {
      // Lo que se estira a lo alto es la barra de un determinante, o el medio de un paréntesis.
      if (!suya || !SE_ESTIRA.test(suya.str)) return false;
      if (seRellena && /[|‖]/.test(suya.str)) this.#letras.push(situar(suya, caja as readonly number[], matriz, ancho));
      return true;
    }
    // La raya de un quebrado no tiene ninguna curva.
    if (!suya && (d !== this.#escala || pasos[3] !== CURVA)) return false;
    this.#escala = d;
    const letra = suya ?? { str: "\ufffd", fontName: RECTA };
    const seVe = !quedaFuera([alto, 0, 0, alto, 0, y], ventana);
    if (seRellena && seVe) this.#letras.push(situar(letra, caja as readonly number[], matriz, alto));
    return true;
  }

  /** La flecha de «u_OP» es su punta y, detrás, la raya que la alarga hasta donde empieza la «u». */
  #alargar(margen: number, [a, , , , e, y]: Matriz): boolean {
    const x = e + a * margen;
    const flecha = this.#letras.at(-1);
    const [, , , , punta = 0, suY = 0] = flecha?.transform ?? [];
    if (flecha?.str !== "→" || Math.abs(suY - y) > 0.1 || x > punta) return false;
    const width = flecha.width + punta - x;
    this.#letras[this.#letras.length - 1] = { ...flecha, width, transform: flecha.transform.with(4, x) };
    return true;
  }

  get hayAlguna(): boolean {
    return this.#letras.length > 0;
  }

  /** Las que van seguidas, como las de «sen» o las cifras de un número, juntas. */
  get enteras(): readonly LetraTrazada[] {
    const juntas: LetraTrazada[] = [];
    for (const letra of this.#letras) {
      const anterior = juntas.at(-1);
      if (anterior && vanSeguidas(anterior, letra)) {
        const width = letra.transform[4]! + letra.width - anterior.transform[4]!;
        juntas[juntas.length - 1] = { ...anterior, str: anterior.str + letra.str, width };
      } else juntas.push(letra);
    }
    return juntas;
  }
}

function situar(
  letra: Pick<LetraTrazada, "str" | "fontName">,
  [x = 0, abajo = 0, fin = 0, arriba = 0]: readonly number[],
  [a, , , d, e, f]: Matriz,
  tam: number,
): LetraTrazada {
  const alto = { abajo: f + d * abajo, arriba: f + d * arriba };
  const crece = esAlto(alto, tam) || ES_TROZO.test(letra.str);
  return {
    ...letra,
    // Con el mismo margen a los dos lados; la raya de una raíz empieza donde acaba su signo.
    width: a * (letra.str === "√" ? fin : fin + Math.max(x, 0)),
    transform: crece && /[|‖]/.test(letra.str) ? enMedioDe(alto, e, tam) : [tam, 0, 0, tam, e, f],
    ...(crece && { alto }),
  };
}

/** Los trozos de una llave o de una raíz muy altas cuelgan de su sitio, aunque cada uno no sea más alto que una letra. */
const ES_TROZO = /[⎛-⎭√]/;

/** Los signos que crecen, y no una letra con su rabo. */
const esAlto = ({ abajo, arriba }: Alto, tam: number): boolean => arriba - abajo > 1.05 * tam;

const HUECO = 0.12;

/** Las letras de una palabra, y las cifras de un número con su coma: sueltas, en una matriz parecerían de varias columnas. */
const SE_JUNTAN = /[\p{L}\d]\n[\p{L}\d.]|\d\n,|\d[.,]\n\d/u;

const vanSeguidas = (una: LetraTrazada, otra: LetraTrazada): boolean => {
  const [, , , tam, x, y] = una.transform as [number, number, number, number, number, number];
  const hueco = (otra.transform[4]! - x - una.width) / tam;
  const mideIgual = Math.abs(otra.transform[3]! - tam) < 0.01 * tam && Math.abs(otra.transform[5]! - y) < 0.01 * tam;
  return (
    una.fontName === otra.fontName &&
    mideIgual &&
    hueco > -HUECO &&
    hueco < HUECO &&
    SE_JUNTAN.test(`${una.str}\n${otra.str}`)
  );
};

/** Sólo se escriben en una fórmula, también en un exponente o en un subíndice. */
const DE_FORMULA = /^[\u{1d400}-\u{1d7ff}]+$/u;

/**
 * La «á» de «v_máx», el «²» de «x²» o el «𝟙𝟙» de «ℤ_𝟙𝟙», que la fuente de las fórmulas no tiene, llegan como texto: van con las letras que tocan,
 * y no con las demás palabras.
 */
export function conLasDeTexto<T extends Trozo>(escritos: readonly T[], trazadas: readonly T[]): readonly T[] {
  if (trazadas.length === 0) return escritos;
  const finDe = ({ transform, width }: T) => Math.round(transform[4]! + width);
  const porSuFin = Map.groupBy(trazadas, finDe);
  const detras = new Map<T, T>();
  for (const trozo of escritos) {
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    const puedeColgar = DE_FORMULA.test(trozo.str.trim());
    if (!puedeColgar && !/^[\p{L}\p{No}]{1,2}$/u.test(trozo.str.trim())) continue;
    const cercanas = [-1, 0, 1].flatMap((lejos) => porSuFin.get(Math.round(x) + lejos) ?? []);
    let suya = cercanas.find(({ transform: [, , , suTam = 0, , suY = 0] }) => {
      if (puedeColgar) return Math.abs(suY - y) < 0.8 * suTam && tam < 1.25 * suTam;
      return Math.abs(suY - y) < 0.1 * tam && Math.abs(suTam - tam) < 0.25 * tam;
    });
    if (!suya) continue;
    // Un subíndice y un exponente cuelgan de la misma.
    while (detras.has(suya)) suya = detras.get(suya)!;
    const conSuLetra = { ...trozo, fontName: suya.fontName };
    detras.set(suya, conSuLetra);
    // El exponente de «𝟚^𝕟» tampoco lo tiene.
    if (puedeColgar) porSuFin.set(finDe(trozo), [...(porSuFin.get(finDe(trozo)) ?? []), conSuLetra]);
  }
  const conLoDeDetras = (letra: T): readonly T[] => {
    const siguiente = detras.get(letra);
    return siguiente ? [letra, ...conLoDeDetras(siguiente)] : [letra];
  };
  const sueltas = new Set([...detras.values()].map(({ transform }) => transform));
  return [...escritos.filter(({ transform }) => !sueltas.has(transform)), ...trazadas.flatMap(conLoDeDetras)];
}

import type { Raya } from "../dibujos/trazados.ts";
import { ALTURA_DEL_MEDIO, type Trozo } from "../trozo.ts";
import { enFila } from "./enFila.ts";
import { loQueEncierra } from "./entreParentesis.ts";
import { altoDe, letraDe, loQueOcupan } from "./pieza.ts";
import { esDeFila, estaTumbada } from "./rayaDeFila.ts";
import { esDelRenglonDeEncima } from "./renglonDeEncima.ts";

/** Un trozo, o todos los de un quebrado, con lo que ocupan. */
export interface Signo<T> extends Raya {
  readonly trozos: readonly T[];
  readonly texto: string;
  readonly y: number;
  readonly tam: number;
  /** La altura del renglón en el que se lee una fórmula de una página web. */
  readonly renglon?: number | undefined;
}

/** La letra del texto en el que está una fórmula, si ya se sabe que lo es. */
export interface ConCuerpo {
  readonly cuerpo?: number | undefined;
}

export const esDeFormula = ({ trozos: [trozo] }: Signo<ConCuerpo>): boolean => trozo?.cuerpo !== undefined;

export function medir<T extends Trozo>(trozo: T): Signo<T> {
  const [, , c = 0, d = 0, x = 0, y = 0] = trozo.transform;
  const tam = Math.hypot(c, d);
  const texto = trozo.str.trim();
  const { arriba, abajo } = altoDe({ y, tam, alto: trozo.alto });
  return { trozos: [trozo], texto, x, fin: x + trozo.width, y, tam, arriba, abajo };
}

/** «f( ) = 2», con la «x» escrita aparte, son dos trozos: cada uno va a un lado de ella. */
export function partirPorHuecos<T extends Trozo>(signo: Signo<T>, todos: readonly Signo<T>[]): Signo<T>[] {
  const trozo = signo.trozos[0]!;
  const espacios = Array.from(trozo.str.trimEnd().matchAll(/(?<=\S)\s+/g), ({ index }) => index);
  const hueco = todos.find(
    ({ x, fin, y }) => x > signo.x + 1 && fin < signo.fin - 1 && y > signo.abajo && y < signo.arriba,
  );
  if (!hueco || espacios.length === 0) return [signo];
  const dondeCae = (corte: number) => signo.x + (corte * trozo.width) / trozo.str.length;
  const corte = espacios.reduce((uno, otro) =>
    Math.abs(dondeCae(otro) - hueco.x) < Math.abs(dondeCae(uno) - hueco.x) ? otro : uno,
  );
  const antes = { ...trozo, str: trozo.str.slice(0, corte), width: hueco.x - signo.x };
  const transform = trozo.transform.with(4, hueco.fin);
  const despues = { ...trozo, str: trozo.str.slice(corte).trimStart(), width: signo.fin - hueco.fin, transform };
  return [antes, despues].flatMap((parte) => partirPorHuecos({ ...medir(parte), renglon: signo.renglon }, todos));
}

/** Cada quebrado, hecho un solo signo: primero lo de encima de su raya y luego lo de debajo. */
export function juntarQuebrados<T>(
  sueltos: readonly Signo<T>[],
  rayas: readonly Raya[],
  vanJuntas: (partes: readonly Signo<T>[]) => boolean = () => true,
): readonly Signo<T>[] {
  let signos = sueltos;
  const esDeRaiz = ({ x }: Raya) => sueltos.some(({ texto, fin }) => texto === "√" && Math.abs(fin - x) < 1);
  const tumbadas = rayas.filter(estaTumbada);
  const dePie = rayas.filter((raya) => !estaTumbada(raya));
  const grande = letraDe(sueltos);
  // El determinante de la fórmula de debajo empieza con una barra que toca lo que se divide.
  const encierra = loQueEncierra(sueltos);
  const porLargo = tumbadas.toSorted((una, otra) => una.fin - una.x - (otra.fin - otra.x));
  for (const raya of porLargo.filter((una) => !esDeRaiz(una))) {
    const suyos = signos.filter((signo) => {
      const { x, fin } = encierra.get(signo) ?? signo;
      return x > raya.x - 0.3 * signo.tam && fin < raya.fin + 0.3 * signo.tam;
    });
    const encima = suyos.filter(({ y, abajo, tam }) => y > raya.abajo && abajo < raya.arriba + 0.4 * tam);
    // La raya de una raíz aparta lo que lleva dentro.
    const debajo = suyos.filter(
      ({ texto, y, arriba, tam }) => y < raya.abajo && arriba > raya.abajo - (texto.includes("√") ? 0.55 : 0.4) * tam,
    );
    const [numerador, denominador] = [encima, debajo].map((parte) => conSusVecinos(parte, suyos, raya));
    const partes = [...numerador!, ...denominador!];
    if (encima.length === 0 || debajo.length === 0 || !llenan([numerador!, denominador!], raya)) continue;
    if (esDelRenglonDeEncima(encima, raya, signos, tumbadas) || !vanJuntas(partes)) continue;
    if (esDeFila(raya, tumbadas, dePie)) continue;
    const entero = { ...juntar([...enFila(numerador!), ...enFila(denominador!)]), x: raya.x, fin: raya.fin };
    // El que va en el renglón no es un exponente, aunque sus letras sean así de pequeñas.
    const baja = raya.abajo - ALTURA_DEL_MEDIO * grande - (entero.renglon ?? Infinity);
    const quebrado = Math.abs(baja) < 0.15 * grande ? { ...entero, tam: grande } : entero;
    const suyas = new Set(partes);
    signos = [...signos.filter((signo) => !suyas.has(signo)), { ...quebrado, y: raya.abajo - 0.25 * quebrado.tam }];
  }
  return signos;
}

/** Una raya de tabla es más larga que lo que hay en sus celdas, que además no siempre va centrado. */
function llenan(partes: readonly (readonly Signo<unknown>[])[], raya: Raya): boolean {
  const cajas = partes.map(juntar);
  const { tam } = cajas[0]!;
  const centrada = ({ x, fin }: Raya) => Math.abs(x + fin - raya.x - raya.fin) < 0.8 * tam;
  return cajas.every(centrada) && cajas.some(({ x, fin }) => fin - x > raya.fin - raya.x - 0.7 * tam);
}

/** Los exponentes y los subíndices de lo que toca la raya no la tocan. */
function conSusVecinos<T>(parte: readonly Signo<T>[], todos: readonly Signo<T>[], raya: Raya): readonly Signo<T>[] {
  const { arriba, abajo, tam } = juntar(parte);
  // El quebrado del renglón de encima puede rozar su numerador, que es tan grande como él; la flecha de un vector es suya.
  const esOtraLetra = (signo: Signo<T>) => signo.tam > 0.9 * tam && /[\p{L}\d()[\]]/u.test(signo.texto);
  const loQueRoza = (signo: Signo<T>) => (esOtraLetra(signo) ? 0.25 : 0.1) * signo.tam;
  // La del renglón de debajo toca lo que se divide en éste, pero no tiene debajo ninguna de sus letras.
  const vaEnFila = ({ x, fin, y }: Signo<T>) =>
    todos.some((otra) => Math.abs(otra.y - y) < 0.1 * tam && (otra.fin <= x + 0.1 * tam || otra.x >= fin - 0.1 * tam));
  const esFlechaDeOtra = (signo: Signo<T>) => {
    const { texto, x, fin, y } = signo;
    const esDeVector = texto === "\u20d7" || (texto === "→" && !vaEnFila(signo));
    return esDeVector && !parte.some((letra) => letra.x < fin && letra.fin > x && letra.y < y);
  };
  return todos.filter(
    (signo) =>
      parte.includes(signo) ||
      (!esFlechaDeOtra(signo) &&
        Math.min(signo.arriba, arriba) - Math.max(signo.abajo, abajo) > loQueRoza(signo) &&
        signo.y > raya.abajo === parte[0]!.y > raya.abajo),
  );
}

export const juntar = <T>(signos: readonly Signo<T>[]): Signo<T> => ({
  trozos: signos.flatMap(({ trozos }) => trozos),
  texto: signos.map(({ texto }) => texto).join(" "),
  ...loQueOcupan(signos),
  arriba: Math.max(...signos.map(({ arriba }) => arriba)),
  abajo: Math.min(...signos.map(({ abajo }) => abajo)),
  y: signos[0]?.y ?? 0,
  tam: Math.max(...signos.map(({ tam }) => tam)),
  renglon: signos[0]?.renglon,
});

export const esSuma = (texto: string): boolean => /^(?:[∑∏⋃⋂∫∬∭∮]|l[íi]m|m[áa]x|m[íi]n|sup|inf)$/u.test(texto);

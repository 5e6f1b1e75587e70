import type { Pieza } from "../formulas/pieza.ts";

type Renglon = readonly Pieza[];

/** Debajo de un renglón partido en varios, o sin los de en medio, que pueden ir sin número. */
const RENGLONES_SIN_NUMERO = 5;

/** La clave de un examen, «1 A», no es un programa. */
const LARGO = 4;
/** Algunos sólo numeran uno de cada tantos. */
const DE_TANTO_EN_TANTO = [1, 2, 5, 10];

/** Con sus dos puntos, que pueden haber quedado delante de lo que numera. */
const llevaDosPuntos = ([numero, texto]: Renglon): boolean =>
  texto !== undefined && /^:(?:\s|$)/.test(texto.texto) && texto.x - numero!.fin < 0.25 * texto.tam;

/** El número de un renglón de un programa, y lo demás. */
export function separarNumero(renglon: Renglon): { readonly numero: string; readonly resto: Renglon } {
  const [numero, ...resto] = renglon;
  const escrito = numero!.texto.trim();
  if (!llevaDosPuntos(renglon)) return { numero: escrito, resto };
  const [{ texto, x, fin }] = resto as [Pieza];
  const suyo = texto.slice(1).trimStart();
  const principio = x + ((fin - x) * (texto.length - suyo.length)) / texto.length;
  const detras = resto.slice(1);
  return { numero: `${escrito}:`, resto: suyo ? [{ ...resto[0]!, texto: suyo, x: principio }, ...detras] : detras };
}

/** «⟨*package⟩» y «⟨/package⟩», en cursiva, abren y cierran un trozo de un programa, por corto que sea. */
const ES_DE_PARTE = /^\s*⟨[*∗/]\s*[\w|&,-]+⟩\s*$/;

/** Los números que llevan delante los renglones de un programa: uno debajo de otro, y cada vez mayores. */
export function numerosDeCodigo(
  renglones: readonly Renglon[],
  esCodigo: (piezas: Renglon) => boolean,
): ReadonlySet<Pieza> {
  const numeros = new Set<Pieza>();
  for (let i = 0; i < renglones.length; i++) {
    if (numeros.has(renglones[i]![0]!)) continue;
    const suyos = numeradosDesde(renglones, i);
    const escritos = suyos.map(([, ...resto]) => resto).filter((resto) => resto.length > 0);
    const largos = escritos.map((resto) => resto.reduce((suma, { texto }) => suma + texto.length, 0));
    const queLoDicen = escritos.filter((resto) => !ES_DE_PARTE.test(resto.map(({ texto }) => texto).join("")));
    const deCodigo = queLoDicen.filter(esCodigo).length > queLoDicen.length / 2 && Math.max(...largos) >= LARGO;
    const esPrograma =
      suyos.length > 1 ? deCodigo : escritos.some((resto) => numeraUno(suyos[0]![0]!, resto, deCodigo));
    if (esPrograma) for (const [numero] of suyos) numeros.add(numero!);
  }
  return numeros;
}

/** Si sólo hay uno, va en letra más pequeña o numera una llave. */
const numeraUno = ({ tam }: Pieza, [texto, ...mas]: Renglon, esCodigo: boolean): boolean =>
  esCodigo ? tam < 0.85 * texto!.tam : texto!.fija && mas.length === 0 && /^[{}()[\];,]+$/.test(texto!.texto);

function numeradosDesde(renglones: readonly Renglon[], desde: number): readonly Renglon[] {
  const suyos = estaNumerado(renglones[desde]!) ? [renglones[desde]!] : [];
  const ultimoPosible = Math.max(RENGLONES_SIN_NUMERO, ...DE_TANTO_EN_TANTO);
  for (let i = desde + 1, ultimo = desde; suyos.length > 0 && i <= ultimo + ultimoPosible; i++) {
    const renglon = renglones[i];
    if (!renglon) break;
    const anterior = suyos.at(-1)![0]!;
    if (!estaNumerado(renglon) || !sigueLaCuenta(anterior, renglon[0]!)) continue;
    const sinNumerar = Number(renglon[0]!.texto) - Number(anterior.texto);
    if (i > ultimo + Math.max(RENGLONES_SIN_NUMERO, sinNumerar)) continue;
    // «0: tipo=1», «valor=0», «1: tipo=4»: si no los llevan todos, los escribe el programa.
    if (i > ultimo + 1 && llevaDosPuntos(renglon)) break;
    suyos.push(renglon);
    ultimo = i;
  }
  return suyos;
}

/**
 * El número de un punto de una lista puede ir en medio de una bola; el de un renglón, a la altura de lo demás, aunque LaTeX
 * baja los asteriscos. En la misma letra, es de lo que escribe el programa, y está en sus columnas.
 */
const estaNumerado = ([numero, texto]: Renglon): boolean =>
  /^\s*\d{1,4}\s*$/.test(numero!.texto) &&
  (!texto ||
    (numero!.celda === texto.celda &&
      Math.abs(numero!.y - texto.y) < (texto.texto.startsWith("*") ? 0.3 : 0.1) * texto.tam &&
      !(numero!.fija && texto.fija && numero!.tam === texto.tam)));

/** Los que van de diez en diez pueden empezar por el 1. */
const sigueLaCuenta = (uno: Pieza, otro: Pieza): boolean =>
  (DE_TANTO_EN_TANTO.includes(Number(otro.texto) - Number(uno.texto)) ||
    (Number(uno.texto) === 1 && Number(otro.texto) > 1 && DE_TANTO_EN_TANTO.includes(Number(otro.texto)))) &&
  otro.tam === uno.tam &&
  otro.y < uno.y &&
  Math.min(Math.abs(otro.fin - uno.fin), Math.abs(otro.x - uno.x)) < 0.2 * uno.tam;

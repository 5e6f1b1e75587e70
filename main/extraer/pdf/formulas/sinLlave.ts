import { dicenCuando } from "../../exponentes.ts";
import { enRenglones } from "./enFila.ts";
import { escribirFilas, separarCeldas } from "./filasDeMatriz.ts";
import { FRASE } from "./palabras.ts";
import { PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";

/** Lo que se mira detrás de un igual. */
const LO_QUE_CABE = 60;
/** Lo que una fila se aparta de la altura del igual, y lo que puede tardar en empezar y en seguir, en letras. */
const SE_APARTA = [0.35, 0.95] as const;
const HUECO_TRAS_IGUAL = 1.2;
const HUECO_DE_CONDICION = 4;

/**
 * Hay quien escribe una función a trozos sin su llave: dos filas, una algo por encima del igual y otra algo por debajo, con lo
 * que vale y cuándo. Lo que vale, uno encima de otro, parecería un quebrado.
 */
export function ponerSinLlave(piezas: readonly Pieza[]): readonly Pieza[] {
  let juntas = piezas;
  for (let i = 0; i < juntas.length; i++) {
    const { texto, fija } = juntas[i]!;
    if (!fija && /=\s*$/.test(texto)) juntas = leerTrozos(juntas, i) ?? juntas;
  }
  return juntas;
}

function leerTrozos(piezas: readonly Pieza[], i: number): readonly Pieza[] | null {
  const { y, tam } = piezas[i]!;
  const suyas = lasDeSusFilas(piezas[i]!, piezas.slice(i + 1, i + 1 + LO_QUE_CABE));
  const filas = enRenglones(suyas);
  const celdas = filas.map(separarCeldas);
  const tienenLasDos = celdas.length === 2 && celdas.every((fila) => fila.length > 1);
  if (!tienenLasDos || celdas.some(([valor]) => FRASE.test(escribirPiezas(valor!)))) return null;
  if (!dicenCuando(celdas.map(([, ...cuando]) => escribirPiezas(cuando.flat())))) return null;
  const primera = piezas.indexOf(suyas[0]!);
  const juntas = escribirFilas(piezas, suyas[0]!, filas, ["{", "}"]);
  return juntas && juntas.with(primera, { ...juntas[primera]!, y, tam });
}

/** Ninguna si no empiezan las dos junto al igual, o si hay algo en medio de ellas. */
function lasDeSusFilas({ fin, y, tam }: Pieza, siguen: readonly Pieza[]): readonly Pieza[] {
  const sube = (pieza: Pieza) => (pieza.y - y) / tam;
  const detras = siguen.filter((pieza) => pieza.x > fin - 0.2 * tam && pieza.texto.trim() !== "");
  const grandes = detras.filter((pieza) => pieza.tam > PEQUENA * tam);
  const bordes = [1, -1].map((lado) => {
    const seAparta = (pieza: Pieza) => lado * sube(pieza) > SE_APARTA[0] && lado * sube(pieza) < SE_APARTA[1];
    return hastaDondeSigue(grandes.filter(seAparta), tam);
  });
  const [cerca, lejos] = bordes.map(({ x }) => (x - fin) / tam).toSorted((a, b) => a - b) as [number, number];
  const hasta = Math.max(...bordes.map((borde) => borde.fin));
  const hayAlgoEnMedio = grandes.some((pieza) => Math.abs(sube(pieza)) < SE_APARTA[0] && pieza.x < hasta - 0.1 * tam);
  if (cerca > HUECO_TRAS_IGUAL || lejos > 2 * HUECO_TRAS_IGUAL || hayAlgoEnMedio) return [];
  return detras.filter((pieza) => pieza.x < hasta - 0.1 * tam && Math.abs(sube(pieza)) < 1.5);
}

/** Dónde empieza una fila y dónde acaba, sin lo que está tan lejos que es de otra cosa. */
function hastaDondeSigue(fila: readonly Pieza[], tam: number): Pick<Pieza, "x" | "fin"> {
  const [primera, ...demas] = fila.toSorted((una, otra) => una.x - otra.x);
  let fin = primera?.fin ?? Infinity;
  for (const pieza of demas) if (pieza.x < fin + HUECO_DE_CONDICION * tam) fin = Math.max(fin, pieza.fin);
  return { x: primera?.x ?? Infinity, fin };
}

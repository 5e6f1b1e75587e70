import { escribirFilasDeMatriz, separarCondicion, sonCondiciones } from "../../exponentes.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { separar, sustituir } from "./cambiarPiezas.ts";
import { loQueOcupan, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";

/** Entre dos columnas de una matriz hay más que entre los signos de una fórmula. */
export const HUECO_DE_COLUMNA = 0.45;
/** Los signos que crecen y las flechas de encima de «AB» y «AC», solos, no son una fila. */
const NO_HACE_FILA = new RegExp(`${CRECE.source}|^ ?→ ?$`, "u");

export function escribirFilas(
  piezas: readonly Pieza[],
  manda: Pieza,
  filas: readonly (readonly Pieza[])[],
  [abre, cierra]: readonly [string, string],
  ...otras: readonly Pieza[]
): readonly Pieza[] | null {
  // La barra de «(R | x)», en columna, sí es una fila.
  const esBarra = (fila: readonly Pieza[]) => fila.length === 1 && /^ ?[|∣] ?$/.test(fila[0]!.texto);
  // Una matriz escrita por columnas, «[| |; a b; | |]», lleva una encima y otra debajo de cada una.
  const vaPorColumnas = [filas[0], filas.at(-1)].every(
    (fila) => fila && fila.length > 1 && fila.every((pieza) => esBarra([pieza])),
  );
  const esFila = (fila: readonly Pieza[], i: number) =>
    fila.some(({ texto }) => !NO_HACE_FILA.test(texto)) ||
    (i > 0 && i < filas.length - 1 ? esBarra(fila) : vaPorColumnas);
  if (filas.length < 2 || !filas.every(esFila)) return null;
  const celdas = filas.map(separarCeldas);
  const esSistema = abre.trim() === "{";
  // En un sistema, el sitio de una incógnita que no está no es nada.
  const textos = (esSistema ? celdas : conSusHuecos(celdas)).map((fila) =>
    // Los puntos sueltos de una celda parecerían tres.
    fila.map((celda) => (celda ? escribirPiezas(celda).replace(/^(?:\. ?){3}$/, "…") : "_")),
  );
  // Si alguna fila tiene una sola celda, los huecos de las demás son de la propia fórmula.
  const esColumna = textos.some(([celda, ...demas]) => demas.length === 0 && !/^[⋮…⋯⋱]$/.test(celda!));
  const enUna = esSistema && llevanCondicion(celdas) ? textos.map(separarCondicion) : textos;
  const escritas = escribirFilasDeMatriz(esSistema || esColumna ? enUna.map((fila) => [fila.join(" ")]) : textos);
  return sustituir(piezas, manda, [...filas.flat(), ...otras], abre + escritas + cierra);
}

/** «x < 0», uno debajo de otro, aunque vayan centrados, y lejos de lo que vale la función: con un espacio, «r  r < a» parecería un producto. */
function llevanCondicion(filas: readonly (readonly Pieza[][])[]): boolean {
  const ultimas = filas.map((fila) => fila.at(-1)!);
  const { tam } = ultimas[0]![0]!;
  const sitios = ultimas.map((condicion) => [condicion[0]!.x, (condicion[0]!.x + condicion.at(-1)!.fin) / 2] as const);
  const vanEnColumna = [0, 1].some((donde) =>
    sitios.every((sitio) => Math.abs(sitio[donde]! - sitios[0]![donde]!) < 0.1 * tam),
  );
  if (!vanEnColumna || !sonCondiciones(ultimas.map(escribirPiezas))) return false;
  return filas.every((fila, i) => {
    const [condicion, anterior] = [ultimas[i]!, fila.at(-2)];
    const hueco = condicion[0]!.x - Math.max(...(anterior ?? []).map(({ fin }) => fin));
    return anterior !== undefined && hueco > 0.8 * tam && !/\b(?:si|if|para|for)\s*$/.test(escribirPiezas(anterior));
  });
}

export const separarCeldas = (fila: readonly Pieza[]): Pieza[][] => separar(fila, ({ tam }) => HUECO_DE_COLUMNA * tam);

/** Menos no son columnas, sino renglones de distinto largo. */
const COLUMNAS_CON_HUECOS = 3;

/** Una matriz con sitios en blanco, como las que sólo llevan tres diagonales: sin ellos, sus filas empezarían donde no es. */
function conSusHuecos(filas: readonly (readonly Pieza[][])[]): readonly (readonly (Pieza[] | null)[])[] {
  const sitioDe = (celda: readonly Pieza[]) => ({ ...loQueOcupan(celda), x: celda[0]!.x });
  const columnas: { x: number; fin: number }[] = [];
  for (const { x, fin } of filas
    .flat()
    .map(sitioDe)
    .toSorted((una, otra) => una.x - otra.x)) {
    const ultima = columnas.at(-1);
    // La raya de una matriz ampliada no tiene ancho.
    if (ultima && x <= ultima.fin) ultima.fin = Math.max(ultima.fin, fin);
    else columnas.push({ x, fin });
  }
  const enColumnas = filas.map((celdas) =>
    columnas.map(({ x, fin }) => celdas.filter((celda) => sitioDe(celda).x >= x && sitioDe(celda).fin <= fin)),
  );
  const esDeColumnas =
    Math.min(filas.length, columnas.length) >= COLUMNAS_CON_HUECOS &&
    enColumnas.flat().every(({ length }) => length < 2);
  const sonPuntos = (celdas: readonly Pieza[][]) => celdas.flat().every(({ texto }) => /^[⋮⋱….·\s]+$/.test(texto));
  return filas.map((celdas, i) =>
    !esDeColumnas || sonPuntos(celdas) ? celdas : enColumnas[i]!.map(([celda]) => celda ?? null),
  );
}

import { HUECO } from "../destacado.ts";
import { type Elemento, textoDe } from "./codigoDeWord.ts";

/**
 * Una tabla con una sola casilla escrita en cada fila es un recuadro, y la que lleva dentro otra con sus filas y columnas
 * sólo sirve para colocar lo que hay en la página. Lo de sus casillas se lee como el resto del documento: dentro de una
 * celda de Markdown, los párrafos y las listas serían un renglón con todas las palabras seguidas.
 */
export function abrirRecuadros(elemento: Elemento): Elemento {
  elemento.children = contenidoDe(elemento).flatMap((hijo) => {
    const abierto = abrirRecuadros(hijo);
    if (abierto.type === "table" && esFicha(abierto)) return [rellenar(abierto)];
    return abierto.type === "table" && esRecuadro(abierto) ? casillasDe(abierto).flatMap(contenidoDe) : [abierto];
  });
  return elemento;
}

const contenidoDe = ({ children = [] }: Elemento): readonly Elemento[] => children;
const casillasDe = (tabla: Elemento): Elemento[] => contenidoDe(tabla).flatMap(contenidoDe);

const esRecuadro = (tabla: Elemento): boolean =>
  contenidoDe(tabla).every((fila) => contenidoDe(fila).filter(textoDe).length <= 1) ||
  casillasDe(tabla).some((casilla) => contenidoDe(casilla).some(tieneFilasYColumnas));

const tieneFilasYColumnas = (elemento: Elemento): boolean =>
  elemento.type === "table" && contenidoDe(elemento).filter((fila) => contenidoDe(fila).length > 1).length > 1;

const DATOS_DE_UNA_FICHA = 3;
const LARGO_DE_DATO = 40;

/** «Nombre», «Edad» y «Ciudad», cada uno con su casilla en blanco al lado. */
const esFicha = (tabla: Elemento): boolean =>
  contenidoDe(tabla).length >= DATOS_DE_UNA_FICHA &&
  contenidoDe(tabla).every((fila) => {
    const [dato, casilla, ...otras] = contenidoDe(fila);
    if (!dato || !casilla || otras.length > 0) return false;
    const [escrito = "", ...demas] = contenidoDe(dato).map(textoDe).filter(Boolean);
    return demas.length === 0 && escrito.length < LARGO_DE_DATO && /\p{L}{3}/u.test(escrito) && estaEnBlanco(casilla);
  });

/** Tampoco lleva una imagen. */
const estaEnBlanco = (elemento: Elemento): boolean =>
  textoDe(elemento) === "" &&
  /^(?:tableCell|paragraph|run|text|tab|break)$/.test(elemento.type) &&
  contenidoDe(elemento).every(estaEnBlanco);

function rellenar(ficha: Elemento): Elemento {
  for (const fila of contenidoDe(ficha)) {
    const [parrafo] = contenidoDe(contenidoDe(fila)[1]!);
    if (parrafo) parrafo.children = [{ type: "run", children: [{ type: "text", value: HUECO }] }];
  }
  return ficha;
}

import { type Elemento, textoDe } from "./codigoDeWord.ts";

/**
 * Una tabla con una sola casilla escrita en cada fila es un recuadro, y la que lleva dentro otra con sus filas y columnas
 * sólo sirve para colocar lo que hay en la página. Lo de sus casillas se lee como el resto del documento: dentro de una
 * celda de Markdown, los párrafos y las listas serían un renglón con todas las palabras seguidas.
 */
export function abrirRecuadros(elemento: Elemento): Elemento {
  elemento.children = contenidoDe(elemento).flatMap((hijo) => {
    const abierto = abrirRecuadros(hijo);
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

import type { PDFPageProxy } from "unpdf/pdfjs";
import type { Contenido, Matriz } from "../giro.ts";
import { enderezar, fuenteDe, sinEspaciosFalsos } from "./fuente.ts";
import { escribirPorSuForma, type PorSuForma } from "./letrasPorSuForma.ts";
import { quitarOrdenes } from "./ordenesDeTex.ts";
import type { Pluma } from "./pluma.ts";
import { type Alargadas, ponerAlargadas } from "./unidasCortadas.ts";

interface Visto {
  readonly conOrdenes: ReadonlySet<string>;
  readonly porSuForma: PorSuForma;
  readonly alargadas: Alargadas;
  readonly letras: Pluma["letras"];
}

/** Los trozos de una página con sus letras derechas y de su tamaño, y sin lo que su fuente pone de más. */
export const enderezarTrozos = (
  pagina: PDFPageProxy,
  items: Contenido,
  { conOrdenes, porSuForma, alargadas, letras }: Visto,
): Contenido =>
  ponerAlargadas(escribirPorSuForma(items, letras, porSuForma), alargadas).map((trozo) => {
    if (!("str" in trozo)) return trozo;
    const fuente = fuenteDe(pagina, trozo.fontName);
    const transform = [...enderezar(fuente, trozo.transform as unknown as Matriz)];
    const str = conOrdenes.has(trozo.fontName) ? quitarOrdenes(fuente, trozo.str) : trozo.str;
    return { ...trozo, str: sinEspaciosFalsos(fuente, str), transform };
  });

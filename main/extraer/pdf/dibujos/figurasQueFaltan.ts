import { deCuatroRayas } from "./esquemasDeRayas.ts";
import { seTocan } from "./torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "./trazados.ts";

interface Escrito extends Sitio {
  readonly texto: string;
}

/** «figuras/PROY_01.png», «Imagen II.jpeg»; una orden que acaba en un fichero lleva más palabras. */
const FICHERO = /^[^\s/]\S*(?: \S+){0,2}\.(?:png|jpe?g|gif|bmp|tiff?|svg|eps|pdf)$/iu;
/** En letras: lo que sólo deja sitio a su renglón es una orden en su recuadro. */
const ALTO_DE_FIGURA = 2.5;
const RUTA = /^[\w.-]+(?:\/[\w.-]+)+$/;

/** Donde falta una figura, LaTeX deja su hueco con el nombre del fichero, que si no cabe se sale de él y acaba cortado. */
export function figurasQueFaltan<T extends Escrito>(
  rayas: readonly Raya[],
  escritos: readonly T[],
): readonly { readonly sitio: Sitio; readonly rotulos: readonly T[] }[] {
  const nombres = escritos.filter(({ texto }) => FICHERO.test(texto) || RUTA.test(texto));
  if (nombres.length === 0 || rayas.length > RAYAS_DE_UNA_PAGINA) return [];
  return deCuatroRayas(rayas)
    .map(sitioDeRaya)
    .flatMap((sitio) => {
      const [nombre, ...otros] = escritos.filter((escrito) => seTocan(escrito, sitio, 0));
      if (!nombre || !nombres.includes(nombre) || otros.length > 0) return [];
      if (sitio.alto < ALTO_DE_FIGURA * nombre.alto) return [];
      const seSale = nombre.x + nombre.ancho > sitio.x + sitio.ancho;
      return seSale || FICHERO.test(nombre.texto) ? [{ sitio, rotulos: [nombre] }] : [];
    });
}

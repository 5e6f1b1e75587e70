import { PIE } from "../../pies.ts";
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

/** En una diapositiva el pie no va numerado, «Figura: El hígado», y el de varias juntas lleva su letra, «(a) Fig. A: El seno». */
const PIE_SIN_NUMERO = /^(?:\(\p{L}\) )?fig(?:ur[ea])?\.?(?: \p{L})? ?:/iu;
/** «¿Qué ángulos son iguales al 6 de la figura?»; «Dibuja la siguiente figura» deja sitio para la respuesta. LaTeX pinta la tilde aparte. */
const PREGUNTA_POR_ELLA =
  /\b(?:(?:de|en) la|la siguiente) (?:figura|imagen|gr(?:´ ?)?[áa]fica)\b(?<!(?:dibuj|represent|traz|complet|copi).*)/iu;
/** Lo que separa el hueco de su pie o de su pregunta, y lo menos que mide de cada lado, en letras. */
const HASTA_SU_PIE = 3;
const LADO = 3;

/**
 * Donde falta una figura, LaTeX deja su hueco con el nombre del fichero, que si no cabe se sale de él y acaba cortado; otras veces no
 * pone nada, y se conoce por su pie o porque se pregunta por ella.
 */
export function figurasQueFaltan<T extends Escrito>(
  rayas: readonly Raya[],
  escritos: readonly T[],
): readonly { readonly sitio: Sitio; readonly rotulos: readonly T[] }[] {
  if (rayas.length > RAYAS_DE_UNA_PAGINA) return [];
  return deCuatroRayas(rayas)
    .map(sitioDeRaya)
    .flatMap((sitio) => {
      const [nombre, ...otros] = escritos.filter((escrito) => seTocan(escrito, sitio, 0));
      if (otros.length > 0) return [];
      if (!nombre) return esDeUnaFigura(sitio, escritos) ? [{ sitio, rotulos: [] }] : [];
      if (sitio.alto < ALTO_DE_FIGURA * nombre.alto) return [];
      const seSale = nombre.x + nombre.ancho > sitio.x + sitio.ancho;
      return FICHERO.test(nombre.texto) || (seSale && RUTA.test(nombre.texto)) ? [{ sitio, rotulos: [nombre] }] : [];
    });
}

const esDeUnaFigura = (sitio: Sitio, escritos: readonly Escrito[]): boolean =>
  escritos.some((escrito) => {
    const cerca = seTocan(escrito, sitio, HASTA_SU_PIE * escrito.alto);
    const vaEncima = escrito.y > sitio.y + sitio.alto;
    return (
      cerca &&
      Math.min(sitio.ancho, sitio.alto) > LADO * escrito.alto &&
      (PIE.test(escrito.texto) ||
        PIE_SIN_NUMERO.test(escrito.texto) ||
        (vaEncima && PREGUNTA_POR_ELLA.test(escrito.texto)))
    );
  });

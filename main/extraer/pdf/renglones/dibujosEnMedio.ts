import { IMAGEN_SIN_LEER } from "../../imagenesPerdidas.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { juntar } from "../dibujos/torcidos.ts";
import { RAYAS_DE_UNA_PAGINA, type Sitio } from "../dibujos/trazados.ts";
import { CIERRA } from "../formulas/juntarPiezas.ts";
import { type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import { FALTA_ALGO } from "./frase.ts";

/** Lo que mide un dibujo de los que van entre dos palabras, y lo más que lo separa de ellas, en letras. */
const MENOR = 0.4;
const MAYOR = 2.5;
const ESPACIO = 1.1;
/** Sin otra palabra detrás puede ser de otra cosa. */
const ESPACIO_AL_FINAL = 0.8;
const PEGADO = 0.15;

/** «el botón», «el símbolo», «pulsa», «pero», «es»: lo que viene detrás sólo se sabe si se ve. */
const LO_ANUNCIA =
  /(?<!\p{L})(?:puls(?:a|e|ar|ando)|toc(?:a|ar)|toque|pinch(?:a|e|ar)|tap|press|click|botón|botones|símbolos?|iconos?|signos?|señal|tecla|grafos?|figuras?|dibujos?|diagramas?|button|symbol|icon|sign|pero|como|entre|es|son|is|are)$/iu;

/**
 * «El símbolo ⌀ representa»: sin el dibujo que va en medio de una frase, la frase parece entera y dice otra cosa. El icono que
 * adorna un enlace o un título no le falta a nadie.
 */
export function ponerDibujosEnMedio<T extends Trozo>(
  trozos: readonly T[],
  { imagenes, torcidos, escaneada }: Pick<Dibujado, "imagenes" | "torcidos" | "escaneada">,
): readonly T[] {
  const dibujos = [...imagenes, ...torcidos];
  const sonMuchos = dibujos.length > RAYAS_DE_UNA_PAGINA || trozos.length > TROZOS_DE_UNA_PAGINA;
  if (escaneada || sonMuchos || dibujos.length === 0) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim());
  const loQueSigue = new Map(escritos.map((trozo, i) => [trozo, escritos[i + 1]]));
  return trozos.flatMap((trozo) => {
    const siguiente = loQueSigue.get(trozo);
    const puedeFaltarle = leFaltaAlgo(trozo.str) || dejaUnHueco(trozo, siguiente);
    const dibujo = puedeFaltarle ? elDeDetras(trozo, siguiente, dibujos) : undefined;
    if (!dibujo || escritos.some((otro) => estaEncima(otro, dibujo))) return [trozo];
    const { x, ancho } = dibujo;
    const str = ` ${IMAGEN_SIN_LEER}${CIERRA.test(siguiente?.str ?? "") ? "" : " "}`;
    return [trozo, { ...trozo, str, width: ancho, transform: trozo.transform.with(4, x) }];
  });
}

/** Una «a» sola es el nombre de un punto de un dibujo. */
function leFaltaAlgo(str: string): boolean {
  const texto = str.trim();
  return texto.length > 1 && (FALTA_ALGO.test(` ${texto}`) || LO_ANUNCIA.test(texto));
}

/** «pulsa ⌀, y» o «los botones: ⌀ y ⌀»: nadie separa una coma de su palabra, ni empieza por «y» lo que anuncia. */
const dejaUnHueco = ({ str, transform }: Trozo, siguiente: Trozo | undefined): boolean =>
  siguiente !== undefined &&
  Math.abs(siguiente.transform[5]! - transform[5]!) < 0.1 * transform[3]! &&
  /[\p{L}:] [.,;:)]|[:;] \p{Ll}/u.test(`${str.trim().at(-1)} ${siguiente.str.trim()[0]}`);

/** Lo dibujado entre un trozo y el siguiente de su renglón, si llena el hueco. */
function elDeDetras({ str, width, transform }: Trozo, siguiente: Trozo | undefined, dibujos: readonly Sitio[]) {
  const [, , , tam = 0, x = 0, y = 0] = transform;
  const desde = x + width;
  const hasta = siguiente && Math.abs(siguiente.transform[5]! - y) < 0.1 * tam ? siguiente.transform[4]! : undefined;
  const [primero, ...demas] = dibujos.filter((uno) => {
    const medio = uno.y + uno.alto / 2;
    return (
      uno.x > desde - 0.1 * tam &&
      uno.x + uno.ancho < (hasta ?? desde + MAYOR * tam) + 0.1 * tam &&
      medio > y - 0.5 * tam &&
      medio < y + 1.2 * tam
    );
  });
  if (!primero) return undefined;
  const entero = demas.reduce(juntar, primero);
  // El adorno de un enlace va pegado a él.
  const vaSuelto = leFaltaAlgo(str) || str.endsWith(" ") || entero.x - desde > PEGADO * tam;
  const cabe =
    vaSuelto &&
    entero.x - desde < (hasta === undefined ? ESPACIO_AL_FINAL : ESPACIO) * tam &&
    (hasta === undefined || hasta - entero.x - entero.ancho < ESPACIO * tam) &&
    Math.max(entero.ancho, entero.alto) > MENOR * tam &&
    entero.alto < MAYOR * tam;
  return cabe ? entero : undefined;
}

const estaEncima = ({ width, transform: [, , , tam = 0, suX = 0, base = 0] }: Trozo, { x, y, ancho, alto }: Sitio) =>
  suX < x + ancho - 0.5 && suX + width > x + 0.5 + 0.25 * tam && base < y + alto && base + 0.7 * tam > y;

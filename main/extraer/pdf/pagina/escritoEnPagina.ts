import { PIE } from "../../pies.ts";
import { LARGO_DE_ROTULO, type Renglon } from "../dibujos/imagenesSinLeer.ts";
import type { Sitio } from "../dibujos/trazados.ts";
import { letraDelTexto } from "../renglones/masFrecuente.ts";
import type { Trozo } from "../trozo.ts";

interface RenglonDePagina extends Renglon {
  readonly paso: null;
  /** Lo que ocupa de alto, si va de lado, como el nombre de un eje. */
  readonly alto?: number;
}

/** Lo menos que ocupa un signo, en letras: la «v» que lleva encima su flecha puede llegar sin ancho. */
export const LO_MENOS = 0.2;

/** Lo que va seguido en un renglón, sin más hueco que el de dos palabras. */
export function renglonesDe(trozos: readonly Trozo[]): readonly RenglonDePagina[] {
  const renglones: RenglonDePagina[] = [];
  for (const { str, width, transform } of trozos) {
    if (!str.trim()) continue;
    const [, sube = 0, baja = 0, tam = 0, x = 0, y = 0] = transform;
    if (Math.abs(baja) > Math.abs(tam)) {
      const suTam = Math.abs(baja);
      const [desde, abajo] = sube > 0 ? [x - suTam, y] : [x, y - width];
      renglones.push({
        texto: str.trim(),
        x: desde,
        fin: desde + suTam,
        y: abajo,
        tam: suTam,
        paso: null,
        alto: width,
      });
      continue;
    }
    const ultimo = renglones.at(-1);
    const [fin, texto] = [x + Math.max(width, LO_MENOS * tam), str.trim()];
    const sigue = ultimo && Math.abs(ultimo.y - y) < 0.5 * tam && x > ultimo.x && x - ultimo.fin < 0.75 * tam;
    if (sigue && ultimo.alto === undefined) {
      renglones.pop();
      renglones.push({ ...ultimo, texto: `${ultimo.texto} ${texto}`, fin: Math.max(ultimo.fin, fin) });
    } else renglones.push({ texto, x, fin, y, tam, paso: null });
  }
  return renglones;
}

/** Lo que ocupa un renglón en la página, con lo que baja su letra. */
export interface Escrito extends Sitio {
  readonly renglon: Renglon;
  readonly texto: string;
  readonly tam: number;
}

export const escritosDe = (renglones: readonly RenglonDePagina[]): readonly Escrito[] =>
  renglones.map((renglon) => {
    const { texto, x, fin, y, tam, alto = 0.9 * tam } = renglon;
    return { renglon, texto, x, y: y - 0.2 * tam, ancho: fin - x, alto, tam };
  });

/** La marca de un apartado, «a)» o «2.», es del texto aunque su dibujo vaya al lado. */
export const ES_MARCA = /^(?:\(?[\p{L}\d]{1,2}\)|\d{1,2}\.|[•◦▪–-])(?:\s|$)/u;
/** Lo que crece al menos la letra de un título al lado de la del texto. */
const DE_TITULO = 1.25;

/** Lo que mide como poco una frase: lo más corto puede ser un rótulo. */
const LARGO_DE_FRASE = 30;

export const frasesDe = (renglones: readonly Renglon[]): readonly Sitio[] =>
  renglones
    .filter(({ texto }) => texto.length > LARGO_DE_FRASE)
    .map(({ x, fin, y, tam }) => ({ x, y, ancho: fin - x, alto: 0.7 * tam }));

/** El último renglón de un párrafo es corto, y está justo debajo de otro que empieza donde él; un título, justo encima. */
const esDeUnParrafo = ({ x, fin, y, tam }: Renglon, renglones: readonly Renglon[]): boolean =>
  renglones.some((otro) => {
    const sube = (otro.y - y) / tam;
    if (Math.abs(sube) < 0.2) {
      return otro.texto.length > LARGO_DE_ROTULO && Math.max(otro.x - fin, x - otro.fin) < 3 * tam;
    }
    const vaSeguido = sube > -1.3 && sube < 2 && Math.abs(otro.x - x) < 2 * tam;
    return vaSeguido && otro.texto.length > LARGO_DE_FRASE;
  });

/** Lo que puede ser de un dibujo: ni un título, ni un pie, ni parte de un párrafo. */
export function rotulosPosibles(escritos: readonly Escrito[], renglones: readonly Renglon[]): readonly Escrito[] {
  const cuerpo = letraDelTexto(renglones);
  return escritos.filter(
    ({ renglon, texto, tam }) =>
      texto.replaceAll(" ", "").length < LARGO_DE_ROTULO &&
      tam < DE_TITULO * cuerpo &&
      !PIE.test(texto) &&
      !ES_MARCA.test(texto) &&
      !esDeUnParrafo(renglon, renglones),
  );
}

/** El medio de lo escrito, que en un eje puede ir de lado. */
export function sitioDeTrozo({ width, transform: [a = 0, b = 0, c = 0, d = 0, x = 0, y = 0] }: Trozo): Sitio {
  const [largo, tam] = [Math.hypot(a, b) || 1, Math.hypot(c, d)];
  return {
    x: x + (width * a) / (2 * largo) - (b * tam) / (4 * largo),
    y: y + (width * b) / (2 * largo) + (a * tam) / (4 * largo),
    ancho: 0,
    alto: 0,
  };
}

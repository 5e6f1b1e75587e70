import type { LineaDePdf } from "../renglones/linea.ts";
import { seguidas } from "../tablas/frases.ts";

/** Sin su punto, el que va en una bola; y la letra de un apartado. */
const NUMERO = /^(?:\d{1,2}[.)]?|\p{Ll}\))$/u;
/** Los renglones que puede ocupar un punto. */
const LARGO_DE_PUNTO = 60;

/**
 * Hay programas que pasan páginas web a PDF y pintan el número de cada punto detrás de todo su texto, como LaTeX la letra de
 * algunos apartados: sin ponerlo delante, parecería el del punto siguiente.
 */
export function ponerNumeros(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  for (const [i, linea] of lineas.entries()) {
    const suya = NUMERO.test(linea.texto) && !lineas[i + 1]?.alLado ? loQueNumera(linea, puestas) : -1;
    if (suya === -1) puestas.push(linea);
    else {
      const numero = { ...linea, texto: linea.texto.replace(/\d$/, "$&."), y: puestas[suya]!.y };
      puestas[suya] = { ...seguidas(numero, puestas[suya]!), tam: puestas[suya]!.tam };
    }
  }
  return puestas;
}

/** El renglón que tiene justo a su derecha, si lo que se ha escrito desde él va todo debajo. */
function loQueNumera({ texto, y, fin, tam }: LineaDePdf, puestas: readonly LineaDePdf[]): number {
  const desde = Math.max(0, puestas.length - LARGO_DE_PUNTO);
  const cual = puestas.findLastIndex((otra, i) => i < desde || otra.y > y - 0.3 * tam);
  const linea = puestas[cual];
  if (!linea || cual < desde) return -1;
  const hueco = linea.x - fin;
  // Un número de un eje también va al lado de lo que mide, que no es ninguna frase.
  const vaEnSuBola = tam < 0.85 * linea.tam && /\p{L}{2} \S*\p{L}{2}/u.test(linea.texto);
  const esSuyo = hueco > 0 && hueco < (vaEnSuBola ? linea.tam : tam) && (vaEnSuBola || /\D$/.test(texto));
  return Math.abs(linea.y - y) < 0.3 * tam && esSuyo ? cual : -1;
}

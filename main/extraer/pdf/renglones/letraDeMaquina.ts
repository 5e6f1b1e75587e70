import { SIGUE_PEGADO } from "../formulas/juntarPiezas.ts";
import type { Pieza } from "../formulas/pieza.ts";
import { sinPalabrasClave } from "./palabrasClave.ts";
import { PUNTO_SUELTO } from "./puntosDeCodigo.ts";
import { vaEnColumnas } from "./renglonDeCodigo.ts";

/** En chino, japonés y coreano todas las letras ocupan lo mismo, y no por eso son código. */
export const DE_ANCHO_IGUAL = /[\u3040-\u30ff\u4e00-\u9fff\uac00-\ud7af]/;

/** Si un renglón es de un programa, por su letra. Un comentario no lo quita; el punto de una lista, sí. */
export function esCodigo(todas: readonly Pieza[]): boolean {
  if ([empiezaComoOtraCosa, vaEnUnaFrase, vaEntreComillas, acabaUnaFrase].some((es) => es(todas))) return false;
  const piezas = sinPalabrasClave(sinComodines(sinComentario(sinFlechaDeCorte(todas))));
  const letras = (unas: readonly string[]) => unas.reduce((suma, texto) => suma + texto.trim().length, 0);
  // Los puntos que llevan al número de un índice son igual de anchos en cualquier letra.
  const guia = /\d\s*$/.test(todas.at(-1)!.texto) ? /(?:\.\s*){6,}/g : "";
  const fijas = piezas.filter(({ fija }) => fija).map(({ texto }) => texto.replace(guia, ""));
  // LaTeX puede sacar las llaves de otra letra, y la flecha de lo que sale de un programa.
  return letras(fijas) > 0.7 * letras(piezas.map(({ texto, fija }) => (fija ? texto : texto.replace(/[{}⇒⊣]/g, ""))));
}

/** «Las letras que puede llevar son», o «Se usa así:», y detrás todas ellas, en letra de máquina. */
const EMPIEZA_UNA_FRASE = /^\p{Lu}\p{Ll}*(?: \p{Ll}{2,}){3}|^\p{Lu}\p{Ll}+(?: \p{Ll}{2,})+:\s*$/u;

/** Por el punto, el número o la letra de una lista, o por las primeras palabras de una frase. */
function empiezaComoOtraCosa([primera, segunda]: readonly Pieza[]): boolean {
  const { texto, fin, y, tam, fija } = primera!;
  if (/^(?:[•●▪◦]|\d{1,2}\. $)/.test(texto)) return true;
  const sonDeTexto = [/^—\s*$/, /^\(?(?:[a-z]|\d{1,2})[.)](?:\s|$)/, DE_ANCHO_IGUAL, EMPIEZA_UNA_FRASE];
  if (!fija && sonDeTexto.some((patron) => patron.test(texto))) return true;
  if (!segunda) return false;
  const hueco = (segunda.x - fin) / segunda.tam;
  return (
    // En una tabla de signos, «▶» está más lejos de la orden que lo escribe.
    (PUNTO_SUELTO.test(texto) && hueco < 1) ||
    // En una tabla, una raya separada de lo demás dice que ahí no hay nada.
    (!fija && /^–\s*$/.test(texto) && hueco < 1.5) ||
    // El número de un punto va en medio de su bola.
    (/^\d{1,2}\s*$/.test(texto) && tam < 0.85 * segunda.tam && y > segunda.y + 0.1 * segunda.tam)
  );
}

/** En una página web, las órdenes de una frase van en letra menor que ella, con un fondo que las aparta de su coma o de su punto. */
const vaEnUnaFrase = (piezas: readonly Pieza[]): boolean =>
  piezas.some(({ texto, x, tam, fija }, i) => {
    const orden = piezas[i - 1];
    if (!orden?.fija || fija || orden.tam > 0.96 * tam || !SIGUE_PEGADO.test(texto)) return false;
    return x - orden.fin > 0.1 * tam && x - orden.fin < 0.6 * tam;
  });

/** «Ejemplo: \fecha{2 de mayo}.», o «false。»: el punto va en la letra del texto, y es de una frase que acaba en una orden. */
function acabaUnaFrase(piezas: readonly Pieza[]): boolean {
  const [primera, ultima] = [piezas[0]!, piezas.at(-1)!];
  if (ultima.fija || piezas.length < 2) return false;
  const empieza = !primera.fija && !primera.negrita && /^\p{Lu}\p{Ll}{2}/u.test(primera.texto);
  return /^[。，、；]\s*$/.test(ultima.texto) || (empieza && /^\.\s*$/.test(ultima.texto));
}

/** «‘--help’»: unas comillas en la letra del texto, pegadas a un nombre, son de la frase que lo dice, y no de un programa. */
export const vaEntreComillas = (piezas: readonly Pieza[]): boolean =>
  piezas.length > 2 &&
  [piezas[0]!, piezas.at(-1)!].every(({ fija }) => !fija) &&
  /^[‘“]$/.test(piezas[0]!.texto) &&
  /^[’”]\s*$/.test(piezas.at(-1)!.texto) &&
  /^\S/.test(piezas[1]!.texto) &&
  !piezas.slice(1, -1).some(({ texto }) => /[‘’]/.test(texto)) && // las de dentro se teclean
  piezas[1]!.x - piezas[0]!.fin < 0.1 * piezas[1]!.tam;

/** «% 目录»: en un programa, lo que va en chino detrás de su signo lo explica, y nunca está en letra de máquina. */
const EMPIEZA_UN_COMENTARIO = /(?:^|\s)(?:%|#|\/\/)/;

/** Lo que un comentario en cursiva explica de una orden puede ser más largo que ella. */
function sinComentario(piezas: readonly Pieza[]): readonly Pieza[] {
  const signo = piezas.findIndex(({ texto, fija }) => fija && EMPIEZA_UN_COMENTARIO.test(texto));
  if (signo !== -1 && piezas.slice(signo).some(({ texto }) => DE_ANCHO_IGUAL.test(texto))) {
    return piezas.slice(0, signo + 1);
  }
  const desde = piezas.findIndex(
    ({ texto, fija }, i) =>
      i > 0 &&
      !fija &&
      (/^(?:(?:\/[/*]|#) |⇒)/.test(texto) ||
        /(?<!:)\/[/*]\s*$|;#\s*$/.test(piezas[i - 1]!.texto) ||
        (i > 1 && /^\s*#\s*$/.test(piezas[i - 1]!.texto) && piezas[0]!.fija)),
  );
  return desde === -1 ? piezas : piezas.slice(0, desde);
}

/** «\begin{poema}⟨texto⟩»: lo que hay que escribir en su lugar va en cursiva. Lo que hay detrás puede ser una frase que lo explica. */
function sinComodines(piezas: readonly Pieza[]): readonly Pieza[] {
  if (!piezas.some(({ texto, fija }) => fija && /\p{L}{2}/u.test(texto))) return piezas;
  let dentro = false;
  return piezas.flatMap((pieza) => {
    const { texto, fija } = pieza;
    const entero = dentro ? `⟨${texto}` : texto;
    dentro = entero.lastIndexOf("⟨") > entero.lastIndexOf("⟩");
    if (fija || !/[⟨⟩]/.test(entero)) return [pieza];
    const resto = entero.replace(/⟨[^⟩]*(?:⟩|$)|⟩/g, "");
    return resto.trim() ? [{ ...pieza, texto: resto }] : [];
  });
}

/** «˓→"», «↪ ;»: de lo que baja de renglón puede quedar menos de lo que ocupa su flecha, que va en otra letra. */
function sinFlechaDeCorte(piezas: readonly Pieza[]): readonly Pieza[] {
  const desde = piezas.findIndex(({ texto }) => !/^[˓↪→\s]+$/.test(texto));
  return /^[˓↪]/.test(piezas[0]!.texto) && desde > 0 ? piezas.slice(desde) : piezas;
}

/** Lo que ocupa cada signo: lo que hay del medio de una palabra al de la siguiente o, si va sola, lo que mide. */
export function pasoDe(piezas: readonly Pieza[]): number {
  const tam = Math.max(...piezas.map((pieza) => (pieza.fija ? pieza.tam : 0)));
  const fijas = piezas.filter((pieza) => pieza.fija && pieza.tam >= 0.85 * tam);
  const larga = fijas.reduce((a, b) => (b.texto.length > a.texto.length ? b : a));
  const medido = Math.abs(larga.fin - larga.x) / larga.texto.length || 1; // del revés, acaba antes de empezar
  if (!vaEnColumnas(fijas, medido)) return medido;
  let [distancia, columnas] = [0, 0];
  for (const [i, { texto, x, fin }] of fijas.slice(1).entries()) {
    const anterior = fijas[i]!;
    const medios = (x + fin - anterior.x - anterior.fin) / 2;
    const letras = (texto.trimEnd().length + anterior.texto.trimEnd().length) / 2;
    const hueco = Math.round(medios / medido - letras);
    if (hueco !== 0 && hueco !== 1) continue;
    distancia += medios;
    columnas += letras + hueco;
  }
  return distancia / columnas || medido;
}

import { quitarDestacado } from "./destacado.ts";

/** Separa los renglones de una celda; para lo demás es un espacio como otro. */
export const FIN_DE_RENGLON = "\u2029";

/** Delante de cada renglón de un programa escrito en una celda, y detrás del último. */
const DE_PROGRAMA = "\u2028";

export const programaEnCelda = (programa: string): string => {
  const renglones = quitarDestacado(programa)
    .split(/[\n\u2029]/)
    .filter((renglon) => renglon.trim());
  return renglones.length > 1
    ? [...renglones, ""].map((renglon) => DE_PROGRAMA + renglon).join("")
    : ` ${renglones[0] ?? ""} `;
};

/** Lo que va entre los renglones de un programa. Los demás van seguidos: en una celda de Markdown no hay párrafos. */
export const separarProgramas = (celda: string): readonly string[] =>
  celda.split(DE_PROGRAMA).filter((trozo) => trozo.trim());

/** «a)», sola en su renglón, es de lo que sigue. */
const ACABA_ALGO = /(?<!^\(?\p{L}\))(?<=[\p{L}\p{N})\]%€°"”»])$/u;
const FALTA_ALGO =
  / (?:[aeouy]|al|del?|el|l[ao]s?|una?|en|con|por|para|sin|que|AL|DEL?|EL|L[AO]S?|EN|CON|POR|PARA|SIN|QUE|of|the|an|and|or|to|in|for|on|at|by|with|from)$/;
/** «París», «¿Cuál?», «b) No» o «x = 2»; pero «(e.g., el gato)» sigue a lo de antes. */
const EMPIEZA_OTRA = /^(?!\(?(?:e\.g|i\.e)\.)(?:[\p{Lu}\p{N}¿¡«“"]|\(?\p{Ll} ?[).=(<>≤≥^+*/])/u;
const SOLO_UN_NUMERO = /^\d+$/;

/**
 * «Lyon», «París» y «Niza», cada una en su renglón, son tres cosas, y con un espacio parecerían una. Lo que sigue en minúscula es
 * el resto de una frase, menos si lo van todas: «pan», «leche» y «huevos».
 */
export function seguirRenglones(celda: string): string {
  if (!celda.includes(FIN_DE_RENGLON)) return celda;
  const renglones = celda.split(FIN_DE_RENGLON).filter((renglon) => quitarDestacado(renglon).trim());
  const textos = renglones.map((renglon) => quitarDestacado(renglon).trim());
  const vanTodosEnMinuscula = textos.length > 2 && textos.every((texto) => /^\p{Ll}{2}/u.test(texto));
  return renglones.reduce((escrito, renglon, i) => {
    const [antes, texto] = [textos[i - 1]!, textos[i]!];
    const sonDos =
      ACABA_ALGO.test(antes) &&
      !FALTA_ALGO.test(antes) &&
      (vanTodosEnMinuscula || EMPIEZA_OTRA.test(texto)) &&
      (!SOLO_UN_NUMERO.test(texto) || SOLO_UN_NUMERO.test(antes));
    // «T-» y «cell», que no cabía.
    const estaPartida = /\p{L}-$/u.test(antes) && /^\p{Ll}/u.test(texto);
    return `${sonDos ? `${escrito.trimEnd()};` : escrito}${estaPartida ? "" : " "}${renglon}`;
  });
}

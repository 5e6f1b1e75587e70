import type { LineaDePdf } from "../renglones/linea.ts";
import { DE_PREGUNTA } from "../tablas/frases.ts";
import { claveSinNumero } from "./marcadores.ts";

/** Uno más corto puede estar dos veces en cualquier texto. */
const LARGO_DE_RENGLON = 20;
/** Las que tienen que estar en otra versión. */
const PREGUNTAS = 3;
/** Ni «1.1 Tipos de página» ni «3.00 × 10^8 m/s» preguntan nada. */
const CON_DECIMALES = /^\d+[.,]\d/;

/**
 * Las versiones de un examen, con sus soluciones o sin ellas: más de la mitad de lo que hay en medio de las páginas está también
 * en otra, aunque sea con otro número, y entre ello hay preguntas, que un texto de relleno no trae por mucho que se repita. Ahí,
 * que lo de encima de una página ya se haya leído no dice que sea su cabecera.
 */
export function sonVersiones(paginas: readonly (readonly LineaDePdf[])[]): boolean {
  const escritas = paginas.flatMap((lineas, pagina) => {
    const alturas = lineas.map(({ y }) => y);
    const [arriba, abajo] = [Math.max(...alturas), Math.min(...alturas)];
    const deEnMedio = lineas.filter(({ y, texto }) => y < arriba && y > abajo && texto.length > LARGO_DE_RENGLON);
    return deEnMedio.map(({ texto }) => ({
      pagina,
      clave: claveSinNumero(texto),
      pregunta: DE_PREGUNTA.test(texto) && !CON_DECIMALES.test(texto),
    }));
  });
  const letras = (unas: typeof escritas) => unas.reduce((suma, { clave }) => suma + clave.length, 0);
  const repetidas = [...Map.groupBy(escritas, ({ clave }) => clave).values()].filter((iguales) =>
    iguales.some(({ pagina }) => pagina !== iguales[0]!.pagina),
  );
  const preguntas = repetidas.filter((iguales) => iguales.some(({ pregunta }) => pregunta));
  return preguntas.length >= PREGUNTAS && letras(repetidas.flat()) > letras(escritas) / 2;
}

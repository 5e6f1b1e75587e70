import type { LineaDePdf } from "../renglones/lineas.ts";
import { acabaLaFrase, anchoDeLaPrimera, PUNTOS } from "../renglones/saltos.ts";

/** Los de un poema, y la parte de su página que ocupa. */
const VERSOS = 6;
const PARTE_DE_UN_POEMA = 0.7;
/** Los que se cortan antes de llegar, y los que siguen la frase del de encima. */
const PARTE_CORTADA = 0.25;
const PARTE_SEGUIDA = 0.4;
const LARGO_DE_VERSO = 52;
/** El punto de una lista, un apartado o una frase en chino. */
const NO_ES_UN_VERSO = new RegExp(String.raw`^(?:${PUNTOS}|[–-] |\(?[\p{L}\d]{1,3}[.)] |(?!.*\p{Ll}{2}))`, "u");

/**
 * En una página que no lleva más que poemas, nada enseña el margen. Sus versos se conocen porque en muchos habría cabido la
 * palabra con la que empieza el siguiente, que en un párrafo no cabe nunca.
 */
export function buscarVersos(lineas: readonly LineaDePdf[]): ReadonlySet<LineaDePdf> {
  const poemas = new Set<LineaDePdf>();
  for (let desde = 0; desde < lineas.length; desde++) {
    let hasta = desde + 1;
    while (vanSeguidos(lineas[hasta - 1], lineas[hasta])) hasta += 1;
    const versos = lineas.slice(desde, hasta);
    if (versos.length >= VERSOS && estanCortados(versos)) for (const verso of versos) poemas.add(verso);
    desde = hasta - 1;
  }
  return poemas.size >= PARTE_DE_UN_POEMA * lineas.length ? poemas : new Set();
}

function vanSeguidos(uno: LineaDePdf | undefined, otro: LineaDePdf | undefined): boolean {
  const esDeTexto = ({ texto, alLado, paso, celda }: LineaDePdf) =>
    !alLado && paso === null && celda === undefined && texto.length < LARGO_DE_VERSO && !NO_ES_UN_VERSO.test(texto);
  if (!uno || !otro || ![uno, otro].every(esDeTexto)) return false;
  if (uno.tam !== otro.tam || Boolean(uno.enNegrita) !== Boolean(otro.enNegrita)) return false;
  const tienenElMismoMedio = Math.abs(uno.x + uno.fin - otro.x - otro.fin) < 1;
  // Entre dos estrofas hay un renglón en blanco.
  return (empiezanJuntos(uno, otro) || tienenElMismoMedio) && uno.y > otro.y && uno.y - otro.y < 3.5 * uno.tam;
}

/** Algunos tienen sangría. */
const empiezanJuntos = (una: LineaDePdf, otra: LineaDePdf): boolean => Math.abs(una.x - otra.x) < 3 * una.tam;

function estanCortados(versos: readonly LineaDePdf[]): boolean {
  const estanCentrados = versos.some((verso) => !empiezanJuntos(verso, versos[0]!));
  const anchoDe = ({ x, fin }: LineaDePdf) => (estanCentrados ? fin - x : fin);
  const ancho = Math.max(...versos.map(anchoDe));
  const cortados = versos.slice(1).filter((siguiente, i) => {
    const verso = versos[i]!;
    return !acabaLaFrase(verso) && ancho - anchoDe(verso) > anchoDeLaPrimera(siguiente) + 0.8 * verso.tam;
  });
  const seguidos = versos.slice(1).filter(({ texto }) => /^\p{Ll}/u.test(texto));
  return cortados.length >= PARTE_CORTADA * versos.length && seguidos.length >= PARTE_SEGUIDA * versos.length;
}

import { plegarParaFiltrar } from "../texto/textos.ts";

/** De la A a la F; un curso que viene de un fichero puede traer más, y ésas van con su número. */
export const letraDeOpcion = (indice: number): string => "ABCDEF"[indice] ?? String(indice + 1);

const ORDINAL = "(?:primer|segund|tercer|cuart|ultim|penultim)as?";
const COSA = "(?:opcion|respuesta|alternativa|afirmacion)(?:es|s)?";
const VERBO = "(?:es|son|no|tambien|seria|serian)";
const VEREDICTO = "(?:correct|incorrect|ciert|verdader|fals)[ao]s?";

const NOMBRA_OTRAS: readonly RegExp[] = [
  // «la B es falsa», «opciones a y c», «a) y c)», «A y B son correctas»
  new RegExp(`\\b(?:la|las|letra|${COSA}) \\(?[a-f]\\b`),
  /(?<![\p{L}\p{N}])[a-f]\)/u,
  /(?<![\p{L}\p{N}])[a-f](?:, [a-f])*,? (?:y|o|ni) (?:la )?[a-f](?![\p{L}\p{N}])/u,
  // «la opción 2», «la 2 es falsa», «1 y 3 son correctas», «1 y 3»
  new RegExp(`\\b${COSA} (?:n\\.?º ?)?\\d`),
  new RegExp(`\\b(?:las?) \\d(?:(?:,| y| o| ni)(?: la)? \\d)* ${VERBO}\\b`),
  new RegExp(`^\\d(?:(?:,| y| o| ni) \\d)+(?: ${VERBO} ${VEREDICTO})?\\.?$`),
  // «las dos primeras», «la primera es falsa», «la segunda y la tercera»
  new RegExp(
    `\\blas? (?:(?:dos|tres) )?${ORDINAL}(?: (?:dos|tres))?(?= ${VERBO}\\b| ${COSA}\\b| (?:y|o|ni) las? |[.,;:)]|$)`,
  ),
  new RegExp(`\\b${ORDINAL} ${COSA}\\b`),
  // «todas las anteriores», «nada de lo anterior», «la siguiente»
  new RegExp(
    `\\b(?:la|lo|las|los|${COSA}) (?:(?:otr[ao]s|dos|tres) )*(?:anterior|siguiente)(?:es|s)?(?= ${VERBO}\\b|[.,;:)]|$)`,
  ),
  // «todas son correctas», «ninguna», «ambas»
  new RegExp(`^(?:todas|todos|ninguna|ninguno|ambas|ambos)(?:\\.?$| .*\\b${VEREDICTO}\\b)`),
];

/** Si nombra a las opciones por su letra, su número o su sitio. De más sólo deja sin barajar una pregunta. */
export function nombraOtrasOpciones(texto: string): boolean {
  const plegado = plegarParaFiltrar(texto).replace(/\s+/g, " ").trim();
  return NOMBRA_OTRAS.some((patron) => patron.test(plegado));
}

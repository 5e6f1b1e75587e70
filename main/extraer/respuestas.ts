import { escribirDestacado, quitarDestacado, signoDeDestacado } from "./destacado.ts";

/** «a) Lyon», «(b) París», «- C. Marsella», «d.- Niza», «e- Brest», «F: Metz» o «G).Nantes». */
const OPCION = /^[ \t]*(?:- )?\(?([a-h])(?:(?:[).]-?|[:–-])[ \t]|\)\.[ \t]*)(?=\S)/i;

/** «- Marsella», «☐ Niza» o «2) Brest»: lo es si va detrás de una pregunta. */
const PUNTO = /^[ \t]*(?:[-•☐□○]|(\d{1,2})[.)])[ \t](?=\S)/;
const ES_PREGUNTA = /\?\s*$/;

export const esOpcion = (texto: string): boolean => OPCION.test(texto);
export const letraDeOpcion = (texto: string): string | undefined => OPCION.exec(texto)?.[1]?.toLowerCase();

/** La letra de la opción puede ir como las demás. */
export const sinSuLetra = (texto: string): string => texto.replace(/^\s*(?:\(?[a-h](?:\)\.|[).:–-])|\d{1,2}[.)])/i, "");

/**
 * En un test resuelto, la respuesta buena suele ir en negrita, subrayada o de otro color, y sin eso no se sabe cuál es: la única
 * de sus opciones que lo está.
 */
export function buscarLasBuenas(bloques: readonly string[], resaltados: ReadonlySet<number>): ReadonlySet<number> {
  const buenas = new Set<number>();
  if (resaltados.size === 0) return buenas;
  let opciones: number[] = [];
  let [ultima, vaTrasPregunta] = ["", false];
  const cerrar = () => {
    const [buena, otra] = opciones.filter((i) => resaltados.has(i));
    if (buena !== undefined && otra === undefined && opciones.length > 1) buenas.add(buena);
    opciones = [];
  };
  for (const [i, bloque] of bloques.entries()) {
    const punto = vaTrasPregunta && !ES_PREGUNTA.test(bloque) ? PUNTO.exec(bloque) : null;
    const marca = OPCION.exec(bloque)?.[1]?.toLowerCase() ?? (punto && (punto[1] ?? "•")) ?? "";
    if (!sigueA(ultima, marca)) cerrar();
    if (marca) opciones.push(i);
    else vaTrasPregunta = ES_PREGUNTA.test(bloque);
    ultima = marca;
  }
  cerrar();
  return buenas;
}

function sigueA(ultima: string, marca: string): boolean {
  if (marca === "•") return ultima === "•";
  return /\d/.test(marca) ? Number(marca) === Number(ultima) + 1 : /[a-h]/.test(ultima) && marca > ultima;
}

/** Entera: lo que ya llevara destacado no se distingue dentro. */
export function marcarLaBuena(bloques: readonly string[], resaltados: ReadonlySet<number>): readonly string[] {
  const dichos = bloques.map(quitarDestacado);
  const buenas = buscarLasBuenas(dichos, resaltados);
  return bloques.map((bloque, i) => (buenas.has(i) ? escribirDestacado(destacarOpcion(dichos[i]!)) : bloque));
}

/** La que va al lado de otras, o en una tabla, se destaca antes de escribir su renglón. */
export const destacarOpcion = (texto: string): string =>
  texto
    .replace(OPCION.test(texto) ? OPCION : PUNTO, `$&${signoDeDestacado("negrita", true)}`)
    .replace(/(?<!\s)\s*$/, `${signoDeDestacado("negrita", false)}$&`);

import type { ItemDelTemario } from "../temario/item.ts";
import { textoPlano } from "../temario/textoPlano.ts";
import type { Correccion, Curacion } from "./tipos.ts";

/** Con menos opciones, acertar es cosa de suerte. */
export const MINIMO_DE_OPCIONES = 3;

export const cuadroExcluido = (curacion: Curacion, apartado: string, cabecera: readonly string[]): boolean =>
  curacion.cuadrosQueNoSePreguntan.some(
    (cuadro) =>
      cuadro.apartado === apartado &&
      cuadro.cabecera.join("|").toLowerCase() === cabecera.map(textoPlano).join("|").toLowerCase(),
  );

export const filaExcluida = (curacion: Curacion, apartado: string, fila: string): boolean =>
  curacion.filasQueCabenEnOtra.some((una) => una.apartado === apartado && una.fila === fila);

export const tachadoDescartado = (curacion: Curacion, texto: string): boolean =>
  curacion.tachadosDescartados.some(({ tachado }) => textoPlano(texto).includes(`~~${tachado}~~`));

export const aplicarCorrecciones = (
  { correccionesPorItem }: Curacion,
  items: readonly ItemDelTemario[],
): ItemDelTemario[] =>
  items.flatMap((item) => {
    let curado: ItemDelTemario | null = item;
    for (const correccion of correccionesPorItem[item.id] ?? []) {
      curado = curado && aplicarCorreccion(curado, correccion);
    }
    return curado ?? [];
  });

/** Nada, si la pregunta se cae. Lo que no encuentra qué cambiar no cambia nada. */
export function aplicarCorreccion(item: ItemDelTemario, correccion: Correccion): ItemDelTemario | null {
  switch (correccion.que) {
    case "quitar":
      return null;
    case "sin_distractor":
      return sinDistractor(item, correccion.distractor);
    case "cambiar": {
      const { donde, de, a } = correccion;
      const trozos = item[donde].split(de);
      return trozos.length === 2 ? { ...item, [donde]: trozos.join(a) } : item;
    }
    case "solo_el_infinitivo":
      return { ...item, enunciado: soloElInfinitivo(item.enunciado) };
  }
}

/** De cada verbo inglés con sus tres formas, la primera. */
export const soloElInfinitivo = (texto: string): string => texto.replace(/\b([a-z]+), [a-z]+, [a-z]+(?=[;*])/g, "$1");

function sinDistractor(item: ItemDelTemario, distractor: string): ItemDelTemario | null {
  const { opciones, correcta } = item;
  if (!opciones || correcta === null) return item;
  const buena = opciones[correcta];
  const quedan = opciones.filter((opcion) => opcion === buena || textoPlano(opcion) !== distractor);
  return quedan.length < MINIMO_DE_OPCIONES ? null : { ...item, opciones: quedan, correcta: quedan.indexOf(buena!) };
}

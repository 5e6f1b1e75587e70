import type { EstadisticaDeTema } from "../../../bridge/contrato/progreso.ts";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import { RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";

type ConDominio = EstadisticaDeTema & { readonly dominio: number };

interface TemasFlojos {
  /** Temas de la asignatura con bastantes respuestas para compararlos. */
  readonly conDatos: number;
  /** De 0 a 1; nada si no hay dos que comparar. */
  readonly media: number | null;
  /** Los que van por debajo de ella, el peor primero. */
  readonly flojos: readonly ConDominio[];
}

/** Tres temas con 8 de 10 tienen de media 0,8000000000000002, y ninguno es flojo. */
const PIZCA = 1e-9;

export function temasFlojos(radar: readonly EstadisticaDeTema[], temas: readonly Tema[]): TemasFlojos {
  const deLaAsignatura = new Set(temas.map(({ id }) => id));
  const comparables = radar.filter(
    (tema): tema is ConDominio => tema.dominio !== null && tema.tema_id !== null && deLaAsignatura.has(tema.tema_id),
  );
  const conDatos = comparables.length;
  if (conDatos < 2) return { conDatos, media: null, flojos: [] };
  const media = comparables.reduce((suma, { dominio }) => suma + dominio, 0) / conDatos;
  const flojos = comparables.filter(({ dominio }) => dominio < media - PIZCA).sort((a, b) => a.dominio - b.dominio);
  return { conDatos, media, flojos };
}

export function describirFlojos({ conDatos, media, flojos }: TemasFlojos): string {
  if (media === null) {
    const cuantos = conDatos === 1 ? "sólo hay un tema" : "todavía no hay ningún tema";
    return `«Lo que llevo flojo» compara tus temas entre sí, y en esta asignatura ${cuantos} con ${RESPUESTAS_PARA_DOMINIO} respuestas corregidas o más.`;
  }
  if (flojos.length === 0) {
    return `Los ${conDatos} temas con respuestas suficientes van igual (${formatearPorcentaje(media)}): ninguno está por debajo del resto.`;
  }
  const cuales = flojos.map(
    ({ titulo, dominio, aciertos, total }) => `${titulo}, ${formatearPorcentaje(dominio)} (${aciertos} de ${total})`,
  );
  return `Por debajo de la media de tus ${conDatos} temas con datos (${formatearPorcentaje(media)}): ${cuales.join("; ")}.`;
}

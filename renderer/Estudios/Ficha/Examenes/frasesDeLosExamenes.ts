import type { Examen } from "../../../../bridge/contrato/examenes.ts";
import type { NotaDelHistorial } from "../../../../bridge/contrato/progreso.ts";
import { notasEnLaGrafica } from "../../../../comun/examen/limites.ts";
import { notaEnEscala } from "../../../../comun/examen/notas.ts";
import { escribirDecimal, mediaDeNotas } from "../../../../comun/texto/numeros.ts";
import { contar } from "../../../../comun/texto/textos.ts";

export function describirSerie(serie: readonly NotaDelHistorial[], conPracticas: boolean): string {
  const media = mediaDeNotas(serie);
  if (media === null) {
    return conPracticas
      ? "Ningún examen corregido con nota todavía."
      : "Ningún examen de modo examen corregido todavía; las prácticas no entran en la línea salvo que las sumes.";
  }
  const deMedia = `${contar(serie.length, "nota", "notas")}, con un ${escribirDecimal(notaEnEscala(media))} de media`;
  if (serie.length === 1) return `${deMedia}.`;
  const [primera, ultima] = [serie[0]!, serie.at(-1)!].map(({ nota }) => escribirDecimal(nota));
  return `${deMedia}. La primera, un ${primera}; la última, un ${ultima}.`;
}

export const describirLinea = (notas: number): string =>
  notas === 1
    ? "Con una sola nota no hay línea que dibujar."
    : `La línea recoge las ${Math.min(notas, notasEnLaGrafica)} últimas. Sin tendencia calculada: sólo los puntos que hay.`;

export function describirResultado({ estado, nota }: Pick<Examen, "estado" | "nota">): string {
  switch (estado) {
    case "corregido":
      return nota === null ? "Sin nota" : escribirDecimal(nota);
    case "abandonado":
      return "Sin terminar";
    case "en_curso":
      return "A medias";
    case "creado":
      return "Sin hacer";
    default:
      return estado satisfies never;
  }
}

/** Lo que se puede hacer con un examen según cómo esté. */
export const accionesDeExamen: Readonly<Record<Examen["estado"], string>> = {
  corregido: "Ver la corrección",
  abandonado: "Corregirlo",
  en_curso: "Seguir",
  creado: "Hacerlo",
};

/**
 * Con un examen a medias no se mira ninguna corrección ni se empieza otro. `enCurso` es «undefined» mientras no se sabe si
 * lo hay.
 */
export const tieneQueEsperar = (
  { id, estado }: Pick<Examen, "id" | "estado">,
  enCurso: Pick<Examen, "id"> | null | undefined,
): boolean => enCurso !== null && (estado === "corregido" || estado === "abandonado" || enCurso?.id !== id);

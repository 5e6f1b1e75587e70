import type { LoQueSeLlevaElCurso } from "../../bridge/contrato/estudios.ts";
import type { PorVenir } from "../../bridge/contrato/traspaso.ts";
import { normalizarNombre, contar, enumerar } from "../../comun/texto/textos.ts";
import { formatearFechaLarga } from "../../comun/tiempo/fechas.ts";

export const contarLoPorVenir = ({ fechas, tareas, notas }: Omit<PorVenir, "examenes">, yaDichas = 0): string[] =>
  [
    fechas > yaDichas &&
      (yaDichas > 0
        ? contar(fechas - yaDichas, "fecha más del calendario", "fechas más del calendario")
        : contar(fechas, "fecha del calendario", "fechas del calendario")),
    tareas > 0 && contar(tareas, "tarea sin hacer", "tareas sin hacer"),
    notas > 0 && contar(notas, "nota de la bandeja", "notas de la bandeja"),
  ].filter((parte) => parte !== false);

/** «Recuperación de Latín (3 de septiembre de 2026)», «2 fechas más del calendario», «1 tarea sin hacer». */
export const nombrarLoPorVenir = (porVenir: PorVenir): string[] => [
  ...porVenir.examenes.map(nombrarExamen),
  ...contarLoPorVenir(porVenir, porVenir.examenes.length),
];

function nombrarExamen({ titulo, inicio, asignatura_nombre: suya }: PorVenir["examenes"][number]): string {
  const deQue = suya === null || normalizarNombre(titulo).includes(normalizarNombre(suya)) ? "" : ` de ${suya}`;
  return `${titulo}${deQue} (${formatearFechaLarga(inicio)})`;
}

/** Lo empezado que no se puede seguir en otro curso. */
export function nombrarLoSinAcabar({ examenesAMedias, metasEnMarcha }: LoQueSeLlevaElCurso): string | null {
  const partes = [
    examenesAMedias > 0 && contar(examenesAMedias, "examen a medias", "exámenes a medias"),
    metasEnMarcha > 0 && contar(metasEnMarcha, "meta en marcha", "metas en marcha"),
  ].filter((parte) => parte !== false);
  return partes.length > 0 ? enumerar(partes) : null;
}

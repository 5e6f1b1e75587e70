import { hoy } from "../../../comun/tiempo/fechas.ts";
import { ejecutar } from "../../datos/index.ts";

// Una parada del recorrido se puede enlazar con un curso, y entonces va con él: cerrar el curso la da por hecha y
// reabrirlo la devuelve. En cada recorrido por su cuenta: uno que se dejó a medias no le quita la suya al de ahora.

const PRIMERA_DE_CADA_RECORRIDO = (estado: string) =>
  `id IN (SELECT id FROM (
     SELECT id, ROW_NUMBER() OVER (PARTITION BY rumbo_id ORDER BY orden, id) AS puesto
     FROM hitos WHERE estudio_id = @curso AND ${estado}) WHERE puesto = 1)`;

export function cerrarHitoDelCurso(curso: number, media: number | null): void {
  const nota = media === null ? null : Math.min(10, Math.max(0, media));
  sinEstorbar("[rumbo] no se ha podido marcar la parada al cerrar el curso", () =>
    ejecutar(
      `UPDATE hitos SET estado = 'hecho', hecho_en = COALESCE(hecho_en, @dia), nota = COALESCE(@nota, nota)
       WHERE ${PRIMERA_DE_CADA_RECORRIDO("estado <> 'hecho'")}`,
      { curso, nota, dia: hoy() },
    ),
  );
}

export function reabrirHitoDelCurso(curso: number): void {
  sinEstorbar("[rumbo] no se ha podido devolver la parada al reabrir el curso", () =>
    ejecutar(
      `UPDATE hitos SET estado = 'en curso', hecho_en = NULL WHERE ${PRIMERA_DE_CADA_RECORRIDO("estado = 'hecho'")}`,
      { curso },
    ),
  );
}

/** El curso se cierra o se reabre igual aunque su parada no se deje tocar. */
function sinEstorbar(aviso: string, hacer: () => unknown): void {
  try {
    hacer();
  } catch (fallo) {
    console.error(aviso, fallo);
  }
}

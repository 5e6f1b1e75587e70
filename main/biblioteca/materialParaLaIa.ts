import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase } from "../datos/index.ts";
import { APUNTE_VIGENTE, ESPACIOS_SQL } from "./apuntes.ts";
import { llevarLoQueHaSalido } from "./llevarLoQueHaSalido.ts";

/** Fuentes ya leídas que todavía no tienen apuntes y con las que no se ha intentado hacerlos solos. */
export const fuentesSinResumen = (
  curso: number,
  desde: string,
  limite = 20,
): { id: number; titulo: string | null; largo: number }[] =>
  consultarTodas(
    `SELECT id, titulo, length(texto_bruto) AS largo FROM fuentes f
     WHERE estudio_id = ? AND estado = 'lista' AND creado_en >= ? AND automatico_en IS NULL
       AND trim(texto_bruto, ${ESPACIOS_SQL}) <> ''
       AND NOT EXISTS (SELECT 1 FROM apuntes WHERE fuente_id = f.id AND tipo = 'resumen' AND ${APUNTE_VIGENTE})
     ORDER BY creado_en, id LIMIT ?`,
    curso,
    desde,
    limite,
  );

export interface TextoDeFuente {
  readonly id: number;
  readonly titulo: string;
  readonly tipo: string;
  readonly fecha_material: string | null;
  readonly texto: string;
}

export const textosDeAsignatura = (asignatura: number): TextoDeFuente[] =>
  consultarTodas(
    `SELECT id, COALESCE(NULLIF(titulo, ''), NULLIF(nombre_original, ''), 'Fichero ' || id) AS titulo, tipo,
       fecha_material, texto_bruto AS texto
     FROM fuentes WHERE asignatura_id = ? AND trim(texto_bruto) <> ''
     ORDER BY COALESCE(fecha_material, creado_en) DESC, id DESC`,
    asignatura,
  );

export function tiemposDeFuentes(ids: readonly number[]): Map<number, string | null> {
  const validos = [...new Set(ids)].filter((id) => Number.isInteger(id) && id > 0).slice(0, 200);
  return new Map(
    consultarTodas<{ id: number; tiempos: string | null }>(
      "SELECT id, tiempos FROM fuentes WHERE id IN (SELECT value FROM json_each(?))",
      JSON.stringify(validos),
    ).map(({ id, tiempos }) => [id, tiempos]),
  );
}

export const marcarIntentoAutomatico = (fuente: number): void =>
  void ejecutar("UPDATE fuentes SET automatico_en = datetime('now') WHERE id = ?", fuente);

export const quitarIntentoAutomatico = (fuente: number): void =>
  void ejecutar("UPDATE fuentes SET automatico_en = NULL WHERE id = ?", fuente);

export const intentoAutomatico = (fuente: number): boolean =>
  consultarUna("SELECT 1 FROM fuentes WHERE id = ? AND automatico_en IS NOT NULL", fuente) !== null;

export interface Clasificacion {
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
  readonly confianza: number;
  readonly motivo: string | null;
  /** Colocarla de verdad, y no sólo apuntar lo que se ha pensado de ella. */
  readonly aplicar: boolean;
}

/** Lo que ya tiene sitio, lo pusiera quien lo pusiera, no se mueve. */
export function guardarClasificacion(fuente: number, clasificacion: Clasificacion): void {
  const { asignatura_id, tema_id, confianza, motivo, aplicar } = clasificacion;
  enTransaccionDeLaBase(() => {
    if (aplicar) {
      const { cambios } = ejecutar(
        `UPDATE fuentes SET asignatura_id = ?, tema_id = ?, clasificada_por = 'ia'
         WHERE id = ? AND asignatura_id IS NULL AND clasificada_por IS NULL`,
        asignatura_id,
        tema_id,
        fuente,
      );
      if (cambios > 0) llevarLoQueHaSalido(fuente, { asignatura_id: null, tema_id: null });
    }
    ejecutar(
      "UPDATE fuentes SET clasificacion_confianza = ?, clasificacion_motivo = ? WHERE id = ?",
      confianza,
      motivo,
      fuente,
    );
  });
}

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

/** Con más bytes de texto, no hace falta leerlo para saber que no son sólo blancos. */
const NO_SON_BLANCOS = 10_000;

export interface FuenteConTexto {
  readonly id: number;
  readonly titulo: string;
  readonly tipo: string;
  readonly fecha_material: string | null;
  readonly creado_en: string;
  readonly ruta_fichero: string | null;
}

/** Lo que tiene texto en una asignatura, lo más reciente primero. Sin los textos: juntos pueden ocupar 50 MB. */
export const fuentesConTexto = (asignatura: number): FuenteConTexto[] =>
  consultarTodas(
    `SELECT id, COALESCE(NULLIF(titulo, ''), NULLIF(nombre_original, ''), 'Fichero ' || id) AS titulo, tipo,
       fecha_material, creado_en, ruta_fichero
     FROM fuentes WHERE asignatura_id = ? AND octet_length(texto_bruto) > 0
       AND CASE WHEN octet_length(texto_bruto) > ${NO_SON_BLANCOS} THEN 1 ELSE trim(texto_bruto, ${ESPACIOS_SQL}) <> '' END
     ORDER BY COALESCE(fecha_material, creado_en) DESC, id DESC`,
    asignatura,
  );

export const textoDeFuente = (fuente: number): string =>
  consultarUna<{ texto: string | null }>("SELECT texto_bruto AS texto FROM fuentes WHERE id = ?", fuente)?.texto ?? "";

/** Cuándo se dijo cada cosa de una clase grabada, si se sabe. */
export const tiemposDeFuente = (fuente: number): string | null =>
  consultarUna<{ tiempos: string | null }>("SELECT tiempos FROM fuentes WHERE id = ?", fuente)?.tiempos ?? null;

/** De esas fuentes, las que ya estaban en ese momento: el número de una borrada se le vuelve a dar a otra. */
export const fuentesDeEntonces = (ids: readonly number[], momento: string): ReadonlySet<number> =>
  new Set(
    consultarTodas<{ id: number }>(
      "SELECT id FROM fuentes WHERE id IN (SELECT value FROM json_each(?)) AND creado_en <= ?",
      JSON.stringify(ids),
      momento,
    ).map(({ id }) => id),
  );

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

import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase } from "../datos/index.ts";
import { APUNTE_VIGENTE, ESPACIOS_SQL } from "./apuntes.ts";
import type { Fuente } from "./fuentes.ts";
import { llevarLoQueHaSalido } from "./llevarLoQueHaSalido.ts";

/**
 * Dónde empieza lo nuevo. Con el reloj del ordenador mal puesto la hora engaña, y el número de la última fila que había,
 * no; con el reloj bien, la hora reconoce lo que toma el número de algo borrado.
 */
export interface Desde {
  readonly momento: string;
  readonly ultima: number;
}
export const ES_DE_DESPUES = "(creado_en >= @momento OR id > @ultima)";

/** Lo último que hay ahora en una tabla: lo que entre detrás será lo nuevo. */
export const desdeAhora = (tabla: "fuentes" | "apuntes", momento: Date): Desde =>
  consultarUna<Desde>(
    `SELECT max(datetime(?), COALESCE(datetime(max(creado_en), '+1 second'), '')) AS momento,
       COALESCE(max(id), 0) AS ultima FROM ${tabla}`,
    momento.toISOString(),
  )!;

const TRANSCRIPCION_DUDOSA =
  "(json_valid(f.metadatos) AND COALESCE(f.metadatos ->> '$.transcripcion_dudosa', '') <> '')";

/** Fuentes ya leídas que todavía no tienen apuntes y con las que no se ha intentado hacerlos solos. */
export const fuentesSinResumen = (
  curso: number,
  desde: Desde,
  limite = 20,
): { id: number; titulo: string | null; largo: number }[] =>
  consultarTodas(
    `SELECT id, titulo, length(texto_bruto) AS largo FROM fuentes f
     WHERE estudio_id = @curso AND estado = 'lista' AND ${ES_DE_DESPUES} AND automatico_en IS NULL
       AND trim(texto_bruto, ${ESPACIOS_SQL}) <> '' AND NOT COALESCE(${TRANSCRIPCION_DUDOSA}, 0)
       AND NOT EXISTS (SELECT 1 FROM apuntes WHERE fuente_id = f.id AND tipo = 'resumen' AND ${APUNTE_VIGENTE})
     ORDER BY creado_en, id LIMIT @limite`,
    { ...desde, curso, limite },
  );

/** Lo que hay que saber de una fuente para decidir si se hacen solos sus apuntes, sin cargar su texto. */
export interface FuenteParaConvertir extends Pick<Fuente, "id" | "estudio_id" | "asignatura_id" | "metadatos"> {
  readonly titulo: string;
  readonly creado_en: string;
  readonly con_texto: 0 | 1;
  readonly bytes_de_texto: number;
  readonly dudosa: 0 | 1;
  readonly intentada: 0 | 1;
}

export const fuenteParaConvertir = (id: number): FuenteParaConvertir | null =>
  consultarUna(
    `SELECT id, estudio_id, asignatura_id, metadatos, creado_en,
       COALESCE(NULLIF(titulo, ''), NULLIF(nombre_original, ''), 'Sin título') AS titulo,
       COALESCE(trim(texto_bruto, ${ESPACIOS_SQL}) <> '', 0) AS con_texto,
       COALESCE(octet_length(texto_bruto), 0) AS bytes_de_texto,
       COALESCE(${TRANSCRIPCION_DUDOSA}, 0) AS dudosa, automatico_en IS NOT NULL AS intentada
     FROM fuentes f WHERE id = ?`,
    id,
  );

/**
 * Lo leído cuando no había quien supiera de qué asignatura era, o no había línea para preguntarlo. Lo que falló del todo no
 * cuenta: se pagaría cada vez para nada.
 */
export const fuentesSinMirar = (curso: number, limite = 200): { id: number; titulo: string | null }[] =>
  consultarTodas(
    `SELECT id, titulo FROM fuentes f
     WHERE estudio_id = ? AND estado = 'lista' AND asignatura_id IS NULL AND clasificada_por IS NULL
       AND clasificacion_confianza IS NULL AND COALESCE(octet_length(texto_bruto), 0) > 0
       AND NOT EXISTS (SELECT 1 FROM trabajos t WHERE t.tipo = 'clasificar_fuente' AND t.definitivo = 1
         AND json_valid(t.carga) AND t.carga ->> '$.fuente_id' = f.id)
     ORDER BY id LIMIT ?`,
    curso,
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

export interface Clasificacion {
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
  /** Nada si no había quien lo leyera: cuando lo haya se volverá a mirar. */
  readonly confianza: number | null;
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

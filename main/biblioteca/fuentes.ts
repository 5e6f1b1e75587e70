import type {
  DetalleDeFuente,
  EstadoDeFuente,
  FilaDeFuente,
  FiltroDeFuentes,
  MetadatosDeFuente,
  OrigenDeFuente,
  TipoDeFuente,
} from "../../bridge/contrato/fuentes.ts";
import { ESTADO_CON_ERROR } from "../../comun/material/limites.ts";
import {
  actualizarCampos,
  consultarTodas,
  consultarUna,
  ejecutar,
  insertarFila,
  normalizarValor,
} from "../datos/index.ts";
import { leerObjeto, leerProcedencia } from "./procedencia.ts";

/** Una fuente tal como la maneja el núcleo: con la ruta de su fichero, que nunca sale a la interfaz. */
export interface Fuente extends Omit<
  DetalleDeFuente,
  "lecturas" | "relectura_en_cola" | "transcripcion_dudosa" | "motivo_sin_relectura" | "fallo_al_colocar"
> {
  readonly ruta_fichero: string | null;
}

interface NuevaFuente {
  readonly tipo: TipoDeFuente;
  readonly origen: OrigenDeFuente;
  readonly titulo?: string | null;
  readonly nombre_original?: string | null;
  readonly ruta_fichero?: string | null;
  readonly hash_contenido?: string | null;
  readonly bytes?: number | null;
  readonly mime?: string | null;
  readonly asignatura_id?: number | null;
  readonly tema_id?: number | null;
  readonly estudio_id?: number | null;
  readonly fecha_material?: string | null;
  readonly id_externo?: string | null;
}

const CAMPOS_DE_ALTA = [
  "tipo",
  "origen",
  "titulo",
  "nombre_original",
  "ruta_fichero",
  "hash_contenido",
  "bytes",
  "mime",
  "asignatura_id",
  "tema_id",
  "estudio_id",
  "fecha_material",
  "id_externo",
] as const;

const CAMPOS_DE_FUENTE = [
  "titulo",
  "asignatura_id",
  "tema_id",
  "fecha_material",
  "favorito",
  "clasificada_por",
] as const;

export const MATERIAL_BORRADO = "Ese material ya no existe";

/** Sin curso, la base le pone el de su asignatura o el que esté abierto. */
export const crearFuente = (nueva: NuevaFuente): number =>
  insertarFila("fuentes", Object.fromEntries(CAMPOS_DE_ALTA.map((campo) => [campo, normalizarValor(nueva[campo])])));

/** `octet_length` no lee el texto: con «texto_bruto <> ''» la lista tendría que cargar la biblioteca entera. */
const COLUMNAS_CALCULADAS = `
  f.ruta_fichero IS NOT NULL AS tiene_fichero,
  COALESCE(octet_length(f.texto_bruto), 0) > 0 AS tiene_texto,
  a.nombre AS asignatura_nombre, a.color AS asignatura_color, t.titulo AS tema_titulo,
  (SELECT count(*) FROM apuntes p WHERE p.fuente_id = f.id AND p.vigente = 1) AS n_apuntes
  FROM fuentes f LEFT JOIN asignaturas a ON a.id = f.asignatura_id LEFT JOIN temas t ON t.id = f.tema_id`;

export function obtenerFuente(id: number): (Fuente & { readonly lecturas: string | null }) | null {
  const fila = consultarUna<Omit<Fuente, "procedencia"> & { procedencia: string | null; lecturas: string | null }>(
    `SELECT f.*, ${COLUMNAS_CALCULADAS} WHERE f.id = ?`,
    id,
  );
  return fila && { ...fila, procedencia: leerProcedencia(leerObjeto(fila.procedencia)) };
}

/** Dónde está ahora algo que tardó en hacerse: mientras tanto se pudo mover, o cerrarse su curso. */
export interface SitioDelMaterial {
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
  readonly estudio_id: number | null;
  readonly curso_cerrado: 0 | 1;
}

export const SQL_SITIO = `
  SELECT m.asignatura_id, m.tema_id, m.estudio_id,
    EXISTS (SELECT 1 FROM estudios e WHERE e.id = m.estudio_id AND e.cerrado_en IS NOT NULL) AS curso_cerrado`;

/**
 * Nada si la fila ya no es aquella con la que se empezó. SQLite reutiliza los números: sin mirarlo, lo que sale de un
 * material borrado entraría en el siguiente que se añada.
 */
export const sitioDeFuente = (fuente: Pick<Fuente, "id" | "creado_en" | "ruta_fichero">): SitioDelMaterial | null =>
  consultarUna(
    `${SQL_SITIO} FROM fuentes m WHERE m.id = ? AND m.creado_en = ? AND m.ruta_fichero IS ?`,
    fuente.id,
    fuente.creado_en,
    fuente.ruta_fichero,
  );

export function sigueSiendo(fuente: Fuente, senal: AbortSignal): boolean {
  senal.throwIfAborted();
  return sitioDeFuente(fuente) !== null;
}

export function listarFuentes(curso: number, filtro: FiltroDeFuentes = {}): FilaDeFuente[] {
  const condiciones = ["f.estudio_id = ?"];
  const valores: unknown[] = [curso];
  const exigir = (condicion: string, ...datos: unknown[]) => {
    condiciones.push(condicion);
    valores.push(...datos);
  };
  if (filtro.sinClasificar) exigir("f.asignatura_id IS NULL");
  else if (filtro.asignaturaId != null) exigir("f.asignatura_id = ?", filtro.asignaturaId);
  if (filtro.favoritos) exigir("f.favorito = 1");
  if (filtro.porRevisar) exigir("f.clasificada_por = 'ia' AND f.asignatura_id IS NOT NULL");
  if (filtro.tipo) exigir("f.tipo = ?", filtro.tipo);
  if (filtro.estado === ESTADO_CON_ERROR) exigir("f.estado = 'error' AND f.error_visto = 0");
  else if (filtro.estado) exigir("f.estado = ?", filtro.estado);

  return consultarTodas<FilaDeFuente>(
    `SELECT f.id, f.asignatura_id, f.tema_id, f.estudio_id, f.tipo, f.origen, f.titulo, f.nombre_original, f.id_externo,
       f.fecha_material, f.estado, f.error, f.hash_contenido, f.bytes, f.mime, f.duracion_seg, f.favorito,
       f.clasificada_por, f.clasificacion_confianza, f.clasificacion_motivo, f.creado_en, ${COLUMNAS_CALCULADAS}
     WHERE ${condiciones.join(" AND ")} ORDER BY f.creado_en DESC, f.id DESC LIMIT ?`,
    ...valores,
    filtro.cuantas ?? -1,
  );
}

export const cuentasPorEstado = (curso: number): Partial<Record<EstadoDeFuente, number>> =>
  Object.fromEntries(
    consultarTodas<{ estado: EstadoDeFuente; cuantas: number }>(
      "SELECT estado, count(*) AS cuantas FROM fuentes WHERE estudio_id = ? GROUP BY estado",
      curso,
    ).map(({ estado, cuantas }) => [estado, cuantas]),
  );

/**
 * Lo ya leído que espera a que alguien diga dónde va, o si está bien donde lo puso la inteligencia. Cada cuenta tiene su
 * índice; con el del estado, que el «+» aparta, se leería casi toda la biblioteca.
 */
export const fuentesPorColocar = (curso: number | null): { sinAsignatura: number; porConfirmar: number } =>
  consultarUna<{ sinAsignatura: number; porConfirmar: number }>(
    `SELECT
       (SELECT count(*) FROM fuentes WHERE estudio_id = @curso AND asignatura_id IS NULL AND +estado = 'lista')
         AS sinAsignatura,
       (SELECT count(*) FROM fuentes WHERE estudio_id = @curso AND clasificada_por = 'ia'
          AND asignatura_id IS NOT NULL AND +estado = 'lista') AS porConfirmar`,
    { curso },
  )!;

/** Lo justo para servir su fichero: el texto de una clase entera no hace falta para oírla. */
export const ficheroDeFuente = (
  id: number,
): (Pick<Fuente, "tipo" | "ruta_fichero" | "estudio_id"> & { readonly curso_cerrado: 0 | 1 }) | null =>
  consultarUna(
    `SELECT f.tipo, f.ruta_fichero, f.estudio_id, e.cerrado_en IS NOT NULL AS curso_cerrado
     FROM fuentes f LEFT JOIN estudios e ON e.id = f.estudio_id WHERE f.id = ?`,
    id,
  );

export const fuentePorHash = (hash: string, curso: number | null): Pick<Fuente, "id" | "titulo" | "estado"> | null =>
  consultarUna(
    "SELECT id, titulo, estado FROM fuentes WHERE hash_contenido = ? AND estudio_id IS ? LIMIT 1",
    hash,
    curso,
  );

export const fuentePorIdExterno = (idExterno: string): { readonly id: number } | null =>
  consultarUna("SELECT id FROM fuentes WHERE id_externo = ?", idExterno);

export interface FuenteCitable {
  readonly id: number;
  readonly titulo: string;
  readonly asignatura_id: number | null;
  readonly tema_id: number | null;
}

export const fuenteCitable = (id: number, curso: number): FuenteCitable | null =>
  consultarUna(
    `SELECT id, COALESCE(NULLIF(titulo, ''), NULLIF(nombre_original, ''), 'Sin título') AS titulo, asignatura_id, tema_id
     FROM fuentes WHERE id = ? AND estudio_id = ?`,
    id,
    curso,
  );

/** Los datos que se dan sustituyen a los de antes; un error nuevo vuelve a enseñarse aunque se descartara el anterior. */
export function ponerEstadoDeFuente(
  id: number,
  estado: EstadoDeFuente,
  error: string | null = null,
  metadatos?: MetadatosDeFuente,
): void {
  ejecutar(
    `UPDATE fuentes SET estado = :estado, error = :error, error_visto = 0${metadatos ? `, metadatos = ${CON_LA_FECHA_DE_ANTES}` : ""}
     WHERE id = :id`,
    { id, estado, error, ...(metadatos && { metadatos: JSON.stringify(metadatos) }) },
  );
}

export const marcarErrorVisto = (id: number): boolean =>
  ejecutar("UPDATE fuentes SET error_visto = 1 WHERE id = ? AND estado = 'error'", id).cambios > 0;

/** El día que puso el estudiante a una clase sobrevive a que su lectura reescriba todo lo demás. */
export const CON_LA_FECHA_DE_ANTES = `iif(json_valid(metadatos) AND metadatos ->> '$.fecha_de_ella',
  json_set(:metadatos, '$.fecha_de_ella', json('true')), :metadatos)`;

export const actualizarFuente = (id: number, cambios: object): number =>
  actualizarCampos("fuentes", id, cambios, CAMPOS_DE_FUENTE);

/** Unos metadatos que no se entienden se dejan como están. */
export const marcarFechaDeElla = (id: number, puesta: boolean): void =>
  void ejecutar(
    `UPDATE fuentes SET metadatos = ${
      puesta
        ? "json_set(COALESCE(metadatos, '{}'), '$.fecha_de_ella', json('true'))"
        : "json_remove(metadatos, '$.fecha_de_ella')"
    } WHERE id = ? AND (metadatos IS NULL OR json_valid(metadatos))`,
    id,
  );

/** Una que se estaba leyendo vuelve a esperar su turno. */
export const devolverFuente = (id: number): void =>
  void ejecutar("UPDATE fuentes SET estado = 'nueva' WHERE id = ? AND estado = 'procesando'", id);

/** Las que se quedaron a medias de leer, y si su última lectura se dio por perdida. */
export const fuentesAtascadas = (): { id: number; definitivo: boolean }[] =>
  consultarTodas<{ id: number; definitivo: number | null }>(
    `SELECT f.id, (
       SELECT t.definitivo FROM trabajos t WHERE t.tipo = 'extraer_texto'
         AND json_valid(t.carga) AND json_extract(t.carga, '$.fuente_id') = f.id ORDER BY t.id DESC LIMIT 1) AS definitivo
     FROM fuentes f WHERE f.estado = 'procesando'`,
  ).map(({ id, definitivo }) => ({ id, definitivo: definitivo === 1 }));

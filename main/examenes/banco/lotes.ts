import type { LoteDePreguntas, PreguntaTirada } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { type ComprobacionDeCuota, NIVELES_BLOOM, type NivelBloom } from "../../../comun/examen/cuotaBloom.ts";
import { leerLista, leerObjeto } from "../../../comun/objetos.ts";
import { consultarTodas, ejecutar, insertarFila } from "../../datos/index.ts";

const LOTES_LISTADOS = 100;

interface LoteNuevo {
  readonly apunte_id: number | null;
  readonly asignatura_id: number | null;
  readonly estudio_id: number | null;
  readonly pedidas: number;
}

export const crearLote = ({ apunte_id, asignatura_id, estudio_id, pedidas }: LoteNuevo): number =>
  insertarFila("lotes_preguntas", { apunte_id, asignatura_id, estudio_id, pedidas });

interface CuentasDelLote {
  readonly escritas: number;
  readonly aceptadas: number;
  readonly corregidas: number;
  readonly descartadas: number;
  readonly sinRevisar: number;
  readonly tiradas: readonly PreguntaTirada[];
  readonly parteRecordar: number | null;
  readonly notaDelLote: string;
  readonly errorDelLote: string;
  readonly modeloA4: string;
  readonly modeloA5: string;
  readonly cuota: ComprobacionDeCuota | null;
}

export function actualizarLote(id: number, cuentas: CuentasDelLote): void {
  ejecutar(
    `UPDATE lotes_preguntas SET escritas = @escritas, aceptadas = @aceptadas, corregidas = @corregidas,
       descartadas = @descartadas, sin_revisar = @sinRevisar, tiradas = @tiradas, parte_recordar = @parteRecordar,
       nota_del_lote = NULLIF(@notaDelLote, ''), error_del_lote = NULLIF(@errorDelLote, ''),
       modelo_a4 = NULLIF(@modeloA4, ''), modelo_a5 = NULLIF(@modeloA5, ''), cuota_bloom = @cuota
     WHERE id = @id`,
    {
      ...cuentas,
      id,
      tiradas: JSON.stringify(cuentas.tiradas),
      cuota: cuentas.cuota === null ? null : JSON.stringify(cuentas.cuota),
    },
  );
}

interface FilaDeLote extends Omit<LoteDePreguntas, "tiradas" | "cuota"> {
  readonly tiradas: string | null;
  readonly cuota: string | null;
}

export const listarLotes = (curso: number): LoteDePreguntas[] =>
  consultarTodas<FilaDeLote>(
    `SELECT l.id, l.apunte_id, l.asignatura_id, l.pedidas, l.escritas, l.aceptadas, l.corregidas, l.descartadas,
       l.sin_revisar, l.tiradas, l.parte_recordar, l.cuota_bloom AS cuota, l.nota_del_lote, l.error_del_lote,
       l.modelo_a4, l.modelo_a5, l.creado_en, a.nombre AS asignatura_nombre
     FROM lotes_preguntas l LEFT JOIN asignaturas a ON a.id = l.asignatura_id
     WHERE l.estudio_id = ? ORDER BY l.creado_en DESC, l.id DESC LIMIT ${LOTES_LISTADOS}`,
    curso,
  ).map((lote) => ({
    ...lote,
    tiradas: leerLista(lote.tiradas) as PreguntaTirada[],
    cuota: leerCuota(lote.cuota),
  }));

function leerCuota(json: string | null): ComprobacionDeCuota | null {
  const cuota = leerObjeto(json);
  return Array.isArray(cuota["lineas"]) ? (cuota as unknown as ComprobacionDeCuota) : null;
}

/** Los niveles de lo que ha entrado en el banco, para ver si el lote cumple su cuota. */
export const nivelesDelLote = (id: number): (NivelBloom | null)[] =>
  consultarTodas<{ nivel: string | null }>(
    `SELECT nivel_bloom AS nivel FROM preguntas WHERE lote_id = ? AND veredicto IN ('aceptar', 'corregir') ORDER BY id`,
    id,
  ).map(({ nivel }) => NIVELES_BLOOM.find((conocido) => conocido === nivel) ?? null);

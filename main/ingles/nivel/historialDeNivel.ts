/*
 * Keeps the record of English levels in the table ingles_nivel and moves the setting
 * ingles_nivel_actual along with it. A level enters as applied, or as a proposal that waits for an
 * answer; writing one and answering one each run in a single transaction, so record and setting
 * change together or not at all. The readers turn raw rows into contract rows for the curve, and
 * tell recalibrarNivel whether a pending proposal, a recent no or a recent automatic rise should
 * keep it quiet.
 */
import type { FilaDeNivel } from "../../../bridge/contrato/ingles.ts";
import { leerNivelMcer, type NivelMcer } from "../../../comun/idioma.ts";
import { escribirMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import {
  consultarTodas,
  consultarUna,
  ejecutar,
  enTransaccionDeLaBase,
  escribirAjuste,
  insertarFila,
} from "../../datos/index.ts";

/**
 * The message in porQueNoSeProponeBajar repeats this 30 by hand, so the two have to change
 * together.
 */
const DIAS_DE_SILENCIO_TRAS_UN_NO = 30;

interface Fila {
  readonly id: number;
  readonly fecha: string;
  readonly nivel: string;
  readonly nivel_anterior: string | null;
  readonly confianza: number | null;
  readonly origen: string;
  readonly aplicado: number;
  readonly automatico: number;
  readonly respuesta: string | null;
  readonly detalle: string | null;
}

const ORIGENES = ["prueba", "continua", "mano"] as const;
/**
 * Expired proposals are stored as 'caducada', which is not listed here, so filaDeNivel gives them
 * a null answer.
 */
const RESPUESTAS = ["pendiente", "aceptada", "rechazada"] as const;

/**
 * Text the lists don't know never breaks the reading: an unreadable level becomes B1 and an
 * unknown origin becomes "mano".
 */
const filaDeNivel = (fila: Fila): FilaDeNivel => ({
  id: fila.id,
  fecha: fila.fecha,
  nivel: leerNivelMcer(fila.nivel) ?? "B1",
  nivelAnterior: leerNivelMcer(fila.nivel_anterior),
  confianza: fila.confianza,
  origen: ORIGENES.find((origen) => origen === fila.origen) ?? "mano",
  aplicado: fila.aplicado === 1,
  automatico: fila.automatico === 1,
  respuesta: RESPUESTAS.find((respuesta) => respuesta === fila.respuesta) ?? null,
  detalle: fila.detalle,
});

interface NivelPorApuntar {
  readonly nivel: NivelMcer;
  readonly nivelAnterior: NivelMcer | null;
  readonly origen: FilaDeNivel["origen"];
  /** Sin ponerlo, se queda en propuesta y espera respuesta. */
  readonly aplicado: boolean;
  readonly automatico?: boolean;
  readonly confianza?: number;
  /** Las cifras de las que sale. */
  readonly detalle?: object;
}

/** Apunta un nivel, y lo pone si vale ya. La propuesta que esperaba caduca: habla de cómo estaban las cosas antes. */
export function apuntarNivel(apunte: NivelPorApuntar, ahora = new Date()): number {
  const fecha = escribirMarcaDeTiempo(ahora);
  return enTransaccionDeLaBase(() => {
    // This has to come before the insert: afterwards it would also expire the proposal being
    // written.
    caducarPropuestas(fecha);
    if (apunte.aplicado) escribirAjuste("ingles_nivel_actual", apunte.nivel);
    return insertarFila("ingles_nivel", {
      fecha,
      creado_en: fecha,
      nivel: apunte.nivel,
      nivel_anterior: apunte.nivelAnterior,
      confianza: apunte.confianza ?? null,
      origen: apunte.origen,
      detalle: apunte.detalle ? JSON.stringify(apunte.detalle) : null,
      aplicado: apunte.aplicado,
      automatico: apunte.automatico ?? false,
      respuesta: apunte.aplicado ? null : "pendiente",
    });
  });
}

const caducarPropuestas = (fecha: string) =>
  ejecutar("UPDATE ingles_nivel SET respuesta = 'caducada', respondido_en = ? WHERE respuesta = 'pendiente'", fecha);

/** Falso si ya no esperaba respuesta. */
export function responderPropuestaDeNivel(id: number, acepta: boolean, ahora = new Date()): boolean {
  const fecha = escribirMarcaDeTiempo(ahora);
  return enTransaccionDeLaBase(() => {
    // Asking for 'pendiente' as well as the id is what turns a second answer, or an answer to an
    // expired proposal, into false.
    const propuesta = consultarUna<{ nivel: string }>(
      "SELECT nivel FROM ingles_nivel WHERE id = ? AND respuesta = 'pendiente'",
      id,
    );
    if (!propuesta) return false;
    if (!acepta) {
      ejecutar("UPDATE ingles_nivel SET respuesta = 'rechazada', respondido_en = ? WHERE id = ?", fecha, id);
      return true;
    }
    // The date moves to the moment of acceptance because the curve is sorted by it: proposed on
    // day 31 and accepted on day 32, the level counts from day 32.
    ejecutar(
      "UPDATE ingles_nivel SET respuesta = 'aceptada', aplicado = 1, fecha = @fecha, respondido_en = @fecha WHERE id = @id",
      { id, fecha },
    );
    // The accepted row is no longer pending by now, so this reaches only other proposals still
    // waiting.
    caducarPropuestas(fecha);
    const nivel = leerNivelMcer(propuesta.nivel);
    if (nivel) escribirAjuste("ingles_nivel_actual", nivel);
    return true;
  });
}

export function propuestaPendiente(): FilaDeNivel | null {
  const fila = consultarUna<Fila>("SELECT * FROM ingles_nivel WHERE respuesta = 'pendiente' ORDER BY id DESC LIMIT 1");
  return fila && filaDeNivel(fila);
}

/** Los niveles que han valido, del más antiguo al último. */
export const puntosDeLaCurva = (): FilaDeNivel[] =>
  consultarTodas<Fila>("SELECT * FROM ingles_nivel WHERE aplicado = 1 ORDER BY fecha DESC, id DESC LIMIT 200")
    .toReversed()
    .map(filaDeNivel);

export const rechazoReciente = (ahora: Date): boolean =>
  consultarUna(
    "SELECT 1 FROM ingles_nivel WHERE respuesta = 'rechazada' AND respondido_en >= ?",
    haceDias(ahora, DIAS_DE_SILENCIO_TRAS_UN_NO),
  ) !== null;

/**
 * Only rises made by recalibrarNivel carry automatico = 1; proposals to go down, even accepted
 * ones, don't count.
 */
export const subioSoloDesde = (desde: string): boolean =>
  consultarUna("SELECT 1 FROM ingles_nivel WHERE automatico = 1 AND fecha >= ?", desde) !== null;

/**
 * Subtracts whole spans of 24 hours, not calendar days: 90 days before 30 December 2026 at 10:00
 * UTC is 1 October at 10:00 UTC.
 */
export const haceDias = (ahora: Date, dias: number): string =>
  escribirMarcaDeTiempo(new Date(ahora.getTime() - dias * 86_400_000));

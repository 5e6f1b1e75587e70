import { diaDeEstudio, finDelDiaDeEstudio } from "../../comun/tiempo/diaDeEstudio.ts";
import { consultarUna } from "../datos/index.ts";
import { preguntasDelBancoEnExamen } from "../examenes/index.ts";
import { TARJETA_VIVA, topeDiarioDeRepaso } from "../tarjetas/index.ts";
import type { Familia } from "./familias.ts";
import type { Hechas, Vencidas } from "./repartir.ts";

// Las condiciones SQL hablan de la tabla `tarjetas`, y de @curso, @dia y @limite.

/** Los cursos cerrados que siguen trayendo lo suyo. Al de ejemplo no le llega nada de fuera. */
const CURSOS_CERRADOS = `SELECT cerrado.id FROM estudios cerrado, estudios este
  WHERE este.id = @curso AND este.es_ejemplo = 0 AND cerrado.cerrado_en IS NOT NULL AND cerrado.id <> este.id`;

/** De un curso cerrado vuelve lo que ya se estudió; lo que se quedó sin ver, no. Sólo las académicas son de un curso. */
const visible = (tarjeta: string) =>
  `(${tarjeta}.estudio_id IN (SELECT @curso UNION ALL ${CURSOS_CERRADOS})
    AND (${tarjeta}.estudio_id = @curso OR ${tarjeta}.estado <> 'nueva'))`;
export const VISIBLE_EN_CURSO = visible("tarjetas");
/**
 * Al traer una asignatura de otro curso, su copia sale en lugar de la tarjeta de antes. Las relevadas se buscan de una
 * vez: mirarlo tarjeta a tarjeta tarda el triple.
 */
export const RELEVADA = `id IN (
  SELECT tarjeta_anterior_id FROM tarjetas relevo WHERE tarjeta_anterior_id IS NOT NULL AND ${visible("relevo")})`;
export const VISIBLE_SIN_RELEVO = `(${VISIBLE_EN_CURSO} AND NOT ${RELEVADA})`;

export const TARJETA_DEL_CURSO = `(${TARJETA_VIVA} AND ${VISIBLE_SIN_RELEVO})`;

/** Las de las preguntas de un examen a medias llevan la respuesta detrás. */
export function fueraDelExamen(curso: number | null): string {
  const preguntas = curso === null ? [] : [...preguntasDelBancoEnExamen(curso)];
  return preguntas.length === 0 ? "1" : `COALESCE(pregunta_id, 0) NOT IN (${preguntas.join(", ")})`;
}

/** Tarjetas que comparten el tope de cada día. */
export interface Mazo {
  /** Condición SQL de las que salen. */
  readonly salen: string;
  /** Condición SQL de las que gastan tope al contestarlas: también las que después se han apartado o quitado. */
  readonly cuentan: string;
  readonly tope: number;
}

/** Sin curso, está vacío. */
export const mazoDelCurso = (curso: number | null): Mazo => ({
  salen: `${TARJETA_DEL_CURSO} AND ${fueraDelExamen(curso)}`,
  cuentan: VISIBLE_EN_CURSO,
  tope: topeDiarioDeRepaso(),
});

export function mazoDeFamilia({ condicion, tope }: Familia): Mazo {
  return { salen: `${TARJETA_VIVA} AND ${condicion()}`, cuentan: condicion(), tope: tope() };
}

/** Lo que necesitan las condiciones para hablar de un día. */
export interface Dia {
  readonly curso: number | null;
  readonly dia: string;
  readonly limite: string;
  /** Condición SQL de las que tocan ese día. */
  readonly vence: string;
}

export function diaDe(curso: number | null, momento: Date): Dia {
  const dia = diaDeEstudio(momento);
  const limite = finDelDiaDeEstudio(dia).toISOString();
  const hayAdelantadas =
    consultarUna(`SELECT 1 FROM tarjetas WHERE ${CON_EL_RELOJ_ADELANTADO}`, { dia, limite }) !== null;
  return { curso, dia, limite, vence: hayAdelantadas ? `(${VENCE} OR ${CON_EL_RELOJ_ADELANTADO})` : VENCE };
}

const VENCE = "vence_en <= @limite";
/**
 * Contestadas cuando el reloj del ordenador iba adelantado: no saldrían hasta aquella fecha, que puede ser la de otro año.
 * Casi nunca hay ninguna, y con la condición puesta siempre se dejaría de buscar por el vencimiento.
 */
const CON_EL_RELOJ_ADELANTADO = `(id IN (SELECT tarjeta_id FROM repasos WHERE dia_local > @dia) AND ultimo_repaso > @limite)`;

/** Las familias no son de ningún curso, y tampoco de uno cerrado. */
export const DE_CERRADOS = "COALESCE(estudio_id <> @curso, 0)";
/** Una tarjeta traída de otro curso también se ha visto si se contestó a la que releva. */
export const VISTA_HOY = `id IN (
  SELECT tarjeta_id FROM repasos WHERE dia_local = @dia
  UNION SELECT relevo.id FROM repasos CROSS JOIN tarjetas relevo ON relevo.tarjeta_anterior_id = repasos.tarjeta_id
  WHERE repasos.dia_local = @dia)`;

/**
 * Los repasos de hoy con su tarjeta. `hecha` es la que cuenta: la que la releva, o ella misma. El orden de las tablas es
 * a propósito: al revés, leería todo el curso.
 */
export const REPASOS_DE_HOY = `(
    SELECT r.tarjeta_id, r.estado_previo, COALESCE(relevo.id, r.tarjeta_id) AS hecha, relevo.estudio_id AS curso_del_relevo
    FROM repasos r LEFT JOIN tarjetas relevo ON relevo.tarjeta_anterior_id = r.tarjeta_id WHERE r.dia_local = @dia
  ) repaso CROSS JOIN tarjetas ON tarjetas.id = repaso.tarjeta_id`;

export const hechasHoy = ({ cuentan }: Mazo, dia: Dia): Hechas =>
  consultarUna<Hechas>(
    `SELECT COUNT(DISTINCT hecha) AS total, COUNT(DISTINCT iif(estado_previo = 'nueva', hecha, NULL)) AS nuevas,
       COUNT(DISTINCT iif(COALESCE(curso_del_relevo, estudio_id) <> @curso, hecha, NULL)) AS deCerrados
     FROM ${REPASOS_DE_HOY} WHERE ${cuentan}`,
    dia,
  )!;

interface CuentasDelMazo {
  readonly vencen: number;
  readonly nuevas: number;
  /** Ya contestadas hoy, y vuelven a salir. */
  readonly repiten: number;
  readonly sinVer: Vencidas;
}

export function contarMazo({ salen }: Mazo, dia: Dia): CuentasDelMazo {
  const { propias, cerradas, estrenos, ...todas } = consultarUna<{
    vencen: number;
    nuevas: number;
    repiten: number;
    propias: number;
    cerradas: number;
    estrenos: number;
  }>(
    `SELECT COUNT(*) FILTER (WHERE NOT nueva) AS vencen, COUNT(*) FILTER (WHERE nueva) AS nuevas,
       COUNT(*) FILTER (WHERE vista) AS repiten,
       COUNT(*) FILTER (WHERE NOT vista AND NOT nueva AND NOT cerrado) AS propias,
       COUNT(*) FILTER (WHERE NOT vista AND NOT nueva AND cerrado) AS cerradas,
       COUNT(*) FILTER (WHERE NOT vista AND nueva) AS estrenos
     FROM (SELECT estado = 'nueva' AS nueva, ${DE_CERRADOS} AS cerrado, ${VISTA_HOY} AS vista
           FROM tarjetas WHERE ${salen} AND ${dia.vence})`,
    dia,
  )!;
  return { ...todas, sinVer: { vencen: propias, deCerrados: cerradas, nuevas: estrenos } };
}

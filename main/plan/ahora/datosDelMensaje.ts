import { contarDiasEntre, diaAnterior, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { DIA_DE_LA_SESION, loDeHoy, minutosPorAsignatura, SESION_QUE_CUENTA, ultimosDias } from "../../agenda/index.ts";
import { erroresDeLaCola } from "../../biblioteca/index.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";
import { estadoDeAhora } from "./estadoDeAhora.ts";
import type { DatosDelMensaje } from "./mensajeDelDia.ts";
import { DIAS_DE_LO_INMINENTE, type EstadoDeAhora, queHacerAhora } from "./queHacerAhora.ts";

const DIAS_QUE_SE_MIRAN = 31;
const DIAS_DE_LO_ROTO = 7;
const DIAS_DE_PREPARACION = 14;

/** Lo que hay que saber de un curso para escribirle la línea de la cabecera. */
export function datosDelMensaje(curso: number, ahora = new Date()): DatosDelMensaje {
  const estado = estadoDeAhora(curso, ahora);
  const ultimo = ultimosDias(DIAS_QUE_SE_MIRAN, ahora).findLast(({ minutos }) => minutos > 0);
  return {
    loQueYaDiceAhora: queHacerAhora(estado).que,
    seAcerca: estado.seAcerca,
    hechoParaEl: loHechoParaElExamen(curso, estado, ahora),
    hora: ahora.getHours(),
    estudioDeHoy: loDeHoy(ahora),
    diasSinNada: ultimo ? contarDiasEntre(ultimo.dia, hoy(ahora)) : null,
    tarjetasEsperando: estado.repaso.pendientes,
    biblioteca: { rotos: contarRotos(curso, ahora), sinMirar: contarSinApuntes(curso, ahora) },
    /** Es lo que más tarda, y casi nunca se llega a la regla que lo mira. */
    get asignaturas() {
      return asignaturasSinTocar(curso, ahora);
    },
  };
}

/** Del primero que esté encima y tenga asignatura: sin ella no se sabe qué se ha hecho para él. */
function loHechoParaElExamen(curso: number, { seAcerca }: EstadoDeAhora, ahora: Date): DatosDelMensaje["hechoParaEl"] {
  const asignatura = seAcerca.find(
    ({ dias, asignaturaId }) => dias <= DIAS_DE_LO_INMINENTE && asignaturaId !== null,
  )?.asignaturaId;
  if (!asignatura) return null;
  const estudiado = minutosPorAsignatura(curso, DIAS_DE_PREPARACION, ahora);
  return {
    minutos: estudiado.find(({ asignatura_id }) => asignatura_id === asignatura)?.minutos ?? 0,
    examenes: consultarUna<{ n: number }>(
      `SELECT COUNT(DISTINCT examen) AS n FROM ${CONTESTADO} WHERE asignatura_id = @asignatura`,
      { curso, asignatura, desde: sumarDias(hoy(ahora), -DIAS_DE_PREPARACION) },
    )!.n,
  };
}

const CUANDO_SE_HIZO = "COALESCE(terminado_en, iniciado_en, creado_en)";
/**
 * Cada pregunta contestada desde @desde en los exámenes del curso, con su asignatura. Las fechas se comparan primero como
 * texto, y las tablas van en este orden: si no, echaría la cuenta con todo lo contestado en años.
 */
const CONTESTADO = `(
  SELECT p.asignatura_id, examen, dia FROM (
    SELECT id AS examen, date(${CUANDO_SE_HIZO}, 'localtime') AS dia
    FROM examenes WHERE estudio_id = @curso AND ${CUANDO_SE_HIZO} >= date(@desde, '-1 day'))
  CROSS JOIN respuestas r ON r.examen_id = examen CROSS JOIN preguntas p ON p.id = r.pregunta_id
  WHERE dia >= @desde AND r.respuesta IS NOT NULL)`;

/** Lo que lleva roto más de una semana no es noticia; si hay algo de estos días, se cuenta todo lo que falta por ver. */
function contarRotos(curso: number, ahora: Date): number {
  const reciente = consultarUna(
    `SELECT 1 FROM fuentes
     WHERE estudio_id = ? AND estado = 'error' AND error_visto = 0 AND date(creado_en, 'localtime') >= ?`,
    curso,
    sumarDias(hoy(ahora), -DIAS_DE_LO_ROTO),
  );
  return reciente ? erroresDeLaCola(curso).ficheros : 0;
}

/** De lo que no tiene texto, como una foto que este ordenador no sabe leer, no se pueden hacer apuntes. */
const contarSinApuntes = (curso: number, ahora: Date): number =>
  consultarUna<{ n: number }>(
    `SELECT COUNT(*) AS n FROM fuentes f
     WHERE estudio_id = @curso AND creado_en >= date(@ayer, '-1 day') AND date(creado_en, 'localtime') BETWEEN @ayer AND @hoy
       AND +estado = 'lista' -- sin el «+» elegiría otro índice, y leería la fecha de todas
       AND octet_length(texto_bruto) > 0
       AND NOT EXISTS (SELECT 1 FROM apuntes WHERE fuente_id = f.id AND vigente = 1)`,
    { curso, ayer: diaAnterior(hoy(ahora)), hoy: hoy(ahora) },
  )!.n;

/** De antes del último mes no se mira: para lo que se dice con ello, es como no haberla tocado nunca. */
const asignaturasSinTocar = (curso: number, ahora: Date): DatosDelMensaje["asignaturas"] =>
  consultarTodas<{ nombre: string; ultimo: string | null }>(
    `SELECT a.nombre, MAX(dia) AS ultimo FROM asignaturas a LEFT JOIN (
       SELECT asignatura_id, ${DIA_DE_LA_SESION} AS dia FROM sesiones_estudio
       WHERE estudio_id = @curso AND inicio >= @desde AND ${SESION_QUE_CUENTA}
       UNION ALL
       SELECT t.asignatura_id, MAX(r.dia_local) FROM repasos r CROSS JOIN tarjetas t ON t.id = r.tarjeta_id
       WHERE r.dia_local >= @desde GROUP BY t.asignatura_id
       UNION ALL
       SELECT asignatura_id, dia FROM ${CONTESTADO}
     ) tocada ON tocada.asignatura_id = a.id
     WHERE a.estudio_id = @curso AND a.archivada = 0 GROUP BY a.id`,
    { curso, desde: sumarDias(hoy(ahora), -DIAS_QUE_SE_MIRAN) },
  ).map(({ nombre, ultimo }) => ({
    nombre,
    diasSinTocar: ultimo === null ? null : Math.max(0, contarDiasEntre(ultimo, hoy(ahora))),
  }));

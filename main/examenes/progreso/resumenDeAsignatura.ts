import type { ProximaFecha, RespuestasDelTema, SituacionDeAsignatura } from "../../../bridge/contrato/asignaturas.ts";
import { diaDeEstudio, finDelDiaDeEstudio } from "../../../comun/tiempo/diaDeEstudio.ts";
import { cortarAFecha, diaDeUnaFecha, horaLocal, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { diasDeEstaSemana, diasDeTareasVencidas, diasHastaLoProximo } from "../../../comun/tiempo/horizontes.ts";
import { RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { examenesYEntregasProximos, listarTareas, SESION_QUE_CUENTA } from "../../agenda/index.ts";
import { asignaturaDeCursoCerrado, cursoDeAsignatura, temasDeAsignatura } from "../../cursos/index.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";
import { TARJETA_EN_REPASO } from "../../tarjetas/index.ts";
import { EXAMEN_CON_NOTA, RESPUESTA_CON_VEREDICTO } from "../examenes.ts";
import { prediccionDeNota } from "./predecirNota.ts";

const FECHAS_MOSTRADAS = 5;
const TEMAS_FLOJOS = 3;

/** Todo lo que ORVELA sabe de cómo va una asignatura; nada si ya no está. */
export function resumenDeAsignatura(asignatura: number, ahora = new Date()): SituacionDeAsignatura | null {
  const curso = cursoDeAsignatura(asignatura);
  if (curso === null) return null;
  const cursoCerrado = asignaturaDeCursoCerrado(asignatura);
  const temario = respuestasPorTema(asignatura, cursoCerrado, ahora);
  const titulos = new Map(temasDeAsignatura(asignatura).map(({ id, titulo }) => [id, titulo]));
  return {
    cursoCerrado,
    prediccion: prediccionDeNota(asignatura, ahora),
    examenesParaLaNota: contarExamenesConNota(asignatura),
    horas: horasDeEstudio(asignatura, ahora),
    tarjetas: tarjetasVivas(asignatura, cursoCerrado, ahora),
    ...(cursoCerrado ? { proximos: null, masProximos: 0 } : fechasQueVienen(curso, asignatura, ahora)),
    temario,
    flojos: temario
      .flatMap(({ tema_id, porcentaje, respuestas }) =>
        porcentaje === null ? [] : [{ tema_id, titulo: titulos.get(tema_id) || "Sin título", porcentaje, respuestas }],
      )
      .toSorted((a, b) => a.porcentaje - b.porcentaje || b.respuestas - a.respuestas || a.tema_id - b.tema_id)
      .slice(0, TEMAS_FLOJOS),
    temasSinBase: temario.filter(({ respuestas, porcentaje }) => respuestas > 0 && porcentaje === null).length,
    ultimoMaterial: ultimoMaterial(asignatura),
  };
}

const contarExamenesConNota = (asignatura: number): number =>
  consultarUna<{ n: number }>(
    `SELECT COUNT(*) AS n FROM examenes WHERE asignatura_id = ? AND ${EXAMEN_CON_NOTA}`,
    asignatura,
  )!.n;

function horasDeEstudio(asignatura: number, ahora: Date): SituacionDeAsignatura["horas"] {
  const horas = consultarUna<NonNullable<SituacionDeAsignatura["horas"]>>(
    `SELECT COUNT(*) AS sesiones, COALESCE(SUM(minutos), 0) AS minutos,
       COALESCE(SUM(minutos) FILTER (WHERE date(inicio, 'localtime') BETWEEN ? AND ?), 0) AS minutosSemana
     FROM sesiones_estudio WHERE asignatura_id = ? AND ${SESION_QUE_CUENTA} AND minutos > 0`,
    sumarDias(hoy(ahora), 1 - diasDeEstaSemana),
    hoy(ahora),
    asignatura,
  )!;
  return horas.minutos === 0 ? null : horas;
}

const finDeHoy = (ahora: Date) => finDelDiaDeEstudio(diaDeEstudio(ahora)).toISOString();

/** En un curso cerrado, las tarjetas que no se estrenaron ya no cuentan: no van a salir nunca. */
const TARJETA_QUE_CUENTA = `${TARJETA_EN_REPASO} AND (@cerrado = 0 OR estado <> 'nueva')`;
const VENCE_HOY = "estado <> 'nueva' AND vence_en <= @finDeHoy";

function tarjetasVivas(asignatura: number, cerrado: boolean, ahora: Date): SituacionDeAsignatura["tarjetas"] {
  const tarjetas = consultarUna<NonNullable<SituacionDeAsignatura["tarjetas"]>>(
    `SELECT COUNT(*) AS vivas, COUNT(*) FILTER (WHERE ${VENCE_HOY}) AS vencenHoy,
       COUNT(*) FILTER (WHERE estado = 'nueva') AS nuevas
     FROM tarjetas INDEXED BY idx_tarjetas_asignatura WHERE asignatura_id = @asignatura AND ${TARJETA_QUE_CUENTA}`,
    { asignatura, cerrado: Number(cerrado), finDeHoy: finDeHoy(ahora) },
  )!;
  return tarjetas.vivas === 0 ? null : tarjetas;
}

const SUS_TEMAS = "(SELECT id FROM temas WHERE asignatura_id = @asignatura)";

function respuestasPorTema(asignatura: number, cerrado: boolean, ahora: Date): RespuestasDelTema[] {
  const cuentas = consultarTodas<Omit<RespuestasDelTema, "porcentaje">>(
    `SELECT t.id AS tema_id, COALESCE(r.respuestas, 0) AS respuestas, COALESCE(r.aciertos, 0) AS aciertos,
       COALESCE(c.tarjetas, 0) AS tarjetas, COALESCE(c.tarjetasHoy, 0) AS tarjetasHoy
     FROM temas t
     LEFT JOIN (SELECT r.tema_id_snapshot AS tema, COUNT(*) AS respuestas, SUM(r.correcta) AS aciertos
                FROM respuestas r JOIN examenes e ON e.id = r.examen_id
                WHERE r.tema_id_snapshot IN ${SUS_TEMAS} AND ${RESPUESTA_CON_VEREDICTO} GROUP BY 1) r ON r.tema = t.id
     LEFT JOIN (SELECT tema_id AS tema, COUNT(*) AS tarjetas, COUNT(*) FILTER (WHERE ${VENCE_HOY}) AS tarjetasHoy
                FROM tarjetas INDEXED BY idx_tarjetas_tema WHERE tema_id IN ${SUS_TEMAS} AND ${TARJETA_QUE_CUENTA} GROUP BY 1) c ON c.tema = t.id
     WHERE t.asignatura_id = @asignatura ORDER BY t.orden, t.id`,
    { asignatura, cerrado: Number(cerrado), finDeHoy: finDeHoy(ahora) },
  );
  return cuentas.map((cuenta) => {
    const { respuestas, aciertos } = cuenta;
    return { ...cuenta, porcentaje: respuestas < RESPUESTAS_PARA_DOMINIO ? null : aciertos / respuestas };
  });
}

const ultimoMaterial = (asignatura: number): SituacionDeAsignatura["ultimoMaterial"] =>
  consultarUna(
    `SELECT id, COALESCE(NULLIF(titulo, ''), NULLIF(nombre_original, ''), 'Sin título') AS titulo, tipo, estado,
       COALESCE(fecha_material, creado_en) AS fecha
     FROM fuentes WHERE asignatura_id = ? ORDER BY creado_en DESC, id DESC LIMIT 1`,
    asignatura,
  );

/** Los exámenes y entregas van antes que las tareas cuando no cabe todo; luego, cada cosa en su día. */
function fechasQueVienen(
  curso: number,
  asignatura: number,
  ahora: Date,
): Pick<SituacionDeAsignatura, "masProximos"> & { readonly proximos: ProximaFecha[] } {
  const eventos = examenesYEntregasProximos(curso, ahora, diasHastaLoProximo)
    .filter(({ asignatura_id }) => asignatura_id === asignatura)
    .map(({ id, titulo, inicio, tipo, todo_el_dia }): ProximaFecha => {
      return {
        que: tipo === "entrega" ? "entrega" : "examen",
        id,
        titulo,
        cuando: inicio,
        todoElDia: todo_el_dia === 1,
      };
    });
  const primera = sumarDias(hoy(ahora), -diasDeTareasVencidas);
  const ultima = sumarDias(hoy(ahora), diasHastaLoProximo);
  const tareas = listarTareas(curso, "pendientes", asignatura, ahora).flatMap(
    ({ id, titulo, vence_en }): ProximaFecha[] => {
      const dia = cortarAFecha(vence_en ?? "");
      if (!vence_en || dia < primera || dia > ultima) return [];
      return [{ que: "tarea", id, titulo, cuando: vence_en, todoElDia: vence_en.length <= 10 }];
    },
  );
  const proximos = [...enOrden(eventos), ...enOrden(tareas)].slice(0, FECHAS_MOSTRADAS);
  return { proximos: enOrden(proximos), masProximos: eventos.length + tareas.length - proximos.length };
}

/** Por el día y la hora de aquí: una fecha de Google viene escrita con la zona de otro sitio. */
const clave = ({ cuando, todoElDia }: ProximaFecha) => diaDeUnaFecha(cuando) + (todoElDia ? "" : horaLocal(cuando));

const enOrden = (fechas: readonly ProximaFecha[]) =>
  fechas.toSorted((a, b) => (clave(a) < clave(b) ? -1 : clave(a) > clave(b) ? 1 : 0));

import { eventos } from "../../bridge/contrato/eventos.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { contarDiasEntre, diaDeUnaFecha } from "../../comun/tiempo/fechas.ts";
import { alRenombrarUnaAsignatura, cursoActivo, enElCurso, exigirCursoActivo } from "../cursos/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { cursoPorMeses } from "./cursoPorMeses.ts";
import { crearEvento, editarEvento, eventosEntre, proximosEventos, renombrarLoDeUnaAsignatura } from "./eventos.ts";
import { proximoExamen } from "./examenesDelCalendario.ts";
import { huecosDelDia } from "./tiempoLibre.ts";

const DIAS_QUE_SE_PIDEN = 2 * 366;

export function registrarEventos(): void {
  registrarCanal(eventos.entre, (_emisor, desde, hasta) => {
    if (hasta <= desde) throw new ErrorDeUso("El final del rango tiene que ir después del principio.");
    if (contarDiasEntre(diaDeUnaFecha(desde), diaDeUnaFecha(hasta)) > DIAS_QUE_SE_PIDEN) {
      throw new ErrorDeUso("Ese rango de fechas es demasiado largo.");
    }
    return eventosEntre(cursoActivo(), desde, hasta);
  });
  registrarCanal(eventos.proximos, (_emisor, cuantos) => proximosEventos(cursoActivo(), cuantos));
  registrarCanal(
    eventos.crear,
    (_emisor, evento) => crearEvento({ ...evento, estudio_id: exigirCursoActivo() }),
    exigirCursoActivo,
  );
  registrarCanal(eventos.editar, (_emisor, id, cambios) => editarEvento(id, cambios));
  registrarCanal(eventos.huecos, (_emisor, dia, salvo) =>
    enElCurso((curso) => huecosDelDia(curso, diaDeUnaFecha(dia), new Date(), salvo), null),
  );
  registrarCanal(eventos.proximoExamen, () => enElCurso((curso) => proximoExamen(curso), null));
  registrarCanal(eventos.curso, () => enElCurso((curso) => cursoPorMeses(curso), null));
  alRenombrarUnaAsignatura(renombrarLoDeUnaAsignatura);
}

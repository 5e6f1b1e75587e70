import { exigirId } from "../../../bridge/comprobadores.ts";
import { eventos } from "../../../bridge/contrato/eventos.ts";
import { google } from "../../../bridge/contrato/google.ts";
import { borrarEvento, exigirEventoDelCurso, obtenerEvento } from "../../agenda/index.ts";
import { exigirCursoActivo } from "../../cursos/index.ts";
import { registrarCanal } from "../../nucleo/index.ts";
import { conectadaConGoogle } from "../google/permiso.ts";
import { resolverConflicto, versionDeGoogle } from "./resolverConflicto.ts";
import { ponerCalendarioAutomatico, sincronizarSiToca } from "./sincronizacionAutomatica.ts";
import { sincronizarCalendario } from "./sincronizar.ts";
import { subirCambiosAlCalendario } from "./subirCambios.ts";
import { porTurno } from "./turnos.ts";

export function registrarCalendario(): void {
  registrarCanal(google.sincronizar, () => sincronizarCalendario());
  registrarCanal(google.sincronizarSiToca, sincronizarSiToca);
  registrarCanal(google.calendarioAutomatico, (_emisor, si) => ponerCalendarioAutomatico(si));
  registrarCanal(
    eventos.borrar,
    (_emisor, id) => {
      const evento = obtenerEvento(id);
      if (!evento) return; // ya se ha borrado, aquí o en el móvil
      exigirEventoDelCurso(exigirCursoActivo(), evento);
      borrarEventoYSubir(id);
    },
    exigirCursoActivo,
  );
  registrarCanal(eventos.versionDeGoogle, (_emisor, id) => versionDeGoogle(id), exigirUnoDelCurso);
  registrarCanal(eventos.resolverConflicto, (_emisor, id, cual) => resolverConflicto(id, cual), exigirUnoDelCurso);
}

function exigirUnoDelCurso(_emisor: unknown, [evento]: readonly unknown[]): void {
  const id = exigirId("Evento")(evento);
  const curso = exigirCursoActivo();
  exigirEventoDelCurso(curso, obtenerEvento(id));
}

/** Aquí desaparece ya; si a Google no llega ahora, llegará la próxima vez que se sincronice. */
function borrarEventoYSubir(id: number): void {
  borrarEvento(id);
  if (!conectadaConGoogle()) return;
  porTurno(subirCambiosAlCalendario).catch((fallo: unknown) =>
    console.error("[google] no se ha podido borrar en Google todavía:", fallo),
  );
}

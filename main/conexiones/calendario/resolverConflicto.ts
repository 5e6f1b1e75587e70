import type { Evento, VersionDeGoogle } from "../../../bridge/contrato/eventos.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import {
  avisarCambioDeEventos,
  eventoGuardado,
  quedarseConLoDeGoogle,
  quedarseConLoLocal,
} from "../../agenda/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import { fusionarEventoDeGoogle } from "./fusionarEvento.ts";
import { leerEventoDeGoogle } from "./preguntarPorEvento.ts";
import { porTurno } from "./turnos.ts";

/** Para que el estudiante vea entre qué elige. */
export async function versionDeGoogle(id: number): Promise<VersionDeGoogle | null> {
  const googleId = eventoGuardado(id)?.google_id ?? null;
  const deGoogle = googleId === null ? null : await leerEventoDeGoogle(googleId);
  if (!deGoogle || deGoogle.cancelado) return null;
  const { titulo, inicio, fin, todo_el_dia, lugar, descripcion } = deGoogle;
  return { titulo, inicio, fin, todo_el_dia, lugar, descripcion };
}

/** Se ha cambiado aquí y en Google a la vez, y el estudiante dice con cuál se queda. */
export const resolverConflicto = (id: number, cual: Evento["origen"]): Promise<void> =>
  porTurno(async () => {
    const evento = eventoGuardado(id);
    if (!evento || evento.borrado_en !== null) throw new ErrorDeUso("Ese evento ya no existe.");
    if (evento.en_conflicto_desde === null) return;
    if (cual === "orvela" || evento.google_id === null) {
      quedarseConLoLocal(id);
      return avisarCambioDeEventos();
    }
    const deGoogle = await leerEventoDeGoogle(evento.google_id);
    enTransaccionDeLaBase(() => {
      quedarseConLoDeGoogle(id);
      fusionarEventoDeGoogle(deGoogle, evento.estudio_id);
    });
  });

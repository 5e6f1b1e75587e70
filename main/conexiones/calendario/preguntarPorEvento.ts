import { ErrorDeUso } from "../../../comun/errores.ts";
import { type EventoDeGoogle, eventoDesdeGoogle } from "./eventoDeGoogle.ts";
import { fusionarEventoDeGoogle, type Fusion } from "./fusionarEvento.ts";
import { ErrorDeResincronizar, ErrorNoEsta, llamarCalendario, rutaDelEvento } from "./llamarCalendario.ts";

/** Cómo está ahora en Google. Si ya no lo tiene, cuenta como borrado. */
export async function leerEventoDeGoogle(googleId: string): Promise<EventoDeGoogle> {
  let deAlli;
  try {
    deAlli = await llamarCalendario(rutaDelEvento(googleId));
  } catch (fallo) {
    if (fallo instanceof ErrorNoEsta || fallo instanceof ErrorDeResincronizar) {
      return { cancelado: true, google_id: googleId };
    }
    throw fallo;
  }
  const leido = eventoDesdeGoogle(deAlli);
  if (leido) return leido;
  throw new ErrorDeUso("Google no ha devuelto ese evento de una forma que se pueda leer. Vuelve a intentarlo.");
}

export const preguntarPorEvento = async (googleId: string, curso: number | null): Promise<Fusion> =>
  fusionarEventoDeGoogle(await leerEventoDeGoogle(googleId), curso);

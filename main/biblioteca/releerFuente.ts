/*
 * Reads again a source that already has text and stores the result as another reading; one without
 * text goes to the ordinary first reading. The outcome is noted on the source as saved, same,
 * empty or failed, and all but the first also reach the caller as an error. After the slow read,
 * sigueSiendo decides whether anything may still be written or reported.
 */
import { ErrorDeUso } from "../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { motivoSinRelectura } from "./detalleDeFuente.ts";
import { type Fuente, obtenerFuente, sigueSiendo } from "./fuentes.ts";
import { releerGrabacion } from "./grabaciones/leerGrabacion.ts";
import { leerFichero } from "./lectores.ts";
import { apuntarRelectura, guardarOtraLectura } from "./lecturas.ts";
import { leerFuente } from "./leerFuente.ts";
import { dondeEstaAhora } from "./medios.ts";

const SIGUE_IGUAL = "El texto de antes sigue igual.";

/** Vuelve a leer una fuente que ya tiene texto. Ese texto no se toca: el nuevo se guarda al lado. */
export async function releerFuente(id: number, senal: AbortSignal): Promise<void> {
  const fuente = obtenerFuente(id);
  if (!fuente) return;
  if (!fuente.tiene_texto) return leerFuente(id, senal);
  try {
    await leerDeNuevo(fuente, senal);
  } catch (fallo) {
    // Goes before any note: a failure that arrives once the source no longer holds is dropped in
    // silence.
    if (!sigueSiendo(fuente, senal)) return;
    // leerDeNuevo has already noted this outcome as empty or same; going on would note it as
    // failed too.
    if (fallo instanceof SinNovedad) throw fallo;
    const frase = textoDeErrorDeLectura(fallo);
    apuntarRelectura(id, "fallida", frase);
    // A usage error already carries its own sentence; any other gets a readable one, with the raw
    // failure as second argument.
    throw fallo instanceof ErrorDeUso ? fallo : new ErrorDeUso(`${frase} ${SIGUE_IGUAL}`, String(fallo));
  }
}

/** Se ha leído bien, pero no hay nada nuevo que guardar; ya está apuntado en la fuente. */
class SinNovedad extends ErrorDeUso {}

async function leerDeNuevo(fuente: Fuente, senal: AbortSignal): Promise<void> {
  const motivo = motivoSinRelectura(fuente);
  if (motivo) throw new ErrorDeUso(motivo);
  const { texto, metadatos, tiempos } =
    fuente.tipo === "audio"
      ? await releerGrabacion(fuente, senal)
      : await leerFichero(fuente.tipo, dondeEstaAhora(fuente.ruta_fichero!), senal);
  if (!sigueSiendo(fuente, senal)) return;
  if (!texto.trim()) {
    apuntarRelectura(fuente.id, "vacia");
    throw new SinNovedad(`La lectura nueva no ha sacado texto. ${SIGUE_IGUAL}`);
  }
  const guardada = guardarOtraLectura(fuente.id, texto, { ...metadatos, ...(tiempos && { tiempos }) });
  apuntarRelectura(fuente.id, guardada === null ? "igual" : "guardada");
  // The null comes from a text equal to one already kept. It is noted first and thrown later, so
  // the note is there when the caller hears of it.
  if (guardada === null) throw new SinNovedad(`La lectura nueva ha sacado el mismo texto. ${SIGUE_IGUAL}`);
}

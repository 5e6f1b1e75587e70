import { ErrorPasajero } from "../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { obtenerFuente, ponerEstadoDeFuente, sigueSiendo } from "./fuentes.ts";
import { leerGrabacion } from "./grabaciones/leerGrabacion.ts";
import { guardarTextoLeido } from "./guardarTexto.ts";
import { leerFichero } from "./lectores.ts";
import { leerMetadatos } from "./procedencia.ts";

const SIN_TEXTO =
  "Este fichero no lleva texto dentro: son imágenes o páginas escaneadas. Volver a intentarlo daría el mismo resultado.";

/** La primera lectura de una fuente: le da su texto, o dice por qué no lo tiene. */
export async function leerFuente(id: number, senal: AbortSignal): Promise<void> {
  const fuente = obtenerFuente(id);
  if (!fuente) return;
  if (fuente.tiene_texto) return ponerEstadoDeFuente(id, "lista");
  const deAntes = leerMetadatos(fuente.metadatos);
  if (!fuente.ruta_fichero) {
    return ponerEstadoDeFuente(id, "error", "No hay fichero que leer", { ...deAntes, sin_reintento: true });
  }
  if (fuente.tipo === "audio") return leerGrabacion(fuente, senal);

  ponerEstadoDeFuente(id, "procesando");
  try {
    const { texto, metadatos, tiempos } = await leerFichero(fuente.tipo, fuente.ruta_fichero, senal);
    if (!sigueSiendo(fuente, senal)) return;
    // Una foto sin letras está bien leída; un documento sin texto, no.
    if (texto.trim() || fuente.tipo === "foto") await guardarTextoLeido(fuente, texto, metadatos, tiempos ?? null);
    else ponerEstadoDeFuente(id, "error", SIN_TEXTO, { ...metadatos, sin_texto: true });
  } catch (fallo) {
    if (!sigueSiendo(fuente, senal)) return;
    // Lo pasajero lo reintenta la cola, y también puede hacerlo el estudiante.
    const metadatos = { ...deAntes, sin_reintento: !(fallo instanceof ErrorPasajero) };
    ponerEstadoDeFuente(id, "error", textoDeErrorDeLectura(fallo), metadatos);
    throw fallo;
  }
}

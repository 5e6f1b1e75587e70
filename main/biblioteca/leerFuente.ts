import { ErrorPasajero } from "../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { consultarUna } from "../datos/index.ts";
import { type Fuente, obtenerFuente, ponerEstadoDeFuente } from "./fuentes.ts";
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
  if (!fuente.ruta_fichero) return ponerEstadoDeFuente(id, "error", "No hay fichero que leer");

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
    const metadatos = { ...leerMetadatos(fuente.metadatos), sin_reintento: !(fallo instanceof ErrorPasajero) };
    ponerEstadoDeFuente(id, "error", textoDeErrorDeLectura(fallo), metadatos);
    throw fallo;
  }
}

/**
 * ¿La fila es todavía aquella cuya lectura empezó? SQLite reutiliza los números: sin mirarlo, el texto de un material
 * borrado mientras se leía entraría en el siguiente que se añada.
 */
export function sigueSiendo(fuente: Fuente, senal: AbortSignal): boolean {
  senal.throwIfAborted();
  return (
    consultarUna(
      "SELECT 1 FROM fuentes WHERE id = ? AND creado_en = ? AND ruta_fichero = ?",
      fuente.id,
      fuente.creado_en,
      fuente.ruta_fichero,
    ) !== null
  );
}

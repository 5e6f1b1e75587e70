import type { MetadatosDeFuente } from "../../bridge/contrato/fuentes.ts";
import { ErrorDeUso, ErrorPasajero } from "../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { consultarUna, ejecutar, ejecutarAparte } from "../datos/index.ts";
import { CON_LA_FECHA_DE_ANTES, type Fuente, MATERIAL_BORRADO } from "./fuentes.ts";
import { procedenciaDelTexto } from "./procedencia.ts";

/**
 * Sólo entra en la fila cuya lectura empezó: SQLite reutiliza los números, y la de ahora puede ser de otro material. Y
 * sólo si aún no tiene texto: las lecturas posteriores se guardan aparte.
 */
const GUARDAR_TEXTO = `
  UPDATE fuentes SET texto_bruto = :texto, metadatos = ${CON_LA_FECHA_DE_ANTES}, estado = 'lista', error = NULL,
    tiempos = :tiempos, procedencia = json_set(:procedencia, '$.fecha', datetime('now'))
  WHERE id = :id AND creado_en = :creado_en AND ruta_fichero IS :ruta_fichero AND COALESCE(octet_length(texto_bruto), 0) = 0`;

type Identidad = Pick<Fuente, "id" | "creado_en" | "ruta_fichero">;

const datosDelTexto = (
  { id, creado_en, ruta_fichero }: Identidad,
  texto: string,
  metadatos: MetadatosDeFuente,
  tiempos: string | null,
) => ({
  id,
  creado_en,
  ruta_fichero,
  texto: texto || null,
  metadatos: JSON.stringify(metadatos),
  tiempos,
  procedencia: JSON.stringify(procedenciaDelTexto(metadatos, null)),
});

/** El primer texto de una fuente; si ya tiene uno, no cambia nada. */
export function guardarTextoDeFuente(
  id: number,
  texto: string,
  metadatos: MetadatosDeFuente = {},
  tiempos: string | null = null,
): void {
  const fuente = consultarUna<Identidad>("SELECT id, creado_en, ruta_fichero FROM fuentes WHERE id = ?", id);
  if (!fuente) throw new ErrorDeUso(MATERIAL_BORRADO);
  ejecutar(GUARDAR_TEXTO, datosDelTexto(fuente, texto, metadatos, tiempos));
}

/** Lo mismo para lo que sale de un fichero, sin parar el núcleo: un libro entero tarda en indexarse. */
export async function guardarTextoLeido(
  fuente: Fuente,
  texto: string,
  metadatos: MetadatosDeFuente,
  tiempos: string | null,
): Promise<void> {
  try {
    await ejecutarAparte(GUARDAR_TEXTO, datosDelTexto(fuente, texto, metadatos, tiempos));
  } catch (fallo) {
    // El documento está bien: lo que no se ha podido es guardar su texto, y eso se puede repetir.
    const causa = String(fallo).includes("disk is full") ? { code: "ENOSPC" } : fallo;
    throw new ErrorPasajero(textoDeErrorDeLectura(causa), String(fallo));
  }
}

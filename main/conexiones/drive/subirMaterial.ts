import { openAsBlob, statSync } from "node:fs";
import { extname } from "node:path";
import type { MaterialSubido } from "../../../bridge/contrato/google.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { obtenerFuente } from "../../biblioteca/index.ts";
import { cursoConResumen, esCursoDeEjemplo } from "../../cursos/index.ts";
import { consultarUna, ejecutar } from "../../datos/index.ts";
import { carpetaEnDrive, limpiarNombre, limpiarNombreDeCarpeta, rutaDeCarpeta } from "./carpetasDeDrive.ts";
import { subirEntero } from "./clienteDeDrive.ts";

const MB = 1_048_576;
export const TOPE_DE_FICHERO_EN_DRIVE = 200 * MB;

/** Pone el fichero de un material en la carpeta de Drive de su curso y su asignatura, una sola vez. */
export async function subirMaterial(id: number): Promise<MaterialSubido> {
  const fuente = obtenerFuente(id);
  if (!fuente) throw new ErrorDeUso("Ese material ya no está.");
  const { ruta_fichero: fichero, estudio_id: curso } = fuente;
  if (!fichero) throw new ErrorDeUso("Ese material no tiene ningún fichero que subir: sólo texto.");
  if (esCursoDeEjemplo(curso)) throw new ErrorDeUso("El curso de ejemplo no sube a tu Drive: no es material tuyo.");
  const subida = consultarUna<Omit<MaterialSubido, "yaEstaba">>(
    "SELECT ruta, bytes FROM drive_subidas WHERE fuente_id = ?",
    id,
  );
  if (subida) return { ...subida, yaEstaba: true };
  exigirQueQuepa(fichero);

  const carpetas = [
    limpiarNombreDeCarpeta(curso === null ? null : cursoConResumen(curso)?.nombre, "Curso sin nombre"),
    limpiarNombreDeCarpeta(fuente.asignatura_nombre, "Sin asignatura"),
  ];
  const contenido = await openAsBlob(fichero);
  const driveId = await subirEntero(
    nombreDeMaterial(fuente.nombre_original, fuente.titulo, fichero),
    await carpetaEnDrive(carpetas),
    contenido,
    fuente.mime || "application/octet-stream",
    "Ese fichero ha subido incompleto y se ha descartado. Vuelve a intentarlo.",
  );
  const [ruta, bytes] = [rutaDeCarpeta(carpetas), contenido.size];
  // Se ha podido borrar de la biblioteca mientras subía: entonces no hay nada que apuntar.
  ejecutar(
    `INSERT INTO drive_subidas (fuente_id, drive_id, ruta, bytes) SELECT id, ?, ?, ? FROM fuentes WHERE id = ?
     ON CONFLICT (fuente_id) DO UPDATE SET drive_id = excluded.drive_id, subido_en = datetime('now')`,
    driveId,
    ruta,
    bytes,
    id,
  );
  return { ruta, bytes, yaEstaba: false };
}

function exigirQueQuepa(fichero: string): void {
  const bytes = statSync(fichero, { throwIfNoEntry: false })?.size;
  if (bytes === undefined) throw new ErrorDeUso("Ese fichero ya no está en tu ordenador.");
  if (bytes <= TOPE_DE_FICHERO_EN_DRIVE) return;
  throw new ErrorDeUso(`Ese fichero pesa ${Math.round(bytes / MB)} MB y ORVELA no sube a Drive nada de más de 200 MB.`);
}

export function nombreDeMaterial(original: string | null, titulo: string | null, fichero: string): string {
  const extension = extname(fichero).toLowerCase();
  const nombre = limpiarNombre(original || titulo || "material", 120) || "material";
  return nombre.toLowerCase().endsWith(extension) ? nombre : nombre + extension;
}

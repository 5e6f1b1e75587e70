import { ErrorDeUso } from "../../comun/errores.ts";
import { cargarFoto, codificarFoto } from "../nucleo/index.ts";
import { obtenerFuente } from "./fuentes.ts";
import { estaEnMedios } from "./medios.ts";

/** Como para leer lo que pone en una hoja fotografiada. */
const LADO = 1600;

/** La que no se sabe dibujar se sigue pudiendo abrir con el programa del sistema. */
export async function fotoDeFuente(id: number): Promise<Uint8Array | null> {
  const fuente = obtenerFuente(id);
  if (fuente?.tipo !== "foto" || !fuente.ruta_fichero || !estaEnMedios(fuente.ruta_fichero)) return null;
  try {
    const foto = await cargarFoto(fuente.ruta_fichero, LADO);
    return await codificarFoto(foto.flatten({ background: "white" }).jpeg({ quality: 82 }));
  } catch (fallo) {
    if (fallo instanceof ErrorDeUso) return null;
    throw fallo;
  }
}

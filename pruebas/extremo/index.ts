import { afterAll, onTestFinished } from "vitest";
import { type OpcionesDelPrograma, Programa } from "./programa.ts";

/**
 * Abre el programa entero sobre una carpeta de datos nueva y lo cierra solo: al acabar la prueba si se llama dentro de
 * una, o al acabar el fichero si se llama en lo alto.
 */
export async function programa(opciones?: OpcionesDelPrograma): Promise<Programa> {
  let abierto: Programa | undefined;
  const cerrar = () => abierto?.cerrar();
  try {
    onTestFinished(cerrar);
  } catch {
    afterAll(cerrar);
  }
  return (abierto = await Programa.abrir({ aprisa: true, ...opciones }));
}

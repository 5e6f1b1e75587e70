import { AlmacenDeBiblioteca, AlmacenDeNavegacion, pedirConAviso } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

/** Lleva a un apunte, dentro del material del que salió. */
export async function verApunte(id: number): Promise<void> {
  const apunte = await pedirConAviso(() => orvela.apuntes.obtener(id));
  AlmacenDeNavegacion.getState().ir("biblioteca");
  if (apunte?.fuente_id) AlmacenDeBiblioteca.getState().abrirApunte(apunte.fuente_id, id);
}

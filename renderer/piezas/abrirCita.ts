import type { DestinoDeCita } from "../../comun/texto/citas.ts";
import { AlmacenDeAvisos, AlmacenDeBiblioteca, AlmacenDeNavegacion, pedirConAviso } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

/** Lleva al material que cita una respuesta de Orvela. */
export async function abrirCita({ tipo, id }: DestinoDeCita): Promise<void> {
  const sitio = await pedirConAviso(() => orvela.orvela.cita(tipo, id));
  if (!sitio) return;
  if ("motivo" in sitio) return AlmacenDeAvisos.getState().mostrar(sitio.motivo, "error");
  AlmacenDeNavegacion.getState().ir("biblioteca");
  if (sitio.apunteId === null) AlmacenDeBiblioteca.getState().abrir(sitio.fuenteId);
  else AlmacenDeBiblioteca.getState().abrirApunte(sitio.fuenteId, sitio.apunteId);
}

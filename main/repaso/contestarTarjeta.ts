import type { TarjetaDeCola, Valoracion } from "../../bridge/contrato/repaso.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { apuntarActividad } from "../agenda/index.ts";
import { cursoActivo } from "../cursos/index.ts";
import { enTransaccionDeLaBase } from "../datos/index.ts";
import { repasarTarjeta } from "../tarjetas/index.ts";

/** La respuesta y el rato de estudio se guardan juntos: un corte en medio no deja uno sin el otro. */
export function contestarTarjeta(
  id: number,
  valoracion: Valoracion,
  segundos: number,
  ahora = new Date(),
): Pick<TarjetaDeCola, "vence_en" | "estado"> {
  return enTransaccionDeLaBase(() => {
    const despues = repasarTarjeta(id, valoracion, segundos, ahora);
    if (!despues) throw new ErrorDeUso("Esa tarjeta ya no está.");
    const curso = cursoActivo();
    if (curso !== null) apuntarActividad({ tipo: "repaso", estudioId: curso, ahora });
    return { vence_en: despues.vence_en!, estado: despues.estado };
  });
}

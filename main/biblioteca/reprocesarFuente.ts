import { ErrorDeUso } from "../../comun/errores.ts";
import { enTransaccionDeLaBase } from "../datos/index.ts";
import { exigirFuente } from "./cambiarFuente.ts";
import { despertarCola } from "./cola.ts";
import { motivoSinRelectura } from "./detalleDeFuente.ts";
import { type Fuente, ponerEstadoDeFuente } from "./fuentes.ts";
import { borrarTrabajosDe, encolarTrabajo, relecturaEnCola } from "./trabajos.ts";

/** Manda una fuente a leerse otra vez; si ya tiene texto, lo nuevo se guardará al lado. */
export function reprocesarFuente(id: number): void {
  const fuente = exigirFuente(id);
  if (fuente.tiene_texto) {
    const motivo = motivoSinRelectura(fuente);
    if (motivo) throw new ErrorDeUso(motivo);
    if (relecturaEnCola(id)) {
      throw new ErrorDeUso("Este material ya está en la cola para volver a leerse. Espera a que termine.");
    }
    encolarTrabajo("extraer_texto", { fuente_id: id, titulo: fuente.titulo, otra_lectura: true });
  } else {
    leerDeNuevas(fuente);
  }
  despertarCola();
}

/** La pone como recién llegada: todavía no tiene texto que perder. */
export function leerDeNuevas({ id, titulo }: Pick<Fuente, "id" | "titulo">): void {
  enTransaccionDeLaBase(() => {
    ponerEstadoDeFuente(id, "nueva");
    borrarTrabajosDe([id]); // el intento que quedara pendiente la leería dos veces
    encolarTrabajo("extraer_texto", { fuente_id: id, titulo });
  });
}

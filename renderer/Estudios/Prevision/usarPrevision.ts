import { useCallback, useEffect } from "react";
import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import { usarLectura } from "../../kit/index.ts";
import { usarRedaccion } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";

/** La última previsión de una asignatura, si se hará otra sola antes de su examen y cómo va la que se ha pedido. */
export function usarPrevision(asignatura: Asignatura, soloLectura: boolean) {
  const { id } = asignatura;
  const leerUltima = useCallback(async () => ({ prevision: await orvela.asignaturas.prevision(id) }), [id]);
  const leerSola = useCallback(
    async () => (soloLectura ? null : orvela.asignaturas.previsionSola(id)),
    [id, soloLectura],
  );
  const { datos: ultima, fallo, recargar: recargarUltima } = usarLectura(leerUltima);
  const { datos: sola, recargar: recargarSola } = usarLectura(leerSola);
  const redaccion = usarRedaccion("prevision", asignatura);

  const recargar = useCallback(() => {
    recargarUltima();
    recargarSola();
  }, [recargarUltima, recargarSola]);
  // La que se hace sola, en la cola, aparece con la pestaña delante.
  useEffect(() => orvela.trabajos.alCambiar(recargar), [recargar]);
  const hecha = redaccion?.resultado ?? null;
  useEffect(() => {
    if (hecha) recargar();
  }, [hecha, recargar]);

  return { leida: ultima !== null, prevision: ultima?.prevision ?? null, sola, fallo, recargar, redaccion };
}

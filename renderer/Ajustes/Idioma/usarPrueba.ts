import { useEffect, useState } from "react";
import type { CierreDeRonda, RespuestaDeItem, RondaDePrueba } from "../../../bridge/contrato/ingles.ts";
import { usarPeticion } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";

export type PreguntaDeLaRonda = RondaDePrueba["preguntas"][number];

/** La prueba la lleva el núcleo: aquí sólo está lo que se ve. Dejada a medias, sigue por la primera sin contestar. */
export function usarPrueba(enCurso: number | null, alTerminar: () => Promise<void>) {
  const [ronda, ponerRonda] = useState<RondaDePrueba | null>(null);
  const [respuesta, ponerRespuesta] = useState<(RespuestaDeItem & { readonly clave: string }) | null>(null);
  const [cierre, ponerCierre] = useState<CierreDeRonda | null>(null);
  const [ocupado, pedir] = usarPeticion(); // dos toques seguidos contestarían dos veces

  useEffect(() => {
    // Si no se puede leer, se queda el botón de empezar, que devuelve la misma.
    if (enCurso !== null) orvela.ingles.pruebaEstado(enCurso).then(ponerRonda, () => {});
  }, [enCurso]);

  return {
    ronda,
    respuesta,
    cierre,
    ocupado,
    empezar: () =>
      pedir(async () => {
        const empezada = await orvela.ingles.pruebaEmpezar();
        ponerCierre(null);
        ponerRespuesta(null);
        ponerRonda(empezada);
      }),
    responder: (pruebaId: number, clave: string, elegida: number) =>
      pedir(async () => {
        const contestada = await orvela.ingles.pruebaResponder({ pruebaId, clave, elegida });
        const despues = await orvela.ingles.pruebaEstado(pruebaId);
        ponerRespuesta({ ...contestada, clave });
        ponerRonda(despues);
      }),
    seguir: () => ponerRespuesta(null),
    cerrarRonda: (pruebaId: number) =>
      pedir(async () => {
        const cerrada = await orvela.ingles.pruebaCerrarRonda(pruebaId);
        const siguiente = cerrada.siguiente === null ? null : await orvela.ingles.pruebaEstado(pruebaId);
        ponerCierre(cerrada);
        ponerRespuesta(null);
        ponerRonda(siguiente);
        if (siguiente === null) await alTerminar();
      }),
    dejar: () =>
      pedir(async () => {
        await orvela.ingles.pruebaAbandonar();
        ponerCierre(null);
        ponerRespuesta(null);
        ponerRonda(null);
        await alTerminar();
      }),
  };
}

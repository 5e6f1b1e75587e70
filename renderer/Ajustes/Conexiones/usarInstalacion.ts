import { useEffect, useEffectEvent, useState } from "react";
import type { EstadoDeLaDescarga } from "../../../bridge/contrato/voz.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { fasesEnMarcha } from "./planDeLaInstalacion.ts";

const ENTRE_MIRADAS = 400;

const empezando = (fase: "confirmando" | "probando", que: string): EstadoDeLaDescarga => ({
  fase,
  que,
  bajados: 0,
  total: 0,
  mensaje: "",
  texto: null,
});

/** Por dónde va una instalación o una prueba. Si ya había una en marcha al llegar, se sigue esa. */
export function usarInstalacion(enMarcha: boolean, alAcabar: () => void) {
  const [progreso, ponerProgreso] = useState<EstadoDeLaDescarga | null>(null);
  const [error, ponerError] = useState<string | null>(null);
  const [pedida, ponerPedida] = useState(false);

  const mirar = useEffectEvent(async () => {
    const visto = await orvela.voz.progresoDeInstalacion().catch(() => null);
    if (!visto) return;
    ponerProgreso(visto);
    if (!fasesEnMarcha.includes(visto.fase)) alAcabar();
  });
  const hayQueMirar = enMarcha || pedida;
  useEffect(() => {
    if (!hayQueMirar) return;
    const reloj = setInterval(() => void mirar(), ENTRE_MIRADAS);
    return () => clearInterval(reloj);
  }, [hayQueMirar]);

  const operar = async (primero: EstadoDeLaDescarga, accion: () => Promise<EstadoDeLaDescarga>) => {
    ponerError(null);
    ponerProgreso(primero);
    ponerPedida(true);
    try {
      ponerProgreso(await accion());
    } catch (fallo) {
      // Se dice junto a los botones y no en un aviso: es lo que hay que cambiar antes de volver a pulsar.
      ponerError(limpiarError(fallo));
      ponerProgreso(null);
    }
    ponerPedida(false);
    alAcabar();
  };
  return {
    progreso,
    error,
    instalar: (...pedido: Parameters<typeof orvela.voz.instalar>) =>
      operar(empezando("confirmando", "Esperando a que lo confirmes en la ventana del sistema"), () =>
        orvela.voz.instalar(...pedido),
      ),
    probar: (accion: () => Promise<EstadoDeLaDescarga>) =>
      operar(empezando("probando", "La prueba: una frase corta, transcrita aquí"), accion),
  };
}

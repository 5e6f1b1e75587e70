import { useEffect, useRef, useState } from "react";
import { AlmacenDeAvisos, limpiarError } from "../../../almacenes/index.ts";

export type AccionDeGoogle = "conectar" | "desconectar" | "sincronizar" | "copiar" | "traer";

export interface AccionesDeGoogle {
  readonly haciendo: AccionDeGoogle | null;
  readonly fallo: string | null;
  /** Dice cómo ha ido: bien, con la frase de lo hecho; mal, en la propia losa. */
  readonly hacer: (accion: AccionDeGoogle, pedir: () => Promise<string>) => void;
}

/**
 * Lo que tarda. Conectar se puede volver a pulsar mientras se espera, si se ha cerrado la pestaña: lo que falle de los
 * intentos de antes ya no le importa a nadie.
 */
export function usarAccion(releer: () => Promise<void>): AccionesDeGoogle {
  const [haciendo, ponerHaciendo] = useState<AccionDeGoogle | null>(null);
  const [fallo, ponerFallo] = useState<string | null>(null);
  const intentos = useRef({ conectar: 0, desconectar: 0, sincronizar: 0, copiar: 0, traer: 0 });

  const aLaVista = useRef(false);
  useEffect(() => {
    aLaVista.current = true;
    return () => void (aLaVista.current = false);
  }, []);

  const hacerla = async (accion: AccionDeGoogle, pedir: () => Promise<string>) => {
    const suyo = (intentos.current[accion] += 1);
    ponerHaciendo(accion);
    ponerFallo(null);
    try {
      AlmacenDeAvisos.getState().mostrar(await pedir());
      intentos.current[accion] += 1;
    } catch (error) {
      if (suyo !== intentos.current[accion]) return;
      // Una copia tarda: si ya se ha ido a otra pantalla, aquí no lo leería nadie.
      if (!aLaVista.current) return AlmacenDeAvisos.getState().mostrar(limpiarError(error), "error");
      ponerFallo(limpiarError(error));
    }
    await releer();
    ponerHaciendo((actual) => (actual === accion ? null : actual));
  };
  return { haciendo, fallo, hacer: (accion, pedir) => void hacerla(accion, pedir) };
}

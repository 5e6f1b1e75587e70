import { useEffect, useRef, useState } from "react";
import { AlmacenDeAvisos, limpiarError } from "../../almacenes/index.ts";

export interface Acciones<Accion extends string> {
  readonly haciendo: Accion | null;
  readonly fallo: string | null;
  /** Dice cómo ha ido: bien, con la frase de lo hecho; mal, en la propia losa. */
  readonly hacer: (accion: Accion, pedir: () => Promise<string>) => void;
}

/**
 * Lo que tarda. Conectar se puede volver a pulsar mientras se espera, si se ha cerrado la pestaña: lo que falle de los
 * intentos de antes ya no le importa a nadie.
 */
export function usarAccion<Accion extends string>(releer: () => Promise<void>): Acciones<Accion> {
  const [haciendo, ponerHaciendo] = useState<Accion | null>(null);
  const [fallo, ponerFallo] = useState<string | null>(null);
  const intentos = useRef(new Map<Accion, number>());
  const contarIntento = (accion: Accion) => {
    const van = (intentos.current.get(accion) ?? 0) + 1;
    intentos.current.set(accion, van);
    return van;
  };

  const aLaVista = useRef(false);
  useEffect(() => {
    aLaVista.current = true;
    return () => void (aLaVista.current = false);
  }, []);

  const hacerla = async (accion: Accion, pedir: () => Promise<string>) => {
    const suyo = contarIntento(accion);
    ponerHaciendo(accion);
    ponerFallo(null);
    try {
      AlmacenDeAvisos.getState().mostrar(await pedir());
      contarIntento(accion);
    } catch (error) {
      if (suyo !== intentos.current.get(accion)) return;
      // Una copia tarda: si ya se ha ido a otra pantalla, aquí no lo leería nadie.
      if (!aLaVista.current) return AlmacenDeAvisos.getState().mostrar(limpiarError(error), "error");
      ponerFallo(limpiarError(error));
    }
    await releer();
    ponerHaciendo((actual) => (actual === accion ? null : actual));
  };
  return { haciendo, fallo, hacer: (accion, pedir) => void hacerla(accion, pedir) };
}

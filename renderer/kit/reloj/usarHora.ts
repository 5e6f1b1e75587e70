import { useEffect, useEffectEvent, useRef, useState } from "react";
import { crearTicDeReloj } from "./crearTicDeReloj.ts";

const UN_MINUTO = 60_000;
const UNA_HORA = 3_600_000;
/** Más diferencia que esta entre los dos relojes es que alguien ha cambiado la hora o el ordenador ha dormido. */
const DESFASE_TOLERADO = 1500;

interface PropsDeHora {
  /** Una muestra se queda con la hora a la que se dibujó. */
  readonly viva: boolean;
  /** Las agujas avanzan por animación, así que casi nunca hay que volver a pintarlas. */
  readonly barre: boolean;
}

export function usarHora({ viva, barre }: PropsDeHora): { readonly hora: Date; readonly pausada: boolean } {
  const [hora, ponerHora] = useState(() => new Date());
  const [pausada, ponerPausada] = useState(() => document.hidden);
  const puestaEn = useRef(0);

  const tomar = useEffectEvent((ahora: number) => {
    puestaEn.current = performance.now();
    ponerHora(new Date(ahora));
  });
  const tocar = useEffectEvent((ahora: number) => {
    const pasado = ahora - hora.getTime();
    const animado = performance.now() - puestaEn.current;
    if (!barre || pasado >= UNA_HORA || Math.abs(pasado - animado) > DESFASE_TOLERADO) tomar(ahora);
  });

  useEffect(() => {
    if (viva) tomar(Date.now());
  }, [viva, barre]);

  useEffect(() => {
    if (!viva) return;
    const tic = crearTicDeReloj(UN_MINUTO, (ahora) => tocar(ahora));
    const segunSeVea = () => {
      ponerPausada(document.hidden);
      if (document.hidden) return tic.parar();
      // Con la ventana oculta las agujas estaban paradas, y a los dos relojes les parecería que van bien.
      tomar(Date.now());
      tic.arrancar();
    };
    const resincronizar = () => {
      if (!document.hidden) tic.resincronizar();
    };
    if (!document.hidden) tic.arrancar();
    document.addEventListener("visibilitychange", segunSeVea);
    window.addEventListener("focus", resincronizar);
    window.addEventListener("pageshow", resincronizar);
    return () => {
      tic.parar();
      document.removeEventListener("visibilitychange", segunSeVea);
      window.removeEventListener("focus", resincronizar);
      window.removeEventListener("pageshow", resincronizar);
    };
  }, [viva]);

  return { hora, pausada };
}

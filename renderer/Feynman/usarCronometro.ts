import { useEffect, useState } from "react";

/** Un salto así es que el ordenador se ha dormido, no que se siga explicando. */
const SE_HA_DORMIDO = 5 * 60_000;

/** Los segundos que se lleva explicando. Cuenta el tiempo que pasa y no las vueltas, que en segundo plano se retrasan. */
export function usarCronometro(desde: number, corre: boolean): number {
  const [transcurrido, ponerTranscurrido] = useState(desde * 1000);
  useEffect(() => {
    if (!corre) return;
    let antes = Date.now();
    const reloj = setInterval(() => {
      const ahora = Date.now();
      const pasado = Math.max(0, ahora - antes);
      antes = ahora;
      ponerTranscurrido((total) => total + (pasado > SE_HA_DORMIDO ? 1000 : pasado));
    }, 1000);
    return () => clearInterval(reloj);
  }, [corre]);
  return Math.floor(transcurrido / 1000);
}

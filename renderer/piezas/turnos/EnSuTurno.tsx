import { type ReactNode, useCallback, useEffect, useRef } from "react";
import { AlEsperar } from "../../kit/index.ts";

interface Props {
  readonly id: string;
  readonly alLlegar: (id: string) => void;
  readonly children: ReactNode;
}

/** Avisa cuando lo de dentro ya no espera ninguna respuesta. */
export function EnSuTurno({ id, alLlegar, children }: Props) {
  const esperas = useRef(0);
  const comprobar = useCallback(() => {
    if (esperas.current === 0) alLlegar(id);
  }, [id, alLlegar]);
  const esperar = useCallback(() => {
    esperas.current++;
    return () => {
      esperas.current--;
      queueMicrotask(comprobar); // donde termina una puede empezar otra
    };
  }, [comprobar]);
  useEffect(comprobar, [comprobar]); // lo de dentro ya está montado: si espera algo, ya lo ha dicho
  return <AlEsperar value={esperar}>{children}</AlEsperar>;
}

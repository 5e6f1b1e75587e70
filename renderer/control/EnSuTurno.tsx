import { type ComponentType, memo, useCallback, useEffect, useRef } from "react";
import { AlEsperar } from "../kit/index.ts";

interface Props {
  readonly id: string;
  readonly alLlegar: (id: string) => void;
  readonly Pieza: ComponentType;
}

/** Avisa cuando la pieza ya no espera ninguna respuesta. */
export const EnSuTurno = memo(function EnSuTurno({ id, alLlegar, Pieza }: Props) {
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
  useEffect(comprobar, [comprobar]); // la pieza ya está montada: si espera algo, ya lo ha dicho
  return (
    <AlEsperar value={esperar}>
      <Pieza />
    </AlEsperar>
  );
});

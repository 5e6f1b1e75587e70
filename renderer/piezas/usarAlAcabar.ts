import { useEffect, useEffectEvent, useRef } from "react";

/** Llama a `hacer` cuando termina algo que estaba durando con la pieza a la vista. */
export function usarAlAcabar(dura: boolean, hacer: () => unknown): void {
  const acabar = useEffectEvent(() => void hacer());
  const duraba = useRef(dura);
  useEffect(() => {
    if (duraba.current && !dura) acabar();
    duraba.current = dura;
  }, [dura]);
}

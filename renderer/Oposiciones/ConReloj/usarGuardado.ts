import { useEffect, useEffectEvent, useId } from "react";
import { AlmacenDeSalida } from "../../almacenes/index.ts";

const ESPERA_PARA_GUARDAR = 600;

interface Trabajo {
  readonly titulo: string;
  readonly haciendo: boolean;
  readonly guardar: () => Promise<void>;
  /** Lo que se guarda: cuando algo de esto cambia, se vuelve a guardar. */
  readonly llevado: readonly unknown[];
}

/** Lo que se lleva hecho se guarda poco después de cada cambio, al preguntar si se sale y al irse sin preguntar. */
export function usarGuardado({ titulo, haciendo, guardar, llevado }: Trabajo): void {
  const id = useId();
  const guardarLoUltimo = useEffectEvent(guardar);
  useEffect(() => {
    if (!haciendo) return;
    const espera = setTimeout(() => void guardarLoUltimo().catch(() => {}), ESPERA_PARA_GUARDAR);
    return () => clearTimeout(espera);
    // oxlint-disable-next-line react/exhaustive-deps -- siempre son los mismos, en el mismo orden
  }, [haciendo, ...llevado]);
  useEffect(() => {
    if (!haciendo) return;
    const { poner } = AlmacenDeSalida.getState();
    poner(id, { titulo, guardar: () => guardarLoUltimo() });
    return () => {
      poner(id, null);
      void guardarLoUltimo().catch(() => {});
    };
  }, [haciendo, id, titulo]);
}

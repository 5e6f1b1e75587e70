import { useEffect, useEffectEvent, useId } from "react";
import { AlmacenDeSalida } from "../../almacenes/index.ts";

const ESPERA_PARA_GUARDAR = 600;

/** Lo que se lleva hecho se guarda poco después de cada cambio, al preguntar si se sale y al irse sin preguntar. */
export function usarGuardado(titulo: string, haciendo: boolean, guardar: () => Promise<void>): void {
  const id = useId();
  const guardarLoUltimo = useEffectEvent(guardar);
  // En cada pintura, que es cuando algo ha cambiado.
  useEffect(() => {
    if (!haciendo) return;
    const espera = setTimeout(() => void guardarLoUltimo().catch(() => {}), ESPERA_PARA_GUARDAR);
    return () => clearTimeout(espera);
  });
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

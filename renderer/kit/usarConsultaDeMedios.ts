import { useCallback, useSyncExternalStore } from "react";

/** Sigue en vivo una preferencia del sistema o una medida de la ventana. */
export function usarConsultaDeMedios(consulta: string): boolean {
  const escuchar = useCallback(
    (alCambiar: () => void) => {
      const medios = matchMedia(consulta);
      medios.addEventListener("change", alCambiar);
      return () => medios.removeEventListener("change", alCambiar);
    },
    [consulta],
  );
  return useSyncExternalStore(escuchar, () => matchMedia(consulta).matches);
}

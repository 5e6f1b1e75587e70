import { canal, consulta, type Lector } from "../canal.ts";
import { exigirEntero, exigirObjeto, exigirTexto, leerTextoOpcional, soloVerdadero } from "../comprobadores.ts";

interface EstadoDelBloqueo {
  readonly hayPin: boolean;
  readonly bloqueada: boolean;
  readonly minutosSinUso: number;
}

/** Sin `nuevo` se quita el PIN; `actual` sobra cuando no hay ninguno puesto. */
export interface CambioDePin {
  readonly actual?: string | null;
  readonly nuevo?: string | null;
}

const leerCambioDePin: Lector<CambioDePin> = (valor) => {
  const { actual, nuevo } = exigirObjeto("PIN")(valor);
  return {
    actual: leerTextoOpcional(32, "PIN actual")(actual),
    nuevo: leerTextoOpcional(32, "PIN nuevo")(nuevo),
  };
};

export const app = {
  estado: consulta<() => EstadoDelBloqueo>("app:estado"),
  desbloquear: canal<(pin: string) => boolean>("app:desbloquear", exigirTexto(32, "PIN")),
  bloquear: canal<() => void>("app:bloquear"),
  /** El código de recuperación se enseña una vez; no se guarda en claro en ninguna parte. */
  ponerPin: canal<(cambio: CambioDePin) => { codigo: string | null }>("app:poner-pin", leerCambioDePin),
  quitarConCodigo: canal<(codigo: string) => boolean>(
    "app:quitar-con-codigo",
    exigirTexto(40, "Código de recuperación"),
  ),
  ponerMinutosSinUso: canal<(minutos: number) => void>("app:poner-minutos-sin-uso", exigirEntero(0, 60, "Minutos")),
  sonando: canal<(suena: boolean) => void>("app:sonando", soloVerdadero),
};

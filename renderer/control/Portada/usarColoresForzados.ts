import { usarConsultaDeMedios } from "../../kit/index.ts";

/** El alto contraste del sistema, con el que no se pinta ninguna foto. */
export const usarColoresForzados = (): boolean => usarConsultaDeMedios("(forced-colors: active)");

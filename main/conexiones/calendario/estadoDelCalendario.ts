import type { EstadoDeGoogle } from "../../../bridge/contrato/google.ts";
import { leerAjuste } from "../../datos/index.ts";
import { calendarioAutomatico } from "./sincronizacionAutomatica.ts";
import { sincronizandoCalendario } from "./sincronizar.ts";

type Estado = Pick<
  EstadoDeGoogle,
  "sincronizando" | "calendarioAutomatico" | "ultima" | "ultimoFallo" | "calendarioOrvela"
>;

/** Lo que Ajustes cuenta del calendario de Google. */
export const estadoDelCalendario = (): Estado => ({
  sincronizando: sincronizandoCalendario(),
  calendarioAutomatico: calendarioAutomatico(),
  ultima: leerAjuste("google.calendario_ultima"),
  ultimoFallo: leerAjuste("google.calendario_fallo"),
  calendarioOrvela: leerAjuste("google.calendario_orvela"),
});

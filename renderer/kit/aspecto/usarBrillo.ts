import { useSyncExternalStore } from "react";
import { type Brillo, brilloActual, vigilarElTema } from "./raiz.ts";

/** Si la interfaz está clara u oscura ahora mismo, también cuando la cambia el sistema. */
export const usarBrillo = (): Brillo => useSyncExternalStore(vigilarElTema, brilloActual);

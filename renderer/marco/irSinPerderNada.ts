import type { ClaveDeSeccion } from "../../comun/secciones.ts";
import { AlmacenDeNavegacion, AlmacenDeSalida } from "../almacenes/index.ts";

/** Cambia de sección; si la de ahora tiene algo a medias, antes pregunta. */
export function irSinPerderNada(clave: ClaveDeSeccion): void {
  const { actual, ir } = AlmacenDeNavegacion.getState();
  if (clave !== actual) AlmacenDeSalida.getState().antesDeSalir(() => ir(clave));
}

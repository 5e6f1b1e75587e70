import { secciones } from "../../../comun/secciones.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";

const CLAVE = "orvela.seccion";

/** Al bloquear, la ventana se vuelve a cargar. Sólo se guarda en qué sección se estaba, no lo que había abierto. */
export function recordarLaSeccion(): () => void {
  const recordar = () => {
    try {
      sessionStorage.setItem(CLAVE, AlmacenDeNavegacion.getState().actual);
    } catch {
      // Sin dónde guardarla, se vuelve al Centro de Control.
    }
  };
  window.addEventListener("pagehide", recordar);
  return () => window.removeEventListener("pagehide", recordar);
}

/** Con ORVELA bloqueada no queda nada de lo que se miraba, menos la sección a la que volver. */
export function olvidarLaSesion(): void {
  try {
    const seccion = sessionStorage.getItem(CLAVE);
    sessionStorage.clear();
    if (seccion !== null) sessionStorage.setItem(CLAVE, seccion);
  } catch {
    // Si no hay dónde guardar, tampoco hay nada que olvidar.
  }
}

export function volverALaSeccionDeAntes(): void {
  try {
    const guardada = sessionStorage.getItem(CLAVE);
    const seccion = secciones.find(({ clave }) => clave === guardada);
    if (seccion) AlmacenDeNavegacion.getState().ir(seccion.clave);
  } catch {
    // Lo mismo: se queda en el Centro de Control.
  }
}

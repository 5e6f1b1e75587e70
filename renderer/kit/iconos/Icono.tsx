import { CONJUNTO_DE_ICONOS, type NombreDeIcono } from "./conjuntoDeIconos.ts";
import { Trazo } from "./Trazo.tsx";

/** Siempre decorativo: lo que significa lo dice el texto o la etiqueta del control que lo lleva. */
export const Icono = ({ nombre, tam = 20 }: { readonly nombre: NombreDeIcono; readonly tam?: number }) => (
  <Trazo camino={CONJUNTO_DE_ICONOS[nombre]} tam={tam} />
);

import { CONJUNTO_DE_ICONOS, type NombreDeIcono } from "./conjuntoDeIconos.ts";

/** Siempre decorativo: lo que significa lo dice el texto o la etiqueta del control que lo lleva. */
export function Icono({ nombre, tam = 20 }: { readonly nombre: NombreDeIcono; readonly tam?: number }) {
  return (
    <svg
      width={tam}
      height={tam}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={1.6}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
      focusable="false"
    >
      <path d={CONJUNTO_DE_ICONOS[nombre]} />
    </svg>
  );
}

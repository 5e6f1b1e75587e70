import { resolverColorDeAsignatura } from "./colorDeAsignatura.ts";

export function PuntoDeColor({ color, tam = 14 }: { readonly color?: string | null; readonly tam?: number }) {
  return (
    <span
      aria-hidden="true"
      style={{
        display: "inline-block",
        flex: "none",
        width: tam,
        height: tam,
        borderRadius: "50%",
        background: resolverColorDeAsignatura(color),
        forcedColorAdjust: "none",
      }}
    />
  );
}

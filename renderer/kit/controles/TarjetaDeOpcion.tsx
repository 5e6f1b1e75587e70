import type { ComponentProps, ReactNode } from "react";
import { Icono } from "../iconos/Icono.tsx";
import { unir } from "../unir.ts";
import estilos from "./TarjetaDeOpcion.module.css";

interface PropsDeTarjetaDeOpcion extends Omit<ComponentProps<"button">, "onClick" | "role"> {
  readonly puesta: boolean;
  readonly etiqueta: ReactNode;
  /** Línea debajo de la etiqueta. */
  readonly pie?: ReactNode;
  readonly alElegir: () => void;
  /** Para enseñar la opción sin ponerla: al pasar por encima o recibir el foco. */
  readonly alMirar?: (() => void) | undefined;
  readonly alDejarDeMirar?: (() => void) | undefined;
  readonly role?: "radio" | undefined;
}

export function TarjetaDeOpcion({
  puesta,
  etiqueta,
  pie,
  alElegir,
  alMirar,
  alDejarDeMirar,
  role,
  className,
  children,
  ...resto
}: PropsDeTarjetaDeOpcion) {
  return (
    <button
      type="button"
      {...resto}
      role={role}
      aria-checked={role === "radio" ? puesta : undefined}
      aria-pressed={role === "radio" ? undefined : puesta}
      className={unir(estilos.tarjeta, puesta && estilos.puesta, className)}
      onClick={alElegir}
      onPointerEnter={alMirar}
      onFocus={alMirar}
      onPointerLeave={alDejarDeMirar}
      onBlur={alDejarDeMirar}
    >
      <span className={estilos.muestra}>{children}</span>
      <span className={estilos.etiqueta}>
        {puesta && <Icono nombre="comprobado" tam={14} />}
        {etiqueta}
        {puesta && <span className="solo-lector"> (puesto)</span>}
      </span>
      {pie && <span className={estilos.pie}>{pie}</span>}
    </button>
  );
}

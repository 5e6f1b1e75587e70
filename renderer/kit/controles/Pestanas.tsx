import type { KeyboardEvent } from "react";
import { destinoDeFlecha } from "../destinoDeFlecha.ts";
import type { NombreDeIcono } from "../iconos/conjuntoDeIconos.ts";
import { Icono } from "../iconos/Icono.tsx";
import estilos from "./Pestanas.module.css";

export interface Pestana<Clave extends string = string> {
  readonly clave: Clave;
  readonly titulo: string;
  readonly icono?: NombreDeIcono | undefined;
  readonly cuenta?: number | undefined;
}

interface PropsDePestanas<Clave extends string> {
  readonly pestanas: readonly Pestana<Clave>[];
  readonly actual: Clave;
  readonly alCambiar: (clave: Clave) => void;
  readonly etiqueta: string;
}

/**
 * Quien la usa dibuja el panel a la vista con id «panel-<clave>», papel `tabpanel` y
 * `aria-labelledby` «pest-<clave>».
 */
export function Pestanas<Clave extends string>({ pestanas, actual, alCambiar, etiqueta }: PropsDePestanas<Clave>) {
  const saltar = (suceso: KeyboardEvent) => {
    const destino = destinoDeFlecha(
      suceso.key,
      pestanas.findIndex(({ clave }) => clave === actual),
      pestanas.length,
    );
    const pestana = destino === null ? undefined : pestanas[destino];
    if (!pestana) return;
    suceso.preventDefault();
    alCambiar(pestana.clave);
    requestAnimationFrame(() => document.getElementById(`pest-${pestana.clave}`)?.focus());
  };
  return (
    // oxlint-disable-next-line jsx-a11y/interactive-supports-focus -- el foco lo llevan las pestañas, una a una
    <div role="tablist" aria-label={etiqueta} className={estilos.lista} onKeyDown={saltar}>
      {pestanas.map(({ clave, titulo, icono, cuenta = 0 }) => (
        <button
          key={clave}
          type="button"
          role="tab"
          id={`pest-${clave}`}
          className={estilos.pestana}
          aria-selected={clave === actual}
          aria-controls={`panel-${clave}`}
          tabIndex={clave === actual ? 0 : -1}
          onClick={() => alCambiar(clave)}
        >
          {icono && <Icono nombre={icono} tam={15} />}
          {titulo}
          {cuenta > 0 && <span className={estilos.cuenta}>{cuenta.toLocaleString("es")}</span>}
        </button>
      ))}
    </div>
  );
}

import { type ChangeEvent, type ComponentProps, type FocusEvent, useState } from "react";
import { completarAno } from "../../../comun/tiempo/fechas.ts";

/**
 * Una fecha que se puede teclear. Mientras está a medias se ve tal cual, y quien la guarda sólo recibe fechas enteras: la
 * que tenía se queda hasta que haya otra.
 */
export function ControlDeFecha({ value, onChange, onBlur, ...resto }: ComponentProps<"input">) {
  const [tecleada, ponerTecleada] = useState<string | null>(null);

  const alCambiar = (suceso: ChangeEvent<HTMLInputElement>) => {
    const campo = suceso.target;
    const fecha = campo.value === "" ? "" : completarAno(campo.value);
    campo.setCustomValidity(fecha === null ? "El año tiene que estar entre 1900 y 2100." : "");
    ponerTecleada(campo.value);
    if (fecha !== null && !campo.validity.badInput) {
      onChange?.({ ...suceso, target: { value: fecha } } as ChangeEvent<HTMLInputElement>);
    }
  };
  const alSalir = (suceso: FocusEvent<HTMLInputElement>) => {
    if (suceso.target.validity.valid) ponerTecleada(null);
    onBlur?.(suceso);
  };
  return (
    <input {...resto} value={value === undefined ? value : (tecleada ?? value)} onChange={alCambiar} onBlur={alSalir} />
  );
}

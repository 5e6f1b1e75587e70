import { type KeyboardEvent, useLayoutEffect, useRef, useState } from "react";

/**
 * Un texto que al pulsarlo se convierte en campo. Intro lo da por bueno y Escape lo deja como estaba; los dos devuelven
 * el foco al botón, y salir del campo no, porque ya lo tiene otro.
 */
export function usarCampoEnSuSitio(terminar: (valor: string) => void) {
  /** Lo que lleva el campo; nada si lo que hay es el botón. */
  const [escrito, ponerEscrito] = useState<string | null>(null);
  const boton = useRef<HTMLButtonElement>(null);
  const devolverFoco = useRef(false);

  useLayoutEffect(() => {
    if (escrito === null && devolverFoco.current) boton.current?.focus({ preventScroll: true });
    devolverFoco.current = false;
  }, [escrito]);

  const cerrar = (valor: string) => {
    ponerEscrito(null);
    terminar(valor);
  };
  const alPulsarTecla = (suceso: KeyboardEvent<HTMLInputElement | HTMLTextAreaElement>) => {
    if ((suceso.key !== "Enter" && suceso.key !== "Escape") || suceso.nativeEvent.isComposing) return;
    suceso.preventDefault();
    suceso.stopPropagation(); // Escape no cierra nada más
    devolverFoco.current = true;
    if (suceso.key === "Enter") cerrar(suceso.currentTarget.value);
    else ponerEscrito(null);
  };

  return {
    escrito,
    ponerEscrito,
    boton,
    delCampo: {
      ref: seleccionar,
      onBlur: ({ target }: { readonly target: { readonly value: string } }) => cerrar(target.value),
      onKeyDown: alPulsarTecla,
    },
  };
}

function seleccionar(campo: HTMLInputElement | HTMLTextAreaElement | null): void {
  campo?.focus({ preventScroll: true });
  campo?.select();
}

import { type ComponentProps, useImperativeHandle, useLayoutEffect, useRef } from "react";

export type PropsDeCuadroDeTexto = Omit<ComponentProps<"textarea">, "value" | "defaultValue"> & {
  readonly value: string;
};

/**
 * Un `textarea` que se deshace como en cualquier programa. Si su valor lo llevara React, lo volvería a escribir con cada
 * letra: se desharía letra a letra, y un texto largo iría a tirones. Aquí sólo se le pone lo que no se ha tecleado en él.
 */
export function CuadroDeTexto({ value, ref, ...resto }: PropsDeCuadroDeTexto) {
  const cuadro = useRef<HTMLTextAreaElement>(null);
  useImperativeHandle(ref, () => cuadro.current!);
  useLayoutEffect(() => {
    const { current } = cuadro;
    if (!current || current.value === value) return;
    const { selectionStart, selectionEnd } = current;
    current.value = value;
    // Lo que llega por detrás mientras se escribe no se lleva el cursor al final.
    if (document.activeElement === current) current.setSelectionRange(selectionStart, selectionEnd);
  }, [value]);
  return <textarea {...resto} ref={cuadro} />;
}

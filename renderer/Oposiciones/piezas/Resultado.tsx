import { type ReactNode, useEffect, useRef } from "react";
import { Losa } from "../../kit/index.ts";

interface Props {
  readonly titulo: string;
  readonly children: ReactNode;
}

/** Cómo ha ido algo que se acaba de entregar: se lleva el foco al salir. */
export function Resultado({ titulo, children }: Props) {
  const losa = useRef<HTMLDivElement>(null);
  useEffect(() => losa.current?.focus(), []);
  return (
    <div ref={losa} tabIndex={-1} data-foco-tecnico>
      <Losa titulo={titulo}>
        <div className="columna-16">{children}</div>
      </Losa>
    </div>
  );
}

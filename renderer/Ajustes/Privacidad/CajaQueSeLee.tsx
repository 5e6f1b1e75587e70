import type { ReactNode } from "react";
import { enfocar } from "../../kit/index.ts";
import comunes from "../losas.module.css";

interface Props {
  /** Qué es, si lleva algo que pulsar; sin él, es una noticia. */
  readonly rotulo?: string;
  readonly className?: string | undefined;
  readonly children: ReactNode;
}

/** Lo que sale al pulsar un botón y hay que leer antes de seguir: el foco va a ello. */
export const CajaQueSeLee = ({ rotulo, className = comunes.caja, children }: Props) => (
  <div
    ref={enfocar}
    tabIndex={-1}
    data-foco-tecnico
    role={rotulo === undefined ? "status" : "group"}
    aria-label={rotulo}
    className={className}
  >
    {children}
  </div>
);

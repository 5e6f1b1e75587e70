import type { ReactNode } from "react";
import estilos from "./ApartadoDelPanel.module.css";

interface Props {
  readonly titulo: string;
  readonly id: string;
  readonly children: ReactNode;
}

/** Una parte de un panel, con su rótulo. */
export const ApartadoDelPanel = ({ titulo, id, children }: Props) => (
  <section className="columna-8" aria-labelledby={id}>
    <h3 id={id} className={estilos.titulo}>
      {titulo}
    </h3>
    {children}
  </section>
);

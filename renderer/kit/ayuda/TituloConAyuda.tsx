import type { ReactNode } from "react";
import { unir } from "../unir.ts";
import { BotonDeAyuda, type PropsDeBotonDeAyuda } from "./BotonDeAyuda.tsx";
import estilos from "./TituloConAyuda.module.css";

interface Props extends Omit<PropsDeBotonDeAyuda, "tam"> {
  readonly nivel: 1 | 2 | 3 | 4 | 5 | 6;
  readonly id?: string | undefined;
  readonly className?: string | undefined;
  readonly children: ReactNode;
}

/** Sin esto, donde el título cabe justo, el «?» se iría solo a la línea de abajo. */
const SIN_PARTIR = "\u2060";

/** Un título con su «?» detrás de la última palabra, también cuando ocupa varias líneas. */
export function TituloConAyuda({ nivel, id, className, children, ...ayuda }: Props) {
  const Titulo = `h${nivel}` as const;
  return (
    <div className={unir(estilos.linea, className)}>
      <Titulo id={id}>{children}</Titulo>
      {SIN_PARTIR}
      <BotonDeAyuda {...ayuda} />
    </div>
  );
}

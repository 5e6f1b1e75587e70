import { Icono } from "../iconos/Icono.tsx";
import estilos from "./BotonDeCerrar.module.css";

interface Props {
  readonly etiqueta?: string;
  readonly tam?: "sm" | "md";
  readonly alCerrar: () => void;
}

export const BotonDeCerrar = ({ etiqueta = "Cerrar", tam = "sm", alCerrar }: Props) => (
  <button type="button" className={estilos.boton} data-tam={tam} aria-label={etiqueta} onClick={alCerrar}>
    <Icono nombre="cruz" tam={tam === "md" ? 16 : 14} />
  </button>
);

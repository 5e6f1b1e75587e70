import type { Encuadre } from "../../kit/index.ts";
import estilos from "./FotoEncuadrada.module.css";

interface Props {
  readonly url: string;
  readonly encuadre: Encuadre;
  readonly alt: string;
}

/** La foto de la portada llenando su caja, con la parte que se haya elegido a la vista. */
export function FotoEncuadrada({ url, encuadre: { x, y, zoom }, alt }: Props) {
  const punto = `${x * 100}% ${y * 100}%`;
  return (
    <img
      src={url}
      alt={alt}
      decoding="sync" // sin esto, al volver a la pantalla saldría un instante después
      draggable={false}
      className={estilos.foto}
      style={{ objectPosition: punto, transformOrigin: punto, scale: zoom }}
    />
  );
}

import { type ReactNode, useEffect, useRef, useState } from "react";
import estilos from "./lectura.module.css";

/** Lo que puede ser más ancho que el texto. Sólo entonces para ahí el tabulador, para moverlo con las flechas. */
export function Desplazable({ nombre, children }: { readonly nombre: string; readonly children: ReactNode }) {
  const caja = useRef<HTMLDivElement>(null);
  const [seSale, ponerSeSale] = useState(false);
  useEffect(() => {
    const elemento = caja.current;
    if (!elemento) return;
    const medida = new ResizeObserver(() => ponerSeSale(elemento.scrollWidth > elemento.clientWidth));
    medida.observe(elemento);
    return () => medida.disconnect();
  }, []);
  const alcanzable = seSale ? { role: "group", "aria-label": nombre, tabIndex: 0 } : {};
  return (
    <div ref={caja} className={estilos.desplazable} {...alcanzable}>
      {children}
    </div>
  );
}

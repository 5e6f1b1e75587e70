import { type CSSProperties, useLayoutEffect, useRef, useState } from "react";
import { AlmacenDelAspecto, usarConsultaDeMedios } from "../../kit/index.ts";
import estilos from "./musica.module.css";

/** Un texto que no cabe va y viene despacio para poder leerse; con el movimiento reducido, se corta. */
export function TextoDesfilante({ texto }: { readonly texto: string }) {
  const caja = useRef<HTMLSpanElement>(null);
  const [sobra, ponerSobra] = useState(0);
  const animaciones = AlmacenDelAspecto((aspecto) => aspecto.animaciones);
  const sinMovimiento = usarConsultaDeMedios("(prefers-reduced-motion: reduce)");

  useLayoutEffect(() => {
    const { current: linea } = caja;
    if (!linea) return;
    const exceso = linea.scrollWidth - linea.clientWidth;
    ponerSobra(exceso > 2 ? exceso : 0);
  }, [texto, sinMovimiento]);

  const seMueve = sobra > 0 && animaciones === "completas" && !sinMovimiento;
  return (
    <span ref={caja} className={estilos.linea} title={texto}>
      {seMueve ? (
        <span className={`desfilante ${estilos.desfila}`} style={{ "--sobra": `${-sobra}px` } as CSSProperties}>
          {texto}
        </span>
      ) : (
        texto
      )}
    </span>
  );
}

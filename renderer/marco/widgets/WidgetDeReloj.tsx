import { useId, useRef, useState } from "react";
import { AlmacenDelAspecto, EsferaDeReloj, SelectorDeReloj } from "../../kit/index.ts";
import estilos from "./widgets.module.css";

/** Aquí siempre hay reloj, aunque la portada vaya sin él: para eso se ha puesto el widget. */
export function WidgetDeReloj() {
  const { reloj_portada: tipo, reloj_estilo: estilo } = AlmacenDelAspecto(({ aspecto }) => aspecto);
  const [eligiendo, ponerEligiendo] = useState(false);
  const boton = useRef<HTMLButtonElement>(null);
  const id = useId();
  return (
    <>
      <button
        ref={boton}
        type="button"
        title="Elegir el reloj"
        aria-expanded={eligiendo}
        aria-controls={eligiendo ? id : undefined}
        className={`${estilos.widget} ${estilos.reloj}`}
        onClick={() => ponerEligiendo(!eligiendo)}
      >
        <EsferaDeReloj tipo={tipo === "ninguno" ? "digital" : tipo} estilo={estilo} tam="galeria" />
      </button>
      <SelectorDeReloj abierta={eligiendo} ancla={boton} id={id} alCerrar={() => ponerEligiendo(false)} />
    </>
  );
}

import { useEffect, useId, useRef, useState } from "react";
import { Icono, usarConsultaDeMedios } from "../../kit/index.ts";
import entradas from "../entradas.module.css";
import { AlmacenDeWidgets } from "./almacenDeWidgets.ts";
import { FichaDeWidget } from "./FichaDeWidget.tsx";
import { PanelDeWidgets } from "./PanelDeWidgets.tsx";
import { piezasDeWidget } from "./piezas.ts";

/** Lo que el estudiante quiere tener siempre a la vista, debajo de las secciones. */
export function BarraDeWidgets({ plegada }: { readonly plegada: boolean }) {
  const { puestos, cargado, cargar } = AlmacenDeWidgets();
  const ancha = usarConsultaDeMedios("(min-width: 900px)");
  useEffect(() => void cargar(), [cargar]);
  if (!cargado) return null;

  const compacta = plegada || !ancha;
  return (
    <section aria-label="Widgets" className="columna-4">
      {puestos.map((clave) => {
        const { Cuerpo } = piezasDeWidget[clave];
        return compacta ? <FichaDeWidget key={clave} clave={clave} /> : <Cuerpo key={clave} />;
      })}
      <BotonDeConfigurarWidgets />
    </section>
  );
}

function BotonDeConfigurarWidgets() {
  const [abierto, ponerAbierto] = useState(false);
  const boton = useRef<HTMLButtonElement>(null);
  const id = useId();
  return (
    <>
      <button
        ref={boton}
        type="button"
        className={entradas.entrada}
        title="Elegir los widgets de la barra"
        aria-label="Elegir los widgets de la barra"
        aria-expanded={abierto}
        aria-controls={abierto ? id : undefined}
        onClick={() => ponerAbierto(!abierto)}
      >
        <Icono nombre="cuadro" tam={18} />
        <span className={entradas.titulo}>Widgets</span>
      </button>
      <PanelDeWidgets abierto={abierto} ancla={boton} id={id} alCerrar={() => ponerAbierto(false)} />
    </>
  );
}

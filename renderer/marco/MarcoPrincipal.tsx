import { type UIEvent, useCallback, useEffect, useRef, useState } from "react";
import { AlmacenDeNavegacion } from "../almacenes/index.ts";
import { elFocoSeHaPerdido, PieDeCreditos, vigilarElFoco } from "../kit/index.ts";
import { BarraLateral } from "./barra/BarraLateral.tsx";
import { DialogoDeBusqueda } from "./busqueda/index.ts";
import { Cabecera } from "./cabecera/Cabecera.tsx";
import { FranjaDelEjemplo } from "./FranjaDelEjemplo.tsx";
import estilos from "./MarcoPrincipal.module.css";
import { PanelDeAlLado } from "./PanelDeAlLado.tsx";
import { TransicionDeSeccion } from "./secciones/TransicionDeSeccion.tsx";
import { usarCargaDeModulos, usarGuardaDeModulos } from "./secciones/usarSeccionesVisibles.ts";
import { usarSueltaDeFicheros } from "./soltar/usarSueltaDeFicheros.ts";
import { PanelDeTraduccion } from "./traduccion/PanelDeTraduccion.tsx";
import { usarArranque } from "./usarArranque.ts";
import { usarAtajos } from "./usarAtajos.ts";
import { BarraDeTitulo } from "./ventana/BarraDeTitulo.tsx";

/** La ventana con ORVELA abierta: barra, cabecera y la sección que se mira. */
export function MarcoPrincipal() {
  const [buscando, ponerBuscando] = useState(false);
  const pista = usarSueltaDeFicheros();
  useEffect(vigilarElFoco, []);
  usarArranque();
  usarCargaDeModulos();
  usarGuardaDeModulos();
  usarAtajos(() => ponerBuscando(!buscando));

  return (
    <div className={estilos.marco}>
      <a className={estilos.salto} href="#contenido">
        Saltar al contenido
      </a>
      <BarraLateral />
      <div className={estilos.columna}>
        <Cabecera alBuscar={() => ponerBuscando(true)} />
        <FranjaDelEjemplo />
        <Contenido />
        <PieDeCreditos />
      </div>
      <PanelDeAlLado />
      <PanelDeTraduccion />
      <div role="status" className={estilos.pista}>
        {pista && <p className="flotante">{pista}</p>}
      </div>
      <BarraDeTitulo />
      <DialogoDeBusqueda abierto={buscando} alCerrar={() => ponerBuscando(false)} />
    </div>
  );
}

/** A partir de aquí el texto se pierde bajo la cabecera en vez de cortarse en seco. */
const DESPLAZADO_DESDE = 4;

function Contenido() {
  const seccion = AlmacenDeNavegacion(({ actual }) => actual);
  const [desplazado, ponerDesplazado] = useState(false);
  const contenido = useRef<HTMLElement>(null);
  const primera = useRef(seccion);

  useEffect(() => {
    if (primera.current === seccion) return;
    primera.current = seccion;
    const antes = document.activeElement;
    const cuadro = requestAnimationFrame(() => {
      // Si entretanto se ha abierto el buscador o se ha ido a un botón, ahí se sigue.
      if (document.activeElement === antes || elFocoSeHaPerdido()) contenido.current?.focus({ preventScroll: true });
    });
    return () => cancelAnimationFrame(cuadro);
  }, [seccion]);

  const alLlegar = useCallback(() => {
    const { current: hoja } = contenido;
    if (!hoja) return;
    hoja.scrollTop = 0;
    if (!elFocoSeHaPerdido()) return;
    // Lo que se perdió era de otra sección: si siguiera por recoger, alguna parte de ésta se lo llevaría más abajo.
    hoja.blur();
    hoja.focus({ preventScroll: true });
  }, []);

  return (
    <main
      id="contenido"
      ref={contenido}
      tabIndex={-1}
      data-foco-tecnico
      data-desplazado={desplazado || undefined}
      className={estilos.contenido}
      onScroll={({ currentTarget }: UIEvent<HTMLElement>) =>
        ponerDesplazado(currentTarget.scrollTop > DESPLAZADO_DESDE)
      }
    >
      <TransicionDeSeccion alLlegar={alLlegar} />
    </main>
  );
}

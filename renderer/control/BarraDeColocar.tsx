import { useEffect, useRef } from "react";
import { Boton, hayAlgoEncima } from "../kit/index.ts";
import { BotonQuePregunta, usarTeclado } from "../piezas/index.ts";
import estilos from "./BarraDeColocar.module.css";
import { AlmacenDeLosas } from "./losasDelCentro.ts";

export function BotonDeColocar() {
  const colocando = AlmacenDeLosas((losas) => losas.colocando);
  const boton = useRef<HTMLButtonElement>(null);
  const estabaColocando = useRef(false);
  // «Listo» y los mandos de las losas se van, y con ellos el foco.
  useEffect(() => {
    if (estabaColocando.current && !colocando) boton.current?.focus({ preventScroll: true });
    estabaColocando.current = colocando;
  }, [colocando]);
  return (
    <Boton
      ref={boton}
      variante="fantasma"
      tamano="sm"
      icono="agarre"
      aRas="final"
      // Deja su sitio: si no, lo de al lado se pondría bajo el ratón que lo acaba de pulsar.
      style={colocando ? { visibility: "hidden" } : undefined}
      onClick={() => AlmacenDeLosas.getState().colocar(true)}
    >
      Ordenar
    </Boton>
  );
}

export function BarraDeColocar() {
  const colocando = AlmacenDeLosas((losas) => losas.colocando);
  const ocultas = AlmacenDeLosas((losas) => losas.ocultas.length);
  if (colocando) return <Colocando />;
  if (ocultas === 0) return null;
  return (
    <p className={estilos.barra}>
      Tienes {ocultas === 1 ? "1 recuadro oculto" : `${ocultas} recuadros ocultos`}. Se recuperan desde «Ordenar».
    </p>
  );
}

function Colocando() {
  const { colocar, aFabrica } = AlmacenDeLosas.getState();
  const panel = useRef<HTMLElement>(null);

  useEffect(() => panel.current?.focus(), []);
  usarTeclado(({ key }) => {
    if (key === "Escape" && !hayAlgoEncima()) colocar(false);
  });

  return (
    <section
      ref={panel}
      tabIndex={-1}
      data-foco-tecnico
      aria-label="Ordenar el Centro de Control"
      className={`relieve-nulo ${estilos.panel}`}
    >
      <p className={estilos.explicacion}>
        Arrastra las losas para cambiarlas de sitio, o usa las flechas de cada una. Ocultar no borra nada: la losa se
        queda aquí, en su sitio, y vuelve cuando la enseñes.
      </p>
      <div className={estilos.barra}>
        <BotonQuePregunta
          pregunta="¿Deshago cómo lo tienes puesto?"
          si="Sí, al orden de siempre"
          alConfirmar={() => void aFabrica()}
        >
          Volver al orden de siempre
        </BotonQuePregunta>
        <Boton variante="primario" tamano="sm" icono="comprobado" onClick={() => colocar(false)}>
          Listo
        </Boton>
      </div>
    </section>
  );
}

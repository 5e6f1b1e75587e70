import { useEffect, useState } from "react";
import { Boton, hayAlgoEncima } from "../kit/index.ts";
import estilos from "./BarraDeColocar.module.css";
import { AlmacenDeLosas } from "./losasDelCentro.ts";

export function BotonDeColocar() {
  const colocando = AlmacenDeLosas((losas) => losas.colocando);
  if (colocando) return null;
  return (
    <Boton
      variante="fantasma"
      tamano="sm"
      icono="agarre"
      aRas="final"
      onClick={() => AlmacenDeLosas.getState().colocar(true)}
    >
      Colocar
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
      Tienes {ocultas === 1 ? "1 losa oculta" : `${ocultas} losas ocultas`}. Se recuperan desde «Colocar».
    </p>
  );
}

function Colocando() {
  const { colocar, aFabrica } = AlmacenDeLosas.getState();
  const [preguntando, ponerPreguntando] = useState(false);

  useEffect(() => {
    const alPulsarTecla = (suceso: KeyboardEvent) => {
      if (suceso.key === "Escape" && !hayAlgoEncima()) AlmacenDeLosas.getState().colocar(false);
    };
    window.addEventListener("keydown", alPulsarTecla);
    return () => window.removeEventListener("keydown", alPulsarTecla);
  }, []);

  return (
    <section aria-label="Colocar el Centro de Control" className={`relieve-nulo ${estilos.panel}`}>
      <p className={estilos.explicacion}>
        Arrastra las losas para cambiarlas de sitio, o usa las flechas de cada una. Ocultar no borra nada: la losa se
        queda aquí, en su sitio, y vuelve cuando la enseñes.
      </p>
      <div className={estilos.barra}>
        {preguntando ? (
          <>
            <p>¿Deshago cómo lo tienes puesto?</p>
            <Boton tamano="sm" onClick={() => ponerPreguntando(false)}>
              No
            </Boton>
            <Boton
              variante="peligro"
              tamano="sm"
              onClick={() => {
                ponerPreguntando(false);
                void aFabrica();
              }}
            >
              Sí, al orden de siempre
            </Boton>
          </>
        ) : (
          <Boton variante="fantasma" tamano="sm" onClick={() => ponerPreguntando(true)}>
            Volver al orden de siempre
          </Boton>
        )}
        <Boton variante="primario" tamano="sm" icono="comprobado" onClick={() => colocar(false)}>
          Listo
        </Boton>
      </div>
    </section>
  );
}

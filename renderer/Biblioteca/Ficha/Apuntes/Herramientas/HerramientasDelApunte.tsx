import { useState } from "react";
import type { Apunte } from "../../../../../bridge/contrato/apuntes.ts";
import { Boton, TituloConAyuda } from "../../../../kit/index.ts";
import estilos from "../apuntes.module.css";
import { EditarApunte } from "./EditarApunte.tsx";
import { SacarPreguntas } from "./SacarPreguntas.tsx";

interface Props {
  readonly apunte: Apunte;
  readonly alCambiar: () => Promise<void>;
}

/** Lo que se puede hacer con un apunte además de leerlo. */
export function HerramientasDelApunte({ apunte, alCambiar }: Props) {
  const [preguntando, ponerPreguntando] = useState(false);
  return (
    <section className={estilos.herramientas}>
      <div className={estilos.panel}>
        <TituloConAyuda nivel={4} de="biblioteca-paso-activo" sobre="Qué hacer con este apunte">
          Qué hacer con este apunte
        </TituloConAyuda>
        <p className={estilos.nota}>
          Leerlo otra vez es lo que menos se recuerda de todo lo que se puede hacer con él. Dos salidas, y la primera
          dice lo que vale antes de hacerla.
        </p>
        <div className={estilos.acciones}>
          <Boton icono="examinacion" activo={preguntando} onClick={() => ponerPreguntando(!preguntando)}>
            Sacar preguntas
          </Boton>
          <EditarApunte apunte={apunte} alCambiar={alCambiar} />
        </div>
        {preguntando && <SacarPreguntas apunte={apunte} />}
      </div>
    </section>
  );
}

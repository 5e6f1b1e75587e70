import { useState } from "react";
import type { Apunte } from "../../../../../bridge/contrato/apuntes.ts";
import { entradaDeAyuda } from "../../../../../comun/ayuda/catalogo.ts";
import { AlmacenDeNavegacion } from "../../../../almacenes/index.ts";
import { Boton, TituloConAyuda } from "../../../../kit/index.ts";
import { hayRedaccion } from "../../../../piezas/redaccion/index.ts";
import estilos from "../apuntes.module.css";
import { EditarApunte } from "./EditarApunte.tsx";
import { PasarATarjetas } from "./PasarATarjetas.tsx";
import { SacarPreguntas } from "./SacarPreguntas.tsx";

interface Props {
  readonly apunte: Apunte;
  readonly alCambiar: () => Promise<void>;
}

type Herramienta = "preguntas" | "tarjetas";

/** Lo que se abre queda debajo del botón, y en una ventana baja no se vería que ha pasado algo. */
const ponerALaVista = (panel: HTMLElement | null) => panel?.scrollIntoView({ block: "nearest" });

/** Lo que se puede hacer con un apunte además de leerlo. */
export function HerramientasDelApunte({ apunte, alCambiar }: Props) {
  const { asignatura_id: asignaturaId, tema_id: temaId } = apunte;
  // Quien pidió preguntas y se fue las encuentra a la vista al volver.
  const [abierta, abrir] = useState<Herramienta | null>(() => (hayRedaccion("preguntas", apunte) ? "preguntas" : null));
  const alternar = (cual: Herramienta) => abrir(abierta === cual ? null : cual);
  const seExplica = asignaturaId !== null && entradaDeAyuda("feynman")?.estado === "disponible";
  return (
    <section className={estilos.herramientas}>
      <div className="columna-16">
        <TituloConAyuda nivel={4} de="biblioteca-paso-activo" sobre="Qué hacer con este apunte">
          Qué hacer con este apunte
        </TituloConAyuda>
        <p className={estilos.nota}>
          Leerlo otra vez es lo que menos se recuerda de todo lo que se puede hacer con él.{" "}
          {seExplica ? "Cuatro" : "Tres"} salidas, y las dos primeras dicen lo que valen antes de hacerlo.
        </p>
        <div className="fila">
          <Boton icono="examinacion" activo={abierta === "preguntas"} onClick={() => alternar("preguntas")}>
            Sacar preguntas
          </Boton>
          <Boton icono="repaso" activo={abierta === "tarjetas"} onClick={() => alternar("tarjetas")}>
            Pasarlo a tarjetas
          </Boton>
          <EditarApunte apunte={apunte} alCambiar={alCambiar} />
          {seExplica && (
            <Boton
              icono="feynman"
              onClick={() => AlmacenDeNavegacion.getState().ir("feynman", { asignaturaId, temaId })}
            >
              Explicarlo con tus palabras
            </Boton>
          )}
        </div>
        {abierta && (
          <div key={abierta} ref={ponerALaVista} className={estilos.herramientaAbierta}>
            {abierta === "preguntas" ? (
              <SacarPreguntas apunte={apunte} alPasarATarjetas={() => abrir("tarjetas")} />
            ) : (
              <PasarATarjetas apunte={apunte} />
            )}
          </div>
        )}
      </div>
    </section>
  );
}

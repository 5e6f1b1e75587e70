import { useEffect, useRef, useState } from "react";
import type { ClaseDelHorario } from "../../../bridge/contrato/horario.ts";
import { AlmacenDelCurso, AlmacenDeNavegacion, avisarCambioDeCalendario } from "../../almacenes/index.ts";
import { Boton, EstadoDeCarga, Losa, usarLectura, Vacio } from "../../kit/index.ts";
import { recogerElFoco, usarDialogoDe } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { DialogoDeClase } from "./DialogoDeClase.tsx";
import { HorarioPorDias, TablaDelHorario } from "./TablaDelHorario.tsx";
import estilos from "./TuHorario.module.css";

const leerHorario = () => orvela.horario.ver();

/** Las clases de una semana normal. */
export function TuHorario() {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const horario = usarLectura(leerHorario);
  const dialogo = usarDialogoDe<ClaseDelHorario | null>();
  const [choca, ponerChoca] = useState<readonly ClaseDelHorario[]>([]);
  const anadir = useRef<HTMLButtonElement>(null);
  useEffect(() => recogerElFoco(anadir.current), [horario.datos]); // la clase que se quita se lleva el foco

  if (asignaturas.length === 0) return <SinAsignaturas />;

  const alCambiar = (nuevas: readonly ClaseDelHorario[]) => {
    ponerChoca(nuevas);
    avisarCambioDeCalendario();
    return horario.releer();
  };
  return (
    <Losa
      titulo="Tu horario"
      ayudaDe="horario"
      pie="Las clases de una semana normal. No son eventos: se repiten todas las semanas y no suben a Google."
      accion={
        <Boton ref={anadir} variante="primario" icono="mas" onClick={() => dialogo.abrir(null)}>
          Añadir una clase
        </Boton>
      }
    >
      <p role="status" className={estilos.choca}>
        {choca.length > 0 &&
          `Ojo: eso se solapa con ${choca.map(({ asignatura }) => asignatura).join(", ")}. Se ha guardado igual, por si es a propósito.`}
      </p>
      <EstadoDeCarga carga={horario} alto={220}>
        {(clases) =>
          clases.length > 0 ? (
            <>
              <TablaDelHorario clases={clases} alAbrir={dialogo.abrir} />
              <HorarioPorDias clases={clases} alAbrir={dialogo.abrir} />
            </>
          ) : (
            <p className={estilos.nada}>
              Todavía no has puesto ninguna clase. Con «Añadir una clase» se van montando: qué asignatura, qué día y a
              qué hora.
            </p>
          )
        }
      </EstadoDeCarga>
      <DialogoDeClase
        abierto={dialogo.abierto}
        clase={dialogo.cosa}
        asignaturas={asignaturas}
        alCerrar={dialogo.cerrar}
        alCambiar={alCambiar}
      />
    </Losa>
  );
}

const SinAsignaturas = () => (
  <Vacio
    icono="calendario"
    titulo="Primero, las asignaturas"
    ayuda="El horario se monta con las asignaturas del curso abierto: hay que darlas de alta antes, en Estudios."
    texto="El horario se arma con las asignaturas de tu curso. Cuando las tengas dadas de alta en Estudios, vuelve aquí."
    accion={
      <Boton variante="primario" icono="estudios" onClick={() => AlmacenDeNavegacion.getState().ir("estudios")}>
        Ir a Estudios
      </Boton>
    }
  />
);

import { useState } from "react";
import { AlmacenDelCurso, usarProximoExamen } from "../../almacenes/index.ts";
import { AlmacenDelAspecto, Boton, PuntoDeColor } from "../../kit/index.ts";
import estilos from "./ColoresDeAsignaturas.module.css";
import { DialogoDeColores } from "./DialogoDeColores.tsx";

/** De quién es cada color, y el interruptor de la cuenta atrás que hay sobre la página. */
export function ColoresDeAsignaturas() {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const oculta = AlmacenDelAspecto(({ cuentaAtrasOculta }) => cuentaAtrasOculta);
  const { datos: examen } = usarProximoExamen(!oculta);
  const [cambiando, cambiar] = useState(false);
  /** Ya pulsado, se queda: mientras se vuelve a mirar cuál es el examen, se llevaría el foco. */
  const [pulsado, pulsar] = useState(false);
  return (
    <div className={estilos.tira}>
      <ul aria-label="Colores de las asignaturas" className={estilos.asignaturas}>
        {asignaturas.map(({ id, nombre, color }) => (
          <li key={id}>
            <PuntoDeColor color={color} tam={10} />
            {nombre}
          </li>
        ))}
      </ul>
      <div className={estilos.botones}>
        {asignaturas.length > 0 && (
          <Boton variante="fantasma" tamano="sm" aRas="principio" onClick={() => cambiar(true)}>
            Cambiar colores
          </Boton>
        )}
        {(oculta || examen || pulsado) && (
          <Boton
            variante="fantasma"
            tamano="sm"
            onClick={() => {
              pulsar(true);
              void AlmacenDelAspecto.getState().ponerCuentaAtrasOculta(!oculta);
            }}
          >
            {oculta ? "Enseñar la cuenta atrás del próximo examen" : "Ocultar la cuenta atrás de arriba"}
          </Boton>
        )}
      </div>
      <DialogoDeColores abierto={cambiando} asignaturas={asignaturas} alCerrar={() => cambiar(false)} />
    </div>
  );
}

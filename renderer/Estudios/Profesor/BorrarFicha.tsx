import { useCallback, useState } from "react";
import type { Profesor } from "../../../bridge/contrato/profesores.ts";
import { hacerConAviso, pedirConAviso } from "../../almacenes/index.ts";
import { Boton, Dialogo, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./CuadernoDelProfesor.module.css";

interface Props {
  readonly abierto: boolean;
  readonly profesor: Profesor;
  readonly alCerrar: () => void;
  readonly alBorrar: () => Promise<void>;
}

export function BorrarFicha({ abierto, profesor: { id, nombre }, alCerrar, alBorrar }: Props) {
  const contar = useCallback(() => pedirConAviso(() => orvela.profesores.enUso(id)), [id]);
  const { datos: asignaturas } = usarLectura(abierto ? contar : null);
  const [borrando, ponerBorrando] = useState(false);

  const borrar = async () => {
    if (borrando) return;
    ponerBorrando(true);
    const exito = "Ficha borrada. Lo que dijo en clase se queda apuntado.";
    const hecho = await hacerConAviso(() => orvela.profesores.eliminar(id), exito);
    ponerBorrando(false);
    alCerrar();
    if (hecho) await alBorrar();
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo={`Borrar la ficha de ${nombre}`}
      ancho="sm"
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Dejarlo
          </Boton>
          <Boton variante="peligro" icono="papelera" cargando={borrando} onClick={() => void borrar()}>
            Borrar la ficha
          </Boton>
        </>
      }
    >
      <div className={estilos.parrafos}>
        <p>
          Se borra la ficha con sus criterios, sus manías y sus notas. Los avisos que apuntaste de sus clases se quedan,
          con su nombre guardado.
        </p>
        {(asignaturas ?? 0) > 1 && (
          <p>Esta ficha la usan {asignaturas} asignaturas. Se quedarán sin profesor asignado.</p>
        )}
      </div>
    </Dialogo>
  );
}

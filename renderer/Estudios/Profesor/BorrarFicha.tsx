import { useCallback } from "react";
import type { Profesor } from "../../../bridge/contrato/profesores.ts";
import { hacerConAviso, pedirConAviso } from "../../almacenes/index.ts";
import { DialogoDeBorrar, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

interface Props {
  readonly abierto: boolean;
  readonly profesor: Profesor;
  readonly alCerrar: () => void;
  readonly alBorrar: () => Promise<void>;
}

export function BorrarFicha({ abierto, profesor: { id, nombre }, alCerrar, alBorrar }: Props) {
  const contar = useCallback(() => pedirConAviso(() => orvela.profesores.enUso(id)), [id]);
  const { datos: asignaturas } = usarLectura(abierto ? contar : null);

  const borrar = async () => {
    const exito = "Ficha borrada. Lo que dijo en clase se queda apuntado.";
    const hecho = await hacerConAviso(() => orvela.profesores.eliminar(id), exito);
    if (!hecho) alCerrar();
    return hecho;
  };

  return (
    <DialogoDeBorrar
      abierto={abierto}
      titulo={`Borrar la ficha de ${nombre}`}
      boton="Borrar la ficha"
      vaALaPapelera
      borrar={borrar}
      alBorrar={alBorrar}
      alCerrar={alCerrar}
    >
      <p>
        Se borra la ficha con sus criterios, sus manías y sus notas. Los avisos que apuntaste de sus clases se quedan,
        con su nombre guardado.
      </p>
      {(asignaturas ?? 0) > 1 && (
        <p>Esta ficha la usan {asignaturas} asignaturas. Se quedarán sin profesor asignado.</p>
      )}
    </DialogoDeBorrar>
  );
}

import { useEffect, useState } from "react";
import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton, Esqueleto } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

export interface PropsDeFichaDeAsignatura {
  readonly asignaturaId: number;
  readonly alVolver: () => void;
  /** Algo de la asignatura ha cambiado: quien la abrió vuelve a leer sus listas. */
  readonly alCambiar: () => void;
  /** De un curso cerrado: se mira y no se toca. */
  readonly soloLectura?: boolean;
  /** El curso del que es el material; si no se dice, el activo. */
  readonly estudioId?: number;
}

export function FichaDeAsignatura({ asignaturaId, alVolver, soloLectura = false }: PropsDeFichaDeAsignatura) {
  const [asignatura, ponerAsignatura] = useState<Asignatura | null>();
  useEffect(() => {
    void pedirConAviso(() => orvela.asignaturas.obtener(asignaturaId)).then((leida) => ponerAsignatura(leida ?? null));
  }, [asignaturaId]);

  return (
    <>
      <Boton variante="fantasma" tamano="sm" icono="izquierda" onClick={alVolver}>
        {soloLectura ? "Curso" : "Asignaturas"}
      </Boton>
      {asignatura === undefined ? <Esqueleto alto={180} /> : <h2>{asignatura?.nombre}</h2>}
    </>
  );
}

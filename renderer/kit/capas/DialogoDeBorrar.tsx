import { useState } from "react";
import { Boton } from "../controles/Boton.tsx";
import { Dialogo, type PropsDeDialogo } from "./Dialogo.tsx";

interface Props extends Omit<PropsDeDialogo, "pie" | "ancho"> {
  readonly boton?: string;
  /** Todavía no se sabe qué se lleva. */
  readonly espera?: boolean;
  /** Dice si ha salido bien; si no, el diálogo sigue como estaba. Sin él, se cierra en cuanto se confirma. */
  readonly borrar?: () => Promise<boolean>;
  /** Con el diálogo ya cerrado. */
  readonly alBorrar: () => unknown;
}

/** Pregunta antes de borrar, y borra una sola vez por mucho que se insista. */
export function DialogoDeBorrar({ boton = "Borrar", espera = false, borrar, alBorrar, ...dialogo }: Props) {
  const [borrando, ponerBorrando] = useState(false);
  const confirmar = async () => {
    if (borrando) return;
    if (borrar) {
      ponerBorrando(true);
      const hecho = await borrar();
      ponerBorrando(false);
      if (!hecho) return;
    }
    dialogo.alCerrar();
    await alBorrar();
  };
  return (
    <Dialogo
      {...dialogo}
      ancho="sm"
      pie={
        <>
          <Boton variante="fantasma" onClick={dialogo.alCerrar}>
            Dejarlo
          </Boton>
          <Boton
            variante="peligro"
            icono="papelera"
            cargando={borrando}
            disabled={espera}
            onClick={() => void confirmar()}
          >
            {boton}
          </Boton>
        </>
      }
    />
  );
}

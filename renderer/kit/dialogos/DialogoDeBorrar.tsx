import { useState } from "react";
import { FRASE_DE_LA_PAPELERA } from "../../../comun/borrado.ts";
import { Boton } from "../controles/Boton.tsx";
import { Dialogo, type PropsDeDialogo } from "./Dialogo.tsx";
import estilos from "./DialogoDeBorrar.module.css";

interface Props extends Omit<PropsDeDialogo, "pie" | "ancho"> {
  readonly boton?: string;
  /** Se puede recuperar después. El diálogo lo dice, y si no, también; sin él, lo cuenta lo que lleva dentro. */
  readonly vaALaPapelera?: boolean;
  /** Todavía no se sabe qué se lleva. */
  readonly espera?: boolean;
  /** Dice si ha salido bien; si no, el diálogo sigue como estaba. Sin él, se cierra en cuanto se confirma. */
  readonly borrar?: () => Promise<boolean>;
  /** Con el diálogo ya cerrado. */
  readonly alBorrar: () => unknown;
}

/** Pregunta antes de borrar, y borra una sola vez por mucho que se insista. */
export function DialogoDeBorrar(props: Props) {
  const { boton = "Borrar", vaALaPapelera, espera = false, borrar, alBorrar, children, ...dialogo } = props;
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
    >
      <div className="columna-16">
        {children}
        {vaALaPapelera !== undefined && (
          <p className={estilos.papelera}>
            {vaALaPapelera ? FRASE_DE_LA_PAPELERA : "No va a la papelera: borrado, no vuelve."}
          </p>
        )}
      </div>
    </Dialogo>
  );
}

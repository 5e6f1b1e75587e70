import { memo } from "react";
import type { MensajeDeLaConversacion } from "../../../bridge/contrato/orvela.ts";
import { parrafoQueCita } from "../../../comun/texto/citas.ts";
import { Boton } from "../../kit/index.ts";
import { abrirCita } from "../../piezas/index.ts";
import estilos from "./Chat.module.css";
import { TextoDeRespuesta } from "./TextoDeRespuesta.tsx";

interface Props {
  readonly mensaje: MensajeDeLaConversacion;
  readonly compacto: boolean;
}

/** Sólo se vuelve a pintar si cambia: una conversación larga no puede retrasar cada letra de la respuesta que llega. */
export const Mensaje = memo(function Mensaje({ mensaje, compacto }: Props) {
  const { rol, contenido, contexto, citas } = mensaje;
  if (rol === "usuario") {
    return (
      <div className={estilos.tuyo}>
        <span className="solo-lector">Tú: </span>
        {contexto !== null && <p className="nota">Mirando: {contexto}</p>}
        <p className={estilos.pregunta}>{contenido}</p>
      </div>
    );
  }
  return (
    <div className={estilos.deOrvela}>
      <span className="solo-lector">Orvela: </span>
      <TextoDeRespuesta texto={contenido} citas={citas} compacto={compacto} />
      {citas.length > 0 && (
        <div className={`fila nota ${estilos.citas}`}>
          <span>De tu material:</span>
          {citas.map((cita) => (
            <Boton
              key={`${cita.tipo}/${cita.id}`}
              tamano="sm"
              onClick={() => void abrirCita(cita, parrafoQueCita(contenido, cita))}
            >
              {cita.titulo || (cita.tipo === "apunte" ? "Apunte" : "Material")}
            </Boton>
          ))}
        </div>
      )}
    </div>
  );
});

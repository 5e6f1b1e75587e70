import { Losa } from "../../kit/index.ts";
import type { PropsDePestana } from "../sala.ts";
import { BancoDePreguntas } from "./BancoDePreguntas.tsx";

export const PestanaDelBanco = ({ datos, acciones }: PropsDePestana) => (
  <Losa titulo="El banco de preguntas" nivel={3} ayudaDe="examinacion-banco">
    <BancoDePreguntas
      enCurso={datos.enCurso}
      alSeguir={acciones.abrir}
      alDejar={acciones.dejar}
      alCambiar={acciones.recargar}
    />
  </Losa>
);

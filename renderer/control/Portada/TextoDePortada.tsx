import { formatearFechaConDia } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeHoy } from "../../almacenes/index.ts";
import { usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { SaludoDePortada } from "./SaludoDePortada.tsx";
import estilos from "./TextoDePortada.module.css";

const traerMensajeDelDia = async () => ({ mensaje: await orvela.plan.mensajeDelDia() });

export function TextoDePortada() {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const { datos } = usarCarga(traerMensajeDelDia);
  return (
    <div className={estilos.texto}>
      <SaludoDePortada />
      <p className={estilos.fecha}>{formatearFechaConDia(hoy)}</p>
      {/* La línea que ORVELA escribe, si hoy hay algo que decir. */}
      <p role="status" className={estilos.mensaje}>
        {datos?.mensaje?.texto}
      </p>
    </div>
  );
}

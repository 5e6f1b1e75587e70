import type { ReactNode } from "react";
import { formatearFechaConDia } from "../../comun/tiempo/fechas.ts";
import { AlmacenDeHoy } from "../almacenes/index.ts";
import { AlmacenDelAspecto, EsferaDeReloj, usarCarga } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import estilos from "./Portada.module.css";

/** El saludo del día y el reloj; encima del reloj, lo que se pueda hacer con la pantalla. */
export function Portada({ children }: { readonly children?: ReactNode }) {
  const nombre = AlmacenDelAspecto((aspecto) => aspecto.nombre.trim());
  const { portada_estilo, reloj_portada: tipo, reloj_estilo: estilo } = AlmacenDelAspecto(({ aspecto }) => aspecto);
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  return (
    <section className={`relieve ${estilos.portada}`} data-forma={portada_estilo}>
      <div className={estilos.saludo}>
        <h2 className={estilos.hola}>{nombre ? `Hola, ${nombre}` : "Hola"}</h2>
        <p className={estilos.fecha}>{formatearFechaConDia(hoy)}</p>
        <MensajeDelDia />
      </div>
      <div className={estilos.esquina}>
        {children}
        <EsferaDeReloj tipo={tipo} estilo={estilo} />
      </div>
    </section>
  );
}

const traerMensajeDelDia = async () => ({ mensaje: await orvela.plan.mensajeDelDia() });

/** La línea que ORVELA escribe, si hoy hay algo que decir. */
function MensajeDelDia() {
  const { datos } = usarCarga(traerMensajeDelDia);
  return (
    <p role="status" className={estilos.mensaje}>
      {datos?.mensaje?.texto}
    </p>
  );
}

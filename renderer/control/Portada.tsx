import type { ReactNode } from "react";
import { formatearFechaConDia } from "../../comun/tiempo/fechas.ts";
import { AlmacenDeHoy } from "../almacenes/index.ts";
import { AlmacenDelAspecto, EsferaDeReloj } from "../kit/index.ts";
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
      </div>
      <div className={estilos.esquina}>
        {children}
        <EsferaDeReloj tipo={tipo} estilo={estilo} />
      </div>
    </section>
  );
}

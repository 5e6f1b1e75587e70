import type { ReactNode } from "react";
import estilos from "./Resumen.module.css";

/** Cada rótulo con su valor, en su orden. */
export const ListaDeDatos = ({ datos }: { readonly datos: Readonly<Record<string, ReactNode>> }) => (
  <dl className={estilos.datos}>
    {Object.entries(datos).map(([rotulo, valor]) => (
      <div key={rotulo}>
        <dt>{rotulo}</dt>
        <dd className="cifra">{valor}</dd>
      </div>
    ))}
  </dl>
);

import type { ReactNode } from "react";
import estilos from "./Cifras.module.css";

/** Unas cuantas cifras en fila, que pasan a la siguiente si no caben. */
export const Cifras = ({ children }: { readonly children: ReactNode }) => (
  <div className={estilos.cifras}>{children}</div>
);

import type { ReactNode } from "react";
import { Icono } from "../kit/index.ts";
import comunes from "./losas.module.css";

/** Lo que no ha ido bien, junto a lo que hay que corregir. */
export const Alerta = ({ children }: { readonly children: ReactNode }) => (
  <p role="alert" className={comunes.alerta}>
    <Icono nombre="aviso" tam={16} />
    {children}
  </p>
);

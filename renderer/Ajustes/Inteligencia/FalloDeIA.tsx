import { Icono } from "../../kit/index.ts";
import comunes from "../losas.module.css";

/** Lo que ha contestado el proveedor en vez de lo que se le pedía, junto a lo que hay que corregir. */
export const FalloDeIA = ({ children }: { readonly children: string }) => (
  <p role="alert" className={comunes.alerta}>
    <Icono nombre="aviso" tam={16} />
    {children}
  </p>
);

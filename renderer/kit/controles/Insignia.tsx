import type { ReactNode } from "react";
import type { NombreDeIcono } from "../iconos/conjuntoDeIconos.ts";
import { Icono } from "../iconos/Icono.tsx";
import { unir } from "../unir.ts";
import estilos from "./Insignia.module.css";

export type Tono = "neutro" | "accion" | "acento" | "aviso" | "error";

interface PropsDeInsignia {
  readonly tono?: Tono | undefined;
  readonly icono?: NombreDeIcono | undefined;
  readonly children: ReactNode;
}

export function Insignia({ tono = "neutro", icono, children }: PropsDeInsignia) {
  return (
    <span className={unir(estilos.insignia, estilos[tono])}>
      {icono && <Icono nombre={icono} tam={13} />}
      {children}
    </span>
  );
}

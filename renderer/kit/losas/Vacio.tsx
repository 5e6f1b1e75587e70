import type { ReactNode } from "react";
import { TituloConAyuda } from "../ayuda/TituloConAyuda.tsx";
import type { NombreDeIcono } from "../iconos/conjuntoDeIconos.ts";
import { Icono } from "../iconos/Icono.tsx";
import estilos from "./Vacio.module.css";

interface PropsDeVacio {
  readonly icono: NombreDeIcono;
  readonly titulo: string;
  readonly texto: ReactNode;
  readonly accion?: ReactNode;
  readonly nota?: ReactNode;
  readonly ayudaDe?: string | undefined;
  readonly ayuda?: string | undefined;
}

export function Vacio({ icono, titulo, texto, accion, nota, ayudaDe, ayuda }: PropsDeVacio) {
  return (
    <div className={estilos.vacio}>
      <div className={`relieve ${estilos.ficha}`}>
        <Icono nombre={icono} tam={30} />
      </div>
      <TituloConAyuda nivel={2} className={estilos.titulo} de={ayudaDe} texto={ayuda} sobre={titulo}>
        {titulo}
      </TituloConAyuda>
      <p className={estilos.texto}>{texto}</p>
      {accion && <div className={estilos.accion}>{accion}</div>}
      {nota && <p className={estilos.nota}>{nota}</p>}
    </div>
  );
}

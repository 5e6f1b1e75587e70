import { useEffect, useRef } from "react";
import { AlmacenDelAspecto, Boton, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import type { RepasoEnMarcha } from "../repasoEnMarcha.ts";
import estilos from "./SesionDeRepaso.module.css";
import { comentarLaRetencion, decirLoDeManana, resumirElFinal } from "./textosDeLaSesion.ts";

interface Props {
  readonly repaso: RepasoEnMarcha;
  readonly manana: number;
}

export function FinDelRepaso({ repaso, manana }: Props) {
  const mensajes = AlmacenDelAspecto((aspecto) => aspecto.mensajes);
  const { datos: estadisticas } = usarLectura(orvela.repaso.estadisticas);
  const comentario = estadisticas && repaso.contestadas > 0 ? comentarLaRetencion(estadisticas, mensajes) : null;
  const volver = useRef<HTMLButtonElement>(null);
  useEffect(() => volver.current?.focus(), []);
  return (
    <Losa titulo="Por hoy ya está" ayudaDe="repaso-tope">
      <div className={estilos.final}>
        <p>
          {resumirElFinal(repaso)}
          {manana > 0 && ` ${decirLoDeManana(manana)}`}
        </p>
        {comentario && <p>{comentario}</p>}
        <Boton ref={volver} variante="primario" onClick={repaso.dejarlo}>
          Volver
        </Boton>
      </div>
    </Losa>
  );
}

import { type ReactNode, useRef } from "react";
import { Boton } from "../../kit/index.ts";
import { QuitarLaFoto } from "../../piezas/portada/index.ts";
import comunes from "../losas.module.css";
import estilos from "./ElegirFoto.module.css";

interface Props {
  readonly titulo: string;
  readonly nota: string;
  readonly hayFoto: boolean;
  readonly alElegir: () => Promise<void>;
  readonly alQuitar: () => Promise<void>;
  /** La foto en pequeño, o lo que haya en su lugar. */
  readonly children: ReactNode;
}

export function ElegirFoto({ titulo, nota, hayFoto, alElegir, alQuitar, children }: Props) {
  const elegir = useRef<HTMLButtonElement>(null);
  const quitar = async () => {
    await alQuitar();
    elegir.current?.focus(); // el botón pulsado desaparece
  };
  return (
    <div className={estilos.foto}>
      {children}
      <div className={comunes.grupo}>
        <h3 className={comunes.titulo}>{titulo}</h3>
        <p className={comunes.nota}>{nota}</p>
        <div className="fila">
          <Boton ref={elegir} tamano="sm" onClick={() => void alElegir()}>
            {hayFoto ? "Cambiar la foto…" : "Elegir una foto…"}
          </Boton>
          {hayFoto && <QuitarLaFoto alQuitar={() => void quitar()} />}
        </div>
      </div>
    </div>
  );
}

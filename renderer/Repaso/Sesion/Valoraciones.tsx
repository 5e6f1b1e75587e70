import { useId } from "react";
import type { Valoracion } from "../../../bridge/contrato/repaso.ts";
import { formatearTiempoRelativo } from "../../../comun/tiempo/duraciones.ts";
import { valoracionesPermitidas } from "../valoraciones.ts";
import { Boton } from "../../kit/index.ts";
import type { RepasoEnMarcha } from "../repasoEnMarcha.ts";
import estilos from "./Valoraciones.module.css";

const VALORACIONES: readonly { readonly valor: Valoracion; readonly titulo: string; readonly ayuda: string }[] = [
  { valor: 1, titulo: "Otra vez", ayuda: "No me sonaba" },
  { valor: 2, titulo: "Difícil", ayuda: "Me ha costado" },
  { valor: 3, titulo: "Bien", ayuda: "La sabía" },
  { valor: 4, titulo: "Fácil", ayuda: "Ni lo pensé" },
];

interface Props extends Pick<RepasoEnMarcha, "fallada" | "prevision"> {
  readonly alValorar: RepasoEnMarcha["contestar"];
}

/** Cómo ha ido, con lo que tardaría en volver en cada caso. */
export function Valoraciones({ fallada, prevision, alValorar }: Props) {
  const id = useId();
  const permitidas = valoracionesPermitidas(fallada);
  return (
    <>
      <div role="group" aria-label="Cómo te ha ido" className={estilos.valoraciones}>
        {VALORACIONES.filter(({ valor }) => permitidas.includes(valor)).map(({ valor, titulo, ayuda }) => {
          const vuelve = prevision?.[valor];
          return (
            <Boton
              key={valor}
              variante={valor === 3 ? "primario" : "secundario"}
              className={estilos.valoracion}
              title={ayuda}
              aria-describedby={vuelve && `${id}-${valor}`}
              onClick={() => void alValorar(valor)}
            >
              <span aria-hidden="true">{titulo}</span>
              <span className="solo-lector">
                {titulo}: {ayuda}
              </span>
              <span id={`${id}-${valor}`} aria-hidden="true" className={estilos.vuelve}>
                {vuelve && formatearTiempoRelativo(vuelve.dias, vuelve.minutos)}
              </span>
            </Boton>
          );
        })}
      </div>
      <p className="nota">
        {fallada
          ? "La has fallado, así que sólo cabe «Otra vez»: vuelve dentro de un rato, con el repaso de siempre. El 1 con el teclado."
          : "Del 1 al 4 con el teclado. Lo que pone al lado es cuándo volvería a salir; si son minutos, en este mismo repaso, y antes si ya no quedan otras."}
      </p>
    </>
  );
}

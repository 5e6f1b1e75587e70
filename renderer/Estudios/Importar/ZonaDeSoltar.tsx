import { type ReactNode, type Ref, useState } from "react";
import { AlmacenDeAvisos } from "../../almacenes/index.ts";
import { unir } from "../../kit/index.ts";
import { usarArrastreDeFicheros } from "../../piezas/index.ts";
import estilos from "./PanelDeImportarCurso.module.css";

interface Props {
  readonly ref: Ref<HTMLDivElement>;
  readonly alSoltar: (testigo: string) => void;
  readonly children: ReactNode;
}

/** Con el diálogo delante, el fichero se recoge se suelte donde se suelte: a la Biblioteca no le serviría. */
export function ZonaDeSoltar({ ref, alSoltar, children }: Props) {
  const [encima, ponerEncima] = useState(false);
  usarArrastreDeFicheros({
    entrar: () => ponerEncima(true),
    acabar: () => ponerEncima(false),
    admitir: () => true,
    soltar([testigo, ...otros]) {
      if (testigo === undefined) return;
      if (otros.length > 0) AlmacenDeAvisos.getState().mostrar("Suelta un solo fichero.", "error");
      else alSoltar(testigo);
    },
  });
  return (
    <div
      ref={ref}
      tabIndex={-1}
      data-foco-tecnico
      data-suelta-entera
      className={unir(estilos.cuerpo, encima && estilos.encima)}
    >
      {children}
    </div>
  );
}

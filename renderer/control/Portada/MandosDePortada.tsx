import type { ReactNode, RefObject } from "react";
import { AlmacenDelAspecto, Boton, unir } from "../../kit/index.ts";
import estilos from "./MandosDePortada.module.css";

interface Props {
  readonly boton: RefObject<HTMLButtonElement | null>;
  readonly idDelPanel: string;
  readonly abierto: boolean;
  /** Sin esto, «Editar portada» sólo se ve con el ratón encima de la portada o con el foco. */
  readonly aLaVista: boolean;
  readonly alEditar: () => void;
  readonly children: ReactNode;
}

/** Lo que se puede hacer con la portada. La primera vez, una pista dice que se puede. */
export function MandosDePortada({ boton, idDelPanel, abierto, aLaVista, alEditar, children }: Props) {
  const pista = AlmacenDelAspecto(({ aspecto }) => aspecto.pista_portada_vista !== "1");
  const entendida = () => {
    darPorVistaLaPista();
    boton.current?.focus(); // el botón pulsado desaparece
  };
  return (
    <div className={estilos.mandos} data-con-pista={pista || undefined}>
      {pista && (
        <p className={estilos.pista}>
          Pulsa la portada para cambiarla.
          <Boton
            variante="fantasma"
            tamano="sm"
            icono="cruz"
            aria-label="Entendido, no volver a enseñarlo"
            title="Entendido, no volver a enseñarlo"
            onClick={entendida}
          />
        </p>
      )}
      <Boton
        ref={boton}
        variante="fantasma"
        tamano="sm"
        icono="lapiz"
        aria-expanded={abierto}
        aria-controls={abierto ? idDelPanel : undefined}
        className={unir(estilos.editar, (pista || aLaVista) && estilos.aLaVista)}
        onClick={alEditar}
      >
        Editar portada
      </Boton>
      {children}
    </div>
  );
}

export function darPorVistaLaPista(): void {
  const { aspecto, ponerAspecto } = AlmacenDelAspecto.getState();
  if (aspecto.pista_portada_vista !== "1") void ponerAspecto("pista_portada_vista", "1");
}

import { useState } from "react";
import type { Hito, VistaDelRumbo } from "../../../bridge/contrato/rumbo.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, type PropsDeBoton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { EstadoDeParada } from "./EstadoDeParada.tsx";
import { contarMeses, decirDeDondeSale } from "./frasesDelRumbo.ts";
import estilos from "./Rumbo.module.css";

interface Props {
  readonly parada: Hito;
  readonly cursoAbierto: VistaDelRumbo["cursoAbierto"];
  readonly alCambiar: () => void;
}

/** Lo que se ve al pulsar una parada. */
export function FichaDeParada({ parada, cursoAbierto, alCambiar }: Props) {
  const { id, estado, que, ademas, meses, fuente, estudio_id } = parada;
  const [haciendo, ponerHaciendo] = useState<string | null>(null);

  const probar = async (rotulo: string, hacer: () => Promise<void>) => {
    ponerHaciendo(rotulo);
    const hecho = await hacerConAviso(hacer);
    ponerHaciendo(null);
    if (hecho) alCambiar();
  };
  const accion = (rotulo: string, hacer: () => Promise<void>, comoEs: PropsDeBoton = {}) => (
    <Boton
      tamano="sm"
      {...comoEs}
      cargando={haciendo === rotulo}
      disabled={haciendo !== null && haciendo !== rotulo}
      onClick={() => void probar(rotulo, hacer)}
    >
      {rotulo}
    </Boton>
  );
  const marcar = (nuevo: Hito["estado"]) => () => orvela.rumbo.hitoEditar({ id, estado: nuevo });
  const enlazar = (curso: number | null) => () => orvela.rumbo.hitoEnlazar({ id, estudio_id: curso });

  return (
    <div className={estilos.cuerpo}>
      <div className={`fila ${estilos.conNombres}`}>
        <EstadoDeParada parada={parada} />
      </div>
      {que && <p>{que}</p>}
      {ademas && <p className={estilos.ojo}>{ademas}</p>}
      <p className="nota">
        Dura {contarMeses(meses)}. {decirDeDondeSale(fuente)}
      </p>
      {cursoAbierto && estado !== "hecho" && (
        <div className={estilos.marco}>
          {estudio_id === cursoAbierto.id ? (
            <>
              <p>
                Enlazada con «{cursoAbierto.nombre}». Cuando cierres el curso se marcará sola, con su fecha y su nota.
              </p>
              {accion("Soltar", enlazar(null), { variante: "fantasma", aRas: "principio" })}
            </>
          ) : (
            <>
              <p>
                Sin enlazar. Si esta parada es lo que estás dando en «{cursoAbierto.nombre}», enlázalos y se marcará
                sola al cerrar el curso.
              </p>
              {accion("Enlazar con este curso", enlazar(cursoAbierto.id))}
            </>
          )}
        </div>
      )}
      <div className={`fila ${estilos.conNombres}`}>
        {estado === "hecho"
          ? accion("No, todavía no", marcar("pendiente"), { variante: "fantasma" })
          : accion("Ya está hecha", marcar("hecho"), { variante: "primario" })}
        {estado === "descartado" && accion("Devolverla al recorrido", marcar("pendiente"), { variante: "fantasma" })}
        {(estado === "pendiente" || estado === "en curso") &&
          accion("Esta no la voy a hacer", marcar("descartado"), { variante: "fantasma" })}
      </div>
    </div>
  );
}

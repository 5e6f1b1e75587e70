/*
 * Puts a confirmation step between estimating a forecast and running it. The estimate decides
 * which sentences appear, and the state of the AI decides whether the run button exists at all.
 * Both answers go back to the parent through callbacks, so nothing is requested or remembered
 * here.
 */
import type { EstimacionDePrevision } from "../../../bridge/contrato/prevision.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { FaltaLaInteligencia, type Inteligencia } from "../../piezas/redaccion/index.ts";
import { decirDeQueSale, decirLoQueCuesta, decirQueQuedaFuera, hayDeDondeSacarla } from "./frasesDeLaPrevision.ts";
import estilos from "./LoQueVaACaer.module.css";

interface Props {
  readonly estimacion: EstimacionDePrevision;
  readonly inteligencia: Inteligencia;
  readonly sePuede: boolean;
  readonly alHacerla: () => void;
  readonly alDejarlo: () => void;
}

/** De cuánto material sale, a quién se manda y lo que cuesta, antes de decir que sí. */
export function AntesDeHacerla({ estimacion, inteligencia, sePuede, alHacerla, alDejarlo }: Props) {
  const proveedor = AlmacenDelProveedorDeIA();
  // An estimate with no files and no notices still opens the box: the first sentence gives the
  // reason, the cost is left out and the run button is disabled, but leaving stays possible.
  const hayMaterial = hayDeDondeSacarla(estimacion);
  return (
    <div role="group" aria-label="Hacer la previsión" className={`columna-12 ${estilos.antes}`}>
      <p>{decirDeQueSale(estimacion)}</p>
      {estimacion.recortado && <p>{decirQueQuedaFuera(estimacion)}</p>}
      {hayMaterial && sePuede && <p>{decirLoQueCuesta(estimacion.centimos, proveedor)}</p>}
      {hayMaterial && <FaltaLaInteligencia inteligencia={inteligencia} para="hacer la previsión" />}
      <div className="fila">
        {sePuede && (
          <Boton variante="primario" tamano="sm" disabled={!hayMaterial} onClick={alHacerla}>
            Hacerla
          </Boton>
        )}
        <Boton variante="fantasma" tamano="sm" onClick={alDejarlo}>
          Dejarlo
        </Boton>
      </div>
    </div>
  );
}

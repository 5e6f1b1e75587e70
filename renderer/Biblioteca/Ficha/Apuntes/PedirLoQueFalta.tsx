import type { EstimacionDeApuntes } from "../../../../bridge/contrato/apuntes.ts";
import { AlmacenDelProveedorDeIA } from "../../../almacenes/index.ts";
import { Boton } from "../../../kit/index.ts";
import estilos from "./apuntes.module.css";
import { decirLoQueFalta } from "./frasesDeApuntes.ts";

interface Props {
  readonly estimacion: EstimacionDeApuntes | null;
  readonly alPedir: () => void;
}

/** De unos apuntes que se quedaron a medias se paga sólo lo que falta. */
export function PedirLoQueFalta({ estimacion, alPedir }: Props) {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  if (!estimacion?.faltan) return null;
  return (
    <div className={`fila ${estilos.renglon}`}>
      <Boton variante="primario" tamano="sm" icono="hoja" onClick={alPedir}>
        Pedir lo que falta
      </Boton>
      <p className={estilos.nota}>{decirLoQueFalta(estimacion, { nombre, esLocal })}</p>
    </div>
  );
}

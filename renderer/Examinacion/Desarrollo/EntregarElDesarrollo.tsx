import type { EstimacionDeEntrega } from "../../../bridge/contrato/desarrollo.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { Boton, Dialogo } from "../../kit/index.ts";
import { describirEntrega } from "./textosDeDesarrollo.ts";

interface Props {
  readonly abierto: boolean;
  readonly estimacion: EstimacionDeEntrega | null;
  readonly preguntas: number;
  readonly alCerrar: () => void;
  readonly alEntregar: () => void;
}

export function EntregarElDesarrollo({ abierto, estimacion, preguntas, alCerrar, alEntregar }: Props) {
  const nombre = AlmacenDelProveedorDeIA((proveedor) => proveedor.nombre);
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  return (
    <Dialogo
      abierto={abierto}
      ancho="sm"
      titulo="Entregar para corregir"
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Seguir escribiendo
          </Boton>
          <Boton variante="primario" onClick={alEntregar}>
            Entregar
          </Boton>
        </>
      }
    >
      <p>{estimacion && describirEntrega(estimacion, preguntas, { nombre, esLocal })}</p>
    </Dialogo>
  );
}

import type { EstimacionDeEntrega } from "../../../bridge/contrato/desarrollo.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { DialogoDeConfirmar } from "../DialogoDeConfirmar.tsx";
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
    <DialogoDeConfirmar
      abierto={abierto}
      titulo="Entregar para corregir"
      volver="Seguir escribiendo"
      boton="Entregar"
      alCerrar={alCerrar}
      alConfirmar={alEntregar}
    >
      <p>{estimacion && describirEntrega(estimacion, preguntas, { nombre, esLocal })}</p>
    </DialogoDeConfirmar>
  );
}

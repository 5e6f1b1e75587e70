import type { EstimacionDeApuntes } from "../../../../bridge/contrato/apuntes.ts";
import { describirCoste } from "../../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../../almacenes/index.ts";
import { Boton, Dialogo } from "../../../kit/index.ts";

interface Props {
  readonly abierto: boolean;
  /** Los de ahora los ha editado el estudiante. */
  readonly sonTuyos: boolean;
  readonly estimacion: EstimacionDeApuntes | null;
  readonly alCerrar: () => void;
  readonly alRehacer: () => void;
}

export function RehacerApuntes({ abierto, sonTuyos, estimacion, alCerrar, alRehacer }: Props) {
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  const rehacer = () => {
    alCerrar();
    alRehacer();
  };
  return (
    <Dialogo
      abierto={abierto}
      ancho="sm"
      titulo={sonTuyos ? "Escribir unos apuntes nuevos" : "Rehacer los apuntes"}
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Dejarlo
          </Boton>
          <Boton variante="primario" onClick={rehacer}>
            {sonTuyos ? "Escribirlos al lado" : "Rehacerlos"}
          </Boton>
        </>
      }
    >
      <p>
        {sonTuyos
          ? "Estos apuntes los has editado tú, así que no se tocan: los nuevos se escriben AL LADO y los vas a ver los dos en la lista. Los tuyos siguen siendo los de ahora."
          : "Se escriben unos apuntes nuevos y los de ahora pasan a ser la versión anterior: no se borran, se siguen pudiendo abrir desde los nuevos."}
        {estimacion && ` ${describirCoste(estimacion.centimos, esLocal)}`}
      </p>
    </Dialogo>
  );
}

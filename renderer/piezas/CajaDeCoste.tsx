import type { ReactNode } from "react";
import type { CosteDeFuncion } from "../../bridge/contrato/modulos.ts";
import type { FuncionIa } from "../../comun/inteligencia/funciones.ts";
import { fraseDeCostePrevisto } from "../../comun/texto/numeros.ts";
import { enMinuscula } from "../../comun/texto/textos.ts";
import { AlmacenDelProveedorDeIA } from "../almacenes/index.ts";
import { Boton } from "../kit/index.ts";
import { AvisoDeModoDegradado } from "./AvisoDeModoDegradado.tsx";
import { usarFocoPerdido } from "./usarSitio.ts";
import estilos from "./CajaDeCoste.module.css";

interface Props {
  readonly coste: CosteDeFuncion;
  readonly funcion: FuncionIa;
  readonly ocupado: boolean;
  readonly alPedirlo: () => void;
  /** Otros botones, junto a «Pedirlo». */
  readonly children?: ReactNode;
}

/** Lo que costaría pedir algo a la inteligencia y lo que saldría del ordenador. Hasta que se pulsa, no sale nada. */
export function CajaDeCoste({ coste, funcion, ocupado, alPedirlo, children }: Props) {
  const caja = usarFocoPerdido<HTMLDivElement>();
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  return (
    <div ref={caja} tabIndex={-1} data-foco-tecnico className={estilos.caja}>
      <p role="status">
        {fraseDeCostePrevisto(coste.centimos)} {esLocal ? "Se lee en tu propio ordenador" : "Sale"}:{" "}
        {enMinuscula(coste.queSale)}
      </p>
      {coste.bloqueada !== null && <p className={estilos.bloqueada}>{coste.bloqueada}</p>}
      <AvisoDeModoDegradado funcion={funcion} />
      <div className="fila">
        <Boton
          variante="primario"
          tamano="sm"
          icono="orvela"
          cargando={ocupado}
          disabled={coste.bloqueada !== null}
          onClick={alPedirlo}
        >
          Pedirlo
        </Boton>
        {children}
      </div>
    </div>
  );
}

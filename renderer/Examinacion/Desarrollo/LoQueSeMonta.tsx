import type { EstimacionDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { AvisoDeModoDegradado } from "../../piezas/index.ts";
import { FaltaLaInteligencia, usarInteligencia } from "../../piezas/redaccion/index.ts";
import estilos from "./NuevoDesarrollo.module.css";
import {
  describirFaltasAlMontar,
  describirLoQueCuestaMontarlo,
  describirMaterial,
  explicarQueNoLlega,
} from "./textosDeDesarrollo.ts";

interface Props {
  readonly estimacion: EstimacionDeDesarrollo;
  readonly impedido: boolean;
  readonly montando: boolean;
  readonly alMontar: () => void;
}

/** Uno que luego no se pudiera corregir no serviría de nada. */
const LO_QUE_HACE_FALTA = ["examen_desarrollo", "corregir_desarrollo"] as const;

/** De qué saldría el examen, con qué formato y por cuánto: todo lo que hay que saber antes de pedirlo. */
export function LoQueSeMonta({ estimacion, impedido, montando, alMontar }: Props) {
  const nombre = AlmacenDelProveedorDeIA((proveedor) => proveedor.nombre);
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  const inteligencia = usarInteligencia(LO_QUE_HACE_FALTA);
  if (!estimacion.llega) return <p>{explicarQueNoLlega(estimacion)}</p>;
  return (
    <div className={estilos.loQueSeMonta}>
      <p>{describirMaterial(estimacion)}</p>
      {estimacion.oficial ? <FormatoOficial {...estimacion.oficial} /> : <p>{estimacion.generico}</p>}
      <p>{describirFaltasAlMontar(estimacion)}</p>
      <FaltaLaInteligencia inteligencia={inteligencia} para="montar un examen de desarrollo" />
      {inteligencia.estado === "lista" && (
        <>
          <p>{describirLoQueCuestaMontarlo(estimacion.centimos, { nombre, esLocal })}</p>
          <AvisoDeModoDegradado funcion="examen_desarrollo" refresco={montando} />
          <div className={estilos.montarlo}>
            <Boton variante="primario" icono="lapiz" disabled={impedido} cargando={montando} onClick={alMontar}>
              Montarlo
            </Boton>
            <p role="status">{montando && "Escribiendo las preguntas y su plantilla de corrección. Tarda un poco."}</p>
          </div>
        </>
      )}
    </div>
  );
}

const FormatoOficial = ({ nombre, verificado_en, formato }: NonNullable<EstimacionDeDesarrollo["oficial"]>) => (
  <>
    <p>
      Con el formato de «{nombre}»
      {verificado_en
        ? `, comprobado contra su fuente el ${formatearFechaCorta(verificado_en)}.`
        : ", que no está comprobado contra una fuente oficial."}
    </p>
    <details>
      <summary>Qué dice ese formato</summary>
      <p className={estilos.formato}>{formato}</p>
    </details>
  </>
);

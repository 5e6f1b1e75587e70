import { useId } from "react";
import type { Titulacion } from "../../../bridge/contrato/catalogo.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import estilos from "./BuscaTuTitulacion.module.css";

interface Props {
  readonly titulacion: Titulacion;
  readonly abierta: boolean;
  readonly poniendo: boolean;
  readonly alPulsar: () => void;
  readonly alPonerla: () => void;
}

export function UnaTitulacion({ titulacion, abierta, poniendo, alPulsar, alPonerla }: Props) {
  const { nombre, curso, grupo, detalle, asignaturas = [] } = titulacion;
  const id = useId();
  return (
    <li className={estilos.titulacion}>
      <button type="button" aria-expanded={abierta} aria-controls={id} className={estilos.cabecera} onClick={alPulsar}>
        <span className={estilos.nombre}>
          {nombre}
          {curso && <span className={estilos.curso}>{curso}</span>}
        </span>
        <Insignia>{grupo}</Insignia>
        {detalle === "completa" ? (
          <Insignia tono="acento">{contar(asignaturas.length, "asignatura", "asignaturas")}</Insignia>
        ) : (
          <Insignia>Sólo el nombre</Insignia>
        )}
      </button>
      <div id={id} className={estilos.loQueTrae} hidden={!abierta}>
        {abierta && <LoQueTrae titulacion={titulacion} poniendo={poniendo} alPonerla={alPonerla} />}
      </div>
    </li>
  );
}

function LoQueTrae({ titulacion, poniendo, alPonerla }: Pick<Props, "titulacion" | "poniendo" | "alPonerla">) {
  const { asignaturas, aviso, fuente, detalle } = titulacion;
  return (
    <>
      {asignaturas && <p className={estilos.asignaturas}>{asignaturas.join(" · ")}</p>}
      <p>{aviso}</p>
      <p className="nota">
        {fuente
          ? `Comprobado contra ${new URL(fuente).hostname}.`
          : "El nombre es el oficial. Lo demás lo fija tu centro o tu convocatoria."}
      </p>
      {detalle === "completa" ? (
        <Boton variante="primario" cargando={poniendo} onClick={alPonerla}>
          Ponerme esto
        </Boton>
      ) : (
        <p>De esta sólo está el nombre: las asignaturas las añades tú, más abajo.</p>
      )}
    </>
  );
}

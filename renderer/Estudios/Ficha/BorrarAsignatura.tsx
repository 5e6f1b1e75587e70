import { useCallback, useState } from "react";
import type { Asignatura, DependenciasDeAsignatura } from "../../../bridge/contrato/asignaturas.ts";
import { contar } from "../../../comun/textos.ts";
import { hacerConAviso, pedirConAviso } from "../../almacenes/index.ts";
import { Boton, Dialogo, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./BorrarAsignatura.module.css";

interface Props {
  readonly abierto: boolean;
  readonly asignatura: Asignatura;
  readonly alCerrar: () => void;
  readonly alBorrar: () => unknown;
}

export function BorrarAsignatura({ abierto, asignatura, alCerrar, alBorrar }: Props) {
  const { id, nombre } = asignatura;
  const contarlo = useCallback(() => pedirConAviso(() => orvela.asignaturas.dependencias(id)), [id]);
  const { datos: cuelga } = usarLectura(abierto ? contarlo : null);
  const [borrando, ponerBorrando] = useState(false);

  const borrar = async () => {
    if (borrando) return;
    ponerBorrando(true);
    const hecho = await hacerConAviso(() => orvela.asignaturas.eliminar(id), `${nombre} ya no está en el curso.`);
    ponerBorrando(false);
    if (!hecho) return;
    alCerrar();
    await alBorrar();
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo={`Borrar ${nombre}`}
      descripcion="Desde aquí no se puede deshacer."
      ancho="sm"
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Dejarlo
          </Boton>
          <Boton variante="peligro" icono="papelera" cargando={borrando} onClick={() => void borrar()}>
            Borrar la asignatura
          </Boton>
        </>
      }
    >
      <div className={estilos.cuerpo}>
        <p>Se borra la asignatura y su temario{cuelga && ` (${contar(cuelga.temas, "tema", "temas")})`}.</p>
        {cuelga && <LoQueSeQueda {...cuelga} />}
      </div>
    </Dialogo>
  );
}

const LoQueSeQueda = ({ apuntes, preguntas, examenes }: DependenciasDeAsignatura) =>
  apuntes + preguntas + examenes > 0 && (
    <p className={estilos.seQueda}>
      Lo que ya está hecho no se pierde: {contar(apuntes, "apunte", "apuntes")},{" "}
      {contar(preguntas, "pregunta", "preguntas")} y {contar(examenes, "examen", "exámenes")} se quedan guardados, con
      el nombre de la asignatura congelado.
    </p>
  );

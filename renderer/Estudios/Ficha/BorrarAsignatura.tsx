import { useCallback } from "react";
import type { Asignatura, DependenciasDeAsignatura } from "../../../bridge/contrato/asignaturas.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { hacerConAviso, pedirConAviso } from "../../almacenes/index.ts";
import { DialogoDeBorrar, usarLectura } from "../../kit/index.ts";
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

  const borrar = () => hacerConAviso(() => orvela.asignaturas.eliminar(id), `${nombre} ya no está en el curso.`);

  return (
    <DialogoDeBorrar
      abierto={abierto}
      titulo={`Borrar ${nombre}`}
      vaALaPapelera
      boton="Borrar la asignatura"
      borrar={borrar}
      alBorrar={alBorrar}
      alCerrar={alCerrar}
    >
      <p>Se borra la asignatura y su temario{cuelga && ` (${contar(cuelga.temas, "tema", "temas")})`}.</p>
      {cuelga && <LoQueSeQueda {...cuelga} />}
    </DialogoDeBorrar>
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

import { useState } from "react";
import type { Examen } from "../../../../bridge/contrato/examenes.ts";
import { notasEnLaGrafica } from "../../../../comun/examen/limites.ts";
import { AlmacenDeNavegacion } from "../../../almacenes/index.ts";
import { Boton, GraficaDeNotas, Losa, Vacio } from "../../../kit/index.ts";
import { sacarSerieDeNotas } from "../serieDeNotas.ts";
import estilos from "./Examenes.module.css";
import { describirLinea, describirSerie } from "./frasesDeLosExamenes.ts";
import { ListaDeExamenes } from "./ListaDeExamenes.tsx";

interface Props {
  /** El último primero. */
  readonly examenes: readonly Examen[];
  readonly soloLectura: boolean;
}

/** Los exámenes de la asignatura y cómo van sus notas. Se montan, se hacen y se corrigen en Examinación. */
export const ExamenesDeLaAsignatura = ({ examenes, soloLectura }: Props) =>
  examenes.length === 0 ? (
    <Losa>
      <Vacio
        icono="repaso"
        titulo="Los exámenes de la asignatura"
        ayuda="Los exámenes de esta asignatura, con su nota, su fecha y cómo evolucionan. Se montan y se hacen en Examinación."
        texto="Se montan y se hacen en Examinación. Aquí salen los de esta asignatura, con su nota, su fecha y cómo van."
        nota="Todavía no hay exámenes de esta asignatura"
        accion={
          !soloLectura && (
            <Boton icono="examinacion" onClick={() => AlmacenDeNavegacion.getState().ir("examinacion")}>
              Ir a Examinación
            </Boton>
          )
        }
      />
    </Losa>
  ) : (
    <div className="columna-24">
      <ComoEvolucionan examenes={examenes} />
      <ListaDeExamenes examenes={examenes} soloLectura={soloLectura} />
    </div>
  );

function ComoEvolucionan({ examenes }: Pick<Props, "examenes">) {
  const [conPracticas, sumarPracticas] = useState(false);
  const soloExamenes = sacarSerieDeNotas(examenes, true);
  const todas = sacarSerieDeNotas(examenes, false);
  const serie = conPracticas ? todas : soloExamenes;
  return (
    <Losa
      titulo="Cómo evolucionan tus notas"
      nivel={3}
      ayuda="Las notas de los exámenes corregidos de esta asignatura, de la más antigua a la más reciente, sobre 10; la raya discontinua marca el 5. De fábrica, sólo los de modo examen, que son los que cuentan para la nota probable."
      accion={
        todas.length > soloExamenes.length && (
          <Boton variante="fantasma" tamano="sm" activo={conPracticas} onClick={() => sumarPracticas(!conPracticas)}>
            {conPracticas ? "Sólo los de examen" : "Sumar las prácticas"}
          </Boton>
        )
      }
    >
      <p>{describirSerie(serie, conPracticas)}</p>
      {serie.length > 1 && <GraficaDeNotas notas={serie.slice(-notasEnLaGrafica)} />}
      {serie.length > 0 && <p className={estilos.nota}>{describirLinea(serie.length)}</p>}
    </Losa>
  );
}

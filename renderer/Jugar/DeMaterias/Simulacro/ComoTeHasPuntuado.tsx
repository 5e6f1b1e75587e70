/*
 * Shows the student how they marked themselves once the mock exam is over: the total, each
 * question with its badge, and sums by syllabus section. The rows are built once from the
 * questions and the points, and both the total and the section sums come from those same rows.
 * Unmarked questions are listed but stay out of the sums.
 */
import type { PreguntaReal } from "../../../../bridge/contrato/materias.ts";
import { IDENTIDAD } from "../../../../comun/identidad.ts";
import { nombreDeLaPregunta } from "../../../../comun/materias/procedencia.ts";
import { Insignia, type Tono } from "../../../kit/index.ts";
import { escribirPuntos } from "../../../piezas/prueba/index.ts";
import { SeAcabo } from "../../enJuego/SeAcabo.tsx";
import { type EstadoDePuntuacion, filasDelSimulacro, sumarPuntos, sumasPorApartado } from "./comoHaIdo.ts";

/**
 * Label first, badge tone second. The Record type demands an entry for every state, so a new one
 * has to be given its text here.
 */
const ESTADOS: Readonly<Record<EstadoDePuntuacion, readonly [string, Tono]>> = {
  entera: ["Lo sabes", "accion"],
  a_medias: ["A medias", "neutro"],
  fallada: ["Falla", "aviso"],
  sin_puntuar: ["Sin puntuar", "neutro"],
};

interface Props {
  readonly preguntas: readonly PreguntaReal[];
  readonly puntos: Readonly<Record<string, number>>;
  readonly alVolver: () => void;
}

export function ComoTeHasPuntuado({ preguntas, puntos, alVolver }: Props) {
  const filas = filasDelSimulacro(preguntas, puntos);
  return (
    <SeAcabo
      titulo="Cómo te has puntuado"
      pie={`Es tu puntuación, con la solución de cada pregunta. ${IDENTIDAD.nombre} no pone nota.`}
      alVolver={alVolver}
    >
      <p>{contarElTotal(sumarPuntos(filas))}</p>
      <ul className="columna-4">
        {filas.map(({ id, seccion, maximo, puntos: suyos, estado }) => (
          <li key={id}>
            {nombreDeLaPregunta(id)} · Apartado {seccion}: {suyos !== null && `${escribirPuntos(suyos)} `}de{" "}
            {escribirPuntos(maximo)} <Insignia tono={ESTADOS[estado][1]}>{ESTADOS[estado][0]}</Insignia>
          </li>
        ))}
      </ul>
      <div>
        <h3>Por apartado del temario</h3>
        <ul className="columna-4">
          {sumasPorApartado(filas).map((suma) => (
            <li key={suma.seccion}>
              Apartado {suma.seccion}: {contarElApartado(suma)}
            </li>
          ))}
        </ul>
      </div>
      <p className="nota">Lo que te has puntuado por debajo de la máxima ya está en tu repaso.</p>
    </SeAcabo>
  );
}

type Suma = ReturnType<typeof sumarPuntos>;

/**
 * Words the overall sum, where deCuanto is the maximum of the marked questions only. With 4
 * questions, 3 of them marked, 1.5 points and a maximum of 3, it says 1.5 out of 3 for 3 questions
 * and adds that the unmarked one does not count.
 */
function contarElTotal({ preguntas, puntuadas, suma, deCuanto }: Suma): string {
  // Leaves before the sums are used, since with nothing marked they would read as 0 out of 0.
  if (puntuadas === 0) return "No te has puntuado ninguna: este simulacro no dice nada todavía.";
  const de = deCuanto === 1 ? "1 punto" : `los ${escribirPuntos(deCuanto)} puntos`;
  const cuales = puntuadas === 1 ? "la única pregunta que has puntuado" : `las ${puntuadas} preguntas que has puntuado`;
  const faltan = puntuadas < preguntas ? " Las que no has puntuado no cuentan, ni como cero." : "";
  return `Lo que te has puesto tú: ${escribirPuntos(suma)} de ${de} de ${cuales}.${faltan}`;
}

/**
 * The same rule for one section. With 3 questions, 2 of them marked, and 0.5 out of 2, it ends in
 * "las 2 que has puntuado (de 3)"; the bracket goes away when all are marked.
 */
function contarElApartado({ preguntas, puntuadas, suma, deCuanto }: Suma): string {
  if (puntuadas === 0) return `${preguntas === 1 ? "una pregunta" : `${preguntas} preguntas`}, sin puntuar`;
  const cuales = puntuadas === 1 ? "la que has puntuado" : `las ${puntuadas} que has puntuado`;
  const de = puntuadas < preguntas ? ` (de ${preguntas})` : "";
  return `te has puesto ${escribirPuntos(suma)} de ${escribirPuntos(deCuanto)} en ${cuales}${de}`;
}

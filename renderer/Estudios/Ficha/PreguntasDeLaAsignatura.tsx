import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { BancoDePreguntas } from "../../Examinacion/Banco/BancoDePreguntas.tsx";
import { dejarExamen } from "../../Examinacion/dejarExamen.ts";
import { Boton, Esqueleto, FalloAlLeer, Vacio } from "../../kit/index.ts";
import estilos from "./PreguntasDeLaAsignatura.module.css";
import { usarExamenEnCurso } from "./usarExamenEnCurso.ts";

interface Props {
  readonly asignatura: Pick<Asignatura, "id" | "nombre">;
  readonly soloLectura: boolean;
  readonly cuantas: number;
  readonly alCambiar: () => unknown;
}

/** El banco de preguntas, sólo con las de esta asignatura. */
export const PreguntasDeLaAsignatura = ({ soloLectura, cuantas, ...props }: Props) =>
  soloLectura ? (
    <Vacio
      icono="examinacion"
      titulo="Las preguntas de la asignatura"
      ayudaDe="examinacion-banco"
      texto="El banco de preguntas es del curso abierto. Las de este curso siguen guardadas y se ven y se editan al reabrirlo."
      nota={
        cuantas === 0
          ? "Este curso se cerró sin preguntas de esta asignatura"
          : `${contar(cuantas, "pregunta guardada", "preguntas guardadas")} de esta asignatura`
      }
    />
  ) : (
    <BancoDeLaAsignatura {...props} />
  );

function BancoDeLaAsignatura({ asignatura: { id, nombre }, alCambiar }: Pick<Props, "asignatura" | "alCambiar">) {
  const { datos, fallo, recargar, releer } = usarExamenEnCurso(false);
  const { ir } = AlmacenDeNavegacion.getState();
  const dejar = async (examen: Examen) => {
    await dejarExamen(examen);
    await releer();
    await alCambiar();
  };

  if (fallo !== null) {
    return (
      <FalloAlLeer
        titulo="No se ha podido saber si tienes un examen a medias"
        texto={`${fallo} Hasta saberlo, el banco no se enseña: lleva las respuestas dentro.`}
        alReintentar={recargar}
      />
    );
  }
  if (!datos) return <Esqueleto alto={320} rotulo="Mirando si tienes un examen a medias" />;
  return (
    <>
      <div className={estilos.cabecera}>
        <p>
          Las preguntas de {nombre}, con su explicación y la frase del material de la que salen. Lo que editas aquí pasa
          a ser tuyo.
        </p>
        <Boton
          variante="fantasma"
          tamano="sm"
          icono="examinacion"
          aRas="principio"
          onClick={() => ir("examinacion", { banco: { asignaturaId: id, texto: "" } })}
        >
          Escribir más en Examinación
        </Boton>
      </div>
      <BancoDePreguntas
        enCurso={datos.examen}
        asignaturaFija={id}
        alSeguir={(examen) => ir("examinacion", { examen: examen.id })}
        alDejar={dejar}
        alCambiar={alCambiar}
      />
    </>
  );
}

import { useRef } from "react";
import type { FormatoOficialDeTest } from "../../../bridge/contrato/examenes.ts";
import type { ModeloDeExamen } from "../../../bridge/contrato/modelos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { BotonQuePregunta } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { comoModelo, type Eleccion } from "./eleccion.ts";
import estilos from "./MontarExamen.module.css";

interface Props {
  readonly eleccion: Eleccion;
  readonly cuantas: string;
  /** El nombre de la elegida. */
  readonly asignatura: string | null;
  readonly modelos: readonly ModeloDeExamen[];
  readonly formato: FormatoOficialDeTest | null;
  readonly alGuardar: () => void;
}

/** Quien sabe cómo será su examen lo dice una vez; después es el botón «Como el examen oficial». */
export function GuardarElDeVerdad({ eleccion, cuantas, asignatura, modelos, formato, alGuardar }: Props) {
  const { modo, comoElOficial, asignaturaId } = eleccion;
  const boton = useRef<HTMLButtonElement>(null);
  const queLaTocan = modelos.filter(({ asignatura_id: suya }) => suya === null || suya === asignaturaId);
  // En cada asignatura manda un solo modelo: el de un test taparía el de su examen escrito.
  const esEscrito = queLaTocan.some(({ formato }) => formato !== "test");
  if (modo !== "examen" || comoElOficial || esEscrito) return null;

  const deEsta = queLaTocan.filter(({ asignatura_id: suya }) => suya === asignaturaId);
  const ultimo = Math.max(...deEsta.map(({ id }) => id));
  const guardar = async () => {
    const modelo = comoModelo(eleccion, cuantas, formato);
    const nombre = asignatura === null ? "Mi examen" : `Mi examen de ${asignatura}`;
    const guardado = await hacerConAviso(
      () =>
        deEsta.length > 0
          ? orvela.modelos.editar({ id: ultimo, ...modelo })
          : orvela.modelos.crear({ asignatura_id: asignaturaId, nombre, ...modelo }),
      "Guardado. Desde ahora lo tienes en «Como el examen oficial».",
    );
    if (guardado) alGuardar();
  };
  const olvidar = async () => {
    boton.current?.focus(); // el de olvidar se va con lo que olvida
    if (await hacerConAviso(() => orvela.modelos.borrar(ultimo), "Olvidado.")) alGuardar();
  };
  return (
    <div className={estilos.grupo}>
      <div className="fila">
        <Boton ref={boton} icono="hoja" onClick={() => void guardar()}>
          Mi examen de verdad es así
        </Boton>
        {deEsta.length > 0 && (
          <BotonQuePregunta
            pregunta="¿Lo olvido? No va a la papelera."
            si="Sí, olvidarlo"
            alConfirmar={() => void olvidar()}
          >
            Olvidar el que guardé
          </BotonQuePregunta>
        )}
      </div>
      <p className="nota">
        Guarda {asignatura === null ? "para todo el curso" : `para ${asignatura}`} las preguntas, el tiempo y lo que
        resta cada fallo. La próxima vez lo pones con un botón.
      </p>
    </div>
  );
}

import type { FormatoOficialDeTest } from "../../../bridge/contrato/examenes.ts";
import { describirResta, PENALIZACIONES } from "../../../comun/examen/penalizaciones.ts";
import { Boton, CampoDeSeleccion } from "../../kit/index.ts";
import formularios from "../../piezas/formularios.module.css";
import type { Eleccion } from "./eleccion.ts";
import estilos from "./MontarExamen.module.css";

interface Props {
  readonly eleccion: Eleccion;
  readonly formato: FormatoOficialDeTest | null;
  readonly alCambiar: (cambios: Partial<Eleccion>) => void;
}

const FORMULAS = [
  { valor: "opciones", titulo: "Restan 1/(n−1) (de fábrica)" },
  { valor: "fija", titulo: "Restan una parte fija" },
  { valor: "ninguna", titulo: "No restan" },
];
const COMO_EL_OFICIAL = { valor: "oficial", titulo: "Como en el oficial" };

/** Lo que sólo tiene un examen: cuánto restan los fallos y si se puede volver atrás. */
export function ReglasDelExamen({ eleccion, formato, alCambiar }: Props) {
  const { modo, comoElOficial, formula, restaFija, sinVolver } = eleccion;
  if (modo !== "examen") return null;
  return (
    <>
      {!comoElOficial && (
        <div className={estilos.grupo}>
          <div className={formularios.pareja}>
            <CampoDeSeleccion
              etiqueta="Los fallos"
              opciones={formato || formula === "oficial" ? [...FORMULAS, COMO_EL_OFICIAL] : FORMULAS}
              value={formula}
              onChange={({ target }) => alCambiar({ formula: target.value as Eleccion["formula"] })}
            />
            {formula === "fija" && (
              <CampoDeSeleccion
                etiqueta="Cuánto resta cada fallo"
                opciones={PENALIZACIONES.map(({ valor, titulo }) => ({ valor: String(valor), titulo }))}
                value={restaFija}
                onChange={({ target }) => alCambiar({ restaFija: Number(target.value) })}
              />
            )}
          </div>
          <p className="nota">
            {formula === "oficial" ? formato?.penalizacion : describirResta(formula, restaFija)} Mira en tu convocatoria
            cuánto resta: si dice otra cosa, elígela aquí.
          </p>
        </div>
      )}
      <div className={estilos.grupo}>
        <div className="fila">
          <Boton icono="derecha" activo={sinVolver} onClick={() => alCambiar({ sinVolver: !sinVolver })}>
            Sin volver atrás
          </Boton>
        </div>
        <p className="nota">
          {sinVolver
            ? "Una pregunta cada vez y sólo hacia delante, como en los exámenes que no dejan volver: lo que contestes o dejes pasar ya no se cambia. Puedes cambiar de opción mientras sigas en esa pregunta."
            : "Puedes ir y volver entre las preguntas hasta entregar. Actívalo si tu examen no lo permite."}
        </p>
      </div>
    </>
  );
}

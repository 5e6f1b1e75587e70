/*
 * Shows the current level and the ceiling, and lets the person set the level and the goal by hand.
 * Both selectors take their value from the props and report each change at once, with no save
 * button, so the new choice settles when the parent passes updated data. A level that has not been
 * measured is null in the data and "SIN_PONER" in the selector.
 */
import type { EstadoDeNivel } from "../../../bridge/contrato/ingles.ts";
import { NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { CampoDeSeleccion, Cifra, Losa } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./Idioma.module.css";
import { decirDeDondeSale } from "./textosDelNivel.ts";

/**
 * A select needs a string value, so "SIN_PONER" stands in for null. It is also what `alPonerNivel`
 * receives when the person goes back to «No lo sé».
 */
type NivelElegido = NivelMcer | "SIN_PONER";

/**
 * Shared by both selectors. The current level adds the unknown option in front; the goal does not,
 * because `objetivo` always has a level.
 */
const niveles = NIVELES_MCER.map((nivel) => ({ valor: nivel, titulo: nivel }));

interface Props {
  readonly nivel: EstadoDeNivel;
  readonly objetivo: NivelMcer;
  readonly alPonerNivel: (nivel: NivelElegido) => Promise<void>;
  readonly alPonerObjetivo: (nivel: NivelMcer) => Promise<void>;
}

/**
 * The figure falls back to `supuesto` when nothing is measured, whereas the selector falls back to
 * "SIN_PONER": the first shows what is being used, the second what has been set. The casts on
 * `currentTarget.value` hold as long as the options come from `niveles` plus that one value.
 */
export const TuNivel = ({ nivel, objetivo, alPonerNivel, alPonerObjetivo }: Props) => (
  <Losa
    ancla="ajuste-nivel-ingles"
    titulo="Tu nivel"
    ayudaDe="nivel-ingles"
    pie="Se usa para no escribirte por encima. Un escalón por encima se aprende; tres se abandona."
  >
    <div className="columna-24">
      <div className={estilos.cifras}>
        <Cifra rotulo="Ahora" valor={nivel.medido ?? nivel.supuesto} pie={decirDeDondeSale(nivel)} />
        <Cifra rotulo="Techo" valor={nivel.techo} pie="Lo máximo que te escribe Orvela" />
      </div>
      {nivel.medido === null && (
        <p className={comunes.nota}>
          {nivel.supuesto === "B1"
            ? "Mientras no lo pongas se usa B1, que es donde está casi todo el que dio inglés en el instituto y no lo ha vuelto a tocar. Si pones un objetivo más bajo, se supone ése."
            : `Mientras no lo pongas se usa ${nivel.supuesto}, el objetivo que has puesto.`}{" "}
          Equivocarse hacia abajo cuesta un texto fácil; hacia arriba, que cierres el apunte.
        </p>
      )}
      <div className={estilos.campos}>
        <CampoDeSeleccion
          etiqueta="Dónde estás ahora"
          value={nivel.medido ?? "SIN_PONER"}
          opciones={[{ valor: "SIN_PONER", titulo: "No lo sé" }, ...niveles]}
          onChange={({ currentTarget }) => void alPonerNivel(currentTarget.value as NivelElegido)}
        />
        <CampoDeSeleccion
          etiqueta="Adónde quieres llegar"
          value={objetivo}
          opciones={niveles}
          onChange={({ currentTarget }) => void alPonerObjetivo(currentTarget.value as NivelMcer)}
        />
      </div>
    </div>
  </Losa>
);

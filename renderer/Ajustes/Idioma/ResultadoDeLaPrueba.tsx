/*
 * Lays out the result of a finished test: level, confidence, hits per area and what happens to the
 * level now. It derives nothing beyond the wording and formatting, and makes no requests.
 */
import type { ResultadoDeLaPruebaDeNivel } from "../../../bridge/contrato/ingles.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { Cifra } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./Idioma.module.css";
import { rotulosDeArea } from "./textosDelNivel.ts";

/**
 * Two flags choose the text. `porDebajoDeLaEscala` adds the explanation that A1 is a starting
 * point and not a measured level. `aplicado` separates a result that is already the level from one
 * that came out lower and awaits an answer in another panel. Areas are shown as hits over
 * questions, such as "3 / 4", because the number of questions can differ between them.
 */
export const ResultadoDeLaPrueba = ({ resultado }: { readonly resultado: ResultadoDeLaPruebaDeNivel }) => (
  <>
    <div className={estilos.cifras}>
      <Cifra
        rotulo="Tu nivel"
        valor={resultado.nivel}
        pie={`${resultado.rondas === 1 ? "Con una ronda" : `Con ${resultado.rondas} rondas`} de seis preguntas`}
      />
      <Cifra
        rotulo="Cuánto se fía"
        valor={formatearPorcentaje(resultado.confianza)}
        pie="Nunca del todo: son seis por escalón"
      />
    </div>
    {resultado.porDebajoDeLaEscala && (
      <p>
        Ni A1 salió limpio. A1 es el primer escalón del marco europeo y por debajo no hay ninguno: esto no dice que
        tengas un A1 justo, dice que se empieza por aquí.
      </p>
    )}
    <div className={estilos.cifras}>
      {resultado.areas.map(({ area, aciertos, preguntas }) => (
        <Cifra key={area} rotulo={rotulosDeArea[area]} valor={`${aciertos} / ${preguntas}`} />
      ))}
    </div>
    <p className={comunes.nota}>
      Mide lo que reconoces entre varias opciones. De cómo hablas y cómo escribes no dice nada.
    </p>
    <p>
      {resultado.aplicado
        ? "Ya es tu nivel: Orvela te escribirá hasta un escalón por encima y no más."
        : "Esto queda por debajo del nivel que tenías puesto, así que no se cambia solo. Lo tienes ahí abajo, en «Cómo va tu nivel», con las cifras y los dos botones."}
    </p>
  </>
);

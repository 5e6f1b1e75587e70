/*
 * Presents a proposal to lower the level and passes on the answer, true to accept and false to
 * stay. It keeps no state and changes no level itself: the parent applies the answer and decides
 * when the box goes away.
 */
import type { FilaDeNivel } from "../../../bridge/contrato/ingles.ts";
import type { NivelMcer } from "../../../comun/idioma.ts";
import { Boton } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import { motivoDeLaPropuesta } from "./textosDelNivel.ts";

interface Props {
  readonly propuesta: FilaDeNivel;
  /** En el que se queda si dice que no. */
  readonly nivelDeAhora: NivelMcer;
  /**
   * Disables both buttons while set, so a second, possibly opposite, answer cannot be clicked
   * while the first is under way.
   */
  readonly ocupado: boolean;
  readonly alResponder: (acepta: boolean) => void;
}

/**
 * The reason comes from `motivoDeLaPropuesta`, which has a fallback sentence, so the paragraph is
 * not left blank when the row carries no usable reason.
 */
export const PropuestaDeBajar = ({ propuesta, nivelDeAhora, ocupado, alResponder }: Props) => (
  <div role="group" aria-label="Propuesta de bajar de nivel" className={comunes.caja}>
    <p>
      <strong>Orvela propone bajar a {propuesta.nivel}, y no lo hace sola.</strong>
    </p>
    <p>{motivoDeLaPropuesta(propuesta)}</p>
    <p>
      Si dices que no, se queda en {nivelDeAhora} y no se vuelve a preguntar en un mes. Lo único que cambia es hasta
      dónde te escribe Orvela.
    </p>
    <div className="fila">
      <Boton disabled={ocupado} onClick={() => alResponder(true)}>
        Bajar a {propuesta.nivel}
      </Boton>
      <Boton variante="fantasma" disabled={ocupado} onClick={() => alResponder(false)}>
        Dejarlo como está
      </Boton>
    </div>
  </div>
);

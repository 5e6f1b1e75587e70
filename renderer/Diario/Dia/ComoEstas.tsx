import { type KeyboardEvent, useState } from "react";
import { ANIMOS, ENERGIAS } from "../animos.ts";
import { Boton, CampoDeTexto, Insignia, Losa } from "../../kit/index.ts";
import { Cara } from "../Cara.tsx";
import estilos from "./Dia.module.css";
import type { HojaDelDia } from "./hojaDelDia.ts";

const ETIQUETAS_COMO_MUCHO = 12;

interface Props {
  readonly hoja: HojaDelDia;
  readonly falloDeLasHoras: string | null;
  readonly guiada: string | null;
  readonly alCambiar: (cambio: Partial<HojaDelDia>) => void;
}

export const ComoEstas = ({ hoja, falloDeLasHoras, guiada, alCambiar }: Props) => (
  <Losa
    titulo="Cómo estás"
    ayuda="Ánimo, energía y horas de sueño del día. Todo opcional. Sirve para que tú veas después qué días te cundieron y por qué; la inteligencia no lo lee nunca."
    pie="Todo opcional. Se puede dejar en blanco siempre."
  >
    <div className="columna-16">
      <div className={estilos.escalas}>
        <EscalaDeCaras titulo="Ánimo" escala="animo" valor={hoja.animo} alElegir={(animo) => alCambiar({ animo })} />
        <EscalaDeCaras
          titulo="Energía"
          escala="energia"
          valor={hoja.energia}
          alElegir={(energia) => alCambiar({ energia })}
        />
        <div className={estilos.sueno}>
          <CampoDeTexto
            etiqueta="Horas de sueño"
            inputMode="decimal"
            error={falloDeLasHoras}
            autoComplete="off"
            value={hoja.sueno}
            onChange={({ target }) => alCambiar({ sueno: target.value.replace(/[^\d,.]/g, "").replace(",", ".") })}
          />
        </div>
      </div>
      <Etiquetas etiquetas={hoja.etiquetas} alCambiar={(etiquetas) => alCambiar({ etiquetas })} />
      {guiada && (
        <p className={estilos.guiada}>
          <Insignia>Salió de</Insignia> <em>{guiada}</em>
        </p>
      )}
    </div>
  </Losa>
);

interface PropsDeLaEscala {
  readonly titulo: string;
  readonly escala: "animo" | "energia";
  readonly valor: number | null;
  readonly alElegir: (valor: number | null) => void;
}

const EscalaDeCaras = ({ titulo, escala, valor, alElegir }: PropsDeLaEscala) => (
  <div role="group" aria-label={titulo}>
    <p className={estilos.rotulo} aria-hidden="true">
      {titulo}
    </p>
    <div className={estilos.caras}>
      {(escala === "animo" ? ANIMOS : ENERGIAS).map((una) => (
        <button
          key={una.valor}
          type="button"
          title={una.nombre}
          aria-label={una.nombre}
          aria-pressed={una.valor === valor}
          className={estilos.cara}
          onClick={() => alElegir(una.valor === valor ? null : una.valor)}
        >
          <Cara escala={escala} valor={una.valor} />
        </button>
      ))}
    </div>
  </div>
);

interface PropsDeEtiquetas {
  readonly etiquetas: readonly string[];
  readonly alCambiar: (etiquetas: readonly string[]) => void;
}

function Etiquetas({ etiquetas, alCambiar }: PropsDeEtiquetas) {
  const [nueva, ponerNueva] = useState("");
  const anadir = () => {
    const etiqueta = nueva.trim().toLowerCase();
    ponerNueva("");
    if (etiqueta === "" || etiquetas.includes(etiqueta) || etiquetas.length >= ETIQUETAS_COMO_MUCHO) return;
    alCambiar([...etiquetas, etiqueta]);
  };
  const alPulsarTecla = (suceso: KeyboardEvent) => {
    if ((suceso.key !== "Enter" && suceso.key !== ",") || suceso.nativeEvent.isComposing) return;
    suceso.preventDefault();
    anadir();
  };
  return (
    <div role="group" aria-label="Etiquetas">
      <p className={estilos.rotulo} aria-hidden="true">
        Etiquetas
      </p>
      <div className="fila">
        {etiquetas.map((etiqueta, i) => (
          <Boton
            key={`${etiqueta} ${i}`}
            tamano="sm"
            aria-label={`Quitar la etiqueta ${etiqueta}`}
            onClick={() => alCambiar(etiquetas.filter((_, puesto) => puesto !== i))}
          >
            {etiqueta} ·
          </Boton>
        ))}
        <div className={estilos.nuevaEtiqueta}>
          <CampoDeTexto
            etiqueta="Añadir una etiqueta"
            etiquetaOculta
            placeholder="Añadir"
            autoComplete="off"
            value={nueva}
            onChange={({ target }) => ponerNueva(target.value)}
            onKeyDown={alPulsarTecla}
            onBlur={anadir}
          />
        </div>
      </div>
    </div>
  );
}

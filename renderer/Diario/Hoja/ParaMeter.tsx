import { horaDelReloj } from "../../../comun/tiempo/fechas.ts";
import { useId, useState } from "react";
import { Boton, Pestanas } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { emojisQueSeVen } from "../emojisQueSeVen.ts";
import { GRUPOS_DE_EMOJIS } from "./emojis.ts";
import estilos from "./Hoja.module.css";

const PIEZAS = [
  { nombre: "Viñeta", muestra: "•", texto: () => "• " },
  { nombre: "Casilla", muestra: "☐", texto: () => "☐ " },
  { nombre: "Hecho", muestra: "☑", texto: () => "☑ " },
  { nombre: "Cita", muestra: "»", texto: () => "» " },
  { nombre: "Raya", muestra: "—", texto: () => "— " },
  { nombre: "Separador", muestra: "───", texto: () => `\n${"─".repeat(10)}\n` },
  { nombre: "La hora", muestra: "HH:MM", texto: () => `${horaDelReloj()} ` },
] as const;

interface Props {
  readonly alMeter: (texto: string) => void;
}

/** Lo que cuesta encontrar en el teclado. */
export function ParaMeter({ alMeter }: Props) {
  const [conEmojis, ponerConEmojis] = useState(false);
  const id = useId();
  return (
    <>
      <div className="fila">
        <Boton
          tamano="sm"
          aria-expanded={conEmojis}
          aria-controls={conEmojis ? id : undefined}
          onClick={() => ponerConEmojis(!conEmojis)}
        >
          {conEmojis ? "Cerrar los emojis" : "Emojis"}
        </Boton>
        {PIEZAS.map(({ nombre, muestra, texto }) => (
          <button
            key={nombre}
            type="button"
            title={nombre}
            aria-label={nombre}
            data-muestra={muestra}
            className={estilos.pieza}
            onClick={() => alMeter(texto())}
          />
        ))}
      </div>
      {conEmojis && <SelectorDeEmojis id={id} alMeter={alMeter} />}
    </>
  );
}

const ATAJO_DEL_SISTEMA = () =>
  orvela.entorno.teclaComando === "⌘" ? "Control + ⌘ + Espacio" : "tecla Windows y punto";

function SelectorDeEmojis({ id, alMeter }: Props & { readonly id: string }) {
  const [grupos] = useState(() =>
    GRUPOS_DE_EMOJIS.map(({ nombre, emojis }, i) => ({
      clave: `emojis-${i}`,
      titulo: nombre,
      emojis: emojisQueSeVen(emojis),
    })),
  );
  const [actual, ponerActual] = useState("emojis-0");
  return (
    <div id={id} className={estilos.emojis}>
      <Pestanas pestanas={grupos} actual={actual} alCambiar={ponerActual} etiqueta="Grupos de emojis" />
      <div role="tabpanel" id={`panel-${actual}`} aria-labelledby={`pest-${actual}`} className={estilos.grupo}>
        {grupos
          .find(({ clave }) => clave === actual)
          ?.emojis.map((emoji) => (
            <button
              key={emoji}
              type="button"
              aria-label={`Meter ${emoji}`}
              className={estilos.emoji}
              onClick={() => alMeter(emoji)}
            >
              {emoji}
            </button>
          ))}
      </div>
      <p className={estilos.nota}>
        Si te falta alguno, el selector del sistema ({ATAJO_DEL_SISTEMA()}) funciona aquí igual que en cualquier sitio.
      </p>
    </div>
  );
}

/*
 * Renders the four-way choice of how much English appears, as a radio group built from plain
 * buttons. The selected mode comes from the parent and is never stored here: a click or an arrow
 * key calls `alElegir`, and the mark moves once the parent passes a new `modo`. The keyboard
 * handler and the rendered list share one array, so the position of a button is also the position
 * of its mode.
 */
import { type KeyboardEvent, useRef } from "react";
import type { ModoDeIdioma } from "../../../comun/idioma.ts";
import { Insignia, Losa, unir } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./Idioma.module.css";

/**
 * The order matters twice: it is the order on screen and the index that `moverse` uses to turn a
 * focused button back into a mode.
 */
const modosDelDial: readonly { readonly valor: ModoDeIdioma; readonly titulo: string; readonly pie: string }[] = [
  {
    valor: "espanol",
    titulo: "Español",
    pie: "Todo en español. El inglés sólo existe si lo cursas como asignatura.",
  },
  {
    valor: "bilingue_suave",
    titulo: "Bilingüe suave",
    pie: "Orvela te contesta en español y añade en inglés los términos que vale la pena saber.",
  },
  {
    valor: "bilingue_real",
    titulo: "Bilingüe real",
    pie: "Orvela te explica en español y repite en inglés las ideas importantes.",
  },
  {
    valor: "english",
    titulo: "English",
    pie: "Orvela te contesta en inglés, con los términos del examen también en español.",
  },
];

/**
 * Down and Right advance, Up and Left go back. A key missing from this table yields undefined,
 * which `moverse` takes as not its business.
 */
const PASOS: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

interface Props {
  readonly modo: ModoDeIdioma;
  readonly alElegir: (modo: ModoDeIdioma) => Promise<void>;
}

export function CuantoIngles({ modo, alElegir }: Props) {
  const grupo = useRef<HTMLDivElement>(null);
  // Buttons bring no arrow-key behaviour of their own, so the group supplies it: focus moves and
  // the mode is chosen in the same step, as native radios do.
  const moverse = (suceso: KeyboardEvent) => {
    const paso = PASOS[suceso.key];
    if (paso === undefined) return;
    // Reached only for the arrows, so Tab, Space and Enter keep their normal effect while the
    // arrows no longer scroll the page.
    suceso.preventDefault();
    // Read from the DOM in document order. Another button inside the group that is not a mode
    // would shift the indexes against `modosDelDial`.
    const botones = [...(grupo.current?.querySelectorAll("button") ?? [])];
    const desde = botones.indexOf(document.activeElement as HTMLButtonElement);
    // Adding the length before the remainder keeps the index from going negative. With four
    // buttons, Up from the first gives (0 - 1 + 4) % 4 = 3, the last; Down from the last gives (3
    // + 1 + 4) % 4 = 0.
    const destino = (desde + paso + botones.length) % botones.length;
    botones[destino]?.focus();
    void alElegir(modosDelDial[destino]!.valor);
  };
  // The chosen button alone has tabIndex 0, so Tab enters the group at the current mode and the
  // arrows do the rest.
  return (
    <Losa
      ancla="ajuste-ingles"
      titulo="Cuánto inglés"
      ayudaDe="dial-idioma"
      pie="El inglés no es una sección aparte: atraviesa el programa. Esto decide cuánto asoma."
    >
      <div className={comunes.grupo}>
        {/* oxlint-disable-next-line jsx-a11y/interactive-supports-focus -- el foco lo llevan las opciones, una a una */}
        <div ref={grupo} role="radiogroup" aria-label="Cuánto inglés" className="columna-8" onKeyDown={moverse}>
          {modosDelDial.map(({ valor, titulo, pie }) => (
            <button
              key={valor}
              type="button"
              role="radio"
              aria-checked={valor === modo}
              tabIndex={valor === modo ? 0 : -1}
              className={unir(estilos.modo, valor === modo && estilos.puesto)}
              onClick={() => void alElegir(valor)}
            >
              <span className={estilos.titulo}>
                {titulo}
                {valor === modo && <Insignia tono="acento">Puesto</Insignia>}
              </span>
              <span className="nota">{pie}</span>
            </button>
          ))}
        </div>
        <p className={comunes.nota}>
          Ahora mismo el dial cambia cómo te contesta Orvela en la conversación. Los apuntes, las preguntas de examen y
          la aplicación siguen en español en los cuatro modos.
        </p>
      </div>
    </Losa>
  );
}

import { useEffect, useRef, useState } from "react";
import type { TrozoDeFormula } from "./analizar.ts";
import estilos from "./lectura.module.css";

type Dibujante = typeof import("./dibujarFormula.ts").dibujarFormula;

let dibujante: Dibujante | null = null;

/** Trae el dibujante. Hecho esto antes de pintar un texto, sus fórmulas salen dibujadas a la primera. */
export async function prepararFormulas(): Promise<void> {
  dibujante = (await import("./dibujarFormula.ts")).dibujarFormula;
}

/** Mientras llega el dibujante, y si la fórmula está mal escrita, se lee tal como se escribió. */
export function Formula({ tex, aparte, raw }: TrozoDeFormula) {
  const hueco = useRef<HTMLSpanElement>(null);
  const [dibujar, ponerDibujar] = useState(() => dibujante);
  const [dibujada, ponerDibujada] = useState(false);

  useEffect(() => {
    if (dibujar) return;
    let aqui = true;
    prepararFormulas().then(
      () => aqui && ponerDibujar(() => dibujante),
      () => {},
    );
    return () => {
      aqui = false;
    };
  }, [dibujar]);

  useEffect(() => {
    if (dibujar && hueco.current) ponerDibujada(dibujar(tex, hueco.current, aparte));
  }, [dibujar, tex, aparte]);

  return (
    <>
      <span ref={hueco} className={aparte ? estilos.formulaAparte : undefined} hidden={!dibujada} />
      {!dibujada && <code className={estilos.codigo}>{raw.trim()}</code>}
    </>
  );
}

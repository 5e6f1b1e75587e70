import { lineasDePaginaPdf } from "../../main/extraer/pdf/renglones/lineas.ts";
import type { TrozoDePdf } from "../../main/extraer/pdf/renglones/linea.ts";
import { cronometrarVarias, type Medida } from "./medida.ts";

const ROTULOS = 1000;

/** Lo que tarda en leerse un dibujo con el doble de rótulos y de rayas: cuatro veces más querría decir que se comparan todos con todos. */
export function* medir(): Generator<Medida> {
  const leer = (rotulos: number) => {
    const [trozos, rayas] = dibujar(rotulos);
    return cronometrarVarias(() => lineasDePaginaPdf(trozos, () => false, rayas));
  };
  yield {
    que: "leer una página con el doble de rótulos dibujados",
    valor: leer(2 * ROTULOS),
    referencia: leer(ROTULOS),
    unidad: "ms",
  };
}

function dibujar(rotulos: number) {
  const trozos = Array.from({ length: rotulos }, (_, i): TrozoDePdf => {
    const [columna, fila] = [i % 60, Math.floor(i / 60)];
    const sitio = [10 * columna, fila / 2 + (i % 7) / 10] as const;
    return { str: "ab"[i % 2]!, width: 2.5, transform: [5, 0, 0, 5, ...sitio], fontName: "" };
  });
  const rayas = Array.from({ length: Math.round(rotulos / 10) }, (_, i) => {
    const [x, abajo] = [(37 * i) % 300, (53.3 * i) % (rotulos / 130)];
    return { x, fin: x + 300, abajo, arriba: abajo + 0.4 };
  });
  return [trozos, rayas] as const;
}

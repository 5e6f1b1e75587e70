import { useEffect, useState } from "react";
import type { RespuestaDeConjugar, TablaDeConjugacion } from "../../bridge/contrato/verbos.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { limpiarError } from "../almacenes/index.ts";
import { trasUnaPausa } from "../piezas/index.ts";
import { orvela } from "../puente.ts";

/** Lo último que se sabe del verbo de una lengua. Con un mensaje, la tabla es la del verbo de antes. */
export interface Columna {
  readonly tabla?: TablaDeConjugacion;
  readonly personas?: RespuestaDeConjugar["personas"];
  readonly mensaje: string | null;
  /** Los verbos que se habrán querido escribir. */
  readonly quizas: readonly string[];
}
type Columnas = Partial<Readonly<Record<LenguaDeVerbos, Columna>>>;

/** Lo que se espera sin teclear: si no, se pediría una tabla por letra. */
const PAUSA = 300;

export function usarColumnas(
  lenguas: readonly LenguaDeVerbos[],
  verbos: Readonly<Record<LenguaDeVerbos, string>>,
): Columnas {
  const [columnas, ponerColumnas] = useState<Columnas>({});
  const cuales = lenguas.join(" ");
  useEffect(
    () =>
      trasUnaPausa(PAUSA, (sigue) => {
        const pedir = async (lengua: LenguaDeVerbos) => {
          const columna = await conjugar(lengua, verbos[lengua].trim());
          if (sigue()) ponerColumnas((antes) => ({ ...antes, [lengua]: { ...antes[lengua], ...columna } }));
        };
        for (const lengua of cuales.split(" ") as LenguaDeVerbos[]) if (verbos[lengua].trim()) void pedir(lengua);
      }),
    [cuales, verbos],
  );
  return columnas;
}

async function conjugar(lengua: LenguaDeVerbos, verbo: string): Promise<Columna> {
  try {
    const { resultado, personas, quizas } = await orvela.verbos.conjugar({ lengua, verbo });
    return resultado.ok
      ? { tabla: resultado.tabla, personas, quizas, mensaje: null }
      : { quizas, mensaje: resultado.motivo };
  } catch (fallo) {
    return { quizas: [], mensaje: limpiarError(fallo) };
  }
}

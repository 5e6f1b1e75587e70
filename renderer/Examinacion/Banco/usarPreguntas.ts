import { useCallback, useEffect, useState } from "react";
import type { PreguntaDelBanco } from "../../../bridge/contrato/preguntas.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import type { Apartado, Filtro } from "./usarFiltro.ts";

export interface LoLeido {
  /** Cambia cuando es la lista de otro filtro, y no la misma vuelta a leer. */
  readonly clave: string;
  readonly apartado: Apartado;
  /** Además del apartado se ha buscado algo: que no salga ninguna no quiere decir que no las haya. */
  readonly buscando: boolean;
  readonly preguntas: readonly PreguntaDelBanco[];
}

/** Sin ella, cada letra pediría una lista, y la última esperaría a que el núcleo acabara con todas las de antes. */
const ESPERA_TRAS_TECLEAR = 160;

/** Las preguntas que pasan el filtro. Las de antes se quedan hasta que llegan las nuevas, y también si no llegan. */
export function usarPreguntas({ texto, nivel, apartado, ...elegida }: Filtro, asignaturaFija: number | null) {
  const asignaturaId = asignaturaFija ?? elegida.asignaturaId;
  const buscado = usarTrasTeclear(texto.trim()) || null;
  const leer = useCallback(async (): Promise<LoLeido> => {
    const filtro = {
      asignaturaId,
      nivel,
      texto: buscado,
      soloCuarentena: apartado === "cuarentena",
      soloReportadas: apartado === "reportadas",
    };
    return {
      clave: JSON.stringify(filtro),
      apartado,
      buscando: buscado !== null || nivel !== null || asignaturaId !== asignaturaFija,
      preguntas: await orvela.preguntas.listar(filtro),
    };
  }, [asignaturaId, nivel, buscado, apartado, asignaturaFija]);
  const { datos, fallo, releer } = usarLectura(leer);

  const [leido, ponerLeido] = useState(datos);
  if (datos && datos !== leido) ponerLeido(datos);
  return { leido, fallo, releer };
}

function usarTrasTeclear(texto: string): string {
  const [asentado, asentar] = useState(texto);
  useEffect(() => {
    const espera = setTimeout(() => asentar(texto), ESPERA_TRAS_TECLEAR);
    return () => clearTimeout(espera);
  }, [texto]);
  return asentado;
}

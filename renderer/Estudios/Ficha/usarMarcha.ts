import { useEffect, useState } from "react";
import type { RespuestasDelTema } from "../../../bridge/contrato/asignaturas.ts";
import type { EstadisticaDeTema, Examen, TemarioDominado } from "../../../bridge/contrato/examenes.ts";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import { orvela } from "../../puente.ts";

/** Lo que las respuestas dicen del temario, por el número de cada tema. */
export interface Dominio {
  readonly temario: TemarioDominado;
  readonly respuestas: ReadonlyMap<number, RespuestasDelTema>;
  /** Nada en un curso cerrado. */
  readonly medidos: ReadonlyMap<number | null, EstadisticaDeTema> | null;
}

async function leerDominio(asignatura: number, soloLectura: boolean): Promise<Dominio> {
  const [temario, resumen, medidos] = await Promise.all([
    orvela.examenes.temarioDominado(asignatura),
    orvela.asignaturas.resumen(asignatura),
    soloLectura ? null : orvela.examenes.radar(),
  ]);
  return {
    temario,
    respuestas: new Map(resumen?.temario.map((tema) => [tema.tema_id, tema])),
    medidos: medidos && new Map(medidos.map((tema) => [tema.tema_id, tema])),
  };
}

interface LoLeido {
  readonly temas: readonly Tema[];
  readonly examenes: readonly Examen[];
}

/**
 * Hasta que no hay un examen corregido no se dice nada: sería reñir al estudiante por algo que aún no ha podido hacer.
 * Mientras se vuelve a leer se queda lo de antes, para que las filas no cambien de alto.
 */
export function usarDominio(asignatura: number, soloLectura: boolean, leido: LoLeido | null): Dominio | null {
  const [dominio, ponerDominio] = useState<Dominio | null>(null);
  const corregidos = leido?.examenes.filter(({ estado }) => estado === "corregido").length ?? 0;
  const temas = leido?.temas.map(({ id }) => id).join();

  useEffect(() => {
    let vigente = true;
    const poner = (leido: Dominio | null) => vigente && ponerDominio(leido);
    if (corregidos === 0) poner(null);
    else leerDominio(asignatura, soloLectura).then(poner, () => poner(null));
    return () => {
      vigente = false;
    };
  }, [asignatura, soloLectura, corregidos, temas]);

  return dominio;
}

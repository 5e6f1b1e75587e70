import { useCallback, useEffect, useState } from "react";
import type { RespuestasDelTema, SituacionDeAsignatura } from "../../bridge/contrato/asignaturas.ts";
import type { Examen } from "../../bridge/contrato/examenes.ts";
import type { EstadisticaDeTema, TemarioDominado } from "../../bridge/contrato/progreso.ts";
import type { Tema } from "../../bridge/contrato/temas.ts";
import { crearContadorDePeticiones } from "../almacenes/cargas.ts";
import { limpiarError } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

/** Lo que las respuestas dicen del temario, por el número de cada tema. */
export interface Dominio {
  readonly temario: TemarioDominado;
  /** Nada en un curso cerrado. */
  readonly medidos: ReadonlyMap<number | null, EstadisticaDeTema> | null;
}

/** Cómo va la asignatura. */
interface Marcha {
  readonly resumen: SituacionDeAsignatura | null;
  readonly fallo: string | null;
  /** Las respuestas y las tarjetas de cada tema. */
  readonly respuestas: ReadonlyMap<number, RespuestasDelTema>;
  /**
   * Hasta que no hay respuestas corregidas no se dice nada: sería reñir al estudiante por algo que aún no ha podido hacer.
   */
  readonly dominio: Dominio | null;
}

const SIN_LEER: Marcha = { resumen: null, fallo: null, respuestas: new Map(), dominio: null };

async function leerDominio(asignatura: number, soloLectura: boolean): Promise<Dominio> {
  const [temario, medidos] = await Promise.all([
    orvela.examenes.temarioDominado(asignatura),
    soloLectura ? null : orvela.examenes.radar(),
  ]);
  return { temario, medidos: medidos && new Map(medidos.map((tema) => [tema.tema_id, tema])) };
}

async function leerMarcha(asignatura: number, soloLectura: boolean): Promise<Marcha> {
  const resumen = await orvela.asignaturas.resumen(asignatura);
  if (resumen === null) return { ...SIN_LEER, fallo: "La asignatura ya no está." };
  // Las respuestas, y no sus exámenes: uno de todas las asignaturas no es de ninguna, pero habla de sus temas.
  const hayCorregidas = resumen.temario.some(({ respuestas }) => respuestas > 0);
  return {
    resumen,
    fallo: null,
    respuestas: new Map(resumen.temario.map((tema) => [tema.tema_id, tema])),
    dominio: hayCorregidas ? await leerDominio(asignatura, soloLectura).catch(() => null) : null,
  };
}

interface LoLeido {
  readonly temas: readonly Tema[];
  readonly examenes: readonly Examen[];
}

/**
 * Se lee cada vez que se abre una pestaña que lo enseña. Mientras llega se queda lo de antes, para que nada cambie de
 * alto, y también si falla.
 */
export function usarMarcha(asignatura: number, soloLectura: boolean, leido: LoLeido | null, pestana: string) {
  const [marcha, ponerMarcha] = useState(SIN_LEER);
  const [peticiones] = useState(crearContadorDePeticiones);

  const recargar = useCallback(async () => {
    const peticion = peticiones.empezar();
    ponerMarcha((antes) => ({ ...antes, fallo: null }));
    const nueva = await leerMarcha(asignatura, soloLectura).catch(limpiarError);
    if (!peticiones.manda(peticion)) return;
    ponerMarcha((antes) => (typeof nueva === "string" ? { ...antes, fallo: nueva } : nueva));
  }, [asignatura, soloLectura, peticiones]);

  const seEnsena = leido !== null && (pestana === "resumen" || pestana === "temario");
  const examenes = leido?.examenes.length;
  const temas = leido?.temas.map(({ id }) => id).join();
  useEffect(() => {
    if (seEnsena) void recargar();
    return () => void peticiones.empezar();
  }, [seEnsena, pestana, examenes, temas, recargar, peticiones]);

  return { ...marcha, recargar };
}

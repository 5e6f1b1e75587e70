import type { EstimacionDePrevision } from "../../../bridge/contrato/prevision.ts";
import {
  contarCaracteres,
  costeProbable,
  estimarCoste,
  type PeticionIa,
  respuestasPagadas,
  tokensDe,
} from "../../ia/index.ts";
import { sumar } from "../sumar.ts";
import { materialDePrevision } from "./materialDePrevision.ts";
import { peticionDePrevision } from "./peticionDePrevision.ts";
import { CARACTERES_POR_LLAMADA, LLAMADAS_MAXIMAS } from "./repartirEnLlamadas.ts";

/** Lo que suele escribir y pensar en cada llamada, en tokens. */
const SALIDA_HABITUAL = 6000;
const ENTRADA_DE_MAS = 2000;

const costeDeUnaLlamada = (peticion: PeticionIa): number =>
  costeProbable("esto_va_a_caer", tokensDe(contarCaracteres(peticion)) + ENTRADA_DE_MAS, SALIDA_HABITUAL);

/** De cuánto material saldría y lo que suele costar. Sin temario o sin material no falla: lo dice la pantalla. */
export function estimarPrevision(asignatura: number): EstimacionDePrevision {
  const material = materialDePrevision(asignatura);
  const { temas, avisos, reparto, fuentesTotal } = material;
  const peticiones = peticionDePrevision(material);
  const pagadas = respuestasPagadas("prevision", peticiones);
  return {
    fuentes: reparto.leidas.length,
    fuentesTotal,
    fuentesEnteras: reparto.enteras.size,
    fuera: fuentesTotal - reparto.leidas.length,
    avisos: avisos.length,
    caracteres: sumar([...reparto.lotes.flat(), ...avisos].map(({ texto }) => texto.length)),
    centimos: sumar(peticiones.filter((peticion) => !pagadas.has(peticion)).map(costeDeUnaLlamada)),
    temas: temas.length,
    recortado: reparto.recortado,
    llamadas: peticiones.length,
    llamadasPagadas: pagadas.size,
    llamadasMaximas: LLAMADAS_MAXIMAS,
    caracteresPorLlamada: CARACTERES_POR_LLAMADA,
  };
}

/** Lo más que puede costar cada llamada, en su orden; ninguna si no hay de qué hacerla. */
export function cotasDePrevision(asignatura: number): number[] {
  const material = materialDePrevision(asignatura);
  if (material.temas.length === 0) return [];
  return peticionDePrevision(material).map((peticion) => estimarCoste(peticion));
}

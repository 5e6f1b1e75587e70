import {
  LARGO_DE_LA_CITA,
  LARGO_DE_LA_EXPLICACION,
  LARGO_DE_LA_OPCION,
  LARGO_DEL_ENUNCIADO,
} from "../../../bridge/contrato/preguntas.ts";
import type { PreguntaTirada } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { NIVELES_BLOOM, type NivelBloom } from "../../../comun/examen/cuotaBloom.ts";
import { CITA_QUE_NO_ESTA, esCitaCorta } from "../../../comun/texto/citasLiterales.ts";
import {
  ENTERO,
  fichaCon,
  idDeLaLista,
  listaCon,
  listaDe,
  objetoDe,
  oNada,
  TEXTO,
  textoRecortado,
  unoDe,
} from "../../ia/index.ts";

export interface PreguntaEscrita {
  readonly enunciado: string;
  readonly opciones: readonly string[];
  /** Qué opción es la buena, desde 0. */
  readonly correcta: number;
  readonly explicacion: string;
  readonly cita_origen: string;
  readonly nivel_bloom: NivelBloom | null;
  readonly dificultad: number;
  readonly tema_id: number | null;
}

export const FORMA_DE_UNA_PREGUNTA = fichaCon({
  enunciado: TEXTO,
  opciones: listaCon(TEXTO),
  correcta: ENTERO,
  explicacion: TEXTO,
  cita_origen: TEXTO,
  nivel_bloom: unoDe(NIVELES_BLOOM),
  dificultad: ENTERO,
  tema_id: oNada(ENTERO),
});
export const FORMA_DE_LAS_PREGUNTAS = fichaCon({ preguntas: listaCon(FORMA_DE_UNA_PREGUNTA) });

/** Aquello de lo que puede hablar una pregunta. */
export interface OrigenDePreguntas {
  readonly tieneCita: (cita: string) => boolean;
  readonly temas: ReadonlySet<number>;
}

/** Una pregunta que no vale se tira, y se dice por qué. */
export function validarPregunta(elemento: unknown, origen: OrigenDePreguntas): PreguntaEscrita | PreguntaTirada {
  const { correcta, nivel_bloom, dificultad, tema_id, ...dados } = objetoDe(elemento);
  const pregunta = {
    enunciado: textoRecortado(dados["enunciado"], LARGO_DEL_ENUNCIADO),
    opciones: listaDe(dados["opciones"]).map((opcion) => textoRecortado(opcion, LARGO_DE_LA_OPCION)),
    explicacion: textoRecortado(dados["explicacion"], LARGO_DE_LA_EXPLICACION),
    cita_origen: textoRecortado(dados["cita_origen"], LARGO_DE_LA_CITA),
  };
  const tirar = (motivo: string): PreguntaTirada => ({ enunciado: pregunta.enunciado || "(sin enunciado)", motivo });

  if (pregunta.enunciado === "") return tirar("Vino sin enunciado.");
  // Quitar una opción vacía correría las demás de sitio, y la buena pasaría a ser otra.
  if (pregunta.opciones.length !== 4 || pregunta.opciones.includes("")) return tirar("No traía cuatro opciones.");
  if (new Set(pregunta.opciones.map((opcion) => opcion.toLowerCase())).size < 4) {
    return tirar("Dos de las opciones decían lo mismo.");
  }
  if (typeof correcta !== "number" || pregunta.opciones[correcta] === undefined) {
    return tirar("No decía cuál es la correcta.");
  }
  if (pregunta.explicacion === "") return tirar("Vino sin explicación, que es donde se aprende.");
  if (esCitaCorta(pregunta.cita_origen)) return tirar("Su cita es tan corta que podría ser de cualquier texto.");
  if (!origen.tieneCita(pregunta.cita_origen)) return tirar(CITA_QUE_NO_ESTA);
  const nivel = textoRecortado(nivel_bloom, 20).toLowerCase();
  return {
    ...pregunta,
    correcta,
    nivel_bloom: NIVELES_BLOOM.find((conocido) => conocido === nivel) ?? null,
    dificultad: Number.isFinite(dificultad) ? Math.min(5, Math.max(1, Math.round(Number(dificultad)))) : 3,
    tema_id: idDeLaLista(tema_id, origen.temas),
  };
}

export const esTirada = (pregunta: PreguntaEscrita | PreguntaTirada): pregunta is PreguntaTirada =>
  "motivo" in pregunta;

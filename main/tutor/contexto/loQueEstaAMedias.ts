import {
  desarrolloEnCurso,
  enunciadosDelDesarrolloEnCurso,
  hayExamenEnCurso,
  loQueSaleEnElExamen,
} from "../../examenes/index.ts";
import { hayInglesPendiente, inglesPendienteDelCurso } from "../../ingles/index.ts";
import { type LoQueSePregunta, pareceDeExamen } from "./pareceDeExamen.ts";

// Lo que el estudiante está contestando ahora mismo, y en lo que el tutor no le ayuda.

interface AvisosDeLoQueEstaAMedias {
  /** Lo que se le pide al modelo. */
  readonly guarda: string;
  /** Lo que se le dice a quien pregunta, antes de que pregunte. */
  readonly aviso: string;
  readonly rechazo: string;
}

const EXAMEN: AvisosDeLoQueEstaAMedias = {
  guarda:
    "Quien estudia tiene un examen a medias en este curso. No resuelvas ni des pistas sobre preguntas que puedan ser de ese examen: si lo parece, díselo y ofrécete a verlo cuando lo haya entregado.",
  aviso:
    "Tienes un examen a medias. Si pegas un enunciado del examen o sus opciones, se para antes de gastar; además se le pide a Orvela que no te ayude con el examen.",
  rechazo:
    "Eso parece una pregunta del examen que tienes a medias. Orvela no te ayuda con él hasta que lo entregues o lo dejes; no se ha mandado nada.",
};

const PRACTICA_EN_INGLES: AvisosDeLoQueEstaAMedias = {
  guarda:
    "Quien estudia tiene una práctica abierta con preguntas en inglés que todavía no ha comprobado. No resuelvas ni des pistas sobre preguntas que puedan ser de esa práctica: si lo parece, díselo y ofrécete a verlo cuando la haya terminado.",
  aviso:
    "Tienes una práctica con preguntas en inglés sin comprobar. Si pegas una de ellas o sus opciones, se para antes de gastar; además se le pide a Orvela que no te ayude con ellas.",
  rechazo:
    "Eso parece una pregunta de la práctica que tienes en inglés sin comprobar. Orvela no te ayuda con ella hasta que la compruebes o salgas de la práctica; no se ha mandado nada.",
};

export const hayExamenAMedias = (curso: number | null): boolean =>
  curso !== null && (hayExamenEnCurso(curso) || desarrolloEnCurso(curso) !== null);

export function avisosDeLoQueEstaAMedias(curso: number | null): AvisosDeLoQueEstaAMedias | null {
  if (curso === null) return null;
  if (hayExamenAMedias(curso)) return EXAMEN;
  return hayInglesPendiente(curso) ? PRACTICA_EN_INGLES : null;
}

/** Por qué no se manda una pregunta; nada si se puede. */
export function porQueNoSeManda(pregunta: string, curso: number | null): string | null {
  const avisos = avisosDeLoQueEstaAMedias(curso);
  return curso !== null && avisos && pareceDeExamen(pregunta, loQueEstaAMedias(curso)) ? avisos.rechazo : null;
}

function loQueEstaAMedias(curso: number): LoQueSePregunta {
  const [examen, ingles] = [loQueSaleEnElExamen(curso), inglesPendienteDelCurso(curso)];
  return {
    enunciados: [...examen.enunciados, ...enunciadosDelDesarrolloEnCurso(curso), ...ingles.enunciados],
    opciones: [...examen.opciones, ...ingles.opciones],
  };
}

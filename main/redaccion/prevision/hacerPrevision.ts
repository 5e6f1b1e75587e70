/*
 * Turns the material of one subject into a saved forecast by sending it to the model in
 * consecutive calls. The subject is marked as running, each request is answered from the responses
 * already paid for or by a new call, and each answer is parsed with its quotes checked before it
 * counts. When a later call fails, the answers read so far are still merged and saved as an
 * incomplete forecast. The order of requests matters throughout, because the number of answers
 * read is used to tell which batches of material were covered.
 */
import type { ExamenPrevisto } from "../../../bridge/contrato/prevision.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { sitioDeFuente } from "../../biblioteca/index.ts";
import { asignaturaDeCursoCerrado, cursoDeAsignatura } from "../../cursos/index.ts";
import {
  costeDelError,
  esParada,
  exigirInteligencia,
  exigirRespuestaEntera,
  guardarRespuestasPagadas,
  insistir,
  leerContestacion,
  llamarIa,
  olvidarRespuestasPagadas,
  respuestasPagadas,
} from "../../ia/index.ts";
import type { IrPorLaParte } from "../mientrasTanto.ts";
import { type ComprobarCita, comprobadorDeCitas } from "./comprobarCitas.ts";
import { juntarConceptos } from "./juntarConceptos.ts";
import { leerConceptos, type RespuestaLeida } from "./leerConceptos.ts";
import { type MaterialDePrevision, materialDePrevision } from "./materialDePrevision.ts";
import { peticionDePrevision } from "./peticionDePrevision.ts";
import { guardarPrevision, soltarCitas } from "./previsiones.ts";

interface ComoSePreve {
  /** El examen para el que se hace sola; sin él, la ha pedido el estudiante. */
  readonly sola?: ExamenPrevisto;
  /** Ocho si no se dice. */
  readonly llamadasMaximas?: number;
  /** Cuando salta, no se paga otra llamada ni se guarda nada. */
  readonly senal?: AbortSignal;
  /**
   * Told the 1-based position and the total before each request, including those answered from
   * responses already paid for.
   */
  readonly irPor?: IrPorLaParte;
}

/**
 * Held in module memory, so it only guards against two runs inside the same process. An id stays
 * here from the check in hacerPrevision until its finally block.
 */
const enMarcha = new Set<number>();
export const previsionEnMarcha = (asignatura: number): boolean => enMarcha.has(asignatura);

/** Busca en el material de una asignatura lo que va a caer en su examen. Devuelve el número de la previsión guardada. */
export async function hacerPrevision(asignatura: number, como: ComoSePreve = {}): Promise<number> {
  const material = materialDePrevision(asignatura, como.llamadasMaximas);
  exigirDeDondeSacarla(material);
  // No await separates this check from the add below, so two calls for the same subject cannot
  // both get past it.
  if (enMarcha.has(asignatura)) throw new ErrorDeUso(YA_SE_HACE);
  enMarcha.add(asignatura);
  try {
    // Runs inside the try so that, if it throws, the finally still releases the subject.
    exigirInteligencia();
    const lecturas = await leerMaterial(asignatura, material, como);
    // guardar is synchronous, so the subject stays marked as running until saving has finished or
    // thrown.
    return guardar(asignatura, material, lecturas, como.sola ?? null);
  } finally {
    enMarcha.delete(asignatura);
  }
}

export const YA_SE_HACE = "Ya se está haciendo la previsión de esta asignatura.";

function exigirDeDondeSacarla({ temas, avisos, reparto }: MaterialDePrevision): void {
  if (temas.length === 0) {
    throw new ErrorDeUso("Esta asignatura no tiene temario, y sin temario no hay temas que prever.");
  }
  // Notices alone are enough to go on: the run is refused only when there is neither a source to
  // read nor a notice.
  if (reparto.leidas.length === 0 && avisos.length === 0) {
    throw new ErrorDeUso(
      "No hay de dónde sacarlo: ni clases grabadas, ni documentos con texto, ni avisos del profesor en esta asignatura. Sin pruebas no se prevé nada.",
    );
  }
}

interface Lecturas {
  /**
   * One entry per request that succeeded, in request order. It can be shorter than previstas, but
   * has no gaps, because the loop stops at the first failure it tolerates.
   */
  readonly leidas: readonly RespuestaLeida[];
  readonly previstas: number;
  readonly modelo: string;
  /** También lo que costó la llamada que no valió. */
  readonly centimos: number;
}

/** Si falla una llamada, no se piden más y vale lo leído antes; si es la primera que se paga, no hay nada nuevo. */
async function leerMaterial(
  asignatura: number,
  material: MaterialDePrevision,
  { senal, irPor }: ComoSePreve,
): Promise<Lecturas> {
  const peticiones = peticionDePrevision(material);
  const temas = new Set(material.temas.map(({ id }) => id));
  const comprobar = comprobadorDeCitas([...material.reparto.leidas, ...material.avisos]);
  const pagadas = respuestasPagadas("prevision", peticiones);
  // Taken before the loop because pagadas grows as answers arrive, and the catch needs the
  // starting count.
  const yaPagadas = pagadas.size;
  const leidas: RespuestaLeida[] = [];
  let [modelo, centimos] = ["", 0];
  for (const [i, peticion] of peticiones.entries()) {
    // Checked again on each turn, since the subject may be deleted or its course closed while an
    // earlier call is awaited.
    exigirQueSigaAbierta(asignatura);
    irPor?.(i + 1, peticiones.length);
    try {
      const respuesta = pagadas.get(peticion) ?? (await insistir(() => llamarIa(peticion), i > 0));
      modelo = respuesta.modelo;
      // Stored answers add their original cost too, so the total covers what the forecast took,
      // not just this run.
      centimos += respuesta.costeCentimos;
      exigirRespuestaEntera(respuesta);
      leidas.push(leerRespuesta(respuesta.texto, temas, comprobar));
      // Reached only after the answer was complete and could be parsed, so an unusable one is not
      // kept for reuse.
      pagadas.set(peticion, respuesta);
    } catch (fallo) {
      // With 2 stored answers and 2 read, a failure on the third request is rethrown because
      // nothing new was gained. With 3 read, a failure on the fourth keeps those 3. A stop is
      // rethrown whatever was read.
      if (leidas.length <= yaPagadas || esParada(fallo)) throw fallo;
      console.error(`[ia] pronosticador: la llamada ${i + 1} de ${peticiones.length} ha fallado:`, fallo);
      centimos += costeDelError(fallo);
      break;
    }
    // Sits outside the try so that an abort rejects the whole run instead of passing for a failed
    // call with a partial result.
    senal?.throwIfAborted();
    guardarRespuestasPagadas("prevision", pagadas);
  }
  return { leidas, previstas: peticiones.length, modelo, centimos };
}

const NO_SE_ENTIENDE = "La inteligencia ha contestado algo que no se entiende. No se ha guardado nada.";

/** Una lista vacía es una respuesta; ninguna lista, no: taparía con nada la previsión que hubiera. */
function leerRespuesta(texto: string, temas: ReadonlySet<number>, comprobar: ComprobarCita): RespuestaLeida {
  const respuesta = leerContestacion(texto, "pronosticador", NO_SE_ENTIENDE);
  // An empty array passes and gives a forecast with no topics; a missing or non-array value
  // throws.
  if (!Array.isArray(respuesta["temas"])) throw new ErrorDeUso(NO_SE_ENTIENDE);
  return leerConceptos(respuesta, temas, comprobar);
}

/** Devuelve su curso. */
function exigirQueSigaAbierta(asignatura: number): number {
  const curso = cursoDeAsignatura(asignatura);
  if (curso === null || asignaturaDeCursoCerrado(asignatura)) {
    throw new ErrorDeUso(
      "Mientras se hacía la previsión, la asignatura se ha borrado o su curso se ha cerrado. No se ha guardado nada; lo gastado sale en «Lo que llevas gastado».",
    );
  }
  return curso;
}

function guardar(
  asignatura: number,
  { temas: temario, avisos, reparto, fuentesTotal }: MaterialDePrevision,
  { leidas, previstas, modelo, centimos }: Lecturas,
  examen: ExamenPrevisto | null,
): number {
  // Repeated here because the last call was awaited after the loop's own check; it also supplies
  // the course to save.
  const curso = exigirQueSigaAbierta(asignatura);
  const { temas, conceptosSinCita } = juntarConceptos(
    leidas.flatMap(({ conceptos }) => conceptos),
    temario,
  );
  const incompleta = leidas.length < previstas;
  // Stored answers are dropped only after a full run. An incomplete one keeps them, so a later run
  // with the same requests can pick them up.
  if (!incompleta) olvidarRespuestasPagadas("prevision");
  const conTrozosLeidos = idsDe(reparto.lotes.slice(0, leidas.length));
  // A source can be split across batches. If sources 1, 2 and 3 are in enteras, the batches hold
  // [1], [1, 2] and [3], and two answers were read, source 3 is the one left unread and
  // fuentesEnteras is 2.
  const conTrozosSinLeer = idsDe(reparto.lotes.slice(leidas.length));
  const fuentesEnteras = [...reparto.enteras].filter((id) => !conTrozosSinLeer.has(id)).length;
  // Sources are looked up again because they may have disappeared during the calls; soltarCitas
  // receives the ids that remain.
  const siguen = new Set(reparto.leidas.filter((fuente) => sitioDeFuente(fuente) !== null).map(({ id }) => id));
  return guardarPrevision({
    asignatura,
    curso,
    resultado: {
      temas: soltarCitas(temas, siguen),
      conceptosSinCita,
      llamadas: leidas.length,
      llamadasPrevistas: previstas,
      fuentesTotal,
      fuentesEnteras,
      recortado: reparto.recortado || incompleta || fuentesEnteras < fuentesTotal,
      incompleta,
      examen,
    },
    fuentes: conTrozosLeidos.size,
    avisos: avisos.length,
    citasTiradas: leidas.reduce((suma, { citasTiradas }) => suma + citasTiradas, 0),
    modelo,
    centimos,
    sola: examen !== null,
  });
}

/**
 * A source with several pieces counts once: pieces from 3, 3 and 5 give a set of size 2.
 */
const idsDe = (lotes: MaterialDePrevision["reparto"]["lotes"]): ReadonlySet<number> =>
  new Set(lotes.flat().map(({ fuenteId }) => fuenteId));

/*
 * Turns the data of a forecast into the Spanish sentences the panel shows. Some functions describe
 * an estimate before running, one the automatic run before an exam, and others a finished forecast
 * or a quotation. They work from their arguments alone, without reading the clock: the current day
 * comes in as a parameter where the year matters. Null means there is nothing to say, and callers
 * or the final filter drop it.
 */
import type {
  CitaDePrevision,
  EstadoDePrevisionSola,
  EstimacionDePrevision,
  Prevision,
} from "../../../bridge/contrato/prevision.ts";
import { contar, enumerar } from "../../../comun/texto/textos.ts";
import { describirCoste, dineroEnEuros, formatearCaracteres } from "../../../comun/texto/numeros.ts";
import {
  diaDeUnaFecha,
  formatearFechaLarga,
  formatearMarcaDeTiempo,
  textoDeDias,
} from "../../../comun/tiempo/fechas.ts";
import { minutoYSegundo } from "../../../comun/transcripcion/marcas.ts";

/**
 * Either kind of material is enough. The confirmation box uses this same test to enable its
 * button, so the sentence and the button agree.
 */
export const hayDeDondeSacarla = ({ fuentes, avisos }: EstimacionDePrevision): boolean => fuentes + avisos > 0;

const contarFicheros = (cuantos: number) => contar(cuantos, "fichero", "ficheros");
const ficherosEnteros = (cuantos: number) => contar(cuantos, "fichero entero", "ficheros enteros");

/** De cuánto material saldría una previsión. */
export function decirDeQueSale(estimacion: EstimacionDePrevision): string {
  if (!hayDeDondeSacarla(estimacion)) {
    return "No hay de dónde sacarlo: ni clases grabadas, ni documentos con texto, ni avisos del profesor.";
  }
  const { fuentes, fuentesTotal, avisos, caracteres, llamadas, llamadasPagadas, caracteresPorLlamada } = estimacion;
  // The total is mentioned only when some files are left out: 2 of 5 adds « de 5», 3 of 3 adds
  // nothing.
  const deCuantos = fuentesTotal > fuentes ? ` de ${fuentesTotal}` : "";
  // Zero counts are left out of the list, so notices alone don't produce «0 ficheros». The check
  // above guarantees at least one entry.
  const deQue = enumerar([
    ...(fuentes > 0 ? [contarFicheros(fuentes) + deCuantos] : []),
    ...(avisos > 0 ? [contar(avisos, "aviso del profesor", "avisos del profesor")] : []),
  ]);
  const enVarias =
    llamadas > 1
      ? ` Cada llamada lee hasta ${formatearCaracteres(caracteresPorLlamada)}, y lo que dicen se junta al final.`
      : "";
  return `Sale de ${deQue}, unos ${formatearCaracteres(caracteres)} en ${contar(llamadas, "llamada", "llamadas")}.${enVarias}${decirLoYaPagado(llamadasPagadas)}`;
}

/**
 * Covers calls kept from a run that was cut short. The text begins with a space because it is
 * glued to the previous sentence, and is empty when there are none.
 */
function decirLoYaPagado(llamadas: number): string {
  if (llamadas === 0) return "";
  return llamadas === 1
    ? " De ellas, una ya se leyó la vez que se cortó, y no se vuelve a pagar."
    : ` De ellas, ${llamadas} ya se leyeron la vez que se cortó, y no se vuelven a pagar.`;
}

/** Nada si cabe todo. */
export function decirQueQuedaFuera(estimacion: EstimacionDePrevision): string | null {
  const { recortado, llamadasMaximas, fuentes, fuentesEnteras, fuera } = estimacion;
  if (!recortado) return null;
  // More files used than read whole means the last one was cut: 3 used and 2 whole gives «2
  // ficheros enteros y uno a medias».
  const aMedias = fuentes > fuentesEnteras ? " y uno a medias" : "";
  const yLosDemas = fuera === 0 ? "" : fuera === 1 ? ", y se queda fuera uno" : `, y se quedan fuera ${fuera}`;
  return `No cabe todo en ${llamadasMaximas} llamadas, que es el tope: entran ${ficherosEnteros(fuentesEnteras)}${aMedias}, empezando por los más recientes${yLosDemas}.`;
}

interface Proveedor {
  readonly nombre: string;
  readonly esLocal: boolean;
}

export function decirLoQueCuesta(centimos: number, { nombre, esLocal }: Proveedor): string {
  if (esLocal) return "Lo lee el modelo de tu ordenador y no cuesta nada.";
  // Rounds before comparing, so 99.4 cents keeps the small-amount wording while 99.5 counts as 100
  // and is written in euros.
  const coste =
    Math.round(centimos) < 100 ? describirCoste(centimos) : `Cuesta unos ${dineroEnEuros(centimos)}, más o menos.`;
  return `Se manda a ${nombre}. ${coste}`;
}

/** Si se hará sola antes del próximo examen; nada si no hay nada que decir. */
export function decirSiSeHaceSola(sola: EstadoDePrevisionSola, prevision: Prevision | null): string | null {
  const { encendida, diasAntes, examen, estado, explicacion } = sola;
  // Being switched off isn't enough for this invitation: if a state exists, something already
  // happened for an exam and the branches below report it.
  if (!encendida && estado === null) {
    return `Puede hacerse sola ${diasAntes} días antes de cada examen, con el tope de lo que se hace solo. Viene apagado: se enciende en Ajustes → Inteligencia.`;
  }
  // From here on an exam is required, since the remaining sentences begin with its title and how
  // many days are left.
  if (!examen) {
    return "Se hace sola antes de cada examen, pero no hay ningún examen de esta asignatura en el calendario.";
  }
  const esCuando = `«${examen.titulo}» es ${textoDeDias(examen.dias)}`;
  if (estado === "hecha") {
    // The forecast on screen must have been made on its own and for this same event. One made by
    // hand, or for another exam, means the automatic one has been replaced below.
    return prevision?.hechaSola && prevision.examen?.eventoId === examen.eventoId
      ? `${esCuando}: la previsión de abajo se hizo sola para ese examen.`
      : `${esCuando}: se hizo sola una previsión para ese examen, y después se ha hecho otra.`;
  }
  if (estado === "en_cola") return `${esCuando}: la previsión está en la cola y se hace sola en cuanto le toque.`;
  // Other states speak only through their explanation; without one there is nothing to show.
  return explicacion ? `${esCuando}. ${explicacion}` : null;
}

/** Con qué se hizo y lo que le falta, cada cosa en su frase. */
export const decirComoSeHizo = (prevision: Prevision, hoy: string): string[] =>
  [
    decirConQue(prevision),
    decirQueFueSola(prevision, hoy),
    decirQueLeFalta(prevision),
    decirLoQueHaEntrado(prevision),
    decirQueEsVieja(prevision),
  ].filter((frase) => frase !== null);

/**
 * Builds a single paragraph from optional pieces. Each one carries its own leading space or comma,
 * so a missing piece leaves no gap: with one call and nothing discarded it ends at «con 3
 * ficheros.».
 */
function decirConQue({ creadoEn, fuentes, avisos, llamadas, citasTiradas, conceptosSinCita }: Prevision): string {
  const conQue = enumerar([
    ...(fuentes > 0 ? [contarFicheros(fuentes)] : []),
    ...(avisos > 0 ? [contar(avisos, "aviso", "avisos")] : []),
  ]);
  // A single call is the ordinary case and isn't mentioned.
  const enCuantas = llamadas > 1 ? `, en ${llamadas} llamadas` : "";
  const tiradas =
    citasTiradas === 0
      ? ""
      : citasTiradas === 1
        ? " Se tiró una cita que no estaba en su fichero."
        : ` Se tiraron ${citasTiradas} citas que no estaban en su fichero.`;
  const sinCita =
    conceptosSinCita === 0
      ? ""
      : conceptosSinCita === 1
        ? " No sale un concepto que se quedó sin ninguna cita comprobada."
        : ` No salen ${conceptosSinCita} conceptos que se quedaron sin ninguna cita comprobada.`;
  return `Hecha el ${formatearMarcaDeTiempo(creadoEn)}${conQue && ` con ${conQue}`}${enCuantas}.${tiradas}${sinCita}`;
}

function decirQueFueSola({ hechaSola, examen }: Prevision, hoy: string): string | null {
  if (!hechaSola) return null;
  // The exam can be missing even when the forecast was made on its own; the sentence then goes on
  // without naming it.
  const antesDe = examen ? `, antes de «${examen.titulo}» del ${fechaSinSuAno(diaDeUnaFecha(examen.inicio), hoy)}` : "";
  return `La hizo ORVELA sola${antesDe}. Nadie la pidió: lo que costó sale en Ajustes → Inteligencia, en «Lo que ha hecho sola».`;
}

function decirQueLeFalta(prevision: Prevision): string | null {
  const { incompleta, llamadas, llamadasPrevistas, recortado, fuentesTotal, fuentesEnteras, hechaSola } = prevision;
  // Goes before the check on cut material, so an interrupted forecast gives one reason and not
  // two. The call that failed is the one after those finished: 1 finished of 3 gives «la llamada 2
  // de 3».
  if (incompleta) {
    return `Se cortó en la llamada ${llamadas + 1} de ${llamadasPrevistas}: lo que iba en las demás no se ha leído. Si quieres la entera, haz otra.`;
  }
  // Both fields can be null, and without a known total there is no «de 3» to write, so nothing is
  // said.
  if (!recortado || fuentesTotal === null) return null;
  // The limit differs by how it was made: an automatic run is bounded by the daily allowance, a
  // requested one by its number of calls.
  const porque = hechaSola
    ? "Es lo que cabía en el tope de cada día de lo que se hace solo."
    : `Lo demás no cabía en ${llamadasPrevistas === 1 ? "una llamada" : `${llamadasPrevistas} llamadas`}.`;
  return `No se leyó todo: ${ficherosEnteros(fuentesEnteras ?? 0)} de ${fuentesTotal}, empezando por los más recientes. ${porque}`;
}

function decirLoQueHaEntrado({ ficherosNuevos: nuevos }: Prevision): string | null {
  // Counts files that arrived after the forecast; they don't change it, they only suggest making
  // another.
  if (nuevos === 0) return null;
  return nuevos === 1
    ? "Desde entonces ha entrado un fichero más, que aquí no cuenta: si trae algo del examen, haz otra."
    : `Desde entonces han entrado ${nuevos} ficheros más, que aquí no cuentan: si traen algo del examen, haz otra.`;
}

const decirQueEsVieja = ({ formaVieja }: Prevision): string | null =>
  formaVieja
    ? "Esta previsión es de antes de que se ordenaran por conceptos: va por tema entero, y sus citas no guardaron ni la fecha ni el minuto. Si haces otra, sale de la forma nueva."
    : null;

/** De dónde sale una cita: «Clase del 3 de marzo, minuto 12:30». */
export function rotularCitaDePrevision({ origen, fecha, segundo }: CitaDePrevision, hoy: string): string {
  // Notices have their own wording and leave here, so a minute is never added to them.
  if (origen === "aviso") return fecha ? `Aviso apuntado el ${fechaSinSuAno(fecha, hoy)}` : "Aviso sin fecha";
  const que = origen === "clase" ? "Clase" : "Documento";
  // With hoy in 2026, a date from that year loses its final « de 2026», while one from 2024 keeps
  // its year.
  const cuando = fecha ? `del ${fechaSinSuAno(fecha, hoy)}` : "sin fecha";
  // Compared with null and not by truthiness, so second 0 still gets its minute.
  return `${que} ${cuando}${segundo === null ? "" : `, minuto ${minutoYSegundo(segundo)}`}`;
}

/** El año sólo se dice si es otro. */
const fechaSinSuAno = (dia: string, hoy: string) =>
  formatearFechaLarga(dia).replace(new RegExp(` de ${hoy.slice(0, 4)}$`), "");

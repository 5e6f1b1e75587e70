/*
 * Turns the counts of the last months into a verdict on the level, with the reason the student
 * will read; it neither reads nor writes the database. veredictoDeNivel adds up the answers,
 * juzgar goes through the rules in order and stops at the first that holds, and the result says
 * which level to propose. Lower levels are judged before the student's own, and a rise has to get
 * past loQueFrena as well. Whether the verdict is acted on is decided in recalibrarNivel.
 */
import type { VeredictoDeNivel } from "../../../bridge/contrato/ingles.ts";
import { moverNivel, NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { type DatosDeNivel, type EscalonDeRepaso, VENTANA_DE_NIVEL_DIAS } from "./datosDeNivel.ts";

/**
 * Counted over all levels together; the next one is asked of a single level before its rate is
 * heard.
 */
const RESPUESTAS_MINIMAS = 40;
const RESPUESTAS_POR_ESCALON = 12;
/**
 * Reaching it is enough: 34 of 40 goes up.
 */
const TASA_PARA_SUBIR = 0.85;
/**
 * Only falling below it counts: 22 of 40 stays, 21 of 40 goes down.
 */
const TASA_PARA_BAJAR = 0.55;
const TASA_DEL_ESCALON_SIGUIENTE = 0.7;
const FALLOS_DE_IDIOMA_QUE_FRENAN = 3;
/**
 * Counts patterns, not slips: datosDeNivel only brings those seen at least three times and not
 * overcome.
 */
const ERRORES_VIVOS_QUE_FRENAN = 2;

const EN_LA_VENTANA = `en los últimos ${VENTANA_DE_NIVEL_DIAS} días`;

/**
 * Verdicts that leave the brakes out get an empty list in veredictoDeNivel.
 */
type Juicio = Pick<VeredictoDeNivel, "veredicto" | "motivo"> & { readonly frenos?: readonly string[] };

/** Lo que dicen del nivel los repasos. Decide lo primero que se cumple. */
export function veredictoDeNivel(datos: DatosDeNivel): VeredictoDeNivel {
  const respuestas = datos.escalones.reduce((suma, escalon) => suma + escalon.respuestas, 0);
  const { veredicto, motivo, frenos = [] } = juzgar(datos, respuestas);
  // The proposal is at most one step from the base, and the base itself when the verdict is to
  // stay or there is too little data. juzgar gives no fall from A1 and no rise from C2, so a move
  // has somewhere to go.
  return {
    veredicto,
    motivo,
    frenos,
    base: datos.base,
    nivelPropuesto: moverNivel(datos.base, { sube: 1, baja: -1, mantiene: 0, sin_datos: 0 }[veredicto]),
    respuestas,
    suelo: RESPUESTAS_MINIMAS,
    detalle: datos.escalones,
    lecturasHechas: datos.lecturasHechas,
  };
}

function juzgar(datos: DatosDeNivel, respuestas: number): Juicio {
  const { base, escalones } = datos;
  if (respuestas < RESPUESTAS_MINIMAS) return faltanRespuestas(respuestas);

  // datosDeNivel sorts the levels from lowest to highest, so the lowest failing one is named. The
  // fall is still a single step: with a base of C1 and A2 failing, B2 is proposed.
  const masAbajo = escalones.find(
    (escalon) => rango(escalon.nivel) < rango(base) && opina(escalon) && tasa(escalon) < TASA_PARA_BAJAR,
  );
  if (masAbajo) {
    return {
      veredicto: "baja",
      motivo: `De las palabras de ${masAbajo.nivel} —por debajo de tu nivel— aciertas ${cifras(masAbajo)} ${EN_LA_VENTANA}. Mientras eso siga así, ${base} te queda grande.`,
    };
  }
  // A level without any reviews has no entry at all, which counts as 0 answers of its own.
  const suyo = escalones.find(({ nivel }) => nivel === base);
  return suyo && opina(suyo) ? juzgarSuEscalon(suyo, datos) : faltanDelSuyo(base, respuestas, suyo?.respuestas ?? 0);
}

const faltanRespuestas = (respuestas: number): Juicio => {
  // At least 1, because juzgar only comes here below the minimum: 39 answers leave 1 missing, and
  // the verb goes in the singular.
  const faltan = RESPUESTAS_MINIMAS - respuestas;
  return {
    veredicto: "sin_datos",
    motivo: `Todavía no se sabe. Llevas ${contar(respuestas, "respuesta", "respuestas")} de vocabulario en inglés ${EN_LA_VENTANA}, y hacen falta ${RESPUESTAS_MINIMAS} para decir algo que no sea una corazonada: ${faltan === 1 ? "falta" : "faltan"} ${faltan}.`,
  };
};

const faltanDelSuyo = (base: NivelMcer, respuestas: number, suyas: number): Juicio => ({
  veredicto: "sin_datos",
  motivo: `Todavía no se sabe. Tienes ${respuestas} respuestas de vocabulario en la ventana, pero sólo ${suyas} ${suyas === 1 ? "es" : "son"} de palabras de ${base}, y hacen falta ${RESPUESTAS_POR_ESCALON} de tu propio escalón para poder decir nada de él.`,
});

/**
 * Expects a level with enough answers; juzgar checks that first.
 */
function juzgarSuEscalon(suyo: EscalonDeRepaso, datos: DatosDeNivel): Juicio {
  const { nivel } = suyo;
  const aciertas = `De las palabras de ${nivel} aciertas ${cifras(suyo)}`;
  if (tasa(suyo) < TASA_PARA_BAJAR) {
    return nivel === "A1"
      ? {
          veredicto: "mantiene",
          motivo: `${aciertas}, que es poco, pero A1 es el primer escalón: no hay ninguno por debajo al que bajar.`,
        }
      : {
          veredicto: "baja",
          motivo: `${aciertas} ${EN_LA_VENTANA}, por debajo del ${formatearPorcentaje(TASA_PARA_BAJAR)} que sostiene un escalón.`,
        };
  }
  if (tasa(suyo) < TASA_PARA_SUBIR) {
    return {
      veredicto: "mantiene",
      motivo: `${aciertas} ${EN_LA_VENTANA}: ni por encima del ${formatearPorcentaje(TASA_PARA_SUBIR)} que haría subir ni por debajo del ${formatearPorcentaje(TASA_PARA_BAJAR)} que haría bajar. Se queda donde está.`,
    };
  }
  // Worked out before looking at C2, so the top level also reports what would hold it back.
  const frenos = loQueFrena(datos);
  if (nivel === "C2") {
    const motivo = `${aciertas}. C2 es el último escalón del marco europeo: por encima no hay nivel que poner.`;
    return { veredicto: "mantiene", motivo, frenos };
  }
  // The brakes turn a rise into staying put; they never cause a fall.
  if (frenos.length > 0) {
    const motivo = `${aciertas}, que daría para subir, pero no se sube todavía por lo de al lado.`;
    return { veredicto: "mantiene", motivo, frenos };
  }
  return {
    veredicto: "sube",
    motivo: `${aciertas} ${EN_LA_VENTANA}, por encima del ${formatearPorcentaje(TASA_PARA_SUBIR)} que hace falta para dar el escalón por tuyo.`,
  };
}

function loQueFrena({ base, escalones, fallosDeIdiomaEnExamenes, patronesDeErrorVivos }: DatosDeNivel): string[] {
  const frenos: string[] = [];
  // If the next level has no reviews, or fewer than 12 answers, it doesn't hold anything back: 7
  // of 12 does, 7 of 11 doesn't.
  const siguiente = escalones.find(({ nivel }) => nivel === moverNivel(base, 1));
  if (siguiente && opina(siguiente) && tasa(siguiente) < TASA_DEL_ESCALON_SIGUIENTE) {
    frenos.push(
      `de las palabras de ${siguiente.nivel} aciertas ${cifras(siguiente)}, por debajo del ${formatearPorcentaje(TASA_DEL_ESCALON_SIGUIENTE)} que confirmaría el salto`,
    );
  }
  if (fallosDeIdiomaEnExamenes >= FALLOS_DE_IDIOMA_QUE_FRENAN) {
    frenos.push(`has fallado ${fallosDeIdiomaEnExamenes} preguntas de práctica por no entender el enunciado en inglés`);
  }
  if (patronesDeErrorVivos >= ERRORES_VIVOS_QUE_FRENAN) {
    frenos.push(`tienes ${patronesDeErrorVivos} errores que se te repiten y no has dado por superados`);
  }
  return frenos;
}

/**
 * Comparing positions works as long as NIVELES_MCER runs from easiest to hardest.
 */
const rango = (nivel: NivelMcer) => NIVELES_MCER.indexOf(nivel);
/**
 * Check opina first: with 0 answers this would be NaN, and each comparison with a limit would be
 * false.
 */
const tasa = ({ aciertos, respuestas }: EscalonDeRepaso) => aciertos / respuestas;
/** Con menos respuestas, su tasa no dice nada. */
const opina = ({ respuestas }: EscalonDeRepaso) => respuestas >= RESPUESTAS_POR_ESCALON;
/**
 * Gives, for instance, 7 de 12 (58 %).
 */
const cifras = (escalon: EscalonDeRepaso) =>
  `${escalon.aciertos} de ${escalon.respuestas} (${formatearPorcentaje(tasa(escalon))})`;

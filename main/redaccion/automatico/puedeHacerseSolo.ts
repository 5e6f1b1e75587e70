import { dineroEnEuros } from "../../../comun/texto/numeros.ts";
import type { AjustesAutomaticos } from "./ajustesAutomaticos.ts";
import { type CandidatoAutomatico, esNuevo } from "./candidato.ts";
import {
  type DecisionAutomatica,
  loQueFalta,
  pasaDelMes,
  porElMes,
  rechazar,
  type Rechazo,
  siEsDeOtroCurso,
  siPasaDelDia,
} from "./decision.ts";
import { type PasoDeApunte, PASOS } from "./pasos.ts";

/**
 * Si un paso se da sin que nadie lo pida, o por qué no. Se pregunta al ponerlo en la cola y otra vez al empezar: entre
 * medias se gasta, se edita y se cierran cursos.
 */
export function puedeHacerseSolo(
  paso: PasoDeApunte,
  candidato: CandidatoAutomatico | null,
  ajustes: AjustesAutomaticos,
): DecisionAutomatica {
  if (ajustes.modo === "no") return rechazar("apagado", "Está apagado: las clases no se convierten solas.");
  if (paso !== "apuntes" && ajustes.modo === "apuntes") {
    return rechazar("solo_apuntes", "Está puesto «Sólo los apuntes»: el esquema y las preguntas los pides tú.");
  }
  const falta = loQueFalta(ajustes, PASOS[paso].funciones);
  if (falta) return falta;
  if (!candidato) return rechazar("no_esta", "Ese material ya no está.");
  return (
    siEsDeOtroCurso(candidato, ajustes.cursoActivoId) ??
    (paso === "apuntes" ? siLaFuenteNoVale(candidato, ajustes) : siElApunteNoVale(paso, candidato, ajustes)) ??
    porElCoste(candidato, ajustes)
  );
}

function siLaFuenteNoVale(candidato: CandidatoAutomatico, { desde }: AjustesAutomaticos): Rechazo | null {
  const t = `«${candidato.titulo}»`;
  if (!esNuevo(candidato, desde)) {
    return rechazar("de_antes", `${t} ya estaba antes de encenderlo: sus apuntes los pides tú con el botón.`);
  }
  if (candidato.largo === 0) return sinTexto(candidato);
  if (candidato.dudosa) {
    return rechazar(
      "no_procede",
      `La transcripción de ${t} no se entiende bien, así que sus apuntes los pides tú con el botón.`,
    );
  }
  if (candidato.editadoPorElla) return loHasEditado(candidato);
  if (candidato.yaHecho) return rechazar("ya_hecho", `${t} ya tiene apuntes.`);
  if (!candidato.yaIntentadoSolo) return null;
  return rechazar(
    "ya_intentado",
    `Los apuntes de ${t} ya se intentaron sin que lo pidieras, y no se vuelven a hacer solos. Si los quieres, pídelos con el botón.`,
  );
}

const DEL_APUNTE = {
  esquema: {
    yaHecho: (t: string) => `${t} ya tiene esquema.`,
    yaIntentado: (t: string) =>
      `El esquema de ${t} ya se intentó sin que lo pidieras, y no se vuelve a hacer solo. Si lo quieres, pídelo con el botón.`,
    corto: (t: string) => `${t} es demasiado corto para que un esquema explique algo.`,
  },
  preguntas: {
    yaHecho: (t: string) => `De ${t} ya se pidieron preguntas.`,
    yaIntentado: (t: string) =>
      `Las preguntas de ${t} ya se intentaron sin que lo pidieras, y no se vuelven a hacer solas. Si las quieres, pídelas con el botón.`,
    corto: (t: string) => `${t} es demasiado corto para sacar preguntas que valgan algo.`,
  },
} as const;

function siElApunteNoVale(
  paso: "esquema" | "preguntas",
  candidato: CandidatoAutomatico,
  { desde, desdePreguntas }: AjustesAutomaticos,
): Rechazo | null {
  const t = `«${candidato.titulo}»`;
  const frases = DEL_APUNTE[paso];
  if (!esNuevo(candidato, desdePreguntas ?? desde)) {
    return rechazar(
      "de_antes",
      `Los apuntes de ${t} ya estaban antes de poner «Apuntes y preguntas»: su esquema y sus preguntas los pides tú con el botón.`,
    );
  }
  if (candidato.editadoPorElla) return loHasEditado(candidato);
  if (!candidato.hechoSolo) {
    return rechazar(
      "lo_pediste_tu",
      `Los apuntes de ${t} los pediste tú: lo que salga de ellos también lo decides tú.`,
    );
  }
  if (candidato.yaHecho) return rechazar("ya_hecho", frases.yaHecho(t));
  if (candidato.yaIntentadoSolo) return rechazar("ya_intentado", frases.yaIntentado(t));
  return candidato.largo < PASOS[paso].minimo ? rechazar("no_procede", frases.corto(t)) : null;
}

const loHasEditado = ({ titulo }: CandidatoAutomatico): Rechazo =>
  rechazar("editado_por_ella", `Los apuntes de «${titulo}» los has editado tú, y sobre lo tuyo no se hace nada solo.`);

const sinTexto = ({ titulo }: CandidatoAutomatico): Rechazo =>
  rechazar("sin_texto", `«${titulo}» todavía no tiene texto del que sacar nada.`);

function porElCoste(candidato: CandidatoAutomatico, ajustes: AjustesAutomaticos): DecisionAutomatica {
  const estimacion = candidato.estimar();
  if (estimacion === null) return sinTexto(candidato);
  if (pasaDelMes(ajustes, estimacion)) return porElMes(ajustes);
  const podriaCostar = `«${candidato.titulo}» podría costar hasta ${dineroEnEuros(estimacion)}`;
  const noCabe = siPasaDelDia(ajustes, { coste: estimacion, podriaCostar, pidelo: "pídelo" });
  return noCabe ?? { sigue: true, estimacion };
}

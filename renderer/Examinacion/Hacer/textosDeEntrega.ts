import type { Examen, PreguntaDelExamen } from "../../../bridge/contrato/examenes.ts";

interface LoQueSeEntrega {
  readonly examen: Pick<Examen, "sin_volver">;
  readonly preguntas: readonly Pick<PreguntaDelExamen, "respuesta" | "para_revisar">[];
  readonly posicion: number;
  /** Contestadas en inglés y sin comprobar en español. */
  readonly sinComprobar: number;
}

/** Lo que hay que saber antes de corregir, que ya no tiene vuelta. */
export function explicarEntrega({ examen, preguntas, posicion, sinComprobar }: LoQueSeEntrega): string {
  const enBlanco = preguntas.filter(({ respuesta }) => !respuesta).length;
  const paraRevisar = preguntas.filter((una) => una.para_revisar).length;
  const todasPasadas = examen.sin_volver && posicion >= preguntas.length;
  return [
    contarEnBlanco(enBlanco, examen.sin_volver, todasPasadas),
    paraRevisar === 0
      ? ""
      : paraRevisar === 1
        ? "Tienes una marcada para revisar: está señalada en la lista de preguntas."
        : `Tienes ${paraRevisar} marcadas para revisar: están señaladas en la lista de preguntas.`,
    decirLasSinComprobar(sinComprobar, "al corregir"),
  ]
    .filter(Boolean)
    .join(" ");
}

/** Vacío si no hay ninguna. */
export function decirLasSinComprobar(cuantas: number, cuando: "al corregir" | "si lo dejas ahora"): string {
  if (cuantas === 0) return "";
  return cuantas === 1
    ? `Una pregunta en inglés está sin comprobar en español: ${cuando} pasa a «sin comprobar» y no cuenta ni a favor ni en contra.`
    : `${cuantas} preguntas en inglés están sin comprobar en español: ${cuando} pasan a «sin comprobar» y no cuentan ni a favor ni en contra.`;
}

function contarEnBlanco(enBlanco: number, sinVolver: boolean, todasPasadas: boolean): string {
  if (enBlanco === 0) {
    return "Están todas contestadas. Al corregir se cierra el examen y verás la nota, el desglose por tema y por qué era cada respuesta.";
  }
  const una = enBlanco === 1;
  const noPuntuan = una ? "en blanco no puntúa" : "en blanco no puntúan";
  if (todasPasadas) return `Has dejado ${enBlanco} en blanco, y ${noPuntuan}. Al corregir se cierra el examen.`;
  const quedan = `${una ? "Te queda" : "Te quedan"} ${enBlanco} sin contestar`;
  return sinVolver
    ? `${quedan}, y como es sin volver atrás, al entregar ahora ${una ? "cuenta" : "cuentan"} en blanco. Al corregir se cierra el examen.`
    : `${quedan}, y ${noPuntuan}. Al corregir se cierra el examen.`;
}

import type { EstadoEnIngles, ResultadoEnIngles } from "../../bridge/contrato/examenes.ts";

/** Lo que hace falta saber de una respuesta para decir si cuenta y si está bien. */
export interface RespuestaPorJuzgar {
  readonly idioma: "es" | "en";
  readonly respuesta: string | null;
  readonly correcta_snapshot: string | null;
  /** La opción que eligió al repetirla en español. */
  readonly respuesta_es: string | null;
  readonly idioma_paso: "en_espanol" | "sin_comprobar" | null;
  readonly idioma_veredicto: "idioma" | "contenido" | null;
}

/** Cómo ha quedado una respuesta en inglés; nada si es en español o si aún espera a comprobarse. */
export function resultadoEnIngles(respuesta: RespuestaPorJuzgar): ResultadoEnIngles | null {
  if (respuesta.idioma !== "en") return null;
  if (!respuesta.respuesta || respuesta.idioma_paso === "sin_comprobar") return "sin_comprobar";
  if (respuesta.idioma_paso === null) return null;
  const { correcta_snapshot: correcta, respuesta_es } = respuesta;
  if (correcta === null || respuesta_es !== correcta) return "contenido";
  return respuesta.respuesta === correcta ? "acierto" : "idioma";
}

/** Fallar por el inglés, o no comprobarlo, ni suma ni resta. */
export function cuentaEnLaNota(respuesta: RespuestaPorJuzgar): boolean {
  const resultado = resultadoEnIngles(respuesta);
  return respuesta.idioma !== "en" || resultado === "acierto" || resultado === "contenido";
}

export const esAcierto = (respuesta: RespuestaPorJuzgar): boolean =>
  respuesta.idioma === "en"
    ? resultadoEnIngles(respuesta) === "acierto"
    : Boolean(respuesta.respuesta) && respuesta.respuesta === respuesta.correcta_snapshot;

/** Nada para las respuestas en español. */
export function estadoEnIngles(respuesta: RespuestaPorJuzgar): EstadoEnIngles | undefined {
  if (respuesta.idioma !== "en") return undefined;
  const pendiente =
    Boolean(respuesta.respuesta) && respuesta.idioma_paso === null && respuesta.correcta_snapshot !== null;
  return {
    pendiente,
    veredicto: respuesta.idioma_veredicto,
    resultado: pendiente ? null : resultadoEnIngles(respuesta),
  };
}

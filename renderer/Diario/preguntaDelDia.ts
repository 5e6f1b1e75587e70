const PREGUNTAS_DEL_DIA = [
  "¿Qué te ha ocupado la cabeza hoy?",
  "¿Qué ha estado mejor de lo que esperabas?",
  "¿Hay algo que llevas días arrastrando?",
  "¿Qué te ha costado hoy?",
  "¿De qué tienes ganas mañana?",
  "¿Qué has dejado sin decir?",
  "¿Qué harías otra vez igual?",
] as const;

/** Cada día tiene la suya, siempre la misma. */
export function preguntaDelDia(dia: string): string {
  const suma = Array.from(dia, (letra) => letra.charCodeAt(0)).reduce((total, codigo) => total + codigo, 0);
  return PREGUNTAS_DEL_DIA[suma % PREGUNTAS_DEL_DIA.length]!;
}

/** Cuántas preguntas de una práctica van en inglés: al menos una si se pide algo y la hay, y nunca más de las que hay. */
export function cuantasEnIngles(preguntas: number, porcentaje: number, disponibles: number): number {
  if (preguntas <= 0 || porcentaje <= 0 || disponibles <= 0) return 0;
  const pedidas = Math.round((preguntas * Math.min(100, porcentaje)) / 100);
  return Math.min(Math.max(1, pedidas), disponibles, preguntas);
}

export const maxCaracteresATraducir = 1200;
/** Parte de las preguntas de una práctica que sale en inglés. */
export const partesDeIngles = [
  { valor: 0, titulo: "Ninguna" },
  { valor: 10, titulo: "Una de cada diez" },
  { valor: 25, titulo: "Una de cada cuatro" },
  { valor: 50, titulo: "La mitad" },
] as const;

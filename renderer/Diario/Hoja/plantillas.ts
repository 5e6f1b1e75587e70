const enRenglones = (...lineas: readonly string[]) => `${lineas.join("\n\n")}\n`;

export const PLANTILLAS_DEL_DIA = [
  {
    clave: "tres-lineas",
    nombre: "Tres líneas",
    texto: enRenglones("Lo que ha pasado:", "Cómo me ha sentado:", "Lo que me llevo:"),
  },
  {
    clave: "antes-de-dormir",
    nombre: "Antes de dormir",
    texto: enRenglones("Lo que me ronda:", "Lo que puedo dejar para mañana:"),
  },
  {
    clave: "dia-de-estudio",
    nombre: "Día de estudio",
    texto: enRenglones("Qué he estudiado:", "Qué me ha costado:", "Qué haría distinto:"),
  },
  { clave: "carta", nombre: "Carta", texto: "Hola, yo de dentro de un mes:\n\n" },
  { clave: "lista", nombre: "Lista suelta", texto: "- \n- \n- \n" },
] as const;

export const GUIAS_DEL_DIA = [
  {
    clave: "antes-de-un-examen",
    nombre: "Antes de un examen",
    cuando: "La víspera, o el rato de antes.",
    texto: enRenglones(
      "Lo que llevo bien:",
      "Lo que llevo flojo:",
      "Lo que voy a hacer con el rato que queda:",
      "Lo demás que me ronda:",
    ),
  },
  {
    clave: "despues-de-un-examen",
    nombre: "Después de un examen",
    cuando: "Al salir, antes de que se olvide.",
    texto: enRenglones(
      "Cómo ha ido, en dos frases:",
      "Lo que sabía y no supe poner:",
      "Lo que no entraba en mis apuntes:",
      "Lo que haría distinto la próxima vez:",
    ),
  },
  {
    clave: "un-dia-malo",
    nombre: "Un día malo",
    cuando: "Cuando escribir cuesta y no sabes por dónde.",
    texto: enRenglones("Lo que ha pasado:", "Lo que no depende de mí:", "Lo que sí:", "Lo que necesito ahora mismo:"),
  },
  {
    clave: "cierre-de-semana",
    nombre: "Cierre de semana",
    cuando: "El domingo, o el día que te cuadre.",
    texto: enRenglones(
      "Lo que ha pasado esta semana:",
      "Lo que me ha costado:",
      "Lo que dejo cerrado:",
      "Lo que se va a la semana que viene:",
    ),
  },
] as const;

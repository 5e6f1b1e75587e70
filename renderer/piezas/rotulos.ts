/** Lo que dice el chat mientras Orvela usa cada una de sus herramientas. */
export const rotulosDeHerramientas: Readonly<Record<string, string>> = {
  buscar_apuntes: "Ha buscado en tu material",
  leer_apunte: "Ha leído un apunte tuyo",
  estado_asignatura: "Ha mirado cómo llevas la asignatura",
  crear_examen: "Te ha montado un examen",
  crear_tarjeta: "Te ha añadido una tarjeta de repaso",
  crear_evento: "Te lo ha apuntado en el calendario",
  crear_tarea: "Te ha apuntado una tarea",
  apuntar_nota: "Te ha guardado una nota",
  estadisticas: "Ha mirado tus cifras",
  que_estudio_ahora: "Ha mirado qué te toca",
  cuaderno_del_profesor: "Ha mirado el cuaderno del profesor",
};

export function centimosEnPalabras(centimos: number): string {
  const redondeo = Math.round(centimos);
  if (redondeo < 1) return "menos de un céntimo";
  return redondeo === 1 ? "un céntimo" : `unos ${redondeo} céntimos`;
}

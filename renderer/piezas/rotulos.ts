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

/** Cuánto se fía el motor de la conjugación que enseña. */
const fiabilidadDeVerbo = {
  tablas: {
    rotulo: "De las tablas",
    tono: "accion",
    explicacion: "El verbo está en las tablas del motor, contrastadas casilla a casilla con la fuente.",
  },
  derivado: {
    rotulo: "Derivado",
    tono: "accion",
    explicacion: "Es un compuesto con un prefijo que no cambia la conjugación: se conjuga exactamente como su modelo.",
  },
  regla: {
    rotulo: "Por la regla",
    tono: "aviso",
    explicacion: "No está en las tablas: sale por la regla general, puede no ser exacto.",
  },
  regla_dudosa: {
    rotulo: "Por la regla, con dudas",
    tono: "aviso",
    explicacion:
      "No está en las tablas y por su forma podría ser irregular: sale por la regla general, puede no ser exacto.",
  },
} as const;

/** Lo que tiene de especial una forma verbal; de las regulares no se dice nada. */
const explicacionDeMarca = {
  regular: "regular",
  irregular: "irregular",
  ortografica: "cambia una letra para conservar el sonido",
  acentual: "cambia sólo la tilde",
} as const;

export function centimosEnPalabras(centimos: number): string {
  const redondeo = Math.round(centimos);
  if (redondeo < 1) return "menos de un céntimo";
  return redondeo === 1 ? "un céntimo" : `unos ${redondeo} céntimos`;
}

export { fiabilidadDeVerbo as CHIPS_DE_FIABILIDAD, explicacionDeMarca as DESCRIPCIONES_DE_MARCA };

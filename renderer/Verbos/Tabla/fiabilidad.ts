/** Cuánto se fía el motor de la conjugación que enseña. */
export const FIABILIDADES = {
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

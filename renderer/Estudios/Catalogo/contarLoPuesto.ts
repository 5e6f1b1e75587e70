import type { TitulacionAplicada } from "../../../bridge/contrato/catalogo.ts";

/** Lo que ha cambiado en el curso y, si han entrado asignaturas, lo que conviene hacer con ellas. */
export const contarLoPuesto = ({ asignaturas, modelo, aviso }: TitulacionAplicada): string =>
  [
    contarAsignaturas(asignaturas),
    modelo !== null &&
      "Y queda guardado el formato del examen oficial: si lleva test, al montar un examen te saldrá «Como el examen " +
        "oficial», con sus preguntas, su tiempo y lo que resta cada fallo.",
    asignaturas > 0 && aviso,
  ]
    .filter(Boolean)
    .join(" ");

function contarAsignaturas(cuantas: number): string {
  if (cuantas === 0) return "No se ha añadido ninguna asignatura: ya las tenías todas.";
  return cuantas === 1 ? "Se ha añadido 1 asignatura." : `Se han añadido ${cuantas} asignaturas.`;
}

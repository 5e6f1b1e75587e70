import type { TitulacionAplicada } from "../../../bridge/contrato/catalogo.ts";

const CON_SU_EXAMEN =
  "Y queda guardado el formato del examen oficial: si lleva test, al montar un examen te saldrá «Como el examen " +
  "oficial», con sus preguntas, su tiempo y lo que resta cada fallo.";

/** Lo que ha cambiado en el curso y, si han entrado asignaturas, en otra línea lo que conviene hacer con ellas. */
export function contarLoPuesto({ asignaturas, modelo, aviso }: TitulacionAplicada): string {
  const puesto = contarAsignaturas(asignaturas) + (modelo === null ? "" : ` ${CON_SU_EXAMEN}`);
  return asignaturas === 0 ? puesto : `${puesto}\n${aviso}`;
}

function contarAsignaturas(cuantas: number): string {
  if (cuantas === 0) return "No se ha añadido ninguna asignatura: ya las tenías todas.";
  return cuantas === 1 ? "Se ha añadido 1 asignatura." : `Se han añadido ${cuantas} asignaturas.`;
}

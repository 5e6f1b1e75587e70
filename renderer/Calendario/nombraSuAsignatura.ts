import { normalizarParaBuscar } from "../../comun/texto/normalizarParaBuscar.ts";

interface ConAsignatura {
  readonly titulo: string;
  readonly asignatura_nombre: string | null;
}

/** «Examen de Anatomía» ya dice de qué es: a su lado no hace falta repetirlo. */
export const nombraSuAsignatura = ({ titulo, asignatura_nombre }: ConAsignatura): boolean =>
  asignatura_nombre !== null && normalizarParaBuscar(titulo).includes(normalizarParaBuscar(asignatura_nombre));

import type { Examen } from "../../bridge/contrato/examenes.ts";
import { hacerConAviso } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

/** Deja un examen sin terminar: se podrá corregir, pero ya no seguir. */
export const dejarExamen = ({ id }: Examen): Promise<boolean> =>
  hacerConAviso(
    () => orvela.examenes.abandonar(id),
    "Examen dejado. Lo que llevabas se puede corregir desde la lista.",
  );

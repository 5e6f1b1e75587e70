import type { Prevision } from "../../../bridge/contrato/prevision.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { exigirAsignatura } from "../../cursos/index.ts";
import { deUnaEnUna } from "../mientrasTanto.ts";
import { hacerPrevision, YA_SE_HACE } from "./hacerPrevision.ts";
import { obtenerPrevision } from "./previsiones.ts";

const pedidas = deUnaEnUna("prevision", YA_SE_HACE);

/** La pide el estudiante, que puede irse a otra pantalla mientras se hace. */
export async function prever(asignatura: number): Promise<Prevision> {
  const ficha = exigirAsignatura(asignatura);
  return pedidas({ ...ficha, titulo: ficha.nombre }, async (irPor) => {
    const prevision = obtenerPrevision(await hacerPrevision(asignatura, { irPor }));
    if (!prevision) throw new ErrorDeUso("Esa asignatura ya no está.");
    return prevision;
  });
}

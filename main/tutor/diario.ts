import { ErrorDeUso } from "../../comun/errores.ts";

/** El Diario está por construir. Mientras tanto nada suyo se lista, se cuenta, se borra ni se manda. */
export const diarioAbierto = (): boolean => false;

export function exigirDiarioAbierto(): void {
  if (!diarioAbierto()) throw new ErrorDeUso("El Diario está cerrado. Pon el PIN para abrirlo.");
}

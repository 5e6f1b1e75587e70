import { ErrorDeUso } from "../../comun/errores.ts";

const ES_UN_DIA = /^\d{4}-\d{2}-\d{2}$/;
const TIENE_HORA = /^\d{4}-\d{2}-\d{2}T/;

export function comprobarFechasDeEvento(inicio: string, fin: string | null, todoElDia: boolean): void {
  const vale = todoElDia ? ES_UN_DIA : TIENE_HORA;
  if (!vale.test(inicio)) {
    throw new ErrorDeUso(
      todoElDia
        ? "Un evento de todo el día se guarda con la fecha sola, sin hora."
        : "A ese evento le falta la hora de empezar.",
    );
  }
  if (fin === null) return;
  if (!vale.test(fin)) {
    throw new ErrorDeUso(
      todoElDia
        ? "El final de un evento de todo el día también va sin hora."
        : "A ese evento le falta la hora de terminar.",
    );
  }
  if (Date.parse(fin) < Date.parse(inicio)) throw new ErrorDeUso("Un evento no puede terminar antes de empezar.");
}

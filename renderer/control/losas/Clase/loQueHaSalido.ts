import type { UltimaClase } from "../../../../bridge/contrato/plan.ts";

type Cuentas = Pick<UltimaClase, "apuntes" | "preguntas" | "tarjetas" | "tarjetasHoy">;

/** «Tiene un apunte. 2 preguntas del banco salen de ella.» */
export const decirLoQueHaSalido = ({ apuntes, preguntas, tarjetas, tarjetasHoy }: Cuentas): string =>
  [
    apuntes === 0 ? "Todavía sin apuntes." : `Tiene ${apuntes === 1 ? "un apunte" : `${apuntes} apuntes`}.`,
    ...(preguntas > 0 ? [decirLasPreguntas(preguntas)] : []),
    ...(tarjetas > 0 ? [decirLasTarjetas(tarjetas, tarjetasHoy)] : []),
  ].join(" ");

const decirLasPreguntas = (cuantas: number) =>
  cuantas === 1 ? "Una pregunta del banco sale de ella." : `${cuantas} preguntas del banco salen de ella.`;

function decirLasTarjetas(cuantas: number, paraHoy: number): string {
  const tuyas = `${cuantas === 1 ? "Una tarjeta" : `${cuantas} tarjetas`} en tu repaso`;
  if (paraHoy === 0) return `${tuyas}; ninguna vence hoy.`;
  return paraHoy === 1
    ? `${tuyas}; una vence hoy, mezclada con las demás.`
    : `${tuyas}; ${paraHoy} vencen hoy, mezcladas con las demás.`;
}

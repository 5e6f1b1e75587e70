import type { HuecosDeUnDia } from "../../../../bridge/contrato/eventos.ts";
import { enumerar } from "../../../../comun/texto/textos.ts";
import { formatearMinutos } from "../../../../comun/tiempo/duraciones.ts";

/** Lo que queda libre hoy, y lo que dura todo el día si hay algo. */
export function decirLosHuecos(dia: HuecosDeUnDia): string {
  const { todoElDia } = dia;
  if (todoElDia.length === 0) return decirLoLibre(dia);
  const ocupa =
    todoElDia.length === 1
      ? "que dura todo el día: no sé cuánto te ocupa"
      : "que duran todo el día: no sé cuánto te ocupan";
  return `${decirLoLibre(dia)} Hoy tienes además ${enumerar(todoElDia)}, ${ocupa}.`;
}

function decirLoLibre({ ventana: { desde, hasta }, huecos, minutos, minimo, cerrado }: HuecosDeUnDia): string {
  if (cerrado) return `Hoy ya no quedan huecos: el día que mira ORVELA acaba a las ${hasta}.`;
  if (huecos.length === 0) {
    return `De ${desde} a ${hasta} no te queda ningún hueco de ${minimo} minutos o más. Lo tienes ocupado.`;
  }
  const [primero] = huecos;
  if (primero!.desde === desde && primero!.hasta === hasta) {
    return `De ${desde} a ${hasta} lo tienes todo libre: ${formatearMinutos(minutos)}.`;
  }
  const ratos = huecos.map((hueco) => `${hueco.desde}–${hueco.hasta}`).join(" · ");
  return `De ${desde} a ${hasta} te quedan ${ratos} — ${formatearMinutos(minutos)} en total.`;
}

/** Se puede estudiar más de lo que hay libre, pero no sin saberlo. */
export function avisarSiNoCabe(tengo: number, { minutos, ventana, cerrado }: HuecosDeUnDia): string | null {
  if (cerrado || tengo <= minutos) return null;
  const quedan = minutos === 0 ? "cero huecos" : formatearMinutos(minutos);
  return (
    `Has dicho ${formatearMinutos(tengo)} y entre ahora y las ${ventana.hasta} te quedan ${quedan}. ` +
    "El plan durará lo que tú digas, pero no todo va a caber en un hueco."
  );
}

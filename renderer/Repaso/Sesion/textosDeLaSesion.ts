import type { EstadisticasDeMemoria } from "../../../bridge/contrato/repaso.ts";
import { type NivelDeMensajes, seCuentaLoTerminado } from "../../../comun/aspecto/nivelesDeMensajes.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { enMinutosYSegundos } from "../../../comun/tiempo/duraciones.ts";
import type { RepasoEnMarcha } from "../repasoEnMarcha.ts";

type Hecho = Pick<RepasoEnMarcha, "vistas" | "contestadas">;

/** Por dónde va el repaso: el título de la tarjeta que se ve y la línea de lo que se lleva hecho. */
export function describirAvance({ cola, vistas, contestadas }: Hecho & Pick<RepasoEnMarcha, "cola">) {
  const total = new Set([...vistas, ...cola.map(({ id }) => id)]).size;
  const yaHaSalido = cola[0] !== undefined && vistas.includes(cola[0].id);
  const hechas = `${contar(contestadas, "hecha", "hechas")} hasta ahora`;
  return {
    titulo: yaHaSalido ? "Vuelve una que ya ha salido" : `Tarjeta ${vistas.length + 1} de ${total}`,
    linea:
      contestadas === 0
        ? null
        : yaHaSalido
          ? `${vistas.length} de ${total} ${total === 1 ? "vista" : "vistas"} · ${hechas}`
          : hechas,
  };
}

/** «3 tarjetas repasadas, en 4 vueltas.» */
export function resumirLoHecho({ vistas, contestadas }: Hecho): string {
  const vueltas = contestadas > vistas.length ? `, en ${contar(contestadas, "vuelta", "vueltas")}` : "";
  return `${contar(vistas.length, "tarjeta repasada", "tarjetas repasadas")}${vueltas}.`;
}

export function resumirElFinal(repaso: Hecho & Pick<RepasoEnMarcha, "quitadas" | "aplazadas">): string {
  const { aplazadas } = repaso;
  const deHablar = `${contar(aplazadas, "tarjeta queda", "tarjetas quedan")} para cuando puedas hablar.`;
  if (repaso.contestadas > 0) return resumirLoHecho(repaso) + (aplazadas > 0 ? ` ${deHablar}` : "");
  if (aplazadas > 0) return deHablar;
  if (repaso.quitadas === 0) return "No quedaba ninguna tarjeta por repasar.";
  return `Has quitado ${contar(repaso.quitadas, "tarjeta", "tarjetas")}. No queda ninguna más por repasar.`;
}

/** Cómo va la memoria, para quien quiere que ORVELA le diga algo al terminar. */
export function comentarLaRetencion(
  { retencion: { parte, objetivo } }: Pick<EstadisticasDeMemoria, "retencion">,
  mensajes: NivelDeMensajes,
): string | null {
  if (parte === null || !seCuentaLoTerminado(mensajes)) return null;
  return `De lo que ya tenías aprendido, este mes has acertado el ${formatearPorcentaje(parte)}. El repaso está calculado para el ${formatearPorcentaje(objetivo)}.`;
}

/** Las opciones de un test van seguidas en su tarjeta, «¿Cuál? — a) una · b) dos», y así cuesta compararlas. */
export const cadaOpcionEnSuLinea = (pregunta: string): string =>
  pregunta.replace(/ — (?=a\) )| · (?=[b-z]\) )|\n(?=[a-z]\) )/g, "  \n"); // con los dos espacios también es un salto en Markdown

/** «4:59»: lo que queda del repaso corto, sin bajar de cero. */
export function formatearCuentaAtras(milisegundos: number): string {
  return enMinutosYSegundos(Math.max(0, Math.ceil(milisegundos / 1000)));
}

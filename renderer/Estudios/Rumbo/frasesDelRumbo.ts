import type { Hito, VistaDelRumbo } from "../../../bridge/contrato/rumbo.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { formatearFechaLarga } from "../../../comun/tiempo/fechas.ts";

export const contarMeses = (meses: number): string => contar(meses, "mes", "meses");

/** «un año» es uno; «unos 2 años» y «unos 9 meses», varios. */
const loQueQueda = (cuanto: string) => `${cuanto.startsWith("un ") ? "queda" : "quedan"} ${cuanto}`;

export function decirPorDondeVa({ hitos, cuantoQueda }: Pick<VistaDelRumbo, "hitos" | "cuantoQueda">): string {
  const ahora = hitos.find(({ estado }) => estado === "en curso");
  if (ahora) return `Ahora: ${ahora.nombre} · ${loQueQueda(cuantoQueda)}`;
  if (hitos.some(({ estado }) => estado === "pendiente")) return loQueQueda(cuantoQueda).replace("q", "Q");
  return hitos.some(({ estado }) => estado === "hecho")
    ? "No queda ninguna parada por hacer."
    : "No queda ninguna parada activa: están todas descartadas.";
}

type Parada = Pick<Hito, "estado" | "hecho_en" | "meses">;

/** Lo que oye de una parada quien no ve su color. */
export function decirEstado({ estado, hecho_en, meses }: Parada): string {
  if (estado === "hecho") return hecho_en ? `Hecha el ${formatearFechaLarga(hecho_en)}` : "Hecha";
  if (estado === "en curso") return "En curso ahora";
  return estado === "descartado" ? "Descartada" : `Pendiente, ${contarMeses(meses)}`;
}

/** Lo que se lee debajo de su barra. */
export function decirCuando({ estado, hecho_en, meses }: Parada): string {
  const cuando = estado === "hecho" && hecho_en ? formatearFechaLarga(hecho_en) : contarMeses(meses);
  return `${{ hecho: "✓ ", "en curso": "▸ ", pendiente: "", descartado: "" }[estado]}${cuando}`;
}

export function decirDeDondeSale(fuente: string | null): string {
  if (!fuente) return "Esta parada la escribiste tú, así que no hay ninguna norma detrás.";
  const sitio = URL.parse(fuente)?.hostname.replace(/^www\./, "") ?? fuente;
  return `La regla sale de ${sitio}.`;
}

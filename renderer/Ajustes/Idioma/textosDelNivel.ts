/*
 * Turns level data into the phrases shown by the panels: labels for origins and areas, where the
 * current level comes from, and why a lower one is proposed.
 */
import type { EstadoDeNivel, FilaDeNivel } from "../../../bridge/contrato/ingles.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";

/**
 * Typed over the origins of the contract, so a new origin does not compile until it has a label.
 */
export const rotulosDeOrigen: Readonly<Record<FilaDeNivel["origen"], string>> = {
  prueba: "Prueba de nivel",
  continua: "Revisión de lo que repasas",
  mano: "Lo pusiste tú",
};

export const rotulosDeArea = {
  gramatica: "Gramática",
  vocabulario: "Vocabulario",
  lectura: "Comprensión lectora",
} as const;

export function decirDeDondeSale({ medido, curva }: Pick<EstadoDeNivel, "medido" | "curva">): string {
  if (medido === null) return "Sin medir: es el que se supone";
  // Counts on the curve running from oldest to newest.
  const ultimo = curva.at(-1);
  // The last row explains the level only if it matches. With B2 in force and B1 in the last row,
  // or an empty curve, its date and origin would mislead.
  if (ultimo?.nivel !== medido) return "El que has puesto tú";
  const dia = formatearMarcaDeTiempo(ultimo.fecha);
  switch (ultimo.origen) {
    case "prueba":
      return `Medido en la prueba del ${dia}`;
    case "continua":
      return ultimo.automatico ? `Subió solo el ${dia}, por lo que repasas` : `Ajustado el ${dia}, con tu permiso`;
    case "mano":
      return `Lo pusiste tú el ${dia}`;
  }
}

/**
 * A `motivo` that is absent, not text or just spaces gives the fallback; any other is returned
 * untouched.
 */
export function motivoDeLaPropuesta({ detalle }: Pick<FilaDeNivel, "detalle">): string {
  const { motivo } = leerObjeto(detalle);
  return typeof motivo === "string" && motivo.trim() ? motivo : "Se guardó sin las cifras que lo sostienen.";
}

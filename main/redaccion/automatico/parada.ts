import type { EstadoAutomatico } from "../../../bridge/contrato/ia.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { horaLocal, hoy } from "../../../comun/tiempo/fechas.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";
import type { AjustesAutomaticos } from "./ajustesAutomaticos.ts";
import type { DecisionAutomatica } from "./decision.ts";

// Por qué se paró al llegar a un tope, mientras siga siendo verdad.

const AJUSTE = "automatico.parada";

type Topes = Pick<AjustesAutomaticos, "topeDia" | "topeMensual">;

/** Sólo se apunta un tope: lo demás no lo arregla esperar ni subir nada. */
export function apuntarParada(decision: DecisionAutomatica, { topeDia, topeMensual }: Topes, momento: Date): void {
  if (decision.sigue || (decision.motivo !== "tope_dia" && decision.motivo !== "tope_mensual")) return;
  const { motivo, explicacion } = decision;
  const parada = {
    dia: hoy(momento),
    hora: horaLocal(momento.toISOString()),
    explicacion,
    motivo,
    topeDia,
    topeMensual,
  };
  escribirAjuste(AJUSTE, JSON.stringify(parada));
}

export const olvidarParada = (): void => escribirAjuste(AJUSTE, "");

export function paradaVigente(
  ajustes: Pick<AjustesAutomaticos, "modo" | "previsionSola" | "hoy"> & Topes,
): EstadoAutomatico["parada"] {
  const { dia, hora, explicacion, motivo, topeDia, topeMensual } = leerObjeto(leerAjuste(AJUSTE) || null);
  if (typeof dia !== "string" || typeof hora !== "string" || typeof explicacion !== "string") return null;
  if (ajustes.modo === "no" && !ajustes.previsionSola) return null;
  const sigue =
    motivo === "tope_mensual"
      ? dia.slice(0, 7) === ajustes.hoy.slice(0, 7) && (topeMensual ?? ajustes.topeMensual) === ajustes.topeMensual
      : dia === ajustes.hoy && (topeDia ?? ajustes.topeDia) === ajustes.topeDia;
  return sigue ? { dia, hora, explicacion } : null;
}

import { canal } from "../canal.ts";

export type ServicioConectado = "plaud" | "telegram" | "google";

export interface RecuentoDeBandeja {
  readonly sinAsignatura: number;
  readonly porConfirmar: number;
  readonly noSeHaPodidoLeer: number;
  readonly pasosQueFallaron: number;
  readonly notasSinAsignatura: number;
  readonly conexionesCaidas: readonly ServicioConectado[];
  readonly total: number;
}

export const bandeja = {
  recuento: canal<() => RecuentoDeBandeja>("bandeja:recuento"),
};

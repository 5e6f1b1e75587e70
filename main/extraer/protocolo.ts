import type { MetadatosDeFuente, TipoDeFuente } from "../../bridge/contrato/fuentes.ts";

/** Memoria de verdad, no sólo la de JavaScript. */
export const MEMORIA_DEL_EXTRACTOR = 768 * 1_048_576;

export interface PeticionDeExtraccion {
  readonly ruta: string;
  readonly tipo: TipoDeFuente;
}

export type RespuestaDeExtraccion =
  | { readonly ok: true; readonly texto: string; readonly metadatos: MetadatosDeFuente }
  | { readonly ok: false; readonly frase: string; readonly pasajera: boolean };

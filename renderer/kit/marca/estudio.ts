/** Quien firma ORVELA. Mientras no tenga página, su nombre va sin enlace. */
export interface Firmante {
  readonly nombre: string;
  readonly web?: `https://${string}`;
}

export const ESTUDIO: Firmante = { nombre: "Zembrat" };
export const AUTOR: Firmante = { nombre: "Alma Zembrat" };

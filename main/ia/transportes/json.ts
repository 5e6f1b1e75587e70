import { esObjeto, valorDeJson } from "../../../comun/objetos.ts";

export type Objeto = Readonly<Record<string, unknown>>;

// Lo que manda un proveedor puede venir de cualquier forma: lo que no es lo que se espera cuenta como nada.
export const comoObjeto = (valor: unknown): Objeto => (esObjeto(valor) ? valor : {});
export const comoLista = (valor: unknown): readonly Objeto[] => (Array.isArray(valor) ? valor.filter(esObjeto) : []);
export const comoTexto = (valor: unknown): string => (typeof valor === "string" ? valor : "");
export const comoNumero = (valor: unknown): number => (typeof valor === "number" && valor > 0 ? valor : 0);

export function leerJson(texto: string): Objeto | null {
  const valor = valorDeJson(texto);
  return esObjeto(valor) ? valor : null;
}

/** Lo que dice el proveedor va al registro, recortado: puede repetir un trozo de lo que se le mandó. */
export function apuntarMotivo(que: string, error: Objeto): void {
  const motivo = comoTexto(error["message"]).trim();
  if (motivo) console.error(`[ia] ${que}: ${motivo.slice(0, 400)}`);
}

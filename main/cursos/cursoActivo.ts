import { escribirAjuste, leerAjuste } from "../datos/index.ts";

const AJUSTE = "estudio_activo";

/** El curso abierto en pantalla. Sólo vale un número entero escrito tal cual: «7x» o «1.5» no son ningún curso. */
export const cursoActivo = (): number | null => leerIdGuardado(leerAjuste(AJUSTE));

export const ponerCursoActivo = (curso: number): void => escribirAjuste(AJUSTE, String(curso));
export const olvidarCursoActivo = (): void => escribirAjuste(AJUSTE, "");

export function leerIdGuardado(valor: string | null): number | null {
  const texto = valor?.trim() ?? "";
  return /^\d+$/.test(texto) && Number(texto) > 0 ? Number(texto) : null;
}

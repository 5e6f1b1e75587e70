import { rangoDelTopeDeModulo, rangoDelTopeDiario } from "../../comun/memoria.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";

const TOPE_SIN_PONER = 40;
const VOCABULARIO_SIN_PONER = 30;
const VOCABULARIO_MAXIMO = 200;
const FAMILIA_SIN_PONER = 15;

/** El ajuste como número; nada si está en blanco o no lo es. */
function leerNumero(clave: string): number | null {
  const texto = leerAjuste(clave)?.trim() ?? "";
  return texto === "" || !Number.isFinite(Number(texto)) ? null : Number(texto);
}

/** Tarjetas del curso que salen como mucho cada día. */
export function topeDiarioDeRepaso(): number {
  const elegido = leerNumero("repaso_tope_diario") ?? 0;
  const { minimo, maximo } = rangoDelTopeDiario;
  return elegido > 0 ? Math.min(maximo, Math.max(minimo, Math.round(elegido))) : TOPE_SIN_PONER;
}

/** Con 0 no sale ninguna. */
export function topeDeVocabulario(): number {
  const elegido = leerNumero("ingles_repaso_tope_diario") ?? VOCABULARIO_SIN_PONER;
  return elegido < 0 ? VOCABULARIO_SIN_PONER : Math.min(VOCABULARIO_MAXIMO, Math.round(elegido));
}

type FamiliaConTope = "verbos" | "materias" | "oposiciones";

/** Con 0 no sale ninguna. */
export function topeDeFamilia(familia: FamiliaConTope): number {
  const elegido = leerNumero(`${familia}.repaso_tope_diario`) ?? FAMILIA_SIN_PONER;
  const { minimo, maximo } = rangoDelTopeDeModulo;
  return Math.min(maximo, Math.max(minimo, Math.round(elegido)));
}

export const ponerTopeDeFamilia = (familia: FamiliaConTope, tope: number): void =>
  escribirAjuste(`${familia}.repaso_tope_diario`, String(tope));

import {
  aspectoPorDefecto,
  type ClaveDeAspecto,
  estilosDeRelojDeTipo as ESTILOS_DE_RELOJ,
  type EstiloDeReloj,
  OPCIONES_DE_ASPECTO,
  type TipoDeReloj,
  tiposDeReloj,
} from "../../../comun/aspecto/aspecto.ts";

/** Los ajustes tal como llegan del núcleo: texto, y los que nunca se han escrito no vienen. */
export type AjustesGuardados = Readonly<Partial<Record<string, string>>>;
export type Aspecto = Readonly<Record<ClaveDeAspecto, string>>;

/** Una opción que se enseña para elegir. */
export interface Eleccion {
  readonly clave: string;
  readonly nombre: string;
  readonly pie: string;
}

export const relieveMinimo = 0;
export const relieveMaximo = 1.6;
export const pasoDeRelieve = 0.1;

export function acotarRelieve(valor: string | number | null | undefined): number {
  const texto = String(valor ?? "").trim();
  const numero = texto === "" ? 1 : Number(texto);
  return Number.isFinite(numero) ? Math.min(Math.max(numero, relieveMinimo), relieveMaximo) : 1;
}

export function rotularRelieve(valor: string | number): string {
  const relieve = acotarRelieve(valor);
  return relieve === 0 ? "Plano" : `${Math.round(relieve * 100)} %`;
}

export function validarAjusteDeAspecto(ajustes: AjustesGuardados, clave: ClaveDeAspecto): string {
  const guardado = ajustes[clave];
  const permitidos: readonly string[] = OPCIONES_DE_ASPECTO[clave];
  return guardado !== undefined && permitidos.includes(guardado) ? guardado : aspectoPorDefecto[clave];
}

export const estilosDeRelojDeTipo = (tipo: string): readonly Eleccion[] =>
  ESTILOS_DE_RELOJ[esTipoDeReloj(tipo) ? tipo : "ninguno"];

const esTipoDeReloj = (tipo: string): tipo is TipoDeReloj => tiposDeReloj.some(({ clave }) => clave === tipo);

/** El estilo se guarda aparte del tipo: al pasar de números a agujas, el de antes ya no vale. */
export function elegirEstiloDeReloj(tipo: string, estilo: string): EstiloDeReloj {
  const estilos = estilosDeRelojDeTipo(tipo);
  const elegido = estilos.find(({ clave }) => clave === estilo) ?? estilos[0];
  return (elegido?.clave ?? "fina") as EstiloDeReloj;
}

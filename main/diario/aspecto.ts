import type { PortadasDelDiario } from "../../bridge/contrato/diario.ts";
import {
  type AspectoDelDiario,
  ASPECTO_DE_FABRICA,
  limpiarNombreDelCuaderno,
  MAXIMO_DE_SELLOS,
  OPCIONES_DEL_ASPECTO,
  PORTADAS,
  type PortadaDelMes,
  esMesDePortada,
  type Sello,
  SELLOS,
} from "../../comun/aspecto/cuaderno.ts";
import { leerLista, leerObjeto } from "../../comun/objetos.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";

// Cómo está vestido el Diario. Lo guardado que no se entienda, o que sea de otra versión, vale como sin poner.

const ASPECTO = "diario.aspecto";
const PORTADAS_DE_LOS_MESES = "diario.portadas";
/** Un mes por cada uno de los que se pueden vestir, de 2000 a 2199. */
const MAXIMO_DE_PORTADAS = 2400;

const estaEn = (opciones: readonly { readonly clave: string }[], valor: unknown): boolean =>
  opciones.some(({ clave }) => clave === valor);

export function aspectoGuardado(): AspectoDelDiario {
  const guardado = leerObjeto(leerAjuste(ASPECTO));
  const elegidas = Object.entries(OPCIONES_DEL_ASPECTO)
    .map(([campo, opciones]) => [campo, guardado[campo], opciones] as const)
    .filter(([, valor, opciones]) => estaEn(opciones, valor))
    .map(([campo, valor]) => [campo, valor]);
  const nombre = typeof guardado["nombre"] === "string" ? limpiarNombreDelCuaderno(guardado["nombre"]) : "";
  return { ...ASPECTO_DE_FABRICA, ...(Object.fromEntries(elegidas) as Partial<AspectoDelDiario>), nombre };
}

export function guardarAspecto(aspecto: AspectoDelDiario): AspectoDelDiario {
  escribirAjuste(ASPECTO, JSON.stringify(aspecto));
  return aspectoGuardado();
}

export const leerSellos = (guardados: string | null): Sello[] => {
  const conocidos = leerLista(guardados).filter((sello): sello is Sello => estaEn(SELLOS, sello));
  return [...new Set(conocidos)].slice(0, MAXIMO_DE_SELLOS);
};

export function portadasGuardadas(): PortadasDelDiario {
  const guardadas = Object.entries(leerObjeto(leerAjuste(PORTADAS_DE_LOS_MESES))).slice(0, MAXIMO_DE_PORTADAS);
  return Object.fromEntries(
    guardadas.filter(([mes, portada]) => esMesDePortada(mes) && portada !== "ninguna" && estaEn(PORTADAS, portada)),
  ) as PortadasDelDiario;
}

export function guardarPortada(mes: string, portada: PortadaDelMes): PortadasDelDiario {
  const { [mes]: _, ...demas } = portadasGuardadas();
  const nuevas = portada === "ninguna" ? demas : { ...demas, [mes]: portada };
  escribirAjuste(PORTADAS_DE_LOS_MESES, JSON.stringify(nuevas));
  return portadasGuardadas();
}

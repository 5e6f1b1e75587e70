import type { EstadoDeLosModos } from "../../bridge/contrato/ia.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { FUNCIONES_IA } from "../../comun/inteligencia/funciones.ts";
import { type ModoIa, MODOS_IA } from "../../comun/inteligencia/niveles.ts";
import { leerObjeto } from "../../comun/objetos.ts";
import { escribirAjustes, leerAjuste } from "../datos/index.ts";
import { FICHAS_DE_FUNCIONES } from "./funciones.ts";
import { esLaMismaRuta, rutaSegunModo } from "./modos.ts";
import { AJUSTE_DE_SOLO_LOCAL, soloLocal } from "./proveedores.ts";
import { ajusteDeEsfuerzo, ajusteDeNivel, modeloDeLaFuncion } from "./rutas.ts";
import { verModo } from "./verModo.ts";

const AJUSTE_DE_LO_DE_ANTES = "ia.modo_anterior";

export function estadoDeLosModos(): EstadoDeLosModos {
  const antes = leerLoDeAntes();
  return {
    modos: MODOS_IA.map(verModo),
    actual: soloLocal() ? "solo_local" : (MODOS_IA.find(esComoEstaLaTabla) ?? null),
    deshacer: antes && { modo: antes.modo, cuando: antes.cuando },
  };
}

const esComoEstaLaTabla = (modo: ModoIa): boolean =>
  FUNCIONES_IA.every((funcion) => {
    const ruta = rutaSegunModo(modo, funcion);
    return ruta !== null && esLaMismaRuta(ruta, modeloDeLaFuncion(funcion));
  });

/** Las funciones apagadas siguen apagadas: un modo sólo decide con qué se hace cada una. */
export function aplicarModo(modo: ModoIa, ahora = new Date()): void {
  escribirAjustes([
    [AJUSTE_DE_LO_DE_ANTES, JSON.stringify(fotoDeAhora(modo, ahora))],
    ...(modo === "solo_local" ? [] : tablaDelModo(modo)),
    [AJUSTE_DE_SOLO_LOCAL, modo === "solo_local" ? "1" : "0"],
  ]);
}

/** Lo que queda como de fábrica se guarda vacío, para que lo siga siendo si un día cambia. */
const tablaDelModo = (modo: ModoIa): [string, string][] =>
  FUNCIONES_IA.flatMap((funcion) => {
    const deFabrica = FICHAS_DE_FUNCIONES[funcion];
    const { nivel, esfuerzo } = rutaSegunModo(modo, funcion) ?? deFabrica;
    return [
      [ajusteDeNivel(funcion), nivel === deFabrica.nivel ? "" : nivel],
      [ajusteDeEsfuerzo(funcion), esfuerzo === deFabrica.esfuerzo ? "" : esfuerzo],
    ];
  });

export function deshacerModo(): void {
  const antes = leerLoDeAntes();
  if (!antes) throw new ErrorDeUso("No hay ningún modo que deshacer.");
  escribirAjustes([
    ...FUNCIONES_IA.flatMap((funcion): [string, string][] => [
      [ajusteDeNivel(funcion), textoDe(antes.niveles[funcion])],
      [ajusteDeEsfuerzo(funcion), textoDe(antes.esfuerzos[funcion])],
    ]),
    [AJUSTE_DE_SOLO_LOCAL, antes.soloLocal === "1" ? "1" : "0"],
    [AJUSTE_DE_LO_DE_ANTES, ""],
  ]);
}

const textoDe = (valor: unknown): string => (typeof valor === "string" ? valor : "");

/** La tabla y «Sólo local» tal como estaban justo antes del último modo. */
interface LoDeAntes {
  readonly modo: ModoIa;
  readonly cuando: string;
  readonly soloLocal: unknown;
  readonly niveles: Readonly<Record<string, unknown>>;
  readonly esfuerzos: Readonly<Record<string, unknown>>;
}

const fotoDeAhora = (modo: ModoIa, ahora: Date): LoDeAntes => ({
  modo,
  cuando: ahora.toISOString(),
  soloLocal: soloLocal() ? "1" : "0",
  niveles: Object.fromEntries(FUNCIONES_IA.map((funcion) => [funcion, leerAjuste(ajusteDeNivel(funcion)) ?? ""])),
  esfuerzos: Object.fromEntries(FUNCIONES_IA.map((funcion) => [funcion, leerAjuste(ajusteDeEsfuerzo(funcion)) ?? ""])),
});

function leerLoDeAntes(): LoDeAntes | null {
  const { modo, cuando, soloLocal, niveles, esfuerzos } = leerObjeto(leerAjuste(AJUSTE_DE_LO_DE_ANTES) || null);
  const conocido = MODOS_IA.find((uno) => uno === modo);
  if (!conocido || typeof cuando !== "string") return null;
  return { modo: conocido, cuando, soloLocal, niveles: comoMapa(niveles), esfuerzos: comoMapa(esfuerzos) };
}

const comoMapa = (valor: unknown): Readonly<Record<string, unknown>> =>
  typeof valor === "object" && valor !== null ? { ...valor } : {};

import { expect, test } from "vitest";
import type { ProgresoDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { textoDeLoQueFalta, vistaDeLaBarra } from "./estimacion.ts";

const alEmpezar: ProgresoDeTranscripcion = {
  fuenteId: 1,
  fase: "transcribiendo",
  porcentaje: null,
  empezo: 0,
  transcribiendoDesde: 0,
  ultimoAvance: null,
};
const trasAvanzar = (porcentaje: number, segundos: number) => ({
  ...alEmpezar,
  porcentaje,
  ultimoAvance: segundos * 1000,
});

test("la barra sólo dice cuánto falta cuando lo sabe", () => {
  const preparando = { ...alEmpezar, fase: "preparando", transcribiendoDesde: null } as const;
  const casos = [
    [preparando, 30, "Preparando el audio… · lleva menos de un minuto"],
    [alEmpezar, 5, "Transcribiendo · lleva menos de un minuto · calculando cuánto falta…"],
    [trasAvanzar(1, 40), 50, "Transcribiendo · 1 % · lleva menos de un minuto · calculando cuánto falta…"],
    [trasAvanzar(1, 40), 70, "Transcribiendo · 1 % · lleva 1 min · falta 1 h 5 min, más o menos"],
    [trasAvanzar(2, 20), 20, "Transcribiendo · 2 % · lleva menos de un minuto · faltan unos 16 min"],
    [trasAvanzar(5, 0), 20, "Transcribiendo · 5 % · lleva menos de un minuto · calculando cuánto falta…"],
    [trasAvanzar(100, 600), 601, "Transcribiendo · 100 % · lleva 10 min · falta menos de un minuto"],
  ] as const;
  for (const [progreso, segundos, esperado] of casos) {
    const { rotulo, detalle } = vistaDeLaBarra(progreso, segundos * 1000);
    expect(`${rotulo} · ${detalle}`).toBe(esperado);
  }
  expect([60, 5400, 7200].map((segundos) => textoDeLoQueFalta(segundos * 1000))).toEqual([
    "falta un minuto, más o menos",
    "falta 1 h 30 min, más o menos",
    "falta 2 h, más o menos",
  ]);
});

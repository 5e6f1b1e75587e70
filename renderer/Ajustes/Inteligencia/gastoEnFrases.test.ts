import "../../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import type { GastoDeIa } from "../../../bridge/contrato/ia.ts";
import { avisoDelTope, explicarLaCache, parteDelTope, ultimosMeses } from "./gastoEnFrases.ts";

const SIN_GASTO: GastoDeIa = {
  mes: 0,
  topeCentimos: 2500,
  porFuncion: [],
  cacheLectura: 0,
  cacheEscritura: 0,
  entrada: 0,
  meses: [],
};

test("el tope avisa desde el 80 %, y pasado no enseña más del 100 %", () => {
  const casos = [
    [0, 0, /^$/],
    [1999, 79.96, /^$/],
    [2000, 80, /^Vas por el 80 % del tope del mes\.$/],
    [2499, 99.96, /^Vas por el 99 % del tope del mes\.$/],
    [2500, 100, /^Has llegado al tope\./],
    [9000, 100, /^Has llegado al tope\./],
  ] as const;
  for (const [mes, parte, frase] of casos) {
    const suya = parteDelTope({ ...SIN_GASTO, mes });
    expect(suya).toBeCloseTo(parte);
    expect(avisoDelTope(suya) ?? "").toMatch(frase);
  }
});

test("un cero en la caché sólo es mala señal donde debería haber algo", () => {
  const casos = [
    ["anthropic", [], {}, "Todavía sin llamadas", undefined],
    ["anthropic", ["mensaje_del_dia"], { entrada: 20 }, "Todavía nada", undefined],
    ["anthropic", ["clasificar_fuente", "mensaje_del_dia"], { entrada: 900 }, "No aplica", undefined],
    ["anthropic", ["clasificar_fuente", "tutor_chat"], { entrada: 900 }, "Cero", "error"],
    ["gemini", ["tutor_chat"], { entrada: 900 }, "No aplica", undefined],
    ["gemini", ["tutor_chat"], { entrada: 900, cacheLectura: 100 }, "10 %", "acento"],
  ] as const;
  for (const [clave, funciones, tokens, insignia, tono] of casos) {
    const porFuncion = funciones.map((funcion) => ({ funcion, centimos: 1, llamadas: 1 }));
    const explicada = explicarLaCache({ ...SIN_GASTO, ...tokens, porFuncion }, { clave, nombre: clave });
    expect([explicada.insignia, explicada.tono], `${clave}: ${funciones.join()}`).toEqual([insignia, tono]);
  }
});

test("los seis últimos meses salen en orden, también los que no tuvieron gasto y al cambiar de año", () => {
  const meses = [
    { mes: "2025-11", centimos: 50 },
    { mes: "2026-02", centimos: 200 },
  ];
  expect(ultimosMeses(meses, "2026-02-28").map(({ nombre, parte }) => [nombre, parte])).toEqual([
    ["septiembre", 0],
    ["octubre", 0],
    ["noviembre", 0.25],
    ["diciembre", 0],
    ["enero", 0],
    ["febrero", 1],
  ]);
  expect(ultimosMeses([{ mes: "2026-02", centimos: 0 }], "2026-02-28")).toEqual([]);
});

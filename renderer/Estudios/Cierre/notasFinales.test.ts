import { expect, test } from "vitest";
import type { AsignaturaDelInforme, ResumenDelCurso } from "../../../bridge/contrato/cierre.ts";
import { conNotasEscritas, escribirNotasGuardadas, leerNotaFinal, notasParaCerrar } from "./notasFinales.ts";

const asignatura = (
  asignatura_id: number,
  origen: AsignaturaDelInforme["origen"],
  nota: number | null,
  mediaDeExamenes: number | null = null,
) => ({ asignatura_id, origen, nota, mediaDeExamenes }) as AsignaturaDelInforme;

const conFinal = asignatura(1, "final", 7.5, 6.25);
const conExamenes = asignatura(2, "examenes", 4, 4);
const sinNada = asignatura(3, null, null);
const todas = [conFinal, conExamenes, sinNada];

test("lo escrito en el campo de una nota es una nota, nada, quitar la que había o algo que no vale", () => {
  const casos = [
    [sinNada, "6", { que: "nota", nota: 6 }],
    [sinNada, " 7,25 ", { que: "nota", nota: 7.25 }],
    [sinNada, "", { que: "nada" }],
    [conExamenes, " ", { que: "nada" }],
    [conFinal, "", { que: "quitar" }],
    [sinNada, "10,5", { que: "mal" }],
    [sinNada, "7,255", { que: "mal" }],
    [sinNada, ",", { que: "mal" }],
    [sinNada, "1,2,3", { que: "mal" }],
  ] as const;
  for (const [cual, texto, esperado] of casos) {
    expect(leerNotaFinal(cual, { [cual.asignatura_id]: texto }), texto).toEqual(esperado);
  }
});

test("al cerrar van las que ya estaban, las nuevas y las que se quitan, y el resumen lo enseña antes", () => {
  const guardadas = escribirNotasGuardadas(todas);
  expect(guardadas).toEqual({ 1: "7,5" });
  expect(notasParaCerrar(todas, guardadas)).toEqual([{ asignatura_id: 1, nota: 7.5 }]);
  const escritas = { 1: "", 3: "9" };
  expect(notasParaCerrar(todas, escritas)).toEqual([
    { asignatura_id: 1, nota: null },
    { asignatura_id: 3, nota: 9 },
  ]);

  const resumen = { nota_media: 5.75, detalle: { asignaturas: todas } } as unknown as ResumenDelCurso;
  const conEsas = conNotasEscritas(resumen, escritas);
  expect(conEsas.nota_media).toBe(6.42);
  expect(conEsas.detalle?.asignaturas.map(({ origen, nota }) => [origen, nota])).toEqual([
    ["examenes", 6.25],
    ["examenes", 4],
    ["final", 9],
  ]);
  const antiguo = { nota_media: 5 } as ResumenDelCurso;
  expect(conNotasEscritas(antiguo, escritas)).toBe(antiguo);
});

import { expect, test } from "vitest";
import type { ParteDelDia, PlanDeLaNoche } from "../../../bridge/contrato/ia.ts";
import { contarLaNoche, resumirLaNoche, resumirLoAutomatico } from "./frasesDeLoAutomatico.ts";

const nada = { apuntes: 0, esquemas: 0, preguntas: 0, previsiones: 0, fallidos: 0, ultimos: [], centimos: 0 };
const hoy: ParteDelDia = { ...nada, dia: "2027-01-01" };
const ayer: ParteDelDia = { ...nada, dia: "2026-12-31" };

test("por la mañana se lee lo que ha hecho sola y lo que ha costado", () => {
  const casos = [
    [{}, null],
    [{ apuntes: 1, centimos: 12 }, "Hoy ha hecho sola 1 apunte, por 0,12\u00a0€."],
    [
      { apuntes: 2, esquemas: 1, preguntas: 1, previsiones: 1, centimos: 200 },
      "Hoy ha hecho sola 2 apuntes, 1 esquema, preguntas de 1 apunte y 1 previsión de lo que va a caer, por 2,00\u00a0€.",
    ],
    [
      { fallidos: 2, centimos: 5 },
      expect.stringMatching(
        /^Hoy no ha terminado nada, y ha gastado 0,05\u00a0€\. 2 pasos fallaron o no dejaron nada /,
      ),
    ],
  ] as const;
  for (const [parte, frase] of casos) expect(resumirLoAutomatico({ ...hoy, ...parte }, "Hoy")).toEqual(frase);

  const noche = { dia: ayer.dia, hora: "03:10", encolados: 1, nota: "No cabe." };
  const parada = { dia: ayer.dia, hora: "03:10", explicacion: "No cabe." };
  const fue = "La pasada de noche fue ayer a las 03:10: puso 1 paso en la cola.";
  expect(resumirLaNoche({ hoy, ayer, parada: null }, noche)).toBe(`${fue} No cabe.`);
  expect(resumirLaNoche({ hoy, ayer, parada }, noche)).toBe(fue);
});

test("de noche se enseñan ocho trabajos, y se cuentan los demás", () => {
  const linea = { que: "apuntes", titulo: "T", cota: 20 } as const;
  const copia = { que: "copia", titulo: "La copia", cota: 0 } as const;
  const plan: PlanDeLaNoche = { dia: "2027-01-01", saltada: false, lineas: [], techo: 0, esperan: 0, nada: "Apagado." };
  const con = (cuantas: number) => contarLaNoche({ ...plan, lineas: Array(cuantas).fill(linea), techo: 1, nada: null });
  expect(con(8)).toMatchObject({
    lineas: { length: 8 },
    detras: [expect.stringContaining("Todo junto"), expect.any(String)],
  });
  expect(con(9).detras[0]).toBe("Y uno más, que también entra y está contado en lo de abajo.");
  expect(con(11).detras[0]).toBe("Y 3 más, que también entran y están contados en lo de abajo.");
  expect(contarLaNoche(plan)).toEqual({ sinNada: "Apagado.", lineas: [], detras: [] });
  expect(contarLaNoche({ ...plan, lineas: [copia] })).toEqual({
    sinNada: null,
    lineas: [{ que: "La copia", coste: "no cuesta nada" }],
    detras: [],
  });
  expect(contarLaNoche({ ...plan, saltada: true, lineas: [linea] })).toMatchObject({ lineas: [], detras: [] });
});

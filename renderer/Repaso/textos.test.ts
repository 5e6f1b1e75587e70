import { expect, test } from "vitest";
import type { EstadisticasDeMemoria, ResumenDeRepaso, TarjetaDeCola } from "../../bridge/contrato/repaso.ts";
import { decirLoQueQueda, hoyNoSaleNada, noHayTarjetas } from "./textosDeHoy.ts";
import { resumirLaPrevision } from "./Memoria/textosDeLaMemoria.ts";
import { rotularTarjeta } from "./Sesion/queEsLaTarjeta.ts";
import {
  cadaOpcionEnSuLinea,
  describirAvance,
  formatearCuentaAtras,
  resumirElFinal,
} from "./Sesion/textosDeLaSesion.ts";

const NADA = { vencen: 0, nuevas: 0, saldran: 0, tope: 20 };
const resumen = (campos: Partial<ResumenDeRepaso>): ResumenDeRepaso => ({
  ...NADA,
  total: 0,
  hechasHoy: 0,
  tarjetasHoy: 0,
  manana: 0,
  esperanAlExamen: 0,
  vocabulario: NADA,
  verbos: NADA,
  materias: NADA,
  oposiciones: NADA,
  ...campos,
});

test("las tarjetas de cualquier familia bastan para que haya algo que repasar", () => {
  const doce = { ...NADA, vencen: 12, saldran: 12 };
  for (const familia of ["vocabulario", "verbos", "materias", "oposiciones"] as const) {
    const suyas = resumen({ [familia]: doce });
    expect([noHayTarjetas(suyas), hoyNoSaleNada(suyas)], familia).toEqual([false, false]);
  }
  expect([noHayTarjetas(resumen({})), hoyNoSaleNada(resumen({ total: 9 }))]).toEqual([true, true]);
  // Las de una oposición, ya hechas: se ha acabado por hoy, no es que no haya.
  for (const campos of [{ tarjetasHoy: 7 }, { manana: 7 }]) expect(noHayTarjetas(resumen(campos))).toBe(false);
});

test("después de tres semanas fuera se dice lo que sale hoy, sin prometer para mañana lo que no cabe", () => {
  const vocabulario = { ...NADA, vencen: 12, saldran: 12 };
  const casos = [
    [{ vencen: 24, saldran: 20, vocabulario }, "Hoy salen 32, contando todo; el resto, mañana."],
    [{ vencen: 312, nuevas: 41, saldran: 20 }, "Hoy salen 20, contando todo; el resto, en los próximos días."],
    [{ vencen: 292, manana: 3 }, "Hoy ya no sale ninguna más; el resto, en los próximos días."],
    [{ manana: 3, vocabulario: { ...NADA, vencen: 9, tope: 0 } }, "Mañana tocan 3."],
    [{ vencen: 3, saldran: 3, vocabulario }, null],
  ] as const;
  for (const [campos, frase] of casos) expect(decirLoQueQueda(resumen(campos))).toBe(frase);
});

test("por dónde va el repaso y cómo ha acabado", () => {
  const cola = (...ids: number[]) => ids.map((id) => ({ id }) as TarjetaDeCola);
  expect(describirAvance({ cola: cola(1, 2, 3), vistas: [], contestadas: 0 })).toEqual({
    titulo: "Tarjeta 1 de 3",
    linea: null,
  });
  expect(describirAvance({ cola: cola(3, 1), vistas: [1, 2], contestadas: 2 })).toEqual({
    titulo: "Tarjeta 3 de 3",
    linea: "2 hechas hasta ahora",
  });
  expect(describirAvance({ cola: cola(1), vistas: [1], contestadas: 1 })).toEqual({
    titulo: "Vuelve una que ya ha salido",
    linea: "1 de 1 vista · 1 hecha hasta ahora",
  });
  const finales = [
    [{ vistas: [1, 2, 3], contestadas: 4, quitadas: 1, aplazadas: 0 }, "3 tarjetas repasadas, en 4 vueltas."],
    [
      { vistas: [1], contestadas: 1, quitadas: 0, aplazadas: 2 },
      "1 tarjeta repasada. 2 tarjetas quedan para cuando puedas hablar.",
    ],
    [{ vistas: [], contestadas: 0, quitadas: 1, aplazadas: 1 }, "1 tarjeta queda para cuando puedas hablar."],
    [
      { vistas: [], contestadas: 0, quitadas: 1, aplazadas: 0 },
      "Has quitado 1 tarjeta. No queda ninguna más por repasar.",
    ],
    [{ vistas: [], contestadas: 0, quitadas: 0, aplazadas: 0 }, "No quedaba ninguna tarjeta por repasar."],
  ] as const;
  for (const [repaso, frase] of finales) expect(resumirElFinal(repaso)).toBe(frase);
  expect([299_001, 59_000, -1].map(formatearCuentaAtras)).toEqual(["5:00", "0:59", "0:00"]);
});

test("cada tarjeta dice de qué es y por qué sale", () => {
  const casos = [
    [{ familia: "vocabulario", modo: null, estado: "nueva" }, ["Reconocerla", "Primera vez"]],
    [{ familia: "materia", origen: "pregunta", estado: "nueva" }, ["Prueba de acceso", "La fallaste jugando"]],
    [{ familia: "academica", origen: "fallo", asignatura_nombre: "Biología" }, ["Biología", "La fallaste"]],
    [{ familia: "academica", origen: "a_mano", escrita_por: "orvela" }, ["La escribió Orvela"]],
  ] as const;
  for (const [campos, rotulos] of casos) {
    const tarjeta = { modo: null, origen: "glosario", estado: "repaso", asignatura_nombre: null, tema_titulo: null };
    const puesta = { ...tarjeta, ...campos } as unknown as TarjetaDeCola;
    expect(rotularTarjeta(puesta).map(({ texto }) => texto)).toEqual(rotulos);
  }
});

test("de dos días con lo mismo se nombra el primero, y una sola tarjeta se dice en singular", () => {
  const prevision = [4, 9, 0, 9].map((vencen, i) => ({ dia: `2026-03-0${i + 1}`, vencen }));
  const estadisticas = { prevision, atrasadas: 3 } as unknown as EstadisticasDeMemoria;
  expect(resumirLaPrevision(estadisticas)).toBe(
    "Vencen 22 en los próximos 7 días y 22 en 30, contando hoy 3 atrasadas. El día con más es el 2/3, con 9.",
  );
  const una = { prevision: [0, 1].map((vencen, i) => ({ dia: `2026-03-0${i + 1}`, vencen })), atrasadas: 0 };
  expect(resumirLaPrevision(una as unknown as EstadisticasDeMemoria)).toBe(
    "En los próximos 30 días vence una de las que ya has visto, el 2/3.",
  );
  const hoy = { prevision: [{ dia: "2026-03-01", vencen: 1 }], atrasadas: 0 };
  expect(resumirLaPrevision(hoy as unknown as EstadisticasDeMemoria)).toMatch(/visto, hoy\.$/);
});

test("en la tarjeta de un test cada opción va en su línea, y un guion o un punto de la pregunta no la parten", () => {
  expect(cadaOpcionEnSuLinea("El Ple — òrgan · col·legiat — què fa? — a) 1 · 2 · b) 3").split("  \n")).toEqual([
    "El Ple — òrgan · col·legiat — què fa?",
    "a) 1 · 2",
    "b) 3",
  ]);
  expect(cadaOpcionEnSuLinea("¿Cuál?\n\na) una\nb) dos")).toBe("¿Cuál?\n  \na) una  \nb) dos");
});

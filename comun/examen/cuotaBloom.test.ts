import { expect, test } from "vitest";
import {
  comprobarCuotaBloom,
  CUOTA_BLOOM_DE_FABRICA,
  cuotaDelLote,
  cuotaDeRefuerzo,
  leerCuotaBloom,
  type NivelBloom,
  validarCuotaBloom,
} from "./cuotaBloom.ts";
import { frasesDeCuota, refuerzoDeCuota } from "./frasesDeCuota.ts";

const cuota = (recordarMax: number, comprenderMin: number, aplicarOMasMin: number) => ({
  recordarMax,
  comprenderMin,
  aplicarOMasMin,
});
const niveles = (cuantos: Partial<Record<NivelBloom | "sin", number>>) =>
  Object.entries(cuantos).flatMap(([nivel, n]) =>
    Array.from({ length: n }, () => (nivel === "sin" ? null : (nivel as NivelBloom))),
  );

test("una cuota guardada que no vale se lee como la de fábrica", () => {
  const casos = [
    [null, CUOTA_BLOOM_DE_FABRICA],
    ["no es JSON", CUOTA_BLOOM_DE_FABRICA],
    [JSON.stringify(cuota(40.5, 20, 25)), CUOTA_BLOOM_DE_FABRICA],
    [JSON.stringify(cuota(40, 100, 100)), CUOTA_BLOOM_DE_FABRICA],
    [JSON.stringify(cuota(40, 0, 100)), cuota(40, 0, 99)],
    [JSON.stringify({ ...cuota(10, 30, 60), todasDelLote: true }), cuota(10, 30, 60)],
  ] as const;
  for (const [guardada, leida] of casos) expect(leerCuotaBloom(guardada), String(guardada)).toEqual(leida);
  expect(validarCuotaBloom(cuota(40, 60, 50))).toBe(
    "Los dos mínimos suman más de 100 %: ningún lote podría cumplirlos.",
  );
});

test("los tantos por ciento se reparten en preguntas enteras que caben en el lote", () => {
  const casos = [
    [CUOTA_BLOOM_DE_FABRICA, 3, cuota(1, 1, 1)],
    [CUOTA_BLOOM_DE_FABRICA, 5, cuota(2, 1, 2)],
    [CUOTA_BLOOM_DE_FABRICA, 25, cuota(10, 5, 7)],
    [CUOTA_BLOOM_DE_FABRICA, 30, cuota(12, 6, 8)],
    [cuotaDeRefuerzo(["comprender"]), 3, cuota(0, 3, 0)],
    [cuotaDeRefuerzo(["aplicar_o_mas", "comprender"]), 5, cuota(0, 2, 2)],
  ] as const;
  for (const [de, cuantas, esperada] of casos) expect(cuotaDelLote(de, cuantas)).toEqual(esperada);
});

test("un lote que no cumple dice cuántas sobran o faltan, y cuántas pedir", () => {
  const casos = [
    [
      niveles({ recordar: 6, comprender: 1, aplicar: 3 }),
      CUOTA_BLOOM_DE_FABRICA,
      [
        "De recordar hay 6 de 10 (60\u00a0%), y el máximo es un 40\u00a0%: sobran 4.",
        "De comprender hay 1 de 10 (10\u00a0%), y el mínimo es un 20\u00a0%: faltan 2.",
      ],
      { grupos: ["comprender"], faltan: 2, cuantas: 3, demasiadas: false },
    ],
    [
      niveles({ recordar: 1, crear: 3, sin: 2 }),
      cuota(0, 0, 0),
      [
        "De recordar hay 1 de 4 (25\u00a0%), y el máximo es un 0\u00a0%: sobran 1.",
        "2 no declaran nivel y no cuentan.",
      ],
      { grupos: [], faltan: 0, cuantas: 0, demasiadas: false },
    ],
    [
      niveles({ aplicar: 3, comprender: 1 }),
      cuotaDeRefuerzo(["aplicar_o_mas"]),
      ["Este lote tenía que ser todo de aplicar o más, y lo son 3 de 4: faltan 1."],
      { grupos: ["aplicar_o_mas"], faltan: 1, cuantas: 3, demasiadas: false },
    ],
    [
      niveles({ recordar: 12 }),
      cuota(100, 75, 0),
      ["De comprender hay 0 de 12 (0\u00a0%), y el mínimo es un 75\u00a0%: faltan 36."],
      { grupos: ["comprender"], faltan: 36, cuantas: 0, demasiadas: true },
    ],
    [
      niveles({ sin: 3 }),
      CUOTA_BLOOM_DE_FABRICA,
      ["Ninguna de estas preguntas declara su nivel, así que la cuota no se ha podido comprobar."],
      { grupos: [], faltan: 0, cuantas: 0, demasiadas: false },
    ],
    [[], cuotaDeRefuerzo(["comprender"]), [], { grupos: [], faltan: 0, cuantas: 0, demasiadas: false }],
  ] as const;
  for (const [lote, de, frases, oferta] of casos) {
    const comprobacion = comprobarCuotaBloom(lote, de);
    expect(frasesDeCuota(comprobacion)).toEqual(frases);
    expect(refuerzoDeCuota(comprobacion)).toEqual(oferta);
  }
});

test("las que se dice que sobran o faltan son justo las que hacen falta", () => {
  const cabe = (u: number, total: number, limite: number) => u * 100 <= limite * total;
  const llega = (u: number, total: number, limite: number) => u * 100 >= limite * total;
  const primera = (vale: (m: number) => boolean) => {
    let m = 0;
    while (!vale(m)) m += 1;
    return m;
  };
  for (let total = 1; total <= 12; total += 1) {
    for (let u = 0; u <= total; u += 1) {
      const lote = niveles({ recordar: u, comprender: total - u });
      for (let limite = 0; limite <= 99; limite += 1) {
        const [recordar, comprender] = comprobarCuotaBloom(lote, cuota(limite, limite, 0)).lineas;
        expect(recordar!.desvio).toBe(primera((m) => cabe(u - m, total - m, limite)));
        expect(comprender!.desvio).toBe(primera((m) => llega(total - u + m, total + m, limite)));
      }
    }
  }
});

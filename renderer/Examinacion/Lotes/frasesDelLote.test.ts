import { expect, test } from "vitest";
import type { LoQueSeLePide, ResultadoDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { comprobarCuotaBloom, CUOTA_BLOOM_DE_FABRICA, type NivelBloom } from "../../../comun/examen/cuotaBloom.ts";
import { refuerzoDeCuota } from "../../../comun/examen/frasesDeCuota.ts";
import {
  decirElCamino,
  decirLasQueYaHay,
  decirLoQueCuestaElRefuerzo,
  decirQueCumple,
  resumirCuota,
  rotularRefuerzo,
  temasQueSePiden,
} from "./frasesDelLote.ts";

const lote = (cambios: Partial<ResultadoDePreguntas>) =>
  ({ pedidas: 10, escritas: 10, tiradas: [], corregidas: 0, descartadas: 0, ...cambios }) as ResultadoDePreguntas;
const tirada = (motivo: string) => ({ enunciado: "¿?", motivo });

test("de un lote se cuenta lo que se quedó por el camino, con el motivo que más se repite", () => {
  const casos: [Partial<ResultadoDePreguntas>, RegExp[]][] = [
    [{}, []],
    [{ escritas: 6, tiradas: [tirada("A")] }, [/sólo se escribieron 7/, /^Una se descartó antes .* por esto: A$/]],
    [{ escritas: 7, tiradas: [tirada("A"), tirada("B"), tirada("B")] }, [/^3 se descartaron .* por esto: B$/]],
    [{ escritas: 8, tiradas: [tirada("A"), tirada("B")] }, [/por esto: A$/]],
    [
      { corregidas: 1, descartadas: 1 },
      [/^El revisor corrigió una antes/, /^El revisor tumbó una: está en cuarentena/],
    ],
    [{ corregidas: 2, descartadas: 3 }, [/corrigió 2 antes/, /tumbó 3: están en cuarentena/]],
  ];
  for (const [cambios, frases] of casos) {
    const dichas = decirElCamino(lote(cambios));
    expect(dichas).toHaveLength(frases.length);
    frases.forEach((frase, i) => expect(dichas[i]).toMatch(frase));
  }
});

test("si faltan de un nivel se ofrecen sólo ésas, con su precio, y un lote no baja de su mínimo", () => {
  const niveles: NivelBloom[] = [
    ...Array<NivelBloom>(3).fill("recordar"),
    "comprender",
    ...Array<NivelBloom>(6).fill("aplicar"),
  ];
  const oferta = refuerzoDeCuota(comprobarCuotaBloom(niveles, CUOTA_BLOOM_DE_FABRICA));
  expect(rotularRefuerzo(oferta)).toBe("Pedir 3 preguntas de comprender");
  expect(decirLoQueCuestaElRefuerzo(oferta, 1.3, false)).toBe(
    "Es otro lote del mismo apunte: un céntimo, más o menos. Se piden 3 porque un lote no baja de ahí.",
  );
  expect(decirLoQueCuestaElRefuerzo(oferta, null, false)).toMatch(/Calculando el coste…$/);
  expect(decirLoQueCuestaElRefuerzo(oferta, "sin-saber", false)).toMatch(/sin él no se pide\.$/);
  expect(decirLoQueCuestaElRefuerzo(oferta, null, true)).toMatch(/en tu ordenador: no cuesta nada\./);
});

test("la cuota se lee en preguntas de este lote, y dice de quién es", () => {
  expect(resumirCuota(CUOTA_BLOOM_DE_FABRICA, 10)).toMatch(
    /4 de recordar, al menos 2 .* 3 de aplicar o más \(la cuota de fábrica\)\.$/,
  );
  expect(resumirCuota({ ...CUOTA_BLOOM_DE_FABRICA, recordarMax: 10 }, 10)).toMatch(/1 de recordar.*\(tu cuota\)\.$/);
  const cumple = comprobarCuotaBloom(["comprender", "aplicar"], CUOTA_BLOOM_DE_FABRICA);
  expect(decirQueCumple(cumple)).toMatch(
    /: 0 de 2 de recordar \(como mucho un 40 %\), 1 de 2 de comprender \(al menos un 20 %\)/,
  );
});

test("se enseña lo que se le va a pedir, sin los temas que se quedan sin ninguna", () => {
  const tema = { tema_id: 1, dominio: null, peso: 1, dificultad: 3, dominado: false, nivel: "comprender" } as const;
  const temas = [
    { ...tema, titulo: "La célula", salen: 1, respuestas: 0 },
    { ...tema, titulo: "El ADN", salen: 2, respuestas: 9 },
    { ...tema, titulo: "Otro", salen: 0, respuestas: 9 },
  ];
  expect(temasQueSePiden({ temas, respuestas: 30, conBase: 2, cuantas: 3 })).toEqual([
    "La célula — 1 pregunta de «comprender», que todavía no has practicado",
    "El ADN — 2 preguntas de «comprender»",
  ]);
  const pedido = (yaEnElBanco: number, tuyos: number): LoQueSeLePide => ({ perfil: null, yaEnElBanco, tuyos });
  expect(decirLasQueYaHay(pedido(0, 0))).toBeNull();
  expect(decirLasQueYaHay(pedido(1, 0))).toMatch(/también 1 pregunta que ya tienes .* vuelva a escribir\.$/);
  expect(decirLasQueYaHay(pedido(5, 1))).toMatch(
    /De ésas, una la arreglaste tú: de esas no escribe ninguna versión\.$/,
  );
  expect(decirLasQueYaHay(pedido(5, 2))).toMatch(/De ésas, 2 las arreglaste tú/);
});

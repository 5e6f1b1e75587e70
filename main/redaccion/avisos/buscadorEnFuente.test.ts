import { expect, test } from "vitest";
import { buscadorEnFuente } from "./buscadorEnFuente.ts";

const dicho = [
  "Hoy toca la célula.",
  "El tema seis no entra",
  "en el examen.",
  "Repito: el tema seis no entra en el examen.",
];
const tiempos = JSON.stringify({
  origen: "whisper",
  segmentos: dicho.map((texto, i) => ({ desde_ms: i * 10_900, texto })),
});
const clase = { texto_bruto: dicho.join("\n"), tiempos };

test("la cita se guarda con las palabras de la clase y el segundo en que se dijo", () => {
  const casos = [
    [
      "EL TEMA SEIS no entra en el examen",
      null,
      { cita: "El tema seis no entra en el examen", segundo: null, repetida: true },
    ],
    [
      "el tema seis no entra en el examen",
      70,
      { cita: "el tema seis no entra en el examen", segundo: 32, repetida: false },
    ],
    [
      "el tema seis no entra en el examen",
      0,
      { cita: "El tema seis no entra en el examen", segundo: 10, repetida: false },
    ],
    ["hoy toca la célula", null, { cita: "Hoy toca la célula", segundo: 0, repetida: false }],
    ["el tema seis sí entra en el examen", null, null],
    ["la célula", null, null],
  ] as const;
  for (const [cita, posicion, hallada] of casos) {
    expect(buscadorEnFuente(clase)(cita, posicion), cita).toEqual(hallada);
  }
});

test("sin saber a qué momento corresponde, la cita va sin segundo", () => {
  const cita = "Hoy toca la célula";
  const sinMinutos = { cita, segundo: null, repetida: false };
  expect(buscadorEnFuente({ ...clase, tiempos: null })(cita)).toEqual(sinMinutos);
  // El texto se corrigió después y la frase ya no sale las mismas veces.
  expect(buscadorEnFuente({ ...clase, texto_bruto: `${clase.texto_bruto}\n${cita}.` })(cita, 0)).toEqual(sinMinutos);
});

import { expect, test } from "vitest";
import { claveDeTexto } from "../texto/titulos.ts";
import {
  minutoYSegundo,
  quitarMarcasInventadas,
  segmentoDeLaCita,
  segmentosConMarcas,
  textoConMarcas,
} from "./marcas.ts";

const clase = [
  { desde_ms: 0, texto: "Hoy vemos la célula." },
  { desde_ms: 10_500, texto: "[Música]" },
  { desde_ms: 12_000, texto: "El tema seis" },
  { desde_ms: 31_000, texto: "no entra en el examen." },
  { desde_ms: 33_000, texto: "¿Seguro?", hablante: "Ana" },
  { desde_ms: 4_503_000, texto: "Hasta mañana." },
];

test("cada medio minuto, o cada vez que habla otro, empieza una línea con su minuto", () => {
  const { texto, marcas } = segmentosConMarcas(clase);
  expect(texto.split("\n")).toEqual([
    "[00:00] Hoy vemos la célula. El tema seis",
    "[00:31] no entra en el examen.",
    "[00:33] Ana: ¿Seguro?",
    "[75:03] Hasta mañana.",
  ]);
  expect([...marcas]).toEqual([0, 31, 33, 4503]);
  const seguidos = Array.from({ length: 4 }, (_, i) => ({ desde_ms: i * 1000, texto: "x".repeat(350) }));
  expect([...segmentosConMarcas(seguidos).marcas]).toEqual([0, 2]);
  expect([59.9, -3].map(minutoYSegundo)).toEqual(["00:59", "00:00"]);
});

test("sin minutos guardados valen las marcas que ya traiga el texto", () => {
  const fuente = { tipo: "texto", texto_bruto: "[02:05] Uno\n[02:75] Dos\n(risas)", tiempos: null };
  expect(textoConMarcas(fuente)).toEqual({ texto: fuente.texto_bruto, marcas: new Set([125]) });
  expect(textoConMarcas({ ...fuente, tipo: "audio" }).texto).toBe("[02:05] Uno\n[02:75] Dos\n");
  const tiempos = JSON.stringify({ origen: "plaud", segmentos: [{ desde_ms: 5000, texto: "Hola" }] });
  expect(textoConMarcas({ ...fuente, tiempos }).texto).toBe("[00:05] Hola");
});

test("de los apuntes se van los minutos que nadie dijo", () => {
  const apuntes = {
    apuntesMd: "[1:02:03] Uno. [00:40] Dos.",
    resumen: "[00:41] ",
    destacados: ["[62:03] sí", "[09:09]"],
    dudas: [],
    titulo: "[09:09] igual",
  };
  expect(quitarMarcasInventadas(apuntes, new Set([3723]))).toEqual({
    r: { apuntesMd: "[62:03] Uno. Dos.", resumen: "", destacados: ["[62:03] sí"], dudas: [], titulo: "[09:09] igual" },
    quedan: 2,
    quitadas: 3,
  });
});

test("una frase se encuentra en el minuto en que empieza, aunque siga en el siguiente", () => {
  const buscar = (cita: string) => segmentoDeLaCita(cita, clase, claveDeTexto)?.desde_ms ?? null;
  expect(["El TEMA seis no entra", "no entra", "otra cosa", "…"].map(buscar)).toEqual([12_000, 31_000, null, null]);
});

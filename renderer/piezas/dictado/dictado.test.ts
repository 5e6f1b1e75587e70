import { expect, test } from "vitest";
import { codificarWav } from "../../../comun/sonido/wav.ts";
import { explicarDictado, juntarDictado, pasarDictado } from "./estadosDelDictado.ts";
import { clasificarFalloDeMicrofono } from "./fallosDelMicrofono.ts";
import { partirEnSilencios } from "./partirEnSilencios.ts";

test("el dictado sólo avanza cuando toca, y un fallo lo devuelve al principio", () => {
  expect(pasarDictado("grabando", "parar")).toBe("transcribiendo");
  expect(pasarDictado("transcribiendo", "parar")).toBe("transcribiendo");
  expect(pasarDictado("abriendo", "pulsar")).toBe("abriendo");
  for (const estado of ["abriendo", "grabando", "transcribiendo"] as const) {
    expect(pasarDictado(estado, "fallo")).toBe("parado");
  }
  const topes = [45, 60, 300].map((tope) => /(Al? .*) se para/.exec(explicarDictado("grabando", tope) ?? "")?.[1]);
  expect(topes).toEqual(["A los 45 segundos", "Al minuto", "A los 5 minutos"]);
  expect([juntarDictado("Uno. \n", " dos "), juntarDictado("", "dos"), juntarDictado("uno ", " ")]).toEqual([
    "Uno. dos",
    "dos",
    "uno ",
  ]);
});

test("una grabación larga se reparte sin perder nada y cortando en los silencios", () => {
  const bloques = Array.from({ length: 1000 }, (_, i) => new Float32Array(10).fill(i === 390 || i === 785 ? 0 : 0.5));
  const trozos = partirEnSilencios(bloques, 4000);
  expect(trozos.flat()).toEqual(bloques);
  expect(trozos.map(({ length }) => length)).toEqual([391, 395, 214]);
  expect(partirEnSilencios([], 4000)).toEqual([]);
  expect(partirEnSilencios(bloques.slice(0, 5), 4000)).toHaveLength(1);
});

test("el WAV dice lo que lleva, y lo que satura se recorta", () => {
  const wav = codificarWav([new Float32Array([0, 1]), new Float32Array([-3])], 16_000);
  const vista = new DataView(wav.buffer);
  expect(new TextDecoder().decode(wav.slice(0, 4))).toBe("RIFF");
  expect([vista.getUint32(4, true), vista.getUint32(24, true), vista.getUint32(40, true)]).toEqual([42, 16_000, 6]);
  expect([44, 46, 48].map((sitio) => vista.getInt16(sitio, true))).toEqual([0, 32_767, -32_767]);
});

test("cada fallo del micrófono se explica como lo que es", () => {
  const casos = [
    ["NotAllowedError", "", "sin_permiso"],
    ["NotFoundError", "Requested device not found", "sin_microfono"],
    ["NotReadableError", "Could not start audio source", "ocupado"],
    ["Error", "Falta la transcripción local.", "sin_transcripcion"],
    ["TypeError", "x", "desconocido"],
  ] as const;
  for (const [nombre, mensaje, clase] of casos) expect(clasificarFalloDeMicrofono(nombre, mensaje)).toBe(clase);
});

import { expect, test } from "vitest";
import { calidadDeTranscripcion, trozosDeTexto } from "./calidad.ts";
import { limpiarTranscripcion, textoDeSegmentos } from "../../../comun/transcripcion/limpieza.ts";
import { leerSrt } from "./srt.ts";
import { leerTiempos, serializarTiempos } from "../../../comun/transcripcion/tiempos.ts";

test("se van los ruidos y las repeticiones, y se queda lo que dijo el profesor", () => {
  const casos = [
    ["[Música]", ""],
    ["(en voz baja)", ""],
    ["[00:12] (risas)", "[00:12]"],
    ["Dice (en voz baja) que no (risas de fondo) y *tose*", "Dice (en voz baja) que no y"],
    ["♪ la la ♪ Empezamos [ruido]", "Empezamos"],
    ["Vale.\r\nVALE\nSeguimos\n\nvale", "Vale. Seguimos vale"],
  ] as const;
  expect(casos.map(([texto]) => limpiarTranscripcion(texto))).toEqual(casos.map(([, limpio]) => limpio));
});

const veces = (frase: string, cuantas: number) => Array<string>(cuantas).fill(frase);
const frases = (cuantas: number) => Array.from({ length: cuantas }, (_, i) => `frase ${i}`);

test("se nota cuando el programa de voz oyó silencio o se quedó repitiendo", () => {
  const intercalada = (repetida: number, otras: number) =>
    frases(otras).flatMap((frase, i) => (i < repetida ? ["vale", frase] : [frase]));
  const casos = [
    [[...veces("[Música]", 11), "hola"], "sin_voz"],
    [[...veces("[Música]", 8), "hola"], null],
    [[...veces("Gracias.", 9), "fin"], "repetitiva"],
    [[...veces("Gracias.", 8), "fin"], null],
    [intercalada(7, 13), "repetitiva"],
    [intercalada(6, 14), null],
    [[], null],
  ] as const;
  expect(casos.map(([trozos]) => calidadDeTranscripcion(trozos.map((texto) => ({ texto }))).motivo)).toEqual(
    casos.map(([, motivo]) => motivo),
  );
  expect(trozosDeTexto("Uno. Dos… ¿Tres?\n\nCuatro")).toHaveLength(4);
});

test("los subtítulos conservan su minuto aunque vengan desordenados o con un bloque suelto", () => {
  const srt = `\ufeff2\r\n00:01:02.5 --> 00:01:04,000\r\nSegundo\r\nrenglón\r\n \r\nsin tiempo\r\n\r\n1\r\n0:00:01,05 --> 0:00:02,0\r\n[Música]\r\nPrimero\r\n`;
  const segmentos = leerSrt(srt);
  expect(segmentos).toEqual([
    { desde_ms: 1050, texto: "Primero" },
    { desde_ms: 62_500, texto: "Segundo renglón" },
  ]);
  expect(leerTiempos(serializarTiempos({ origen: "whisper", segmentos }))).toEqual({ origen: "whisper", segmentos });
  const conTurnos = segmentos.map((segmento, i) => ({ ...segmento, hablante: i === 0 ? "Ana" : "Luis" }));
  expect(textoDeSegmentos(conTurnos)).toBe("Ana: Primero\nLuis: Segundo renglón");
});

import { expect, test } from "vitest";
import { aPcm16, Mezcla } from "./muestras.ts";
import { Remuestreador } from "./Remuestreador.ts";

const tono = (frecuencia: number, hercios: number, segundos = 1) =>
  Float32Array.from({ length: hercios * segundos }, (_, i) => Math.sin((2 * Math.PI * frecuencia * i) / hercios));

function remuestrear(sonido: Float32Array, desde: number, trozo = sonido.length): number[] {
  const remuestreador = new Remuestreador(desde, 16_000);
  const salida: number[] = [];
  for (let i = 0; i < sonido.length; i += trozo) salida.push(...remuestreador.empujar(sonido.subarray(i, i + trozo)));
  return [...salida, ...remuestreador.acabar(new Float32Array())];
}

/** Lo más que se aparta de lo que debería ser, lejos de los extremos. */
const desvio = (a: ArrayLike<number>, b: ArrayLike<number>) =>
  Math.max(...Array.from({ length: 14_000 }, (_, i) => Math.abs(a[i + 1000]! - b[i + 1000]!)));

test("de cualquier frecuencia sale el mismo sonido, ni más corto ni retrasado", () => {
  for (const hercios of [8000, 16_000, 22_050, 24_000, 44_100, 48_000]) {
    const salida = remuestrear(tono(440, hercios), hercios);
    expect(salida, `${hercios}`).toHaveLength(16_000);
    expect(desvio(salida, tono(440, 16_000)), `${hercios}`).toBeLessThan(0.01);
  }
  expect(Math.max(...remuestrear(tono(12_000, 48_000), 48_000).slice(100, -100))).toBeLessThan(0.01); // sería un silbido
  expect(() => new Remuestreador(44_100.5, 16_000)).toThrow("Frecuencias que no valen: 44100.5 → 16000");
});

test("da igual en qué trozos llegue", () => {
  const sonido = tono(440, 44_100);
  expect(remuestrear(sonido, 44_100, 1024)).toEqual(remuestrear(sonido, 44_100));
});

test("varios canales se juntan en uno y los números no se desbordan", () => {
  const mezcla = new Mezcla();
  const sonar = (...canales: readonly Float32Array[]) =>
    mezcla.anadir({
      numberOfChannels: canales.length,
      numberOfFrames: canales[0]!.length,
      copyTo: (destino, opciones) => (destino as Float32Array).set(canales[opciones!.planeIndex]!),
    });
  sonar(Float32Array.of(1, -1), Float32Array.of(0, -1));
  sonar(Float32Array.of(0.25));
  expect([...mezcla.sacar()]).toEqual([0.5, -1, 0.25]);
  sonar(new Float32Array(100_000).fill(0.5));
  expect(mezcla.sacar()).toHaveLength(100_000);
  expect([...aPcm16(Float32Array.of(-1, 1, 2, -3, 0))]).toEqual([-32_768, 32_767, 32_767, -32_768, 0]);
});

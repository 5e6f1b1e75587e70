import { afterEach, expect, test, vi } from "vitest";
import { cifrarConElLlavero, descifrarConElLlavero, hayLlavero } from "./index.ts";

afterEach(() => vi.unstubAllEnvs());

test("un secreto sólo se lee con la llave que lo cerró, y entero", () => {
  vi.stubEnv("ORVELA_LLAVE", "a1".repeat(32));
  expect(hayLlavero()).toBe(true);
  const cifrado = cifrarConElLlavero("clave-ñ-🔑");
  expect(Buffer.from(cifrado).includes("clave")).toBe(false);
  expect(descifrarConElLlavero(cifrado)).toBe("clave-ñ-🔑");

  const tocado = Uint8Array.from(cifrado);
  tocado[tocado.length - 1]! ^= 1;
  expect(() => descifrarConElLlavero(tocado)).toThrow("unable to authenticate");
  vi.stubEnv("ORVELA_LLAVE", "b2".repeat(32));
  expect(() => descifrarConElLlavero(cifrado)).toThrow("unable to authenticate");
});

test.runIf(process.platform === "linux")("sin llavero no se cifra nada", () => {
  vi.stubEnv("ORVELA_LLAVE", "");
  vi.stubEnv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/no/existe");
  expect(hayLlavero()).toBe(false);
  expect(() => cifrarConElLlavero("x")).toThrow("DBus");
});

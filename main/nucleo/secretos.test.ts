import { afterEach, expect, test, vi } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { leerAjuste, leerTodosLosAjustes } from "../datos/index.ts";
import { borrarSecreto, guardarSecreto, haySecreto, leerSecreto } from "./index.ts";

nucleoDePrueba();
afterEach(() => vi.unstubAllEnvs());

test("un secreto se guarda cifrado y recortado, y al borrarlo o dejarlo en blanco no queda nada", async () => {
  expect(haySecreto("ia.clave")).toBe(false);
  expect(await leerSecreto("ia.clave")).toBe("");
  await guardarSecreto("ia.clave", "  sk-secreta \n");
  expect(haySecreto("ia.clave")).toBe(true);
  expect(await leerSecreto("ia.clave")).toBe("sk-secreta");
  expect(JSON.stringify(leerTodosLosAjustes())).not.toContain("secreta");

  await guardarSecreto("ia.clave", "   ");
  expect([haySecreto("ia.clave"), await leerSecreto("ia.clave")]).toEqual([false, ""]);
  expect([leerAjuste("ia.clave_cifrada"), leerAjuste("ia.clave_puesta")]).toEqual(["", "0"]);
});

test("un secreto traído de otro ordenador consta, pero no se lee", async () => {
  await guardarSecreto("telegram.token", "123:abc");
  vi.stubEnv("ORVELA_LLAVE", "b2".repeat(32));
  expect(haySecreto("telegram.token")).toBe(true);
  await expect(leerSecreto("telegram.token")).rejects.toThrow("cifrado para otro ordenador");
});

test.runIf(process.platform === "linux")("sin llavero no se guarda ni se lee, pero sí se borra", async () => {
  await guardarSecreto("telegram.token", "123:abc");
  const antes = leerAjuste("telegram.token_cifrada");
  vi.stubEnv("ORVELA_LLAVE", "");
  vi.stubEnv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/no/existe");
  await expect(guardarSecreto("telegram.token", "otro")).rejects.toThrow("no puede guardar secretos");
  await expect(leerSecreto("telegram.token")).rejects.toThrow("no puede abrir el llavero");
  expect(leerAjuste("telegram.token_cifrada")).toBe(antes);
  borrarSecreto("telegram.token");
  expect(haySecreto("telegram.token")).toBe(false);
});

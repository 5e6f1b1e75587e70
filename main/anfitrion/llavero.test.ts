import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";
import { abrirLlavero } from "./index.ts";

afterEach(() => vi.unstubAllEnvs());

test("un secreto sólo se lee con la llave que lo cerró, y entero", async () => {
  vi.stubEnv("ORVELA_LLAVE", "a1".repeat(32));
  const llavero = await abrirLlavero();
  const cifrado = llavero.cifrar("clave-ñ-🔑");
  expect(Buffer.from(cifrado).includes("clave")).toBe(false);
  expect(llavero.descifrar(cifrado)).toBe("clave-ñ-🔑");

  const tocado = Uint8Array.from(cifrado);
  tocado[tocado.length - 1]! ^= 1;
  expect(() => llavero.descifrar(tocado)).toThrow("unable to authenticate");
  vi.stubEnv("ORVELA_LLAVE", "b2".repeat(32));
  const otro = await abrirLlavero();
  expect(() => otro.descifrar(cifrado)).toThrow("unable to authenticate");
});

test.runIf(process.platform === "linux")(
  "un llavero que no contesta no para el núcleo, y se pregunta una vez",
  async () => {
    const carpeta = mkdtempSync(join(tmpdir(), "orvela-llavero-"));
    let preguntas = 0;
    const mudo = createServer((conexion) => {
      preguntas += 1;
      conexion.once("data", () => setTimeout(() => conexion.destroy(), 200)); // se entera de que el núcleo sigue vivo
    }).listen(join(carpeta, "bus"));
    vi.stubEnv("ORVELA_LLAVE", "");
    vi.stubEnv("DBUS_SESSION_BUS_ADDRESS", `unix:path=${join(carpeta, "bus")}`);
    try {
      const alMismoTiempo = await Promise.allSettled([abrirLlavero(), abrirLlavero()]);
      expect(alMismoTiempo.map(({ status }) => status)).toEqual(["rejected", "rejected"]);
      const alPrincipio = preguntas;
      await expect(abrirLlavero(false)).rejects.toThrow("no se ha abierto");
      expect(preguntas).toBe(alPrincipio);
      await expect(abrirLlavero()).rejects.toThrow("no se ha abierto");
      expect(preguntas).toBe(alPrincipio * 2);
    } finally {
      mudo.close();
      await once(mudo, "close");
      rmSync(carpeta, { recursive: true });
    }
  },
);

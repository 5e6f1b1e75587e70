import { expect, test, vi } from "vitest";
import type { ClaveDeProveedor } from "../../comun/inteligencia/niveles.ts";
import type { UsoIa } from "./peticion.ts";
import { costeEnCentimos } from "./precios.ts";
import { proveedorPorClave } from "./proveedores.ts";

const NADA: UsoIa = { entrada: 0, salida: 0, cacheLectura: 0, cacheEscritura: 0 };
const UN_MILLON_LEIDO = { ...NADA, entrada: 1e6 };
const UN_MILLON_ESCRITO = { ...NADA, salida: 1e6 };

test("lo que cuesta sale del precio de su modelo, venga escrito como venga", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const casos: [ClaveDeProveedor, string, UsoIa, dolares: number][] = [
    ["anthropic", "claude-sonnet-5", { entrada: 1000, salida: 500, cacheLectura: 4000, cacheEscritura: 2000 }, 0.0128],
    ["anthropic", "claude-haiku-4-5", UN_MILLON_ESCRITO, 5],
    ["anthropic", "claude-haiku-4-5", NADA, 0],
    ["openai", "gpt-6-luna", { ...NADA, cacheLectura: 1e6 }, 0.01],
    ["openrouter", "anthropic/Claude-Opus-4.6", UN_MILLON_LEIDO, 5],
    ["gemini", "gemini-2.5-flash-preview-05-20", UN_MILLON_LEIDO, 0.3],
    ["openai", "gpt-5-mini-2025-08-07", UN_MILLON_LEIDO, 0.25],
    // Los desconocidos cuentan como el más caro de su casa, y los de gama alta, como el más caro de todos.
    ["anthropic", "claude-nuevo-9", UN_MILLON_LEIDO, 10],
    ["gemini", "gemini-9-flash", UN_MILLON_ESCRITO, 10],
    ["gemini", "gemini-9-pro", UN_MILLON_ESCRITO, 180],
    ["openai", "o9-mini", UN_MILLON_LEIDO, 30],
    ["openrouter", "casa/constructor", UN_MILLON_LEIDO, 30],
    ["openrouter", "meta/llama-4:free", UN_MILLON_LEIDO, 0],
    ["ollama", "claude-opus-5", UN_MILLON_LEIDO, 0],
  ];
  for (const [proveedor, modelo, uso, dolares] of casos) {
    const centimos = costeEnCentimos(modelo, uso, proveedorPorClave(proveedor));
    expect(centimos, modelo).toBeCloseTo((dolares / 1.08) * 100, 3);
  }
});

/*
 * Checks the wording of aQuienVa by joining its two parts with a space and matching each case
 * against a pattern.
 */
import { expect, test } from "vitest";
import { aQuienVa } from "./aQuienVa.ts";

test("se dice a quién llega lo que se manda, y no se asusta a quien no manda nada", () => {
  // The base case is a cloud provider with a key, and each row overrides only what it tests. The
  // first ollama row sets esLocal and soloLocal together to pin that esLocal wins.
  const situacion = { esLocal: false, soloLocal: false, hayClave: true };
  const casos = [
    ["gemini", {}, /^Todo esto va a Tal, que es .* y a nadie más\.$/],
    ["openrouter", {}, /que lo pasa a la empresa de cada modelo\.$/],
    ["gemini", { soloLocal: true }, /^A ninguna inteligencia de fuera: tienes «Sólo local» puesto\./],
    ["gemini", { hayClave: false }, /^A ninguna inteligencia: no has puesto ninguna clave\./],
    ["ollama", { esLocal: true, soloLocal: true }, /^A ninguna inteligencia de fuera\. Tienes puesto Tal/],
    ["ollama", {}, /va a los servidores de Ollama\./],
  ] as const;
  for (const [clave, cambios, frase] of casos) {
    expect(aQuienVa({ ...situacion, ...cambios, proveedor: { clave, nombre: "Tal" } }).join(" ")).toMatch(frase);
  }
});

import { expect, test } from "vitest";
import { type Colocacion, desplazar, normalizarColocacion, soltarSobre } from "./colocacion.ts";

const deFabrica = ["A", "B", "C", "D"];
const escribir = (colocacion: Colocacion | null) =>
  colocacion && colocacion.orden.map((id) => (colocacion.ocultas.includes(id) ? `(${id})` : id)).join(" ");

test("una colocación de otra versión, o rota, se compone sola sin perder lo que vale", () => {
  const casos: readonly (readonly [unknown, string])[] = [
    [{ orden: ["D", "B"], ocultas: ["B"] }, "D (B) A C"],
    [{ orden: ["C", "ya no existe", "C", 7], ocultas: ["ya no existe"] }, "C A B D"],
    [{ orden: "C", ocultas: null }, "A B C D"],
    [null, "A B C D"],
    [42, "A B C D"],
    [[], "A B C D"],
  ];
  for (const [guardada, esperada] of casos) {
    expect(escribir(normalizarColocacion(guardada, deFabrica)), JSON.stringify(guardada)).toBe(esperada);
  }
});

test("una losa se mueve de uno en uno o toma el puesto de otra, y las ocultas conservan el suyo", () => {
  const puesta: Colocacion = { orden: deFabrica, ocultas: ["B"] };
  expect(escribir(desplazar(puesta, "A", 1))).toBe("(B) A C D");
  expect(escribir(desplazar(puesta, "D", -1))).toBe("A (B) D C");
  expect(escribir(soltarSobre(puesta, "A", "C"))).toBe("(B) C A D");
  expect(escribir(soltarSobre(puesta, "D", "B"))).toBe("A D (B) C");
  for (const nada of [
    desplazar(puesta, "A", -1),
    desplazar(puesta, "D", 1),
    desplazar(puesta, "otra", 1),
    soltarSobre(puesta, "A", "A"),
    soltarSobre(puesta, "otra", "A"),
  ]) {
    expect(nada).toBeNull();
  }
});

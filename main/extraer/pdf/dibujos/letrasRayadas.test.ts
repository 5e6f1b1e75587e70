import { expect, test } from "vitest";
import { ponerRayadas, separarRayadas } from "./letrasRayadas.ts";

const ALTURA = 700;
const numeros = (puesto = "") => puesto.split(",").map(Number);

/** Cada letra, «i@55,-2.7,7», con dónde empieza, lo que sube y su tamaño, y cada raya, con dónde empieza y lo que baja. */
function leer(escrito: string, letras: string, rayas: string, fontName: string) {
  const pintadas = letras.split(" ").map((letra) => {
    const [str = "", sitio] = letra.split("@");
    const [x = 0, sube = 0, tam = 10] = numeros(sitio);
    return { str, fontName, width: tam / 2, transform: [tam, 0, 0, tam, x, ALTURA + sube] };
  });
  const trazadas = rayas.split(" ").map((raya) => {
    const [x = 0, baja = 0] = numeros(raya);
    return { x, fin: x + 5, abajo: ALTURA - baja, arriba: ALTURA - baja };
  });
  const visto = separarRayadas(trazadas, pintadas, (letra) => letra.fontName === "fórmulas");
  const trozo = { str: escrito, width: 5 * escrito.length, transform: [10, 0, 0, 10, 50, ALTURA] };
  return `${ponerRayadas([trozo], visto.rayadas, pintadas)[0]!.str} ${visto.rayas.length}`;
}

test("un vector y una matriz subrayados llevan su raya, y la de un quebrado o la de una respuesta no es suya", () => {
  // Lo que se lee y cuántas rayas quedan, lo que llega, sus letras y sus rayas.
  const casos = [
    ["ma̲ 0", "ma", "m@50 a@55", "55,1.5"],
    ["m̲ a̳ 0", "m a", "m@50 a@60", "50,1.5 60,1.5 60,3.5"],
    ["y̲ 0", "y", "y@50", "50,3.5"],
    ["x̲ 0", "x", "𝑥@50", "50,1.5"],
    ["y̲ 0", "y", "𝑦@50", "50,3.5"],
    ["A̲ v̲ 0", "A v", "A@50 v@60", "50.7,2 60,2.15"],
    ["a 1", "a", "a@50 2@50,-9", "50,1.8"],
    ["a̲ 0", "a", "a@50 2@50,-9,7", "50,1.8"], // el exponente de otro renglón
    ["U̲ 1", "U", "U@50 I@50,-13.5", "50,1.5 50,4.5"],
    ["1o 1", "1o", "1@50 o@55,3.6,8", "55,-2.2"],
    ["u 2", "u", "u@50 u@50,-11", "50,3.7 50,5"], // «u/ū»
  ] as const;
  for (const [leido, escrito, letras, rayas] of casos) expect(leer(escrito, letras, rayas, "fórmulas")).toBe(leido);
  // En la letra del texto sólo lo es con una fórmula al lado.
  const deTexto = [
    ["x̲ 0", "x", "x@50 i@55,-2.7,7", "50,1.6"],
    ["x̲ = 0", "x =", "x@50 =@58", "50,1.6"],
    ["x̲ · y 0", "x · y", "x@50 ·@58 y@65", "50,1.6"],
    ["= b̲ 0", "= b", "=@50 b@60", "60,1.6"],
    ["la b 1", "la b", "l@50 a@55 b@65", "65,1.6"],
  ] as const;
  for (const [leido, escrito, letras, rayas] of deTexto) expect(leer(escrito, letras, rayas, "texto")).toBe(leido);
});

import { parejaDeCadaSigno } from "./entreParentesis.ts";
import { esSuma, type Signo } from "./ordenDeFormula.ts";
import { FRASE } from "./palabras.ts";
import { esAlto } from "./sitioDeFormula.ts";

/** Los signos de cada fórmula: los que se tocan, y los de una misma fila sin texto en medio. */
export function agrupar<T>(signos: readonly Signo<T>[], texto: readonly Signo<T>[]): Signo<T>[][] {
  const sueltos = new Set(signos);
  const grupos: Signo<T>[][] = [];
  const suPareja = parejaDeCadaSigno(signos);
  const llaves = signos.filter((signo) => signo.texto === "{" && esAlto(signo));
  const vanJuntos = (uno: Signo<T>, otro: Signo<T>): boolean => {
    if (uno.renglon !== otro.renglon) return false;
    const pareja = suPareja.get(uno);
    const estanEnLaMisma = pareja !== undefined && pareja === suPareja.get(otro);
    return estanEnLaMisma || sonDeUnaColumna(uno, otro, llaves) || seTocan(uno, otro, texto);
  };
  for (const primero of sueltos) {
    const grupo = [primero];
    sueltos.delete(primero);
    for (const uno of grupo) {
      for (const otro of sueltos) if (vanJuntos(uno, otro) && sueltos.delete(otro)) grupo.push(otro);
    }
    grupos.push(grupo);
  }
  return grupos;
}

/** Las condiciones de una función a trozos pueden ir muy lejos de lo que vale, una justo debajo de otra. */
const sonDeUnaColumna = (uno: Signo<unknown>, otro: Signo<unknown>, llaves: readonly Signo<unknown>[]): boolean =>
  Math.abs(uno.x - otro.x) < 0.05 * uno.tam &&
  llaves.some(({ x, arriba, abajo }) => x < uno.x && [uno, otro].every(({ y }) => y > abajo && y < arriba));

function seTocan(uno: Signo<unknown>, otro: Signo<unknown>, texto: readonly Signo<unknown>[]): boolean {
  const tam = Math.max(uno.tam, otro.tam);
  const hueco = Math.max(uno.x, otro.x) - Math.min(uno.fin, otro.fin);
  const salto = Math.max(uno.abajo, otro.abajo) - Math.min(uno.arriba, otro.arriba);
  const flechas = [uno, otro].filter((signo) => signo.texto === "→").length;
  // Cada flecha es la de su vector: «AB⃗ × AC⃗».
  if (hueco > 0 && flechas === 2) return false;
  // La de «AB» casi la toca.
  if (hueco < 0 && salto < 0.1 * tam && flechas > 0) return true;
  // Los extremos de una suma van por encima y por debajo de ella.
  const sonExtremos = Math.min(uno.tam, otro.tam) < 0.85 * tam && [uno, otro].some((signo) => esSuma(signo.texto));
  if (sonExtremos && salto < 0.45 * tam && hueco < 0.6 * tam) return true;
  const cabe = [uno, otro].some((signo) => FRASE.test(signo.texto)) ? 1 : 2.5;
  if (salto > -0.05 * tam || hueco > cabe * tam) return false;
  return hueco < 0.2 * tam || !hayTextoEntre(uno, otro, tam, texto);
}

function hayTextoEntre(
  uno: Signo<unknown>,
  otro: Signo<unknown>,
  tam: number,
  texto: readonly Signo<unknown>[],
): boolean {
  const [desde, hasta] = [Math.min(uno.fin, otro.fin), Math.max(uno.x, otro.x)];
  // La coma entre dos exponentes queda por debajo de ellos, y en «a_i^(2^n) y x», mucho más.
  const abajo = Math.min(uno.abajo, otro.abajo, uno.renglon ?? Infinity) - 0.5 * tam;
  const arriba = Math.max(uno.arriba, otro.arriba);
  return texto.some(({ x, fin, y }) => x > desde - 0.2 * tam && fin < hasta + 1 && y > abajo && y < arriba);
}

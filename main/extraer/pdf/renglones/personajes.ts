import { acabaLaFrase } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";

/** «MARTA.— Sal de ahí.», «Luis (En voz baja): Ha hablado.» */
const PERSONAJE = /^(\p{Lu}\p{L}+(?: (?:de |la |el )?\p{Lu}\p{L}+){0,2}) ?(?:\([^)]*\))?(?:: |\. ?[—–-] ?)(?=\S)/u;
const VECES_QUE_HABLA = 2;
const PERSONAJES = new WeakMap<readonly LineaDePdf[], ReadonlySet<string>>();

/** En el diálogo de una obra o de una entrevista, cada uno empieza su renglón, por mucho que llene el suyo el de antes. */
export function hablaUnPersonaje(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, { texto, paso }] = [lineas[i]!, lineas[i + 1]!];
  const quien = acabaLaFrase(linea) && paso === null && PERSONAJE.exec(texto)?.[1];
  if (!quien) return false;
  if (!PERSONAJES.has(lineas)) {
    const hablan = lineas.flatMap((una) => PERSONAJE.exec(una.texto)?.[1] ?? []);
    const veces = Map.groupBy(hablan, (nombre) => nombre);
    const suyos = [...veces].flatMap(([nombre, suyas]) => (suyas.length >= VECES_QUE_HABLA ? [nombre] : []));
    PERSONAJES.set(lineas, new Set(suyos.length > 1 ? suyos : []));
  }
  return PERSONAJES.get(lineas)!.has(quien);
}

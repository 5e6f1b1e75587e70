import type { ParteTraducida } from "../../../bridge/contrato/ingles.ts";
import { pareceIngles } from "../../../comun/ingles/proporcionDeIngles.ts";
import type { BloqueDeTexto } from "./bloques.ts";

export interface TraduccionDeParrafo {
  readonly n: number;
  readonly es: string;
}

export interface Emparejado {
  readonly parejas: ParteTraducida["parejas"];
  /** Los números de los bloques que han vuelto sin traducción. */
  readonly sinTraducir: readonly number[];
  /** Las traducciones que no eran de ninguno, y se han tirado. */
  readonly sobrantes: number;
}

/** Pone cada traducción enfrente de su bloque, por el número: una nunca pasa a otro. */
export function emparejarTraducciones(
  bloques: readonly BloqueDeTexto[],
  traducciones: readonly TraduccionDeParrafo[],
): Emparejado {
  const porNumero = new Map(bloques.map((bloque) => [bloque.n, bloque]));
  const traducidos = new Map<number, string>();
  let sobrantes = 0;
  for (const { n, es } of traducciones) {
    const bloque = porNumero.get(n);
    const traducido = es.trim();
    if (!bloque || traducidos.has(n)) sobrantes += 1;
    else if (traducido !== "" && !sigueEnIngles(bloque, traducido)) traducidos.set(n, traducido);
  }
  const parejas = bloques.map(({ n, clase, texto: en }) => ({ n, clase, en, es: traducidos.get(n) ?? null }));
  return { parejas, sinTraducir: parejas.filter(({ es }) => es === null).map(({ n }) => n), sobrantes };
}

/** Un modelo despistado devuelve el párrafo como estaba. Un programa sí se queda en inglés. */
const sigueEnIngles = ({ clase }: BloqueDeTexto, traducido: string) => clase !== "codigo" && pareceIngles(traducido);

export function avisoDeEmparejado({ sinTraducir, sobrantes }: Emparejado): string | null {
  const frases = [...decirLosVacios(sinTraducir.length), ...decirLosTirados(sobrantes)];
  return frases.length === 0 ? null : [...frases, "Puedes pedir esa parte otra vez."].join(" ");
}

function decirLosVacios(cuantos: number): string[] {
  if (cuantos === 0) return [];
  if (cuantos === 1) return ["Un párrafo ha vuelto sin traducir y se queda vacío al lado, no con la de otro."];
  return [`${cuantos} párrafos han vuelto sin traducir y se quedan vacíos al lado, no con la de otro.`];
}

function decirLosTirados(cuantos: number): string[] {
  if (cuantos === 0) return [];
  if (cuantos === 1) return ["Ha vuelto una traducción de un párrafo que no se había mandado, y se ha tirado."];
  return [`Han vuelto ${cuantos} traducciones de párrafos que no se habían mandado, y se han tirado.`];
}

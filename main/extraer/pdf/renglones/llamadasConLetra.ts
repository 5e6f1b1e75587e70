import type { LineaDePdf } from "./linea.ts";
import { vaEnAlto } from "./llamadas.ts";

/** Las notas al final de Word se numeran «i», «ii», «iii», y las de un LaTeX pueden ir por letras. */
const NOTA = /^\[([a-z]|[ivx]{2,5}|[IVX]{1,5})\] /;

interface Llamada {
  readonly linea: LineaDePdf;
  /** Lo que lleva delante, que dice en qué sitio de su renglón está. */
  readonly tras: string;
}

/** «50 kbps^i» y «en casaiv»: la letra que va en alto detrás de un texto llama a la nota que la lleva, si no hay otra como ella. */
export function llamarConLetra(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const notas = paginas.flatMap((lineas, pagina) =>
    lineas.flatMap(({ texto, piezas }) => {
      const letra = NOTA.exec(texto)?.[1];
      return letra && piezas?.[0]?.texto.trim().startsWith(letra) ? [{ letra, pagina }] : [];
    }),
  );
  if (notas.length === 0) return paginas;
  const enAlto = paginas.map((lineas) => Map.groupBy(lineas.flatMap(letrasEnAlto), ({ letra }) => letra));
  const puestas = new Map<LineaDePdf, string>();
  for (const { letra, pagina } of notas) {
    // Las del final del documento se llaman desde cualquier página.
    const suyas = enAlto[pagina]!.get(letra) ?? enAlto.slice(0, pagina).flatMap((otras) => otras.get(letra) ?? []);
    const [suya, otra] = suyas;
    if (suya && !otra) puestas.set(suya.linea, ponerLlamada(puestas.get(suya.linea) ?? suya.linea.texto, letra, suya));
  }
  return paginas.map((lineas) => lineas.map((linea) => ({ ...linea, texto: puestas.get(linea) ?? linea.texto })));
}

/** Detrás de una letra suelta es un exponente: «x^i». */
const letrasEnAlto = (linea: LineaDePdf): readonly (Llamada & { readonly letra: string })[] =>
  (linea.piezas ?? []).flatMap((pieza, i, piezas) => {
    const tras = piezas[i - 1]?.texto.trim().slice(-3) ?? "";
    const llama = tras && vaEnAlto(pieza, linea) && !/(?<!\p{L})\p{L}$/u.test(tras);
    return llama ? [{ linea, tras, letra: pieza.texto.trim() }] : [];
  });

function ponerLlamada(texto: string, letra: string, { tras }: Llamada): string {
  const escritas = [`${tras}^${letra}`, `${tras}${letra}`].filter((escrita) => texto.split(escrita).length === 2);
  return escritas[0] ? texto.replace(escritas[0], () => `${tras}[${letra}]`) : texto;
}

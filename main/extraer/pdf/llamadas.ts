import type { LineaDePdf } from "./lineas.ts";

/** «1943^16» o «R^1»: lo que parecía una potencia llama a una nota que está en su página, si nada más la llama. */
export function ponerLlamadas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const notas = lineas.flatMap(({ texto, piezas }) => {
    const numero = /^\[(\d+)\] /.exec(texto)?.[1];
    return numero && piezas?.[0]?.texto.trim() === numero ? [numero] : [];
  });
  const pagina = lineas.map(({ texto }) => texto).join("\n");
  const vecesDe = (llamada: string | RegExp) => pagina.split(llamada).length - 1;
  const potencias = notas
    .filter((numero) => vecesDe(`[${numero}]`) === 1)
    // Un cuadrado o un cubo sólo no lo son detrás de un año.
    .map((numero) => new RegExp(`(?<=${/^[23]$/.test(numero) ? "\\b\\d{4}" : ""})\\^${numero}(?![\\d.,]*\\d)`))
    .filter((potencia) => vecesDe(potencia) === 1);
  if (potencias.length === 0) return lineas;
  const llamar = (texto: string) =>
    potencias.reduce((suyo, potencia) => suyo.replace(potencia, (escrita) => `[${escrita.slice(1)}]`), texto);
  return lineas.map((linea) => ({ ...linea, texto: llamar(linea.texto) }));
}

import { separarFormulas } from "./analizar.ts";
import { Formula } from "./Formula.tsx";

/** Un texto tal cual, con sus fórmulas dibujadas. En una pregunta, «**» o «<b>» pueden ser justo la respuesta. */
export const TextoConFormulas = ({ texto }: { readonly texto: string }) =>
  separarFormulas(texto).map((trozo, i) => (typeof trozo === "string" ? trozo : <Formula key={i} {...trozo} />));

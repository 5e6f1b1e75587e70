import type { LineaDePdf } from "../renglones/linea.ts";
import { claveDeTitulo } from "./marcadores.ts";
import type { Candidata } from "./numerosDePagina.ts";

/**
 * Si una cabecera dice, con las mismas palabras seguidas, lo que ya está en grande en la portada o en su página, aunque allí
 * ocupe varios renglones; o si la portada ya la lleva a su altura.
 */
export function cabecerasYaLeidas(paginas: readonly (readonly LineaDePdf[])[]): (una: Candidata) => boolean {
  const enGrande = (lineas: readonly LineaDePdf[], tam: number) =>
    ` ${claveDeTitulo(
      lineas
        .filter((linea) => linea.tam > 1.3 * tam)
        .map(({ texto }) => texto)
        .join(" "),
    )} `;
  return ({ linea, pagina }) => {
    const clave = claveDeTitulo(linea.texto);
    if (!/\p{L}{3}.* /u.test(clave)) return false; // una palabra sola está en cualquier título
    const esLaMisma = ({ texto, y }: LineaDePdf) => Math.abs(y - linea.y) < 2 && claveDeTitulo(texto) === clave;
    return (
      [paginas[0]!, paginas[pagina]!].some((lineas) => enGrande(lineas, linea.tam).includes(` ${clave} `)) ||
      (pagina > 0 && paginas[0]!.some(esLaMisma))
    );
  };
}

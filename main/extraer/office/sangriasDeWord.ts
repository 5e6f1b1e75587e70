import { type Elemento, ESTILO_DE_CODIGO, textoDe } from "./codigoDeWord.ts";

/** Lo que mide un tabulador, que en España son 708 y en otros sitios 720, y lo que suele ser un espacio, en las medidas de Word. */
const TABULADOR = 708;
const DE_MAS = 12;
const ESPACIO = 180;

const sangriaDe = ({ indent }: Elemento): number =>
  Number(indent?.start ?? 0) + Number(indent?.firstLine ?? 0) - Number(indent?.hanging ?? 0);

/**
 * Quien escribe un programa en Word pulsa el tabulador, y él lo cambia por la sangría del párrafo: sin ella, en Python no se sabe
 * qué va dentro de qué.
 */
export function ponerSangrias(elemento: Elemento): Elemento {
  const hijos = elemento.children ?? [];
  hijos.forEach(ponerSangrias);
  const esCodigo = (hijo?: Elemento) => hijo?.styleName === ESTILO_DE_CODIGO;
  for (let i = 0; i < hijos.length; i++) {
    if (!esCodigo(hijos[i])) continue;
    const desde = i;
    // Un renglón en blanco no acaba el programa.
    while (esCodigo(hijos[i + 1]) || (hijos[i + 1]?.type === "paragraph" && !textoDe(hijos[i + 1]!))) i++;
    const escritos = hijos.slice(desde, i + 1).filter((parrafo) => textoDe(parrafo) !== "");
    const margen = Math.min(...escritos.map(sangriaDe));
    for (const parrafo of escritos) {
      const sangria = sangriaDe(parrafo) - margen;
      const tabuladores = Math.floor(sangria / TABULADOR);
      const resto = Math.max(0, sangria - tabuladores * (TABULADOR + DE_MAS));
      const value = "\t".repeat(tabuladores) + " ".repeat(Math.round(resto / ESPACIO));
      if (value) parrafo.children = [{ type: "text", value }, ...parrafo.children!];
    }
  }
  return elemento;
}

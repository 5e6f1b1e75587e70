import { esDePrograma } from "../../codigo.ts";
import type { Pieza } from "../formulas/pieza.ts";

const PALABRA_CLAVE = new RegExp(
  String.raw`^(?:(?:${[
    "abstract|and|as|assert|async|await|begin|bool|boolean|break|byte|case|catch|char|class|const|continue|def|default|del",
    "do|double|elif|else|end|enum|except|export|extends|False|false|final|finally|float|for|foreach|from|function|global",
    "if|implements|import|in|inline|instanceof|int|interface|is|lambda|let|long|namespace|new|None|not|null|or|package",
    "pass|print|private|protected|public|raise|return|short|signed|sizeof|static|string|struct|super|switch|template|then",
    "this|throw|throws|True|true|try|typedef|typename|union|unsigned|using|var|virtual|void|while|with|yield",
  ].join("|")})(?:\s+|$))+$`,
);

/** «continue», o «end if». */
export const sonPalabrasClave = (texto: string): boolean => PALABRA_CLAVE.test(texto);

/** Lo más que separa de la suya a lo demás, en letras, en un programa con sus columnas. */
const HUECO = 2;

/** Lo que LaTeX puede sacar de otra letra. */
const SIGNOS = /^[\s{}<>|\\*−-]+$/;

/**
 * Un programa coloreado puede llevar las palabras de su lenguaje en la negrita del texto, y no por eso deja de serlo. Si lo
 * de detrás la repite, «for    for (;;) {», son las celdas de una tabla que las explica.
 */
export function sinPalabrasClave(piezas: readonly Pieza[]): readonly Pieza[] {
  const esClave = ({ texto, fija, negrita }: Pieza) => !fija && negrita === true && sonPalabrasClave(texto);
  const resto = piezas.filter((pieza) => !esClave(pieza));
  const esDeOtra = ({ texto, fija, negrita }: Pieza) => !fija && !negrita && !SIGNOS.test(texto);
  const estaEnLaSuya = resto.some(({ fija }) => fija) && !resto.some(esDeOtra);
  if (resto.length === piezas.length || !estaEnLaSuya) return piezas;
  const seExplica = piezas.some((pieza, i) => {
    const siguiente = piezas[i + 1];
    if (!siguiente || !esClave(pieza)) return false;
    return siguiente.x - pieza.fin > HUECO * pieza.tam || siguiente.texto.trim().startsWith(pieza.texto.trim());
  });
  const escrito = piezas.map(({ texto }) => texto.trim()).join(" ");
  return !seExplica && esDePrograma(escrito) ? resto : piezas;
}

import { ANCHO_FIJO } from "./codigo.ts";
import { quitarDestacado } from "./destacado.ts";
import { bloqueDeCodigo } from "./markdown.ts";
import { type Elemento, ESTILO_DE_CODIGO, separarCodigo, textoDe } from "./office/codigoDeWord.ts";
import { ponerSangrias } from "./office/sangriasDeWord.ts";

/** Una medida es una letra detrás de un signo que no es de ningún texto; `sinForma` quita los dos. */
export const apuntarMedida = (medida: number): string => `\ufddd${String.fromCharCode(0xe000 + medida)}`;
export const leerMedida = (letra: string): number => letra.charCodeAt(0) - 0xe000;

/** Al final de un párrafo, si va entero en una letra de ancho fijo y lo que se sangra. */
const EN_ANCHO_FIJO = "\ufdde";
const FORMA = /\ufdde?(?:\ufddd([\ue000-\ueeff]))?$/;
/** En las medidas de Word. Los tabuladores y las sangrías de casi todos son un número entero de veces. */
export const PASO = 12;

export function formaDeParrafo(sangria: number, deAnchoFijo: boolean): string {
  const pasos = Math.min(Math.round(sangria / PASO), 2000);
  return (deAnchoFijo ? EN_ANCHO_FIJO : "") + (pasos > 0 ? apuntarMedida(pasos) : "");
}

/** Lo que se sangra un párrafo, si no ha perdido su forma. */
export const sangriaDeParrafo = (parrafo: string): number => leerMedida(FORMA.exec(parrafo)?.[1] ?? "\ue000") * PASO;

export const sinForma = (texto: string): string => texto.replace(/\ufdde|\ufddd[\ue000-\ueeff]/g, "");

/** Las letras de ancho fijo del fichero, por su número. */
export function letrasDeAnchoFijo(fuente: string): ReadonlySet<number> {
  const [, letras = ""] = /\{\\fonttbl(.{0,200000}?;\s*\})(?!\s*\{\\f)/s.exec(fuente) ?? [];
  return new Set(
    letras
      .split(/;/)
      .filter((letra) => ANCHO_FIJO.test(letra))
      .map((letra) => Number(/\\f(\d+)/.exec(letra)?.[1])),
  );
}

/** Los programas de un texto, como los de Word: cada uno, con el primer renglón y el último que ocupa. */
export function programasDeRtf(
  renglones: readonly string[],
  esOtraCosa: (renglon: string) => boolean,
): ReadonlyMap<number, { readonly hasta: number; readonly bloque: string }> {
  const parrafos = renglones.map((renglon): Elemento => {
    const forma = FORMA.exec(renglon)!;
    const value = quitarDestacado(sinForma(renglon)).replaceAll("\v", "\n");
    return {
      type: "paragraph",
      numbering: esOtraCosa(renglon),
      indent: { start: String(sangriaDeParrafo(renglon)), firstLine: null, hanging: null },
      children: [
        {
          type: "run",
          font: forma[0].startsWith(EN_ANCHO_FIJO) ? "Courier" : null,
          children: [{ type: "text", value }],
        },
      ],
    };
  });
  ponerSangrias(separarCodigo({ type: "document", children: parrafos }, new Map()));
  const programas = new Map<number, { hasta: number; bloque: string }>();
  const esCodigo = (i: number) => parrafos[i]?.styleName === ESTILO_DE_CODIGO;
  for (let i = 0; i < parrafos.length; i++) {
    if (!esCodigo(i)) continue;
    const desde = i;
    let siguiente = i;
    // Un renglón en blanco no acaba el programa.
    while (esCodigo(siguiente)) {
      i = siguiente;
      do siguiente += 1;
      while (parrafos[siguiente] && !esCodigo(siguiente) && textoDe(parrafos[siguiente]!) === "");
    }
    programas.set(desde, { hasta: i, bloque: bloqueDeCodigo(parrafos.slice(desde, i + 1).map(escrito)) });
  }
  return programas;
}

const escrito = ({ value = "", children = [] }: Elemento): string => value + children.map(escrito).join("");

import { inflateSync } from "node:zlib";
import { OPS } from "unpdf/pdfjs";

interface Letra {
  readonly unicode: string;
  /** La que el navegador deja dicho que es. */
  dicha?: string;
}

interface Referencia {
  readonly num: number;
  readonly gen: number;
}

/** Así va marcado un dibujo: «/Span<</ActualText (1) >> BDC». Sin límite, una que no se cierra se leería hasta el final. */
const MARCA =
  /\/Span\s{0,9}<<\s{0,9}\/ActualText\s{0,9}(?:<([\da-f\s]{0,4000})>|\(((?:\\[^]|[^\\)]){0,1000})\))\s{0,9}>>\s{0,9}BDC/gi;

/** Lo que se pinta en una página nunca ocupa tanto: es un fichero hecho para llenar la memoria. */
const BYTES_DE_UNA_PAGINA = 64 * 1024 * 1024;

const NO_TIENE_LETRA = /^[\0\p{Co}]$/u;
const SE_LEE = /[\p{L}\p{N}\p{P}\p{S}]/u;

/**
 * Las cifras de una tabla o la «ft» de una página web pueden ser dibujos que no tienen letra. El navegador deja dicho en la página
 * qué son, y el lector no lo cuenta: `textos` da los de esas marcas, en su orden.
 */
export function ponerDichas(
  ordenes: readonly number[],
  datos: readonly unknown[],
  textos: () => readonly string[],
): void {
  let [marcas, aparte, dentro] = [0, 0, false];
  const sinLetra: (readonly [marca: number, letra: Letra])[] = [];
  for (const [i, orden] of ordenes.entries()) {
    if (orden === OPS.paintFormXObjectBegin) aparte += 1;
    if (orden === OPS.paintFormXObjectEnd) aparte -= 1;
    if (aparte > 0) continue;
    if (orden === OPS.beginMarkedContentProps) {
      const [clase, numero] = datos[i] as readonly [string, number | null | undefined];
      dentro = clase === "Span" && typeof numero !== "number";
      marcas += Number(dentro);
    }
    if (orden === OPS.endMarkedContent) dentro = false;
    if (orden !== OPS.showText || !dentro) continue;
    const [letras] = datos[i] as readonly [readonly (Letra | number | null)[]];
    const suya = letras.find((letra) => typeof letra === "object" && NO_TIENE_LETRA.test(letra?.unicode ?? ""));
    if (suya) sinLetra.push([marcas - 1, suya as Letra]);
  }
  const dichos = sinLetra.length > 0 ? textos() : [];
  if (dichos.length !== marcas) return;
  for (const [marca, letra] of sinLetra) {
    if (SE_LEE.test(dichos[marca]!)) letra.dicha = dichos[marca]!;
  }
}

/** Los textos de las marcas de una página. */
export function textosDichos(datos: Buffer, pagina: Referencia | null): readonly string[] {
  const [, suyos = ""] =
    /\/Contents[\s[]*((?:\d+ \d+ R\s*)+)/.exec(pagina ? objeto(datos, pagina).toString("latin1") : "") ?? [];
  const partes = Array.from(suyos.matchAll(/(\d+) (\d+) R/g), ([, num, gen]) =>
    contenido(objeto(datos, { num: Number(num), gen: Number(gen) })),
  );
  return Array.from(partes.join("\n").matchAll(MARCA), ([, enHexadecimal, escrito = ""]) =>
    descifrar(enHexadecimal === undefined ? bytesDe(escrito) : Buffer.from(enHexadecimal.replace(/\s/g, ""), "hex")),
  );
}

/** El que está más atrás es el último que se guardó. */
function objeto(datos: Buffer, { num, gen }: Referencia): Buffer {
  const desde = datos.lastIndexOf(`\n${num} ${gen} obj`);
  return desde === -1 ? Buffer.alloc(0) : datos.subarray(desde, datos.indexOf("endobj", desde));
}

function contenido(suyo: Buffer): string {
  const desde = suyo.indexOf("stream") + "stream".length;
  const comprimido = suyo.subarray(suyo.indexOf("\n", desde) + 1, suyo.lastIndexOf("endstream"));
  try {
    return inflateSync(comprimido, { maxOutputLength: BYTES_DE_UNA_PAGINA }).toString("latin1");
  } catch {
    return comprimido.toString("latin1"); // no lo estaba
  }
}

/** «\)» es un paréntesis, y «\376», el byte que se escribe así en octal. */
const bytesDe = (escrito: string): Buffer =>
  Buffer.from(
    escrito.replace(/\\(?:([0-7]{1,3})|([^]))/g, (_, octal?: string, signo?: string) =>
      octal ? String.fromCharCode(Number.parseInt(octal, 8)) : signo!,
    ),
    "latin1",
  );

const descifrar = (bytes: Buffer): string => new TextDecoder(bytes[0] === 0xfe ? "utf-16be" : "latin1").decode(bytes);

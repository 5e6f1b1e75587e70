import mammoth from "mammoth";
import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "../resultado.ts";
import { escribirFormulas } from "./formulas.ts";
import { htmlAMarkdown } from "./htmlAMarkdown.ts";
import { conPaquete, type Paquete } from "./paquete.ts";

/** Los estilos de título de un Word en español, que el conversor no conoce. */
const ESTILOS = [
  "p[style-name='Title'] => h1:fresh",
  "p[style-name='Título'] => h1:fresh",
  "p[style-name='Subtitle'] => h2:fresh",
  "p[style-name='Subtítulo'] => h2:fresh",
  ...[1, 2, 3, 4].map((nivel) => `p[style-name='Título ${nivel}'] => h${nivel}:fresh`),
];

export async function leerDocx(ruta: string): Promise<ResultadoDeExtraccion> {
  const { value: html, messages } = await conPaquete(ruta, (paquete) =>
    mammoth.convertToHtml(entradaDe(paquete), {
      styleMap: ESTILOS,
      includeEmbeddedStyleMap: false,
      externalFileAccess: false,
      convertImage: mammoth.images.imgElement(async () => ({ src: "" })),
    }),
  );
  const { markdown, estructura } = htmlAMarkdown(html);
  return recortarResultado(pulirTexto(markdown), {
    procedencia: procedenciaDeLector("mammoth"),
    estructura,
    avisos: messages
      .map(({ message }) => message)
      .filter((aviso) => !/image|imagen/i.test(aviso))
      .slice(0, 10),
    ...(estructura.titulos === 0 && {
      nota_de_estructura:
        "Este Word no usa estilos de título, así que entra sin capítulos: las listas y las tablas sí se conservan.",
    }),
  });
}

/**
 * Lo que Word apunta en cada palabra y el conversor no usa. Es la mayor parte de un documento largo, y leerla no cabría
 * en la memoria que tiene.
 */
const ADORNOS = /<w:(?:rFonts|szCs|sz|lang|color|kern|spacing|proofErr|lastRenderedPageBreak)\b[^>]*\/>/g;

/**
 * El conversor descomprimiría él mismo el fichero sin mirar cuánto ocupa. Admite en su lugar un objeto con las partes
 * ya abiertas, que sus tipos no cuentan.
 */
function entradaDe(paquete: Paquete): Parameters<typeof mammoth.convertToHtml>[0] {
  const file = {
    exists: (nombre: string) => paquete.nombres.includes(nombre),
    read: async (nombre: string, codificacion?: string) => {
      const contenido = await paquete.leer(nombre);
      if (!codificacion) return contenido;
      return escribirFormulas(new TextDecoder(codificacion).decode(contenido).replace(ADORNOS, ""));
    },
  };
  return { file } as unknown as Parameters<typeof mammoth.convertToHtml>[0];
}

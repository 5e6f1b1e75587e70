import mammoth from "mammoth";
import { type Encabezado, loQueAnaden, MARCA_DE_SECCION } from "../encabezados.ts";
import { contarFormulasPerdidas } from "../formulasPerdidas.ts";
import { escaparLinea, escaparSignos } from "../markdown.ts";
import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "../resultado.ts";
import { senalarCeldas } from "./celdasEnColor.ts";
import { ESTILO_DE_CODIGO, separarCodigo } from "./codigoDeWord.ts";
import { conservarHuecos } from "./columnasDeWord.ts";
import { ponerComentarios } from "./comentarios.ts";
import { encabezadosDeWord, ES_EL_DOCUMENTO, marcarSecciones } from "./encabezadoDeWord.ts";
import { escribirEnlaces } from "./enlaces.ts";
import { type EstilosDeWord, leerEstilos } from "./estilosDeWord.ts";
import { esquemasDe } from "./esquema.ts";
import { senalarImagenes } from "./figurasDeWord.ts";
import { graficosDe } from "./graficos.ts";
import { htmlAMarkdown } from "./htmlAMarkdown.ts";
import { NumeracionDeWord } from "./numeracionDeWord.ts";
import { marcarHuecos, escribirLoSubrayado } from "./paraRellenar.ts";
import { conPaquete, direccionesDe, type Paquete, partesRelacionadas } from "./paquete.ts";
import { marcarFormulasPegadas, prepararWord, ROTULADO } from "./prepararWord.ts";
import { abrirRecuadros } from "./recuadrosDeWord.ts";
import { ponerSangrias } from "./sangriasDeWord.ts";
import { ponerColumnas } from "./tabuladoresDeWord.ts";
import { juntarVersos } from "./versosDeWord.ts";

/** Los estilos de título de un Word en español, que el conversor no conoce. */
const TITULOS = [
  "p[style-name='Title'] => h1:fresh",
  "p[style-name='Título'] => h1:fresh",
  "p[style-name='Subtitle'] => h2:fresh",
  "p[style-name='Subtítulo'] => h2:fresh",
  ...[1, 2, 3, 4].map((nivel) => `p[style-name='Título ${nivel}'] => h${nivel}:fresh`),
  // Sus estilos no se ven: es lo que queda al copiar de una página web.
  ...["Top", "Bottom"].map((lado) => `p[style-name='HTML ${lado} of Form'] => !`),
];

/** El conversor sólo conoce cinco niveles de lista, y lo que está más adentro saldría fuera de todos. */
const LISTAS_HONDAS = [6, 7, 8, 9].flatMap((nivel) =>
  [
    ["unordered", "ul"],
    ["ordered", "ol"],
  ].map(([clase, lista]) => `p:${clase}-list(${nivel}) => ${"ul|ol > li > ".repeat(nivel - 1)}${lista} > li:fresh`),
);

export async function leerDocx(ruta: string): Promise<ResultadoDeExtraccion> {
  const { html, encabezados } = await conPaquete(ruta, async (paquete) => {
    const suyos = await encabezadosDeWord(paquete);
    return { html: (await convertir(paquete, suyos)).value, encabezados: [...suyos.values()] };
  });
  const { markdown: cuerpo, estructura } = htmlAMarkdown(html.replace(VUELTA_AL_TEXTO, ""));
  const anadidos = loQueAnaden(encabezados, cuerpo);
  const escribir = (trozo: string) => escaparLinea(escaparSignos(trozo));
  const markdown = cuerpo
    .split(MARCA_DE_SECCION)
    .flatMap((seccion, i) => [
      ...(anadidos[i]?.arriba ?? []).map(escribir),
      seccion.trim(),
      ...(anadidos[i]?.abajo ?? []).map(escribir),
    ])
    .join("\n\n");
  return recortarResultado(pulirTexto(markdown), {
    procedencia: procedenciaDeLector("mammoth"),
    estructura,
    ...contarFormulasPerdidas(markdown),
    ...(estructura.titulos === 0 && {
      nota_de_estructura:
        "Este Word no usa estilos de título, así que entra sin capítulos: las listas y las tablas sí se conservan.",
    }),
  });
}

/** La flecha que el conversor pone detrás de cada nota. */
const VUELTA_AL_TEXTO = /<a href="#(?:foot|end)note-ref-[^"]*">↑<\/a>/g;

async function convertir(paquete: Paquete, encabezados: ReadonlyMap<number, Encabezado>) {
  const leerParte = async (nombre: string) => {
    const parte = paquete.nombres.find((uno) => uno.endsWith(`/${nombre}`));
    return parte ? (await paquete.leer(parte)).toString() : "<w:vacia/>";
  };
  const estilos = leerEstilos(await leerParte("styles.xml"));
  const numeracion = new NumeracionDeWord(await leerParte("numbering.xml"), estilos);
  return mammoth.convertToHtml(entradaDe(paquete, numeracion, encabezados), {
    styleMap: [
      `p[style-name='${ESTILO_DE_CODIGO}'] => pre:separator('\n')`,
      "u => u",
      `highlight[color='${ROTULADO}'] => mark`,
      "highlight => font",
      ...TITULOS,
      ...LISTAS_HONDAS,
      ...titulosConOtroNombre(estilos),
      ...rotulosConEstilo(estilos),
    ],
    transformDocument: (documento) => {
      const entero = escribirLoSubrayado(ponerComentarios(documento));
      const conCodigo = ponerSangrias(separarCodigo(conservarHuecos(abrirRecuadros(entero)), estilos));
      return juntarVersos(ponerColumnas(conCodigo));
    },
    includeEmbeddedStyleMap: false,
    externalFileAccess: false,
    convertImage: mammoth.images.imgElement(async () => ({ src: "" })),
  });
}

/** Quien se hace sus propios estilos parte de los de título o les da su nivel en el esquema. */
const titulosConOtroNombre = (estilos: EstilosDeWord): string[] =>
  [...estilos.values()].flatMap(({ nombre, titulo = 10 }) =>
    titulo <= 6 && /^[^'\\]+$/.test(nombre) ? [`p[style-name='${nombre}'] => h${titulo}:fresh`] : [],
  );

/** El conversor no mira la negrita que pone un estilo. */
const rotulosConEstilo = (estilos: EstilosDeWord): string[] =>
  [...estilos.values()].flatMap(({ nombre, titulo, lista, esRotulo }) =>
    esRotulo && titulo === undefined && lista === undefined && /^[^'\\]+$/.test(nombre)
      ? [`p[style-name='${nombre}'] => p:fresh > strong:fresh`]
      : [],
  );

/**
 * El conversor descomprimiría él mismo el fichero sin mirar cuánto ocupa. Admite en su lugar un objeto con las partes
 * ya abiertas, que sus tipos no cuentan.
 */
function entradaDe(
  paquete: Paquete,
  numeracion: NumeracionDeWord,
  encabezados: ReadonlyMap<number, Encabezado>,
): Parameters<typeof mammoth.convertToHtml>[0] {
  const file = {
    exists: (nombre: string) => paquete.nombres.includes(nombre),
    read: async (nombre: string, codificacion?: string) => {
      const contenido = await paquete.leer(nombre);
      if (!codificacion) return contenido;
      const xml = new TextDecoder(codificacion).decode(contenido);
      if (/\/(?:styles|numbering)[^/]*$/.test(nombre)) return xml;
      const dibujados = [await esquemasDe(paquete, nombre, xml), await graficosDe(paquete, nombre, xml)] as const;
      const conEnlaces = escribirEnlaces(xml, await direccionesDe(paquete, nombre));
      const enSecciones = ES_EL_DOCUMENTO.test(nombre) ? marcarSecciones(conEnlaces, encabezados) : conEnlaces;
      const conPegadas = marcarFormulasPegadas(enSecciones, await partesRelacionadas(paquete, nombre));
      return prepararWord(senalarCeldas(senalarImagenes(marcarHuecos(conPegadas))), numeracion, ...dibujados);
    },
  };
  return { file } as unknown as Parameters<typeof mammoth.convertToHtml>[0];
}

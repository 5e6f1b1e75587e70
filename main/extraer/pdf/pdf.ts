import { readFile } from "node:fs/promises";
import { getDocument, type PDFDocumentProxy, type PDFPageProxy, VerbosityLevel, version } from "unpdf/pdfjs";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { contarFormulasPerdidas, sinParentesisSeguidos, tieneHuecos } from "../formulasPerdidas.ts";
import {
  LARGO_MAXIMO_EXTRAIDO,
  procedenciaDeLector,
  pulirTexto,
  recortarResultado,
  type ResultadoDeExtraccion,
} from "../resultado.ts";
import { type Contenido, girar, giroDe, type Matriz, ponerDondeLoDeAntes, tumbarLoDeLado } from "./giro.ts";
import {
  distinguirIguales,
  pegarInclinadas,
  ponerCifras,
  ponerPerdidos,
  ponerTildes,
  ponerUnidas,
  separarElevados,
} from "./signos/devolverSignos.ts";
import { fuenteDe } from "./signos/fuente.ts";
import { ponerGuionesBlandos } from "./signos/guionesBlandos.ts";
import { LetrasDeAsia } from "./signos/letrasDeAsia.ts";
import { esDeMusica, letrasMudas } from "./signos/letrasMudas.ts";
import { juntarLetras } from "./signos/letrasSeparadas.ts";
import { ensancharPalabras } from "./signos/palabrasEscaneadas.ts";
import { encogerEstirados, separarAltos } from "./signos/signosAltos.ts";
import { conSignosDeTex } from "./signos/signosDeTex.ts";
import { ponerFlechas } from "./signos/signosEnBlanco.ts";
import { nombrarSignos } from "./signos/signosSinNombre.ts";
import { quitarSombras } from "./signos/sombras.ts";
import { ponerValoresDeBarras } from "./dibujos/barras.ts";
import { type Dibujado, mirarDibujos, type SignoDibujado, type Sitio } from "./dibujos/dibujos.ts";
import { ponerGuionesBajos } from "./dibujos/guionesBajos.ts";
import { formulasDibujadas, imagenesEntreLetras, paginasDeImagen } from "./dibujos/imagenes.ts";
import { acercarLlamadas, ponerPuntosDibujados } from "./dibujos/puntosDibujados.ts";
import { ponerEnSuHueco } from "./formulas/pintadoDetras.ts";
import { juntarJustificadas } from "./renglones/justificados.ts";
import { LetrasUnidas } from "./renglones/letrasUnidas.ts";
import {
  type LineaDePdf,
  lineasDePaginaPdf,
  masFrecuente,
  tamanosDeTitulo,
  type TrozoDePdf,
} from "./renglones/lineas.ts";
import { ponerLlamadas, quitarLlamadas } from "./renglones/llamadas.ts";
import { quitarNumerosDeRenglon } from "./renglones/numerosDeRenglon.ts";
import { guionesDelDocumento, interlineaDoble, juntarPartidas } from "./renglones/saltos.ts";
import { marcarAlgoritmos } from "./codigo/algoritmos.ts";
import { letrasDeCodigo, LetrasFijas, quitarLetraDeAdorno } from "./codigo/codigo.ts";
import { Columnas, DE_COLUMNAS } from "./codigo/columnas.ts";
import { marcarProgramas } from "./codigo/programas.ts";
import { trozosConSuCelda } from "./tablas/celdas.ts";
import { buscarTablasDeRayas, conSusNombres } from "./tablas/huecos.ts";
import { juntarTablas } from "./tablas/otraPagina.ts";
import { buscarRejas, filasConRayas, lineasDentro, ponerEnSuCelda, type Reja, rejasEscritas } from "./tablas/rejas.ts";
import { estaDesordenada, hayFormulasDudosas, tieneLetrasDibujadas } from "./pagina/dudas.ts";
import { quitarNube } from "./pagina/ejes.ts";
import {
  estaEscrito,
  indiceDelPdf,
  type Marcador,
  type Marcadores,
  titulosDeDiapositiva,
} from "./pagina/marcadores.ts";
import { enOrden } from "./pagina/orden.ts";
import { paginaPdfAMarkdown } from "./pagina/pagina.ts";
import { quitarRepetidas } from "./pagina/repetidas.ts";

const PAGINAS_MAXIMAS = 2000;
const SIN_TEXTO = 20;
const CASI_SIN_TEXTO = 40;

type Letras = Awaited<ReturnType<PDFPageProxy["getTextContent"]>>["styles"];

interface PaginaLeida {
  readonly giro: Matriz;
  readonly plano: string;
  readonly dibujado: Dibujado;
  readonly imagenesEntreLetras: readonly Sitio[];
  readonly rejas: readonly Reja[];
  readonly lineas: readonly LineaDePdf[];
  /** Los trozos escritos con signos que el documento no dice cuáles son. */
  readonly sinLetra: number;
}

interface DocumentoLeido {
  readonly total: number;
  readonly paginas: readonly PaginaLeida[];
  readonly marcadores: Marcadores | null;
  /** El que hizo el PDF. */
  readonly programa: string;
}

export async function leerPdf(ruta: string): Promise<ResultadoDeExtraccion> {
  const documento = await leerDocumento(ruta);
  const { total, paginas } = documento;
  const sinTexto = paginas.filter(({ plano }) => plano.length < SIN_TEXTO).length;
  const comunes = {
    procedencia: procedenciaDeLector(`pdf.js ${version}`),
    paginas: total,
    paginas_leidas: paginas.length,
    paginas_sin_texto: sinTexto,
    sin_capa_de_texto: paginas.length > 0 && sinTexto === paginas.length,
    mayoria_sin_texto: sinTexto > 0.2 * paginas.length,
    paginas_recortadas: total > paginas.length,
  };
  const plano = pulirTexto(paginas.map((pagina) => pagina.plano).join("\n\n"));
  const { texto, metadatos } = estaEscaneado(paginas, plano)
    ? textoEscaneado(paginas, plano)
    : textoConTitulos(documento);
  return recortarResultado(texto, { ...comunes, ...metadatos });
}

async function leerDocumento(ruta: string): Promise<DocumentoLeido> {
  const tarea = getDocument({
    data: new Uint8Array(await readFile(ruta)),
    useSystemFonts: false,
    maxImageSize: 1, // de las imágenes sólo importa si las hay
    disableFontFace: true,
    fontExtraProperties: true, // para saber cómo se llama cada letra
    verbosity: VerbosityLevel.ERRORS,
    BinaryDataFactory: LetrasDeAsia,
  });
  try {
    const documento = await tarea.promise;
    const programa = await programaDe(documento);
    const paginas = await leerPaginas(documento, programa);
    return {
      total: documento.numPages,
      paginas,
      marcadores: await indiceDelPdf(
        documento,
        paginas.map(({ giro }) => giro),
      ),
      programa: programa.quePinta,
    };
  } finally {
    await tarea.destroy();
  }
}

interface Programa {
  /** «Skia/PDF m138», «pdfTeX-1.40.25»… */
  readonly quePinta: string;
  /** LibreOffice recorta cada fórmula de un documento, y también las celdas de una hoja de cálculo. */
  readonly recortaFormulas: boolean;
}

async function programaDe(documento: PDFDocumentProxy): Promise<Programa> {
  const { info } = await documento.getMetadata().catch(() => ({ info: {} }));
  const { Creator = "", Producer = "" } = info as { readonly Creator?: string; readonly Producer?: string };
  const recortaFormulas = /(?:Libre|Open)Office/.test(Producer) && /^(?:Writer|Impress)$/.test(Creator);
  return { quePinta: Producer, recortaFormulas };
}

async function leerPaginas(
  documento: PDFDocumentProxy,
  { quePinta, recortaFormulas }: Programa,
): Promise<readonly PaginaLeida[]> {
  const paginas: PaginaLeida[] = [];
  const fijas = new LetrasFijas();
  const columnas = new Columnas(recortaFormulas);
  const unidas = new LetrasUnidas();
  const cuantas = Math.min(documento.numPages, PAGINAS_MAXIMAS);
  for (let numero = 1, leidos = 0; numero <= cuantas && leidos <= LARGO_MAXIMO_EXTRAIDO; numero += 1) {
    const pagina = await documento.getPage(numero);
    // Con las marcas, cada celda de una tabla etiquetada llega en su propio trozo.
    const { items: escrito, styles: letras } = await pagina.getTextContent({ includeMarkedContent: true });
    const items = ponerDondeLoDeAntes(escrito);
    const giro = giroDe(pagina.view, items);
    const dibujado = await mirarDibujos(pagina, giro); // con los dibujos llegan los nombres de las letras
    const { escritos, mudos } = await leerTrozos(pagina, girar(items, giro), letras, dibujado, unidas);
    fijas.mirar(pagina, letras, escritos);
    // La letra que hay debajo de una página escaneada no es la suya, y no dice si es código.
    const esFija = dibujado.escaneada ? () => false : letrasDeCodigo(escritos, (letra) => fijas.anchoDe(letra) > 0);
    const deCodigo = (letra: string) => letra === DE_COLUMNAS || esFija(letra);
    const trozos = ponerEnSuSitio(
      dibujado.escaneada
        ? ensancharPalabras(escritos)
        : juntarLetras(
            columnas.poner(escritos, (letra) => (esFija(letra) ? fijas.anchoDe(letra) : 0)),
            dibujado.escrito,
            deCodigo,
          ),
      dibujado,
      pagina,
      quePinta.startsWith("Skia"),
    );
    const plano = trozos
      .map(({ str }) => str)
      .join(" ")
      .replace(/\s+/g, " ")
      .trim();
    const enLineas = (rejas: readonly Reja[]) =>
      juntarJustificadas(
        lineasDePaginaPdf(
          ponerEnSuCelda(trozos, rejas),
          deCodigo,
          dibujado.rayas,
          recortaFormulas ? dibujado.recortes : [],
          (letra) => /bold/i.test(fuenteDe(pagina, letra)?.name ?? ""),
        ),
      );
    const todas = buscarRejas(dibujado.rayas);
    const escritas = rejasEscritas(todas, trozos).map((reja) => conSusNombres(reja, trozos));
    const posibles = [...escritas, ...buscarTablasDeRayas(dibujado.rayas, trozos)];
    const separadas = enLineas(posibles);
    const rejas = posibles.filter((reja) => filasConRayas(reja, lineasDentro(reja, separadas)));
    paginas.push({
      giro,
      plano,
      dibujado,
      imagenesEntreLetras: imagenesEntreLetras(dibujado.imagenes, trozos),
      lineas: marcarProgramas(
        marcarAlgoritmos(
          enOrden(
            ponerLlamadas(quitarNumerosDeRenglon(rejas.length < posibles.length ? enLineas(rejas) : separadas)),
            dibujado.escaneada,
          ),
        ),
      ),
      rejas,
      sinLetra: contarSinLetra(trozos) + mudos + Number(tieneLetrasDibujadas(todas, trozos, dibujado)),
    });
    pagina.cleanup();
    leidos += plano.length + 2;
  }
  return unidas.poner(paginas);
}

const SIN_MEDIDAS = { ascent: 0, descent: 0, vertical: false, fontFamily: "" };

/** Los trozos de texto de una página, con cada signo por el suyo, y cuántos hay de los que no se puede leer nada. */
async function leerTrozos(
  pagina: PDFPageProxy,
  items: Contenido,
  letras: Letras,
  {
    enBlanco,
    rayas,
    perdidos,
    tildes,
    unidas,
    iguales,
    cifras,
    pegadas,
    elevados,
    escrito,
    altos,
    estirados,
  }: Dibujado,
  sinNombre: LetrasUnidas,
) {
  const separados = separarElevados(
    ponerGuionesBlandos(pegarInclinadas(ponerCifras(await trozosConSuCelda(pagina, items), cifras), pegadas), escrito),
    elevados,
  );
  const conFlechas = ponerFlechas(ponerPerdidos(ponerUnidas(separados, unidas), perdidos), enBlanco.flechas);
  const distintos = distinguirIguales(conFlechas, iguales, (letra) => Number.isNaN(letras[letra]?.ascent));
  const enteros = ponerTildes(separarAltos(quitarSombras(encogerEstirados(distintos, estirados)), altos), tildes);
  // La de los signos perdidos puede no tener otros.
  const deSignos = perdidos.map(({ fontName }) => [fontName, SIN_MEDIDAS] as const);
  const conNombre = Object.fromEntries(
    [...deSignos, ...Object.entries(letras)].map(([letra, suya]) => {
      const fuente = fuenteDe(pagina, letra);
      return [letra, { ...suya, nombre: fuente?.name, losNombra: Boolean(fuente?.differences?.size) }];
    }),
  );
  const nombrados = quitarNube(nombrarSignos(enteros, conNombre));
  const todos = ponerGuionesBajos(conSignosDeTex(nombrados, conNombre), rayas);
  const mudas = letrasMudas(todos, conNombre);
  const [escritos, mudos] = [
    todos.filter(({ fontName }) => !mudas.has(fontName)),
    todos.filter(({ fontName }) => mudas.has(fontName)),
  ];
  return {
    escritos: sinNombre.apartar(escritos),
    mudos: mudos.filter(({ fontName }) => !esDeMusica(conNombre[fontName]!.nombre)).length,
  };
}

const DE_FORMULA = /\+(?:KaTeX|MathJax)_/;

/**
 * En una página web, la letra de las fórmulas es mayor que la del texto en el que van, y una sola en su renglón no es un
 * título. Las raíces y los paréntesis que se dibujan también son de ellas.
 */
function conSuCuerpo<T extends TrozoDePdf>(trozos: readonly T[], pagina: PDFPageProxy): readonly T[] {
  const esDeFormula = ({ fontName }: TrozoDePdf) =>
    fontName === undefined || DE_FORMULA.test(fuenteDe(pagina, fontName)?.name ?? "");
  const tamDe = ({ transform }: TrozoDePdf) => Math.round(10 * transform[3]!) / 10;
  const tamanos = new Map<number, number>();
  for (const trozo of trozos) {
    if (!esDeFormula(trozo)) tamanos.set(tamDe(trozo), (tamanos.get(tamDe(trozo)) ?? 0) + trozo.str.length);
  }
  const cuerpo = masFrecuente(tamanos) || Infinity;
  return trozos.map((trozo) => (esDeFormula(trozo) ? { ...trozo, cuerpo: Math.min(cuerpo, tamDe(trozo)) } : trozo));
}

/** Cada trozo donde se lee, que no siempre es donde o cuando se pintó. */
function ponerEnSuSitio(
  escritos: readonly (TrozoDePdf & SignoDibujado)[],
  dibujado: Dibujado,
  pagina: PDFPageProxy,
  esDeNavegador: boolean,
) {
  const trozos = conSuCuerpo(tumbarLoDeLado([...escritos, ...dibujado.signos]), pagina);
  const enSuHueco = ponerValoresDeBarras(ponerEnSuHueco(trozos, dibujado.rayas, esDeNavegador));
  return acercarLlamadas(ponerPuntosDibujados(enSuHueco, dibujado.puntos, dibujado.rayas));
}

/** Lo que pinta una página vacía de un libro, si es que pinta algo. */
const TRAZOS_DE_UNA_EN_BLANCO = 30;
const IMAGEN_PEQUENA = 10_000;

/** No tiene nada más que leer: ni una imagen con texto ni letras dibujadas. */
const estaEnBlanco = ({ dibujado: { trazos, imagenes } }: PaginaLeida) =>
  trazos < TRAZOS_DE_UNA_EN_BLANCO && imagenes.every(({ ancho, alto }) => ancho * alto <= IMAGEN_PEQUENA);

/** El icono que lleva delante un título, «\u{1f4c5} FECHA CLAVE», no es de ninguna fórmula. */
// oxlint-disable-next-line no-control-regex
const ICONO = /^\s*[\u0000-\u0008\u000e-\u001f\ufffd]+\s+(?=\p{Lu}\p{L}{2})/u;

const contarSinLetra = (trozos: readonly { readonly str: string }[]) =>
  // oxlint-disable-next-line no-control-regex
  trozos.filter(({ str }) => /[\u0000-\u0008\u000e-\u001f\ufffd]/u.test(str.replace(ICONO, ""))).length;

/** Unas páginas escaneadas suelen traer algo de texto: un sello, el número de página. */
function estaEscaneado(paginas: readonly PaginaLeida[], plano: string): boolean {
  const casiVacias = paginas.filter((pagina) => pagina.plano.length < CASI_SIN_TEXTO).length;
  if (paginas.length === 0) return false;
  if (casiVacias === paginas.length) return true;
  return paginas.length >= 3 && casiVacias > 0.8 * paginas.length && plano.length < 100 * paginas.length;
}

function textoEscaneado(paginas: readonly PaginaLeida[], texto: string): ResultadoDeExtraccion {
  let desde = 0;
  const indice = paginas.map(({ plano }, i) => {
    const entrada = { pagina: i + 1, desde };
    desde += plano.length + 2;
    return entrada;
  });
  const deDonde = paginas.length === 1 ? "su única página leída" : `sus ${paginas.length} páginas leídas`;
  const cuanto = texto.length === 1 ? "ha salido un carácter" : `han salido ${texto.length} caracteres`;
  return {
    texto,
    metadatos: {
      escaneado: true,
      indice_paginas: indice,
      estructura: { formato: "texto", titulos: 0, listas: 0, tablas: 0, titulos_de: "ninguno" },
      nota_de_lectura:
        `Este PDF son imágenes, no texto: de ${deDonde} ${cuanto} en total. ` +
        "ORVELA no puede buscar dentro de él ni sacarle apuntes, y volver a intentarlo daría lo mismo. " +
        "Si necesitas lo que pone, pásale el reconocimiento de texto con otro programa y sube el resultado.",
    },
  };
}

function textoConTitulos({ paginas, marcadores, programa }: DocumentoLeido): ResultadoDeExtraccion {
  const cuerpo = tamanoDelCuerpo(paginas.flatMap((pagina) => pagina.lineas));
  const escritas = quitarLetraDeAdorno(quitarLlamadas(paginas.map((pagina) => pagina.lineas)));
  const lineasDe = juntarPartidas(quitarRepetidas(escritas, cuerpo));
  const conTablas = juntarTablas(
    paginas.map(({ rejas, dibujado: { rayas } }, i) => ({ lineas: lineasDe[i]!, rejas, rayas })),
  );
  const porTamano = marcadores ? new Map<number, number>() : tamanosDeTitulo(lineasDe.flat(), cuerpo);
  const niveles = marcadores ? [...marcadores.values()].flat().map(({ nivel }) => nivel) : porTamano.values();
  const tamanos = new Map([...titulosDeDiapositiva(lineasDe, cuerpo, Math.max(0, ...niveles)), ...porTamano]);
  const interlinea = interlineaDoble(lineasDe);
  const conSusGuiones = guionesDelDocumento(lineasDe.flat(), programa);
  const cuenta = { titulos: 0, listas: 0, tablas: 0 };
  const indice: { pagina: number; desde: number }[] = [];
  const textos: string[] = [];
  const dibujadas = formulasDibujadas(paginas.map((pagina) => pagina.imagenesEntreLetras));
  const sinLetra = paginas.map((pagina, i) => pagina.sinLetra + dibujadas[i]!);
  const conHuecos: number[] = [];
  let desde = 0;
  let suyos: readonly Marcador[] = [];
  for (const [i, lineas] of lineasDe.entries()) {
    const propios = marcadores?.get(i) ?? [];
    // Los títulos de una diapositiva a medias van con la entera, que puede llevarlos también.
    const estaAMedias = (cual: number) => lineasDe[cual]?.length === 0 && escritas[cual]!.length > 0;
    const nuevos = suyos.filter(({ titulo }) => !estaAMedias(i - 1) || propios.every((otro) => otro.titulo !== titulo));
    suyos = [...nuevos, ...propios];
    const vaEnLaSiguiente = estaAMedias(i) && i < lineasDe.length - 1;
    // Un marcador puede llevar al pie de la página de antes.
    const deLaSiguiente = suyos.filter(
      (marcador) =>
        vaEnLaSiguiente ||
        (!estaEscrito(marcador, lineas) && estaEscrito({ ...marcador, sitio: undefined }, lineasDe[i + 1] ?? [])),
    );
    const { markdown, titulos, listas, tablas } = paginaPdfAMarkdown(
      conTablas[i]!.lineas,
      tamanos,
      marcadores && suyos.filter((marcador) => !deLaSiguiente.includes(marcador)),
      interlineaDoble([lineas]) || interlinea,
      lineasDe[i - 1] ?? lineasDe[i + 1],
      conTablas[i]!.rejas,
    );
    suyos = deLaSiguiente.map((marcador) => ({ ...marcador, sitio: undefined }));
    cuenta.titulos += titulos;
    cuenta.listas += listas;
    cuenta.tablas += tablas;
    indice.push({ pagina: i + 1, desde });
    const texto = pulirTexto(conSusGuiones(markdown));
    if (tieneHuecos(texto, sinLetra[i]!)) conHuecos.push(i + 1);
    if (!texto) continue;
    textos.push(texto);
    desde += texto.length + 2;
  }
  const titulos_de = marcadores ? "marcadores" : cuenta.titulos > 0 ? "tamano_de_letra" : "ninguno";
  const texto = textos.join("\n\n");
  const sumar = (cuentas: readonly number[]) => cuentas.reduce((suma, una) => suma + una, 0);
  if (sonGarabatos(texto, sumar(paginas.map((pagina) => pagina.sinLetra)))) throw new ErrorDeUso(GARABATOS);
  const perdidas = contarFormulasPerdidas(sinParentesisSeguidos(texto), sumar(sinLetra));
  // Las que están en blanco no llevan nada que leer.
  const sinLeer = paginas.flatMap((pagina, i) =>
    pagina.plano.length < SIN_TEXTO && !estaEnBlanco(pagina) ? [i + 1] : [],
  );
  const dudosas = paginas.flatMap(({ lineas, dibujado }, i) =>
    (dibujado.enBlanco.hayLetras || hayFormulasDudosas(lineas, dibujado.rayas)) &&
    !(perdidas.formulas_perdidas && conHuecos.includes(i + 1))
      ? [i + 1]
      : [],
  );
  const desordenadas = paginas.flatMap(({ lineas }, i) => (estaDesordenada(lineas) ? [i + 1] : []));
  const deImagen = paginasDeImagen(paginas).filter((pagina) => !sinLeer.includes(pagina));
  return {
    texto,
    metadatos: {
      escaneado: false,
      paginas_sin_leer: sinLeer,
      ...(deImagen.length > 0 && { paginas_de_imagen: deImagen }),
      ...perdidas,
      ...(perdidas.formulas_perdidas && { paginas_con_huecos: conHuecos }),
      ...(dudosas.length > 0 && { paginas_dudosas: dudosas }),
      ...(desordenadas.length > 0 && { paginas_desordenadas: desordenadas }),
      indice_paginas: indice,
      estructura: { formato: "markdown", ...cuenta, titulos_de },
      ...(titulos_de === "ninguno" &&
        paginas.length > 0 && {
          nota_de_estructura:
            "Este PDF no trae índice ni títulos con letra más grande, así que entra sin capítulos. " +
            "Si es largo, los apuntes se reparten por párrafos.",
        }),
    },
  };
}

const GARABATOS =
  "Este PDF no dice qué letra es cada uno de sus signos, y lo que sale de él son garabatos. Volver a intentarlo daría lo " +
  "mismo: pásale el reconocimiento de texto con otro programa y sube el resultado.";

/** Sus letras no están casi nunca en palabras, y muchas no se sabe ni cuáles son. En unas fórmulas pasa sólo lo primero. */
function sonGarabatos(texto: string, sinLetra: number): boolean {
  if (sinLetra < 10) return false;
  const largoDe = (patron: RegExp) => (texto.match(patron) ?? []).reduce((suma, trozo) => suma + trozo.length, 0);
  const signos = largoDe(/[^\s\d|.-]+/g);
  return sinLetra > 0.01 * signos && largoDe(/\p{L}{3,}/gu) < 0.35 * signos;
}

function tamanoDelCuerpo(lineas: readonly LineaDePdf[]): number {
  const caracteres = new Map<number, number>();
  for (const { tam, texto } of lineas) caracteres.set(tam, (caracteres.get(tam) ?? 0) + texto.length);
  return masFrecuente(caracteres);
}

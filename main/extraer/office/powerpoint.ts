/*
 * Turns a PowerPoint package into one Markdown text, with a section for each slide that has
 * something written, plus counts and an index of where the sections start. leerDiapositivas picks
 * the slide numbers from the part names, leerTodas reads those slides in order, and
 * quitarRepetidos drops the blocks that recur across the deck, which needs all of them read
 * beforehand. Only then are the sections written, pairing numeros, leidas, imagenes and hayImagen
 * by position, so those lists must keep the same order and length.
 */
import { escribirDestacado } from "../destacado.ts";
import { contarFormulasPerdidas } from "../formulasPerdidas.ts";
import { IMAGEN_SIN_LEER } from "../imagenesPerdidas.ts";
import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "../resultado.ts";
import { type Diapositiva, diapositivaAMarkdown, notasDeOrador } from "./diapositiva.ts";
import { escribirEnlaces } from "./enlaces.ts";
import { esquemasDe } from "./esquema.ts";
import { contarFlechas, FLECHAS_DE_UN_ESQUEMA } from "./flechas.ts";
import { graficosDe } from "./graficos.ts";
import { conImagenes, esDeImagen, esSuPie, type Imagen, imagenesDe, papelDe } from "./imagenes.ts";
import { letrasDeObjetos } from "./metaficheros.ts";
import { conPaquete, direccionesDe, exigirQueQuepa, type Paquete, partesRelacionadas } from "./paquete.ts";
import { Disenos } from "./vinetas.ts";

const DIAPOSITIVAS_MAXIMAS = 1000;
const DIAPOSITIVA = /^ppt\/slides\/slide(\d+)\.xml$/;
/** La explicación que alguien grabó al pasarla, un sonido o un vídeo; el de un cambio de diapositiva no dice nada. */
const GRABACION = /<a:(?:audioFile|wavAudioFile|videoFile|quickTimeFile)\b/;
const TEXTO = /^ppt\/(?:slides\/slide|notesSlides\/notesSlide)\d+\.xml$/;

export const leerPptx = (ruta: string): Promise<ResultadoDeExtraccion> => conPaquete(ruta, leerDiapositivas);

async function leerDiapositivas(paquete: Paquete): Promise<ResultadoDeExtraccion> {
  // Weighs the notes as well as the slides, even those beyond the maximum, before any of them is
  // read.
  exigirQueQuepa(
    paquete,
    paquete.nombres.filter((nombre) => TEXTO.test(nombre)),
    "Este PowerPoint es demasiado grande por dentro para leerlo entero.",
  );
  // As text, slide10 would sort before slide2, so the captured numbers are compared instead. Names
  // that are not slides give an empty list and vanish in flatMap. With 1200 slides, todas.length
  // stays 1200 while numeros keeps the 1000 lowest.
  const todas = paquete.nombres.flatMap((nombre) => DIAPOSITIVA.exec(nombre)?.[1] ?? []).map(Number);
  const numeros = todas.sort((a, b) => a - b).slice(0, DIAPOSITIVAS_MAXIMAS);
  const secciones: string[] = [];
  const indice: { diapositiva: number; desde: number }[] = [];
  const cuenta = { titulos: 0, listas: 0, tablas: 0 };
  const deImagen: number[] = [];
  const papel = await papelDe(paquete);
  let conNotas = 0;
  let desde = 0;

  const leidas = quitarRepetidos(await leerTodas(paquete, numeros));
  const conGrabacion = numeros.filter((_, i) => leidas[i]!.llevaGrabacion);
  const imagenes = leidas.map((leida) => leida.imagenes);
  const hayImagen = conImagenes(imagenes, papel);
  for (const [i, diapositiva] of numeros.entries()) {
    const { titulo, bloques } = leidas[i]!;
    const escritos = bloques.map(({ escrito }) => escrito);
    const cuerpo = escritos.join("\n\n");
    const parteDeNotas = await notasDeDiapositiva(paquete, diapositiva);
    const notas = parteDeNotas ? notasDeOrador((await paquete.leer(parteDeNotas)).toString()) : "";
    if (notas) conNotas += 1;
    const esImagen = esDeImagen(imagenes[i]!, cuerpo, papel);
    if (esImagen) deImagen.push(diapositiva);
    // Such a slide gets no section and no index entry, but if it was taken for an image it is
    // already in deImagen and is still reported.
    if (!titulo && !cuerpo && !notas) continue;
    if (titulo) cuenta.titulos += 1;
    cuenta.listas += bloques.filter(({ tipo }) => tipo === "lista").length;
    cuenta.tablas += bloques.filter(({ tipo }) => tipo === "tabla").length;

    const cabecera = `## Diapositiva ${diapositiva}${titulo && ` · ${titulo}`}`;
    const imagen = hayImagen[i] || esImagen || leidas[i]!.esUnEsquema ? IMAGEN_SIN_LEER : "";
    const llevaPie = imagen !== "" && esSuPie(bloques.at(-1)?.sitio, imagenes[i]!, papel);
    // A caption stays last: with three blocks and the third a caption, the mark goes in at
    // position 2, otherwise at 3. An empty mark is inserted too and falls out in filter(Boolean).
    escritos.splice(escritos.length - Number(llevaPie), 0, imagen);
    const escrito = [cabecera, ...escritos, notas && `Notas: ${notas}`].filter(Boolean).join("\n\n");
    const seccion = pulirTexto(escribirDestacado(escrito));
    secciones.push(seccion);
    indice.push({ diapositiva, desde });
    // The 2 is the blank line that join puts between sections: if the first is 40 characters long,
    // the second starts at 42. The length has to be the one after pulirTexto, or the index would
    // drift from the text.
    desde += seccion.length + 2;
  }
  const texto = secciones.join("\n\n");
  return recortarResultado(texto, {
    ...contarFormulasPerdidas(texto),
    procedencia: procedenciaDeLector("yauzl y lector de diapositivas de ORVELA"),
    estructura: { formato: "markdown", ...cuenta },
    diapositivas: todas.length,
    diapositivas_leidas: numeros.length,
    indice_diapositivas: indice,
    diapositivas_con_notas: conNotas,
    ...(deImagen.length > 0 && { paginas_de_imagen: deImagen }),
    ...(conGrabacion.length > 0 && { diapositivas_con_grabacion: conGrabacion }),
    diapositivas_recortadas: todas.length > numeros.length,
  });
}

interface Leida extends Diapositiva {
  readonly imagenes: readonly Imagen[];
  readonly esUnEsquema: boolean;
  readonly llevaGrabacion: boolean;
}

async function leerTodas(paquete: Paquete, numeros: readonly number[]): Promise<Leida[]> {
  const leidas: Leida[] = [];
  const disenos = new Disenos(paquete);
  for (const numero of numeros) {
    const nombre = `ppt/slides/slide${numero}.xml`;
    const xml = (await paquete.leer(nombre)).toString();
    // Spread into the second and third parameters of diapositivaAMarkdown, so diagrams come before
    // charts; without as const the type would not be a tuple and the spread would not compile.
    const dibujados = [await esquemasDe(paquete, nombre, xml), await graficosDe(paquete, nombre, xml)] as const;
    const imagenes = await imagenesDe(paquete, nombre, xml);
    const letras = await letrasDeObjetos(paquete, nombre, xml);
    const conEnlaces = escribirEnlaces(xml, await direccionesDe(paquete, nombre));
    const leida = diapositivaAMarkdown(conEnlaces, ...dibujados, await disenos.vinetasDe(nombre), letras);
    const esUnEsquema = contarFlechas(xml) >= FLECHAS_DE_UN_ESQUEMA;
    leidas.push({ ...leida, imagenes, esUnEsquema, llevaGrabacion: GRABACION.test(xml) });
  }
  return leidas;
}

const DIAPOSITIVAS_PARA_REPETIRSE = 3;
/** De toda la presentación: un dibujo que se va completando repite sus letras en unas cuantas seguidas. */
const PARTE_DE_LAS_DIAPOSITIVAS = 0.6;

/** El índice de un lado y el pie que alguien ha copiado en todas se leen una vez, en la primera que los lleva. */
function quitarRepetidos(diapositivas: readonly Leida[]): Leida[] {
  const veces = new Map<string, number>();
  for (const { bloques } of diapositivas) {
    // The Set makes a text that appears twice on one slide count once, so veces holds slides, not
    // blocks.
    for (const rastro of new Set(bloques.map((bloque) => bloque.rastro))) {
      if (rastro) veces.set(rastro, (veces.get(rastro) ?? 0) + 1);
    }
  }
  // Ten slides ask for 6 appearances, four ask for 3 because 2.4 is below the minimum, and with
  // two slides nothing can reach 3, so nothing is removed.
  const bastantes = Math.max(DIAPOSITIVAS_PARA_REPETIRSE, PARTE_DE_LAS_DIAPOSITIVAS * diapositivas.length);
  const leidos = new Set<string>();
  return diapositivas.map(({ bloques, ...leida }) => ({
    ...leida,
    bloques: bloques.filter(({ rastro = "" }) => {
      // A block without rastro is looked up as an empty string, which is never counted, so it
      // always stays.
      if ((veces.get(rastro) ?? 0) < bastantes) return true;
      const esElPrimero = !leidos.has(rastro);
      leidos.add(rastro);
      return esElPrimero;
    }),
  }));
}

/**
 * La parte con las notas de una diapositiva. Se numeran según se crean, no según la diapositiva: lo dice su relación, y
 * el número sólo vale cuando no la hay.
 */
async function notasDeDiapositiva(paquete: Paquete, diapositiva: number): Promise<string | undefined> {
  const conSuNumero = `ppt/notesSlides/notesSlide${diapositiva}.xml`;
  if (!paquete.nombres.includes(`ppt/slides/_rels/slide${diapositiva}.xml.rels`)) {
    return paquete.nombres.find((nombre) => nombre === conSuNumero);
  }
  // A slide with relations but no notes among them gives undefined, even if a notes part happens
  // to bear its number.
  const partes = await partesRelacionadas(paquete, `ppt/slides/slide${diapositiva}.xml`);
  return [...partes.values()].find((nombre) => nombre.startsWith("ppt/notesSlides/"));
}

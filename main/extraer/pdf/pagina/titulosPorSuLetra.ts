import { LARGO_DE_TITULO } from "../../markdown.ts";
import { conSuNumero, type LineaDePdf } from "../renglones/linea.ts";
import { RENGLON_DE_TEXTO } from "../renglones/frase.ts";
import type { TablaDePdf } from "../tablas/comoTabla.ts";
import { ES_UNA_FORMULA, hayHueco } from "./huecoEntreRenglones.ts";
import { empiezaUnaSerie } from "./marcasDeLista.ts";
import { sigueElTitulo } from "./titulos.ts";

/** «8.1 Calcular probabilidades»: es un título aunque vaya en letra de código, como el que empieza una diapositiva. */
const NUMERADO = /^(?:\d+\.)*\d+\.?\s+\p{Lu}\p{L}/u;

/** «0.2.4 Ventajas de las bases de datos» llega al margen de su columna, y es un título. */
const DE_APARTADO = /^(?:\d+\.)+\d+\.? /;

/** «2.1.1 Los trayectos», debajo de «2.1 El ahorro». */
const vaDentroDe = (linea: LineaDePdf, otra: LineaDePdf): boolean => {
  const numero = DE_APARTADO.exec(linea.texto)?.[0].trim().replace(/\.?$/, ".");
  return numero !== undefined && otra.texto.startsWith(numero) && DE_APARTADO.test(otra.texto);
};

/** En un temario van uno debajo de otro, sin nada que encabezar. */
const esOtroApartado = (linea: LineaDePdf | undefined): boolean => linea !== undefined && esApartadoEnNegrita(linea);

/** El de «3.2 comparison», que es el nombre de una función, va en la letra de los demás títulos. */
export const estaNumerado = ({ texto, piezas }: LineaDePdf): boolean =>
  NUMERADO.test(texto) || (DE_APARTADO.test(texto) && piezas?.[0]?.fija === false);

/** «A = (−7 0; 0 1)», en letra grande, no es un título si no encabeza su diapositiva. */
const ES_UNA_CUENTA = /^(?!.*\p{L}{3}).* = /u;

const PIE_DE_FIGURA = /^fig(?:ur[ea])?\.? ?\d/i;

/** «Anexo 5   Página 8 de 11» es la cabecera de una página suelta. */
const CUENTA_PAGINAS = /(?<!\p{L})(?:page|p[áà]g(?:ina)?\.?) \d+ (?:of|de) \d+$/iu;

/** Lo que se rellena a mano en una ficha. */
const CAMPO =
  /^(?:nombres?(?: y apellidos?| completo)?|apellidos?(?: y nombres?)?|alumn\p{L}+|estudiante|curso|grado|grupo|fecha|nom(?: i cognoms)?|data|name|date|class)\s*:[\s_.]*$/iu;

/** «VI ESTRATEGIAS DE ENSEÑANZA», en un programa de curso, puede llevar debajo sólo una tabla. */
const EN_ROMANOS = /^[IVXL]{1,5}(?:[.)]-?| -)? (?=.{8,80}$)\p{Lu}{3}[^\p{Ll}.:;?]*[\p{Lu})]$/u;

interface LetrasDePagina {
  /** El nivel de los títulos de cada tamaño. */
  readonly tamanos: ReadonlyMap<number, number>;
  /** Si el documento ya dice cuáles son sus títulos. */
  readonly hayMarcadores: boolean;
  readonly interlinea: number;
  /** Lo más que separa dos renglones del texto. */
  readonly salto: number;
  readonly acabaAntes: (i: number) => boolean;
  /** Los renglones que llevan debajo una tabla o una figura, y no texto. */
  readonly sobreTablas: ReadonlySet<LineaDePdf | TablaDePdf>;
}

/** El nivel del título que es una línea, por su tamaño o por ir en negrita y aparte; 0 si no lo es. */
export function nivelPorSuLetra(lineas: readonly LineaDePdf[], i: number, letras: LetrasDePagina): number {
  const { tamanos, hayMarcadores, interlinea, salto, acabaAntes } = letras;
  const { texto, tam } = conSuNumero(lineas[i]!);
  // Las comillas de adorno de una cita van en grande, y no son un título.
  if (!/[\p{L}\p{N}]/u.test(texto) || lineas[i]!.esFirma || esLargo(lineas, i, tamanos.has(tam))) return 0;
  // Ni el pie de una figura, del que colgaría todo lo que sigue.
  if (PIE_DE_FIGURA.test(texto) || CAMPO.test(texto)) return 0;
  // Los números de los ejes de una gráfica tampoco; el de un capítulo lleva debajo su título.
  const llevaTitulo = /\p{L}{3}/u.test(lineas[i + 1]?.texto ?? "") && tamanos.has(lineas[i + 1]!.tam);
  if ((/^[−–-]?[\d.,]+$/.test(texto) && !llevaTitulo) || CUENTA_PAGINAS.test(texto)) return 0;
  if (lineas[i]!.esTitulo) return 1;
  const porSuTamano = i > 0 && ES_UNA_CUENTA.test(texto) ? 0 : tamanos.get(tam);
  if (porSuTamano !== undefined) return porSuTamano;
  if (sigueUnApartado(lineas, i, interlinea)) return nivelPorSuLetra(lineas, i - 1, letras);
  if (encabezaElResumen(lineas, i)) {
    const apartado = lineas.slice(i + 1).find((linea) => tamanos.has(linea.tam));
    return apartado ? tamanos.get(apartado.tam)! : Math.min(3, Math.max(0, ...tamanos.values()) + 1);
  }
  if (hayMarcadores) return 0;
  const siguiente = lineas[i + 1];
  const vaAparte =
    acabaAntes(i) ||
    DE_APARTADO.test(texto) ||
    (siguiente && vaConLoDeDebajo(lineas[i - 1], lineas[i]!, siguiente)) ||
    (siguiente && hayHueco(lineas[i]!, siguiente, interlinea)) ||
    // El que llega al margen también deja debajo más que dos renglones seguidos.
    (siguiente && salto > 0 && lineas[i]!.y - siguiente.y > 1.1 * salto);
  const esUno =
    (vaAparte && esSubtitulo(lineas, i, letras)) ||
    esApartadoEnRomanos(lineas, i, letras) ||
    esSubtituloEnCursiva(lineas, i, interlinea) ||
    encabezaLasObras(lineas, i);
  return esUno ? Math.min(3, Math.max(0, ...tamanos.values()) + 1) : 0;
}

/** «A: CH4 + 2 O2 → CO2 + 2 H2O» lleva en negrita su letra, y no encabeza nada. */
const ES_UNA_REACCION = / \+ .*[→⇌⇄]|[→⇌⇄].* \+ /;

const SUBTITULO =
  /^(?!\S+ = )(?:(?:\d+\.)+\d+\.? (?=.{0,160}$)[¿¡]?\p{Lu}(?=.*\p{L}{3}).+|[¿¡]?\p{Lu}(?=.*\p{L}{3}).{2,80})[^.,:;?]$/u;

/** «CONSIGNAS DE EVALUACIÓN:». Un «Nota:» no encabeza nada. */
const EN_MAYUSCULAS = /^(?=.{12,80}$)\p{Lu}{4,}(?: \p{Lu}+)+:$/u;

/** «3. Los plazos», entre dos párrafos y en cursiva, que es la letra del título más pequeño. */
function esSubtituloEnCursiva(lineas: readonly LineaDePdf[], i: number, interlinea: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  const vaEnCursiva = ({ piezas = [] }: LineaDePdf) =>
    piezas.length > 0 && piezas.every(({ cursiva, texto }) => cursiva || !/\p{L}/u.test(texto));
  return (
    NUMERADO.test(linea.texto) &&
    /[^.,:;?]$/.test(linea.texto) &&
    linea.celda === undefined &&
    vaEnCursiva(linea) &&
    siguiente !== undefined &&
    (siguiente.texto.length > RENGLON_DE_TEXTO ||
      (DE_APARTADO.test(linea.texto) && ES_UNA_FORMULA.test(siguiente.texto))) &&
    !vaEnCursiva(siguiente) &&
    siguiente.y < linea.y &&
    // Un «3.» suelto también puede ser el punto de una lista.
    (DE_APARTADO.test(linea.texto) ||
      (hayHueco(linea, siguiente, interlinea) &&
        (!anterior || anterior.y < linea.y || hayHueco(anterior, linea, interlinea))))
  );
}

/** Un apartado con su número, aunque lleve la letra de una fórmula, que no va en la negrita de lo demás. */
function esApartadoEnNegrita({ texto, enNegrita, piezas = [] }: LineaDePdf): boolean {
  if (!DE_APARTADO.test(texto)) return false;
  if (enNegrita) return true;
  const letrasDe = (unas: typeof piezas) => unas.reduce((suma, pieza) => suma + pieza.texto.length, 0);
  const demas = piezas.filter(({ negrita }) => !negrita);
  return demas.every((pieza) => pieza.texto.length < 3) && letrasDe(demas) < 0.2 * letrasDe(piezas);
}

/** Lo que no ha cabido en el primer renglón de «2.3 Valores de cada variable antes y después». */
function sigueUnApartado(lineas: readonly LineaDePdf[], i: number, interlinea: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i], lineas[i + 1]];
  return (
    anterior !== undefined &&
    Boolean(linea?.enNegrita) &&
    !siguiente?.enNegrita &&
    /^\p{Ll}/u.test(linea!.texto) &&
    esApartadoEnNegrita(anterior) &&
    sigueElTitulo(anterior, linea!) &&
    // «anadir», más abajo, es el nombre de lo primero que se explica en él.
    !hayHueco(anterior, linea!, interlinea)
  );
}

/** «B Preguntas 16», en un índice, encima de «B.1 Cómo se hace 16», que puede ocupar dos renglones. */
const APENDICE_DEL_INDICE = /^(\p{Lu})\.? .*\s\d{1,4}\n\1\.1\.? .*(?:\n.*)?\s\d{1,4}(?:\n|$)/u;

/** El título de un apartado pequeño puede ser como su texto, pero en negrita y suelto. */
function esSubtitulo(
  lineas: readonly LineaDePdf[],
  i: number,
  { interlinea, salto, sobreTablas }: LetrasDePagina,
): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[sigueUnApartado(lineas, i + 1, interlinea) ? i + 2 : i + 1]];
  const vaEnNegrita = linea.enNegrita || esApartadoEnNegrita(linea);
  if (!vaEnNegrita || linea.paso || linea.alLado || linea.celda !== undefined || !siguiente) return false;
  // La nota del margen que se lee detrás del párrafo de antes no ocupa nada.
  let j = i - 1;
  while (lineas[j]?.esDeIndice && lineas[j]!.tam < 0.9 * siguiente.tam) j -= 1;
  const anterior = lineas[j];
  // La respuesta buena de un test, «A. París», también va en negrita y suelta.
  const seguidas = lineas.slice(i, i + 3).map(({ texto }) => texto);
  if (empiezaUnaSerie(lineas, i) || APENDICE_DEL_INDICE.test(seguidas.join("\n"))) return false;
  const esFormula = ES_UNA_FORMULA.test(siguiente.texto);
  // Detrás de «2.1. Medidas» puede ir el título de una tabla.
  const vaOtroDentro = () =>
    DE_APARTADO.test(linea.texto) && !DE_APARTADO.test(siguiente.texto) && hayHueco(linea, siguiente, interlinea);
  const encabezaUnaTabla = sobreTablas.has(linea) && DE_APARTADO.test(linea.texto);
  const esUnaFila = linea.fin - linea.x > linea.tam * linea.texto.length;
  return (
    (SUBTITULO.test(linea.texto) || EN_MAYUSCULAS.test(linea.texto)) &&
    !ES_UNA_REACCION.test(linea.texto) &&
    !esUnaFila &&
    (!(siguiente.enNegrita || esApartadoEnNegrita(siguiente)) ||
      vaOtroDentro() ||
      (vaDentroDe(linea, siguiente) && !esOtroApartado(lineas[i + 2]))) &&
    siguiente.y < linea.y - 0.5 * linea.tam &&
    (siguiente.y > linea.y - (esFormula ? 7 : 4) * linea.tam || encabezaUnaTabla) &&
    (siguiente.tam <= (DE_APARTADO.test(linea.texto) ? 1.1 : 1) * linea.tam ||
      vaConLoDeDebajo(anterior, linea, siguiente)) &&
    siguiente.x > linea.x - 1.2 * linea.tam &&
    // «Fecha» y, debajo, «07/21/2016» son un dato.
    !/^\d[\d/.-]*$/.test(siguiente.texto) &&
    (esFormula || siguiente.x < linea.x + 4 * linea.tam) &&
    (!anterior ||
      anterior.y < linea.y ||
      hayHueco(anterior, linea, interlinea) ||
      (salto > 0 && anterior.y - linea.y > 1.15 * Math.max(salto, linea.y - siguiente.y)))
  );
}

function esApartadoEnRomanos(
  lineas: readonly LineaDePdf[],
  i: number,
  { interlinea, sobreTablas }: LetrasDePagina,
): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  return (
    Boolean(linea.enNegrita) &&
    linea.celda === undefined &&
    !linea.alLado &&
    EN_ROMANOS.test(linea.texto) &&
    (!anterior || hayHueco(anterior, linea, interlinea)) &&
    (sobreTablas.has(linea) || (siguiente !== undefined && hayHueco(linea, siguiente, interlinea)))
  );
}

/** Uno algo más pequeño que su texto se conoce por estar pegado a él, y lejos de lo de antes. */
const vaConLoDeDebajo = (anterior: LineaDePdf | undefined, linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  anterior !== undefined &&
  // «**Ojo.** Esto no hay que hacerlo» empieza un párrafo.
  !linea.piezas?.some(({ negrita, texto }) => !negrita && /\p{L}{3}/u.test(texto)) &&
  siguiente.tam < 1.15 * linea.tam &&
  siguiente.texto.length > RENGLON_DE_TEXTO &&
  anterior.tam === siguiente.tam &&
  anterior.y - linea.y > 1.8 * (linea.y - siguiente.y);

export const RESUMEN = /^(?:resum(?:en|o|)|abstract|summary|résumé)$/i;

/** LaTeX no lleva al índice el del resumen de un artículo, que va en negrita y en letra más pequeña que el texto. */
function encabezaElResumen(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]];
  return (
    RESUMEN.test(linea.texto) &&
    vaSobreUnTexto(linea, siguiente) &&
    (linea.enNegrita || vaCentrada(linea, siguiente)) &&
    siguiente.y > linea.y - 4 * linea.tam
  );
}

export const OBRAS =
  /^(?:works cited|references|bibliography|bibliograf[íi]a|refer[eê]ncias(?: bibliogr[áa]ficas)?|obras citadas)$/i;

/** En una redacción va centrado, en la letra del texto y sin negrita. */
function encabezaLasObras(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]];
  return OBRAS.test(linea.texto) && vaSobreUnTexto(linea, siguiente) && vaCentrada(linea, siguiente);
}

const vaCentrada = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  siguiente.x < linea.x - 4 * linea.tam && siguiente.fin > linea.fin;

/** Solo en su renglón, con otro debajo que es de un párrafo. */
const vaSobreUnTexto = (linea: LineaDePdf, siguiente: LineaDePdf | undefined): siguiente is LineaDePdf =>
  linea.celda === undefined &&
  !linea.alLado &&
  siguiente !== undefined &&
  !siguiente.alLado &&
  siguiente.y < linea.y &&
  siguiente.texto.length > RENGLON_DE_TEXTO;

const ROTULOS_SEGUIDOS = 4;

/**
 * Los rótulos de un dibujo: varios títulos iguales sin nada debajo, o que empiezan por minúscula y no van en el margen de
 * otros; y las firmas de la portada.
 */
export function buscarRotulos(
  elementos: readonly (LineaDePdf | TablaDePdf)[],
  tamanos: ReadonlyMap<number, number>,
): ReadonlySet<LineaDePdf> {
  const rotulos = new Set<LineaDePdf>();
  const margenes = new Set(
    elementos.flatMap((uno) => ("texto" in uno && /^\p{Lu}/u.test(uno.texto) ? [`${uno.tam} ${uno.x}`] : [])),
  );
  let [seguidos, titulos]: [LineaDePdf[], number] = [[], 0];
  for (const elemento of elementos) {
    const linea = "texto" in elemento && (tamanos.get(elemento.tam) ?? 1) > 1 ? elemento : undefined;
    if (linea?.tam !== seguidos[0]?.tam) [seguidos, titulos] = [[], 0];
    if (!linea) continue;
    seguidos.push(linea);
    const anterior = seguidos.at(-2);
    const sigue = anterior !== undefined && sigueElTitulo(anterior, linea);
    const esRotulo = /^\p{Ll}(?!\S* — )/u.test(linea.texto) && !margenes.has(`${linea.tam} ${linea.x}`);
    if (linea.esFirma || (sigue ? rotulos.has(anterior) : esRotulo)) rotulos.add(linea);
    titulos += Number(!sigue);
    if (titulos < ROTULOS_SEGUIDOS) continue;
    for (const una of seguidos) rotulos.add(una);
    seguidos = [linea];
  }
  return rotulos;
}

/** Una cita destacada en el margen, que es estrecho, lleva más. */
const RENGLONES_DE_TITULO = 4;

/**
 * Si el párrafo de esta línea, en letra de título, lo es demasiado para ser uno. El que va en la letra del texto, pero en negrita,
 * acaba donde acaba ella.
 */
function esLargo(lineas: readonly LineaDePdf[], i: number, enGrande: boolean): boolean {
  const sigue = (j: number) =>
    lineas[j - 1] &&
    lineas[j] &&
    (enGrande || lineas[j - 1]!.enNegrita === lineas[j]!.enNegrita) &&
    sigueElTitulo(lineas[j - 1]!, lineas[j]!);
  let [desde, hasta, letras] = [i, i + 1, lineas[i]!.texto.length];
  // De un párrafo de miles de renglones basta con mirar unos pocos.
  while (letras <= LARGO_DE_TITULO && sigue(desde)) letras += lineas[--desde]!.texto.length;
  while (letras <= LARGO_DE_TITULO && sigue(hasta)) letras += lineas[hasta++]!.texto.length;
  // Debajo de un título puede ir un programa en su misma letra.
  const siguen = lineas.slice(desde, hasta).filter(({ texto, paso }) => paso === null && /^\p{Ll}/u.test(texto)).length;
  return letras > LARGO_DE_TITULO || siguen > RENGLONES_DE_TITULO;
}

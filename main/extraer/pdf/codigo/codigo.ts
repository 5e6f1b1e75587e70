import type { PDFPageProxy } from "unpdf/pdfjs";
import { esComentario } from "../../codigo.ts";
import { fuenteDe, medidaDeFuente } from "../signos/fuente.ts";
import { esDeSignos } from "../signos/nombresDeSignos.ts";
import { DE_ANCHO_IGUAL } from "../renglones/letraDeMaquina.ts";
import { conSuNumero, type LineaDePdf } from "../renglones/linea.ts";
import { FLECHA_DE_SPHINX, unirLineas } from "../renglones/partidas.ts";
import { comoSeTeclea, escribirCodigo } from "../renglones/renglonDeCodigo.ts";
import { acabaUnParrafo, estaSuelta } from "./aparte.ts";
import { dondeEmpieza, pasosDe, SIGUE, sigueElCodigo } from "./sangria.ts";
import type { TrozoConLetra } from "../trozo.ts";

/** Las letras de ancho fijo de un documento, y lo que ocupa en cada una cada signo. */
export class LetrasFijas {
  readonly #anchos = new Map<string, number>();

  /** Mira las de una página. Muchas no dicen que lo son, pero todos sus signos miden lo mismo. */
  mirar(
    pagina: PDFPageProxy,
    letras: Readonly<Record<string, { readonly fontFamily: string }>>,
    trozos: readonly TrozoConLetra[],
  ): void {
    for (const [letra, { fontFamily }] of Object.entries(letras)) {
      const fuente = this.#anchos.has(letra) ? null : fuenteDe(pagina, letra);
      if (!fuente) continue;
      const { name = "", widths = {}, defaultWidth = 0 } = fuente;
      const todos = Object.values(widths).filter((ancho) => ancho > 0);
      // Las que no están en el documento pueden medir otra cosa. Las de una fuente con muchas más van por otro número.
      const vanPorOtro = fuente.type?.startsWith("CIDFont");
      const loSuyo = trozos.map(({ str, fontName }) => (fontName === letra ? str : "")).join("");
      const escrito = vanPorOtro ? "" : loSuyo;
      const suyos = [...new Set(escrito.match(/[a-z]/g))].flatMap((signo) => widths[signo.charCodeAt(0)] ?? []);
      // La de las fórmulas también, si de ella sólo se usan una llave o una letra.
      const distintas = new Set(escrito.match(/[\p{L}\p{N}]/gu)).size;
      const esDeFormula = esDeSignos(name) || (escrito !== "" && distintas < 2);
      const loDice = (fontFamily === "monospace" && !esDeFormula) || DE_MAQUINA.test(name);
      const deMedias = vanPorOtro && sonDobles(todos, defaultWidth) && (loDice || esDeLetras(loSuyo));
      const ancho = deMedias
        ? defaultWidth
        : (sonIguales(suyos, LETRAS_DISTINTAS) ?? sonIguales(todos, loDice ? 1 : CIFRAS_Y_POCO_MAS));
      const esFija = ancho !== undefined || (loDice && todos.length === 0);
      if (esFija) this.#anchos.set(letra, (ancho ?? defaultWidth) * medidaDeFuente(fuente));
    }
  }

  /** El lector puede atribuirle a una orden lo que va detrás, o ver espacios entre los signos de «>>>»: lo dice lo que ocupan. */
  comoMiden<T extends TrozoConLetra>(trozos: readonly T[], esFija: (letra: string) => boolean): readonly T[] {
    return trozos.map((escrito) => {
      const { width, transform, fontName } = escrito;
      if (!/\S\s\S|”.*”/.test(escrito.str) || !esFija(fontName)) return escrito;
      const signos = width / (this.anchoDe(fontName) * Math.hypot(transform[0]!, transform[1]!));
      // La de cerrar de Latin Modern se pinta recta, y donde no se abre ninguna se tecleó así: «" letra+ "».
      const sonRectas = /^[^“]*”[^“]*”[^“]*$/.test(escrito.str);
      const trozo = sonRectas ? { ...escrito, str: escrito.str.replaceAll("”", '"') } : escrito;
      const { str } = trozo;
      if (DE_UNA_FRASE.test(str) && signos < ESTRECHA * str.length) return { ...trozo, fontName: DE_LO_DEMAS };
      const letras = str.replace(/\s/g, "").length;
      const sonEspacios = (signos - letras) / (str.length - letras) >= MEDIO_ESPACIO;
      // Los que separan las palabras son de verdad: si tampoco ellos miden nada, es que no se miden.
      const deVerdad = str.match(JUNTO_A_UNA_LETRA)?.length ?? 0;
      const noSeMiden = deVerdad > 0 && !DE_ANCHO_IGUAL.test(str) && (signos - letras) / deVerdad < MEDIO_ESPACIO;
      // «printf("%d", x)» puede llevar uno de más entre los que lo son.
      const sobraUno = Math.round(str.length - signos) === 1 && str.match(TRAS_LA_COMILLA)?.length === 1;
      if (sobraUno) return { ...trozo, str: str.replace(TRAS_LA_COMILLA, "") };
      return sonEspacios || noSeMiden ? trozo : { ...trozo, str: str.replace(ENTRE_SIGNOS, "") };
    });
  }

  /** En una página web, «RESPUESTAS» con las letras algo separadas es un rótulo, por muy de máquina que sea su letra. */
  sinRotulos<T extends TrozoConLetra>(trozos: readonly T[], esFija: (letra: string) => boolean): readonly T[] {
    const escritos = trozos.filter(({ str }) => str.trim());
    const siguientes = new Map(escritos.map((trozo, i) => [trozo, escritos[i + 1]]));
    return trozos.map((trozo) => {
      const { str, width, transform, fontName } = trozo;
      if (!/\p{Lu}{2}/u.test(str) || /\p{Ll}/u.test(str) || !esFija(fontName)) return trozo;
      const signos = width / (this.anchoDe(fontName) * Math.hypot(transform[0]!, transform[1]!));
      if (signos < SEPARADA * str.length || signos > 2 * str.length) return trozo;
      // También sus palabras se separan más que las de una frase, y parecerían celdas.
      const siguiente = siguientes.get(trozo);
      const vaSeguido = siguiente?.fontName === fontName && siguiente.transform[5] === transform[5];
      const hueco = vaSeguido ? siguiente.transform[4]! - transform[4]! - width : 0;
      const sobra = hueco < (2 * width) / str.length ? Math.max(0, hueco - 0.3 * transform[3]!) : 0;
      return { ...trozo, fontName: DE_LO_DEMAS, width: width + sobra };
    });
  }

  /** En letras; 0 si no es de ancho fijo. */
  anchoDe(letra: string): number {
    return this.#anchos.get(letra) ?? 0;
  }
}

/** La letra de lo que está en una de ancho fijo y no es de ningún programa. */
export const DE_LO_DEMAS = "texto";
/** Lo que mide una frase, si se cuenta como letra de ancho fijo. */
const ESTRECHA = 0.93;
/** Lo que mide un rótulo; al último signo no le cuenta lo que lo separa. */
const SEPARADA = 1.03;
const MEDIO_ESPACIO = 0.4;
const TRAS_LA_COMILLA = /(?<=["”]) (?=%)/g;
const JUNTO_A_UNA_LETRA = /(?<=[A-Za-z\d]) | (?=[A-Za-z\d])/g;
const ENTRE_SIGNOS = /(?<=[^\p{L}\p{N}]) (?=[^\p{L}\p{N}])/gu;

/** Entre tantas siempre hay una estrecha. */
const LETRAS_DISTINTAS = 9;
/** Las cifras de cualquier letra miden todas lo mismo. */
const CIFRAS_Y_POCO_MAS = 12;
/** Aunque el documento sólo traiga unos pocos de sus signos; LaTeX puede tener aparte la de las comillas. */
const DE_MAQUINA = /\+(?:CourierNew|\w*Mono(?!Prop|type)|CM(?:SL|I)?TT|SFTT|(?:t1|tc)xb?tt)/;

/** Lo que miden todos, si son bastantes para saberlo. */
const sonIguales = (anchos: readonly number[], bastantes: number): number | undefined =>
  anchos.length >= bastantes && anchos.every((ancho) => Math.abs(ancho - anchos[0]!) < 2) ? anchos[0] : undefined;

/** En una de ancho fijo con signos de Asia, los que miden el doble que una letra son los únicos que dicen lo que miden. */
const sonDobles = (anchos: readonly number[], deLetra: number): boolean =>
  anchos.length > 0 && anchos.every((ancho) => Math.abs(ancho - 2 * deLetra) < 2);

/** Si hay bastantes para saber que miden lo mismo, y no es la de un texto en chino o en japonés. */
const esDeLetras = (escrito: string): boolean =>
  new Set(escrito.match(/[a-z]/g)).size >= LETRAS_DISTINTAS && !DE_ANCHO_IGUAL.test(escrito);

/**
 * Las que son de código en una página. La fuente de la que sólo se usa el número de página, una fecha, el punto de las
 * listas o la raíz también dice que es de ancho fijo, y el lector le atribuye lo que va detrás.
 */
export function letrasDeCodigo(
  trozos: readonly TrozoConLetra[],
  esFija: (letra: string) => boolean,
): (letra: string) => boolean {
  const escritas = new Set(
    trozos.flatMap(({ str, fontName }) => (/^\s*(?!\d[\d/]*\s*$)[^\s•·▪◦■□\u0088√]/.test(str) ? [fontName] : [])),
  );
  return (letra) => escritas.has(letra) && esFija(letra);
}

/**
 * Los renglones de código que empiezan en cada línea; las demás del mismo trozo están, sin ninguno. Una línea suelta lo es
 * si va aparte: en medio de un párrafo es una dirección o una orden que ha caído en un renglón para ella sola.
 */
export function buscarCodigo(
  lineas: readonly LineaDePdf[],
  acabaAntes: (i: number) => boolean,
  esTitulo: (i: number) => boolean = () => false,
  interlinea = 0,
): Map<number, readonly string[] | null> {
  const codigo = new Map<number, readonly string[] | null>();
  for (let i = 0; i < lineas.length; i++) {
    let margen = lineas[i]!.x;
    const sigue = (j: number) =>
      j === i || (sigueElCodigo(lineas[j - 1]!, lineas[j]!) && !vuelveDeLaDerecha(lineas[j - 1]!, lineas[j]!, margen));
    let hasta = i;
    // La flecha del renglón que sigue puede ir en otra letra.
    const esSuFlecha = ({ texto, y }: LineaDePdf) => hasta > i && y === lineas[hasta - 1]!.y && SIGUE.test(texto);
    const esCodigo = ({ paso, numero, texto }: LineaDePdf) =>
      paso && (numero || !esTitulo(hasta)) && !DE_CUADERNO.test(texto);
    // La orden con que acaba la frase que lo presenta no es de un programa numerado, que va en otra letra.
    const esDeLaFrase = ({ numero, tam }: LineaDePdf) =>
      hasta === i + 1 && numero !== undefined && lineas[i]!.numero === undefined && tam !== lineas[i]!.tam;
    while (
      lineas[hasta] &&
      (esCodigo(lineas[hasta]!) || esSuFlecha(lineas[hasta]!)) &&
      sigue(hasta) &&
      !esDeLaFrase(lineas[hasta]!)
    ) {
      margen = Math.min(margen, lineas[hasta]!.x);
      hasta += 1;
    }
    const nombres = nombresDetras(lineas.slice(i, hasta), lineas[hasta]);
    hasta -= nombres;
    const trozo = lineas.slice(i, hasta);
    if (trozo.length === 0) continue;
    // Lo que entra más que la explicación de una opción, y va encima de la siguiente, es su ejemplo.
    const entra = i > 0 && lineas[i]!.x > lineas[i - 1]!.x + lineas[i]!.tam;
    // También, si lo que tiene debajo es un programa numerado, y no lo que le faltaba a la frase.
    const esSuEjemplo = entra && (nombres > 0 || (trozo.length === 1 && Boolean(lineas[hasta]?.numero)));
    const sigueUnaFrase =
      !esSuEjemplo &&
      (trozo.length === 1
        ? !estaSuelta(lineas, i, acabaAntes, interlinea)
        : acabaUnParrafo(lineas, [i, hasta], acabaAntes, interlinea));
    const estaNumerado = trozo.some(({ numero }) => numero);
    if (!estaNumerado && (sigueUnaFrase || esUnaDireccion(trozo) || acabaOtrasFrases(trozo, lineas))) continue;
    codigo.set(i, conSusHuecos(trozo));
    for (i += 1; i < hasta; i++) codigo.set(i, null);
    i -= 1;
  }
  return codigo;
}

/** El «True / False» de cada pregunta, que en alguna no cabe en su renglón. Una palabra sola también es una orden. */
const acabaOtrasFrases = ([linea, otra]: readonly LineaDePdf[], lineas: readonly LineaDePdf[]): boolean =>
  otra === undefined &&
  linea!.texto.includes(" ") &&
  lineas.filter(({ paso, texto }) => paso === null && texto.endsWith(` ${linea!.texto}`)).length > 1;

/** Más no entra ningún programa, en letras. */
const OTRA_COLUMNA = 18;

/** Debajo de un programa que va a la derecha de su dibujo puede empezar otro, a todo lo ancho. */
const vuelveDeLaDerecha = (anterior: LineaDePdf, { x, y, tam }: LineaDePdf, margen: number): boolean =>
  x < margen - OTRA_COLUMNA * tam && (anterior.tam !== tam || anterior.y - y > 1.5 * tam);

/** «print(‘Hola’)»: un procesador de textos cambia las que se teclearon. En TeX, la de abrir es otra tecla. */
export const conSusComillas = <T extends TrozoConLetra>(
  trozos: readonly T[],
  esDeCodigo: (letra: string) => boolean,
): readonly T[] =>
  trozos.map((trozo) =>
    trozo.str.includes("‘") && esDeCodigo(trozo.fontName) ? { ...trozo, str: trozo.str.replaceAll("‘", "'") } : trozo,
  );

/** En un cuaderno de Jupyter, lo que lleva a un lado cada celda no es de su programa. */
const DE_CUADERNO = /^(?:In|Out) ?\[[\d *]+\]:$/;

/** LaTeX las escribe en letra de programa. En chino, la frase sigue detrás de su coma. */
const SOLO_DIRECCION = /^(?:\S )?https?:\/\/(?:\S+$|[!-~]+\s?[，。、（）])/;
const SOLO_CORREO = /^(?:[\p{L}-]+: )?[\w.+-]+@[\w-]+(?:\.[\w-]+)+$/u;
const esUnaDireccion = (trozo: readonly LineaDePdf[]): boolean =>
  trozo.every(({ texto }) => SOLO_DIRECCION.test(texto)) || (trozo.length === 1 && SOLO_CORREO.test(trozo[0]!.texto));

/** El gancho de la flecha puede ser una coma. */
const SIGUE_DELANTE = /^(?:[,↪˓]\s?→|↪)\s*/;
const SIGUE_DEBAJO = /\s*←?↩$/;

/**
 * Sin su flecha, el gancho dice si en el corte había un espacio: va delante de él, o lo que sigue, que entra cuatro columnas,
 * entra una más.
 */
const SOLO_GANCHO = /\S( )? ↩$/;

/** Un renglón y lo que no cupo en él, con el espacio que hubiera en medio. */
function unirPartido(anterior: string, texto: string, entra: number): string {
  if (texto.startsWith(FLECHA_DE_SPHINX)) return unirLineas(anterior, texto);
  const primero = anterior.replace(SIGUE_DEBAJO, "");
  const gancho = SOLO_GANCHO.exec(anterior);
  const habiaEspacio = gancho ? gancho[1] !== undefined || entra % 2 !== 0 : !/\S[-/_=]$/.test(primero);
  const loQueSigue = texto.trimStart().replace(SIGUE_DELANTE, "");
  return primero + (habiaEspacio && !/^[;,)]/.test(loQueSigue) ? " " : "") + loQueSigue;
}

/** «end», o una llave o un paréntesis. */
const ACABA_UN_PROGRAMA = /^(?:end\b|[^\p{L}\d\\#:*<-])/iu;

/**
 * Debajo de un ejemplo, y más afuera que él, puede ir la siguiente opción de un manual, con uno o varios nombres, y con su
 * explicación más adentro. Aquí, cuántos nombres son.
 */
function nombresDetras(trozo: readonly LineaDePdf[], siguiente: LineaDePdf | undefined): number {
  const { x, tam } = trozo.at(-1) ?? { x: 0, tam: 0 };
  const desde = trozo.findLastIndex((linea) => Math.abs(linea.x - x) > 0.1 * tam) + 1;
  const [ejemplo, nombres] = [trozo.slice(0, desde), trozo.slice(desde)];
  if (!siguiente || ejemplo.length === 0) return 0;
  const { y } = nombres[0]!;
  const saltos = ejemplo.slice(1).map((linea, i) => ejemplo[i]!.y - linea.y);
  // «-h» y, debajo, «--help  Ayuda»: la explicación va al lado de su otro nombre.
  const esOtroNombre = Math.abs(siguiente.x - x) < 0.1 * tam && siguiente.piezas?.[0]?.fija;
  // En una lista de opciones ya leída, la explicación del nombre va a su misma altura, y no hace falta ningún hueco encima.
  const tieneLaSuya = siguiente.y === nombres.at(-1)!.y;
  const loParecen =
    nombres.every(({ numero, texto }) => !numero && !ACABA_UN_PROGRAMA.test(texto)) &&
    ejemplo.at(-1)!.y - y > 1.2 * Math.min(1.2 * tam, ...saltos);
  const loSon =
    (tieneLaSuya || loParecen) &&
    ejemplo.every((linea) => linea.x > x + tam) &&
    (siguiente.x > x + tam || esOtroNombre === true) &&
    siguiente.y <= nombres.at(-1)!.y &&
    nombres.at(-1)!.y - siguiente.y < 2 * tam;
  return loSon ? nombres.length : 0;
}

/** Lo que mide el de una sangría, en letras, en los programas que LaTeX escribe con «columns=flexible». */
const ESPACIO_ESTRECHO = 0.9;

/** Con la sangría de cada renglón y las líneas en blanco que hay entre ellos. */
function conSusHuecos(todos: readonly LineaDePdf[]): string[] {
  const trozo = todos.filter(({ texto }, i) => i === 0 || !SIGUE.test(texto));
  const saltos = trozo.slice(1).map(({ y }, i) => trozo[i]!.y - y);
  // Dos trozos casi a la misma altura no son dos renglones, y medirían por ellos miles de líneas en blanco.
  const menor = Math.max(Math.min(...saltos), trozo[0]!.tam / 2);
  const { interlinea: laDeTodos = menor } = trozo[0]!;
  const veces = menor / laDeTodos;
  // Todos pueden llevar detrás una línea en blanco.
  const interlinea = veces > 1.5 && Math.abs(veces - Math.round(veces)) < 0.05 ? laDeTodos : menor;
  const escritas = trozo.filter(({ texto }) => texto);
  // Las líneas en blanco con que acaba un programa pueden haberse quedado aparte.
  if (escritas.length === 0) return trozo.map(({ numero = "" }) => numero);
  const pasos = pasosDe(escritas);
  const izquierda = dondeEmpieza(escritas, trozo[0]!.margen);
  const sangrias = trozo.map(({ x, texto, tam }) => (texto ? Math.max(0, (x - izquierda) / pasos.get(tam)!) : 0));
  const sitios = trozo.flatMap((linea) => dondeSigue(linea, izquierda));
  // Un renglón con muchos espacios estrechos hace parecer menores sus letras.
  const deLetra = Math.max(...escritas.map(({ tam, paso }) => paso! / pasos.get(tam)!));
  const estrecho = ESPACIO_ESTRECHO * deLetra;
  const espacio = [sangrias, [...sangrias, ...sitios]].some((unos) => sonEstrechos(unos, estrecho)) ? estrecho : 1;
  const cifras = Math.max(...trozo.map(({ numero = "" }) => numero.length));
  // Alguna de sus palabras puede ir en otra letra, pero también se teclean.
  const seTeclea = escritas.some(({ piezas = [] }) => piezas.length > 0 && piezas.every(({ fija }) => fija));
  const escritos: string[] = [];
  let entero = 0;
  for (const [i, { numero = "", piezas, ...linea }] of trozo.entries()) {
    const vaSuelto = SIN_PALABRAS.test(linea.texto) || (espacio !== 1 && / {2}/.test(linea.texto));
    const escrito = piezas && vaSuelto ? escribirCodigo(piezas, espacio * pasos.get(linea.tam)!) : linea.texto;
    const texto = seTeclea && piezas?.some(({ fija }) => !fija) ? comoSeTeclea(escrito) : escrito;
    const delante = cifras > 0 ? `${numero.padStart(cifras)}  ` : "";
    const anterior = escritos.at(-1) ?? "";
    const vaPartido = todos.some((otro) => SIGUE.test(otro.texto) && otro.y === linea.y) || SIGUE_DELANTE.test(texto);
    if (i > 0 && (vaPartido || SIGUE_DEBAJO.test(anterior))) {
      const entra = Math.round((sangrias[i]! - sangrias[entero]!) / espacio);
      escritos[escritos.length - 1] = unirPartido(anterior, texto, entra);
      continue;
    }
    entero = i;
    // Una página web puede apartar algo el primer renglón.
    const sangria = i === 0 && sangrias[0]! < 0.6 ? 0 : sangrias[i]!;
    const enBlanco = i === 0 ? 0 : Math.max(Math.round(saltos[i - 1]! / interlinea) - 1, 0);
    escritos.push(
      ...Array<string>(enBlanco).fill(""),
      (delante + " ".repeat(Math.round(sangria / espacio)) + texto).trimEnd(),
    );
  }
  return escritos;
}

function sonEstrechos(sitios: readonly number[], estrecho: number): boolean {
  const loQueFalta = (espacio: number) =>
    Math.max(...sitios.map((sitio) => Math.abs(sitio / espacio - Math.round(sitio / espacio))));
  const apenas = new Set(sitios.map(Math.round)).size > 2 ? 0.05 : 0.02; // uno solo puede coincidir por casualidad
  return sitios.filter(Boolean).length > 1 && loQueFalta(1) > 0.15 && loQueFalta(estrecho) < apenas;
}

/** En qué columnas de un renglón sigue algo detrás de varios espacios. */
const dondeSigue = ({ piezas = [], paso }: LineaDePdf, izquierda: number): number[] =>
  piezas.flatMap(({ x }, i) => (i > 0 && x - piezas[i - 1]!.fin > 1.5 * paso! ? [(x - izquierda) / paso!] : []));

const SIN_PALABRAS = /^(?!.*\S{4})/;

/** Lo que lleva un programa, y no una carta escrita a máquina. */
const DE_PROGRAMA = /[{}]$|=>|::|==| = .*;$|\w\([^)]*\)[;,:]?$/;
const RENGLON_DE_PROGRAMA = /(?:[;,{}()[\]]|, \.{3})$|\*\/$|=|\w\(|^\s*[#$>%]/;
/** Con alguna letra minúscula en cada palabra: «LEFT JOIN pedidos AS p» es una orden. */
const DE_UNA_FRASE = /(?<!\p{L})(?:\p{L}+\p{Ll}[,.]? ){3}/u;
/** La parte de las frases que lleva, si es la letra que le gusta a su autor. */
const FRASES_A_MAQUINA = 0.7;
/** Menos pueden ser los de unos apuntes con un ejemplo. */
const RENGLONES_QUE_LO_DICEN = 20;
/** Lo que no tiene palabras, o está en columnas: un ejemplo, una tabla o un dibujo hecho con letras. */
const SIN_FRASES = /^(?!.*\p{L}{3})|\S {3,}\S/u;

/** «DAY       OCT      NOV»: los nombres de unas columnas dicen algo si están cada uno encima de la suya. */
const esSuCabecera = (trozo: readonly LineaDePdf[]): boolean =>
  trozo.length === 1 && /(?:\S {3,}(?=\S).*){3}/.test(trozo[0]!.texto);

/**
 * Si lo está medio documento, con sus frases, la letra de ancho fijo no es de código: es la que le gusta a su autor. Lo son
 * los trozos que no llevan frases y, si habla de programas, los que lo parecen.
 */
export function quitarLetraDeAdorno(paginas: readonly (readonly LineaDePdf[])[]): (readonly LineaDePdf[])[] {
  const letras = (lineas: readonly LineaDePdf[]) => lineas.reduce((suma, { texto }) => suma + texto.length, 0);
  const cuantas = (lineas: readonly LineaDePdf[], que: RegExp) =>
    lineas.filter(({ texto }) => que.test(texto)).length / lineas.length;
  // Las frases de los comentarios son del programa.
  const llevaUna = ({ texto }: LineaDePdf) => DE_UNA_FRASE.test(texto) && !esComentario(texto);
  const todas = paginas.flat();
  const fijas = todas.filter(({ paso }) => paso);
  const parte = letras(fijas) / letras(todas);
  const deFrases = (lineas: readonly LineaDePdf[]) => letras(lineas.filter(llevaUna));
  const conFrase = fijas.filter(llevaUna).length / fijas.length;
  // De unos programas sin nada más, ni siquiera una explicación, sólo lo que escriben lleva frases.
  const sonProgramas =
    fijas.length > RENGLONES_QUE_LO_DICEN && conFrase < 0.2 && cuantas(fijas, RENGLON_DE_PROGRAMA) > 0.4;
  // Si las frases van en otra letra, ésta es la de los programas, aunque lo que salga por un terminal también las lleve.
  const tieneFrases =
    parte > 0.98 ? !sonProgramas : conFrase > 0.3 && deFrases(fijas) > FRASES_A_MAQUINA * deFrases(todas);
  if (!(parte > 0.5) || !tieneFrases) return [...paginas];
  const hayProgramas = cuantas(fijas, DE_PROGRAMA) > 0.1;
  const esDeUno = (trozo: readonly LineaDePdf[]) =>
    (trozo.length > 1 && cuantas(trozo, SIN_FRASES) >= 0.5) ||
    (hayProgramas && cuantas(trozo, RENGLON_DE_PROGRAMA) >= 0.5);
  return paginas.map((lineas) => {
    const trozos: LineaDePdf[][] = [];
    for (const linea of lineas) {
      const anterior = trozos.at(-1)?.at(-1);
      if (anterior && anterior.y > linea.y && anterior.y - linea.y < 1.5 * linea.tam) trozos.at(-1)!.push(linea);
      else trozos.push([linea]);
    }
    return trozos.flatMap((trozo, i) =>
      esDeUno(trozo) || (esSuCabecera(trozo) && trozos[i + 1] && esDeUno(trozos[i + 1]!))
        ? trozo
        : trozo
            .map(conSuNumero)
            .map((linea) => ({ ...linea, paso: null, texto: linea.texto.replace(/\s+/g, " ").trim() })),
    );
  });
}

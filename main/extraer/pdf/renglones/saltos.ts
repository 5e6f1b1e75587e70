import { PIE } from "../../pies.ts";
import { FRASE, type Pieza } from "../formulas/renglon.ts";
import { acabanEnSuHora, sonDePortada } from "./centrados.ts";
import {
  acabaUnaEntrada,
  encabezaUnIndice,
  esPareja,
  estaEnUnVocabulario,
  FIN_DE_INDICE,
  sigueSuEntrada,
} from "./indices.ts";
import { vaEntreComillas } from "./letraDeMaquina.ts";
import type { LineaDePdf } from "./lineas.ts";
import { sigueSuParrafo } from "./parrafos.ts";
import { PUNTO_SUELTO } from "./puntosDeCodigo.ts";
import { empiezaEnMinuscula, estaSinAcabar } from "./sinAcabar.ts";

/**
 * Si la línea se acaba ahí porque su autor quiso y no porque llegara al borde: la primera palabra de la siguiente habría
 * cabido detrás. Así se ve dónde termina cada párrafo, cada punto de una lista o cada renglón de una dirección.
 */
export function hayPuntoYAparte(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [linea, siguiente] = [lineas[i], lineas[i + 1]];
  if (!linea || !siguiente || sigueSuParrafo(linea.piezas?.at(-1), siguiente.piezas?.[0])) return false;
  if (linea.esDeIndice || acabaUnaEntrada(lineas, i) || encabezaUnIndice(linea, siguiente)) return true;
  if (sigueSuEntrada(linea, siguiente)) return false;
  if ([linea, siguiente].some(({ texto }) => RAYA_ESCRITA.test(texto))) return true;
  if (acabanEnSuHora(linea, siguiente)) return true;
  // Una raya de puntos separa dos apartados.
  if (/^[\s.]+$/.test(linea.texto) && /^\p{Lu}/u.test(siguiente.texto)) return true;
  // «Use the» y, más adentro, «make install»: es un ejemplo.
  const entraUnaOrden = siguiente.paso !== null && siguiente.x > linea.x + linea.tam;
  const estaCortada =
    /.{2}\p{L}{2}[–-]$/u.test(linea.texto) || (FALTA_ALGO.test(linea.texto) && !linea.paso && !entraUnaOrden);
  if (estaCortada && (/^\p{Ll}{2}/u.test(siguiente.texto) || llevaDebajoLoQueFalta(lineas, i))) return false;
  if (LLEVA_NUMERO.test(linea.texto) && /^\d/.test(siguiente.texto)) return false;
  if (estaSinAcabar(linea, siguiente)) return false;
  if (/^\p{Lu}$/u.test(linea.texto) && (esPareja(siguiente) || FIN_DE_INDICE.test(siguiente.texto))) return true;
  if (estaEnUnVocabulario(lineas, i) || acabaUnaCita(linea, siguiente) || acabaUnPie(lineas, i)) return true;
  if (sonDosCuentas(linea, siguiente) || vaSuCuentaDebajo(linea, siguiente)) return true;
  if (acabaLaFrase(linea) && (empiezaOtraNota(lineas, i + 1) || acabaUnaObra(lineas, i))) return true;
  if (empiezaOtraOpcion(lineas, linea, siguiente) || nombraUnaOpcion(linea, siguiente)) return true;
  const dejaUnHueco = [POR_RELLENAR, CON_CASILLAS].some((una) => una.test(linea.texto));
  const pideOtroDato = acabaLaFrase(linea) && POR_RELLENAR.test(siguiente.texto);
  if ((dejaUnHueco || pideOtroDato) && /^\p{Lu}/u.test(siguiente.texto)) return true;
  if (ACABA_EN_DIRECCION.test(linea.texto) && empiezaOtraDireccion(siguiente, lineas[i + 2])) return true;
  if ([linea, siguiente].every(empiezaPorSuNombre) || sonDefiniciones(lineas, i)) return true;
  if (/[;}]$/.test(linea.texto) && DECLARA.test(siguiente.texto)) return true;
  if ([linea, siguiente].every(({ texto }) => COMENTARIO.test(texto))) return true;
  const entra = siguiente.x > linea.x + linea.tam || DE_MAXIMA.test(linea.texto);
  if (entra && DE_MAXIMA.test(siguiente.texto)) return true;
  if (acabaLaFrase(linea) && hablaUnPersonaje(lineas, siguiente)) return true;
  // A muchos párrafos les falta el punto.
  const sonDeParrafos =
    [linea, siguiente].every(({ texto }) => texto.length > RENGLON_DE_TEXTO) &&
    /^\p{Lu}/u.test(siguiente.texto) &&
    /^\p{Ll}/u.test(lineas[i + 2]?.texto ?? "") &&
    !FALTA_ALGO.test(linea.texto);
  if ((acabaLaFrase(linea) || sonDeParrafos) && tieneSangria(siguiente, [linea, lineas[i + 2]])) return true;
  if (acabaLaFrase(linea) && lineas[i - 1] && cambiaElMargen(lineas[i - 1]!, linea, siguiente)) return true;
  if ((acabaLaFrase(linea) && cuelga(lineas[i + 2], siguiente)) || vaEntreTerminos(lineas, i)) return true;
  if (acabaUnaOrden(linea, siguiente, margen) || estaEnUnaSinopsis(lineas, i)) return true;
  // «5 es menor que 9» y «5 es menor que 8» miden lo mismo, y son dos pasos.
  const sinCifras = ({ texto }: LineaDePdf) => texto.replace(/\d/g, "");
  const igualDeLarga = (otra: LineaDePdf | undefined) =>
    otra !== undefined &&
    sinCifras(otra) !== sinCifras(linea) &&
    Math.min(linea.texto.length, otra.texto.length) > 25 &&
    Math.abs(otra.fin - linea.fin) < 0.05 * linea.tam;
  // Dos puntos pueden medir lo mismo: «openssl 0.9 o posterior» y «libxml2 2.6 o posterior».
  const esOtroPunto =
    PUNTO.test(linea.texto) && /^\p{Lu}/u.test(siguiente.texto) && siguiente.x < linea.x + 0.5 * linea.tam;
  // Dos renglones cortos que no se siguen pueden acabar a la vez por casualidad; tres, no.
  const puedeSeguir =
    linea.texto.length > RENGLON_DE_TEXTO ||
    /^\p{Ll}/u.test(siguiente.texto) ||
    FALTA_ALGO.test(linea.texto) ||
    /[,-]$/.test(linea.texto) ||
    lineas.slice(Math.max(0, i - 2), i + 3).filter(igualDeLarga).length > 1;
  const estaLleno = (!esOtroPunto && igualDeLarga(lineas[i - 1])) || igualDeLarga(siguiente);
  if ((estaLleno && puedeSeguir) || sigueSuPunto(lineas, i)) return false;
  const empiezaOtra = (linea.texto.endsWith(":") ? /^(?!\p{Ll}{2})/u : /^[¿¡«(]?\p{Lu}/u).test(siguiente.texto);
  if (acabaLaFrase(linea) && empiezaOtra && seQuedaCorta(lineas, linea, margen)) return true;
  // Lo que sigue a un «=» puede no caber entero, y una página web lo baja sin partirlo.
  const quedaAMedias =
    linea.texto.length > RENGLON_DE_TEXTO && /\p{Ll}{2} \p{Ll}{2}.* [=≈<>≤≥+−·×]$/u.test(linea.texto);
  if (quedaAMedias && !siguiente.texto.startsWith("=")) return false;
  const ensenaElMargen = esRotulo(linea, siguiente) || vaDebajoYDentro(linea, siguiente);
  const detras = (ensenaElMargen ? Math.max(margen, siguiente.fin) : margen) - linea.fin;
  const sobra = detras - anchoDeLaPrimera(siguiente) - 0.8 * linea.tam;
  const casiCabe = sobra > -0.5 * anchoDeLaPrimera(siguiente) && !FALTA_ALGO.test(linea.texto);
  if (casiCabe && empiezaPorSuNombre(siguiente)) return true;
  // Una cita o el texto que rodea una foto son más estrechos que el resto, y sus frases siguen debajo.
  const sigueEnFormula =
    /\p{Ll} \p{Ll}+$/u.test(linea.texto) && FORMULA.test(siguiente.texto) && siguiente.x < linea.x + 3 * linea.tam;
  const sigueDebajo = !siguiente.paso && (FALTA_ALGO.test(linea.texto) || sigueEnFormula);
  const sigueTrasLaComa = linea.texto.length > RENGLON_DE_TEXTO && /\p{L}{3},$/u.test(linea.texto);
  const aMedias =
    sigueDebajo || sigueTrasLaComa || (empiezaEnMinuscula(siguiente) && !/(?:[.:;?!]|:=)$/.test(linea.texto));
  const sonDeUnaFrase = sonDeTexto(linea, siguiente) || (sigueDebajo && linea.texto.length > RENGLON_DE_TEXTO / 2);
  if (aMedias && sonDeUnaFrase && [lineas[i - 1], siguiente].some(igualDeAncha(linea))) return false;
  if (!aMedias && sonDePortada(lineas, i, detras - sobra, detras)) return true;
  return (
    sobra > (aMedias ? 0.2 * (margen - linea.x) : vaDeCorrido(lineas, i) ? 0.5 * linea.tam : 0) ||
    vaEntreCortados(lineas, i, margen)
  );
}

/** La que alguien hizo con guiones, de lado a lado, para separar lo de encima de lo de debajo. */
const RAYA_ESCRITA = /^[–—-]{10,}$/;

/** Si el siguiente no va más separado que el que tiene debajo. */
function vaTanJunto(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente, tercera] = [lineas[i]!, lineas[i + 1]!, lineas[i + 2]];
  const hueco = linea.y - siguiente.y;
  const elDeDebajo = siguiente.y - (tercera?.y ?? -Infinity);
  return hueco > 0 && (elDeDebajo <= 0 || hueco < 1.1 * elDeDebajo);
}

/** «Noviembre de» y, justo debajo, «1936», por estrecha que sea su columna; detrás de «Opción a» puede ir la «b». */
function llevaDebajoLoQueFalta(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  return (
    FALTA_ALGO.test(linea.texto) &&
    !/ \p{L}$/u.test(linea.texto) &&
    /^[\p{Lu}\d]/u.test(siguiente.texto) &&
    siguiente.paso === null &&
    linea.tam === siguiente.tam &&
    Boolean(linea.enNegrita) === Boolean(siguiente.enNegrita) &&
    linea.y - siguiente.y < 1.6 * linea.tam &&
    vaTanJunto(lineas, i) &&
    (Math.abs(linea.x - siguiente.x) < 1 ||
      Math.abs(linea.fin - siguiente.fin) < 1 ||
      (PUNTO.test(linea.texto) && siguiente.x > linea.x && siguiente.x < linea.x + 3 * linea.tam))
  );
}

/**
 * En un texto sin justificar, no se sabe al milímetro si la palabra siguiente cabía, y dos renglones de prosa sin su punto se
 * siguen, si no van más separados que los demás. El primero también puede ser el de un punto de una lista.
 */
function vaDeCorrido(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  const cuelgaDeSuPunto = PUNTO.test(linea.texto) && siguiente.x > linea.x + 0.5 * linea.tam;
  return (
    linea.texto.length > RENGLON_DE_TEXTO &&
    (/^\p{Ll}/u.test(linea.texto) || cuelgaDeSuPunto) &&
    !acabaLaFrase(linea) &&
    vaTanJunto(lineas, i) &&
    [linea, siguiente].every(({ texto, paso }) => !paso && VARIAS_PALABRAS.test(texto))
  );
}

/** Lo que explica una opción, más adentro que ella, llega hasta donde ella podía llegar. */
const vaDebajoYDentro = (linea: LineaDePdf, { texto, x, y, tam }: LineaDePdf): boolean =>
  !FIN_DE_INDICE.test(texto) && y < linea.y - 0.8 * tam && x > linea.x + 1.5 * tam && x < linea.fin;

/** En un punto, una orden que deja sitio detrás para lo que lleva debajo: es otra, o lo que la explica. */
function acabaUnaOrden(linea: LineaDePdf, siguiente: LineaDePdf, margen: number): boolean {
  const [punto, ...orden] = linea.piezas ?? [];
  return (
    punto !== undefined &&
    PUNTO_SUELTO.test(punto.texto) &&
    orden[0]?.fija === true &&
    orden.every(({ fija, texto }) => fija || !/\p{L}/u.test(texto)) && // el «∼» de una fórmula de R va en otra letra
    siguiente.y < linea.y &&
    linea.fin + anchoDeLaPrimera(siguiente) + linea.tam < margen
  );
}

const PROGRAMA = /^\p{Ll}[\p{L}\d_-]{4,}(?= )/u;

/** Los renglones de un párrafo también pueden empezar los tres por lo mismo, pero son una frase. */
const VARIAS_PALABRAS = /(?:\p{L}{2,}[, ]+){4}/u;

/** «jellyfish count hash», «jellyfish merge hash», «jellyfish cite»: cada orden empieza por su programa, por larga que sea la de antes. */
const estaEnUnaSinopsis = (lineas: readonly LineaDePdf[], i: number): boolean =>
  [i - 1, i].some((desde) => {
    const tres = lineas.slice(Math.max(desde, 0), desde + 3);
    const programa = PROGRAMA.exec(tres[0]?.texto ?? "")?.[0];
    return (
      programa !== undefined &&
      tres.length === 3 &&
      tres.every(
        ({ texto, x }) =>
          texto.startsWith(`${programa} `) && !VARIAS_PALABRAS.test(texto) && Math.abs(x - tres[0]!.x) < 0.1,
      )
    );
  });

/** Con menos, no se ve que hagan una columna. */
export const RENGLONES_DE_COLUMNA = 3;

/** En un texto justificado, lo único que no llega al margen es el último renglón de cada párrafo. */
function seQuedaCorta(lineas: readonly LineaDePdf[], { x, fin, tam }: LineaDePdf, margen: number): boolean {
  if (fin > margen - 0.5 * tam) return false;
  const faltan = lineas
    .filter((otra) => otra.tam === tam && !otra.paso && Math.abs(otra.x - x) < 3 * tam)
    .map((otra) => (margen - otra.fin) / tam);
  const llenos = faltan.filter((falta) => Math.abs(falta) < 0.1).length;
  return llenos > Math.max(RENGLONES_DE_COLUMNA, faltan.filter((falta) => falta >= 0.1 && falta < 4).length);
}

/** El renglón más largo de una lista sin viñetas llega al borde, pero los que tiene al lado se cortaron a propósito. */
function vaEntreCortados(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  const seCorto = (cual: number) => {
    const [una, otra] = [lineas[cual], lineas[cual + 1]];
    if (!una || una.tam !== linea.tam || Math.abs(una.x - linea.x) > 1 || acabaLaFrase(una)) return false;
    return !otra || una.fin + anchoDeLaPrimera(otra) + 0.8 * una.tam < margen;
  };
  return (
    /^\p{Lu}\S* .{8}/u.test(siguiente.texto) &&
    Math.abs(siguiente.x - linea.x) < 1 &&
    !/[.,:;!?]$/.test(linea.texto) &&
    !FALTA_ALGO.test(linea.texto) &&
    seCorto(i + 1) &&
    (seCorto(i - 1) || seCorto(i + 2))
  );
}

/** «MARTA.— Sal de ahí.», «Luis (En voz baja): Ha hablado.» */
const PERSONAJE = /^(\p{Lu}\p{L}+(?: (?:de |la |el )?\p{Lu}\p{L}+){0,2}) ?(?:\([^)]*\))?(?:: |\. ?[—–-] ?)(?=\S)/u;
const VECES_QUE_HABLA = 2;
const PERSONAJES = new WeakMap<readonly LineaDePdf[], ReadonlySet<string>>();

/** En el diálogo de una obra o de una entrevista, cada uno empieza su renglón, por mucho que llene el suyo el de antes. */
function hablaUnPersonaje(lineas: readonly LineaDePdf[], { texto, paso }: LineaDePdf): boolean {
  const quien = paso === null && PERSONAJE.exec(texto)?.[1];
  if (!quien) return false;
  if (!PERSONAJES.has(lineas)) {
    const hablan = lineas.flatMap((una) => PERSONAJE.exec(una.texto)?.[1] ?? []);
    const veces = Map.groupBy(hablan, (nombre) => nombre);
    const suyos = [...veces].flatMap(([nombre, suyas]) => (suyas.length >= VECES_QUE_HABLA ? [nombre] : []));
    PERSONAJES.set(lineas, new Set(suyos.length > 1 ? suyos : []));
  }
  return PERSONAJES.get(lineas)!.has(quien);
}

/** El de un programa, en la letra del texto. */
const COMENTARIO = /^(?:#|%|\/\/) \S/;

/** La de una orden, que en un manual va delante de lo que hace: «−v», «--help». */
const OPCION = /^[−–-]{1,2}\p{L}/u;

/** Lo que hace la de antes puede estar más adentro, y llegar más allá que las opciones. */
const empiezaOtraOpcion = (lineas: readonly LineaDePdf[], linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  OPCION.test(siguiente.texto) &&
  acabaLaFrase(linea) &&
  siguiente.x < linea.x + 0.1 * linea.tam &&
  lineas.some(
    ({ x, fin, tam }) =>
      tam === linea.tam && x < linea.fin && fin > linea.fin + anchoDeLaPrimera(siguiente) + 0.8 * linea.tam,
  );

/** «‘-h’», y debajo su otro nombre, «‘--help’», o más adentro lo que hace. */
const nombraUnaOpcion = ({ piezas = [], x, y, tam }: LineaDePdf, siguiente: LineaDePdf): boolean =>
  vaEntreComillas(piezas) &&
  piezas[1]!.fija === true &&
  siguiente.y < y &&
  (siguiente.x > x + 2 * tam || (Math.abs(siguiente.x - x) < 0.1 * tam && vaEntreComillas(siguiente.piezas ?? [])));

/** «pred esPar (n: Z) {»: lo que define una especificación escrita en letra de texto, detrás de lo que definía la de antes. */
const DECLARA = /^\p{Ll}+ \p{L}[\p{L}\d]* ?\((?:in )?\p{L}[\p{L}\d]* ?: /u;

/** «(%i5) diff(f, x);», «(d16)»: lo que se le pide a Maxima y lo que contesta. */
const DE_MAXIMA = /^\((?:%[io]|[cd])\d+\)(?: |$)/;

/** Lo que ocupa su primera palabra, que en letra de máquina es más ancha que las demás: «$HOME/.nanorc», «http://ine.es». */
export function anchoDeLaPrimera({ texto, x, fin, piezas }: LineaDePdf): number {
  const letras = texto.split(" ", 1)[0]!.length;
  const [primera] = piezas ?? [];
  // Una página web no parte sus fórmulas.
  if (primera?.renglon !== undefined) return finDeFormula(piezas!) - x;
  const esAncha = primera?.fija || /^(?:https?|ftp):/.test(texto);
  const suya = esAncha && primera && primera.texto.length >= letras ? primera : { texto, x, fin };
  return ((suya.fin - suya.x) * letras) / suya.texto.length;
}

const finDeFormula = (piezas: readonly Pieza[]): number => {
  const texto = piezas.findIndex(({ renglon }) => renglon === undefined);
  return piezas[(texto === -1 ? piezas.length : texto) - 1]!.fin;
};

/** «setFN float», más afuera que lo que explica cada cosa: una explicación acaba en el término siguiente, aunque no lleve punto. */
function vaEntreTerminos(lineas: readonly LineaDePdf[], i: number): boolean {
  const [antes, linea, termino, explicacion] = [lineas[i - 1], lineas[i]!, lineas[i + 1]!, lineas[i + 2]];
  if (!antes || !explicacion || linea.x < termino.x + 1.5 * linea.tam) return false;
  const coinciden = (una: LineaDePdf, otra: LineaDePdf) => Math.abs(una.x - otra.x) < 0.1 * linea.tam;
  // El último renglón de un párrafo sin sangrar también es corto, pero acaba su frase.
  const esTermino = (una: LineaDePdf) => una.texto.length < RENGLON_DE_TEXTO && !/\p{P}$/u.test(una.texto);
  const bajan = antes.y >= linea.y && linea.y > termino.y && termino.y >= explicacion.y;
  return bajan && [antes, termino].every(esTermino) && coinciden(antes, termino) && coinciden(linea, explicacion);
}

/** «Discreto:», o «chn:», en negrita, es el siguiente de una lista de definiciones, o de lo que recibe una función; y «rosa, -ae:». */
function empiezaPorSuNombre({ texto, piezas: [nombre, otra] = [] }: LineaDePdf): boolean {
  if (!nombre?.negrita) return false;
  const letras = nombre.texto.trim().replace(/:$/, "").length;
  const esTodoElNombre = !otra?.negrita && texto.indexOf(":") === letras && /^\p{L}[^.]{1,40}$/u.test(nombre.texto);
  return esTodoElNombre || /^(?:\p{Lu}[^:.]{2,40}|[a-z]\w{0,20}):(?: |$)/u.test(texto);
}

/** «1921 Desastre de Annual», con su término en negrita, o alineados por el final, que es donde empieza lo que los explica. */
function sonDefiniciones(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  if (!acabaLaFrase(linea) || linea.y <= siguiente.y || !/^[\p{Lu}\d]/u.test(siguiente.texto)) return false;
  const tieneTermino = ({ piezas: [termino, ...resto] = [] }: LineaDePdf) =>
    termino?.negrita && resto.some(({ negrita, texto }) => !negrita && /\p{L}{3}/u.test(texto));
  const empiezanDistinto = (tres: readonly LineaDePdf[]) =>
    new Set(tres.map(({ x }) => Math.round((5 * x) / linea.tam))).size === 3 &&
    tres.every(({ texto }) => /^\p{Lu}\p{Ll}/u.test(texto)) &&
    Math.abs(tres[0]!.y + tres[2]!.y - 2 * tres[1]!.y) < 0.1 * linea.tam;
  return (
    [linea, siguiente].every(tieneTermino) || [i - 1, i].some((j) => j >= 0 && empiezanDistinto(lineas.slice(j, j + 3)))
  );
}

/** Ninguna frase acaba así, salvo «of x and y». */
export const FALTA_ALGO =
  / (?:de|del|el|la|los|las|un|una|(?<! (?:and|or|of) )y|o|a|al|en|que|con|por|the|an|of|and|or|from|its|their|your)$/;

/** «pág.» y debajo «12», «la ec.» y «1.62», «pp. 12–» y «15», o «INF-2025-» y «12». */
export const LLEVA_NUMERO =
  /(?<!\p{L})(?:pp|p[áa]?gs?|n[úu]m|art|cap|ecs?|figs?|vol)\.(?: ?\d+[-–])?$|[\p{L}\d]-\d+-$/iu;

/** La que no cabe entera en una página web baja al renglón siguiente, por corta que sea su primera letra. */
const FORMULA = /^(?:[([{] ?\S{1,8}[ ,]|\p{L}(?:\S{0,2}|_\S+) [=∈<>≤≥∪∩⊂⊆×·→+−] )/u;

export const acabaLaFrase = ({ texto }: LineaDePdf) => /[.:;!?][\])”"»]*(?:\[\d+\]|\^\d+)?$/.test(texto);

/**
 * Los puntos de una lista. Los de la zona privada son los de las fuentes de símbolos, con las que los dibujan Word y PowerPoint;
 * LibreOffice los numera más abajo, donde también puede haber letras.
 */
export const PUNTOS = String.raw`(?:[•▪◦‣●○\u20dd■□☐☑☒➢►▶▸◮❖⋄✓✔✗✘✅❌\uf000-\uf0ff]|[\ue000-\uefff](?= ))`;
export const PUNTO = new RegExp(`^(?:${PUNTOS}|[–-] )`);
/** El que va suelto, sin lo que dice. */
export const ES_UN_PUNTO = new RegExp(`^\\s*${PUNTOS}\\s*$`);

/** En una diapositiva los renglones son cortos, y el de un punto puede partirse mucho antes que los demás de su columna. */
function sigueSuPunto(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  const estaDebajo = linea.y > siguiente.y && linea.y - siguiente.y < 1.6 * siguiente.tam;
  const quedaAMedias = /(?:,| [+−=→])$/.test(linea.texto)
    ? /^[\p{L}\d.(]/u.test(siguiente.texto)
    : !acabaLaFrase(linea) && /^[(\p{Ll}]/u.test(siguiente.texto) && !seComentaDebajo(linea, siguiente);
  if (!estaDebajo || !quedaAMedias || linea.paso || siguiente.paso) return false;
  const desde = lineas.findLastIndex(({ x }, j) => j <= i && Math.abs(x - siguiente.x) > 0.1 * siguiente.tam);
  const punto = lineas[desde];
  const entra = (siguiente.x - (punto?.x ?? Infinity)) / siguiente.tam;
  const esSuyo = PUNTO.test(punto?.texto ?? "") && entra > 0.5 && entra < 3;
  return esSuyo && !esOtroEjemplo(lineas.slice(desde, i + 1), siguiente);
}

/** Detrás de los dos puntos, cada orden de ejemplo va en su renglón, con sitio de sobra en él para toda la siguiente. */
function esOtroEjemplo(suyas: readonly LineaDePdf[], { x, fin, tam }: LineaDePdf): boolean {
  const [linea, margen] = [suyas.at(-1)!, Math.max(...suyas.map((una) => una.fin))];
  const losPresenta = suyas.some(({ texto }) => texto.endsWith(":"));
  return losPresenta && linea.fin + (fin - x) + tam < margen && linea.fin - x < (margen - x) / 2;
}

/** La primera línea de un párrafo, más adentro que la de encima y que la que la sigue; la segunda de un «•» también lo va. */
function tieneSangria(linea: LineaDePdf, [anterior, siguiente]: readonly (LineaDePdf | undefined)[]): boolean {
  if (!anterior || !siguiente || !/^\P{Ll}/u.test(linea.texto)) return false;
  if (PUNTO.test(anterior.texto) || acabaLaFrase(linea)) return false;
  const sangrias = [anterior, siguiente].map(({ x }) => (linea.x - x) / linea.tam);
  const saltos = [anterior, siguiente].map(({ y }) => Math.abs(linea.y - y) / linea.tam);
  // Un trabajo se entrega a doble espacio, y sus renglones van todos igual de separados.
  const aDobleEspacio = Math.max(...saltos) < 2.6 && Math.abs(saltos[0]! - saltos[1]!) < 0.05;
  // El de encima puede ser otro párrafo, de un solo renglón.
  const esOtraIgual = Math.abs(sangrias[0]!) < 0.1 && /^\p{Ll}{2}/u.test(siguiente.texto);
  return (
    sangrias.slice(esOtraIgual ? 1 : 0).every((sangria) => sangria > 0.5 && sangria < 5) &&
    (esOtraIgual || Math.abs(sangrias[0]! - sangrias[1]!) < 0.2) &&
    (aDobleEspacio || Math.max(...saltos) < 1.6)
  );
}

/**
 * Sólo tiene sangría el primer renglón de un párrafo: lo que empieza más afuera que los dos de antes ya no es suyo, y lo que
 * empieza más adentro es otro, aunque no tenga más que ese renglón.
 */
function cambiaElMargen(anterior: LineaDePdf, linea: LineaDePdf, { texto, x, y }: LineaDePdf): boolean {
  const coinciden = (uno: number, otro: number) => Math.abs(uno - otro) < 0.1 * linea.tam;
  const estanLlenos = anterior.fin > linea.fin - 2 * linea.tam && anterior.y > linea.y && linea.y > y;
  if (!estanLlenos || /^\p{Ll}/u.test(texto)) return false;
  const sangria = (x - linea.x) / linea.tam;
  if (sangria < -0.5) return coinciden(anterior.x, linea.x);
  // El de antes puede ser el primero del suyo, con la misma sangría.
  const esDeParrafo = coinciden(anterior.x, linea.x) || coinciden(anterior.x, x);
  const vanIgual = Math.abs(anterior.y + y - 2 * linea.y) < 0.05 * linea.tam;
  const sigue = linea.texto.length > RENGLON_DE_TEXTO;
  return sangria > 0.9 && sangria < 3 && esDeParrafo && vanIgual && sigue;
}

/** En una lista de definiciones, lo que sigue a cada término va debajo de su explicación, y no del término. */
const cuelga = (linea: LineaDePdf | undefined, termino: LineaDePdf): boolean =>
  linea !== undefined &&
  /^\p{Lu}/u.test(termino.texto) &&
  /^\p{Ll}{2}/u.test(linea.texto) &&
  linea.x > termino.x + 2 * termino.tam &&
  linea.x < (termino.x + termino.fin) / 2 &&
  termino.y > linea.y &&
  termino.y - linea.y < 1.6 * linea.tam;

/** El título de un recuadro, en letra algo más grande que lo que lleva debajo, no enseña él solo dónde está el margen. */
const esRotulo = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  linea.tam > 1.03 * siguiente.tam &&
  Math.abs(linea.x - siguiente.x) < 0.5 * linea.tam &&
  [linea, siguiente].every(({ texto }) => /^\p{Lu}.*\p{L}{3}/u.test(texto));

export const RENGLON_DE_TEXTO = 40;
const CON_PALABRAS = /^[\p{L}\p{M}\d\s.,;:'"’‘“”«»()_–-]+$/u;

const sonDeTexto = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  linea.texto.length > RENGLON_DE_TEXTO && CON_PALABRAS.test(linea.texto) && /^\p{Ll}{2}/u.test(siguiente.texto);

/** El texto que rodea una figura es más estrecho que el de la página, y sus renglones acaban todos por el mismo sitio. */
const igualDeAncha =
  ({ x, fin, tam }: LineaDePdf) =>
  (otra: LineaDePdf | undefined) =>
    otra !== undefined && Math.abs(otra.x - x) < tam && Math.abs(otra.fin - fin) < 0.1 * (fin - x);

const CITA = /^(?:\[[\p{L}\d+_]{1,12}\] |[¹²³⁴-⁹][⁰¹²³⁴-⁹]*[\p{L}«]|[†‡] ?\p{Lu})/u;

/** En una bibliografía, cada «[Bor44]» empieza la suya, y cada nota al pie; en un párrafo puede caer al principio de un renglón. */
const acabaUnaCita = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  CITA.test(siguiente.texto) &&
  (/^[†‡]/.test(siguiente.texto) ||
    linea.x > siguiente.x + linea.tam ||
    (siguiente.tam < 0.95 * linea.tam && /^\[\d+\] \p{L}/u.test(siguiente.texto)) ||
    (acabaLaFrase(linea) && siguiente.x > linea.x + 0.5 * linea.tam) ||
    // Los números de unas notas acaban a la vez, y «ii» empieza antes que «i».
    (CITA.test(linea.texto) && Math.abs(linea.x - siguiente.x) < 0.5 * linea.tam));

const RENGLONES_DE_UN_PIE = 10;

/** El pie de una figura va en letra algo menor que el párrafo que lo sigue, y puede llegar al borde. */
function acabaUnPie(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  if (linea.tam > 0.95 * siguiente.tam || !acabaLaFrase(linea) || !/^\p{Lu}/u.test(siguiente.texto)) return false;
  const anteriores = lineas.slice(Math.max(0, i + 1 - RENGLONES_DE_UN_PIE), i + 1);
  const suyas = anteriores.slice(anteriores.findLastIndex(({ tam }) => tam !== linea.tam) + 1);
  return suyas.some(({ texto }) => PIE.test(texto));
}

/**
 * En una bibliografía puede ir una debajo de otra, y partida: «https://ine.es/de-la-» «celula-al-tejido». De «ine.es/~ana/», LaTeX
 * puede haber dejado «ine.es/ ana/».
 */
const ACABA_EN_DIRECCION = /(?:(?:https?|ftp):\/\/(?:\S+\/ (?=\w+\/))?|^(?=\S+[/.-]\S)(?=[^a-z]*[a-z]))\S*[^\s,;:]$/i;

/** También si lleva encima de quién es: «Alan Turing:» «https://ine.es/turing». */
function empiezaOtraDireccion({ texto }: LineaDePdf, deDebajo: LineaDePdf | undefined): boolean {
  const direccion = /^(?:https?|ftp):\/\/\S/;
  return direccion.test(texto) || (/^\p{Lu}.{0,40}:$/u.test(texto) && direccion.test(deDebajo?.texto ?? ""));
}

/** «Fecha: ………» */
const POR_RELLENAR = /: ?(?:…{3,}|\.{4,}|_{3,})$/;
/** «El hielo flota en el agua. ☐ V ☐ F» */
const CON_CASILLAS = /[☐☒][^☐☒]*[☐☒] ?[^\s☐☒]+$/;

/** En una bibliografía sólo sobresale el primer renglón de cada obra, y el último de la de antes puede acabar en el margen. */
function acabaUnaObra(lineas: readonly LineaDePdf[], i: number): boolean {
  const [primera, ultima, otra] = [lineas[i - 1], lineas[i]!, lineas[i + 1]!];
  if (!primera || acabaLaFrase(primera) || !/^\p{Lu}/u.test(otra.texto) || primera.tam !== otra.tam) return false;
  const entra = (ultima.x - otra.x) / otra.tam;
  const vanSeguidas = primera.y > ultima.y && Math.abs(primera.y + otra.y - 2 * ultima.y) < 0.5 * otra.tam;
  const estaLlena = primera.texto.length > RENGLON_DE_TEXTO && primera.fin > Math.max(ultima.fin, otra.fin) - otra.tam;
  return Math.abs(primera.x - otra.x) < 1 && entra > 0.5 && entra < 5 && vanSeguidas && estaLlena;
}

/** «2 Tomás y Valiente, F. …», al pie de la página, debajo de la nota 1, que puede acabar junto al margen. */
function empiezaOtraNota(lineas: readonly LineaDePdf[], i: number): boolean {
  const { texto, x, tam } = lineas[i]!;
  const numero = Number(/^\[?(\d{1,3})\]? [«“"]?\p{L}{2}/u.exec(texto)?.[1]);
  const esDeLasNotas = (una: LineaDePdf) => una.tam === tam && una.x < x + 0.1 * tam;
  const desde = lineas.findLastIndex((una, j) => j < i && !esDeLasNotas(una)) + 1;
  const laDeAntes = new RegExp(`^\\[?${numero - 1}\\]? `);
  return numero > 1 && lineas.slice(desde, i).some((una) => Math.abs(una.x - x) < 1 && laDeAntes.test(una.texto));
}

const CUENTA =
  /^(?!.*(?:\p{L}{2}[,;:]? \p{L}{2}|\. \p{L}))[\p{L}\p{N}(∇∂∫∑√](?=.*(?: (?:[+−·×]|−?[→↦]) |=)).*[\p{L}\p{M}\p{N})]$/u;

/** «• T(n) = 2T(n/2) + n» y, debajo, «a no es una constante»: seguidas, la «a» multiplicaría a la «n». */
const seComentaDebajo = (linea: LineaDePdf, { texto }: LineaDePdf) =>
  CUENTA.test(linea.texto.replace(PUNTO, "").trimStart()) &&
  /^(?![eouy] )\p{L}(?!\p{L})/u.test(texto) &&
  FRASE.test(texto);

/**
 * Los renglones de una cuenta sin su «=», seguidos, parecerían un producto: «f(a) + f(b)» y, debajo, «f(a) + f(c)»; y los de
 * una función, «f: R → R» y «x ↦ 2x», una sola flecha tras otra.
 */
const sonDosCuentas = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  siguiente.x > linea.x - 0.1 * linea.tam &&
  siguiente.y < linea.y &&
  [linea, siguiente].every(({ texto }) => CUENTA.test(texto));

/** «Sistema 2» y, más allá de donde acaba, «x + 3y = 1»: seguidos, el número multiplicaría a la «x». */
const vaSuCuentaDebajo = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  / (?:\d+|\p{L})$/u.test(linea.texto) &&
  FRASE.test(linea.texto) &&
  siguiente.y < linea.y &&
  siguiente.x > linea.fin &&
  CUENTA.test(siguiente.texto);

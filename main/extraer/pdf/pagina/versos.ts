import { PAUSA, sonEstrofas, VERSOS } from "../../estrofas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { acabaLaFrase } from "../renglones/frase.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";
import { PUNTOS } from "../renglones/puntosDeLista.ts";

/** La parte de su página que ocupa un poema. */
const PARTE_DE_UN_POEMA = 0.7;
/** Los que se cortan antes de llegar, y los que siguen la frase del de encima. */
const PARTE_CORTADA = 0.25;
const PARTE_MUY_CORTADA = 0.4;
const PAUSAS_SI_SE_CORTAN = 0.3;
const PAUSAS_SI_ESTAN_LEJOS = 0.2;
const PARTE_LEJOS_DEL_MARGEN = 0.75;
const PARTE_DE_PALABRAS = 0.7;
/** En un párrafo, casi ningún renglón acaba en una pausa. */
const CASI_TODOS_CON_PAUSA = 0.7;
const VERSOS_DE_UNA_ESTROFA = 4;
const PARTE_SEGUIDA = 0.4;
const LARGO_DE_VERSO = 52;
const HUECO_ENTRE_ESTROFAS = 1.3;
/** En letras. Una estrofa entera puede tener más que un verso. */
const SANGRIA_DE_VERSO = 3;
const SANGRIA_DE_ESTROFA = 5;
/** El punto de una lista, un apartado, una cita o una frase en chino. */
const NO_ES_UN_VERSO = new RegExp(
  String.raw`^(?:${PUNTOS}|[—–-] |\(?[\p{L}\d]{1,3}[.)] |\[[\p{L}\d]{1,8}\] |(?!.*\p{Ll}{2}))`,
  "u",
);

/**
 * En una página que no lleva más que poemas, nada enseña el margen. Sus versos se conocen porque en muchos habría cabido la
 * palabra con la que empieza el siguiente, que en un párrafo no cabe nunca.
 */
export function buscarVersos(lineas: readonly LineaDePdf[]): ReadonlySet<LineaDePdf> {
  const versos = renglonesSeguidos(lineas)
    .filter((suyos) => estanCortados(suyos) && vanEnMinuscula(suyos))
    .flat();
  return new Set(versos.length >= PARTE_DE_UN_POEMA * lineas.length ? versos : []);
}

/**
 * Los que empiezan una estrofa, detrás de un hueco, y los que van debajo en la misma. Los de un metro corto miden todos casi lo mismo,
 * pero no llegan al margen de la página o acaban en una pausa.
 */
export function buscarEstrofas(
  lineas: readonly LineaDePdf[],
  acabaAntes: (linea: LineaDePdf) => boolean,
): ReadonlyMap<LineaDePdf, "empieza" | "baja"> {
  const sitios = new Map<LineaDePdf, "empieza" | "baja">();
  for (const versos of renglonesSeguidos(lineas, SANGRIA_DE_ESTROFA)) {
    const saltos = versos.slice(1).map(({ y }, i) => versos[i]!.y - y);
    const salto = saltos.toSorted((uno, otro) => uno - otro)[(saltos.length - 1) >> 1]!;
    const estrofas: LineaDePdf[][] = [];
    for (const [i, verso] of versos.entries()) {
      if (i > 0 && versos[i - 1]!.y - verso.y < HUECO_ENTRE_ESTROFAS * salto) estrofas.at(-1)!.push(verso);
      else estrofas.push([verso]);
    }
    const acaban = new Set(estrofas.map((estrofa) => estrofa.at(-1)));
    const cortados = buscarCortados(versos).filter((verso) => !acaban.has(verso));
    const textos = estrofas.map((estrofa) => estrofa.map(({ texto }) => texto));
    const deAntes = lineas[lineas.indexOf(versos[0]!) - 1];
    const vieneDeOtraColumna =
      deAntes !== undefined && deAntes.y < versos[0]!.y && deAntes.texto.length < LARGO_DE_VERSO;
    const pausas = sonDeUnPoema(versos, vieneDeOtraColumna)
      ? pausasQueBastan(versos, cortados, acaban, acabaAntes)
      : undefined;
    if (pausas === undefined && cortados.length < PARTE_CORTADA * versos.length) continue;
    if (!sonEstrofas(textos, pausas)) continue;
    const primeros = new Set(estrofas.map(([primero]) => primero));
    // La estrofa que no cabe en su columna sigue en la otra.
    if (vieneDeOtraColumna && sitios.has(deAntes) && !/[.?!][»”"'’)]*$/.test(deAntes.texto)) primeros.delete(versos[0]);
    for (const verso of versos) sitios.set(verso, primeros.has(verso) ? "empieza" : "baja");
  }
  return sitios.size === 0 ? sitios : new Map([...sitios, ...estrofasSueltas(lineas, sitios)]);
}

/** En una canción, el rótulo del estribillo parte el poema en estrofas que solas tienen muy pocos versos. */
function estrofasSueltas(
  lineas: readonly LineaDePdf[],
  conocidos: ReadonlyMap<LineaDePdf, unknown>,
): readonly (readonly [LineaDePdf, "empieza" | "baja"])[] {
  const letras = new Set([...conocidos.keys()].map(({ tam }) => tam));
  return renglonesSeguidos(lineas, SANGRIA_DE_VERSO, VERSOS_DE_UNA_ESTROFA).flatMap((versos) => {
    const loSon =
      versos.length < VERSOS &&
      letras.has(versos[0]!.tam) &&
      versos.filter(({ texto }) => PAUSA.test(texto)).length >= CASI_TODOS_CON_PAUSA * versos.length &&
      sonDeUnPoema(versos, true);
    return loSon ? versos.map((verso, i) => [verso, i === 0 ? "empieza" : "baja"] as const) : [];
  });
}

function renglonesSeguidos(
  lineas: readonly LineaDePdf[],
  sangria = SANGRIA_DE_VERSO,
  menos = VERSOS,
): readonly (readonly LineaDePdf[])[] {
  const seguidas: LineaDePdf[][] = [];
  for (const [i, linea] of lineas.entries()) {
    if (vanSeguidos(lineas[i - 1], linea, sangria) && !acabaUnParrafo(lineas, i - 1)) seguidas.at(-1)!.push(linea);
    else seguidas.push([linea]);
  }
  return seguidas.filter((versos) => versos.length >= menos);
}

/** El final de una frase larga, corto como un verso y con un hueco debajo, no es el primero del poema que presenta. */
function acabaUnParrafo(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, ultima, siguiente] = lineas.slice(Math.max(0, i - 1), i + 2);
  if (!siguiente || anterior!.texto.length < LARGO_DE_VERSO || PAUSA.test(anterior!.texto)) return false;
  const hueco = anterior!.y - ultima!.y;
  return (
    anterior!.tam === ultima!.tam &&
    hueco > 0 &&
    hueco < 2 * ultima!.tam &&
    ultima!.y - siguiente.y > HUECO_ENTRE_ESTROFAS * hueco &&
    acabaLaFrase(ultima!)
  );
}

function vanSeguidos(uno: LineaDePdf | undefined, otro: LineaDePdf | undefined, sangria: number): boolean {
  const esDeTexto = ({ texto, alLado, paso, celda }: LineaDePdf) =>
    !alLado && paso === null && celda === undefined && texto.length < LARGO_DE_VERSO && !NO_ES_UN_VERSO.test(texto);
  if (!uno || !otro || ![uno, otro].every(esDeTexto)) return false;
  if (uno.tam !== otro.tam || Boolean(uno.enNegrita) !== Boolean(otro.enNegrita)) return false;
  const tienenElMismoMedio = Math.abs(uno.x + uno.fin - otro.x - otro.fin) < 1;
  // Entre dos estrofas hay un renglón en blanco.
  return (empiezanJuntos(uno, otro, sangria) || tienenElMismoMedio) && uno.y > otro.y && uno.y - otro.y < 4 * uno.tam;
}

/** Algunos tienen sangría. */
const empiezanJuntos = (una: LineaDePdf, otra: LineaDePdf, sangria = SANGRIA_DE_ESTROFA): boolean =>
  Math.abs(una.x - otra.x) < sangria * una.tam;

const estanCortados = (versos: readonly LineaDePdf[]): boolean =>
  buscarCortados(versos).filter((verso) => !acabaLaFrase(verso)).length >= PARTE_CORTADA * versos.length;

/** Aquéllos en los que habría cabido la palabra con la que empieza el siguiente. */
function buscarCortados(versos: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const estanCentrados = versos.some((verso) => !empiezanJuntos(verso, versos[0]!));
  const anchoDe = ({ x, fin }: LineaDePdf) => (estanCentrados ? fin - x : fin);
  const ancho = Math.max(...versos.map(anchoDe));
  return versos.filter((verso, i) => {
    const siguiente = versos[i + 1];
    return siguiente && ancho - anchoDe(verso) > anchoDeLaPrimera(siguiente) + 0.8 * verso.tam;
  });
}

/** Los versos que han de acabar en una pausa, si se ve que se cortan a propósito. */
function pausasQueBastan(
  versos: readonly LineaDePdf[],
  cortados: readonly LineaDePdf[],
  acaban: ReadonlySet<LineaDePdf | undefined>,
  acabaAntes: (linea: LineaDePdf) => boolean,
): number | undefined {
  const seguidos = versos.filter((verso) => !acaban.has(verso));
  const estanLejos = () => seguidos.filter(acabaAntes).length >= PARTE_LEJOS_DEL_MARGEN * seguidos.length;
  if (versos.filter(({ texto }) => PAUSA.test(texto)).length >= CASI_TODOS_CON_PAUSA * versos.length) return 0;
  if (!vanEnMinuscula(versos)) return undefined;
  if (estanLejos()) return PAUSAS_SI_ESTAN_LEJOS;
  return cortados.length >= PARTE_MUY_CORTADA * versos.length ? PAUSAS_SI_SE_CORTAN : undefined;
}

/** Ni cuentas, ni órdenes, ni las entradas de un índice. */
const DE_PALABRAS = /^(?!.*(?:[=/*{}<>()]|[a-z\d]_[a-z\d]|\p{Ll}\p{Lu}|\d$)).*\p{Ll}{2}\S* .*\p{Ll}{2}/u;

/**
 * Una lista de definiciones tiene dos márgenes, y en la de unas opciones va una minúscula detrás de cada punto; y sólo en un párrafo se
 * parte una palabra, o se empieza a media frase.
 */
function sonDeUnPoema(versos: readonly LineaDePdf[], siguen: boolean): boolean {
  const casiTodos = (cuales: readonly unknown[]) => cuales.length >= PARTE_DE_PALABRAS * versos.length;
  const [suMargen = []] = [...Map.groupBy(versos, ({ x }) => Math.round(x)).values()].toSorted(
    (una, otra) => otra.length - una.length,
  );
  const sueltos = versos.filter(({ texto }, i) => /[.?!]$/.test(texto) && /^\p{Ll}/u.test(versos[i + 1]?.texto ?? ""));
  return (
    (siguen || !/^\p{Ll}/u.test(versos[0]!.texto)) &&
    casiTodos(versos.filter(({ texto }) => DE_PALABRAS.test(texto))) &&
    casiTodos(suMargen) &&
    !casiTodos(versos.filter(({ texto }) => texto.endsWith(";"))) &&
    sueltos.length < 0.1 * versos.length &&
    !versos.some(({ texto }) => /\p{L}-$/u.test(texto))
  );
}

const vanEnMinuscula = (versos: readonly LineaDePdf[]): boolean =>
  versos.slice(1).filter(({ texto }) => /^\p{Ll}/u.test(texto)).length >= PARTE_SEGUIDA * versos.length;

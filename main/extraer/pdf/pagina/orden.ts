import { ordenarColumnasDeCodigo } from "../codigo/columnas.ts";
import { subirEcuaciones } from "./ecuacionesDetras.ts";
import { juntarEjes, quitarMarcas } from "./ejes.ts";
import { bajarFiguras } from "./figuras.ts";
import { bajarFlotantes } from "./flotantes.ts";
import { sePisan } from "../tablas/filas.ts";
import { seguidas } from "../tablas/frases.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { letraDelTexto } from "../renglones/masFrecuente.ts";
import { ponerMarcos } from "./marcos.ts";
import { ponerNumeros } from "./numerosDetras.ts";
import { bajarNotas } from "./notasAlMargen.ts";
import { bajarPuntuaciones } from "./puntuaciones.ts";
import { FECHA_Y_HORA } from "./repetidas.ts";
import { bajarEncabezados, bajarRotulos } from "./rotulosDeColumna.ts";
import { subirRotulos } from "./rotulosDetras.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";

/** Las líneas de una página como se leen, que no siempre es como se pintaron. */
export function enOrden(lineas: readonly LineaDePdf[], escaneadas = false): readonly LineaDePdf[] {
  const pasos = [
    ...(escaneadas ? [juntarConSuClave] : [subirEcuaciones, subirRotulos, quitarMarcas, ponerNumeros, ponerMarcos]),
    bajarFlotantes,
    bajarPuntuaciones,
    bajarRotulos,
    bajarEncabezados,
    ponerPorFilas,
    juntarEjes,
    sacarDelMargen,
    bajarNotas,
    ponerLetras,
    bajarFiguras,
    repartirTitulos,
    subirTitulo,
    ordenarColumnasDeCodigo,
  ];
  return pasos.reduce((puestas, paso) => paso(puestas), lineas);
}

/** Hay programas de Mac que pintan los títulos de una página todos seguidos, detrás del texto: cada uno va encima del suyo. */
function repartirTitulos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const cuerpo = letraDelTexto(lineas);
  const ultima = lineas.findLastIndex(({ tam, alLado }) => tam <= 1.1 * cuerpo || alLado);
  const [texto, titulos] = [lineas.slice(0, ultima + 1), lineas.slice(ultima + 1)];
  const baja = texto.every(({ y, tam }, i) => i === 0 || y < texto[i - 1]!.y + 0.5 * tam);
  const deEncima = texto.findLast(({ alMargen }) => !alMargen);
  if (titulos.length === 0 || !baja || !deEncima || titulos.every(({ y }) => y < deEncima.y)) return lineas;
  // Una cita en el margen, en letra grande, no está encima de nada.
  const izquierda = Math.min(...texto.map(({ x }) => x));
  if (titulos.some(({ fin }) => fin < izquierda)) return lineas;
  return titulos.reduce<readonly LineaDePdf[]>((puestas, titulo) => {
    const debajo = puestas.findIndex(({ y }) => y < titulo.y);
    return puestas.toSpliced(debajo === -1 ? puestas.length : debajo, 0, titulo);
  }, texto);
}

/** Hay títulos que se pintan detrás de lo demás, aunque están encima: lo último de la página o lo más grande. */
function subirTitulo(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const elQueMas = (cuanto: (linea: LineaDePdf) => number) =>
    lineas.reduce((una, linea, i) => (cuanto(linea) > cuanto(lineas[una]!) ? i : una), 0);
  for (const desde of [elQueMas(({ tam }) => tam), elQueMas(({ y }) => y)]) {
    if (desde === 0) continue;
    const { texto, tam, x: suX, fin, y: suya } = lineas[desde]!;
    // En una página girada, el pie de su figura queda de lado.
    if (fin - suX < 0.1 * tam * texto.length) continue;
    const antes = lineas.slice(0, desde);
    // Lo que pone el navegador encima de todo no es de la página.
    const suyas = antes.filter(({ y }) => !FECHA_Y_HORA.test(lineas[0]!.texto) || y !== lineas[0]!.y);
    // A su derecha puede ir la dirección de quien hizo la hoja.
    const debajo = suyas.filter(({ x, y }) => x < fin || Math.abs(y - suya) > tam / 2);
    const estaEncima = ({ y }: LineaDePdf) => debajo.every((linea) => linea.y + linea.tam / 2 < y);
    const sigue = (linea: LineaDePdf, { y }: LineaDePdf) =>
      (linea.tam === tam || (debajo.length > 0 && estaEncima(linea))) && linea.y <= y && y - linea.y < 1.6 * tam;
    let hasta = desde + 1;
    while (hasta < lineas.length && sigue(lineas[hasta]!, lineas[hasta - 1]!)) hasta += 1;
    const [titulo, despues] = [lineas.slice(desde, hasta), lineas.slice(hasta)];
    const vaEncima = estaEncima(titulo.at(-1)!);
    const destaca = despues.length === 0 || [...antes, ...despues].every((linea) => linea.tam < tam);
    if (!vaEncima || !destaca) continue;
    const deAntes = antes.slice(0, antes.length - suyas.length);
    // Lo que Word pinta primero puede ser el pie.
    const techo = Math.max(...suyas.map(({ y }) => y));
    const sonElPie = despues.every(({ y }) => y > techo && y < suya);
    return [...deAntes, ...titulo, ...(sonElPie ? [...despues, ...suyas] : [...suyas, ...despues])];
  }
  return lineas;
}

const estaAntes = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  una.fin <= otra.x && Math.abs(una.y - otra.y) < 0.25 * otra.tam;

const LARGO_DE_RENGLON = 30;

const esRenglon = ({ texto }: LineaDePdf): boolean => texto.length > LARGO_DE_RENGLON && texto.includes(" ");

/** Un término al margen se pinta detrás del renglón que tiene al lado, o de su párrafo; se lee antes que su frase. */
function sacarDelMargen(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const margenes = lineas
    .filter(esRenglon)
    .map(({ x }) => x)
    .toSorted((a, b) => a - b);
  const izquierda = margenes[Math.floor(margenes.length / 6)] ?? Infinity; // alguno lleva el suyo delante
  const finales = lineas
    .filter(esRenglon)
    .map(({ fin }) => fin)
    .toSorted((a, b) => b - a);
  const derecha = finales[Math.floor(finales.length / 20)] ?? Infinity; // alguno se sale
  const puestas: LineaDePdf[] = [];
  const conElSuyo = new Set<LineaDePdf>();
  // Lo que hay encima, si ya lleva su término y deja sitio para lo que sigue, es otra cosa.
  const acabaLoSuyo = (encima: LineaDePdf, linea: LineaDePdf) =>
    encima.fin < izquierda ||
    (!linea.alLado &&
      !linea.paso &&
      !parteLaFrase(encima, linea) &&
      conElSuyo.has(encima) &&
      encima.fin + anchoDeLaPrimera(linea) + 1.5 * linea.tam < derecha);
  for (let i = 0; i < lineas.length; i++) {
    const [linea, termino, encima] = [lineas[i]!, lineas[i + 1], puestas.at(-1)];
    if (encima && sigueLaFrase(encima, linea) && conElSuyo.has(encima) && !acabaLoSuyo(encima, linea)) {
      conElSuyo.add(linea);
    }
    puestas.push(linea);
    if (!termino || !/\p{L}{2}/u.test(termino.texto) || termino.fin > izquierda) continue;
    // El de una orden va al lado de cómo se escribe o de lo que hace, aunque se pinte varios párrafos después.
    const orden = termino.paso && izquierda < Infinity ? puestas.findLastIndex((una) => estaAntes(termino, una)) : -1;
    let suyo = orden === -1 ? puestas.length - 1 : orden;
    const sigueArriba = (anterior: LineaDePdf | undefined) =>
      anterior && esRenglon(anterior) && estaDebajo(anterior, puestas[suyo]!);
    while (!estaAntes(termino, puestas[suyo]!) && sigueArriba(puestas[suyo - 1])) suyo -= 1;
    let hasta = i + 1;
    while (hasta < lineas.length && lineas[hasta]!.fin < izquierda) hasta += 1;
    // El número del renglón que sigue, «74a», ya está en su sitio.
    if (hasta > i + 2 && lineas[hasta]?.alLado && /^\d+\p{Ll}?$/u.test(lineas[hasta - 1]!.texto)) hasta -= 1;
    const resto = lineas[hasta];
    // Si no cabe al lado de su renglón, porque lo ocupa otro, baja al siguiente.
    const haBajado = resto && estaAntes(termino, resto) && conElSuyo.has(linea) && parteLaFrase(linea, resto);
    if (haBajado) suyo = puestas.length - 1;
    else if (!estaAntes(termino, puestas[suyo]!)) continue;
    const sigueAlLado = resto !== undefined && estaAntes(linea, resto);
    let frase = suyo + Number(sigueAlLado && FIN_DE_FRASE.test(linea.texto));
    while (
      frase > 0 &&
      frase < puestas.length &&
      sigueLaFrase(puestas[frase - 1]!, puestas[frase]!) &&
      !acabaLoSuyo(puestas[frase - 1]!, puestas[frase]!)
    ) {
      frase -= 1;
    }
    while (frase > 0 && estaAntes(termino, puestas[frase - 1]!)) frase -= 1;
    conElSuyo.add(linea);
    const deAntes = puestas[frase - 1];
    if (deAntes) puestas[frase - 1] = { ...deAntes, esDeIndice: true };
    const terminos = lineas.slice(i + 1, hasta);
    puestas.splice(frase, 0, ...terminos.map((una) => (orden === -1 ? una : { ...una, esDeIndice: true })));
    if (sigueAlLado) puestas.push({ ...resto, y: linea.y, alLado: true });
    i = sigueAlLado ? hasta : hasta - 1;
  }
  return nombresComoTexto(puestas, izquierda);
}

/**
 * Los nombres de las órdenes, al margen de su explicación, no son del programa que tienen encima; ni forman con ella una tabla
 * si acaban todos junto al texto.
 */
function nombresComoTexto(lineas: readonly LineaDePdf[], izquierda: number): readonly LineaDePdf[] {
  const estaFuera = ({ texto, fin, paso, numero, celda }: LineaDePdf) =>
    paso !== null && !numero && celda === undefined && fin <= izquierda && /\p{L}{2}/u.test(texto);
  const deFuera = lineas.filter(estaFuera);
  const pegados = new Set(
    deFuera.filter(({ x, fin }) => deFuera.some((otro) => Math.abs(otro.fin - fin) < 0.5 && Math.abs(otro.x - x) > 1)),
  );
  // En letra de máquina, unos pocos pueden acabar a la vez por casualidad.
  const acabaComoOtro = (linea: LineaDePdf) => pegados.has(linea) && 2 * pegados.size > deFuera.length;
  const loExplica = (nombre: LineaDePdf, linea: LineaDePdf) =>
    linea.numero || (!linea.paso && (esRenglon(linea) || (acabaComoOtro(nombre) && /\p{L}{3}/u.test(linea.texto))));
  const puestas: (LineaDePdf | undefined)[] = [...lineas];
  let sonNombres = false;
  for (const [i, linea] of lineas.entries()) {
    sonNombres =
      estaFuera(linea) && (sonNombres || lineas.some((otra) => estaAntes(linea, otra) && loExplica(linea, otra)));
    if (!sonNombres) continue;
    const [anterior, siguiente] = [puestas[i - 1], puestas[i + 1]];
    if (anterior) puestas[i - 1] = { ...anterior, esDeIndice: true };
    const vaEncima = acabaComoOtro(linea);
    const vaEnUnaLista = lineas[i - 2] !== undefined && estaFuera(lineas[i - 2]!) && estaPegado(lineas[i - 1]!, linea);
    if (vaEncima && vaEnUnaLista && siguiente && loDiceAlLado(linea, siguiente)) {
      puestas[i] = undefined;
      puestas[i + 1] = { ...siguiente, texto: `${linea.texto} ${siguiente.texto}`, alLado: false };
      continue;
    }
    puestas[i] = { ...linea, paso: null, esDeIndice: true, y: linea.y + (vaEncima ? 1.5 * linea.tam : 0) };
    if (siguiente && vaEncima) puestas[i + 1] = { ...siguiente, alLado: false };
  }
  return puestas.filter((linea) => linea !== undefined);
}

const loDiceAlLado = (nombre: LineaDePdf, linea: LineaDePdf): boolean =>
  !linea.paso && estaAntes(nombre, linea) && !/^\p{Ll}/u.test(linea.texto);

/** Entre dos explicaciones de un renglón no cabe el nombre de la segunda. */
const estaPegado = (anterior: LineaDePdf, { y, tam }: LineaDePdf): boolean =>
  anterior.y > y && anterior.y - y < 1.6 * tam;

const FIN_DE_FRASE = /[.:!?]$/;

const parteLaFrase = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  estaDebajo(linea, siguiente) && !FIN_DE_FRASE.test(linea.texto) && /^\p{Ll}/u.test(siguiente.texto);

const estaDebajo = (anterior: LineaDePdf, { y, tam }: LineaDePdf): boolean =>
  anterior.tam === tam && Math.abs(anterior.y - y) < 1.6 * tam;

const sigueLaFrase = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  linea.alLado || (estaDebajo(anterior, linea) && !FIN_DE_FRASE.test(anterior.texto));

/** El punto o la letra de cada opción, a su izquierda, pueden pintarse detrás de ella; una letra sin paréntesis sólo lo es si hay otra. */
function ponerLetras(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const letras = new Map<number, string>();
  for (const [i, linea] of lineas.entries()) {
    const letra = lineas[i + 1];
    if (!letra || !/^(?:[A-H][).]?|[•·⋅])$/i.test(letra.texto) || !estaAntes(letra, linea)) continue;
    if (linea.x - letra.fin < 1.5 * linea.tam) letras.set(i, letra.texto);
  }
  const hay = (codigo: number) => [...letras.values()].some((una) => una.charCodeAt(0) === codigo);
  const vaJunto = (letra: string) => letra.length > 1 || /[•·⋅]/.test(letra);
  const esSuya = (letra: string) => vaJunto(letra) || [-1, 1].some((lado) => hay(letra.charCodeAt(0) + lado));
  return lineas.flatMap((linea, i) => {
    const [suya, laDeAntes] = [i, i - 1].map((cual) => letras.get(cual));
    if (laDeAntes && esSuya(laDeAntes)) return [];
    if (!suya || !esSuya(suya)) return [linea];
    const letra = { ...lineas[i + 1]!, y: linea.y };
    return vaJunto(suya) ? [seguidas(letra, linea)] : [letra, { ...linea, alLado: true }];
  });
}

const CIFRAS = /^\P{L}{1,14}$/u;
const CIFRAS_DE_COLUMNA = 3;

/**
 * Una tabla escrita por columnas: todos los conceptos y, a su derecha, las cifras de cada uno. Un concepto de varios
 * renglones, separado de los demás, lleva las suyas al lado de cualquiera de ellos.
 */
function ponerPorFilas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length; i++) {
    const cifras: LineaDePdf[] = [];
    for (let hasta = i; ;) {
      const columna = columnaDeCifras(lineas, hasta);
      if (columna.length < CIFRAS_DE_COLUMNA || (cifras.length > 0 && columna[0]!.x < cifras.at(-1)!.fin)) break;
      cifras.push(...columna);
      hasta += columna.length;
    }
    const conceptos = cifras.length > 0 ? conceptosDe(puestas, cifras) : [];
    const filas = conceptos.length >= CIFRAS_DE_COLUMNA ? comoFilas(conceptos, cifras) : null;
    if (filas) {
      puestas.splice(-conceptos.length, conceptos.length, ...filas);
      i += cifras.length - 1;
    } else puestas.push(lineas[i]!);
  }
  return puestas;
}

/** Las cifras que van una debajo de otra desde esta línea, que empieza más arriba que la de antes. */
function columnaDeCifras(lineas: readonly LineaDePdf[], desde: number): readonly LineaDePdf[] {
  const [anterior, primera] = [lineas[desde - 1], lineas[desde]];
  // De lo que está en una celda ya se sabe cuál es su fila.
  if (!anterior || !primera || primera.celda !== undefined || primera.y < anterior.y + primera.tam) return [];
  let hasta = desde;
  while (
    hasta < lineas.length &&
    CIFRAS.test(lineas[hasta]!.texto) &&
    sePisan(lineas[hasta]!, primera) &&
    (hasta === desde || lineas[hasta]!.y < lineas[hasta - 1]!.y)
  ) {
    hasta += 1;
  }
  return lineas.slice(desde, hasta);
}

function conceptosDe(puestas: readonly LineaDePdf[], cifras: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const arriba = Math.max(...cifras.map(({ y, tam }) => y + tam / 2));
  const desde = puestas.findLastIndex(
    ({ fin, y, alLado }, i) => alLado || fin > cifras[0]!.x || y > arriba || y <= (puestas[i + 1]?.y ?? -Infinity),
  );
  return puestas.slice(desde + 1);
}

function comoFilas(conceptos: readonly LineaDePdf[], cifras: readonly LineaDePdf[]): readonly LineaDePdf[] | null {
  const enSuRenglon = (una: LineaDePdf, otra: LineaDePdf) => Math.abs(una.y - otra.y) < 0.3 * una.tam;
  const conCifras = conceptos.filter((concepto) => cifras.some((cifra) => enSuRenglon(concepto, cifra)));
  const sinConcepto = cifras.filter((cifra) => !conceptos.some((concepto) => enSuRenglon(concepto, cifra)));
  if (conCifras.length < CIFRAS_DE_COLUMNA || sinConcepto.length > 0.25 * cifras.length) return null;
  const interlinea = Math.min(...conceptos.slice(1).map(({ y }, i) => conceptos[i]!.y - y));
  const grupos: LineaDePdf[][] = [];
  for (const [i, concepto] of conceptos.entries()) {
    if (i > 0 && conceptos[i - 1]!.y - concepto.y < 1.3 * interlinea) grupos.at(-1)!.push(concepto);
    else grupos.push([concepto]);
  }
  const enteros = grupos.flatMap((grupo) => {
    const [suyo, otro] = grupo.filter((concepto) => conCifras.includes(concepto));
    if (!suyo || otro) return grupo;
    const fin = Math.max(...grupo.map((linea) => linea.fin));
    return [{ ...suyo, fin, texto: grupo.map(({ texto }) => texto).reduce(unirLineas) }];
  });
  const porAltura = [...enteros, ...cifras].toSorted((a, b) => (enSuRenglon(a, b) ? a.x - b.x : b.y - a.y));
  // Tan juntas como sus renglones: un concepto largo las separaba.
  let { y } = porAltura[0]!;
  return porAltura.map((linea, i) => {
    const alLado = i > 0 && enSuRenglon(porAltura[i - 1]!, linea);
    if (i > 0 && !alLado) y -= interlinea;
    return { ...linea, y, alLado };
  });
}

const LARGO_DE_CLAVE = 20;
/** Los renglones de un índice en dos columnas van más juntos. */
const ENTRE_CLAVES = 1.5;

/**
 * El reconocimiento de texto lee por columnas las tablas de una página escaneada: todas las claves y, detrás, lo que
 * significa cada una, que no queda justo a su altura.
 */
function juntarConSuClave(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length; i++) {
    const [anterior, primera] = [lineas[i - 1], lineas[i]!];
    const claves = anterior && primera.y > anterior.y + primera.tam ? conceptosDe(puestas, [primera]) : [];
    const borde = Math.max(...claves.map(({ fin }) => fin));
    const suelo = (claves.at(-1)?.y ?? 0) - primera.tam;
    const sigue = ({ x, y, tam }: LineaDePdf, { y: deAntes }: LineaDePdf) =>
      x > borde && y < deAntes + 0.3 * tam && (y > suelo || deAntes - y < 2 * tam);
    let hasta = i + 1;
    while (hasta < lineas.length && sigue(lineas[hasta]!, lineas[hasta - 1]!)) hasta += 1;
    const filas = claves.length < CIFRAS_DE_COLUMNA ? null : porSusClaves(claves, lineas.slice(i, hasta));
    if (filas) {
      puestas.splice(-claves.length, claves.length, ...filas);
      i = hasta - 1;
    } else puestas.push(primera);
  }
  return puestas;
}

function porSusClaves(claves: readonly LineaDePdf[], textos: readonly LineaDePdf[]): readonly LineaDePdf[] | null {
  const { y, tam } = claves[0]!;
  const empiezan = claves.filter((clave) => textos.some((texto) => Math.abs(texto.y - clave.y) < 0.7 * tam));
  const largoDe = (unas: readonly LineaDePdf[]) => unas.reduce((suma, { texto }) => suma + texto.length, 0);
  const sonClaves =
    claves.every(({ texto }) => texto.length <= LARGO_DE_CLAVE && /[\p{L}\d]/u.test(texto)) &&
    y - claves.at(-1)!.y > ENTRE_CLAVES * tam * (claves.length - 1) &&
    largoDe(textos) > 1.3 * largoDe(claves) &&
    textos[0]!.y < y + 0.7 * tam;
  if (!sonClaves || empiezan.length < Math.max(CIFRAS_DE_COLUMNA, 0.7 * claves.length)) return null;
  const filas = empiezan.map((clave, i) => {
    const [techo, suelo] = [i > 0 ? clave : undefined, empiezan[i + 1]].map((una) => una && una.y + 0.7 * tam);
    return [claves, textos].map((unas) =>
      unas.filter((una) => una.y < (techo ?? Infinity) && una.y >= (suelo ?? -Infinity)),
    );
  });
  if (filas.flat().some((celda) => celda.length === 0)) return null;
  return filas.flatMap((celdas, i) =>
    celdas.map((celda, j) => ({
      ...celda[0]!,
      texto: celda.map(({ texto }) => texto).reduce(unirLineas),
      fin: Math.max(...celda.map(({ fin }) => fin)),
      y: y - ENTRE_CLAVES * tam * i,
      alLado: j > 0,
    })),
  );
}

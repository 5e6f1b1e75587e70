import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";
import { claveDeTitulo, lejosDe, type Marcador, sinLetra, sinNumero } from "./marcadores.ts";
import { unirLineas } from "../renglones/partidas.ts";
import { FALTA_ALGO, PUNTO } from "../renglones/saltos.ts";

/** A doble espacio, «Fundamentos de Ingeniería del» sigue más abajo; y lo que empieza por minúscula no es otro título. */
export const sigueElTitulo = (anterior: LineaDePdf, linea: LineaDePdf) => {
  const sigueLaFrase = /^\P{Ll}.*\p{L}$/u.test(anterior.texto) && /^\p{Ll}{2}/u.test(linea.texto);
  const quedaAMedias = sigueLaFrase || FALTA_ALGO.test(anterior.texto.toLowerCase());
  return anterior.tam === linea.tam && Math.abs(anterior.y - linea.y) <= (quedaAMedias ? 2.6 : 1.6) * linea.tam;
};

/** La última palabra de un párrafo, que ha caído en un renglón para ella sola, puede ser la de un título. */
const sigueUnaFrase = (lineas: readonly LineaDePdf[], i: number): boolean =>
  /^\p{Ll}/u.test(lineas[i]!.texto) &&
  i > 0 &&
  sigueElTitulo(lineas[i - 1]!, lineas[i]!) &&
  /[\p{L},]$/u.test(lineas[i - 1]!.texto);

/** En la lista de lo que se va a ver, «• Introducción» no es el título del apartado: debajo va «• Estrategias», que no lo es de nada. */
const esDeUnaLista = (lineas: readonly LineaDePdf[], i: number, titulos: ReadonlySet<string>): boolean =>
  PUNTO.test(lineas[i]!.texto) &&
  lineas.some(
    ({ texto, x }, j) =>
      j !== i && PUNTO.test(texto) && Math.abs(x - lineas[i]!.x) < 1 && !titulos.has(sinNumero(claveDeTitulo(texto))),
  );

/** Writer guarda dónde empieza justo el texto de su título, y puede ir detrás del punto de una lista. */
const empiezaAhi = ({ sitio }: Marcador, { piezas = [], y, tam }: LineaDePdf): boolean =>
  sitio !== undefined && y < sitio.y && sitio.y < y + 1.5 * tam && piezas.some(({ x }) => Math.abs(x - sitio.x) < 0.5);

/** En cuántos renglones puede ir un título. */
const RENGLONES = [1, 2, 3, 4];

const talCual = (clave: string): string => clave;

/**
 * Writer y LaTeX dejan las fórmulas fuera de sus marcadores: «Sean e conjuntos» es «Sean X e Y conjuntos», y «Cálculo de y»,
 * «2.3. Cálculo de E y ϕ». Unas pocas palabras están en cualquier sitio: han de llevar delante su número.
 */
function loAbrevia(clave: string, escrita: string): boolean {
  // De «Teorema de Jackson [3]», o «[?]», el marcador guarda cómo se llama la cita: «Teorema de Jackson jackson».
  const sinCita = escrita.replace(/ \d+$/, "");
  if (/^(?:\S+ ){4,}$/.test(`${sinCita} `) && /^ \S+$/.test(clave.replace(sinCita, ""))) return true;
  const [palabras, escritas] = [clave, escrita].map((una) => sinElPrimero(una).split(" ")) as [string[], string[]];
  let siguiente = 0;
  const estan = palabras.every((palabra) => {
    siguiente = escritas.indexOf(palabra, siguiente) + 1;
    return siguiente > 0;
  });
  // Un programa que cambió de nombre puede llevar en la página el de antes; una palabra cortada no es otro nombre.
  const cambian = [...palabras.keys()].filter((i) => palabras[i] !== escritas[i]);
  const esOtroNombre = cambian.length === 1 && !palabras[cambian[0]!]!.startsWith(escritas[cambian[0]!] ?? "");
  if (palabras.length > 3 && palabras.length === escritas.length && esOtroNombre) return true;
  const llevaNumero = /^\d/.test(escrita) && escritas.length < palabras.length + 4;
  return estan && palabras[0] === escritas[0] && palabras.length > (llevaNumero ? 1 : 3);
}

const NUMERO_DE_VARIOS = /^(?:\d+ )+\d+ (?=\D)/;

/** «2.1 RfunctionscanBam y [functioncolor]ScanBamParam»: hay marcadores con restos de las órdenes que dan color a su título. */
function llevaRestos(clave: string, escrita: string): boolean {
  const [palabras, escritas] = [clave, sinElPrimero(escrita)].map((una) => una.split(" ")) as [string[], string[]];
  let puestas = 0;
  let acabaEnUna = false;
  for (const palabra of palabras) {
    acabaEnUna = puestas < escritas.length && palabra.endsWith(escritas[puestas]!);
    if (acabaEnUna) puestas += 1;
  }
  const estan = acabaEnUna && puestas === escritas.length;
  const sonBastantes = escritas.length > (NUMERO_DE_VARIOS.test(escrita) ? 1 : 2);
  return estan && sonBastantes && 2 * escrita.length > clave.length;
}

const CASI_TODAS = 0.6;

/** Cuántas palabras tienen en común, de 0 a 1. */
function parecido(clave: string, escrita: string): number {
  const [palabras, escritas] = [clave, escrita].map((una) => sinElPrimero(una).split(" ")) as [string[], string[]];
  const suyas = new Set(palabras);
  return escritas.filter((palabra) => suyas.has(palabra)).length / Math.max(palabras.length, escritas.length);
}

/**
 * «0.0.1 (2011)» es «Version 0.0.1 [2011]», y «2.3.1 X0.5exE», «2.3.1 XeLaTeX»: donde lleva el marcador, el mismo número o casi
 * las mismas palabras son su título, dicho de otra manera.
 */
function seParecen(clave: string, escrita: string): boolean {
  const numero = NUMERO_DE_VARIOS.exec(escrita)?.[0];
  // Más larga, es su título con el texto detrás.
  if (numero && clave.startsWith(numero)) return escrita.split(" ").length <= clave.split(" ").length;
  return / .* /.test(escrita) && parecido(clave, escrita) >= CASI_TODAS && !escrita.startsWith(clave);
}

interface Emparejados {
  /** El marcador que empieza en cada línea; las demás de su título no llevan ninguno, pero están. */
  readonly deLinea: ReadonlyMap<number, Marcador | null>;
  readonly sueltos: readonly Marcador[];
}

/** En muchos artículos el título va en el mismo renglón que su texto: «1.1 Materiales. Se usaron…». */
export function buscarDelante(
  lineas: readonly LineaDePdf[],
  marcadores: readonly Marcador[],
  empiezaParrafo: (i: number) => boolean,
) {
  const delante = new Map<number, Marcador[]>();
  if (marcadores.length === 0) return { delante, sueltos: marcadores };
  const comienzos = lineas.map(({ texto }) =>
    sinNumero(claveDeTitulo(/^.*?\p{L}{2}(?=[.:] )/u.exec(texto)?.[0] ?? "")),
  );
  const numeradas = lineas.map(({ texto }) => (/^\d/.test(texto) ? sinNumero(claveDeTitulo(texto)) : ""));
  const sueltos = marcadores.filter((marcador) => {
    const clave = sinNumero(claveDeTitulo(marcador.titulo));
    const conPunto = clave ? comienzos.indexOf(clave) : -1;
    const numerada = clave && conPunto === -1 ? numeradas.findIndex((una) => una.startsWith(`${clave} `)) : conPunto;
    const porSuSitio = () =>
      marcador.sitio
        ? primeraDebajo(lineas, marcador, empiezaParrafo)
        : lineas.findIndex(
            ({ texto }) => texto.startsWith(marcador.titulo) && /^[([{=]/.test(texto.slice(marcador.titulo.length)),
          );
    const linea = numerada === -1 ? porSuSitio() : numerada;
    if (linea !== -1) delante.set(linea, [...(delante.get(linea) ?? []), marcador]);
    return linea === -1;
  });
  return { delante, sueltos };
}

/** La primera de las que valen por debajo de donde lleva el marcador, sin contar las de la columna de su izquierda. */
function primeraDebajo(lineas: readonly LineaDePdf[], marcador: Marcador, vale: (i: number) => boolean): number {
  const esDeSuColumna = ({ fin }: LineaDePdf) => fin > marcador.sitio!.x;
  const primera = lineas.findIndex(
    (linea, i) => vale(i) && lejosDe(marcador, linea) < Infinity && esDeSuColumna(linea),
  );
  return primera === -1 ? laMasCercana(lineas, marcador, vale) : primera;
}

/** De las líneas que valen, la que hay donde lleva el marcador; la primera si no dice dónde, y -1 si no hay ninguna. */
function laMasCercana(lineas: readonly LineaDePdf[], marcador: Marcador, vale: (i: number) => boolean): number {
  const lejos = lineas.map((linea, i) => (vale(i) ? lejosDe(marcador, linea) : Infinity));
  const menor = Math.min(...lejos);
  return menor < Infinity ? lejos.indexOf(menor) : -1;
}

/** «3 Ejercicio 2 mejorado» lleva su número y, detrás, uno que es del título. */
const sinElPrimero = (clave: string): string => clave.replace(/^(?:\d+ )+(?=\D)/, "");

/** «L’aigua» puede ser «Laigua» en los marcadores, y «División por σᵢ», «División por i». */
const loQueGuarda = (clave: string): string =>
  sinNumero(clave).replace(/(?<!\p{Script=Greek})\p{Script=Greek}(?!\p{Script=Greek})| /gu, "");

/** «2.1», «A.3.», «1.1.-», «Ejercicio 1.1.»: los marcadores de LaTeX no lo llevan, y lo nombra el texto: «véase el apartado 2.1». */
const NUMERO_DE_TITULO = /^(?:(?:\p{L}+ )?(?:\p{Lu}\.)?(?:\d+\.)*\d+(?:\.?[-–]|[.:])?|(?:[IVX]+|[A-H])\.)\s+(?=\D)/u;

/** «APÉNDICE A – Encuesta», «Anexo II. Planos»: el texto también los nombra así. */
const LETRA_DE_ANEXO = /^(?:app?[eéèê]n\p{L}+|ann?ex\p{L}*) (?:\p{L}|[ivxl]+)(?: ?[-–—.:])\s+(?=\p{L})/iu;

const numeroDe = (titulo: string): string => (NUMERO_DE_TITULO.exec(titulo) ?? LETRA_DE_ANEXO.exec(titulo))?.[0] ?? "";

function conSuNumero(titulo: string, escrito: string): string {
  // «2.6 64 bits» también empieza por el de su apartado.
  const delante = escrito.endsWith(titulo) ? escrito.slice(0, -titulo.length) : "";
  if (/^(?:\d+\.)+\d+\.?\s+$/.test(delante)) return escrito;
  const numero = numeroDe(escrito);
  // El de «Ejercicio 2 mejorado» es del título, y delante puede ir otro.
  const esDelTitulo = /^\p{L}{2}/u.test(titulo) && /^\d/.test(numero);
  return (numeroDe(titulo) && !esDelTitulo ? "" : numero) + titulo;
}

/** Hay programas que escriben los marcadores sin acentos, apóstrofos ni signos de fórmula, y la página los tiene. */
function conSusAcentos(titulo: string, escrito: string): string {
  const [clave, suya] = [claveDeTitulo(titulo), claveDeTitulo(escrito)];
  if (sinNumero(clave) !== sinNumero(suya) && loQueGuarda(clave) === loQueGuarda(suya)) return escrito;
  if (/[\p{Sm}¿¡]/u.test(escrito) && !/[\p{Sm}¿¡]/u.test(titulo)) return escrito;
  const final = escrito.slice(-titulo.length);
  return /[^\x20-\x7e]/.test(titulo) || claveDeTitulo(final) !== claveDeTitulo(titulo) ? titulo : final;
}

const enUnaLinea = (textos: readonly string[]) => textos.reduce(unirLineas).replaceAll("\u00ad", "");

/** Lo que cabe en los marcadores de unas diapositivas de LibreOffice. */
const LARGO_EN_IMPRESS = 63;

/** El marcador con su título entero, si está cortado; y con su «(2)», si no se lo puso LibreOffice porque se repitiera. */
function comoEstaEscrito(marcador: Marcador, lineas: readonly LineaDePdf[]): Marcador {
  const { titulo } = marcador;
  const conSuVez = lineas.find(
    ({ texto }) => texto.startsWith(`${titulo} (`) && /^ \(\d+\)$/.test(texto.slice(titulo.length)),
  );
  if (conSuVez && !lineas.some(({ texto }) => texto === titulo)) return { ...marcador, titulo: conSuVez.texto };
  if (titulo.length !== LARGO_EN_IMPRESS) return marcador;
  const clave = claveDeTitulo(titulo);
  const cortados = lineas.flatMap((_, i) => {
    const posibles = lineas.slice(i, i + RENGLONES.length);
    const otro = posibles.findIndex((linea, j) => j > 0 && !sigueElTitulo(posibles[j - 1]!, linea));
    const suyas = posibles.slice(0, otro === -1 ? undefined : otro).map(({ texto }) => texto);
    const hasta = suyas.map((__, j) => claveDeTitulo(enUnaLinea(suyas.slice(0, j + 1))));
    // Si cabe justo, lo que sigue es el texto.
    return hasta.at(-1)!.startsWith(clave) && !hasta.includes(clave) ? [enUnaLinea(suyas)] : [];
  });
  return { ...marcador, titulo: cortados[0] ?? titulo };
}

/** Qué líneas de la página son cada marcador; los que no coinciden con ninguna van sueltos. */
export function emparejar(lineas: readonly LineaDePdf[], suyos: readonly Marcador[]): Emparejados {
  const deLinea = new Map<number, Marcador | null>();
  if (suyos.length === 0) return { deLinea, sueltos: [] };
  const marcadores = suyos.map((marcador) => comoEstaEscrito(marcador, lineas));
  const titulos = new Set(marcadores.map(({ titulo }) => sinNumero(claveDeTitulo(titulo))));
  const titulosPosibles = RENGLONES.map((cuantos) =>
    lineas.map((_, i) => {
      const textos = lineas.slice(i, i + cuantos).map(({ texto }) => texto);
      return claveDeTitulo(enUnaLinea(textos));
    }),
  );
  /** Dónde está escrito, y en cuántos renglones de más. */
  const buscar = (marcador: Marcador, forma: (clave: string) => string) => {
    const buscada = forma(claveDeTitulo(marcador.titulo));
    for (const [deMas, claves] of titulosPosibles.entries()) {
      const esSuya = (i: number) =>
        buscada !== "" &&
        forma(claves[i]!) === buscada &&
        !deLinea.has(i) &&
        (deLinea.has(i - 1) || !sigueUnaFrase(lineas, i)) &&
        (!esDeUnaLista(lineas, i, titulos) || empiezaAhi(marcador, lineas[i]!)) &&
        !lineas.slice(i + 1, i + deMas + 1).some(({ texto }) => PUNTO.test(texto)) &&
        // «Figura 6: Menú de árbol» está en el apartado «Menú de árbol».
        (forma === talCual || !PIE.test(lineas[i]!.texto));
      const linea = laMasCercana(lineas, marcador, esSuya);
      if (linea === -1) continue;
      const suyas = lineas.slice(linea, linea + deMas + 1);
      return [{ linea, deMas, lejos: Math.min(...suyas.map((una) => lejosDe(marcador, una))) }];
    }
    return [];
  };
  const colocar = (marcador: Marcador): boolean => {
    // Una frase que acaba en «sentencia solve» no es el título «4.6 Sentencia solve», que está más cerca de su sitio.
    const iguales = [talCual, sinElPrimero, sinNumero, sinLetra].flatMap((forma) => buscar(marcador, forma));
    // «Setting the UserName» sólo se parece a «Setting the User Name», que puede estar más lejos de su sitio.
    const hallados = iguales.length > 0 ? iguales : buscar(marcador, loQueGuarda);
    if (hallados.length === 0) return false;
    const { linea, deMas } = hallados.reduce((una, otra) => (otra.lejos < una.lejos ? otra : una));
    const escrito = enUnaLinea(lineas.slice(linea, linea + deMas + 1).map(({ texto }) => texto));
    const titulo = conSuNumero(conSusAcentos(marcador.titulo, escrito), escrito);
    for (let i = linea; i <= linea + deMas; i++) deLinea.set(i, i === linea ? { ...marcador, titulo } : null);
    return true;
  };
  const colocarAbreviado = (marcador: Marcador): boolean => {
    const clave = claveDeTitulo(marcador.titulo);
    // Si sólo dice la página, ha de llevar el mismo número: «1.2 The type».
    const numero = /^\d+(?:\.\d+)+\.? /.exec(marcador.titulo)?.[0];
    const estaAhi = (i: number) =>
      !deLinea.has(i) &&
      (marcador.sitio
        ? lejosDe(marcador, lineas[i]!) < 3.5 * lineas[i]!.tam
        : numero !== undefined && lineas[i]!.texto.startsWith(numero));
    for (const [deMas, claves] of titulosPosibles.entries()) {
      const vanJuntas = (i: number) =>
        lineas.slice(i + 1, i + deMas + 1).every((linea, j) => sigueElTitulo(lineas[i + j]!, linea));
      const linea = claves.findIndex(
        (escrita, i) =>
          estaAhi(i) && vanJuntas(i) && [loAbrevia, llevaRestos, seParecen].some((vale) => vale(clave, escrita)),
      );
      if (linea === -1) continue;
      // Lo que falta del título puede estar en los renglones de debajo.
      const conOtro = (cuantos: number) => titulosPosibles[cuantos]?.[linea] ?? "";
      const sigueDebajo = (cuantos: number) =>
        parecido(clave, conOtro(cuantos + 1)) > parecido(clave, conOtro(cuantos)) &&
        sigueElTitulo(lineas[linea + cuantos]!, lineas[linea + cuantos + 1]!);
      let hasta = deMas;
      while (linea + hasta + 1 < lineas.length && sigueDebajo(hasta)) hasta += 1;
      const titulo = enUnaLinea(lineas.slice(linea, linea + hasta + 1).map(({ texto }) => texto));
      for (let i = linea; i <= linea + hasta; i++) deLinea.set(i, i === linea ? { ...marcador, titulo } : null);
      return true;
    }
    return false;
  };
  const sueltos = marcadores.filter(
    (marcador) => !colocar(marcador) && !colocar({ ...marcador, sitio: undefined }) && !colocarAbreviado(marcador),
  );
  return {
    sueltos: sueltos.filter(({ titulo }) => !lineas.some(({ texto }) => seQuedaAMedias(titulo, texto))),
    deLinea: conSuCapitulo(deLinea, lineas),
  };
}

const LARGO_DE_CORTADO = 40;

/** Word hace un marcador, cortado donde no cabe más, del párrafo que alguien dejó con el estilo de un título: es sólo texto. */
const seQuedaAMedias = (titulo: string, texto: string): boolean =>
  titulo.length > LARGO_DE_CORTADO && texto.startsWith(titulo) && /^\p{L}\p{L}/u.test(texto.slice(titulo.length - 1));

/** LaTeX escribe «Capítulo 2» encima del título, en su propio renglón: suelto, sería lo último del capítulo de antes. */
const CAPITULO =
  /^(?:cap[ií]t(?:ulo|ol)|chapter|chapitre|kapitel|tema|unidad|parte?|ap[eéè]ndi(?:ce|x)|appendix|anexo) (\d{1,3}|[ivxlc]+|\p{Lu})$/iu;

function conSuCapitulo(
  deLinea: ReadonlyMap<number, Marcador | null>,
  lineas: readonly LineaDePdf[],
): ReadonlyMap<number, Marcador | null> {
  const todos = new Map(deLinea);
  for (const [i, marcador] of deLinea) {
    const escrito = lineas[i - 1]?.texto ?? "";
    const numero = CAPITULO.exec(escrito)?.[1];
    if (!marcador || !numero || deLinea.has(i - 1) || lineas[i - 1]!.y < lineas[i]!.y) continue;
    const yaLoLleva = marcador.titulo.split(/[\s.]/).includes(numero);
    todos.set(i - 1, null);
    if (!yaLoLleva) todos.set(i, { ...marcador, titulo: `${escrito}. ${marcador.titulo}` });
  }
  return todos;
}

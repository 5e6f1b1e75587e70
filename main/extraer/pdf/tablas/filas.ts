import type { LineaDePdf } from "../renglones/linea.ts";
import { sonDeOtraCelda } from "../renglones/tramos.ts";
import { ES_UN_PUNTO } from "../renglones/puntosDeLista.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";

/** Lo más separados que van los renglones de una misma celda. */
export const INTERLINEA = 1.9;
/** Una celda más larga es la columna de una página, que se lee entera antes de la de al lado. */
export const RENGLONES_DE_CELDA = 15;

/** Más separadas no van dos frases de un mismo renglón, ni dos palabras de uno muy estirado. */
export const HUECO_DE_FRASE = 2;

const RENGLONES_DE_ORDEN = 4;

const CIFRA = "[−-]?\\d[\\d.,/]*(?: ?%)?";
export const ES_CIFRA = new RegExp(`^${CIFRA}$`);
/** «60», «2/5», «40 %», o el nombre de un suceso: «A», «Ā». */
export const ES_CASILLA = new RegExp(`^(?:${CIFRA}|\\p{L}\\p{M}*|Total)$`, "u");

/** «1.», «b)», «§3», «•», «(3.2)» o «[Bor44]»: el número de un punto, de una fórmula o de una cita, que no hacen una tabla con lo que numeran. */
export const MARCA =
  /^(?:\[[\p{L}\d+_]{1,12}\]|[•·▪◦‣●○■□➢►▶▸◮❖\uf000-\uf0ff–—*-]|o|§ ?\d{1,3}|\(?(?:(?:\p{L}\.)?\d{1,3}(?:\.\d{1,3})*|[ivxlc]{2,5})[.):]*\)?|\(?\p{L}{1,4}[.)]+|\(?\p{L}{1,2}[.):]+)$/iu;

export interface CeldaDePdf {
  readonly lineas: LineaDePdf[];
  x: number;
  fin: number;
}

export interface Fila {
  readonly celdas: CeldaDePdf[];
  arriba: number;
  abajo: number;
}

export interface Columna {
  x: number;
  fin: number;
}

export const sePisan = (una: Columna, otra: Columna): boolean => una.x < otra.fin && otra.x < una.fin;

const finDeLineas = (lineas: readonly LineaDePdf[]) => Math.max(...lineas.map(({ fin }) => fin));

/** El nombre de varias filas va a media altura de todas ellas, y se pinta antes: es de la primera. */
function subirNombres(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas = [...lineas];
  for (const [i, nombre] of lineas.entries()) {
    const { texto, fin, y, tam } = nombre;
    const [deEncima, primera, segunda] = [lineas[i - 1], lineas[i + 1], lineas[i + 2]];
    if (!primera || primera.alLado || !segunda?.alLado || primera.x < fin || primera.y < y + 0.5 * tam) continue;
    const esDeVariosRenglones = deEncima && sePisan(deEncima, nombre) && deEncima.y - y < INTERLINEA * tam;
    const abajo = 2 * y - primera.y;
    const hasta = lineas.findIndex((linea, j) => j > i && (linea.x < fin || linea.y < abajo - 0.5 * tam));
    const suyas = lineas.slice(i + 1, hasta === -1 ? undefined : hasta);
    if (esDeVariosRenglones || !/\p{L}{2}/u.test(texto) || suyas.some(({ paso }) => paso !== null)) continue;
    if (suyas.at(-1)!.y > abajo + 0.5 * tam) continue;
    puestas[i] = { ...nombre, y: primera.y };
    puestas[i + 1] = { ...primera, alLado: true };
  }
  return puestas;
}

const LINEAS_DE_DOS_FILAS = 40;

/** La clase de dos horas de un horario se pinta entre las de la primera, a media altura de las dos: está en cada una. */
function ponerEnLasDosFilas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas = [...lineas];
  const copias = new Map<LineaDePdf, LineaDePdf>();
  for (const [i, celda] of lineas.entries()) {
    const [izquierda, derecha] = [lineas[i - 1], lineas[i + 1]];
    const { x, fin, y, tam, paso } = celda;
    const vaEntreLasDos =
      izquierda && derecha && Math.abs(izquierda.y - derecha.y) < 0.1 * tam && izquierda.fin < x && fin < derecha.x;
    if (!vaEntreLasDos || y > izquierda.y - 0.4 * tam || paso !== null) continue;
    const otraFila = 2 * y - izquierda.y;
    const suyas = lineas.slice(i, i + LINEAS_DE_DOS_FILAS).filter((una) => Math.abs(una.y - otraFila) < 0.1 * tam);
    const anterior = suyas.findLast((una) => una.fin < x);
    if (!anterior || suyas.length < 2 || suyas.some((una) => sePisan(una, celda))) continue;
    puestas[i] = { ...celda, y: izquierda.y, alLado: true };
    puestas[i + 1] = { ...derecha, alLado: true };
    copias.set(anterior, { ...celda, y: anterior.y, alLado: true });
  }
  if (copias.size === 0) return lineas;
  return puestas.flatMap((linea, i) => {
    const copia = copias.get(lineas[i]!);
    return copia ? [linea, copia] : [linea];
  });
}

/** Las líneas de una página en filas, cada una con lo que tiene al lado. */
export function leerFilas(pintadas: readonly LineaDePdf[]): Fila[] {
  const lineas = ponerEnLasDosFilas(subirNombres(pintadas));
  const sitios = loQueTienenAlLado(lineas);
  const margen = finDeLineas(lineas);
  const filas: Fila[] = [];
  for (const [i, linea] of lineas.entries()) {
    const fila = filas.at(-1);
    const celda = fila?.celdas.at(-1);
    const { x, fin, y } = linea;
    const esDeLaMisma = linea.celda !== undefined && linea.celda === celda?.lineas[0]!.celda;
    if (fila?.celdas.length === 1 && !linea.alLado && !esDeLaMisma) recogerLoDeEncima(filas, linea);
    if (fila && celda && sigueElRenglon(fila, lineas, i)) {
      celda.lineas.push(linea);
      celda.fin = Math.max(celda.fin, fin);
    } else if (fila && celda && !esDeLaMisma && (linea.alLado || estaALaDerecha(filas, lineas, i))) {
      fila.celdas.push({ lineas: [linea], x, fin });
      fila.arriba = Math.max(fila.arriba, y);
      fila.abajo = Math.min(fila.abajo, y);
    } else if (fila && celda && sigueLaFraseDeLasDos(fila, linea)) {
      const deAntes = fila.celdas.at(-2)!;
      deAntes.lineas.push(...celda.lineas, linea);
      deAntes.fin = Math.max(celda.fin, fin);
      fila.celdas.pop();
      fila.abajo = y;
    } else if (
      fila &&
      celda &&
      (esDeLaMisma ||
        vuelveAlMargen(filas, lineas, i, margen) ||
        (!esOtraCifra(fila, linea) &&
          !esOtraOrden(celda, linea, sitios) &&
          !empiezaOtroPunto(fila, lineas, i) &&
          !empiezaOtraLista(celda, lineas, i) &&
          sigueLaCelda(fila, celda, linea)))
    ) {
      celda.lineas.push(linea);
      celda.fin = Math.max(celda.fin, fin);
      fila.abajo = Math.min(fila.abajo, y);
    } else filas.push({ celdas: [{ lineas: [linea], x, fin }], arriba: y, abajo: y });
  }
  return filas;
}

/** Unos renglones de código con algo al lado son una orden y lo que hace; más, un programa en su columna. */
const esCodigoLargo = (lineas: readonly LineaDePdf[]): boolean =>
  lineas.filter(({ paso }) => paso !== null).length > RENGLONES_DE_ORDEN;

/** Una orden sola a la altura de lo que tiene a la izquierda, sin más código encima ni debajo: no es un programa. */
const esUnNombre = (lineas: readonly LineaDePdf[], i: number, fila: Fila): boolean => {
  const { x, y, tam } = lineas[i]!;
  // «\sin | sen | \log | log»: detrás de otra orden con lo suyo, las de la primera columna no van con ella.
  const [, otraCelda] = fila.celdas;
  const desde = otraCelda && fila.celdas.at(-1)!.lineas[0]!.paso === null ? x : -Infinity;
  const vaSeguida = (otra: LineaDePdf) =>
    otra.paso !== null &&
    !otra.alLado &&
    otra !== lineas[i] &&
    otra.x < x + tam &&
    otra.fin > desde &&
    Math.abs(otra.y - y) < 1.5 * tam;
  return Math.abs(y - fila.arriba) < 0.2 * tam && !lineas.some(vaSeguida);
};

/** Debajo de una fila con dos órdenes, cada una empieza justo donde las de encima, aunque siga en otro renglón. */
const vaEnSuColumna = (deEncima: Fila | undefined, { celdas, arriba }: Fila, { x, y, tam }: LineaDePdf): boolean =>
  deEncima?.celdas.length === 2 &&
  celdas.length === 1 &&
  Math.abs(y - arriba) < 0.1 * tam &&
  deEncima.abajo - y < INTERLINEA * tam &&
  [celdas[0]!.x, x].every((principio, i) => Math.abs(deEncima.celdas[i]!.x - principio) < 0.05 * tam);

/** Otra celda de la última fila, que puede empezar más arriba si tiene más renglones y van centrados. */
function estaALaDerecha(filas: readonly Fila[], lineas: readonly LineaDePdf[], i: number): boolean {
  const { x, y, tam, paso } = lineas[i]!;
  const [anterior, fila] = [filas.at(-2), filas.at(-1)!];
  const deAntes = fila.celdas.at(-1)!.lineas;
  const hueco = sonDeOtraCelda(deAntes[0]!, lineas[i]!) ? 0 : 0.4 * tam;
  if (
    (paso !== null && !esUnNombre(lineas, i, fila) && !vaEnSuColumna(anterior, fila, lineas[i]!)) ||
    esCodigoLargo(deAntes) ||
    x < finDeLineas(deAntes.slice(-3)) + hueco
  ) {
    return false;
  }
  if (y < fila.abajo - 0.9 * tam) return false;
  if (y < fila.arriba + (deAntes.length > 1 ? 1.35 : 0.9) * tam) return true;
  if (Math.abs(centroDeLaCelda(lineas, i) - (fila.arriba + fila.abajo) / 2) < 0.7 * tam) return true;
  // Lo que está a la altura de la fila de antes empieza otra columna de la página.
  return fila.celdas.length > 1 && y < fila.arriba + 4.5 * tam && y < (anterior?.abajo ?? Infinity) - 0.5 * tam;
}

/** A qué altura queda el medio de lo que va seguido desde esta línea, una debajo de otra. */
function centroDeLaCelda(lineas: readonly LineaDePdf[], i: number): number {
  const { x, y, tam } = lineas[i]!;
  let abajo = y;
  for (let j = i + 1; j < lineas.length && j < i + RENGLONES_DE_CELDA; j++) {
    const { x: suX, y: suY, alLado } = lineas[j]!;
    if (alLado || Math.abs(suX - x) > tam || suY > abajo || abajo - suY > INTERLINEA * tam) break;
    abajo = suY;
  }
  return (y + abajo) / 2;
}

const RENGLONES_ENCIMA = 12;
/** En una columna estrecha y justificada, dos palabras pueden quedar muy lejos; pero no hay muchos renglones. */
const HUECO_ESTIRADO = 3;
const RENGLONES_ESTIRADOS = 5;
/** Los de los dos lados de la raya que podría haber entre dos columnas. */
const MARGENES = 1.5;

/** La primera celda puede tener más renglones que la segunda: los de encima parecían filas hasta llegar a ella. */
function recogerLoDeEncima(filas: Fila[], { x, y, tam, paso }: LineaDePdf): void {
  const fila = filas.at(-1)!;
  const [celda] = fila.celdas;
  if (x < celda!.fin || y < fila.abajo) return;
  const orden = filas.at(-2);
  if (orden && paso === null && Math.abs(orden.abajo - y) < 0.2 * tam && sigueLaOrden(orden, celda!)) {
    const [principio] = orden.celdas;
    celda!.lineas.unshift(...principio!.lineas);
    celda!.x = principio!.x;
    celda!.fin = Math.max(principio!.fin, celda!.fin);
    fila.arriba = orden.arriba;
    filas.splice(-2, 1);
    return;
  }
  const empiezaConUnaDeEllas = filas.slice(-RENGLONES_ESTIRADOS).some(({ arriba }) => Math.abs(arriba - y) < 0.1 * tam);
  for (let encima = filas.at(-2); encima && filas.length > 1; encima = filas.at(-2)) {
    // Si lo de al lado se pinta después y no está más abajo, lo que llega hasta ello es de una sola celda.
    const llegaAlBorde = x - encima.celdas.at(-1)!.fin < MARGENES * tam;
    const estaEstirada = empiezaConUnaDeEllas && encima.arriba < y + 0.1 * tam && llegaAlBorde;
    const esSuya =
      encima.celdas.every(({ lineas: [linea], x: suX }, i) => {
        // En una celda justificada, los huecos entre palabras parecen de columna.
        const hueco = suX - (encima.celdas[i - 1]?.fin ?? suX);
        return i === 0 || (estaEstirada ? hueco < HUECO_ESTIRADO * tam : hueco < tam && /^\p{Ll}/u.test(linea!.texto));
      }) &&
      !esCodigoLargo([...encima.celdas[0]!.lineas, ...celda!.lineas]) &&
      celda!.lineas.length < RENGLONES_ENCIMA &&
      estanEnColumna(encima.celdas[0]!, celda!, tam) &&
      encima.celdas.at(-1)!.fin < x &&
      encima.abajo - fila.arriba < INTERLINEA * tam &&
      encima.abajo - y < y - fila.abajo + 0.3 * tam;
    if (!esSuya) return;
    celda!.lineas.unshift(...encima.celdas.flatMap(({ lineas }) => lineas));
    celda!.fin = Math.max(celda!.fin, encima.celdas.at(-1)!.fin);
    fila.arriba = encima.arriba;
    filas.splice(-2, 1);
  }
}

/** Los renglones de una celda centrada no empiezan en el mismo sitio. */
const estanEnColumna = (una: Columna, otra: Columna, tam: number): boolean =>
  Math.abs(una.x - otra.x) < tam || Math.abs(una.x + una.fin - otra.x - otra.fin) < 0.2 * tam;

const faltaUnParentesis = (texto: string): boolean => texto.split("(").length > texto.split(")").length;

/** Lo que no cabe de una orden va debajo de ella, más adentro, y lo que la explica, a la altura de su principio. */
function sigueLaOrden({ celdas: [orden, otra], abajo }: Fila, { lineas: [linea] }: CeldaDePdf): boolean {
  const { x, y, tam } = linea!;
  const { texto, paso } = orden!.lineas.at(-1)!;
  const estaAMedias = faltaUnParentesis(texto) || (paso !== null && texto.endsWith(","));
  const esUnaFormula = !/^[\p{L}\\]{2}/u.test(texto);
  return !otra && estaAMedias && !esUnaFormula && x > orden!.x + 0.5 * tam && abajo - y < INTERLINEA * tam;
}

/** En un renglón justificado de una celda, el hueco de detrás de un punto parece de columna, pero acaba donde los de encima. */
function sigueElRenglon({ celdas }: Fila, lineas: readonly LineaDePdf[], i: number): boolean {
  const { texto, x, y, tam, alLado, celda } = lineas[i]!;
  const suyas = celdas.at(-1)!.lineas;
  const ultima = suyas.at(-1)!;
  const hueco = x - ultima.fin;
  return (
    alLado &&
    celda === undefined &&
    celdas.length > 1 &&
    Math.abs(ultima.y - y) < 0.1 * tam &&
    hueco > 0 &&
    hueco < HUECO_DE_FRASE * tam &&
    ((ES_UN_PUNTO.test(ultima.texto) && /\p{L}{2}/u.test(texto)) ||
      suyas.some((una) => {
        return una.y > y + 0.5 * tam && una.x < ultima.fin && Math.abs(una.fin - finDelRenglon(lineas, i)) < 0.1 * tam;
      }))
  );
}

function finDelRenglon(lineas: readonly LineaDePdf[], i: number): number {
  let ultima = i;
  while (lineas[ultima + 1]?.alLado) ultima += 1;
  return lineas[ultima]!.fin;
}

/** En una celda justificada, dos frases pueden quedar separadas como dos celdas, hasta que el renglón de debajo pasa por las dos. */
function sigueLaFraseDeLasDos({ celdas }: Fila, { texto, x, fin, y, tam, alLado, celda }: LineaDePdf): boolean {
  const [deAntes, ultima] = celdas.length > 2 ? celdas.slice(-2) : [];
  if (!deAntes || !ultima || alLado || celda !== undefined) return false;
  // «Valor | de» y, debajo, «ejemplo», que no llega hasta el «de»; o «December | 31st,» y, debajo, «2002».
  const acabaEnComa = /\S,$/.test(ultima.lineas[0]!.texto);
  const estaAMedias = acabaEnComa || FALTA_ALGO.test(` ${ultima.lineas[0]!.texto}`);
  if (!acabaEnComa && !/^\p{Ll}/u.test(texto)) return false;
  return (
    ultima.lineas.length === 1 &&
    ultima.x - deAntes.fin < (acabaEnComa ? 2.2 : 2) * tam &&
    Math.abs(x - deAntes.x) < 0.1 * tam &&
    (fin > ultima.x + tam || estaAMedias) &&
    ultima.lineas[0]!.y - y < INTERLINEA * tam
  );
}

/** En una fila con su nombre, una cifra debajo de otra no la continúa: es el total de su columna. */
const esOtraCifra = ({ celdas }: Fila, linea: LineaDePdf): boolean =>
  /^\p{L}/u.test(celdas[0]!.lineas[0]!.texto) &&
  [celdas.at(-1)!.lineas[0]!, linea].every(({ texto }) => ES_CIFRA.test(texto));

/** Dónde empieza lo que llevan al lado las que empiezan en cada sitio. */
function loQueTienenAlLado(lineas: readonly LineaDePdf[]): ReadonlyMap<number, number> {
  const sitios = new Map<number, number>();
  for (const [i, { x, alLado }] of lineas.entries()) {
    const anterior = Math.round(lineas[i - 1]?.x ?? x);
    if (alLado) sitios.set(anterior, Math.min(x, sitios.get(anterior) ?? Infinity));
  }
  return sitios;
}

/** Una orden que cabía al lado de la de encima no la sigue: es la de otra fila, que no lleva nada más. */
function esOtraOrden({ lineas }: CeldaDePdf, linea: LineaDePdf, alLado: ReadonlyMap<number, number>): boolean {
  const [deEncima, { texto, x, paso }] = [lineas.at(-1)!, linea];
  if (!paso || !deEncima.paso || Math.abs(x - deEncima.x) > 0.5 || !/^\w+ \w+$/.test(`${deEncima.texto} ${texto}`)) {
    return false;
  }
  return deEncima.fin + (texto.length + 2) * paso < (alLado.get(Math.round(x)) ?? 0);
}

/** «3. | El Terror» y, debajo de lo que dice, «a. | Robespierre»: lo que un punto lleva dentro no sigue su frase. */
function empiezaOtroPunto({ celdas }: Fila, lineas: readonly LineaDePdf[], i: number): boolean {
  const [{ texto, y, alLado }, suya] = [lineas[i]!, lineas[i + 1]];
  const numera = celdas.length === 2 && MARCA.test(celdas[0]!.lineas[0]!.texto) && MARCA.test(texto);
  return numera && !alLado && suya?.alLado === true && suya.y === y;
}

/** «posición | Dónde va.» y, debajo de lo que dice, «t | arriba»: las opciones que lleva dentro no siguen su frase. */
function empiezaOtraLista(celda: CeldaDePdf, lineas: readonly LineaDePdf[], i: number): boolean {
  const [{ x, fin, y, tam, alLado }, suya] = [lineas[i]!, lineas[i + 1]];
  if (alLado || !suya?.alLado || suya.y !== y || suya.x - fin < HUECO_DE_FRASE * tam) return false;
  // Un renglón muy estirado acaba donde los de encima.
  const estaEstirado = Math.abs(finDelRenglon(lineas, i) - celda.fin) < 0.1 * tam;
  return !estaEstirado && Math.abs(x - celda.x) < 0.1 * tam && /\p{L}[.:]$/u.test(celda.lineas.at(-1)!.texto);
}

type Sitio = Pick<Columna, "x">;

/** Si el renglón llega casi hasta el margen, es de un párrafo con huecos. */
const FINAL_CORTO = 5;
const RENGLONES_EN_EL_MARGEN = 4;

/** Con tabuladores, lo que no cabe en la última columna sigue debajo de la primera, o más afuera. */
function vuelveAlMargen(filas: readonly Fila[], lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [nombre, celda] = [filas.at(-1)!.celdas[0]!, filas.at(-1)!.celdas.at(-1)!];
  const linea = lineas[i]!;
  const { texto, x, fin, y, tam, paso, alLado, celda: suya } = linea;
  const deEncima = celda.lineas.at(-1)!;
  const vaSolo = !alLado && !lineas[i + 1]?.alLado && suya === undefined && paso === null;
  if (celda === nombre || !vaSolo || x > celda.x - tam || deEncima.y - y > INTERLINEA * tam) return false;
  const palabra = ((fin - x) * texto.split(" ", 1)[0]!.length) / texto.length;
  if (deEncima.fin + palabra + 0.3 * tam < margen) return false;
  const estaDebajo = (una: Sitio | undefined, suyo: Sitio) => una && Math.abs(una.x - suyo.x) < 0.1 * tam;
  const resto = lineas.slice(i, i + RENGLONES_EN_EL_MARGEN);
  const hasta = resto.findIndex((una, j) => !estaDebajo(una, { x }) || resto[j + 1]?.alLado);
  const suyos = hasta === -1 ? resto : resto.slice(0, hasta);
  // Con una sangría, empieza debajo de otra columna; pero si acaba el paréntesis de la última, no es de ella.
  const escrito = celda.lineas.map((una) => una.texto).join(" ");
  const cierra = suyos.some((_, j) => {
    return !faltaUnParentesis([escrito, ...suyos.slice(0, j + 1).map((una) => una.texto)].join(" "));
  });
  if (faltaUnParentesis(escrito) && cierra) return true;
  // «estabilizadores, | imágenes,» y, debajo, «intersecciones,»: si todas las celdas acaban en coma, son cosas de una lista.
  const sonCosasSueltas = [nombre.lineas.at(-1)!, deEncima, linea].every((una) => una.texto.endsWith(","));
  const sigueUnaFrase = /^\S+ \S+ .*[^.:;?!]$/.test(deEncima.texto) && /^\p{Ll}/u.test(texto) && !sonCosasSueltas;
  const esElFinal = celda.lineas.length === 1 && x < nombre.x + 0.1 * tam && fin < margen - FINAL_CORTO * tam;
  if (!sigueUnaFrase || !esElFinal) return false;
  // Detrás de dos términos igual de largos, lo que los define también empieza en el mismo sitio.
  const sonFila = (una: Columna | undefined, ultima: Columna | undefined) =>
    estaDebajo(una, nombre) && estaDebajo(ultima, celda) && Math.abs(una!.fin - nombre.fin) > 0.1 * tam;
  const [deAntes, [otroNombre, otraCelda]] = [filas.at(-2)?.celdas ?? [], lineas.slice(i + 1, i + 3)];
  return Boolean(sonFila(deAntes[0], deAntes.at(-1)) || (otraCelda?.alLado && sonFila(otroNombre, otraCelda)));
}

/** El renglón siguiente de la misma celda, y no lo que hay debajo de la tabla. */
function sigueLaCelda(fila: Fila, celda: CeldaDePdf, linea: LineaDePdf): boolean {
  const [deEncima, vecina] = [celda.lineas.at(-1)!, fila.celdas.at(-2)];
  // El primer renglón de un programa numerado no sigue una frase, ni lo que da una suma, lo que hay encima de su raya.
  if (!vecina || linea.celda !== deEncima.celda || linea.numero !== undefined || deEncima.seSuma) return false;
  const { texto, x, fin, y, tam } = linea;
  // Debajo de lo que dice un punto, el guion del que va dentro de él empieza otro.
  if (ES_UN_PUNTO.test(vecina.lineas[0]!.texto) && /^[–-]$/.test(texto)) return false;
  const debajo = deEncima.y - y;
  // LibreOffice pinta una fórmula en letra mucho menor, pero en el renglón que le toca. Bajo «4 Resultados» empieza otra cosa.
  const esTitulo = /^\d[\d.]*$/.test(vecina.lineas[0]!.texto);
  const salto = INTERLINEA * (tam < 0.7 * deEncima.tam && !esTitulo ? deEncima.tam : tam);
  const estaDebajo = debajo > 0 && debajo < salto && x > vecina.fin && x < celda.fin && fin > celda.x;
  // Una frase que empieza más afuera es del párrafo siguiente, si la columna no va centrada ni pegada a la derecha.
  const aLaPar = [fin - deEncima.fin, (x + fin - deEncima.x - deEncima.fin) / 2].some((lejos) => Math.abs(lejos) < tam);
  return estaDebajo && (aLaPar || x > celda.x - 0.5 * tam || !/^(?:\d{1,2}\. )?\p{Lu}/u.test(texto));
}

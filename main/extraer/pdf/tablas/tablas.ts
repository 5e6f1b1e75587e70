import { NUMERO_DE_FORMULA } from "../formulas/palabras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { LADOS } from "./celdasPegadas.ts";
import { leerPorColumnas } from "./columnasDeFormulas.ts";
import { comoTabla, type TablaDePdf } from "./comoTabla.ts";
import { llevaSoloLaDeEnMedio, sigueLaTabla } from "./dondeAcaba.ts";
import { subirExplicaciones } from "./explicacionDebajo.ts";
import { type Fila, leerFilas, MARCA } from "./filas.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { juntarFrases, seguidas, textoDe } from "./frases.ts";
import { repartirGrupos } from "./grupos.ts";
import { partirPorProgramas } from "./loQueSaleAlLado.ts";
import { buscarListasDeTerminos, conLoSuyoDebajo } from "./listasDeTerminos.ts";
import { separarLargos } from "./nombresLargos.ts";
import { SIGNO } from "./parecenTablas.ts";
import { lineasDentro, type Reja } from "./rejas.ts";

/** Más no caben en una página; un plano con miles de letreros no tiene que esperar a que se busque en él una tabla. */
const FILAS_DE_TABLA = 150;

/** Las líneas de la página en su orden, con las tablas ya separadas en sus celdas: las que llevan rayas, por ellas. */
export function separarTablas(lineas: readonly LineaDePdf[], rejas: readonly Reja[] = []): (LineaDePdf | TablaDePdf)[] {
  const [reja, ...demas] = rejas;
  if (!reja) return separarEsquemas(lineas);
  const dentro = new Set(lineasDentro(reja, lineas));
  const filas = filasConRayas(reja, [...dentro]);
  if (!filas || dentro.size === 0) return separarTablas(lineas, demas);
  const primera = lineas.findIndex((linea) => dentro.has(linea));
  const antes = lineas.slice(0, primera);
  const despues: LineaDePdf[] = [];
  for (let i = primera; i < lineas.length; i++) {
    const linea = lineas[i]!;
    if (dentro.has(linea)) continue;
    if (esSuTitulo(reja, linea, [lineas[i - 1], lineas[i + 1]])) {
      antes.splice(antes.findLastIndex(({ y }) => y > linea.y) + 1, 0, linea);
    } else despues.push(linea);
  }
  // «3.» y, a la derecha de lo que dice, la casilla de su nota, que se pinta en medio.
  const [marca, suyo] = [antes.at(-1), despues[0]];
  if (marca && suyo && MARCA.test(marca.texto) && suyo.x > marca.fin && Math.abs(marca.y - suyo.y) < 0.1 * suyo.tam) {
    despues.splice(0, 1, antes.pop()!, { ...suyo, alLado: true });
  }
  // Lo que va debajo de ella se pudo pintar antes.
  const encima = antes.findLastIndex(({ y }) => y > reja.arriba) + 1;
  const vaDebajo = antes.slice(encima).every(({ x, fin, y }) => y < reja.abajo && x < reja.fin && fin > reja.x);
  if (vaDebajo) despues.unshift(...antes.splice(encima));
  return [
    ...separarTablas(antes, demas),
    { filas: repartirGrupos(filas), conLaDeEncima: false },
    ...separarTablas(despues, demas),
  ];
}

/** Los recuadros de un esquema y los rótulos de un dibujo van en filas, y no por eso son una tabla. */
function separarEsquemas(lineas: readonly LineaDePdf[]): (LineaDePdf | TablaDePdf)[] {
  const trechos: LineaDePdf[][] = [];
  for (const linea of leerPorColumnas(lineas)) {
    const ultimo = trechos.at(-1);
    const estanJuntas =
      ultimo && dondeEsta(ultimo[0]!) === dondeEsta(linea) && ultimo.at(-1)!.tarjeta === linea.tarjeta;
    const sigue = linea.enSuCaja !== "empieza" && estanJuntas;
    if (sigue) ultimo.push(linea);
    else trechos.push([linea]);
  }
  return trechos.flatMap((suyas) => {
    const donde = dondeEsta(suyas[0]!);
    const sueltas = donde === "dibujo" ? juntarRenglones(suyas) : suyas;
    if (donde !== "texto" && !vanEnColumnas(suyas)) return sueltas;
    const separadas = separarSinRayas(suyas);
    return donde === "texto" || separadas.some((una) => "filas" in una) ? separadas : sueltas;
  });
}

/** Una tabla puede ir en un recuadro, como lo es una diapositiva, o en una nube; los rótulos de un dibujo no van tan juntos. */
function vanEnColumnas(lineas: readonly LineaDePdf[]): boolean {
  const deAlLado = lineas.filter(({ alLado }) => alLado);
  const tieneOtraDebajo = (una: LineaDePdf) =>
    deAlLado.some((otra) => otra.y !== una.y && LADOS.some((lado) => Math.abs(lado(otra) - lado(una)) < 0.1 * una.tam));
  const vanJuntas = lineas.every(({ y, tam }, i) => i === 0 || Math.abs(lineas[i - 1]!.y - y) < 2 * tam);
  return deAlLado.length > 2 && vanJuntas && deAlLado.every(tieneOtraDebajo);
}

const dondeEsta = ({ enSuCaja, enUnDibujo, alMargen }: LineaDePdf) =>
  enSuCaja ? "caja" : enUnDibujo ? "dibujo" : alMargen ? "margen" : "texto";

/** Un renglón suelto encima de una tabla, aunque se haya pintado detrás de ella. */
function esSuTitulo(reja: Reja, linea: LineaDePdf, vecinas: readonly (LineaDePdf | undefined)[]): boolean {
  const { texto, x, y, tam, paso } = linea;
  const estaEncima = y > reja.arriba && x > reja.x - tam && x < reja.fin;
  const estaSuelto = vecinas.every((vecina) => !vecina || Math.abs(vecina.y - y) > 2 * tam);
  return estaEncima && estaSuelto && paso === null && /\p{L}{3}/u.test(texto);
}

/** Un PDF no sabe que tiene tablas: lo son varias filas seguidas con cosas una al lado de otra, cada una debajo de la suya. */
function separarSinRayas(todas: readonly LineaDePdf[]): (LineaDePdf | TablaDePdf)[] {
  return partirPorProgramas(todas).flatMap(({ esPrograma, lineas }): readonly (LineaDePdf | TablaDePdf)[] =>
    esPrograma ? lineas : buscarTablas(lineas),
  );
}

function buscarTablas(lineas: readonly LineaDePdf[]): (LineaDePdf | TablaDePdf)[] {
  const comoEstaban = subirExplicaciones(separarLargos(lineas));
  const filas = juntarFrases(leerFilas([...comoEstaban.keys()]).flatMap(apartarDeSuTitulo));
  const esDeUnaLista = buscarListasDeTerminos(filas);
  const hayIndice = lineas.some(({ texto }) => DE_INDICE.test(texto));
  const separadas: (LineaDePdf | TablaDePdf)[] = [];
  for (let i = 0; i < filas.length;) {
    let hasta = i;
    while (hasta < Math.min(filas.length, i + FILAS_DE_TABLA) && sigueLaTabla(filas, hasta, i)) hasta += 1;
    const encima = separadas.at(-1);
    const suyas = filas.slice(i, hasta);
    const noLoEs =
      suyas.length < 2 ||
      suyas.some((fila) => tieneUnPrograma(fila) || esDeUnaLista(fila)) ||
      ((hayIndice || sonApartados(suyas)) && llevanASuPagina(suyas));
    const tabla = noLoEs ? null : comoTabla(suyas, encima);
    if (tabla?.conLaDeEncima) separadas.pop();
    if (tabla) separadas.push(tabla);
    else separadas.push(...juntarRenglones(lineasDeFila(filas[i]!, comoEstaban, esDeUnaLista(filas[i]!))));
    i = tabla ? hasta : i + 1;
  }
  return separadas;
}

/** En unos apuntes apretados, un párrafo empieza en el renglón de su título, que es mayor y va en negrita, y sigue debajo de él. */
function apartarDeSuTitulo(fila: Fila, i: number, filas: readonly Fila[]): readonly Fila[] {
  const [[titulo], [linea]] = [fila.celdas[0]!.lineas, fila.celdas[1]?.lineas ?? []];
  const debajo = filas[i + 1]?.celdas[0]!.lineas[0];
  const loEncabeza =
    linea &&
    titulo!.enNegrita &&
    titulo!.tam > 1.1 * linea.tam &&
    /\p{L}{3}/u.test(titulo!.texto) &&
    !linea.enNegrita &&
    linea.paso === null &&
    debajo?.tam === linea.tam &&
    debajo.x < titulo!.x + linea.tam;
  return loEncabeza ? [fila.celdas.slice(0, 1), fila.celdas.slice(1)].map((celdas) => ({ ...fila, celdas })) : [fila];
}

/** El de un programa, que puede llevar el número en su misma letra. */
const estaNumerado = ({ numero, texto, paso }: LineaDePdf): boolean =>
  numero !== undefined || (paso !== null && /^\d{1,3} {2}/.test(texto));

/** Al lado de sus renglones numerados va lo que sale de ellos. */
const tieneUnPrograma = ({ celdas }: Fila): boolean =>
  celdas.some(({ lineas }) => lineas.filter(estaNumerado).length > 1);

/** Las filas de la tabla con la que empieza una página, o la única que hay de ella. */
export function filasDeArriba(lineas: readonly LineaDePdf[]): readonly Fila[] {
  const filas = leerFilas([...subirExplicaciones(separarLargos(lineas)).keys()]);
  const hasta = filas.findIndex((_, i) => i === FILAS_DE_TABLA || !sigueLaTabla(filas, i, 0));
  return hasta === -1 ? filas : filas.slice(0, hasta);
}

/** Las últimas filas de una página, si son de una tabla. */
export function filasDeAbajo(lineas: readonly LineaDePdf[]): readonly Fila[] {
  const filas = leerFilas([...subirExplicaciones(separarLargos(lineas)).keys()]);
  return filas.slice(filas.findLastIndex(({ celdas }, i) => celdas.length < 2 && !llevaSoloLaDeEnMedio(filas, i)) + 1);
}

/** El título de un índice, o uno de sus renglones con puntos hasta la página. */
export const DE_INDICE =
  /^(?:índice(?: general)?|índex|contenidos?|continguts?|sumari[o]?|tabla de contenidos?|(?:table of )?contents)$| \.{4} \d{1,4}$/i;

/** Los capítulos de un índice van sin puntos, y sus páginas nunca van hacia atrás; las de antes del primero, en romanos. */
function llevanASuPagina(filas: readonly Fila[]): boolean {
  const paginas = filas.map(({ celdas }) => (celdas.length > 1 ? textoDe(celdas.at(-1)!) : ""));
  const enCifras = paginas.slice(paginas.findLastIndex((pagina) => /^[ivxlc]+$/i.test(pagina)) + 1);
  return (
    paginas.every((pagina) => /^(?:\d{1,4}|[ivxlc]+)$/i.test(pagina)) &&
    enCifras.every((pagina, i) => Number(pagina) >= Number(enCifras[i - 1] ?? 0))
  );
}

/** «10 Límites | 12» y «11 Licencia | 12», en negrita: el índice sigue en una página que ya no dice que lo sea. */
const sonApartados = (filas: readonly Fila[]): boolean =>
  filas.every(({ celdas: [apartado, pagina, otra] }, i) => {
    const numero = (fila: Fila) => Number.parseInt(textoDe(fila.celdas[0]!), 10);
    return (
      !otra &&
      /^\d+\.? \p{L}/u.test(textoDe(apartado!)) &&
      [apartado, pagina].every((celda) => celda?.lineas.every(({ enNegrita }) => enNegrita)) &&
      numero(filas[i]!) === numero(filas[0]!) + i
    );
  });

/**
 * Una orden con lo que hace escrito al lado no es un programa, aunque sea la única de su apartado. Unas cuantas al lado de
 * lo que sale de ellas, sí.
 */
function lineasDeFila(
  { celdas }: Fila,
  comoEstaban: ReadonlyMap<LineaDePdf, LineaDePdf>,
  esDeUnaLista: boolean,
): readonly LineaDePdf[] {
  const todas = celdas.flatMap(({ lineas }) => lineas);
  const antes = todas.map((linea) => comoEstaban.get(linea) ?? linea);
  if (antes.some((linea, i) => linea !== todas[i])) return antes;
  const debajo = esDeUnaLista ? conLoSuyoDebajo(todas) : null;
  if (debajo) return debajo;
  const [orden, ...demas] = celdas.map((celda) => celda.lineas);
  const alLado = demas.flat();
  const loExplican =
    alLado.length >= (orden!.length > 2 ? orden!.length : 1) &&
    alLado[0]!.y > orden!.at(-1)!.y - 0.5 * orden!.at(-1)!.tam && // lo que empieza más abajo no va a su lado
    alLado.every(({ paso }) => paso === null) &&
    !orden!.some(estaNumerado);
  return [...(loExplican ? orden!.map((linea) => ({ ...linea, paso: null })) : orden!), ...alLado];
}

/** Lo que llega a separar dos palabras de una frase, y lo que ocupa el valor de una opción en el margen, en letras. */
const LEJOS = 6;
const CORTO = 12;

const PREGUNTA = /^(\d{1,2})([.)]) .*\p{L}{2}/u;

/** «1. ¿Cuántos años tiene?» y, al lado, «2. ¿Dónde vive?»: cada una va en su renglón. */
function sonDosPreguntas(una: LineaDePdf, otra: LineaDePdf): boolean {
  const [[, numero, signo] = [], [, siguiente, suSigno] = []] = [una, otra].map(
    ({ texto }) => PREGUNTA.exec(texto) ?? [],
  );
  return signo !== undefined && signo === suSigno && Number(siguiente) === Number(numero) + 1;
}

/** Lo que no es una tabla vuelve a ser un renglón: «2.1   La célula». */
function juntarRenglones(lineas: readonly LineaDePdf[]): LineaDePdf[] {
  const juntas: LineaDePdf[] = [];
  // Cada uno en su recuadro, «3», «5» y «8» se entienden seguidos, y «1» y «Abrir el libro»; «G, B, D» y «G, C, D», no.
  const seConfunden = lineas.filter(({ texto }) => /\s/.test(texto)).length > 1;
  for (const [i, linea] of lineas.entries()) {
    const anterior = lineas[i - 1]?.cierraSuCaja && seConfunden ? undefined : juntas.at(-1);
    // En un renglón justificado, el hueco de delante de un «96» es como los demás.
    const huecos = [i - 1, i].map((cual) => (lineas[cual]?.x ?? 0) - (lineas[cual - 1]?.fin ?? Infinity));
    const estaEstirado =
      /\p{L}{2}/u.test(anterior?.texto ?? "") && Math.abs(huecos[0]! - huecos[1]!) < 0.05 * linea.tam;
    if (anterior && linea.alLado && sonDosPreguntas(anterior, linea)) juntas.push({ ...linea, alLado: false });
    else if (anterior && (linea.alLado || (SIGNO.test(anterior.texto) && linea.x > anterior.fin))) {
      juntas[juntas.length - 1] = {
        ...seguidas(anterior, linea),
        esDeIndice:
          linea.seSuma === true ||
          (!linea.paso && huecos[1]! > LEJOS * linea.tam && linea.fin - linea.x < CORTO * linea.tam) ||
          (!estaEstirado && [/^\d{1,4}$/, NUMERO_DE_FORMULA, /^= \S/].some((final) => final.test(linea.texto))),
      };
    } else juntas.push(linea);
  }
  return juntas;
}

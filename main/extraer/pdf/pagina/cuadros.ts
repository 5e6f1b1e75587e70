import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { acabaLaFrase, RENGLON_DE_TEXTO } from "../renglones/frase.ts";
import { ponerMarcos } from "./marcos.ts";
import { juntarRecuadros } from "./recuadrosPorPartes.ts";

/** TeX y Typst pintan en el orden en que se lee: lo que en una de sus páginas parece un hueco rellenado después no lo es. */
export const PINTA_SEGUIDO = /TeX|dvipdf|Typst/;

interface Cuadro {
  readonly lineas: readonly LineaDePdf[];
  readonly x: number;
  readonly fin: number;
  readonly arriba: number;
  readonly abajo: number;
  /** Es el título de una franja de lado a lado: lo de encima se lee antes, y lo de debajo, después. */
  readonly esFranja?: boolean;
}

/** Lo más que separa dos renglones de un mismo cuadro, en letras. */
const ENTRE_RENGLONES = 2;

/**
 * En un cartel o una ficha de Canva, cada cuadro de texto se pinta cuando se puso, y no donde se lee: van de arriba abajo y, los
 * que están a la misma altura, por columnas.
 */
export function ordenarCuadros(
  lineas: readonly LineaDePdf[],
  quePinta: string,
  esDiapositiva = false,
  cajas: readonly Raya[] = [],
): readonly LineaDePdf[] {
  if (PINTA_SEGUIDO.test(quePinta)) return lineas;
  if (quePinta === "Canva") return enSuOrden(cuadrosDe(lineas)).flatMap((cuadro) => cuadro.lineas);
  const { juntas, suRecuadro } = juntarRecuadros(lineas, cajas);
  const sueltos = cuadrosDe(ponerMarcos(juntas));
  const cuadros = conLoDeEncima(esDiapositiva ? verFranjas(sueltos, cajas) : sueltos, esDiapositiva, suRecuadro);
  return cuadros.flatMap((cuadro) => cuadro.lineas);
}

/** De lo que mide la página, lo que ocupa al menos una franja. */
const DE_LADO_A_LADO = 0.8;

function verFranjas(cuadros: readonly Cuadro[], cajas: readonly Raya[]): readonly Cuadro[] {
  const ancho = Math.max(...cuadros.map(({ fin }) => fin)) - Math.min(...cuadros.map(({ x }) => x));
  const largas = cajas.filter(({ x, fin }) => fin - x > DE_LADO_A_LADO * ancho);
  return cuadros.map((cuadro) => {
    const [linea, otra] = cuadro.lineas;
    const franja = largas.find(
      ({ abajo, arriba }) => cuadro.abajo > abajo - 1 && cuadro.arriba < arriba + 1 && arriba - abajo < 2 * linea!.tam,
    );
    return otra || !franja ? cuadro : { ...cuadro, x: franja.x, fin: franja.fin, esFranja: true };
  });
}

function cuadrosDe(lineas: readonly LineaDePdf[]): readonly Cuadro[] {
  const cuadros: LineaDePdf[][] = [];
  for (const linea of lineas) {
    const anterior = cuadros.at(-1)?.at(-1);
    if (anterior && (linea.alLado || vaDebajo(anterior, linea))) cuadros.at(-1)!.push(linea);
    else cuadros.push([linea]);
  }
  return cuadros.map(medir);
}

const medir = (lineas: readonly LineaDePdf[]): Cuadro => ({
  lineas,
  x: Math.min(...lineas.map(({ x }) => x)),
  fin: Math.max(...lineas.map(({ fin }) => fin)),
  arriba: Math.max(...lineas.map(({ y, tam }) => y + 0.7 * tam)),
  abajo: Math.min(...lineas.map(({ y, tam }) => y - 0.2 * tam)),
});

function vaDebajo(anterior: LineaDePdf, linea: LineaDePdf): boolean {
  const salto = anterior.y - linea.y;
  // Una figura puede partir una frase, que se lee entera.
  const sigue = linea.tam === anterior.tam && !acabaLaFrase(anterior) && /^\p{Ll}{2}/u.test(linea.texto);
  const estanCerca = salto >= 0 && (sigue || salto < ENTRE_RENGLONES * linea.tam);
  return estanCerca && linea.x < anterior.fin && linea.fin > anterior.x;
}

/**
 * Los demás programas también pintan en cualquier orden los cuadros de un folleto, o los títulos de una hoja: un texto se lee
 * detrás de lo que tiene encima en su columna. En una diapositiva también el número de un apartado o una palabra son un cuadro.
 */
function conLoDeEncima(
  sueltos: readonly Cuadro[],
  esDiapositiva: boolean,
  suRecuadro: ReadonlyMap<LineaDePdf, Raya>,
): readonly Cuadro[] {
  if (sueltos.length > CUADROS_DE_UNA_PAGINA) return sueltos;
  const cuadros = juntarSeguidos(sueltos, suRecuadro);
  const puestos = new Set<Cuadro>();
  // En un documento estropeado, dos pueden estar cada uno encima del otro.
  const vistos = new Set<Cuadro>();
  let subidos = 0;
  const estaPegado = (titulo: Cuadro, cuadro: Cuadro) =>
    estaEncima(titulo, cuadro) && !cuadros.some((otro) => estaEncima(titulo, otro) && estaEncima(otro, cuadro));
  const poner = (cuadro: Cuadro) => {
    vistos.add(cuadro);
    const espera = esDiapositiva || esTexto(cuadro);
    const encima = cuadros.filter((otro) =>
      espera ? estaEncima(otro, cuadro) : esSuTitulo(otro, cuadro) && estaPegado(otro, cuadro),
    );
    for (const otro of encima) {
      if (vistos.has(otro)) continue;
      subidos += esSuTitulo(otro, cuadro) ? 2 : 1;
      poner(otro);
    }
    puestos.add(cuadro);
  };
  for (const cuadro of bajarPie(cuadros)) if (!puestos.has(cuadro)) poner(cuadro);
  return subidos > Number(!esDiapositiva) ? [...puestos] : sueltos; // uno solo puede ser la cabecera
}

/** Lo que va debajo de todo lo demás se puede pintar lo primero, y no por eso se lee antes lo que tiene encima. */
function bajarPie(cuadros: readonly Cuadro[]): readonly Cuadro[] {
  const fondo = Math.min(...cuadros.map(({ abajo }) => abajo));
  const pie = cuadros.filter(({ arriba, lineas }) => arriba < fondo + ENTRE_RENGLONES * lineas[0]!.tam);
  const techo = Math.max(...pie.map(({ arriba }) => arriba));
  const resto = cuadros.filter((cuadro) => !pie.includes(cuadro));
  return resto.every(({ abajo }) => abajo > techo) ? [...resto, ...pie] : cuadros;
}

/** Van seguidas las celdas de una tabla, lo de un recuadro y, si no falta nada en medio, lo que se pinta de arriba abajo en una columna. */
function juntarSeguidos(cuadros: readonly Cuadro[], suRecuadro: ReadonlyMap<LineaDePdf, Raya>): readonly Cuadro[] {
  const juntos: Cuadro[] = [];
  for (const [i, cuadro] of cuadros.entries()) {
    const [anterior, loDeAntes] = [cuadros[i - 1], juntos.at(-1)];
    const esDeSuTabla = () =>
      [anterior!, cuadro].every(({ lineas }) => lineas[0]!.celda !== undefined) &&
      cuadro.arriba > loDeAntes!.abajo - ENTRE_RENGLONES * cuadro.lineas[0]!.tam;
    const esDeSuRecuadro = () => {
      const suyo = suRecuadro.get(cuadro.lineas[0]!);
      return suyo !== undefined && suyo === suRecuadro.get(anterior!.lineas.at(-1)!);
    };
    const sigue = () =>
      estaEncima(anterior!, cuadro) && !cuadros.some((otro) => estaEncima(anterior!, otro) && estaEncima(otro, cuadro));
    const vanJuntos = () => esDeSuTabla() || esDeSuRecuadro() || sigue();
    if (anterior && !anterior.esFranja && !cuadro.esFranja && vanJuntos()) {
      juntos.push(medir([...juntos.pop()!.lineas, ...cuadro.lineas]));
    } else juntos.push(cuadro);
  }
  return juntos;
}

/** Más son los rótulos de un dibujo. */
const CUADROS_DE_UNA_PAGINA = 300;

/** Lo que sigue una frase, quizá de la página de antes, no espera a que se lea la figura que tiene encima. */
const esTexto = ({ lineas }: Cuadro): boolean =>
  !/^\p{Ll}{2}/u.test(lineas[0]!.texto) &&
  lineas.some(
    ({ texto, paso }) => paso === null && texto.length > RENGLON_DE_TEXTO && /(?:\p{L}{2,}\P{L}+){4}\p{L}/u.test(texto),
  );

/** Lo más que un renglón se mete en la columna de al lado, en letras. */
const LO_QUE_SE_SALE = 12;

/** Un renglón que se sale de su columna no está debajo de los de la otra; el título de un bloque entero, sí. */
function estaEncima(uno: Cuadro, otro: Cuadro): boolean {
  const sePisan = Math.min(uno.fin, otro.fin) - Math.max(uno.x, otro.x);
  const estrecho = Math.min(uno.fin - uno.x, otro.fin - otro.x);
  const basta = Math.min(estrecho / (esSuTitulo(uno, otro) ? 4 : 2), LO_QUE_SE_SALE * otro.lineas[0]!.tam);
  return uno.abajo >= otro.arriba && sePisan > basta;
}

/** Las columnas de un periódico son muy estrechas, y su título puede ir encima de varias. */
const esSuTitulo = (uno: Cuadro, { lineas }: Cuadro): boolean =>
  uno.lineas[0]!.tam > 1.3 * lineas.at(-1)!.tam &&
  !/^\p{Ll}{2}/u.test(lineas[0]!.texto) &&
  /(?:\p{L}+,? ){8}/u.test(lineas.map(({ texto }) => texto).join(" "));

/** Se parten por donde quede un pasillo de lado a lado y, si no lo hay, por donde lo haya de arriba abajo. */
function enSuOrden(cuadros: readonly Cuadro[]): readonly Cuadro[] {
  const filas = partir(cuadros, ({ arriba, abajo }) => [-arriba, -abajo]);
  const partes = filas.length > 1 ? filas : partir(cuadros, ({ x, fin }) => [x, fin]);
  return partes.length > 1 ? partes.flatMap(enSuOrden) : cuadros;
}

function partir(cuadros: readonly Cuadro[], ladosDe: (cuadro: Cuadro) => readonly [number, number]): Cuadro[][] {
  const partes: Cuadro[][] = [];
  let hasta = -Infinity;
  for (const cuadro of cuadros.toSorted((uno, otro) => ladosDe(uno)[0] - ladosDe(otro)[0])) {
    const [desde, fin] = ladosDe(cuadro);
    if (desde >= hasta) partes.push([]);
    partes.at(-1)!.push(cuadro);
    hasta = Math.max(hasta, fin);
  }
  return partes;
}

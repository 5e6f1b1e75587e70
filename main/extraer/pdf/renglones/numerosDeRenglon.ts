import type { Pieza } from "../formulas/pieza.ts";
import type { LineaDePdf } from "./linea.ts";
import { letraDelTexto } from "./masFrecuente.ts";

/** Un texto para comentar los lleva de cinco en cinco; un artículo en revisión, en letra pequeña, todos. */
const DE_CINCO_EN_CINCO = 3;
const TODOS = 5;
/** Los de una lista, que van con lo suyo, no son tantos. */
const TODO_EL_PAPEL = 20;
const LARGO_DE_RENGLON = 30;
const CASI_TODO_EL_ANCHO = 0.9;
/** Con el texto y su traducción en páginas enfrentadas, los de la derecha llevan su letra: «5R». */
const NUMERO = /^\d{1,4}[A-Z]?$/;

/** Una página sin los números que cuentan sus renglones en el margen, que caerían en medio de las frases. */
export const quitarNumerosDeRenglon = (lineas: readonly LineaDePdf[]): readonly LineaDePdf[] =>
  quitarLosDeTitulos(quitarLosDelTexto(lineas), lineas);

function quitarLosDelTexto(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const partidas = lineas.map(separarNumero);
  const numeros = partidas.flatMap(({ numero }) => numero ?? []);
  const pegados = partidas.filter(({ numero, resto }) => numero && resto);
  if (numeros.length < 2 * pegados.length) return lineas;
  const texto = partidas.flatMap(({ resto }) => resto ?? []);
  const largas = texto.filter((linea) => linea.texto.length > LARGO_DE_RENGLON);
  const izquierda = Math.min(...largas.map(({ x }) => x));
  const derecha = Math.max(...largas.map(({ fin }) => fin));
  const alMargen = [numeros.filter(({ fin }) => fin < izquierda), numeros.filter(({ x }) => x > derecha)].find((unos) =>
    cuentanRenglones(unos, texto),
  );
  if (!alMargen) return lineas;
  const sobran = new Set([...alMargen, ...losDeOtraColumna(numeros, alMargen)]);
  const sinEllos = partidas.map(({ numero, resto }, i) => (numero && sobran.has(numero) ? resto : lineas[i]!));
  // Lo que iba al lado de un número, sin él, empieza su renglón.
  return sinEllos.flatMap((linea, i) => {
    const loEmpieza = linea?.alLado && i > 0 && !sinEllos[i - 1] && !lineas[i - 1]!.alLado;
    return linea ? (loEmpieza ? { ...linea, alLado: false } : linea) : [];
  });
}

/** El número del renglón de un título, junto a una letra tan grande, parecería suyo: está en la columna de los demás. */
function quitarLosDeTitulos(lineas: readonly LineaDePdf[], conNumeros: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const numeros = conNumeros.flatMap(({ piezas = [] }) => piezas.filter(({ texto }) => NUMERO.test(texto.trim())));
  if (numeros.length <= TODOS) return lineas;
  const cuerpo = letraDelTexto(lineas);
  const estaEnSuColumna = (pieza: Pieza) =>
    numeros.includes(pieza) &&
    numeros.filter(({ x, fin, tam }) => {
      return Math.min(Math.abs(x - pieza.x), Math.abs(fin - pieza.fin)) < 0.1 * tam && tam === pieza.tam;
    }).length > TODOS;
  // El de un renglón de programa, o el código de una letra en su celda, también son diminutos, pero no van en un título.
  return lineas.map((linea) =>
    linea.paso === null && linea.tam > 1.1 * cuerpo ? sinSuNumero(linea, estaEnSuColumna) : linea,
  );
}

/** Puede llevarlo delante o detrás. */
function sinSuNumero(linea: LineaDePdf, cuentaRenglones: (pieza: Pieza) => boolean): LineaDePdf {
  const { piezas = [], texto, tam } = linea;
  const [primera, ultima] = [piezas[0], piezas.at(-1)];
  if (!primera || !ultima || piezas.length < 2) return linea;
  const loEs = (pieza: Pieza) => pieza.tam < DIMINUTA * tam && cuentaRenglones(pieza);
  const [delante, detras] = [`${primera.texto.trim()} `, ` ${ultima.texto.trim()}`];
  if (texto.startsWith(delante) && loEs(primera)) {
    return { ...linea, texto: texto.slice(delante.length), x: piezas[1]!.x, piezas: piezas.slice(1) };
  }
  if (!texto.endsWith(detras) || !loEs(ultima)) return linea;
  return { ...linea, texto: texto.slice(0, -detras.length), fin: piezas.at(-2)!.fin, piezas: piezas.slice(0, -1) };
}

/** En un poema en dos columnas, el 5 de la primera va entre las dos. */
function losDeOtraColumna(numeros: readonly LineaDePdf[], alMargen: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const cuentas = alMargen.map(({ texto }) => Number(texto));
  const primera = Math.min(...cuentas);
  if (cuentas.length < 2 || !cuentas.every((cuenta) => cuenta % 5 === 0)) return [];
  const deAntes = numeros.filter(
    ({ texto, tam, fin }) => Number(texto) < primera && tam === alMargen[0]!.tam && fin < alMargen[0]!.x,
  );
  return deAntes.length === primera / 5 - 1 && deAntes.every(({ texto }) => Number(texto) % 5 === 0) ? deAntes : [];
}

/** El de un renglón corto, como el de un título, puede haberse pegado a él. */
function separarNumero(linea: LineaDePdf): { readonly numero?: LineaDePdf; readonly resto?: LineaDePdf } {
  // «Pregunta 1», «Pregunta 2»…: los de sus recuadros cuentan preguntas.
  if (linea.alMargen) return { resto: linea };
  if (NUMERO.test(linea.texto)) return { numero: linea };
  const [primera, segunda] = linea.piezas ?? [];
  const numero = primera?.texto.trim() ?? "";
  const loNumera = /^\d{1,4}$/.test(numero) && segunda?.y === primera!.y && linea.texto.startsWith(`${numero} `);
  if (!loNumera || linea.paso) return { resto: linea };
  return {
    numero: { ...linea, ...primera, texto: numero },
    resto: { ...linea, texto: linea.texto.slice(numero.length + 1), x: segunda.x, piezas: linea.piezas!.slice(1) },
  };
}

/** La de los números de LaTeX es mucho menor que la del texto. */
const DIMINUTA = 0.6;

/** En un texto de diez renglones sólo van el 5 y el 10: el 5 está al lado del quinto, en letra menor. */
function cuentaDesdeElPrimero(numeros: readonly LineaDePdf[], texto: readonly LineaDePdf[]): boolean {
  const cinco = numeros.find((linea) => linea.texto === "5");
  const quinto = texto.findIndex(({ y, tam }) => cinco && cinco.tam < 0.85 * tam && Math.abs(y - cinco.y) < 0.2 * tam);
  if (quinto < 4 || numeros.some((linea) => !/^(?:5|10)$/.test(linea.texto))) return false;
  const salto = texto[quinto - 1]!.y - texto[quinto]!.y;
  const vanSeguidos = (i: number) => Math.abs(texto[i - 1]!.y - texto[i]!.y - salto) < 0.1 * salto;
  const empiezaAhi = quinto === 4 || !vanSeguidos(quinto - 4) || cinco!.tam < DIMINUTA * texto[quinto]!.tam;
  return [quinto - 3, quinto - 2, quinto - 1].every(vanSeguidos) && empiezaAhi;
}

/** Si sólo van el 5 y el 10, entre uno y otro hay justo los que dicen. */
function hayCincoRenglones([cinco, diez]: readonly LineaDePdf[], texto: readonly LineaDePdf[]): boolean {
  const enMedio = texto.filter(({ y, tam }) => y < cinco!.y - 0.3 * tam && y > diez!.y - 0.3 * tam);
  return new Set(enMedio.map(({ y }) => Math.round(y))).size === 5;
}

/** Lo que hay a la altura de cada número. */
type AlLado = readonly (readonly LineaDePdf[])[];

function cuentanRenglones(numeros: readonly LineaDePdf[], texto: readonly LineaDePdf[]): boolean {
  if (cuentaDesdeElPrimero(numeros, texto)) return true;
  const deArribaAbajo = numeros.toSorted((a, b) => b.y - a.y);
  const cuentas = deArribaAbajo.map(({ texto }) => Number.parseInt(texto, 10));
  const saltos = new Set(cuentas.slice(1).map((cuenta, i) => cuenta - cuentas[i]!));
  const [salto] = saltos;
  if (saltos.size !== 1 || new Set(numeros.map(({ texto }) => texto.replace(/^\d+/, ""))).size !== 1) return false;
  const alLado = numeros.map(({ y, tam }) => texto.filter((linea) => Math.abs(linea.y - y) < tam));
  const tienenTexto = alLado.filter(({ length }) => length > 0).length / numeros.length >= 0.7;
  if (salto === 5) {
    const bastan = numeros.length >= DE_CINCO_EN_CINCO || hayCincoRenglones(deArribaAbajo, texto);
    return tienenTexto && bastan && cuentas.every((cuenta) => cuenta % 5 === 0);
  }
  if (salto !== 1 || numeros.length < TODOS) return false;
  return (tienenTexto && noSonDeEjercicios(numeros, alLado, texto)) || vanASuPaso(numeros, alLado);
}

/** Con la letra del texto, cada uno puede ser el de un ejercicio, y ninguno empieza en medio de una frase. */
function noSonDeEjercicios(numeros: readonly LineaDePdf[], alLado: AlLado, texto: readonly LineaDePdf[]): boolean {
  const enPequeno = numeros.every(
    ({ tam }, i) => alLado[i]!.length === 0 || alLado[i]!.some((linea) => tam < 0.8 * linea.tam),
  );
  if (enPequeno) return true;
  // En un índice, cada renglón acaba con su página.
  const derecha = Math.max(...texto.map(({ fin }) => fin));
  const enMedio = alLado.filter(([linea]) => {
    const anterior = linea && texto[texto.indexOf(linea) - 1];
    const sigue = anterior && /\p{L},?$/u.test(anterior.texto) && /^\p{Ll}{2}/u.test(linea.texto);
    return sigue && anterior.fin > CASI_TODO_EL_ANCHO * derecha;
  });
  return enMedio.length >= 2;
}

/** Los de un papel numerado de arriba abajo caen donde caen, y no a la altura de cada renglón. */
function vanASuPaso(numeros: readonly LineaDePdf[], alLado: AlLado): boolean {
  const aSuAltura = numeros.filter(({ y, tam }, i) => alLado[i]!.some((linea) => Math.abs(linea.y - y) < 0.1 * tam));
  return numeros.length >= TODO_EL_PAPEL && aSuAltura.length < 0.7 * numeros.length;
}

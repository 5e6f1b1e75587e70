import { escribirCombinatorio } from "../../exponentes.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { sustituir } from "./cambiarPiezas.ts";
import { esSuExponente } from "./deUnaRaya.ts";
import { enRenglones } from "./enFila.ts";
import { escribirFilas, HUECO_DE_COLUMNA } from "./filasDeMatriz.ts";
import { ponerLlavesDeSistema } from "./llaves.ts";
import { NUMERO_DE_FORMULA, PALABRA } from "./palabras.ts";
import { altoDe, letraDe, medioDe, PEQUENA, type Pieza, TUMBADA } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import { medidaDe } from "./signosConExtremos.ts";

const ABRE = /^ ?[([{|∣‖]$/;
/** Puede llevar ya su exponente. */
const CIERRA = /^[)\]}|∣‖](?:[_^].+)?$/;
const BARRA = /^ ?[|∣‖]/;
const VARIAS_PALABRAS = /(?<!\p{L})(?:\p{L}{2,} ){2}/u;
/** Una llave también abarca los párrafos de un impreso; la de una función a trozos va detrás de un «=». */
const FRASE_LARGA = /(?<!\p{L})(?:\p{L}{2,} ){7}/u;
const IMPLICA = /^[⇒⟹⇔⟺→]/u;
/** El texto de una página web es algo más pequeño que sus fórmulas, pero no tanto como un exponente. */
const DE_TEXTO = 0.8;
/** Lo menos que mide un paréntesis en el que caben dos filas, en letras. */
const DE_DOS_FILAS = 1.2;
/** Menos que esto no es otra fila, sino algo que no está justo a su altura. */
const ENTRE_FILAS = 0.85;

/**
 * Una matriz, un determinante o un sistema ocupan varios renglones en medio de uno solo. Se escriben seguidos, con sus
 * filas separadas por «;», y quedan en su sitio de la fórmula: «A = (1 2; 3 4)».
 */
export function juntarMatrices(
  piezas: readonly Pieza[],
  cuales: (pieza: Pieza) => boolean,
  dePie: readonly Raya[],
): readonly Pieza[] {
  // Primero las que van dentro de otra.
  const abren = piezas.filter((pieza) => ABRE.test(pieza.texto) && cuales(pieza)).toSorted((a, b) => b.x - a.x);
  let juntas = piezas;
  // Una barra que no es de la matriz de un paréntesis puede acabar en él: «(x | a; b)».
  for (const esSuelta of [false, true]) {
    for (const abre of abren.filter(({ texto }) => !esSuelta || BARRA.test(texto))) {
      if (!juntas.includes(abre)) continue;
      juntas = leerMatriz(juntas, abre, parejaDe(abre, juntas, esSuelta), cuales, dePie) ?? juntas;
    }
  }
  const cierran = piezas.filter((pieza) => pieza.texto === "}" && pieza.alto && !pieza.fija && cuales(pieza));
  const conPareja = new Set(cierran.length > 0 ? abren.map((abre) => parejaDe(abre, piezas)) : []);
  for (const cierra of cierran.filter((una) => juntas.includes(una) && !conPareja.has(una))) {
    const estaDentro = (pieza: Pieza) => pieza.fin < cierra.x && estaALaAlturaDe(cierra, pieza);
    juntas = leerSistema(ponerLlavesDeSistema(juntas, estaDentro), cierra, -1) ?? juntas;
  }
  return juntas;
}

function leerMatriz(
  piezas: readonly Pieza[],
  abre: Pieza,
  cierra: Pieza | undefined,
  cuales: (pieza: Pieza) => boolean,
  dePie: readonly Raya[],
): readonly Pieza[] | null {
  if (cierra && !cuales(cierra)) return null;
  if (!cierra) return abre.texto.trim() === "{" && !abre.fija ? leerSistema(piezas, abre, 1) : null;
  const dentro = piezas.filter(
    (pieza, i) =>
      pieza !== abre &&
      pieza !== cierra &&
      !TUMBADA.test(pieza.texto) && // la llave que la abarca va pegada a su última fila
      estaALaAlturaDe(abre, pieza) &&
      !esExponenteDeFuera(pieza, piezas[i - 1], abre) &&
      pieza.x + pieza.fin > 2 * abre.x &&
      pieza.x + pieza.fin < cierra.x + cierra.fin,
  );
  if (!cabenDosFilas(abre, cierra, dentro)) return null;
  const rayas = dePie.filter(({ x }) => x > abre.fin && x < cierra.x);
  const filas = conBarras(abre, dentro, rayas) ?? enFilasYDetras(abre, dentro);
  const hayLlaves = piezas.some(({ texto, x, fin }) => TUMBADA.test(texto) && x > abre.x && fin < cierra.fin);
  if (!sonDeMatriz(filas, dentro, hayLlaves)) return null;
  const anterior = piezas[piezas.indexOf(abre) - 1];
  const combinatorio =
    esCombinatorio(abre, filas) && !esUnaFuncion(anterior, abre)
      ? escribirCombinatorio(...(filas.map(escribirPiezas) as [string, string]))
      : null;
  if (!combinatorio) return escribirFilas(piezas, abre, filas, [abre.texto, cierra.texto], cierra, ...dentro);
  // «x C(n, k)» es un producto.
  const pegado = /[\p{L}\p{M}]$/u.test(anterior?.texto ?? "");
  return sustituir(piezas, abre, [cierra, ...dentro], (pegado ? " " : "") + combinatorio);
}

function cabenDosFilas(abre: Pieza, cierra: Pieza, dentro: readonly Pieza[]): boolean {
  const letra = Math.max(...dentro.map(({ tam }) => tam));
  // Los extremos de una integral también van uno encima de otro, y no son dos filas: «(x^2|_0^2)».
  const sonExtremos = !BARRA.test(cierra.texto) && BARRA.test(abre.texto) && letra < PEQUENA * abre.tam;
  return !sonExtremos && medidaDe(abre) >= DE_DOS_FILAS * letra && !llevaLimites(abre, dentro);
}

function sonDeMatriz(
  filas: readonly (readonly Pieza[])[],
  dentro: readonly Pieza[],
  hayLlavesTumbadas: boolean,
): boolean {
  // El exponente de una matriz que va entre paréntesis, «([a; b]^T [c; d])», va más alto que ella, pero no es otra fila.
  if (filas.some(([primera]) => dentro.some((otra) => otra.alto && esSuExponente(primera!, otra)))) return false;
  // La de un subíndice, «v_inicial», no es de un texto.
  const grande = PEQUENA * letraDe(dentro);
  if (filas.flat().some(({ texto, tam }) => PALABRA.test(texto) && tam > grande)) return false;
  // El rótulo de una llave, aunque quepa en el paréntesis, no es otra fila.
  return !hayLlavesTumbadas || !filas.some((fila) => fila.every(({ tam }) => tam < grande));
}

/**
 * LaTeX separa las dos filas de un número combinatorio como las partes de un quebrado, y las de un vector, como dos renglones, que
 * con otro interlineado pueden quedar igual de lejos, pero más abajo. En medio de un texto, sólo él va en pequeño y pegado a los
 * paréntesis.
 */
function esCombinatorio(abre: Pieza, [arriba, abajo, ...demas]: readonly (readonly Pieza[])[]): boolean {
  if (abre.texto.trim() !== "(" || !arriba || !abajo || demas.length > 0) return false;
  const [{ y, tam }, { y: suY }] = [arriba[0]!, abajo[0]!];
  const entreFilas = (y - suY) / tam;
  const baja = (medioDe(abre) - (y + suY) / 2) / tam;
  if (tam > PEQUENA * abre.tam) return Math.abs(entreFilas - 1.36) < 0.015 && Math.abs(baja - 0.255) < 0.008;
  const vaPegado = Math.min(arriba[0]!.x, abajo[0]!.x) - abre.fin < 0.1 * tam;
  return vaPegado && entreFilas > 1 && entreFilas < 1.2;
}

/** «P(n; k)» y «f(x; y)» llevan su nombre pegado al paréntesis; «x C(n, k)» es un producto. */
const esUnaFuncion = (nombre: Pieza | undefined, abre: Pieza): boolean =>
  nombre !== undefined &&
  /(?:\p{Lu}|(?<!\p{L})[fgh])$/u.test(nombre.texto) &&
  Math.abs(abre.x - nombre.fin) < 0.2 * nombre.tam &&
  Math.abs(abre.y - nombre.y) < 0.3 * nombre.tam;

/** El del renglón de debajo puede llegar a la altura del paréntesis, pero no su letra. */
const esExponenteDeFuera = (pieza: Pieza, letra: Pieza | undefined, signo: Pieza): boolean =>
  letra !== undefined &&
  pieza.tam < PEQUENA * letra.tam &&
  Math.abs(pieza.x - letra.fin) < 0.1 * letra.tam &&
  !estaALaAlturaDe(signo, letra);

/** La barra de «F(x)|_0^1» no abre un determinante, aunque más allá haya otra. */
function llevaLimites({ texto, fin, tam }: Pieza, dentro: readonly Pieza[]): boolean {
  const pegadas = BARRA.test(texto) ? dentro.filter(({ x }) => x < fin + 0.2 * tam) : [];
  return pegadas.length > 0 && pegadas.every((pieza) => pieza.tam < PEQUENA * letraDe(dentro));
}

/** La barra de una matriz ampliada es tan alta como ella, o una raya, y está en todas sus filas: «(1 2 | 3; 4 5 | 6)». */
function conBarras(
  abre: Pieza,
  dentro: readonly Pieza[],
  dePie: readonly Raya[],
): readonly (readonly Pieza[])[] | null {
  const barras = dentro.filter((pieza) => BARRA.test(pieza.texto) && medidaDe(pieza) > 0.8 * medidaDe(abre));
  const rayas = dePie.filter(({ arriba, abajo }) => estaALaAlturaDe(abre, { ...abre, y: (arriba + abajo) / 2 }));
  const sitios = new Set([...barras, ...rayas].map(({ x }) => Math.round(x)));
  if (sitios.size === 0) return null;
  return enFilas(dentro.filter((pieza) => !barras.includes(pieza))).map((fila) => {
    const { y, tam } = fila[0]!;
    const suyas = Array.from(sitios, (x) => ({ ...abre, texto: " | ", x, fin: x, y, tam, alto: undefined }));
    return [...fila, ...suyas].toSorted((una, otra) => una.x - otra.x);
  });
}

/** Lo que está a media altura detrás de dos filas va detrás de las dos: «[a; b; z]». */
function enFilasYDetras(abre: Pieza, dentro: readonly Pieza[]): readonly (readonly Pieza[])[] {
  const suyas = sinVecinas(abre, dentro, 1);
  const filas = suyas.length < dentro.length ? enFilas(suyas) : [];
  return filas.length === 2 ? [...filas, dentro.filter((pieza) => !suyas.includes(pieza))] : enFilas(dentro);
}

/** Un sistema puede llevar la llave a un solo lado: delante o detrás. */
function leerSistema(piezas: readonly Pieza[], llave: Pieza, lado: 1 | -1): readonly Pieza[] | null {
  const i = piezas.indexOf(llave);
  const aSuLado = lado === 1 ? piezas.slice(i + 1) : piezas.slice(0, i).toReversed();
  let borde = llave.fin;
  const hasta = aSuLado.findIndex((pieza, cual) => {
    // El «(0)» de «x(0)» va pegado a su letra.
    const esNumero = NUMERO_DE_FORMULA.test(pieza.texto) && pieza.x - (aSuLado[cual - 1]?.fin ?? 0) > pieza.tam;
    // Unas letras pequeñas que no cuelgan de nada son las de la gráfica de al lado.
    const esDeOtro = lado === 1 && pieza.tam < PEQUENA * llave.tam && pieza.x > borde + llave.tam;
    borde = Math.max(borde, pieza.fin);
    return (
      !estaALaAlturaDe(llave, pieza) ||
      lado * (pieza.x - llave.x) < 0 ||
      esNumero ||
      esDeOtro ||
      esOtroIgual(llave, pieza)
    );
  });
  const seguidas = hasta === -1 ? aSuLado : aSuLado.slice(0, hasta);
  const suyas = sinVecinas(llave, seguidas, lado);
  const igual = lado === 1 && /=\s*$/.test(piezas[i - 1]?.texto ?? "") ? piezas[i - 1] : undefined;
  const noEsSuyo = lado === -1 ? VARIAS_PALABRAS : FRASE_LARGA;
  if (!igual && suyas.some(({ texto }) => noEsSuyo.test(texto))) return null;
  const juntas = escribirFilas(piezas, llave, conSuCondicion(enFilas(suyas)), ["{", "}"]);
  // De una llave hecha a trozos no se sabe bien dónde está su medio, y parecería un subíndice del igual.
  if (!igual || !juntas || Math.abs(igual.y - llave.y) > 0.5 * igual.tam) return juntas;
  return juntas.map((pieza, j) => (juntas[j - 1] === igual ? { ...pieza, y: igual.y } : pieza));
}

/** Si lo que vale la función es muy largo, su «si x > 0» baja de renglón, pero va más allá de donde acaba. */
const conSuCondicion = (filas: readonly (readonly Pieza[])[]): readonly (readonly Pieza[])[] =>
  filas.reduce<readonly (readonly Pieza[])[]>((juntas, fila) => {
    const anterior = juntas.at(-1);
    const baja = /^ ?(?:si|if|para|for)(?!\S)/.test(fila[0]!.texto) && anterior?.every(({ fin }) => fin < fila[0]!.x);
    return baja ? juntas.with(-1, [...anterior!, ...fila]) : [...juntas, fila];
  }, []);

/** El de al lado, que ya se ha leído, es igual de alto; uno que va en una fila, más bajo. */
function esOtroIgual(llave: Pieza, { texto, alto }: Pieza): boolean {
  const { arriba, abajo } = altoDe(llave);
  return (
    /^ ?\{.*;.*\}$/.test(texto) &&
    alto !== undefined &&
    Math.max(Math.abs(alto.arriba - arriba), Math.abs(alto.abajo - abajo)) < 0.1 * (arriba - abajo)
  );
}

/** El subíndice de la última fila puede colgar algo más que el signo. */
export const estaALaAlturaDe = (signo: Pieza, { y, tam }: Pieza): boolean => {
  const { arriba, abajo } = altoDe(signo);
  const cuelga = tam < PEQUENA * signo.tam ? 0.6 : 0.25;
  return y + cuelga * tam > abajo && y + 0.35 * tam < arriba;
};

const estaAlPie = (pieza: Pieza, letra: Pieza): boolean =>
  pieza.tam < PEQUENA * letra.tam && pieza.y < letra.y && pieza.y > letra.y - 0.4 * letra.tam;

/**
 * Lo que va al otro lado de un sistema está por en medio de sus filas, más allá de ellas y separado. Los exponentes y los
 * subíndices de unas y otro no cuentan: están a la altura que no es la suya.
 */
function sinVecinas(llave: Pieza, piezas: readonly Pieza[], lado: 1 | -1): readonly Pieza[] {
  const estaEnMedio = ({ y }: Pieza) => Math.abs(y - llave.y) < 0.3 * llave.tam;
  const [desde, hasta] = lado === 1 ? (["x", "fin"] as const) : (["fin", "x"] as const);
  const grandes = piezas.filter(({ tam }) => tam > DE_TEXTO * letraDe(piezas));
  const borde = Math.max(...grandes.filter((pieza) => !estaEnMedio(pieza)).map((pieza) => lado * pieza[hasta]));
  // LaTeX pinta las filas y luego la frase que sigue, que puede ir pegada a la más larga: «si x < 2, calcula».
  const ultima = Math.max(...grandes.filter((pieza) => !estaEnMedio(pieza)).map(({ orden = Infinity }) => orden));
  const vaDespues = ({ texto, orden = 0 }: Pieza) =>
    lado === 1 && orden > ultima && /^(?:[,.;:]|\p{L}{2})/u.test(texto);
  let fin = lado * llave[hasta];
  const enMedio = grandes.filter(estaEnMedio).toSorted((a, b) => lado * (a[desde] - b[desde]));
  const vecina = enMedio.find((pieza, i) => {
    const hueco = lado * pieza[desde] - fin;
    // Detrás de una letra puede ir su subíndice.
    const suyas = piezas.filter(
      (otra) => Math.abs(otra[desde] - pieza[hasta]) < 0.2 * pieza.tam && estaAlPie(otra, pieza),
    );
    fin = Math.max(fin, ...[pieza, ...suyas].map((una) => lado * una[hasta]));
    return (
      lado * pieza[desde] > borde &&
      (i === 0 || hueco > HUECO_DE_COLUMNA * pieza.tam || IMPLICA.test(pieza.texto) || vaDespues(pieza))
    );
  });
  return vecina ? piezas.filter((pieza) => lado * (pieza[desde] - vecina[desde]) < 0) : piezas;
}

/** El que la cierra mide lo mismo y está a su altura. */
function parejaDe(abre: Pieza, piezas: readonly Pieza[], esSuelta = false): Pieza | undefined {
  const [suyo, alto] = [altoDe(abre), medidaDe(abre)];
  const esBarra = BARRA.test(abre.texto);
  return piezas
    .filter((pieza) => {
      const vaDetras = pieza.x > abre.x + 0.1 * abre.tam;
      if (!vaDetras || !CIERRA.test(pieza.texto) || (!esSuelta && BARRA.test(pieza.texto) !== esBarra)) return false;
      const { arriba, abajo } = altoDe(pieza);
      const sobra = [arriba - suyo.arriba, suyo.abajo - abajo];
      return sobra.every((cuanto) => cuanto > -0.1 * alto && cuanto < 0.4 * alto);
    })
    .toSorted((a, b) => a.x - b.x)[0];
}

/** Ninguna si están más juntas que dos renglones. */
function enFilas(piezas: readonly Pieza[]): readonly (readonly Pieza[])[] {
  const filas = enRenglones(piezas);
  const alturas = filas.map(([primera]) => primera!.y);
  return alturas.some((y, i) => i > 0 && alturas[i - 1]! - y < ENTRE_FILAS * letraDe(piezas)) ? [] : filas;
}

/**
 * Los puntos suspensivos de una columna o de la diagonal son tres, cada uno más abajo. Con letra grande, dos de la
 * diagonal pueden venir en el mismo trozo.
 */
export function juntarPuntos(piezas: readonly Pieza[]): readonly Pieza[] {
  const bajan = (grupo: readonly Pieza[]) =>
    grupo.length > 1 &&
    grupo.slice(1).every(({ y }, i) => grupo[i]!.y - y > 1 && grupo[i]!.y - y < 0.6 * grupo[i]!.tam);
  const juntas: Pieza[] = [];
  for (let i = 0; i < piezas.length;) {
    const grupo = [2, 3]
      .map((cuantas) => piezas.slice(i, i + cuantas))
      .find((trozos) => /^(\.\s*){3}$/.test(trozos.map(({ texto }) => texto).join("")) && bajan(trozos));
    const [primero, segundo] = grupo ?? [piezas[i]!];
    const ultimo = grupo?.at(-1);
    juntas.push(
      ultimo ? { ...primero!, texto: ultimo.x - primero!.x < 1 ? "⋮" : "⋱", fin: ultimo.fin, y: segundo!.y } : primero!,
    );
    i += grupo?.length ?? 1;
  }
  return juntas;
}

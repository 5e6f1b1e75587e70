import { situarEnSuTrozo } from "./celdasPegadas.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";
import { type Columna, ES_CIFRA, sePisan } from "./filas.ts";
import { type Banda, enColumna, entre, escritoEn, type Renglon, type Tramo } from "./renglonesDeTabla.ts";

/** Donde acaban los renglones de una columna justificada que siguen en el de debajo: todos en el mismo sitio. */
export function bordeDe(columna: Columna, renglones: readonly Renglon[]): number | undefined {
  const escritos = renglones.map((renglon) => escritoEn(renglon, columna));
  const borde = Math.max(...escritos.map((uno) => (/\S\s+\S/.test(uno?.texto ?? "") ? uno!.fin : 0)));
  const estirados = escritos.flatMap((uno, i) => (uno && llegaA(uno, borde) ? [{ uno, sigue: escritos[i + 1] }] : []));
  // «V:740, I:841» y «V:856, I:997» miden lo mismo sin que nadie los estire.
  const distintos = new Set(estirados.map(({ uno }) => uno.texto.replace(/\S/g, "0")));
  return distintos.size > 1 && estirados.every(({ sigue }) => sigue) ? borde : undefined;
}

const llegaA = ({ fin }: Tramo, borde: number) => Math.abs(fin - borde) < 0.05;

/** Si el renglón que llega al borde de una columna acaba a medias, o al de debajo le falta algo de lo que él lleva. */
export function puedeSeguir(columna: Columna, renglones: readonly Renglon[]): boolean {
  const escritos = renglones.map((renglon) => escritoEn(renglon, columna));
  const borde = Math.max(...escritos.map((uno) => uno?.fin ?? 0));
  return escritos.some(
    (uno, i) =>
      uno &&
      borde - uno.fin < 0.5 &&
      escritos[i + 1] &&
      (A_MEDIAS.test(uno.texto) || (renglones[i + 1]!.tramos.length === 1 && renglones[i]!.tramos.length > 1)),
  );
}

/** La «a» suelta del final puede ser la llamada a una nota. */
const faltaAlgo = (texto: string): boolean => FALTA_ALGO.test(texto.trimEnd()) && !/ \S\s*$/.test(texto);

/** «contami-» y, debajo, «na apenas», o «17 de julio de» y «1936». */
export const parteFrases = (columna: Columna, renglones: readonly Renglon[]): boolean =>
  renglones.some((_, i) => quedaAMedias(columna, renglones, i));

function quedaAMedias(columna: Columna, renglones: readonly Renglon[], i: number): boolean {
  const [uno, sigue] = [renglones[i], renglones[i + 1]].map((otro) => otro && escritoEn(otro, columna)?.texto);
  return (/\p{Ll}{2}-\s*$/u.test(uno ?? "") && /^\p{Ll}/u.test(sigue ?? "")) || faltaAlgo(uno ?? "");
}

/** «notice | darse cuenta de», entre muchas filas: si siguiera debajo, a algún renglón le faltaría una celda. */
const A_MEDIAS_POR_SU_CUENTA = 1 / 8;

/** «depender de» y, debajo, «soñar con»: en una lista de palabras, todas en minúscula, a ninguna le falta lo que sigue. */
function sonPalabras(columna: Columna, renglones: readonly Renglon[]): boolean {
  const escritos = renglones.map((renglon) => escritoEn(renglon, columna)?.texto.trim() ?? "");
  return escritos.every((texto) => /^\p{Ll}/u.test(texto) && texto.split(/\s+/).length < 4 && !texto.endsWith("-"));
}

/** Nada si no se sabe dónde empieza cada fila. */
export function leerFilas({ renglones, ...sitio }: Banda, huecos: readonly Columna[]): Banda[] | null {
  const columnas = huecos.map((columna) => ({ ...columna, borde: bordeDe(columna, renglones) }));
  // Sin celdas justificadas ni huecos, cada renglón es una fila, con lo que sus quebrados llevan encima y debajo.
  const enteras = juntarMontados(renglones);
  const conFrases = columnas.filter((una) => !sonPalabras(una, renglones));
  const estanEnteras =
    enteras.length > 2 &&
    renglones.filter((_, i) => conFrases.some((una) => quedaAMedias(una, renglones, i))).length <=
      A_MEDIAS_POR_SU_CUENTA * enteras.length &&
    columnas.every((una) => !una.borde && enteras.every((fila) => fila.some((uno) => enColumna(uno, una).length > 0)));
  const filas = estanEnteras
    ? enteras
    : (separarPorSaltos(renglones, columnas) ??
      separarPorNombres(renglones, columnas) ??
      separarPorLoQueSigue(renglones, columnas));
  return filas && comoBandas(filas, sitio);
}

export const comoBandas = (filas: readonly (readonly Renglon[])[], sitio: Omit<Banda, "renglones">): Banda[] =>
  filas.map((suyos, i) => ({
    ...sitio,
    renglones: suyos,
    arriba: i === 0 ? sitio.arriba : entre(filas[i - 1]!.at(-1)!, suyos[0]!),
    abajo: filas[i + 1] ? entre(suyos.at(-1)!, filas[i + 1]![0]!) : sitio.abajo,
  }));

/** Cada renglón que lleva algo en una de esas columnas, en las que no se parte ninguno, empieza una fila si no van centradas. */
export function filasPorColumnas({ renglones, ...sitio }: Banda, columnas: readonly Columna[]): Banda[] | null {
  const filas: Renglon[][] = [];
  for (const suyos of juntarMontados(renglones)) {
    const empieza =
      suyos.some((renglon) => columnas.some((una) => enColumna(renglon, una).length > 0)) ||
      llevaSusCifras(filas.at(-1)?.at(-1), suyos[0]!);
    if (empieza) filas.push(suyos);
    else if (filas[0]) filas.at(-1)!.push(...suyos);
    else return null;
  }
  return comoBandas(filas, sitio);
}

/** «Eslovenia | 1,4 | 1,9» y, debajo, «Asistencia | | 0,87»: una cifra con su nombre, debajo de otra, es de otra fila. */
function llevaSusCifras(encima: Renglon | undefined, { tramos: [nombre, ...cifras] }: Renglon): boolean {
  const esCifra = ({ texto }: Tramo) => ES_CIFRA.test(texto.trim());
  return (
    /^\s*\p{Lu}/u.test(nombre!.texto) &&
    cifras[0] !== undefined &&
    cifras.every((cifra) => esCifra(cifra) && encima?.tramos.some((otra) => esCifra(otra) && sePisan(otra, cifra)))
  );
}

/** Dos renglones de texto no van tan juntos como un numerador y su fórmula. */
function juntarMontados(renglones: readonly Renglon[]): Renglon[][] {
  const filas: Renglon[][] = [];
  for (const [i, renglon] of renglones.entries()) {
    const encima = renglones[i - 1];
    if (encima && encima.y - renglon.y < 0.9 * renglon.tam) filas.at(-1)!.push(renglon);
    else filas.push([renglon]);
  }
  return filas;
}

/**
 * «SPSS | Menús | Alcance» y, debajo, « | y sintaxis | moderado»: cada nombre empieza una fila si lo de los renglones que no lo
 * llevan sigue frases, no cabía en el de encima y se va acabando.
 */
function separarPorNombres(renglones: readonly Renglon[], columnas: readonly Columna[]): Renglon[][] | null {
  const [deNombres, ...otras] = columnas;
  const filas: Renglon[][] = [];
  for (const renglon of renglones) {
    const llevaNombre = escritoEn(renglon, deNombres!) !== undefined;
    // «Entorno | Editor» y, debajo, «Integrado | de texto»: el nombre también puede seguir.
    const estaEntero = columnas.every((una) => /^\s*(?!\p{Ll})\S/u.test(escritoEn(renglon, una)?.texto ?? ""));
    if (llevaNombre ? !estaEntero : !filas[0]) return null;
    if (llevaNombre) filas.push([renglon]);
    else filas.at(-1)!.push(renglon);
  }
  const seAcaban = filas.every((fila) => fila.length === 1 || otras.some((una) => !escritoEn(fila.at(-1)!, una)));
  const debajo = filas.flatMap((fila) =>
    fila.slice(1).flatMap((renglon, i) =>
      otras.flatMap((columna) => {
        const [primero, encima, suyo] = [fila[0]!, fila[i]!, renglon].map((uno) => escritoEn(uno, columna));
        return suyo ? [{ primero, suyo, cabe: !encima || cabia(suyo, encima, columna) }] : [];
      }),
    ),
  );
  const siguenFrases = debajo.filter(
    ({ primero, suyo }) => /^\s*\p{Lu}/u.test(primero?.texto ?? "") && EN_MINUSCULA.test(suyo.texto),
  );
  return filas.length > 1 && seAcaban && siguenFrases.length > 1 && !debajo.some(({ cabe }) => cabe) ? filas : null;
}

/** Cada renglón que no sigue lo de encima empieza una fila. */
function separarPorLoQueSigue(renglones: readonly Renglon[], columnas: readonly ConBorde[]): Renglon[][] | null {
  const filas: Renglon[][] = [];
  for (const renglon of renglones) {
    const encima = filas.at(-1);
    if (!encima && enColumna(renglon, columnas[0]!).length === 0) return null;
    const esDeLaDeEncima = encima ? sigue(encima, renglon, columnas) : false;
    if (esDeLaDeEncima === null) return null;
    if (esDeLaDeEncima) encima!.push(renglon);
    else filas.push([renglon]);
  }
  return filas;
}

/** Los navegadores ponen cada renglón en un píxel entero: unos saltos son de 15,75 y otros de 16,5. */
const PIXEL = 0.75;
const vaEnPixeles = (salto: number): boolean => Math.abs(salto / PIXEL - Math.round(salto / PIXEL)) < 0.02;

/**
 * Si entre dos filas se baja más que entre dos renglones de la misma, eso las separa: en el primero está todo lo que lleva
 * la fila, y en el último ya falta algo, o nada de lo que lleva cabía en el de encima.
 */
function separarPorSaltos(renglones: readonly Renglon[], columnas: readonly Columna[]): Renglon[][] | null {
  const saltos = renglones.slice(1).map(({ y }, i) => renglones[i]!.y - y);
  const corto = Math.min(...saltos);
  const holgura = saltos.every(vaEnPixeles) ? 1.1 * PIXEL : 0;
  const filas: Renglon[][] = [];
  for (const [i, renglon] of renglones.entries()) {
    if (i > 0 && saltos[i - 1]! < corto + Math.max(holgura, 0.05 * renglon.tam)) filas.at(-1)!.push(renglon);
    else filas.push([renglon]);
  }
  const escritasEn = (renglon: Renglon) => columnas.filter((una) => enColumna(renglon, una).length > 0);
  const [deNombres] = columnas;
  // «MRU» y, debajo, «MRUA», que cabía a su lado: lo que más baja es una fila con un quebrado.
  const hayOtroNombre = (renglon: Renglon, i: number, suyos: readonly Renglon[]) => {
    const [encima, nombre] = [suyos[i - 1], renglon].map((uno) => uno && escritoEn(uno, deNombres!));
    return encima && nombre && /^\p{Lu}/u.test(nombre.texto) && cabia(nombre, encima, deNombres!);
  };
  if (filas.some((suyos) => suyos.some(hayOtroNombre) || llevaOtrosDatos(suyos, columnas))) return null;
  const estanClaras = filas.every(([primero, ...demas]) => {
    const deArriba = escritasEn(primero!);
    const deAbajo = demas.map(escritasEn);
    return (
      deArriba[0] === deNombres &&
      deAbajo.every((suyas) => suyas.every((una) => deArriba.includes(una))) &&
      (deAbajo.at(-1)?.length ?? 0) < deArriba.length
    );
  });
  // Una sola celda escrita, y sin el nombre, es lo que falta de la fila de encima; la primera, de una de la otra página.
  const estanEnteras = filas.slice(1).every(([primero]) => {
    const deArriba = escritasEn(primero!);
    return deArriba[0] === deNombres || deArriba.length > 1;
  });
  const nadaCabia = filas.every((suyos) =>
    suyos.slice(1).every((renglon, i) =>
      escritasEn(renglon).every((una) => {
        const encima = escritoEn(suyos[i]!, una);
        return encima && !cabia(escritoEn(renglon, una)!, encima, sinMargen(una, renglones));
      }),
    ),
  );
  // Bajo un nombre de dos renglones queda menos sitio, pero la fila de debajo empieza más a la izquierda que el segundo.
  const vanSeparadas = filas.slice(1).every(([primero], i) => {
    const encima = filas[i]!.at(-1)!;
    const sobresale = filas[i]![1] && encima.tramos[0]!.x - primero!.tramos[0]!.x > 0.1 * primero!.tam;
    return sobresale || encima.y - primero!.y > corto + 0.2 * renglones[0]!.tam;
  });
  return (estanClaras || (estanEnteras && nadaCabia)) && vanSeparadas && filas.length > 1 ? filas : null;
}

/** «4.0 | 0.01 | 46638» y, debajo, «0.10 | 8173»: el aire separa grupos de filas, y cada una lleva sus cifras. */
const llevaOtrosDatos = (renglones: readonly Renglon[], columnas: readonly Columna[]): boolean =>
  renglones.slice(1).some((renglon, i) => {
    const conCifras = columnas.filter((una) =>
      [renglones[i]!, renglon].every((uno) => ES_CIFRA.test(escritoEn(uno, una)?.texto.trim() ?? "")),
    );
    return conCifras.length > 1;
  });

/** Lo que deja delante de su texto también lo deja detrás. */
function sinMargen(columna: Columna, renglones: readonly Renglon[]): Columna {
  const margen = Math.min(...renglones.map((renglon) => escritoEn(renglon, columna)?.x ?? Infinity)) - columna.x;
  return { ...columna, fin: columna.fin - Math.max(0, margen) };
}

/** «fasta36/», «Noto Serif,», «pos1-» o «Tasa (por»: lo que sigue está en el renglón de debajo. */
export const A_MEDIAS = /(?:(?:[\p{Ll}\d]-|[\p{L}\d][,/])\s*|\([^()]*)$/u;

/** Una palabra, y no la letra de una fórmula: «o (Ecuación 2)». */
export const EN_MINUSCULA = /^\p{Ll}(?:\p{L}|,? \p{L})/u;

/** «≥ 4 mg/dL, o inicio» y, debajo, «de diálisis». */
const NADA_EMPIEZA_ASI = /^(?:del?|al|en|con|por|para|que|[yo]|of|and|or|from) \p{L}{2}/u;

/** «num.snps» y, debajo, «M.flagged»: el nombre de una función o de una variable, entero. */
const IDENTIFICADOR = /^\s*\p{L}[\p{L}\d]*(?:[._-][\p{L}\d]+)+\s*$/u;

interface ConBorde extends Columna {
  readonly borde: number | undefined;
}

const numeroDe = (tramo: Tramo | undefined) => Number(/^\s*(\d{1,2})[.)]\s/.exec(tramo?.texto ?? "")?.[1] ?? 0);

/** «3. Es más lento» va en la celda de «2. Ocupa menos». */
function sigueSuLista(fila: readonly Renglon[], suyo: Tramo, columna: Columna): boolean {
  const numero = numeroDe(suyo);
  return numero > 1 && fila.some((renglon) => numeroDe(escritoEn(renglon, columna)) === numero - 1);
}

/** «Renta disponible por persona en» y, debajo, «euros constantes»: si les pasa a la vez a todas las celdas, da igual que cupiera. */
const sigueEnMinuscula = ({ suyo, primero, deEncima }: Record<"suyo" | "primero" | "deEncima", Tramo | undefined>) =>
  EN_MINUSCULA.test(suyo!.texto.trimStart()) &&
  /^\s*\p{Lu}/u.test(primero?.texto ?? "") &&
  /\S\s+\S+\s+\S/.test(deEncima?.texto ?? "");

/** Si un renglón sigue la fila de encima, y no empieza otra. Nada si no se sabe. */
function sigue(fila: readonly Renglon[], renglon: Renglon, columnas: readonly ConBorde[]): boolean | null {
  const escritas = columnas.flatMap((columna) => {
    const [primero, deEncima, suyo] = [fila[0]!, fila.at(-1)!, renglon].map((uno) => escritoEn(uno, columna));
    return suyo ? [{ columna, suyo, primero, deEncima }] : [];
  });
  if (!escritas[0]) return null;
  const llevaNombre = escritas[0].columna === columnas[0];
  const esDeSuLista = ({ columna, suyo }: (typeof escritas)[number]) =>
    /^\s*[•◦▪‣]\s*[\p{L}\d]/u.test(suyo.texto) || sigueSuLista(fila, suyo, columna);
  if (!llevaNombre && escritas.every(esDeSuLista)) return true;
  const { suyo: nombre, deEncima: otroNombre } = escritas[0];
  if ([nombre, otroNombre].every((uno) => IDENTIFICADOR.test(uno?.texto ?? ""))) return false;
  if (llevaNombre && escritas.length > 1 && escritas.every(sigueEnMinuscula)) return true;
  const empiezaAlgo = escritas.some(({ columna, suyo, deEncima }) => !deEncima || cabia(suyo, deEncima, columna));
  const justificadas = escritas.filter(({ columna, deEncima }) => columna.borde && deEncima);
  // El último renglón de una celda también puede llenarla, pero no sigue.
  const puedeSerOtra = escritas.length === columnas.length && escritas.some(({ suyo }) => /^\p{Lu}/u.test(suyo.texto));
  const estaEstirada = justificadas.some(({ columna, deEncima }) => llegaA(deEncima!, columna.borde!));
  if (estaEstirada && !empiezaAlgo && !puedeSerOtra) return true;
  // Con más columnas, una celda sola es el final de la de encima, aunque ahí cupiera.
  const vaSola = escritas.length === 1 && !llevaNombre;
  const esElFinal = vaSola && columnas.length > 2 && escritas[0].deEncima !== undefined;
  if (!esElFinal && justificadas.some(({ columna, suyo, deEncima }) => cabia(suyo, deEncima!, columna))) return false;
  const sonCifras = escritas.some(({ suyo, deEncima }) => !/\p{L}/u.test(`${suyo.texto}${deEncima?.texto ?? "a"}`));
  if (vaSola) return sonCifras || (empiezaAlgo && !esElFinal) ? null : true;
  // «Coeficiente» y, solo en el renglón de debajo, «de Gini», que no cabía.
  const esSoloElNombre = llevaNombre && escritas.length === 1 && columnas.length > 2;
  const sigueUnaFrase = escritas.some(({ suyo, primero, deEncima }) => {
    const sonPalabras = esSoloElNombre || /\S\s+\S*[^\s.]\s*$/.test(deEncima?.texto ?? "");
    const esDeUnaFrase = /^[\p{Lu}≥≤<>]/u.test(primero?.texto ?? "") && sonPalabras;
    const escrito = deEncima?.texto ?? "";
    const llevaConjuncion = /\p{L} e\s*$/u.test(escrito) && /^h?i\p{L}/iu.test(suyo.texto);
    const estaAMedias =
      (A_MEDIAS.test(escrito) || faltaAlgo(escrito) || llevaConjuncion) && !suyo.texto.startsWith("/");
    const noEmpiezaNada = !llevaNombre && !empiezaAlgo && sonPalabras && NADA_EMPIEZA_ASI.test(suyo.texto);
    return (
      estaAMedias || noEmpiezaNada || (esDeUnaFrase && (EN_MINUSCULA.test(suyo.texto) || suyo.texto.startsWith("(")))
    );
  });
  return sigueUnaFrase && !sonCifras && !(llevaNombre && empiezaAlgo);
}

/** Si la primera palabra de un renglón cabía en el de encima, no es su continuación. En una columna pegada a la derecha, sobra delante. */
export function cabia(tramo: Tramo, encima: Tramo, { x, fin }: Columna): boolean {
  const [palabra, otra] = situarEnSuTrozo({ ...tramo, texto: tramo.texto.trim() });
  const letra = (palabra!.fin - palabra!.x) / palabra!.texto.length;
  const ancho = (otra?.x ?? palabra!.fin + letra / 2) - palabra!.x;
  const sobra = Math.max(fin - encima.fin, encima.x - x);
  return !/[.:;!?]\s*$/.test(encima.texto) && !A_MEDIAS.test(encima.texto) && ancho < sobra;
}

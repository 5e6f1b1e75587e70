import type { Celda } from "../../markdown.ts";
import { FRASE, NUMERO_DE_FORMULA } from "../formulas/palabras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { type CeldaDePdf, type Fila, MARCA } from "./filas.ts";
import { llevaMarca, textoDe } from "./frases.ts";

/** Lo que también va en columnas sin ser una tabla: definiciones, listas, fórmulas numeradas, los renglones de un párrafo. */
export function sonOtraCosa(filas: readonly Fila[], encima: LineaDePdf | undefined): boolean {
  const conVarias = filas.filter(({ celdas }) => celdas.length > 1);
  return (
    sonDefiniciones(conVarias) ||
    sonRecuadros(conVarias) ||
    sonApartados(filas) ||
    sonAlternativas(conVarias) ||
    filas.some(sigueSangrada) ||
    sonRenglones(filas, encima) ||
    sonPuntos(conVarias) ||
    sonPaginas(conVarias) ||
    sonFormulasCentradas(conVarias) ||
    estanNumeradas(conVarias)
  );
}

/** «308, | 328, | 348,»: las páginas de una palabra, en un índice de renglones estirados. */
function sonPaginas(filas: readonly Fila[]): boolean {
  const celdas = filas.flatMap((fila) => fila.celdas.map(textoDe));
  return celdas.filter((texto) => /^\d[\d–, ]*,$/.test(texto)).length > celdas.length / 2;
}

function sonPuntos(filas: readonly Fila[]): boolean {
  const casiTodasDeDos = filas.filter(({ celdas }) => celdas.length > 2).length < 0.3 * filas.length;
  const acabaEnMarca = ({ celdas }: Fila) => MARCA.test(textoDe(celdas.at(-1)!));
  return (
    casiTodasDeDos &&
    (filas.every(({ celdas }) => llevaMarca(celdas)) ||
      sonOpciones(filas) ||
      sonPuntosConFormulas(filas) ||
      filas.every((fila) => acabaEnMarca(fila) && llevaFormula(fila)))
  );
}

/** «x + y = 2 | (1)»: unas fórmulas con su número, a un lado o al otro. */
const estanNumeradas = (filas: readonly Fila[]): boolean =>
  filas.some(llevaFormula) &&
  [0, -1].some((lado) => {
    const numeradas = filas.filter(({ celdas }) => NUMERO_DE_FORMULA.test(textoDe(celdas.at(lado)!)));
    return numeradas.length >= filas.length / 2;
  });

/** «| | vid pat = exp»: los casos de una función o de una gramática, cada uno detrás de su barra. */
const sonAlternativas = (filas: readonly Fila[]): boolean =>
  filas.every(({ celdas }) => celdas.length === 2 && /^[|∣]$/.test(textoDe(celdas[0]!)));

/**
 * «v = at   x = vt» y, debajo, «F = ma   p = mv»: cada renglón está en medio de la página, y sus fórmulas no hacen columnas. Las de
 * una tabla empiezan, acaban o tienen su centro donde las de encima.
 */
function sonFormulasCentradas(filas: readonly Fila[]): boolean {
  const { tam } = filas[0]!.celdas[0]!.lineas[0]!;
  const seApartan = (medidas: readonly number[]) => Math.max(...medidas) - Math.min(...medidas) > 0.3 * tam;
  const primeras = filas.map(({ celdas }) => celdas[0]!);
  const centros = filas.map(({ celdas }) => (celdas[0]!.x + celdas.at(-1)!.fin) / 2);
  return (
    filas.every(({ celdas }) =>
      celdas.every((celda) => /\S ?= ?\S/.test(textoDe(celda)) && !FRASE.test(textoDe(celda))),
    ) &&
    !seApartan(centros) &&
    [({ x }: CeldaDePdf) => x, ({ fin }: CeldaDePdf) => fin, ({ x, fin }: CeldaDePdf) => (x + fin) / 2].every((lado) =>
      seApartan(primeras.map(lado)),
    )
  );
}

const APARTADO = /^(?:•|\(?(?:\p{Ll}|[ivx]{1,4}|\d{1,2})[.)](?: |$))/u;

/** Ni los apartados de varias preguntas, si cada uno empieza por su número: «1. | i) … ii) … | iii) …». */
const sonApartados = (filas: readonly Fila[]): boolean => {
  const celdas = filas.flatMap((fila) => fila.celdas);
  const puntosDe = ({ lineas }: CeldaDePdf) => lineas.filter(({ texto }) => APARTADO.test(texto)).length;
  return (
    celdas.every(({ lineas: [primera] }) => APARTADO.test(primera!.texto)) && celdas.some((una) => puntosDe(una) > 1)
  );
};

/** Dos listas, una al lado de otra, no son las celdas de una fila: «a) … b) …» y «c) … d) …». */
const sonRecuadros = ([primera, ...demas]: readonly Fila[]): boolean =>
  demas.length < 2 &&
  primera!.celdas.every(
    ({ lineas }) => lineas.filter(({ texto }) => /^(?:•|\(?(?:\p{Ll}|\d{1,2})[.)] )/u.test(texto)).length > 1,
  );

/** En un renglón justificado, más separadas no van dos palabras; y más corto no es el de un párrafo. */
const HUECO_JUSTIFICADO = 2.5;
const ANCHO_DE_PARRAFO = 25;

/**
 * «…con la opción -S | si tus» y, debajo, «datos tienen | muchos huecos»: son los renglones de un párrafo, aunque sus huecos
 * caigan casi en el mismo sitio. Las columnas de una tabla empiezan justo una debajo de otra.
 */
function sonRenglones(filas: readonly Fila[], encima: LineaDePdf | undefined): boolean {
  const conVarias = filas.filter(({ celdas }) => celdas.length > 1);
  const { tam } = conVarias[0]!.celdas[0]!.lineas[0]!;
  const vanSeguidas = conVarias.every(({ celdas }) =>
    celdas.every((celda, i) => {
      const hueco = i === 0 ? 0 : celda.x - celdas[i - 1]!.fin;
      return !celda.lineas[1] && hueco < HUECO_JUSTIFICADO * tam && /\p{L}{2}/u.test(textoDe(celda));
    }),
  );
  const segundas = conVarias.map(({ celdas }) => celdas[1]!.x);
  const estanJustoDebajo = Math.max(...segundas) - Math.min(...segundas) < 0.05 * tam;
  const esAncha = conVarias.some(({ celdas }) => celdas.at(-1)!.fin - celdas[0]!.x > ANCHO_DE_PARRAFO * tam);
  const renglones = [encima?.texto ?? "", ...filas.map(({ celdas }) => celdas.map(textoDe).join(" "))];
  const sigueLaFrase = renglones.some(
    (texto, i) => i > 0 && quedaAMedias(renglones[i - 1]!) && /^\p{Ll}{2}/u.test(texto),
  );
  return vanSeguidas && esAncha && !estanJustoDebajo && sigueLaFrase;
}

const quedaAMedias = (texto: string): boolean => /\p{Ll}{2} /u.test(texto) && /\p{Ll}{2},?$/u.test(texto);

/** «suma(a,b) | Suma dos poli-» y, más adentro que el término, «nomios.»: es un párrafo, y no dos filas. */
function sigueSangrada({ celdas: [palabra, otra] }: Fila, i: number, filas: readonly Fila[]): boolean {
  const [termino, explicacion, tercera] = filas[i - 1]?.celdas ?? [];
  if (!explicacion || otra || tercera) return false;
  const { tam } = palabra!.lineas[0]!;
  const estaEnMedio = palabra!.x > termino!.x + tam && palabra!.x < explicacion.x - tam;
  return estaEnMedio && /\p{L}-$/u.test(textoDe(explicacion)) && /^\p{Ll}/u.test(textoDe(palabra!));
}

/** «Diremos que A = B si…» es una frase, aunque lleve una fórmula. */
const explica = ({ celdas }: Fila): boolean => FRASE.test(textoDe(celdas.at(-1)!));

/** «outfile: lo que sale»: cada explicación empieza detrás de su término, a lo mismo de él, y no donde las demás. */
function sonDefiniciones(filas: readonly Fila[]): boolean {
  const { tam } = filas[0]!.celdas[0]!.lineas[0]!;
  const terminos = filas.map(({ celdas }) => textoDe(celdas[0]!));
  const reparto = (medidas: readonly number[]) => Math.max(...medidas) - Math.min(...medidas);
  const vanSeparadas = filas.slice(1).every(({ arriba }, i) => filas[i]!.abajo - arriba > 1.4 * tam);
  const vanDetras = reparto(filas.map(({ celdas }) => celdas[1]!.x - celdas[0]!.fin)) < 0.1 * tam;
  return (
    filas.every((fila) => fila.celdas.length === 2 && (explica(fila) || !llevaFormula(fila))) &&
    terminos.every((termino) => /\p{L}{2}/u.test(termino)) &&
    (terminos.every((termino) => termino.startsWith("• ")) || (vanSeparadas && vanDetras)) &&
    reparto(filas.map(({ celdas }) => celdas[1]!.x)) > 0.05 * tam
  );
}

/** «a», «b», «c»: las respuestas de una pregunta, sin punto detrás de su letra. */
function sonOpciones(filas: readonly Fila[]): boolean {
  const letras = filas.map(({ celdas }) => textoDe(celdas[0]!));
  const primera = letras[0]!.charCodeAt(0);
  return letras.every((letra, i) => /^\p{L}$/u.test(letra) && letra.charCodeAt(0) === primera + i);
}

/** «• STC = 3» y, separado por un hueco, «SEC = 2»: cada fila es un punto de una lista. */
const sonPuntosConFormulas = (filas: readonly Fila[]): boolean =>
  filas.every(({ celdas }) => textoDe(celdas[0]!).startsWith("• ")) &&
  filas.filter(llevaFormula).length >= filas.length / 2;

/** «s.a. | x ≤ 4»: las restricciones de un problema de optimización. */
const SUJETO_A = /^(?:s\. ?[at]\.|[Ss]ujeto a|[Ss]ubject to):?$/;

/** «⟹ x = 2», con su porqué al lado: los pasos de una deducción. */
const DEDUCE = /^[⟹⇒⟺⇔↘→]\s*[^\s|]/;

/** La flecha puede ir en su propia columna: «⇒ | x = 2 | ∀ n ∈ ℤ». */
const DEDUCE_APARTE = /^ *[⟹⇒⟺⇔] .* = /;

/** «k | ← | k + 1» o «precio | = 12»: las cuentas de un programa o de una fórmula, una debajo de otra. */
export function sonCuentas(filas: readonly (readonly Celda[])[]): boolean {
  // En una tabla de signos, cada fila es de uno: «< | menor», «> | mayor».
  const nombranSigno = [0, -1].some((lado) => {
    const signos = filas.map((fila) => fila.at(lado)!.texto);
    return signos.some((texto) => SIGNO.test(texto)) && new Set(signos).size === signos.length;
  });
  if (comparan(filas)) return false;
  // «≥ 18» puede ser lo que dice una tabla, pero no al lado de «= 251».
  const sigueLaCuenta = filas.some((fila) => fila.slice(1).some(({ texto }) => texto.startsWith("= ")));
  const deCuenta = filas.filter(
    (fila) =>
      esPaso(fila) ||
      fila.some(
        ({ texto }, i) => (SIGNO.test(texto) && !nombranSigno) || (sigueLaCuenta && i > 0 && /^[=≤≥≈] /.test(texto)),
      ),
  );
  const pasos = filas.filter(
    (fila) => DEDUCE.test(fila[0]!.texto) || DEDUCE_APARTE.test(fila.map(({ texto }) => texto).join(" ")),
  ).length;
  return (
    pasos > 1 ||
    filas.some((fila) => fila.some((_, i) => sigueALaIgualdad(fila, i))) ||
    filas.some(([primera]) => SUJETO_A.test(primera!.texto)) ||
    deCuenta.length > Math.max(1, filas.length / 4)
  );
}

/** «r = x | + y»: lo que sigue a una igualdad no es otra celda. */
const sigueALaIgualdad = (fila: readonly Celda[], i: number): boolean =>
  i > 0 && /^[+·×] ?[\p{L}\d(]/u.test(fila[i]!.texto) && /\S ?= ?\S/.test(fila[i - 1]!.texto);

/** «Arteria | sube | =» y, debajo, «Vena | = | baja»: el signo es lo que dice esa celda, y donde está uno las otras filas dicen otra cosa. */
function comparan([cabecera, ...filas]: readonly (readonly Celda[])[]): boolean {
  const conSigno = cabecera!.flatMap((_, i) => (filas.some((fila) => SIGNO.test(fila[i]?.texto ?? "")) ? [i] : []));
  return (
    filas.length > 1 &&
    conSigno.length > 0 &&
    !cabecera!.some(({ texto }) => SIGNO.test(texto)) &&
    filas.every(([nombre]) => /\p{L}{3}/u.test(nombre!.texto)) &&
    conSigno.every((i) => filas.some((fila) => /^(?:[↑↓]+|\p{L}{4,})$/u.test(fila[i]?.texto ?? "")))
  );
}

export const SIGNO = /^[=←≤≥≈<>]$/;

/** «A | ⊆ | B»: un paso de una deducción. En una tabla de signos hay más, o no tiene nada a los lados. */
const esPaso = (fila: readonly Celda[]): boolean => fila.length === 3 && /^[⊂⊆⊃⊇≡≅≃]$/.test(fila[1]!.texto);

export const llevaFormula = ({ celdas }: Fila) => celdas.some((celda) => /[=<>≤≥≈]/.test(textoDe(celda)));

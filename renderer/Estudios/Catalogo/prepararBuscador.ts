import { normalizarNombre } from "../../../comun/texto/textos.ts";
import { DE_TODO_EL_GRUPO, OTRAS_PALABRAS, PALABRAS_DE_MUCHOS, TAMBIEN_SE_LLAMA } from "./comoSeDicen.ts";
import { casiIgual, comoSuena, leerPalabras, quitarTerminacion } from "./palabras.ts";

/** Lo que el buscador mira de unos estudios del catálogo. */
interface TitulacionBuscada {
  readonly nombre: string;
  readonly grupo: string;
  readonly curso?: string;
  readonly asignaturas?: readonly string[];
}

/** Nadie pregunta con más; quien pega una página entera no tiene que esperar a que se lea. */
const LARGO_QUE_SE_MIRA = 140;

/**
 * Da la función que busca en el catálogo lo que alguien escribe o dice. Delante van los que se llaman así y detrás los
 * que la gente llama así, cada cual en el orden del catálogo. Sin nada escrito, ninguno.
 */
export function prepararBuscador<T extends TitulacionBuscada>(catalogo: readonly T[]): (escrito: string) => T[] {
  const fichas = catalogo.map(leerFicha);
  const buscar = (todo: string) => {
    const escrito = todo.slice(0, LARGO_QUE_SE_MIRA);
    const halladas = new Set(buscarFichas(fichas, escrito));
    // «Derecho y ADE» no está, pero están los dos.
    const partes = halladas.size > 0 ? [] : escrito.split(/ (?:y|i|e|eta) |[+/,]/);
    if (partes.length > 1) partes.flatMap((parte) => buscarFichas(fichas, parte)).forEach((una) => halladas.add(una));
    return [...halladas];
  };
  return (escrito) => buscar(escrito).map(({ titulacion }) => titulacion);
}

interface Ficha<T> {
  readonly titulacion: T;
  readonly texto: string;
  readonly nombre: Frase;
  /** Cada manera de llamarla. */
  readonly nombres: readonly Frase[];
  /** Y además, cada una de sus asignaturas. */
  readonly todo: readonly Frase[];
}
type Frase = readonly string[];

function leerFicha<T extends TitulacionBuscada>(titulacion: T): Ficha<T> {
  const { nombre, grupo, curso = "", asignaturas = [] } = titulacion;
  const suyo = `${nombre} ${grupo} ${curso}`;
  const deTodas = leerPalabras(`${suyo} ${DE_TODO_EL_GRUPO[grupo]}`);
  const otros = [nombre, `${nombre} · ${curso}`, `${grupo} · ${curso}`].flatMap(
    (clave) => TAMBIEN_SE_LLAMA[clave]?.split(", ") ?? [],
  );
  const completar = (frase: string) => [...deTodas, ...leerPalabras(frase)];
  const nombres = [deTodas, ...otros.map(completar)];
  return {
    titulacion,
    texto: normalizarNombre(suyo),
    nombre: deTodas,
    nombres,
    todo: [...nombres, ...asignaturas.map(completar)],
  };
}

function buscarFichas<F extends Ficha<unknown>>(fichas: readonly F[], escrito: string): F[] {
  const palabras = leerPalabras(escrito).map(interpretar);
  const exactas = lasQueResponden(fichas, palabras, empiezaPor, normalizarNombre(escrito));
  if (exactas.length > 0) return exactas;

  const conErratas = lasQueResponden(fichas, palabras, casiIgual);
  if (conErratas.length > 0) return conErratas;

  // «Primero de Enfermería en Sevilla»: sobra lo que no está en ningún nombre, si lo que queda dice algo.
  const conocidas = palabras.filter(
    (palabra) => !esNumero(palabra) && fichas.some(({ nombres }) => responde(nombres, [palabra])),
  );
  return conocidas.some(diceCual) ? lasQueResponden(fichas, conocidas) : [];
}

function lasQueResponden<F extends Ficha<unknown>>(
  fichas: readonly F[],
  palabras: readonly Palabra[],
  comparar = empiezaPor,
  texto = "",
): F[] {
  const seLlaman = fichas.filter(
    (ficha) => responde([ficha.nombre], palabras, comparar) || (texto.length > 3 && ficha.texto.includes(texto)),
  );
  const lasLlaman = fichas.filter((ficha) => !seLlaman.includes(ficha) && responde(ficha.nombres, palabras, comparar));
  if (seLlaman.length + lasLlaman.length > 0) return [...seLlaman, ...lasLlaman];
  // «Mates aplicadas» no es una titulación, pero dice cuál se estudia.
  return fichas.filter(({ todo }) => responde(todo, palabras, comparar));
}

/** Una palabra y las del catálogo que se escriben también así. */
type Palabra = readonly string[];

const OTRAS = Object.entries(OTRAS_PALABRAS).map(
  ([palabra, suyas]) => [comoSuena(palabra), suyas.split(" ").map(comoSuena)] as const,
);

const interpretar = (palabra: string): Palabra => [
  quitarTerminacion(palabra),
  ...OTRAS.flatMap(([delCatalogo, suyas]) => (suyas.some((otra) => esOtraForma(palabra, otra)) ? delCatalogo : [])),
];

/** «Erizaintzako» es «erizaintza»; y «eriz», lo que se lleva escrito de ella. */
const esOtraForma = (palabra: string, otra: string) =>
  palabra === otra || (otra.length > 5 && palabra.startsWith(otra)) || (palabra.length > 3 && otra.startsWith(palabra));

/** Todo lo buscado está en una misma manera de llamarla. */
const responde = (frases: readonly Frase[], buscadas: readonly Palabra[], comparar = empiezaPor) =>
  buscadas.length > 0 &&
  frases.some((frase) =>
    buscadas.every((palabra) => palabra.some((forma) => frase.some((suya) => comparar(forma, suya)))),
  );

/** Un número o unas siglas de dos letras son eso y nada más: «2» no es el principio de «25». */
const empiezaPor = (forma: string, suya: string) =>
  forma === suya || (forma.length > 2 && !/^\d/.test(forma) && suya.startsWith(forma));

const esNumero = ([forma]: Palabra) => /^\d/.test(forma!);

const DE_MUCHOS = PALABRAS_DE_MUCHOS.split(" ").map(comoSuena);
const diceCual = (palabra: Palabra) => !palabra.some((forma) => DE_MUCHOS.some((una) => una.startsWith(forma)));

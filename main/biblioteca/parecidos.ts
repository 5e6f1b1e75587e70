import type { TipoDeCita } from "../../comun/texto/citas.ts";
import { consultarTodas, consultarUna } from "../datos/index.ts";
import { escribirPieza } from "./cortarTrozo.ts";
import {
  type Aparicion,
  buscadorDePalabras,
  LARGO_DEL_PASAJE,
  leerPalabras,
  mejorPasaje,
  type Palabra,
  parientes,
  sumarPesos,
} from "./pasajes.ts";

interface Parecido {
  readonly tipo: TipoDeCita;
  readonly ref_id: number;
  readonly titulo: string;
  /** Donde más se habla de ello. */
  readonly trozo: string;
  /** Tiene todas las palabras. */
  readonly entero: boolean;
}

type Candidato = Omit<Parecido, "trozo" | "entero"> & { readonly cuerpo: string };

/** Los que se leen enteros para ordenarlos. */
const CANDIDATOS = 40;

/**
 * Para quien busca con sus palabras, y no con las del texto. Vale lo que tenga alguna, de su familia o ella misma, y va
 * delante lo que las tiene raras, juntas y en el título: en un manual están todas, cada una en una página.
 */
export function buscarParecidos(texto: string, curso: number, limite: number): Parecido[] {
  const pedidas = leerPalabras(texto);
  if (pedidas.length === 0) return [];
  const palabras = pedidas.map(comoSeEscribeAqui);
  const sonLasPedidas = palabras.every((palabra, i) => palabra === pedidas[i]);
  const pesos = palabras.map((palabra, i) => pesoDe(palabra) / (palabra === pedidas[i] ? 1 : 2));
  const buscar = buscadorDePalabras(palabras);
  const leidos = buscarCandidatos(palabras, curso).map(({ cuerpo, ...candidato }, puesto) => {
    const [enTitulo, enCuerpo] = [buscar(candidato.titulo), buscar(cuerpo)];
    const pasaje = mejorPasaje(enCuerpo, pesos);
    const halladas = new Set([...enTitulo, ...enCuerpo].map(({ cual }) => cual));
    const entero = sonLasPedidas && halladas.size === palabras.length;
    const puntos =
      sumarPesos(pasaje, pesos) + 2 * sumarPesos(enTitulo, pesos) * loQueOcupan(enTitulo, candidato.titulo);
    return { hallado: { ...candidato, trozo: cortar(cuerpo, pasaje[0]?.desde ?? 0), entero }, puesto, puntos };
  });
  return leidos
    .toSorted((uno, otro) => otro.puntos - uno.puntos)
    .map(({ hallado, puesto }, otroPuesto) => ({ hallado, valor: valorDelPuesto(puesto) + valorDelPuesto(otroPuesto) }))
    .toSorted((uno, otro) => otro.valor - uno.valor)
    .slice(0, limite)
    .map(({ hallado }) => hallado);
}

/** De 0 a 1: «Tipos de fibras musculares» no habla de lo mismo que «tipos de sordera» por una palabra. */
const loQueOcupan = (halladas: readonly Aparicion[], titulo: string): number =>
  halladas.reduce((suma, { desde, hasta }) => suma + hasta - desde, 0) / titulo.length;

/** Junta dos órdenes sin comparar sus puntos, que no miden lo mismo: estar entre los primeros de uno ya vale mucho. */
const valorDelPuesto = (puesto: number): number => 1 / (puesto + 3);

const enLaBase = (formas: Palabra): string => formas.map(escribirPieza).join(" OR ");

const cuantosTienen = (palabra: Palabra): number =>
  consultarUna<{ suyos: number }>("SELECT count(*) AS suyos FROM busqueda WHERE busqueda MATCH ?", enLaBase(palabra))!
    .suyos;

/** La que no sale en ningún texto se busca por lo que comparte con las que sí: «neurohipófisis» por «hipófisis». */
const comoSeEscribeAqui = (palabra: Palabra): Palabra =>
  cuantosTienen(palabra) > 0 ? palabra : (parientes(palabra).find((otra) => cuantosTienen(otra) > 0) ?? palabra);

/** Cuantos menos textos la tienen, más dice. */
function pesoDe(palabra: Palabra): number {
  const { todos } = consultarUna<{ todos: number }>("SELECT count(*) AS todos FROM busqueda_docsize")!;
  return Math.log(1 + todos / Math.max(1, cuantosTienen(palabra)));
}

const buscarCandidatos = (palabras: readonly Palabra[], curso: number): Candidato[] =>
  consultarTodas(
    `SELECT iif(tipo = 'apunte', 'apunte', 'fuente') AS tipo, ref_id, titulo, cuerpo
     FROM busqueda WHERE busqueda MATCH ? AND rank MATCH 'bm25(10.0, 1.0)' AND estudio_id = ?
     ORDER BY rank LIMIT ${CANDIDATOS}`,
    palabras.map(enLaBase).join(" OR "),
    curso,
  );

const ANTES = 60;

/** Empieza un poco antes, y no parte ninguna palabra. */
function cortar(texto: string, donde: number): string {
  const antes = texto.slice(Math.max(0, donde - ANTES), donde);
  const desde = donde <= ANTES ? 0 : donde - antes.length + antes.search(/\s/u) + 1;
  const entero = texto.slice(desde, desde + LARGO_DEL_PASAJE);
  const sigue = texto.length > desde + LARGO_DEL_PASAJE;
  return `${desde > 0 ? "…" : ""}${sigue ? entero.replace(/\s+\S*$/u, "…") : entero}`;
}

import type { LineaDePdf } from "../renglones/linea.ts";
import { cabecerasDeVarios, claveDe } from "./cabecerasDeVarios.ts";
import { cabecerasEnPequeno } from "./cabecerasEnPequeno.ts";
import { cabecerasRepetidas } from "./cabecerasRepetidas.ts";
import { sitioDe } from "./deCadaPagina.ts";
import { lineasDelBorde } from "./lineasDelBorde.ts";
import {
  apartarPegados,
  esNumero,
  numerosConApellido,
  numerosDelRincon,
  numerosEnMedioDelPie,
  numerosPorCapitulo,
  numerosQueTocan,
  numerosSobreElPie,
  porcentajesDeLoDicho,
} from "./numerosDePagina.ts";
import { subirCabeceras } from "./subirCabeceras.ts";
import { repiteSuTitulo, titulosCorridos, titulosDeAntes } from "./titulosCorridos.ts";
import { sonVersiones } from "./versiones.ts";

/**
 * Las páginas sin sus números ni las cabeceras y los pies que se repiten, que partirían las frases por la mitad. Cada
 * cabecera se queda la primera vez, como texto corriente: nunca es un título.
 */
export function quitarCabeceras(
  enteras: readonly (readonly LineaDePdf[])[],
  cuerpo: number,
): (readonly LineaDePdf[])[] {
  const paginas = apartarPegados(enteras);
  const candidatas = paginas.flatMap((lineas, pagina) =>
    lineasDelBorde(lineas, cuerpo).map((linea) => ({ linea, pagina })),
  );
  const enPequeno = cabecerasEnPequeno(paginas, cuerpo);
  const deUnExamen = sonVersiones(paginas);
  const repetidas = cabecerasRepetidas(paginas, candidatas, cuerpo, deUnExamen);
  const sobran = new Set([
    ...enPequeno.repetidas,
    ...titulosCorridos(paginas, candidatas, cuerpo, deUnExamen),
    ...paginas.flatMap((lineas) => lineas.filter((linea) => repiteSuTitulo(linea, lineas))),
    ...titulosDeAntes(paginas, cuerpo),
    ...numerosDelRincon(paginas),
    ...porcentajesDeLoDicho(paginas),
    ...numerosPorCapitulo(paginas),
    ...numerosConApellido(paginas),
    ...numerosEnMedioDelPie(candidatas, paginas),
    ...cabecerasDeVarios(paginas, cuerpo),
    ...repetidas.sobran,
  ]);
  const seQuedan = new Set([...enPequeno.nuevas, ...repetidas.primeras]);
  const esDelPie = (linea: LineaDePdf) => sobran.has(linea) || seQuedan.has(linea);
  for (const linea of numerosSobreElPie(paginas, esDelPie)) sobran.add(linea);
  for (const linea of numerosQueTocan(paginas, sobran)) sobran.add(linea);
  const corrientes = new Map([...seQuedan].map((linea) => [linea, { ...linea, tam: Math.min(linea.tam, cuerpo) }]));
  const limpias = quitarLoQueSobra(paginas, sobran, enPequeno.nuevas).map((lineas) =>
    lineas.map((linea) => corrientes.get(linea) ?? linea),
  );
  return subirCabeceras(limpias, new Set(corrientes.values()));
}

/** Con lo que va al lado de cada cabecera que se quita. Las nuevas se quedan, delante de su página. */
function quitarLoQueSobra(
  paginas: readonly (readonly LineaDePdf[])[],
  sobran: ReadonlySet<LineaDePdf>,
  nuevas: ReadonlySet<LineaDePdf>,
): readonly (readonly LineaDePdf[])[] {
  const leidas = new Set<string>();
  const vaDelante = (linea: LineaDePdf) => Number(nuevas.has(linea));
  return paginas.map((lineas) => {
    const alturas = new Set(lineas.flatMap((linea) => (sobran.has(linea) ? [linea.y] : [])));
    // Al lado de una cabecera, lo que ya estaba ahí en otra página es más de lo mismo.
    const estaba = new Set(lineas.filter((linea) => alturas.has(linea.y) && leidas.has(sitioDe(linea))));
    for (const linea of lineas) leidas.add(sitioDe(linea));
    const sobra = (linea: LineaDePdf) =>
      sobran.has(linea) ||
      (alturas.has(linea.y) && !nuevas.has(linea) && (estaba.has(linea) || vaConOtra(linea, lineas)));
    const quedan = lineas.filter((linea) => !sobra(linea));
    return quedan.toSorted((una, otra) => vaDelante(otra) - vaDelante(una));
  });
}

const DE_APARTADO = /^(?:\p{L}+ )?\d+(?:\.\d+)*\.?$/u;
const FECHA = /^\d{1,4}([/.-])\d{1,2}\1\d{1,4}$/;

/**
 * El número de la página o el del capítulo, al otro lado de su cabecera; la fecha; la raya que los separa, o el título de la
 * página.
 */
const vaConOtra = (linea: LineaDePdf, lineas: readonly LineaDePdf[]) =>
  esNumero(linea) ||
  DE_APARTADO.test(linea.texto) ||
  FECHA.test(linea.texto) ||
  /^[-–—|·]$/.test(linea.texto) ||
  lineas.some((otra) => otra.y > linea.y && claveDe(otra) === claveDe(linea));

/*
 * Turns the bond lines drawn on a page into molecules written among its text. Bonds are grouped
 * into drawings, and the ones accepted as chemistry are each written as a string and placed behind
 * an existing chunk. The words and lines they used are then taken out, so nothing is read twice.
 * Whenever no molecule is recognised, both inputs come back as the same objects.
 */
import type { Trozo } from "../trozo.ts";
import { Escrito } from "./atomos.ts";
import type { Dibujado } from "./dibujos.ts";
import { escribirMolecula } from "./escribirMolecula.ts";
import { esDeCarbonos, esMolecula } from "./esMolecula.ts";
import { buscarMoleculas, enlacesEntre } from "./moleculas.ts";
import { buscarEnlaces } from "./rayasDeEnlace.ts";
import { loQueQueda, situar } from "./sitioDeMolecula.ts";
import { seTocan } from "./torcidos.ts";
import { RAYAS_DE_UNA_PAGINA, sitioDeRaya } from "./trazados.ts";

/**
 * Los enlaces de una molécula son rayas entre sus átomos, y sin ellas el eteno sería el etano. Cada molécula se escribe en un
 * renglón, donde están las letras de su cadena.
 */
export function escribirEnlaces<T extends Trozo>(
  trozos: readonly T[],
  dibujado: Dibujado,
): readonly [readonly T[], Dibujado] {
  const { rayas, inclinadas, redondeles, torcidos, flechas } = dibujado;
  if (rayas.length + inclinadas.length > RAYAS_DE_UNA_PAGINA) return [trozos, dibujado];
  const enlaces = buscarEnlaces(dibujado);
  // Donde no hay nada escrito, tampoco hay letra ni renglón en los que poner una molécula.
  if (enlaces.length === 0 || trozos.length === 0) return [trozos, dibujado];
  const dibujos = buscarMoleculas(enlaces, new Escrito(trozos));
  const seguras = dibujos.filter((nodos) => esMolecula(nodos, redondeles));
  if (seguras.length === 0) return [trozos, dibujado];
  // A drawing of bare lines counts only beside one that passed by itself: a lone zigzag ends at
  // the return above, but next to an accepted molecule it is written too.
  const moleculas = dibujos.filter((nodos) => seguras.includes(nodos) || esDeCarbonos(nodos));
  const textos = moleculas.map((nodos) => escribirMolecula(nodos, redondeles));
  const escritas = moleculas.map((nodos, i) => situar(textos[i]!.texto, nodos, trozos, flechas));
  // Lines are matched by identity, not by coordinates, when they are filtered out below.
  const deEnlaces = new Set(moleculas.flatMap((nodos) => enlacesEntre(nodos)).flatMap((enlace) => enlace.rayas));
  const escritos = [...deEnlaces].map(sitioDeRaya);
  const palabras = moleculas.flat().flatMap(({ atomo }) => atomo?.palabras ?? []);
  // Keyed by the chunk object itself, so a chunk that lost no words passes through whole.
  const quitadas = Map.groupBy(palabras, ({ trozo }) => trozo);
  const porSitio = Map.groupBy(escritas, ({ detrasDe }) => detrasDe);
  return [
    trozos.flatMap((trozo) => {
      const suyas = quitadas.get(trozo);
      const nuevas = (porSitio.get(trozo) ?? []).map(({ nuevo }) => nuevo);
      const quedan = suyas ? loQueQueda(trozo, suyas) : [trozo];
      // Element 4 of the matrix is the horizontal offset. The sort only orders what comes from
      // this one chunk, and on a tie the remaining text stays ahead of the molecule.
      return [...quedan, ...nuevas].toSorted((uno, otro) => uno.transform[4]! - otro.transform[4]!);
    }),
    {
      ...dibujado,
      rayas: rayas.filter((raya) => !deEnlaces.has(raya)),
      torcidos: torcidos.filter((sitio) => !escritos.some((enlace) => seTocan(sitio, enlace, 0))),
      moleculasDudosas: textos.some(({ esDudosa }) => esDudosa),
    },
  ];
}

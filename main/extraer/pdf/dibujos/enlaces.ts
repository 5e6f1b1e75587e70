import type { Trozo } from "../trozo.ts";
import { Escrito } from "./atomos.ts";
import type { Dibujado } from "./dibujos.ts";
import { escribirMolecula } from "./escribirMolecula.ts";
import { esDeCarbonos, esMolecula } from "./esMolecula.ts";
import { buscarMoleculas, enlacesEntre } from "./moleculas.ts";
import { buscarEnlaces } from "./rayasDeEnlace.ts";
import { situar } from "./sitioDeMolecula.ts";
import { RAYAS_DE_UNA_PAGINA } from "./trazados.ts";

/**
 * Los enlaces de una molécula son rayas entre sus átomos, y sin ellas el eteno sería el etano. Cada molécula se escribe en un
 * renglón, donde están las letras de su cadena.
 */
export function escribirEnlaces<T extends Trozo>(
  trozos: readonly T[],
  dibujado: Dibujado,
): readonly [readonly T[], Dibujado] {
  const { rayas, inclinadas, redondeles } = dibujado;
  if (rayas.length + inclinadas.length > RAYAS_DE_UNA_PAGINA) return [trozos, dibujado];
  const enlaces = buscarEnlaces(dibujado);
  if (enlaces.length === 0) return [trozos, dibujado];
  const dibujos = buscarMoleculas(enlaces, new Escrito(trozos));
  const seguras = dibujos.filter((nodos) => esMolecula(nodos, redondeles));
  if (seguras.length === 0) return [trozos, dibujado];
  const moleculas = dibujos.filter((nodos) => seguras.includes(nodos) || esDeCarbonos(nodos));
  const escritas = moleculas.map((nodos) => situar(escribirMolecula(nodos, redondeles), nodos, trozos));
  const suyas = new Set(moleculas.flatMap((nodos) => enlacesEntre(nodos)).flatMap((enlace) => enlace.rayas));
  const quedan = new Map(escritas.flatMap((una) => [...una.quedan]));
  const porSitio = Map.groupBy(escritas, ({ detrasDe }) => detrasDe);
  return [
    trozos.flatMap((trozo) => [
      ...(quedan.get(trozo) ?? [trozo]),
      ...(porSitio.get(trozo) ?? []).map(({ nuevo }) => nuevo),
    ]),
    { ...dibujado, rayas: rayas.filter((raya) => !suyas.has(raya)) },
  ];
}

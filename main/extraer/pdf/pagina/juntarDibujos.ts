import type { Renglon } from "../dibujos/imagenesSinLeer.ts";
import { juntar, seTocan } from "../dibujos/torcidos.ts";
import type { Sitio } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";
import { ES_MARCA, sitioDeTrozo } from "./escritoEnPagina.ts";

/** Un dibujo hecho de trazos, y lo que ocupa cada uno de sus rótulos. */
export interface DibujoConRotulos {
  readonly sitio: Sitio;
  readonly rotulos: readonly Sitio[];
}

/** Dos triángulos o dos cargas, una al lado de otra, son un solo dibujo si no hay texto entre ellos. */
const ENTRE_DIBUJOS = 60;
const AL_LADO = 120;

export function juntarDibujos(
  dibujos: readonly DibujoConRotulos[],
  trozos: readonly Trozo[],
  renglones: readonly Renglon[],
  frases: readonly Sitio[],
): readonly DibujoConRotulos[] {
  const marcas = renglones
    .filter(({ texto }) => ES_MARCA.test(texto))
    .map(({ x, y, tam }) => ({ x, y, ancho: tam, alto: tam }));
  const juntos: DibujoConRotulos[] = [];
  for (const dibujo of dibujos) {
    let entero = dibujo;
    for (let i = juntos.length - 1; i >= 0; i -= 1) {
      const otro = juntos[i]!;
      const vanAlLado = Math.abs(entero.sitio.y - otro.sitio.y) < 2;
      if (!seTocan(entero.sitio, otro.sitio, vanAlLado ? AL_LADO : ENTRE_DIBUJOS)) continue;
      const unido = { sitio: juntar(entero.sitio, otro.sitio), rotulos: [...otro.rotulos, ...entero.rotulos] };
      // «a)» y «b)» son dos, y cada uno lleva su letra debajo, encima o al lado.
      const vanAparte = marcas.some((marca) => seTocan(marca, unido.sitio, ENTRE_DIBUJOS / 2));
      const hayTexto = trozos.some((trozo) => {
        const medio = sitioDeTrozo(trozo);
        const esDe = (sitio: Sitio) => seTocan(sitio, medio, 0);
        return (
          trozo.str.trim() &&
          esDe(unido.sitio) &&
          ![entero.sitio, otro.sitio, ...unido.rotulos].some((uno) => esDe(uno))
        );
      });
      // Una frase más ancha que los dibujos puede no tener en medio de ellos ninguno de sus trozos.
      const losSepara = frases.some(
        (frase) =>
          seTocan(frase, unido.sitio, 0) && ![entero.sitio, otro.sitio].some((sitio) => seTocan(frase, sitio, 0)),
      );
      if (vanAparte || hayTexto || losSepara) continue;
      juntos.splice(i, 1);
      entero = unido;
    }
    juntos.push(entero);
  }
  return juntos;
}

import type { Dibujado } from "../dibujos/dibujos.ts";
import { acabaUnaLista } from "../dibujos/puntosDeLista.ts";
import { cabeEn, JUNTO_A_SU_TRAZO, seTocan } from "../dibujos/torcidos.ts";
import { type Sitio, sitioDeRaya } from "../dibujos/trazados.ts";
import type { Escrito } from "./escritoEnPagina.ts";
import { ejeDeDebajo, nombresDeEjes } from "./nombresDeEjes.ts";

/** A un lado de su trazo, un rótulo puede quedar más lejos, en letras. */
const A_UN_LADO = 1.5;

/** Lo más alta que es, en letras, una imagen que va en un renglón, como la firma entre «Firmado:» y su fecha. */
const DE_UN_RENGLON = 3;
const vaEnSuRenglon = (sitio: Sitio, { tam }: { readonly tam: number }): boolean => sitio.alto < DE_UN_RENGLON * tam;

/** El nombre de un eje es más corto: «h(t)». */
const LARGO_DE_UN_NOMBRE = 8;

/** Lo que rotula cada dibujo: lo que está junto a sus trazos y no es de un texto de al lado, y los nombres de sus ejes. */
export function rotulosAlrededor(
  pintado: Dibujado,
  dibujado: Dibujado,
  escritos: readonly Escrito[],
  posibles: readonly Escrito[],
): (sitio: Sitio) => readonly Escrito[] {
  const marcos = pintado.cajas.filter((caja) => !dibujado.cajas.includes(caja)).map(sitioDeRaya);
  const trazos = [...dibujado.torcidos, ...dibujado.rayas.map(sitioDeRaya), ...dibujado.cajas.map(sitioDeRaya)];
  return (sitio) => {
    const suyos = trazos.filter((trazo) => cabeEn(trazo, sitio));
    const cerca = posibles.filter((rotulo) => {
      const lejos = JUNTO_A_SU_TRAZO * rotulo.tam;
      const deLado = (A_UN_LADO - JUNTO_A_SU_TRAZO) * rotulo.tam;
      const ancho = { ...rotulo, x: rotulo.x - deLado, ancho: rotulo.ancho + 2 * deLado };
      return suyos.some((trazo) => seTocan(trazo, ancho, lejos));
    });
    const demas = escritos.filter((otro) => !cerca.includes(otro));
    // Lo que sigue en su renglón, ya lejos del dibujo, es de un texto que va a su lado; lo de un recuadro con texto, de él.
    const esDeFuera = (rotulo: Escrito) =>
      acabaUnaLista(rotulo, demas, pintado.puntos) ||
      marcos.some((marco) => cabeEn(rotulo, marco) && !seTocan(sitio, marco, 0)) ||
      demas.some(
        (otro) =>
          otro.texto.length > LARGO_DE_UN_NOMBRE &&
          Math.abs(otro.y - rotulo.y) < 1 &&
          seTocan(otro, rotulo, vaEnSuRenglon(sitio, rotulo) ? Infinity : 2 * rotulo.tam),
      );
    const estaDentro = (rotulo: Escrito) => {
      const { x, y, ancho, alto } = rotulo;
      const medio = { x: x + ancho / 2, y, ancho: 0, alto };
      return seTocan(vaEnSuRenglon(sitio, rotulo) ? medio : rotulo, sitio, 0);
    };
    const rotulos = cerca.filter((rotulo) => estaDentro(rotulo) || !esDeFuera(rotulo));
    const conEjes = [...rotulos, ...ejeDeDebajo(sitio, rotulos, posibles)];
    return [...conEjes, ...nombresDeEjes(sitio, conEjes, posibles)];
  };
}
